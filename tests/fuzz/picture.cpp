// Whatever a picture file holds, reading it gives pixels or none, never a crash.
#include "engine/log.h"
#include "engine/texture.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    static const auto silent = engine::Log::Redirect([](engine::Log::Kind, std::string_view) {});
    if (const auto picture = engine::Texture::FromBytes({reinterpret_cast<const char*>(data), size})) picture->Pixels();
    return 0;
}
