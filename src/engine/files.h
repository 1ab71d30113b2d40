// Files as a whole: what ships (read only) and what the game writes for the player.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

class Files {
public:
    static std::optional<std::string> Read(const std::string& path);
    // Written beside the target, flushed, then renamed over it: afterwards the old or the new text stands there, whole.
    static bool Write(const std::string& path, std::string_view bytes);
    static bool Exists(const std::string& path);
    static bool Delete(const std::string& path);
    static bool MakeFolder(const std::string& path);

    // The folder that the game may write to, made if needed, and the one for what may vanish.
    static const std::string& DataFolder();
    static const std::string& CacheFolder();
    // False if another window of the game plays with the folder: whoever closed last would write over what was won in the other.
    static bool Alone();
    // A file that ships with the game, by its path below the shipped folder; none when missing.
    static std::optional<std::string> ReadShipped(std::string_view path);
    static std::string ShippedPath(std::string_view path);

private:
    friend class Engine;
    static void Open(std::string shipped, std::string built, std::string data);
    static void Close();
};

}  // namespace engine
