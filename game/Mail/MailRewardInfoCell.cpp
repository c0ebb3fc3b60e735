/*
 * Builds the cell of one reward: picture, name and count from the reward's record. create loads
 * the layout, keeps the record and calls refreshView, where showPicture draws by the reward's type
 * and hands back the name. The icons drawn here carry kPictureTag, by which refreshStatus finds
 * them to darken them, at once for a status of 1 or later when kMailRewardClaimed arrives.
 */
#include "game/Mail/MailRewardInfoCell.h"

#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/Mail/MailNotifications.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/EquipmentController.h"
#include "host/ResourceType.h"
#include "host/RewardController.h"

namespace {

const ScreenRows screens{
    {"MailRewardInfoCell",
     creates<&MailRewardInfoCell::create>,
     {Dictionary{{"type", R_GOODS}, {"itemId", 200021}, {"num", 3}, {"status", 0}}},
     Shown::Node},
};

constexpr float kPicture = 94;
/// The host's own icons carry it too.
constexpr int kPictureTag = 99;

std::string existing(const std::string& frame) { return CCLoadSprite::getSF(frame) ? frame : "no_iconFlag.png"; }

void showIcon(Node& place, const std::shared_ptr<Sprite>& icon) {
    if (icon) icon->setTag(kPictureTag);
    addPicture(place, icon, kPicture);
}

}  // namespace

std::shared_ptr<MailRewardInfoCell> MailRewardInfoCell::create(const Dictionary& reward) {
    auto cell = std::make_shared<MailRewardInfoCell>();
    if (!MailRewardInfoCell_ui::create(*cell)) return nullptr;
    cell->setAnchorPoint(0, 0);
    cell->reward_ = reward;
    cell->refreshView();
    return cell;
}

void MailRewardInfoCell::refreshView() {
    // Without this a second refresh would stack pictures, and the tag could find the old one.
    ui->m_picNode->removeAllChildren();
    ui->m_nameText->setString(showPicture(reward_.integer("type"), reward_["itemId"]));
    ui->m_numText->setString(reward_.text("num"));
    // Comes after showPicture, since it colours the node that was made there.
    if (reward_.integer("status") == 1) refreshStatus();
}

/// Answers the reward's name.
std::string MailRewardInfoCell::showPicture(int type, const Value& itemId) {
    const std::string id = itemId.text();
    Node& place = *ui->m_picNode;
    switch (type) {
        case R_GOODS:
            CCCommonUtilsForLua::createGoodsIcon(id, &place, {kPicture, kPicture});
            return CCCommonUtilsForLua::getNameById(id);
        case R_GENERAL:
            showIcon(place, CCLoadSprite::createSprite(existing(CCCommonUtilsForLua::getIcon(id))));
            return CCCommonUtilsForLua::getNameById(id);
        case R_EQUIP: {
            constexpr float kGround = 85;
            if (const EquipInfo equipment = host::EquipmentController::getEquipInfoById(id)) {
                // Goes in before the icon and so lies beneath it. It gets no tag here, so
                // refreshStatus picks the icon and not the ground. An unknown id leaves the ground
                // out, but the icon is still drawn.
                addPicture(place,
                           CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(equipment.getColor())),
                           kGround);
            }
            // Loaded before existing() looks for the frame; otherwise an icon that isn't loaded
            // yet could be taken for a missing one.
            CCLoadSprite::loadDynamicResourceByType(CCLoadSpriteType_EQUIP);
            const std::string icon = existing(CCCommonUtilsForLua::getIcon(id));
            showIcon(place, CCLoadSprite::createSprite(icon, CCLoadSpriteType_EQUIP));
            return CCCommonUtilsForLua::getNameById(id);
        }
        default:
            // The item id plays no part here: picture and name come from the type alone.
            showIcon(place, CCLoadSprite::createSprite(existing(RewardController::getPicByType(type, -1))));
            return RewardController::getNameByType(type, -1);
    }
}

void MailRewardInfoCell::refreshStatus() {
    // Where no child has the tag, the whole picture node takes the colour instead.
    Node* picture = ui->m_picNode->getChildByTag(kPictureTag);
    (picture ? picture : ui->m_picNode)->setColor({90, 85, 81});
}

void MailRewardInfoCell::onEnter() {
    // The handler compares no id: one message darkens each cell that is listening.
    CCSafeNotificationCenter::observe(this, kMailRewardClaimed, [this] { refreshStatus(); });
}
