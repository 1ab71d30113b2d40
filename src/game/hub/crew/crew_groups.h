// The crews that stand on a stage to be chosen, each below an object of its own and with a marker on the screen. They come one
// by one, as they are needed, and go together.
//
//     co_await crews->Build(crews->Chosen(), place);
//     const Ref<Object> stands = crews->Group(2).root;
#pragma once

#include <map>

#include "game/dancers/character_factory.h"
#include "game/dancers/role_data.h"
#include "game/hub/crew/crew_marker.h"

namespace game {

struct SelectCrewSignal : Signal<int> {};  // this crew is looked at now

// For whoever wants to follow her colours; nobody of the game does.
class CharacterColorControl;
struct SelectCrewColorSignal : Signal<CharacterColorControl&> {};

// A member of a crew: she waves now and then while hers is the one that is looked at.
class CharacterColorControl : public GameView {
public:
    int GroundIndex = 0, directionIndex = 0;  // her crew, and her place in it
    int ColorIndex = 0;                       // of her skin, as whoever chooses colours counts them
    bool canWave = false;
    static void Describe(auto&) {}

    void init();
    void RecordColors();  // what `ResetColor` gives back
    void SetCharacterColor(Color color) { Paint("_Color", color); }
    void SetCharacterRimColor(Color color) { Paint("_RimColor", color); }
    void ResetColor();
    void RandomWave();

    void OnStart() override;
    void OnUpdate() override;

protected:
    void AddListeners() override { mSelectCrewSignal->Add<&CharacterColorControl::SelectCrew>(this); }

private:
    struct Look {
        Ref<SkinnedRenderer> renderer;
        std::vector<Color> colors;
    };
    void SelectCrew(int ground);
    void Paint(std::string_view property, Color color);

    Inject<SelectCrewSignal> mSelectCrewSignal{this};
    std::vector<Look> looks_;
    Ref<Animator> animator_;
    float time_ = 0, waveTime_ = 0;
};

class CrewGroups : public GameView {
public:
    struct CrewGroup {
        Ref<Object> root;
        std::vector<Ref<GameCharacterController>> members;
        Ref<CrewGroundControl> marker;
    };
    std::shared_ptr<Controller> mGirlAnimController, mBoyAnimController;
    Ref<Object> mCrewLockPanel;      // where the markers go
    bool lastIsPlaceholder = false;  // the last group has nobody yet: more will come
    static void Describe(auto& type) { FIELDS(type, mGirlAnimController, mBoyAnimController, mCrewLockPanel, lastIsPlaceholder); }

    int Count() const { return static_cast<int>(roles->crewGroupsList.size()); }
    int Around(int index) const { return (index % Count() + Count()) % Count(); }  // after the last one comes the first
    int Chosen() const;                                                            // the one of the record, or the first
    bool Has(int index) const { return groups_.contains(index); }
    const CrewGroup& Group(int index) const { return groups_.at(index); }
    const std::map<int, CrewGroup>& All() const { return groups_; }

    Routine Build(int index, Vector3 place);  // until all are dressed
    void Clear();

private:
    Routine Bring(int index, int number, CrewGroup& group);

    Inject<RoleData> roles{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GamePlayerDressController> dressController{this};
    std::map<int, CrewGroup> groups_;
};

// Other crews than the game's own, while the scene is there that carries it: to try out what needs several.
class CrewTable : public Component {
public:
    struct Member : CrewRoleData {
        static void Describe(auto& type) {
            type.Field("girl", &Member::isGirl).Field("wears", &Member::allCloths).Field("makeup", &Member::allMakeupTools);
            type.Field("skin", &Member::colorIndex).Field("shape", &Member::fatIndex);
        }
    };
    std::vector<std::vector<Member>> groups;
    static void Describe(auto& type) { FIELDS(type, groups); }
    void OnCreated() override;
    void OnDestroyed() override { RoleData::Instance().crewGroupsList = former_; }

private:
    std::vector<std::vector<CrewRoleData>> former_;
};

}  // namespace game
