#include "engine/engine.h"

#include <chrono>
#include <random>
#include <thread>

#include "engine/animator.h"
#include "engine/canvas.h"
#include "engine/clipplayer.h"
#include "engine/drawing.h"
#include "engine/events.h"
#include "engine/files.h"
#include "engine/font.h"
#include "engine/gestures.h"
#include "engine/http.h"
#include "engine/levels.h"
#include "engine/log.h"
#include "engine/particles.h"
#include "engine/resources.h"
#include "engine/routines.h"
#include "engine/sound.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/tween.h"
#include "engine/window.h"
#include "engine/world.h"

namespace engine {

using Clock = std::chrono::steady_clock;

namespace {
StartOptions options;
Clock::time_point started, lastFrame;
int framesPerSecond = 30;
bool quitting = false, restarting = false, paused = false, focused = true, running = false;
std::function<void()> beginAgain;
std::vector<std::function<void()>> drops;
std::mt19937 chance;
}  // namespace

double Time::Real() { return fixed_ ? unscaled_ : std::chrono::duration<double>(Clock::now() - started).count(); }

void PerRunBase::AtEnd(std::function<void()> drop) { drops.push_back(std::move(drop)); }

void PerRunBase::DropAll() {
    while (!drops.empty()) {
        const auto drop = std::move(drops.back());
        drops.pop_back();
        drop();
    }
}

static std::string UserFolder() {
    const char* const home = std::getenv("XDG_DATA_HOME");
    if (home && *home) return std::string(home) + "/glamvine";
    const char* const user = std::getenv("HOME");
    return std::string(user ? user : ".") + "/.local/share/glamvine";
}

void Engine::BeginTime() {
    started = lastFrame = Clock::now();
    Time::now_ = Time::unscaled_ = 0;
    Time::delta_ = Time::unscaledDelta_ = 0;
    Time::scale_ = 1;
    Time::frame_ = 0;
    Time::fixed_ = options.clock.has_value();
}

void Engine::Start(const StartOptions& with) {
    options = with;
    if (options.data.empty()) options.data = UserFolder();
    quitting = restarting = paused = false;
    focused = running = true;
    framesPerSecond = 30;
    Window::Open();
    BeginTime();
    Random::Seed(options.seed ? options.seed : std::random_device()());
    Files::Open(options.assets + "/shipped", options.built + "/shipped", options.data);
    Resources::Open({options.assets + "/resources", options.built + "/resources"});
    Settings::Open();
    if (options.sound) Sounds::Open();
    Levels::Open(options.assets + "/scenes");
}

void Engine::Stop() {
    if (!running) return;
    World::TellQuit();
    World::Clear();
    Routines::Clear();
    Tween::Clear();
    PerRunBase::DropAll();
    Levels::Clear();
    Settings::Save();
    Files::Close();
    Http::Close();
    Resources::Close();
    Window::Close();
    Sounds::Close();
    running = false;
}

bool Engine::Frame() {
    // Time: the first frame after a level was loaded counts little, so that no animation is eaten by the load.
    const Clock::time_point now = Clock::now();
    const float real = options.clock.value_or(std::chrono::duration<float>(now - lastFrame).count());
    lastFrame = now;
    Time::unscaledDelta_ = std::min(real, std::max(0.1f, options.clock.value_or(0)));
    Time::delta_ = Time::unscaledDelta_ * Time::scale_;
    Time::unscaled_ += Time::unscaledDelta_;
    Time::now_ += Time::delta_;
    ++Time::frame_;

    Levels::Change();
    Window::Collect();
    Http::Step();
    Touches::Read();
    Events::Step();
    Gestures::Step();
    World::StartHooks();
    World::UpdateHooks();
    Tween::Step();  // before routines: who waits as long as a tween or clip runs finds its end
    ClipPlayer::Step();
    Routines::StepFrame();
    World::StartHooks();  // of those who came since the first ones: nobody is seen before
    Animator::Step();
    World::LateUpdateHooks();
    Canvas::LayOut();
    Particles::Step();
    GlyphPictures::Trim();
    Drawing::Frame();
    Window::Present();
    Sounds::Step();
    Routines::StepEndOfFrame();
    World::Bury();
    Settings::Save();

    if (restarting) {
        Stop();
        Start(StartOptions(options));
        if (beginAgain) beginAgain();
    }
    if (!options.clock && options.show == StartOptions::Show::Window)
        std::this_thread::sleep_until(now + std::chrono::microseconds(1000000 / framesPerSecond));
    return !quitting;
}

void Engine::Quit() { quitting = true; }
void Engine::Restart() { restarting = true; }
void Engine::OnRestart(std::function<void()> begin) { beginAgain = std::move(begin); }
const StartOptions& Engine::Options() { return options; }
void Engine::SetTargetFrameRate(int rate) { framesPerSecond = std::clamp(rate, 1, 240); }

void Engine::SetPaused(bool now) {
    if (now == paused) return;
    paused = now;
    if (now) Sounds::SetPaused(true);
    SetFocused(!now);  // some phones only say so when it is back
    World::TellPaused(now);
    if (!now) Sounds::SetPaused(false);  // what waits for her by then is not heard
    Settings::Save();
}

void Engine::SetFocused(bool now) {
    if (now == focused) return;
    focused = now;
    World::TellFocused(now);
}

void Random::Seed(uint32_t seed) { chance.seed(seed); }

int Random::Int(int from, int below) {
    if (below <= from) return from;
    const uint64_t span = static_cast<uint64_t>(static_cast<int64_t>(below) - from);
    return from + static_cast<int>(chance() * span >> 32);
}

float Random::Float(float from, float to) { return from + (to - from) * static_cast<float>(static_cast<double>(chance()) / 4294967295.0); }

}  // namespace engine
