#include "engine/canvas.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/grid_layout.h"
#include "engine/lens_shift.h"

namespace engine {

namespace {
const Registered<Canvas, CanvasGroup, Mask> registered;

// In the order in which they were switched on, so that of two alike the newer one lies in front.
PerRun<std::vector<Ref<Canvas>>> canvases;

// Where a ray meets the plane of an element, in its own units.
bool Meet(const Ray& ray, Vector3 u, Vector3 v, const Matrix& world, Vector2& point) {
    const Vector3 x(world[0]), y(world[1]), to = ray.origin - Vector3(world[3]);
    const float xu = glm::dot(x, u), xv = glm::dot(x, v), yu = glm::dot(y, u), yv = glm::dot(y, v);
    const float area = xu * yv - yu * xv;
    if (std::abs(area) < 1e-12f) return false;
    const float tu = glm::dot(to, u), tv = glm::dot(to, v);
    point = {(tu * yv - tv * yu) / area, (xu * tv - xv * tu) / area};
    return true;
}

void Across(const Ray& ray, Vector3& u, Vector3& v) {
    u = std::abs(ray.direction.y) < 0.9f ? Vector3(0, 1, 0) : Vector3(1, 0, 0);
    v = glm::normalize(glm::cross(ray.direction, u));
    u = glm::cross(v, ray.direction);
}
}  // namespace

// Everything below a canvas as one flat list, made anew only when the tree has changed.
struct Canvas::List {
    struct Group {
        CanvasGroup* group;
        int outer;
        float alpha;
    };
    struct Step {
        enum Kind : uint8_t { Draw, Clip, EndClip } kind;
        int group;
        Component* component;
        Paintable* paint;
    };
    struct Target {
        Component* component;
        Touchable* touchable;
        int group, mask;
    };
    struct Window {
        Mask* mask;
        int outer;
    };
    std::vector<Group> groups;
    std::vector<Step> steps;
    std::vector<Target> targets;
    std::vector<Window> windows;

    void Make(Object& top) {
        groups.clear();
        steps.clear();
        targets.clear();
        windows.clear();
        int outer = -1;
        std::vector<CanvasGroup*> above;
        for (const Object* object = top.Parent(); object; object = object->Parent())
            if (const auto group = object->Get<CanvasGroup>()) above.push_back(group.Get());
        for (size_t i = above.size(); i-- > 0;) outer = Add(above[i], outer);
        Add(top, outer, -1, true);
    }
    int Add(CanvasGroup* group, int outer) {
        groups.push_back({group, outer, 1});
        return static_cast<int>(groups.size()) - 1;
    }
    void Add(Object& object, int group, int window, bool top) {
        if (!object.Active()) return;
        Mask* mask = nullptr;
        for (Component* component : object.Components()) {
            if (component->Expired()) continue;
            const Type& type = component->GetType();
            if (type.info == &typeid(CanvasGroup)) group = Add(static_cast<CanvasGroup*>(component), group);
            else if (type.info == &typeid(Mask)) mask = static_cast<Mask*>(component);
            else if (type.info == &typeid(Canvas) && !top) {
                const Canvas& inner = *static_cast<Canvas*>(component);
                if (inner.overrideSorting || !inner.Enabled()) return;
            }
        }
        for (Component* component : object.Components()) {
            if (component->Expired()) continue;
            const Type& type = component->GetType();
            if (type.paintable) steps.push_back({Step::Draw, group, component, type.paintable(component)});
            if (type.touchable) targets.push_back({component, type.touchable(component), group, window});
        }
        if (mask) {
            steps.push_back({Step::Clip, group, mask, nullptr});
            windows.push_back({mask, window});
            window = static_cast<int>(windows.size()) - 1;
        }
        for (Object* child : object.Children()) Add(*child, group, window, false);
        if (mask) steps.push_back({Step::EndClip, group, mask, nullptr});
    }
    bool Touched(int group) const {
        for (; group >= 0; group = groups[group].outer) {
            const CanvasGroup& one = *groups[group].group;
            if (!one.Enabled()) continue;
            if (!one.touches) return false;
            if (one.alone) return true;
        }
        return true;
    }
};

void Canvas::OnCreated() {
    if (!list_) list_ = std::make_unique<List>();
    object->Watch(&changed_);
    Fit();
}

void Canvas::OnEnabled() {
    canvases->push_back(this);
    Fit();
    object->TellWatchers();
}

void Canvas::OnDisabled() {
    std::erase_if(*canvases, [this](const Ref<Canvas>& one) { return !one || one == this; });
    object->TellWatchers();
}

void Canvas::OnDestroyed() { object->Watch(nullptr); }

Ref<Canvas> Canvas::Above(const Object& object) { return object.GetAbove<Canvas>(); }

Ref<Canvas> Canvas::Root() const {
    const Canvas* root = this;
    for (const Object* above = object->Parent(); above; above = above->Parent())
        if (const auto outer = above->Get<Canvas>()) root = outer.Get();
    return const_cast<Canvas*>(root);
}

bool Canvas::SortsItself() const { return overrideSorting || Root() == this; }

static constexpr float Narrow = 1300;

bool Canvas::IsScreenNarrow() { return Height * Screen::Shape() < Narrow; }

// One that stands in the world has a size of its own: there the screen says it.
bool Canvas::IsNarrow() const { return place == Place::World ? IsScreenNarrow() : Size().x < Narrow; }

Ref<Camera> Canvas::FindDrawer() const {
    const Ref<Canvas> root = Root();
    if (camera) return camera;
    if (root->camera) return root->camera;
    Ref<Camera> last;
    for (const Ref<Camera>& one : Camera::All())
        if (!one->target && one->Sees(root->object->Layer())) last = one;
    return last;
}

Ref<Camera> Canvas::Drawer() const {
    if (!drawer_ || !drawer_->Working() || (camera && drawer_ != camera)) drawer_ = FindDrawer();
    return drawer_;
}

void Canvas::LayOut() {
    GridLayout::LayOutAll();
    if (!canvases.Made()) return;
    for (size_t i = 0; i < canvases->size(); ++i) {
        const Ref<Canvas> one = (*canvases)[i];
        if (!one) continue;
        one->drawer_ = one->FindDrawer();
        one->Fit();
    }
}

// The outermost canvas fills the view of its camera, wherever that looks; or only the part of it that its own anchors span.
void Canvas::Fit() {
    if (place != Place::Camera || Root() != this) return;
    const Ref<Camera> drawer = Drawer();
    const Vector2 pixels = drawer ? drawer->PixelSize() : Vector2(Screen::Width(), Screen::Height());
    const float wide = std::round(Height * pixels.x / std::max(pixels.y, 1.f)), larger = widest > 0 ? std::max(wide / widest, 1.f) : 1;
    const Vector2 whole = Vector2(wide, Height) / larger;
    const RectPlace& rect = object->GetRect();
    Vector2 size = whole, aside = drawer && !drawer->orthographic ? LensShift::Of(*drawer->object) * whole * -0.5f : Vector2(0);
    for (int axis = 0; axis < 2; ++axis) {
        const float from = rect.anchorMin[axis], to = rect.anchorMax[axis];
        if (to <= from) continue;
        size[axis] = std::round(whole[axis] * (to - from));
        aside[axis] += whole[axis] * (from + to - 1) / 2;
    }
    if (!object->HasRect() || rect.size != size || rect.pivot != Vector2(0.5f)) {
        object->SetPivot({0.5f, 0.5f});
        object->SetSize(size);
    }
    float scale = Unit;
    if (drawer) {
        const float half = drawer->orthographic ? drawer->size : distance * std::tan(glm::radians(drawer->fieldOfView) / 2);
        scale = half * 2 / whole.y;
        const Quaternion turn = drawer->object->WorldRotation();
        const Vector3 at = drawer->object->WorldPosition() + turn * Vector3(aside * scale, distance);
        if (object->WorldRotation() != turn) object->SetWorldRotation(turn);
        if (object->WorldPosition() != at) object->SetWorldPosition(at);
    }
    if (object->Scale() != Vector3(scale)) object->SetScale(scale);
}

Canvas::List& Canvas::Current() {
    if (changed_ || sorted_ != overrideSorting) {
        if (sorted_ != overrideSorting) object->TellWatchers();  // an outer canvas leaves it out or takes it in
        sorted_ = overrideSorting;
        changed_ = false;
        list_->Make(*object);
    }
    return *list_;
}

// Those that stand on their own, the ones in front last.
static void Sort(std::vector<Canvas*>& sorted) {
    std::ranges::stable_sort(sorted, [](const Canvas* a, const Canvas* b) { return a->order < b->order; });
}

void Canvas::Paint(const Camera& camera, Painter& painter, bool behind) {
    if (!canvases.Made()) return;
    std::vector<Canvas*> mine;
    for (const Ref<Canvas>& one : *canvases)
        if (one && (one->order < 0) == behind && one->SortsItself() && one->Drawer() == &camera) mine.push_back(one.Get());
    Sort(mine);
    for (Canvas* one : mine) one->Paint(painter);
}

namespace {
// What is surely hidden by a mask need not be painted: most of a long list.
class Sight {
public:
    explicit Sight(const Mask& mask) {
        const Matrix& world = mask.object->World();
        const Rect area = mask.Area();
        const Vector3 x(world[0]), y(world[1]);
        center_ = TimesPoint(world, Vector3(area.Center(), 0));
        unit_ = std::max(glm::length(x), glm::length(y));
        x_ = x / std::max(glm::length(x), 1e-9f);
        y_ = y / std::max(glm::length(y), 1e-9f);
        half_ = area.size * 0.5f * Vector2(glm::length(x), glm::length(y));
    }
    bool Misses(const Object& object) const {
        const Vector2 size = object.Size();
        if (size.x <= 0 || size.y <= 0) return false;  // unknown, not small
        const Matrix& world = object.World();
        const Vector3 away = TimesPoint(world, Vector3(object.LocalRect().Center(), 0)) - center_;
        constexpr float Beyond = 100;  // units that badges and long words may reach out of their rectangle
        const float reach = (glm::length(Vector3(world[0])) * size.x + glm::length(Vector3(world[1])) * size.y) / 2 + Beyond * unit_;
        return std::abs(glm::dot(away, x_)) > half_.x + reach || std::abs(glm::dot(away, y_)) > half_.y + reach;
    }

private:
    Vector3 center_, x_, y_;
    Vector2 half_;
    float unit_;
};
}  // namespace

void Canvas::Paint(Painter& painter) {
    List& list = Current();
    static std::vector<Sight> masks;
    masks.clear();
    for (List::Group& one : list.groups) {
        one.alpha = one.group->Enabled() ? Clamp01(one.group->alpha) : 1;
        if (one.outer >= 0 && !(one.group->alone && one.group->Enabled())) one.alpha *= list.groups[one.outer].alpha;
    }
    for (size_t i = 0; i < list.steps.size(); ++i) {
        const List::Step& step = list.steps[i];
        if (!step.component->Enabled() || step.component->Expired()) continue;
        if (step.kind == List::Step::Clip) {
            const Mask& mask = *static_cast<Mask*>(step.component);
            painter.PushClip(mask.object->World(), mask.Area());
            masks.emplace_back(mask);
            continue;
        }
        if (step.kind == List::Step::EndClip) {
            painter.PopClip();
            masks.pop_back();
            continue;
        }
        if (!masks.empty() && masks.back().Misses(*step.component->object)) continue;
        const float alpha = step.group < 0 ? 1 : list.groups[step.group].alpha;
        const bool gone = Vector3(step.component->object->World()[0]) == Vector3(0);  // many pop-ups wait at scale 0
        if (alpha > 0 && !gone) step.paint->Paint(painter, alpha);
    }
}

Object* Canvas::Hit(const Ray& ray) {
    List& list = Current();
    Vector3 u, v;
    Across(ray, u, v);
    // What a mask hides is not there.
    std::vector<bool> open(list.windows.size());
    for (size_t i = 0; i < list.windows.size(); ++i) {
        const List::Window& window = list.windows[i];
        Vector2 point;
        open[i] = (window.outer < 0 || open[window.outer]) &&
                  (!window.mask->Enabled() || (Meet(ray, u, v, window.mask->object->World(), point) && window.mask->Area().Contains(point)));
    }
    for (size_t i = list.targets.size(); i-- > 0;) {
        const List::Target& target = list.targets[i];
        if (!target.touchable->touches || !target.component->Enabled() || (target.mask >= 0 && !open[target.mask])) continue;
        Object& object = *target.component->object;
        Vector2 point;
        if (!Meet(ray, u, v, object.World(), point) || !object.LocalRect().Contains(point)) continue;
        if (!target.component->Expired() && list.Touched(target.group)) return &object;
    }
    return nullptr;
}

Ref<Object> Canvas::TopmostAt(Vector2 screen) {
    if (!canvases.Made()) return nullptr;
    std::vector<Ref<Camera>> cameras = Camera::All();
    std::vector<Canvas*> mine;
    for (size_t i = cameras.size(); i-- > 0;) {
        const Vector4 part = cameras[i]->viewport;
        const Vector2 whole(Screen::Width(), Screen::Height());
        if (cameras[i]->target || !Rect{Vector2(part) * whole, Vector2(part.z, part.w) * whole}.Contains(screen)) continue;
        mine.clear();
        for (const Ref<Canvas>& one : *canvases)
            if (one && one->SortsItself() && one->Drawer() == cameras[i]) mine.push_back(one.Get());
        if (mine.empty()) continue;
        Sort(mine);
        const Ray ray = cameras[i]->RayThrough(screen);
        for (size_t k = mine.size(); k-- > 0;)
            if (Object* const hit = mine[k]->Hit(ray)) return hit;
    }
    return nullptr;
}

static Ref<Camera> DrawerOf(const Object& element) {
    const Ref<Canvas> above = Canvas::Above(element);
    return above ? above->Drawer() : Camera::Main();
}

Vector2 Canvas::OnScreen(const Object& element) {
    return Vector2(DrawerOf(element)->ToScreen(element.ToWorld(Vector3(element.LocalRect().Center(), 0))));
}

std::optional<Vector2> Canvas::PointOn(const Object& element, Vector2 screen) {
    const Ref<Camera> drawer = DrawerOf(element);
    if (!drawer) return std::nullopt;
    const Ray ray = drawer->RayThrough(screen);
    Vector3 u, v;
    Across(ray, u, v);
    Vector2 point;
    if (!Meet(ray, u, v, element.World(), point)) return std::nullopt;
    return point;
}

bool CanvasGroup::AllowsInput(const Object& object) {
    for (const Object* one = &object; one; one = one->Parent()) {
        const auto group = one->Get<CanvasGroup>();
        if (!group || !group->Enabled()) continue;
        if (!group->interactable) return false;
        if (group->alone) return true;
    }
    return true;
}

Rect Mask::Area() const {
    const Rect rect = object->LocalRect();
    return {rect.position + Vector2(margins.x, margins.y), rect.size - Vector2(margins.x + margins.z, margins.y + margins.w)};
}

}  // namespace engine
