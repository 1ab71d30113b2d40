#include "engine/log.h"

#include <cstdio>
#include <exception>
#include <utility>

namespace engine {

namespace {
bool onlyProblems = false;
Log::Taker taker;
}  // namespace

void Log::Write(Kind kind, std::string_view line) {
    if (onlyProblems && kind == Kind::Info) return;
    if (taker) {
        const Taker current = taker;
        current(kind, line);
        return;
    }
    constexpr const char* marks[] = {"", "warning: ", "error: ", "error: "};
    std::fprintf(kind == Kind::Info ? stdout : stderr, "%s%.*s\n", marks[static_cast<int>(kind)], static_cast<int>(line.size()), line.data());
}

std::string Log::WhatWasThrown() {
    try {
        throw;
    } catch (const std::exception& error) { return error.what(); } catch (const std::string& text) {
        return text;
    } catch (...) { return "unknown error"; }
}

void Log::Exception(std::string_view place) { Write(Kind::Exception, fmt::format("{}: {}", place, WhatWasThrown())); }

void Log::OnlyProblems(bool only) { onlyProblems = only; }

Log::Taker Log::Redirect(Taker next) { return std::exchange(taker, std::move(next)); }

}  // namespace engine
