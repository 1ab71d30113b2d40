// What the player allows on her phone, and what the game does when she does not.
#include "game/platform/plugin_manager.h"
#include "game/venues/venue.h"
#include "platform/phone/authorization_binding.h"
#include "platform/phone/simulated_phone.h"

using namespace framework;
using namespace game;

namespace {

// Plays through requests for permissions, from the plug-in manager's routine with its alerts down
// to the binding that talks to the phone. Ask() starts the routine, whose callback fills answer;
// Answered() lets time pass until it has; Offered() and Choose() read and press the alert's
// buttons. The simulated phone's willing and version decide how a request ends. Within a test the
// order matters, since each refusal changes what the next request meets.
class Permissions : public VenueTest {
protected:
    static constexpr const char* camera = AndroidAuthorizationBinding::Camera;
    // The old answer is cleared first, so that it cannot pass for the new one. The callback may
    // already run within StartRoutine, so answer can be filled when this returns.
    void Ask(const char* permission) {
        answer.reset();
        GamePluginManager& plugins = *GamePluginManager::Instance();
        plugins.StartRoutine(plugins.RequestPremission(permission, "why", [this](bool granted) { answer = granted; }));
    }
    bool Answered() {
        return RunUntil([this] { return answer.has_value(); }, 3);
    }
    // What the alert offers.
    std::string Offered(const char* button) {
        // Gives an empty text both when there is no such button and when it is hidden, so "" means
        // that it is not offered.
        const auto word = Object::Find(std::string("Box/Buttons/") + button);
        return word && word->Active() ? word->GetBelow<Text>()->text : "";
    }
    void Choose(const char* button) {
        RunFor(0.5f);  // the alert springs up
        Tap(std::string("Box/Buttons/") + button);
    }
    SimulatedPhone& phone = SimulatedPhone::Instance();
    std::optional<bool> answer;
};

TEST_F(Permissions, AreAskedForUntilSheHasRefusedForGood) {
    phone.willing = 0;
    Ask(camera);
    EXPECT_EQ(Offered("One"), "");
    EXPECT_EQ(Record().Data().permissionRequestFlag, 1);  // before she has answered
    ASSERT_TRUE(Answered());
    EXPECT_FALSE(*answer);

    Ask(camera);  // now with the reason
    ASSERT_TRUE(RunUntil([&] { return Offered("One") == "OK"; }));
    EXPECT_EQ(Offered("Two"), "");
    Ask(camera);  // the button behind the alert works
    EXPECT_EQ(answer, false);
    // The request made behind the alert was refused at once, without a frame passing. Its answer
    // is cleared so that the next one can only come from the first request, which still waits for
    // the button.
    answer.reset();
    Choose("One");
    ASSERT_TRUE(Answered());
    EXPECT_FALSE(*answer);

    Ask(camera);  // the phone does not ask any more, but she may change her mind
    ASSERT_TRUE(RunUntil([&] { return Offered("One") == "Settings" && Offered("Two") == "Not now"; }));
    Choose("Two");
    ASSERT_TRUE(Answered());
    EXPECT_FALSE(*answer);
    EXPECT_EQ(phone.lastScreen, "");

    RunFor(1);
    // The test has left willing at 0, so this yes comes by way of the settings screen and not from
    // the phone's own question.
    Ask(camera);
    Choose("One");
    ASSERT_TRUE(Answered());
    EXPECT_TRUE(*answer);
    EXPECT_EQ(phone.lastScreen, "android.settings.APPLICATION_DETAILS_SETTINGS package:com.glamvine.game");
    RunFor(1);
    Ask(camera);
    EXPECT_EQ(answer, true);  // at once
}

TEST_F(Permissions, AreNeededOnlyForWhatThePhoneGuards) {
    Ask("android.permission.RECORD_AUDIO");
    EXPECT_EQ(answer, false);
    Ask(AndroidAuthorizationBinding::WriteStorage);
    EXPECT_EQ(answer, true);  // newer phones keep pictures without one
    // With this version the same storage permission is no longer granted at once but has to be
    // asked for. It is recorded as 2, where the camera was recorded as 1.
    phone.version = 30;
    phone.willing = 0;
    Ask(AndroidAuthorizationBinding::WriteStorage);
    ASSERT_TRUE(Answered());
    EXPECT_FALSE(*answer);
    EXPECT_EQ(Record().Data().permissionRequestFlag, 2);
}

TEST_F(Permissions, AreAskedForByKindOneAtATime) {
    AndroidAuthorizationBinding& binding = *AndroidAuthorizationBinding::Instance();
    RunFor(0.2f);
    EXPECT_TRUE(binding.IsInitialized());
    phone.willing = 1;
    phone.version = 30;
    std::vector<std::string> heard;
    EXPECT_EQ(binding.GetAuthorizationStatus(AuthorizationType::Camera), AuthorizationStatus::NotDetermined);
    binding.RequestAuthorization(AuthorizationType::Camera, [&](bool) { heard.push_back("camera"); });
    // The second request takes the place of the first, whose callback is then never called: heard
    // holds "storage" alone.
    binding.RequestAuthorization(AuthorizationType::Storage, [&](bool granted) { heard.push_back(granted ? "storage" : "no"); });
    ExpectLogged("previous request [Camera] is waiting, will replace.");
    RunFor(2);
    EXPECT_EQ(heard, std::vector<std::string>{"storage"});
    EXPECT_EQ(Settings::Int("DeviceAuthorization_RequestedFlags"), 1 << 21);
    // The message finds its receiver by the object's name and the method's. Text that cannot be
    // read must end in the log and not stop the game.
    Android::SendMessage("_Singleton_AndroidAuthorizationBinding", "onRequestPermissionsResult", "{broken");
    ExpectLogged("onRequestPermissionsResult");
}

}  // namespace
