// What the player has laid into the gold bank and taken out.
#include <memory>

#include "BankRecordCell_ui.h"
#include "BankRecordView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/FollowsDrags.h"
#include "game/Bank_new/BankController.h"
#include "game/Bank_new/BankNotifications.h"
#include "game/Bank_new/BankProductsCmd.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDates.h"
#include "host/PopupBaseView.h"

namespace {

// Fills a row from a record of bank(). Name and action are looked up as texts on each refresh, the
// name by the product's type.
class BankRecordCell : public TableViewCell {
public:
    void refreshCell(const BankOperationInfo& record) {
        ui->m_nameLabel->setString("(" + record.product.name() + ")");
        ui->m_savedrawNum->setString(CC_CMDITOA(record.num));
        ui->m_savedrawDate->setString(CCCommonUtilsForLua::timeStampToDHM(record.time));
        ui->m_saveDrawAction->setString(getLang(record.isDeposit ? "149217" : "149218"));
    }

    std::shared_ptr<BankRecordCell_ui> ui;
};

class BankRecordView : public PopupBaseView, public FollowsDrags {
public:
    static std::shared_ptr<BankRecordView> create() {
        auto view = std::make_shared<BankRecordView>();
        if (!BankRecordView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        // Lets the view see touches that land on its children, so a finger lifted from the list
        // closes it as well.
        view->setFollowsChildTouches(true);
        return view;
    }

    void onEnter() override {
        // Watches before the request goes out, so the answer can't be missed. A refusal arrives
        // here too, because BankBuyHistory handles it like a reply; the screen can then be closed
        // over an empty list.
        CCSafeNotificationCenter::observe(this, MSG_BANG_BUY_HISTORY, [this] {
            hasRecords_ = true;
            ui->updateTableViewDataSource<BankRecordCell>(ui->m_listNode, bank().getRecordList());
        });
        std::make_shared<BankBuyHistory>()->send();
    }
    /// Any finger that is lifted closes it, also one that has scrolled.
    bool onTouchBegan(float, float) override { return hasRecords_; }
    void onTouchEnded(float, float) override { closeSelf(); }

    std::shared_ptr<BankRecordView_ui> ui;

private:
    // False until an answer has come. Until then onTouchBegan() turns touches down, so a tap
    // doesn't close the screen while it is still waiting.
    bool hasRecords_ = false;
};

const ScreenRows screens{{"BankRecordView", creates<&BankRecordView::create>}};

}  // namespace
