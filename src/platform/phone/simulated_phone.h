// The phone where there is none. It has the Android classes that the game and its publisher's layer ask, and somebody who
// holds it: she answers when the phone asks her for something, by the game's source of chance.
//
// It remembers what she allowed, as phones do: who was refused twice is not asked again, until she changes it in the settings.
// The publisher has no advertising for it unless a tester offers some.
#pragma once

#include <functional>
#include <map>
#include <set>

#include "platform/phone/android.h"

namespace framework {

class SimulatedPhone : public AndroidSide {
public:
    static SimulatedPhone& Instance();  // of this run
    SimulatedPhone();
    AndroidPointer Class(std::string_view name) override;

    float willing = 0.5f;                                // how often she says yes
    int64_t version = 34;                                // of the system
    std::string language;                                // "zh_CN"; none: it speaks that of the desktop
    std::string lastScreen;                              // that the game has opened
    bool online = true, account = false;                 // whether she has one at the phone's game service
    std::string consent = "NE";                          // to advertising made for her
    std::function<void(const std::string& call)> heard;  // every call, with its values

    // Something to show, or nothing more: "interstitials", "crossPromotion", "promotion", "rewardedAds". It closes by itself.
    void Offer(const std::string& content, bool ready = true);

private:
    using Methods = std::map<std::string, std::function<AndroidValue(const AndroidValues&)>, std::less<>>;
    struct Part;
    enum Permission { NotAsked, Refused, RefusedForGood, Granted };

    AndroidPointer Make(Methods methods);
    void AddSystem();
    void AddPermissions();
    void AddPublisher();
    AndroidPointer MakeScreen(const std::string& content, const char* isReady, const char* show);
    AndroidPointer MakeGameService();
    bool Answer(const std::string& permission);  // asks her, if the system still does

    std::map<std::string, AndroidPointer, std::less<>> classes_;
    std::set<std::string> offered_;
    bool signedIn_ = false;
};

}  // namespace framework
