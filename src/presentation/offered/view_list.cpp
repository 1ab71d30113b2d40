/*
 * Makes, keeps and removes the objects of a list's rows, and shows one panel out of several. Rows
 * come in through `Adopt` and go out through `Forget`, where the typed list keeps its views: one
 * index must mean the same row in both vectors.
 */
#include "presentation/offered/view_list.h"

#include "kernel/app/game_application.h"

namespace framework {

static const Registered<GenericViewList, ViewToggle> registered;

void ViewList::Load(TemplateData& data) {
    const Ref<GameApplication> application = GameApplication::Published();
    data.loaded = application ? application->GetAssetManager().GetResource<Template>(data.itemTemplatePath) : Template::Load(data.itemTemplatePath);
    if (!data.loaded) CoreLogger::LogError("GenericViewList", "LoadTemplate cannot find template {}", data.itemTemplatePath);
}

void ViewList::OnCreated() {
    for (TemplateData* const data : {&templateDataFirst, &templateData})
        if (!*data && !data->itemTemplatePath.empty()) Load(*data);
    // What cannot be a row is dropped from the list, but its object is not destroyed.
    std::erase_if(sceneObjectList, [this](const Ref<Object>& item) { return !item || !Adopt(item); });
}

void ViewList::LoadTemplate(const std::string& path) {
    // A path that failed to load is tried again.
    if (path == templateData.itemTemplatePath && templateData) return;
    // This also clears `itemTemplate`, which would otherwise win over the loaded one in
    // `AddItemGo`.
    templateData = {nullptr, path};
    Load(templateData);
}

Ref<Object> ViewList::AddItemGo() {
    // The first template serves whenever the list is empty, so again after a `Reset`.
    const TemplateData& data = sceneObjectList.empty() && templateDataFirst ? templateDataFirst : templateData;
    if (!data) {
        CoreLogger::LogError("GenericViewList", "AddItemGo missing template");
        return nullptr;
    }
    const Ref<Object> item = data.itemTemplate ? Object::Copy(*data.itemTemplate, object) : data.loaded->Make(object);
    item->SetActive(true);  // one of the scene is often asleep
    // Added before `Adopt`, whose listeners may already ask for the row's index; a failure takes
    // it out again.
    sceneObjectList.push_back(item);
    if (Adopt(item)) return item;
    CoreLogger::LogError("GenericViewList", "AddItem {} missing component of {}", item->Name(), SimpleName(typeid(*this)));
    sceneObjectList.pop_back();
    item->Destroy();
    return nullptr;
}

void ViewList::RemoveItemAt(int index) {
    if (index < 0 || index >= Count()) return;
    const Ref<Object> item = sceneObjectList[index];
    // `Forget` still reads the row at this index, so erasing comes after it and destroying last.
    Forget(index);
    sceneObjectList.erase(sceneObjectList.begin() + index);
    if (item) item->Destroy();
}

// Goes from the last row to the first, so that the remaining ones keep their index.
void ViewList::Reset() {
    while (!sceneObjectList.empty()) RemoveItemAt(Count() - 1);
}

int ViewList::IndexOf(const Ref<Object>& item) const {
    const auto found = std::ranges::find(sceneObjectList, item);
    return found == sceneObjectList.end() ? -1 : static_cast<int>(found - sceneObjectList.begin());
}

void ViewToggle::OnCreated() {
    for (const Ref<Object>& view : views)
        if (view) view->SetActive(false);
}

void ViewToggle::ToggleView(Ref<Object> screen) {
    // Hiding comes first, so a panel opened again stays visible; an empty `screen` just hides the
    // old one.
    if (activeView_) activeView_->SetActive(false);
    activeView_ = screen;
    if (screen) screen->SetActive(true);
}

}  // namespace framework
