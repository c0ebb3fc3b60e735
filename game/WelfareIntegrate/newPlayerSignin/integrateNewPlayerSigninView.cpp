// The welfare center's page of the new player's supplies: seven days, one to take each time that he comes.
#include <array>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/NewPlayerSupplies.h"
#include "game/utility/WelfareTips.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/PortActController.h"
#include "integrateNewPlayerSigninCell_ui.h"
#include "integrateNewPlayerSigninView_ui.h"

namespace {

// Lists the new player's supplies by day and lets the next one be taken. refreshView joins each
// day's rewards with the login progress in PortActController, and the cells derive their buttons
// from that. A claim only starts the request; when MSG_NEW_PLAYER_REWARD arrives, the view
// rebuilds its rows and updates the page's tips.
constexpr char kKey[] = "integrateNewPlayerSignin";
constexpr int kDays = 7;

struct SupplyDay {
    std::vector<RewardEntry> rewards;
    // Counts from 1 to kDays, unlike an index.
    int day = 0;
    /// The day to take next.
    int today = 0;
    // True once a reward has been taken today, which keeps the next day's button disabled although
    // its turn has come.
    bool getRewardToday = false;
};

class integrateNewPlayerSigninCell : public TableViewCell {
public:
    void refreshCell(const SupplyDay& row);
    void onClickRwdBtn();
    void onClickTipBtn1() { showItemInfo(0); }
    void onClickTipBtn2() { showItemInfo(1); }
    void onClickTipBtn3() { showItemInfo(2); }
    void onClickTipBtn4() { showItemInfo(3); }
    void onClickTipBtn5() { showItemInfo(4); }

    std::shared_ptr<integrateNewPlayerSigninCell_ui> ui;

private:
    // The slot counts from 0, so the button numbered 1 asks for rewards[0].
    void showItemInfo(std::size_t slot) const;

    // A copy of the row last shown, kept because the taps come after refreshCell has returned.
    SupplyDay row_;
};

class integrateNewPlayerSigninView : public Node {
public:
    static std::shared_ptr<integrateNewPlayerSigninView> create(Size viewSize);

    void onEnter() override;
    void onClickTipBtn() { showNewPlayerRules(); }

    std::shared_ptr<integrateNewPlayerSigninView_ui> ui;

private:
    void refreshView();
};

class integrateNewPlayerSigninController : public WelfarePage {
public:
    // Needs the test switch, supplies to show, fewer than seven days taken and the feature's own
    // switch. A login day of 6 still leaves day 7 to take; at 7 the page closes.
    bool checkOpen() const override {
        return CCCommonUtilsForLua::isTestPlatformAndServer("guide_3") &&
               !PortActController::m_newPalyerRDMap().empty() && PortActController::m_newLoginDay() < kDays &&
               isFunOpenByKey("novice_rewards");
    }
    // One tip as long as today's reward hasn't been taken, whichever day it belongs to.
    int getTipsCount() const override { return PortActController::getNewHaveGetReward() ? 0 : 1; }
    NodePtr createView(Size viewSize) const override { return integrateNewPlayerSigninView::create(viewSize); }
    std::string getObjName() const override { return getLang("106035"); }
    NodePtr getObjIcon() const override {
        constexpr char kIcon[] = "NewPlayerSignin_vq.png";
        // Returns null when the frame isn't loaded, so the caller has to cope with a page without
        // an icon.
        return CCLoadSprite::getSF(kIcon) ? CCLoadSprite::createSprite(kIcon) : nullptr;
    }
};

const WelfarePageRow page(kKey, [] { return std::make_shared<integrateNewPlayerSigninController>(); });
const ScreenRows screens{
    {"integrateNewPlayerSigninView", creates<&integrateNewPlayerSigninView::create>, {Array{640, 900}}, Shown::Node}};

void integrateNewPlayerSigninCell::refreshCell(const SupplyDay& row) {
    constexpr float kIcon = 58;
    row_ = row;
    struct Slot {
        Node* node;
        Node* icon;
        Label* number;
    };
    // The layout has five fixed places. Three rewards fill the first three and hide the rest;
    // rewards after the fifth aren't shown.
    const std::array<Slot, 5> slots{{{ui->m_pNode1, ui->m_iconNode1, ui->m_numLabel1},
                                     {ui->m_pNode2, ui->m_iconNode2, ui->m_numLabel2},
                                     {ui->m_pNode3, ui->m_iconNode3, ui->m_numLabel3},
                                     {ui->m_pNode4, ui->m_iconNode4, ui->m_numLabel4},
                                     {ui->m_pNode5, ui->m_iconNode5, ui->m_numLabel5}}};
    std::size_t place = 0;
    for (const Slot& slot : slots) {
        // A negative type marks an entry with nothing to show. Its place is hidden but not closed
        // up, so place and reward index stay equal, as showItemInfo needs.
        const bool isUsed = place < row.rewards.size() && row.rewards[place].type >= 0;
        // Set for unused places too, since a cell may be refreshed with a row that has fewer
        // rewards than the one before.
        slot.node->setVisible(isUsed);
        if (isUsed) {
            const RewardEntry& reward = row.rewards[place];
            LibaoCommonFunc::createRewardItemTouchNode(reward, {.iconNode = slot.icon, .iconSize = kIcon});
            slot.number->setString(reward.countText());
        }
        ++place;
    }
    // With a login day of 2, today is 3: days 1 and 2 read as taken, day 3 can be claimed unless
    // getRewardToday is set, and days 4 to 7 show the claim title on a disabled button.
    const bool isTaken = row.day < row.today;
    CCCommonUtilsForLua::setButtonTitle(ui->m_rwdBtn, getLang(isTaken ? "180015" : "111052"));
    ui->m_rwdBtn->setEnabled(row.day == row.today && !row.getRewardToday);
    ui->m_pLabelDay->setString(getLang("106036", CC_CMDITOA(row.day)));
}

void integrateNewPlayerSigninCell::onClickRwdBtn() {
    // The call names no day; row_.day goes only into the event log.
    PortActController::startGetNewPlayerRD();
    postEventLog("materials_for_novice", {{"type", row_.day}}, false);
}

void integrateNewPlayerSigninCell::showItemInfo(std::size_t slot) const {
    // The same test that hides a place in refreshCell, repeated here so that a tap on an unused
    // place does nothing and never reads past the rewards.
    if (slot >= row_.rewards.size() || row_.rewards[slot].type < 0) return;
    const RewardEntry& reward = row_.rewards[slot];
    // Ids below WorldResource_Max are kinds of resource, not items, and get a hint with the name
    // alone.
    if (const int kind = Value(reward.id).integer(); kind < WorldResourceType::WorldResource_Max)
        return LuaController::flyHint(CCCommonUtilsForLua::getResourceNameByType(kind));
    const std::string text = LibaoCommonFunc::descriptionOf(reward);
    // The line break comes only with a description, so an item without one shows just its name.
    LuaController::flyHint(LibaoCommonFunc::itemName(reward.id) + (text.empty() ? "" : "\n" + text));
}

std::shared_ptr<integrateNewPlayerSigninView> integrateNewPlayerSigninView::create(Size viewSize) {
    auto view = std::make_shared<integrateNewPlayerSigninView>();
    if (!integrateNewPlayerSigninView_ui::create(*view, ViewType::Titled, viewSize)) return nullptr;
    postEventLog("ShowIntegrateNewPlayerSigninView");
    return view;
}

void integrateNewPlayerSigninView::onEnter() {
    // Drawn at each entering, because messages sent while the page was away were not heard.
    refreshView();
    CCSafeNotificationCenter::observe(this, MSG_NEW_PLAYER_REWARD, [this] {
        refreshView();
        tellWelfareTips(kKey);
    });
}

void integrateNewPlayerSigninView::refreshView() {
    std::vector<SupplyDay> rows;
    for (int day = 1; day <= kDays; ++day) {
        // A day without supplies is left out, so the table may have fewer than seven rows; the
        // others keep their own day numbers. The login day counts the days already taken, hence
        // the + 1 for the next.
        if (auto rewards = newPlayerSupplies(day))
            rows.push_back({std::move(*rewards), day, PortActController::getNewLoginDay() + 1,
                            PortActController::getNewHaveGetReward()});
    }
    ui->updateTableViewDataSource<integrateNewPlayerSigninCell>(ui->m_listTableView, std::move(rows));
}

}  // namespace
