// The game accounts of this device, as the host lists them: a button turns to one.
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "DeviceAccount_v2_Cell_ui.h"
#include "DeviceAccount_v2_View_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonAccounts.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"

// One account with a button that turns to it. The captions are set once in create(), while
// refreshCell changes what depends on the account.
class DeviceAccount_v2_Cell : public TableViewCell {
public:
    static std::shared_ptr<DeviceAccount_v2_Cell> create() {
        auto cell = std::make_shared<DeviceAccount_v2_Cell>();
        if (!DeviceAccount_v2_Cell_ui::create(*cell)) return nullptr;
        cell->ui->m_levelTag->setString(getLang("108634") + ":");
        cell->ui->m_serverTag->setString(getLang("105300") + ":");
        return cell;
    }
    void refreshCell(const Dictionary& account) {
        // Kept as a copy, because the click comes later and hands the whole record to the host.
        account_ = account;
        ui->m_nameLabel->setString(account.text("gameUserName"));
        ui->m_levelLabel->setString(account.text("gameUserLevel"));
        ui->m_serverLabel->setString(account.text("zone"));
        // The account being played can't be chosen. Setting the state both ways also brings the
        // button back on a reused cell that was disabled by a click.
        ui->m_changeBtn->setEnabled(account.text("gameUid") != GlobalData::playerInfo().uid());
    }
    void onChangeBtnClick() const {
        // Disabled before the host is called, so a second click can't ask for the same change
        // again. It stays so until the cell is refreshed.
        ui->m_changeBtn->setEnabled(false);
        CCCommonUtilsForLua::changeDeviceUser(luaToDict(account_).dictionary());
    }

    std::shared_ptr<DeviceAccount_v2_Cell_ui> ui;

private:
    Dictionary account_;
};

// Asks the host for the accounts and fills the table when they come as a notification. Until then
// the table is left as the layout made it, and DeviceAccountManager has no part in this.
class DeviceAccount_v2_View : public PopupBaseView {
public:
    static std::shared_ptr<DeviceAccount_v2_View> create() {
        auto view = std::make_shared<DeviceAccount_v2_View>();
        if (!DeviceAccount_v2_View_ui::create(*view)) return nullptr;
        view->setTitleName(getLang("149500"));
        return view;
    }

    void onEnter() override {
        // Observing comes before the request; an answer sent straight away would otherwise be
        // missed.
        CCSafeNotificationCenter::observe(this, MSG_DEVICE_USERLIST, [this](const Value& list) { getDataBack(list); });
        // Asked on each entry, so coming back to the screen fetches the list again.
        CCCommonUtilsForLua::requestDeviceAccount();
    }

    std::shared_ptr<DeviceAccount_v2_View_ui> ui;

private:
    void getDataBack(const Value& list) {
        // A message that carries no array is dropped and the table keeps its rows. An empty array
        // does go through and clears them.
        if (!list.isArray()) return;
        std::vector<Dictionary> accounts;
        for (const Dictionary& account : list.array().records()) accounts.push_back(account);
        ui->updateTableViewDataSource<DeviceAccount_v2_Cell>(ui->m_pTableView1, std::move(accounts));
    }
};

namespace {

const ScreenRows screens{
    {"DeviceAccount_v2_View", creates<&DeviceAccount_v2_View::create>, {}, Shown::Full},
};

}  // namespace
