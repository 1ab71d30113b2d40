// Pictures shown one after another, over and over. A clip and a `ClipPlayer` do it too; here the pictures are found by their names.
#pragma once

#include "core/framework.h"
#include "engine/image.h"

namespace framework {

class FrameAnimation : public Component {
public:
    int initIndex = 0, maxIndex = 0, framesPerSecond = 0;
    bool mSnap = true;  // each picture has its own size
    static void Describe(auto& type) { FIELDS(type, initIndex, maxIndex, framesPerSecond, mSnap); }
    void OnEnabled() override { Begin(); }
    void OnStart() override { Begin(); }
    void OnUpdate() override;

protected:
    virtual std::vector<std::shared_ptr<Sprite>> Pictures() const = 0;
    virtual float Passed() { return Time::Delta(); }

private:
    void Begin();
    std::vector<std::shared_ptr<Sprite>> list_;
    float passed_ = 0;
    size_t index_ = 0;
};

// star_00001, star_00002 ... for the indices from 0 on
class SpriteChangeAnimation : public FrameAnimation {
public:
    std::string mPrefix;
    static void Describe(auto& type) {
        type.template Base<FrameAnimation>();
        FIELDS(type, mPrefix);
    }

protected:
    std::vector<std::shared_ptr<Sprite>> Pictures() const override;
    virtual std::string PictureName(int index) const { return fmt::format("{}{:05}", mPrefix, index + 1); }
};

// star_0, star_1 ...
class GameSpriteChangeView : public SpriteChangeAnimation {
public:
    static void Describe(auto& type) { type.template Base<SpriteChangeAnimation>(); }

protected:
    std::string PictureName(int index) const override { return fmt::format("{}{}", mPrefix, index); }
};

// For trying out pictures: those that are given, also while the game's time stands still.
class SpriteTest : public FrameAnimation {
public:
    std::vector<std::shared_ptr<Sprite>> spriteList;
    bool IsRealTime = false;
    static void Describe(auto& type) {
        type.template Base<FrameAnimation>();
        FIELDS(type, spriteList, IsRealTime);
    }

protected:
    std::vector<std::shared_ptr<Sprite>> Pictures() const override { return spriteList; }
    float Passed() override { return IsRealTime ? Time::UnscaledDelta() : Time::Delta(); }
};

}  // namespace framework
