/*
 * Fills a row of the stall with an offer and turns it over when another takes its place.
 * `refreshCell` puts what is to come into `next_`, then either shows it at once through
 * `changeData` or starts the turning animation after a delay. Only `changeData` copies `next_` to
 * `row_`, which drawing and taps read, so the two may differ while a turn is pending.
 * `onClickBuyBtn1` relies on that difference when its question closes.
 */
#include "game/CommonPopup/Merchant/MerchantCell.h"

#include <utility>

#include "CommonLib/Lang.h"
#include "engine/Action.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/CommonPopup/Merchant/MerchantHead.h"
#include "game/CommonPopup/Merchant/MerchantShining.h"
#include "host/SceneController.h"
#include "host/SoundController.h"
#include "host/StoreMallCellTip.h"

namespace {

/// An item that holds others has a tip of the host's, over everything else, for as long as it is pressed.
class PackTip : public Node {
public:
    explicit PackTip(const ToolInfo& item) : item_(item) {
        setTouchEnabled(true);
        setSwallowsTouches(false);
    }

    /// None of the host's for other items.
    static bool isFor(const ToolInfo& item) {
        constexpr int kPack = 5;
        // The tip is built from `getPara`, so an item without it has nothing to show here.
        return item.type() == kPack && !item.getPara().empty();
    }

    bool onTouchBegan(float x, float y) override {
        const NodePtr layer = SceneController::hintLayer();
        // The hint layer takes one tip at a time: while something lies there, the press is
        // refused.
        if (!isShown() || !isPointInside({x, y}) || !layer || !layer->getChildren().empty()) return false;
        tip_ = StoreMallCellTip::create(item_.getPara(), item_.getName());
        if (!tip_) return false;
        // The touch comes in world coordinates, but a child's position counts in those of its
        // parent.
        tip_->setPosition(layer->convertToNodeSpace({x, y}));
        layer->addChild(tip_);
        return true;
    }
    void onTouchEnded(float, float) override { hide(); }
    void onTouchCancelled(float, float) override { hide(); }
    // The tip hangs on another layer, so it wouldn't vanish with this node if the row went away
    // under the finger.
    void onExit() override { hide(); }

private:
    void hide() {
        if (tip_) tip_->removeFromParent();
        tip_ = nullptr;
    }

    ToolInfo item_;
    NodePtr tip_;
};

}  // namespace

std::shared_ptr<MerchantCell> MerchantCell::create() {
    auto cell = std::make_shared<MerchantCell>();
    if (!MerchantCell_Lua_ui::create(*cell)) return nullptr;
    cell->ui->m_buyBtnSpr1->setSwallowsTouches(false);
    cell->shining_ = MerchantShining::create({255, 255, 255}, cell->getContentSize());
    cell->ui->m_shiningNode->addChild(cell->shining_);
    return cell;
}

void MerchantCell::refreshCell(const Row& row) {
    // Takes the delay out of the shared optional, so a turn asked for once runs once: the same
    // `Row` passed again finds it empty.
    const auto turnsAfter = row.turnsAfter ? std::exchange(*row.turnsAfter, std::nullopt) : std::nullopt;
    // A purchase in another row doesn't disturb it.
    if (isFilled_ && !turnsAfter && row.offer == next_.offer && row.isBest == next_.isBest) return;
    // A turn that still waits for its delay must not start on top of the newer row.
    stopAllActions();
    next_ = row;
    // A row that has shown nothing yet has nothing to turn from, so it is filled at once even when
    // a delay is given.
    if (turnsAfter && isFilled_) {
        const auto turn = [this] { ui->mAnimationManager->runAnimationsForSequenceNamed("1"); };
        runAction(actions::sequence({actions::delay(*turnsAfter), actions::call(turn)}));
        return;
    }
    ui->mAnimationManager->runAnimationsForSequenceNamed("0");
    changeData();
}

void MerchantCell::changeData() {
    row_ = next_;
    isFilled_ = true;
    // Ids of resources and equipment aren't looked up among the items; they get an empty record,
    // which is no pack, and so the ordinary tip.
    const ToolInfo item =
        row_.offer.type == MerchantOffer::Item ? ToolController::getToolInfoByIdForLua(row_.offer.itemId) : ToolInfo();
    const bool isPack = PackTip::isFor(item);
    // What is sold out shows it by nothing else.
    ui->m_buyBtnSpr1->setTouchEnabled(row_.offer.num > 0);
    MerchantGoods(*ui).show(row_.offer, row_.offer.nameAndCount(), 92, 70);
    // Must follow `MerchantGoods::show`, whose price part clears and refills the same node; the
    // other way round the frame would be lost.
    frameCurrency(*ui->m_bestItemIconNode, row_.offer.priceType);
    if (!isPack) {
        row_.offer.showTip(*ui->m_picNode1);
    } else {
        const auto tip = std::make_shared<PackTip>(item);
        tip->setContentSize(ui->m_picNode1->getContentSize());
        ui->m_picNode1->addChild(tip);
    }
    showFrame();
}

void MerchantCell::showFrame() {
    constexpr int kFirstColor = 2, kGoodColor = 3;
    constexpr Color3 kBest{251, 183, 40}, kBlue{59, 172, 224}, kPurple{138, 62, 251};
    constexpr std::uint8_t kPale = 204;
    const int color = row_.offer.color;
    // Color 1 has no shine, even for the day's best. Color 2 shines pale blue, 3 purple at full
    // strength; the best one, from 2 on, shines in `kBest` at full strength.
    const bool isFramed = color >= kFirstColor, isGood = isFramed && (row_.isBest || color >= kGoodColor);
    shining_->setVisible(isFramed);
    shining_->setShineColor(row_.isBest ? kBest : isGood ? kPurple : kBlue);
    shining_->setShineAlpha(isGood ? 255 : kPale);
    shining_->showEff2(isGood);
    shining_->startPlay(isFramed);
    ui->m_superNode->setVisible(isGood);
    ui->m_lblSuper->setString(getLang("104933"));
}

void MerchantCell::onClickBuyBtn1() {
    SoundController::playEffects("ui_confirm");
    // Unless it turns to what lies there after the purchase.
    const auto rest = [this] {
        if (row_.offer == next_.offer) ui->mAnimationManager->runAnimationsForSequenceNamed("0");
    };
    row_.ask(row_.offer, ui->m_picNode1->convertToWorldSpace({}), tied(this, rest));
}
