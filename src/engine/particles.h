// Many small pictures that fly out of an object and fade: stars, hearts, steam, a trail behind a flying coin.
//
//     "Particles": {"sprites": ["Particles/star", "Particles/heart"], "bursts": [[0, 20]], "life": [0.5, 0.9],
//                   "shape": "circle", "speed": [1, 3], "gravity": 2, "sizeOverLife": [[0, 0], [0.2, 1], [1, 0]]}
//
// They work in the world and on canvases, there in the order of the tree. All sizes and speeds are units of the object:
// under a scale of 200 an effect that was made for the stage fits the interface. They stand still while the game does.
// Where two numbers are given, each particle takes one in between.
#pragma once

#include <span>
#include <vector>

#include "engine/curve.h"
#include "engine/renderer.h"

namespace engine {

class Particles : public Renderer, public Paintable {
public:
    enum class Shape { Point, Circle, Ring, Ball, Box };

    std::vector<std::shared_ptr<Sprite>> sprites;  // each particle has one of them; none: a white square
    Blend blend = Blend::Alpha;

    bool plays = true;   // by itself, whenever it is switched on
    bool loops = false;  // goes on after `seconds`
    float seconds = 1;   // how long new ones come
    float delay = 0;
    float rate = 0;               // new ones a second
    std::vector<Vector2> bursts;  // [when, how many]
    int most = 500;               // at one time
    bool staysBehind = false;     // what has come out does not follow the object: trails, smoke
    bool warm = false;            // starts as if it had played for long
    bool inRealTime = false;

    Shape shape = Shape::Point;  // where they come out, and in which direction: up in a cone, or away from the middle
    Vector3 area{0.5f};          // half the size of the shape
    float spread = 25;           // degrees around that direction
    float apart = 0;             // on a ring: degrees from one to the next; 0: anywhere
    float first = 0;             // and where the first one is, from the right on

    Vector2 life{1}, speed{1}, size{0.2f};
    Vector2 angle{0}, spin{0};    // degrees, degrees a second
    float gravity = 0, drag = 0;  // drag: how much of the speed is lost in a second, 0..
    float ground = -1e6f;         // so high they come to lie
    float streak = 0;             // drawn as long as their way in so many seconds, and along it: sparks
    std::vector<Color> colors;    // each particle has one of them
    Curve sizeOverLife;
    Gradient colorOverLife;

    static void Describe(auto& type) {
        type.template Base<Renderer>();
        FIELDS(type, sprites, blend, plays, loops, seconds, delay, rate, bursts, most, staysBehind, warm, inRealTime, shape, area, spread, apart,
               first, life, speed, size, angle, spin, gravity, drag, ground, streak, colors, sizeOverLife, colorOverLife);
        type.template Method<&Particles::PlayAll>("Play").template Method<&Particles::StopAll>("Stop");
    }

    // With all systems below, unless told otherwise. `Play` starts anew; `Stop` lets those that fly live out their life.
    void Play(bool below = true);
    void Stop(bool below = true);
    void Clear(bool below = true);
    bool IsPlaying() const { return playing_; }                       // new ones may still come
    bool IsAlive() const { return playing_ || !particles_.empty(); }  // something is to be seen, or will be

    struct Particle {
        Vector3 place{0}, velocity{0};  // of the object, or of the world if it stays behind
        float size = 1, angle = 0, spin = 0;
        float life = 1, age = 0;
        Color color;
        uint16_t sprite = 0;
    };
    // For who makes them by hand; put in what you like.
    std::vector<Particle>& All() { return particles_; }

    Bounds WorldBounds() const override;
    void Draw(DrawList& list) override;
    void Paint(Painter& painter, float alpha) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Engine;
    static void Step();
    void Advance(float passed);
    void Age(float passed);
    void Bear(float passed);
    void BearOne(float age, Vector3 from);
    float Scale() const;  // of a unit of the object in the world
    float Chance(float from, float to);
    float Chance(Vector2 range) { return Chance(range.x, range.y); }
    void PaintAll(Painter& painter, Vector3 right, Vector3 up, float alpha);
    void PlayAll() { Play(); }
    void StopAll() { Stop(); }

    std::vector<Particle> particles_;
    bool playing_ = false;
    float time_ = 0, due_ = 0;  // of this round, before 0 while it waits; what part of a new one the rate has made
    Vector3 place_{0};          // where it was a frame ago
    int onRing_ = 0;            // how many have come there
    uint32_t chance_ = 1;       // of its own, so that sparks change nobody's luck
};

template <>
struct Names<Particles::Shape> {
    static constexpr std::pair<std::string_view, Particles::Shape> list[] = {{"point", Particles::Shape::Point},
                                                                             {"circle", Particles::Shape::Circle},
                                                                             {"ring", Particles::Shape::Ring},
                                                                             {"ball", Particles::Shape::Ball},
                                                                             {"box", Particles::Shape::Box}};
};

}  // namespace engine
