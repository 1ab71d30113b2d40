// Resources from bundles that a server has, for applications whose template carries an `AssetManager`: a catalogue says
// which resource lies in which bundle. Bundles are kept on the device; a few stay open. Whatever fails, what ships with the
// game serves.
#pragma once

#include "core/elements/data_element.h"
#include "core/util/server_address.h"
#include "engine/bundle.h"
#include "kernel/services/asset_manager.h"

namespace framework {

class BundleManager : public TaskFactory {
public:
    using BundlePointer = std::shared_ptr<Bundle>;
    using Handler = std::function<void(BundlePointer)>;
    struct LoadedBundle {
        BundlePointer bundle;
        int version = 0;
        float lastRequest = 0, initialRequest = 0;
        int numRequests = 1;
        float Age() const { return Time::Now() - initialRequest; }
        float RequestFrequency() const { return static_cast<float>(numRequests) / Age(); }
    };

    int memoryCachedBundles = 3;  // open ones, before a new one closes the least used
    ServerAddress bundleServerAddress{"127.0.0.1", 8080};
    bool maintainBundleCache = true;  // off: nothing is kept on the device
    static void Describe(auto& type) {
        type.template Base<TaskFactory>();
        FIELDS(type, memoryCachedBundles, bundleServerAddress, maintainBundleCache);
    }

    // Calls once, with none if there is no such bundle.
    Routine DownloadAndCache(std::string bundleName, Handler handler, int version);
    RoutineHandle GetBundle(const std::string& bundleName, Handler handler, int version) {
        return StartRoutine(DownloadAndCache(bundleName, std::move(handler), version), "bundle " + bundleName);
    }
    BundlePointer GetBundle(const std::string& bundleName, int version);  // one that is open
    std::string GetBundleUrl(const std::string& bundleName) const;

protected:
    // Addresses of servers are spoken to in the open only while the game is being developed.
    static std::string Address(const ServerAddress& server);

private:
    void Keep(const std::string& bundleName, BundlePointer bundle, int version);
    void CollectGarbage();
    std::map<std::string, LoadedBundle> bundles_;
};

class AssetManager : public BundleManager, public IAssetManager {
public:
    ServerAddress assetServerAddress{"127.0.0.1", 8000};
    static void Describe(auto& type) {
        type.template Base<BundleManager>().template Base<IService>();
        FIELDS(type, assetServerAddress);
    }

    TaskPointer GetInitializer(ServiceResolver& resolver) override;
    bool CatalogReady() const { return catalogReady_; }
    std::string GetBundleName(const std::string& assetPath) const { return Entry(assetPath).bundle; }
    std::string GetAssetName(const std::string& assetPath) const { return Entry(assetPath).name; }
    RoutineFactory GetBundleCacher(const std::vector<std::string>& bundleNames) override;
    RoutineFactory GetResourceCacher(const std::vector<std::string>& resourceNames) override;

private:
    struct CatalogEntry {
        std::string name, bundle;
    };
    Routine Init();
    void ReadCatalog(const std::string& text);
    CatalogEntry Entry(const std::string& assetPath) const;
    Routine Fetch(std::string path);
    RoutineFactory Fetching(const std::string& path) override {
        return [this, path] { return Fetch(path); };
    }
    std::shared_ptr<void> Find(const std::string& path, Kind kind) override;

    std::map<std::string, CatalogEntry> catalog_;  // by the path by which callers ask
    bool catalogReady_ = false;
};

}  // namespace framework
