#include "CommonLib/Lang.h"

#include <algorithm>

#include "CommonLib/debug.h"

std::string getLangWithTable(const ItemId& id, const Value& arguments) {
    constexpr std::size_t kMost = 5;
    if (!arguments.isArray()) return {};
    const Array list = arguments.array();
    const std::size_t count = std::min(list.size(), kMost);
    MyPrint("getLangWithTable max is", count);
    return LuaController::getLang(id.text(), Values(list.begin(), list.begin() + count));
}
