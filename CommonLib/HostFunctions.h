// Functions that the host calls by name and that answer at once, composed from rows beside the features they serve.
#pragma once

#include <initializer_list>
#include <memory>
#include <string_view>
#include <type_traits>
#include <utility>

#include "CommonLib/Screens.h"
#include "host/Value.h"

struct HostFunctionRow {
    std::string_view name;
    Value (*call)(const Args&);
};

/// Registers a feature's functions: `const HostFunctionRows functions{{"getAllHeroId", answers<&getAllHeroId>}};`
struct HostFunctionRows {
    HostFunctionRows(std::initializer_list<HostFunctionRow> rows);
};

/// What the function of that name answers; nothing for an unknown one. A handler of host events can be called as well:
/// it answers the data that it got, with what it has written into it.
Value callHostFunction(std::string_view name, const Values& arguments = {});
bool isHostFunction(std::string_view name);

template <class Answer, class... T, std::size_t... I>
Value answerFrom(Answer (*function)(T...), [[maybe_unused]] const Args& args, std::index_sequence<I...>) {
    if constexpr (std::is_void_v<Answer>) {
        function(ArgumentAs<std::remove_cvref_t<T>>::from(args, I)...);
        return {};
    } else {
        return function(ArgumentAs<std::remove_cvref_t<T>>::from(args, I)...);
    }
}
template <class Answer, class... T>
Value answerFrom(Answer (*function)(T...), const Args& args) {
    return answerFrom(function, args, std::index_sequence_for<T...>());
}

/// A row's function that takes the arguments as it declares them: `{"getAllHeroId", answers<&getAllHeroId>}`.
template <auto function>
Value answers(const Args& args) {
    return answerFrom(function, args);
}
