// Buttons to the phone's game service: matches, achievements, leaderboards. Without a connection they say so.
#pragma once

#include "platform/social/social_services.h"
#include "platform/social/social_signals.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"
#include "server/connection/network_check.h"

namespace framework {

// None of the four carries data: the type alone says what is asked for. They are shared through
// the main context, which is how the injected members of the views below get them.
struct RequestMultiplayerMatchSignal : Signal<> {};
struct RequestMultiplayerQuickMatchSignal : Signal<> {};
struct RequestMultiplayerInviteSignal : Signal<> {};
struct RequestMultiplayerWaitingRoomSignal : Signal<> {};

// Unlike the achievements button it plays no sound and asks for no sign-in, only for a connection.
class MultiplayerButtonView : public MainView {
public:
    static void Describe(auto& type) { METHODS(type, OnClick); }
    void OnClick();

private:
    Inject<RequestMultiplayerMatchSignal> requestMultiplayerMatchSignal{this};
    Inject<NetworkCheck> networkCheck{this};
};

// Each method dispatches its own signal at once; whether there is a connection is not asked here.
class AndroidMultiplayerView : public GameView {
public:
    static void Describe(auto& type) { METHODS(type, QuickMatch, Invite, WaitForInvite); }
    void QuickMatch() { multiplayerQuickMatch->Dispatch(); }
    void Invite() { multiplayerInvite->Dispatch(); }
    void WaitForInvite() { multiplayerWaitForInvite->Dispatch(); }

private:
    Inject<RequestMultiplayerQuickMatchSignal> multiplayerQuickMatch{this};
    Inject<RequestMultiplayerInviteSignal> multiplayerInvite{this};
    Inject<RequestMultiplayerWaitingRoomSignal> multiplayerWaitForInvite{this};
};

// Signs the player in first, if need be.
class AchievementsButtonView : public MainView {
public:
    static void Describe(auto& type) { METHODS(type, OnClick); }
    void OnClick();

protected:
    // Goes only into the log line of `OnClick`, to tell which button was clicked.
    virtual std::string_view Name() const { return "AchievementsButton"; }
    // The last step of `OnClick`, reached only with a connection and a signed-in player. A
    // subclass replaces this step and keeps the checks.
    virtual void Show() { showAchievementsSignal->Dispatch(); }

private:
    Inject<RequestShowAchievementsSignal> showAchievementsSignal{this};
    Inject<NetworkCheck> networkCheck{this};
    Inject<ISocialService> socialService{this};
    Inject<SoundManager> soundManager{this};
};

// Sound, connection check and sign-in come from the inherited `OnClick`; only the logged name and
// the final signal differ.
class LeaderboardButtonView : public AchievementsButtonView {
public:
    // `OnClick` is described by the base, so it is not listed again.
    static void Describe(auto& type) { type.template Base<AchievementsButtonView>(); }

protected:
    std::string_view Name() const override { return "LeaderBoardButton"; }
    void Show() override { showLeaderboardSignal->Dispatch(); }

private:
    Inject<RequestShowLeaderboardSignal> showLeaderboardSignal{this};
};

}  // namespace framework
