// The countries and territories of the world by their standard codes, with names short enough for a label.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace framework {

struct ISO3166Country {
    std::string Name, Alpha2, Alpha3;
    int32_t NumericCode;
};

struct ISO3166 {
    static std::vector<ISO3166Country>& Collection();
    static const ISO3166Country* FromAlpha2(std::string_view code);  // case counts; null if there is none
};

}  // namespace framework
