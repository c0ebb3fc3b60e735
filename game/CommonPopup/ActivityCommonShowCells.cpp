/*
 * Builds three kinds of cells for an event's page: a jigsaw picture, a row with a button that
 * jumps elsewhere, and a pair of share buttons. The first two check touches against their nodes
 * and then replace the open popups with their target. The share buttons start disabled and follow
 * the answers that arrive as notifications, observed from onEnter on. A refresh each second turns
 * the stored state and end time into a countdown or an enabled button.
 */
#include "game/CommonPopup/ActivityCommonShowCells.h"

#include <cmath>

#include "ActivityCommonShowDoubleButton_ui.h"
#include "ActivityCommonShowJumpCell_ui.h"
#include "ActivityShowCellModel_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "game/CommonPopup/RecallShare.h"
#include "game/controller/ActivityNotifications.h"
#include "game/controller/TriggerEventUtils.h"
#include "game/utility/navigation.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/PopupViewController.h"
#include "host/SocialShareController.h"

std::shared_ptr<ActivityPintuEnterCell> ActivityPintuEnterCell::create(const std::string& itemId, const Node* bound) {
    auto cell = std::make_shared<ActivityPintuEnterCell>();
    if (!cell->build({.icon = CCCommonUtilsForLua::getIcon(itemId)})) return nullptr;
    cell->m_id = itemId;
    // Held without ownership, so the node must outlive the cell's touches; the common page passes
    // its own list node.
    cell->m_touchBoundNode = bound;
    cell->setScale(kScale);
    cell->setTouchEnabled(true);
    cell->setSwallowsTouches(false);
    return cell;
}

bool ActivityPintuEnterCell::onTouchBegan(float x, float y) {
    // The second test ignores the part of the picture that lies outside the bounding node, for
    // instance when the list has scrolled.
    return isTouchInside(ui->m_touchNode, x, y) && isTouchInside(m_touchBoundNode, x, y);
}

void ActivityPintuEnterCell::onTap(float, float) {
    // Built before the popup is removed, so that a failure leaves the page open.
    const NodePtr pieces = Screens::getInstance().create("ActivityPintuView", {m_id});
    if (!pieces) return;
    PopupViewController::removeLastPopupView();
    PopupViewController::addPopupView(pieces);
}

std::shared_ptr<ActivityCommonShowJumpCell> ActivityCommonShowJumpCell::create(const Way& way) {
    auto cell = std::make_shared<ActivityCommonShowJumpCell>();
    if (!ActivityCommonShowJumpCell_ui::create(*cell)) return nullptr;
    cell->way_ = way;
    cell->setFollowsChildTouches(true);
    cell->ui->m_desLabel->setString(way.text);
    cell->ui->m_goBtn->setTitle(way.button);
    return cell;
}

bool ActivityCommonShowJumpCell::onTouchBegan(float x, float y) { return isTouchInside(ui->m_goBtn, x, y); }

void ActivityCommonShowJumpCell::onTap(float x, float y) {
    if (!isTouchInside(ui->m_goBtn, x, y)) return;
    // Copied first, because removing all popups may destroy this cell and way_ with it.
    const Way way = way_;
    PopupViewController::removeAllPopupView();
    jumpToTarget(way.goType, way.goItemId);
}

std::shared_ptr<ActivityCommonShowDoubleButton> ActivityCommonShowDoubleButton::create() {
    auto buttons = std::make_shared<ActivityCommonShowDoubleButton>();
    if (!ActivityCommonShowDoubleButton_ui::create(*buttons)) return nullptr;
    setShareTitle(buttons->ui->m_btnLeft, "150931");
    setShareTitle(buttons->ui->m_btnRight, "150933");
    buttons->ui->m_btnLeft->setEnabled(false);
    buttons->ui->m_btnRight->setEnabled(false);
    TriggerEventUtils::askForShare(TriggerEventUtils::CallByWeiBo);
    return buttons;
}

// A field that the answer lacks keeps its old value. The end time is rounded up, so 100.2 becomes
// 101 and the wait doesn't end early.
void ActivityCommonShowDoubleButton::Share::take(const Dictionary& answer) {
    if (answer.has("state")) state = answer.integer("state");
    if (answer.has("endTime")) endTime = std::ceil(secondsOf(answer["endTime"]));
}

void ActivityCommonShowDoubleButton::onEnter() {
    CCSafeNotificationCenter::observe(this, kActivityReported, [this](const Value& answer) {
        const int type = answer.dictionary().integer("type");
        if (type == TriggerEventUtils::CallByWeiBo) weiBo_.take(answer.dictionary());
        if (type == TriggerEventUtils::CallByWeiXin) weiXin_.take(answer.dictionary());
    });
    CCSafeNotificationCenter::observe(this, MSG_WEIBO_FEED_RESULT, [this](const Value& result) {
        if (result.integer() == 1) weiBoShared();
    });
    refresh();
    scheduleInScene([this](float) { refresh(); }, 1);
}

void ActivityCommonShowDoubleButton::refresh() {
    // Time left with state 0 disables the button and shows the countdown: an end at 1000 shows 10
    // at 990. State 1 enables it. In other cases, such as state -1, the button stays as it was.
    const auto show = [](Button* button, const char* title, const Share& share) {
        const double left = share.endTime - getTimeStamp();
        if (left > 0 && share.state == 0) {
            button->setEnabled(false);
            setShareTitle(button, title, left);
        } else if (share.state == 1) {
            button->setEnabled(true);
            setShareTitle(button, title);
        }
    };
    show(ui->m_btnLeft, "150931", weiXin_);
    show(ui->m_btnRight, "150933", weiBo_);
}

void ActivityCommonShowDoubleButton::onClickButtonRight() {
    SocialShareController::shareWeiBo(getLang("152005"), fieldOf("recall_share", "picture_weibo"));
    ui->m_btnRight->setEnabled(false);
    // Without this the next refresh would find state 1 and enable the button again within a
    // second.
    weiBo_.state = 0;
}

void ActivityCommonShowDoubleButton::onClickButtonLeft() { SocialShareController::shareWeiXin(getLang("152005")); }

void ActivityCommonShowDoubleButton::weiBoShared() {
    TriggerEventUtils::triggerShare("recall_weibo");
    CCCommonUtilsForLua::flyHint(getLang("101275"));
    // Asks for the new state and end time, which reach weiBo_ through the observer in onEnter.
    TriggerEventUtils::askForShare(TriggerEventUtils::CallByWeiBo);
    ui->m_btnRight->setEnabled(false);
    CCCommonUtilsForLua::flyHint(getLang("164541"));
}
