#include "presentation/modals/app_modal_handle.h"

#include "kernel/app/game_application.h"
#include "scenes/assets/object_pool.h"

namespace framework {

static Ref<ObjectPool> Pool() {
    const Ref<GameApplication> application = GameApplication::Published();
    return application ? application->GetComponent<ObjectPool>() : Ref<ObjectPool>();
}

AppModalHandle::AppModalHandle(std::string templatePath, IModalMaskType maskType) : templatePath_(std::move(templatePath)) { MaskType = maskType; }
AppModalHandle::AppModalHandle(Ref<Object> existing, IModalMaskType maskType) : existing_(existing) { MaskType = maskType; }

std::string AppModalHandle::Name() const {
    if (existing_) return existing_->Name();
    return template_ ? template_->Tree().Name() : "";
}

bool AppModalHandle::Fail(const std::string& error) {
    Log::Error("AppModalHandle: {}", error);
    CloseCompleteEvent.Raise(*this);
    return false;
}

// The object that becomes the pop-up, below its parent.
Ref<Object> AppModalHandle::MakePopup() {
    if (existing_) {
        originParent_ = existing_->Parent();
        existing_->SetParent(Parent.Get());
        return existing_;
    }
    const Ref<ObjectPool> pool = Pool();
    if (pool && pool->IsInPool(templatePath_)) {
        const Ref<Object> popup = pool->Allocate(templatePath_);
        if (popup && popup->Parent() != Parent.Get()) popup->SetParent(Parent.Get());
        return popup;
    }
    return template_ ? template_->Make(Parent.Get()) : nullptr;
}

Ref<AppModalView> AppModalHandle::CreateView() {
    if (!existing_ && !template_) {
        const auto own = FrameworkResources::LoadCascading<Template>(templatePath_);
        template_ = own.empty() ? GameApplication::Published()->GetAssetManager().GetResource<Template>(templatePath_) : own.front();
        if (!template_) return Fail("Open template " + templatePath_ + " not found"), nullptr;
    }
    const Ref<Object> popup = MakePopup();
    const Ref<AppModalView> view = popup ? popup->Get<AppModalView>() : nullptr;
    if (view) return view;
    const std::string name = Name();
    if (popup) popup->Destroy();
    Fail("Open " + name + " does not contain AppModalBase component");
    return nullptr;
}

void AppModalHandle::Open() {
    if (view_) return;
    const ModalHandle self = shared_from_this();
    view_ = CreateView();
    if (!view_) return;
    GiveData(*view_->object);
    // The view keeps its request alive until it is gone.
    closeListener_ = view_->CloseCompleteEvent.Add([self] {
        self->CloseHandlerEvent.Raise();
        self->CloseCompleteEvent.Raise(*self);
    });
    OpenHandlerEvent.Raise();
    if (view_) view_->Open();
}

void AppModalHandle::Close() {
    if (view_) view_->Close();
}

void AppModalHandle::MoveToBackground() {
    if (view_) view_->MoveToBackground();
}

void AppModalHandle::RetunToForeground() {
    if (view_) view_->RetunToForeground();
}

void AppModalHandle::Destroy() {
    const Ref<AppModalView> view = std::exchange(view_, nullptr);
    if (!view) return;
    view->CloseCompleteEvent.Remove(closeListener_);
    const Ref<Object> popup = view->object;
    if (existing_ && originParent_) popup->SetParent(originParent_.Get(), Keep::World);
    else if (const Ref<ObjectPool> pool = Pool(); !existing_ && pool && pool->IsInstanceAllocated(popup)) pool->Release(popup);
    else popup->Destroy();
}

}  // namespace framework
