// The bases of everything that the game remembers: a model loads its records when it is made, hands out copies, and
// writes whole records back.
//
// A record is a described struct. What belongs to the player has `static constexpr std::string_view GetStateName()`; rows
// of tables have `static std::string GetTableName()` and `const std::string& GetId() const`.
#pragma once

#include "core/logging/core_logger.h"
#include "core/util/lookup.h"
#include "data/db/game_db.h"
#include "data/sync_signals.h"
#include "engine/inject.h"

namespace framework {

namespace detail {
template <class T>
std::string LogText(const T& record) {
    if constexpr (requires { record.ToLogString(); }) return record.ToLogString();
    else return ToJson(record);
}
template <class T>
std::string Name() {
    if constexpr (requires { T::GetStateName(); }) return std::string(T::GetStateName());
    else return T::GetTableName();
}
// Made before the game begins, by being named in the model of that record.
template <class T>
inline const KnownRecord known{Name<T>(), [](std::string_view text) { return ToJson(FromJson<T>(text)); }};
// How many rows have come, and the first of them.
template <class T>
void LogRows(std::string_view kind, std::string_view model, const std::vector<T>& rows, std::string_view noun, bool brief, size_t most) {
    std::string text = fmt::format("LOAD {} ({}) got {} {}", kind, model, rows.size(), noun);
    if (brief) text += ".\n(Set _fullLoadLog=true to get full loading log)";
    else {
        text += ":";
        for (size_t i = 0; i < std::min(rows.size(), most); ++i) text += "\n" + LogText(rows[i]);
        if (rows.size() > most) text += fmt::format("\n.... (Reached maximum items to display. Displayed {} items out of {})", most, rows.size());
    }
    Log::Write(Log::Kind::Info, text);
}
inline bool Holds(const SyncedNames& names, std::string_view name) { return std::ranges::find(names, name) != names.end(); }
}  // namespace detail

// Rows that come with the game or from the server.
template <class T>
class ConfigModel : public Injectable, public Tracked {
public:
    void OnInjected() override {
        static_cast<void>(&detail::known<T>);
        class_ = SimpleName(typeid(*this));
        loggerModule_ = CoreLogger::RegisterModule(class_);
        Load();
        syncConfigsSignal_->template Add<&ConfigModel::OnConfigSync>(this);
    }
    std::vector<T> GetAllConfigs() const { return configs_; }
    // An id that is not there is an error of the caller.
    T GetConfig(std::string_view id) const {
        const T* const found = Find(id);
        Debugger::Assert(found != nullptr, class_ + ".GetConfig(id) - Request for config data with illegal id: " + std::string(id));
        return *found;
    }

protected:
    void Load() {
        configs_ = gameDB_->template LoadConfig<T>();
        detail::LogRows("CONFIG", class_, configs_, "configs", shortLoadLog_, 25);
    }
    void OnConfigSync(const SyncedNames& tables) {
        if (detail::Holds(tables, T::GetTableName())) Load();
    }
    const T* Find(std::string_view id) const { return FirstWith(configs_, &T::GetId, id); }
    std::optional<T> Copy(std::string_view id) const { return CopyOf(Find(id)); }
    // An empty one for an unknown id.
    const T& Row(std::string_view id) const {
        static const T none{};
        const T* const found = Find(id);
        return found ? *found : none;
    }
    template <class Condition>
    std::vector<T> InOrder(Condition condition) const {
        std::vector<T> rows;
        std::ranges::copy_if(configs_, std::back_inserter(rows), condition);
        std::ranges::stable_sort(rows, {}, &T::index);
        return rows;
    }
    std::vector<T> InOrder() const {
        return InOrder([](const T&) { return true; });
    }

    Inject<GameDB> gameDB_{this};
    std::vector<T> configs_;
    std::string class_;
    int loggerModule_ = 0;
    bool shortLoadLog_ = false;

private:
    Inject<SyncConfigsSignal> syncConfigsSignal_{this};
};

// One record of the player. Subclasses change `data_` in place and then call `Save`.
template <class T>
class StateModel : public Injectable, public Tracked {
public:
    void OnInjected() override {
        static_cast<void>(&detail::known<T>);
        class_ = SimpleName(typeid(*this));
        Log::Info("Name is {}", class_);
        Load();
        ValidateInit();
        syncStateSignal_->template Add<&StateModel::OnStateSync>(this);
    }
    T GetState() const { return data_; }

protected:
    virtual void ValidateInit() {}
    virtual void LoadSynced() { Load(); }  // the server has written another one
    virtual void PerformAfterSync() {}
    virtual std::string Text() const { return ToJson(data_); }  // as it is stored
    void Load() {
        std::optional<T> loaded = gameDB_->template LoadState<T>();
        if (loaded) Log::Info("LOAD STATE ({}) {}", class_, detail::LogText(*loaded));
        else Log::Info("Loaded empty data for : {}", class_);
        data_ = loaded ? std::move(*loaded) : T();
    }
    // Seen by every read from now on, and on disk before the next frame begins.
    bool Save() {
        return gameDB_->UpdateState(T::GetStateName(), [self = Ref<StateModel>(this)] { return self->Text(); });
    }
    template <class Value>
    bool Set(Value& field, std::type_identity_t<Value> value) {
        field = std::move(value);
        return Save();
    }
    void OnStateSync(const SyncedNames& states) {
        if (!detail::Holds(states, T::GetStateName())) return;
        LoadSynced();
        PerformAfterSync();
    }

    Inject<GameDB> gameDB_{this};
    T data_;
    std::string class_;

private:
    Inject<SyncStatesSignal> syncStateSignal_{this};
};

// Rows that are shared with others by way of the server.
template <class T>
class SharedStateModel : public Injectable, public Tracked {
public:
    void OnInjected() override {
        static_cast<void>(&detail::known<T>);
        class_ = SimpleName(typeid(*this));
        gameDB_->RegisterAndInitSharedState(T::GetTableName());
        Load();
        ValidateInit();
        syncSharedStateSignal_->template Add<&SharedStateModel::OnSharedStateSync>(this);
    }
    std::vector<T> GetAllSharedState() const { return sharedStateItems_; }
    virtual std::optional<T> GetSharedStateItem(std::string_view id) const { return CopyOf(Find(id)); }

protected:
    virtual void ValidateInit() {}
    virtual void ValidateAfterSync() {}
    void Load() {
        sharedStateItems_ = gameDB_->template LoadSharedState<T>();
        detail::LogRows("SHAREDSTATE", class_, sharedStateItems_, "sharedStates", shortLoadLog_, SIZE_MAX);
    }
    bool Save(const T& shared) {
        if (!gameDB_->UpdateSharedState(T(shared))) return false;
        Load();
        return true;
    }
    bool DeleteSharedState(const T& shared) {
        const T gone = shared;
        std::erase_if(sharedStateItems_, [&](const T& item) { return item.GetId() == gone.GetId(); });
        return gameDB_->DeleteSharedState(gone);
    }
    void OnClearSharedState() {
        sharedStateItems_.clear();
        gameDB_->template ClearSharedStateData<T>();
    }
    void OnSharedStateSync(const SyncedNames& tables) {
        if (!detail::Holds(tables, T::GetTableName())) return;
        Load();
        ValidateAfterSync();
    }
    const T* Find(std::string_view id) const { return FirstWith(sharedStateItems_, &T::GetId, id); }

    Inject<GameDB> gameDB_{this};
    std::vector<T> sharedStateItems_;
    std::string class_;
    bool shortLoadLog_ = false;

private:
    Inject<SyncSharedStateSignal> syncSharedStateSignal_{this};
};

}  // namespace framework
