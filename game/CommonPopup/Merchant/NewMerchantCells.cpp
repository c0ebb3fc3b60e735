/*
 * Fills the rows of the merchant's screen: a wide row for one offer, and for the hot store a
 * titled row with a list of small cards. A cell shares its offer with the stock, uses up the
 * offer's canPlay flag to decide whether it turns up with an animation, and answers a tap with the
 * stock's purchase dialog. Rows and cards name different notifications for the "yes", so a
 * listener can tell them apart. On a wide row the highlight waits until the animation has ended.
 */
#include "game/CommonPopup/Merchant/NewMerchantCells.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "NewMerchantSmallCell_ui.h"
#include "engine/AnimationManager.h"
#include "engine/Label.h"
#include "game/CommonPopup/Merchant/MerchantHead.h"
#include "game/utility/Particles.h"
#include "host/SoundController.h"

namespace {

constexpr Color3 kGood{138, 62, 251}, kBest{251, 183, 40};
/// From here on a colour is worth a frame of light.
constexpr int kGoodColor = 3;

// The offer goes on by reference, because the stock finds its index by address.
void askToBuy(const MerchantOffer& offer, Notification agreed) {
    SoundController::playEffects("ui_confirm");
    merchantStock().askToBuy(offer, agreed);
}

class NewMerchantSmallCell : public Layer {
public:
    void refreshCell(const MerchantStock::OfferPtr& offer);
    void onRefreshClick();

    std::shared_ptr<NewMerchantSmallCell_ui> ui;

private:
    void showDiscount();

    MerchantStock::OfferPtr offer_;
};

void NewMerchantSmallCell::refreshCell(const MerchantStock::OfferPtr& offer) {
    offer_ = offer;
    constexpr float kReach = 20;
    offer->showGoods(*ui->m_picNode1, 90, 80);
    offer->showTip(*ui->m_picNode1, kReach);
    ui->m_bestName->setString((offer->isResource() ? "" : "X") + CC_CMDITOA(offer->itemNum));
    MerchantPrice(*ui).show(*offer);
    // The price stands in the middle with its picture.
    Node* const price = ui->m_bestNowPrice->getParent();
    // Measured after the price has been set, since the width depends on its text. In a cell 200
    // wide with `end` at 120 the parent moves to 40, which leaves 40 on both sides.
    const float end = ui->m_bestNowPrice->getPositionX() + ui->m_bestNowPrice->getContentSize().width;
    price->setPositionX((getContentSize().width - end) / 2);
    showDiscount();
    // A new offer turns up, any other lies there.
    ui->mAnimationManager->runAnimationsForSequenceNamed(std::exchange(offer->canPlay, false) ? "1" : "0");
}

/// Nothing is sold while its price is scrolled out of view.
void NewMerchantSmallCell::onRefreshClick() {
    if (isPointInside(ui->m_bestItemIconNode->convertToWorldSpace({}))) askToBuy(*offer_, kCardAgreed);
}

void NewMerchantSmallCell::showDiscount() {
    constexpr int kLeast = 10, kLarge = 50;
    constexpr Color3 kYellow{255, 234, 94}, kPale{233, 219, 254};
    const double full = offer_->priceHot, price = offer_->price;
    // A full price of 200 and a price of 150 make 25 percent. A price above the full one would be
    // negative and is held at 0, and fractions are dropped, so 9.9 stays below the limit. If
    // either price is 0 there is no discount, which also avoids dividing by 0.
    const int percent =
        full > 0 && price > 0 ? static_cast<int>(std::clamp(portion(100, full - price, full), 0.0, 100.0)) : 0;
    ui->m_newNode1->setVisible(percent >= kLeast);
    // Cleared before the early return, so that a cell reused for an offer with little or no
    // discount loses the old glow.
    ui->node_salePar->removeAllChildren();
    if (percent < kLeast) return;
    ui->m_salePercent->setString("-" + std::to_string(percent) + "%");
    ui->m_salePercent->setColor(percent >= kLarge ? kYellow : kPale);
    addParticle(*ui->node_salePar, "QueueGlow_1");
}

}  // namespace

std::shared_ptr<NewMerchantCell> NewMerchantCell::create() {
    auto cell = std::make_shared<NewMerchantCell>();
    if (!NewMerchantCell_ui::create(*cell)) return nullptr;
    cell->shining_ = MerchantShining::create(kGood, cell->getContentSize());
    cell->ui->m_rewardNode->addChild(cell->shining_);
    cell->ui->m_lblSuper->setString(getLang("104933"));
    // The callback takes a plain pointer, since the cell holds the animation manager through its
    // ui and a shared one would close a circle. It reads offer_, so an animation must not be
    // started before refreshCell() has set that.
    cell->ui->mAnimationManager->setAnimationCompletedCallback([cell = cell.get()] { cell->showHighlight(); });
    return cell;
}

void NewMerchantCell::refreshCell(const MerchantStock::OfferPtr& offer) {
    offer_ = offer;
    constexpr float kReach = 10;
    MerchantGoods(*ui).show(*offer, offer->title(), offer->isResource() ? 95 : 90, 80);
    offer->showTip(*ui->m_picNode1, kReach);
    // A reused row may still show the last offer's highlight; it stays hidden until
    // showHighlight() decides anew.
    ui->m_superNode->setVisible(false);
    ui->m_rewardNode->setVisible(false);
    // std::exchange reads the flag and clears it in one step, so an offer plays its animation once
    // and lies still when its row is scrolled back into view.
    if (std::exchange(offer->canPlay, false)) ui->mAnimationManager->runAnimationsForSequenceNamed("1");
    else showHighlight();
}

/// When a new offer has turned up.
void NewMerchantCell::showHighlight() {
    const auto& best = merchantStock().best();
    // Colour alone decides whether there is a frame; being the best offer merely changes its tint.
    // A best offer of colour 2 therefore gets none.
    const bool isGood = offer_->color >= kGoodColor, isBest = best && best->holdsWhat(*offer_);
    ui->m_superNode->setVisible(isGood);
    ui->m_rewardNode->setVisible(isGood);
    shining_->setShineColor(isBest ? kBest : kGood);
    shining_->showEff2(isGood);
}

void NewMerchantCell::onRefreshClick() { askToBuy(*offer_, kRowAgreed); }

std::shared_ptr<NewMerchantBigCell> NewMerchantBigCell::create() {
    auto cell = std::make_shared<NewMerchantBigCell>();
    if (!NewMerchantBigCell_ui::create(*cell)) return nullptr;
    // The cards lie in a list inside a row, and that inner list is not meant to be dragged.
    cell->ui->m_infoList->setDragEnabled(false);
    return cell;
}

void NewMerchantBigCell::refreshCell(const std::vector<MerchantStock::OfferPtr>& offers, int idx) {
    const auto title = [idx] {
        // Rows count from 0 and the types from 1: row 0 is Resource. Row 3, and any number beyond
        // the enum, falls through to the last title.
        switch (static_cast<MerchantGoodsType>(idx + 1)) {
            case MerchantGoodsType::Resource: return "176015";
            case MerchantGoodsType::Accelerate: return "176016";
            case MerchantGoodsType::Increase: return "176017";
            case MerchantGoodsType::Other: break;
        }
        return "176018";
    };
    ui->m_lblSuper->setString(getLang(title()));
    ui->updateTableViewDataSource<NewMerchantSmallCell>(ui->m_infoList, offers);
}
