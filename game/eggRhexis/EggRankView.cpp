// The rankings of the golden eggs: what they earn, this server, and all servers, a tab each.
#include <algorithm>
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "EggRankCell_ui.h"
#include "EggRankRewardCell_ui.h"
#include "EggRankView_ui.h"
#include "game/command/EggCommands.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/eggRhexis/EggNotifications.h"
#include "game/rank/RankAdvert.h"
#include "game/rank/RankPlace.h"
#include "game/utility/AvatarFaceShowView.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/FaqHelper.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

namespace {

// A line of a ranking, ready to be shown; its place is its position in the list.
struct RankRow {
    std::string name, score;
    bool isOwn = false;
};

bool isOwn(const Value& row) { return row.dictionary().text("uid") == GlobalDataCtr::getUuid(); }

class EggBoxRankCell : public TableViewCell {
public:
    void refreshCell(const RankRow& row, int idx) {
        // Rows count from 0 and places from 1.
        showPlace(*ui, idx + 1, false);
        ui->m_sprBG4->setVisible(row.isOwn);
        ui->m_numLabel->setString("");
        ui->m_text1->setString(row.name);
        ui->m_text3->setString(row.score);
    }

    std::shared_ptr<EggRankCell_ui> ui;
};

class EggRankRewardCell : public Layer {
public:
    static std::shared_ptr<EggRankRewardCell> create(const std::string& activityId);
    void onClickReward() { openDialog("EggTipsView"); }

    std::shared_ptr<EggRankRewardCell_ui> ui;
};

// All texts and pictures of the advert come from this one row of the configuration; an empty field
// makes create() fall back to its own text keys.
std::string advert(std::string_view field) {
    constexpr char kRow[] = "9051001";
    return fieldOf(kRow, field);
}

std::shared_ptr<EggRankRewardCell> EggRankRewardCell::create(const std::string& activityId) {
    auto page = std::make_shared<EggRankRewardCell>();
    if (!EggRankRewardCell_ui::create(*page)) return nullptr;
    const std::string title = advert("adtype_dialog"), lines = advert("adtype_info");
    page->ui->txt_reward1->setString(getLang(title.empty() ? "175430" : title));
    // Two keys separated by a semicolon: "175431;175432" gives one to each label. With fewer than
    // two, both labels keep what the layout says.
    if (const auto ids = splitString(lines.empty() ? "175431;175432" : lines, ";"); ids.size() >= 2) {
        page->ui->txt_reward2->setString(getLang(ids[0]));
        page->ui->txt_reward3->setString(getLang(ids[1]));
    }
    showRankAdvert(*page->ui->node_rankDynamic, *page->ui->spr_rewardPic, activityId, advert("adType"));
    showFaces(*page->ui->node_faces, advert("adShow"));
    return page;
}

}  // namespace

class EggRankView : public PopupBaseView {
public:
    static std::shared_ptr<EggRankView> create(const std::string& activityId);

    void onEnter() override;
    void onClickRankBtn1() { choose(0); }
    void onClickRankBtn2() { choose(1); }
    void onClickRankBtn3() { choose(2); }
    void onTipBtnClick() { FaqHelper::showSingleFAQ("45267"); }

    std::shared_ptr<EggRankView_ui> ui;

private:
    struct Ranking {
        std::vector<RankRow> rows;
        // Empty as long as it isn't known; the line that shows it then stays blank.
        std::string ownPlace;
        // Set when a list has come and the reply gives the player's rank as -1.
        bool isUnranked = false;
    };

    // Shows a tab and asks for its list if needed; show() only draws, and take() stores a reply
    // before drawing it.
    void choose(std::size_t tab);
    void show(std::size_t tab);
    void take(std::size_t tab, const Dictionary& reply, std::string_view rows, std::string_view rank);

    /// By tab; the first one tells what they earn.
    std::array<Ranking, 3> rankings_;
};

namespace {

const ScreenRows screens{{"EggRankView", creates<&EggRankView::create>, {"57175"}, Shown::Full}};

}  // namespace

std::shared_ptr<EggRankView> EggRankView::create(const std::string& activityId) {
    auto view = std::make_shared<EggRankView>();
    if (!EggRankView_ui::create(*view)) return nullptr;
    // Without this page the first tab is empty, but the rankings still open.
    if (const auto page = EggRankRewardCell::create(activityId)) {
        constexpr float kBelowTabs = 76;
        // Places the page just below the tabs, counted from the bottom: in a node 900 high, a page
        // of 700 sits at 900 - 76 - 700 = 124.
        page->setPosition(0,
                          view->ui->m_rewardNode->getContentSize().height - kBelowTabs - page->getContentSize().height);
        view->ui->m_rewardNode->addChild(page);
    }
    return view;
}

void EggRankView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    setTitleName(getLang("150289"));
    CCSafeNotificationCenter::observe(this, kEggRanking, [this](const Value& reply) {
        const Dictionary params = reply.dictionary();
        // Only the first place that comes is kept; later replies don't change it.
        if (rankings_[1].ownPlace.empty()) rankings_[1].ownPlace = params.text("selfRanking");
        take(1, params, "serverRanking", "myLrank");
    });
    CCSafeNotificationCenter::observe(this, kEggRankingOfAll, [this](const Value& reply) {
        const Dictionary params = reply.dictionary();
        const Array rows = params.array("allRank");
        // This reply's place is found by searching the list for the player: the first entry gives
        // 1, and a player who isn't in it gets 999.
        const auto own = std::find_if(rows.begin(), rows.end(), isOwn);
        rankings_[2].ownPlace = own == rows.end() ? "999" : std::to_string(own - rows.begin() + 1);
        take(2, params, "allRank", "myGRank");
    });
    // Comes after the observers, and needs no request, as the first tab has no list.
    choose(0);
}

void EggRankView::choose(std::size_t tab) {
    show(tab);
    // What is known is shown at once, and a list that has arrived isn't asked for again while this
    // page lives. An empty one is requested each time its tab is chosen.
    if (tab == 0 || !rankings_[tab].rows.empty()) return;
    std::make_shared<EggRankListCmd>(tab == 1 ? EggRankListCmd::Of::ThisServer : EggRankListCmd::Of::AllServers)
        ->send();
}

/// A reply without its list leaves the list as it was, and turns to its tab all the same.
void EggRankView::take(std::size_t tab, const Dictionary& reply, std::string_view rows, std::string_view rank) {
    Ranking& ranking = rankings_[tab];
    if (reply.has(rows)) {
        ranking.rows.clear();
        for (const Value& entry : reply.array(rows)) {
            const Dictionary row = entry.dictionary();
            // The key of the score is spelled this way in the reply and must stay so to be found.
            ranking.rows.push_back({row.text("name"), row.text("socre"), isOwn(entry)});
        }
        // An empty list says nothing about the player, so he isn't called unranked then.
        ranking.isUnranked = !ranking.rows.empty() && reply.text(rank) == "-1";
    }
    show(tab);
}

void EggRankView::show(std::size_t tab) {
    std::size_t each = 0;
    // The button of the open tab is disabled and the others enabled: for tab 1 only the second
    // can't be pressed.
    for (Button* button : {ui->m_rankBtn1, ui->m_rankBtn2, ui->m_rankBtn3}) button->setEnabled(each++ != tab);
    ui->m_rewardNode->setVisible(tab == 0);
    ui->m_rankNode->setVisible(tab != 0);
    if (tab == 0) return;
    const Ranking& ranking = rankings_[tab];
    // Both rankings share this table, so it is given its rows anew at each change of tab, even
    // when there are none yet.
    ui->setTableViewDataSource<EggBoxRankCell>(ui->m_infoList, ranking.rows);
    ui->m_rankShowTitle->setString(ranking.isUnranked ? getLang("Rank:999+") : "");
    if (ranking.rows.empty()) return;
    ui->m_rankConstruction->setString(ranking.ownPlace.empty() ? "" : getLang("171029", ranking.ownPlace));
}
