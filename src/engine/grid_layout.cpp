#include "engine/grid_layout.h"

#include <algorithm>

#include "engine/engine.h"

namespace engine {

namespace {
const Registered<GridLayout> gridLayout;
PerRun<std::vector<Ref<GridLayout>>> all;

size_t Mixed(size_t seen, size_t value) { return (seen ^ value) * 0x9e3779b97f4a7c15ull; }
}  // namespace

void GridLayout::OnCreated() { LayOut(); }
void GridLayout::OnEnabled() { all->push_back(this); }
void GridLayout::OnDisabled() {
    std::erase_if(*all, [this](const Ref<GridLayout>& one) { return !one || one == this; });
}

void GridLayout::LayOutAll() {
    if (!all.Made()) return;
    for (size_t i = 0; i < all->size(); ++i)
        if (const Ref<GridLayout> one = (*all)[i]; one && one->Look() != one->seen_) one->LayOut();
}

// Everything that the places depend on, as one number.
size_t GridLayout::Look() {
    size_t seen = 1;
    for (const Object* child : object->Children())
        if (child->ActiveSelf()) seen = Mixed(seen, child->Slot());
    for (const float value : {cell.x, cell.y, spacing.x, spacing.y, padding.x, padding.y, padding.z, padding.w, object->Size().x, object->Size().y,
                              static_cast<float>(columns), static_cast<float>(rows), static_cast<float>(centered)})
        seen = Mixed(seen, std::hash<float>()(value));
    return seen;
}

int GridLayout::ColumnCount(int count) const {
    if (rows > 0) return std::max((count + rows - 1) / rows, 1);
    if (columns > 0) return columns;
    const float room = object->Size().x - padding.x - padding.z + spacing.x;
    return std::max(static_cast<int>((room + 0.01f) / std::max(cell.x + spacing.x, 1.f)), 1);
}

Vector2 GridLayout::CellsSize() const {
    const auto count = static_cast<int>(std::ranges::count_if(object->Children(), &Object::ActiveSelf));
    if (!count) return {padding.x + padding.z, padding.y + padding.w};
    const int wide = ColumnCount(count), high = rows > 0 ? std::min(rows, count) : (count + wide - 1) / wide;
    const Vector2 cells(std::min(wide, count), high);
    return cells * (cell + spacing) - spacing + Vector2(padding.x + padding.z, padding.y + padding.w);
}

void GridLayout::LayOut() {
    if (fits) {
        const Vector2 size = CellsSize();
        if (size != object->Size()) object->SetSize(size);
    }
    cells_.clear();
    for (Object* child : object->Children())
        if (child->ActiveSelf()) cells_.push_back(child);
    const int count = static_cast<int>(cells_.size()), wide = ColumnCount(count);
    const Rect rect = object->LocalRect();
    const Vector2 corner(rect.Min().x + padding.x, rect.Max().y - padding.w);
    for (int i = 0; i < count; ++i) {
        const int column = rows > 0 ? i / rows : i % wide, row = rows > 0 ? i % rows : i / wide;
        const int missing = centered && rows <= 0 ? std::max(wide - (count - row * wide), 0) : 0;
        RectPlace place = cells_[i]->GetRect();
        place.anchorMin = place.anchorMax = {0, 1};
        place.sizeDelta = cell;
        place.sized = true;
        const Vector2 steps(static_cast<float>(column) + static_cast<float>(missing) / 2, -row);
        const Vector2 topLeft = corner + steps * (cell + spacing);
        place.position = topLeft - Vector2(rect.Min().x, rect.Max().y) + cell * Vector2(place.pivot.x, place.pivot.y - 1);
        cells_[i]->SetRect(place);
    }
    cells_.clear();
    seen_ = Look();
}

}  // namespace engine
