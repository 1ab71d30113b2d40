// Pop-ups wait, stack, hide and come back over one mask, and go with a tap beside them; the message box says what it is given.
#include "engine/button.h"
#include "engine/levels.h"
#include "engine/text.h"
#include "game/platform/game_centre.h"
#include "harness.h"
#include "kernel/app/game_application.h"
#include "kernel/context/context_root.h"
#include "presentation/dialogs/general_dialog.h"
#include "presentation/kit/alert_content.h"
#include "presentation/kit/kiwa_button.h"
#include "presentation/kit/kiwa_popup.h"
#include "presentation/settings/toggle_buttons.h"

using namespace framework;

namespace {

class Popups : public GameTest {
protected:
    Popups() {
        Levels::Load("Start");
        RunUntil([] { return Levels::Name() == "CoverPage"; });
        game::KiwaGcGpgsService::Instance()->SetAgeGateAge(9);  // else the title page asks
        mask = Object::Find("Popups")->Child("Mask");
    }
    IModalityManager& Manager() { return GameApplication::Instance()->GetModalityManager(); }
    // A pop-up that opens and closes at once, made of an object of the level.
    ModalHandle Popup(const std::string& name, IModalMaskType mask = IModalMaskType::Masked) {
        const auto handle = std::make_shared<AppModalHandle>(Load(R"({"objects": [{"name": ")" + name + R"(", "AppModalView": {}}]})"), mask);
        handle->CloseCompleteEvent.Add([this, name](IModalHandle&) { gone += name; });
        return handle;
    }
    bool Shown(const std::string& name) { return Object::Find(name) != nullptr; }

    Ref<Object> mask;
    std::string gone;
};

TEST_F(Popups, WaitForEachOther) {
    const ModalHandle a = Manager().Add(Popup("A"), false, false), b = Manager().Add(Popup("B"), false, false);
    EXPECT_TRUE(mask->Active());
    EXPECT_EQ(Manager().ModalName(), "A");
    EXPECT_EQ(Object::Find("A")->Parent()->Name(), "Popups");
    b->Close();  // not open yet
    a->Close();
    EXPECT_EQ(Manager().ModalName(), "B");
    EXPECT_TRUE(mask->Active());
    b->Close();
    EXPECT_EQ(gone, "AB");
    EXPECT_FALSE(mask->Active() || Manager().IsModalPresent());
    EXPECT_EQ(Manager().ModalName(), "");
}

TEST_F(Popups, HideOneAnotherAndComeBack) {
    const ModalHandle a = Manager().Add(Popup("A"), true, false), b = Manager().Add(Popup("B"), true, false);
    EXPECT_FALSE(Shown("A"));
    b->Close();
    EXPECT_TRUE(Shown("A") && mask->Active());
    const ModalHandle c = Manager().Add(Popup("C"), true, true);
    EXPECT_TRUE(Shown("A") && Shown("C"));
    const ModalHandle d = Manager().Add(Popup("D"), true, false);
    EXPECT_FALSE(Shown("C"));
    c->Close();  // behind another one: it goes without a word
    EXPECT_EQ(Manager().ModalName(), "D");
    d->Close();
    EXPECT_EQ(Manager().ModalName(), "A");
    a->Close();
    EXPECT_FALSE(mask->Active());
    EXPECT_EQ(gone, "BCDA");
}

TEST_F(Popups, AllGoTogether) {
    for (const bool overriding : {false, true, false}) Manager().Add(Popup("P"), overriding, false);
    Manager().CloseAllModals();
    Frames(2);
    EXPECT_FALSE(Manager().IsModalPresent() || mask->Active() || Object::Find("Popups")->ChildCount() > 1);
}

TEST_F(Popups, CloseByATapBesideThem) {
    Manager().Add(Popup("A"), true, false);
    Frames();
    TapAt({20, 20});
    EXPECT_TRUE(Manager().IsModalPresent());
    Manager().CloseAllModals();
    Manager().Add(Popup("B", IModalMaskType::CloseOnOutSideTap), true, false);
    Frames();
    TapAt({20, 20});
    EXPECT_FALSE(Manager().IsModalPresent());
}

TEST_F(Popups, MissingOnesLetTheNextComeForward) {
    const ModalHandle a = Manager().Add(Popup("A"), false, false);
    int gone = 0;
    const auto missing = std::make_shared<AppModalHandle>("GamePopups/Nobody");
    missing->CloseCompleteEvent.Add([&](IModalHandle&) { ++gone; });
    Manager().Add(missing, false, false);
    Manager().Add(Popup("B"), false, false);
    a->Close();
    EXPECT_EQ(gone, 1);
    EXPECT_EQ(Manager().ModalName(), "B");
    ExpectLogged("Open template GamePopups/Nobody not found");
    ExpectLogged("resource GamePopups/Nobody not found");
}

// One that is on its way out makes room at once for the one that is asked for now.
TEST_F(Popups, MayBeAskedForWhileAnotherOneCloses) {
    GeneralDialogData data;
    data.title = "First";
    IGeneralDialogService& dialogs = GameApplication::Instance()->GetGeneralDialog();
    const ModalHandle first = dialogs.Show(data, true, false, false);
    RunFor(0.5f);
    first->Close();
    Frames(2);
    EXPECT_TRUE(Shown("GenericDialog(Clone)"));
    const ModalHandle a = Manager().Add(Popup("A"), true, false);
    EXPECT_EQ(Manager().ModalName(), "A");
    EXPECT_TRUE(mask->Active());
    a->Close();
    Frames();
    EXPECT_FALSE(Manager().IsModalPresent() || mask->Active() || Shown("GenericDialog(Clone)"));
}

TEST_F(Popups, MessagesAskAndActBeforeTheyClose) {
    std::string done;
    GeneralDialogData data;
    data.title = "";
    data.message = "Shall we?";
    data.hasCloseButton = false;
    data.buttons = {std::make_shared<DialogButtonData>("No", [&] { done += "no"; }),
                    std::make_shared<DialogButtonData>("Yes", [&] { done += Manager().IsModalPresent() ? "yes" : "late"; })};
    GameApplication::Instance()->GetGeneralDialog().Show(data, true, false, false);
    RunFor(0.5f);
    const auto box = Object::Find("Box");
    EXPECT_EQ(box->Child("Message")->Get<Text>()->text, "Shall we?");
    for (const char* part : {"Title", "Picture", "Close"}) EXPECT_FALSE(box->Child(part)->Active()) << part;
    const float height = box->Size().y;
    const auto yes = box->Child("Buttons/Row")->Child(1);
    yes->Rename("Yes");
    const Vector2 middle = PlaceOf("Yes");
    for (int i = 0; i < 2; ++i) TapAt(middle);
    EXPECT_EQ(done, "yes");
    RunFor(0.5f);
    EXPECT_FALSE(Manager().IsModalPresent());
    data.message = "This takes more words than fit into one line of a message, so that the box grows.";
    data.buttons.clear();
    GameApplication::Instance()->GetGeneralDialog().Show(data, true, false, false);
    Frames(2);
    EXPECT_FALSE(Object::Find("Box")->Child("Buttons")->Active());
    EXPECT_GT(Object::Find("Box")->Size().y, height - 148 + 60);
}

TEST_F(Popups, AlertsHaveOneAnswerOrTwo) {
    const auto alert = std::make_shared<AppModalHandle>("UITemplates/ShowAlertViewUITemplate");
    Manager().Add(alert, true, false);
    GameUIAlertViewContentAdjuster& content = *alert->View()->object->Get<GameUIAlertViewContentAdjuster>();
    content.UpdateContent("Oh", "May I?", "Yes", "");
    const Ref<Object> yes = content.buttonOne->object->Parent(), no = content.buttonTwo->object->Parent();
    EXPECT_EQ(yes->Position().x, 0);
    EXPECT_FALSE(no->Active());
    content.UpdateContent("Oh", "May I?", "Yes", "No");
    EXPECT_EQ(yes->Position().x, -no->Position().x);
    RunFor(0.5f);
    Tap("Two");
    RunFor(0.5f);
    EXPECT_FALSE(Manager().IsModalPresent());
}

TEST_F(Popups, SpringUpAndTellEverybody) {
    std::string heard;
    KiwaSignals::kiwaPopupOpenByNameSignal.Add(mask.Get(),
                                               [&](const std::string& name, bool open) { heard += name + (open ? " opens " : " closes "); });
    KiwaSignals::kiwaPopupHideByNameSignal.Add(mask.Get(), [&](const std::string& name) { heard += name + " hides "; });
    const Ref<Object> box =
        Load(R"({"objects": [{"name": "Box", "AppModalView": {}, "BaseModalView": {}, "KiwaUIPopupView": {"popupName": "Gift"}}]})");
    Manager().Add(std::make_shared<AppModalHandle>(box), true, false);
    Frames(2);
    EXPECT_LT(box->Scale().x, 1);
    RunFor(0.5f);
    EXPECT_EQ(box->Scale(), Vector3(1));
    for (int i = 0; i < 2; ++i) box->Get<KiwaUIPopupView>()->DisappearPopupView();  // an impatient finger
    RunFor(0.5f);
    EXPECT_EQ(heard, "Gift opens Gift hides Gift closes ");
    EXPECT_FALSE(Manager().IsModalPresent() || box);
    Manager().Add(std::make_shared<AppModalHandle>(Load(R"({"objects": [{"name": "Plain", "AppModalView": {}, "BaseModalView": {}}]})")), true,
                  false);
    Frames();
    PressBack();
    EXPECT_FALSE(Manager().IsModalPresent());
}

TEST_F(Popups, SettingsSwitchAndStay) {
    for (const bool wasOn : {true, false}) {
        Context& context = *Object::FindAny<GameRoot>()->GetContext();
        SoundManager& sounds = *context.Get<SoundManager>();
        EXPECT_EQ(sounds.IsLayerMuted(SoundLayer::Music), !wasOn);
        context.Get<RequestOpenSettingsSignal>()->Dispatch();
        RunFor(0.5f);
        const auto icon = Object::Find("Music")->Child("On")->Get<Image>();
        EXPECT_EQ(icon->Enabled(), wasOn);
        Tap("Music");
        EXPECT_EQ(icon->Enabled(), !wasOn);
        EXPECT_FALSE(sounds.IsLayerMuted(SoundLayer::Main));
        PressBack();
        RunFor(0.5f);
        EXPECT_FALSE(Manager().IsModalPresent());
        Start();
        Levels::Load("Start");
        RunUntil([] { return Levels::Name() == "CoverPage"; });
    }
}

}  // namespace
