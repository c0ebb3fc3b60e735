// The help pages.
#pragma once

#include "host/HostObject.h"
#include "host/ItemId.h"

class FaqHelper {
public:
    static void showSingleFAQ(const ItemId& page) { HostRef::named("FaqHelper").call("showSingleFAQ", page.text()); }
    /// The help for a step of the login, by its name.
    static void showLoading(std::string_view step) { HostRef::named("FaqHelper").call("showLoading", step); }
};
