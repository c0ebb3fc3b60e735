// The alliance's group-buy as the page of an event, for members of an alliance: who buys can call the others to join in.
#include <algorithm>
#include <cmath>
#include <string>

#include "ActivityView_57133_ui.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/activity/57133/GroupBuyDesk.h"
#include "game/activity/57133/TierCarousel.h"
#include "game/controller/ChatSharedController.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/utility/ActivityDetailBase.h"
#include "game/utility/ScrolledText.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"

namespace {

// Shows the group-buy inside an event's page and lets a member post in the alliance chat how much
// is still missing for the next tier. create() loads the layout and build() then puts in the
// carousel and the desk. The desk asks the server and hands the answers to setActivitData(), which
// fills the texts and keeps tiers_, nextName_ and missing_ for later clicks. Posting is limited by
// a time kept in KeyValueStore: onClickInvestBtn() writes it and showInvest() turns it into a
// countdown on the button.
class ActivityView_57133 : public ActivityDetailBase {
public:
    using ActivityDetailBase::ActivityDetailBase;

    static std::shared_ptr<ActivityDetailBase> create(const std::string& id);

    void onEnter() override;
    void callHelp() override { LuaController::showFAQ("45259"); }

    void onClickInvestBtn();
    void onClickRewardBtn() { showRewards(0, tiers_.size()); }
    void onNoteClick() { desk_->setContentShow(false); }
    void onArrowBtnClick() { desk_->setContentShow(true); }
    void onClickBuyBtn1() { desk_->onClickBuyBtn(0); }
    void onClickBuyBtn2() { desk_->onClickBuyBtn(1); }

    std::shared_ptr<ActivityView_57133_ui> ui;

private:
    void build();
    void setActivitData(const GroupBuyInfo& info);
    void showRewards(std::size_t first, std::size_t count) const;
    void showInvest() const;

    std::vector<GroupBuyTier> tiers_;
    /// The next tier to reach, and what the alliance still has to buy for it; 0 when all are reached.
    std::string nextName_;
    // Stays 0 until the first answer, and at 0 onClickInvestBtn() posts nothing.
    double missing_ = 0;
    // This pointer and the two below are set in build() and stay null when the layout did not
    // load. They don't own their nodes, which are added to the page's tree as children.
    Label* rules_ = nullptr;
    GroupBuyDesk* desk_ = nullptr;
    TierCarousel* carousel_ = nullptr;
};

const ActivityDetailPage page(kGroupBuy, &ActivityView_57133::create);
const ScreenRows screens{{"ActivityView_57133", creates<&ActivityView_57133::create>, {kGroupBuy}, Shown::Node}};

/// Until when this player can't call the others again; each on the device has his own.
std::string lockKey() { return "heroInvestTime_" + GlobalDataCtr::getPlayerName(); }
// A time on the clock of getWorldTime(), saved as text by onClickInvestBtn().
double lockedUntil() { return tonumber(KeyValueStore::text(lockKey())); }

/// The next of the moments at which sharing opens again for everybody.
double nextLockEnd() {
    // The lock ends on a multiple of 7200, not two hours after the click. At 10000 the quotient is
    // 1.39, so the result is (1 + 1) * 7200 = 14400, 4400 seconds later. Exactly on a multiple,
    // the following one is taken.
    constexpr double kTwoHours = 7200;
    return (std::floor(getWorldTime() / kTwoHours) + 1) * kTwoHours;
}

std::shared_ptr<ActivityDetailBase> ActivityView_57133::create(const std::string& id) {
    if (!GlobalData::playerInfo().isInAlliance()) {
        CCCommonUtilsForLua::flyHint(getLang("133032"));
        return nullptr;
    }
    auto page = std::make_shared<ActivityView_57133>(id);
    // A page whose layout fails is still returned, but unbuilt: its desk_ stays null, and
    // onEnter() must leave before it starts the timer that uses it.
    if (ActivityView_57133_ui::create(*page)) page->build();
    return page;
}

void ActivityView_57133::build() {
    constexpr float kPitch = 200, kAside = 140;
    constexpr int kFont = 20;
    setShowHelpBtn(true);
    ui->m_noteLbl->setString(getLang("105514"));

    const auto rules = Label::create("", kFont);
    rules->setColor(colors::kText);
    rules->setAnchorPoint(0, 1);
    rules->setAlignment(HAlign::Left, VAlign::Top);
    rules->setDimensions({ui->m_contentLblList->getContentSize().width, 0});
    rules_ = rules.get();
    ui->m_contentLblList->getContainer()->addChild(rules);

    const auto carousel = TierCarousel::create(ui->m_reawrdListNode->getContentSize(),
                                               {.pitch = kPitch, .isDrawnAnyWay = true, .keepsFocus = true});
    carousel_ = carousel.get();
    carousel->tapped = [this](std::size_t tier) { showRewards(tier, 1); };
    ui->m_reawrdListNode->addChild(carousel);

    // The second button needs room, so the first one moves aside only when sharing is switched on.
    if (isFunOpenByKey("groupbuys_share")) {
        ui->m_Viewbtn->setPositionX(kAside);
        ui->m_investBtn->setVisible(true);
    }

    const auto desk = GroupBuyDesk::create(GroupBuyDesk::membersOf(*ui, ui->m_contentView));
    desk_ = desk.get();
    // Set before the desk joins the tree, since the desk asks the server as it enters and its
    // answer must find a receiver.
    desk->told = [this](const GroupBuyInfo& info) { setActivitData(info); };
    addChild(desk);
}

void ActivityView_57133::onEnter() {
    if (!ui) return;
    const auto tick = [this](float) {
        // While the desk awaits an answer the countdown pauses; setActivitData() brings it up to
        // date when the answer comes.
        if (desk_->hasInit()) showInvest();
    };
    scheduleInScene(tick, 1);
}

void ActivityView_57133::setActivitData(const GroupBuyInfo& info) {
    tiers_ = info.rewardArr;
    carousel_->setRewardList(info);
    std::string text = getLang("151946", numberText(info.userPoint), numberText(info.buyMax), numberText(info.buyMax));
    const std::size_t next = info.nextTier();
    // With 60 shares bought and the next level at 100, 40 are missing. When all tiers are reached,
    // nextTier() equals the size, so the index must be checked before tiers_ is read.
    missing_ = next < tiers_.size() ? tiers_[next].level - info.totalBuy : 0;
    nextName_ = next < tiers_.size() ? tiers_[next].name : "";
    if (missing_ > 0) text += getLang("152010", numberText(missing_), getLang(nextName_));
    rules_->setString(text);
    showScrolled(*ui->m_contentLblList, *rules_);
    ui->m_errorTipLbl->setString(getLang(info.buyCode));
    ui->m_errorTipLbl->setVisible(!info.canBuy);
    showInvest();
}

// The range is cut off at the last tier, and an empty one opens no dialog, as when the reward
// button is clicked before the first answer. A tap on the carousel asks for one tier, the button
// for all of them.
void ActivityView_57133::showRewards(std::size_t first, std::size_t count) const {
    Array groups;
    for (std::size_t i = first; i < std::min(first + count, tiers_.size()); ++i) {
        groups.add(Dictionary{{"name", tiers_[i].name}, {"level", tiers_[i].level}, {"reward", tiers_[i].reward}});
    }
    if (!groups.empty()) openDialog("activityRewardList", {groups});
}

// Runs from the timer, after an answer and right after a post, so that the button locks without
// waiting for the next tick.
void ActivityView_57133::showInvest() const {
    const double left = lockedUntil() - getWorldTime();
    ui->m_investBtn->setEnabled(left <= 0);
    CCCommonUtilsForLua::setButtonTitle(ui->m_investBtn, left > 0 ? format_time(left) : getLang("151950"));
}

void ActivityView_57133::onClickInvestBtn() {
    if (lockedUntil() > 0 && getWorldTime() <= lockedUntil()) return CCCommonUtilsForLua::flyHint(getLang("E100160"));
    if (missing_ <= 0) return;
    constexpr int kText = 0, kDialog = 2;
    // The same text id and the same two values as in setActivitData(), but here the tier's name
    // goes out as its text id instead of the translated text.
    const Array words{Dictionary{{"type", kText}, {"text", numberText(missing_)}},
                      Dictionary{{"type", kDialog}, {"dialog", nextName_}}};
    ChatSharedController::onSharedChatDialog(CHANNEL_TYPE_ALLIANCE, "152010", words, "activityShared_57133");
    CCCommonUtilsForLua::flyHint(getLang("111137"));
    // Without this the button would stay open and the same call could be posted again at once.
    KeyValueStore::set(lockKey(), numberText(nextLockEnd()));
    showInvest();
}

}  // namespace
