// Takes the lock off the account, for who knows its password.
#include "CancelUsernameLockView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/UsernameLock/LockDialog.h"
#include "game/command/UsernameLockCmd.h"
#include "host/CommonHints.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"

namespace {

// Sends the password that takes the lock off. While a wait runs, the OK button is disabled and
// shows the time left in place of its title.
class CancelUsernameLockView : public LockDialog {
public:
    static std::shared_ptr<CancelUsernameLockView> create() {
        auto view = std::make_shared<CancelUsernameLockView>();
        if (!CancelUsernameLockView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        view->askForWait("accountLock.getCloseLockView");
        return view;
    }

    void onOkBtnClick() {
        const std::string password = ui->m_passwordBox->getText();
        // The dialog may be gone when the answer comes, so it is held weakly. The player's flag is
        // cleared even then, but popups are closed only if the dialog still stands.
        const auto answered = [life = weak_from_this()](const Dictionary& reply) {
            const auto view = std::static_pointer_cast<CancelUsernameLockView>(life.lock());
            const std::string error = reply.text("passwordError");
            if (error == "0") GlobalData::playerInfo().set("usernameLockOn", 0);
            if (error == "0" && view) PopupViewController::removeAllPopupView();
            // A wrong password is handled only if the reply also says when the wait ends, as the
            // next screen needs that time.
            if (error == "1" && view && reply.has("expireTime")) view->refuse(reply);
        };
        std::make_shared<UsernameLockCmd>("accountLock.closeLock", Dictionary{{"password", password}}, answered)
            ->send({.about = attemptWith(password)});
    }

    std::shared_ptr<CancelUsernameLockView_ui> ui;

private:
    void showWait(const std::string& left) override { showOn(ui->m_okBtn, left, "114049"); }

    void refuse(const Dictionary& reply) {
        // The name goes along so that the error screen can lead back here. It gets the seconds
        // still left, not the moment of the end, because its setWait adds the clock again.
        openDialog("PasswordErrorView", {secondsUntilEnd(reply), "CancelUsernameLockView"});
        closeSelf();
        CCCommonUtilsForLua::flyHint(getLang("301022"));
    }
};

const ScreenRows screens{{"CancelUsernameLockView", creates<&CancelUsernameLockView::create>}};

}  // namespace
