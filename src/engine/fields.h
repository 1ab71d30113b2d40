// Names the fields and methods of a class for its description (type.h), and the values of an enumeration, each of them once:
//
//     static void Describe(auto& type) { FIELDS(type, openY, speed); METHODS(type, OnTapped); }
//     NAMES(game::Mood, Calm, Merry)
#pragma once

#include <string_view>
#include <type_traits>
#include <utility>

// Up to 30 fields, or 60 values, at once. The preprocessor has no loops: a macro that ends by naming itself has to be read again for each name.
#define FIELDS(type, ...) READ_AGAIN(EACH_OF(FIELD_OF, type, __VA_ARGS__))
#define METHODS(type, ...) READ_AGAIN(EACH_OF(METHOD_OF, type, __VA_ARGS__))
#define NAMES(type, ...)                                                                                                           \
    template <>                                                                                                                    \
    struct engine::Names<type> {                                                                                                   \
        static constexpr std::pair<std::string_view, type> list[] = {READ_AGAIN(READ_AGAIN(EACH_OF(NAME_OF, type, __VA_ARGS__)))}; \
    };
#define FIELD_OF(type, name) type.Field(#name, &std::remove_reference_t<decltype(type)>::Self::name);
#define METHOD_OF(type, name) type.template Method<&std::remove_reference_t<decltype(type)>::Self::name>(#name);
#define NAME_OF(type, name) {#name, type::name},
#define EACH_OF(each, type, name, ...) each(type, name) __VA_OPT__(NEXT_OF NOTHING()()(each, type, __VA_ARGS__))
#define NEXT_OF() EACH_OF
#define NOTHING()
#define READ_AGAIN(...) READ_AGAIN_3(READ_AGAIN_3(READ_AGAIN_3(__VA_ARGS__)))
#define READ_AGAIN_3(...) READ_AGAIN_9(READ_AGAIN_9(READ_AGAIN_9(__VA_ARGS__)))
#define READ_AGAIN_9(...) READ_ONCE_MORE(READ_ONCE_MORE(READ_ONCE_MORE(__VA_ARGS__)))
#define READ_ONCE_MORE(...) __VA_ARGS__
