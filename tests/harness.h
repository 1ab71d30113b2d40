// Starts the game headless, with a fixed clock and a seeded random source, for tests that look at it as a player would.
//
//     TEST_F(GameTest, ADoorOpens) {
//         Load(R"({"objects": [{"name": "Door", "DoorView": {"openY": 40}}]})");
//         Frames(3);
//         EXPECT_EQ(Object::Find("Door")->Position().y, 40);
//         EXPECT_TRUE(Logged("the door is open"));
//     }
#pragma once

#include <gtest/gtest.h>

#include <array>
#include <string>
#include <vector>

#include "engine/engine.h"
#include "engine/log.h"
#include "engine/object.h"

class GameTest : public testing::Test {
protected:
    GameTest();
    ~GameTest() override;

    // What the engine is started with; change it in the constructor or call `Start` again with something else.
    engine::StartOptions options;
    void Start();

    // A resource of this test alone, as if it came with the game; from the next `Start` on.
    void Ship(const std::string& path, std::string_view text) const;

    // Objects of a level file's text, as if loaded now. Gives the first one.
    engine::Ref<engine::Object> Load(std::string_view level);
    void Frames(int count = 1);
    void RunFor(float seconds);
    // Steps until it holds; fails after so many seconds of game time.
    bool RunUntil(const std::function<bool()>& holds, float atMost = 20);

    // Fingers, by the way that real ones take. Every step lasts the frame in which it is heard. Who is named must be
    // there to be touched; places are pixels of the screen from the lower left, ways are units of the canvas.
    void Tap(std::string_view name);
    void TapAt(engine::Vector2 place);
    void Press(std::string_view name, int finger = 0);
    void PressAt(engine::Vector2 place, int finger = 0);
    void Move(engine::Vector2 way, int finger = 0, int frames = 1);
    void Release(int finger = 0);
    // From its middle over so many frames, and lets go.
    void Drag(std::string_view name, engine::Vector2 way, int frames = 5);
    void PressBack();                                       // the device's own key
    static void Tell(uint32_t type, uint8_t ofWindow = 0);  // what the device says about the game
    // Where the middle of an interface element is on the screen.
    engine::Vector2 PlaceOf(std::string_view name);

    static int Songs();  // pieces of music that play

    // The screen looks like tests/pictures/NAME.png, seen from afar: single pixels do not matter, a missing word does.
    // For tests that start with `Show::Offscreen`. What it looks like otherwise is put into the build folder.
    void ExpectPicture(const std::string& name);

    const std::vector<std::string>& Lines() const { return lines_; }
    bool Logged(std::string_view part) const;
    // Warnings and errors that no test asked for fail it.
    void ExpectLogged(std::string_view part);

    std::string folder;  // of this test alone; gone afterwards

private:
    struct Line {
        engine::Log::Kind kind;
        std::string text;
        bool expected = false;
    };
    std::vector<std::string> lines_;
    std::array<engine::Vector2, 10> fingers_{};
    std::vector<Line> problems_;
    engine::Log::Taker former_;
};
