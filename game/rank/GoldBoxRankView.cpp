// The gold wheel's rankings while it runs, of this server and of all, and what they earn.
#include <algorithm>
#include <memory>
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "GoldBoxRankViewForLua_ui.h"
#include "game/controller/ActivityController.h"
#include "game/goldBox/GoldBoxConfig.h"
#include "game/rank/GoldBoxRanking.h"
#include "game/rank/RankAdvert.h"
#include "game/utility/AvatarFaceShowView.h"
#include "host/CommonConfig.h"
#include "host/PopupBaseView.h"

namespace {

/// The rankings: the reply.
constexpr Notification kGoldBoxRanks{"goldbox_get_wheelRank"};

// The picture type, the faces and the title of this page come from configuration row 89600,
// whatever activity id the view is opened with.
std::string advert(std::string_view field) { return fieldOf("89600", field); }

}  // namespace

class GoldBoxRankView : public PopupBaseView {
public:
    // Gives null when the layout can't be built. The request goes out here already, but its reply
    // is heard only through the observer that onEnter registers, so the view has to be entered
    // before the reply comes.
    static std::shared_ptr<GoldBoxRankView> create(const std::string& activityId) {
        auto view = std::make_shared<GoldBoxRankView>();
        if (!GoldBoxRankViewForLua_ui::create(*view)) return nullptr;
        const GoldBoxRankViewForLua_ui& ui = *view->ui;
        ui.m_rankConstruction->setString(getLang("140501", ActivityController::goldBoxScoreLimit()));
        const std::string title = advert("adtype_dialog");
        ui.txt_reward1->setString(getLang(title.empty() ? "140470" : title));
        showRankAdvert(*ui.node_rankDynamic, *ui.spr_rewardPic, activityId, advert("adType"));
        showFaces(*ui.node_rankAD, advert("adShow"));
        std::make_shared<GoldBoxRankCmd>(kGoldBoxRanks)->send();
        return view;
    }

    void onEnter() override {
        setTitleName(getLang("150289"));
        scheduleInScene([this](float) { tick(); }, 1);
        // Chosen before a reply is there: buttons, title and nodes are set, and choose stops
        // before it needs an end time.
        choose(Tab::Rewards);
        // Both the first request and the one of onclickHide post this notification, so a changed
        // choice redraws the page in the same way.
        CCSafeNotificationCenter::observe(this, kGoldBoxRanks,
                                          [this](const Value& reply) { take(reply.dictionary()); });
    }

    void onClickRankBtn1() { choose(Tab::Rewards); }
    void onClickRankBtn2() { choose(Tab::Server); }
    void onClickRankBtn3() { choose(Tab::All); }
    /// The player shows his name in the rankings, or no longer.
    void onclickHide() { std::make_shared<GoldBoxRankCmd>(kGoldBoxRanks, "goldwheel.update")->send(); }
    void onClickReward() { openDialog("GoldBoxTipsView"); }

    std::shared_ptr<GoldBoxRankViewForLua_ui> ui;

private:
    // The numbers count from 1 in the order of the buttons; choose compares them with its counter.
    enum class Tab { Rewards = 1, Server, All };

    // A reply that lacks one of the three end times doesn't replace the stored one, but the tab is
    // drawn again in either case.
    void take(const Dictionary& reply) {
        if (reply.has("local_ref") && reply.has("global_ref") && reply.has("end_time")) reply_ = reply;
        choose(tab_);
    }

    void choose(Tab tab) {
        tab_ = tab;
        int each = 0;
        for (Button* button : {ui->m_rankBtn1, ui->m_rankBtn2, ui->m_rankBtn3})
            button->setEnabled(++each != static_cast<int>(tab));
        const bool isRanking = tab != Tab::Rewards;
        ui->m_rankTitle->setString(getLang(isRanking ? "133073" : "140485"));
        ui->m_advertNode->setVisible(!isRanking);
        ui->m_rankingNode->setVisible(isRanking);
        if (isRanking) showRanking();
        if (reply_.empty()) return;
        const char* const end = !isRanking ? "end_time" : tab == Tab::Server ? "local_ref" : "global_ref";
        // With an end of 1000 and a clock of 940 left_ becomes 60, and the tick that follows takes
        // one second off and shows 59.
        left_ = reply_.number(end) - getTimeStamp();
        // That of all servers begins with the next second.
        if (tab != Tab::All) tick();
    }

    void tick() {
        // Stops at 0, so the text doesn't turn negative after the end or while no reply has set a
        // time.
        left_ = std::max(0.0, left_ - 1);
        ui->m_timeLeftText->setString(format_time(left_));
    }

    void showRanking() {
        const bool isHidden = reply_.empty() || reply_.integer("hide") == 1, isServer = tab_ == Tab::Server;
        // The choice from the reply overrides the one in the player's own row, so his row and the
        // button's text agree. Until a reply comes he counts as hidden.
        const auto ranking = goldBoxRanking(reply_.array(isServer ? "rankLocal" : "rankGlobal"), isHidden ? "1" : "0");
        const std::string place = reply_.text(isServer ? "myLrank" : "myGRank", "-1");
        ui->txt_hideName->setString(getLang(isHidden ? "140495" : "140478"));
        ui->m_rankShowTitle->setString(ranking.empty() ? "" : getLang("Rank:") + (place == "-1" ? "999+" : place));
        ui->setTableViewDataSource<ActivityRankListRankCell>(ui->m_infoList, ranking);
    }

    Tab tab_ = Tab::Rewards;
    /// The time left of the shown tab, in seconds.
    double left_ = 0;
    /// The last reply that told everything; empty before it.
    Dictionary reply_;
};

namespace {

const ScreenRows screens{{"GoldBoxRankView", creates<&GoldBoxRankView::create>, {kGoldBoxEvent}, Shown::Full}};

}  // namespace
