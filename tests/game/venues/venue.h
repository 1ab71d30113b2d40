// A game that has begun, for a player who may go everywhere.
#pragma once

#include "engine/levels.h"
#include "game/hub/hub_scene.h"
#include "harness.h"
#include "kernel/context/context_root.h"

class VenueTest : public GameTest {
protected:
    explicit VenueTest(int width = 1366) {
        if (width != options.width) {
            options.width = width;
            Start();
        }
        engine::Levels::Load("Start");
        EXPECT_TRUE(RunUntil([] { return game::GameMainController::Instance() && engine::Levels::Name() == "CoverPage"; }));
        Record().SetGuideIndex(6);
        Record().SetData("GameAgeGateAgeKey", 9);  // else the title page asks
    }
    static game::GameRecordStateModel& Record() {
        using namespace framework;
        return *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext()->Get<game::GameRecordStateModel>();
    }
    void Enter(game::GameSceneID scene) {
        game::GameMainController::EnterScene(scene);
        ASSERT_TRUE(Arrived(scene));
    }
    bool Arrived(game::GameSceneID scene) {
        return RunUntil([&] {
            return engine::Levels::Name() == game::GameData::GetSceneName(scene) && game::GameMainController::Instance()->SceneTranstionFinished();
        });
    }
    // As a player does it: by the venue's button around her.
    void EnterByHub(const std::string& venue, game::GameSceneID scene) {
        Enter(game::GameSceneID::MainScene);
        RunFor(1);
        engine::Object::FindAny<game::GameMainSceneManager>()->SelectCharacter();
        TapWhenReady(venue + "/title_bg");
        ASSERT_TRUE(Arrived(scene));
    }
    // Waits until it is there to be touched, and stands still: on a card that springs up it would slip away from below the finger.
    void TapWhenReady(std::string_view name) {
        engine::Vector2 before{0};
        ASSERT_TRUE(RunUntil([&] {
            const auto element = engine::Object::Find(name);
            if (!element) return false;
            const engine::Vector2 place = engine::Canvas::OnScreen(*element), moved = place - std::exchange(before, place);
            const auto hit = engine::Canvas::TopmostAt(place);
            return hit && hit->IsBelow(element.Get()) && glm::length(moved) < 1;
        })) << name;
        Tap(name);
    }
};
