/*
 * Measures the stacked children, sizes the frame to fit, then places them from the top down,
 * leaving alone a height or position that is already within 0.01.
 */
#include "presentation/kit/stack_layout.h"

#include "engine/text.h"

namespace framework {

static const Registered<StackLayout> registered;

static float HeightOf(const Object& child) {
    const float height = child.Size().y;
    const Ref<Text> text = height > 0 ? Ref<Text>() : child.Get<Text>();
    return text ? text->SetSize().y : height;
}

static bool IsStacked(const Object& child) {
    const RectPlace& place = child.GetRect();
    return child.ActiveSelf() && place.anchorMin == Vector2(0.5f) && place.anchorMax == Vector2(0.5f);
}

void StackLayout::LayOut() {
    // Each stacked child adds one spacing, so one is taken off in advance: by default, heights 100
    // and 50 give 48 + 116 + 66 = 230.
    float needed = top + bottom - spacing;
    for (const Object* child : object->Children())
        if (IsStacked(*child)) needed += HeightOf(*child) + spacing;
    const float height = std::max(needed, least);
    if (std::abs(object->Size().y - height) > 0.01f) object->SetSize({object->Size().x, height});

    // Space left over when least is larger is split evenly above and below.
    float from = object->LocalRect().Max().y - top - (height - needed) / 2;
    for (Object* child : object->Children()) {
        if (!IsStacked(*child)) continue;
        const float own = HeightOf(*child);
        const float y = from - own / 2 + (child->GetRect().pivot.y - 0.5f) * child->Size().y;
        if (std::abs(child->Position().y - y) > 0.01f) child->SetPosition({child->Position().x, y, child->Position().z});
        from -= own + spacing;
    }
}

}  // namespace framework
