#include "engine/tour.h"

#include <filesystem>
#include <sstream>

#include "engine/camera.h"
#include "engine/canvas.h"
#include "engine/files.h"
#include "engine/levels.h"
#include "engine/log.h"
#include "engine/object.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/window.h"

namespace engine {

namespace {

constexpr float LongestWait = 60;

class Tour {
public:
    explicit Tour(std::string folder) : folder_(std::move(folder)) {}

    bool Play(const std::string& steps) {
        std::istringstream lines(steps);
        std::string line;
        for (int number = 1; std::getline(lines, line); ++number) {
            std::istringstream words(line);
            std::string verb;
            if (!(words >> verb) || verb[0] == '#') continue;
            if (Do(verb, words)) continue;
            Log::Error("the tour stops at line {}: {}", number, line);
            TakePicture("stuck");
            return false;
        }
        return true;
    }

private:
    static bool Until(const std::function<bool()>& holds, float atMost = LongestWait) {
        for (const double end = Time::ExactUnscaled() + atMost; Time::ExactUnscaled() < end;) {
            if (holds()) return true;
            if (!Engine::Frame()) return false;
        }
        return holds();
    }
    static Ref<Object> Touchable(const std::string& name) {
        const Ref<Object> element = Object::Find(name);
        if (!element) return nullptr;
        const Ref<Object> hit = Canvas::TopmostAt(Canvas::OnScreen(*element));
        return hit && hit->IsBelow(element.Get()) ? element : nullptr;
    }
    static void Finger(Touch::Phase phase, Vector2 place) {
        Touches::Pretend(phase, place, 0);
        Engine::Frame();
    }
    void TakePicture(const std::string& name) const {
        if (const std::shared_ptr<Texture> picture = Screen::Picture()) picture->SavePng(folder_ + "/" + name + ".png");
    }

    bool Do(const std::string& verb, std::istringstream& words) {
        std::string first;
        words >> first;
        if (verb == "wait") {
            if (first == "for" && words >> first) return Until([&] { return Touchable(first) != nullptr; });
            std::string state;
            if (first == "until" && words >> state >> first) return Until([&] { return !Object::Find(first) == (state == "gone"); });
            const double end = Time::ExactUnscaled() + std::stof(first);
            return Until([&] { return Time::ExactUnscaled() >= end; });
        }
        if (verb == "level") return Until([&] { return Levels::Name() == first; });
        if (verb == "picture") {
            TakePicture(first);
            return true;
        }
        if (verb == "back") {
            SDL_Event key{};
            key.key.keysym.sym = SDLK_ESCAPE;
            for (const Uint32 type : {SDL_KEYDOWN, SDL_KEYUP}) {
                key.type = type;
                Window::Pretend(key);
                Engine::Frame();
            }
            return true;
        }
        if (verb == "again") {
            Engine::Restart();
            return Engine::Frame();
        }
        if (verb != "tap" && verb != "drag") return false;
        Vector2 place(0);
        if (std::sscanf(first.c_str(), "%f,%f", &place.x, &place.y) == 2) place *= static_cast<float>(Screen::Height()) / Canvas::Height;
        else if (Until([&] { return Touchable(first) != nullptr; })) place = Canvas::OnScreen(*Touchable(first));
        else return false;
        Finger(Touch::Phase::Began, place);
        Vector2 way(0);
        if (verb == "drag" && !(words >> way.x >> way.y)) return false;
        for (int step = 0; verb == "drag" && step < 10; ++step) {
            place += way * 0.1f * static_cast<float>(Screen::Height()) / Canvas::Height;
            Finger(Touch::Phase::Moved, place);
        }
        Finger(Touch::Phase::Ended, place);
        return true;
    }

    std::string folder_;
};

}  // namespace

bool PlayTour(StartOptions options, const std::string& steps, const std::string& folder) {
    const auto text = Files::Read(steps);
    if (!text || !Files::MakeFolder(folder)) {
        Log::Error("there is no tour at {}, or no folder {}", steps, folder);
        return false;
    }
    options.show = StartOptions::Show::Offscreen;
    options.sound = false;
    options.clock = 1.f / 30;
    options.seed = 7;
    if (options.data.empty()) options.data = folder + "/data";
    std::error_code error;
    std::filesystem::remove_all(options.data, error);  // she plays for the first time
    Engine::Start(options);
    Engine::OnRestart([] { Levels::Load("Start"); });
    Levels::Load("Start");
    const bool whole = Tour(folder).Play(*text);
    Engine::Stop();
    return whole;
}

}  // namespace engine
