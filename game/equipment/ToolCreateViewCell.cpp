/*
 * Draws one waiting place of the workshop and passes taps and cancels on to the workshop with the
 * place's index. It decides nothing about the queue itself: the workshop calls show, preview or
 * lock, and the cell keeps the material and the locked state.
 */
#include "game/equipment/ToolCreateViewCell.h"

#include "engine/Control.h"
#include "engine/Sprite.h"
#include "game/controller/WorkshopController.h"
#include "game/equipment/ForgePictures.h"
#include "game/equipment/ToolCreateView.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

namespace {

constexpr float kIcon = 120;

}  // namespace

std::shared_ptr<ToolCreateViewCell> ToolCreateViewCell::create(int idx, ToolCreateView* workshop) {
    auto cell = std::make_shared<ToolCreateViewCell>();
    if (!ToolCreateViewCell_ui::create(*cell)) return nullptr;
    cell->idx_ = idx;
    cell->workshop_ = workshop;
    constexpr int kFirstOfVip = 5;
    // The grey ground is settled once, at creation; show and lock don't touch it.
    CCCommonUtilsForLua::setSpriteGray(cell->ui->m_sprBg, idx >= kFirstOfVip && !WorkshopController::isVip());
    cell->show(0);
    return cell;
}

void ToolCreateViewCell::show(int material) {
    material_ = material;
    // Showing anything, even 0, unlocks the cell.
    isLocked_ = false;
    showForgeItem(*ui->m_waitInNode, material, kIcon);
    ui->m_cancelBtn->setVisible(material != 0);
}

// Changes only the picture: material_ and isLocked_ stay, so the real content can be shown again
// afterwards.
void ToolCreateViewCell::preview(int material) {
    showForgeItem(*ui->m_waitInNode, material, kIcon, true);
    ui->m_cancelBtn->setVisible(false);
}

void ToolCreateViewCell::lock() {
    // This must come before the flag is set, since show clears it.
    show(0);
    isLocked_ = true;
    constexpr float kLock = 75;
    addPicture(*ui->m_waitInNode, CCLoadSprite::createSprite("iron_lock.png"), kLock);
}

void ToolCreateViewCell::onCancelBtnClick() { workshop_->cancelWaiting(idx_); }
void ToolCreateViewCell::onTap(float, float) { workshop_->tapCell(idx_); }
