#include "game/utility/PanelPopup.h"

#include "CommonLib/NodeHelpers.h"
#include "host/CommonDevice.h"

void PanelPopup::watchOutside(const Node* panel, Closes closes) {
    panel_ = panel;
    closes_ = closes;
}

void PanelPopup::onTouchEnded(float x, float y) {
    if (closes_ == Closes::OnReleaseOutside && !isTouchInside(panel_, x, y)) closeSelf();
}

void PanelPopup::onTap(float x, float y) {
    if (closes_ == Closes::OnTapOutside && !isTouchInside(panel_, x, y)) closeSelf();
}

void PanelPopup::enlargeOnTablet(Node* panel, float scale) {
    if (!CCCommonUtilsForLua::isIosAndroidPad()) return;
    // Most screens are enlarged as a whole.
    for (const Node* node = panel->getParent(); node; node = node->getParent()) {
        if (node->getScale() > 1) return;
    }
    panel->setScale(scale);
}
