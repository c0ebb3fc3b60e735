// The help pages.
#pragma once

#include "host/HostObject.h"
#include "host/ItemId.h"

class FaqHelper {
public:
    static void showSingleFAQ(const ItemId& page) { HostRef::named("FaqHelper").call("showSingleFAQ", page); }
};
