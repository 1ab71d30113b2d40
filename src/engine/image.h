// Pictures on a canvas.
#pragma once

#include <memory>

#include "engine/canvas.h"
#include "engine/material.h"
#include "engine/texture.h"
#include "engine/tinted.h"

namespace engine {

// What images and texts have in common. All of it may be written at any time.
class Graphic : public Component, public Paintable, public Touchable, public Tinted {
public:
    Color color;
    std::shared_ptr<Material> material;  // in place of the plain look

    static void Describe(auto& type) { FIELDS(type, color, material, touches); }
    void OnCreated() override { object->MakeRect(); }
    Color Tint() const override { return color; }
    void SetTint(Color tint) override { color = tint; }
};

// A sprite in its object's rectangle, or as large as it is drawn if the object has no size. Frames keep their borders
// (see Sprite); one that has borders at its sides only keeps the shape of its ends at any height.
class Image : public Graphic {
public:
    // How the picture is cut: to a part of its width, its height or its round.
    enum class Fill { None, Horizontal, Vertical, Radial };

    std::shared_ptr<Sprite> sprite;
    std::shared_ptr<Sprite> overrideSprite;  // shown instead, while there is one
    bool keepAspect = false;
    bool tiled = false;
    Blend blend = Blend::Alpha;
    Fill fill = Fill::None;
    float amount = 1;       // 0..1
    bool clockwise = true;  // else the fill begins at the other end
    float fillStart = 0;    // of a round: degrees from the top, clockwise

    static void Describe(auto& type) {
        type.template Base<Graphic>();
        FIELDS(type, sprite, keepAspect, tiled, blend, fill, amount, clockwise, fillStart);
        METHODS(type, SetNativeSize);
    }
    void SetNativeSize();
    void OnCreated() override;
    void Paint(Painter& painter, float alpha) override;

    float Filled() const override { return amount; }
    void SetFilled(float filled) override { amount = filled; }
    std::shared_ptr<Sprite> Picture() const override { return sprite; }
    void SetPicture(std::shared_ptr<Sprite> picture) override { sprite = std::move(picture); }

private:
    const Sprite* Shown() const { return overrideSprite ? overrideSprite.get() : sprite.get(); }
};

template <>
struct Names<Image::Fill> {
    static constexpr std::pair<std::string_view, Image::Fill> list[] = {
        {"none", Image::Fill::None}, {"horizontal", Image::Fill::Horizontal}, {"vertical", Image::Fill::Vertical}, {"radial", Image::Fill::Radial}};
};
// A texture, or a part of one: photos, cameras, what another camera draws.
class RawImage : public Graphic {
public:
    std::shared_ptr<Texture> texture;
    Rect part{{0, 0}, {1, 1}};  // of the texture, from its lower left

    static void Describe(auto& type) {
        type.template Base<Graphic>();
        FIELDS(type, texture, part);
    }
    // Cuts the texture so that it covers the rectangle without being stretched.
    void Cover();
    void Paint(Painter& painter, float alpha) override;
};

}  // namespace engine
