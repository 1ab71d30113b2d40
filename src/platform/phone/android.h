// What runs on the Android side of the phone: objects of its own, asked by the names of their classes and methods.
//
//     const AndroidPointer plugin = Android::Class("com.kiwara.Plugin")->Call<AndroidPointer>("instance");
//     if (plugin && plugin->Call<bool>("canOpenUrl", url)) ...
//
// A class is an object, too: it answers for its static methods and fields, and "new" makes an object of it. What the phone
// has to say by itself comes as a message to a scene object, by the names of the object and of a method there.
// A port to a phone brings an `AndroidSide`; everywhere else a simulated phone answers.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace framework {

class AndroidObject;
using AndroidPointer = std::shared_ptr<AndroidObject>;
using AndroidValue = std::variant<std::monostate, bool, int64_t, double, std::string, std::vector<std::string>, AndroidPointer>;
using AndroidValues = std::vector<AndroidValue>;

class AndroidObject {
public:
    virtual ~AndroidObject() = default;
    virtual AndroidValue Run(std::string_view method, const AndroidValues& arguments) = 0;

    // A neutral value if the method gives something else, or does not exist.
    template <class Result = void, class... Arguments>
    Result Call(std::string_view method, const Arguments&... arguments) {
        const AndroidValue result = Run(method, {AndroidValue(arguments)...});
        if constexpr (!std::is_void_v<Result>) {
            const Result* const value = std::get_if<Result>(&result);
            return value ? *value : Result();
        }
    }
};

class AndroidSide {
public:
    virtual ~AndroidSide() = default;
    virtual AndroidPointer Class(std::string_view name) = 0;  // none if the phone has no such class
};

class Android {
public:
    // `Nothing` for classes that are missing.
    static AndroidPointer Class(std::string_view name);
    static AndroidPointer Nothing();  // does nothing and answers nothing
    static AndroidPointer CurrentActivity();
    // Another screen of the phone, by what it does and with what.
    static void StartActivity(const std::string& action, const std::string& address);
    static void Use(std::shared_ptr<AndroidSide> side);  // for this run
    static void SendMessage(std::string_view object, std::string_view method, std::string_view text = {});
};

}  // namespace framework
