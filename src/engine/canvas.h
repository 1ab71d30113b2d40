// The flat world of the interface: 768 units high and as wide as the screen allows, in front of the camera that draws it.
//
// What lies below a canvas is drawn in the order of the tree, later things over earlier ones; fingers meet it from the
// top. A canvas inside another one goes with it, unless it sorts for itself. Interface elements have a rectangle
// (see Object), in units of the canvas: 0.01 in the world under the interface's camera.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/camera.h"
#include "engine/object.h"
#include "engine/paint.h"
#include "engine/tinted.h"

namespace engine {

// Components that fingers can hit, within their rectangle.
struct Touchable {
    bool touches = true;
};

class Canvas : public Component {
public:
    static constexpr float Height = 768, Unit = 0.01f;
    enum class Place { Camera, World };

    Ref<Camera> camera;            // who draws it; none: the last camera that sees its layer
    int order = 0;                 // among the canvases of a camera; below 0: behind everything else that it sees
    bool overrideSorting = false;  // of one inside another: its own order counts, not its place in the tree
    Place place = Place::Camera;   // `World`: it stays where it is, with the size and scale of its object
    float distance = 10;           // in front of its camera
    float widest = 0;              // where what it shows ends: on longer screens it is larger instead of wider. 0: nowhere

    static void Describe(auto& type) { FIELDS(type, camera, order, overrideSorting, place, distance, widest); }

    // The nearest one at or above an object, and the outermost one there.
    static Ref<Canvas> Above(const Object& object);
    Ref<Canvas> Root() const;
    Ref<Camera> Drawer() const;
    Vector2 Size() const { return object->Size(); }
    // As on a tablet: there is no room beside what stands in the middle.
    bool IsNarrow() const;
    static bool IsScreenNarrow();  // the same of the whole screen

    // A point of the screen, in pixels from the lower left, in the plane of an interface element and measured from its
    // pivot. None if the element is flat or nobody draws it.
    static std::optional<Vector2> PointOn(const Object& element, Vector2 screen);
    // The middle of an element on the screen.
    static Vector2 OnScreen(const Object& element);
    // The topmost touchable thing there; none if there is nothing.
    static Ref<Object> TopmostAt(Vector2 screen);

    // Once a frame, before drawing: brings grids and canvases up to date. Whoever needs their places at once may call it.
    static void LayOut();
    // Draws the canvases of a camera: those behind everything else, or the others.
    static void Paint(const Camera& camera, Painter& painter, bool behind);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    struct List;

    bool SortsItself() const;
    void Fit();
    Ref<Camera> FindDrawer() const;
    List& Current();
    void Paint(Painter& painter);
    Object* Hit(const Ray& ray);

    std::unique_ptr<List> list_;
    mutable Ref<Camera> drawer_;
    bool changed_ = true, sorted_ = false;
};

template <>
struct Names<Canvas::Place> {
    static constexpr std::pair<std::string_view, Canvas::Place> list[] = {{"camera", Canvas::Place::Camera}, {"world", Canvas::Place::World}};
};

// Fades everything here and below together, or lets fingers through it.
class CanvasGroup : public Component, public Tinted {
public:
    float alpha = 1;
    bool touches = true;
    bool interactable = true;  // buttons below work
    bool alone = false;        // groups further up do not count

    static void Describe(auto& type) { FIELDS(type, alpha, touches, interactable, alone); }
    static bool AllowsInput(const Object& object);  // all groups at and above it
    Color Tint() const override { return {1, 1, 1, alpha}; }
    void SetTint(Color tint) override { alpha = tint.a; }
};

// Things below are seen and touched only within this rectangle.
class Mask : public Component {
public:
    Vector4 margins{0};  // left, bottom, right, top; below 0 lets more be seen

    static void Describe(auto& type) { FIELDS(type, margins); }
    Rect Area() const;
};

}  // namespace engine
