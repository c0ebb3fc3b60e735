// What a locked account shows at the start of play: its password opens it. Meanwhile the city can be protected.
#include "CommonLib/AskToPay.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "UserLockedView_ui.h"
#include "game/UsernameLock/AccountLock.h"
#include "game/UsernameLock/LockDialog.h"
#include "game/command/UsernameLockCmd.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

constexpr int kProtection = 200410;

class UserLockedView : public LockDialog {
public:
    // Returns null when the layout can't be built, and then the lock is not held. The view has to
    // be complete before accountLock().holdWith() and the request for the remaining wait.
    static std::shared_ptr<UserLockedView> create() {
        auto view = std::make_shared<UserLockedView>();
        if (!UserLockedView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        accountLock().holdWith(*view);
        view->askForWait("accountLock.getUnlockView");
        return view;
    }

    void onOkBtnClick() {
        const std::string password = ui->m_passwordBox->getText();
        const auto request = std::make_shared<UsernameLockCmd>(
            "accountLock.unlock", Dictionary{{"password", password}},
            [life = weak_from_this()](const Dictionary& reply) { onAnswer(life, reply); });
        request->tieTo(accountLock().owner());
        request->send({.about = attemptWith(password)});
    }

    // A player who owns the item is asked to use one; otherwise he is offered to buy it.
    void onProtectBtnClick() {
        const ToolInfo item = ToolController::getToolInfoByIdForLua(kProtection);
        const std::string name = item.getName();
        if (item.getCNT() > 0) {
            YesNoDialog::show(getLang("104955", name), [] { ToolController::useTool(kProtection, 1, false); });
            return;
        }
        // The price is a function, not a number, so text and payment read the tool's current price
        // whenever they ask for it, while the name is copied once at the tap.
        const auto price = [] { return ToolController::getToolInfoByIdForLua(kProtection).price(); };
        askToPay(this,
                 {.text = [name, price] { return getLang("9440020", numberText(price()) + getLang("151412"), name); },
                  .price = price,
                  .pay = [](int) { ToolController::buyProtection(kProtection); }});
    }

    std::shared_ptr<UserLockedView_ui> ui;

private:
    void showWait(const std::string& left) override { showOn(ui->m_okBtn, left, "114049"); }

    /// The right password opens the lock whatever screen stands by now, a wrong one concerns the one that asked.
    static void onAnswer(const std::weak_ptr<Object>& asked, const Dictionary& reply) {
        // "0" opens the lock, even when the asking screen is gone. "1" with an expireTime leads to
        // the error dialog, but only while that screen is still running. Any other answer changes
        // nothing.
        const std::string error = reply.text("passwordError");
        if (error == "0") return accountLock().open();
        const auto screen = std::static_pointer_cast<UserLockedView>(asked.lock());
        if (error != "1" || !reply.has("expireTime") || !screen || !screen->isRunning()) return;
        // This screen closes only after the error dialog has opened, so a dialog that fails to
        // open leaves the player with the password box.
        if (openDialog("PasswordErrorView", {secondsUntilEnd(reply), "UserLockedView"})) screen->closeSelf();
    }
};

const ScreenRows screens{{"UserLockedView", creates<&UserLockedView::create>}};

}  // namespace
