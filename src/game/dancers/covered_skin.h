// Skin below clothes need not be drawn: on a stage with six dancers that is a tenth of all triangles.
#pragma once

#include "engine/mesh.h"

namespace game {

// The skin without the triangles that lie close below one of the clothes, as all of them were modelled. What is near an
// edge of the clothes stays, so that no move shows a hole.
std::shared_ptr<engine::Mesh> WithoutCovered(const engine::Mesh& skin, const std::vector<std::shared_ptr<engine::Mesh>>& clothes);

}  // namespace game
