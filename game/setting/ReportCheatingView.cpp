// Reports a player to those who run the game: who it is, and what he has done.
#include <array>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Screens.h"
#include "ReportCheatingCell_ui.h"
#include "ReportCheatingView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"

namespace {

/// Text ids. The server knows a reason by its place, counted from 1.
constexpr std::array kReasons = {"173008", "173009", "173006", "173007"};

/// With the server's answer.
constexpr Notification kReportAnswered{"msg_ReportCheatingCmd_back"};
/// With the number of the reason.
constexpr Notification kReasonTouched{"msg_ReportCheatingCell_touched"};

// One line of the list. The text is an id, not yet translated, and points to a literal in
// kReasons, so the row can be copied freely.
struct ReasonRow {
    const char* text;
    bool isChosen;
};

}  // namespace

class ReportCheatingCell : public TableViewCell {
public:
    // Sets the mark both ways, so that a cell which showed the chosen reason before loses it when
    // it gets another row.
    void refreshCell(const ReasonRow& row) {
        ui->m_infoLabel->setString(getLang(row.text));
        ui->m_spr->setVisible(row.isChosen);
    }

    std::shared_ptr<ReportCheatingCell_ui> ui;
};

// A touch on a reason travels as a notification to choose(), which stores its number and rebuilds
// the list. OK sends that number with the name and uid, and the command hands the reply back to
// onAnswer().
class ReportCheatingView : public PanelPopup {
public:
    static std::shared_ptr<ReportCheatingView> create(const std::string& name, const std::string& uid);

    void onEnter() override {
        CCSafeNotificationCenter::observe(this, kReasonTouched,
                                          [this](const Value& reason) { choose(reason.integer()); });
    }
    void onOkClick();
    void tableCellTouched(TableView*, TableViewCell* cell) {
        // Rows count from 0 and reasons from 1: a touch on the third row posts 3.
        CCSafeNotificationCenter::postNotification(kReasonTouched, cell->getIdx() + 1);
    }
    void onAnswer(const Dictionary& answer);

    std::shared_ptr<ReportCheatingView_ui> ui;

private:
    void choose(int reason);
    void showError(const std::string& textId) { ui->m_errorLabel->setString(getLang(textId)); }

    std::string uid_;
    // Counted from 1, as the server wants it. It starts on the first reason, so a report has one
    // even if the player touches none.
    int curIdx_ = 1;
};

namespace {

const ScreenRows screens{{"ReportCheatingView", creates<&ReportCheatingView::create>, {"Maren", "700100038"}}};

/// The answer goes to the dialog that has sent the report, also a refusal.
class ReportCheatingCmd : public LuaCommandBase {
public:
    // Holds the dialog only weakly, since the player may close it before the answer comes.
    ReportCheatingCmd(ReportCheatingView& view, const std::string& uid, const std::string& name, int type)
        : LuaCommandBase("user.report.target"), view_(ref(&view)) {
        putParam("targetUid", uid);
        putParam("name", name);
        putParam("type", type);
    }

private:
    void onReply(const Dictionary& answer) override { tell(answer); }
    void errorCallBack(const Dictionary& refusal) override { tell(refusal); }
    // Observers hear of every answer that gets here, even once the dialog is gone; only the call
    // to onAnswer() needs it to be alive.
    void tell(const Dictionary& answer) const {
        CCSafeNotificationCenter::postNotification(kReportAnswered, answer);
        if (const auto view = view_.lock()) view->onAnswer(answer);
    }

    std::weak_ptr<ReportCheatingView> view_;
};

}  // namespace

// The uid is kept apart from the name field: changing the text there changes the name that is
// sent, not the targetUid. Name and uid are both strings, so the compiler would not notice if a
// caller swapped them.
std::shared_ptr<ReportCheatingView> ReportCheatingView::create(const std::string& name, const std::string& uid) {
    auto view = std::make_shared<ReportCheatingView>();
    if (!ReportCheatingView_ui::create(*view)) return nullptr;
    view->uid_ = uid;
    view->ui->m_nameEdit->setText(name);
    // Nothing has filled the list so far; this does, with the first reason marked.
    view->choose(view->curIdx_);
    view->watchOutside(view->ui->m_touchNode);
    return view;
}

void ReportCheatingView::choose(int reason) {
    curIdx_ = reason;
    std::vector<ReasonRow> reasons;
    // The size is read before the row is added, so it is the row's place from 0. For reason 3, the
    // third text sees a size of 2, and 2 + 1 == 3 marks it.
    for (const char* text : kReasons) reasons.push_back({text, static_cast<int>(reasons.size()) + 1 == reason});
    ui->updateTableViewDataSource<ReportCheatingCell>(ui->m_listNode, std::move(reasons));
}

// Unlocks the button first, whatever the answer, so that after a refusal the player can try again.
// The errorCode is itself a text id and is shown in the dialog, which then stays open.
void ReportCheatingView::onAnswer(const Dictionary& answer) {
    ui->m_okBtn->setEnabled(true);
    if (answer.has("errorCode")) return showError(answer.text("errorCode"));
    CCCommonUtilsForLua::flyHint(getLang("173010"));
    closeSelf();
}

void ReportCheatingView::onOkClick() {
    const std::string name = ui->m_nameEdit->getText();
    // Without a name nothing is sent, and the button stays as it was.
    if (name.empty()) return showError("173001");
    // Locked until onAnswer(), so that a second press can't send the report twice. It has to come
    // before send(): an answer that came at once would unlock the button, and locking it
    // afterwards would leave it so.
    ui->m_okBtn->setEnabled(false);
    std::make_shared<ReportCheatingCmd>(*this, uid_, name, curIdx_)->send();
}
