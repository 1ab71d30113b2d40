// Resources that come later, many in one file: a tar archive, unpacked into the cache folder. What lies in a bundle may
// refer to everything that ships with the game.
#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace engine {

class Bundle {
public:
    // Under a name for the cache, from which `Cached` takes it in later runs. None if the archive is broken.
    static std::shared_ptr<Bundle> Unpack(std::string_view archive, const std::string& name);
    static std::shared_ptr<Bundle> Cached(const std::string& name);
    static void ClearCache();

    explicit Bundle(const std::string& folder);
    Bundle(const Bundle&) = delete;
    ~Bundle();  // who holds a resource of it keeps that
    // Where a resource of the bundle is found, for `T::Load`.
    std::string Place(std::string_view asset) const { return below_ + std::string(asset); }

private:
    std::string below_;
};

}  // namespace engine
