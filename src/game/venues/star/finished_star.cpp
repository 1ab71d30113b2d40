#include "game/venues/star/finished_star.h"

#include <ranges>

#include "engine/canvas.h"
#include "engine/clipplayer.h"
#include "engine/lens_shift.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "game/core/scene_ids.h"
#include "game/dance/stage/camera_flight.h"
#include "game/dance/stage/dance_troupe.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/character_shadow.h"
#include "game/venues/companion.h"
#include "game/venues/gym/gym_state.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/localization/game_localization.h"
#include "presentation/modals/app_modal_view.h"
#include "presentation/sounds/sound_mapping.h"
#include "presentation/stories/story_dialog_manager.h"

namespace game {

static const Registered<GameFinishedStarView> registered;
namespace {

struct SkillFields {
    int GameRecordData::*level;
    float GameRecordData::*progress;
    const char* name;
};
constexpr SkillFields skillFields[] = {{&GameRecordData::styleLevel, &GameRecordData::styleProgress, "Style"},
                                       {&GameRecordData::fitnessLevel, &GameRecordData::fitnessProgress, "Fitness"},
                                       {&GameRecordData::danceLevel, &GameRecordData::danceProgress, "Dance"}};

// In which house of the town she learns what. The town says its name, too.
struct Lesson {
    GameSceneID place;
    int skill;
    std::string_view house, name;
};
using enum GameSceneID;
constexpr Lesson lessons[] = {{Dress, 0, "dress", "dressup"},  {Nail, 0, "makeup", "makeup"},  {Spa, 0, "spa", "spa"},
                              {MakeUp, 0, "makeup", "makeup"}, {HairSalon, 0, "hair", "hair"}, {Clinic, 1, "clinic", "clinic"},
                              {Gym, 1, "gym", "gym"},          {Dance, 2, "dance", "dance"}};

const Lesson* LessonIn(GameSceneID place) {
    const auto found = std::ranges::find(lessons, place, &Lesson::place);
    return found == std::end(lessons) ? nullptr : found;
}

// Where she earned it. The last coin may arrive when she is already on her way to another place.
GameSceneID Room() {
    const GameMainController& game = *GameMainController::Instance();
    GameData& data = GameData::Instance();
    return game.SceneTranstionFinished() ? data.CurSceneID() : data.lastSceneId;
}

void ShowLevel(const GameFinishedStarView::Skill& skill, int level) {
    skill.level->text = std::to_string(level);
    skill.next->text = std::to_string(level + 1);
}

}  // namespace

void GameFinishedStarView::OnRegister() {
    GameView::OnRegister();
    // Out of sight until it falls.
    flyStarUI->SetPosition(flyStarUI->Position() + Vector3(0, 1000, 0));
    gameData->endSceneSignal.Add<&GameFinishedStarView::EndScene>(this);
    shiledImage->SetActive(false);

    const GameSceneID scene = Room();
    mCurStarNum_ = recordStateModel->Data().maxStar;
    recordStateModel->SetCurrentStar(mCurStarNum_);                                  // one star brings all that the next show needs
    if (scene != GameSceneID::Dance) recordStateModel->AddEnterSceneStarNum(scene);  // she had that one when she took her dance
    recordStateModel->AddSceneComplteCount(scene);
    gameData->AddCompleteScene(scene);
    gameData->sceneIdList.push_back(scene);
    if (recordStateModel->Data().guideIndex == GuideStep::Dress) recordStateModel->SetGuideIndex(GuideStep::Dance);
    BookSkill();
}

void GameFinishedStarView::OnStart() {
    GameView::OnStart();
    ShowSkills();
    OpenHall();
    BringHerNear();
    ShowLesson();
    ShowVenue(false);
    LetHerCheer();
    StartRoutine(ShowStarEffect(), "effect");
}

// The room's guest, if there is one. Among her friends it is the player's own dancer.
static Ref<GameCharacterController> Winner() {
    const Ref<GamePlayerDressController> dancers = GamePlayerDressController::Instance();
    if (!dancers) return nullptr;
    return Room() == GameSceneID::Dance ? dancers->mCharacterController : dancers->mCurCharacterController;
}

// She is seen from head to foot, on her star, or as near as on a portrait where the room has her in a bath or behind a table. The lens does it:
// nobody changes her shape.
void GameFinishedStarView::BringHerNear() {
    const Ref<GameCharacterController> she = Winner();
    camera_ = Camera::Main();
    const bool there = she && she->mCharacterTrans && camera_, whole = there && camera_->ToViewport(she->mCharacterTrans->WorldPosition()).y > 0;
    // A friend stands beyond the podium, all three close together; beside a portrait there is no room for him.
    const float half = Canvas::Above(*object)->Root()->Size().x / 2;
    aside_ = whole ? std::min(0.646f * half, 364.f) : std::min(0.5f * half, 276.f);
    profileUI->Parent()->SetPosition({whole ? 0 : std::min(half - 300, 290.f), 0, 0});
    for (const Skill& skill : skills) skill.flyIcon->Parent()->SetPosition({-aside_ - 100, 60, 0});
    if (!there) return;
    held_ = whole ? she->mCharacterTrans : she->mCharacterTrans->FindBelow("Bip001 Head");
    place_ = {0, whole ? OnFloor : 0.06f};
    seen_ = !whole ? 0.4f : half < 600 ? 0.91f : 0.86f;
    if (whole) stage_ = hall->object->Child("Stage");
    if (whole) profileUI->Parent()->SetScale(half < 600 ? 0.92f : 1.08f);
    else if (half < 600) profileUI->Parent()->SetScale(0.82f);  // her braids and arms need more room
    lens_ = camera_->fieldOfView;
    for (const Ref<CameraFlight>& flight : Object::FindAll<CameraFlight>()) flight->SetEnabled(false);
    for (const Ref<DanceTroupe>& friends : Object::FindAll<DanceTroupe>()) friends->ShowBefore(0, false);
    Tween::Number(0, 1, 0.5f, [self = Ref<GameFinishedStarView>(this)](float part) { self->near_ = part; }).With(Ease::InOutSine).For(object);
}

static std::optional<Color> DyeShadow(Color color) {
    const Ref<GameCharacterController> she = Winner();
    const Ref<GamePlayerShadowController> shadow = she ? she->object->Get<GamePlayerShadowController>() : nullptr;
    return shadow && shadow->shadowTrans ? std::optional(shadow->Dye(color)) : std::nullopt;
}

// The star has landed behind her feet: it stands up, larger than she.
void GameFinishedStarView::RaiseStar() {
    const Ref<Object> fallen = flyStarUI->FindBelow("Image_Star");
    fallen->SetScale(0);
    const float size = Canvas::Above(*object)->IsNarrow() ? 1.1f : 1.2f;
    LivingFace::KeepEyesOpen(3);
    stage_->SetActive(true);
    shade_ = DyeShadow({0.34f, 0.03f, 0.28f, 0.56f});
    stage_->SetScale({0.7f * size, 0.1f * size, 1});
    Tween::Scale(stage_, size, 0.7f).With(Ease::OutElastic);
}

// To the left, where there will be a podium beside her; beyond it a friend shows it. One round stage comes up below all three, in the place of her
// star.
void GameFinishedStarView::StepAside() {
    // Pom-poms would lie before the balloon of her level; many rooms have put them aside themselves.
    if (const Ref<GameCharacterController> she = Winner(); she && she->ShowPompoms(false)) handsFree_ = she;
    for (const Ref<Companion>& fan : fans)
        if (const Ref<Object> body = fan->Body()) body->GetBelow<Animator>()->Play("Shows");
    Tween::Color(hall->object->Child("Picture"), {0.9f, 0.87f, 1, 1}, 0.6f);  // a little cooler: the house shines before it
    const float half = Canvas::Above(*object)->Root()->Size().x / 2;
    const Vector2 to{-aside_ / half, stage_ ? Near : place_.y};
    Tween::Number(
        0, 1, 0.6f,
        [self = Ref<GameFinishedStarView>(this), from = place_, to, seen = seen_, half, size = stage_ ? stage_->Scale() : Vector3(1)](float way) {
            self->place_ = glm::mix(from, to, way);
            self->besidePodium_ = way;
            self->seen_ = glm::mix(seen, self->stage_ ? 0.9f : half < 600 ? 0.4f : 0.344f, way);  // with all that she holds
            self->hall->object->Child("Spotlight")->Get<CanvasGroup>()->alpha = 1 - way;          // the star of her level will shine
            if (!self->stage_) return;
            self->stage_->SetScale(size * std::max(0.f, 1 - 2 * way));
            self->stage_->SetActive(way < 0.5f);
            const float up = std::max(2 * way - 1, 0.f);
            self->round->SetActive(up > 0);
            self->round->SetScale(std::min(half / 640, 0.88f) * Vector3(glm::mix(0.5f, 1.f, up), up, 1));
            self->hall->object->Child("Gifts")->Get<CanvasGroup>()->alpha = 1 - way;
        })
        .With(Ease::InOutSine)
        .For(object);
}

// Two friends come running, and cheer for her who stands on a star.
void GameFinishedStarView::CallFans() {
    if (!stage_) return;
    for (const Ref<Companion>& fan : fans) fan->object->SetActive(true);
    BringFans(1);
}

void GameFinishedStarView::BringFans(float to) {
    Tween::Number(come_, to, 0.4f, [self = Ref<GameFinishedStarView>(this)](float way) { self->come_ = way; }).With(Ease::InOutSine).For(object);
}

// Wherever the camera of this room is, they are seen at both sides of her, on the floor.
void GameFinishedStarView::PlaceFans() {
    constexpr float Tall = 1.38f, Outside = 1.4f;
    const float share = glm::mix(0.7f, 0.69f, besidePodium_), feet = glm::mix(-0.78f, Near, besidePodium_);
    const float wide = Canvas::Above(*object)->Root()->Size().x, beside = std::min(800 / wide, 0.68f);
    const float away = camera_->ToViewport(held_->WorldPosition()).z, high = 2 * away * std::tan(glm::radians(camera_->fieldOfView) / 2);
    const bool narrow = Canvas::Above(*object)->IsNarrow();  // where the middle of the rows is seen, which is lower
    // Below all feet; but nobody sits before the podium.
    crowd->SetPosition({0, glm::mix(-300.f, narrow ? 6.f : -28.f, come_ * (1 - besidePodium_)), 0});
    glow->object->Parent()->SetWorldPosition(camera_->FromViewport({0.5f, 0.5f + feet / 2, away}));
    glow->reach = std::max(0.38f * high * besidePodium_ * come_, 0.01f);
    for (const Ref<Companion>& fan : fans) {
        const Ref<Object> body = fan->Body();
        if (!body) continue;
        const float later = fan->turn < 0 ? Outside : 2 * aside_ / wide;
        const float x = glm::mix(Outside, glm::mix(beside, later, besidePodium_), come_);
        body->SetWorldPosition(camera_->FromViewport({0.5f + std::copysign(x, fan->turn) / 2, 0.5f + feet / 2, away}));
        body->SetScale(share * high / Tall);
        body->SetAngles({0, camera_->object->Angles().y + 180 + fan->turn * (1 + 0.6f * besidePodium_), 0});
        // This camera may look along the floor, where nobody sees a shadow.
        const Ref<Object> shade = hall->object->Child(fan->object->Name());
        shade->SetPosition({std::copysign(x, fan->turn) * wide / 2, feet * Canvas::Height / 2, 0});
    }
}

// The house where she was, and its name.
void GameFinishedStarView::ShowLesson() {
    const Lesson* const lesson = LessonIn(Room());
    if (!lesson) return;
    const Skill& skill = skills[lesson->skill];
    skill.icon->Get<Image>()->sprite = Sprite::Load(fmt::format("UI/lesson-{}", lesson->house));
    skill.place->object->Parent()->Child("Venue")->Get<Image>()->sprite = Sprite::Load(fmt::format("UI/venue-{}", lesson->house));
    skill.place->text = GameLocalization::Get(fmt::format("txt_place_{}", lesson->name));
}

void GameFinishedStarView::OnLateUpdate() {
    if (!held_ || !camera_) return;
    const Ref<LensShift> shift = camera_->object->GetOrAdd<LensShift>();
    Vector3 place = camera_->ToViewport(held_->WorldPosition());
    if (const Ref<Object> hips = held_->Child("Bip001")) place.x = camera_->ToViewport(hips->WorldPosition()).x;  // wherever her feet stand
    const float open = std::tan(glm::radians(camera_->fieldOfView) / 2), closer = seen_ * held_->WorldScale().y / place.z;
    const Vector2 back = (shift->by + 1.f - Vector2(place) * 2.f) * (open / closer);
    back_ = back_ ? glm::mix(back, *back_, std::exp(-8 * Time::Delta())) : back;  // she may dance
    camera_->fieldOfView = glm::mix(lens_, glm::degrees(2 * std::atan(closer)), near_);
    shift->by = (place_ + *back_) * near_;
    PlaceFans();
    HoldBalloon();
}

// Softly back to where the room has her.
void GameFinishedStarView::LetHerGo() {
    Companion::AllStepAside(false);
    if (const auto she = std::exchange(handsFree_, nullptr)) she->ShowPompoms(true);
    for (const Ref<SpriteRenderer>& thing : std::exchange(things_, {}))
        if (thing) thing->SetEnabled(true);
    for (const auto& [picture, alpha] : std::exchange(pictures_, {}))
        if (picture) picture->alpha = alpha;
    for (const Ref<CameraFlight>& flight : Object::FindAll<CameraFlight>()) flight->SetEnabled(true);
    for (const Ref<DanceTroupe>& friends : Object::FindAll<DanceTroupe>()) friends->ShowBefore(-1);
    if (!held_ || !camera_) return;
    held_ = nullptr;
    if (shade_) DyeShadow(*shade_);
    if (face_) face_->regards.reset(), face_->talks = false;
    const Ref<LensShift> shift = camera_->object->GetOrAdd<LensShift>();
    Tween::Number(1, 0, 0.5f, [camera = camera_, shift, far = lens_, near = camera_->fieldOfView, aside = shift->by](float part) {
        if (!camera || !shift) return;
        camera->fieldOfView = glm::mix(far, near, part);
        shift->by = aside * part;
    }).With(Ease::InOutSine);
}

// Nothing of it shall float in the hall, nor be drawn behind it.
void GameFinishedStarView::ClearRoom() {
    Companion::AllStepAside(true);
    for (const Ref<SpriteRenderer>& thing : Object::FindAll<SpriteRenderer>()) {
        if (!thing->Enabled() || thing->object->GetAbove<GamePlayerShadowController>()) continue;
        thing->SetEnabled(false);
        things_.push_back(thing);
    }
    for (const Ref<Canvas>& picture : Object::FindAll<Canvas>()) {
        if (picture == hall || picture->Drawer() != hall->camera) continue;
        const Ref<CanvasGroup> group = picture->object->GetOrAdd<CanvasGroup>();
        pictures_.emplace_back(group, std::exchange(group->alpha, 0.f));
    }
    CallLater(0.4f, [] { Texture::ForgetUnseen(0.3); });  // the hall and her friends take their place
    CallFans();
}

// Behind her, and before the room.
void GameFinishedStarView::OpenHall() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    hall->object->Child("Gifts")->SetActive(Canvas::Above(*object)->IsNarrow());
    hall->camera = camera;
    hall->object->SetParent(nullptr);
    Tween::Alpha(Ref<Tinted>(hall->object->Get<CanvasGroup>()), 1, 0.3f).Then([self = Ref<GameFinishedStarView>(this)] {
        if (self) self->ClearRoom();
    });
}

// Shelves and trays would lie before her.
void GameFinishedStarView::ShowVenue(bool show) {
    const Ref<Object> screen = show ? nullptr : Object::Find("Screen");
    if (screen) venue_ = screen->GetOrAdd<CanvasGroup>();
    if (!venue_) return;
    venue_->interactable = show;  // nobody taps what nobody sees
    Tween::Alpha(Ref<Tinted>(venue_), show ? 1 : 0, 0.3f);
}

static Ref<GameCharacterController> Cheer(const char* how) {
    const Ref<GameCharacterController> she = Winner();
    if (!she || !she->selfAnimator || !she->selfAnimator->GetController()) return nullptr;
    if (!she->selfAnimator->Knows(how)) how = "Win";
    if (!she->selfAnimator->IsIn(how)) she->selfAnimator->Play(how);
    return she;
}

// Where something else is seen, in the units of its parent.
static Vector3 SeenFrom(const Object& what, const Ref<Object>& parent) {
    const std::optional<Vector2> place = Canvas::PointOn(*parent, Canvas::OnScreen(what));
    return place ? Vector3(*place, 0) : Vector3(0);
}

// Towards the player, whatever she was trying on. Who is seen from head to foot, or has new hair, turns round once.
void GameFinishedStarView::LetHerCheer() {
    const Ref<GameCharacterController> she = Cheer("Hurrays");
    if (!she) return;
    const GameSceneID scene = Room();
    if (scene != GameSceneID::Dress && scene != GameSceneID::HairSalon) return she->MakeCharacterFaceToCamera();
    she->mIsFaceToCamera = false;
    Tween::TurnBy(Ref<Object>(she->object), {0, 1, 0}, 360, 0.9f).With(Ease::InOutSine).Then([she] { she->MakeCharacterFaceToCamera(); });
}

// She cheers at what she has learned; if she is seen from head to foot, it lifts her off the floor, and her friends look up to her.
void GameFinishedStarView::WishForIt() {
    const Ref<GameCharacterController> she = Cheer("Reaches");
    if (!she) return;
    face_ = she->object->Get<LivingFace>();
    face_->talks = true;
    if (!stage_) face_->regards = Canvas::OnScreen(*profileUI->Parent());
    for (const Ref<Companion>& fan : fans) {
        const Ref<Object> body = fan->Body();
        const Ref<LivingFace> face = body ? body->GetBelow<LivingFace>() : nullptr;
        if (face) face->talks = true, face->regards = Vector2(camera_->ToScreen(she->mCharacterTrans->FindBelow("Bip001 Head")->WorldPosition()));
    }
}

// It comes along with the podium, and flies up with her as soon as she has its string. Off the floor there is room for her to be nearer.
void GameFinishedStarView::TakeBalloon() {
    const Ref<GameCharacterController> she = Winner();
    if (!stage_ || !she || !she->selfAnimator || !she->selfAnimator->IsIn("Reaches")) return;
    fist_ = she->mCharacterTrans->FindBelow("Bip001 L Fingers");
    const Ref<Object> row = skills[skill_].icon->Parent();
    for (const char* const part : {"Light", "String", "Star", "Curl"}) balloon_.push_back({row->Child(part), row->Child(part)->Position()});
    const Vector2 flying{place_.x - 0.022f, -0.725f};
    Tween::Number(0, 1, 0.5f,
                  [self = Ref<GameFinishedStarView>(this), from = place_, flying, seen = seen_](float way) {
                      self->taken_ = way;
                      self->place_ = glm::mix(from, flying, way);
                      self->seen_ = glm::mix(seen, 0.84f, way);
                  })
        .With(Ease::InOutSine)
        .For(object);
}

// Wherever her fist is, the string ends there in a curl. Her shadow stays on the floor.
void GameFinishedStarView::HoldBalloon() {
    if (!fist_) return;
    const Ref<Object> string = balloon_[1].part, curl = balloon_[3].part;
    const std::optional<Vector2> fist = Canvas::PointOn(*string->Parent(), Vector2(camera_->ToScreen(fist_->WorldPosition())));
    if (!fist) return;
    constexpr Vector2 Star{22, 106}, String{13, 52}, Curl{0, 0};  // seen from there
    for (const auto& [part, place] : balloon_)
        part->SetPosition(glm::mix(place, Vector3(*fist + (part == string ? String : part == curl ? Curl : Star), 0), taken_));
    string->SetScale({glm::mix(1.f, 0.8f, taken_), glm::mix(1.f, 0.38f, taken_), 1});
    string->SetAngles({0, 0, glm::mix(2.f, -11.f, taken_)});
    curl->SetScale(Vector3(taken_));
    const float wide = Canvas::Above(*object)->Root()->Size().x;
    hall->object->Child("Hers")->SetPosition({place_.x * wide / 2, (Near - 0.03f) * Canvas::Height / 2, 0});
}

// It flies on without her.
void GameFinishedStarView::LetBalloonGo() {
    if (!std::exchange(fist_, nullptr)) return;
    Cheer("Idle");
    for (const Tied& tied : balloon_) Tween::MoveLocalY(tied.part, tied.part->Position().y + 600, 0.5f).With(Ease::InQuad);
}

void GameFinishedStarView::EndScene(GameSceneID) {
    if (const auto modal = object->GetAbove<AppModalView>(); modal && !modal->IsOpen()) return;  // it still waits for its turn
    StopRoutines();
    Finish();
}

void GameFinishedStarView::Finish() {
    LetBalloonGo();
    ShowVenue(true);
    LetHerGo();
    if (hall) Tween::Alpha(Ref<Tinted>(hall->object->Get<CanvasGroup>()), 0, 0.4f).Then([gone = hall->object] { gone->Destroy(); });
    if (scoreBar_) Tween::Scale(scoreBar_, 1, 0.3f).With(Ease::OutBack);
    gameData->endSceneSignal.Remove<&GameFinishedStarView::EndScene>(this);
    if (const auto modal = object->GetAbove<AppModalView>()) modal->Close();
    KiwaSignals::FinishedStarCompleteSignal.Dispatch();
}

// The skill

void GameFinishedStarView::BookSkill() {
    const GameSceneID scene = Room();
    const Lesson* const lesson = LessonIn(scene);
    if (!lesson) return;
    skill_ = lesson->skill;
    const auto& [level, progress, name] = skillFields[skill_];
    const GameRecordData& record = recordStateModel->Data();
    oldLevel_ = record.*level;
    float gain = std::max(0.15f, 0.5f - 0.05f * static_cast<float>(oldLevel_ - 1));
    if (scene == GameSceneID::Gym)
        gain *= GymState::Instance().GymCrtGrade == GYMGrade::Hard ? 1.75f : GymState::Instance().GymCrtGrade == GYMGrade::Normal ? 1.5f : 1;
    from_ = record.*progress;
    to_ = from_ + gain;
    recordStateModel->Set(progress, to_ - std::floor(to_));
    recordStateModel->Set(level, oldLevel_ + static_cast<int>(to_));
    pluginManager->LogEvent("Skills_Progress", name, fmt::format("Level_{}_Skill_{}", record.*level, std::nearbyint(record.*progress * 100)));
}

// Only the one that grows is to be seen: its podium takes the place of star and ribbon.
void GameFinishedStarView::ShowSkills() {
    for (int i = 0; i < static_cast<int>(skills.size()); ++i) {
        const Skill& skill = skills[i];
        const GameRecordData& record = recordStateModel->Data();
        ShowProgress(skill, i == skill_ ? from_ : record.*skillFields[i].progress);
        ShowLevel(skill, i == skill_ ? oldLevel_ : record.*skillFields[i].level);
        if (i == skill_) continue;
        skill.icon->Parent()->SetScale(0);
        if (skill_ < 0) continue;
        for (const Ref<Tinted>& part :
             {Ref<Tinted>(skill.fill), skill.fill->object->Parent()->Get<Tinted>(), skill.icon->Get<Tinted>(), Ref<Tinted>(skill.level)})
            if (part) part->SetTint(changeColor);
    }
}

// Where a part of the gold ends, seen from its middle: it lies round the near half of a podium.
static Vector3 EndOf(const Image& gold, float amount) {
    const Vector2 size = gold.object->Size();
    const float x = std::clamp(2.18f * (amount - 0.5f), -1.f, 1.f);
    return {x * 0.459f * size.x, size.y * (0.32f - 0.49f * std::sqrt(1 - x * x)), 0};
}

// From her level's star to the next one's, which are tied to its ends. The lights follow each other closely, the last child where the gold ends.
void GameFinishedStarView::ShowProgress(const Skill& skill, float progress) {
    skill.fill->amount = glm::mix(0.08f, 0.94f, progress);
    float place = skill.fill->amount;
    for (Object* light : std::views::reverse(skill.fill->object->Child("Glow")->Children())) {
        light->SetPosition(EndOf(*skill.fill, std::max(place, 0.04f)));
        place -= 0.02f;
    }
}

// A comet fills it: its tail lies on the gold and grows towards the front.
void GameFinishedStarView::Kindle(const Skill& skill) {
    const Ref<Object> glow = skill.fill->object->Child("Glow"), light = glow->Child("Light");
    for (float size = 0.15f; size < 1; size += 0.05f) Object::Copy(*light, glow.Get())->SetScale(size);
    light->ToFront();
    glow->Child("Tip")->ToFront();
    ShowProgress(skill, from_);
}

// The effect

Routine GameFinishedStarView::ShowStarEffect() {
    const Ref<Object> bar = progressBarUI->object;
    outside_ = Canvas::Above(*object)->Root()->Size().x / 2 + 400;
    bar->SetPosition({BarOutside, bar->Position().y, 0});
    profileUI->SetPosition({outside_, profileUI->Position().y, 0});
    progressBarUI->updateStatus(std::min(mCurStarNum_, recordStateModel->Data().maxStar), recordStateModel->Data().maxStar);

    co_await Fall();
    Tween::MoveLocalX(bar, -126.7324f, 0.3f).With(Ease::OutBack);
    co_await Seconds{0.35f};
    if (skill_ >= 0) StepAside();
    co_await FlyToBar();
    if (skill_ >= 0) WishForIt(), TakeBalloon();
    Tween::MoveLocalX(profileUI, 0, 0.3f).With(Ease::OutBack);
    if (skill_ >= 0) Tween::Scale(bar, 0, 0.3f);  // the skill is what counts now
    co_await Seconds{0.35f};
    if (skill_ >= 0) {
        co_await FlyToSkill();
        co_await ExplainSkills();
    }
    LetBalloonGo();
    Tween::MoveLocalX(profileUI, outside_, 0.3f).With(Ease::InBack);
    Tween::MoveLocalX(bar, BarOutside, 0.3f).With(Ease::InBack);
    BringFans(0);
    co_await Seconds{0.3f};
    gameData->OpenBubbleAni.Dispatch();
    Finish();
}

// From the scene's status icon: the star down to her feet or behind her, and to her what she has learned, which nobody sees before it flies on.
Routine GameFinishedStarView::Fall() {
    const CustomSoundMapping& cues = CustomSoundMapping::Map();
    const Ref<Object> star = flyStarUI, icon = skill_ >= 0 ? skills[skill_].flyIcon : nullptr;
    Canvas::LayOut();  // the hall has just been opened
    if (const Ref<Object> status = Object::Find("statesIcon"))
        for (const Ref<Object>& what : {star, icon})
            if (what) what->SetPosition(SeenFrom(*status, what->Parent()));
    if (icon) {
        Tween::MoveLocalY(icon, -28, 1).With(Ease::OutBounce).After(0.2f);
        Tween::MoveLocalX(icon, 100, 0.4f).With(Ease::OutQuad);
    }
    scoreBar_ = Object::Find("ScoreBar");
    if (scoreBar_) Tween::Scale(scoreBar_, 0, 0.3f).With(Ease::InBack);
    if (const auto sparks = star->FindBelow("Particle System - Star")) sparks->Get<Particles>()->Play();
    soundManager->PlaySound(cues.GoldFlyToTarget);
    soundManager->PlaySound({"star_falls"});
    const Ref<Object> light = star->FindBelow("GiftLighting"), picture = star->FindBelow("Image_Star");
    light->SetScale(0);
    const float turn = star->Position().x <= -100 ? -144 : 144;
    picture->SetAngles({0, 0, -turn});  // it lands with its shine up
    Tween::TurnBy(picture, {0, 0, 1}, turn, 1);
    Tween::MoveLocalX(star, -30, 0.4f).With(Ease::OutQuad);
    Tween::Scale(star, stage_ ? 0.8f : 1.46f, 0.66f);
    if (stage_) {
        picture->Get<Image>()->sprite = Sprite::Load("UI/star");  // so small that it needs no better one
        star->Parent()->SetPosition({30, stage_->Position().y, 0});
        CallLater(0.55f, [this] { RaiseStar(); });
    }
    // It is heard at every bounce.
    Tween::MoveLocalY(star, 0, 1).With(Ease::OutBounce).After(0.2f).OnStep([self = Ref<GameFinishedStarView>(this), low = false](float) mutable {
        if (!self) return;  // she left, and the hall with its star fades out
        const bool now = self->flyStarUI->Position().y <= 5;
        if (now && !low) self->soundManager->PlaySound(CustomSoundMapping::Map().GoldDown);
        low = now;
    });
    words->SetScale(0);
    float large = 1;
    if (stage_) {  // at the upper left, where it hides neither star nor anybody
        large = Canvas::Above(*object)->IsNarrow() ? 0.62f : 0.9f;
        words->SetPosition({object->LocalRect().Min().x + large * 310, 290, 0});
    }
    Tween::Scale(words, large, 0.3f).With(Ease::OutBack).After(0.6f);
    co_await Seconds{0.1f};
    if (!stage_) Tween::Scale(light, 1, 0.3f);
    co_await Seconds{1.7f};  // long enough to be read
}

Routine GameFinishedStarView::FlyToBar() {
    const CustomSoundMapping& cues = CustomSoundMapping::Map();
    const Ref<Object> star = flyStarUI, bar = progressBarUI->object;
    const Vector3 from = star->Position(), to = SeenFrom(*bar->FindBelow("star"), star->Parent()), way = to - from;
    soundManager->PlaySound(cues.GoldFly);
    Tween::Scale(words, 0, 0.2f);
    if (const auto light = star->FindBelow("GiftLighting")) Tween::Scale(light, 0, 0.52f);
    const Ref<Object> picture = star->FindBelow("Image_Star");
    picture->SetScale(1);
    Tween::TurnBy(picture, {0, 0, 1}, 144, 0.65f);
    Tween::Scale(star, 0.2f, 0.65f);
    std::vector<Vector3> stops(2, from);
    // Out from behind her, and up to it
    stops.push_back(from + Vector3(0.08f * way.x, way.y - 50, 0));
    stops.push_back(from + Vector3(0.55f * way.x, way.y + 20, 0));
    stops.insert(stops.end(), 2, to);
    Tween::MoveLocal(star, Path::Through(stops), 0.65f);
    co_await Seconds{0.65f};
    star->SetActive(false);
    const int most = recordStateModel->Data().maxStar;
    progressBarUI->updateStatus(std::min(mCurStarNum_ + 1, most), most);
    if (const auto sparks = bar->GetBelow<Particles>()) sparks->Play();
    if (const auto jump = bar->GetBelow<ClipPlayer>()) jump->Play();
    soundManager->PlaySound(cues.GoldFlyToTarget);
    co_await Seconds{0.3f};
}

Routine GameFinishedStarView::FlyToSkill() {
    const CustomSoundMapping& cues = CustomSoundMapping::Map();
    const Skill& skill = skills[skill_];
    const Ref<Object> trail = profileParticles[0]->object, end = skill.fill->object->FindBelow("Tip");
    trail->SetPosition(SeenFrom(*skill.flyIcon, trail->Parent()));
    profileParticles[0]->Play();
    soundManager->PlaySound(cues.GoldFly);
    for (const Ref<Object>& what : {trail, skill.flyIcon})  // to a balloon that may be on its way up
        Tween::Number(0, 1, 0.65f, [what, from = what->Position(), goal = skill.level->object](float way) {
            if (goal) what->SetPosition(glm::mix(from, SeenFrom(*goal, what->Parent()), way));
        }).For(what);
    Tween::Scale(skill.flyIcon, 0.55f, 0.65f).With(Ease::OutBack);
    co_await Seconds{0.65f};
    skill.flyIcon->SetActive(false);
    profileParticles[0]->Stop();
    Celebrate(skill.level->object->Parent());
    Tween::Scale(skill.icon->Parent()->Child("Light"), 1, 0.5f).With(Ease::OutBack);
    soundManager->PlaySound(cues.GoldFlyToTarget);
    Kindle(skill);
    co_await Seconds{0.4f};
    profileParticles[0]->Play();
    Tween::Number(from_, to_, 0.6f, [self = Ref<GameFinishedStarView>(this), &skill, trail, end, level = oldLevel_](float value) mutable {
        ShowProgress(skill, value - std::floor(value));
        trail->SetPosition(SeenFrom(*end, trail->Parent()));
        const int now = self->oldLevel_ + static_cast<int>(value);
        ShowLevel(skill, now);
        if (now == std::exchange(level, now)) return;
        self->Celebrate(skill.level->object->Parent());
        self->soundManager->PlaySound(CustomSoundMapping::Map().ShowStarEffect);
    }).For(object);
    co_await Seconds{0.5f};
    profileParticles[0]->Stop();  // sparks lie on the gold, not on the light at its end
    co_await Seconds{0.4f};
}

// It jumps, and sparks fly.
void GameFinishedStarView::Celebrate(const Ref<Object>& what) {
    const Ref<Object> sparks = profileParticles[1]->object;
    sparks->SetPosition(SeenFrom(*what, sparks->Parent()));
    profileParticles[1]->Play();
    if (const Ref<ClipPlayer> jump = what->Get<ClipPlayer>()) jump->Play();
}

// The captain says once what the skills are for.
Routine GameFinishedStarView::ExplainSkills() {
    static constexpr const char* key = "SkillTipDialogKey";
    if (!mainController->isGuideOver() || recordStateModel->HasKey(key)) co_return;
    recordStateModel->SetData(key, 1);
    // She speaks above the podium, at whose right she now is herself.
    BringFans(0);
    const Ref<Object> prize = profileUI->Parent();
    Tween::Scale(prize, 0.6f, 0.3f);
    Tween::MoveLocal(prize, {std::min(prize->Position().x - 80, 140.f), prize->Position().y - 90, 0}, 0.3f);
    co_await Seconds{0.3f};
    const Ref<Object> end = skills[skill_].fill->object->FindBelow("Tip");
    gameData->showFeedTipHandSignal.Dispatch(100, false, std::vector<Vector3>(2, object->ToWorld(SeenFrom(*end, object))));
    const KiwaStoryDialogDB::Texts words{"txt_tutorial_17_1_Zur"};
    const KiwaStoryDialogDataModel captain = KiwaStoryDialogDB::CaptainData(StoryTemplateType::Right, words).ByItself();
    if (const auto stories = KiwaStoryDialogManager::Instance()) co_await stories->ShowDialog(captain);
    gameData->hideFeedTipHandSignal.Dispatch(100);
}

}  // namespace game
