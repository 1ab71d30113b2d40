// Reads the command line, opens the window, runs the loop.
#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "engine/check.h"
#include "engine/engine.h"
#include "engine/files.h"
#include "engine/levels.h"
#include "engine/tour.h"

using namespace engine;

// Turns the arguments into start options and then goes one of three ways: it checks the files,
// plays a tour, or runs the game until Engine::Frame returns false. The exit code is 2 for a wrong
// command line, 1 for a failed check or tour or a game that is open already, and 0 otherwise.
static int Usage() {
    std::puts(
        "glamvine [--home FOLDER] [--data FOLDER] [--language en] [--size 1366x768] [--development]\n"
        "    --tour FOLDER    plays the main road by itself and leaves a picture of every screen\n"
        "    --steps FILE     of another tour than assets/tours/main-road.tour\n"
        "    --check          reads every scene and template and names what they get wrong");
    return 2;
}

int main(int count, char** words) {
    StartOptions options;
    std::string home = ".", tour, steps;
    bool check = false;
    for (int i = 1; i < count; ++i) {
        const std::string_view word = words[i];
        // Moves i on, so that the loop does not take the value for an option. If the value is
        // missing, the program exits here; the empty string only gives the expression its type.
        const auto next = [&]() -> const char* { return i + 1 < count ? words[++i] : (std::exit(Usage()), ""); };
        if (word == "--home") home = next();
        else if (word == "--data") options.data = next();
        else if (word == "--language") options.language = next();
        else if (word == "--size") std::sscanf(next(), "%dx%d", &options.width, &options.height);
        else if (word == "--development") options.development = true;
        else if (word == "--tour") tour = next();
        else if (word == "--steps") steps = next();
        else if (word == "--check") check = true;
        else return Usage();
    }
    // Put together after the loop, so that --home counts wherever it stands: "--home /g" gives
    // "/g/assets".
    options.assets = home + "/assets";
    options.built = home + "/build/assets";
    // A check wins over a tour if both are given.
    if (check) return CheckFiles(options) ? 0 : 1;
    if (!tour.empty()) return PlayTour(options, steps.empty() ? options.assets + "/tours/main-road.tour" : steps, tour) ? 0 : 1;

    Engine::Start(options);
    if (!Files::Alone()) {
        std::fputs("The game is open already, in another window.\n", stderr);
        Engine::Stop();
        return 1;
    }
    Levels::Load("Start");
    Engine::OnRestart([] { Levels::Load("Start"); });
    while (Engine::Frame()) {}
    Engine::Stop();
}
