/*
 * Reads and writes whole files, and keeps the folders that the rest of the game asks for. Open
 * sets the folders and must come first, since ShippedPath and the two folder getters only hand out
 * what it stored. It also locks the data folder through a descriptor that stays open until Close.
 * Failures come back as false or nothing, not as exceptions for a missing file.
 */
#include "engine/files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>

namespace engine {

namespace fs = std::filesystem;

namespace {
std::string shippedFolder, builtFolder, dataFolder, cacheFolder;
int claim = -1;  // the data folder, locked while the game runs
bool alone = true;
}  // namespace

// A folder can be opened for reading too, so only a regular file passes. One read may bring less
// than was asked, hence the loop; the last resize cuts the text to what came.
std::optional<std::string> Files::Read(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return std::nullopt;
    struct stat about {};
    std::string bytes;
    if (fstat(file, &about) != 0 || !S_ISREG(about.st_mode)) {
        close(file);
        return std::nullopt;
    }
    bytes.resize(static_cast<size_t>(about.st_size));
    size_t done = 0;
    while (done < bytes.size()) {
        const ssize_t count = read(file, bytes.data() + done, bytes.size() - done);
        if (count <= 0) break;
        done += static_cast<size_t>(count);
    }
    close(file);
    bytes.resize(done);
    return bytes;
}

bool Files::Write(const std::string& path, std::string_view bytes) {
    const std::string beside = path + ".new";
    const int file = open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0) return false;
    size_t done = 0;
    while (done < bytes.size()) {
        const ssize_t count = write(file, bytes.data() + done, bytes.size() - done);
        if (count <= 0) break;
        done += static_cast<size_t>(count);
    }
    const bool whole = done == bytes.size() && fsync(file) == 0;
    // The flush comes before the rename, so that the name never leads to bytes still under way.
    // close stands first in the condition and so runs in either case.
    if (close(file) != 0 || !whole || rename(beside.c_str(), path.c_str()) != 0) {
        unlink(beside.c_str());
        return false;
    }
    return true;
}

bool Files::Exists(const std::string& path) {
    std::error_code error;
    return fs::exists(path, error);
}

bool Files::Delete(const std::string& path) {
    std::error_code error;
    return fs::remove(path, error);
}

// create_directories also returns false for a folder that was there before, so the answer comes
// from a second look.
bool Files::MakeFolder(const std::string& path) {
    std::error_code error;
    fs::create_directories(path, error);
    return fs::is_directory(path, error);
}

const std::string& Files::DataFolder() { return dataFolder; }
const std::string& Files::CacheFolder() { return cacheFolder; }

bool Files::Alone() { return alone; }

// A file in the built folder hides the shipped one of the same path. If neither exists, the
// shipped path is returned all the same.
std::string Files::ShippedPath(std::string_view path) {
    while (!path.empty() && path.front() == '/') path.remove_prefix(1);
    const std::string built = builtFolder + "/" + std::string(path);
    return Exists(built) ? built : shippedFolder + "/" + std::string(path);
}

std::optional<std::string> Files::ReadShipped(std::string_view path) { return Read(ShippedPath(path)); }

void Files::Open(std::string shipped, std::string built, std::string data) {
    shippedFolder = std::move(shipped);
    builtFolder = std::move(built);
    dataFolder = std::move(data);
    cacheFolder = dataFolder + "/cache";
    MakeFolder(cacheFolder);
    // The folder must exist by now, or there is nothing to lock.
    claim = open(dataFolder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Only a lock held elsewhere makes this false.
    alone = flock(claim, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;  // some file systems have no locks
}

void Files::Close() {
    if (claim >= 0) close(claim);
    claim = -1;
}

}  // namespace engine
