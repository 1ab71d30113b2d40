/*
 * Tries one path as several kinds of resource and keeps whatever loads, keyed by type, so that the
 * use can be chosen later. Load gives none if no kind matched.
 */
#include "kernel/services/asset_manager.h"

#include "engine/material.h"
#include "engine/resources.h"
#include "engine/sound.h"
#include "engine/template.h"
#include "engine/texture.h"

namespace framework {

namespace {
template <class Kind>
void Find(std::string_view path, std::map<std::type_index, std::shared_ptr<void>>& kinds) {
    if (auto found = Kind::Load(path)) kinds.emplace(typeid(Kind), std::move(found));
}
}  // namespace

std::shared_ptr<AnyResource> AnyResource::Load(std::string_view path) {
    auto found = std::make_shared<AnyResource>();
    Find<Template>(path, found->kinds_);
    Find<Sprite>(path, found->kinds_);
    Find<Texture>(path, found->kinds_);
    Find<SoundClip>(path, found->kinds_);
    Find<TextResource>(path, found->kinds_);
    Find<Material>(path, found->kinds_);
    return found->kinds_.empty() ? nullptr : found;
}

// The result has lost its static type: the caller has to cast it back to the type it asked for.
std::shared_ptr<void> AnyResource::As(std::type_index kind) const {
    const auto found = kinds_.find(kind);
    return found == kinds_.end() ? nullptr : found->second;
}

}  // namespace framework
