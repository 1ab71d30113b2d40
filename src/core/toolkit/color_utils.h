// Colours as text, by hue, and in grey. The byte of a channel is cut, not rounded.
#pragma once

#include "core/framework.h"
#include "engine/texture.h"

namespace framework {

class ColorUtils {
public:
    static std::string ColorToHex(Pixel color, bool withAlpha = false);  // RRGGBB or RRGGBBAA
    static Color HexToColor(std::string_view text);
    static Color FromArgb(int alpha, int red, int green, int blue);
    static int R(Color color) { return Byte(color.r); }
    static int G(Color color) { return Byte(color.g); }
    static int B(Color color) { return Byte(color.b); }
    static int A(Color color) { return Byte(color.a); }

    static float GetHue(Color color);  // of red 360, of grey 0
    static void ColorToHSV(Color color, double& hue, double& saturation, double& value);
    static Color ColorFromHSV(double hue, double saturation, double value);
    // The weights in `Light` add up to 1, so channels from 0 to 1 end between 0.42 and 0.72: a
    // pale grey with little contrast. Alpha is kept.
    static Color RGB2GRAY(Color color) { return Gray(color, Light(color) * 0.3f + 0.42f); }
    // The same squeeze, but halved, which leaves levels from 0.175 to 0.325.
    static Color RGB2GRAYBlack(Color color) { return Gray(color, (Light(color) * 0.3f + 0.35f) * 0.5f); }
    // Works on the cut bytes: red 0.5 is 127 and becomes 128. Alpha is not turned round.
    static Color Opposite(Color color) { return FromArgb(A(color), 255 - R(color), 255 - G(color), 255 - B(color)); }
    static void SetTextureColor(Texture& texture, Color color);  // seen after its `Upload`

private:
    // Only a full 1 reaches 255, and 0.5 gives 127. Nothing is clamped, so channels outside 0 to 1
    // give numbers outside of a byte.
    static int Byte(float channel) { return static_cast<int>(channel * 255); }
    static float Light(Color color) { return 0.3f * color.r + 0.59f * color.g + 0.11f * color.b; }
    static Color Gray(Color color, float level) { return FromArgb(A(color), Byte(level), Byte(level), Byte(level)); }
};

class ColorExtensions {
public:
    // Goes through `ToPixel`, so 0.5 is written as 80, although `R` would give 127, which is 7F.
    static std::string ToHex(Color color, bool withAlpha = false) { return ColorUtils::ColorToHex(ToPixel(color), withAlpha); }
    static Pixel ToPixel(Color color);  // rounded
};

}  // namespace framework
