// Models: glTF files become trees of objects with meshes, bones and clips.
//
// Files look along +z and have x to the left; places and turns are brought into the game's directions here, once.
#pragma once

#include <memory>
#include <string>
#include <vector>

namespace engine {

class Clip;
class Object;

// The objects of a `.glb`, asleep; the top one is named after the file. Throws when the file is broken.
Object* ReadModel(const std::string& file);
Object* ReadModel(const std::string& name, const std::string& bytes);
// Its clips, turned to the game's directions like the objects. Throws when the file is broken.
std::vector<std::shared_ptr<Clip>> ReadClips(const std::string& file);
std::vector<std::shared_ptr<Clip>> ReadClipsFrom(const std::string& bytes);

}  // namespace engine
