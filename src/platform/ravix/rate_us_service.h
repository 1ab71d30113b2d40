// When the game may ask what the player thinks of it: not if she said never, and not again within some minutes.
#pragma once

#include "engine/log.h"

namespace framework {

enum class RateUsDialogResult { Rate, Later, Close };

class IRateUsService {
public:
    virtual ~IRateUsService() = default;
    virtual bool SmallSatisfactionPointReached() = 0;
    virtual bool LargeSatisfactionPointReached() = 0;
    virtual bool ShouldShowRateUs() = 0;
    virtual bool NeverShow() = 0;  // not now, or never
    virtual void Show(bool userAction = false) = 0;
    virtual void DialogResultEvent(RateUsDialogResult result, bool never, bool userAction = false) = 0;
    virtual void SetActive(bool active) = 0;
};

class NullRateUsService : public IRateUsService {
public:
    bool SmallSatisfactionPointReached() override { return Say("SmallSatisfactionPointReached"); }
    bool LargeSatisfactionPointReached() override { return Say("LargeSatisfactionPointReached"); }
    bool ShouldShowRateUs() override { return Say("ShouldShowRateUs"); }
    bool NeverShow() override { return true; }
    void Show(bool) override { Say("Show"); }
    void DialogResultEvent(RateUsDialogResult, bool, bool) override { engine::Log::Info("Obsolete function call"); }
    void SetActive(bool) override { Say("SetActive"); }

private:
    static bool Say(std::string_view what) {
        engine::Log::Info("NullRateUsService : {}", what);
        return false;
    }
};

}  // namespace framework
