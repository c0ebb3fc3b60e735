// The texts that a player reads, by their ids.
#pragma once

#include <string>

#include "host/ItemId.h"
#include "host/LuaController.h"

/// The text of an id, with its placeholders "{0}" and up filled by up to five arguments in their text form.
template <class... Args>
std::string getLang(const ItemId& id, const Args&... arguments) {
    static_assert(sizeof...(arguments) <= 5, "a text has at most five placeholders");
    return LuaController::getLang(id.text(), {Value(Value(arguments).text("nil"))...});
}

/// The same with a list of arguments, of which the first five count. Anything but a list gives no text.
std::string getLangWithTable(const ItemId& id, const Value& arguments);
