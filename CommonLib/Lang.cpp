/*
 * Looks up texts for callers that can't use the `getLang` template: the host and downloaded
 * content by function name, and code that has its arguments in a list.
 */
#include "CommonLib/Lang.h"

#include <algorithm>

#include "CommonLib/HostFunctions.h"
#include "CommonLib/debug.h"

namespace {

/// For the host and for downloaded content; the name tells how many texts follow the id.
template <std::size_t count>
Value langOf(const Args& args) {
    Values texts;
    // Argument 0 is the id, so the texts start at 1: `_lang_2` reads arguments 1 and 2.
    for (std::size_t i = 1; i <= count; ++i) texts.push_back(args.value(i));
    return LuaController::getLang(args.text(0), texts);
}

const HostFunctionRows functions{
    {"_lang", langOf<0>},   {"_lang_1", langOf<1>}, {"_lang_2", langOf<2>},
    {"_lang_3", langOf<3>}, {"_lang_4", langOf<4>},
};

}  // namespace

std::string getLangWithTable(const ItemId& id, const Value& arguments) {
    constexpr std::size_t kMost = 5;
    if (!arguments.isArray()) return {};
    const Array list = arguments.array();
    // A list of seven gives five texts, a list of two gives two.
    const std::size_t count = std::min(list.size(), kMost);
    MyPrint("getLangWithTable max is", count);
    return LuaController::getLang(id.text(), Values(list.begin(), list.begin() + count));
}
