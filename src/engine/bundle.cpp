#include "engine/bundle.h"

#include <charconv>
#include <filesystem>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/resources.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

std::string Folder(const std::string& name) { return Files::CacheFolder() + "/bundles/" + name; }

// A path below the folder and nowhere else.
bool IsInside(const fs::path& path) {
    if (path.empty() || path.is_absolute()) return false;
    for (const fs::path& part : path)
        if (part == "..") return false;
    return true;
}

bool UnpackTo(std::string_view archive, const std::string& folder) {
    constexpr size_t block = 512;
    int count = 0;
    while (archive.size() >= block && archive[0] != '\0') {
        const std::string_view header = archive.substr(0, block);
        const auto text = [&](size_t at, size_t size) { return std::string(header.substr(at, size).substr(0, header.substr(at, size).find('\0'))); };
        const std::string name = text(0, 100), digits = text(124, 12);
        size_t size = 0;
        const size_t first = std::min(digits.find_first_not_of(' '), digits.size());
        if (std::from_chars(digits.data() + first, digits.data() + digits.size(), size, 8).ec != std::errc()) return false;
        archive.remove_prefix(block);
        if (size > archive.size()) return false;
        if (header[156] == '0' || header[156] == '\0') {  // a file; folders are made with what lies in them
            const std::string path = folder + "/" + name;
            if (!IsInside(name) || !Files::MakeFolder(fs::path(path).parent_path().string()) || !Files::Write(path, archive.substr(0, size)))
                return false;
            ++count;
        }
        archive.remove_prefix(std::min(archive.size(), (size + block - 1) / block * block));
    }
    return count > 0;
}

}  // namespace

std::shared_ptr<Bundle> Bundle::Unpack(std::string_view archive, const std::string& name) {
    const std::string folder = Folder(name), work = folder + ".new";
    std::error_code error;
    fs::remove_all(work, error);
    if (UnpackTo(archive, work)) {
        fs::remove_all(folder, error);
        fs::rename(work, folder, error);
        if (!error) return std::make_shared<Bundle>(folder);
    }
    fs::remove_all(work, error);
    Log::Warning("the bundle {} cannot be unpacked", name);
    return nullptr;
}

std::shared_ptr<Bundle> Bundle::Cached(const std::string& name) {
    return Files::Exists(Folder(name)) ? std::make_shared<Bundle>(Folder(name)) : nullptr;
}

void Bundle::ClearCache() {
    std::error_code error;
    fs::remove_all(Files::CacheFolder() + "/bundles", error);
}

Bundle::Bundle(const std::string& folder) {
    static int last = 0;
    below_ = "Bundles/" + std::to_string(++last) + "/";
    Resources::Add(folder, below_);
}

Bundle::~Bundle() { Resources::Remove(below_); }

}  // namespace engine
