// Whatever a model file holds, reading it gives objects or an error, never a crash.
#include "engine/model.h"

#include "engine/clip.h"
#include "engine/log.h"
#include "engine/template.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    static const auto silent = engine::Log::Redirect([](engine::Log::Kind, std::string_view) {});
    const std::string bytes(reinterpret_cast<const char*>(data), size);
    try {
        engine::Discard(engine::ReadModel("model", bytes));
    } catch (const std::exception&) {}
    try {
        engine::ReadClipsFrom(bytes);
    } catch (const std::exception&) {}
    return 0;
}
