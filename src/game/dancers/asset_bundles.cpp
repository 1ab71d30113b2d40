#include "game/dancers/asset_bundles.h"

#include <algorithm>

#include "engine/device.h"
#include "engine/files.h"
#include "engine/http.h"
#include "engine/log.h"

namespace game {

using namespace engine;

static std::string KeyOf(const std::string& url, int version) { return url + std::to_string(version); }

std::string AssetBundleCache::assetBundlePath() {
    return (Device::Platform() == "Android" ? "" : "file://") + Files::ShippedPath("assetbundles_android/models/");
}

std::shared_ptr<Bundle> AssetBundleCache::GetAssetBundle(const std::string& url, int version) const {
    const auto found = bundles_.find(KeyOf(url, version));
    return found == bundles_.end() ? nullptr : found->second;
}

Routine AssetBundleCache::DownloadAssetBundle(std::string id, std::string url, int version) {
    const std::string key = KeyOf(url, version);
    while (std::ranges::find(tasks_, key) != tasks_.end()) co_await NextFrame{};
    if (bundles_.contains(key)) co_return;
    // Whatever becomes of this routine, nobody waits for it for ever.
    struct Entry {
        std::vector<std::string>& list;
        std::string value;
        Entry(std::vector<std::string>& in, std::string what) : list(in), value(std::move(what)) { list.push_back(value); }
        ~Entry() { list.erase(std::ranges::find(list, value)); }
    };
    const Entry asked(ids_, std::move(id));
    {
        const Entry task(tasks_, key);
        const std::string name = fmt::format("{:016x}-{}", std::hash<std::string>()(url), version);
        std::shared_ptr<Bundle> bundle = Bundle::Cached(name);
        if (!bundle) {
            const auto request = HttpRequest::Send(url);
            co_await request->Finished();
            if (request->Error().empty()) bundle = Bundle::Unpack(request->Text(), name);
            else Log::Error("WWW download : {}[{}]", request->Error(), url);
        }
        if (bundle) bundles_[key] = std::move(bundle);
    }
    co_await EndOfFrame{};
}

void AssetBundleCache::Unload(const std::string& url, int version) { bundles_.erase(KeyOf(url, version)); }

Routine AssetBundleCache::UnloadByCoro(std::string url, int version) {
    co_await NextFrame{};
    Unload(url, version);
}

}  // namespace game
