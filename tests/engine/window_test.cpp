/*
 * Checks that the engine can start again and again drawing offscreen, and that pretended events
 * wait for the next frame and are gone after it.
 */
#include "engine/window.h"

#include "engine/camera.h"
#include "harness.h"

using namespace engine;

class WindowTest : public GameTest {};

TEST_F(WindowTest, ServesOneRunAfterTheOtherWithoutADisplay) {
    EXPECT_FALSE(Window::Draws());
    options.show = StartOptions::Show::Offscreen;
    options.width = 400;
    options.height = 300;
    for (int run = 0; run < 3; ++run) {
        Start();
        EXPECT_TRUE(Window::Draws());
        EXPECT_EQ(Screen::Width(), 400);
        Frames(2);
    }
}

TEST_F(WindowTest, PretendedEventsComeWithTheNextFrameOnly) {
    SDL_Event event{};
    event.type = SDL_MOUSEBUTTONDOWN;
    Window::Pretend(event);
    EXPECT_TRUE(Window::Events().empty());
    Frames(1);
    ASSERT_EQ(Window::Events().size(), 1u);
    Frames(1);
    EXPECT_TRUE(Window::Events().empty());
    // Window places count y from the top, screen places from the bottom, so 0 becomes 768.
    EXPECT_EQ(Window::ToScreen({10, 0}), Vector2(10, 768));
}
