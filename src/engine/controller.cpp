#include "engine/controller.h"

#include <charconv>

#include "engine/animator.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/type.h"

namespace engine {

namespace {

class ControllerReader {
public:
    ControllerReader(Controller& controller, std::string_view json, const std::string& file) : to_(controller), in_(json, true), file_(file) {}

    void Read() {
        std::string_view key;
        std::string start;
        int startLine = 0;
        for (in_.BeginObject(); in_.NextKey(key);) {
            if (key == "clips") ReadFiles();
            else if (key == "parameters") ReadParameters();
            else if (key == "states") ReadStates();
            else if (key == "transitions") {
                for (in_.BeginArray(); in_.NextItem();) ReadTransition();
            } else if (key == "fade") to_.fade = in_.Float();
            else if (key == "start") {
                startLine = in_.Line();
                start = in_.Text();
            } else in_.Fail("a controller has no \"" + std::string(key) + "\"");
        }
        if (to_.states.empty()) in_.Fail("a controller needs states");
        // Names may be used before they are told.
        for (size_t i = 0; i < states_.size(); ++i) Finish(to_.states[i], static_cast<int>(i), states_[i]);
        for (size_t i = 0; i < transitions_.size(); ++i) Finish(to_.transitions[i], transitions_[i]);
        line_ = startLine;
        if (!start.empty()) to_.start = StateNamed(start, 0);
        to_.transitions.insert(to_.transitions.end(), nexts_.begin(), nexts_.end());
        for (Controller::Transition& one : to_.transitions)
            if (one.fade < 0) one.fade = to_.fade;
    }

private:
    struct NamesOfState {
        int line = 0;
        std::vector<std::string> clips;
        std::string blend, next;
        float fade = -1;
        std::optional<bool> loop;
    };
    struct NamesOfTransition {
        int line = 0;
        std::string from, to;
        std::vector<std::string> when;
    };

    // The rest of the file is still read.
    void Problem(const std::string& text) { Log::Error("{}:{}: {}", file_, line_, text); }

    int StateNamed(const std::string& name, int otherwise) {
        const int state = to_.StateNamed(name);
        if (state < 0) Problem("no state \"" + name + "\"");
        return state < 0 ? otherwise : state;
    }
    int ParameterNamed(const std::string& name) {
        const int parameter = to_.ParameterNamed(name);
        if (parameter < 0) Problem("no parameter \"" + name + "\"");
        return parameter;
    }

    void ReadFiles() {
        for (in_.BeginArray(); in_.NextItem();) {
            line_ = in_.Line();
            const std::string path = in_.Text();
            if (auto file = Clips::Load(path)) files_.push_back(std::move(file));
            else Problem("no clips \"" + path + "\"");
        }
    }

    std::shared_ptr<const Clip> FindClip(const std::string& name) {
        for (const auto& file : files_)
            if (auto clip = file->Find(name)) return clip;
        Problem("no clip \"" + name + "\"");
        return nullptr;
    }

    void ReadParameters() {
        using Kind = Controller::Parameter::Kind;
        std::string_view key;
        for (in_.BeginObject(); in_.NextKey(key);) {
            Controller::Parameter one;
            one.name = key;
            switch (in_.Peek()) {
                case JsonReader::Kind::Bool:
                    one.kind = Kind::Switch;
                    one.start = in_.Bool() ? 1.f : 0.f;
                    break;
                case JsonReader::Kind::Number:
                    one.kind = in_.NumberHasPoint() ? Kind::Number : Kind::Whole;
                    one.start = in_.Float();
                    break;
                default:
                    if (in_.Text() != "trigger") in_.Fail("a parameter is a number, true, false or \"trigger\"");
                    one.kind = Kind::Trigger;
            }
            to_.parameters.push_back(std::move(one));
        }
    }

    void ReadStates() {
        std::string_view key;
        for (in_.BeginObject(); in_.NextKey(key);) {
            to_.states.emplace_back().name = key;
            ReadState(to_.states.back(), states_.emplace_back());
        }
    }

    void ReadState(Controller::State& state, NamesOfState& names) {
        names.line = in_.Line();
        std::string_view key;
        Reading reading{in_};
        for (in_.BeginObject(); in_.NextKey(key);) {
            if (key == "clip") names.clips = {in_.Text()};
            else if (key == "clips") KindOf<std::vector<std::string>>().read(&names.clips, reading);
            else if (key == "blend") names.blend = in_.Text();
            else if (key == "next") names.next = in_.Text();
            else if (key == "fade") names.fade = in_.Float();
            else if (key == "speed") state.speed = in_.Float();
            else if (key == "loop") names.loop = in_.Bool();
            else if (key == "hooks") KindOf<std::vector<std::string>>().read(&state.hooks, reading);
            else in_.Fail("a state has no \"" + std::string(key) + "\"");
        }
    }

    void Finish(Controller::State& state, int number, const NamesOfState& names) {
        line_ = names.line;
        for (const std::string& name : state.hooks)
            if (!StateHook::Find(name)) Problem("unknown hook " + name);
        for (const std::string& name : names.clips)
            if (auto clip = FindClip(name)) state.clips.push_back(std::move(clip));
        state.loop = names.loop.value_or(!state.clips.empty() && state.clips.front()->Loops());
        if (!names.blend.empty()) state.blend = ParameterNamed(names.blend);
        if (!names.next.empty()) nexts_.push_back({number, StateNamed(names.next, number), true, names.fade, {}});
    }

    void ReadTransition() {
        Controller::Transition& one = to_.transitions.emplace_back();
        one.fade = -1;
        NamesOfTransition& names = transitions_.emplace_back();
        names.line = in_.Line();
        std::string_view key;
        for (in_.BeginObject(); in_.NextKey(key);) {
            if (key == "to") names.to = in_.Text();
            else if (key == "from") names.from = in_.Text();
            else if (key == "atEnd") one.atEnd = in_.Bool();
            else if (key == "fade") one.fade = in_.Float();
            else if (key == "when") {
                for (in_.BeginObject(); in_.NextKey(key);) {
                    names.when.emplace_back(key);
                    one.when.push_back(ReadCondition());
                }
            } else in_.Fail("a transition has no \"" + std::string(key) + "\"");
        }
    }

    void Finish(Controller::Transition& one, const NamesOfTransition& names) {
        line_ = names.line;
        one.to = StateNamed(names.to, 0);
        if (!names.from.empty()) one.from = StateNamed(names.from, 0);
        for (size_t i = 0; i < one.when.size(); ++i) one.when[i].parameter = ParameterNamed(names.when[i]);
        std::erase_if(one.when, [](const auto& condition) { return condition.parameter < 0; });
    }

    // true, false, a number, or a text like "> 0.5", "< 3", "!= 0".
    Controller::Condition ReadCondition() {
        using Test = Controller::Condition::Test;
        Controller::Condition one;
        if (in_.Peek() == JsonReader::Kind::Bool) one.value = in_.Bool() ? 1.f : 0.f;
        else if (in_.Peek() == JsonReader::Kind::Number) one.value = in_.Float();
        else {
            const std::string text = in_.Text();
            const size_t space = text.find(' ');
            const std::string sign = text.substr(0, space);
            one.test = sign == ">" ? Test::Above : sign == "<" ? Test::Below : Test::IsNot;
            const char* const end = text.data() + text.size();
            const char* const number = space == std::string::npos ? end : text.data() + space + 1;
            const auto read = std::from_chars(number, end, one.value);
            if ((one.test == Test::IsNot && sign != "!=") || read.ec != std::errc() || read.ptr != end)
                in_.Fail("\"" + text + "\" is no condition: write \"> 0.5\", \"< 3\" or \"!= 0\"");
        }
        return one;
    }

    Controller& to_;
    JsonReader in_;
    const std::string& file_;
    int line_ = 0;
    std::vector<std::shared_ptr<Clips>> files_;
    std::vector<NamesOfState> states_;
    std::vector<NamesOfTransition> transitions_;
    std::vector<Controller::Transition> nexts_;  // come after those that have conditions
};

}  // namespace

std::shared_ptr<Controller> Controller::Read(std::string path, std::string_view json, const std::string& file) {
    auto made = std::make_shared<Controller>();
    made->path_ = std::move(path);
    ControllerReader(*made, json, file).Read();
    return made;
}

std::shared_ptr<Controller> Controller::Load(std::string_view path) {
    return Resources::Get<Controller>(path, {".controller.json"}, [](const std::string& name, const std::string& file) {
        return Read(name, Files::Read(file).value_or(""), file);
    });
}

int Controller::StateNamed(std::string_view name) const {
    constexpr std::string_view layer = "Base Layer.";
    if (name.starts_with(layer)) name.remove_prefix(layer.size());
    for (size_t i = 0; i < states.size(); ++i)
        if (states[i].name == name) return static_cast<int>(i);
    return -1;
}

int Controller::ParameterNamed(std::string_view name) const {
    for (size_t i = 0; i < parameters.size(); ++i)
        if (parameters[i].name == name) return static_cast<int>(i);
    return -1;
}

}  // namespace engine
