// Trees of objects from files: templates that are copied as often as wanted, and levels.
//
// An object in a file has small names for what it is itself and, by class name, its components in their order:
//
//     {
//         "name": "Play", "at": [0, -40], "size": [320, 112], "anchor": "bottom",
//         "Image": {"sprite": "UI/button-pill"},
//         "Button": {"onClick": ["/Manager:TitleView.Play"]},
//         "children": [{"template": "UI/Label", "change": {".": {"Text": {"key": "txt_play"}}}}]
//     }
//
// | name | means |
// |---|---|
// | name, tag, layer, active | what they say; layer by number or name |
// | position, rotation, scale | place in the parent, angles in degrees |
// | at, size, anchor, pivot, margins | make it an interface element: units from the anchor; anchor "fill", "top left", [x, y] or [x0, y0, x1, y1];
// margins left, bottom, right, top | | template | comes first: the object is a copy of it, everything after changes the copy | | change | objects
// below by path, with what changes in them | | children | the objects below |
//
// A second component of one class gets a word behind its name: "AudioSource voice"; on a copy of a template, names with words
// change those that it brought, one after another. References are paths: "Panel/Title"
// from here, "/Panel/Title" from the top of the file, "." is the object itself, ":Class" names one of its components.
// Whatever is wrong gives one line with file and line, and the rest is still read.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object.h"

namespace engine {

class Template {
public:
    ~Template();
    static std::shared_ptr<Template> Load(std::string_view path);
    const std::string& Path() const { return path_; }

    // A living copy, named after the template plus "(Clone)".
    Ref<Object> Make(Object* parent = nullptr) const { return Object::Copy(*tree_, parent); }
    Ref<Object> Make(Object* parent, Vector3 position, Quaternion rotation) const { return Object::Copy(*tree_, parent, position, rotation); }
    // The tree itself, asleep: to look at, not to change.
    const Object& Tree() const { return *tree_; }

private:
    std::string path_;
    Object* tree_ = nullptr;
};

// Reads the objects of a file, asleep. Problems are logged.
class SceneReader final : public FileReading {
public:
    static std::vector<Object*> Read(const std::string& file, std::string_view text, bool oneObject);

    void Later(std::function<void()> set, int line) override;
    size_t Awaited() const override { return waiting_.size(); }
    Object* ObjectAt(std::string_view path, Object* from) override;
    Object* Here() override { return here_; }
    void Problem(int line, const std::string& text) override;

private:
    SceneReader(const std::string& file, std::string_view text) : file_(file), in_(text, true) {}
    Object* ReadObject(Object* parent);
    void ReadMembers(Object*& object, Object* parent);
    bool ReadOwn(Object& object, std::string_view key);
    void ReadComponent(Object& object, const std::string& key);
    void ReadChanges(Object& object);
    void Guarded(const std::function<void()>& read);

    const std::string& file_;
    JsonReader in_;
    Object* here_ = nullptr;
    std::vector<Object*> tops_;
    std::vector<Component*> brought_;  // of the object at hand, by its template, and not changed by a name with a word yet
    struct Waiting {
        std::function<void()> set;
        int line;
    };
    std::vector<Waiting> waiting_;
};

void Discard(Object* asleep);           // a tree that never came to life
int LayerNamed(std::string_view name);  // -1 if there is none

}  // namespace engine
