#include "game/brotherhood/FacebookFriendCell.h"

#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/HeadPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonLetters.h"
#include "host/CommonNodes.h"
#include "host/LoadWebImg.h"

namespace {

constexpr float kPicture = 75;

std::string shortened(const std::string& name) {
    constexpr std::size_t kLongest = 9;
    constexpr int kLeft = 8;
    return name.size() > kLongest ? CCCommonUtilsForLua::subStrByUtf8(name, 0, kLeft) + "..." : name;
}

}  // namespace

std::shared_ptr<FacebookFriendCell> FacebookFriendCell::create(int) {
    auto cell = std::make_shared<FacebookFriendCell>();
    if (!FBFriendCell_v2_ui::create(*cell)) return nullptr;
    addHead(cell->ui->m_defIcon, "", kPicture);
    return cell;
}

void FacebookFriendCell::refreshCell(const FacebookFriendRow& row, int) {
    row_ = row;
    const FBFriendInfo& info = row.info;
    ui->m_icon->removeAllChildren();
    ui->m_defIcon->setVisible(!info.add);
    ui->m_helpNode->setVisible(info.asksForHelp());
    ui->m_nameTxt->setString(shortened(info.name));
    ui->m_txt1->setString(info.add ? getLang("107034") : "");
    ui->m_txt2->setString(info.add ? getLang("107035") : "");
    if (info.add) {
        const NodePtr invitation = CCLoadSprite::createSprite("icon_facebook_invite.png");
        if (!invitation) return;
        CCCommonUtilsForLua::setSpriteMaxSize(invitation.get(), kPicture, true);
        ui->m_icon->addChild(invitation);
    } else if (const NodePtr picture = LoadWebImg::create(info.url)) {
        constexpr float kEnlarged = 1.5f;
        picture->setScale(kEnlarged);
        ui->m_icon->addChild(picture);
    }
}

void FacebookFriendCell::onGoBtnClick() const {
    // The strip may fill this cell anew meanwhile.
    const FacebookFriendRow row = row_;
    if (row.tapped) row.tapped(row.info);
}
