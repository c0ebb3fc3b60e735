// The player's own flowers: his places in the ranking, and what the first places bring.
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "FlowerReward_ui.h"
#include "PlayerFlowerView_lua_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/player/FlowerParts.h"
#include "game/utility/LibaoCommonFunc.h"
#include "host/ActivityController.h"
#include "host/AllianceManager.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/FaqHelper.h"
#include "host/Flowers.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"

/// One thing that a place brings; a press on it tells what it is, unless it is equipment.
class FlowerReward : public Layer {
public:
    // Gives nullptr when the layout can't be built; showRewards() then skips this reward.
    static std::shared_ptr<FlowerReward> create(const RewardEntry& reward) {
        constexpr float kIcon = 80;
        auto view = std::make_shared<FlowerReward>();
        if (!FlowerReward_ui::create(*view)) return nullptr;
        Node* icon = view->ui->m_iconNode;
        // Equipment gets its icon from a function of its own, which sets up no touch here. The
        // other types go through the common one with beTouch on.
        if (reward.type == R_EQUIP) host::ActivityController::createEquipIcon(icon, reward.id, kIcon);
        else LibaoCommonFunc::createItemInfoShow(reward, {.iconNode = icon, .iconSize = kIcon, .beTouch = true});
        view->ui->m_numLabel->setString(reward.count.text());
        return view;
    }

    std::shared_ptr<FlowerReward_ui> ui;
};

// Shows the player's own flowers and places, with one page for his server and one for all servers
// where that function is open. The host holds the data: onEnter() asks for the ranking, and its
// update message leads to show(), which fills the whole page from Flowers.
class PlayerFlowerView : public PopupBaseView {
public:
    static std::shared_ptr<PlayerFlowerView> create();

    void onEnter() override;
    void onRecordBtnClick() {
        // Called before the dialog opens, so that a fresh list is already asked for when
        // FlowerRecordView shows the records it finds.
        seeNews();
        openDialog("FlowerRecordView", {GlobalData::playerInfo().uid()});
    }
    void onRankBtnClick() {
        constexpr int kFlowers = 7;
        seeNews();
        openFull("PlayerRankListView", {kFlowers});
    }
    void onLobbingBtnClick() { canvass_->press(); }
    void onHelpBtnClick() { FaqHelper::showSingleFAQ("45238"); }
    void onClickRankBtn1() { show(FlowerRewardState::Local); }
    void onClickRankBtn2() { show(FlowerRewardState::Global); }

    std::shared_ptr<PlayerFlowerView_lua_ui> ui;

private:
    enum class FlowerRewardState : int { Local = 1, Global = 2 };

    void seeNews() {
        // The records known by now may lack them.
        if (Flowers::hasNewFlowerMsg() && !Flowers::ownRecords().empty())
            Flowers::getFlowerRecord(GlobalData::playerInfo().uid());
        ui->m_nNode->setVisible(false);
        // Comes last, since the check above has to see whether there was news before it is marked
        // as seen.
        Flowers::setNewsSeen();
    }
    void show(FlowerRewardState page);
    void showPlaces() const;
    void showPlate() const;
    void showRewards() const;

    FlowerRewardState page_ = FlowerRewardState::Global;
    // Set in onEnter(). Without pages the Local one is shown and its plate is a fixed text.
    bool hasPages_ = false;
    FlowerCanvass* canvass_ = nullptr;
};

namespace {

const ScreenRows screens{{"PlayerFlowerView",
                          creates<&PlayerFlowerView::create>,
                          {},
                          Shown::Full,
                          "m_rankBtn: the ranking keeps its waiting sign until a list has come"}};

std::string placeText(int place) {
    constexpr int kLastPlace = 5000;
    // Place 5000 is written as "5000", place 5001 and those after it as "5000+".
    return place > kLastPlace ? std::to_string(kLastPlace) + "+" : std::to_string(place);
}

}  // namespace

std::shared_ptr<PlayerFlowerView> PlayerFlowerView::create() {
    auto view = std::make_shared<PlayerFlowerView>();
    if (!PlayerFlowerView_lua_ui::create(*view)) return nullptr;
    const PlayerInfo player = GlobalData::playerInfo();
    const FlowerLord lord{
        player.uid(),
        player.name(),
        player.isInAlliance() ? player.get<HostRef>("allianceInfo").get<std::string>("shortName") : "",
        player.get<std::string>("pic"),
        player.get<int>("picVer"),
        player.get<int>("flowerNum")};
    FlowerHead(*view->ui).show(lord);
    const auto canvass = FlowerCanvass::create(view->ui->m_lobbingBtn, lord);
    // The child list keeps the canvass alive; this pointer is for the button's handler alone.
    view->canvass_ = canvass.get();
    view->addChild(canvass);
    return view;
}

void PlayerFlowerView::onEnter() {
    setTitleName(getLang("164241"));
    // Has to be known before the message below can arrive, because its handler chooses the page by
    // it.
    hasPages_ = isFunOpenByKey("flowers_all_sev");
    ui->node_changePage->setVisible(hasPages_);
    // These three stand in the place of the page buttons, so either they or the buttons are
    // visible.
    for (Node* title : std::initializer_list<Node*>{ui->m_info1Label, ui->img_TitleBg, ui->img_rewardWordBg})
        title->setVisible(!hasPages_);
    ui->m_nNode->setVisible(Flowers::hasNewFlowerMsg());
    // Registered before the request at the end, so that an answer given during that call isn't
    // missed. Until it comes, places and rewards are not filled in.
    CCSafeNotificationCenter::observe(this, MSG_FLOWER_RWD_UPDATE, [this] {
        ui->m_nNode->setVisible(Flowers::hasNewFlowerMsg());
        // Each update opens the Global page again where there are pages, whichever one the player
        // had chosen.
        show(hasPages_ ? FlowerRewardState::Global : FlowerRewardState::Local);
    });
    Flowers::startGetFlowerRank();
}

void PlayerFlowerView::show(FlowerRewardState page) {
    // Set first, as the three functions below read page_ to choose what they show.
    page_ = page;
    ui->m_rankBtn1->setEnabled(page != FlowerRewardState::Local);
    ui->m_rankBtn2->setEnabled(page != FlowerRewardState::Global);
    showPlaces();
    showPlate();
    showRewards();
}

void PlayerFlowerView::showPlaces() const {
    const bool isLocal = page_ == FlowerRewardState::Local;
    ui->m_curRankLabel->setString(getLang("164243", ""));
    ui->m_cRankLabel->setString(placeText(isLocal ? Flowers::curFlowerRank() : Flowers::curGlobalFlowerRank()));
    // Nothing is known of an earlier ranking of all servers.
    ui->m_lastRankLabel->setString(isLocal ? getLang("164244", "") : "");
    ui->m_lRankLabel->setString(isLocal ? placeText(Flowers::lastFlowerRank()) : "");
    const int most = Flowers::maxRequestFlower();
    // With 3 calls used of 10 the label reads "3/10". A limit of 0 leaves it empty.
    ui->m_info4Label->setString(
        most == 0 ? "" : getLang("164303", std::to_string(Flowers::curRequestFlower()) + "/" + std::to_string(most)));
}

void PlayerFlowerView::showPlate() const {
    ui->node_rewardWordBg->removeAllChildren();
    if (!hasPages_) return ui->m_info3Label->setString(getLang("164247"));
    // Pages are split by "|", and within a page the text's key and the picture's name by ";". From
    // "a;b|c;d" the Local page takes text a and picture b, the Global page c and d.
    const auto plates = splitString(Flowers::rewardWordBg(), "|");
    const std::size_t page = page_ == FlowerRewardState::Local ? 0 : 1;
    // Where the setting has no entry for this page the plate is empty, and the text falls back to
    // the one used without pages.
    const auto plate = page < plates.size() ? splitString(plates[page], ";") : std::vector<std::string>();
    ui->m_info3Label->setString(plate.empty() ? getLang("164247") : getLang(plate[0]));
    // The picture is optional: a plate with a text alone, or a sprite that can't be made, leaves
    // the node empty.
    if (const auto picture = plate.size() > 1 ? CCLoadSprite::createSprite(plate[1] + ".png") : nullptr)
        ui->node_rewardWordBg->addChild(picture);
}

void PlayerFlowerView::showRewards() const {
    constexpr std::size_t kShown = 4;
    constexpr float kFirst = 100, kApart = 120;
    const Array ids = Flowers::rewardIds(page_ == FlowerRewardState::Global);
    // The order matters: the index in this array is also the index of the reward id, so the first
    // node shows what the first place brings.
    const std::array<Node*, 3> places{ui->m_rwd1Node, ui->m_rwd2Node, ui->m_rwd3Node};
    for (std::size_t place = 0; place < places.size(); ++place) {
        // Rewards are added as children, and show() runs on each change of page, so the former
        // ones have to go first.
        places[place]->removeAllChildren();
        const auto rewards = readRewards(Flowers::rewardOf(ids[place].text()));
        // At most four fit into a row; further ones are not shown.
        for (std::size_t i = 0; i < std::min(kShown, rewards.size()); ++i) {
            const auto reward = FlowerReward::create(rewards[i]);
            if (!reward) continue;
            // The x values are 100, 220, 340 and 460. As they depend on i, a reward that couldn't
            // be created leaves its gap and doesn't move the others.
            reward->setPosition(kFirst + kApart * static_cast<float>(i), places[place]->getContentSize().height / 2);
            places[place]->addChild(reward);
        }
    }
}
