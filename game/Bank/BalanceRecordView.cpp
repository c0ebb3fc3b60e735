// What the balance account has earned, and what went in and out of it.
#include <memory>
#include <vector>

#include "BalanceRecordCell_ui.h"
#include "BalanceRecordView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/command/BalanceCommand.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonText.h"

namespace {

// A row of either list. Both kinds are read from the same fields; the entry itself doesn't say
// that it is interest, so take() marks that afterwards.
struct BalanceRecord {
    explicit BalanceRecord(const Value& value)
        : isDeposit(value.dictionary().text("type") == "0"),
          num(tonumber(value.dictionary()["num"])),
          balance(tonumber(value.dictionary()["currSum"])),
          time(secondsOf(value.dictionary()["time"])) {}

    bool isDeposit;
    double num;
    double balance;  ///< after it
    double time;     ///< seconds
    /// Interest that came by itself.
    bool isIncome = false;
};

// Holds both row layouts at once. Each refresh sets the visibility of both, so a cell that is used
// again shows nothing of its former record.
class BalanceRecordCell : public TableViewCell {
public:
    void refreshCell(const BalanceRecord& record) {
        const std::string date = CCCommonUtilsForLua::timeStampToYMD(record.time);
        ui->m_incomeCell->setVisible(record.isIncome);
        ui->m_savedrawCell->setVisible(!record.isIncome);
        ui->m_incomeDate->setString(date);
        // Interest of zero or less is shown as a text instead of a number.
        ui->m_incomeNum->setString(record.num > 0 ? CC_CMDITOA(record.num) : getLang("149258"));
        ui->m_savedrawDate->setString(date);
        ui->m_saveDrawAction->setString(getLang(record.isDeposit ? "149217" : "149218"));
        ui->m_savedrawTotal->setString(CC_CMDITOA(record.balance));
        // The sign comes from the direction, not from the number: 500 is shown as +500 for a
        // deposit and as -500 for a withdrawal.
        ui->m_savedrawNum->setString((record.isDeposit ? "+" : "-") + CC_CMDITOA(record.num));
    }

    std::shared_ptr<BalanceRecordCell_ui> ui;
};

class BalanceRecordView : public PanelPopup {
public:
    static std::shared_ptr<BalanceRecordView> create() {
        auto view = std::make_shared<BalanceRecordView>();
        if (!BalanceRecordView_ui::create(*view, ViewType::Trade)) return nullptr;
        view->ui->m_labelTitle->setString(getLang("149208"));
        view->ui->m_labelNotice->setVisible(false);
        view->watchOutside(view->ui->m_clickArea);
        // Sets buttons and table before there is an answer. As isTold_ is still false, the notice
        // for an empty list stays hidden.
        view->switchPage(Page::Incomes);
        return view;
    }

    void onEnter() override {
        const auto request = std::make_shared<BalanceHistoryCmd>([this](const Dictionary& reply) { take(reply); });
        // The callback holds a bare pointer to this view, so the request is tied to the view's
        // life.
        request->tieTo(this);
        request->send();
    }

    void onIncomeClick() { switchPage(Page::Incomes); }
    void onSaveDrawClick() { switchPage(Page::Charges); }
    Size cellSizeForTable(TableView*, int) const {
        constexpr Size kIncome{530, 42}, kCharge{530, 65};
        // Rows of interest are lower than those of deposits and withdrawals. The height depends on
        // page_, so page_ has to be right before the table asks for it.
        return page_ == Page::Incomes ? kIncome : kCharge;
    }

    std::shared_ptr<BalanceRecordView_ui> ui;

private:
    enum class Page { Incomes = 1, Charges };

    void take(const Dictionary& reply) {
        // Must be set before switchPage(), which from now on may say that a list is empty.
        isTold_ = true;
        incomes_.clear();
        charges_.clear();
        for (const Value& entry : reply.array("incomes")) incomes_.emplace_back(entry).isIncome = true;
        for (const Value& entry : reply.array("charges")) charges_.emplace_back(entry);
        // Shows the interest again even if the player has changed to the other page while waiting.
        switchPage(Page::Incomes);
    }
    // Brings the page, the buttons, the notice and the table into line. page_ is set first because
    // cellSizeForTable() reads it, and the button of the page on show is disabled.
    void switchPage(Page page) {
        page_ = page;
        const auto& records = page == Page::Incomes ? incomes_ : charges_;
        ui->m_btnIncome->setEnabled(page != Page::Incomes);
        ui->m_btnSaveDraw->setEnabled(page != Page::Charges);
        ui->m_labelNotice->setVisible(isTold_ && records.empty());
        ui->setTableViewDataSource<BalanceRecordCell>(ui->m_listNode, records);
    }

    Page page_ = Page::Incomes;
    bool isTold_ = false;
    std::vector<BalanceRecord> incomes_, charges_;
};

const ScreenRows screens{{"BalanceRecordView", creates<&BalanceRecordView::create>}};

}  // namespace
