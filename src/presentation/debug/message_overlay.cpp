#include "presentation/debug/message_overlay.h"

#include <fmt/ranges.h>

#include "engine/canvas.h"
#include "engine/template.h"

namespace framework {

static const Registered<OnGUIDebug> onGUIDebug;

static Ref<OnGUIDebug>& Current() {
    static PerRun<Ref<OnGUIDebug>> current;
    return *current;
}

void OnGUIDebug::OnCreated() {
    if (Current()) return object->Destroy();
    Current() = this;
    object->KeepAcrossLevels();
    constexpr float LineHeight = Canvas::Height / 20;
    const Ref<Object> text = Object::Create("Lines", object);
    text->SetLayer(object->Layer());
    lines_ = text->Add<Text>();
    text->SetPivot({0, 1});
    text->SetAnchors({0, 1}, {0, 1});
    text->SetAnchoredPosition({0, 0});
    text->SetSize({1024, LineHeight * 15});
    lines_->size = lines_->smallest = 26;
    lines_->lineHeight = LineHeight / lines_->size;
    lines_->align = Text::Align::Left;
    lines_->vertical = Text::Vertical::Top;
    lines_->wraps = lines_->tags = lines_->touches = false;
}

void OnGUIDebug::Log(const std::string& message) {
    if (!Current()) {
        const Ref<Object> overlay = Object::Create("KiwaCommonDebug");
        overlay->SetLayer(LayerNamed("Popups"));
        overlay->Add(*Type::Find("Canvas"));
        overlay->Get<Canvas>()->order = 99;
        overlay->Add<OnGUIDebug>();
    }
    std::vector<std::string>& lines = Current()->allMessageList_;
    lines.push_back(message);
    if (lines.size() > 15) lines.erase(lines.begin());
    Current()->lines_->text = fmt::format("{}", fmt::join(lines, "\n"));
}

void OnGUIDebug::ClearAll() {
    if (Current()) Current()->object->Destroy();
}

}  // namespace framework
