// Stands before everything else while the account is locked: its password opens it.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "UserLockedView_ui.h"
#include "engine/Control.h"
#include "game/command/UsernameLockCmd.h"
#include "host/CommonHints.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

namespace {

class UserLockedView : public PopupBaseView {
public:
    static NodePtr create() {
        auto view = std::make_shared<UserLockedView>();
        return UserLockedView_ui::create(*view) ? view : nullptr;
    }

    void onUnlockClick() {
        const auto request = UsernameLockCmd::create(
            "accountLock.unlock", {{"password", ui->m_passwordBox->getText()}}, [](const Dictionary& reply) {
                if (reply.integer("passwordError", 1) == 0) PopupViewController::removeAllPopupView();
                else CCCommonUtilsForLua::flyHint("", "", getLang("account_wrong_password"));
            });
        request->tieTo(this);
        request->send();
    }

    std::shared_ptr<UserLockedView_ui> ui;
};

const ScreenRow screens[] = {{"UserLockedView", creates<&UserLockedView::create>}};
const ScreenRows screenRows(screens);

}  // namespace
