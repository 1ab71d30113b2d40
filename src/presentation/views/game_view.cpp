#include "presentation/views/game_view.h"

#include "kernel/context/context_root.h"

namespace framework {

static ContextRoot* Root() {
    const Ref<GameApplication> application = GameApplication::Published();
    return application ? application->GetModuleContainer().Get<ContextRoot>() : nullptr;
}

BaseContext* GameView::FindContext() {
    ContextRoot* const root = Root();
    if (!root) return nullptr;
    if (root->GetGameRoot() && root->GetGameRoot()->GetContext()) return root->GetGameRoot()->GetContext();
    Log::Error("Error loading game context, Game Root (the bootstrap) is null");
    return nullptr;
}

BaseContext* GameView::MainContext() {
    ContextRoot* const root = Root();
    return root ? root->GetMainContext() : nullptr;
}

void GameView::Register(BaseContext* context) {
    if (context_ || !context) return;
    context_ = context;
    context->AddView(*this, *this);
    OnRegister();
}

void GameView::OnCreated() { Register(FindContext()); }

void GameView::OnStart() {
    if (!context_) Register(static_cast<BaseContext*>(Context::First()));
}

void GameView::OnDestroyed() {
    if (context_) OnUnRegister();
}

}  // namespace framework
