// The host's own popups of events.
#pragma once

#include "host/HostObject.h"

class CActivityPopupUIManager {
public:
    static void popupSevenDayPayView() { HostRef::named("CActivityPopupUIManager").call("popupSevenDayPayView"); }
};
