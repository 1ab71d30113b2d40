#include "engine/touch.h"

#include <SDL.h>

#include <algorithm>
#include <vector>

#include "engine/camera.h"
#include "engine/engine.h"
#include "engine/time.h"
#include "engine/window.h"

namespace engine {

namespace {

constexpr int64_t MouseId = -1;

struct Raw {
    enum Kind { Down, Move, Up, Cancel } kind;
    int64_t id;
    Vector2 position;
};

struct Fingers {
    std::vector<Touch> touches;
    std::vector<int64_t> ids;  // the system's, beside the touches
    std::vector<Raw> waiting;
    Vector2 pointer{0}, wheel{0};
    bool hasMouse = false, multiTouch = true;

    void Take(const SDL_Event& event);
    void Step();
    bool Apply(const Raw& raw);
    int FreeNumber() const;
};
PerRun<Fingers> fingers;

struct Board {
    std::vector<int> held, pressed, released;
    std::string typed;
};
PerRun<Board> board;

void Fingers::Take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            const SDL_TouchFingerEvent& finger = event.tfinger;
            const Raw::Kind kind = event.type == SDL_FINGERDOWN ? Raw::Down : event.type == SDL_FINGERUP ? Raw::Up : Raw::Move;
            const Vector2 at(finger.x * static_cast<float>(Screen::Width()), (1 - finger.y) * static_cast<float>(Screen::Height()));
            waiting.push_back({kind, finger.fingerId, at});
            break;
        }
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            hasMouse = true;
            waiting.push_back(
                {event.type == SDL_MOUSEBUTTONDOWN ? Raw::Down : Raw::Up, MouseId, Window::ToScreen(Vector2(event.button.x, event.button.y))});
            break;
        case SDL_MOUSEMOTION:
            hasMouse = true;
            pointer = Window::ToScreen(Vector2(event.motion.x, event.motion.y));
            waiting.push_back({Raw::Move, MouseId, pointer});
            break;
        case SDL_MOUSEWHEEL: wheel += Vector2(event.wheel.preciseX, event.wheel.preciseY); break;
        case SDL_APP_WILLENTERBACKGROUND:
            waiting.clear();
            for (size_t i = 0; i < touches.size(); ++i) waiting.push_back({Raw::Cancel, ids[i], touches[i].position});
            break;
        default: break;
    }
}

int Fingers::FreeNumber() const {
    int number = 0;
    while (std::ranges::any_of(touches, [&](const Touch& touch) { return touch.finger == number; })) ++number;
    return number;
}

// False if it has to wait for the next frame.
bool Fingers::Apply(const Raw& raw) {
    const auto found = std::ranges::find(ids, raw.id);
    if (found == ids.end()) {
        if (raw.kind != Raw::Down || (!multiTouch && Touches::Count() > 0)) return true;
        touches.push_back({FreeNumber(), Touch::Phase::Began, raw.position, {0, 0}, raw.position, Time::Real(), raw.id == MouseId});
        ids.push_back(raw.id);
        pointer = raw.position;
        return true;
    }
    Touch& touch = touches[static_cast<size_t>(found - ids.begin())];
    if (touch.phase == Touch::Phase::Began || touch.Over()) return false;
    touch.delta += raw.position - touch.position;
    touch.position = pointer = raw.position;
    if (raw.kind == Raw::Up) touch.phase = Touch::Phase::Ended;
    else if (raw.kind == Raw::Cancel) touch.phase = Touch::Phase::Cancelled;
    else if (touch.delta != Vector2(0)) touch.phase = Touch::Phase::Moved;
    return true;
}

void Fingers::Step() {
    for (size_t i = touches.size(); i-- > 0;) {
        if (touches[i].Over()) {
            touches.erase(touches.begin() + static_cast<ptrdiff_t>(i));
            ids.erase(ids.begin() + static_cast<ptrdiff_t>(i));
        } else {
            touches[i].phase = Touch::Phase::Still;
            touches[i].delta = {0, 0};
        }
    }
    std::vector<int64_t> late;  // whose later news wait as well
    std::erase_if(waiting, [&](const Raw& raw) {
        if (std::ranges::find(late, raw.id) == late.end() && Apply(raw)) return true;
        late.push_back(raw.id);
        return false;
    });
}

int CodeOf(SDL_Keycode key) {
    switch (key) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return Keys::Back;
        case SDLK_KP_ENTER: return Keys::Enter;
        case SDLK_LEFT: return Keys::Left;
        case SDLK_RIGHT: return Keys::Right;
        case SDLK_UP: return Keys::Up;
        case SDLK_DOWN: return Keys::Down;
        case SDLK_HOME: return Keys::Home;
        case SDLK_END: return Keys::End;
        default: return key >= 'a' && key <= 'z' ? key - 32 : key < 128 ? key : 0;
    }
}

bool Has(const std::vector<int>& codes, int code) { return std::ranges::find(codes, code) != codes.end(); }

}  // namespace

std::span<const Touch> Touches::Now() { return fingers->touches; }

int Touches::Count() {
    return static_cast<int>(std::ranges::count_if(fingers->touches, [](const Touch& touch) { return !touch.Over(); }));
}

Vector2 Touches::Pointer() { return fingers->pointer; }
bool Touches::HasMouse() { return fingers->hasMouse; }
Vector2 Touches::Wheel() { return fingers->wheel; }
bool Touches::MultiTouch() { return fingers->multiTouch; }
void Touches::SetMultiTouch(bool on) { fingers->multiTouch = on; }

void Touches::Pretend(Touch::Phase phase, Vector2 position, int finger) {
    SDL_Event event{};
    event.type = phase == Touch::Phase::Began ? SDL_FINGERDOWN : phase == Touch::Phase::Ended ? SDL_FINGERUP : SDL_FINGERMOTION;
    event.tfinger.fingerId = 1000 + finger;
    event.tfinger.x = position.x / static_cast<float>(Screen::Width());
    event.tfinger.y = 1 - position.y / static_cast<float>(Screen::Height());
    Window::Pretend(event);
}

void Touches::Read() {
    fingers->wheel = {0, 0};
    for (const SDL_Event& event : Window::Events()) fingers->Take(event);
    fingers->Step();
    Keys::Read();
}

void Keys::Read() {
    board->pressed.clear();
    board->released.clear();
    board->typed.clear();
    for (const SDL_Event& event : Window::Events()) {
        if (event.type == SDL_TEXTINPUT) board->typed += event.text.text;
        if (event.type != SDL_KEYDOWN && event.type != SDL_KEYUP) continue;
        const int code = CodeOf(event.key.keysym.sym);
        if (!code) continue;
        std::erase(board->held, code);
        if (event.type == SDL_KEYDOWN) board->held.push_back(code);
        (event.type == SDL_KEYDOWN ? board->pressed : board->released).push_back(code);
    }
}

bool Keys::Pressed(int code) { return Has(board->pressed, code); }
bool Keys::Released(int code) { return Has(board->released, code); }
bool Keys::Held(int code) { return Has(board->held, code); }
std::string_view Keys::Typed() { return board->typed; }

void Keys::ExpectText(bool on) {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    if (on) SDL_StartTextInput();
    else SDL_StopTextInput();
}

}  // namespace engine
