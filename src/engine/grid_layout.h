// Puts the children of its object in rows, again whenever they or the sizes below change.
#pragma once

#include "engine/object.h"

namespace engine {

class GridLayout : public Component {
public:
    Vector2 cell{100};
    Vector2 spacing{0};
    Vector4 padding{0};     // left, bottom, right, top
    int columns = 0;        // 0: as many as fit the width
    int rows = 0;           // with a number here the cells fill columns from the top, each of so many
    bool centered = false;  // a last row that is not full stands in the middle
    bool fits = false;      // the object takes the size of its cells

    static void Describe(auto& type) { FIELDS(type, cell, spacing, padding, columns, rows, centered, fits); }
    // Happens by itself before a frame is drawn.
    void LayOut();
    // What the cells take together, with the padding.
    Vector2 CellsSize() const;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Canvas;
    static void LayOutAll();
    size_t Look();
    int ColumnCount(int count) const;

    size_t seen_ = 0;
    std::vector<Object*> cells_;  // only while it is laid out
};

}  // namespace engine
