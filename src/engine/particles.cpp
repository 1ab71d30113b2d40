#include "engine/particles.h"

#include <algorithm>
#include <numbers>

#include "engine/canvas.h"
#include "engine/drawing.h"
#include "engine/engine.h"
#include "engine/time.h"

namespace engine {

namespace {
const Registered<Particles> registered;
PerRun<std::vector<Particles*>> systems;  // switched on
PerRun<uint32_t> made;

constexpr float pi = std::numbers::pi_v<float>;
}  // namespace

// Asked for

template <class Call>
static void EachBelow(Particles& top, bool below, Call call) {
    if (!below) return call(top);
    for (const Ref<Particles>& one : top.object->AllBelow<Particles>()) call(*one);
}

void Particles::Play(bool below) {
    EachBelow(*this, below, [](Particles& one) {
        one.playing_ = true;
        one.time_ = -one.delay;
        one.due_ = 0;
        one.onRing_ = 0;
        one.place_ = one.object->WorldPosition();
        float most = one.rate * one.life.y;
        for (const Vector2 burst : one.bursts) most += burst.y;
        one.particles_.reserve(static_cast<size_t>(std::clamp(most + 1, 0.f, static_cast<float>(one.most))));
        if (!one.warm) return;
        constexpr float step = 0.1f;
        for (float passed = 0; passed < std::min(one.life.y, 20.f); passed += step) one.Advance(step);
    });
}

void Particles::Stop(bool below) {
    EachBelow(*this, below, [](Particles& one) { one.playing_ = false; });
}

void Particles::Clear(bool below) {
    EachBelow(*this, below, [](Particles& one) { one.particles_.clear(); });
}

void Particles::OnEnabled() {
    Renderer::OnEnabled();
    systems->push_back(this);
    if (chance_ == 1) chance_ = 0x9e3779b9u * ++*made;
    if (plays || playing_) Play(false);
}

void Particles::OnDisabled() {
    Renderer::OnDisabled();
    std::erase(*systems, this);
    playing_ = false;
    particles_.clear();
}

// What happens in a frame

void Particles::Step() {
    if (!systems.Made()) return;
    for (Particles* const one : *systems)
        if (one->IsAlive()) one->Advance(one->inRealTime ? Time::UnscaledDelta() : Time::Delta());
}

void Particles::Advance(float passed) {
    if (passed <= 0) return;
    Age(passed);
    if (playing_) Bear(passed);
    place_ = object->WorldPosition();
}

void Particles::Age(float passed) {
    const Vector3 down = staysBehind ? Vector3(0, -Scale(), 0) : glm::inverse(object->WorldRotation()) * Vector3(0, -1, 0);
    const Vector3 fall = down * (gravity * passed);
    const float kept = drag > 0 ? std::exp(-drag * passed) : 1;
    for (Particle& one : particles_) {
        one.age += passed;
        one.velocity = one.velocity * kept + fall;
        one.place += one.velocity * passed;
        one.angle += one.spin * passed;
        if (one.place.y < ground) one.place.y = ground, one.velocity = Vector3(0), one.spin = 0;
    }
    std::erase_if(particles_, [](const Particle& one) { return one.age >= one.life; });
}

void Particles::Bear(float passed) {
    const float end = std::max(seconds, 1e-3f);
    // On its way through the frame the object leaves an even trail.
    const Vector3 way = (place_ - object->WorldPosition()) / passed;
    float from = time_, to = time_ + passed;
    for (bool again = true; again;) {
        const float until = std::min(to, end);
        for (const Vector2 burst : bursts)
            for (int i = 0; burst.x >= from && burst.x < until && i < static_cast<int>(burst.y); ++i) BearOne(0, Vector3(0));
        for (due_ += rate * std::max(0.f, until - std::max(from, 0.f)); due_ >= 1; --due_) {
            const float age = std::min((due_ - 1) / rate + to - until, passed);
            BearOne(age, way * age);
        }
        again = to >= end && loops;
        if (to >= end && !loops) playing_ = false;
        if (again) from = 0, to -= end;
    }
    time_ = to;
}

void Particles::BearOne(float age, Vector3 from) {
    if (static_cast<int>(particles_.size()) >= most) return;
    Particle one;
    const float around = apart > 0 ? glm::radians(first + apart * static_cast<float>(onRing_++)) : Chance(0, 2 * pi), height = Chance(-1, 1);
    const Vector3 flat(std::cos(around), std::sin(around), 0);
    const Vector3 ball(flat.x * std::sqrt(1 - height * height), height, flat.y * std::sqrt(1 - height * height));
    Vector3 direction(0, 1, 0);
    switch (shape) {
        case Shape::Point: break;
        case Shape::Circle: one.place = (direction = flat) * std::sqrt(Chance(0, 1)); break;
        case Shape::Ring: one.place = direction = flat; break;
        case Shape::Ball: one.place = (direction = ball) * std::cbrt(Chance(0, 1)); break;
        case Shape::Box: one.place = {Chance(-1, 1), Chance(-1, 1), Chance(-1, 1)}; break;
    }
    one.place *= area;
    // Anywhere in a cone around the direction.
    const float turn = Chance(0, 2 * pi), tilt = glm::radians(spread) * std::sqrt(Chance(0, 1));
    const Vector3 side = std::abs(direction.z) < 0.9f ? glm::normalize(glm::cross(direction, Vector3(0, 0, 1))) : Vector3(1, 0, 0);
    const Vector3 other = glm::cross(direction, side);
    direction = direction * std::cos(tilt) + (side * std::cos(turn) + other * std::sin(turn)) * std::sin(tilt);

    one.velocity = direction * Chance(speed);
    one.size = Chance(size);
    one.angle = Chance(angle);
    one.spin = Chance(spin);
    one.life = Chance(life);
    one.age = age;
    if (!colors.empty()) one.color = colors[static_cast<size_t>(Chance(0, static_cast<float>(colors.size()))) % colors.size()];
    if (!sprites.empty()) one.sprite = static_cast<uint16_t>(static_cast<size_t>(Chance(0, static_cast<float>(sprites.size()))) % sprites.size());
    if (staysBehind) {
        one.place = object->ToWorld(one.place) + from;
        one.velocity = object->WorldRotation() * one.velocity * Scale();
        one.size *= Scale();
    }
    one.place += one.velocity * age;
    particles_.push_back(one);
}

float Particles::Scale() const {
    const Matrix& world = object->World();
    return std::max(glm::length(Vector3(world[0])), glm::length(Vector3(world[1])));
}

float Particles::Chance(float from, float to) {
    chance_ ^= chance_ << 13;
    chance_ ^= chance_ >> 17;
    chance_ ^= chance_ << 5;
    return from + (to - from) * (static_cast<float>(chance_ >> 8) / 16777216.f);
}

// Seen

Bounds Particles::WorldBounds() const {
    Bounds all{object->WorldPosition(), object->WorldPosition()};
    const float scale = staysBehind ? 1 : Scale();
    for (const Particle& one : particles_) {
        const Vector3 place = staysBehind ? one.place : object->ToWorld(one.place), half(one.size * scale);
        all.low = glm::min(all.low, place - half);
        all.high = glm::max(all.high, place + half);
    }
    return all;
}

void Particles::Draw(DrawList& list) {
    if (particles_.empty() || Canvas::Above(*object)) return;
    const Quaternion camera = list.GetCamera().object->WorldRotation();
    list.StandAt(object->WorldPosition(), order);
    PaintAll(list, camera * Vector3(1, 0, 0), camera * Vector3(0, 1, 0), 1);
}

void Particles::Paint(Painter& painter, float alpha) {
    const Ref<Canvas> canvas = Canvas::Above(*object);
    if (particles_.empty() || !canvas) return;
    const Quaternion turn = canvas->object->WorldRotation();
    PaintAll(painter, turn * Vector3(1, 0, 0), turn * Vector3(0, 1, 0), alpha);
}

void Particles::PaintAll(Painter& painter, Vector3 right, Vector3 up, float alpha) {
    static std::vector<PaintPoint> points;
    static std::vector<uint16_t> indices;
    constexpr size_t atOnce = 16000;  // that indices can count
    const float scale = staysBehind ? 1 : Scale();
    Material* const material = materials.empty() ? nullptr : materials.front().get();
    for (size_t picture = 0; picture < std::max<size_t>(sprites.size(), 1); ++picture) {
        const Sprite* const sprite = sprites.empty() ? nullptr : sprites[picture].get();
        const Vector2 shape = sprite ? sprite->size / std::max({sprite->size.x, sprite->size.y, 1e-6f}) : Vector2(1);
        const auto flush = [&] {
            if (!points.empty()) painter.Triangles(points, indices, sprite ? sprite->texture.get() : nullptr, blend, material);
            points.clear();
            indices.clear();
        };
        for (const Particle& one : particles_) {
            if (one.sprite != picture) continue;
            const float part = one.age / one.life;
            const float half = one.size * scale * sizeOverLife.At(part, 1) / 2;
            float turn = glm::radians(one.angle), along = half;
            if (streak > 0) {
                const Vector3 way = staysBehind ? one.velocity : object->WorldRotation() * one.velocity * scale;
                const Vector2 seen(glm::dot(way, right), glm::dot(way, up));
                turn = std::atan2(-seen.x, seen.y);
                along = std::max(half, glm::length(seen) * streak / 2);
            }
            const Color color = one.color * colorOverLife.At(part, Color());
            if (half <= 0 || color.a * alpha <= 0) continue;
            const Vector3 x = (right * std::cos(turn) + up * std::sin(turn)) * (half * shape.x);
            const Vector3 y = (up * std::cos(turn) - right * std::sin(turn)) * (along * shape.y);
            const Vector3 place = staysBehind ? one.place : object->ToWorld(one.place);
            const uint32_t packed = Packed(color.WithAlpha(color.a * alpha));
            const auto first = static_cast<uint16_t>(points.size());
            points.insert(
                points.end(),
                {{place - x - y, {0, 0}, packed}, {place + x - y, {1, 0}, packed}, {place + x + y, {1, 1}, packed}, {place - x + y, {0, 1}, packed}});
            for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<uint16_t>(first + corner));
            if (points.size() / 4 >= atOnce) flush();
        }
        flush();
    }
}

}  // namespace engine
