// The host's configuration tables as whole groups.
#pragma once

#include <string_view>

#include "host/HostObject.h"

class DBXMLManager {
public:
    /// Rows by their ids, each with its fields as texts. Empty when there is no such group.
    static Dictionary getGroupByKey(std::string_view group) {
        return HostRef::named("DBXMLManager").call<Dictionary>("getGroupByKey", group);
    }
    /// A row by its id, in whatever group holds it.
    static Dictionary getObjectByKey(std::string_view rowId) {
        return HostRef::named("DBXMLManager").call<Dictionary>("getObjectByKey", rowId);
    }
};
