#include "engine/costs.h"

#include <fmt/format.h>

#include "engine/drawing.h"
#include "engine/engine.h"

namespace engine {

void Costs::Print(std::string_view name) {
    constexpr int frames = 10;
    Drawing::everyFrame = true;
    Engine::Frame();
    const Costs before = costs;
    for (int i = 0; i < frames; ++i) Engine::Frame();
    Drawing::everyFrame = false;
    const auto each = [](size_t now, size_t then) { return static_cast<double>(now - then) / frames; };
    const struct {
        const char* what;
        double is, most;
    } figures[] = {{"draws", each(costs.draws, before.draws), 150},
                   {"K triangles", each(costs.triangles, before.triangles) / 1000, 100},
                   {"layers", Drawing::Layers(), 2.5},
                   {"MB pictures", static_cast<double>(costs.pictures) / (1 << 20), 60},
                   {"MB buffers", static_cast<double>(costs.buffers) / (1 << 20), 8},
                   {"KB sent", each(costs.sent, before.sent) / 1024, 100}};
    fmt::print("{:16}", name);
    for (const auto& [what, is, most] : figures) fmt::print("{:8.1f}{}{}", is, is > most ? '!' : ' ', what);
    fmt::print("\n");
    std::fflush(stdout);
}

}  // namespace engine
