/*
 * Shows a skin type as a tab and announces a tap on it. The view and the tabs listen to the same
 * message: the view changes its active type, and each tab compares the posted type with its own,
 * so the old one goes dark without a reload.
 */
#include "game/avatar/AvatarTagCell.h"

#include "CommonLib/NodeHelpers.h"
#include "game/avatar/AvatarNotifications.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"

std::shared_ptr<AvatarTagCell> AvatarTagCell::create(AvatarView* view) {
    auto cell = std::make_shared<AvatarTagCell>();
    cell->view_ = view;
    if (!AvatarBtnCell_ui::create(*cell)) return nullptr;
    cell->setTouchEnabled(true);
    cell->setSwallowsTouches(false);
    return cell;
}

void AvatarTagCell::setData(int type) {
    type_ = type;
    showSelected(view_->activeTag() == type);
}

void AvatarTagCell::showSelected(bool selected) {
    constexpr float kIconSize = 90;
    ui->m_light->setVisible(selected);
    // The grey picture of the chat ground is one of its own.
    const bool hasGrayPicture = type_ == AvatarType_ChatBg;
    // An unselected chat ground loads its _gray picture; an unselected tab of another type loads
    // the plain one and is greyed by the sprite.
    const char* ending = hasGrayPicture && !selected ? "_gray.png" : ".png";
    ui->m_spr->setFrame(CCLoadSprite::loadResource("avatar_zhanshi_" + std::to_string(type_) + ending));
    CCCommonUtilsForLua::setSpriteGray(ui->m_spr, !hasGrayPicture && !selected);
    CCCommonUtilsForLua::setSpriteMaxSize(ui->m_spr, kIconSize, true);
}

void AvatarTagCell::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_AVATARTAGCELL_TOUCHED,
                                      [this](const Value& type) { showSelected(type.integer() == type_); });
}

bool AvatarTagCell::onTouchBegan(float x, float y) {
    return isTouchInside(ui->m_bg, x, y) && view_->activeTag() != type_;
}

void AvatarTagCell::onTap(float x, float y) {
    // The finger may have left the tab since the touch began.
    if (!isTouchInside(ui->m_bg, x, y)) return;
    CCSafeNotificationCenter::postNotification(MSG_AVATARTAGCELL_TOUCHED, type_);
}
