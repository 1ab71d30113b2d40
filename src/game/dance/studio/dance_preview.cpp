#include "game/dance/studio/dance_preview.h"

#include "engine/clipplayer.h"
#include "engine/image.h"

namespace game {

static const Registered<DancePreview> dancePreview;

Routine DancePreview::Play() {
    for (slot_ = 0; slot_ < DanceDesignState::Slots; ++slot_) {
        const int move = design->designDanceDataArray[slot_];
        if (move < 0) continue;
        // A dance begins in the first formation if it can.
        if (slot_ == 0 && design->mDanceAnimaType == DanceAnimationType::TypeB && DanceMoves::Exists(DanceAnimationType::TypeA, move)) {
            design->mDanceAnimaType = DanceAnimationType::TypeA;
            co_await troupe->WalkOver();
        }
        co_await PlayMove(move, 2, false);
    }
    troupe->Play("Idle");
    EmptyRounds();
}

void DancePreview::EmptyRounds() {
    for (int slot = 0; slot < DanceDesignState::Slots; ++slot) Fill(slot, 0);
}

void DancePreview::Fill(int slot, float part) {
    const Ref<Object> round = animPlayProcessUI->Child(slot);
    round->Get<Image>()->amount = part;
    const Ref<Object> mark = round->Child(0);
    const Ref<Image> picture = mark->Get<Image>();
    if (part == 0) picture->SetEnabled(false);
    else if (part >= 0.5f && !picture->Enabled()) {
        picture->SetEnabled(true);
        mark->Get<ClipPlayer>()->Play();
    }
}

}  // namespace game
