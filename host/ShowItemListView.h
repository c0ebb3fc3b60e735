// The host's list of things: a picture, a text and a count each.
#pragma once

#include <string_view>

#include "host/HostObject.h"
#include "host/PopupViewController.h"

class ShowItemListView {
public:
    /// Rows of "desStr", "iconStr" and "count", under the text of an id.
    static void show(const Array& rows, std::string_view titleId) {
        PopupViewController::addPopupView(HostRef::named("ShowItemListView").call<NodePtr>("create", rows, titleId),
                                          false, false);
    }
};
