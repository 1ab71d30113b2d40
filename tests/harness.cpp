/*
 * Runs the engine frame by frame inside a test and judges what it logged. The constructor makes a
 * temporary folder, catches the log and starts the engine; the destructor stops it and turns each
 * warning or error that ExpectLogged has not marked into a failure. Game time moves only when a
 * test steps it through Frames or RunUntil, or through helpers built on them. Pretended touches
 * each last a frame, and fingers_ keeps where each finger is, so Press comes before Move and
 * Release.
 */
#include "harness.h"

#include <filesystem>

#include "engine/camera.h"
#include "engine/canvas.h"
#include "engine/files.h"
#include "engine/resources.h"
#include "engine/sound.h"
#include "engine/template.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/window.h"
#include "engine/world.h"

using namespace engine;

GameTest::GameTest() {
    char name[] = "/tmp/glamvine-test-XXXXXX";
    // mkdtemp writes the chosen name over the X's, so it needs an array that can be changed.
    folder = mkdtemp(name);
    options.data = folder;
    options.show = StartOptions::Show::Nothing;
    options.sound = false;
    options.clock = 1.f / 30;
    options.seed = 1;
    Log::OnlyProblems(false);  // an earlier test's application may have asked for it
    // Caught before Start, so that what the engine says while starting is judged too.
    former_ = Log::Redirect([this](Log::Kind kind, std::string_view line) {
        lines_.emplace_back(line);
        if (kind != Log::Kind::Info) problems_.push_back({kind, std::string(line)});
    });
    Start();
}

GameTest::~GameTest() {
    // Stops first, because problems logged while stopping count as well. Then the former taker
    // returns, since the one of this test points into it.
    Engine::Stop();
    Log::Redirect(former_);
    for (const Line& problem : problems_)
        if (!problem.expected) ADD_FAILURE() << "logged: " << problem.text;
    // With an error code a failed removal does not throw out of the destructor.
    std::error_code error;
    std::filesystem::remove_all(folder, error);
}

// Also restarts: the folder and the lines logged so far are kept, so a test can see what outlasts
// a run.
void GameTest::Start() {
    Engine::Stop();
    Engine::Start(options);
    Resources::Add(folder + "/resources", "");
}

void GameTest::Ship(const std::string& path, std::string_view text) const {
    const std::filesystem::path file = folder + "/resources/" + path;
    std::filesystem::create_directories(file.parent_path());
    ASSERT_TRUE(Files::Write(file, text));
}

Ref<Object> GameTest::Load(std::string_view level) {
    const auto tops = SceneReader::Read("test", level, false);
    World::JoinAll(tops);
    return tops.empty() ? nullptr : Ref<Object>(tops.front());
}

void GameTest::Frames(int count) {
    while (count-- > 0) Engine::Frame();
}

// The small amount taken off keeps rounding from adding a frame: 1 second is 30 frames even if the
// division gives 30.000002. Parts of a frame round up, so 0.05 seconds are 2.
void GameTest::RunFor(float seconds) { Frames(static_cast<int>(std::ceil(seconds / *options.clock - 1e-3f))); }

// Asks before the first frame, so what holds already costs no time. It records no failure itself;
// the caller must check the result.
bool GameTest::RunUntil(const std::function<bool()>& holds, float atMost) {
    for (float passed = 0; passed <= atMost; passed += *options.clock) {
        if (holds()) return true;
        Engine::Frame();
    }
    return holds();
}

void GameTest::PressBack() {
    SDL_Event key{};
    key.key.keysym.sym = SDLK_AC_BACK;
    for (const Uint32 type : {SDL_KEYDOWN, SDL_KEYUP}) {
        key.type = type;
        Window::Pretend(key);
        Frames();
    }
}

void GameTest::Tell(uint32_t type, uint8_t ofWindow) {
    SDL_Event event{};
    event.type = type;
    event.window.event = ofWindow;
    Window::Pretend(event);
}

Vector2 GameTest::PlaceOf(std::string_view name) {
    // Lays out first, so that elements made or moved since the last frame are found where they
    // belong.
    Canvas::LayOut();
    const Ref<Object> element = Object::Find(name);
    if (element) return Canvas::OnScreen(*element);
    ADD_FAILURE() << "nothing to touch is called " << name;
    return {-1, -1};
}

void GameTest::Tap(std::string_view name) {
    Press(name);
    Release();
}

void GameTest::TapAt(Vector2 place) {
    PressAt(place);
    Release();
}

void GameTest::Press(std::string_view name, int finger) {
    const Vector2 place = PlaceOf(name);
    const Ref<Object> hit = Canvas::TopmostAt(place);
    // A hit on a child, such as the label of a button, counts as the element. A missing name was
    // already reported by PlaceOf.
    if (const Ref<Object> element = Object::Find(name); element && !(hit && hit->IsBelow(element.Get())))
        ADD_FAILURE() << name << " cannot be touched: " << (hit ? hit->Name() + " lies over it" : "it is hidden or lets fingers through");
    PressAt(place, finger);
}

void GameTest::PressAt(Vector2 place, int finger) {
    fingers_[finger] = place;
    Touches::Pretend(Touch::Phase::Began, place, finger);
    Frames();
}

void GameTest::Move(Vector2 way, int finger, int frames) {
    // From canvas units to pixels, shared among the frames: if the canvas were 1000 high and the
    // screen 500, a way of 100 over 5 frames would be 10 pixels each. There must be at least one
    // frame.
    const Vector2 step = way * static_cast<float>(Screen::Height()) / Canvas::Height / static_cast<float>(frames);
    for (int i = 0; i < frames; ++i) {
        fingers_[finger] += step;
        Touches::Pretend(Touch::Phase::Moved, fingers_[finger], finger);
        Frames();
    }
}

void GameTest::Release(int finger) {
    Touches::Pretend(Touch::Phase::Ended, fingers_[finger], finger);
    Frames();
}

void GameTest::Drag(std::string_view name, Vector2 way, int frames) {
    Press(name);
    Move(way, 0, frames);
    Release();
}

// One pixel for every 8 by 8.
static std::shared_ptr<Texture> FromAfar(Texture& picture) {
    constexpr int Step = 8;
    auto small = std::make_shared<Texture>(picture.Width() / Step, picture.Height() / Step);
    for (int y = 0; y < small->Height(); ++y)
        for (int x = 0; x < small->Width(); ++x) {
            int sums[3] = {};
            for (int i = 0; i < Step * Step; ++i) {
                // The counter walks the block row by row: 19 is row 2, column 3. Pixels beyond the
                // last whole block are left out.
                const Pixel pixel = picture.Pixels()[static_cast<size_t>(y * Step + i / Step) * picture.Width() + x * Step + i % Step];
                sums[0] += pixel.r, sums[1] += pixel.g, sums[2] += pixel.b;
            }
            const auto mean = [&](int channel) { return static_cast<uint8_t>(sums[channel] / (Step * Step)); };
            small->Pixels()[static_cast<size_t>(y) * small->Width() + x] = {mean(0), mean(1), mean(2), 255};
        }
    return small;
}

int GameTest::Songs() {
    int songs = 0;
    for (const Ref<SoundSource>& source : Object::FindAll<SoundSource>()) songs += source->Playing() && source->clip->Length() > 20;
    return songs;
}

void GameTest::ExpectPicture(const std::string& name) {
    const std::shared_ptr<Texture> whole = Screen::Picture(), now = FromAfar(*whole);
    const std::shared_ptr<Texture> wanted = Texture::LoadFile("tests/pictures/" + name + ".png");
    int different = 0;
    if (wanted && wanted->Width() == now->Width() && wanted->Height() == now->Height())
        for (size_t i = 0; i < now->Pixels().size(); ++i) {
            const Pixel a = now->Pixels()[i], b = wanted->Pixels()[i];
            // A part differs when one channel is off by more than 24: 100 against 124 passes,
            // against 125 it does not. Up to 8 such parts are forgiven.
            different += std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)}) > 24;
        }
    else different = -1;
    if (different >= 0 && different <= 8) return;
    whole->SavePng("build/" + name + ".png");
    now->SavePng("build/" + name + "-from-afar.png");
    ADD_FAILURE() << (different < 0 ? "there is no picture of this size to compare with" : fmt::format("{} parts differ", different))
                  << ": look at build/" << name << ".png; if it is right, build/" << name << "-from-afar.png belongs to tests/pictures/" << name
                  << ".png";
}

bool GameTest::Logged(std::string_view part) const {
    for (const std::string& line : lines_)
        if (line.find(part) != std::string::npos) return true;
    return false;
}

// Looks only at what is logged so far, so call it after the event. One call excuses all problems
// that contain the text.
void GameTest::ExpectLogged(std::string_view part) {
    EXPECT_TRUE(Logged(part)) << "nobody logged: " << part;
    for (Line& problem : problems_)
        if (problem.text.find(part) != std::string::npos) problem.expected = true;
}
