// Levels: one at a time, changed between two frames. Objects that are kept across levels stay.
#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace engine {

// A level on its way. Failed when there is no such level: the old one then stays.
class LevelLoading {
public:
    bool Done() const { return done_; }
    bool Failed() const { return failed_; }
    float Progress() const { return done_ ? 1.f : read_ ? 0.9f : 0.f; }
    // One that was asked to hold waits at 0.9 until it is allowed.
    void Allow() { held_ = false; }

private:
    friend class Levels;
    std::string name_;
    bool done_ = false, failed_ = false, read_ = false, held_ = false, beside_ = false;
};

class Levels {
public:
    static std::shared_ptr<LevelLoading> Load(std::string_view name);
    // Over several frames; with `hold` it waits for `Allow` before it takes the old one's place. One that nobody can allow any
    // more is dropped.
    static std::shared_ptr<LevelLoading> LoadSlowly(std::string_view name, bool hold = false);
    // Its objects join the present level.
    static std::shared_ptr<LevelLoading> LoadBeside(std::string_view name, bool hold = false);

    static const std::string& Name();  // of the current level
    static int Index();                // "Start" is 0, the others follow by name
    static bool Exists(std::string_view name);

private:
    friend class Engine;
    static void Open(std::string folder);
    static void Change();  // between two frames
    static void Clear();
};

}  // namespace engine
