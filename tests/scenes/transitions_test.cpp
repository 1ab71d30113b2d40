// What is seen while one scene goes over into another.
#include "harness.h"
#include "scenes/scenemanager/scene_effects.h"

using namespace framework;

namespace {

class Transitions : public GameTest {
protected:
    Transitions() {
        options.show = StartOptions::Show::Offscreen;
        options.width = 40;
        options.height = 30;
        Start();
    }
    Ref<Camera> Scene(Color color) {
        const Ref<Camera> camera = Object::Create("Eye")->Add<Camera>();
        camera->color = color;
        return camera;
    }
    template <class T>
    T* Effect(float out, float in) {
        T* const effect = Object::Create("Effect")->Add<T>();
        effect->transitionOutMinimalDuration = out;
        effect->transitionInMinimalDuration = in;
        return effect;
    }
    // The old scene ends, half a second passes on the way out, and the new one stands.
    void Change(SceneTransition* effect, Ref<Camera> old, Color next) {
        Object::Find("Effect")->Get<SceneTransition>()->StartRoutine(effect->ExitSequence()());
        RunFor(0.5f);
        halfOut = Seen();
        RunFor(0.6f);
        old->object->Destroy();
        Scene(next);
        effect->OnLevelLoaded(0);
        Frames(2);
        begin = Seen();
        Frames(13);
        halfIn = Seen();
        RunFor(0.7f);
        EXPECT_FALSE(Object::Find("Effect"));
    }
    static Pixel Seen() { return Screen::Picture()->Pixels()[30 * 20]; }
    static bool Like(Pixel pixel, int r, int g, int b) {
        return std::abs(pixel.r - r) < 16 && std::abs(pixel.g - g) < 16 && std::abs(pixel.b - b) < 16;
    }
    Pixel halfOut, begin, halfIn;
};

TEST_F(Transitions, ThroughAColour) {
    Change(Effect<SceneFadeOutIn>(1, 1), Scene({1, 0, 0, 1}), {0, 0, 1, 1});
    EXPECT_TRUE(Like(halfOut, 128, 0, 0));
    EXPECT_TRUE(Like(begin, 0, 0, 10));
    EXPECT_TRUE(Like(halfIn, 0, 0, 128));
    EXPECT_TRUE(Like(Seen(), 0, 0, 255));
}

TEST_F(Transitions, FromPictureToPicture) {
    Change(Effect<SceneCrossfade>(1, 1), Scene({1, 0, 0, 1}), {0, 0, 1, 1});
    EXPECT_TRUE(Like(halfOut, 255, 0, 0));
    EXPECT_TRUE(Like(begin, 250, 0, 10));
    EXPECT_TRUE(Like(halfIn, 128, 0, 128));
    EXPECT_TRUE(Like(Seen(), 0, 0, 255));
}

TEST_F(Transitions, ByAMaterial) {
    auto* const effect = Effect<ShaderSceneTransition>(0, 1);
    effect->material = Material::Make("crossfade");
    Change(effect, Scene({1, 0, 0, 1}), {0, 0, 1, 1});
    EXPECT_TRUE(Like(begin, 250, 0, 10));
    EXPECT_TRUE(Like(halfIn, 128, 0, 128));
    EXPECT_TRUE(Like(Seen(), 0, 0, 255));
}

}  // namespace
