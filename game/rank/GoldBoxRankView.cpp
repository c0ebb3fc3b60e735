// The rankings of the gold wheel, of this server and of all: while it runs, and the final ones after it.
#include <algorithm>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "GoldBoxRankViewForLua_ui.h"
#include "engine/Sprite.h"
#include "game/controller/ActivityController.h"
#include "game/goldBox/GoldBoxConfig.h"
#include "game/rank/ActivityRankListCells.h"
#include "game/utility/AvatarFaceShowView.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/DynamicResourceController2.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"

namespace {

/// The rankings: the reply.
constexpr Notification kGoldBoxRanks{"goldbox_get_wheelRank"}, kGoldBoxEndRanks{"goldbox_get_EndWheelRank"};

}  // namespace

class GoldBoxRankView : public PopupBaseView {
public:
    static std::shared_ptr<GoldBoxRankView> create(const std::string& activityId) { return create(activityId, false); }
    /// After the event.
    static std::shared_ptr<GoldBoxRankView> createFinal() { return create(kGoldBoxEvent, true); }

    void onEnter() override;

    void onClickRankBtn1() { choose(Tab::Rewards); }
    void onClickRankBtn2() { choose(Tab::Server); }
    void onClickRankBtn3() { choose(Tab::All); }
    /// The player shows his name in the rankings, or no longer.
    void onclickHide() { askForRanks("goldwheel.update", kGoldBoxRanks); }
    void onClickReward() { openDialog("GoldBoxTipsView"); }

    std::shared_ptr<GoldBoxRankViewForLua_ui> ui;

private:
    void askForRanks(const char* command, const Notification& told) const {
        request(this, command, {},
                [told](const Dictionary& reply) { CCSafeNotificationCenter::postNotification(told, reply); });
    }

    enum class Tab { Rewards = 1, Server, All };

    static std::shared_ptr<GoldBoxRankView> create(const std::string& activityId, bool isFinal);
    void choose(Tab tab);
    void refresh();
    void showRanking();
    void showTime() const;
    void showAdvert(const std::string& activityId) const;

    bool isFinal_ = false;
    Tab tab_ = Tab::Rewards;
    /// The last reply that told everything; empty before it.
    Dictionary reply_;
};

namespace {

const ScreenRows screens{
    {"GoldBoxRankView",
     [](const Args& args) -> NodePtr { return GoldBoxRankView::create(args.text(0)); },
     {kGoldBoxEvent},
     Shown::Full,
     "left open: the last ranking can still be read"},
    {"GoldBoxEndRankView",
     creates<&GoldBoxRankView::createFinal>,
     {},
     Shown::Full,
     "left open: the final ranking stays after the rewards were sent"},
};

}  // namespace

std::shared_ptr<GoldBoxRankView> GoldBoxRankView::create(const std::string& activityId, bool isFinal) {
    auto view = std::make_shared<GoldBoxRankView>();
    if (!GoldBoxRankViewForLua_ui::create(*view)) return nullptr;
    view->isFinal_ = isFinal;
    const GoldBoxRankViewForLua_ui& ui = *view->ui;
    const std::string hours = Value(std::max(0.0, goldBoxRewardSendTime()) * SEC_OF_MIN / SEC_OF_HOUR).text();
    ui.m_rankConstruction->setString(isFinal ? getLang("140494", hours)
                                             : getLang("140501", ActivityController::goldBoxScoreLimit()));
    if (isFinal) {
        // Two tabs are left, in the middle.
        const float half = (ui.m_rankBtn2->getPositionX() - ui.m_rankBtn1->getPositionX()) / 2;
        ui.m_rankBtn1->setVisible(false);
        for (Node* tab : {ui.m_rankBtn2, ui.m_rankBtn3}) tab->setPositionX(tab->getPositionX() - half);
        ui.m_textTitle2->setString(getLang("150302"));
        ui.m_advertNode->setVisible(false);
        ui.node_hideNameBtn->setVisible(false);
        ui.m_rankShowTitle->setString(getLang("170902"));
        view->tab_ = Tab::Server;
        return view;
    }
    view->showAdvert(activityId);
    view->askForRanks("goldwheel.rank", kGoldBoxRanks);
    return view;
}

void GoldBoxRankView::onEnter() {
    setTitleName(getLang("150289"));
    CCSafeNotificationCenter::observe(this, isFinal_ ? kGoldBoxEndRanks : kGoldBoxRanks, [this](const Value& value) {
        const Dictionary reply = value.dictionary();
        if (!reply.has("local_ref") || !reply.has("global_ref")) return;
        if (isFinal_ ? !reply.has("rankLocal") || !reply.has("rankGlobal") : !reply.has("end_time")) return;
        reply_ = reply;
        refresh();
    });
    scheduleInScene([this](float) { showTime(); }, 1);
    showTime();
    if (isFinal_) askForRanks("goldwheel.rank", kGoldBoxEndRanks);
    else choose(Tab::Rewards);
}

void GoldBoxRankView::choose(Tab tab) {
    tab_ = tab;
    // The final ones wait for the server.
    if (!isFinal_ || !reply_.empty()) refresh();
}

void GoldBoxRankView::refresh() {
    int each = 0;
    for (Button* tab : {ui->m_rankBtn1, ui->m_rankBtn2, ui->m_rankBtn3})
        tab->setEnabled(++each != static_cast<int>(tab_));
    const bool isRanking = tab_ != Tab::Rewards;
    ui->m_advertNode->setVisible(!isRanking);
    ui->m_rankingNode->setVisible(isRanking);
    ui->node_hideNameBtn->setVisible(isRanking && !isFinal_);
    if (isRanking) showRanking();
    showTime();
}

void GoldBoxRankView::showRanking() {
    const bool isHidden = reply_.integer("hide") == 1;
    const std::string self = GlobalData::playerInfo().uid(),
                      place = reply_.text(tab_ == Tab::Server ? "myLrank" : "myGRank", "-1");
    std::vector<ActivityRankListRankCell::Row> ranking;
    for (const Value& value : reply_.array(tab_ == Tab::Server ? "rankLocal" : "rankGlobal")) {
        const Dictionary row = value.dictionary();
        const bool isOwn = row.text("uid") == self;
        const std::string hides = isOwn ? (isHidden ? "1" : "0") : row.text("hideKing");
        ActivityRankListRankCell::Row shown{"", "", row.text("count"), isOwn};
        if (hides == "1") shown.name = getLang("140473");
        if (hides == "0") {
            shown.name = row.text("name");
            shown.about = getLang("111895", row.text("kingId"));
        }
        ranking.push_back(std::move(shown));
    }
    CCCommonUtilsForLua::setButtonTitle(ui->m_hideBtn, getLang(isHidden ? "140495" : "140478"));
    const std::string shown = getLang(isFinal_ ? "170902" : "Rank:") + (place == "-1" ? "999+" : place);
    ui->m_rankShowTitle->setString(!ranking.empty() ? shown : isFinal_ ? getLang("E100176") : "");
    ui->setTableViewDataSource<ActivityRankListRankCell>(ui->m_infoList, ranking);
}

void GoldBoxRankView::showTime() const {
    const char* const end = tab_ == Tab::Rewards ? "end_time" : tab_ == Tab::Server ? "local_ref" : "global_ref";
    const std::string left = format_time(reply_.number(end) - getTimeStamp());
    ui->m_timeLeftText->setString(getLang(isFinal_ || tab_ == Tab::Rewards ? "140485" : "133073") + " " + left);
}

void GoldBoxRankView::showAdvert(const std::string& activityId) const {
    const Dictionary plate = goldBoxPlate(1);
    const std::string dialog = plate.text("adtype_dialog"), type = plate.text("adType");
    ui->txt_reward1->setString(getLang(dialog.empty() ? "140470" : dialog));

    double number = 0;
    if (spellsNumber(type, number) && ActivityController::getActObj(activityId) &&
        DynamicResourceController2::checkDynamicResource(activityId + "_face")) {
        CCLoadSprite::loadDynamicResourceByName("57153_face_" + type);
        const std::string frame = activityId + "_ad_" + type + ".png";
        if (const auto picture = CCLoadSprite::getSF(frame) ? CCLoadSprite::createSprite(frame) : nullptr) {
            picture->setAnchorPoint(0, 1);
            ui->node_rankDynamic->addChild(picture);
            ui->spr_rewardPic->setVisible(false);
        }
    }
    showFaces(*ui->node_rankAD, plate.text("adShow"));
}
