// The final rankings of the gold wheel, while their rewards are sent out.
#include <algorithm>
#include <memory>
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Screens.h"
#include "GoldBoxEndRankView_ui.h"
#include "game/goldBox/GoldBoxConfig.h"
#include "game/rank/GoldBoxRanking.h"
#include "host/PopupBaseView.h"

namespace {

/// The rankings: the reply.
constexpr Notification kGoldBoxEndRanks{"goldbox_get_EndWheelRank"};

}  // namespace

// One reply brings both rankings, the server's and the global one, with a time for each. The
// buttons switch between them from the stored reply, without asking again.
class GoldBoxEndRankView : public PopupBaseView {
public:
    static std::shared_ptr<GoldBoxEndRankView> create() {
        auto view = std::make_shared<GoldBoxEndRankView>();
        if (!GoldBoxEndRankView_ui::create(*view)) return nullptr;
        // Turns minutes into hours: 120 minutes become 120 * 60 / 3600 = 2. A negative time counts
        // as 0.
        view->ui->m_tipsLabel->setString(
            getLang("140494", Value(std::max(0.0, goldBoxRewardSendTime()) * SEC_OF_MIN / SEC_OF_HOUR).text()));
        return view;
    }

    void onEnter() override {
        setTitleName(getLang("150289"));
        CCSafeNotificationCenter::observe(this, kGoldBoxEndRanks, [this](const Value& value) {
            const Dictionary reply = value.dictionary();
            // A reply that lacks one of these is dropped whole, and what was shown before stays.
            // So a stored reply has both rankings and both times, whichever button is pressed.
            for (const char* needed : {"rankLocal", "rankGlobal", "local_ref", "global_ref"}) {
                if (!reply.has(needed)) return;
            }
            reply_ = reply;
            refresh();
        });
        scheduleInScene([this](float) { showTime(); }, 1);
        showTime();
        // Sent after the observer is in place, so that the reply finds it.
        std::make_shared<GoldBoxRankCmd>(kGoldBoxEndRanks)->send();
    }

    void onClickRankBtn1() { choose(true); }
    void onClickRankBtn2() { choose(false); }

    std::shared_ptr<GoldBoxEndRankView_ui> ui;

private:
    // Before the first reply this just notes the choice, which refresh follows once the data is
    // there.
    void choose(bool isServer) {
        isServer_ = isServer;
        if (!reply_.empty()) refresh();
    }

    void refresh() {
        const std::string place = reply_.text(isServer_ ? "myLrank" : "myGRank");
        const bool isRanked = place != "-1";
        // The player's own "hide" flag is passed on only if he has a place; otherwise it is empty.
        const auto ranking =
            goldBoxRanking(reply_.array(isServer_ ? "rankLocal" : "rankGlobal"), isRanked ? reply_.text("hide") : "");
        constexpr float kApart = 8;
        ui->m_rankTitle->setString(getLang(ranking.empty() ? "E100176" : "170902"));
        // An empty ranking shows no place at all, and a place of -1 shows "999+".
        ui->m_timeLeftText->setString(ranking.empty() ? "" : isRanked ? place : "999+");
        // Must follow the setting of the title, whose width it uses: a title at x 20 that is 100
        // wide puts the place at 128.
        ui->m_timeLeftText->setPositionX(ui->m_rankTitle->getPositionX() + ui->m_rankTitle->getContentSize().width +
                                         kApart);
        ui->m_rankBtn1->setEnabled(!isServer_);
        ui->m_rankBtn2->setEnabled(isServer_);
        ui->setTableViewDataSource<ActivityRankListRankCell>(ui->m_infoList, ranking);
        // Each ranking counts down to its own time, so a switch shows the new one without waiting
        // for the next second.
        showTime();
    }

    // A time that has passed stays at zero: an end at 1000 gives 0 at 1060, not -60.
    void showTime() const {
        ui->m_timeLeftTextTime->setString(
            format_time(std::max(0.0, reply_.number(isServer_ ? "local_ref" : "global_ref") - getTimeStamp())));
    }

    /// Shows the ranking of the player's own server, or else of all.
    bool isServer_ = true;
    /// The last reply that told everything; empty before it.
    Dictionary reply_;
};

namespace {

const ScreenRows screens{{"GoldBoxEndRankView",
                          creates<&GoldBoxEndRankView::create>,
                          {},
                          Shown::Full,
                          "left open: the final ranking stays after the rewards were sent"}};

}  // namespace
