#pragma once

// Each record lists its fields once, beside its members. The list drives reading and writing JSON, and the wiring of a
// script's members to the objects of its scene file:
//
//     struct WallData {
//         int health = 0;
//         int price = 0;
//         FIELDS(WallData, health, price)
//     };
//
// What a scene file may leave out is marked: FIELDS(WallMenu, closeButton, OPT(badge)).
//
// Where a stored name differs from the member's, or a field has an option, write the list out:
//
//     template <class Visitor>
//     static void VisitFields(Visitor& visit) {
//         visit.template Base<RestBaseRequest>();
//         visit.Field("fit", &InstallRecord::firstInstall);
//         visit.Field("segments", &InstallRecord::segments, Engine::kLeftOutWhenNull);
//         visit.ReadOnly("isFirst", &InstallRecord::IsFirst);
//     }

namespace Engine {

struct FieldOption {
    bool leftOutWhenNull = false;  // in JSON
    bool optional = false;         // in scene files
};
inline constexpr FieldOption kLeftOutWhenNull{.leftOutWhenNull = true};
inline constexpr FieldOption kOptional{.optional = true};

template <class T>
concept HasFields = requires {
    &T::template VisitFields<int>;
};

}  // namespace Engine

// Applies a macro to each argument; nested deep enough for some 80 of them.
#define ENGINE_AGAIN(...) ENGINE_AGAIN_3(ENGINE_AGAIN_3(ENGINE_AGAIN_3(ENGINE_AGAIN_3(__VA_ARGS__))))
#define ENGINE_AGAIN_3(...) ENGINE_AGAIN_2(ENGINE_AGAIN_2(ENGINE_AGAIN_2(ENGINE_AGAIN_2(__VA_ARGS__))))
#define ENGINE_AGAIN_2(...) ENGINE_AGAIN_1(ENGINE_AGAIN_1(ENGINE_AGAIN_1(ENGINE_AGAIN_1(__VA_ARGS__))))
#define ENGINE_AGAIN_1(...) __VA_ARGS__
#define ENGINE_PARENTHESES ()
#define ENGINE_FOR_EACH(Macro, ...) __VA_OPT__(ENGINE_AGAIN(ENGINE_EACH(Macro, __VA_ARGS__)))
#define ENGINE_EACH(Macro, First, ...) Macro(First) __VA_OPT__(ENGINE_EACH_NEXT ENGINE_PARENTHESES(Macro, __VA_ARGS__))
#define ENGINE_EACH_NEXT() ENGINE_EACH
// The same with commas between the results.
#define ENGINE_LIST(Macro, ...) __VA_OPT__(ENGINE_AGAIN(ENGINE_LIST_EACH(Macro, __VA_ARGS__)))
#define ENGINE_LIST_EACH(Macro, First, ...) \
    Macro(First) __VA_OPT__(, ENGINE_LIST_NEXT ENGINE_PARENTHESES(Macro, __VA_ARGS__))
#define ENGINE_LIST_NEXT() ENGINE_LIST_EACH

// OPT(name) glued to ENGINE_MARKED_ is a macro that puts ENGINE_OPTIONAL_FIELD in second place; a plain name is not.
#define ENGINE_FIELD(Member) ENGINE_SECOND(ENGINE_MARKED_##Member, ENGINE_PLAIN_FIELD, )(Member)
#define ENGINE_MARKED_OPT(Member) , ENGINE_OPTIONAL_FIELD
#define ENGINE_SECOND(...) ENGINE_SECOND_OF(__VA_ARGS__)
#define ENGINE_SECOND_OF(First, Second, ...) Second
#define ENGINE_PLAIN_FIELD(Member) visit.Field(#Member, &Self::Member);
#define ENGINE_OPTIONAL_FIELD(Marked) ENGINE_##Marked
#define ENGINE_OPT(Member) visit.Field(#Member, &Self::Member, Engine::kOptional);

// The fields of a record whose stored names are the members' own.
#define FIELDS(Class, ...)                                     \
    template <class Visitor>                                   \
    static void VisitFields([[maybe_unused]] Visitor& visit) { \
        using Self [[maybe_unused]] = Class;                   \
        ENGINE_FOR_EACH(ENGINE_FIELD, __VA_ARGS__)             \
    }

// The same for a record or script whose base has fields too; they come first.
#define FIELDS_AND_BASE(Class, BaseClass, ...)     \
    template <class Visitor>                       \
    static void VisitFields(Visitor& visit) {      \
        using Self [[maybe_unused]] = Class;       \
        visit.template Base<BaseClass>();          \
        ENGINE_FOR_EACH(ENGINE_FIELD, __VA_ARGS__) \
    }
