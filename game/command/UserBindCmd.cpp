/*
 * Sends one request for binding, switching or ending a tie, and sorts the answer by the operation
 * that was asked for. A finished binding is stored on the device and announced with
 * `kAccountBound`. A switch goes through two questions with a pause between them, then stores the
 * other account's login keys and restarts the game. Most ways out without a result end in
 * `changeAccountCancelCallback()`, which tells the screens what kind of account it was about.
 */
#include "game/command/UserBindCmd.h"

#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Director.h"
#include "game/utility/AccountLines.h"
#include "game/utility/BoundFacebook.h"
#include "host/AppLibHelper.h"
#include "host/BanNotice.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ChatController.h"
#include "host/CommonAccounts.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/GameController.h"
#include "host/GameRestart.h"
#include "host/KeyValueStore.h"
#include "host/LocalNotice.h"
#include "host/OpenQuestions.h"
#include "host/PlayerInfo.h"
#include "host/RecallEvents.h"
#include "host/WorldController.h"
#include "host/YesNoDialog.h"

// Fields that don't apply are sent as empty texts. `bindName` isn't sent at all: it only serves
// `rememberPlatform()`.
UserBindCmd::UserBindCmd(Input input) : LuaCommandBase("user.bind"), input_(std::move(input)) {
    putParam("googlePlay", input_.googlePlay);
    putParam("facebook", input_.facebook);
    putParam("deviceId", input_.device);
    putParam("mail", input_.mail);
    putParam("pass", input_.pass);
    putParam("optType", input_.optType);
    putParam("facebookAccountName", input_.facebookName);
    putParam("googleAccountName", input_.googlePlayName);
    putParam("bindId", input_.bindId);
    putParam("bindPf", input_.bindPf);
    putParam("inputCode", input_.inputCode);
    putParam("accessToken", input_.accessToken);
    if (CCCommonUtilsForLua::isIOS()) putParam("pf", "AppStore");
}

bool UserBindCmd::handleReceive(const Dictionary& reply) {
    if (reply.text("cmd") == getName()) {
        CCCommonUtilsForLua::addEventToFaceBook("BindingAccountHandler");
        // Done before the base class handles the reply, so the wait ends for a refusal as well as
        // for a success.
        GameController::removeWaitInterface();
    }
    return LuaCommandBase::handleReceive(reply);
}

// Facebook goes before Google Play. A request with neither, such as one by mail, has no name here.
std::string UserBindCmd::accountName() const {
    if (!input_.facebook.empty()) return getLang("105269");
    if (input_.googlePlay.empty()) return "";
    return getLang(CCCommonUtilsForLua::isIOS() ? "113900" : "105270");
}

std::string UserBindCmd::platformName() const {
    if (!input_.facebook.empty()) return getLang("4100015");
    if (!input_.googlePlay.empty()) return getLang(CCCommonUtilsForLua::isIOS() ? "113900" : "4100016");
    if (input_.bindPf == "weibo") return getLang("4100017");
    return input_.bindPf == "vk" ? getLang("4100018") : "";
}

// Any one of the four is enough. A password, device or token alone doesn't name an account;
// `onBound()` then falls back on the remembered sign-ins.
bool UserBindCmd::namesAccount() const {
    return !(input_.facebook.empty() && input_.googlePlay.empty() && input_.mail.empty() && input_.bindId.empty());
}

void UserBindCmd::errorCallBack(const Dictionary& reply) {
    const std::string code = reply.text("errorCode");
    const bool isBusy = code == "E100186";
    if (isBusy) CCCommonUtilsForLua::flyHint(getLang(code));
    // Posted ahead of the early return, so that a waiting screen hears of every refusal. After a
    // busy answer or a refused `CancelBinding` nothing else follows; the other operations show a
    // text and go the way of a cancel.
    CCSafeNotificationCenter::postNotification(kBindAnswered, "1");
    if (isBusy || input_.optType == CancelBinding) return;
    if (input_.optType == Bind) CCCommonUtilsForLua::flyText(getLang("105291"));
    else refuseSwitch(reply);
    changeAccountCancelCallback();
}

void UserBindCmd::refuseSwitch(const Dictionary& reply) const {
    const std::string code = reply.text("errorCode");
    if (code == "105275") return CCCommonUtilsForLua::flyText(getLang(code, accountName()));
    if (code == "E000000") return CCCommonUtilsForLua::flyText(getLang(code));
    // Every code but the two above is shown as a ban, with the name, server and level of the game
    // account from the reply.
    const std::string reason = reply.text("banReason");
    const std::string text = getLang(code) + "\n" + getLang("E100198", reply.text("gameUserName")) + "\n" +
                             getLang("E100208", reply.text("serverId")) + "\n" +
                             getLang("E100209", reply.text("gameUserLevel")) + "\n" +
                             getLang("E100210", reason.empty() ? "" : getLang(reason));
    // "banTime" is a moment, and `showBan` gets what is left until then: 5600 against a present
    // time of 5000 gives 600.
    showBan(text, reply.number("banTime") - WorldController::getTime() / kMilliseconds, reason);
}

void UserBindCmd::onReply(const Dictionary& reply) {
    constexpr int kNotConfirmed = 1, kWrongPassword = 2;
    CCSafeNotificationCenter::postNotification(kBindAnswered, "1");
    const int status = reply.integer("status");
    // A "gameUid" means that the outside account leads to a game account. `Switch` asks whether to
    // go there, `Bind` tells whose it is and gives up, and `CancelBinding` has nothing more to do.
    if (!reply.text("gameUid").empty()) {
        if (input_.optType == Switch) return askToSwitch(reply);
        if (input_.optType == CancelBinding) return;
        CCCommonUtilsForLua::flyText(getLang("4100012", platformName()) + "\n" + accountLines(reply));
        changeAccountCancelCallback();
    } else if (status > 0) {
        // Any status above 0 drops the stored mail account. An unconfirmed mail still posts
        // `kAccountBound`, a wrong password counts as a cancel, and a status of 3 or more does no
        // more than this line.
        KeyValueStore::set("custom_uid", "");
        if (status == kNotConfirmed) {
            CCCommonUtilsForLua::flyText(getLang("email not confirm!"));
            CCSafeNotificationCenter::postNotification(kAccountBound);
        } else if (status == kWrongPassword) {
            CCCommonUtilsForLua::flyText(getLang("passsword error!"));
            changeAccountCancelCallback();
        }
    } else if (input_.optType == Bind) {
        onBound();
    } else {
        // `Switch` and `CancelBinding` both end here when no game account was found. The device
        // forgets its Facebook account only if it is the very one that the request named.
        if (input_.optType == CancelBinding && !input_.facebook.empty() && input_.facebook == boundFacebookId())
            setBoundFacebook("", "");
        YesNoDialog::show(getLang("105299"));
        changeAccountCancelCallback();
    }
}

void UserBindCmd::onBound() const {
    // A sign-in that the device remembers counts for a request that names no account.
    const auto signedIn = [this](const std::string& asked, const char* remembered) {
        // A request by mail names an account, so its empty Facebook id stays empty, even if
        // "tmpFaceBook_uid" is filled.
        return namesAccount() ? asked : KeyValueStore::text(remembered);
    };
    const std::string facebook = signedIn(input_.facebook, "tmpFaceBook_uid");
    const std::string googlePlay = signedIn(input_.googlePlay, "tmpGooglePlay_uid");
    // The test is on what was asked, not on `googlePlay` from above: when the request names no
    // account, both remembered sign-ins may be stored.
    if (!facebook.empty() && input_.googlePlay.empty()) {
        const std::string name = KeyValueStore::text("tmpFaceBook_Name");
        // Without a remembered name the one stored earlier stays.
        setBoundFacebook(facebook, name.empty() ? boundFacebookName() : name);
    }
    if (!googlePlay.empty() && input_.facebook.empty()) {
        KeyValueStore::set("googlePlayID", googlePlay);
        if (const std::string name = KeyValueStore::text("tmpGooglePlayName"); !name.empty())
            KeyValueStore::set("googlePlayName", name);
    }
    rememberPlatform();
    GlobalData::playerInfo().set("bindFlag", true);
    CCCommonUtilsForLua::flyHint(getLang("105290"));
    CCSafeNotificationCenter::postNotification(kAccountBound);
    AppLibHelper::triggerEventPromotionForAdwords(eTriggerEventPromotion_CompletedRegistration);
}

void UserBindCmd::rememberPlatform() const {
    if (input_.bindPf.empty()) return;
    const Array bindings = GlobalData::playerInfo().get<Array>("m_platFormBindInfo");
    // The platform's place in the player's list of bindings. If the list has no such place,
    // nothing is stored.
    const int place = CCCommonUtilsForLua::getBindType(input_.bindPf);
    if (place < 0 || static_cast<std::size_t>(place) >= bindings.size()) return;
    const HostRef binding(bindings[place]);
    binding.set("bindPf", input_.bindPf);
    binding.set("bindId", input_.bindId);
    binding.call("setBindName", input_.bindName);
}

// To the other game account, once the player has agreed twice.

void UserBindCmd::askToSwitch(const Dictionary& reply) {
    // Kept in the command, since the keys are needed only after the second question.
    found_ = {.uid = reply.text("gameUid"),
              .ip = reply.text("ip"),
              .port = std::to_string(reply.integer("port")),
              .zone = reply.text("zone"),
              .account = LoginKeys::Account{reply.text("uuid"), reply.text("buildcode")}};
    // The handlers share ownership of the command, so it and `found_` last until the player has
    // answered.
    const auto self = std::static_pointer_cast<UserBindCmd>(ref(this));
    YesNoDialog::show(getLang("105296") + "\n" + accountLines(reply) + getLang("105286") + "\n",
                      [self] { self->changeAccountOkCallback(); },
                      {.gold = "0", .canShowMulti = false, .no = [self] { self->changeAccountCancelCallback(); }});
}

void UserBindCmd::changeAccountOkCallback() {
    constexpr float kPause = 1;
    // The handler is made before `schedule` returns the id, so it holds a shared place from which
    // it reads the id later. It needs it to end the timer at its first call, as the question must
    // come only once.
    const auto timer = std::make_shared<int>();
    *timer = Director::getInstance().scheduler().schedule(
        [self = std::static_pointer_cast<UserBindCmd>(ref(this)), timer, asked = presentPlayer()](float) {
            Director::getInstance().scheduler().unschedule(*timer);
            // If the player from the time of the first answer is gone after the pause, the second
            // question is dropped.
            if (!asked.expired()) self->askAgain();
        },
        kPause);
}

void UserBindCmd::askAgain() {
    const auto self = std::static_pointer_cast<UserBindCmd>(ref(this));
    YesNoDialog::show(getLang("105294"), [self] { self->changeAccountSecondOkCallback(); },
                      {.gold = "0", .canShowMulti = false, .no = [self] { self->changeAccountCancelCallback(); }});
}

void UserBindCmd::changeAccountSecondOkCallback() const {
    // Checked before anything is overwritten: with incomplete keys the device keeps its present
    // account, and the switch ends as a cancel.
    if (!found_.isWhole()) {
        CCCommonUtilsForLua::flyHint(getLang("account_no_address"));
        return changeAccountCancelCallback();
    }
    setBoundFacebook(input_.facebook, KeyValueStore::text("tmpFaceBook_Name"), found_.uid);
    // Written even when empty, so that a switch by Facebook leaves no Google Play id of the
    // account before.
    KeyValueStore::set("googlePlayID", input_.googlePlay);
    storeLoginKeys(found_);
    cancelNotices();
    std::make_shared<UserCleanPostCmd>()->send();
    ChatController::forgetAccount();
    // Comes last, since the restart has to find the new keys already stored.
    GameRestart::ResetGame();
}

// Posts one notice at most: Facebook goes first, then Google Play, then mail. A request with only
// `bindPf` and `bindId` posts none. The stored "custom_uid" is cleared for mail alone.
void UserBindCmd::changeAccountCancelCallback() const {
    if (!input_.facebook.empty()) return CCSafeNotificationCenter::postNotification(kBindCancelled, "fb");
    if (!input_.googlePlay.empty()) return CCSafeNotificationCenter::postNotification(kBindCancelled, "gp");
    if (input_.mail.empty()) return;
    KeyValueStore::set("custom_uid", "");
    CCSafeNotificationCenter::postNotification(kBindCancelled, "cu");
}

// Only the Facebook and Google Play ids go into the new request; a mail or another platform's
// account isn't carried over.
void UserBindCmd::continueAccountOKCallback() const {
    std::make_shared<UserBindCmd>(
        Input{.optType = CancelBinding, .facebook = input_.facebook, .googlePlay = input_.googlePlay})
        ->send();
}
