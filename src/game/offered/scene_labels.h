// Short names of the venues.
#pragma once

#include <string_view>

namespace game {

enum class GameSceneID : int;

class GameSceneIDExtensions {
public:
    static std::string_view GetSceneName(GameSceneID id);  // "null" for what is no venue
    static GameSceneID GetSceneID(std::string_view name);
};

}  // namespace game
