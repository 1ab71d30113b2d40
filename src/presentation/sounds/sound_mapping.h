// The game's sounds by what they are for. Code names a cue, never a clip: `CustomSoundMapping::Map().GoldFly`.
#pragma once

#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace framework {

// Each with the clip that it has unless the shipped table "CustomSoundMapping" says otherwise.
// clang-format off
#define GAME_SOUNDS(X)                                                                                                           \
    X(CommonButtonClick, "1.01") X(BuildingButtonClick, "1.02") X(CategoryButtonClick, "1.18")                                   \
    X(CategoryItemButtonClick, "1.01") X(EffectToComplete, "1.03") X(SingleEffectToComplete, "1.04") X(GoldDown, "1.05")         \
    X(GoldFly, "1.06") X(GoldFlyToTarget, "1.07") X(GiftDown, "1.09") X(OpenGift, "1.10") X(ClickStarFlyToMapButton, "1.06")     \
    X(StarFlyToMapButton, "1.07") X(OpenBubble, "1.13") X(BubbleClick, "1.14") X(CompleteStarParticle, "1.15")                   \
    X(OpenNextButton, "1.16") X(CoverBgMusic, "Starvane_map_music") X(MapBgMusic, "Starvane_map_music")                          \
    X(RoomBgMusic, "Starvane_activities_music") X(CommonScreenShot, "1.19") X(CommonDressEffect, "1.15")                         \
    X(SpaBrushEffect, "3.03") X(SpaPimpleEffect, "3.09") X(SpaPimpleSwabEffect, "3.08") X(NosestripOnEffect, "3.05")             \
    X(NosestripOffEffect, "3.06") X(SpaConclearEffect, "3.07") X(CoverShootSelectCover, "") X(CoverShootParticle, "1.15")        \
    X(SalonShampo, "3.01") X(Bacteria01, "3.06") X(Bacteria02, "3.07") X(Bacteria03, "3.08") X(Bacteria04, "3.09")               \
    X(EatHamburg, "") X(EatCake, "") X(EatSalad, "") X(EatJuice, "") X(EatCoffee, "") X(Timing, "6.01")                          \
    X(gymButtonClick, "6.02") X(CountDown, "6.01") X(GymButtonClick, "6.02") X(GymPlayDrop, "6.03") X(Injection, "5.01")         \
    X(Thermometer, "5.02") X(HeatFly, "5.03") X(XMeachinWaining, "5.07") X(Bone01, "5.13") X(Bone02, "5.14") X(Bone03, "5.15")   \
    X(EffectComplete, "1.07") X(SingleComplete, "1.03") X(ShowVoteEffect, "8.01_") X(ShowEndEffect, "7.07")                      \
    X(ShowScoreEffect, "7.09") X(ShowStarEffect, "7.10") X(ShowDesignStage, "7.11") X(ShowCurtainOpen, "7.12")                   \
    X(ShowBeforeCurtainOpen, "7.13") X(ShowCurtainClose, "7.14") X(ShowRandomCheer, "Cheer_1") X(PimpleNeedle, "8.03")           \
    X(PimpleSwab, "8.04") X(Nosestripup, "8.05") X(Nosestripdown, "8.06") X(Cucumber, "8.11") X(Boo, "miss")
// clang-format on

class CustomSoundMapping {
public:
#define X(cue, clip) SoundCue cue{clip};
    GAME_SOUNDS(X)
#undef X

    // The shipped table; while there is none, the one above.
    static const CustomSoundMapping& Map();
    static void Describe(Describer<CustomSoundMapping>& type);
};

// The framework's own few.
class SoundMapping {
public:
    SoundCue GeneralButtonClick{"general_button"}, MenuSlideIn, MenuSlideOut, MatchStart, MatchEndList;

    static const SoundMapping& Map();
    static std::string GetSoundClipPathForEventType(const SoundCue& cue);  // one of them
    static std::string GetSoundClipPathForEventType(const std::string& clip) { return "Sounds/" + clip; }
    static void Describe(auto& type) { FIELDS(type, GeneralButtonClick, MenuSlideIn, MenuSlideOut, MatchStart, MatchEndList); }
};

// Plays one clip as soon as its object starts: a brook, a jingle.
class GameSoundView : public GameView {
public:
    std::string soundName;
    SoundLayer soundLayer = SoundLayer::Main;
    bool loop = false;
    static void Describe(auto& type) { FIELDS(type, soundName, soundLayer, loop); }
    void OnStart() override;

private:
    Inject<SoundManager> soundManager{this};
};

}  // namespace framework
