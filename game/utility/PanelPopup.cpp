#include "game/utility/PanelPopup.h"

#include "CommonLib/NodeHelpers.h"
#include "host/CCCommonUtilsForLua.h"

void PanelPopup::watchOutside(const Node* panel, Closes closes) {
    panel_ = panel;
    closes_ = closes;
}

bool PanelPopup::onTouchBegan(float x, float y) {
    beganOutside_ = !isTouchInside(panel_, x, y);
    return panel_ != nullptr;
}

void PanelPopup::onTouchEnded(float x, float y) {
    const bool counts = beganOutside_ || closes_ == Closes::OnReleaseOutside;
    if (counts && !isTouchInside(panel_, x, y)) closeSelf();
}

void PanelPopup::enlargeOnTablet(Node* panel, float scale) {
    if (CCCommonUtilsForLua::isIosAndroidPad()) panel->setScale(scale);
}
