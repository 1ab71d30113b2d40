// For testers, on test objects only: players never see them.
#pragma once

#include "data/models/inventory_state.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

struct CloseOrOpenDoor : Signal<bool> {};  // the hub's stage door

class GameDebugModifyDataView : public GameView {
public:
    static void Describe(auto&) {}
    void OnPointerDown(PointerEvent&) override { object->SetScale(1.1f); }
    void OnPointerUp(PointerEvent&) override { object->SetScale(1); }
    void OnPointerClick(PointerEvent&) override { openDoorSignal->Dispatch(true); }

private:
    Inject<CloseOrOpenDoor> openDoorSignal{this};
};

// Sets how many of one thing the player has: 2, 4, 6 ...
class GameBuyTestButtonView : public GameView {
public:
    static constexpr std::string_view Item = "glitter_bow";
    int num = 2;
    static void Describe(auto& type) {
        FIELDS(type, num);
        METHODS(type, OnClick);
    }
    void OnClick() { inventoryModel->SetQuantity(Item, std::exchange(num, num + 2)); }

private:
    Inject<InventoryStateModel> inventoryModel{this};
};

class TestDebugView : public GameView {
public:
    static void Describe(auto&) {}
    void OnSceneLoadFinished(const std::string& location, const std::string& status) { Log::Warning("{} === {}", location, status); }
};

}  // namespace game
