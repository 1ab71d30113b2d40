// What is known of the running game and not stored.
#pragma once

#include <string>
#include <string_view>

namespace framework {

class GameStateModel {
public:
    void StartGame() { gameStarted_ = true; }
    bool GameStarted() const { return gameStarted_; }
    void StartScene(std::string_view sceneName) { currentSceneName_ = sceneName; }
    const std::string& CurrentSceneName() const { return currentSceneName_; }  // of the scene started last

private:
    bool gameStarted_ = false;
    std::string currentSceneName_;
};

}  // namespace framework
