/*
 * Draws one row of the status list and carries out its buttons. The row keeps the item id and asks
 * ToolController for the item's data whenever it needs it, so count, price and cooldown follow the
 * game's state. A tick each second renews the time left, then the buttons, then the cooldown that
 * may lock them. A purchase can pass two questions, the host's about a running status and the one
 * about gold, before buy() sends it. The id kSkin makes the row an offer without item data, which
 * gets no tick.
 */
#include "game/CommonPopup/UseItemStatusCell.h"

#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/CommonPopup/StatusItem.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

namespace {

constexpr std::string_view kViewName = "UseItemStatusView";
constexpr int kSignalFire = 42;
constexpr float kIcon = 92;

/// One that the player has to win: the way there takes the place of its use.
bool isToBeWon(const ToolInfo& tool) { return tool.getCNT() <= 0 && isShieldOfServers(tool) && tool.type2() == 1; }

void takeSkinOff() {
    constexpr int kTakeOff = 1;
    UIComponent::onPopupReturnClick(kTakeOff);
}

}  // namespace

std::shared_ptr<UseItemStatusCell> UseItemStatusCell::create(int itemId) {
    auto cell = std::make_shared<UseItemStatusCell>();
    if (!UseItemStatusCell_lua_ui::create(*cell)) return nullptr;
    cell->itemId_ = itemId;
    if (itemId == kSkin) cell->showSkin();
    else cell->showItem();
    return cell;
}

void UseItemStatusCell::showSkin() {
    const ItemRow row(*ui);
    row.nameLabel->setString(getLang("101458"));
    row.desLabel->setString(getLang("101460"));
    row.numLabel->setString("");
    CCCommonUtilsForLua::setButtonTitle(row.useBtn, getLang("108532"));
    row.offerUse();
    addPicture(*row.picNode, CCLoadSprite::createSprite("uncityskin_icon.png"), kIcon);
}

void UseItemStatusCell::showItem() {
    ItemRow(*ui).show(tool(), kIcon);
    CCCommonUtilsForLua::setButtonTitle(ui->m_btnGray, getLang("102137"));
    // Fills in time, buttons and cooldown at once, since the timer is not set up before onEnter().
    onEnterFrame();
}

// Sets the buttons from scratch for the item's present state, so that checkCDShow() can call it on
// every pass and lay its lock on top.
void UseItemStatusCell::offerItem() {
    const ToolInfo info = tool();
    const ItemRow row(*ui);
    const bool isHeld = info.getCNT() > 0;
    const bool neverSold = isNeverSold(info);
    // Tested first, so that an item to be won keeps its use button with none held: the click on it
    // opens the ways to get the item.
    if (isHeld || isToBeWon(info)) row.offerUse();
    else if (neverSold) row.offerNothing();
    else row.offerBuy();
    row.useBtn->setVisible(row.useBtn->isEnabled() || neverSold);
    if (isToBeWon(info)) CCCommonUtilsForLua::setButtonTitle(row.useBtn, getLang("105086"));
    ui->m_btnGray->setVisible(neverSold && !isHeld);
    // A cooldown switches this button off, so each pass has to switch it on again.
    ui->m_btnGray->setEnabled(true);
}

void UseItemStatusCell::onEnter() {
    if (itemId_ != kSkin) scheduleInScene([this](float) { onEnterFrame(); }, 1);
}

void UseItemStatusCell::onEnterFrame() {
    const ToolInfo info = tool();
    const double left = info.limitTime() - getTimeStamp();
    // A limit of 0 counts as no expiry. With one held, a limit of 1000 and the time at 940, 60 are
    // left and shown; from 1000 on the label is empty.
    const bool expires = info.limitTime() > 0 && info.getCNT() > 0 && left > 0;
    ui->m_leftTimeLabel->setString(expires ? getLang("108802", format_time(left)) : "");
    checkCDShow();
}

/// An item that has to cool down shows the time left over its icon, and none of its buttons works.
void UseItemStatusCell::checkCDShow() {
    constexpr Color4 kShade{0, 0, 0, 150};
    constexpr Color3 kText{254, 251, 0};
    constexpr float kFont = 20;
    constexpr float kMargin = 10;
    const ToolInfo info = tool();
    // Last used at 1000 with a cooldown of 300, the item has 180 left at 1120. Without a cooldown
    // the result is 0 and the overlay is not built.
    const double left = info.getCDTime() > 0 ? info.getLastUseTime() + info.getCDTime() - getTimeStamp() : 0;
    // Has to run before the buttons are locked below: in the other order it would enable them
    // again during the cooldown.
    offerItem();
    if (left <= 0) {
        // Clearing the pointer makes the next cooldown build a new overlay. The label and shade
        // pointers are left as they are, being used only while cooldown_ is set.
        if (cooldown_) std::exchange(cooldown_, nullptr)->removeFromParent();
        return;
    }
    // Built once for each cooldown, then only its text and size change. The picture node owns the
    // overlay, and the members merely point into it.
    if (!cooldown_) {
        const auto cooldown = Node::create();
        const auto shade = LayerColor::create(kShade, {});
        const auto label = Label::create("", kFont);
        label->setFontName("Helvetica");
        label->setColor(kText);
        cooldown->addChild(shade);
        cooldown->addChild(label);
        const Size room = ui->m_picNode->getContentSize();
        cooldown->setPosition(room.width / 2, room.height / 2);
        ui->m_picNode->addChild(cooldown, 1);
        cooldown_ = cooldown.get();
        cooldownShade_ = shade.get();
        cooldownLabel_ = label.get();
    }
    cooldownLabel_->setString(format_time(left));
    const Size text = cooldownLabel_->getContentSize();
    cooldownShade_->setContentSize({text.width + kMargin, text.height});
    // A text 60 wide and 20 high gets a shade of 70 by 20 at (-35, -10), which centres it on the
    // overlay's origin.
    cooldownShade_->setPosition(-(text.width + kMargin) / 2, -text.height / 2);
    for (Button* button : {ui->m_useBtn, ui->m_buyBtn, ui->m_btnGray}) button->setEnabled(false);
}

void UseItemStatusCell::onClickUseBtn() {
    if (itemId_ == kSkin) {
        YesNoDialog::show(getLang("101459"), takeSkinOff);
        return;
    }
    const ToolInfo info = tool();
    if (isShieldOfServers(info) && info.getCNT() <= 0) {
        openDialog("ItemGetMethodView", {itemId_});
    } else if (info.type() == kSignalFire) {
        const bool burns = FunBuildController::getGoodsDurationByItemType(kSignalFire);
        YesNoDialog::show(getLang(burns ? "101432" : "165046"), [cell = ref(this)] { cell->use(); });
    } else {
        use();
    }
}

void UseItemStatusCell::onClickBuyBtn() {
    const ToolInfo info = tool();
    if (isNeverSold(info) && info.getCNT() <= 0) {
        CCCommonUtilsForLua::flyHint(getLang("160475"));
        return;
    }
    // The host's question names no price: no more is paid than the button showed, and a higher price is asked for.
    const auto agreed = [cell = ref(this), price = info.price()] {
        // If the button was pressed at a price of 100, an answer at 100 or less buys straight
        // away, while at 120 the gold question follows with the new price.
        if (cell->tool().price() <= price) cell->buy(true);
        else cell->askForGold(true);
    };
    // When the host asks, its answer runs `agreed`; otherwise the gold question comes at once.
    const bool hostAsks = info.type() == kEffectItem && ToolController::checkUseStateTool(itemId_, agreed);
    if (!hostAsks) askForGold(false);
}

// What the player agreed to happens even when the list was drawn anew in the meantime: the questions keep the cell.

void UseItemStatusCell::use() { ToolController::useTool(itemId_, 1, false); }

void UseItemStatusCell::buy(bool isAsked) {
    // Holds copies of the id and the flag instead of the cell, so the use can follow the purchase
    // even when the cell is gone.
    const auto use = [id = itemId_, isAsked] { ToolController::useTool(id, 1, isAsked); };
    if (ToolController::isBuyUseOn()) ToolController::buyUseTool(itemId_, 1, kViewName);
    else ToolController::buyTool(itemId_, 1, use, kViewName);
}

void UseItemStatusCell::askForGold(bool isAsked) {
    // The price goes in as a function that reads the item's current price, not as a number fixed
    // when the question opens.
    askToPay(this, {.text = getLang("104919"),
                    .button = getLang("104906"),
                    .price = [id = itemId_] { return ToolController::getToolInfoByIdForLua(id).price(); },
                    .pay = [cell = ref(this), isAsked](int) { cell->buy(isAsked); }});
}
