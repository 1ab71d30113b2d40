/*
 * Keeps a timed log in pages and shows it on a panel that outlives level changes. Warnings and
 * errors come in through `OnLogMessage`, and `Write` appends lines to the newest page and sets
 * `changed_`; the `Refresh` routine then puts the page on the screen. A `page_` of -1 means
 * following the newest page, any other value is the one being read. `SetLoading` has to run before
 * anything is written, as it makes the first page.
 */
#include "presentation/offered/loading_log.h"

#include <sstream>

#include "core/toolkit/color_utils.h"
#include "core/util/string_extensions.h"
#include "engine/device.h"
#include "engine/levels.h"

namespace framework {

static const Registered<DebugLoadingView> registered;

// Returns a reference so that `OnCreated` can assign it. It is null until then, which is why the
// static methods test it.
static Ref<DebugLoadingView>& Current() {
    static PerRun<Ref<DebugLoadingView>> current;
    return *current;
}
Ref<DebugLoadingView> DebugLoadingView::Instance() { return Current(); }

void DebugLoadingView::OnCreated() {
    object->Root()->KeepAcrossLevels();
    Current() = this;
    SetLoading();
}

void DebugLoadingView::SetLoading() {
    begin_ = Time::Real();
    pages_.clear();
    // Set before `StartPage`, which moves the display to the new page only when `page_` is
    // negative.
    page_ = -1;
    StartPage();
}

void DebugLoadingView::Restart() {
    SetLoading();
    Levels::Load("Start");
}

void DebugLoadingView::OnLogMessage(std::string_view message, std::string_view stackTrace, Log::Kind kind) {
    if (kind == Log::Kind::Info) return;
    if (kind == Log::Kind::Warning) return SetWarning(message);
    // Drops what stands before the marker: "x:Error: y" becomes ":Error: y". Without a marker the
    // whole message stays.
    const size_t begin = message.find(":Error:");
    SetError(fmt::format("{}: {}", message.substr(begin == message.npos ? 0 : begin), stackTrace));
}

void DebugLoadingView::SetText(std::string_view text, Color color) {
    if (Current() && !text.empty()) Current()->Write(text, color);
}

void DebugLoadingView::Write(std::string_view line, Color color) {
    // Checked before adding, so a page takes `maxLines` + 1 entries before the next one begins. An
    // entry counts once even if it has line breaks in it.
    if (lines_ > maxLines) StartPage();
    const std::string marked = color == Color() ? std::string(line) : fmt::format("<color=#{}>{}</color>", ColorExtensions::ToHex(color), line);
    pages_.back() += fmt::format("{:.2f}:{}\n", Time::Real() - begin_, marked);
    ++lines_;
    changed_ = true;
}

void DebugLoadingView::StartPage() {
    pages_.emplace_back();
    // The oldest page goes, which limits the memory that a long run takes.
    if (pages_.size() > MAX_PAGES) pages_.pop_front();
    lines_ = 0;
    changed_ = true;
    // The paging controls appear only once there is something to turn to.
    for (const Ref<Object>& one : {pageLeft, pageRight, currentPageText ? Ref<Object>(currentPageText->object) : nullptr})
        if (one) one->SetActive(pages_.size() > 1);
    if (page_ < 0) ShowPage(static_cast<int>(pages_.size()) - 1);
}

void DebugLoadingView::ShowPage(int page) {
    if (currentPageText) currentPageText->text = fmt::format("{}/{}", page + 1, pages_.size());
    if (scrollRect) scrollRect->SetVerticalPosition(1);
    changed_ = true;
}

void DebugLoadingView::PageLeft() {
    const int last = static_cast<int>(pages_.size()) - 1;
    if (last < 1 || page_ == 0) return;
    // Of three pages, the newest has index 2, so the first step back goes to 1, the next to 0, and
    // there it stops.
    page_ = page_ < 0 ? last - 1 : page_ - 1;
    ShowPage(page_);
}

// The last page goes on by itself again.
void DebugLoadingView::PageRight() {
    if (page_ < 0) return;
    const int last = static_cast<int>(pages_.size()) - 1, next = page_ + 1;
    // Reaching the last page stores -1, not its index, so that pages added later are followed.
    page_ = next >= last ? -1 : next;
    ShowPage(std::min(next, last));
}

Routine DebugLoadingView::Refresh() {
    while (true) {
        // A filter holds the display still; `changed_` stays set meanwhile, and the page is drawn
        // again once the filter is cleared.
        if (changed_ && filter_.empty()) {
            changed_ = false;
            Show(pages_[page_ < 0 ? pages_.size() - 1 : static_cast<size_t>(page_)]);
        }
        if (scrollRect && ScrollLockActive) scrollRect->SetVerticalPosition(1);
        if (extraInfoText && !extra_.empty()) extraInfoText->text = fmt::format("{} {:.2f}", extra_, Time::Real() - extraBegin_);
        // Lines written within half a second share one redraw. Real time keeps this going while
        // the game's time stands still.
        co_await RealSeconds{0.5f};
    }
}

void DebugLoadingView::Show(std::string shown) {
    // Remembered even when the panel is closed, so that `ToggleLogPanel` can fill in the text on
    // opening.
    visible_ = std::move(shown);
    if (text && (!debugPanel || debugPanel->Active())) text->text = visible_;
}

void DebugLoadingView::UpdateFilter(std::string filter) {
    filter_ = StringExtensions::Lower(filter);
    changed_ = true;
    if (filter_.empty()) return Show(pages_.back());
    // Searches the newest page only, whichever one is being read.
    std::istringstream page(pages_.back());
    std::string found;
    for (std::string line; std::getline(page, line);) {
        const bool fits = StringExtensions::Lower(line).find(filter_) != std::string::npos;
        // With `ColorFilter` all lines stay and the matches turn yellow; without it only the
        // matches are kept.
        if (fits && ColorFilter) found += fmt::format("<color=#{}>{}</color>\n", ColorExtensions::ToHex(Yellow), line);
        else if (fits || ColorFilter) found += line + "\n";
    }
    Show(std::move(found));
    if (scrollRect && !ColorFilter) scrollRect->SetVerticalPosition(1);
}

void DebugLoadingView::ToggleLogPanel() {
    if (!debugPanel) return;
    debugPanel->SetActive(!debugPanel->ActiveSelf());
    if (button) button->SetActive(true);
    Show(visible_);
}

void DebugLoadingView::SetExtraLoadingInfo(const std::string& text) {
    if (!Current() || !Device::Development()) return;
    Current()->extra_ = text;
    // Each new text restarts the seconds that `Refresh` shows behind it.
    Current()->extraBegin_ = Time::Real();
}

}  // namespace framework
