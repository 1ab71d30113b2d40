// Small parts of screens: what moves by itself, what fits itself to the screen, links, and signs for testers.
#include "engine/window.h"
#include "platform/ads/banners.h"
#include "presentation.h"
#include "presentation/debug/message_overlay.h"
#include "presentation/layout/safe_area.h"
#include "presentation/offered/auto_moves.h"
#include "presentation/offered/event_listener.h"
#include "presentation/offered/frame_animations.h"
#include "presentation/offered/layout_helpers.h"
#include "presentation/offered/link_text.h"
#include "presentation/offered/loading_log.h"
#include "presentation/offered/scene_camera.h"

namespace {

class Widgets : public PresentationTest {
protected:
    static Object& The(std::string_view name) { return *Object::Find(name); }
};

TEST_F(Widgets, KeepClearOfNotches) {
    const Vector2 screen(Screen::Width(), Screen::Height());
    const auto cover = [&](float left, float top) { Window::SetSafeArea({{screen.x * left, 0}, screen * Vector2(1 - left, 1 - top)}); };
    cover(0, 0);
    EXPECT_FALSE(SafeAreaBinding::IsSafeAreaInserts());
    cover(0.1f, 0.2f);
    EXPECT_TRUE(SafeAreaBinding::IsSafeAreaInserts());
    Screen(R"({"name": "Once", "anchor": "fill", "SafeAreaFitter": {"_refreshMode": "OnCreate"}, "children": [
                  {"name": "Curtain", "anchor": "fill", "SafeAreaChildAntiFitter": {}}]},
              {"name": "Top", "anchor": "top", "SafeAreaFitter": {"_fitMode": 4, "_refreshMode": "OnUpdateContinuously"}})");
    struct Case {
        const char* name;
        Vector2 min, max;
    };
    const auto expect = [&](std::initializer_list<Case> cases) {
        for (const auto& [name, min, max] : cases) {
            const RectPlace& rect = The(name).GetRect();
            EXPECT_NEAR(glm::distance(rect.anchorMin, min) + glm::distance(rect.anchorMax, max), 0, 1e-5f) << name;
        }
    };
    expect({{"Once", {0.1f, 0}, {1, 0.8f}}, {"Curtain", {-1 / 9.f, 0}, {1, 1.25f}}, {"Top", {0.5f, 1}, {0.5f, 0.8f}}});
    cover(0, 0.5f);
    Frames();
    expect({{"Once", {0.1f, 0}, {1, 0.8f}}, {"Top", {0.5f, 1}, {0.5f, 0.5f}}});
}

TEST_F(Widgets, ReachTheEdgesOfATurnedPhone) {
    const Vector2 screen(Screen::Width(), Screen::Height());
    const auto notch = [&](float left) { Window::SetSafeArea({{screen.x * left, 0}, {screen.x * 0.9f, screen.y}}); };
    notch(0.1f);
    Screen(R"({"name": "Inside", "anchor": "fill", "SafeAreaFitter": {"_refreshMode": "OnUpdateContinuously"}, "children": [
                  {"name": "Veil", "anchor": "fill", "SafeAreaChildAntiFitter": {}}]})");
    const Ref<Object> veil = &The("Veil");
    veil->SetActive(false);
    notch(0);
    Frames();
    veil->SetActive(true);
    Frames();
    EXPECT_NEAR(veil->GetRect().anchorMin.x, 0, 1e-5f);
    EXPECT_NEAR(veil->GetRect().anchorMax.x, 1 / 0.9f, 1e-5f);
}

TEST_F(Widgets, KeepWholeScreensClearOfNotches) {
    Window::SetSafeArea({{Screen::Width() * 0.1f, 0}, {Screen::Width() * 0.8f, static_cast<float>(Screen::Height())}});
    Load(R"({"objects": [
        {"name": "Camera_UI", "Camera": {"orthographic": true, "layers": [5], "nearest": -100}},
        {"name": "Screen", "layer": "UI", "Canvas": {}, "SafeAreaFitter": {"_refreshMode": "OnUpdateContinuously", "_fitMode": 3}, "children": [
            {"name": "Left", "anchor": "left", "size": [2, 2]}]}]})");
    Frames(2);
    EXPECT_NEAR(PlaceOf("Left").x, Screen::Width() * 0.1f, 1);
    EXPECT_EQ(The("Screen").Size().y, Canvas::Height);
}

TEST_F(Widgets, MoveByThemselves) {
    Screen(R"({"name": "Blink", "UIAutoActive": {"targetAnimObj": "Lamp", "delayTime": 0.5}, "children": [{"name": "Lamp"}]},
              {"name": "Flash", "UIAutoFlashByScale": {"fromScale": [0.5, 0.5, 0.5]}},
              {"name": "Turn", "UIAutoRotate": {"rotateSpeed": 90}},
              {"name": "Grow", "at": [3, 4], "UIAutoTransform": {"changeScale": true, "endScale": [2, 2, 2]}},
              {"name": "Late", "AutoActive": {"autoAutoTarget": "Guest"}, "children": [{"name": "Guest", "active": false}]},
              {"name": "Star", "scale": [3, 3, 3], "Image": {}, "StarEffect": {}},
              {"name": "Frames", "Image": {}, "SpriteTest": {"spriteList": ["UI/settings", "UI/play", "UI/pause"], "framesPerSecond": 2}},
              {"name": "Stands", "Image": {}, "SpriteTest": {"spriteList": ["UI/settings"], "framesPerSecond": 4}})");
    const Ref<Object> lamp = The("Blink").Child(0), guest = The("Late").Child(0);
    EXPECT_EQ(The("Star").Scale().x, 0);
    EXPECT_EQ(The("Flash").Scale().x, 1);
    EXPECT_FALSE(guest->ActiveSelf());
    RunFor(0.8f);
    EXPECT_TRUE(!lamp->ActiveSelf() && guest->ActiveSelf());
    RunFor(0.4f);
    EXPECT_EQ(The("Flash").Scale().x, 0.5f);
    EXPECT_NEAR(The("Turn").Angles().z, 90 * Time::Now(), 5);
    EXPECT_EQ(The("Grow").Scale(), Vector3(2));
    EXPECT_EQ(Vector2(The("Grow").Position()), Vector2(3, 4));
    EXPECT_EQ(The("Frames").Get<Image>()->sprite, Sprite::Load("UI/pause"));
    EXPECT_EQ(The("Stands").Get<Image>()->sprite, Sprite::Load("UI/settings"));
    RunFor(4);
    EXPECT_GT(The("Star").Scale().x, 0);
    The("Star").Get<StarEffect>()->SetEnabled(false);
    EXPECT_EQ(The("Star").Scale(), Vector3(3));
}

TEST_F(Widgets, FitTheirCanvas) {
    Screen(R"({"name": "Wide", "size": [4000, 10], "Resize": {"Padding": 96}}, {"name": "Slim", "size": [10, 10], "Resize": {}},
              {"name": "Corner", "anchor": "top left", "size": [10, 10], "children": [{"name": "Cover", "size": [1, 1], "FullScreen": {}}]})");
    const Vector2 canvas = The("Screen").Size();
    EXPECT_FLOAT_EQ(The("Wide").Scale().x, canvas.x / 4096);
    EXPECT_EQ(The("Slim").Scale().x, 1);
    EXPECT_EQ(The("Cover").Size(), canvas);
    EXPECT_NEAR(glm::distance(The("Cover").WorldPosition(), The("Screen").WorldPosition()), 0, 1e-4f);
}

struct Banner : NullBannerAds {
    bool shown = true;
    bool IsShowing() const override { return shown; }
    float GetAdHeightInPercentage() const override { return 0.125f; }
};

TEST_F(Widgets, DoOneThingEach) {
    Banner banner;
    context->Value<IBannerAds>(&banner);
    context->Singleton<BannerAdsShownSignal>();
    context->Singleton<BannerAdsHiddenSignal>();
    Screen(R"({"name": "Spinner", "Image": {"fill": "radial", "amount": 0.5}, "CircularProgressBar": {"progressBarFront": "."}},
              {"name": "Rate", "Text": {}, "FpsCounterTxt": {}},
              {"name": "Logo", "Image": {}, "GameInitLogoView": {}}, {"name": "Sign", "Image": {}, "GameInitLogoView": {"IsChinese": true}},
              {"name": "Spark", "AutoDestroySelfTool": {"lifeTime": 0.5}},
              {"name": "Front", "GameUIDepthView": {"order": 7}},
              {"name": "Above", "at": [3, 10], "AdjustToBannersHeightView": {}},
              {"name": "Breath", "BreathScale": {"breath_effect": true}},
              {"name": "Jumper", "at": [40, 90]}, {"name": "Shadow", "AutoFollowPosTool": {"shadowFlowTrans": "/Screen/Jumper", "offsetPos": [1, 2, 0]}})");
    Load(R"({"objects": [{"name": "Eye", "Camera": {"fieldOfView": 45}, "SceneCamera": {"background": "/Wall", "orthographicSize": 2}},
                         {"name": "Wall", "position": [0, 5, 0], "rotation": [0, 90, 0]}]})");
    EXPECT_EQ(The("Above").Position().y, 106);
    banner.shown = false;
    context->Get<BannerAdsHiddenSignal>()->Dispatch();
    EXPECT_EQ(The("Above").Position().y, 10);
    RunFor(0.7f);
    EXPECT_TRUE(The("Logo").Get<Image>()->Enabled() && !The("Sign").Get<Image>()->Enabled());
    EXPECT_LT(The("Spinner").Get<Image>()->amount, 0.4f);
    EXPECT_TRUE(The("Rate").Get<Text>()->text.ends_with(".00 FPS"));
    EXPECT_FALSE(Object::Find("Spark"));
    EXPECT_EQ(The("Front").Get<Canvas>()->order, 7);
    EXPECT_GT(The("Breath").Scale().x, 1.05f);
    EXPECT_NEAR(glm::distance(Vector2(The("Shadow").Position()), Vector2(41, 2)), 0, 1e-3f);
    const float away = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
    EXPECT_NEAR(glm::distance(The("Eye").WorldPosition(), Vector3(-away, 5, 0)), 0, 1e-4f);
}

TEST_F(Widgets, OpenLinksThatAreTapped) {
    Screen(R"({"name": "Terms", "size": [110, 200], "MTextPro": {"mLink": "terms", "mName": "All the terms of this game"}})");
    std::string tapped;
    Ref<MTextPro> link = The("Terms").Get<MTextPro>();
    link->m_OnHrefClick.Add(ear.Get(), [&](const std::string& to) { tapped += to + " "; });
    const std::vector<Rect> lines = link->Boxes(0, link->Count());
    ASSERT_GT(lines.size(), 1u);
    const Vector2 middle = PlaceOf("Terms"), scale(Screen::Height() / Canvas::Height);
    TapAt(middle + lines.front().Center() * scale);
    TapAt(middle + lines.back().Center() * scale);
    TapAt(middle + Vector2(0, 98) * scale);
    EXPECT_EQ(tapped, "terms terms ");
}

TEST(Numbers, AreShort) {
    struct Case {
        int64_t number;
        int digits;
        const char* text;
    };
    for (const auto& [number, digits, text] : {Case{999, 0, "999"},
                                               {1000, 0, "1K"},
                                               {1234, 0, "2K"},
                                               {1234, 1, "1.3K"},
                                               {2'500'000, 1, "2.5M"},
                                               {999'999, 0, "1000K"},
                                               {999'999'999, 0, "1B"},
                                               {-1500, 0, "-1500"},
                                               {INT64_MAX, 0, "10ab"}})
        EXPECT_EQ(DataUtil::Numdispose(number, digits), text);
}

TEST_F(Widgets, TellTestersWhatHappens) {
    for (int i = 1; i <= 16; ++i) OnGUIDebug::Log(fmt::format("message {}", i));
    const std::string shown = Object::Find("KiwaCommonDebug/Lines")->Get<Text>()->text;
    EXPECT_TRUE(shown.starts_with("message 2\n") && shown.ends_with("message 16"));
    OnGUIDebug::ClearAll();
    EXPECT_FALSE(Object::Find("KiwaCommonDebug"));

    const Ref<DebugLoadingView> log = Object::Create("Log")->Add<DebugLoadingView>();
    const auto shows = [&](const char* text) {
        RunFor(0.6f);
        return log->Shown().find(text) != std::string::npos;
    };
    log->maxLines = 1;
    for (int i = 0; i < 6; ++i) DebugLoadingView::SetText(fmt::format("Line {}", i));
    EXPECT_TRUE(shows("Line 5") && !shows("Line 3"));
    log->PageLeft();
    log->PageLeft();
    EXPECT_TRUE(shows("Line 0"));
    log->PageRight();
    log->PageRight();
    DebugLoadingView::SetError("An ERROR");
    log->UpdateFilter("err");
    EXPECT_TRUE(shows("<color=#FF0000>An ERROR</color>"));
}

}  // namespace
