// Where the player's dancer can be painted: five slots, each with the part of her that it paints, what fingers hit there, its kit
// and the step that is being done.
//
//     makeup->SetMakeupTarget(head);
//     makeup->SetMakeupData({.layerId = 1, .brushMask = brush, .canvasMask = lips, .patternMask = red});
//     makeup->ProcessMakeupUpdate(finger);
//
// Only one step is being done at a time, whatever its slot. Kits stay when a venue ends, and with them what was painted; the next
// venue binds the slots anew.
#pragma once

#include "engine/rays.h"
#include "game/dancers/paint_kit.h"
#include "presentation/views/game_view.h"

namespace game {

struct MakeupStepData {
    MakeupStepType stepType = MakeupStepType::None;
    std::string stepName;
    int layerId = 0;
    std::shared_ptr<Texture> brushMask, eraseMask, canvasMask, patternMask;
    KiwaMakeupPattern::FillMode patternFillMode = KiwaMakeupPattern::FillMode::CanvasArea;

    void Unload() { brushMask = eraseMask = canvasMask = patternMask = nullptr; }
};

struct PaintSlot {
    std::shared_ptr<KiwaMakeupPaintKit> kit;
    std::optional<MakeupStepData> step;
    Ref<Object> target;
    Ref<MeshCollider> collider;
};

class GameMakeupController : public GameView {
public:
    // Lips and cheeks; the lids; what the spa puts on; the lashes; pictures on the face.
    PaintSlot makeup, eyeShadow, spa, eyeLash, painting;
    std::shared_ptr<KiwaMakeupPaintKit> mMainMakeupKit;  // of the spa: the face below what it puts on

    // The slot paints this object's own material; no property is its main texture.
    void SetMakeupTarget(const Ref<Object>& target, const std::string& property = {});
    void SetMakeupEyeShadowTarget(const Ref<Object>& target, const std::string& property = {});
    void SetSpaTarget(const Ref<Object>& target, const std::string& property = {});
    void SetMakeupEyeLashTarget(const Ref<Object>& target, const std::string& property = {});
    void SetMakeupPaintingTarget(const Ref<Object>& target, const std::string& property = {});

    void SetMakeupData(MakeupStepData step) { Choose(makeup, std::move(step)); }
    void SetMakeupEyeShadowData(MakeupStepData step) { Choose(eyeShadow, std::move(step)); }
    void SetSpaData(MakeupStepData step) { Choose(spa, std::move(step)); }
    void SetMakeupEyeLashData(MakeupStepData step) { Choose(eyeLash, std::move(step)); }
    void SetMakeupPaintingData(MakeupStepData step) { Choose(painting, std::move(step)); }
    void Choose(PaintSlot& slot, MakeupStepData step);

    void UpdateBrushSize(float size) { SetBrushSize(makeup, size); }
    void UpdateEyeShadowBrushSize(float size) { SetBrushSize(eyeShadow, size); }
    void UpdateSpaBrushSize(float size) { SetBrushSize(spa, size); }
    void UpdateEyeLashBrushSize(float size) { SetBrushSize(eyeLash, size); }
    void UpdatePaintingBrushSize(float size) { SetBrushSize(painting, size); }
    static void SetBrushSize(PaintSlot& slot, float size);

    // Paints where a finger points, in pixels of the screen.
    void ProcessMakeupUpdate(Vector2 finger) { Stroke(makeup, finger); }
    void ProcessMakeupEyeShadowUpdate(Vector2 finger) { Stroke(eyeShadow, finger); }
    void ProcessSpaUpdate(Vector2 finger) { Stroke(spa, finger); }
    void ProcessMakeupEyeLashUpdate(Vector2 finger) { Stroke(eyeLash, finger); }
    void ProcessMakeupPaintingUpdate(Vector2 finger) { Stroke(painting, finger); }
    void ProcessMakeupEnd() {
        if (makeup.kit) makeup.kit->PaintEnd();
    }

    void SetCurrentCanvasLayerId(int id) {
        if (makeup.kit) makeup.kit->SetCurrentCanvasLayer(id);
    }
    void ResetCurrentStepType() {
        if (makeup.kit) makeup.kit->ResetCurrentLayer();
    }
    void ResetAll() {
        if (makeup.kit) makeup.kit->Reset();
    }
    void ResetSpa() {
        if (spa.kit) spa.kit->Reset();
    }

    bool HasStep() const;  // any slot has one
    void CleanAssets();    // all steps are forgotten
    void ClearMakeupData() { CleanAssets(); }
    void ClearMakupDataAssets();  // they stay, without their pictures
    void Clean();                 // a venue ends

private:
    std::array<PaintSlot*, 5> Slots() { return {&makeup, &eyeShadow, &spa, &eyeLash, &painting}; }
    void Bind(PaintSlot& slot, const Ref<Object>& target, const std::string& property);
    static void Stroke(PaintSlot& slot, Vector2 finger);
};

}  // namespace game
