/*
 * Two dialogs on the same layout: one shows a code for an account, the other takes a typed code.
 * The export dialog asks the server as soon as it is created and fills in its texts when the
 * answer comes, by way of the code that DeviceAccountManager keeps. The import dialog sends the
 * typed code, closes at once and leaves the rest to a callback. openDeviceAccountImport is the way
 * in for other screens.
 */
#include "game/deviceAccount/DeviceAccountCodes.h"

#include <memory>
#include <string>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "DeviceAccountSwitch_ui.h"
#include "engine/Label.h"
#include "game/command/DeviceAccountCommands.h"
#include "game/utility/CountDown.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonHints.h"
#include "host/PopupViewController.h"

class DeviceAccountExportView : public PanelPopup {
public:
    static std::shared_ptr<DeviceAccountExportView> create(const std::string& account);

    void onOkClick() { closeSelf(); }

    std::shared_ptr<DeviceAccountSwitch_ui> ui;

private:
    void showCode();
};

class DeviceAccountImportView : public PanelPopup {
public:
    /// `done` runs when an account has come, also after the screen has closed.
    static std::shared_ptr<DeviceAccountImportView> create(std::function<void()> done);
    void onOkClick();

    std::shared_ptr<DeviceAccountSwitch_ui> ui;

private:
    std::function<void()> done_;
};

namespace {

const ScreenRows screens{
    {"DeviceAccountExportView",
     creates<&DeviceAccountExportView::create>,
     {"700000002"},
     Shown::Dialog,
     "next player: each code is another one"},
    {"DeviceAccountImportView", creates<&DeviceAccountImportView::create>},
};

}  // namespace

std::shared_ptr<DeviceAccountExportView> DeviceAccountExportView::create(const std::string& account) {
    auto view = std::make_shared<DeviceAccountExportView>();
    if (!DeviceAccountSwitch_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_ground, Closes::ReleasedOutside, 20);
    // The layout serves both dialogs; here there is nothing to type, so the edit box is hidden.
    view->ui->m_editBox->setVisible(false);
    view->ui->m_nameLabel->setString(getLang("149501"));
    view->ui->m_okBtn->setTitle(getLang("114049"));
    // The callback has a bare pointer to the view, so it is tied to the view: the player may close
    // the dialog before the answer arrives.
    std::make_shared<DeviceAccountExportCmd>(account, tied(view.get(), [raw = view.get()] { raw->showCode(); }))
        ->send();
    return view;
}

void DeviceAccountExportView::showCode() {
    // The code comes from the manager and not with the callback, so initCodeInfo() must have
    // stored the reply before this runs.
    const DeviceAccountManager::Code& code = DeviceAccountManager::getInstance().getCodeInfo();
    ui->m_msgLabel->setString(getLang("149506"));
    ui->m_codeLabel->setString(code.code);
    // The dialog closes itself when the code runs out, so it doesn't go on offering one that has
    // expired.
    countDown(ui->m_timeLabel, serverTime(code.expireTime), "149507", [this] { closeSelf(); });
}

std::shared_ptr<DeviceAccountImportView> DeviceAccountImportView::create(std::function<void()> done) {
    auto view = std::make_shared<DeviceAccountImportView>();
    if (!DeviceAccountSwitch_ui::create(*view)) return nullptr;
    // Stored after the layout has loaded; if that fails, the view and the callback are both gone
    // and done won't run.
    view->done_ = std::move(done);
    view->watchOutside(view->ui->m_ground, Closes::ReleasedOutside, 20);
    view->ui->m_nameLabel->setString(getLang("149502"));
    view->ui->m_msgLabel->setString(getLang("149508"));
    view->ui->m_okBtn->setTitle(getLang("114049"));
    return view;
}

void DeviceAccountImportView::onOkClick() {
    const std::string code = ui->m_editBox->getText();
    // An empty box brings a hint and leaves the dialog open, with no command sent.
    if (code.empty()) return CCCommonUtilsForLua::flyHint(getLang("149511"));
    // The command gets its own copy of done_, because the dialog closes on the next line without
    // waiting for the answer. A callback that touches a screen must therefore guard itself, as the
    // one from DeviceAccountView does with tied().
    std::make_shared<DeviceAccountImportCmd>(code, done_)->send();
    closeSelf();
}

void openDeviceAccountImport(std::function<void()> done) {
    constexpr bool kAnimated = false, kLaidOut = false;
    PopupViewController::addPopupView(DeviceAccountImportView::create(std::move(done)), kAnimated, kLaidOut);
}
