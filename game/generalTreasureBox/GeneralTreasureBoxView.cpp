// The treasure wheel. A box is opened with a key or with gold, by a button, by a swing of the wheel, or one after the other.
#include <memory>
#include <string>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "GeneralTreasureBoxView_ui.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/generalTreasureBox/GenTreasureBoxController.h"
#include "game/utility/Particles.h"
#include "game/utility/gameConst.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CLuckdayController.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

// An opening runs through startOpening, which turns the wheel and sends the command. The
// controller's answer reaches refreshRewardData, which tells the wheel where to stop; the stopped
// wheel calls showPlateResult, and endOpening follows three seconds later and may start the next
// one. If no answer comes, giveUp ends the opening instead. isBusy_ is true all that time and
// keeps a second opening from starting.
class GeneralTreasureBoxView : public PopupBaseView {
public:
    static std::shared_ptr<GeneralTreasureBoxView> create(const Dictionary& data);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float, float) override { describe({}); }
    void onTouchCancelled(float, float) override { describe({}); }

    void onClickBtn_Once() { startOpening(false); }
    void onClickBtn_Serial();
    void onClickBtn_Quick() {
        if (wheel_->isTurning()) wheel_->hurry();
    }
    void onClickChangeType() { choosePayment(paysGold() ? TreasurePayment::Key : TreasurePayment::Gold); }
    void onClickGetMore() {
        if (const std::string key = held().key; !key.empty()) openDialog("ItemGetMethodView", {key});
    }

    std::shared_ptr<GeneralTreasureBoxView_ui> ui;

private:
    using Boxes = GenTreasureBoxController;
    // Counted anew at each call, so no count kept in the view can grow stale after an opening.
    Boxes::Held held() const { return Boxes::getItemCount(itemId_); }
    std::string field(std::string_view name) const { return fieldOf(itemId_, name); }
    static bool isGoldOpen() { return isFunOpenByKey("box_ordinary_money"); }
    /// Gold may take the place of the key.
    static bool takesGold() { return isGoldOpen() && generalBoxes().needGold > 0; }

    void layOut();
    void showSectors() const;
    void showCounts() const;
    void showPrice(const Boxes::Held& held) const;
    void showSurePrize() const;
    void describe(const std::string& item) const;

    // True only if an opening has really begun; onClickBtn_Serial relies on this to decide whether
    // a series is on.
    bool startOpening(bool isSwung);
    bool canOpen();
    void refreshRewardData();
    void showPlateResult();
    void endOpening();
    bool showWhatIsMissing();
    void giveUp();
    void setSerial(bool isOn);

    bool paysGold() const { return payment_ == TreasurePayment::Gold; }
    void showPayment(TreasurePayment payment);
    void choosePayment(TreasurePayment payment);
    bool lacksOnlyKeys() const;
    void offerGold();
    void greetWithGold();

    std::string itemId_;
    // Not owned here: the node tree keeps the wheel alive.
    PrizeWheel* wheel_ = nullptr;
    // Stays null if the panel couldn't be made, which describe checks for.
    Node* description_ = nullptr;
    /// What lies on the wheel was shown before.
    bool isKnown_ = false;
    /// From the start of an opening until the wheel is laid out again.
    bool isBusy_ = false;
    bool isSerial_ = false;
    // What the player is shown and has chosen. It counts as gold only while takesGold() holds as
    // well; otherwise the price and the checks fall back to the key.
    TreasurePayment payment_ = TreasurePayment::Key;
    /// The server may still take what was chosen at another time.
    bool isPaymentTold_ = false;
};

namespace {

constexpr char kLuckyBox[] = "210920";

const ScreenRows screens{
    {"GeneralTreasureBoxView",
     creates<&GeneralTreasureBoxView::create>,
     {Dictionary{{"itemId", kLuckyBox}}},
     Shown::Self},
    {"GeneralTreasureBoxView.unlocked",
     creates<&GeneralTreasureBoxView::create>,
     {Dictionary{{"itemId", "210922"}}},
     Shown::Self},
};

constexpr Color3 kEnough{159, 130, 82}, kLacking{236, 39, 0};

// The frame is added first so that it lies beneath the icon. An empty id leaves the bare frame.
// The old content is cleared because this runs again at each refresh of the counts.
void showIcon(Node& place, const std::string& item) {
    place.removeAllChildren();
    const Size size = place.getContentSize();
    if (const auto frame = CCLoadSprite::createSprite("Items_icon_kuang.png")) {
        CCCommonUtilsForLua::setSpriteMaxSize(frame.get(), size.width, true);
        frame->setPosition(size.width / 2, size.height / 2);
        place.addChild(frame);
    }
    if (!item.empty()) CCCommonUtilsForLua::createGoodsIcon(item, &place, size);
}

}  // namespace

std::shared_ptr<GeneralTreasureBoxView> GeneralTreasureBoxView::create(const Dictionary& data) {
    // Clears what the shared controller kept from an earlier screen, before this one asks for its
    // own table.
    generalBoxes().purge();
    auto view = std::make_shared<GeneralTreasureBoxView>();
    if (!GeneralTreasureBoxView_ui::create(*view)) return nullptr;
    view->itemId_ = data.text("itemId");

    const GeneralTreasureBoxView_ui& ui = *view->ui;
    const auto wheel = PrizeWheel::create(*ui.m_turnNode, *ui.m_turnCenterNode, *ui.baseNode);
    if (!wheel) return nullptr;
    view->wheel_ = wheel.get();
    wheel->runsOut = true;
    wheel->showPrizes({}, 0);
    // The callbacks carry a plain pointer: a shared one would let the wheel, which lives in the
    // view's node tree, keep the view alive for good.
    wheel->stopped = [view = view.get()] { view->showPlateResult(); };
    wheel->swung = [view = view.get()] { view->startOpening(true); };
    wheel->gaveUp = [view = view.get()] { view->giveUp(); };
    constexpr float kShortPhone = 1000;
    // A pad gets 0.6. Other devices go by window height: 960 gives 0.86, 1136 gives 0.95.
    ui.m_turnNode->setScale(CCCommonUtilsForLua::isIosAndroidPad()                       ? 0.6f
                            : Director::getInstance().getWinSize().height <= kShortPhone ? 0.86f
                                                                                         : 0.95f);
    if (CCCommonUtilsForLua::isIosAndroidPad()) ui.m_middleNode->setScale(0.9f);

    const auto addDownloaded = [](Node& place, std::string_view picture, std::string_view sheet,
                                  std::string_view otherwise, float size) {
        const NodePtr sprite =
            createDynamicResSpr("activity_ad_2", "_alpha_activity_ad_2.plist", picture, sheet, otherwise);
        if (!sprite) return;
        CCCommonUtilsForLua::setSpriteMaxSize(sprite.get(), size, true);
        place.addChild(sprite);
    };
    constexpr float kBox = 190, kButton = 38;
    addDownloaded(*ui.m_specialNode, "genBoxCenterBox.png", "Common/Common_7.plist", "daily_shortmen.png", kBox);
    addDownloaded(*ui.m_typeBtnSpr1, "genBoxGoldBtn.png", "Common/Common_2.plist", "button_dark.png", kButton);
    addDownloaded(*ui.m_typeBtnSpr2, "genBoxItemBtn.png", "Common/Common_2.plist", "button_dark.png", kButton);
    for (const char* glow : {"Collection_Loop_3", "Collection_Loop_4"}) {
        addParticle(*ui.m_specialNode, glow);
    }
    CCCommonUtilsForLua::createGoodsIcon(view->itemId_, ui.m_boxNode, ui.m_boxNode->getContentSize());
    // The goods icon may bring its own background, which is hidden so that the box stands alone on
    // the wheel.
    if (Node* ground = ui.m_boxNode->getChildByTag(GOODS_BG_TAG)) ground->setVisible(false);
    if (const NodePtr panel = CommonItemDescNode::create()) {
        view->description_ = panel.get();
        panel->setVisible(false);
        ui.m_tipNode->addChild(panel);
    }
    ui.m_clickBtn_Quick->setVisible(false);
    // Hidden until a table is known; showCounts and showSurePrize bring them back as far as they
    // apply.
    for (Node* node : {ui.m_finalRewardBg, ui.m_newTypeNode, ui.m_middleNode}) node->setVisible(false);
    PopupViewController::addPopupInView(view, false);
    return view;
}

void GeneralTreasureBoxView::onEnter() {
    setTitleName(getLang("164518"));
    // A table that arrives during an opening only fills in the sectors, and only if none were
    // shown yet. A full layOut would call rest() on the turning wheel; endOpening or giveUp makes
    // up for it later.
    CCSafeNotificationCenter::observe(this, kTreasureTable, [this] {
        if (!isBusy_) layOut();
        else if (!std::exchange(isKnown_, true)) showSectors();
    });
    CCSafeNotificationCenter::observe(this, MSG_REFREASH_TOOL_DATA, [this] { refreshRewardData(); });
    // Comes after the observers, since initReward may post kTreasureTable at once.
    generalBoxes().initReward(itemId_);
}

void GeneralTreasureBoxView::showSectors() const {
    const auto& sectors = generalBoxes().getReawrdData();
    wheel_->showPrizes(sectors, static_cast<int>(sectors.size()));
}

void GeneralTreasureBoxView::layOut() {
    wheel_->rest();
    showSectors();
    for (Node* node : {static_cast<Node*>(ui->m_turnBgSprite1), ui->m_specialNode})
        node->setVisible(generalBoxes().special);
    for (Node* node : {static_cast<Node*>(ui->m_turnBgSprite2), ui->m_boxNode})
        node->setVisible(!generalBoxes().special);
    // exchange returns the old value, so isFirst is true only when no table was known before. An
    // empty table leaves isKnown_ false, which keeps the counts and the sure prize hidden and puts
    // off the greeting.
    const bool isFirst = !std::exchange(isKnown_, !generalBoxes().getReawrdData().empty());
    showCounts();
    showSurePrize();
    if (isFirst && isKnown_) greetWithGold();
}

void GeneralTreasureBoxView::showCounts() const {
    // Without a table the gold price is unknown, so nothing is shown yet. showPayment may call
    // this early; its choice is kept and appears with the next layOut.
    if (!isKnown_) return;
    const Boxes::Held held = this->held();
    ui->m_middleNode->setVisible(true);
    ui->m_descBoxTxt->setString(getLang("164514", held.boxes));
    showPrice(held);

    ui->m_newTypeNode->setVisible(takesGold());
    ui->m_typeBtnSpr1->setVisible(!paysGold());
    ui->m_typeBtnSpr2->setVisible(paysGold());
    ui->m_typeTitle->setString(getLang(paysGold() ? "164967" : "164968"));
}

void GeneralTreasureBoxView::showPrice(const Boxes::Held& held) const {
    constexpr float kGap = 10;
    // Gold must be both offered and chosen. If gold was chosen but needGold is 0, the key price is
    // shown.
    const bool paysGold = takesGold() && this->paysGold();
    ui->m_priceNode->setVisible(paysGold || !held.key.empty());
    ui->m_descKeyTxt->setString(getLang("164513", ""));
    const double gold = GlobalData::playerInfo().gold();
    // With 500 gold and a price of 300 the text is "500/300" in the colour of enough. With no key
    // it is "0/1" in the colour of lacking, and the button for getting more appears.
    const bool isEnough = paysGold ? gold >= generalBoxes().needGold : held.keys > 0;
    ui->m_descKeyNum->setString(paysGold ? CC_ITOA(gold) + "/" + CC_ITOA(generalBoxes().needGold)
                                         : std::to_string(held.keys) + "/1");
    ui->m_descKeyNum->setColor(isEnough ? kEnough : kLacking);
    ui->m_getMoreBtn->setVisible(!paysGold && !isEnough);
    // Placed after the text is set, because the label's width depends on it. A label at 100 with
    // width 60 and a button 40 wide give 100 + 60 + 10 + 20 = 190.
    ui->m_getMoreBtn->setPositionX(ui->m_descKeyNum->getPositionX() + ui->m_descKeyNum->getContentSize().width + kGap +
                                   ui->m_getMoreBtn->getContentSize().width / 2);
    if (!paysGold) return showIcon(*ui->m_descSpriteNode, held.key);
    ui->m_descSpriteNode->removeAllChildren();
    const Size size = ui->m_descSpriteNode->getContentSize();
    const auto picture = CCLoadSprite::createSprite("ui_gold.png");
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size.width, true);
    picture->setPosition(size.width / 2, size.height / 2);
    ui->m_descSpriteNode->addChild(picture);
}

void GeneralTreasureBoxView::showSurePrize() const {
    constexpr float kFirstRow = 200, kRow = -68;
    // No gap is left where there is nothing to choose.
    ui->m_finalRewardBg->setPositionY(kFirstRow + (takesGold() ? kRow : 0));
    const bool isSure = isKnown_ && !field("para3").empty() && !generalBoxes().baodi_rewardId.empty();
    ui->m_finalRewardBg->setVisible(isSure);
    if (!isSure) return;
    // Shows how many openings are left: with para2 at 10 and baodi_num at 3 it says 7.
    ui->m_finalRewardTxt->setString(getLang("164549", Value(field("para2")).integer() - generalBoxes().baodi_num));
    showIcon(*ui->m_finalRewardNode, generalBoxes().baodi_rewardId);
}

// Returns true even when nothing was hit, so that the view also gets the end of the touch, which
// hides the description. The key is described only while keys are the chosen payment; for a box
// without a lock its id is empty and the panel stays hidden.
bool GeneralTreasureBoxView::onTouchBegan(float x, float y) {
    if (ui->m_finalRewardBg->isVisible() && isTouchInside(ui->m_finalRewardTouchNode, x, y)) {
        describe(generalBoxes().baodi_rewardId);
    } else if (ui->m_middleNode->isVisible() && !paysGold() && isTouchInside(ui->m_descSpriteNode, x, y)) {
        describe(held().key);
    }
    return true;
}

void GeneralTreasureBoxView::describe(const std::string& item) const {
    if (!description_) return;
    description_->setVisible(!item.empty());
    if (item.empty()) return;
    CommonItemDescNode::setItemNameAndContent(description_, CCCommonUtilsForLua::getNameById(item),
                                              getLang(fieldOf(item, "description")));
}

/// Tells the player why, when the box can't be opened.
bool GeneralTreasureBoxView::canOpen() {
    // The checks run from box to level to payment, and the first that fails gives the one hint the
    // player sees.
    const ToolInfo box = ToolController::getToolInfoByIdForLua(itemId_);
    if (box.getCNT() <= 0) {
        CCCommonUtilsForLua::flyHint(getLang("164371"));
        return false;
    }
    if (const int level = box.get<int>("limitUseLv"); level > FunBuildController::getMainCityLv()) {
        LuaController::flyHint(getLang("104917", level, getLang("164518")));
        return false;
    }
    // When gold pays, keys aren't looked at, so a locked box opens with none. Before the table is
    // known needGold is 0, and the key check below decides.
    if (takesGold() && paysGold()) {
        if (GlobalData::playerInfo().gold() >= generalBoxes().needGold) return true;
        LuaController::flyHint(getLang("104912"));
        return false;
    }
    if (Boxes::canLottery(itemId_)) return true;
    // Where gold could stand in for the key, the player is asked instead of just being told. The
    // answer only changes the payment; the opening has to be started again.
    if (takesGold()) offerGold();
    else LuaController::flyHint(getLang("164607"));
    return false;
}

bool GeneralTreasureBoxView::startOpening(bool isSwung) {
    if (isBusy_) return false;
    if (!canOpen()) {
        // A series ends here once boxes, keys or gold run out. The isBusy_ exit above leaves it
        // alone, as an opening is still running then.
        setSerial(false);
        return false;
    }
    isBusy_ = true;
    if (isSwung) wheel_->spin();
    else wheel_->spinWithClock();
    ui->m_clickBtn_Once->setEnabled(false);
    // A wheel that isn't known yet may take gold, too: nobody pays it without having chosen so.
    if ((isKnown_ ? takesGold() : isGoldOpen()) && !std::exchange(isPaymentTold_, true)) Boxes::setBoxType(payment_);
    // Sent after the payment choice, so that the choice already covers this opening.
    std::make_shared<GenTreasureUseItemCmd>(itemId_)->send();
    return true;
}

/// What was won comes to the top; where it isn't on the wheel, any place will do.
void GeneralTreasureBoxView::refreshRewardData() {
    if (!generalBoxes().takeAnswer()) return;
    // Hurrying makes sense only now that the wheel knows where to stop.
    ui->m_clickBtn_Quick->setVisible(true);
    // The controller counts slots from 1 and the wheel from 0: slot 3 becomes 2, and 0 for no slot
    // becomes -1.
    wheel_->stopAt(generalBoxes().getCurTurnItemIndex() - 1);
}

// The prizes were already booked when the answer came; this only shows them. The wheel takes no
// touch and isBusy_ stays true until endOpening runs after 2.7 + 0.3 = 3 seconds.
void GeneralTreasureBoxView::showPlateResult() {
    constexpr float kShown = 2.7f, kRest = 0.3f;
    wheel_->setTouchEnabled(false);
    ui->m_clickBtn_Quick->setVisible(false);
    playParticles(*ui->m_bigPNode, "particle/NorPaBig_", 3);
    playParticles(*ui->m_smallPNode, "particle/NorPaSma_", 3);
    generalBoxes().showRewardTip();
    scheduleOnce(
        [this] {
            // Checked when the time comes, and before endOpening lays the view out again.
            if (ui->m_finalRewardBg->isVisible()) playParticles(*ui->m_finalParticleNode, "particle/Capacity_", 6);
        },
        kShown);
    scheduleOnce([this] { endOpening(); }, kShown + kRest);
}

void GeneralTreasureBoxView::endOpening() {
    // Must be cleared before startOpening below, which refuses while an opening is running.
    isBusy_ = false;
    wheel_->setTouchEnabled(true);
    ui->m_clickBtn_Once->setEnabled(true);
    layOut();
    // A question to the player stops the series, so that no opening starts behind the dialog.
    // Otherwise the series goes on until canOpen refuses: with three boxes and enough keys, the
    // fourth try ends it.
    if (const bool isAsked = showWhatIsMissing(); isAsked) setSerial(false);
    else if (isSerial_) startOpening(false);
}

/// After the last box or the last key; true when the player is asked something.
bool GeneralTreasureBoxView::showWhatIsMissing() {
    constexpr int kLuckyDayOfBoxes = 8;
    if (lacksOnlyKeys()) {
        offerGold();
        return true;
    }
    // Only this one box leads to the offer. False is still returned, because a running series ends
    // by itself in startOpening when canOpen finds no box.
    if (held().boxes <= 0 && itemId_ == kLuckyBox && CLuckdayController::checkLuckyDayType(kLuckyDayOfBoxes))
        openDialog("ItemGetMethodView", {itemId_});
    return false;
}

/// The wheel has waited in vain for the answer: nobody knows what came of the opening.
void GeneralTreasureBoxView::giveUp() {
    // Touch and the quick button need no restoring: the first is barred only in showPlateResult,
    // and the second appears only with an answer.
    isBusy_ = false;
    ui->m_clickBtn_Once->setEnabled(true);
    // The table may have come while it turned.
    layOut();
    LuaController::flyHint(getLang("E100168"));
}

// If a series is on, the short circuit skips startOpening and just switches it off, while the
// running opening finishes. If it is off, it goes on only when an opening really starts, so a
// press during a single opening changes nothing.
void GeneralTreasureBoxView::onClickBtn_Serial() { setSerial(!isSerial_ && startOpening(false)); }

void GeneralTreasureBoxView::setSerial(bool isOn) {
    isSerial_ = isOn;
    CCCommonUtilsForLua::setButtonTitle(ui->m_clickBtn_serial, getLang(isOn ? "108532" : "164516"));
}

// Changes only what is shown and tells the server nothing, which lets choosePayment use it to step
// back after a refusal.
void GeneralTreasureBoxView::showPayment(TreasurePayment payment) {
    payment_ = payment;
    showCounts();
}

void GeneralTreasureBoxView::choosePayment(TreasurePayment payment) {
    constexpr float kSize = 0.4f;
    if (payment == payment_) return;
    // Kept for a refusal: from key to gold, the view shows gold at once and returns to key if the
    // server declines.
    const TreasurePayment before = payment_;
    showPayment(payment);
    playParticles(*ui->m_titleParNode, "Capacity_", 6);
    ui->m_titleParNode->setScale(kSize);
    // Keeps startOpening from sending the same choice again.
    isPaymentTold_ = true;
    // Nobody pays otherwise than he is shown.
    Boxes::setBoxType(payment, tied(this, [this, before] { showPayment(before); }));
}

bool GeneralTreasureBoxView::lacksOnlyKeys() const {
    // Two boxes and no key give true. Having no box, a box without a lock, or gold already chosen
    // gives false, since an offer of gold wouldn't help there.
    const Boxes::Held held = this->held();
    return takesGold() && !paysGold() && held.boxes > 0 && !held.key.empty() && held.keys <= 0;
}

void GeneralTreasureBoxView::offerGold() {
    YesNoDialog::show(getLang("E100270"), tied(this, [this] { choosePayment(TreasurePayment::Gold); }))
        .showCancelButton();
}

/// Offers gold in place of missing keys, once a day.
void GeneralTreasureBoxView::greetWithGold() {
    constexpr char kGreeted[] = "GeneralTreasureFirstBoxNeedTip";
    if (!lacksOnlyKeys()) return;
    // The stored mark is the coming reset time plus one. If the reset is at 1000, 1001 is stored
    // and the player is left alone until the next day's later reset exceeds it.
    const double greeted = Value(KeyValueStore::text(kGreeted)).number(), reset = GlobalDataCtr::getTomorrowTime();
    if (greeted > 0 && greeted >= reset) return;
    offerGold();
    // Written as soon as the question is shown, whatever the player answers. The added 1 makes up
    // for the cut fraction: 1000.6 is stored as 1001, which still counts as reached, where 1000
    // would not.
    KeyValueStore::set(kGreeted, std::to_string(static_cast<std::int64_t>(reset) + 1));
}
