#include "game/dance/dance_design_state.h"

#include <limits>

#include "engine/image.h"
#include "game/core/game_context.h"

namespace game {

static const Shares<DanceDesignState> design;

using namespace engine;

static DanceDesignState::Picture PictureOn(const Object& slot) {
    const Ref<Image> image = slot.Get<Image>();
    return image && image->sprite ? image->sprite->texture : nullptr;
}

void DanceDesignState::ResetDanceData() {
    designDanceDataArray = {};
    designDanceAdvancedArray = {};
    danceListItemPosArray = {};
    listAvailableDanceItem.clear();
    curDanceListIndex = 0;
    curDanceSkillIndex = 1;
    curDanceStep = DanceStep::None;
    canPlayDanceEffect = false;
    listDesignStageData.clear();
    listRecordDesignStage.clear();
    listRecordDanceEffect.clear();
}

bool DanceDesignState::TakeDesign(const std::vector<int>& moves) {
    if (moves.size() < Slots) return false;
    for (int slot = 0; slot < Slots; ++slot) {
        designDanceDataArray[slot] = moves[slot] >= 0 && moves[slot] < DanceMoves::Count ? moves[slot] : Empty;
        designDanceAdvancedArray[slot] = DanceMoves::IsAdvanced(designDanceDataArray[slot]);
    }
    return true;
}

float DanceDesignState::Distance(const Camera& camera, int slot, const Object& dragged) const {
    const Ref<Object>& view = danceListItemPosArray[slot];
    if (!view) return std::numeric_limits<float>::max();
    const Vector3 way = camera.ToScreen(view->WorldPosition()) - camera.ToScreen(dragged.WorldPosition());
    return glm::dot(way, way);
}

void DanceDesignState::CheckChangeDanceListItemData(const Camera& camera, int targetIndex, const Object& dragged) {
    enum { Remove, Stay, Swap } outcome = Remove;
    int other = targetIndex;
    float nearest = std::numeric_limits<float>::max();
    const float unit = ScreenUIFactor * ScreenUIFactor;
    for (int slot = 0; slot < Slots; ++slot) {
        if (slot == targetIndex || std::ranges::find(listAvailableDanceItem, slot) == listAvailableDanceItem.end()) continue;
        const float distance = Distance(camera, slot, dragged);
        if (distance > nearest) continue;
        nearest = distance;
        if (distance < 30 * 30 * unit) outcome = Swap, other = slot;
        else if (distance < 60 * 60 * unit) outcome = Stay;
    }
    if (outcome == Stay) return;
    if (outcome == Remove) {
        designDanceDataArray[targetIndex] = Empty;
        if (curDanceListIndex == targetIndex) curDanceListIndex = Empty;
        setDanceItemListItemDataSignal.Dispatch(targetIndex, nullptr);
        return;
    }
    std::swap(designDanceDataArray[other], designDanceDataArray[targetIndex]);
    std::swap(designDanceAdvancedArray[other], designDanceAdvancedArray[targetIndex]);
    if (curDanceListIndex == other) curDanceListIndex = targetIndex;
    else if (curDanceListIndex == targetIndex) curDanceListIndex = other;
    const Picture others = PictureOn(*danceListItemPosArray[other]), own = PictureOn(dragged);
    setDanceItemListItemDataSignal.Dispatch(targetIndex, others);
    setDanceItemListItemDataSignal.Dispatch(other, own);
}

void DanceDesignState::CheckDanceListItemInitDis(const Camera& camera, const Object& dragged, Picture picture, int move, bool isAdvanced) {
    int target = Empty;
    float nearest = 100 * 100 * ScreenUIFactor * ScreenUIFactor;
    for (int slot = 0; slot < Slots; ++slot) {
        const float distance = Distance(camera, slot, dragged);
        if (distance <= nearest) nearest = distance, target = slot;
    }
    if (target != Empty) initDanceListItemSignal.Dispatch(target, picture, move, isAdvanced);
}

void DanceDesignState::CheckDanceListItemInitDisByPress(Ref<Object> from, Picture picture, int move, bool isAdvanced) {
    const int available = static_cast<int>(listAvailableDanceItem.size());
    int slot = 0;
    while (slot < Slots && slot != available && designDanceDataArray[slot] >= 0) ++slot;
    if (slot == Slots) return;
    const DesignDanceEffectData flight{from, danceListItemPosArray[slot], slot, std::move(picture), move, isAdvanced};
    if (slot == available) {
        initOutOfDanceListItemDataSignal.Dispatch(flight);
        return;
    }
    designDanceDataArray[slot] = move;
    initDanceListItemDataSignal.Dispatch(flight);
}

}  // namespace game
