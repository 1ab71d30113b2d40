#include "game/dancers/living_face.h"

#include "engine/engine.h"
#include "engine/time.h"
#include "engine/touch.h"

namespace game {

constexpr float ClosedLid = 76;    // degrees
constexpr Vector2 EyesTurn{8, 5};  // at most; farther, and their rims would show
constexpr Vector2 HeadTurns{22, 8};
constexpr double Remembered = 1.4;  // seconds for which she still looks where a finger was

constexpr float BlinkEvery = 4, BlinkLasts = 0.11f;  // seconds

static PerRun<float> blinksFrom;  // the time of the game

void LivingFace::KeepEyesOpen(float seconds) { *blinksFrom = Time::Now() + seconds; }

// Bones lie along -x and have y to their front.
static Quaternion Turned(float aside, float up, float tilt = 0) {
    return glm::angleAxis(glm::radians(aside), Vector3(1, 0, 0)) * glm::angleAxis(glm::radians(up), Vector3(0, 0, 1)) *
           glm::angleAxis(glm::radians(tilt), Vector3(0, 1, 0));
}

const Quaternion& LivingFace::Bone::Posed() {
    if (object->Rotation() != turned) posed = object->Rotation();  // a clip that stands still poses nobody
    return posed;
}

void LivingFace::Bone::Turn(Quaternion to) {
    object->SetRotation(to);
    turned = object->Rotation();
}

void LivingFace::OnStart() {
    static PerRun<int> count;
    own_ = 0.618f * static_cast<float>((*count)++ % 89);
    animator_ = object->Get<Animator>();
    hips_ = object->Child("Bip001");
    head_.Find(*object, "Head");
    jaw_.Find(*object, "Jaw");
    for (size_t i = 0; i < eyes_.size(); ++i) {
        const std::string side = i ? "R " : "L ";
        eyes_[i].ball.Find(*object, side + "Eye");
        eyes_[i].lid.Find(*object, side + "Lid");
        eyes_[i].half.Find(*object, side + "Lid half");
        eyes_[i].low.Find(*object, side + "Lid low");
        eyes_[i].lowHalf.Find(*object, side + "Lid low half");
        corners_[i].Find(*object, side + "Smile");
        brows_[i].Find(*object, side + "Brow");
    }
}

bool LivingFace::Waits() const {
    return std::ranges::any_of(std::array{"Idle", "com_standby", "Ladder", "Standby", "Stand", "Well"},
                               [&](const char* state) { return animator_->IsIn(state); });
}

// How far aside and up a point lies from where her clip has her look, in degrees.
Vector2 LivingFace::WayTo(Vector3 point) {
    const Vector3 way = head_.object->Parent()->FromWorld(point) - head_.object->Position();  // she may be mirrored
    const Vector3 seen = glm::inverse(head_.Posed()) * glm::normalize(way);
    return glm::degrees(Vector2(std::atan2(seen.z, seen.y), -std::asin(seen.x)));
}

// However she turns, whoever plays sees more than half of her face. In a whirl her head stays behind as long as it can, and comes round first.
float LivingFace::TurnedBack(const Camera& camera) {
    constexpr float Free = 16, Most = 34;
    if (talks) return 0;
    const float away = WayTo(camera.object->WorldPosition()).x, much = std::abs(away);
    return std::copysign(std::clamp(much - Free, 0.f, Most) * (1 - glm::smoothstep(75.f, 130.f, much)), away);
}

// One after the other, so that those who see the same never look away together.
bool LivingFace::Glances() const {
    constexpr float Every = 4.5f, Lasts = 1.3f;
    return glances && std::fmod(Time::Now() + own_ * Every, Every) < Lasts;
}

void LivingFace::Notice(const Camera& camera) {
    for (const Touch& touch : Touches::Now()) {
        finger_ = touch.position;
        touched_ = Time::Exact();
    }
    const bool follows = Time::Exact() - touched_ < Remembered && (Waits() || regards || glances), noticed = follows || regards || Glances();
    if (noticed) {
        // The finger is on the glass, about half-way between her and whoever plays.
        const Vector3 head = head_.object->WorldPosition(), eye = camera.object->WorldPosition();
        const Vector2 way = WayTo(camera.RayThrough(follows ? finger_ : regards ? *regards : *glances).At(0.55f * glm::distance(head, eye)));
        look_ += ((std::abs(way.x) > 70 ? Vector2(0) : way) - look_) * (1 - std::exp(-9 * Time::Delta()));
    }
    attention_ += ((noticed ? 1.f : 0.f) - attention_) * (1 - std::exp(-6 * Time::Delta()));
}

// Eyes close at once: half shut they look sly, even for a moment.
bool LivingFace::Blinks() const {
    if (Time::Now() < *blinksFrom) return false;
    const float time = Time::Now() / BlinkEvery + own_, part = time - std::floor(time);
    const float start = 0.4f + 0.35f * std::sin(std::floor(time) * 2.4f + own_);  // never like clockwork
    const float way = (part - start) * BlinkEvery / BlinkLasts;
    return way > 0 && way < 1;
}

// Each of a team wears all of these in turn, and never two the same at a time. From afar, only what differs this much is seen: a closed smile
// on raised cheeks, one with all teeth, a great laugh.
LivingFace::Joy LivingFace::Rejoice() {
    struct Face {
        float open, smile, round, brow, squeezed;  // as `face` in art/dancers/pose.py counts them
        float tilt;                                // of her head, in degrees
        bool shuts = false;                        // her eyes, or only one, for a moment: else, two of six would look asleep on a picture
    };
    static constexpr std::array<Face, 6> faces{{{1.3f, 2.3f, -0.6f, 1.3f, 0.1f, 4},
                                                {-0.4f, 2.8f, -0.6f, 1, 0.32f, -7},
                                                {0.55f, 1.7f, 0.45f, 0.9f, 0.2f, 2},
                                                {0.35f, 2.8f, -0.7f, 0.7f, 0.35f, 7},
                                                {0.9f, 2.2f, -0.3f, 0.9f, 0.14f, -5, true},
                                                {-1.02f, 3, -0.6f, 1.2f, 0.25f, 7}}};
    constexpr float Each = 3.5f, Changes = 0.2f, Shut = 0.9f, Friends = 5;  // seconds, and how many share these faces
    const float time = Time::Now() / Each + static_cast<float>(*part) * static_cast<float>(faces.size()) / Friends;
    const size_t turn = static_cast<size_t>(time);
    const Face &before = faces[(turn + faces.size() - 1) % faces.size()], &face = faces[turn % faces.size()];
    const float since = (time - std::floor(time)) * Each, much = glm::smoothstep(0.f, Changes, since);
    const auto now = [&](float Face::*of) { return std::lerp(before.*of, face.*of, much); };
    const float smile = now(&Face::smile), round = now(&Face::round), brow = now(&Face::brow);
    const float open = now(&Face::open) + 0.4f * std::max(round, 0.f) * std::sin(8 * Time::Now());  // a round mouth sings
    const float shut = face.shuts && Time::Now() >= *blinksFrom ? much * (1 - glm::smoothstep(Shut - Changes, Shut, since)) : 0;

    const Quaternion rest(0, std::sqrt(0.5f), -std::sqrt(0.5f), 0);  // these bones point ahead, with y up
    jaw_.Turn(rest * Turned(0, 12 * open));
    Joy joy{std::lerp(before.tilt, face.tilt, glm::smoothstep(0.f, 3 * Changes, since)), {}};  // heads are slower than lips
    for (size_t i = 0; i < 2; ++i) {
        const float side = i ? 1 : -1, squeezed = std::max(now(&Face::squeezed), i && *part % 2 ? 0 : shut);  // some wink
        corners_[i].Turn(rest * Turned(0, 0, side * (3.4f * smile - 8.5f * round)) * Turned(0, 2.5f * open - 3.7f * smile));
        brows_[i].Turn(rest * Turned(0, -3.5f * (brow - 0.5f * squeezed)) * Turned(side * 8, 0));
        const Quaternion low = eyes_[i].low.Posed(), half = eyes_[i].lowHalf.Posed(), opened = half * glm::inverse(low) * half;
        eyes_[i].low.Turn(opened * Turned(0, 55 * squeezed));
        eyes_[i].lowHalf.Turn(opened * Turned(0, 27.5f * squeezed));
        joy.lids[i] = std::max(3.f, 29 * (squeezed - 0.14f));
    }
    return joy;
}

// Films have a camera of their own.
static Ref<Camera> Nearest(Vector3 head) {
    Ref<Camera> nearest;
    const auto far = [head](const Ref<Camera>& camera) { return glm::distance(camera->object->WorldPosition(), head); };
    for (const Ref<Camera>& camera : Camera::All())
        if (!camera->orthographic && (!nearest || far(camera) < far(nearest))) nearest = camera;
    return nearest;
}

void LivingFace::OnLateUpdate() {
    if (!animator_ || !animator_->GetController() || !head_.object || !eyes_[1].half.object) return;
    const Vector3 head = head_.object->WorldPosition();
    const Ref<Camera> camera = Nearest(head);
    if (!camera) return;
    Notice(*camera);

    // Close by, tools work on her face: then only her eyes move.
    const float high = glm::distance(head, camera->object->WorldPosition()) * std::tan(glm::radians(camera->fieldOfView) / 2);
    const float whole = glm::smoothstep(1.3f, 1.9f, high / std::max(glm::distance(head, hips_->WorldPosition()), 1e-4f));
    const float time = Time::Now();
    const Vector2 turn = glm::clamp(look_ * 0.55f, -HeadTurns, HeadTurns) * attention_;
    const std::optional<Joy> joy = part ? std::optional(Rejoice()) : std::nullopt;
    const float sway = 3.5f * std::sin(0.9f * time + own_ * 6), tilt = 3 * std::sin(0.63f * time + own_ * 17) + (joy ? joy->tilt : 0);
    head_.Turn(head_.Posed() * Turned(whole * (turn.x + sway + TurnedBack(*camera)), whole * turn.y, whole * tilt));

    const Vector2 left = glm::clamp(look_ - turn * whole, -EyesTurn, EyesTurn);
    const bool inTeam = part || animator_->State().starts_with("dance_");  // one of six would always have closed eyes
    const bool blinks = !inTeam && !animator_->IsIn("Stay") && !animator_->IsIn("CloseEyes") && Blinks();
    for (size_t i = 0; i < eyes_.size(); ++i) {
        Eye& eye = eyes_[i];
        const Quaternion lid = eye.lid.Posed(), half = eye.half.Posed(),
                         open = half * glm::inverse(lid) * half;  // the half-way bone goes half the way
        const float posed = glm::degrees(2 * std::acos(std::min(std::abs(glm::dot(lid, open)), 1.f)));
        const float shut = joy ? joy->lids[i] : posed;
        const bool sees = shut < 0.25f * ClosedLid;  // and does not wink or laugh
        eye.ball.Turn(sees ? glm::slerp(eye.ball.Posed(), open * Turned(left.x, left.y), attention_) : eye.ball.Posed());
        const float more = (sees && blinks ? ClosedLid : shut) - posed;
        eye.lid.Turn(lid * Turned(0, -more));
        eye.half.Turn(half * Turned(0, -more / 2));
    }
}

}  // namespace game
