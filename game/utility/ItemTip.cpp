/*
 * Lays an unseen touch area over a node and hangs a description panel into the current popup while
 * a finger rests there. A touch that begins on it shows the panel; straying too far, lifting,
 * cancelling or leaving the scene takes it down. The area finds its popup anew at each touch, and
 * setItemTip recognises a former area by its tag, so that a node has one tip at a time.
 */
#include "game/utility/ItemTip.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Director.h"
#include "engine/FollowsDrags.h"
#include "engine/Node.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/CommonConfig.h"
#include "host/CommonItemDescNode.h"
#include "host/PopupViewController.h"

namespace {

class TipArea : public Node, public FollowsDrags {
public:
    explicit TipArea(ItemTip tip) : tip_(std::move(tip)) {
        setAnchorPoint(0.5f, 0.5f);
        setTouchEnabled(true);
        setSwallowsTouches(false);
    }

    bool onTouchBegan(float x, float y) override {
        if (!isShown() || !isTouchInside(this, x, y)) return false;
        const NodePtr popup = PopupViewController::getCurrentPopupView();
        if (popup) show(*popup, {x, y});
        // Without a popup there is nothing to hang the panel into, so the touch is declined.
        return popup != nullptr;
    }
    void touchMoved(const Touch& touch) override {
        if (tip_.reach ? !touch.isWithin(*tip_.reach) : !isTouchInside(this, touch.location.x, touch.location.y))
            hide();
    }
    void onTouchEnded(float, float) override { hide(); }
    void onTouchCancelled(float, float) override { hide(); }
    // The panel is a child of the popup, not of this area. It would stay on the screen if the area
    // were removed during a press, as setItemTip does when it replaces a tip.
    void onExit() override { hide(); }

private:
    void show(Node& popup, Vec2 finger) {
        constexpr int kOnTop = 1000;
        constexpr float kEdge = 10, kTitleBar = 76;
        hide();
        panel_ = CommonItemDescNode::create();
        if (!panel_) return;
        CommonItemDescNode::setItemNameAndContent(panel_.get(), tip_.name, tip_.text);
        if (tip_.color) CommonItemDescNode::setContentColor(panel_.get(), *tip_.color);
        popup.addChild(panel_, kOnTop);
        const Size box = panel_->getContentSize();
        const float width = popup.getContentSize().width;
        Vec2 from = popup.convertToNodeSpace(finger);
        if (tip_.place == ItemTip::Place::InMiddle)
            return panel_->setPosition(width / 2, from.y + tip_.above + box.height / 2);
        if (tip_.place == ItemTip::Place::AbovePressed) {
            const Size size = getContentSize();
            from =
                popup.convertToNodeSpace(convertToWorldSpace({size.width / 2, size.height / 2})) + Vec2{0, tip_.lift};
        }
        const float room = tip_.room > 0 ? tip_.room : width - 2 * kEdge;
        // The lowest x for the panel's middle. In a popup 640 wide with no room given, room is
        // 620; a box of 300 then gives 160, so the middle stays between 160 and 480 and the edges
        // between 10 and 630. A box wider than the room keeps its left edge in place and sticks
        // out on the right.
        const float least = (width - room + box.width) / 2;
        const float x = std::max(least, std::min(from.x, width - least));
        // The host's title bar would cover its name.
        const float top = popup.convertToNodeSpace({0, Director::getInstance().getWinSize().height}).y - kTitleBar;
        // The panel stands with its bottom at the chosen point, and is lowered just so far that
        // its top stays under the title bar.
        panel_->setPosition(x, std::min(from.y, top - box.height) + box.height / 2);
    }
    void hide() {
        if (panel_) panel_->removeFromParent();
        panel_ = nullptr;
    }

    ItemTip tip_;
    NodePtr panel_;
};

}  // namespace

ItemTip goodsTip(const std::string& itemId) {
    const std::string text = fieldOf(itemId, "description");
    return {LibaoCommonFunc::itemName(itemId), text.empty() ? text : getLang(text), ItemTip::Place::InMiddle};
}

void setItemTip(Node& pressed, std::optional<ItemTip> tip) {
    constexpr int kTip = 71123;
    if (Node* former = pressed.getChildByTag(kTip)) former->removeFromParent();
    if (!tip) return;
    const auto area = std::make_shared<TipArea>(std::move(*tip));
    const Size size = pressed.getContentSize();
    area->setContentSize(size);
    area->setPosition(size.width / 2, size.height / 2);
    area->setTag(kTip);
    pressed.addChild(area);
}
