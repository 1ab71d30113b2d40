// What each kind of make-up means to the paint slots: which of them it paints, on which layer, where and how broadly.
// A new kind is a line in the .cpp, and its products in the catalogue.
#pragma once

#include "game/dancers/makeup_controller.h"
#include "scenes/catalogue/catalogue.h"

namespace game {

struct MakeupKind {
    AssetCategoryType category;
    MakeupStepType step;
    int layer;
    PaintSlot GameMakeupController::*slot;
    const char* mask;  // where it may lie
    float brushSize;
    // What fingers must hit to paint it: the face, or the part that the slot itself paints.
    PaintSlot GameMakeupController::*touched;
    bool secondSpots = false;  // its texture lies by the second coordinates

    static const MakeupKind* Find(AssetCategoryType category);  // none for what is worn instead
    // What the pointer at `ray` hits of her.
    std::optional<Vector2> Spot(const GameMakeupController& makeup, const Ray& ray) const;
    KiwaMakeupPaintKit* Kit(GameMakeupController& makeup) const { return (makeup.*slot).kit.get(); }

    // Whoever works on her face comes near, and she holds still for it, with closed eyes if need be.
    static constexpr Vector3 CameraFar{-0.08f, 1.125f, 0.6f}, CameraNear{-0.065f, 1.09f, 0.5f};
    static void HoldStill(AssetCategoryType category, bool hold);
};

// A product is taken into the hand: its kind, and the picture that it paints.
struct GameMakeupSetupSignal : Signal<AssetCategoryType, std::shared_ptr<Texture>> {};

// All that can be painted of a dressed character, each part in its slot.
void BindMakeup(GameMakeupController& makeup, const Object& character);

}  // namespace game
