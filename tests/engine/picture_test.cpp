// One whole screen with everything on it, as a player sees and touches it.
#include "engine/animator.h"
#include "engine/camera.h"
#include "engine/canvas.h"
#include "engine/files.h"
#include "engine/image.h"
#include "engine/renderer.h"
#include "engine/scroll_view.h"
#include "engine/template.h"
#include "harness.h"

using namespace engine;

namespace {

// Dresses the dancer with a model made below her. Its renderers are tied to her own skeleton, so
// the clothes move with her pose, and their materials are replaced by the given one. She needs a
// child Bip001, as it is followed without a check.
void PutOn(Object& dancer, const std::string& model, const std::string& material) {
    const Ref<Object> worn = Template::Load(model)->Make(&dancer);
    for (const auto& renderer : worn->AllBelow<SkinnedRenderer>()) {
        renderer->FollowBonesOf(*dancer.Child("Bip001"));
        renderer->materials = {Material::Load(material)};
    }
}

class ScreenTest : public GameTest {
protected:
    ScreenTest() {
        // The options must be set before Start. The pixel places in the tests, such as x = 520 for
        // the list, hold for this size only.
        options.show = StartOptions::Show::Offscreen;
        options.width = 683;
        options.height = 384;
        Start();
        Load(Files::Read("tests/engine/screen.json").value());
    }
};

// The part of the screen in which two pictures differ, in pixels.
Rect Difference(Texture& a, Texture& b) {
    // The corners start the wrong way round, low at the far end and high at 0, so that the first
    // differing pixel sets both. The loop runs over the size of a and reads b at the same places,
    // so both pictures must be equally large.
    Vector2 low(a.Width(), a.Height()), high(0);
    for (int y = 0; y < a.Height(); ++y)
        for (int x = 0; x < a.Width(); ++x) {
            const Pixel p = a.Pixels()[static_cast<size_t>(y) * a.Width() + x], q = b.Pixels()[static_cast<size_t>(y) * b.Width() + x];
            // Small differences in shade count as equal: 4 + 4 + 3 = 11 is passed over, 4 + 4 + 4
            // = 12 is not.
            if (std::abs(p.r - q.r) + std::abs(p.g - q.g) + std::abs(p.b - q.b) < 12) continue;
            low = glm::min(low, Vector2(x, y));
            // One past the pixel, so that a single one at (5, 7) gives a rect of size 1 by 1 and
            // not an empty one.
            high = glm::max(high, Vector2(x + 1, y + 1));
        }
    // Without any difference high is still 0, and the result equals Rect{}, which a test uses to
    // say that nothing has changed.
    return high.x > low.x ? Rect{low, high - low} : Rect{};
}

TEST_F(ScreenTest, ShowsEachThingAtItsPlaceAndAnswers) {
    const Ref<Object> dancer = Object::Find("Dancer");
    for (const auto& [model, material] : {std::pair{"body/body_002", "body/body_002"},
                                          {"head/head_001", "head/head_001"},
                                          {"eyecolor/eyecolor_001", "eyecolor/eyecolor_001_1"},
                                          {"hair/hair_002", "hair/hair_002_1"},
                                          {"top/top_001", "top/top_001_1"},
                                          {"skirts/skirts_001", "skirts/skirts_001_1"}})
        PutOn(*dancer, std::string("Models/") + model, std::string("Materials/") + material);
    Frames(3);
    auto before = Screen::Picture();
    // What changes when she is switched off is the area she covers. She stays off from here on, so
    // her dancing cannot disturb the later comparisons.
    dancer->SetActive(false);
    Frames();
    auto after = Screen::Picture();
    const Rect her = Difference(*before, *after);
    EXPECT_GT(her.size.y, 250);
    EXPECT_LT(her.size.x, 200);
    EXPECT_TRUE(her.Contains({420, 200}));

    Tap("Dance");  // switches the cover of the last button off
    // Taken after the tap while after dates from before it, so the difference is the cover alone.
    // It is also the picture the list is held against below.
    before = Screen::Picture();
    const Rect button = Difference(*before, *after);
    EXPECT_LT(glm::distance(button.Center(), PlaceOf("Off")), 10);

    const auto list = Object::Find("List")->Get<ScrollView>();
    Press("Card 3");
    // Pulls the list beyond its end: 1 is the limit of the range, and more than 1.1 shows that it
    // gives way while held. After the release it must come back to exactly 1, and the picture with
    // it.
    Move({0, -150}, 0, 5);
    EXPECT_GT(list->VerticalPosition(), 1.1f);
    EXPECT_GT(Difference(*before, *Screen::Picture()).position.x, 520);
    Release();
    EXPECT_TRUE(RunUntil([&] { return list->VerticalPosition() == 1; }, 1));
    EXPECT_EQ(Difference(*before, *Screen::Picture()), Rect{});
}

// The words alone: drawings change, the letters of five scripts do not.
TEST_F(ScreenTest, WritesAllScripts) {
    Object::Find("Dancer")->SetActive(false);
    Object::Find("Background")->SetActive(false);
    Camera::Main()->color = {0.56f, 0.33f, 0.8f, 1};
    // Switches off the image components and not their objects, since an inactive object would take
    // the words below it along.
    for (const Ref<Image>& image : Object::Find("Screen")->AllBelow<Image>()) image->SetEnabled(false);
    Frames(2);
    ExpectPicture("words");
}

TEST_F(GameTest, ASkirtLiesOverARaisedLeg) {
    options.show = StartOptions::Show::Offscreen;
    Start();
    Load(R"({"objects": [{"template": "basic/player", "name": "Dancer"}, {"name": "Camera", "Camera": {"fieldOfView": 20}}]})");
    const Ref<Object> dancer = Object::Find("Dancer"), eye = Object::Find("Camera"), thigh = dancer->FindBelow("Bip001 L Thigh");
    PutOn(*dancer, "Models/body/body_002", "Materials/body/body_002");
    PutOn(*dancer, "Models/skirts/skirts_001", "Materials/skirts/skirts_001_1");
    const auto blue = Material::Make("lit");
    blue->SetColor("_Color", {0, 0, 1, 1});
    // The last renderer in the list is taken for the skirt, so it must be put on after the body.
    // Pure blue then tells cloth from skin at a single pixel.
    dancer->AllBelow<SkinnedRenderer>().back()->materials = {blue};
    const Vector3 hip = thigh->WorldPosition();
    // The side on which this leg lies, 1 or -1, so that the offsets point away from the body
    // either way.
    const float outward = std::copysign(1.f, hip.x);
    // Both vectors are offsets from the hip: where the eye stands, and which point is looked up in
    // the picture. That point must fall inside the screen, because its pixel is read without a
    // check of the range.
    const auto isCloth = [&](Vector3 from, Vector3 place) {
        eye->SetPosition(hip + from);
        eye->LookAt(hip);
        Frames(2);
        const Vector3 at = eye->Get<Camera>()->ToScreen(hip + place);
        const Pixel seen = Screen::Picture()->Pixels()[static_cast<size_t>(at.y) * Screen::Width() + static_cast<size_t>(at.x)];
        return seen.b > 200 && seen.r < 50;
    };
    const Vector3 above{0, 1.3f, 0.9f}, beside{1.6f * outward, 0, 0};
    // Multiplied on the right, so the leg turns about an axis of the bone itself and not of its
    // parent.
    thigh->SetRotation(thigh->Rotation() * glm::angleAxis(glm::radians(-85.f), Vector3(0, 0, 1)));
    // The two checks hold the cloth from both sides: it must cover the raised thigh as seen from
    // above, yet from beside a point a little higher, 0.047 over the hip, must be free of it.
    EXPECT_TRUE(isCloth(above, {0.033f * outward, 0.025f, 0.143f})) << "her leg comes through";
    EXPECT_FALSE(isCloth(beside, {0, 0.047f, 0.135f})) << "it stands off like a tent";
}

}  // namespace
