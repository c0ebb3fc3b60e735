#include "game/CommonPopup/Merchant/MerchantCell.h"

#include <utility>

#include "CommonLib/Lang.h"
#include "engine/Action.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/CommonPopup/Merchant/MerchantHead.h"
#include "game/CommonPopup/Merchant/MerchantShining.h"
#include "host/SoundController.h"

std::shared_ptr<MerchantCell> MerchantCell::create(int) {
    auto cell = std::make_shared<MerchantCell>();
    if (!MerchantCell_Lua_ui::create(*cell)) return nullptr;
    cell->shining_ = MerchantShining::create({255, 255, 255}, cell->getContentSize());
    cell->ui->m_shiningNode->addChild(cell->shining_);
    return cell;
}

void MerchantCell::refreshCell(const Row& row, int) {
    stopAllActions();
    next_ = row;
    const auto turnsAfter = row.turnsAfter ? std::exchange(*row.turnsAfter, std::nullopt) : std::nullopt;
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
    MerchantGoods(*ui).show(row_.offer, row_.offer.nameAndCount(), 92, 70);
    ui->m_buyBtnSpr1->setEnabled(row_.offer.num > 0 && !row_.isBeingBought);
    showFrame();
}

void MerchantCell::showFrame() {
    constexpr int kFirstColor = 2, kGoodColor = 3;
    constexpr Color3 kBest{251, 183, 40}, kBlue{59, 172, 224}, kPurple{138, 62, 251};
    constexpr std::uint8_t kPale = 204;
    const int color = row_.offer.color;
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
    row_.ask(row_.offer, ui->m_picNode1->convertToWorldSpace({}));
}
