#include "game/hub/crew/crew_groups.h"

#include "engine/time.h"
#include "game/core/game_context.h"
#include "game/dancers/character_voice.h"
#include "game/dancers/crew_role.h"

namespace game {

static const Registered<CharacterColorControl, CrewGroups, CrewTable> registered;
static const GameBindings crews{[](GameContext& context) { context.Share<SelectCrewSignal, SelectCrewColorSignal>(); }};

// Members

static constexpr std::string_view painted[] = {"_Color", "_RimColor"};

void CharacterColorControl::OnStart() {
    GameView::OnStart();
    if (looks_.empty()) init();
}

void CharacterColorControl::init() {
    RecordColors();
    if (!animator_) animator_ = object->GetBelow<Animator>();
    waveTime_ = 5 + 10 * Random::Float();
}

void CharacterColorControl::RecordColors() {
    looks_.clear();
    for (const Ref<SkinnedRenderer>& renderer : object->AllBelow<SkinnedRenderer>()) {
        Look look{renderer, {}};
        for (const std::string_view property : painted)
            if (renderer->OwnMaterial()->Has(property)) look.colors.push_back(renderer->OwnMaterial()->GetColor(property));
        looks_.push_back(std::move(look));
    }
}

void CharacterColorControl::Paint(std::string_view property, Color color) {
    for (const Look& look : looks_)
        if (look.renderer && look.renderer->OwnMaterial()->Has(property)) look.renderer->OwnMaterial()->SetColor(property, color);
}

void CharacterColorControl::ResetColor() {
    for (const Look& look : looks_)
        for (size_t i = 0; look.renderer && i < look.colors.size(); ++i) look.renderer->OwnMaterial()->SetColor(painted[i], look.colors[i]);
}

void CharacterColorControl::SelectCrew(int ground) {
    canWave = ground == GroundIndex;
    if (canWave) RandomWave();
    else if (animator_) animator_->ResetTrigger("Wave");
}

void CharacterColorControl::RandomWave() {
    time_ = 0;
    waveTime_ = 5 + 10 * Random::Float();
    if (!animator_) return;
    animator_->SetFloat("Blend", static_cast<float>(Random::Int(0, 2)));
    animator_->SetTrigger("Wave");
}

void CharacterColorControl::OnUpdate() {
    if (!canWave || !animator_ || !(animator_->IsIn("RightIdle") || animator_->IsIn("LeftIdle"))) return;
    if (time_ < waveTime_) time_ += Time::Delta();
    else RandomWave();
}

// Crews

int CrewGroups::Chosen() const {
    const int stored = recordStateModel->Data().crewGroupIndex;
    return stored >= 0 && stored < Count() ? stored : 0;
}

// Two in front, the others in the gaps behind them.
static Vector3 PlaceInCrew(int number) {
    static constexpr Vector3 places[] = {{0.24f, 0, 0}, {-0.24f, 0, 0}, {0, 0, -0.4f}, {0.46f, 0, -0.4f}, {-0.46f, 0, -0.4f}};
    return places[number % std::size(places)];
}

Routine CrewGroups::Build(int index, Vector3 place) {
    if (Has(index)) co_return;
    CrewGroup& group = groups_[index];
    group.root = Object::Create(fmt::format("Crew{}", index));
    group.root->SetPosition(place);
    if (const std::shared_ptr<Template> sign = Template::Load("SelectCrew/CrewLockItem")) {
        group.marker = sign->Make(mCrewLockPanel.Get())->Get<CrewGroundControl>();
        group.marker->flowTransform = group.root;
        group.marker->crewName = group.root->Name();
        group.marker->crewIndex = index;
        group.marker->Init();
    }
    if (lastIsPlaceholder && Count() > 1 && index == Count() - 1) {
        const Ref<Object> nobody = Template::Load("defaultCrews")->Make(group.root.Get());
        nobody->Rename("TempRole_default");
        nobody->SetPosition({0, 0.64f, 0});
        co_return;
    }
    const int members = static_cast<int>(roles->crewGroupsList[index].size());
    for (int i = 0; i < members; ++i) co_await Bring(index, i, group);
}

Routine CrewGroups::Bring(int index, int number, CrewGroup& group) {
    const CrewRoleData role = roles->crewGroupsList[index][number];
    const Ref<GameCharacterController> she = dressController->mCharacterController;
    const std::string name = fmt::format("{}_TempRole_{}", group.root->Name(), number + 1);
    const Ref<GameCharacterController> member = dressController->CreateCrewMember(name, role, she ? she->Uniform() : Ids());
    dressController->mCurCharacterController = she;
    group.members.push_back(member);
    member->mCharacterRootTrans->SetParent(group.root.Get());
    member->mCharacterRootTrans->SetPosition(PlaceInCrew(number));
    if (const auto voice = member->object->Get<GameAnimtorController>()) voice->isGirl = role.isGirl;
    member->selfAnimator->SetController(role.isGirl ? mGirlAnimController : mBoyAnimController);
    member->selfAnimator->SetBool(number == 0 ? "Left" : "Right", true);
    co_await NextFrame{};
    while (!member->IsAllClothReady()) co_await NextFrame{};
    member->object->GetOrAdd<GameCrewRoleController>()->Become(role);
    const Ref<CharacterColorControl> colors = member->object->GetOrAdd<CharacterColorControl>();
    colors->GroundIndex = index;
    colors->directionIndex = number;
    colors->ColorIndex = role.colorIndex;
    colors->canWave = index == Chosen();
    colors->init();
}

void CrewGroups::Clear() {
    StopRoutines();
    for (const auto& [index, group] : groups_) {
        for (const Ref<GameCharacterController>& member : group.members)
            if (member) dressController->RemoveCharacterController(member->selfCharacterName);
        if (group.marker) group.marker->object->Destroy();
        if (group.root) group.root->Destroy();
    }
    groups_.clear();
    dressController->mCurCharacterController = dressController->mCharacterController;
}

// Trying out

void CrewTable::OnCreated() {
    auto& crews = RoleData::Instance().crewGroupsList;
    former_ = crews;
    crews.clear();
    for (const std::vector<Member>& group : groups) crews.emplace_back(group.begin(), group.end());
}

}  // namespace game
