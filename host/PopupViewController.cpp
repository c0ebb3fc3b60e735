#include "host/PopupViewController.h"

void PopupViewController::addPopupView(const NodePtr& view, std::optional<bool> useAnimation,
                                       std::optional<bool> needLayout) {
    if (view) host().call("addPopupView", view, useAnimation, needLayout);
}

void PopupViewController::addPopupInView(const NodePtr& view, std::optional<bool> needLayout,
                                         std::optional<bool> useAnimation, std::optional<bool> openAnimation,
                                         std::optional<bool> isHD) {
    if (view) host().call("addPopupInView", view, needLayout, useAnimation, openAnimation, isHD);
}
