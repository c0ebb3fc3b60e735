#include "game/sacrifice/SacrificeCell.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "CommonLib/Analytics.h"
#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/city/CityIncome.h"
#include "game/command/SacrificeCommands.h"
#include "game/sacrifice/Wish.h"
#include "host/CCLoadSprite.h"
#include "host/FunBuildController.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/ResourceInfo.h"
#include "host/ResourceType.h"
#include "host/ToolController.h"

namespace {

constexpr int kWishItem = 200031;

/// The resources of a row. Those that the castle hasn't opened yet come last once steel is there.
std::pair<int, std::optional<int>> resourcesOf(int row) {
    using namespace WorldResourceType;
    const int castle = FunBuildController::getMainCityLv();
    const bool hasIron = castle >= FunBuildController::building_base_k3();
    const bool hasStone = castle >= FunBuildController::building_base_k4();
    if (row == 0) return {Wood, Food};
    if (row == 2) return {hasStone ? Silver : Stone, std::nullopt};
    if (!GlobalData::sacrificeInfo().isSteelOpen() || (hasIron && hasStone)) return {Iron, Stone};
    return hasIron ? std::pair{Iron, std::optional<int>(Silver)} : std::pair{Silver, std::optional<int>(Iron)};
}

}  // namespace

void SacrificeCell::setData(int row) {
    constexpr float kSecond = 319;
    ui->m_cellNode->removeAllChildren();
    const auto [left, right] = resourcesOf(row);
    ui->m_cellNode->addChild(SacrificeOneCell::create(left), 0, kLeft);
    if (!right) return;
    if (const auto cell = SacrificeOneCell::create(*right)) {
        cell->setPosition(kSecond, 0);
        ui->m_cellNode->addChild(cell, 0, kRight);
    }
}

std::shared_ptr<SacrificeOneCell> SacrificeOneCell::create(int resource) {
    const Wish* wish = Wish::of(resource);
    if (!wish) return nullptr;
    auto cell = std::make_shared<SacrificeOneCell>();
    if (!SacrificeCell_Lua_ui::create(*cell)) return nullptr;
    cell->wish_ = wish;
    cell->setSwallowsTouches(false);
    cell->setData();
    return cell;
}

void SacrificeOneCell::setData() {
    constexpr float kPictureWidth = 0.9F * 90;
    const bool isLocked = isIncomeLocked(wish_->resource);
    ui->m_clickText->setString(getLang("102323"));
    ui->m_getNumText->setString(CC_CMDITOA(wish_->amountNow()));
    ui->m_openNode->setVisible(!isLocked);
    ui->m_closeDesText->setVisible(isLocked);
    if (isLocked) ui->m_closeDesText->setString(getLang("102299", incomeUnlockLevel(wish_->resource)));
    showPrice();
    if (const auto picture = CCLoadSprite::createSprite(wish_->picture)) {
        picture->setScale(kPictureWidth / std::max(1.0F, picture->getContentSize().width));
        ui->m_picNode->addChild(picture);
    }
    constexpr std::uint8_t kCover = 120;
    ui->m_graySpr->setOpacity(kCover);
    ui->m_graySpr->setVisible(isLocked || !GlobalData::sacrificeInfo().canPray());
    highlight();
}

void SacrificeOneCell::showPrice() {
    const bool isFree = GlobalData::sacrificeInfo().canFreePray();
    ui->m_costNumText->setString(getLang("102326") + CC_ITOA(wish_->costNow()));
    ui->m_costNumTextFree->setString(getLang("102324"));
    ui->m_costNumText->setVisible(!isFree);
    ui->m_goldSpr->setVisible(!isFree);
    ui->m_costNumTextFree->setVisible(isFree);
}

/// The first prayer is led to what the player has less of.
void SacrificeOneCell::highlight() {
    const ResourceInfo held = GlobalData::resourceInfo();
    const bool needsWood = held.amount("lFood") > held.amount("lWood");
    const int needed = needsWood ? WorldResourceType::Wood : WorldResourceType::Food;
    const bool isShown = GlobalData::sacrificeInfo().isFirstFree() && wish_->resource == needed;
    ui->m_layerColor->setVisible(isShown);
    if (isShown) playScaleAction();
}

void SacrificeOneCell::playScaleAction() {
    constexpr float kHalf = 0.5F;
    constexpr std::uint8_t kBright = 180;
    ui->m_layerColor->setOpacity(kBright);
    ui->m_layerColor->runAction(
        actions::repeatForever(actions::sequence({actions::fadeTo(kHalf, 0), actions::fadeTo(kHalf, kBright)})));
}

bool SacrificeOneCell::onTouchBegan(float x, float y) {
    const SacrificeInfo pool = GlobalData::sacrificeInfo();
    if (!pool.canPray() || !pool.isDataReturn()) return false;
    if (!ui->m_openNode->isVisible() || !isTouchInside(ui->m_hintBG, x, y)) return false;
    constexpr float kPressed = 1.2F;
    ui->m_totalNode->stopAllActions();
    ui->m_totalNode->setScale(kPressed);
    return true;
}

void SacrificeOneCell::rest() {
    ui->m_totalNode->setScale(1);
    ui->m_totalNode->stopAllActions();
}

void SacrificeOneCell::onTap(float, float) {
    const SacrificeInfo pool = GlobalData::sacrificeInfo();
    if (!pool.canPray()) return;
    if (!pool.canFreePray() && pool.getLeftFreeCount() == 0) askToPay();
    else buyPray();
}

void SacrificeOneCell::askToPay() {
    const bool hasItems = ToolController::getToolInfoByIdForLua(kWishItem).getCNT() > 0;
    // The pool makes its cells anew with each answer, also while the player is asked.
    Payment payment{.text = getLang(hasItems ? "102544" : "102329"),
                    .button = getLang("102148"),
                    .price = [wish = wish_] { return wish->costNow(); },
                    .pay = [cell = ref(this)](int) { cell->buyPray(); },
                    .canCancel = hasItems};
    if (hasItems) {
        payment.no = "137701";
        payment.instead = [] {
            LuaController::openPopViewInLua({{"name", "ToolNumSelectView"}, {"itemId", CC_ITOA(kWishItem)}});
        };
    }
    ::askToPay(this, std::move(payment));
}

void SacrificeOneCell::buyPray() {
    const SacrificeInfo pool = GlobalData::sacrificeInfo();
    const int amount = wish_->amountNow();
    const int cost = pool.canFreePray() ? 0 : wish_->costNow();
    if (!hasGold(cost)) return;
    pool.setDataReturn(false);
    std::make_shared<SacrificeBuyCommand>(wish_->resource, cost, amount)->send({.sign = ui->m_hintBG, .covers = true});
    sendAdjustStatistic("PrayResource", Dictionary{{"type", wish_->resource}, {"gold", cost}, {"amount", amount}});
}
