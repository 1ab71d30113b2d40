// One dancer and what she wears: at most one item of each category.
//
// Wishes are collected and carried out together, once a frame: first what comes off, then what goes on. Whoever needs her
// dressed waits for `IsAllClothReady`. Every item brings its own meshes, which follow the bones of her body by name; colours are
// copies of materials, meshes and pictures are shared by all who wear them. The player's own dancer saves her outfit after
// every change.
#pragma once

#include "engine/animator.h"
#include "engine/template.h"
#include "game/core/game_record.h"
#include "game/dancers/character_signals.h"
#include "game/dancers/makeup_controller.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/views/game_view.h"

namespace game {

class GamePlayerDressController;

class GameCharacterController : public GameView {
public:
    std::string selfCharacterName = "MainCharacter";
    DressPersonType selfPersonType = DressPersonType::kiwa;
    int selfCharacterIndex = 0;
    Ref<Animator> selfAnimator;
    Ref<Object> mCharacterTrans, mCharacterRootTrans;  // her body and the root above it
    Ref<Object> headdress;
    bool mIsFaceToCamera = false;  // she is turning; clear it and she stays as she is

    // As a player dresses her: with what belongs together, and never without a dress.
    void RequestNewClothByClothAssetData(const AssetPointer& item, bool showEffect);
    void RequestNewClothByClothAssetData(const std::string& id, bool showEffect);
    void RemoveClothByClothAssetData(const AssetPointer& item, bool showEffect);
    void RemoveClothByClothAssetData(const std::string& id, bool showEffect);
    // Without any rules, from saved lists.
    void RequestNewClothByDesign(const AssetPointer& item, bool showEffect);
    void RequestNewClothByDesign(const std::string& id, bool showEffect);
    // Over her body only: what she wears, and what is remembered of it, stays as it is. Whoever lends it cleans it away.
    AssetPointer Lend(std::string_view id);
    void RemoveAllCloth();  // back to the role's own outfit
    void AddClothByGroupEvent(const std::string& name, GameDressGroup group);
    bool IsAllClothReady() const { return requestClothList_.empty(); }
    bool IsProcessCloth() const { return isProcessClothList_; }

    using Worn = std::vector<std::pair<AssetCategoryType, AssetPointer>>;
    const Worn& GetDressupStatusDic() const { return worn_; }
    AssetPointer GetDressupStatusRef(AssetCategoryType category) const;  // none if nothing of it is worn
    // She keeps them on, but has her hands free where she chats or eats. False if nothing has changed.
    bool ShowPompoms(bool show) const;
    void AddDressupStatusRef(AssetCategoryType category, const AssetPointer& item);
    void RemoveDressupStatusRef(AssetCategoryType category);
    void ClearDressupStatusRef();
    std::vector<std::string> GetDressTagsByCategory(AssetCategoryType category) const;
    // What her crew wears, to be dressed like her. Never nothing.
    std::vector<std::string> Uniform() const;
    static AssetPointer GetNewKiwaAssetDataById(std::string_view id);
    static AssetPointer GetNewKiwaAssetDataByType(AssetCategoryType category);  // the category's first

    void ChangeHair(bool withHat);
    // False if she does not wear the old one.
    bool SaveHairRecord(const std::string& oldId, const std::string& newId);
    void SetHairColorByString(const std::string& text);  // "0.388,0.207,0.0313,1"
    // Dyes what can be dyed and tints the rest.
    static void Paint(const KiwaAssetData& item, Color color);

    // So much of her is seen from near, and has round outlines. The more dancers share the card, the less.
    enum class Near { Nothing, Hair, Head, Bust };
    void ShowFromNear(Near part, bool isAlone = false);  // then her skirt is round, too

    // Paints her usual lashes again. What the lashes' slot was doing goes on afterwards.
    void ForceInitEyelashPaint();

    // She, or the target, turns until she looks at the camera; at the main one if none is named.
    void MakeCharacterFaceToCamera(Ref<Object> camera = {}, Ref<Object> target = {});
    void ShowOrHideCharacter(bool show) { object->SetPosition(show ? Vector3(0) : Vector3(0, 2000, 0)); }
    void SaveClothRecord();

    void OnUpdate() override;

protected:
    void AddListeners() override;
    void OpenOrCloseCloth(bool enable);  // lets her clothes swing

private:
    void InitCharacter(const KiwaCharacterData& data);
    bool IsMainCharacter() const { return selfCharacterName == "MainCharacter"; }

    void QueueCompanions(const AssetPointer& item);
    void QueueDefaults(std::span<const AssetCategoryType> categories);
    void RequestChangeClothProcess();
    void TakeOff(const AssetPointer& item);
    void PutOn(const AssetPointer& item);
    void ProcessChangeCloth(KiwaAssetData& item);
    void WearModel(KiwaAssetData& item, const Object& model, const KiwaModelAssetsHolder& holder);
    void WearHeaddress(KiwaAssetData& item, const Template& model);
    void FollowBones(SkinnedRenderer& renderer) const;
    void ShowEffect(const SkinnedRenderer& renderer) const;
    void UpdateSuit();
    void UpdateHair();
    void UpdateFeet();
    void InitEyeLashPaint();
    void Turn();

    Inject<InitCharacterSignal> initCharacterSignal{this};
    Inject<RequestAddClothGroupSignal> requestClothSignal{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GameMakeupController> makeupController{this};

    std::vector<AssetPointer> requestClothList_, removeClothList_;
    Near near_ = Near::Nothing;
    bool isAlone_ = false;
    bool isProcessClothList_ = false, refreshAnimator_ = false, initFaceData_ = false, needChangeHair_ = false, initEyeLash_ = false,
         initMakeup_ = false;
    Worn worn_;
    Ref<Object> turning_;
    Quaternion targetRotation_{1, 0, 0, 0};
};

}  // namespace game
