// Makes all dancers and knows them by name.
//
// The player's own dancer, "MainCharacter", is made once and goes with her from scene to scene; all others belong to the scene
// that asked for them. A dancer is a body below a root named after it; what it wears is its controller's business.
//
//     const Ref<GameCharacterController> rival = factory->CreateNewCharaterTrans("Rival", DressPersonType::kiwa, 0);
//     for (const std::string& id : factory->RandomCharacterDress()) rival->RequestNewClothByDesign(id, false);
#pragma once

#include <map>

#include "engine/template.h"
#include "game/dancers/asset_bundles.h"
#include "game/dancers/character_signals.h"
#include "game/dancers/dressed_character.h"
#include "game/dancers/wardrobe.h"

namespace game {

struct CrewRoleData;

class GamePlayerDressController : public GameView, public AssetBundleCache {
public:
    static Ref<GamePlayerDressController> Instance();

    std::string mDollTemplateName = "basic/player", mBoyTemplateName = "boy_doll";
    std::string dressEffect = "Effects/dress-on";  // plays on what was just put on
    static void Describe(auto& type) { FIELDS(type, dressEffect); }

    // Later calls give the same one and dress nobody.
    Ref<GameCharacterController> CreateMainCharacter(bool loadBasicDress);
    // Takes the place of one with the same name.
    Ref<GameCharacterController> CreateNewCharaterTrans(const std::string& name, DressPersonType personType, int index);
    // In the uniform, unless the role has clothes of its own. Once dressed, `GameCrewRoleController::Become` gives the looks.
    Ref<GameCharacterController> CreateCrewMember(const std::string& name, const CrewRoleData& role, const std::vector<std::string>& uniform);
    Ref<GameCharacterController> GetCharacterControllerByName(const std::string& name);  // made if there is none
    void RemoveCharacterController(const std::string& name);
    void ShowOrHideCharacters(bool show);
    void SaveMainCharacterClothRecord();
    // A finger is on this item: its models and pictures are fetched now, a little in each frame, so that putting it on is quick.
    void Expect(const KiwaAssetsHolder& item);

    static Color GetTargetColorByColorType(int type);
    // For dancers whom nobody dresses.
    std::vector<std::string> RandomCharacterDress() const;
    std::vector<std::string> RandomCharacterMakep() const;

    Ref<Object> mCharacterTrans, mCharacterRootTrans;  // the main character's body and root
    Ref<GameCharacterController> mCharacterController;
    Ref<Object> mCurCharacterTrans;  // the one that was made last: colours are for her
    Ref<GameCharacterController> mCurCharacterController;
    Ref<Object> mCharacterTransPlayParticles;  // where scenes let their sparks fly
    AssetCategoryType mCurCategoryType = AssetCategoryType::None, mCurDressupCategoryType = AssetCategoryType::None;

    // Of the visit to the dress-up scene.
    std::string currentCategory = "Dressup_Leotards";
    std::vector<std::string> changedCategory, changedDress;

protected:
    void OnRegister() override;
    void AddListeners() override;

private:
    void OnCategorySelected(const KiwaUICategoryData& category);
    void OnColorChanged(Color color);

    Inject<GameRecordStateModel> gameRecord{this};
    Inject<InitCharacterSignal> initCharacterSignal{this};
    Inject<RequestAddClothGroupSignal> requestClothSignal{this};
    Inject<ChangeColorSignal> changeColorSignal{this};

    std::map<std::string, Ref<GameCharacterController>> characters_;
    Wardrobe expected_;
    bool mainCharacterMade_ = false;
};

}  // namespace game
