// Pictures of the moves, as one of the team dances them.

#include "engine/camera.h"
#include "game/dance/stage/dance_troupe.h"

namespace game {

// What is to be seen of a picture, with room for a border.
static std::shared_ptr<Texture> CutOut(RenderTexture& picture) {
    const int wide = picture.Width(), tall = picture.Height(), room = tall / 40;
    const std::shared_ptr<Texture> whole = picture.Read(0, 0, wide, tall);
    int left = wide, low = tall, right = 0, high = 0;
    for (int y = 0; y < tall; ++y)
        for (int x = 0; x < wide; ++x) {
            if (whole->Pixels()[static_cast<size_t>(y * wide + x)].a < 40) continue;
            left = std::min(left, x), right = std::max(right, x), low = std::min(low, y), high = std::max(high, y);
        }
    if (left > right) return whole;
    const std::shared_ptr<Texture> cut = picture.Read(left - room, low - room, right - left + 2 * room, high - low + 2 * room);
    const auto part = std::make_shared<Texture>(cut->Width(), cut->Height(), "", true);  // smooth on small cards, too
    std::ranges::copy(cut->Pixels(), part->Pixels().begin());
    part->multiplied = true;
    return part;
}

// On a card she is small: with a larger head and sturdy limbs one sees at a glance who it is, and what she does.
class Sturdy {
public:
    Sturdy(const Object& dancer, bool fat) {
        for (const auto& [part, larger] : {std::pair{"Head", 1.28f}, {"L Arm", 1.2f}, {"R Arm", 1.2f}, {"L Thigh", 1.2f}, {"R Thigh", 1.2f}})
            if (const Ref<Object> bone = dancer.FindBelow(fmt::format("Bip001 {}", part))) {
                bones_.emplace_back(bone, bone->Scale());
                bone->SetScale(bone->Scale() * larger);
            }
        if (!fat) return;
        for (const Ref<SkinnedRenderer>& part : dancer.AllBelow<SkinnedRenderer>()) {
            shapes_.emplace_back(part, part->mesh ? part->Shape(part->mesh->ShapeNamed("Fat")) : 0);
            part->SetShape("Fat", 100);
        }
    }
    ~Sturdy() {
        for (const auto& [bone, scale] : bones_) bone->SetScale(scale);
        for (const auto& [part, weight] : shapes_) part->SetShape("Fat", weight);
    }
    Sturdy(const Sturdy&) = delete;
    Sturdy& operator=(const Sturdy&) = delete;

private:
    std::vector<std::pair<Ref<Object>, Vector3>> bones_;
    std::vector<std::pair<Ref<SkinnedRenderer>, float>> shapes_;
};

// From the front and in daylight, far from the lamps of the stage.
static void PhotographAlone(Object& dancer, const std::shared_ptr<RenderTexture>& picture, float above, float size, bool fat) {
    const Vector3 place = dancer.WorldPosition();
    dancer.SetWorldPosition(place + Vector3(0, 1000, 0));
    const Vector3 hips = dancer.Child("Bip001")->WorldPosition();
    const Ref<Object> eye = Object::Create("Eye");
    eye->SetAngles({0, 180, 0});
    eye->SetWorldPosition({hips.x, dancer.WorldPosition().y + above, hips.z + 5});
    eye->Add<Light>();
    const Ref<Camera> camera = eye->Add<Camera>();
    camera->SetEnabled(false);  // else it would draw on the screen
    camera->color = {0, 0, 0, 0};
    camera->orthographic = true;
    camera->size = size;
    const Sturdy sturdy(dancer, fat);
    camera->Render(picture);
    eye->Destroy();
    dancer.SetWorldPosition(place);
}

std::shared_ptr<Texture> DanceTroupe::Photograph(int move, int dancer) const {
    const DanceAnimationType formation = DanceMoves::Next(DanceAnimationType::TypeA, move);
    const Controller& controller = *AnimatorOf(dancer)->GetController();
    float time = DanceMoves::Seconds(formation, move) * DanceMoves::BestBeat(move) / static_cast<float>(DanceMoves::Beats(formation, move));
    std::shared_ptr<const Clip> clip;
    for (const std::string& part : DanceMoves::Clips(formation, move, dancer)) {
        if (clip && time < clip->Length()) break;
        if (clip) time -= clip->Length();
        clip = controller.states[static_cast<size_t>(controller.StateNamed(part))].clips.front();
    }
    Object& she = *Dancer(dancer)->mCharacterTrans;
    Pose pose(&she);
    pose.Begin();
    pose.Mix(*clip, time, 1);
    pose.Apply(false);
    const int side = Screen::Height() * 3 / 8;  // as large as it is shown
    const auto picture = std::make_shared<RenderTexture>(side, side);
    PhotographAlone(she, picture, 0.75f, 1, true);
    pose.Rest();
    return CutOut(*picture);
}

// Many times a second there is no time to send her new outlines to the graphics card.
void DanceTroupe::Film(const std::shared_ptr<RenderTexture>& picture, int dancer) const {
    Object& she = *Dancer(dancer)->mCharacterTrans;
    PhotographAlone(she, picture, she.Child("Bip001")->WorldPosition().y - she.WorldPosition().y + 0.08f, 0.74f, false);
}

}  // namespace game
