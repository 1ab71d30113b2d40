// When the game may ask what the player thinks of it: not if she said never, and not again within some minutes.
#pragma once

#include "core/util/date_time.h"
#include "engine/inject.h"
#include "platform/services/device_services.h"

namespace framework {

class RateUsService : public IRateUsService, public engine::Injectable {
public:
    static void Describe(auto& type) { type.template Base<IRateUsService>(); }
    void OnInjected() override;
    bool SmallSatisfactionPointReached() override;
    bool LargeSatisfactionPointReached() override;
    bool ShouldShowRateUs() override { return active_ && Decide(true); }
    bool NeverShow() override { return !active_ || !Decide(true); }
    void Show(bool userAction) override;
    void DialogResultEvent(RateUsDialogResult result, bool neverShow, bool userAction) override;
    void SetActive(bool active) override { active_ = active; }

private:
    static constexpr const char* Never = "RavixRateUsNeverShow";
    static constexpr std::chrono::minutes CoolDown{3};
    static constexpr int SatisfactionPointsThreshold = 0;
    void RefreshVersion();  // a new version begins anew
    bool Decide(bool resetPoints);
    void ResetPoints();

    int satisfactionPoints_ = 0;
    bool neverShow_ = false, active_ = true;
    DateTime lastDisplayed_;
};

}  // namespace framework
