// Everything that ships with the game, found by kind and path: "UI/star", without an ending, in any case of letters.
//
// A resource of class T has `static std::shared_ptr<T> Load(std::string_view path)` and `Path()`. What is missing or
// of another kind is none, without a word; what is broken is one line in the log. Two loads give the same object.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/type.h"

namespace engine {

class Resources {
public:
    // Folders searched for files, the first one first. One below them whose name begins with "_" only keeps order and is no part of
    // a path: "_digits/7.svg" is "7".
    static void Open(std::vector<std::string> folders);
    static void Close();
    // Files that came later, under paths of their own: "Bundles/3/star".
    static void Add(const std::string& folder, std::string_view below);
    static void Remove(std::string_view below);  // who holds one of them keeps it

    // The file with this path and one of these endings (".png", ".svg"), or "".
    static std::string Find(std::string_view path, std::initializer_list<std::string_view> endings);
    // All paths below a folder, without endings.
    static std::vector<std::string> List(std::string_view folder, std::string_view ending);

    // What `T::Load` is made of: `make` is called once for a file; its errors are logged and give none.
    template <class T>
    static std::shared_ptr<T> Get(std::string_view path, std::initializer_list<std::string_view> endings,
                                  std::shared_ptr<T> (*make)(const std::string& path, const std::string& file)) {
        return std::static_pointer_cast<T>(GetAny(typeid(T), path, endings, [make](const std::string& name, const std::string& file) {
            return std::static_pointer_cast<void>(make(name, file));
        }));
    }

    // Lets go of everything that nobody else holds. Cheap when there is nothing to free.
    static void FreeUnused();
    static size_t Count();

private:
    using Make = std::function<std::shared_ptr<void>(const std::string& path, const std::string& file)>;
    static std::shared_ptr<void> GetAny(std::type_index type, std::string_view path, std::initializer_list<std::string_view> endings,
                                        const Make& make);
};

// Text and other plain files among the resources.
class TextResource {
public:
    std::string text;
    const std::string& Path() const { return path_; }
    static std::shared_ptr<TextResource> Load(std::string_view path);

private:
    std::string path_;
};

// A record of a described class, read from `NAME.data.json`: {"class": "SoundTable", ...its fields}. Shared by all who
// ask for it, by its class or one of its bases; of another class it counts as missing.
class DataResource {
public:
    template <class T>
    static std::shared_ptr<T> Load(std::string_view path) {
        const std::shared_ptr<DataResource> found = Any(path);
        return found ? As<T>(found->value_, *found->class_) : nullptr;
    }
    // An object of the given class as one of its bases; none if it has no such base.
    template <class T>
    static std::shared_ptr<T> As(const std::shared_ptr<void>& value, const Type& type) {
        void* const fitting = Upwards(value.get(), type, TypeOf<T>());
        return fitting ? std::shared_ptr<T>(value, static_cast<T*>(fitting)) : nullptr;
    }

private:
    static std::shared_ptr<DataResource> Any(std::string_view path);
    static void* Upwards(void* value, const Type& type, const Type& wanted);
    const Type* class_ = nullptr;
    std::shared_ptr<void> value_;
};

}  // namespace engine
