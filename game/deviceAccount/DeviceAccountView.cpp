// The accounts that the server ties to this device: a tap turns to one, and codes carry them to other devices.
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "DeviceAccountCell_ui.h"
#include "DeviceAccountView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/command/DeviceAccountCommands.h"
#include "game/deviceAccount/DeviceAccountCodes.h"
#include "game/utility/AccountLines.h"
#include "game/utility/HeadPicture.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

// One account in the list. A tap on the row asks to switch to it; the buttons make a code for it
// or hide it. The cell keeps a copy of its row, which the handlers read when they run.
class DeviceAccountCell : public TableViewCell {
public:
    struct Row {
        Dictionary account;
        /// The list has changed.
        std::function<void()> changed;
    };

    static std::shared_ptr<DeviceAccountCell> create() {
        constexpr float kHead = 88;
        auto cell = std::make_shared<DeviceAccountCell>();
        if (!DeviceAccountCell_ui::create(*cell)) return nullptr;
        // Heads are added here and not in refreshCell, so a reused cell doesn't collect one more
        // with each refresh. No picture name is given, and a row's data doesn't change the head.
        addHead(cell->ui->m_iconNode, "", kHead);
        return cell;
    }

    void refreshCell(const Row& row) {
        const Dictionary& account = row.account;
        row_ = row;
        ui->m_nameLabel->setString(account.text("gameUserName") + " (" + getLang("110023", account.text("serverId")) +
                                   ")");
        ui->m_levelLabel->setString(getLang("102272", account.text("gameUserLevel")));
    }

    // A touch that begins outside the ground is refused, so it can't become a tap on this row.
    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_ground, x, y); }
    bool isTap(const Touch& touch) const override { return touch.isWithin(20); }
    void onTap(float x, float y) override {
        // The account being played is left alone, as switching to it would restart the game for
        // nothing. The point is tested against the ground once more before asking.
        if (!isInUse() && isTouchInside(ui->m_ground, x, y)) askToSwitch(row_.account);
    }
    void onExportClick() const {
        openDialog("DeviceAccountExportView", {row_.account.text("gameUid")},
                   {.useAnimation = false, .needLayout = false});
    }
    void onHideClick() const {
        // The account's id and the callback are copied into the question, since the cell may show
        // another row when it is answered. The callback goes on to the command and doesn't run on
        // the confirmation itself, so the row stays until the command calls it.
        YesNoDialog::show(getLang("149504"), [account = row_.account.text("gameUid"), changed = row_.changed] {
            std::make_shared<DeviceAccountHideCmd>(account, changed)->send();
        }).showCancelButton();
    }

    std::shared_ptr<DeviceAccountCell_ui> ui;

private:
    bool isInUse() const { return row_.account.text("gameUid") == GlobalData::playerInfo().uid(); }

    /// Twice. The questions keep their account: the row may show another one by then.
    static void askToSwitch(const Dictionary& account) {
        // Runs after the second yes, so the log counts confirmed switches and not first taps.
        const auto change = [account] {
            postEventLog("deviceaccount_confirm");
            DeviceAccountManager::switchDeviceAccount(account);
        };
        const YesNoDialog::Options alone{.gold = "0", .canShowMulti = false};
        // Holds copies of the change and the options, because this function has returned long
        // before the first question is answered.
        const auto askAgain = [change, alone] {
            YesNoDialog::show(getLang("105294"), change, alone).showCancelButton();
        };
        YesNoDialog::show(getLang("105296") + "\n" + accountLines(account) + getLang("105286") + "\n", askAgain, alone)
            .showCancelButton();
    }

    Row row_;
};

// Shows the list that DeviceAccountManager holds and redraws it when a command reports back. The
// rows, the import dialog and the first request all share the callback from refreshes().
class DeviceAccountView : public PopupBaseView {
public:
    static std::shared_ptr<DeviceAccountView> create() {
        auto view = std::make_shared<DeviceAccountView>();
        if (!DeviceAccountView_ui::create(*view)) return nullptr;
        CCCommonUtilsForLua::makeBatchBG(view->ui->m_bgNode);
        view->setTitleName(getLang("149500"));
        postEventLog("deviceaccount");
        // Sent once per opening. The list is drawn from the manager when the reply calls
        // refresh().
        std::make_shared<DeviceAccountInfoCmd>(view->refreshes())->send();
        return view;
    }

    void onEnter() override {
        UIComponent::showPopupView(HudMode::Plain);
        // Entering shows what the manager already has, perhaps from an earlier opening, and
        // doesn't wait for the reply.
        refresh();
    }
    void onImportClick() const { openDeviceAccountImport(refreshes()); }
    void onTipBtnClick() const { FaqHelper::showSingleFAQ("45261"); }

    std::shared_ptr<DeviceAccountView_ui> ui;

private:
    std::function<void()> refreshes() const {
        // Tied to the view because replies can come after it has closed; the lambda itself holds
        // just a bare pointer.
        return tied(this, [this] { refresh(); });
    }
    void refresh() const {
        // The rows are built anew each time and own copies of their accounts, so a later reply
        // that clears the manager's list doesn't touch what the cells hold.
        std::vector<DeviceAccountCell::Row> rows;
        for (const Dictionary& account : DeviceAccountManager::getInstance().getDeviceAccountnfo())
            rows.push_back({account, refreshes()});
        ui->updateTableViewDataSource<DeviceAccountCell>(ui->m_listNode, std::move(rows));
    }
};

namespace {

const ScreenRows screens{{"DeviceAccountView", creates<&DeviceAccountView::create>, {}, Shown::Full}};

}  // namespace
