// What the player can choose for her face: seven tabs, and six choices for skin, face, eyes, nose and mouth. Colours of eyes and
// brows come from the catalogue of make-up.
//
// The home scene makes a new list at each visit; its tabs and choices find it through `Instance`.
#pragma once

#include <memory>

#include "engine/image.h"
#include "game/core/game_data.h"
#include "game/dancers/role_data.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace game {

struct FaceDesignItem {
    std::string itemId;  // also the name of its picture
    DesignFaceStep faceStep = DesignFaceStep::Face;
    int morphIndex = 0;
    bool isLock = false, useRvLock = false;
};

struct FaceDesignCategory {
    DesignFaceStep faceStep = DesignFaceStep::Face;
    std::vector<std::string> normalSprites, selectedSprites;
    Vector2 grideCellSize{164, 150}, grideSpace{0, 20};
    float itemGrideX = 4;
    std::vector<FaceDesignItem> allFaceItems;
};

class FaceDesignData : public std::enable_shared_from_this<FaceDesignData> {
public:
    static std::shared_ptr<FaceDesignData> Make();
    static std::shared_ptr<FaceDesignData> Instance();  // the newest; none between two visits

    std::vector<FaceDesignCategory> designFaceCategoryList;
    Signal<const FaceDesignCategory&> curSelectedFaceCategorySignal;  // a tab was chosen
    Signal<const FaceDesignCategory&> initFaceCategorySignal;         // for the tab that was just made
    Signal<const FaceDesignItem&> initFaceItemSignal;                 // for the choice that was just made
};

// One choice of a step. It says what was chosen and marks itself; who shapes the face listens.
class FaceChoice : public GameView {
public:
    std::string selfName;
    DesignFaceStep targetStep = DesignFaceStep::SkinOther;
    int targetMorphIndex = 0;
    Ref<Object> selectEffectObj;
    bool enableUnSelect = false, workUnderSelect = false;  // what a tap on the chosen one does: take it back, or choose it again
    bool recordSelect = true;
    bool useScale = false;
    Vector3 toScale{1.1f}, recordScale{1};

    static void Describe(auto& type) {
        FIELDS(type, selfName, targetStep, targetMorphIndex, selectEffectObj, enableUnSelect, workUnderSelect, recordSelect, useScale, toScale,
               recordScale);
    }
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

protected:
    using Choice = Signal<DesignFaceStep, const std::string&, int>;
    virtual Choice& Chosen() = 0;
    void OnRegister() override;
    void AddListeners() override { Chosen().Add<&FaceChoice::OnButtonSelectedEvent>(this); }
    void Select(bool select);
    bool IsRecorded() const;

    Inject<GameData> gameData{this};
    Inject<RoleData> roles{this};
    Inject<SoundManager> soundManager{this};

private:
    void OnButtonSelectedEvent(DesignFaceStep step, const std::string& name, int index);
    bool isSelect_ = false;
};

// A colour to try on, which is not kept with her face.
class ChangeSkin final : public FaceChoice {
public:
    static void Describe(auto& type) { type.template Base<FaceChoice>(); }

protected:
    Choice& Chosen() override { return gameData->ChangeSkinOtherSignal; }
};

}  // namespace game
