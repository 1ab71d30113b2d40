#include "game/replay/replay_stage.h"

#include "core/util/string_extensions.h"
#include "engine/time.h"
#include "game/dancers/crew_role.h"
#include "game/dancers/face_shape.h"
#include "game/ranking/rival_ladder.h"
#include "game/replay/venue_mask.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<ReplayMusic, ReplayStage> registered;

static std::string Lower(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return text;
}

// Music

void ReplayMusic::PlayPickedSong(const MusicSongInfo& song) {
    Log::Error("ShowRecordVideoManagerView -> PlayPickedSong : {{{}}}", song.ToString());
    preparing_ = true;
    songIsPreparedToPlaySignal->Add<&ReplayMusic::OnSongIsPreparedToPlayEvent>(this);
    if (Muted()) {
        Log::Error("SSS PlayPickedSong IsLayerMuted true");
        return OnSongIsPreparedToPlayEvent(false);
    }
    if (!song.IsSongFromAppleMusic) OnSongIsPreparedToPlayEvent(true);
    musicManager->MusicSetLoop(true);
    musicManager->MusicPlayBySongInfo(song);
}

void ReplayMusic::OnSongIsPreparedToPlayEvent(bool success) {
    Log::Error("ShowRecordVideoManagerView -> OnSongIsPreparedToPlayEvent: {}", success);
    songIsPreparedToPlaySignal->Remove<&ReplayMusic::OnSongIsPreparedToPlayEvent>(this);
    preparing_ = false;
    prepared_ = success;
    if (success) return;
    musicManager->MusicStop();
    if (const Ref<SoundSource> source = Source()) source->clip = SoundClip::Load("Sounds/theatre_dance_music_01");
}

// Up and down

Ref<ReplayStage> ReplayStage::Open(const RecordVideoData& show, RawImage& screen, const std::string& form) {
    const Ref<ReplayStage> stage = Template::Load(form)->Make()->Get<ReplayStage>();
    // Seen directly, just below the interface: a picture of it would cost the screen's size twice.
    screen.SetEnabled(false);
    stage->camera->depth = Canvas::Above(*screen.object)->Drawer()->depth - 0.5f;
    // All dance above the audience.
    const bool onTablet = Canvas::Above(*screen.object)->IsNarrow();
    stage->flight->above = onTablet ? 0.75f : 0.86f;  // there buttons reach farther down
    stage->flight->below = onTablet ? 0.64f : 0.67f;
    stage->flight->lens = 26;
    stage->flight->closest = 0.5f;
    stage->flight->sway = 0;  // seen from aside, one would hide another
    stage->LookFromFront();
    stage->show_ = show;
    // Another version may know other moves, and longer dances.
    std::vector<int>& moves = stage->show_.animOrderIndex;
    std::erase_if(moves, [](int move) { return move < 0 || move >= DanceMoves::Count; });
    moves.resize(std::min<size_t>(moves.size(), DanceDesignState::Slots));
    stage->BuildScenery();
    return stage;
}

void ReplayStage::Close() {
    StopRoutines();
    StopDance();
    troupe->Dismiss();
    dressController->mCharacterTransPlayParticles = sparksBefore_;
    mainController->StopSound();
    music->StopAnimBgMusic(true);
    object->Destroy();
}

void ReplayStage::BuildScenery() {
    for (const std::string& name : show_.sceneModels) {
        const std::shared_ptr<Template> form = name.empty() ? nullptr : Template::Load("Show/" + name);
        if (!form) continue;
        const Ref<Object> piece = form->Make(scenery.Get());
        for (const Ref<VenueMaskMove>& mask : piece->AllBelow<VenueMaskMove>(true)) mask->object->Destroy();
        for (const Ref<Canvas>& backdrop : piece->AllBelow<Canvas>(true)) backdrop->camera = camera;
        if (const Ref<SoundSource> sound = piece->GetBelow<SoundSource>(true); sound && name.find("music") != std::string::npos) {
            sound->Stop();
            music->curMusicParent = piece;
            if (show_.isPickedSong && show_.pickedSongInfo) music->PlayPickedSong(*show_.pickedSongInfo);
        }
    }
}

// The team

Routine ReplayStage::Come() {
    design->mDanceAnimaType = DanceAnimationType::TypeA;
    const Ref<GameCharacterController> lead = dressController->CreateNewCharaterTrans("pNewCharacter_main", DressPersonType::kiwa, 0);
    lead->mCharacterTrans->GetOrAdd<GameMorphController>();
    for (const std::string& id : show_.allCloths)
        if (!id.empty() && Lower(id).find("helmet") == std::string::npos) lead->RequestNewClothByDesign(id, false);
    sparksBefore_ = std::exchange(dressController->mCharacterTransPlayParticles, lead->mCharacterTrans);
    std::vector<CrewRoleData> crew;  // none: her own friends
    if (!show_.isMy) crew = RivalLadder::CrewOf(show_);
    co_await troupe->Come(lead, std::move(crew));
    GiveLooks();
    gameData->enableMeshRenderCloth.Dispatch(true);
    while (music->Preparing()) co_await NextFrame{};
}

void ReplayStage::GiveLooks() {
    const Ref<Object> body = troupe->Dancer(0)->mCharacterTrans;
    const auto shape = [&](DesignFaceStep step, int value) { gameData->setTargetMorphValueByIndexSignal.Dispatch(body, step, value); };
    shape(DesignFaceStep::Fat, roles->crewGroupsList.front().front().fatIndex);
    for (const std::string& entry : show_.morphData)
        if (const auto choice = RoleData::ReadFace(entry)) shape(choice->first, choice->second);
    std::vector<std::string> tools = show_.allMakeupTools;
    if (std::ranges::none_of(tools, [](const std::string& tool) { return tool.find("eyelash") != std::string::npos; }))
        tools.push_back("eyelash_001_1");
    const Ref<GameCrewRoleController> face = body->GetOrAdd<GameCrewRoleController>();
    for (const std::string& tool : tools) face->SetMakeupData(tool);
}

void ReplayStage::LookFromFront() {
    ShowAlone(-1);
    flight->Fly("Empty");
}

Routine ReplayStage::FilmMove(int move, std::shared_ptr<RenderTexture> picture) {
    picture_ = std::move(picture);
    const DanceAnimationType formation = DanceMoves::Next(design->mDanceAnimaType, move);
    if (formation != design->mDanceAnimaType) ShowAlone(-1);  // they go there from their places
    beats_ = DanceMoves::Beats(formation, move);
    beat_ = cut_ = -1;
    move_ = move;
    co_await PlayMove(move);
}

// Pictures for each move: the player's own dancer leads all others, then a friend in her turn. Each is taken from another height, and comes nearer.
void ReplayStage::ShowMoveProgress(float part) {
    if (!IsFilm()) return;
    constexpr float Held = 0.2f;  // beats until everything has come to where it is held
    const int beat = static_cast<int>(part * static_cast<float>(beats_) + 1 - Held);
    if (beat != std::exchange(beat_, beat)) troupe->Film(picture_, move_ % DanceTroupe::Size);
    constexpr float Hers = 0.62f;
    const int cut = part < Hers ? 0 : 1;
    // She fills the picture, and the audience hides her feet. Friends are far behind her, which a wide lens makes smaller.
    const bool onTablet = Canvas::IsScreenNarrow();
    const float come = cut == 0 ? part / Hers : (part - Hers) / (1 - Hers),
                seen = (onTablet ? 0.86f : std::max(0.62f, 1.24f / Screen::Shape())) * glm::mix(1.08f, 1.f, come);
    flight->closeUp.seen = seen;
    if (cut == std::exchange(cut_, cut)) return;
    static constexpr int turns[]{4, 1, 5, 3, 2};
    static constexpr float heights[]{0.18f, 0.26f, 0.1f};
    CameraFlight::View view{.below = heights[shot_ % std::size(heights)], .seen = seen, .lower = 0.22f, .lens = 38};
    if (onTablet) view.below *= 0.2f, view.high = 0.7f, view.lens = 34;
    ShowAlone(cut == 0 ? 0 : turns[shot_++ % std::size(turns)], view);
}

void ReplayStage::SetAnimated(bool animated) {
    for (int i = 0; i < DanceTroupe::Size; ++i)
        if (const Ref<Animator> animator = troupe->AnimatorOf(i)) animator->SetEnabled(animated);
}

// Effects

// In the order of their ticks: the shows of rivals list them kind by kind.
std::vector<ReplayStage::RecordEffectData> ReplayStage::Effects() const {
    std::vector<RecordEffectData> effects;
    for (const std::string& entry : show_.danceEffectData) {
        const size_t comma = entry.find(',');
        const std::optional<int> tick = StringExtensions::ToInt(entry.substr(0, comma));
        if (tick && comma < entry.size() - 1) effects.push_back({*tick, entry.substr(comma + 1)});
    }
    std::ranges::stable_sort(effects, {}, &RecordEffectData::timeIndex);
    return effects;
}

void ReplayStage::PlayEffects(bool cheers) {
    effects_.Stop();
    effects_ = StartRoutine(StartPlayDanceEffect(cheers));
}

Routine ReplayStage::StartPlayDanceEffect(bool cheers) {
    const std::vector<RecordEffectData> effects = Effects();
    const double begin = Time::Exact();
    size_t next = 0;
    for (int tick = 1;; ++tick) {
        while (Time::Exact() - begin < 0.1 * tick - 1e-4) co_await NextFrame{};
        for (; next < effects.size() && effects[next].timeIndex <= tick; ++next)
            gameData->curDanceItemSelectSignal.Dispatch(DanceStep::PlayDance, effects[next].effectName);
        if (cheers && std::ranges::find(show_.cheerAudioList, tick) != show_.cheerAudioList.end())
            soundManager->PlaySound(CustomSoundMapping::Map().ShowRandomCheer);
    }
}

}  // namespace game
