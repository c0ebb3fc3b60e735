// Who held a throne before.
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "KingOfAllServerHistoryCell_ui.h"
#include "KingOfAllServerHistoryView_ui.h"
#include "engine/Label.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/crossThrone/CrossThroneNotifications.h"
#include "game/utility/LoadingMark.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonText.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"

struct PastHolder {
    // The holder's own fields and both times lie side by side in one record, so the same
    // dictionary feeds all three members. Only accedeTime passes through secondsOf; occupyTime is
    // taken as it comes.
    explicit PastHolder(const Dictionary& record)
        : player(record), occupyTime(record.number("occupyTime")), accedeTime(secondsOf(record["accedeTime"])) {}

    ThronePlayer player;
    /// For how long he held the throne, and since when, in seconds.
    double occupyTime, accedeTime;
};

class CrossThroneKingListCell : public TableViewCell {
public:
    // The two times are formatted differently on purpose: occupyTime is a length and goes through
    // format_time, accedeTime is a moment and becomes a calendar date. Swapping them would still
    // compile, as both are doubles.
    void refreshCell(const PastHolder& row) {
        ui->m_nameLabel->setString(row.player.displayName());
        ui->m_timeLabel->setString(format_time(row.occupyTime));
        ui->m_dateLabel->setString(CCCommonUtilsForLua::timeStampToYMD(row.accedeTime));
    }

    std::shared_ptr<KingOfAllServerHistoryCell_ui> ui;
};

class CrossThroneKingListView : public PopupBaseView {
public:
    static std::shared_ptr<CrossThroneKingListView> create(const std::string& dialogId, const Dictionary& kingData);

    void onEnter() override {
        setTitleName(getLang(dialogId_));
        // The reply to the request made in create arrives as this notification, and its payload is
        // handed to refreshView as a dictionary.
        CCSafeNotificationCenter::observe(this, kThroneHistory,
                                          [this](const Value& reply) { refreshView(reply.dictionary()); });
    }

    std::shared_ptr<KingOfAllServerHistoryView_ui> ui;

private:
    void refreshView(const Dictionary& reply) {
        // Hidden before the reply is checked, so that a reply without a list also ends the waiting
        // mark.
        loading_.hide();
        // A reply without the array leaves the list and the empty label as they are. An array with
        // no entries is a real answer: it goes on and shows the empty label.
        if (!reply["kingList"].isArray()) return;
        std::vector<PastHolder> holders;
        for (const Dictionary& entry : reply.array("kingList").records()) holders.emplace_back(entry);
        ui->m_emptyLabel->setVisible(holders.empty());
        ui->setTableViewDataSource<CrossThroneKingListCell>(ui->m_listNode, holders);
    }

    std::string dialogId_;
    LoadingMark loading_;
};

namespace {

// The title text id and the holder's dictionary follow the order of create's parameters.
const ScreenRows screens{{"CrossThroneKingListView",
                          creates<&CrossThroneKingListView::create>,
                          {"138374", Dictionary{{"uid", "700100031"}, {"name", "#31(WLF)Hrolf"}}},
                          Shown::Full}};

}  // namespace

std::shared_ptr<CrossThroneKingListView> CrossThroneKingListView::create(const std::string& dialogId,
                                                                         const Dictionary& kingData) {
    auto view = std::make_shared<CrossThroneKingListView>();
    if (!KingOfAllServerHistoryView_ui::create(*view)) return nullptr;
    view->dialogId_ = dialogId;
    auto& ui = *view->ui;
    const ThronePlayer king(kingData);
    // One answer picks the three texts that differ between the thrones. battleTypeHere below rests
    // on the same test, so the texts and the requested history belong to the same throne.
    const bool isDespot = thrones().isDespotServer();
    showThroneHolder(ui.m_headNode, ui.m_kingLabel, king);
    ui.m_historyLabel->setString(getLang(isDespot ? "138381" : "138380"));
    ui.m_detailLabel->setString(getLang(isDespot ? "138382" : "138368"));
    ui.m_nameLabel1->setString(getLang("170009"));
    ui.m_timeLabel->setString(getLang("138338"));
    ui.m_detaLabel->setString(getLang("138369"));
    ui.m_emptyLabel->setString(getLang(isDespot ? "138471" : "138472"));
    // Asks for the server the player is on now, which during a visit to a battle server isn't his
    // home server.
    CrossThroneManager::requestKingListData(thrones().battleTypeHere(), GlobalData::playerInfo().currentServerId());
    // Covers the list until refreshView hides it.
    view->loading_.show(*ui.m_listNode);
    return view;
}
