#include "scenes/assets/bundle_asset_manager.h"

#include "core/services/service_resolver.h"
#include "engine/device.h"
#include "engine/http.h"

namespace framework {

namespace {
const Registered<AssetManager> registered;
constexpr int AssetLog = LoggerModules::AssetManager;
constexpr double CatalogPatience = 8;  // seconds; the start of the game waits for it
}  // namespace

// Bundles

std::string BundleManager::Address(const ServerAddress& server) { return (Device::Development() ? "http://" : "https://") + server.ToString(); }

std::string BundleManager::GetBundleUrl(const std::string& bundleName) const {
    return fmt::format("{0}/{1}.engine3d", Address(bundleServerAddress), bundleName);
}

BundleManager::BundlePointer BundleManager::GetBundle(const std::string& bundleName, int version) {
    const auto found = bundles_.find(bundleName);
    if (found == bundles_.end() || found->second.version != version) return nullptr;
    found->second.lastRequest = Time::Now();
    ++found->second.numRequests;
    return found->second.bundle;
}

Routine BundleManager::DownloadAndCache(std::string bundleName, Handler handler, int version) {
    if (const BundlePointer open = GetBundle(bundleName, version)) {
        handler(open);
        co_return;
    }
    if (!maintainBundleCache) Bundle::ClearCache();
    const std::string url = GetBundleUrl(bundleName);
    CoreLogger::LogInfo("BundleManager", "for bundle {0}, full url is {1}", bundleName, url);
    const std::string cacheName = fmt::format("{:016x}-{}", std::hash<std::string>()(url), version);
    BundlePointer bundle = Bundle::Cached(cacheName);
    if (!bundle) {
        const auto request = HttpRequest::Send(url);
        co_await request->Finished();
        if (request->Error().empty()) bundle = Bundle::Unpack(request->Text(), cacheName);
        if (!bundle) {
            CoreLogger::LogWarning(object->Name(), "unable to retrieve bundle {0}:{1}", url, request->Error());
            handler(nullptr);
            co_return;
        }
    }
    CoreLogger::LogDebug("BundleManager", "successfully retrieved bundle {0} from {1}", bundleName, url);
    Keep(bundleName, bundle, version);
    handler(bundle);
}

void BundleManager::Keep(const std::string& bundleName, BundlePointer bundle, int version) {
    if (const auto old = bundles_.find(bundleName); old != bundles_.end()) {
        CoreLogger::LogDebug("BundleManager", "New version ({0}) of bundle {1} retrieved - unloading old version ({2}) and caching new one", version,
                             bundleName, old->second.version);
        old->second.bundle = std::move(bundle);
        old->second.version = version;
        return;
    }
    CollectGarbage();
    CoreLogger::LogDebug("BundleManager", "caching version {0} of bundle {1}", version, bundleName);
    bundles_[bundleName] = {std::move(bundle), version, Time::Now(), Time::Now(), 1};
}

void BundleManager::CollectGarbage() {
    if (static_cast<int>(bundles_.size()) <= memoryCachedBundles) return;
    bundles_.erase(std::ranges::min_element(bundles_, {}, [](const auto& bundle) { return bundle.second.RequestFrequency(); }));
}

// The catalogue

TaskPointer AssetManager::GetInitializer(ServiceResolver& resolver) {
    return resolver.TaskFactory().FromEnumerableAction([this] { return Init(); });
}

Routine AssetManager::Init() {
    const std::string url = Address(assetServerAddress) + "/api/assetcatalogs";
    CoreLogger::LogInfo(AssetLog, "url {0} requested", url);
    const auto request = HttpRequest::Send(url);
    const double until = Time::Real() + CatalogPatience;
    while (!request->Done() && Time::Real() < until) co_await NextFrame{};
    const std::string error = request->Done() ? request->Error() : "no answer in time";
    if (!error.empty()) CoreLogger::LogWarning(AssetLog, "failed to retrieve url - {0}", error);
    ReadCatalog(error.empty() ? request->Text() : "");
    request->Cancel();
    catalogReady_ = true;
}

static std::vector<DataElement::Pointer> ListOf(const DataElement::Pointer& element) {
    const auto* const array = dynamic_cast<const DataArray*>(element.get());
    return array ? array->List() : std::vector<DataElement::Pointer>();
}

void AssetManager::ReadCatalog(const std::string& text) {
    DataElement::Pointer document = DataElement::Null();
    try {
        document = DataElement::Parse(text);
    } catch (const JsonError&) {}
    if (document->GetDataType() != DataType::Array)
        return CoreLogger::LogWarning(AssetLog, "response is not a json array - no catalog will be available");
    CoreLogger::LogInfo(AssetLog, "received catalog: {0}", document->ToString());
    const std::vector<DataElement::Pointer> catalogs = ListOf(document);
    if (catalogs.empty()) return;
    for (const auto& bundle : ListOf(catalogs.front()->At("assetbundle_set")))
        for (const auto& asset : ListOf(bundle->At("asset_set")))
            catalog_[TextOf(asset->At("path"))] = {TextOf(asset->At("name")), TextOf(bundle->At("path"))};
}

AssetManager::CatalogEntry AssetManager::Entry(const std::string& assetPath) const {
    const auto found = catalog_.find(assetPath);
    return found == catalog_.end() ? CatalogEntry() : found->second;
}

// Resources

std::shared_ptr<void> AssetManager::Find(const std::string& path, Kind kind) {
    const double begin = Time::Real();
    const CatalogEntry entry = Entry(path);
    if (const BundlePointer bundle = entry.bundle.empty() ? nullptr : GetBundle(entry.bundle, 0)) {
        const std::string place = bundle->Place(entry.name);
        if (auto found = place.empty() ? nullptr : kind(place)) {
            CoreLogger::LogDebug(AssetLog, "resource {0} loaded from bundle {1} in {2} seconds", path, entry.bundle, Time::Real() - begin);
            return found;
        }
        CoreLogger::LogWarning(AssetLog, "failed to retrieve asset {0} from bundle {1} - will try to load locally", path, entry.bundle);
    }
    return kind(path);
}

Routine AssetManager::Fetch(std::string path) {
    CoreLogger::LogDebug(AssetLog, "resource {0} requested - adding a loader task from bundle", path);
    while (!catalogReady_) co_await NextFrame{};
    const std::string bundleName = GetBundleName(path);
    if (bundleName.empty()) {
        CoreLogger::LogWarning(AssetLog, "unable to find asset bundle for asset {0}", path);
        co_return;
    }
    BundlePointer bundle;
    co_await DownloadAndCache(
        bundleName, [&](BundlePointer found) { bundle = std::move(found); }, 0);
    if (!bundle) CoreLogger::LogWarning(AssetLog, "unable to load bundle {0} for asset {1} - will try to load locally", bundleName, path);
}

RoutineFactory AssetManager::GetBundleCacher(const std::vector<std::string>& bundleNames) {
    std::vector<RoutineFactory> steps;
    for (const std::string& name : bundleNames)
        if (!name.empty())
            steps.push_back([this, name] {
                return DownloadAndCache(
                    name, [](BundlePointer) {}, 0);
            });
    return EnumerableAction::Serialize(std::move(steps));
}

RoutineFactory AssetManager::GetResourceCacher(const std::vector<std::string>& resourceNames) {
    std::vector<std::string> bundles;
    for (const std::string& name : resourceNames)
        if (const std::string bundle = GetBundleName(name); std::ranges::find(bundles, bundle) == bundles.end()) bundles.push_back(bundle);
    return GetBundleCacher(bundles);
}

}  // namespace framework
