// More about an item than the catalogue's own fields say, written as a JSON text.
#pragma once

#include <string>

#include "engine/type.h"

namespace game {

struct GeniricPropertyDataExtension {
    std::string person;
    int version = 0;
    std::string basicType, colorType, tag, scene;
    int lockDefault = 0;

    GeniricPropertyDataExtension() = default;
    explicit GeniricPropertyDataExtension(std::string_view text) {
        if (text.empty()) return;
        version = 1;
        engine::OverwriteFromJson(*this, text);
    }
    static void Describe(auto& type) { FIELDS(type, person, version, basicType, colorType, tag, scene, lockDefault); }
    // Without where it belongs: tag, scene and lock stay behind.
    GeniricPropertyDataExtension Clone() const {
        GeniricPropertyDataExtension copy;
        copy.person = person, copy.version = version, copy.basicType = basicType, copy.colorType = colorType;
        return copy;
    }
    std::string ToString() const { return "[ExtensionPropertyData: Id=id, Type=type]"; }
};

}  // namespace game
