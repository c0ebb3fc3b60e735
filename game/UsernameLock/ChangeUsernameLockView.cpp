// A new password for who forgot that of his account's lock.
#include "ChangeUsernameLockView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/UsernameLock/AccountLock.h"
#include "game/UsernameLock/LockDialog.h"
#include "game/UsernameLock/NewLockPassword.h"
#include "host/CommonHints.h"

namespace {

// Sets a new password with a code from the server. The wait here lies between two codes, so it
// blocks the send button and not the one that submits.
class ChangeUsernameLockView : public LockDialog {
public:
    static std::shared_ptr<ChangeUsernameLockView> create() {
        auto view = std::make_shared<ChangeUsernameLockView>();
        if (!ChangeUsernameLockView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        view->askForWait("accountLock.getSetPasswordView");
        return view;
    }

    void onUseClick() {
        // The two passwords are compared before anything is sent; the callback runs only after the
        // server reports success.
        sendNewLockPassword("accountLock.modifyPassword",
                            {{"password1", ui->m_passwordBox1->getText()},
                             {"password2", ui->m_passwordBox2->getText()},
                             {"verifCode", ui->m_codeBox->getText()}},
                            [life = weak_from_this()] {
                                // The hint appears in either case. If the player has left this
                                // dialog and no lock screen exists, the popups he has open
                                // meanwhile are spared.
                                CCCommonUtilsForLua::flyHint(getLang("301023"));
                                // The player who has just set the new password needn't enter it to play on.
                                if (accountLock().isClosed() || !life.expired()) accountLock().open();
                            });
    }
    // If the reply carries a new end, the countdown on the send button starts over.
    void onSendClick() { askForWait("accountLock.sendVerifCode4Modify"); }

    std::shared_ptr<ChangeUsernameLockView_ui> ui;

private:
    void showWait(const std::string& left) override { showOn(ui->m_sendBtn, left, "301010"); }
};

const ScreenRows screens{{"ChangeUsernameLockView", creates<&ChangeUsernameLockView::create>}};

}  // namespace
