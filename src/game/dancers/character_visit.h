// Who comes to a scene, and how she leaves it again.
#pragma once

#include "engine/rays.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/character_shadow.h"

namespace game {

// What of these she wears becomes invisible. Gives its parts, for whoever shows them again.
std::vector<Ref<Object>> HideWorn(GameCharacterController& she, std::initializer_list<AssetCategoryType> worn);

// The player's own dancer, under the scene's state machine, at its place and size. When the visit ends she is as she was found,
// whatever the scene and its fingers did to her.
class CharacterVisit {
public:
    CharacterVisit(GamePlayerDressController& dancers, const std::shared_ptr<Controller>& states, Vector3 place = Vector3(0), float scale = 1);
    CharacterVisit(const CharacterVisit&) = delete;
    ~CharacterVisit();
    const Ref<GameCharacterController>& She() const { return she_; }

    // On a pale floor her shadow is clean in the floor's own colour.
    void DyeShadow(Color color);
    // What would be in the way here, once she is dressed: her glasses, a hat with the hair below it.
    void PutAside(std::initializer_list<AssetCategoryType> worn);
    // What one wears at this place, instead of her own clothes; those she has on again when she changes back or leaves.
    void ChangeInto(std::initializer_list<const char*> clothes);
    void ChangeBack();
    // Something more, which she has only here.
    AssetPointer Lend(const char* thing);
    // Her hair in another style, but of its own colour, and without what sat on it.
    void TieHair(const char* style);

    // Fingers count in units of the interface, so that they do alike on every screen.
    static float Units(float pixels);
    // By a finger that went so many pixels to the right; not while she turns by herself.
    static void Turn(GameCharacterController& she, float pixels);
    // What of the scene a finger points at.
    static Ref<Object> Touched(Vector2 finger);

private:
    struct Stand {
        Ref<Object> object;
        Vector3 place, scale;
        Quaternion rotation;
        explicit Stand(const Ref<Object>& who) : object(who), place(who->Position()), scale(who->Scale()), rotation(who->Rotation()) {}
        void Restore() const;
    };
    Ref<GameCharacterController> she_;
    Stand root_, body_, head_;
    bool wasActive_;
    Ref<CapsuleCollider> touch_;
    float radius_, height_;
    Ref<GamePlayerShadowController> shadow_;
    Vector3 shadowOffset_;
    std::optional<Color> shadowColor_;          // the one that it had
    std::vector<Ref<Object>> aside_, clothes_;  // what is in the way; her own clothes while she wears others
    std::vector<AssetPointer> lent_;
    bool hat_ = false;  // her own is aside
};

// What is seen of her hair where she doesn't wear it herself.
void ColorLike(const KiwaAssetData& hair, Material& other);

// A finger that took hold of her: she stays below it, as far away as she stands.
class Grip {
public:
    void Take(const Object& she, Vector2 finger);
    Vector3 Place(Vector2 finger) const;  // for her feet

private:
    Vector3 Point(Vector2 finger) const;
    float depth_ = 0, height_ = 0;  // where she stands; of her feet, below the finger
};

// Somebody else in her place, with her eyes and brows; the player's own dancer waits outside meanwhile.
class GuestVisit {
public:
    GuestVisit(GamePlayerDressController& dancers, const std::shared_ptr<Controller>& states, const std::vector<std::string>& clothes);
    GuestVisit(const GuestVisit&) = delete;
    ~GuestVisit();
    const Ref<GameCharacterController>& She() const { return she_; }
    // Until she is dressed and has the face that the player designed.
    static Routine Dressed(Ref<GameCharacterController> guest);

private:
    Ref<GamePlayerDressController> dancers_;
    Ref<GameCharacterController> she_;
    bool wasActive_ = false;  // the player's own dancer
};

}  // namespace game
