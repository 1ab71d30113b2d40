#include "platform/phone/android.h"

#include "engine/calls.h"
#include "engine/engine.h"
#include "platform/phone/simulated_phone.h"

namespace framework {

static engine::PerRun<std::shared_ptr<AndroidSide>> port;

AndroidPointer Android::Nothing() {
    struct Empty : AndroidObject {
        AndroidValue Run(std::string_view, const AndroidValues&) override { return {}; }
    };
    static const AndroidPointer nothing = std::make_shared<Empty>();
    return nothing;
}

void Android::Use(std::shared_ptr<AndroidSide> side) { *port = std::move(side); }

AndroidPointer Android::Class(std::string_view name) {
    AndroidSide& side = *port ? **port : SimulatedPhone::Instance();
    const AndroidPointer found = side.Class(name);
    return found ? found : Nothing();
}

AndroidPointer Android::CurrentActivity() {
    const auto activity = Class("com.glamvine.engine.Player")->Call<AndroidPointer>("currentActivity");
    return activity ? activity : Nothing();
}

void Android::StartActivity(const std::string& action, const std::string& address) {
    const auto uri = Class("android.net.Uri")->Call<AndroidPointer>("parse", address);
    CurrentActivity()->Call("startActivity", Class("android.content.Intent")->Call<AndroidPointer>("new", action, uri));
}

void Android::SendMessage(std::string_view object, std::string_view method, std::string_view text) {
    engine::Calls message;
    message.Add(engine::Object::Find(object).Get(), method, text);
    message.Run();
}

}  // namespace framework
