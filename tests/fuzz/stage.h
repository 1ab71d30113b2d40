// A running engine with nothing on it, kept for all inputs.
#pragma once

#include "engine/engine.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/object.h"

inline void SetStage() {
    static const bool set = [] {
        engine::Log::Redirect([](engine::Log::Kind, std::string_view) {});
        engine::StartOptions options;
        options.data = "/tmp/glamvine-fuzz";
        options.show = engine::StartOptions::Show::Nothing;
        options.sound = false;
        options.clock = 1.f / 30;
        options.seed = 1;
        engine::Engine::Start(options);
        return true;
    }();
    static_cast<void>(set);
}
