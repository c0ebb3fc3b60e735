/*
 * Fills a cell of the friend strip with a friend's picture, name and help mark, or with an
 * invitation. refreshCell keeps the row, and both showHelp and onTap read from it afterwards.
 * Touches only dim the cell and brighten it again; the action itself is the row's own function,
 * called from onTap.
 */
#include "game/brotherhood/FacebookFriendCell.h"

#include <cmath>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/BoundFacebook.h"
#include "game/utility/HeadPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonLetters.h"
#include "host/LoadWebImg.h"

namespace {

constexpr float kPicture = 75;
/// The host knows better who asks for help.
constexpr Notification kFriendsChanged{"FB_refresh_friend_data"};

std::string shortened(const std::string& name) {
    constexpr std::size_t kLongest = 9;
    constexpr int kLeft = 8;
    // The size is in bytes: "Alexandria" has 10 and becomes "Alexandr...", while 9 letters stay
    // whole.
    return name.size() > kLongest ? CCCommonUtilsForLua::subStrByUtf8(name, 0, kLeft) + "..." : name;
}

}  // namespace

std::shared_ptr<FacebookFriendCell> FacebookFriendCell::create() {
    auto cell = std::make_shared<FacebookFriendCell>();
    if (!FBFriendCell_v2_ui::create(*cell)) return nullptr;
    // Made once; refreshCell only shows or hides it. It remains visible for a friend whose own
    // picture can't be created.
    addHead(cell->ui->m_defIcon, "", kPicture);
    return cell;
}

void FacebookFriendCell::refreshCell(const FacebookFriendRow& row) {
    row_ = row;
    const FBFriendInfo& info = *row.info;
    // The cell is reused, so the picture of the previous row has to go first.
    ui->m_icon->removeAllChildren();
    ui->m_defIcon->setVisible(!info.add);
    showHelp();
    ui->m_nameTxt->setString(shortened(info.name));
    ui->m_txt1->setString(info.add ? getLang("107034") : "");
    ui->m_txt2->setString(info.add ? getLang("107035") : "");
    if (info.add) {
        if (const NodePtr invitation = CCLoadSprite::createSprite("icon_facebook_invite.png"))
            ui->m_icon->addChild(invitation);
    } else if (const NodePtr picture = LoadWebImg::create(info.url)) {
        constexpr float kEnlarged = 1.5f;
        picture->setScale(kEnlarged);
        ui->m_icon->addChild(picture);
    }
}

void FacebookFriendCell::onEnter() {
    // The info is shared, so a changed help flag is seen here without a new refreshCell. An empty
    // row hides the mark.
    CCSafeNotificationCenter::observe(this, kFriendsChanged, [this] { showHelp(); });
}

bool FacebookFriendCell::onTouchBegan(float x, float y) {
    constexpr Color3 kPressed{128, 128, 128};
    if (!isTouchInside(ui->m_clickNode, x, y)) return false;
    ui->m_clickNode->setColor(kPressed);
    return true;
}

void FacebookFriendCell::onTouchEnded(float, float) { ui->m_clickNode->setColor({255, 255, 255}); }

void FacebookFriendCell::onTouchCancelled(float x, float y) { onTouchEnded(x, y); }

/// Whoever isn't logged in hears of it after a drag, too.
bool FacebookFriendCell::isTap(const Touch& touch) const { return std::fabs(touch.way().x) < 30 || !isFacebookInUse(); }

void FacebookFriendCell::onTap(float x, float y) {
    // The finger may have left the node since the touch began, so the place is checked again.
    if (!ui->m_clickNode->isPointInside({x, y})) return;
    if (!isFacebookInUse()) return CCCommonUtilsForLua::flyHint(getLang("107072"));
    // The strip may fill this cell anew meanwhile.
    const FacebookFriendRow row = row_;
    row.tapped(row.info);
}
