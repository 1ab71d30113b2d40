// What stands on the café's table: five dishes to drag to her mouth, the hand that shows how, and the coins they bring.
#pragma once

#include "engine/image.h"
#include "game/kit/coins.h"
#include "game/venues/value_bar.h"

namespace game {

enum class GameRestaurantItemId { None, Hamburg, Cake, Salad, Juice, coffee };

struct RestaurantPlayAniSignal : Signal<GameRestaurantItemId> {};     // it is at her mouth
struct IsRestaurantCanDragSignal : Signal<bool> {};                   // not while she eats
struct RestaurantTipSignal : Signal<GameRestaurantItemId, bool> {};   // held, or let go

class GameRestaurantDragItemView : public GameView {
public:
    GameRestaurantItemId itemId = GameRestaurantItemId::None;
    float targetScale = 1.2f;
    Ref<Image> shiledObj;  // keeps other fingers off while a dish is held
    static void Describe(auto& type) { FIELDS(type, itemId, targetScale, shiledObj); }
    bool Ready() const { return IsCanDrag_; }
    void OnPointerDown(PointerEvent&) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent&) override { LetGo(); }

protected:
    void OnRegister() override;
    void AddListeners() override { mIsCanDragSignal->Add<&GameRestaurantDragItemView::SetIsCanDrag>(this); }

private:
    void SetIsCanDrag(bool can);
    void LetGo();

    Inject<RestaurantPlayAniSignal> mRestaurantPlayAniSignal{this};
    Inject<IsRestaurantCanDragSignal> mIsCanDragSignal{this};
    Inject<RestaurantTipSignal> mRestaurantTipSignal{this};
    Vector3 initPosition_{0};
    bool IsCanDrag_ = true;
    bool held_ = false;  // since a press that counted: what was eaten wants a new one
};

// While a dish is held, bulbs blink round her mouth and a hand goes there.
class GameRestaurantTipView : public GameView {
public:
    Ref<Object> TipTrans, handTrans;  // whose children blink; the hand
    Vector3 targetPos{0};
    std::vector<Ref<Object>> ItemTrans;  // where the dishes stand, in their order
    static void Describe(auto& type) { FIELDS(type, TipTrans, handTrans, targetPos, ItemTrans); }

protected:
    void OnRegister() override;
    void AddListeners() override { mRestaurantTipSignal->Add<&GameRestaurantTipView::SetTip>(this); }

private:
    void SetTip(GameRestaurantItemId item, bool show);
    void ShowPictures(bool show);
    Routine Blink();
    Routine ShowTheWay();

    Inject<RestaurantTipSignal> mRestaurantTipSignal{this};
    Vector3 initPos_{0};  // of the hand
};

// The coin that the café's own bar counts. It grows smaller on its way.
class GameRestaurantGoldMoveView : public GameGoldMoveView {
public:
    static void Describe(auto& type) { type.template Base<GameGoldMoveView>(); }

protected:
    void OnUnRegister() override;
    void Fly(Vector3 to) override;
    void Arrive() override;

private:
    Inject<GoldMoveFinishSignal> mGoldMoveFinishSignal{this};
};

}  // namespace game

template <>
struct engine::Names<game::GameRestaurantItemId> {
    using enum game::GameRestaurantItemId;
    static constexpr std::pair<std::string_view, game::GameRestaurantItemId> list[] = {
        {"None", None}, {"Hamburg", Hamburg}, {"Cake", Cake}, {"Salad", Salad}, {"Juice", Juice}, {"coffee", coffee}};
};
