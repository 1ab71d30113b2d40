#include "engine/calls.h"

#include "engine/log.h"

namespace engine {

static Component* Called(const Calls::Call& call) {
    if (!call.object) return nullptr;
    for (Component* component : call.object->Components())
        if (!component->Expired() && (call.component.empty() || component->GetType().name == call.component) && component->GetType().Has(call.method))
            return component;
    return nullptr;
}

void Calls::Run() const {
    const std::vector<Call> calls = calls_;  // a call may destroy who holds the list
    for (const Call& call : calls) {
        Component* const component = Called(call);
        if (!component) continue;
        const Type& type = component->GetType();
        try {
            type.Call(reinterpret_cast<char*>(component) - type.component, call.method, call.argument);
        } catch (...) { Log::Exception(fmt::format("{}.{}", type.name, call.method)); }
    }
}

void detail::ValueRules<Calls>::Read(Calls& value, Reading& from) {
    value.calls_.clear();
    std::vector<std::string> texts;
    const int line = from.in.Line();
    if (from.in.Peek() == JsonReader::Kind::Text) texts.push_back(from.in.Text());
    else KindOf<std::vector<std::string>>().read(&texts, from);
    if (!from.file) from.in.Fail("calls outside of a scene");
    for (const std::string& text : texts) {
        const size_t bracket = std::min(text.find('('), text.size());
        const size_t point = text.rfind('.', bracket);
        if (point == std::string::npos || (bracket < text.size() && text.back() != ')'))
            from.in.Fail("\"" + text + "\" is no call: write \"Object:Class.Method(value)\"");
        Calls::Call call;
        call.method = text.substr(point + 1, bracket - point - 1);
        if (bracket < text.size()) call.argument = text.substr(bracket + 1, text.size() - bracket - 2);
        const size_t colon = text.find(':');
        if (colon < point) call.component = text.substr(colon + 1, point - colon - 1);
        const std::string path = text.substr(0, std::min(colon, point));
        value.calls_.push_back(call);
        FileReading* const file = from.file;
        Object* const here = file->Here();
        Calls* const calls = &value;
        const size_t place = value.calls_.size() - 1;
        file->Later(
            [=] {
                Calls::Call& waiting = calls->calls_.at(place);
                waiting.object = file->ObjectAt(path, here);
                if (!waiting.object) file->Problem(line, fmt::format("no object \"{}\"", path));
                else if (!Called(waiting)) file->Problem(line, fmt::format("nobody on \"{}\" has the method {}", path, waiting.method));
            },
            line);
    }
}

}  // namespace engine
