/*
 * Decides when to ask for a rating and opens the popup. Callers report satisfaction points; Decide
 * then weighs the refusal flag, the cool-down since the last Show and the points, in that order.
 * Reporting a point leaves the count standing, while ShouldShowRateUs and NeverShow also spend it
 * when Decide says yes.
 */
#include "platform/ravix/rate_us_service.h"

#include "core/util/date_time.h"
#include "core/util/string_extensions.h"
#include "engine/device.h"
#include "engine/engine.h"
#include "engine/inject.h"
#include "platform/ravix/ravix.h"

namespace framework {

using namespace engine;

class RateUsService : public IRateUsService, public Injectable {
public:
    static void Describe(auto& type) { type.template Base<IRateUsService>(); }
    void OnInjected() override { neverShow_ = Settings::Int(Never) == 1; }
    bool SmallSatisfactionPointReached() override {
        // Comes first because a new version sets the points to zero, which would wipe out a point
        // added before it.
        RefreshVersion();
        ++satisfactionPoints_;
        return Decide(false);
    }
    bool LargeSatisfactionPointReached() override {
        RefreshVersion();
        // Sets the count instead of adding, so one large point passes the threshold on its own.
        satisfactionPoints_ = SatisfactionPointsThreshold + 1;
        return Decide(false);
    }
    bool ShouldShowRateUs() override { return active_ && Decide(true); }
    bool NeverShow() override { return !active_ || !Decide(true); }
    void Show(bool) override {
        lastDisplayed_ = DateTime::Now();
        Settings::Set("lastDisplayed", lastDisplayed_.ToString());
        RavixRateUs::Popup();
    }
    void DialogResultEvent(RateUsDialogResult result, bool neverShow, bool) override {
        // Show also starts the cool-down.
        if (result == RateUsDialogResult::Rate) Show(false);
        if (neverShow) Settings::Set(Never, 1);
        neverShow_ = neverShow;
    }
    void SetActive(bool active) override { active_ = active; }

private:
    static constexpr const char* Never = "RavixRateUsNeverShow";
    static constexpr std::chrono::minutes CoolDown{3};
    static constexpr int SatisfactionPointsThreshold = 0;
    // A new version begins anew.
    void RefreshVersion() {
        std::string digits = Device::Version();
        std::erase(digits, '.');
        const std::optional<int> version = StringExtensions::ToInt(digits);
        const int known = Settings::Int("lastUpdatedVersion", -1);
        if (known == -1) Log::Info("[RateUsService] Warning - Could not parse last version updated by rate us service");
        // Version 1.4.2 becomes 142. A stored 141, or -1 for none, is replaced and the points
        // begin again; a stored 142 ends here, as does a version that is no number.
        if (!version || known >= *version) return;
        Settings::Set("lastUpdatedVersion", *version);
        ResetPoints();
    }
    bool Decide(bool resetPoints) {
        if (neverShow_) return Log::Info("ShouldShow return false since _neverShow = true"), false;
        // After a Show at 12:00 the answer is no at 12:02 and can be yes from 12:03.
        if (DateTime::Now() - lastDisplayed_ < CoolDown) return Log::Info("ShouldShow return false since CoolDown is not over"), false;
        // With a threshold of 0, zero points pass too.
        if (satisfactionPoints_ >= SatisfactionPointsThreshold) {
            if (resetPoints && satisfactionPoints_) ResetPoints();
            return true;
        }
        Log::Info("ShouldShow return false since _satisfactionPoints '{}' < _satisfactionPointsThreshold '{}'", satisfactionPoints_,
                  SatisfactionPointsThreshold);
        return false;
    }
    void ResetPoints() {
        satisfactionPoints_ = 0;
        Settings::Set("satisfactionPoints", 0);
    }

    int satisfactionPoints_ = 0;
    bool neverShow_ = false, active_ = true;
    DateTime lastDisplayed_;
};

static const Registered<IRateUsService, RateUsService> registered;

}  // namespace framework
