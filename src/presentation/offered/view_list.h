// Lists of things of one kind: each element of data gets a copy of a template below the list's object.
//
//     class SongList : public ViewListOf<SongRow, Song> {...};
//     songs->SetItems(all);
//
// Rows that want their data implement `IGenericListData`, those that can be found by an id `IIdentifiable`. Rows that stand in the
// scene already are taken in when the list is made.
#pragma once

#include <any>

#include "core/event.h"
#include "core/framework.h"
#include "engine/template.h"

namespace framework {

template <class TData>
class IGenericListData {
public:
    virtual ~IGenericListData() = default;
    virtual void SetData(const TData& data) = 0;
};

template <class TId>
class IIdentifiable {
public:
    virtual ~IIdentifiable() = default;
    virtual TId GetId() const = 0;
    virtual bool Identify(const TId& id) const = 0;
};

// An object of the scene to copy, or the path of a template.
struct TemplateData {
    Ref<Object> itemTemplate;
    std::string itemTemplatePath;
    std::shared_ptr<Template> loaded{};
    static void Describe(auto& type) { FIELDS(type, itemTemplate, itemTemplatePath); }
    explicit operator bool() const { return itemTemplate || loaded; }
};

// What lists of all kinds have in common.
class ViewList : public Component {
public:
    TemplateData templateDataFirst, templateData;  // of the first row, if it has one of its own, and of all others
    std::vector<Ref<Object>> sceneObjectList;      // the rows

    static void Describe(auto& type) {
        FIELDS(type, templateDataFirst, templateData, sceneObjectList);
        METHODS(type, Reset);
    }
    void LoadTemplate(const std::string& path);  // for the rows from now on
    void RemoveItemAt(int index);
    void Reset();

    void OnCreated() override;
    void OnDestroyed() override { Reset(); }

protected:
    // The object is a row from now on, or is not any more.
    virtual bool Adopt(const Ref<Object>& item) = 0;  // false if it cannot be one
    virtual void Forget(int index) = 0;
    Ref<Object> AddItemGo();
    int Count() const { return static_cast<int>(sceneObjectList.size()); }
    int IndexOf(const Ref<Object>& item) const;

private:
    static void Load(TemplateData& data);
};

template <class TItemView, class TItemData = std::any, class TDataId = std::string>
class ViewListOf : public ViewList {
public:
    Event<const Ref<TItemView>&> ItemAddedAction, ItemRemovedAction;
    static void Describe(auto& type) { type.template Base<ViewList>(); }

    const std::vector<Ref<TItemView>>& ItemList() const { return itemList_; }
    Ref<TItemView> AddItem() { return AddItemGo() ? itemList_.back() : Ref<TItemView>(); }
    Ref<TItemView> AddItem(const TItemData& data) {
        const Ref<TItemView> item = AddItem();
        if (const auto receiver = item ? sceneObjectList.back()->template Get<IGenericListData<TItemData>>() : nullptr) receiver->SetData(data);
        return item;
    }
    void AddItems(const std::vector<TItemData>& all) {
        for (const TItemData& data : all) AddItem(data);
    }
    void SetItems(const std::vector<TItemData>& all) {
        Reset();
        AddItems(all);
    }
    int GetItemIndexById(const TDataId& id) const {
        for (int i = 0; i < Count(); ++i) {
            const auto known = sceneObjectList[i] ? sceneObjectList[i]->template Get<IIdentifiable<TDataId>>() : nullptr;
            if (known && known->Identify(id)) return i;
        }
        return -1;
    }
    Ref<TItemView> GetItemById(const TDataId& id) const { return ItemAt(GetItemIndexById(id)); }
    void RemoveItemById(const TDataId& id) { RemoveItemAt(GetItemIndexById(id)); }

protected:
    Ref<TItemView> ItemAt(int index) const { return index >= 0 && index < Count() ? itemList_[index] : Ref<TItemView>(); }
    virtual void OnItemAdded(const Ref<TItemView>& view, const Ref<Object>& /*item*/) { ItemAddedAction.Raise(view); }
    virtual void OnItemRemoved(const Ref<TItemView>& view, const Ref<Object>& /*item*/) { ItemRemovedAction.Raise(view); }

private:
    bool Adopt(const Ref<Object>& item) final {
        const Ref<TItemView> view = item->Get<TItemView>();
        if (!view) return false;
        itemList_.push_back(view);
        OnItemAdded(view, item);
        return true;
    }
    void Forget(int index) final {
        const Ref<TItemView> view = itemList_[index];
        if (view) OnItemRemoved(view, sceneObjectList[index]);
        itemList_.erase(itemList_.begin() + index);
    }
    std::vector<Ref<TItemView>> itemList_;
};

// For rows of any kind.
class GenericViewList : public ViewListOf<Component> {
public:
    static void Describe(auto& type) { type.template Base<ViewList>(); }
};

// Shows one of several panels.
class ViewToggle : public Component {
public:
    std::vector<Ref<Object>> views;
    static void Describe(auto& type) {
        FIELDS(type, views);
        METHODS(type, OpenView);
    }
    void OnCreated() override;
    void OpenView(int viewIndex) { ToggleView(views.at(static_cast<size_t>(viewIndex))); }
    void ToggleView(Ref<Object> screen);

private:
    Ref<Object> activeView_;
};

}  // namespace framework
