// The last step of the start: the game-wide controller with all that hangs below it, for every context of the run.
#include "core/context/main_context.h"
#include "data/models/load_bindings.h"
#include "engine/template.h"
#include "game/core/game_context.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/makeup_controller.h"
#include "game/kit/collection_control.h"
#include "game/kit/main_controller.h"
#include "game/platform/click_views.h"
#include "game/platform/plugin_manager.h"
#include "kernel/app/game_application.h"
#include "kernel/commands/scene_events.h"
#include "kernel/commands/start_commands.h"
#include "presentation/stories/dialog_manager.h"
#include "presentation/stories/story_dialog_manager.h"
#include "scenes/catalogue/catalogue.h"

namespace game {

namespace {

class StartCommand : public Command {
public:
    void Execute() override {
        gameState->StartGame();
        const std::shared_ptr<Template> wanted = Template::Load("LocalFramework/GameMainController");
        if (!wanted) return Fail();
        const Ref<Object> made = wanted->Make(GameApplication::Instance()->object);
        context->Value<GameMainController>(made->Get<GameMainController>().Get()).Shared();
        Share<GamePluginManager>(*made);
        Share<GamePlayerDressController>(*made);
        Share<GameMakeupController>(*made);
        Share<GameGarbageCollectControl>(*made);
        context->Value<BackButtonService>(Object::FindAny<BackButtonService>().Get()).Shared();
        const Ref<KiwaAssetsManager> catalogue = KiwaAssetsManager::instance();
        catalogue->object->SetParent(made.Get());
        context->Value<KiwaAssetsManager>(catalogue.Get()).Shared();
        Object::Create("BehaviorInfo", made.Get())->Add<CCBehavior>();
        Share<KiwaDialogManager>(*Below(made, "KiwaDialogManager"));
        Share<KiwaStoryDialogManager>(*Below(made, "KiwaStoryDialogManager"));
    }

private:
    template <class T>
    void Share(Object& from) {
        context->Value<T>(from.GetBelow<T>(true).Get()).Shared();
    }
    static Ref<Object> Below(const Ref<Object>& parent, std::string_view name) { return Template::Load(name)->Make(parent.Get()); }

    Inject<Context> context{this};
    Inject<GameStateModel> gameState{this};
};

// The publisher's session begins when the player does: with the first "Play" of a run.
class GameSessionStartCommand : public ShowSessionStartCommand {
public:
    void Execute() override {
        if (GameData::Instance().GamePlayStarted) ShowSessionStartCommand::Execute();
    }
};

const GameBindings session{[](GameContext& context) {
    context.Rebind<FirstSceneLoadedSignal>().Shared();
    context.On<FirstSceneLoadedSignal>().Run<FirstSceneLoadedCommand>().Run<GameSessionStartCommand>().Once();
    context.Rebind<QuilmSessionStartSignal>().Shared();
    context.On<QuilmSessionStartSignal>().Run<GameSessionStartCommand>();
}};

// The whole start, once the contexts stand.
const CommandGroup start{[](MainContext& context) {
    context.On<StartSignal>().Run<LoadBindingsCommand>().Run<SetupQuilmCommand>().Run<InitCommand>().Run<StartCommand>().InSequence().Once();
}};

}  // namespace

}  // namespace game
