// The x-ray: a window that shows her bones wherever it is held. One of them is broken; over the break it opens a little puzzle,
// and when the five pieces lie in their places the bone is whole again.
#pragma once

#include "game/venues/clinic/clinic_tools.h"
#include "platform/phone/back_button.h"

namespace game {

class GameClinicMeachinView : public ClinicTool, public IBackButtonListener {
public:
    std::vector<Ref<Object>> duanlie;        // the breaks on the picture of her bones
    std::vector<Ref<Object>> boneColliders;  // the places over them, named with their number
    std::vector<Ref<Object>> bones;          // the puzzles
    Ref<Object> m_BoneMask, maskObj;         // behind a puzzle; the picture of the bones, which stays where she is

    static void Describe(auto& type) {
        type.template Base<ClinicTool>();
        FIELDS(type, duanlie, boneColliders, bones, m_BoneMask, maskObj);
    }
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnDragEnd(PointerEvent& event) override;
    void OnUpdate() override;
    void SubscribeToBackButtonEvent() override { backButtonService->AddListener(this); }
    void UnSubscribeFromBackButtonEvent() override { backButtonService->RemoveListener(this); }
    bool HandleBackButtonPress() override;

protected:
    void OnRegister() override;
    void AddListeners() override;
    void Held(bool) override {}
    void Work() override;

private:
    static constexpr int SickCount = 5;  // pieces of a puzzle

    Routine openBoneGame(size_t which);
    void addCount();
    void CloseBoneGame();
    Routine DelayCloseBoneGame(float seconds);
    Ref<Object> OpenPuzzle() const;
    void HideBreaks();
    void Hum(bool on);

    Inject<BornValueAddSignal> mBornValueAddSignal{this};
    Inject<CloseBornGameSignal> mCloseBornGameSignal{this};
    Inject<IBackButtonService> backButtonService{this};
    Vector3 bgOriginPos_{0};
    int cureSickCount_ = 0;
};

}  // namespace game
