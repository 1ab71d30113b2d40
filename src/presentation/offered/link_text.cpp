/*
 * Draws a text as a link that answers taps on its letters, and shortens large numbers with
 * suffixes. A tap runs the configured calls first and then the signal, which carries the link.
 */
#include "presentation/offered/link_text.h"

#include <algorithm>
#include <cmath>

#include "engine/events.h"

namespace framework {

static const Registered<MTextPro> registered;

void MTextPro::OnCreated() {
    Text::OnCreated();
    Show();
}

void MTextPro::Show() {
    // Runs on every update, so the text is assigned only when it differs.
    if (const std::string shown = "<color=#0000ff>[" + mName + "]</color>"; text != shown) text = shown;
}

void MTextPro::OnPointerClick(PointerEvent& event) {
    const std::optional<Vector2> point = Canvas::PointOn(*object, event.position);
    if (!point || !std::ranges::any_of(Boxes(0, Count()), [&](const Rect& line) { return line.Contains(*point); })) return;
    Log::Info("Link: {}", mLink);
    onHrefClick.Run();
    m_OnHrefClick.Dispatch(mLink);
}

std::string DataUtil::Numdispose(int64_t number, int digits) {
    static constexpr const char* suffixes[] = {"", "K", "M", "B", "T", "aa", "ab", "ac", "ad"};
    float value = static_cast<float>(number);
    int suffix = 0;
    // 1250 with one digit becomes 1.25 and, rounded up, 1.3K. The largest `int64_t` takes six
    // divisions and ends at "ab", within the table. Negative numbers are not divided.
    for (bool large = number >= 1000; large; large = value >= 1000, ++suffix) value /= 1000;
    return fmt::format("{}{}", Round(value, digits), suffixes[suffix]);
}

float DataUtil::Round(float value, int digits) {
    const float scale = std::pow(10.f, static_cast<float>(digits));
    return std::ceil(value * scale) / scale;
}

}  // namespace framework
