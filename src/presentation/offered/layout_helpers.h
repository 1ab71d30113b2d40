// Where interface elements stand and how large they are, when that depends on the screen or on something that moves.
#pragma once

#include "engine/canvas.h"
#include "engine/scroll_view.h"
#include "platform/ads/banners.h"
#include "presentation/views/game_view.h"

namespace framework {

// Shrinks what is wider than its canvas.
class Resize : public Component {
public:
    float Padding = 0;
    static void Describe(auto& type) { FIELDS(type, Padding); }
    void OnStart() override { Fit(); }
    void OnRectChanged() override { Fit(); }

private:
    void Fit();
};

// As large as the canvas and in its middle, wherever in the tree it stands.
class FullScreen : public Component {
public:
    void OnStart() override { Stretch(); }
    void OnRectChanged() override { Stretch(); }

private:
    void Stretch();
};

// Rises by the height of a banner at the lower edge while one is shown.
class AdjustToBannersHeightView : public GameView {
public:
    void OnStart() override;

private:
    void Adjust();
    Inject<IBannerAds> bannerAds{this};
    Inject<BannerAdsShownSignal> bannerAdsShownSignal{this};
    Inject<BannerAdsHiddenSignal> bannerAdsHiddenSignal{this};
    float originalY_ = 0;
};

// Draws its object with a number of its own: as a canvas, or all that is modelled here and below.
class GameUIDepthView : public Component {
public:
    int order = 0;
    bool isUI = true;
    static void Describe(auto& type) { FIELDS(type, order, isUI); }
    void OnStart() override;
};

// A shadow that goes below somebody who jumps.
class AutoFollowPosTool : public Component {
public:
    Ref<Object> shadowTrans, shadowFlowTrans;  // its own object, if no shadow is named; who is followed
    Vector3 offsetPos{0, 0.001f, 0};           // its height is the shadow's, whatever the other one does
    static void Describe(auto& type) { FIELDS(type, shadowTrans, shadowFlowTrans, offsetPos); }
    void SetFollowTrans(Ref<Object> follow) { shadowFlowTrans = follow; }
    void OnLateUpdate() override;
};

// Springs a list sideways to where an item wants it.
class KiwaUIGrideSpring : public Component {
public:
    float workTime = 1;
    static void Describe(auto& type) { FIELDS(type, workTime); }
    void SetSpringData(float delta);
    void StopSpring() { isSpring_ = false; }
    void OnStart() override;
    void OnUpdate() override;

private:
    bool isSpring_ = false;
    float targetDir_ = 0;
    Ref<ScrollView> scroll_;
};

// Says at which corner of the screen an element belongs.
class KiwaUIAnchor : public Component {
public:
    enum class UIAnchorPos { TopLeft = 1, Top, TopRight, MiddleLeft, Middle, MiddleRight, BottomLeft, Bottom, BottomRight };
    UIAnchorPos anchorPos = UIAnchorPos::Middle;
    static void Describe(auto& type) { FIELDS(type, anchorPos); }
};

}  // namespace framework
