// Tools that a finger carries over her face: pictures on a canvas, whose tip works on what lies behind it.
#pragma once

#include "engine/canvas.h"
#include "engine/events.h"
#include "engine/rays.h"

namespace game {

using namespace engine;

// Under the finger, and from there by an offset along the tool's own axes: so that the hand does not hide what it does.
void HoldAt(const Ref<Object>& tool, Vector2 finger, Vector3 offset);
// A point of the tool, by its own axes, in pixels of the screen.
Vector2 PointOnScreen(const Object& tool, Vector3 point);
// The place on a canvas that covers a point of the world.
Vector3 OverOnCanvas(const Object& canvas, Vector3 world);
// What lies straight behind a place of the interface, nearest first.
std::vector<RayHit> Behind(Vector3 place);
// The sound of its work, on the tool or below it.
void Hum(const Object& tool, bool on);
// Whoever is treated answers with a state of hers.
void LetHerPlay(std::string_view state);

}  // namespace game
