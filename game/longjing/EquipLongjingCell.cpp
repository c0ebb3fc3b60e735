/*
 * Shows one crystal piece and lets the player look at it or buy it. makeDataState() clears the
 * cell and works out from the player's equipment whether the piece is worn, owned, for sale or
 * locked. It runs at creation and again whenever something is put on, taken off or bought.
 * cellTouchEnded() relies on the state and the uuid found there: a piece the player has opens its
 * details, one he lacks opens the purchase dialog.
 */
#include "game/longjing/EquipLongjingCell.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "game/controller/CrystalGearController.h"
#include "game/controller/EquipmentController.h"
#include "game/longjing/LongJingBuyView.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/ParticleController.h"
#include "host/ResourceType.h"
#include "host/StoreBuyConfirmDialog.h"
#include "host/ToolController.h"

std::shared_ptr<EquipLongjingCell> EquipLongjingCell::create(int itemId, std::optional<Vec2> toNext) {
    auto cell = std::make_shared<EquipLongjingCell>();
    if (!EquipLongjingCell_ui::create(*cell)) return nullptr;
    cell->itemId_ = itemId;
    // Two ids are in use: the item's for icon, price and texts, the equipment's for what the
    // player owns and wears. Both have to be set before makeDataState().
    cell->equipId_ = Value(ToolController::getToolInfoByIdForLua(itemId).get<std::string>("equipId")).integer();
    cell->toNext_ = toNext;
    cell->makeDataState();
    return cell;
}

void EquipLongjingCell::onEnter() {
    CCSafeNotificationCenter::observe(this, {MSG_EQUIP_PUTON, MSG_EQUIP_TAKEOFF}, [this] { makeDataState(); });
    CCSafeNotificationCenter::observe(this, kCrystalBought, [this](const Value& bought) {
        const bool isThis = equipId_ != 0 && Value(bought.text()).integer() == equipId_;
        // Marked before the redraw, because makeDataState() reads the mark to show the sign.
        if (isThis) CrystalGearController::setNew(equipId_, true);
        makeDataState();
        // Every cell hears of the purchase, but only the one whose piece was bought confirms it.
        if (isThis) CCSafeNotificationCenter::postNotification(MSG_BUY_CONFIRM_OK);
    });
}

void EquipLongjingCell::showLink(bool isLit) {
    constexpr float kThick = 10;
    constexpr Color4 kLit{240, 190, 90, 255}, kDark{104, 80, 48, 255};
    ui->m_lineNode->removeAllChildren();
    if (!toNext_) return;
    const auto add = [&](Vec2 from, Vec2 size) {
        auto line = LayerColor::create(isLit ? kLit : kDark, {std::abs(size.x) + kThick, std::abs(size.y) + kThick});
        // Works for lines to either side. From 0 with a size of -80, the bar is 90 long and
        // reaches from -85 to 5. The extra half thickness at each end lets the two arms fill the
        // corner where they meet.
        line->setPosition(std::min(from.x, from.x + size.x) - kThick / 2,
                          std::min(from.y, from.y + size.y) - kThick / 2);
        ui->m_lineNode->addChild(line);
    };
    // First along to the next piece's x, then up or down to it; an arm without length is left out.
    if (toNext_->x != 0) add({0, 0}, {toNext_->x, 0});
    if (toNext_->y != 0) add({toNext_->x, 0}, {0, toNext_->y});
}

void EquipLongjingCell::makeDataState() {
    ui->m_picNode->removeAllChildren();
    ui->m_parNode->removeAllChildren();
    ui->m_nameLabel->setString("");
    ui->m_putMarkNode->setVisible(false);
    ui->m_newTipSpr->setVisible(false);
    // Set before the early return, so that a piece without data isn't left with the state it had
    // before.
    state_ = State::Unknown;
    const EquipInfo piece = EquipmentController::getEquipInfoById(equipId_);
    if (!piece) return;

    uuid_ = EquipmentController::IsHaveEquipById(equipId_);
    const int needed = piece.getPrv_level();
    const EquipInfo worn =
        EquipmentController::getMyEquipInfoByUuid(EquipmentController::FindOnEquipBySite(kCrystalSite, ""));
    // Owning comes first, and worn is a special case of it: the piece at the crystal site must be
    // this very one. A piece that isn't owned is for sale when it needs no piece before it, or
    // when that one is owned; otherwise it is locked.
    if (!uuid_.empty())
        state_ = worn && worn.getBeOn() && Value(worn.getEquipId()).integer() == equipId_ ? State::Worn : State::Owned;
    else state_ = needed == 0 || !EquipmentController::IsHaveEquipById(needed).empty() ? State::ForSale : State::Locked;

    constexpr float kFrame = 104, kIcon = 90;
    const bool isOwned = !uuid_.empty();
    for (const auto& [frame, size] : {std::pair{"color_c_" + std::to_string(piece.getColor()) + ".png", kFrame},
                                      std::pair{CCCommonUtilsForLua::getIcon(itemId_), kIcon}}) {
        const auto picture = CCLoadSprite::createSprite(frame, CCLoadSpriteType_EQUIP);
        CCCommonUtilsForLua::setSpriteGray(picture.get(), !isOwned);
        addPicture(*ui->m_picNode, picture, size);
    }
    ui->m_nameLabel->setString(getLang(piece.getName()));
    ui->m_putMarkNode->setVisible(state_ == State::Worn);
    ui->m_newTipSpr->setVisible(isOwned && CrystalGearController::isNew(equipId_));
    showLink(isOwned);
    if (state_ != State::ForSale) return;
    constexpr Color3 kTints[] = {{0, 255, 0}, {0, 128, 255}, {255, 0, 255}, {255, 102, 0}, {255, 255, 0}};
    if (const NodePtr glow = ParticleController::createParticle("researching")) {
        // Colors 1 to 5 pick the five tints. Others go to the nearest end, so 0 gets the first and
        // 7 the last, and the index stays inside the array.
        glow->setColor(kTints[std::clamp(piece.getColor(), 1, 5) - 1]);
        ui->m_parNode->addChild(glow);
    }
}

bool EquipLongjingCell::cellTouchEnded(float x, float y) {
    // False means that the touch was not for this cell. A hit gives true even when nothing opens.
    if (!ui->m_touchNode->isPointInside({x, y})) return false;
    if (state_ == State::Worn || state_ == State::Owned) {
        if (ui->m_newTipSpr->isVisible()) CrystalGearController::setNew(equipId_, false);
        ui->m_newTipSpr->setVisible(false);
        LuaController::openPopViewInLua({{"name", "EquipInfoView"}, {"equipUUid", uuid_}});
        return true;
    }
    if (state_ == State::Unknown) return true;
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(itemId_);
    const int price = static_cast<int>(tonumber(fieldOf(itemId_, "price_crystal")));
    // A locked piece opens the dialog as well as one for sale. The purchase callback holds a copy
    // of the item's id and not the cell, so it doesn't depend on how long the cell lives.
    const auto dialog = LongJingBuyView::show(
        {.icon = CCCommonUtilsForLua::getIcon(itemId_),
         .title = tool.getName() + "   " + getLang("102203") + " " + std::to_string(tool.limitLv()),
         .text = tool.des(),
         .color = tool.color(),
         .price = {.amount = price, .type = WorldResourceType::LongJing},
         .buy = [id = itemId_](int) { return CrystalGearController::buy(id); },
         .from = ui->m_picNode->convertToWorldSpace({0, 0})});
    if (dialog) dialog->setLimitMsg(equipId_);
    return true;
}
