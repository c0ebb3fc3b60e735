// Follows a wrong password: back to the screen that asked for it, or on to a new password for who forgot his.
#include "CommonLib/Openers.h"
#include "PasswordErrorView_ui.h"
#include "game/UsernameLock/AccountLock.h"
#include "game/UsernameLock/LockDialog.h"

namespace {

constexpr std::string_view kLocked = "UserLockedView", kRemoval = "CancelUsernameLockView";

class PasswordErrorView : public LockDialog {
public:
    /// `seconds` until the next password counts; `backView` is the screen that asked for this one.
    static std::shared_ptr<PasswordErrorView> create(double seconds, const std::string& backView) {
        auto view = std::make_shared<PasswordErrorView>();
        if (!PasswordErrorView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        view->m_backView = backView;
        view->setWait(seconds);
        if (backView == kLocked) accountLock().holdWith(*view);
        return view;
    }

    void onAgainBtnClick() {
        const bool hasWayBack = m_backView == kLocked || m_backView == kRemoval;
        // A lock never goes without the next one.
        if (!hasWayBack || openDialog(m_backView)) closeSelf();
    }
    void onForgetBtnClick() { openDialog("ChangeUsernameLockView"); }

    std::shared_ptr<PasswordErrorView_ui> ui;

private:
    void showWait(const std::string& left) override {
        ui->m_timeLabel->setVisible(!left.empty());
        ui->m_timeLabel->setString(left);
    }

    std::string m_backView;
};

const ScreenRows screens{{"PasswordErrorView", creates<&PasswordErrorView::create>, {90, "CancelUsernameLockView"}}};

}  // namespace
