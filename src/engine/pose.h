// Binds clips to a tree of objects and lays them over each other: what animators and clip players have in common.
//
// Parts are found by name, the first one in the order of the tree, also among inactive ones; a part that is missing is
// skipped. What each part was like before a clip touched it is its rest.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/clip.h"
#include "engine/object.h"
#include "engine/tinted.h"

namespace engine {

class Pose {
public:
    explicit Pose(Object* root = nullptr) : root_(root) {}

    // One frame: the clips as they are at some moment, by weights that make 1 together, then all is written.
    void Begin();
    void Mix(const Clip& clip, float time, float weight);
    void MixKept(float weight);
    // What no clip moves any more goes back to its rest once; without `toRest` it stays as it is.
    void Apply(bool toRest);

    void Keep();  // what was written last, for `MixKept`
    // All is as it was before the first clip; parts are looked for anew afterwards.
    void Rest();
    // True when there is nothing to move, or an object that was moved is gone: another one of its name may have come.
    bool Lost() const { return lost_ || !root_; }

private:
    struct Part {
        Ref<Object> object;
        Vector3 position, scale;
        Quaternion turn;
    };
    struct Slot {
        Ref<Object> object;
        Clip::Property property;
        int8_t axis;
        bool resting = true;
        float weight = 0;
        Vector4 value{0}, last{0}, kept{0}, rest{0};
        Ref<Tinted> tinted;
    };

    static void Lay(Slot& slot, Vector4 next, float weight);
    const std::vector<int>& Bind(const Clip& clip);
    const Part* FindPart(const std::string& name);
    int FindSlot(const Part& part, Clip::Property property, int8_t axis);
    float NumberOf(const std::shared_ptr<Sprite>& sprite);
    Vector4 Present(const Slot& slot) const;
    void Write(Slot& slot, Vector4 value);

    Ref<Object> root_;
    std::unordered_map<std::string, Part> parts_;
    std::vector<Slot> slots_;
    std::unordered_map<uint32_t, std::vector<int>> bound_;  // of each clip: the slots of its tracks, -1 for a missing part
    std::vector<Clip::Moment> moments_;
    std::vector<std::shared_ptr<Sprite>> sprites_;  // slots hold their numbers
    bool lost_ = false;
};

}  // namespace engine
