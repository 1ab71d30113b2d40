#include "engine/input_field.h"

#include "engine/events.h"
#include "engine/time.h"
#include "engine/touch.h"

namespace engine {

namespace {
const Registered<InputField> inputField;
}

void InputField::OnCreated() {
    if (!label) label = object->GetBelow<Text>(true);
    if (label) label->tags = false;
    Show();
}

void InputField::OnDisabled() {
    if (Events::Selected() == object) Events::Select(nullptr);
}

const std::string& InputField::Value() const { return label->text; }

void InputField::SetValue(std::string_view value) {
    label->text = value;
    caret_ = label->Count();
    Show();
}

void InputField::Show() {
    if (placeholder && label) placeholder->SetActive(label->text.empty());
}

void InputField::OnPointerDown(PointerEvent& event) {
    if (!label) return;
    if (const auto point = Canvas::PointOn(*label->object, event.position)) caret_ = label->PlaceAt(*point);
    blink_ = Time::ExactUnscaled();
}

void InputField::OnSelected(PointerEvent&) {
    typing_ = interactable && label && CanvasGroup::AllowsInput(*object);
    if (typing_) Keys::ExpectText(true);
}

void InputField::OnDeselected(PointerEvent&) {
    if (!std::exchange(typing_, false)) return;
    Keys::ExpectText(false);
    onEnd.Run();
    if (label) ended.Dispatch(label->text);
}

// True if something changed.
bool InputField::Edit(std::u32string& letters) {
    const auto count = static_cast<int>(letters.size());
    caret_ = std::clamp(caret_, 0, count);
    if (Keys::Pressed(Keys::Left)) caret_ = std::max(caret_ - 1, 0);
    if (Keys::Pressed(Keys::Right)) caret_ = std::min(caret_ + 1, count);
    if (Keys::Pressed(Keys::Home)) caret_ = 0;
    if (Keys::Pressed(Keys::End)) caret_ = count;
    bool any = false;
    if (Keys::Pressed(Keys::Backspace) && caret_ > 0) any = true, letters.erase(static_cast<size_t>(--caret_), 1);
    else if (Keys::Pressed(Keys::Delete) && caret_ < count) any = true, letters.erase(static_cast<size_t>(caret_), 1);
    for (const char32_t letter : ToLetters(Keys::Typed())) {
        if (letter < U' ' || (limit > 0 && static_cast<int>(letters.size()) >= limit)) continue;
        letters.insert(letters.begin() + caret_++, letter);
        any = true;
    }
    return any;
}

void InputField::OnSelectedUpdate(PointerEvent&) {
    if (!typing_ || !label) return;
    std::u32string letters = ToLetters(label->text);
    if (Edit(letters)) {
        label->text = ToUtf8(letters);
        blink_ = Time::ExactUnscaled();
        Show();
        onChange.Run();
        changed.Dispatch(label->text);
    }
    if (Keys::Pressed(Keys::Enter) || Keys::Released(Keys::Back)) Events::Select(nullptr);
}

// The caret.
void InputField::Paint(Painter& painter, float alpha) {
    if (!typing_ || !label || std::fmod(Time::ExactUnscaled() - blink_, 1.0) > 0.5) return;
    const Rect rect = label->object->LocalRect();
    const float height = label->size;
    float x = label->align == Text::Align::Left ? rect.Min().x : label->align == Text::Align::Right ? rect.Max().x : rect.Center().x;
    const std::vector<Rect> before = label->Boxes(caret_ - 1, 1), after = label->Boxes(caret_, 1);
    if (!before.empty()) x = before[0].Max().x;
    else if (!after.empty()) x = after[0].Min().x;
    const float y = before.empty() ? rect.Center().y : before[0].Center().y;
    const Matrix& world = label->object->World();
    const uint32_t color = Packed(label->color.WithAlpha(label->color.a * alpha));
    const auto at = [&](float side, float up) { return PaintPoint{TimesPoint(world, {x + side, y + up, 0}), {0, 0}, color}; };
    painter.Quad({at(-1.5f, -height / 2), at(1.5f, -height / 2), at(1.5f, height / 2), at(-1.5f, height / 2)}, nullptr);
}

}  // namespace engine
