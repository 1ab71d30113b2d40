/*
 * Fetches pictures and keeps them as files in the data folder. An asset becomes an address, and
 * the address decides the file's name; if that file exists, the request reads it instead of the
 * network. The caller gets the request at once, while Save waits for the same request in the
 * background and then stores a new picture or removes a bad file.
 */
#include "server/liveops/remote_image_service.h"

#include "core/context/main_context.h"
#include "core/runtime/configuration_service.h"
#include "core/runtime/herix_settings.h"
#include "core/util/encoding.h"
#include "engine/files.h"

namespace framework {

namespace {
const BindingGroup binding{[](MainContext& context) { context.Share<RemoteImageService>(); }};
}

std::string RemoteImageService::StorageUrl() const {
    const std::string bucket = ConfigurationService().GetConfigParam("storageBucketId");
    if (bucket != ConfigurationService::Missing) return fmt::format("{0}/{1}", HerixConstants::StorageServer, bucket);
    Log::Error("RemoteImageService: Cannot fetch image from storage, bucket Id is not defined");
    return std::string(HerixConstants::StorageServer);
}

std::shared_ptr<HttpRequest> RemoteImageService::LoadRemoteImage(const AssetData& asset) {
    if (asset.assetType == AssetType::Image) return getCachedWWW(asset.value);
    if (asset.assetType == AssetType::ServerImage) return getCachedWWW(StorageUrl() + "/" + asset.value);
    Log::Error("RemoteImageService: Attempting to loading remote image which is not of ServerImage type");
    return nullptr;
}

// Named by the address, in signs that files may have. Long ones often begin alike: a number tells them apart.
std::string RemoteImageService::CachePath(const std::string& address) {
    std::string name = Base64::Encode(address);
    // The cut name has 83 + 1 + 16 = 100 characters, so no name gets longer than 100. The number
    // is made from the whole address, including the part that was cut off.
    if (name.size() > 100) name = fmt::format("{}-{:016x}", name.substr(0, 83), std::hash<std::string>()(address));
    // Base64 uses the slash as a digit, and in a path it would start a new folder.
    std::ranges::replace(name, '/', '_');
    return Files::DataFolder() + "/" + name;
}

std::shared_ptr<HttpRequest> RemoteImageService::getCachedWWW(const std::string& address) {
    if (!address.starts_with("https://") && !address.starts_with("http://")) {
        Log::Error("RemoteImageService: \"{}\" is no address in the network", address);  // it might be a file of this device
        return nullptr;
    }
    const std::string path = CachePath(address), file = "file://" + path;
    // Asked once, before sending. Save gets the answer along and so knows where the bytes came
    // from, even if the file has appeared or gone by then.
    const bool cached = Files::Exists(path);
    if (cached) Log::Info("RemoteImageService - TRYING FROM CACHE {}  file {}", address, file);
    const auto request = HttpRequest::Send(cached ? file : address);
    Routines::Start(Save(request, address, path, !cached));
    return request;
}

// Public networks answer everything with a page of their own, and say that all is well.
static bool IsPicture(std::string_view bytes) { return bytes.starts_with("\x89PNG") || bytes.starts_with("\xff\xd8\xff"); }

// The parameters are values on purpose: the routine goes on after getCachedWWW has returned, when
// references to its locals would dangle.
Routine RemoteImageService::Save(std::shared_ptr<HttpRequest> request, std::string address, std::string path, bool fromNetwork) {
    co_await request->Finished();
    if (!request->Error().empty() || !IsPicture(request->Text())) {
        // A failed download has written nothing yet, so there is a file to remove only when the
        // bytes came from one.
        if (!fromNetwork) Files::Delete(path);  // the next request downloads it again
        Log::Info("RemoteImageService - WWW ERROR {}", request->Error().empty() ? "no picture" : request->Error());
    } else if (!fromNetwork) Log::Info("RemoteImageService - SUCCESS CACHE LOAD OF file://{}", path);
    else {
        Log::Info("RemoteImageService - SAVING DOWNLOAD  {} to {}", address, path);
        if (Files::Write(path, request->Text())) Log::Info("RemoteImageService - SAVING DONE  {} to {}", address, path);
    }
}

}  // namespace framework
