// What can be done about a friend.
#include <algorithm>
#include <memory>
#include <string>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "FriendPopUpView2_v2_ui.h"
#include "engine/AnimationManager.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/brotherhood/FriendName.h"
#include "game/utility/HeadPicture.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/ServerInfo.h"

// Keeps only the uid and looks the player up again at each tap, so the slots act on current data.
// A touch beside the panel only starts FadeOut, and the view closes in onFadedOut; the actions
// call closeSelf directly, without the fade.
class FriendPopupView : public PanelPopup {
public:
    static std::shared_ptr<FriendPopupView> create(const std::string& uid);

    void onEnter() override { ui->mAnimationManager->runAnimationsForSequenceNamed("FadeIn"); }
    void onCleanup() override;
    void onFadedOut() { closeSelf(); }
    bool isTap(const Touch& touch) const override { return touch.isWithin(kTap); }
    void onTap(float x, float y) override;

    std::shared_ptr<FriendPopUpView2_v2_ui> ui;

private:
    /// Less than 10 points, on tablets, too.
    static constexpr float kTap = 9.99F;

    void touchedOutside() override { ui->mAnimationManager->runAnimationsForSequenceNamed("FadeOut"); }
    void show(const FriendInfo& player) const;

    void changeStar(const FriendInfo& player);
    void changeRemark(const FriendInfo& player);
    void showProfile(const FriendInfo& player);
    void writeMail(const FriendInfo& player);
    void remove(const FriendInfo& player);

    std::string uid_;
};

namespace {

const ScreenRows screens{{"FriendPopupView", creates<&FriendPopupView::create>, {"700100038"}}};

/// Mails and gifts stay on the player's server unless the host says otherwise.
bool canWriteTo(const FriendInfo& player) {
    return player.serverId() == GlobalData::playerInfo().selfServerId() || GlobalData::isCrossServerSendGiftValid();
}

// Covers plain friends of both kinds. show chooses the star's label and picture by it, and
// changeStar has a separate request for each kind.
bool hasNoStar(const std::string& uid) {
    return FriendsController::isMyPutongFriend(uid) || FriendsController::isMyPutongFBFriend(uid);
}

}  // namespace

std::shared_ptr<FriendPopupView> FriendPopupView::create(const std::string& uid) {
    // An empty uid isn't looked up. relation() is asked before the player is tested, so it has to
    // work on an empty FriendInfo, too.
    const FriendInfo player = uid.empty() ? FriendInfo() : FriendsController::find(uid);
    const FriendRelation relation = player.relation();
    // Only these three relations have a popup; FRIEND_AUDITING, for one, gets none.
    if (!player || (relation != FRIEND_FRIEND && relation != FRIEND_FAVO && relation != FRIEND_FACEBOOK))
        return nullptr;
    auto view = std::make_shared<FriendPopupView>();
    if (!FriendPopUpView2_v2_ui::create(*view)) return nullptr;
    // Must be set before show, which chooses the star by uid_.
    view->uid_ = uid;
    view->watchOutside(view->ui->m_panel, Closes::ReleasedOutside, kTap);
    view->show(player);
    return view;
}

void FriendPopupView::show(const FriendInfo& player) const {
    constexpr float kHead = 120, kIcon = 64;
    addPicture(*ui->m_iconNode, middleHead(player.pic()), kHead);
    ui->m_remarkLabel->setString(player.description());
    // The tag needs both an alliance and its abbreviation; otherwise the name would begin with
    // empty brackets.
    ui->m_nameLabel->setString(fullName(player, !player.allianceId().empty() && !player.abbr().empty()));

    const bool isPlainFriend = hasNoStar(uid_);
    ui->m_starLabel->setString(getLang(isPlainFriend ? "132107" : "132108"));
    addPicture(
        *ui->m_starIcon,
        CCLoadSprite::createSprite(isPlainFriend ? "FriendsList-bt-xingbiao.png" : "FriendsList-bt-xingbiao1.png"),
        kIcon);
    addPicture(*ui->m_remarkIcon, CCLoadSprite::createSprite("FriendsList-bt-xiugaibizhu.png"), kIcon);
    addPicture(*ui->m_profileIcon, CCLoadSprite::createSprite("tile_pop_icon2.png"), kIcon);
    const auto mail = CCLoadSprite::createSprite("FriendsList-bt-zengsongliwu.png");
    addPicture(*ui->m_mailIcon, mail, kIcon);
    // Grey is only a sign. The slot still takes taps, and writeMail answers them with a hint after
    // the same test.
    CCCommonUtilsForLua::setSpriteGray(mail.get(), !canWriteTo(player));
    addPicture(*ui->m_deleteIcon, CCLoadSprite::createSprite("FriendsList-bt-sanchuhaoyou.png"), kIcon);
}

void FriendPopupView::onCleanup() {
    for (const int sheets : {307, 6}) CCLoadSprite::doResourceByCommonIndex(sheets, false);
}

void FriendPopupView::onTap(float x, float y) {
    // Each row pairs a node with the method for it, so another slot needs just one more row. The
    // first node under the finger wins.
    const std::pair<Node*, void (FriendPopupView::*)(const FriendInfo&)> slots[] = {
        {ui->m_starNode, &FriendPopupView::changeStar},
        {ui->m_remarkNode, &FriendPopupView::changeRemark},
        {ui->m_profileNode, &FriendPopupView::showProfile},
        {ui->m_mailNode, &FriendPopupView::writeMail},
        {ui->m_deleteNode, &FriendPopupView::remove}};
    const FriendInfo player = FriendsController::find(uid_);
    const auto slot = std::ranges::find_if(slots, [&](const auto& each) { return isTouchInside(each.first, x, y); });
    // A tap between the slots, or on a player who is no longer known, does nothing and leaves the
    // popup open.
    if (player && slot != std::end(slots)) (this->*slot->second)(player);
}

// Sends one request at most: a plain friend gets the star, a starred one loses it, and a plain
// Facebook friend gets it by a request of his own that also takes his Facebook id and the text
// stored for it. The popup closes in each case, so its star needs no redrawing.
void FriendPopupView::changeStar(const FriendInfo& player) {
    if (FriendsController::isMyPutongFriend(uid_)) FriendsController::startUpToStarFriend(uid_);
    else if (FriendsController::isMyStarFriend(uid_)) FriendsController::startDownToNormalFriend(uid_);
    else if (FriendsController::isMyPutongFBFriend(uid_))
        FriendsController::startFBUpToStarFriend(uid_, player.fbUid(),
                                                 FriendsController::fbInfo().text(player.fbUid()));
    closeSelf();
}

// The popup makes way before the dialog opens. uid_ is read after closeSelf, so the view has to
// last until this method returns.
void FriendPopupView::changeRemark(const FriendInfo&) {
    closeSelf();
    openDialog("FriendChangeDesView", {uid_});
}

void FriendPopupView::showProfile(const FriendInfo&) {
    closeSelf();
    LuaController::openPopViewInLua({{"name", "RoleInfoView"}, {"uid", uid_}});
}

void FriendPopupView::writeMail(const FriendInfo& player) {
    // The return comes before closeSelf, so the popup stays open under the hint and the player can
    // choose something else.
    if (!canWriteTo(player)) return CCCommonUtilsForLua::flyHint(getLang("101102"));
    closeSelf();
    LuaController::openPopViewInLua({{"name", "MailWritePopUpView"}, {"param", player.name()}});
}

void FriendPopupView::remove(const FriendInfo& player) {
    closeSelf();
    // A friend with a Facebook id can't be deleted here: the popup closes with a hint, and no
    // request is sent.
    if (!player.fbUid().empty()) return CCCommonUtilsForLua::flyHint(getLang("105791"));
    FriendsController::startDeleteFriend(uid_);
}
