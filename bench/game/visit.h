// A venue as a player finds it, with what each of its frames costs the processor. Frames draw nothing here, but fetch all that
// drawing them would need.
#pragma once

#include <ctime>

#include "engine/canvas.h"
#include "engine/image.h"
#include "engine/levels.h"
#include "engine/mesh.h"
#include "engine/renderer.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "game/core/game_data.h"
#include "game/core/scene_ids.h"
#include "game/kit/main_controller.h"
#include "run.h"

using namespace game;

class Visit {
public:
    explicit Visit(GameSceneID scene = GameSceneID::Dress) {
        Log::OnlyProblems(true);
        setenv("ALSOFT_DRIVERS", "null", 0);  // sounds are read, but nobody hears them
        StartOptions options = Options(StartOptions::Show::Offscreen);
        options.sound = true;
        options.width = 64;  // now and then the engine draws a frame in software, which says nothing about a phone
        options.height = 36;
        Engine::Start(options);
        Levels::Load("Start");
        while (!GameMainController::Instance() || Levels::Name() != "CoverPage") Engine::Frame();
        Frames(30);
        GameMainController::EnterScene(scene);
        while (Levels::Name() != GameData::GetSceneName(scene)) opening = Frame();
        while (!GameMainController::Instance()->SceneTranstionFinished()) opening += Frame();
        Frames(60);
    }
    ~Visit() { Engine::Stop(); }

    // In seconds of the processor.
    static double Frame() {
        const double from = Now();
        Engine::Frame();
        for (const Ref<Image>& image : Object::FindAll<Image>())
            if (image->sprite && image->sprite->texture && Seen(*image->object)) image->sprite->texture->Handle();
        for (const Ref<MeshRenderer>& renderer : Object::FindAll<MeshRenderer>()) {
            if (renderer->mesh) renderer->mesh->Array();
            for (const auto& material : renderer->materials)
                if (const auto texture = material ? material->GetTexture() : nullptr) texture->Handle();
        }
        return Now() - from;
    }
    // The slowest of them. Those that the engine draws in software do not count.
    static double Frames(int count) {
        double slowest = 0;
        while (count-- > 0) {
            const double frame = Frame();
            if (Time::Frame() % 30) slowest = std::max(slowest, frame);
        }
        return slowest;
    }
    // A quick finger: it stays for two frames.
    static double Tap(const Object& button) {
        const Vector2 place = Canvas::OnScreen(button);
        Touches::Pretend(Touch::Phase::Began, place, 0);
        const double slowest = Frames(2);
        Touches::Pretend(Touch::Phase::Ended, place, 0);
        return std::max(slowest, Frames(20));
    }

    double opening = 0;

private:
    static double Now() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
    }
    static bool Seen(const Object& picture) {
        if (!Canvas::Above(picture)) return false;  // a button that waits for the next list
        const Ref<Object> window = Object::Find("Shelf/Window");
        return !window || !picture.IsBelow(window.Get()) || std::abs(picture.WorldPosition().y - window->WorldPosition().y) < 5;
    }
};
