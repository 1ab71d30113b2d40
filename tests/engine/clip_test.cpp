// Clips, those who play them, and state machines.
#include <filesystem>
#include <fstream>

#include "engine/animator.h"
#include "engine/canvas.h"
#include "engine/clipplayer.h"
#include "engine/image.h"
#include "engine/resources.h"
#include "engine/template.h"
#include "engine/time.h"
#include "harness.h"

using namespace engine;

namespace {

std::vector<std::string> told;

class Listener : public Component {
public:
    static void Describe(auto& type) { METHODS(type, OnBegin, OnEnd, Say, Again, Leave); }
    void OnBegin() { told.push_back("begin"); }
    void OnEnd() { told.push_back("end"); }
    void Say(std::string word) { told.push_back(word); }
    void Again() {
        if (told.size() < 3) told.push_back("again"), object->Get<ClipPlayer>()->Play();
    }
    void Leave() { object->Destroy(); }
};
const Registered<Listener> listener;

class Lamp : public Component, public Tinted {
public:
    Color color;
    float level = 1;
    Color Tint() const override { return color; }
    void SetTint(Color to) override { color = to; }
    float Filled() const override { return level; }
    void SetFilled(float to) override { level = to; }
};
const Registered<Lamp> lamp;

class Noting : public StateHook {
public:
    void OnEnter(Animator&, std::string_view state) override { told.push_back("into " + std::string(state)); }
    void OnUpdate(Animator& animator, std::string_view) override { lastTime = animator.NormalizedTime(); }
    void OnExit(Animator&, std::string_view state) override { told.push_back("out of " + std::string(state)); }
    static inline float lastTime = 0;
};
const StateHook::Known<Noting> noting;

class ClipTest : public GameTest {
protected:
    ClipTest() {
        told.clear();
        options.assets = folder + "/assets";
    }
    void Give(const std::string& path, std::string_view text) {
        const std::filesystem::path file = options.assets + "/resources/" + path;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }
};

TEST_F(ClipTest, MoveWhatTheyName) {
    Give("UI/pop.clip.json", R"({
        "length": 1,
        "parts": {
            ".": {"scale": [[0, 0], [0.5, 2], [1, 1]]},
            "Star": {"position.y": [[0, 10], [1, 30, "inQuad"]], "color": [[0, "red"], [1, "blue"]], "fill": [[0, 0], [1, 1]]},
            "Star/Glow": {"alpha": [[0, 1], [1, 0]], "active": [[0, false], [0.5, true]], "rotation.z": [[0, 0], [1, 720]]},
            "Nowhere": {"scale": [[0, 5]]}
        },
        "events": [[0, "OnBegin"], [0.5, "Say", "half"], [1, "OnEnd"]]
    })");
    Start();
    const auto top = Load(R"({"objects": [{"name": "Top", "Listener": {}, "ClipPlayer": {"clips": ["UI/pop"]}, "children": [
        {"name": "Star", "position": [5, 0, 0], "Lamp": {}, "children": [{"name": "Glow", "Lamp": {}}]}]}]})");
    const auto star = top->Child("Star"), glow = star->Child("Glow");
    const auto player = top->Get<ClipPlayer>();
    EXPECT_EQ(top->Scale().x, 0);  // at once, before anybody draws it
    EXPECT_FALSE(glow->ActiveSelf());
    EXPECT_TRUE(player->IsPlaying("pop"));
    Frames(15);
    EXPECT_NEAR(top->Scale().x, 2, 1e-4f);
    EXPECT_NEAR(star->Position().y, 15, 1e-3f);
    EXPECT_EQ(star->Position().x, 5);
    EXPECT_NEAR(star->Get<Lamp>()->color.b, 0.5f, 1e-4f);
    EXPECT_NEAR(star->Get<Lamp>()->level, 0.5f, 1e-4f);
    EXPECT_TRUE(glow->ActiveSelf());
    EXPECT_NEAR(glow->Get<Lamp>()->color.a, 0.5f, 1e-4f);
    Frames(15);
    EXPECT_EQ(top->Scale().x, 1);
    EXPECT_EQ(star->Position().y, 30);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_EQ(told, (std::vector<std::string>{"begin", "half", "end"}));
    top->SetScale(7);
    Frames(5);
    EXPECT_EQ(top->Scale().x, 7);

    player->SetSpeed(0);
    player->Play();
    Frames(50);
    EXPECT_EQ(top->Scale().x, 0);
    player->SetSpeed(2);
    Frames(15);
    EXPECT_FALSE(player->IsPlaying());
    EXPECT_EQ(told.size(), 6u);
    top->SetActive(false);
    top->SetActive(true);
    EXPECT_TRUE(player->IsPlaying());
    EXPECT_FALSE(player->Play("push"));
    ExpectLogged("\"Top\" has no clip \"push\"");
}

TEST_F(ClipTest, ChangeInterfaceElements) {
    Give("blink.clip.json", R"({"length": 1, "parts": {
        "Eye": {"sprite": [[0, "open"], [0.5, "shut"]], "at.x": [[0, 0], [1, 30]], "size": [[0, [10, 10]], [1, [30, 50]]], "alpha": [[0, 1], [1, 0.5]]},
        ".": {"alpha": [[0, 0], [1, 1]]}}})");
    for (const char* name : {"open", "shut"}) Texture(4, 4).SavePng(options.assets + "/resources/" + name + ".png");
    Start();
    const auto top = Load(R"({"objects": [{"size": [200, 100], "CanvasGroup": {}, "ClipPlayer": {"clips": ["blink"]}, "children": [
        {"name": "Eye", "at": [0, 7], "Image": {}}]}]})");
    const auto eye = top->Child("Eye");
    EXPECT_EQ(eye->Get<Image>()->sprite, Sprite::Load("open"));
    EXPECT_EQ(top->Get<CanvasGroup>()->alpha, 0);
    eye->Get<Image>()->sprite = nullptr;  // a clip only changes the picture at its keys
    Frames(10);
    EXPECT_FALSE(eye->Get<Image>()->sprite);
    Frames(20);
    EXPECT_EQ(eye->Get<Image>()->sprite, Sprite::Load("shut"));
    EXPECT_EQ(eye->AnchoredPosition(), Vector2(30, 7));
    EXPECT_EQ(eye->Size(), Vector2(30, 50));
    EXPECT_EQ(eye->Get<Image>()->color.a, 0.5f);
    EXPECT_EQ(top->Get<CanvasGroup>()->alpha, 1);
}

TEST_F(ClipTest, MayBePlayedAnewByWhomTheyTell) {
    Give("again.clip.json", R"({"length": 0.1, "parts": {}, "events": [[0.1, "Again"]]})");
    Give("leave.clip.json", R"({"loop": true, "events": [[0, "OnBegin"], [0.1, "Leave"], [0.1, "OnEnd"]]})");
    Start();
    const auto top = Load(R"({"objects": [{"name": "Top", "Listener": {}, "ClipPlayer": {"clips": ["again", "leave"]}}]})");
    Frames(20);
    EXPECT_EQ(told, (std::vector<std::string>{"again", "again", "again"}));
    top->Get<ClipPlayer>()->Play("leave");
    Frames(10);
    EXPECT_EQ(told.size(), 4u);
    EXPECT_FALSE(top);
}

TEST_F(ClipTest, BrokenOnesTellWhere) {
    struct Case {
        const char *name, *text, *line;
    };
    const Case cases[] = {
        {"a", "{\"parts\": {\"A\":\n{\"scale\": [[1, 0], [1, 0]]}}}", "a.clip.json:2: the times of keys must rise"},
        {"b", "{\"parts\": {\"A\": {\"colour\": []}}}", "b.clip.json:1: a clip cannot change \"colour\""},
        {"c", "{\"parts\": {\"A\": {\"at.z\": [[0, 1]]}}}", "c.clip.json:1: a clip cannot change \"at.z\""},
        {"d", "{\"parts\": {\"A\": {\"scale\": [[0, 1, \"outSlow\"]]}}}", "d.clip.json:1: \"outSlow\" is no Ease"},
        {"e", "{\"parts\": {\"A\": {\"scale\": []}}}", "e.clip.json:1: \"scale\" has no keys"},
        {"f", "{\"events\": [[-1, \"X\"]]}", "f.clip.json:1: a time is"},
    };
    for (const Case& one : cases) Give(std::string(one.name) + ".clip.json", one.text);
    Start();
    for (const Case& one : cases) {
        EXPECT_FALSE(Clips::Load(one.name));
        ExpectLogged(one.line);
    }
}

constexpr const char* machine = R"({
    "clips": ["one", "two", "three"],
    "parameters": {"Blend": 0.0, "Pose": 0, "Win": false, "Wave": "trigger"},
    "start": "Idle",
    "states": {
        "Idle": {"clip": "one", "loop": true, "hooks": ["Noting"]},
        "Blend Tree": {"blend": "Blend", "clips": ["one", "two", "three"], "next": "Idle"},
        "Hold": {"clip": "two", "speed": 2},
        "Empty": {},
        "Win": {"clip": "three", "hooks": ["Noting"]}
    },
    "transitions": [
        {"to": "Win", "when": {"Win": true}, "fade": 0.2},
        {"from": "Win", "to": "Idle", "atEnd": true, "when": {"Win": false}},
        {"from": "Idle", "to": "Hold", "when": {"Wave": true}},
        {"from": "Idle", "to": "Hold", "when": {"Pose": "> 2"}}
    ]
})";

class AnimatorTest : public ClipTest {
protected:
    AnimatorTest() {
        Give("one.clip.json", R"({"length": 1, "parts": {"Bone": {"position.x": [[0, 0], [1, 1]]}}})");
        Give("two.clip.json", R"({"length": 1, "parts": {"Bone": {"position.x": [[0, 10], [1, 20]]}}, "events": [[1, "OnEnd"]]})");
        Give("three.clip.json", R"({"length": 0.5, "parts": {"Bone": {"position.x": [[0, 30]]}, "Tail": {"scale": [[0, 4]]}}})");
        Give("Machine.controller.json", machine);
        Start();
        top = Load(R"({"objects": [{"name": "Top", "Listener": {}, "Animator": {"controller": "Machine"}, "children": [
            {"name": "Body", "children": [{"name": "Bone", "position": [-1, 2, 3]}, {"name": "Tail"}]}]}]})");
        animator = top->Get<Animator>();
        bone = top->FindBelow("Bone");
        tail = top->FindBelow("Tail");
    }
    Ref<Object> top, bone, tail;
    Ref<Animator> animator;
};

// Looks every frame, as the code does that starts a voice with a state.
class Watcher : public Component {
public:
    void OnUpdate() override {
        const auto animator = object->Get<Animator>();
        if (animator->IsIn("Base Layer.Hold")) seen.push_back(animator->NormalizedTime());
    }
    std::vector<float> seen;
};

Routine PlayLater(Ref<Animator> animator) {
    co_await NextFrame{};
    animator->Play("Hold");
    EXPECT_TRUE(animator->IsIn("Hold"));
}

TEST_F(AnimatorTest, ShowsANewStateOnceAtItsStart) {
    Watcher* const watcher = top->Add<Watcher>();
    for (const bool played : {true, false}) {
        watcher->seen.clear();
        if (played) Routines::Start(PlayLater(animator));
        else animator->SetTrigger("Wave");
        Frames(5);
        ASSERT_GE(watcher->seen.size(), 3u) << played;
        EXPECT_EQ(watcher->seen[0], 0) << played;
        EXPECT_NEAR(watcher->seen[1], 2 / 30.f, 1e-5f) << played;
        animator->Play("Idle");
        Frames();
    }
    EXPECT_FALSE(animator->GetBool("Wave"));
}

TEST_F(AnimatorTest, TellsExactlyWhereItIs) {
    EXPECT_EQ(animator->State(), "Idle");
    EXPECT_EQ(bone->Position(), Vector3(-1, 2, 3));
    Frames(45);
    EXPECT_NEAR(animator->NormalizedTime(), 1.5f, 1e-4f);
    EXPECT_NEAR(bone->Position().x, 0.5f, 1e-4f);
    EXPECT_EQ(bone->Position().z, 3);

    animator->Play("Idle");
    animator->Play("Hold");  // the later one counts
    EXPECT_EQ(animator->Length(), 0.5f);
    EXPECT_EQ(animator->ClipNames(), std::vector<std::string>{"two"});
    told.clear();
    Frames(15);
    EXPECT_EQ(animator->NormalizedTime(), 1);
    EXPECT_EQ(told, (std::vector<std::string>{"out of Idle", "end"}));
    Frames(30);
    EXPECT_GT(animator->NormalizedTime(), 1);
    EXPECT_EQ(bone->Position().x, 20);
    EXPECT_EQ(told.size(), 2u);

    animator->Play("Dance");
    ExpectLogged("Machine has no state \"Dance\"");
    EXPECT_TRUE(animator->IsIn("Hold"));
    animator->Play("Empty");
    Frames();
    EXPECT_EQ(bone->Position(), Vector3(-1, 2, 3));
    EXPECT_TRUE(animator->ClipNames().empty());
}

TEST_F(AnimatorTest, BlendsByANumberAndReturns) {
    animator->SetFloat("Blend", 1.25f);
    animator->Play("Blend Tree");
    Frames();
    EXPECT_NEAR(bone->Position().x, 10 * 0.75f + 30 * 0.25f, 0.3f);
    EXPECT_NEAR(tail->Scale().x, 1 + 3 * 0.25f, 1e-4f);
    EXPECT_NEAR(animator->Length(), 0.875f, 1e-5f);
    animator->SetFloat("Blend", -1);
    Frames();
    EXPECT_LT(bone->Position().x, 1);
    EXPECT_EQ(tail->Scale().x, 1);
    animator->SetFloat("Blend", 99);
    Frames();
    EXPECT_EQ(bone->Position().x, 30);
    EXPECT_TRUE(RunUntil([&] { return animator->IsIn("Idle"); }, 1));
}

TEST_F(AnimatorTest, FadesWhileTheNewStateIsAlreadyTold) {
    Frames();
    animator->SetBool("Win", true);
    Frames();
    EXPECT_TRUE(animator->IsIn("Win"));
    EXPECT_FALSE(animator->InTransition());  // who looks for a state at its start finds it at rest
    EXPECT_LT(bone->Position().x, 1);
    Frames(3);
    EXPECT_TRUE(animator->InTransition());
    EXPECT_NEAR(bone->Position().x, 15, 1);
    Frames(3);
    EXPECT_FALSE(animator->InTransition());
    EXPECT_EQ(bone->Position().x, 30);
    EXPECT_EQ(told, (std::vector<std::string>{"into Idle", "out of Idle", "into Win"}));
    Frames(30);
    EXPECT_TRUE(animator->IsIn("Win"));  // holds until it may go
    EXPECT_GT(Noting::lastTime, 1);
    animator->SetBool("Win", false);
    Frames();
    EXPECT_TRUE(animator->IsIn("Idle"));

    // A fade that is cut short does not jump.
    animator->Play("Win", 0, 0.5f);
    Frames(8);
    const float reached = bone->Position().x;
    animator->Play("Hold", 0, 0.5f);
    Frames();
    EXPECT_NEAR(bone->Position().x, reached, 0.2f);
}

TEST_F(AnimatorTest, ChangesItsControllerAndItsBody) {
    Frames(10);
    animator->SetEnabled(false);
    const float frozen = bone->Position().x;
    Frames(10);
    EXPECT_EQ(bone->Position().x, frozen);
    animator->SetEnabled(true);
    Frames();
    EXPECT_NEAR(bone->Position().x, frozen + 1 / 30.f, 1e-4f);

    // A new body with a bone of the same name takes over where the old one was.
    top->Child("Body")->Destroy();
    Frames();
    const auto body = Object::Create("Body", top.Get()), other = Object::Create("Bone", body.Get());
    animator->Rebind();
    const float time = animator->NormalizedTime();
    Frames();
    EXPECT_GT(animator->NormalizedTime(), time);
    EXPECT_NEAR(other->Position().x, animator->NormalizedTime(), 1e-4f);

    animator->SetController(nullptr);
    EXPECT_EQ(other->Position(), Vector3(0));
    EXPECT_EQ(animator->State(), "");
    animator->Play("Idle");
    animator->SetBool("Win", true);
    Frames();
    animator->SetController(Controller::Load("Machine"));
    EXPECT_TRUE(animator->IsIn("Idle"));
    Frames(2);
    EXPECT_TRUE(animator->IsIn("Idle"));
}

TEST_F(AnimatorTest, ControllersTellWhatTheyMiss) {
    Give("Poor.controller.json", R"({"clips": ["one", "four"], "start": "Go",
        "states": {"Idle": {"clip": "ten"},
                   "Wait": {"clip": "one", "next": "Nowhere", "blend": "Mood"}},
        "transitions": [{"to": "Wait", "when": {"Mood": 1}}]})");
    Give("Bad.controller.json", R"({"states": {"Idle": {"clip": "one", "speeed": 1}}})");
    Start();
    const auto poor = Controller::Load("Poor");
    ASSERT_TRUE(poor);
    for (const char* line : {"Poor.controller.json:1: no clips \"four\"", "Poor.controller.json:2: no clip \"ten\"",
                             "Poor.controller.json:3: no state \"Nowhere\"", "Poor.controller.json:3: no parameter \"Mood\"",
                             "Poor.controller.json:4: no parameter \"Mood\"", "Poor.controller.json:1: no state \"Go\""})
        ExpectLogged(line);
    EXPECT_FALSE(Controller::Load("Bad"));
    ExpectLogged("a state has no \"speeed\"");
}

class Dancers : public GameTest {};

// The real ones: in every state of every controller they stand, jump or bow in one piece.
TEST_F(Dancers, FollowTheirControllers) {
    const auto body = Template::Load("basic/player");
    ASSERT_TRUE(body);
    for (const std::string& path : Resources::List("Controllers", ".controller.json")) {
        const Ref<Object> dancer = body->Make();
        Animator* const animator = dancer->Add<Animator>();
        animator->SetController(Controller::Load(path));
        ASSERT_TRUE(animator->GetController()) << path;
        const Ref<Object> head = dancer->FindBelow("Bip001 Head"), hand = dancer->FindBelow("Bip001 L Hand");
        for (const Controller::State& state : animator->GetController()->states) {
            if (state.clips.empty() || state.clips.front()->Parts().size() < 40) continue;  // of a prop
            for (int part = 0; part <= 10; ++part) {
                animator->Play(state.name, static_cast<float>(part) / 10.f, 0);
                Frames();
                const std::string where = path + " " + state.name + " at " + std::to_string(part);
                EXPECT_GT(head->WorldPosition().y, 0.3f) << where;
                EXPECT_LT(head->WorldPosition().y, 3) << where;
                EXPECT_LT(glm::length(hand->WorldPosition() - head->WorldPosition()), 0.9f) << where;
            }
        }
        dancer->Destroy();
    }
}

}  // namespace
