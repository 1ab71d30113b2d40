// Files that ship with the game.
#pragma once

#include "core/framework.h"
#include "engine/files.h"

namespace framework {

class AssetUtils {
public:
    // False if the file does not ship or the copy fails: then whatever stood at the destination still stands there.
    static bool CopyStreamingAssetsFile(std::string_view path, const std::string& destination) {
        const auto bytes = Files::ReadShipped(path);
        if (!bytes) return false;
        if (Files::Write(destination, *bytes)) return true;
        Log::Error("{} could not be copied to {}", path, destination);
        return false;
    }
    static void UnzipAndroidStreamingAsset() {}  // nothing ships packed
};

}  // namespace framework
