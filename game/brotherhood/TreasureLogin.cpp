// Friends are found at Facebook: the player logs in there, and his city is bound to that account.
#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "game/brotherhood/TreasureView.h"
#include "game/command/UserBindCmd.h"
#include "game/utility/BoundFacebook.h"
#include "host/CommonHints.h"
#include "host/FBUtiliesInLua.h"
#include "host/GameController.h"
#include "host/GlobalDataObject.h"
#include "host/KeyValueStore.h"

namespace {

/// What lies there is last time's, perhaps even another player's.
void forgetFriends() {
    for (const char* friends : {"installFriendsInfo", "inviteFriendsInfo"}) {
        GlobalData::object().set(friends, "");
        KeyValueStore::set(friends, "");
    }
}

}  // namespace

void TreasureView::initLogin() {
    forgetFriends();
    m_fbUid = boundFacebookId();
    m_reLoginFb = !m_fbUid.empty();
    ui->m_loginBtnTxt->setString(getLang(m_reLoginFb ? "107001" : "105287"));
    if (!m_reLoginFb || !FBUtiliesInLua::fbIsLogin()) return setState(State::LoggedOut);
    setState(State::Checking);
    GameController::showWaitInterface();
    FBUtiliesInLua::requestForMeInfo();
}

void TreasureView::observeLogin() {
    // The host stores what belongs to these a moment later.
    constexpr float kUntilUserIsStored = 0.4f, kUntilLoginIsStored = 0.2f;
    hear(MSG_FB_USER, [this](const Value&) { scheduleOnce([this] { delayCheck(); }, kUntilUserIsStored); });
    // A login for another screen binds nothing.
    hear(MSG_FB_LOGIN, [this](const Value&) {
        if (isRunning()) scheduleOnce([this] { delayUseData(); }, kUntilLoginIsStored);
    });
    hear(kAccountBound, [this](const Value&) { bindSuccess(); });
}

/// Whether the login that was found is the bound account's.
void TreasureView::delayCheck() {
    GameController::removeWaitInterface();
    if (KeyValueStore::text("FB_request_user_id") != m_fbUid) return refuseAccount();
    confirmAccount();
}

/// Forgets the stored friends, so that those of the account just bound are asked for.
void TreasureView::confirmAccount() {
    GlobalData::object().set("installFriendsInfo", "");
    m_reLoginFb = false;
    bindSuccess();
}

void TreasureView::refuseAccount() {
    m_reLoginFb = !m_fbUid.empty();
    CCCommonUtilsForLua::flyHint(getLang("107078"));
    FBUtiliesInLua::fbLogout();
    setState(State::LoggedOut);
}

void TreasureView::onLoginClick() {
    if (FBUtiliesInLua::fbIsLogin()) FBUtiliesInLua::fbLogout();
    FBUtiliesInLua::setBusy(true);
    if (FBUtiliesInLua::fbLogin()) return;
    FBUtiliesInLua::setBusy(false);
    CCCommonUtilsForLua::flyHint(getLang("107080"));
}

void TreasureView::delayUseData() {
    const std::string id = KeyValueStore::text("tmpFaceBook_uid");
    if (id.empty()) return;
    if (!m_reLoginFb) {
        GameController::showWaitInterface();
        std::make_shared<UserBindCmd>(UserBindCmd::Input{.facebook = id,
                                                         .facebookName = KeyValueStore::text("tmpFaceBook_Name"),
                                                         .accessToken = KeyValueStore::text("tmpFaceBook_token")})
            ->send();
        return;
    }
    if (id != m_fbUid) return refuseAccount();
    confirmAccount();
}

/// Friends are asked for, and with a bound account the mine opens.
void TreasureView::bindSuccess() {
    GameController::removeWaitInterface();
    const bool isBound = !boundFacebookId().empty();
    ui->m_buttomNode->setVisible(isBound);
    setState(isBound ? State::Working : State::LoggedOut);
    if (GlobalData::object().get<std::string>("installFriendsInfo").empty() && !m_requestFb) {
        m_requestFb = true;
        FBUtiliesInLua::getFBFriendList();
        FBUtiliesInLua::inviteFriends();
    }
    looksForFriends_ = true;
    checksMine_ = true;
    checkFriendsData();
    checkBaoZang();
}
