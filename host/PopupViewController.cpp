/*
 * Passes popup orders on to the host's stack and silently drops them while `isFromBehind` holds;
 * `removePopupView` and `forceClearAll` skip that test.
 */
#include "host/PopupViewController.h"

#include "host/CCSafeNotificationCenter.h"

void PopupViewController::addPopupView(const NodePtr& view, std::optional<bool> useAnimation,
                                       std::optional<bool> needLayout) {
    if (view && !CCSafeNotificationCenter::isFromBehind()) host().call("addPopupView", view, useAnimation, needLayout);
}

// `needLayout` comes before `useAnimation` here, the reverse of `addPopupView`; both are optional
// bools, so swapped arguments still compile.
void PopupViewController::addPopupInView(const NodePtr& view, std::optional<bool> needLayout,
                                         std::optional<bool> useAnimation, std::optional<bool> openAnimation,
                                         std::optional<bool> isHD) {
    if (view && !CCSafeNotificationCenter::isFromBehind())
        host().call("addPopupInView", view, needLayout, useAnimation, openAnimation, isHD);
}

// `operation` is the host's own method name, so the compiler can't catch a misspelling.
void PopupViewController::order(std::string_view operation) {
    if (!CCSafeNotificationCenter::isFromBehind()) host().call(operation);
}
