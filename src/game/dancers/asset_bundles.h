// Clothes that do not ship with the game: bundles of models and pictures, each fetched once and kept until somebody lets go.
//
//     co_await factory->DownloadAssetBundle("top_020_1", address, 1);
//     if (const auto bundle = factory->GetAssetBundle(address, 1)) Template::Load(bundle->Place("top_020"));
#pragma once

#include <map>

#include "engine/bundle.h"
#include "engine/routine.h"

namespace game {

class AssetBundleCache {
public:
    static std::string assetBundlePath();  // where bundles lie that came with the game
    std::shared_ptr<engine::Bundle> GetAssetBundle(const std::string& url, int version) const;
    // Whoever asks for the same one meanwhile waits with the first. A failed one is tried again when it is asked for again.
    engine::Routine DownloadAssetBundle(std::string id, std::string url, int version);
    bool AllDownloadTaskFinished() const { return tasks_.empty(); }
    const std::vector<std::string>& GetListDownloadIds() const { return ids_; }
    // What was loaded from it stays with whoever holds it.
    void Unload(const std::string& url, int version);
    engine::Routine UnloadByCoro(std::string url, int version);  // a frame later

private:
    std::map<std::string, std::shared_ptr<engine::Bundle>> bundles_;  // by address and version
    std::vector<std::string> tasks_, ids_;
};

}  // namespace game
