/*
 * Places and scales interface elements by the root canvas, a banner, a followed object or a scroll
 * position. Fitting and stretching run at the start and on each change of the rectangle, banner
 * signals move an element up or down, and the follower and the spring work frame by frame. What
 * lacks its canvas, target or scroll view is left as it is.
 */
#include "presentation/offered/layout_helpers.h"

#include "engine/renderer.h"

namespace framework {

namespace {
const Registered<Resize, FullScreen, AdjustToBannersHeightView, GameUIDepthView, AutoFollowPosTool, KiwaUIGrideSpring, KiwaUIAnchor> registered;

Ref<Canvas> RootCanvas(const Object& element) {
    const Ref<Canvas> above = Canvas::Above(element);
    return above ? above->Root() : nullptr;
}

}  // namespace

void Resize::Fit() {
    const Ref<Canvas> canvas = RootCanvas(*object);
    const float width = object->Size().x + Padding;
    // Never enlarges: a canvas of 800 and a width of 900 with a padding of 100 give 0.8, while a
    // narrow element gets 1. The width check prevents a division by zero.
    if (canvas && width > 0) object->SetScale(std::min(canvas->Size().x / width, 1.f));
}

void FullScreen::Stretch() {
    const Ref<Canvas> canvas = RootCanvas(*object);
    if (!canvas) return;
    object->SetPivot({0.5f, 0.5f});
    object->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    object->SetScale(1);
    object->SetSize(canvas->Size());
    object->SetWorldPosition(canvas->object->WorldPosition());
}

void AdjustToBannersHeightView::OnStart() {
    GameView::OnStart();
    // Taken before the first `Adjust`, which adds to this height and not to the current one.
    // Repeated signals therefore do not pile up.
    originalY_ = object->Position().y;
    Adjust();
    bannerAdsShownSignal->Add<&AdjustToBannersHeightView::Adjust>(this);
    bannerAdsHiddenSignal->Add<&AdjustToBannersHeightView::Adjust>(this);
}

void AdjustToBannersHeightView::Adjust() {
    const float banner = bannerAds->IsShowing() ? bannerAds->GetAdHeightInPercentage() * Canvas::Height : 0;
    const Vector3 place = object->Position();
    object->SetPosition({place.x, originalY_ + banner, place.z});
}

void GameUIDepthView::OnStart() {
    if (isUI) {
        if (!object->Get<Canvas>()) object->Add(*Type::Find("Canvas"));
        const Ref<Canvas> canvas = object->Get<Canvas>();
        canvas->overrideSorting = true;
        canvas->order = order;
    } else
        for (const Ref<Renderer>& renderer : object->AllBelow<Renderer>()) renderer->order = order;
}

void AutoFollowPosTool::OnLateUpdate() {
    if (!shadowFlowTrans) return;
    const Ref<Object> shadow = shadowTrans ? shadowTrans : object;
    // Follows in world space first; the offsets then apply to the local position. With the default
    // offset, a local place of (3, 2, 5) becomes (3, 0.001, 5).
    shadow->SetWorldPosition(shadowFlowTrans->WorldPosition());
    const Vector3 place = shadow->Position();
    shadow->SetPosition({place.x + offsetPos.x, offsetPos.y, place.z + offsetPos.z});
}

void KiwaUIGrideSpring::OnStart() {
    // One that finds another on its object removes itself and leaves `scroll_` null, which makes
    // the other methods return early.
    if (object->All<KiwaUIGrideSpring>().size() > 1) Object::Destroy(this);
    else scroll_ = object->GetAbove<ScrollView>();
}

void KiwaUIGrideSpring::SetSpringData(float delta) {
    if (!scroll_) return;
    // The step counts backwards: from position 0.6, a delta of 0.2 gives the target 0.4.
    targetDir_ = scroll_->HorizontalPosition() - delta;
    isSpring_ = true;
}

void KiwaUIGrideSpring::OnUpdate() {
    if (!isSpring_ || !scroll_) return;
    const float way = targetDir_ - scroll_->HorizontalPosition();
    // Covers a share of the remaining way, 4% in a frame of 0.02 s, so it slows towards the end.
    // The clamp prevents overshooting in frames longer than half a second.
    if (std::abs(way) < 0.01f) isSpring_ = false;
    else scroll_->SetHorizontalPosition(scroll_->HorizontalPosition() + way * Clamp01(2 * Time::Delta()));
}

}  // namespace framework
