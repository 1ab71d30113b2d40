// The engine's log: lines of three kinds to the terminal, and to whoever listens.
#pragma once

#include <fmt/core.h>

#include <functional>
#include <string>
#include <string_view>

namespace engine {

class Log {
public:
    enum class Kind { Info, Warning, Error, Exception };

    template <class... Values>
    static void Info(fmt::format_string<Values...> text, Values&&... values) {
        Write(Kind::Info, fmt::format(text, std::forward<Values>(values)...));
    }
    template <class... Values>
    static void Warning(fmt::format_string<Values...> text, Values&&... values) {
        Write(Kind::Warning, fmt::format(text, std::forward<Values>(values)...));
    }
    template <class... Values>
    static void Error(fmt::format_string<Values...> text, Values&&... values) {
        Write(Kind::Error, fmt::format(text, std::forward<Values>(values)...));
    }
    // Called inside a catch block: logs what was thrown and where it was caught.
    static void Exception(std::string_view place);
    static std::string WhatWasThrown();

    static void Write(Kind kind, std::string_view line);

    // Only warnings and worse reach the terminal and the listeners.
    static void OnlyProblems(bool only);
    // Takes all lines instead of the terminal and gives back who took them before; none means the terminal.
    using Taker = std::function<void(Kind, std::string_view)>;
    static Taker Redirect(Taker taker);
};

}  // namespace engine
