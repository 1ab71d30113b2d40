// Make-up in the player's hand. A product of the list is a button; dragged out of it, its brush follows the finger and paints
// her face. There is one brush for all products.
//
// Who only taps a product has it in hand too: from then on a finger on her face paints with it.
#pragma once

#include "engine/animator.h"
#include "engine/image.h"
#include "engine/rays.h"
#include "engine/scroll_view.h"
#include "engine/sound.h"
#include "game/core/scene_categories.h"
#include "game/dancers/character_factory.h"
#include "game/kit/main_controller.h"
#include "game/venues/makeup/makeup_setup.h"

namespace game {

// A hand that goes again and again from where a drag began to where it should end.
class GameMakeupGesture : public Component {
public:
    std::vector<std::shared_ptr<Sprite>> texMar;
    int i = 0;  // it goes on while this is at most 2
    static void Describe(auto& type) { FIELDS(type, texMar, i); }
    void StartC(Vector3 end) { StartRoutine(Show(end), "hand"); }
    void stopC();

private:
    Routine Show(Vector3 end);
};

class GameMakeupDragToolView : public GameView {
public:
    Ref<Object> parentTrans;               // where it hangs while it is held
    Ref<Image> targetToolImage;            // the brush
    Ref<Object> pos1, pos2, pos3, pos4;    // eyes, lips, cheek, whole face: where the hand goes
    std::vector<int> starVale{35, 25, 25, 25}, RVstarVale{35, 35, 35, 35};  // what a new product brings, by finished visits
    static void Describe(auto& type) { FIELDS(type, parentTrans, targetToolImage, pos1, pos2, pos3, pos4, starVale, RVstarVale); }

    void OnUpdate() override;
    // From its own place over her face, or handed on by the button of a product.
    void OnPointerDown(PointerEvent& event) override;
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDragEnd(PointerEvent& event) override;
    void OnPaused(bool paused) override;
    void StopEffectAudio() { audioSource_->Stop(); }

protected:
    void OnRegister() override;
    void OnUnRegister() override;

private:
    void Bind();
    void Init(const AssetPointer& product);
    void Hide();
    void OnCleared(bool hadPaint);
    void ResetKits();
    void ShowBrush(const KiwaAssetsHolder& product);
    void TakeOut();
    void PaintAt(Vector2 point);
    void Dab(Vector2 point);
    void Reward();
    void ShowGesture();
    void HideTips();
    void Play(std::string_view state);
    const Ref<GameCharacterController>& She() const { return dressController->mCharacterController; }
    AssetCategoryType Category() const { return kiwaAssetData_->targetCategoryType(); }

    Inject<GameMakeupSetupSignal> makeupSetupSignal{this};
    Inject<GameMakeupController> makeupController{this};
    Inject<GamePlayerDressController> dressController{this};
    Inject<GameData> gameData{this};
    Inject<SceneCategories> categories{this};
    Inject<SoundManager> soundManager{this};
    Inject<GameRecordStateModel> gameRecord{this};
    Inject<GameMainController> mainController{this};

    AssetPointer kiwaAssetData_ = std::make_shared<KiwaAssetData>();
    bool initMakeupTargetCharacter_ = false, paintWorked_ = false, dragOut_ = false, OneGesture_ = false;
    Ref<CapsuleCollider> capsuleCollider_;  // off while it is held, so that the face can be touched
    Ref<Object> recordParentTrans_;
    Ref<Image> selfImage_;
    Ref<SoundSource> audioSource_;
    Ref<Object> go_;  // the hand
    Vector3 startPos_{0};
    Vector3 grasp_{0};  // from the finger: on her face the tip is under it
};

// A product in the list. Dragged sideways it comes out, dragged up and down it moves the list.
class MakeupPaintItemView : public GameView {
public:
    std::vector<Ref<Image>> contentImages;  // the product and its brush
    Ref<Object> mSelectObj;                 // says that it is in hand
    float dragAngel = 60;
    static void Describe(auto& type) { FIELDS(type, contentImages, mSelectObj, dragAngel); }
    void OnPointerDown(PointerEvent& event) override;
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDragEnd(PointerEvent& event) override;

protected:
    void AddListeners() override;

private:
    enum class DragDirection { None, Horizontal, Vertical };
    void Init(const AssetPointer& product);
    void OnTaken(const AssetPointer& product);
    void OnPutAway() { if (mSelectObj) mSelectObj->SetActive(false); }

    Inject<InitUICategoryItemButtonSignal> makeupItemInitSignal{this};
    Inject<SoundManager> soundManager{this};

    AssetPointer makeupAssetData_;
    Ref<Image> hideImage_;  // gone from the card while it is out
    Ref<GameMakeupDragToolView> gameMakeupDragToolView_;
    Ref<ScrollView> scrollRect_;
    DragDirection dragDir_ = DragDirection::None;
};

}  // namespace game
