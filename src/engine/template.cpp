#include "engine/template.h"

#include "engine/files.h"
#include "engine/log.h"
#include "engine/model.h"
#include "engine/renderer.h"
#include "engine/resources.h"
#include "engine/world.h"

namespace engine {

int LayerNamed(std::string_view name) {
    static constexpr std::pair<std::string_view, int> layers[] = {{"Default", 0},    {"UI", 5},    {"Popups", 6},
                                                                  {"Characters", 8}, {"Stage", 9}, {"Portrait", 10}};
    for (const auto& [known, layer] : layers)
        if (known == name) return layer;
    return -1;
}

Template::~Template() { Discard(tree_); }

void Discard(Object* asleep) { delete asleep; }

std::shared_ptr<Template> Template::Load(std::string_view path) {
    return Resources::Get<Template>(path, {".template.json", ".glb"}, [](const std::string& name, const std::string& file) {
        auto made = std::make_shared<Template>();
        made->path_ = name;
        if (file.ends_with(".glb")) {
            made->tree_ = ReadModel(file);
            for (const Ref<MeshRenderer>& renderer : made->tree_->AllBelow<MeshRenderer>(true)) renderer->mesh->model = name;
        } else {
            const auto trees = SceneReader::Read(file, Files::Read(file).value_or(""), true);
            made->tree_ = trees.empty() ? nullptr : trees.front();
        }
        return made->tree_ ? made : nullptr;
    });
}

void SceneReader::Problem(int line, const std::string& text) { Log::Error("{}:{}: {}", file_, line, text); }

void SceneReader::Later(std::function<void()> set, int line) { waiting_.push_back({std::move(set), line}); }

std::vector<Object*> SceneReader::Read(const std::string& file, std::string_view text, bool oneObject) {
    SceneReader reader(file, text);
    try {
        if (oneObject) reader.ReadObject(nullptr);
        else {
            std::string_view key;
            for (reader.in_.BeginObject(); reader.in_.NextKey(key);) {
                if (key != "objects") {
                    reader.Problem(reader.in_.Line(), "a level has only \"objects\"");
                    reader.in_.Skip();
                    continue;
                }
                for (reader.in_.BeginArray(); reader.in_.NextItem();) reader.ReadObject(nullptr);
            }
        }
    } catch (const JsonError& error) { reader.Problem(error.line, error.what()); }
    for (size_t i = 0; i < reader.waiting_.size(); ++i) {
        try {
            reader.waiting_[i].set();
        } catch (const std::exception& error) { reader.Problem(reader.waiting_[i].line, error.what()); }
    }
    return reader.tops_;
}

Object* SceneReader::ObjectAt(std::string_view path, Object* from) {
    if (path == "." || path.empty()) return from;
    const auto inTops = [&](std::string_view below) -> Object* {
        const size_t slash = below.find('/');
        for (Object* top : tops_) {
            if (tops_.size() == 1)
                if (const Ref<Object> found = top->Child(below)) return found.Get();
            if (top->Name() != below.substr(0, slash)) continue;
            if (slash == std::string_view::npos) return top;
            if (const Ref<Object> found = top->Child(below.substr(slash + 1))) return found.Get();
        }
        return nullptr;
    };
    if (path == "/") return tops_.empty() ? nullptr : tops_.front();
    if (path.front() == '/') return inTops(path.substr(1));
    while (path.starts_with("..")) {
        from = from ? from->Parent() : nullptr;
        if (!from || path.size() <= 3) return from;
        path.remove_prefix(3);
    }
    if (from)
        if (const Ref<Object> found = from->Child(path)) return found.Get();
    if (Object* found = inTops(path)) return found;
    // A name that stands anywhere in the file.
    const size_t slash = path.find('/');
    for (Object* top : tops_) {
        const Ref<Object> first = top->FindBelow(path.substr(0, slash));
        if (!first) continue;
        if (slash == std::string_view::npos) return first.Get();
        if (const Ref<Object> found = first->Child(path.substr(slash + 1))) return found.Get();
    }
    return nullptr;
}

// A wrong value spoils only itself.
void SceneReader::Guarded(const std::function<void()>& read) {
    in_.Peek();
    const size_t begin = in_.Position();
    try {
        read();
    } catch (const JsonError& error) {
        in_.Return(begin);
        in_.Skip();  // throws again if the text itself is broken
        Problem(error.line, error.what());
    }
}

Object* SceneReader::ReadObject(Object* parent) {
    Object* object = nullptr;
    in_.BeginObject();
    ReadMembers(object, parent);
    return object;
}

void SceneReader::ReadMembers(Object*& object, Object* parent) {
    const auto begin = [&](Object* made) {
        object = made;
        if (parent) {
            made->parent_ = parent;
            parent->children_.push_back(made);
        } else tops_.push_back(made);
    };
    std::vector<Component*> outerBrought = std::exchange(brought_, object ? object->components_ : std::vector<Component*>());
    std::string_view key;
    while (in_.NextKey(key)) {
        const std::string name(key);
        if (name == "template") {
            const int line = in_.Line();
            const std::string path = in_.Text();
            if (object) {
                Problem(line, "\"template\" must come first");
                continue;
            }
            const std::shared_ptr<Template> source = Template::Load(path);
            if (!source) Problem(line, fmt::format("no template \"{}\"", path));
            begin(source ? CopyAsleep(source->Tree()) : new Object(World::Name("Object"), true));
            brought_ = object->components_;
            continue;
        }
        if (!object) begin(new Object(World::Name("Object"), true));
        Object* const outer = std::exchange(here_, object);
        if (name[0] >= 'A' && name[0] <= 'Z') ReadComponent(*object, name);
        else if (name == "children") {
            for (in_.BeginArray(); in_.NextItem();) ReadObject(object);
        } else if (name == "change") ReadChanges(*object);
        else {
            Guarded([&] {
                if (ReadOwn(*object, name)) return;
                Problem(in_.Line(), fmt::format("unknown name \"{}\"", name));
                in_.Skip();
            });
        }
        here_ = outer;
    }
    if (!object) begin(new Object(World::Name("Object"), true));
    brought_ = std::move(outerBrought);
}

void SceneReader::ReadChanges(Object& object) {
    std::string_view key;
    for (in_.BeginObject(); in_.NextKey(key);) {
        const std::string path(key);
        Ref<Object> changed = path == "." ? Ref<Object>(&object) : object.Child(path);
        if (!changed) changed = object.FindBelow(path);
        if (!changed) {
            Problem(in_.Line(), fmt::format("no object \"{}\" to change", path));
            in_.Skip();
            continue;
        }
        Object* known = changed.Get();
        in_.BeginObject();
        ReadMembers(known, nullptr);
    }
}

void SceneReader::ReadComponent(Object& object, const std::string& key) {
    const size_t space = key.find(' ');
    const Type* const type = Type::Find(key.substr(0, space));
    if (!type || !type->makeComponent) {
        Problem(in_.Line(), type ? key + " is no component" : "unknown class " + key);
        in_.Skip();
        return;
    }
    Component* component = nullptr;
    if (space == std::string::npos)
        for (Component* one : object.components_)
            if (one->type_ == type) component = one;
    if (space != std::string::npos) {
        const auto next = std::ranges::find_if(brought_, [&](const Component* one) { return one->type_ == type; });
        if (next != brought_.end()) {
            component = *next;
            brought_.erase(next);
        }
    }
    if (!component) {
        component = type->makeComponent();
        object.Attach(component, *type);
    }
    void* const self = reinterpret_cast<char*>(component) - type->component;
    std::string_view field;
    Reading reading{in_, this};
    for (in_.BeginObject(); in_.NextKey(field);) {
        const std::string name(field);
        Guarded([&] {
            if (name == "enabled") component->enabled_ = in_.Bool();
            else if (!type->ReadField(self, name, reading)) {
                Problem(in_.Line(), fmt::format("{} has no field \"{}\"", type->name, name));
                in_.Skip();
            }
        });
    }
}

static void ReadAnchor(RectPlace& rect, Reading& from) {
    if (from.in.Peek() == JsonReader::Kind::Text) {
        const std::string word = from.in.Text();
        if (word == "fill") {
            rect.anchorMin = {0, 0};
            rect.anchorMax = {1, 1};
            rect.position = rect.sizeDelta = {0, 0};
            rect.sized = true;
            return;
        }
        const auto has = [&](const char* part) { return word.find(part) != std::string::npos; };
        if (!has("left") && !has("right") && !has("top") && !has("bottom") && word != "center") from.in.Fail("anchor \"" + word + "\" is unknown");
        rect.anchorMin = {has("left") ? 0.f : has("right") ? 1.f : 0.5f, has("bottom") ? 0.f : has("top") ? 1.f : 0.5f};
        rect.anchorMax = rect.anchorMin;
        return;
    }
    std::vector<float> numbers;
    KindOf<std::vector<float>>().read(&numbers, from);
    if (numbers.size() != 2 && numbers.size() != 4) from.in.Fail("an anchor has two or four numbers");
    rect.anchorMin = {numbers[0], numbers[1]};
    rect.anchorMax = numbers.size() == 4 ? Vector2{numbers[2], numbers[3]} : rect.anchorMin;
    if (numbers.size() == 4) rect.sized = true;
}

bool SceneReader::ReadOwn(Object& object, std::string_view key) {
    Reading reading{in_, this};
    const auto vector3 = [&] {
        Vector3 value(0);
        KindOf<Vector3>().read(&value, reading);
        return value;
    };
    const auto vector2 = [&] {
        Vector2 value(0);
        KindOf<Vector2>().read(&value, reading);
        return value;
    };
    if (key == "name") object.Rename(in_.Text());
    else if (key == "tag") object.tag_ = in_.Text();
    else if (key == "active") object.activeSelf_ = in_.Bool();
    else if (key == "position") object.SetPosition(vector3());
    else if (key == "rotation") object.SetAngles(vector3());
    else if (key == "scale") object.SetScale(vector3());
    else if (key == "layer") {
        if (in_.Peek() == JsonReader::Kind::Number) object.layer_ = static_cast<int>(in_.Int());
        else if (const int layer = LayerNamed(in_.Text()); layer >= 0) object.layer_ = layer;
        else in_.Fail("unknown layer");
    } else if (key == "at") object.SetAnchoredPosition(vector2());
    else if (key == "size") {
        const Vector2 size = vector2();
        RectPlace place = object.MakeRect();
        place.sizeDelta = size;
        place.sized = true;
        object.SetRect(place);
    } else if (key == "pivot") object.SetPivot(vector2());
    else if (key == "anchor") {
        RectPlace place = object.MakeRect();
        ReadAnchor(place, reading);
        object.SetRect(place);
    } else if (key == "margins") {
        Vector4 margins(0);
        KindOf<Vector4>().read(&margins, reading);
        object.SetOffsets({margins.x, margins.y}, {-margins.z, -margins.w});
    } else return false;
    return true;
}

}  // namespace engine
