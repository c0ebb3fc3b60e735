// Reports of the fights on the dragons' battlefield that the player has watched: all of them, or those of one place.
#include <algorithm>
#include <cstdint>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "DragonOBReportView_ui.h"
#include "OBReportCell_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "host/CommonDates.h"
#include "host/MailController.h"
#include "host/PopupBaseView.h"

namespace {

// Fetches the reports once, keeps those that fit the place the view was opened with, and lists
// them with the latest first. create() stores the place and sends the request, and showReports()
// filters, reverses and hands the result to the table. A tap goes the other way: the cell's index
// picks the entry in reports_, whose id is sent in a command, and the reply is opened through the
// mail controller. That lookup holds only while reports_ and the table have the same order.
constexpr int kCastle = 1;

struct Place {
    int pointType;
    const char* name;
};
constexpr Place kPlaces[] = {{24, "140082"}, {26, "140083"}, {28, "140084"}, {30, "140086"}, {31, "140087"},
                             {32, "140085"}, {33, "140090"}, {34, "140089"}, {36, "140088"}};

// A castle has a title of its own, without the attacker. Elsewhere the title is built from
// attacker, joining text, place and outcome: pointType 30 that was won gives atkAbbr, "103600",
// "140086" and "115236". A pointType that is not in kPlaces leaves the place name empty but keeps
// the rest.
std::string titleOf(const Dictionary& report, bool isWon) {
    const char* const end = isWon ? "115236" : "115237";
    const int pointType = report.integer("pointType");
    if (pointType == kCastle) return getLang("140377") + getLang(end);
    const auto place = std::ranges::find(kPlaces, pointType, &Place::pointType);
    return report.text("atkAbbr") + getLang("103600") +
           (place == std::end(kPlaces) ? std::string() : getLang(place->name)) + getLang(end);
}

/// A number where the record has none is like no other.
bool isSameNumber(const Value& a, const Value& b) { return a && b && tonumber(a) == tonumber(b); }

/// `place` says which one the player asks about.
bool isOf(const Dictionary& report, const Dictionary& place) {
    if (!isSameNumber(report["pointType"], place["cityType"])) return false;
    if (place.integer("cityType") != kCastle) return isSameNumber(report["targetId"], place["index"]);
    // Castles are told apart by their player and not by targetId. Both has() checks are needed,
    // since two missing ids would otherwise compare as equal empty texts.
    return report.has("uid") && place.has("playerUid") && report.text("uid") == place.text("playerUid");
}

/// The whole report, which the host shows like a mail. Of several that were asked for the first to arrive opens.
class OBReportDetailCommand : public LuaCommandBase {
public:
    explicit OBReportDetailCommand(std::int64_t id) : LuaCommandBase("obreport.detail") {
        putParam("id", id);
        isAwaited = true;
    }

private:
    void onReply(const Dictionary& report) override {
        // The exchange reads and clears the flag in one step. After two quick taps the first reply
        // finds true and opens; the second finds false and is dropped.
        if (std::exchange(isAwaited, false)) MailController::openMailByData(report);
    }

    // Static because each tap makes its own command object, and they have to share the one flag.
    // Constructing a command sets it again.
    static inline bool isAwaited = false;
};

}  // namespace

class OBReportCell : public TableViewCell {
public:
    void refreshCell(const Dictionary& report) {
        // There is no third state: whatever does not equal "1" is shown as lost, in the icons as
        // well as in the title.
        const bool isWon = report["win"] == "1";
        ui->m_labelTime->setString(CCCommonUtilsForLua::timeStampToDate(secondsOf(report["createTime"])));
        ui->m_iconWin->setVisible(isWon);
        ui->m_iconLose->setVisible(!isWon);
        ui->m_labelKill->setString(getLang("115341", report["sumKill"], report["sumDead"]));
        ui->m_labelTitie->setString(titleOf(report, isWon));
    }

    std::shared_ptr<OBReportCell_ui> ui;
};

class DragonOBReportView : public PopupBaseView {
public:
    static std::shared_ptr<DragonOBReportView> create(const Dictionary& place);

    void onEnter() override { setTitleName(getLang("140375")); }
    void tableCellTouched(TableView*, TableViewCell* cell);

    std::shared_ptr<DragonOBReportView_ui> ui;

private:
    void showReports(const Array& list);

    Dictionary place_;
    std::vector<Dictionary> reports_;
};

namespace {

// The default place. Being empty it has no isFromBuilding, so showReports() filters nothing. It
// must stay above screens, because objects of one file are initialized in order and screens uses
// it.
const Dictionary everywhere;
const ScreenRows screens{{"DragonOBReportView", creates<&DragonOBReportView::create>, {everywhere}, Shown::Full}};

}  // namespace

std::shared_ptr<DragonOBReportView> DragonOBReportView::create(const Dictionary& place) {
    auto view = std::make_shared<DragonOBReportView>();
    if (!DragonOBReportView_ui::create(*view, ViewType::Reports)) return nullptr;
    // Set before the request goes out, because showReports() reads it when the reply comes.
    view->place_ = place;
    request(view.get(), "obreport.list", {},
            [self = view.get()](const Dictionary& reply) { self->showReports(reply.array("list")); });
    return view;
}

/// The latest come last from the server.
void DragonOBReportView::showReports(const Array& list) {
    const bool isOfOnePlace = place_["isFromBuilding"] == true;
    reports_.clear();
    for (const Dictionary& report : list.records()) {
        if (!isOfOnePlace || isOf(report, place_)) reports_.push_back(report);
    }
    std::ranges::reverse(reports_);
    ui->m_emptyLabel->setVisible(reports_.empty());
    // Passed without a move, since tableCellTouched() still needs the reports to find the one that
    // was tapped.
    ui->setTableViewDataSource<OBReportCell>(ui->m_listNode, reports_);
}

void DragonOBReportView::tableCellTouched(TableView*, TableViewCell* cell) {
    const auto idx = static_cast<std::size_t>(cell->getIdx());
    // The cast above turns a negative index into a huge one, so this single check covers both
    // ends.
    if (idx >= reports_.size()) return;
    std::make_shared<OBReportDetailCommand>(reports_[idx].integer64("id"))->send();
}
