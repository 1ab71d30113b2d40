// What a button, a pop-up or a clip does, said in a file: methods of components, called by name.
//
//     "onClick": ["/Manager:TitleView.Play", "Panel.SelectTab(2)"]
//
// Before the last point stands who is called (see template.h for paths); without a class, the first component there
// that has the method. One constant may be handed over.
#pragma once

#include <string>
#include <vector>

#include "engine/object.h"

namespace engine {

class Calls {
public:
    struct Call {
        Ref<Object> object;
        std::string component, method, argument;
    };
    void Run() const;
    size_t Count() const { return calls_.size(); }
    void Add(Object* object, std::string_view method, std::string_view argument = {}) {
        calls_.push_back({object, "", std::string(method), std::string(argument)});
    }
    void Clear() { calls_.clear(); }

private:
    friend struct detail::ValueRules<Calls>;
    std::vector<Call> calls_;
};

template <>
struct detail::ValueRules<Calls> {
    static void Read(Calls& value, Reading& from);
    static void Write(const Calls&, JsonWriter& to) { to.Null(); }
    static void Copy(Calls& to, const Calls& from, Copying* copying) {
        to.calls_ = from.calls_;
        for (Calls::Call& call : to.calls_)
            if (copying && call.object) copying->Remember(&call.object);
    }
};

}  // namespace engine
