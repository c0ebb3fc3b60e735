/*
 * Lets the player choose a number and at most one coupon for a group purchase, and shows the price
 * before and after the reductions. A change of number or coupon ends in refreshNum, which takes
 * the price from GoldGroupBuyController::priceOf. The buy button compares that price with the
 * player's gold and then asks for a "yes" through askToPay. The offer is fetched again through
 * shopData and compared with what was shown, and buyConfirm gets the shop id, the number and the
 * coupon.
 */
#include "game/activity/GoldGroupBuy/GoldGroupBuyConfirmDialog.h"

#include <algorithm>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "GoldGroupBuyConfirmDialogCell_ui.h"
#include "GoldGroupBuyConfirmDialog_ui.h"
#include "engine/Label.h"
#include "game/utility/CountChoice.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonConfig.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"

namespace {

using Coupon = GoldGroupBuyController::Coupon;

// Works on its own copy of the GroupPurchase, so the caller's need not outlive it. Its prices come
// from good_, the offer as it was at the opening; a newer one is fetched just to check the
// purchase.
class GoldGroupBuyConfirmDialog : public PanelPopup {
public:
    static std::shared_ptr<GoldGroupBuyConfirmDialog> create(const GroupPurchase& purchase);

    // The limits are not checked here: choice_ got its range, from 1 to mostOf, in create.
    void onSubButtonClick() { choice_.add(-1); }
    void onAddButtonClick() { choice_.add(1); }
    void onBuyButtonClick();
    /// Takes a coupon, or puts it back.
    void choose(const std::string& coupon);

    std::shared_ptr<GoldGroupBuyConfirmDialog_ui> ui;

private:
    void leaveOutCoupons();
    void showGood();
    void showCoupons();
    void refreshNum();
    double couponValue() const;

    GroupPurchase purchase_;
    // Taken once in create. A price that changes meanwhile does not alter the dialog, but is
    // caught when the player agrees.
    ShopItemInfo good_;
    CountChoice choice_;
    /// Empty for none.
    std::string coupon_;
    /// When it was opened: the server looks again.
    double myGold_ = GlobalData::playerInfo().gold();
};

// One line of the coupon list. The dialog pointer leads a tap back to choose; the list is part of
// that dialog.
struct Row {
    Coupon coupon;
    bool beSelect;
    GoldGroupBuyConfirmDialog* dialog;
};

class GoldGroupBuyConfirmDialogCell : public Layer {
public:
    void refreshCell(const Row& row) {
        constexpr float kIcon = 50;
        // The id and the dialog are set anew with each row, so that a tap means the coupon that
        // the cell shows now.
        itemId_ = row.coupon.itemId;
        dialog_ = row.dialog;
        LibaoCommonFunc::createItemInfoShow(
            {R_GOODS, itemId_}, {.iconNode = ui->m_iconNode, .iconSize = kIcon, .nameLabel = ui->m_nameLabel});
        ui->m_yesSprite->setVisible(row.beSelect);
    }
    void onSeletButtonClick() { dialog_->choose(itemId_); }

    std::shared_ptr<GoldGroupBuyConfirmDialogCell_ui> ui;

private:
    std::string itemId_;
    GoldGroupBuyConfirmDialog* dialog_ = nullptr;
};

const ScreenRows screens{
    {"GoldGroupBuyConfirmDialog",
     [](const Args& args) -> NodePtr {
         // With this sample good, 120 purchases have passed the tier at 100, so one piece is shown
         // at 90 in place of 100. shopData hands out the same good each time, so the check at the
         // "yes" finds no change.
         return GoldGroupBuyConfirmDialog::create(
             {[good = ShopItemInfo(args.dictionary(0))] { return good; },
              GoldGroupBuyController::getCouponData().value_or(std::vector<Coupon>()),
              args.function<std::string, int, std::string>()});
     },
     {Dictionary{{"id", "1901"},
                 {"sale_type", "19"},
                 {"item_id", "200203"},
                 {"value1", 100},
                 {"discount", "0;0|100;10"},
                 {"now_upperlimit", 120},
                 {"buy_times_daily", 20}}},
     Shown::Dialog,
     "m_subBtn: the count stands at its least"},
};

// getBuyCount is a double and may be large; it is capped at 10000 before it becomes an int.
int mostOf(const ShopItemInfo& good) {
    constexpr double kMost = 10000;
    return Value(std::min(good.getBuyCount(), kMost)).integer();
}

std::shared_ptr<GoldGroupBuyConfirmDialog> GoldGroupBuyConfirmDialog::create(const GroupPurchase& purchase) {
    constexpr int kDigits = 6;
    constexpr float kFont = 20;
    auto view = std::make_shared<GoldGroupBuyConfirmDialog>();
    if (!GoldGroupBuyConfirmDialog_ui::create(*view)) return nullptr;
    view->purchase_ = purchase;
    view->good_ = purchase.shopData();
    // The strongest coupon comes first, and those of equal value keep the order in which they
    // came.
    std::ranges::stable_sort(view->purchase_.couponData, std::ranges::greater(), &Coupon::value);
    auto& ui = *view->ui;
    ui.m_bgNode1->setVisible(purchase.couponData.empty());
    if (purchase.couponData.empty()) view->leaveOutCoupons();
    view->watchOutside(ui.m_touchNode);
    view->showGood();
    ui.m_pEditBox28->setMaxLength(kDigits);
    ui.m_pEditBox28->setFontSize(kFont);
    view->choice_.roundsDown = true;
    view->choice_.start(*ui.m_barNode, *ui.m_pEditBox28, 1, mostOf(view->good_), CountChoice::Typed::WhenDone);
    // What is no number stays as it was typed.
    ui.m_pEditBox28->ended = [view = view.get()] {
        double number = 0;
        // An entry that cannot be read as a number never reaches choice_, so the count stays what
        // it was.
        if (spellsNumber(view->ui->m_pEditBox28->getText(), number)) view->choice_.readEntry();
    };
    view->choice_.choose(1);
    // Set only after choose(1), so the first drawing is the refreshNum that follows. The plain
    // pointer matters: choice_ is part of the dialog, and a shared one would make the dialog keep
    // itself alive.
    view->choice_.changed = [dialog = view.get()] { dialog->refreshNum(); };
    view->refreshNum();
    view->showCoupons();
    return view;
}

void GoldGroupBuyConfirmDialog::leaveOutCoupons() {
    // Closes the gap that the hidden list leaves. With a list 200 high in a panel of 600, the
    // panel shrinks to 400, the upper part moves down by 100 and the lower part up by 100.
    // m_touchNode has to shrink too, as it is the node that create gives to watchOutside.
    const float room = ui->m_allListNode->getContentSize().height;
    const Size whole = ui->m_touchNode->getContentSize();
    ui->m_allListNode->setVisible(false);
    ui->m_bgNode2->setVisible(false);
    ui->m_touchNode->setContentSize(whole.width, whole.height - room);
    ui->m_upNode->setPositionY(ui->m_upNode->getPositionY() - room / 2);
    ui->m_belowNode->setPositionY(ui->m_belowNode->getPositionY() + room / 2);
}

void GoldGroupBuyConfirmDialog::showGood() {
    constexpr float kIcon = 110;
    LibaoCommonFunc::createItemInfoShow({R_GOODS, good_.m_item_id}, {.iconNode = ui->m_iconNode, .iconSize = kIcon});
    ui->m_titleLabel->setString(LibaoCommonFunc::itemName(good_.m_item_id));
    ui->m_desLabel->setString(getLang(fieldOf(good_.m_item_id, "description")));
    ui->m_confirmLabel->setString(getLang("104919"));
}

void GoldGroupBuyConfirmDialog::showCoupons() {
    std::vector<Row> rows;
    // The tick belongs to the row, so moving it means building all the rows again.
    for (const Coupon& coupon : purchase_.couponData) rows.push_back({coupon, coupon.itemId == coupon_, this});
    ui->updateTableViewDataSource<GoldGroupBuyConfirmDialogCell>(ui->m_listTableView, std::move(rows));
}

void GoldGroupBuyConfirmDialog::choose(const std::string& coupon) {
    // Tapping A and then B leaves B alone; tapping B once more leaves none. The parameter may
    // refer to a cell's own id, so it is read before showCoupons refills the cells.
    coupon_ = coupon == coupon_ ? std::string() : coupon;
    showCoupons();
    refreshNum();
}

double GoldGroupBuyConfirmDialog::couponValue() const {
    const auto coupon = std::ranges::find(purchase_.couponData, coupon_, &Coupon::itemId);
    // With no coupon taken nothing is found, and 0 percent leaves the price as it is.
    return coupon == purchase_.couponData.end() ? 0 : coupon->value;
}

void GoldGroupBuyConfirmDialog::refreshNum() {
    // The full price, without tiers or coupon. It is struck out after its text is set, so that the
    // line is laid over the new number.
    const double before = good_.m_value1 * choice_.count();
    ui->m_pEditBox28->setPlaceHolder("0");
    ui->m_beforeLabel->setString(CC_ITOA(before));
    strikeOut(*ui->m_lineSprite, *ui->m_beforeLabel);
    ui->m_laterLabel->setString(CC_ITOA(GoldGroupBuyController::priceOf(good_, choice_.count(), couponValue())));
}

void GoldGroupBuyConfirmDialog::onBuyButtonClick() {
    // Count, coupon value and price are fixed here and copied into the callbacks, so the question,
    // the check and the purchase all speak of the same thing.
    const int count = choice_.count();
    const double value = couponValue(), price = GoldGroupBuyController::priceOf(good_, count, value);
    if (myGold_ < price) return LuaController::flyHint(getLang("104912"));
    const std::string goods = LibaoCommonFunc::itemName(good_.m_item_id) + "X" + std::to_string(count);
    askToPay(this, {.text = coupon_.empty() ? getLang("104954", goods)
                                            : getLang("9440020", LibaoCommonFunc::itemName(coupon_), goods),
                    .price = [price] { return Value(price).integer(); },
                    .holds =
                        [this, count, value, price] {
                            const ShopItemInfo now = purchase_.shopData();
                            // A price that has fallen is accepted, a risen one is not: shown at
                            // 90, the good passes at 81, while 95 closes the dialog without a
                            // purchase. Another item under the same offer closes it as well.
                            const bool isAsShown = now.m_item_id == good_.m_item_id &&
                                                   GoldGroupBuyController::priceOf(now, count, value) <= price;
                            if (!isAsShown) closeSelf();
                            return isAsShown;
                        },
                    .pay =
                        [this, count, coupon = coupon_](int) {
                            // buyConfirm comes before closeSelf, because purchase_ belongs to the
                            // dialog that is being closed.
                            purchase_.buyConfirm(good_.m_id, count, coupon);
                            closeSelf();
                        },
                    .canCancel = true});
}

}  // namespace

// Keeps the class private to its source. Gives null when the layout cannot be made.
NodePtr createGoldGroupBuyConfirmDialog(const GroupPurchase& purchase) {
    return GoldGroupBuyConfirmDialog::create(purchase);
}
