// Buttons press, sound, say who they are and take the back key.
#include "engine/tween.h"
#include "presentation.h"
#include "presentation/kit/id_buttons.h"
#include "presentation/kit/kiwa_button.h"
#include "presentation/kit/music_button.h"

namespace {

using Words = std::vector<std::string>;

// Puts buttons on a screen from descriptions and checks how they look, sound and report when a
// finger, a signal, their own clock or the back key presses them. Two handlers write each click
// into the ear: first the name, then the id, so a click gives a pair such as "Go", "NextScene",
// with "None" where no id is set. Heard() returns what has come since it was last asked, which
// lets one test check several clicks in turn.
class Buttons : public PresentationTest {
protected:
    Buttons() {
        // The handlers take their own copy of ear and not this, so they do not depend on the
        // fixture, while the signals do not belong to it.
        KiwaSignals::kiwaUIButtonNameSignal.Add(ear.Get(), [ear = ear](const std::string& name) { ear->heard.push_back(name); });
        KiwaSignals::kiwaUIButtonIdSignal.Add(ear.Get(), [ear = ear](KiwaUIButtonId id) { ear->heard.emplace_back(NameOf(id)); });
    }
    bool Sounds() { return context->Get<SoundManager>()->IsClipPlaying("Sounds/1.01", SoundLayer::Main); }
};

TEST_F(Buttons, GrowUnderTheFingerAndSayWhoTheyAre) {
    Screen(R"({"name": "Next", "size": [144, 144], "Image": {"sprite": "UI/button-round"},
               "KiwaUIButtonView": {"selfButtonName": "Go", "selfButtonId": "NextScene", "handleImage": true, "toSprite": "UI/star"}})");
    const auto next = Object::Find("Next");
    // Pressing only makes the button grow. The sound, the two words and the other picture come
    // with the release, and a second tap brings the first picture back.
    Press("Next");
    EXPECT_EQ(next->Scale(), Vector3(1.1f));
    EXPECT_FALSE(Sounds());
    Release();
    EXPECT_EQ(next->Scale(), Vector3(1));
    EXPECT_TRUE(Sounds());
    EXPECT_EQ(Heard(), (Words{"Go", "NextScene"}));
    EXPECT_EQ(next->Get<Image>()->sprite->Path(), "UI/star");
    Tap("Next");
    EXPECT_EQ(next->Get<Image>()->sprite->Path(), "UI/button-round");
}

// A thumb often rests on one while another finger leads on.
TEST_F(Buttons, StayAwayThoughAFingerHeldThem) {
    Screen(R"({"name": "Home", "size": [112, 112], "Image": {}, "KiwaUIButtonView": {}})");
    const auto home = Object::Find("Home");
    Press("Home");
    // The shrinking is over at 0.3, while the finger is still down until 0.5. If the release
    // simply set the size back to 1, the button that has gone would stand there again.
    Tween::Scale(home, 0, 0.3f);
    RunFor(0.5f);
    Release();
    EXPECT_EQ(home->Scale(), Vector3(0));
}

TEST_F(Buttons, WaitTheirTimeAndClickThemselves) {
    // "Late" takes no click before 1 has passed: the tap at 0.5 stays silent, the one at 1 is
    // heard. "Busy" clicks by itself at 2 and is found at 2.5 without a finger. "Mute" sounds but
    // tells nobody.
    Screen(
        R"({"name": "Late", "at": [-200, 0], "size": [112, 112], "Image": {}, "KiwaUIButtonView": {"disableButtonTime": 1, "selfButtonName": "Late"}},
              {"name": "Busy", "at": [200, 0], "size": [112, 112], "Image": {}, "KiwaUIButtonView": {"autoWorkClick": true, "autoWorkTime": 2, "selfButtonName": "Busy"}},
              {"name": "Mute", "size": [112, 112], "Image": {}, "KiwaUIButtonView": {"handleClick": false}})");
    const auto late = Object::Find("Late");
    late->SetActive(false);  // hidden time counts, too
    RunFor(0.5f);
    late->SetActive(true);
    Tap("Late");
    EXPECT_FALSE(Sounds());
    EXPECT_EQ(Heard(), Words{});
    RunFor(0.5f);
    Tap("Late");
    EXPECT_EQ(Heard(), (Words{"Late", "None"}));
    RunFor(1.5f);
    EXPECT_EQ(Heard(), (Words{"Busy", "None"}));
    Tap("Mute");
    EXPECT_TRUE(Sounds());
    EXPECT_EQ(Heard(), Words{});
}

TEST_F(Buttons, ArePressedByNameByIdAndByTheBackKey) {
    Screen(R"({"name": "One", "size": [112, 112], "Image": {}, "KiwaUIButtonView": {"selfButtonName": "Home", "handleBackButton": true}},
              {"name": "Two", "at": [200, 0], "size": [112, 112], "Image": {}, "KiwaUIButtonView": {"selfButtonName": "Home", "selfButtonId": "BackHome"}})");
    // An empty name presses nobody, although most buttons have no special id or name to tell them
    // apart. "Home" presses both, in the order in which they were made; the id reaches only "Two",
    // and the back key only "One".
    KiwaSignals::kiwaUIButtonHandleNameSignal.Dispatch("");
    EXPECT_EQ(Heard(), Words{});
    KiwaSignals::kiwaUIButtonHandleNameSignal.Dispatch("Home");
    EXPECT_EQ(Heard(), (Words{"Home", "None", "Home", "BackHome"}));
    KiwaSignals::kiwaUIButtonHandleIdSignal.Dispatch(KiwaUIButtonId::BackHome);
    EXPECT_EQ(Heard(), (Words{"Home", "BackHome"}));
    EXPECT_TRUE(back.Press());
    EXPECT_EQ(Heard(), (Words{"Home", "None"}));
    Object::Find("One")->Destroy();
    // Lets the destruction take effect. After that nobody takes the back key, and the name reaches
    // "Two" alone.
    Frames();
    EXPECT_FALSE(back.Press());
    KiwaSignals::kiwaUIButtonHandleNameSignal.Dispatch("Home");
    EXPECT_EQ(Heard(), (Words{"Home", "BackHome"}));
}

// Whoever hears the button may take down the scene with everybody who listens.
TEST_F(Buttons, MayVanishByTheirOwnClick) {
    Screen(R"({"name": "One", "size": [112, 112], "Image": {}, "KiwaUIButtonView": {"selfButtonName": "One"}},
              {"name": "Two", "at": [200, 0], "size": [112, 112], "Image": {}, "KiwaUIButtonView": {"selfButtonName": "One"}})");
    // The ear was registered first and has noted the name before this handler destroys the screen.
    // The pressed button still tells its id, but "Two", which has the same name, must not be
    // pressed any more: one pair and not two.
    KiwaSignals::kiwaUIButtonNameSignal.Add(ear.Get(), [](const std::string&) { Object::Find("Screen")->Destroy(); });
    KiwaSignals::kiwaUIButtonHandleNameSignal.Dispatch("One");
    EXPECT_EQ(Heard(), (Words{"One", "None"}));
    Frames(2);
    KiwaSignals::kiwaUIButtonHandleNameSignal.Dispatch("One");
    EXPECT_EQ(Heard(), Words{});
}

TEST_F(Buttons, RememberWhetherTheGameIsQuiet) {
    const char* const button =
        R"({"name": "Music", "size": [112, 112], "Image": {"sprite": "UI/music"}, "GameMusicSettingButtonView": {"switchSprite": "UI/music-off"}})";
    Screen(button);
    Tap("Music");
    EXPECT_EQ(Object::Find("Music")->Get<Image>()->sprite->Path(), "UI/music-off");
    // The new start has to read the choice from what was stored: the button shows the other
    // picture and the layer is muted before anybody taps. The services are fetched from context
    // again, as they belong to the new start.
    StartAgain();
    Screen(button);
    EXPECT_EQ(Object::Find("Music")->Get<Image>()->sprite->Path(), "UI/music-off");
    EXPECT_TRUE(context->Get<SoundManager>()->IsLayerMuted(SoundLayer::Main));
    Tap("Music");
    EXPECT_FALSE(context->Get<SoundManager>()->IsLayerMuted(SoundLayer::Main));
    EXPECT_TRUE(context->Get<SoundManager>()->IsLayerPlaying(SoundLayer::Music));
}

TEST_F(Buttons, SayTheirIdAndShowWhatOthersSay) {
    context->Get<GameCommonIdButtonSignal>()->Add(ear.Get(), [ear = ear](GameButtonID id) { ear->heard.emplace_back(NameOf(id)); });
    Screen(R"({"name": "Album", "size": [112, 112], "Image": {"sprite": "UI/photo"},
               "GameSwitchCommonIdButtonView": {"selfButtonId": "Photo_PickImageByAlbum", "OnNormalImageSpr": "UI/star", "OffNormalImageSpr": "UI/heart"}})");
    Tap("Album");
    EXPECT_EQ(Heard(), Words{"Photo_PickImageByAlbum"});
    const auto image = Object::Find("Album")->Get<Image>();
    auto& status = *context->Get<ChangeSwitchButtonStatusSignal>();
    // The signal reaches every such button, so each has to compare the id. A foreign one leaves
    // the picture alone; its own with true changes it to the star.
    status.Dispatch(true, GameButtonID::Scene_Back);
    EXPECT_EQ(image->sprite->Path(), "UI/photo");
    status.Dispatch(true, GameButtonID::Photo_PickImageByAlbum);
    EXPECT_EQ(image->sprite->Path(), "UI/star");
}

}  // namespace
