/*
 * Looks up registered types by name and makes objects of them, with or without constructor
 * arguments.
 */
#include "core/toolkit/reflection.h"

#include <algorithm>

namespace framework {

std::vector<ReflectionUtils::Known>& ReflectionUtils::Constructors() {
    // Made on the first call, so `Constructor` objects can add themselves during static start-up,
    // whichever source is initialised first.
    static std::vector<Known> all;
    return all;
}

std::vector<const Type*> ReflectionUtils::FindTypes(std::string_view name, const Type* base) {
    std::vector<const Type*> found;
    std::ranges::copy_if(Type::All(), std::back_inserter(found),
                         [&](const Type* type) { return type->name == name && (!base || (type != base && type->Is(*base))); });
    return found;
}

std::shared_ptr<void> ReflectionUtils::Create(std::string_view typeName) {
    for (const Type* type : FindTypes(typeName))
        if (type->make) return {type->make(), type->destroy};
    return nullptr;
}

// The caller owns the result and must end it with the type's `destroy`.
void* ReflectionUtils::Construct(const Type& type, const Arguments& arguments) {
    if (arguments.empty()) return type.make ? type.make() : nullptr;
    for (const Known& known : Constructors())
        if (known.type == &type && std::ranges::equal(known.parameters, arguments, {}, {}, [](const auto& argument) { return argument.first; }))
            return known.make(arguments);
    return nullptr;
}

}  // namespace framework
