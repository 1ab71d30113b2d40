// A log on the screen for the time while the game loads: in pages, with a filter. Everybody may write into it.
#pragma once

#include <deque>

#include "core/framework.h"
#include "engine/scroll_view.h"
#include "engine/text.h"

namespace framework {

class DebugLoadingView : public Component {
public:
    static constexpr size_t MAX_PAGES = 8;  // then the oldest goes
    Ref<Text> text, currentPageText, extraInfoText;
    Ref<Object> debugPanel, button, pageLeft, pageRight;
    Ref<ScrollView> scrollRect;
    int maxLines = 100;  // on a page
    bool ScrollLockActive = false;
    bool ColorFilter = false;  // marks what the filter finds; else all the rest is left out

    static void Describe(auto& type) {
        FIELDS(type, text, currentPageText, extraInfoText, debugPanel, button, pageLeft, pageRight, scrollRect, maxLines, ScrollLockActive,
               ColorFilter);
        METHODS(type, PageLeft, PageRight, UpdateFilter, ToggleLogPanel, LoadInitScene, LoadSplashScene, SetLoading);
    }
    static Ref<DebugLoadingView> Instance();
    static void SetText(std::string_view text, Color color = {});  // a line; without an instance nothing
    static void SetWarning(std::string_view text) { SetText(text, Yellow); }
    static void SetError(std::string_view text) { SetText(text, {1, 0, 0, 1}); }
    static void SetExtraLoadingInfo(const std::string& text);  // beside the log, with the seconds since it was said

    void SetLoading();                   // begins anew
    void LoadInitScene() { Restart(); }  // and so does the game
    void LoadSplashScene() { Restart(); }
    // For whoever wants the log's errors and warnings here, too.
    void OnLogMessage(std::string_view message, std::string_view stackTrace, Log::Kind kind);
    void PageLeft();
    void PageRight();
    void UpdateFilter(std::string filter);
    void ToggleLogPanel();
    const std::string& Shown() const { return visible_; }

    void OnCreated() override;
    void OnStart() override { StartRoutine(Refresh()); }

private:
    static constexpr Color Yellow{1, 0.9215686f, 0.0156863f, 1};
    void Restart();
    Routine Refresh();
    void StartPage();
    void ShowPage(int page);
    void Show(std::string shown);
    void Write(std::string_view line, Color color);

    std::deque<std::string> pages_;
    int lines_ = 0, page_ = -1;  // of the newest page; the one that is looked at, -1: always the newest
    bool changed_ = false;
    std::string visible_, filter_, extra_;
    double begin_ = 0, extraBegin_ = 0;
};

}  // namespace framework
