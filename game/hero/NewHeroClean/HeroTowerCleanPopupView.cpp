// Sweeps the layers of the hero tower that the player has cleared before, for stamina, and buys more challenges.
#include <algorithm>
#include <array>
#include <memory>
#include <vector>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "HeroTowerCleanCell_ui.h"
#include "HeroTowerCleanPopupView_ui.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "game/skill/SkillNotifications.h"
#include "game/utility/PanelPopup.h"
#include "host/ActivityController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/GCMRewardController.h"
#include "host/GameClock.h"
#include "host/HeroTowerController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/WorldController.h"
#include "host/YesNoDialog.h"

namespace {

/// Layers were swept or challenges bought: the reply.
constexpr Notification kTowerSwept{"hero_tower_clean"};
/// For the host's own screen of the tower.
constexpr Notification kTowerChanged{"HTHV_OpenCallBack"};

/// Takes in what a sweep or a purchase has changed, whether or not the popup is still open.
class TowerCmd : public LuaCommandBase {
public:
    using LuaCommandBase::LuaCommandBase;

protected:
    // The tower's data and the stamina are stored before anything is posted, because the popup
    // reads both from the controllers when kTowerSwept reaches it.
    void onReply(const Dictionary& params) override {
        HeroTowerController::updateHeroTowerData(params);
        const Array swept = params.array("quickBattleLayerList");
        // A reply with neither list leaves the stamina alone; onRefresh uses the same test to
        // ignore it.
        if (!swept.empty() || !params.array("layerlist").empty()) takeStamina(params);
        Array rewards;
        // Puts the rewards of all layers into one list, so that they are handed over together:
        // layers with 3 and 2 rewards make one call with 5.
        for (const Dictionary& layer : swept.records()) {
            for (const Value& reward : layer.array("reward")) rewards.add(reward);
        }
        if (!rewards.empty()) GCMRewardController::retReward2(rewards, false);
        CCSafeNotificationCenter::postNotification(kTowerSwept, params);
        CCSafeNotificationCenter::postNotification(kTowerChanged);
        CCSafeNotificationCenter::postNotification(kStaminaChanged);
    }

private:
    /// What the reply doesn't tell stays as it is.
    static void takeStamina(const Dictionary& params) {
        // A value below 0 is stored as 0.
        if (params.has("stamina")) WorldController::setCurrentStamine(std::max(params.integer("stamina"), 0));
        if (params.has("lastStaminaTime")) WorldController::setLastStamineTime(params.number("lastStaminaTime"));
    }
};

// This command and the next differ only in the name they send; TowerCmd handles the reply of both.
class HeroTowerCleanInfoCmd : public TowerCmd {
public:
    HeroTowerCleanInfoCmd() : TowerCmd("generalchallenge.quickBattle") {}
};

class HeroTowerBuyTimesCmd : public TowerCmd {
public:
    HeroTowerBuyTimesCmd() : TowerCmd("generalchallenge.buycountall") {}
};

int stamina() { return std::max(WorldController::currentStamine(), 0); }

}  // namespace

// Shows how many layers can be swept, their cost and the stamina. The buttons only send commands;
// the reply is stored by TowerCmd and comes back through kTowerSwept, upon which onRefresh reads
// the numbers again and lists the swept layers.
class HeroTowerCleanPopupView : public PanelPopup {
public:
    static std::shared_ptr<HeroTowerCleanPopupView> create();

    void onEnter() override;
    // The command names no layers: layers_ and cost_ serve only the labels and the button.
    void onChallengeClick() { std::make_shared<HeroTowerCleanInfoCmd>()->send(); }
    void onAddChallengeTimes();
    void onAddTimesClick() {
        constexpr char kStaminaItem[] = "200381";
        openDialog("ItemGetMethodView", {kStaminaItem});
    }

    std::shared_ptr<HeroTowerCleanPopupView_ui> ui;

private:
    void refresh();
    void showStamina() const;
    void onRefresh(const Dictionary& reply);

    /// Layers to sweep and what they cost together, as last told.
    int layers_ = 0, cost_ = 0;
};

/// A swept layer with its rewards.
class HeroTowerCleanCell : public TableViewCell {
public:
    void refreshCell(const Dictionary& layer);

    std::shared_ptr<HeroTowerCleanCell_ui> ui;
};

namespace {

const ScreenRows screens{{"HeroTowerCleanPopupView", creates<&HeroTowerCleanPopupView::create>}};

}  // namespace

std::shared_ptr<HeroTowerCleanPopupView> HeroTowerCleanPopupView::create() {
    constexpr int kSheets = 11;
    auto view = std::make_shared<HeroTowerCleanPopupView>();
    if (!HeroTowerCleanPopupView_ui::create(*view)) return nullptr;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside);
    return view;
}

void HeroTowerCleanPopupView::onEnter() {
    CCSafeNotificationCenter::observe(this, kTowerSwept, [this](const Value& reply) { onRefresh(reply.dictionary()); });
    // A change of the player's items touches only the stamina and the button; layers and cost stay
    // as last read.
    CCSafeNotificationCenter::observe(this, {MSG_REFREASH_TOOL_DATA}, [this] { showStamina(); });
    refresh();
}

void HeroTowerCleanPopupView::refresh() {
    layers_ = HeroTowerController::getCanCleanLayerNum();
    // The cost of all layers together: 6 layers at 5 each make 30. showStamina compares with both
    // numbers, so it comes last.
    cost_ = layers_ * HeroTowerController::cleanNeedEnerge();
    ui->m_challengeNum->setString(getLang("169823", layers_));
    ui->m_challengeNum->setColor(layers_ > 0 ? colors::kText : colors::kRed);
    ui->m_challengeNum2->setString(getLang("169824", cost_));
    showStamina();
}

void HeroTowerCleanPopupView::showStamina() const {
    ui->m_monsterLabel->setString(getLang("169825", stamina()));
    // Red means too little for all layers, which doesn't yet close the button.
    ui->m_monsterLabel->setColor(stamina() < cost_ ? colors::kRed : colors::kText);
    // Stamina for a single layer is enough. With 6 layers for 30 and a stamina of 12 the label is
    // red, but 12 is not below 30 / 6 = 5 and the button works. cost_ is a multiple of layers_, so
    // the division loses nothing, and testing layers_ first avoids dividing by 0.
    ui->m_challengeBtn->setEnabled(layers_ > 0 && stamina() >= cost_ / layers_);
}

void HeroTowerCleanPopupView::onRefresh(const Dictionary& reply) {
    std::vector<Dictionary> layers;
    for (const Dictionary& layer : reply.array("quickBattleLayerList").records()) layers.push_back(layer);
    if (layers.empty() && reply.array("layerlist").empty()) return;
    refresh();
    // If only `layerlist` came, the numbers are new but the list keeps the layers swept before.
    if (!layers.empty()) ui->setTableViewDataSource<HeroTowerCleanCell>(ui->m_infoList, std::move(layers));
}

void HeroTowerCleanPopupView::onAddChallengeTimes() {
    // Read once, so that the check, the text and `holds` speak of the same number.
    const int count = HeroTowerController::getCleanCanBuyTimes();
    // The first reason that applies is told: VIP time that is over, then VIP challenges still
    // left, then nothing to buy. A count of 0 is thus named only to a player whose VIP time runs
    // and who has none of those challenges left.
    const char* refusal = GlobalData::playerInfo().vipEndTime() < getWorldTime() ? "164856"
                          : HeroTowerController::getCleanVipLeftTimes() > 0      ? "164844"
                          : count <= 0                                           ? "164843"
                                                                                 : nullptr;
    if (refusal) {
        YesNoDialog::show(getLang(refusal));
        return;
    }
    // `holds` turns false once the number that can be bought differs from the one in the text. The
    // money is asked of the controller at each call, for the text as for the price.
    askToPay(this, {.text = [count] { return getLang("169829", count, HeroTowerController::getCleanCanBuyMoney()); },
                    .price = [] { return HeroTowerController::getCleanCanBuyMoney(); },
                    .holds = [count] { return HeroTowerController::getCleanCanBuyTimes() == count; },
                    .pay = [](int) { std::make_shared<HeroTowerBuyTimesCmd>()->send(); }});
}

// Must set or clear whatever an earlier layer left behind, because a table view uses its cells
// again for other rows.
void HeroTowerCleanCell::refreshCell(const Dictionary& layer) {
    constexpr float kPicture = 80;
    const std::array places{ui->m_iconNode1, ui->m_iconNode2, ui->m_iconNode3, ui->m_iconNode4};
    const std::array pictures{ui->node_spr1, ui->node_spr2, ui->node_spr3, ui->node_spr4};
    const std::array counts{ui->txt_rewardNum1, ui->txt_rewardNum2, ui->txt_rewardNum3, ui->txt_rewardNum4};
    ui->txt_title->setString(getLang(fieldOf(layer["id"], "name")));
    const Array rewards = layer.array("reward");
    // There are four places: of six rewards the first four are shown, and with two the last two
    // places are hidden.
    for (std::size_t i = 0; i < places.size(); ++i) {
        places[i]->setVisible(i < rewards.size());
        counts[i]->setString("");
        if (i >= rewards.size()) continue;
        const Dictionary reward = rewards[i].dictionary(), won = reward.dictionary("value");
        // Without this the new icon would lie over the one from an earlier layer.
        pictures[i]->removeAllChildren();
        // Whatever isn't goods is drawn as equipment, so another type of reward would need a
        // branch of its own here.
        if (reward.integer("type") == R_GOODS)
            CCCommonUtilsForLua::createGoodsIcon(won["itemId"], pictures[i], {kPicture, kPicture});
        else host::ActivityController::createEquipIcon(pictures[i], won["itemId"], kPicture);
        // An amount of 5 reads "x5"; with 0 the text stays empty, as set above.
        if (won.number("rewardAdd") > 0) counts[i]->setString("x" + won.text("rewardAdd"));
    }
}
