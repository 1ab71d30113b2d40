// Roses fly onto the stage while the team takes its bow.
#include "engine/template.h"
#include "engine/tween.h"
#include "game/core/game_data.h"
#include "presentation/views/game_view.h"

namespace game {

class ShowDropRoseView : public GameView {
public:
    std::vector<std::shared_ptr<Template>> roseTemplates;
    float factor = 100;  // units of the interface in a metre
    static void Describe(auto& type) { FIELDS(type, roseTemplates, factor); }

protected:
    void AddListeners() override { gameData->showEffectRoseSingal.Add<&ShowDropRoseView::ProcessEffectRose>(this); }

private:
    // 0 when the bow begins, 1 when it is over, 2 when the player goes on.
    void ProcessEffectRose(int moment);
    Routine DropRoses();

    Inject<GameData> gameData{this};
    RoutineHandle dropping_;
};

static const Registered<ShowDropRoseView> showDropRoseView;

void ShowDropRoseView::ProcessEffectRose(int moment) {
    dropping_.Stop();
    if (moment == 0 && !roseTemplates.empty()) dropping_ = StartRoutine(DropRoses());
}

Routine ShowDropRoseView::DropRoses() {
    while (true) {
        const Ref<Object> rose = roseTemplates[Random::Int(0, static_cast<int>(roseTemplates.size()))]->Make(object);
        const Vector3 from(Random::Float(-6, 6) * factor, 0, 0), to(Random::Float(-5, 5) * factor, Random::Float(0.6f, 1.6f) * factor, 0);
        const Vector3 over = (from + to) * 0.5f + Vector3(0, Random::Float(1, 1.6f) * factor, 0);  // below knees and faces
        const float seconds = Random::Float(1, 2), turn = Random::Float(-540, 540);
        rose->SetPosition(from);
        rose->SetAngles({0, 0, -turn});  // it comes to lie on its leaves
        Tween::MoveLocal(rose, Path::Pulled({from, over, over, to}), seconds);
        Tween::TurnBy(rose, {0, 0, 1}, turn, seconds);
        Tween::Scale(rose, 0.6f, seconds);
        Tween::Scale(rose, 0, 0.3f).After(seconds + 1.2f);
        Object::Destroy(rose, seconds + 1.5f);
        co_await Seconds{Random::Float(0.1f, 0.5f)};
    }
}

}  // namespace game
