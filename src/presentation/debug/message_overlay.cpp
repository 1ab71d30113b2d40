#include "presentation/debug/message_overlay.h"

#include <fmt/ranges.h>

#include "core/util/string_extensions.h"
#include "engine/canvas.h"
#include "engine/template.h"
#include "engine/time.h"

namespace framework {

static const Registered<OnGUIDebug, FpsCounterTxt, DebugCanvas> registered;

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

void FpsCounterTxt::OnUpdate() {
    passed_ += Time::UnscaledDelta();
    ++frames_;
    if (passed_ < fpsUpdateInterval) return;
    if (const Ref<Text> text = object->Get<Text>()) text->text = fmt::format("{:.2f} FPS", static_cast<float>(frames_) / passed_);
    passed_ = 0;
    frames_ = 0;
}

void DebugCanvas::OnStart() {
    if (debugPanel) debugPanel->SetActive(false);
}

void DebugCanvas::ToggleDebugPanel() {
    if (debugPanel) debugPanel->SetActive(!debugPanel->ActiveSelf());
}

void DebugCanvas::SelectPlayerId() {
    if (!playerIdInput) return;
    playerIdInput->SetValue(std::string(StringExtensions::Trimmed(playerIdInput->Value())));
    Log::Info("Debug - set player ID to {}", playerIdInput->Value());
}

}  // namespace framework
