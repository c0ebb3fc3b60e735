// The hunt for lost heirlooms: what brings them, and who has found the most.
#include <cstdint>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "TreasureCollectActivityCell_ui.h"
#include "TreasureCollectActivityView_ui.h"
#include "game/activityCenter/TreasureCollectRank.h"
#include "game/command/TreasureCollectCommands.h"
#include "game/controller/ActivityController.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/navigation.h"
#include "host/AllianceManager.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonText.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/TipsView.h"
#include "host/UIComponent.h"

namespace {

/// Something that brings heirlooms, with the way there.
class TreasureCollectActivityCell : public TableViewCell {
public:
    // Keeps the row for the button and clears the old picture, since cells are used again. A row
    // without an icon has no picture; one whose frame cannot be found gets trade_btn_icon.png.
    void refreshCell(const Dictionary& row) {
        constexpr float kPicture = 72;
        row_ = row;
        ui->m_nameLabel->setString(getLang(row.text("name")));
        ui->m_desLabel->setString(getLang(row.text("desc")));
        const std::string icon = row.text("icon"), frame = icon + ".png";
        ui->m_picNode->removeAllChildren();
        // The test is on the icon and not on the frame's name, which is never empty: without an
        // icon it would still be ".png".
        if (icon.empty()) return;
        addPicture(*ui->m_picNode,
                   CCLoadSprite::createSprite(CCLoadSprite::getSF(frame) ? frame : "trade_btn_icon.png"), kPicture);
    }

    void onClickUseBtn() const {
        // A way that leads nowhere only repeats its description as a hint, and the popups stay
        // open.
        if (row_.text("gotype").empty()) return CCCommonUtilsForLua::flyHint(getLang(row_.text("desc")));
        // Closing the popups ends this row.
        const Dictionary row = row_;
        PopupViewController::removeAllPopupView();
        jumpToTarget(row["gotype"], row["go"]);
    }

    std::shared_ptr<TreasureCollectActivityCell_ui> ui;

private:
    Dictionary row_;
};

// Two pages under one header. The ways come from the configuration and are read each time their
// page is chosen; the ranking comes from the server, is asked for in create() and is kept in
// ranking_ by takeRanking().
class TreasureCollectActivityView : public PopupBaseView {
public:
    static std::shared_ptr<TreasureCollectActivityView> create();

    void onEnter() override;
    void onTag1ButtonClick() { choose(Page::Ways); }
    void onTag2ButtonClick() { choose(Page::Ranking); }
    void onclickinfo() { TipsView::show(getLang("9701353")); }
    void showRewardList() { openDialog("TreasureCollectRankList"); }

    std::shared_ptr<TreasureCollectActivityView_ui> ui;

private:
    enum class Page : std::uint8_t { Ways, Ranking };

    void choose(Page page);
    void takeRanking(const Dictionary& reply);

    // Empty until the first reply has been taken, so the ranking page has no rows before that.
    std::vector<TreasureRankRow> ranking_;
};

const ScreenRows screens{
    {"TreasureCollectActivityView", creates<&TreasureCollectActivityView::create>, {}, Shown::Full}};

std::shared_ptr<TreasureCollectActivityView> TreasureCollectActivityView::create() {
    auto view = std::make_shared<TreasureCollectActivityView>();
    if (!TreasureCollectActivityView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    TreasureCollectActivityView_ui& ui = *view->ui;
    showTreasure(*ui.m_treasureSpr);
    // The dates are fixed for the event and so are written once, here. The time that is left
    // changes and is written by the timer in onEnter(). If the event is unknown, the label keeps
    // the text of its layout.
    if (const auto event = ActivityController::getActObj(kTreasureEvent))
        ui.m_dateLabel->setString(CCCommonUtilsForLua::timeStampToYMD(event.startTime()) + " ~ " +
                                  CCCommonUtilsForLua::timeStampToYMD(event.endTime()));
    std::make_shared<GetTreasureRankDataCmd>()->send();
    return view;
}

void TreasureCollectActivityView::onEnter() {
    UIComponent::showPopupView(HudMode::Collecting);
    choose(Page::Ways);
    // Run once directly and then every second, so the time is there from the start. The timer gets
    // its own copy, because this local ends with onEnter(). If the event disappears, the last text
    // stays.
    const auto tick = [this] {
        if (const auto event = ActivityController::getActObj(kTreasureEvent))
            ui->m_timeLabel->setString(event.getGameTickStr());
    };
    tick();
    scheduleInScene([tick](float) { tick(); }, 1);
    CCSafeNotificationCenter::observe(this, kTreasureRanking,
                                      [this](const Value& reply) { takeRanking(reply.dictionary()); });
}

// Exactly one page is visible, and its button is disabled so that it cannot be chosen twice.
void TreasureCollectActivityView::choose(Page page) {
    ui->m_tag1Button->setEnabled(page != Page::Ways);
    ui->m_tag2Button->setEnabled(page != Page::Ranking);
    ui->m_tabNode1->setVisible(page == Page::Ways);
    ui->m_tabNode2->setVisible(page == Page::Ranking);
    // The ranking has a table of its own and returns here, so the ways below are gathered only for
    // the page that shows them.
    if (page == Page::Ranking) return ui->setTableViewDataSource<TreasureCollectRankCell>(ui->m_pTableView46, ranking_);
    std::vector<Dictionary> ways;
    // Only the rows are kept, in the order the configuration gives them. Their ids are not needed,
    // since a row itself says where it leads.
    for (const auto& [id, way] : getGroupByKey("collect_treasure").records()) ways.push_back(way);
    ui->setTableViewDataSource<TreasureCollectActivityCell>(ui->m_listTableView, ways);
}

// Fills in the player's own line, then the list. A rank of 0 or less is shown as "***", while a
// rank of 7 is shown as "7".
void TreasureCollectActivityView::takeRanking(const Dictionary& reply) {
    const int place = reply.integer("selfRank");
    ui->m_playerName->setString("(" + AllianceInfo::own().shortName() + ")" + GlobalData::playerInfo().name());
    ui->m_selfCountLabel->setString(CC_ITOA(reply.integer("selfCount")));
    ui->m_selfRankLabel->setString(place > 0 ? std::to_string(place) : "***");
    // Each reply brings the whole ranking, so the old rows go first. Otherwise a second reply
    // would list every lord again below the first.
    ranking_.clear();
    for (const Dictionary& lord : reply.array("rank").records()) {
        const std::string alliance = lord.text("abbr"), name = lord.text("name");
        // A lord named Ann in the alliance ABC becomes "(ABC)Ann". Without an alliance the name
        // stands alone, with no empty brackets before it.
        ranking_.push_back({alliance.empty() ? name : "(" + alliance + ")" + name, lord.integer("count")});
    }
}

}  // namespace
