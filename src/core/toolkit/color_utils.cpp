/*
 * Turns colours into hex text and hue, saturation and value, and back again. Float channels run
 * from 0 to 1, while the sums for hue work on whole bytes, and FromArgb is the way back from bytes
 * to floats. ColorToHSV and ColorFromHSV are counterparts, but alpha does not go through them:
 * what comes back is opaque.
 */
#include "core/toolkit/color_utils.h"

#include <charconv>

namespace framework {

std::string ColorUtils::ColorToHex(Pixel color, bool withAlpha) {
    const std::string text = fmt::format("{:02X}{:02X}{:02X}", color.r, color.g, color.b);
    return withAlpha ? text + fmt::format("{:02X}", color.a) : text;
}

Color ColorUtils::HexToColor(std::string_view text) {
    const auto pair = [&](size_t at) {
        int value = 0;
        const char* const end = text.data() + at + 2;
        // The length is tested first, so that no digit is read past the end. Both characters must
        // be used up: "1G" stops after one and throws, as does a leading '#'.
        if (text.size() < at + 2 || std::from_chars(text.data() + at, end, value, 16).ptr != end)
            throw std::invalid_argument("no colour: " + std::string(text));
        return value;
    };
    // Anything longer than six characters must have a full alpha pair, so seven throw; what
    // follows the eighth is not read.
    return FromArgb(text.size() > 6 ? pair(6) : 255, pair(0), pair(2), pair(4));
}

Color ColorUtils::FromArgb(int alpha, int red, int green, int blue) {
    const auto part = [](int value) { return static_cast<float>(value) / 255; };
    return {part(red), part(green), part(blue), part(alpha)};
}

float ColorUtils::GetHue(Color color) {
    const auto r = static_cast<float>(R(color)), g = static_cast<float>(G(color)), b = static_cast<float>(B(color));
    const float max = std::max({r, g, b}), delta = max - std::min({r, g, b});
    if (delta == 0) return 0;
    // Each branch starts from the sector of its strongest channel, blue 4, green 2, red 6. Yellow
    // (255, 255, 0) takes the green branch: 0 + 2 - 1 = 1, so 60 degrees. Orange (255, 128, 0)
    // gets about 6.5 turns, 390 degrees, and is brought back to 30.
    const float turn = max == b   ? (max - g) / delta + 4 - (max - r) / delta
                       : max == g ? (max - r) / delta + 2 - (max - b) / delta
                                  : (max - b) / delta + 6 - (max - g) / delta;
    return turn * 60 > 360 ? turn * 60 - 360 : turn * 60;
}

void ColorUtils::ColorToHSV(Color color, double& hue, double& saturation, double& value) {
    const int max = std::max({R(color), G(color), B(color)}), min = std::min({R(color), G(color), B(color)});
    hue = GetHue(color);
    // Black has no strongest channel to divide by, so its saturation is set to 0.
    saturation = max == 0 ? 0 : 1 - static_cast<double>(min) / max;
    value = max / 255.0;
}

Color ColorUtils::ColorFromHSV(double hue, double saturation, double value) {
    // `turn` is the sector of 60 degrees and `f` the way through it. Hue 90 at full saturation and
    // value gives turn 1 and f 0.5, so (128, 255, 0). Hue 360 gives turn 6, which wraps to sector
    // 0, red again.
    const double turn = std::floor(hue / 60), f = hue / 60 - turn;
    const auto level = [&](double part) { return static_cast<int>(std::nearbyint(value * 255 * part)); };
    const int v = level(1), p = level(1 - saturation), q = level(1 - f * saturation), t = level(1 - (1 - f) * saturation);
    switch (static_cast<int>(turn) % 6) {
        case 0: return FromArgb(255, v, t, p);
        case 1: return FromArgb(255, q, v, p);
        case 2: return FromArgb(255, p, v, t);
        case 3: return FromArgb(255, p, q, v);
        case 4: return FromArgb(255, t, p, v);
        default: return FromArgb(255, v, p, q);
    }
}

void ColorUtils::SetTextureColor(Texture& texture, Color color) { std::ranges::fill(texture.Pixels(), ColorExtensions::ToPixel(color)); }

Pixel ColorExtensions::ToPixel(Color color) {
    // Clamped before the cast, since a float outside of the byte's range has no defined result
    // there.
    const auto byte = [](float channel) { return static_cast<uint8_t>(std::nearbyint(Clamp01(channel) * 255)); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

}  // namespace framework
