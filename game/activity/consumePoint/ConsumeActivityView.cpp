// The event about spending gold: points lead from tier to tier, and what a tier brings arrives by itself.
#include <algorithm>
#include <string>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "ConsumeActivityPointCell_ui.h"
#include "ConsumeActivityRewardCell_ui.h"
#include "ConsumeActivityView_ui.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/activity/consumePoint/ConsumeActivityCmds.h"
#include "game/controller/ActivityController.h"
#include "game/utility/AvatarFaceShowView.h"
#include "game/utility/CountDown.h"
#include "game/utility/EventRanking.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardLines.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/DynamicResourceController2.h"
#include "host/GCMRewardController.h"
#include "host/KeyValueStore.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/TipsView.h"

namespace {

constexpr char kEvent[] = "57159";

/// Remembered so that a tap on the event's message in the news opens no second screen.
void markAsShown(bool isShown) { KeyValueStore::set("ACTIVITY_CONSUME", isShown ? "1" : "0"); }

// A row of the configuration joined with the player's progress. The cells see nothing but their
// tier, so costPoint, the player's points, is repeated in every one.
struct Tier {
    int level = 0;
    double rewardMin = 0, rewardMax = 0;
    double costPoint = 0;
    /// Whoever reaches a tier has its rewards.
    bool isGet = false;
    std::vector<RewardEntry> rewards = {};
};

/// By level. `info` is the server's record of the event.
std::vector<Tier> readTiers(const Dictionary& info) {
    // The server lists rewards by points, not by level. A tier's rewards are those of the entry
    // whose point equals its rewardMax; without such an entry the tier has none.
    const Array costReward = info.array("costReward");
    const auto rewardsAt = [&](double point) {
        const auto entry = std::find_if(costReward.begin(), costReward.end(), [point](const Value& each) {
            return each.dictionary().number("point") == point;
        });
        return entry == costReward.end() ? Array() : (*entry).dictionary().array("reward");
    };
    std::vector<Tier> tiers;
    for (const auto& [id, row] : getGroupByKey("continued_cost").records()) {
        Tier tier{row.integer("level"), row.number("rewardMin"), row.number("rewardMax"), info.number("costPoint")};
        tier.isGet = tier.level <= info.integer("reachLv");
        tier.rewards = readRewards(rewardsAt(tier.rewardMax));
        tiers.push_back(std::move(tier));
    }
    // scrollToFirstOpen() counts the tiers before the first open one, so the order by level has to
    // be settled here.
    std::ranges::sort(tiers, {}, &Tier::level);
    return tiers;
}

class ConsumeActivityPointCell : public TableViewCell {
public:
    static constexpr Size kSize{100, 140};
    static Size sizeOf(const Tier&) { return kSize; }

    void refreshCell(const Tier& tier) const {
        ui->m_curPointLbl->setString(CC_ITOA(tier.rewardMax));
        // The share of the tier's own stretch that is done: from 100 to 300 with 150 points it is
        // 50 of 200, a quarter. The division is reached only with points strictly between both
        // ends, so the stretch is above zero there.
        const double gone = tier.costPoint - tier.rewardMin, way = tier.rewardMax - tier.rewardMin;
        const bool isReached = tier.costPoint >= tier.rewardMax;
        ui->m_progress->setVisible(isReached || gone > 0);
        ui->m_progress->setScaleX(isReached ? 1 : gone > 0 ? static_cast<float>(gone / way) : 0);
        // The picture follows the claimed flag, while the bar above follows the points.
        ui->m_rewardEmptySp->setVisible(tier.isGet);
        ui->m_rewardSp->setVisible(!tier.isGet);
    }

    std::shared_ptr<ConsumeActivityPointCell_ui> ui;
};

class ConsumeActivityRewardCell : public TableViewCell {
public:
    // Gives 130 for one or two rewards and 170 for three. The row, its background in refreshCell()
    // and the sums in scrollToFirstOpen() all rest on this height, so change it here and nowhere
    // else.
    static Size sizeOf(const Tier& tier) {
        constexpr float kWidth = 500, kHead = 50;
        constexpr std::size_t kLeast = 2;
        return {kWidth, kHead + kLine * static_cast<float>(std::max(kLeast, tier.rewards.size()))};
    }
    void refreshCell(const Tier& tier) const;

    std::shared_ptr<ConsumeActivityRewardCell_ui> ui;

private:
    static constexpr float kLine = 40;
};

class ConsumeActivityView : public PopupBaseView {
public:
    static std::shared_ptr<ConsumeActivityView> create();

    void onEnter() override;
    void onClickClose() { PopupViewController::removePopupView(this); }
    void onHelpBtnClick() { TipsView::show(getLang("140549")); }
    void onClickRankList();

    std::shared_ptr<ConsumeActivityView_ui> ui;

private:
    void showAdvert() const;
    void getDataBack(const Dictionary& info);
    void getRewardBack(const Dictionary& claimed);
    void showTiers();
    void showHeader() const;
    void scrollToFirstOpen() const;

    // Set by create() before the view is entered; the countdown and the ranking both use it.
    double endTime_ = 0;
    // Empty until a reply with the right costType has come; getRewardBack() takes that as a sign
    // that there is nothing to update.
    std::vector<Tier> tiers_;
    /// The levels that were claimed, separated by commas.
    std::string getLv_;
};

const ScreenRows screens{
    {"ConsumeActivityView",
     creates<&ConsumeActivityView::create>,
     {},
     Shown::Dialog,
     "left open: what was reached can still be looked at"},
};

/// Gold has a name and a picture of its own here. Other kinds than gold and goods leave their line empty.
void drawReward(Node& line, const RewardEntry& reward) {
    constexpr float kFrame = 40, kMiddle = 10, kIcon = 30, kFont = 18, kText = 50, kGap = 20;
    const bool isGold = reward.type == R_GOLD;
    // Leaving before anything is added keeps the line in place but blank, so the rewards after it
    // don't move up.
    if (!isGold && reward.type != R_GOODS) return;
    const NodePtr picture = Node::create(), icon = Node::create();
    picture->setPosition(kMiddle, 0);
    addPicture(*picture, CCLoadSprite::createSprite("icon_kuang.png"), kFrame);
    picture->addChild(icon);
    line.addChild(picture);
    if (isGold) addPicture(*icon, CCLoadSprite::createSprite("ui_gold.png"), kIcon);
    else LibaoCommonFunc::createItemInfoShow(reward, {.iconNode = icon.get(), .iconSize = kIcon});
    // The texts are set side by side: the count starts where the name ends, plus a gap. A name 80
    // wide puts it at 150.
    float x = kText;
    for (const std::string& text :
         {isGold ? getLang("151412") : CCCommonUtilsForLua::getNameById(reward.id), "x" + reward.count.text()}) {
        const auto label = Label::create(text, kFont);
        label->setAnchorPoint(0, 0.5F);
        label->setPosition(x, 0);
        line.addChild(label);
        x += label->getContentSize().width + kGap;
    }
}

void ConsumeActivityRewardCell::refreshCell(const Tier& tier) const {
    constexpr float kTitle = 26, kFoot = 8;
    // Taken from sizeOf(), so that the background fills just the room the list gives this row.
    // Positions count from the bottom, which is why the title is measured down from the height.
    const float height = sizeOf(tier).height;
    ui->m_sprBG->setContentSize(ui->m_sprBG->getContentSize().width, height);
    ui->m_btnTxt->setPositionY(height - kTitle);
    ui->m_btnTxt->setString(getLang("140553", tier.level, tier.rewardMax));
    const bool isReached = tier.costPoint >= tier.rewardMax;
    ui->m_buyTxt->setPositionY(height / 2);
    ui->m_buyTxt->setString(getLang(isReached ? "140556" : "115306"));
    ui->m_buyTxt->setColor(isReached ? colors::kGood : colors::kMuted);
    // A single reward stands in the upper line.
    ui->m_baseNode->setPositionY(tier.rewards.size() == 1 ? kFoot + kLine : kFoot);
    showRewardLines(*ui->m_baseNode, tier.rewards, kLine, drawReward);
}

std::shared_ptr<ConsumeActivityView> ConsumeActivityView::create() {
    const double end = ActivityController::getActObj(kEvent).endTime();
    // An end of zero or less counts as no event. Returning null here, before any sheets are
    // loaded, means that the player gets the hint and no view.
    if (end <= 0 || getWorldTime() >= end) {
        CCCommonUtilsForLua::flyHint(getLang("102517"));
        return nullptr;
    }
    for (const int sheets : {11, 101, 500}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    auto view = std::make_shared<ConsumeActivityView>();
    if (!ConsumeActivityView_ui::create(*view)) return nullptr;
    view->endTime_ = end;
    view->showAdvert();
    const bool hasRanking = isFunOpenByKey("new_rank_cost");
    view->ui->m_rankListNode->setVisible(hasRanking);
    if (hasRanking) addGlow(*view->ui->m_rankListPar);
    return view;
}

void ConsumeActivityView::showAdvert() const {
    // Each missing piece, be it the resource or the picture in it, ends the method early. What the
    // layout holds in m_showPicNode is removed only once the advert exists, so it stays as the
    // fallback.
    const std::string pack = ActivityController::getActObj(kEvent).getDyResName();
    if (!DynamicResourceController2::checkDynamicResource(pack)) return;
    CCLoadSprite::loadDynamicResourceByName(pack);
    constexpr char kAdvert[] = "57159_ad.png";
    const auto advert = CCLoadSprite::getSF(kAdvert) ? CCLoadSprite::createSprite(kAdvert) : nullptr;
    if (!advert) return;
    ui->m_showPicNode->removeAllChildren();
    advert->setAnchorPoint(0.5F, 0);
    // Mirrored with the layout, so that the advert leaves room for the texts.
    advert->setFlippedX(CCCommonUtilsForLua::isFlip());
    ui->m_showPicNode->addChild(advert);
}

void ConsumeActivityView::onEnter() {
    markAsShown(true);
    // Takes the mark back on leaving, so that it holds just as long as the screen is entered.
    atExit([] { markAsShown(false); });
    // Both observers are in place before the request goes out, since its reply reaches the view
    // only as a notification.
    CCSafeNotificationCenter::observe(this, kConsumeInfo,
                                      [this](const Value& info) { getDataBack(info.dictionary()); });
    CCSafeNotificationCenter::observe(this, kConsumeClaimed,
                                      [this](const Value& claimed) { getRewardBack(claimed.dictionary()); });
    std::make_shared<ConsumeActivityInfoCmd>()->send();
    countDown(ui->m_timeLeftLbl, worldTime(endTime_));
}

void ConsumeActivityView::getDataBack(const Dictionary& info) {
    // The faces are shown whatever the costType; the check after this concerns the tiers alone.
    if (const std::string faces = info.text("faceInfo"); !faces.empty()) showFaces(*ui->m_animShow, faces);
    // A reply of another costType leaves the tiers and the lists as they were.
    if (info.text("costType") != "1") return;
    tiers_ = readTiers(info);
    getLv_ = info.text("getLv");
    showTiers();
}

void ConsumeActivityView::getRewardBack(const Dictionary& claimed) {
    // The rewards are handed over first, so they are not lost to the early return when no tiers
    // have been read yet.
    GCMRewardController::retReward2(claimed["rewardArray"], true);
    if (tiers_.empty()) return;
    // Claimed levels pile up as text: "1,2" and a claim of 3 give "1,2,3". With nothing claimed
    // before, the text starts with a comma, and the empty piece from it matches no level.
    getLv_ += "," + claimed.text("getLv");
    const std::vector<std::string> taken = splitString(getLv_, ",");
    // A claim can only add to the flags: tiers that readTiers() marked by the level reached stay
    // marked even if they are missing from the text.
    for (Tier& tier : tiers_) tier.isGet = tier.isGet || std::ranges::count(taken, std::to_string(tier.level)) > 0;
    showTiers();
}

// The scrolling comes last because it reads the offsets of both lists, which depend on the rows
// just given to them.
void ConsumeActivityView::showTiers() {
    showHeader();
    ui->setTableViewDataSource<ConsumeActivityPointCell>(ui->m_stepList, tiers_);
    ui->setTableViewDataSource<ConsumeActivityRewardCell>(ui->m_rewardListNode, tiers_);
    scrollToFirstOpen();
}

void ConsumeActivityView::showHeader() const {
    // Any tier would do, as all carry the same points. Negative points count as 0.
    const double points = tiers_.empty() ? 0 : std::max(0.0, tiers_.front().costPoint);
    // With points exactly at its end a tier still holds them, and nothing is needed.
    const auto tier = std::ranges::find_if(
        tiers_, [points](const Tier& each) { return each.rewardMin <= points && points <= each.rewardMax; });
    // With tiers 0 to 100 and 100 to 300, 150 points need 150 more. At exactly 100 the first tier
    // is found, so the need is 0 and the label stays empty. Points outside every tier also need
    // nothing.
    const double needed = tier == tiers_.end() ? 0 : tier->rewardMax - points;
    ui->m_shouldBuyLabel->setString(std::ranges::all_of(tiers_, &Tier::isGet) ? getLang("133265")
                                    : needed > 0                              ? getLang("140551", CC_CMDITOA(needed))
                                                                              : std::string());
    ui->m_hasBuyLabel->setString(getLang("140550", CC_CMDITOA(points)));
    ui->m_listTitleLabel->setString(getLang("140552"));
}

/// The last tier that was reached stays in view on the way, and the rewards begin with the next one.
void ConsumeActivityView::scrollToFirstOpen() const {
    const auto open = std::ranges::find(tiers_, false, &Tier::isGet);
    // With the first tier still open, or no tiers at all, both lists stay at their start. If every
    // tier is claimed, open is the end and reached counts them all.
    if (open == tiers_.begin()) return;
    const auto reached = static_cast<float>(open - tiers_.begin());
    TableView& steps = *ui->m_stepList;
    // One cell less than the number reached: after three tiers the offset is -200, which puts the
    // third at the left edge. The next line keeps it between the list's smallest offset and 0.
    const float there = -(reached - 1) * ConsumeActivityPointCell::kSize.width;
    steps.setContentOffset({std::min(0.0F, std::max(there, steps.minContainerOffset().x)), 0});
    // Rows differ in height, so the heights of the claimed tiers are added up one by one: rows of
    // 130 and 170 make 300.
    float above = 0;
    for (auto tier = tiers_.begin(); tier != open; ++tier) above += ConsumeActivityRewardCell::sizeOf(*tier).height;
    TableView& rewards = *ui->m_rewardListNode;
    const float top = rewards.minContainerOffset().y;
    // The list's smallest offset shows its top, and adding to it moves down the rows. The cap at 0
    // stops at the last row, and the outer max keeps a list shorter than its window at the top.
    rewards.setContentOffset({0, std::max(top, std::min(top + above, 0.0F))});
}

void ConsumeActivityView::onClickRankList() {
    // Copied before the view closes, so that opening the ranking needs nothing from a view that
    // may be gone.
    const double end = endTime_;
    closeSelf();
    openEventRanking("9450311", "continuedcost", end);
}

}  // namespace
