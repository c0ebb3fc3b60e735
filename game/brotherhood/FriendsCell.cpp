/*
 * Draws one row of the friend list, a section's title or a player, and turns touches into actions.
 * setData keeps the row and shows the part that fits it; the buttons and taps then work from that
 * row and its uid. A tap on a title is sent out as FRIEND_TITLE_TOUCHED, one on a head opens the
 * popup or the profile, and one elsewhere on a friend opens the mails with him.
 */
#include "game/brotherhood/FriendsCell.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/brotherhood/FriendName.h"
#include "game/brotherhood/FriendNotifications.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/HFHeadImgNode.h"
#include "host/LuaController.h"
#include "host/MailController.h"
#include "host/ThreeDTouchController.h"

namespace {

const char* titleOf(FriendRelation section) {
    switch (section) {
        case FRIEND_FAVO: return "132105";
        case FRIEND_AUDITING: return "132104";
        case FRIEND_FACEBOOK: return "105786";
        default: return "132106";
    }
}

}  // namespace

// A player's row is just his uid. An open section numbered 2, with 3 of 12 online, gives
// "2;1;3;12".
std::string FriendRow::text() const {
    if (!isTitle()) return uid;
    return std::to_string(section) + (isOpen ? ";1;" : ";0;") + std::to_string(online) + ";" + std::to_string(count);
}

void FriendsCell::setData(const FriendRow& row) {
    row_ = row;
    const FriendInfo player = row.isTitle() ? FriendInfo() : FriendsController::find(row.uid);
    ui->m_titlePart->setVisible(row.isTitle());
    // A uid that is no longer known hides both parts, so the cell stays blank.
    ui->m_infoPart->setVisible(static_cast<bool>(player));
    if (row.isTitle()) showTitle();
    if (player) showPlayer(player);
}

void FriendsCell::showTitle() const {
    constexpr float kFolded = -90;
    const std::string count = CC_CMDITOA(row_.count);
    ui->m_countLabel->setString(count);
    ui->m_titleLabel->setString(getLang(titleOf(row_.section)));
    // Clears the width that an earlier title may have left, so that the measurement below is of
    // the unwrapped text.
    ui->m_titleLabel->setDimensions({});
    // The count's text must be set by now, as its width is part of the sum. With the labels at 20
    // and 300 and a count 40 wide, 240 remain, and only a wider title is wrapped.
    const float room = ui->m_countLabel->getPositionX() - ui->m_titleLabel->getPositionX() -
                       ui->m_countLabel->getContentSize().width;
    if (ui->m_titleLabel->getContentSize().width > room) ui->m_titleLabel->setDimensions({room, 0});
    ui->m_arrow->setRotation(row_.isOpen ? 0 : kFolded);
}

void FriendsCell::showPlayer(const FriendInfo& player) const {
    constexpr int kHighestCastle = 100;
    constexpr float kHead = 104;
    showNames(player);
    const int level = player.mainBuildingLevel();
    // Levels outside 1 to 100 leave the label empty.
    ui->m_levelLabel->setString(level >= 1 && level <= kHighestCastle ? getLang("115515", level) : "");
    showLastMessage();

    ui->m_iconNode->removeAllChildren();
    const std::string picture = player.pic();
    addPicture(*ui->m_iconNode,
               CCLoadSprite::createSprite((picture.empty() ? "g044" : picture) + ".png", CCLoadSpriteType_HEAD_ICON),
               kHead);
    // Loads into the node that already holds the picture named by pic(), so there is a head to see
    // in the meantime.
    HFHeadImgNode::create().load(ui->m_iconNode, row_.uid, player.picVer(), kHead);

    // Read before the next line clears it; the other way round the mark would never show.
    ui->m_newNode->setVisible(player.isNew());
    player.setNew(false);
    showButtons();
}

// A name known at Facebook takes the first line and the full name the second. Otherwise there is
// one line, where the player's remark goes before the name.
void FriendsCell::showNames(const FriendInfo& player) const {
    const std::string name = fullName(player, !player.abbr().empty());
    const std::string atFacebook = player.fbUid().empty() ? "" : FriendsController::fbInfo().text(player.fbUid());
    const bool isKnownThere = !atFacebook.empty();
    const float iconX = ui->m_fbIcon->getPositionX();
    ui->m_fbIcon->setVisible(isKnownThere);
    // With the icon at 60, the name starts at 65 beside it, or at 30 when the icon is hidden.
    ui->m_nameLabel->setPositionX(isKnownThere ? iconX + 5 : iconX - 30);
    ui->m_nameLabel->setString(isKnownThere ? atFacebook : player.description().empty() ? name : player.description());
    ui->m_fbNameLabel->setString(isKnownThere ? name : "");
    constexpr float kBelowOneName = 74, kBelowTwoNames = 58;
    ui->m_levelLabel->setPositionY(isKnownThere ? kBelowTwoNames : kBelowOneName);
}

void FriendsCell::showLastMessage() const {
    const std::string text = FriendsController::lastMailMap().text(row_.uid);
    ui->m_lastLabel->setString(text);
    // A label without dimensions gives the full width of the text, which the real one, bound to
    // its own, can't tell. It is used for measuring only.
    const float width = Label::create(text, ui->m_lastLabel->getFontSize())->getContentSize().width;
    ui->m_moreLabel->setVisible(width > ui->m_lastLabel->getDimensions().width);
}

// Sets visibility and state anew at each filling, which also undoes what the click handlers left
// on a reused cell. Accept and refuse belong to applicants outside the Facebook section, and
// applying to people inside it who aren't friends yet.
void FriendsCell::showButtons() const {
    const bool isFacebook = row_.section == FRIEND_FACEBOOK;
    const bool isApplying = !isFacebook && FriendsController::isApplyingMe(row_.uid);
    for (Button* button : {ui->m_acceptBtn, ui->m_refuseBtn}) {
        button->setVisible(isApplying);
        button->setEnabled(isApplying);
    }
    const bool hasApplied = FriendsController::isBeingAppliedByMe(row_.uid);
    ui->m_applyBtn->setVisible(isFacebook && !FriendsController::isMyFriend(row_.uid));
    ui->m_applyBtn->setEnabled(!hasApplied);
    ui->m_applyBtn->setTitle(getLang(hasApplied ? "132101" : "132100"));
}

void FriendsCell::headTapped() const {
    if (FriendsController::isMyFriend(row_.uid)) openDialog("FriendPopupView", {row_.uid});
    else LuaController::openPopViewInLua({{"name", "RoleInfoView"}, {"uid", row_.uid}});
}

void FriendsCell::onClickAcceptBtn() {
    touched();
    // Switched off before the request, so that a second tap can't send another. showButtons turns
    // it on again if the application still stands at the next filling.
    ui->m_acceptBtn->setEnabled(false);
    FriendsController::startAcceptApply(row_.uid);
}

void FriendsCell::onClickCancelBtn() {
    touched();
    ui->m_refuseBtn->setEnabled(false);
    FriendsController::startRejectApply(row_.uid);
}

void FriendsCell::onClickApplyBtn() {
    touched();
    // Takes on at once the look that showButtons gives to someone already applied to, without
    // waiting for the answer.
    ui->m_applyBtn->setEnabled(false);
    ui->m_applyBtn->setTitle(getLang("132101"));
    FriendsController::startApplyFriend(row_.uid);
}

bool FriendsCell::isUnder(float x, float y) const {
    return isTouchInside(row_.isTitle() ? ui->m_titlePart : ui->m_infoPart, x, y);
}

bool FriendsCell::onTouchBegan(float x, float y) {
    if (!isUnder(x, y)) return false;
    // Only a press on the head of a known player prepares the preview; the touch is accepted
    // either way.
    if (!row_.isTitle() && isTouchInside(ui->m_headArea, x, y) && FriendsController::find(row_.uid))
        ThreeDTouchController::preparePlayer(row_.uid);
    return true;
}

void FriendsCell::onTap(float x, float y) {
    // The list may have filled this cell anew meanwhile.
    if (!isUnder(x, y)) return;
    if (row_.isTitle())
        return CCSafeNotificationCenter::postNotification(FRIEND_TITLE_TOUCHED, std::to_string(row_.section));
    const FriendInfo player = FriendsController::find(row_.uid);
    // Comes before the test of the head, so neither the popup nor the mails open for a player who
    // is gone.
    if (!player) return;
    if (isTouchInside(ui->m_headArea, x, y)) return headTapped();
    // For someone who isn't a friend, a tap beside the head does nothing.
    if (FriendsController::isMyFriend(row_.uid)) MailController::openMailDialogViewFirst(player.name(), row_.uid);
}
