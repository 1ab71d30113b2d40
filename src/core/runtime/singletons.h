// Classes of which there is one object a run, found or made at the first wish.
//
//     class Judge : public BehaviourDefaultSingleton<Judge> { ... };         // a component, on an object "_Singleton_Judge"
//     class Rules : public ScriptableResourceDefaultSingleton<Rules> { ... };  // settings, from "singleton/Rules.data.json"
//     Judge::Instance()->Score(show);
//
// A component is kept across levels; another one of its class that comes with a level ends itself. Once it is destroyed
// there is none, until a level brings a new one. Both kinds hear of their own life if they implement the handlers below.
#pragma once

#include "core/runtime/instance_container.h"
#include "core/runtime/object_util.h"
#include "engine/resources.h"

namespace framework {

// Told once the object is bound, so a call of Instance() from the handler finds it instead of
// making another.
class ISingletonCreateHandler {
public:
    virtual ~ISingletonCreateHandler() = default;
    virtual void OnSingletonCreated() = 0;
};
// Told at the end of a component's OnCreated, after it has become the instance; a duplicate leaves
// before that. Settings do not get this call.
class IBehaviourSingletonAwakeHandler {
public:
    virtual ~IBehaviourSingletonAwakeHandler() = default;
    virtual void OnSingletonAwake() = 0;
};
// Told before the binding is dropped and the shared state reset. A duplicate that goes is not
// told.
class IBehaviourSingletonDestroyHandler {
public:
    virtual ~IBehaviourSingletonDestroyHandler() = default;
    virtual void OnSingletonDestroy() = 0;
};
// Told straight from OnQuit, without a check that the component is the shared instance.
class IBehaviourSingletonQuitHandler {
public:
    virtual ~IBehaviourSingletonQuitHandler() = default;
    virtual void OnSingletonQuit() = 0;
};

// What a provider has made. Settings come with their owner; components belong to their object.
template <class T>
struct Provided {
    Ref<T> instance;
    std::shared_ptr<T> owner;
    Provided(Ref<T> component) : instance(component) {}
    // Members are set in the order they are declared, so the pointer is read before the move
    // empties settings. Swapping the two fields would leave instance empty.
    Provided(std::shared_ptr<T> settings) : instance(settings.get()), owner(std::move(settings)) {}
};

// The steps both kinds of singleton share: look up, make, bind and tell. The container is the
// common record, so an object bound there is found before a provider is asked.
class SingletonUtil {
public:
    template <class T>
    static std::string DefaultResourcePath() {
        // For a class Rules this gives "singleton/Rules".
        return "singleton/" + std::string(NameOf<T>());
    }
    template <class T>
    static Ref<T> Get() {
        return InstanceContainer::Get<T>();
    }
    // Binds under the object's actual class, while Get looks for exactly T. An object of a class
    // derived from T is therefore not found by asking for T.
    static void Bind(Tracked& singleton) { InstanceContainer::Bind(singleton); }
    static void Unbind(const Tracked& singleton) { InstanceContainer::UnbindAll(singleton); }

    // The one that is there, or a new one; none if the provider has none.
    template <class T, class Provider>
    static Ref<T> Create() {
        if (const Ref<T> known = Get<T>()) return known;
        // The provider is a temporary: it needs a default constructor and cannot carry state from
        // one call to the next.
        const Provided<T> made = Provider().ProvideSingleton();
        if (!made.instance) {
            Log::Error("SingletonUtil->Create: can NOT create singleton [{0}] by provider [{1}]", NameOf<T>(), NameOf<Provider>());
            return nullptr;
        }
        // The owner goes along because instance is just a Ref: without it, new settings would be
        // gone when this function returns.
        InstanceContainer::Bind(*made.instance, made.owner);
        CallOnCreateIfPossible(*made.instance);
        return made.instance;
    }

    static void CallOnCreateIfPossible(Tracked& one) { Call<ISingletonCreateHandler>(one, &ISingletonCreateHandler::OnSingletonCreated); }
    static void CallOnAwakeIfPossible(Tracked& one) {
        Call<IBehaviourSingletonAwakeHandler>(one, &IBehaviourSingletonAwakeHandler::OnSingletonAwake);
    }
    static void CallOnDestroyIfPossible(Tracked& one) {
        Call<IBehaviourSingletonDestroyHandler>(one, &IBehaviourSingletonDestroyHandler::OnSingletonDestroy);
    }
    static void CallOnQuitIfPossible(Tracked& one) { Call<IBehaviourSingletonQuitHandler>(one, &IBehaviourSingletonQuitHandler::OnSingletonQuit); }

private:
    template <class Handler>
    static void Call(Tracked& singleton, void (Handler::*told)()) {
        // A cast across to the handler's interface; a class that does not implement it is passed
        // over silently.
        if (auto* const handler = dynamic_cast<Handler*>(&singleton)) (handler->*told)();
    }
};

// Who makes them

template <class T>
class ISingletonProvider {
public:
    virtual ~ISingletonProvider() = default;
    virtual Provided<T> ProvideSingleton() = 0;
};

template <class T>
class ComponentSingletonProvider : public ISingletonProvider<T> {
public:
    // For a class Judge this makes an object "_Singleton_Judge" that carries the component.
    Provided<T> ProvideSingleton() override { return Ref<T>(Object::Create("_Singleton_" + std::string(NameOf<T>()))->template Add<T>()); }
};

template <class T>
class ComponentResourceSingletonProvider : public ISingletonProvider<T> {
public:
    // A template that is missing or lacks the component gives none, and Create then logs an error.
    Provided<T> ProvideSingleton() override { return ObjectUtil::Instantiate<T>(SingletonResourcePath(), nullptr, ObjectUtil::StayOption::Local); }
    virtual std::string SingletonResourcePath() const { return SingletonUtil::DefaultResourcePath<T>(); }
};

template <class T>
class ScriptableSingletonProvider : public ISingletonProvider<T> {
public:
    Provided<T> ProvideSingleton() override { return std::make_shared<T>(); }
};

// Unlike the template provider it does not come back empty: without the resource it warns and
// hands out an object with the defaults of the class.
template <class T>
class ScriptableResourceSingletonProvider : public ScriptableSingletonProvider<T> {
public:
    Provided<T> ProvideSingleton() override {
        const std::string path = SingletonResourcePath();
        if (auto found = DataResource::Load<T>(path)) return found;
        Log::Warning("{0}->ProvideSingleton: can NOT load from resource path {1}, provide default.", SimpleName(typeid(*this)), path);
        return ScriptableSingletonProvider<T>::ProvideSingleton();
    }
    virtual std::string SingletonResourcePath() const { return SingletonUtil::DefaultResourcePath<T>(); }
};

// The two kinds

template <class T, class Provider>
class BehaviourSingleton : public Component {
public:
    static Ref<T> Instance() {
        // Keeps late callers, such as other objects that are being destroyed, from bringing the
        // singleton back to life.
        if (IsOnDestroying()) return nullptr;
        if (!state_->instance) {
            // Set before Create, because OnCreated reads it to leave the binding and the created
            // call to Create.
            state_->isCreatedByProvider = true;
            state_->instance = SingletonUtil::Create<T, Provider>();
        }
        return state_->instance;
    }
    // The second half covers a component that already counts as absent while its OnDestroyed has
    // not yet reset the state.
    static bool IsOnDestroying() { return state_->isOnDestroying || (state_->isAwake && !state_->instance); }
    static bool IsCreatedByProvider() { return state_->isCreatedByProvider; }

    virtual bool IsGlobal() const { return true; }                       // kept across levels
    virtual bool DestroySceneObjectIfDuplicate() const { return true; }  // else only the component goes

    void OnCreated() override {
        Ref<T>& instance = state_->instance;
        // One may be bound in the container without this state knowing it; then that one is the
        // instance and this component the duplicate.
        if (!instance) instance = SingletonUtil::Get<T>();
        if (!instance) {
            instance = static_cast<T*>(this);
            // A component that came with a level has no Create around it, so it does both steps
            // itself; for a provided one they would happen twice.
            if (!state_->isCreatedByProvider) {
                SingletonUtil::Bind(*this);
                SingletonUtil::CallOnCreateIfPossible(*this);
            }
        } else if (instance.Get() != this) return DestroyDuplicate();
        // Lifts the block that the destruction of an earlier instance left, so Instance() answers
        // again.
        state_->isOnDestroying = false;
        state_->isAwake = true;
        if (IsGlobal()) object->KeepAcrossLevels();
        SingletonUtil::CallOnAwakeIfPossible(*instance);
    }
    void OnDestroyed() override {
        // A duplicate ends here, so its end leaves the real instance and its binding untouched.
        if (!state_->instance.IsOf(*this)) return;
        SingletonUtil::CallOnDestroyIfPossible(*this);
        SingletonUtil::Unbind(*this);
        *state_ = State();
        // After the reset, which would wipe it. The reset also forgets that a provider made the
        // last one, so the next from a level binds itself.
        state_->isOnDestroying = true;
    }
    void OnQuit() override { SingletonUtil::CallOnQuitIfPossible(*this); }

private:
    void DestroyDuplicate() {
        Log::Warning("{0}->DestroyDuplicate: destroy self [{1}] because instance [{2}] ALREADY exists.", NameOf<T>(), object->Name(),
                     state_->instance->object->Name());
        // Override the switch to return false where the object carries other things that must
        // survive.
        if (DestroySceneObjectIfDuplicate()) object->Destroy();
        else Object::Destroy(this);
    }

    struct State {
        Ref<T> instance;
        bool isAwake = false, isOnDestroying = false, isCreatedByProvider = false;
    };
    // One for each pair of T and Provider, shared by the instance and its duplicates.
    static inline PerRun<State> state_;
};

// Settings have no life in a level, so there is no awake or destroyed state to track. The class
// holds just a Ref; the container owns the object.
template <class T, class Provider>
class ScriptableSingleton : public Tracked {
public:
    static Ref<T> Instance() {
        if (!*instance_) *instance_ = SingletonUtil::Create<T, Provider>();
        return *instance_;
    }

private:
    static inline PerRun<Ref<T>> instance_;
};

// A class passes itself as T, which the cast of this to T in OnCreated relies on.
template <class T>
using BehaviourDefaultSingleton = BehaviourSingleton<T, ComponentSingletonProvider<T>>;
template <class T>
using BehaviourResourceDefaultSingleton = BehaviourSingleton<T, ComponentResourceSingletonProvider<T>>;
template <class T>
using ScriptableDefaultSingleton = ScriptableSingleton<T, ScriptableSingletonProvider<T>>;
template <class T>
using ScriptableResourceDefaultSingleton = ScriptableSingleton<T, ScriptableResourceSingletonProvider<T>>;

}  // namespace framework
