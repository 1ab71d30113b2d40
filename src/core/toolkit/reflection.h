// Classes found by their names, or by the interfaces that their descriptions name as bases, and objects made of them.
//
//     const auto judge = ReflectiveFactory<IJudge>::CreateProviderNamed("StrictJudge", 3);
//
// A constructor with arguments is made known beside the class: `const Constructor<StrictJudge, int> constructor;`
#pragma once

#include <typeindex>

#include "core/framework.h"
#include "engine/resources.h"

namespace framework {

class ReflectionUtils {
public:
    // Of all registered classes, those of this simple name, which derive from the base if one is given.
    static std::vector<const Type*> FindTypes(std::string_view name, const Type* base = nullptr);
    // None if there is no such class, or if it cannot be made without arguments.
    static std::shared_ptr<void> Create(std::string_view typeName);

    // By a constructor for exactly these types of arguments; none if there is none.
    using Arguments = std::vector<std::pair<std::type_index, const void*>>;
    static void* Construct(const Type& type, const Arguments& arguments);

protected:
    struct Known {
        const Type* type;
        std::vector<std::type_index> parameters;
        void* (*make)(const Arguments& arguments);
    };
    static std::vector<Known>& Constructors();
};

template <class T, class... Parameters>
class Constructor : ReflectionUtils {
public:
    Constructor() {
        Constructors().push_back({&TypeOf<T>(), {typeid(Parameters)...}, [](const Arguments& arguments) {
                                      return [&]<size_t... I>(std::index_sequence<I...>)->void* {
                                          return new T(*static_cast<const Parameters*>(arguments[I].second)...);
                                      }
                                      (std::index_sequence_for<Parameters...>());
                                  }});
    }
};

template <class T>
class ReflectiveFactory {
    static_assert(std::is_abstract_v<T>, "GetImplementros() only works on interfaces!");

public:
    static const std::vector<const Type*>& Implementors() {
        static const std::vector<const Type*> found = [] {
            std::vector<const Type*> all;
            for (const Type* type : Type::All())
                if (type->makeComponent == nullptr && type->make && type->Is(TypeOf<T>())) all.push_back(type);
            return all;
        }();
        return found;
    }
    // Of the first class that can be made of these arguments; none if there is none.
    template <class... Arguments>
    static std::shared_ptr<T> CreateProvider(const Arguments&... arguments) {
        for (const Type* type : Implementors())
            if (auto made = CreateProviderOf(*type, arguments...)) return made;
        return nullptr;
    }
    template <class... Arguments>
    static std::shared_ptr<T> CreateProviderNamed(std::string_view className, const Arguments&... arguments) {
        for (const Type* type : Implementors())
            if (type->name == className) return CreateProviderOf(*type, arguments...);
        return nullptr;
    }
    template <class... Arguments>
    static std::shared_ptr<T> CreateProviderOf(const Type& type, const Arguments&... arguments) {
        void* const made = ReflectionUtils::Construct(type, {{typeid(Arguments), &arguments}...});
        return made ? DataResource::As<T>(std::shared_ptr<void>(made, type.destroy), type) : nullptr;
    }
    // A component of the loaded scenes, for as long as that lives, before a new object.
    static std::shared_ptr<T> FindProvider() {
        if (const Ref<T> found = Object::FindAny<T>()) return std::shared_ptr<T>(std::shared_ptr<void>(), found.Get());
        return CreateProvider();
    }
};

}  // namespace framework
