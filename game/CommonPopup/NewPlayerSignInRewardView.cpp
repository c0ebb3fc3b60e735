// What a new player gets on each of the first seven days that he comes.
#include <array>
#include <utility>

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "NewPlayerSignInRewardCell_ui.h"
#include "NewPlayerSignInRewardView_ui.h"
#include "engine/ScrollView.h"
#include "game/CommonPopup/Merchant/MerchantShining.h"
#include "game/utility/NewPlayerSupplies.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardLook.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/GuideController.h"
#include "host/ImperialScene.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/PortActController.h"
#include "host/RewardController.h"

namespace {

constexpr int kDays = 7;

// What the head of the view shows for a day: the language id of its tip and the frame of its
// picture.
struct DayKind {
    const char* tip;
    const char* picture;
};
constexpr DayKind kResources{"151655", "newplayer_resourceBg.png"}, kItems{"151656", "newplayer_goodsBg.png"},
    kEquipment{"151657", "newplayer_equipBg.png"};
// Indexed by the day less one: day 5 is kKinds[4], the only one with equipment.
constexpr DayKind kKinds[kDays] = {kResources, kItems, kResources, kItems, kEquipment, kResources, kItems};

// These days get glittering particles in create().
constexpr bool isHighlighted(int day) { return day == 2 || day == 4 || day == 7; }

// Days count from one throughout, and 0 means none; arrays are indexed by the day less one.
// refresh() reads the state of the host and then calls view(), which shows the rewards of one day,
// whether today's or one that the player tapped.
class NewPlayerSignInRewardView : public PopupBaseView {
public:
    static std::shared_ptr<NewPlayerSignInRewardView> create();

    void onEnter() override;
    void onExit() override;
    // Only a touch that begins on one of the days is taken.
    bool onTouchBegan(float x, float y) override { return dayAt(x, y) > 0; }
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override {
        // The finger may have left the days before it was lifted; dayAt() then gives 0 and the
        // view stays as it is.
        if (const int day = dayAt(x, y)) view(day);
    }
    Node* getGuideNode(std::string_view key) override;
    void onClickRwdBtn();
    void onClickTipBtn() { showNewPlayerRules(); }

    std::shared_ptr<NewPlayerSignInRewardView_ui> ui;

private:
    /// The layout's nodes of a day.
    struct Day {
        // days() fills these by position, so their order has to match the lists there.
        Node* area;
        Sprite *open, *closed;
        Label* label;
    };
    std::array<Day, kDays> days() const;

    int dayAt(float x, float y) const;
    /// That day's reward was taken, or missed.
    bool isOver(int day) const { return day < today_ || (day == today_ && claimed_); }
    void refresh();
    void view(int day);

    bool claimed_ = false;
    // Can lie beyond kDays, so check it before using it as an index.
    int today_ = 0;
    // The day whose rewards are listed, which need not be today.
    int viewed_ = 0;
    // Empty for days without particles, and emptied again when view() takes a day's particles
    // away.
    std::array<NodePtr, kDays> shines_;
};

class NewPlayerSignInRewardCell : public TableViewCell {
public:
    void refreshCell(const RewardEntry& reward);

    std::shared_ptr<NewPlayerSignInRewardCell_ui> ui;
};

const ScreenRows screens{{"NewPlayerSignInRewardView", creates<&NewPlayerSignInRewardView::create>, {}, Shown::Full}};

std::shared_ptr<NewPlayerSignInRewardView> NewPlayerSignInRewardView::create() {
    auto view = std::make_shared<NewPlayerSignInRewardView>();
    if (!NewPlayerSignInRewardView_ui::create(*view)) return nullptr;
    view->setTitleName(getLang("106035"));
    const auto days = view->days();
    for (int day = 1; day <= kDays; ++day) {
        const Day& node = days[day - 1];
        node.label->setString(getLang("106036", day));
        if (!isHighlighted(day)) continue;
        const auto shine = Node::create();
        const Size size = node.area->getContentSize();
        shine->setPosition(size.width / 2, size.height / 2);
        shine->setScale(0.6f);
        for (const char* effect : {"5DayPackage_0", "5DayPackage_1", "5DayPackage_2"}) {
            addParticle(*shine, effect);
        }
        // The particles hang on the day's area, in the middle of it; the pointer kept below lets
        // view() remove them later.
        node.area->addChild(shine);
        view->shines_[day - 1] = shine;
    }
    return view;
}

std::array<NewPlayerSignInRewardView::Day, kDays> NewPlayerSignInRewardView::days() const {
    return {{{ui->m_rd1Node, ui->m_rd1Open, ui->m_rd1Close, ui->m_rd1Label},
             {ui->m_rd2Node, ui->m_rd2Open, ui->m_rd2Close, ui->m_rd2Label},
             {ui->m_rd3Node, ui->m_rd3Open, ui->m_rd3Close, ui->m_rd3Label},
             {ui->m_rd4Node, ui->m_rd4Open, ui->m_rd4Close, ui->m_rd4Label},
             {ui->m_rd5Node, ui->m_rd5Open, ui->m_rd5Close, ui->m_rd5Label},
             {ui->m_rd6Node, ui->m_rd6Open, ui->m_rd6Close, ui->m_rd6Label},
             {ui->m_rd7Node, ui->m_rd7Open, ui->m_rd7Close, ui->m_rd7Label}}};
}

void NewPlayerSignInRewardView::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_NEW_PLAYER_REWARD, [this] { refresh(); });
    refresh();
}

void NewPlayerSignInRewardView::onExit() {
    constexpr int kHarbour = 9990013;
    // Happens at every exit, whether or not a reward was taken. Without a city scene there is
    // nothing to move.
    if (const auto city = host::ImperialScene::getInstance()) city.onMoveToSpeBuildAndPlay(kHarbour, 1.5f);
}

int NewPlayerSignInRewardView::dayAt(float x, float y) const {
    const auto all = days();
    for (int day = 1; day <= kDays; ++day) {
        if (isTouchInside(all[day - 1].area, x, y)) return day;
    }
    return 0;
}

void NewPlayerSignInRewardView::refresh() {
    claimed_ = PortActController::getNewHaveGetReward();
    // While the reward is still to be taken, today is one past the host's number: 2 gives day 3.
    // Once it is taken, the number itself is today.
    today_ = PortActController::getNewLoginDay() + (claimed_ ? 0 : 1);
    // Guards the index into kKinds. Outside the seven days, the tip and the picture keep what they
    // had.
    if (today_ >= 1 && today_ <= kDays) {
        const DayKind& kind = kKinds[today_ - 1];
        ui->m_tipTxt2->setString(getLang(kind.tip));
        constexpr float kPicture = 208;
        ui->m_bgPic->setFrame(kind.picture);
        CCCommonUtilsForLua::setSpriteMaxSize(ui->m_bgPic, kPicture, true);
    }
    int day = 0;
    for (const Day& node : days()) {
        ++day;
        // With today_ at 3, days 1 to 3 show the open picture and days 4 to 7 the closed one.
        // Today's is larger, and those already over are grey.
        node.open->setVisible(day <= today_);
        node.open->setScale(day == today_ ? 0.75f : 0.6f);
        node.open->setGray(isOver(day));
        node.closed->setVisible(day > today_);
    }
    // Every refresh returns to today, also when the player was looking at another day.
    view(today_);
}

void NewPlayerSignInRewardView::view(int day) {
    viewed_ = day;
    // A day without known supplies gives an empty list, which also clears the rows of the day
    // shown before.
    ui->setTableViewDataSource<NewPlayerSignInRewardCell>(ui->m_infoList,
                                                          newPlayerSupplies(day).value_or(std::vector<RewardEntry>()));
    // Other days can be looked at, but only today's reward can be taken, and only once.
    ui->m_rwdBtn->setEnabled(!claimed_ && day == today_);
    CCCommonUtilsForLua::setButtonTitle(ui->m_rwdBtn, getLang(isOver(day) ? "180015" : "111052"));
    int each = 0;
    for (const Day& node : days()) {
        ++each;
        NodePtr& shine = shines_[each - 1];
        // The entry is emptied as its node is removed, so later calls find nothing to remove. The
        // pointer handed out by exchange keeps the node alive until removeFromParent() is done.
        if (shine && isOver(each)) std::exchange(shine, nullptr)->removeFromParent();
        const bool isLast = each == kDays;
        // The chosen day is drawn larger. The last day has smaller scales of its own: 0.74 and
        // 0.66 instead of 1.0 and 0.84.
        node.closed->setScale(each == day ? (isLast ? 0.74f : 1.0f) : (isLast ? 0.66f : 0.84f));
        // The x is that of the area's parent, since the area's own position is relative to that
        // parent.
        if (each == day) ui->m_select->setPositionX(node.area->getParent()->getPositionX());
    }
}

void NewPlayerSignInRewardView::onClickRwdBtn() {
    PortActController::startGetNewPlayerRD();
    // Logs the viewed day plus ten, so day 3 is logged as 13.
    postEventLog("materials_for_novice", {{"type", viewed_ + 10}}, false);
}

Node* NewPlayerSignInRewardView::getGuideNode(std::string_view key) {
    // Sets what happens when the guide's step is done: first the action, then the notification
    // that moves the guide on. The key is copied into a string because a string_view may no longer
    // be valid when the callback runs.
    const auto then = [this, step = std::string(key)](std::function<void()> action) {
        GuideController::setCallback(tied(this, [step, action = std::move(action)] {
            action();
            CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, step);
        }));
    };
    if (key == "LUA_NEWRD_get") {
        then([this] { onClickRwdBtn(); });
        return ui->m_rwdBtn;
    }
    if (key == "LUA_NEWRD_next") {
        then([this] { view(2); });
        return ui->m_rd2Node;
    }
    // For other keys there is no node, and the guide's callback is left alone.
    return nullptr;
}

void NewPlayerSignInRewardCell::refreshCell(const RewardEntry& reward) {
    constexpr float kPicture = 70;
    // A cell may have shown another reward before. Everything is cleared first, because the early
    // returns below would otherwise leave old parts standing.
    ui->m_picNode->removeAllChildren();
    ui->m_shineNode->removeAllChildren();
    ui->m_bg->setFrame("icon_kuang.png");
    ui->m_nameLabel->setString("");
    ui->m_numLabel->setString("");
    // A negative type marks an empty row: it stays blank with the plain frame.
    if (reward.type < 0) return;
    // Goods and equipment take their look from their own data; all other types are drawn with a
    // resource icon.
    const RewardLook look =
        reward.type == R_GOODS ? recordLook(reward)
        : reward.type == R_EQUIP
            ? itemLook(reward)
            : RewardLook{{}, CCCommonUtilsForLua::getResourceIconByType(reward.type), CCLoadSpriteType_RESOURCE};
    look.draw(*ui->m_picNode, {.picture = kPicture});
    ui->m_nameLabel->setString(RewardController::getNameByType(reward.type, reward.id, true));
    ui->m_numLabel->setString(" +" + reward.count.text());
    // Without a colour the plain frame set above stays, as it does when the colour's frame can't
    // be found.
    if (look.color < 0) return;
    const std::string frame = CCCommonUtilsForLua::getToolKuangByColor(look.color);
    if (CCLoadSprite::getSF(frame)) ui->m_bg->setFrame(frame);
    // Only colours 4 and 5 get the shine.
    if (look.color != 4 && look.color != 5) return;
    const auto shine = MerchantShining::create({251, 183, 40}, {610, 118});
    shine->showEff2(true);
    ui->m_shineNode->addChild(shine);
}

}  // namespace
