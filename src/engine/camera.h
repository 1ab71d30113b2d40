// A camera draws the layers that it sees into a part of the screen or into a texture. Cameras draw in the order of their
// depth, each with the canvases that belong to it: so a picture can lie behind the dancer and a button in front of her.
#pragma once

#include <vector>

#include "engine/object.h"
#include "engine/texture.h"

namespace engine {

class Material;

struct Ray {
    Vector3 origin{0}, direction{0, 0, 1};
    Vector3 At(float distance) const { return origin + direction * distance; }
};

class Camera : public Component {
public:
    enum class Clear { Color, Depth, Nothing };

    bool orthographic = false;
    float size = 3.84f;  // half the visible height, if orthographic
    float fieldOfView = 60;
    float nearest = 0.1f, farthest = 1000;
    float depth = 0;
    Clear clear = Clear::Color;
    Color color{0, 0, 0, 1};
    Vector4 viewport{0, 0, 1, 1};  // left, bottom, width, height as parts of the screen
    std::vector<int> layers;       // empty: all but the interface's
    std::shared_ptr<RenderTexture> target;
    std::shared_ptr<Material> effect;  // draws the finished picture

    static void Describe(auto& type) { FIELDS(type, orthographic, size, fieldOfView, nearest, farthest, depth, clear, color, viewport, layers); }

    // The camera tagged "MainCamera", else the first one.
    static Ref<Camera> Main();
    static std::vector<Ref<Camera>> All();  // in the order in which they draw

    Matrix View() const;
    Matrix Projection() const;
    Vector2 PixelSize() const;  // of what it draws into
    bool Sees(int layer) const;
    // Screen points are pixels from the lower left; z is the distance from the camera.
    Vector3 ToScreen(Vector3 world) const;
    Vector3 ToWorld(Vector3 screen) const;
    Vector3 ToViewport(Vector3 world) const;  // 0..1
    Vector3 FromViewport(Vector3 viewport) const;
    Ray RayThrough(Vector2 screen) const;
    // Draws now, with everything as it stands at this moment; also while it is switched off. A picture that is named takes the
    // place of its target this once.
    void Render(std::shared_ptr<RenderTexture> into = nullptr);
    // All settings of another one, but not its place.
    void CopyFrom(const Camera& other);

    void OnEnabled() override;
    void OnDisabled() override;
};

template <>
struct Names<Camera::Clear> {
    static constexpr std::pair<std::string_view, Camera::Clear> list[] = {
        {"color", Camera::Clear::Color}, {"depth", Camera::Clear::Depth}, {"nothing", Camera::Clear::Nothing}};
};

// The size of the screen in pixels and its density.
class Screen {
public:
    static int Width();
    static int Height();
    static float Shape() { return static_cast<float>(Width()) / static_cast<float>(Height()); }  // its width by its height
    static float DotsPerInch();
    static Rect SafeArea();  // in pixels, from the lower left
    // All that it shows, drawn anew as everything stands now.
    static std::shared_ptr<Texture> Picture();
};

}  // namespace engine
