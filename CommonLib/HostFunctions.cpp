#include "CommonLib/HostFunctions.h"

#include <string>
#include <unordered_map>

#include "engine/Log.h"

namespace {

using Table = std::unordered_map<std::string_view, Value (*)(const Args&)>;

Table& table() {
    static Table functions;
    return functions;
}

}  // namespace

HostFunctionRows::HostFunctionRows(std::span<const HostFunctionRow> rows) {
    for (const HostFunctionRow& row : rows) {
        if (!table().emplace(row.name, row.call).second) logging::warn("two functions named " + std::string(row.name));
    }
}

Value callHostFunction(std::string_view name, const Values& arguments) {
    const auto found = table().find(name);
    return found == table().end() ? Value() : found->second(Args(arguments));
}

bool isHostFunction(std::string_view name) { return table().contains(name); }
