#include "core/toolkit/tuple.h"

#include <bit>

namespace framework {

// In pairs, then pairs of pairs.
int detail::CombineHashes(std::span<const int> hashes) {
    if (hashes.size() == 1) return hashes.front();
    const size_t half = std::bit_ceil(hashes.size()) / 2;
    const auto first = static_cast<uint32_t>(CombineHashes(hashes.first(half)));
    const auto second = static_cast<uint32_t>(CombineHashes(hashes.subspan(half)));
    return static_cast<int>(first * 33 ^ second);
}

}  // namespace framework
