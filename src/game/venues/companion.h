// Somebody who is in the room with her, so that she is never alone: a friend on the next mat, guests at the next table.
//
//     {"size": [200, 420], "Image": {"color": "#00000000"}, "Companion": {"who": "GymFriend", "boy": true, "wears": ["boy_head_001", ...],
//         "place": [-1.6, 0, -1.3], "turn": 14, "states": "Controllers/Gym", "does": "gym_balance_ing", "cheers": "gym_balance_win"}}
//
// The object is where a finger finds him; it follows him over the screen.
#pragma once

#include "engine/controller.h"
#include "game/core/game_data.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/in_hand.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace game {

class Companion : public GameView {
public:
    std::string who;
    bool boy = false;
    std::vector<std::string> wears;
    int skin = 0;                   // of the team's; a face comes with it,
    std::vector<std::string> face;  // of which he may have other parts: "Eye,5"
    Color tone{0, 0, 0, 0};         // of his skin, if it is none of the team's
    Color hair{0, 0, 0, 0};         // if not that of his style
    Ref<Object> group;              // where he stands with others, who come and go together
    float reach = 0.3f;             // of his arms: so much of him must be seen
    Vector3 place{0};               // as far aside as the screen is wide
    float turn = 0, size = 1;
    Vector2 onTablet{1, 0};   // so much of his size there, and how high the table is on which he leans
    Ref<InHand> left, right;  // what he holds in either hand
    Ref<Object> watches;      // what he glances at: something on a canvas
    std::shared_ptr<Controller> states;
    std::string does, cheers;
    float begins = 0;  // at this share of it, so that two do not move as one
    float beats = 0;   // so many does it last, if he shall keep step with her,
    float after = 0;   // or begin each step so many of them after her
    SoundCue voice;    // one of these, when a finger finds him

    static void Describe(auto& type) {
        FIELDS(type, who, boy, wears, skin, face, tone, hair, group, reach, place, turn, size, onTablet, left, right, watches, states, does, cheers,
               begins, beats, after, voice);
        METHODS(type, Cheer);
    }
    void OnStart() override;
    void OnUpdate() override;
    void OnPointerDown(PointerEvent&) override;
    void Cheer();
    void KeepStep(const Animator& hers, float herBeats);  // whose motion has so many: he goes up when she does, on every second one
    Ref<Object> Body() const;                             // as soon as he is dressed: whoever brought him may place him anew
    static void AllCheer();                               // she has done it
    static void AllStepAside(bool yes);                   // this picture is hers; then they come back

protected:
    void AddListeners() override { gameData->endSceneSignal.Add<&Companion::Leave>(this); }
    void OnUnRegister() override;

private:
    void Leave(GameSceneID);
    Routine Come();
    Routine CheerOnce();
    Vector3 Stand() const;

    Inject<GameData> gameData{this};
    Inject<SoundManager> soundManager{this};
    Ref<GameCharacterController> guest_;
    bool isHere_ = false;
};

}  // namespace game
