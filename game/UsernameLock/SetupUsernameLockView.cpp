// Locks the account: a password, and the mailbox that a new one can be set from.
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "SetupUsernameLockView_ui.h"
#include "game/UsernameLock/LockDialog.h"
#include "game/UsernameLock/NewLockPassword.h"
#include "host/CommonHints.h"
#include "host/FaqHelper.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"

namespace {

// Collects a password, a mailbox and the code sent to it, and turns the lock on. Two buttons
// follow separate rules: the wait governs sending a code, the player's consent governs submitting.
class SetupUsernameLockView : public LockDialog {
public:
    /// `seconds` until a code can be sent.
    static std::shared_ptr<SetupUsernameLockView> create(double seconds) {
        auto view = std::make_shared<SetupUsernameLockView>();
        if (!SetupUsernameLockView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        // Fills the time until the server answers the question below; an end in that reply
        // replaces this one.
        view->setWait(seconds);
        view->askForWait("accountLock.getSetPasswordView");
        return view;
    }

    void onUseClick() {
        sendNewLockPassword("accountLock.setPassword",
                            {{"password1", ui->m_passwordBox1->getText()},
                             {"password2", ui->m_passwordBox2->getText()},
                             {"emailAddr", ui->m_emailBox->getText()},
                             {"verifCode", ui->m_codeBox->getText()}},
                            [life = weak_from_this()] {
                                // The lock is on whether or not the dialog still stands, so the
                                // flag is set first and without a condition. Popups are closed
                                // only if the dialog is still there, so as not to shut what the
                                // player has opened since.
                                GlobalData::playerInfo().set("usernameLockOn", 1);
                                if (!life.expired()) PopupViewController::removeAllPopupView();
                                CCCommonUtilsForLua::flyHint(getLang("101464"));
                            });
    }
    // The mailbox goes along as typed at this moment; onUseClick reads the box again when the
    // password is submitted.
    void onSendClick() { askForWait("accountLock.sendVerifCode", {{"emailAddr", ui->m_emailBox->getText()}}); }

    bool onTouchBegan(float x, float y) override {
        // The label is tested first, so where the two areas overlap a touch opens the help and
        // leaves the consent as it is.
        if (isTouchInside(ui->m_textLabel6, x, y)) FaqHelper::showSingleFAQ("45276");
        else if (isTouchInside(ui->m_touchNode, x, y)) agree(!ui->m_onSpr->isVisible());
        return true;
    }

    std::shared_ptr<SetupUsernameLockView_ui> ui;

private:
    // The tick's visibility is itself the record of the consent, and the next touch reads it back.
    // Change both together, or the button no longer matches the tick.
    void agree(bool agrees) {
        ui->m_onSpr->setVisible(agrees);
        ui->m_useBtn->setEnabled(agrees);
    }
    void showWait(const std::string& left) override { showOn(ui->m_sendBtn, left, "301010"); }
};

const ScreenRows screens{{"SetupUsernameLockView", creates<&SetupUsernameLockView::create>}};

}  // namespace
