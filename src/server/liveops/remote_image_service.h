// Pictures from the network, each downloaded once: after that they come from a file on the device.
#pragma once

#include "data/models/records.h"
#include "engine/http.h"
#include "engine/inject.h"

namespace framework {

class RemoteImageService : public Injectable, public Tracked {
public:
    // The request whose answer is the picture's file. None for what is no picture.
    std::shared_ptr<HttpRequest> LoadRemoteImage(const AssetData& asset);
    std::shared_ptr<HttpRequest> getCachedWWW(const std::string& address);
    std::string StorageUrl() const;  // of pictures that the server names by a path

private:
    static std::string CachePath(const std::string& address);
    static Routine Save(std::shared_ptr<HttpRequest> request, std::string address, std::string path, bool fromNetwork);
};

}  // namespace framework
