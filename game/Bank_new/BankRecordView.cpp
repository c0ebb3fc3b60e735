// What the player has laid into the gold bank and taken out. Any touch closes it, but a drag scrolls the
// list.
#include <memory>

#include "BankRecordCell_ui.h"
#include "BankRecordView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "game/Bank_new/BankController.h"
#include "game/Bank_new/BankNotifications.h"
#include "game/Bank_new/BankProductsCmd.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDates.h"
#include "host/PopupBaseView.h"

namespace {

class BankRecordCell : public TableViewCell {
public:
    static std::shared_ptr<BankRecordCell> create() {
        auto cell = std::make_shared<BankRecordCell>();
        return BankRecordCell_ui::create(*cell) ? cell : nullptr;
    }

    void refreshCell(const BankOperationInfo& record) {
        ui->m_nameLabel->setString("(" + record.product.name() + ")");
        ui->m_savedrawNum->setString(CC_CMDITOA(record.num));
        ui->m_savedrawDate->setString(CCCommonUtilsForLua::timeStampToDHM(record.time));
        ui->m_saveDrawAction->setString(getLang(record.isDeposit ? "149217" : "149218"));
    }

    std::shared_ptr<BankRecordCell_ui> ui;
};

class BankRecordView : public PopupBaseView {
public:
    static std::shared_ptr<BankRecordView> create() {
        auto view = std::make_shared<BankRecordView>();
        if (!BankRecordView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        // The list scrolls, and a tap on it still reaches the screen.
        view->ui->m_listNode->setSwallowsTouches(false);
        return view;
    }

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, MSG_BANG_BUY_HISTORY, [this] {
            ui->updateTableViewDataSource<BankRecordCell>(ui->m_listNode,
                                                          BankController::getInstance().getRecordList());
        });
        std::make_shared<BankBuyHistory>()->send();
    }
    bool onTouchBegan(float, float) override { return true; }
    bool isTap(const Touch& touch) const override {
        return !touch.dragged || !isTouchInside(ui->m_listNode, touch.start.x, touch.start.y);
    }
    void onTap(float, float) override { closeSelf(); }

    std::shared_ptr<BankRecordView_ui> ui;
};

const ScreenRows screens{{"BankRecordView", creates<&BankRecordView::create>}};

}  // namespace
