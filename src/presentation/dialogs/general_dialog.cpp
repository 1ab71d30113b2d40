#include "presentation/dialogs/general_dialog.h"

#include "engine/button.h"
#include "engine/text.h"
#include "kernel/app/game_application.h"

namespace framework {

namespace {
const Registered<GeneralDialogService, UiGeneralDialog> registered;

void Show(const Ref<Object>& container, const std::string& words) {
    container->SetActive(!words.empty());
    if (const Ref<Text> text = container->GetBelow<Text>(true)) text->text = words;
}

void DestroyChildren(Object& parent) {
    for (int i = parent.ChildCount(); i-- > 0;) parent.Child(i)->Destroy();
}
}  // namespace

Routine GeneralDialogService::InitService(ServiceResolver& resolver) {
    modalityManager_ = resolver.Get<IModalityManager>();
    co_return;
}

ModalHandle GeneralDialogService::Show(const GeneralDialogData& data, bool isOverriding, bool isCloseOnOutSideTap, bool stacking) {
    const auto handle = std::make_shared<AppModalDataHandle<GeneralDialogData>>("GamePopups/GenericDialog", data);
    handle->MaskType = isCloseOnOutSideTap ? IModalMaskType::CloseOnOutSideTap : IModalMaskType::Masked;
    return modalityManager_->Add(handle, isOverriding, stacking);
}

void UiGeneralDialog::SetData(const GeneralDialogData& data) {
    closeBtn->SetActive(data.hasCloseButton);
    framework::Show(titleContainer, data.title);
    framework::Show(messageContainer, data.message);
    imageContainer->SetActive(!data.imageTemplatePath.empty() && InsertImage(data.imageTemplatePath));
    DestroyChildren(*buttonsLayeout);
    if (data.buttons.empty()) buttonsContainer->SetActive(false);
    for (const auto& button : data.buttons) AddButton(button, button == data.buttons.back());
}

bool UiGeneralDialog::InsertImage(const std::string& path) {
    const std::shared_ptr<Template> image = GameApplication::Instance()->GetAssetManager().GetResource<Template>(path);
    if (!image) {
        CoreLogger::LogWarning("UiGeneralDialogController", "InsertImage template{0} not found", path);
        return false;
    }
    DestroyChildren(*imageContainer);
    image->Make(imageContainer.Get());
    return true;
}

void UiGeneralDialog::AddButton(const std::shared_ptr<BasicDialogButtonData>& data, bool last) {
    const Ref<Object> made = Object::Copy(*buttonTemplate, buttonsLayeout.Get());
    made->SetActive(true);
    if (const Ref<Text> caption = made->GetBelow<Text>(true)) caption->text = data->caption;
    if (const Ref<Image> image = made->Get<Image>(); image && !last && quietSprite) image->sprite = quietSprite;
    made->GetBelow<Button>()->clicked.Add(this, [data, self = Ref<UiGeneralDialog>(this)] {
        data->Dispatch();
        if (self) self->CloseModalView();
    });
}

}  // namespace framework
