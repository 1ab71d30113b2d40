/*
 * Finds files by short names in small letters and keeps what was made of them, one object for each
 * type and path. Open and Add fill the table of names; GetAny looks among the loaded ones first,
 * then finds a file, has make build the resource and stores it. Texts and data objects load
 * through it. The table holds a resource until Remove, Close or FreeUnused takes it out; whoever
 * else holds it can keep it longer.
 */
#include "engine/resources.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <unordered_map>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/type.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

struct Key {
    std::type_index type;
    std::string path;
    bool operator==(const Key&) const = default;
};
struct KeyHash {
    size_t operator()(const Key& key) const { return key.type.hash_code() * 31 + std::hash<std::string>()(key.path); }
};

std::unordered_map<std::string, std::string> files;  // "ui/star.svg" -> where it is
std::unordered_map<Key, std::shared_ptr<void>, KeyHash> loaded;

std::string Lower(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; });
    return lower;
}

}  // namespace

void Resources::Open(std::vector<std::string> folders) {
    Close();
    for (const std::string& folder : folders) Add(folder, "");
}

void Resources::Add(const std::string& folder, std::string_view below) {
    std::error_code error;
    for (fs::recursive_directory_iterator at(folder, error), end; !error && at != end; at.increment(error))
        if (at->is_regular_file(error)) {
            // The name begins after folder and one separator, so folder must not end in one. In
            // folder data, data/UI/Star.svg becomes ui/star.svg.
            std::string path = at->path().string(), name = Lower(std::string(below) + path.substr(folder.size() + 1));
            // A first part that begins with _ is dropped: _more/ui/star.svg counts as ui/star.svg.
            // Without a slash find gives npos, npos + 1 is 0 and the name stays whole.
            if (name.starts_with('_')) name.erase(0, name.find('/') + 1);
            // emplace leaves a name that is already there, so the folder added first wins.
            files.emplace(std::move(name), std::move(path));
        }
}

void Resources::Remove(std::string_view below) {
    const std::string start = Lower(below);
    // Compared as plain text: ui would take ui2/star.svg too, ui/ would not.
    std::erase_if(files, [&](const auto& file) { return file.first.starts_with(start); });
    std::vector<std::shared_ptr<void>> freed;  // a resource may load or free others in its end
    for (auto at = loaded.begin(); at != loaded.end();) {
        if (at->first.path.starts_with(start)) {
            freed.push_back(std::move(at->second));
            at = loaded.erase(at);
        } else ++at;
    }
}

void Resources::Close() {
    while (!loaded.empty()) {  // what one resource holds may be freed with it
        const auto old = std::move(loaded);
        // A map that was moved from may still hold something. Cleared now, it has just what
        // destructors load when old ends, and the next pass frees that.
        loaded.clear();
    }
    files.clear();
}

std::string Resources::Find(std::string_view path, std::initializer_list<std::string_view> endings) {
    const std::string lower = Lower(path);
    // Endings are tried in the order given, so an earlier one wins.
    for (const std::string_view ending : endings)
        if (const auto found = files.find(lower + std::string(ending)); found != files.end()) return found->second;
    return {};
}

// The ending is not lowered here, so it must come in small letters like the names. The paths come
// back without it, as Find and GetAny expect them.
std::vector<std::string> Resources::List(std::string_view folder, std::string_view ending) {
    const std::string below = Lower(folder);
    std::vector<std::string> paths;
    for (const auto& [path, file] : files)
        if (path.starts_with(below) && path.ends_with(ending)) paths.push_back(path.substr(0, path.size() - ending.size()));
    std::ranges::sort(paths);
    return paths;
}

std::shared_ptr<void> Resources::GetAny(std::type_index type, std::string_view path, std::initializer_list<std::string_view> endings,
                                        const Make& make) {
    Key key{type, Lower(path)};
    if (const auto found = loaded.find(key); found != loaded.end()) return found->second;
    const std::string file = Find(path, endings);
    // Not remembered, unlike a failed load, so a file that is added later will be found.
    if (file.empty()) return nullptr;
    std::shared_ptr<void> made;
    try {
        made = make(std::string(path), file);
    } catch (const JsonError& error) { Log::Error("{}:{}: {}", file, error.line, error.what()); } catch (...) {
        Log::Exception(file);
    }
    loaded.emplace(std::move(key), made);  // a broken one is not tried again
    return made;
}

void Resources::FreeUnused() {
    // Freeing one resource may leave another that it held without users, so passes go on until one
    // frees nothing.
    for (bool any = true; any;) {
        any = false;
        for (auto at = loaded.begin(); at != loaded.end();) {
            // The one use is the table's own. A failed load is a null pointer with count 0, so it
            // stays and is still not tried again.
            if (at->second.use_count() == 1) {
                const auto freed = std::move(at->second);
                at = loaded.erase(at);
                any = true;
            } else ++at;
        }
    }
}

size_t Resources::Count() { return loaded.size(); }

std::shared_ptr<TextResource> TextResource::Load(std::string_view path) {
    return Resources::Get<TextResource>(path, {".txt", ".json"}, [](const std::string& name, const std::string& file) {
        auto made = std::make_shared<TextResource>();
        made->path_ = name;
        // A file that cannot be read gives an empty text, not null.
        made->text = Files::Read(file).value_or("");
        return made;
    });
}

// From an object of the class to one of its bases, by the bases that the descriptions name.
void* DataResource::Upwards(void* value, const Type& type, const Type& wanted) {
    if (&type == &wanted) return value;
    // up changes the pointer along with the type, as a base may lie at another address within the
    // object.
    for (const Base& base : type.bases)
        if (void* const found = Upwards(base.up(value), *base.type, wanted)) return found;
    return nullptr;
}

std::shared_ptr<DataResource> DataResource::Any(std::string_view path) {
    return Resources::Get<DataResource>(path, {".data.json"}, [](const std::string&, const std::string& file) {
        const std::string text = Files::Read(file).value_or("");
        JsonReader in(text, true);
        std::string_view key;
        in.BeginObject();
        // The object must exist before fields can be read into it, and the class says what to
        // make.
        if (!in.NextKey(key) || key != "class") in.Fail("\"class\" must come first");
        const std::string name = in.Text();
        const Type* const type = Type::Find(name);
        if (!type || !type->make || !type->destroy) in.Fail("unknown class \"" + name + "\"");
        auto made = std::make_shared<DataResource>();
        made->class_ = type;
        // A void pointer does not know how to end its object, so the class's destroy goes with it;
        // that also frees the object if reading a field throws.
        made->value_ = std::shared_ptr<void>(type->make(), type->destroy);
        Reading reading{in};
        while (in.NextKey(key)) {
            const std::string field(key);
            if (!type->ReadField(made->value_.get(), field, reading)) in.Fail(name + " has no field \"" + field + "\"");
        }
        return made;
    });
}

}  // namespace engine
