// Pictures of the moves, as her who leads dances them.

#include "engine/camera.h"
#include "game/dance/stage/dance_troupe.h"

namespace game {

// What is to be seen of a picture, with room for a border.
static std::shared_ptr<Texture> CutOut(RenderTexture& picture) {
    const int wide = picture.Width(), tall = picture.Height(), room = tall / 32;
    const std::shared_ptr<Texture> whole = picture.Read(0, 0, wide, tall);
    int left = wide, low = tall, right = 0, high = 0;
    for (int y = 0; y < tall; ++y)
        for (int x = 0; x < wide; ++x) {
            if (whole->Pixels()[static_cast<size_t>(y * wide + x)].a < 40) continue;
            left = std::min(left, x), right = std::max(right, x), low = std::min(low, y), high = std::max(high, y);
        }
    if (left > right) return whole;
    std::shared_ptr<Texture> part = picture.Read(left - room, low - room, right - left + 2 * room, high - low + 2 * room);
    part->multiplied = true;
    return part;
}

// From the front and in daylight, far from the lamps of the stage.
static void PhotographAlone(Object& dancer, const std::shared_ptr<RenderTexture>& picture, float above, float size) {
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
    camera->Render(picture);
    eye->Destroy();
    dancer.SetWorldPosition(place);
}

std::shared_ptr<Texture> DanceTroupe::Photograph(int move) const {
    const DanceAnimationType formation = DanceMoves::Next(DanceAnimationType::TypeA, move);
    const Controller& controller = *AnimatorOf(0)->GetController();
    float time = DanceMoves::Seconds(formation, move) * DanceMoves::BestBeat(move) / static_cast<float>(DanceMoves::Beats(formation, move));
    std::shared_ptr<const Clip> clip;
    for (const std::string& part : DanceMoves::Clips(formation, move, 0)) {
        if (clip && time < clip->Length()) break;
        if (clip) time -= clip->Length();
        clip = controller.states[static_cast<size_t>(controller.StateNamed(part))].clips.front();
    }
    Object& she = *Dancer(0)->mCharacterTrans;
    Pose pose(&she);
    pose.Begin();
    pose.Mix(*clip, time, 1);
    pose.Apply(false);
    const int side = Screen::Height() * 3 / 10;  // as large as it is shown
    const auto picture = std::make_shared<RenderTexture>(side, side);
    PhotographAlone(she, picture, 0.75f, 1);
    pose.Rest();
    return CutOut(*picture);
}

void DanceTroupe::Film(const std::shared_ptr<RenderTexture>& picture) const {
    Object& she = *Dancer(0)->mCharacterTrans;
    PhotographAlone(she, picture, she.Child("Bip001")->WorldPosition().y - she.WorldPosition().y + 0.15f, 0.68f);
}

}  // namespace game
