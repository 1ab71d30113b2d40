// One speech bubble of a story: it slides in with its speaker, shows its lines one after another, and slides out again.
//
// A line that is up waits for the button, a tap on the mask, the back key or its time; before and after that, all of them do
// nothing. The bubble never leaves the screen, and its tail points at who speaks.
#pragma once

#include "engine/image.h"
#include "engine/text.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/stories/story_dialog_data.h"
#include "presentation/views/back_key_view.h"

namespace framework {

class KiwaStoryDialogItemControl : public BackKeyView {
public:
    Ref<Image> m_HeadIcon, m_Button;
    Ref<Object> m_TextTransform, m_Tip;
    Ref<Text> m_text, m_NameText;
    Ref<Object> bubble, tail, nameOnBubble;   // the frame around the words, and where the name goes if there is no head
    Ref<Object> more;                         // says that a tap anywhere goes on
    Ref<KiwaStoryDialogItemControl> partner;  // in a chat: steps back while this one speaks

    static void Describe(auto& type) {
        FIELDS(type, m_HeadIcon, m_TextTransform, m_Tip, m_Button, m_text, m_NameText, bubble, tail, nameOnBubble, more);
        METHODS(type, OnButtonClick);
    }

    Routine Init(KiwaStoryDialogDataModel pData);
    // All lines. The action follows if the player has closed the last one with the button.
    Routine Show(KiwaStoryDialogDataModel pData, std::function<void()> pButtonClose);
    // One line of a chat; none if it has nothing to say at this turn.
    Routine ControlShow(KiwaStoryDialogDataModel pData, int pCount);
    Routine OutAnimation(KiwaStoryDialogDataModel pData);

    void OnButtonClick();
    void OnMaskClick();
    bool HandleBackButtonPress() override;

protected:
    virtual void ProcessBackkeyEvent();

private:
    Routine ShowLine(std::string text, KiwaStoryDialogDataModel pData);
    Routine CloseInTime(float seconds);
    Routine ShowTip(float seconds);
    void StopTimers();
    void ForgetCauses() { isClickMaskClose_ = isAutoClose_ = isBackButtonClose_ = false; }
    void ShowSpeaker(const KiwaStoryDialogDataModel& data);
    float HeightFor(const std::vector<std::string>& keys);
    void MakeRoomFor(const KiwaStoryDialogDataModel& data);
    void SetWords(const std::string& text);
    void PlaceBubble(const KiwaStoryDialogDataModel& data);

    Inject<SoundManager> soundManager{this};
    bool isDialogShowing_ = false, canClickMaskClose_ = true;
    bool isClickMaskClose_ = false, isAutoClose_ = false, isBackButtonClose_ = false;
};

}  // namespace framework
