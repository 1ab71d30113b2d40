#include "server/liveops/match_messages.h"

namespace framework {

std::string BaseDto::Serialize() const {
    std::string bytes;
    if (const int32_t* const number = const_cast<BaseDto*>(this)->Number())
        for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(static_cast<uint32_t>(*number) >> shift);
    return bytes;
}

bool BaseDto::Desserialize(std::string_view data) {
    int32_t* const number = Number();
    if (!number) return true;
    if (data.size() < 4) return false;
    uint32_t value = 0;
    for (size_t i = 4; i-- > 0;) value = value << 8 | static_cast<uint8_t>(data[i]);
    *number = static_cast<int32_t>(value);
    return true;
}

}  // namespace framework
