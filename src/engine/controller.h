// State machines for characters, camera rigs and props, from `NAME.controller.json`: which clip belongs to which state
// and what leads from one to the next. ARCHITECTURE.md shows the format. Shared by all animators that follow it.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/clip.h"

namespace engine {

class Controller {
public:
    static std::shared_ptr<Controller> Load(std::string_view path);
    static std::shared_ptr<Controller> Read(std::string path, std::string_view json, const std::string& file = "controller");
    const std::string& Path() const { return path_; }

    struct Parameter {
        enum class Kind { Number, Whole, Switch, Trigger } kind = Kind::Number;
        std::string name;
        float start = 0;
    };
    struct Condition {
        enum class Test { Is, IsNot, Above, Below } test = Test::Is;
        int parameter = 0;
        float value = 0;
    };
    struct Transition {
        int from = -1, to = 0;  // from any state but `to`, if -1
        bool atEnd = false;
        float fade = 0;
        std::vector<Condition> when;
    };
    struct State {
        std::string name;
        std::vector<std::shared_ptr<const Clip>> clips;  // none: at rest; several: at 0, 1, ... of `blend`
        int blend = -1;                                  // the parameter that chooses between them
        float speed = 1;
        bool loop = false;
        std::vector<std::string> hooks;  // classes of code that goes with the state, see StateHook
    };

    int start = 0;
    float fade = 0;  // of `Animator::Play`
    std::vector<Parameter> parameters;
    std::vector<State> states;
    std::vector<Transition> transitions;  // the first one that fits counts

    // -1 if there is none. "Base Layer.Idle" is "Idle".
    int StateNamed(std::string_view name) const;
    int ParameterNamed(std::string_view name) const;

private:
    std::string path_;
};

}  // namespace engine
