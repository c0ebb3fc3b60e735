// A kingdom's attack or defence building: its phase, its score, and the armies in it.
#include <algorithm>
#include <cmath>
#include <vector>

#include "ADViewArmyCell_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "KingdomADView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/KingdomMiracle/KingdomMiracleManager.h"
#include "game/utility/CountDown.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/GameClock.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/WorldMapView.h"
#include "host/YuanJunTipView.h"

/// The troops of one kingdom.
class ADArmyCell : public Layer {
public:
    // updateView fills this by position as country, power, count, most and position, so the order
    // of the fields must stay in step with it.
    struct Row {
        std::string country;
        std::string power;
        double count = 0;
        /// Most troops of a kingdom; 0 when it isn't known.
        double most = 0;
        /// Its place in the server's list, from 1, which its coat of arms goes by.
        int position = 0;
    };

    // Fills the cell from one row: the three texts, then the bar, then the coat of arms. The
    // picture comes last because the method ends early when there is none.
    void refreshCell(const Row& row) {
        constexpr float kMargin = 30;
        ui->m_labelKingdom->setString(getLang("190524", row.country));
        ui->m_labelFighting->setString(getLang("190525", row.power));
        ui->m_labelArmy->setString(getLang("190526", row.count, row.most));
        // The bar is scaled to the share of the most troops: 250 of 1000 gives 0.25, and 1200 of
        // 1000 is held at 1. With a most of 0 the division is skipped and the bar keeps its scale.
        if (row.most > 0) ui->m_armyBar->setScaleX(static_cast<float>(std::clamp(row.count / row.most, 0.0, 1.0)));
        // The old coat of arms goes first, or a cell that is filled again would pile one picture
        // on another.
        ui->m_armyIcon->removeAllChildren();
        // The remainder keeps the number between 3 and 5: positions 1, 2 and 3 give server_4,
        // server_5 and server_3, and position 4 starts again at server_4.
        const auto arms = CCLoadSprite::createSprite("server_" + std::to_string(row.position % 3 + 3) + ".png");
        if (!arms) return;
        const float height = ui->m_armyIcon->getContentSize().height - kMargin;
        addPicture(*ui->m_armyIcon, arms, height);
        // Fits the picture to the icon's height less the margin: a box 130 high leaves 100, so a
        // picture 200 high is scaled to 0.5. Taking at least 1 as the height keeps an empty
        // picture from dividing by zero.
        arms->setScale(height / std::max(1.0F, arms->getContentSize().height));
    }

    std::shared_ptr<ADViewArmyCell_ui> ui;
};

class KingdomADView : public PopupBaseView {
public:
    static std::shared_ptr<KingdomADView> create(const Dictionary& building);

    // Returning true claims the touch for this view.
    bool onTouchBegan(float, float) override { return true; }
    void onTipBtnClick() { LuaController::showFAQ("45253"); }
    void onAddArmyClick();
    void onArmyBackClick();

    std::shared_ptr<KingdomADView_ui> ui;

private:
    void refreshViewData();
    void updateView(const Dictionary& reply);

    // Names the building in each "ad.info" request; it is set in create before the first one goes
    // out.
    std::string uuid_;
    int type_ = 0;
    int cityIndex_ = 0;
    /// Why the player's troops can't help there; empty when they can.
    std::string refusal_;
};

// Takes what is known of the building from the dictionary, so the title and buttons are right at
// once, and leaves the score, owner and armies to the server's answer. Returns null when the
// layout can't be made.
std::shared_ptr<KingdomADView> KingdomADView::create(const Dictionary& building) {
    auto view = std::make_shared<KingdomADView>();
    CCLoadSprite::loadDynamicResourceByName("kingdomMiracle");
    if (!KingdomADView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    const KingdomADView_ui& ui = *view->ui;
    view->uuid_ = building.text("uuid");
    view->type_ = building.integer("type");
    view->cityIndex_ = building.integer("cityIndex");
    view->refusal_ = building.text("canFightMiracle");
    // Troops can be added only while the building is defending. This goes by the state handed in
    // at opening; updateView doesn't set it again.
    ui.m_addArmy->setEnabled(building.integer("state") == static_cast<int>(KingdomMiracleState::Defending));
    const bool isAttack = view->type_ == static_cast<int>(WorldCityType::KingdomAttBuilding);
    // A type that is neither of the two leaves the title, name and description as the layout has
    // them.
    if (isAttack || view->type_ == static_cast<int>(WorldCityType::KingdomDefBuilding)) {
        for (Label* name : {ui.m_titleTxt, ui.m_labelName}) name->setString(getLang(isAttack ? "190500" : "190501"));
        ui.m_labelDesc->setString(getLang(isAttack ? "190520" : "190521"));
    }
    addPictureAcross(*ui.m_backImg, CCLoadSprite::createSprite("kingdomBuilding_Bg.png"));
    view->refreshViewData();
    return view;
}

void KingdomADView::refreshViewData() {
    request(this, "ad.info", {{"uuid", uuid_}}, [this](const Dictionary& reply) { updateView(reply); });
}

// Shows one answer of "ad.info". It runs again after each countdown, so it sets both sides of
// every switch, such as peace and war, rather than rely on what was shown before.
void KingdomADView::updateView(const Dictionary& reply) {
    using enum KingdomMiracleState;
    const auto state = static_cast<KingdomMiracleState>(reply.integer("state"));
    // Creating and protecting count as peace; the other states show the war part.
    const bool isPeace = state == Creating || state == Protecting;
    ui->m_nodePeace->setVisible(isPeace);
    ui->m_nodeWar->setVisible(!isPeace);
    ui->m_labelOwner->setString(getLang("190519", reply.text("owner")));
    ui->m_labelScore->setString(getLang("190529", std::floor(reply.number("score"))));

    std::vector<ADArmyCell::Row> rows;
    // The limit belongs to the kind of building, so it is looked up once by its item and given to
    // each row.
    const double most = tonumber(fieldOf(reply.text("itemid"), "building_max_troop"));
    for (const Dictionary& army : reply.array("occupylist").records()) {
        // The position is the number of rows so far plus one, taken before sorting, so a kingdom
        // keeps its coat of arms when its troop count moves it up or down the list.
        rows.push_back(
            {army.text("country"), army.text("power"), army.number("count"), most, static_cast<int>(rows.size()) + 1});
    }
    // The largest army comes first, and kingdoms with equal counts stay in the server's order.
    std::ranges::stable_sort(rows, std::greater(), &ADArmyCell::Row::count);
    ui->updateTableViewDataSource<ADArmyCell>(ui->m_listNode, std::move(rows));

    const double end = reply.number("time");
    // An end equal to the present moment counts as over already.
    const bool isOver = end <= getTimeStamp();
    ui->m_timeNode->setVisible(!isOver);
    // One that is over already is not asked about again.
    countDown(ui->m_labelTime, serverTime(isOver ? 0 : end), "190523", [this] {
        // The time is hidden until the new answer comes, which shows it again only if it brings an
        // end that lies ahead.
        ui->m_timeNode->setVisible(false);
        refreshViewData();
    });
}

void KingdomADView::onAddArmyClick() {
    // A refusal is shown as a hint and the view stays open.
    if (!refusal_.empty()) return CCCommonUtilsForLua::flyHint(refusal_);
    closeSelf();
    YuanJunTipView::openYuanYunView(cityIndex_, type_);
}

void KingdomADView::onArmyBackClick() {
    // Without the map there is no march to call back, so the view stays open too.
    if (!WorldMapView::instance()) return;
    closeSelf();
    // An empty id means that the player has no march at this building; the view is closed then,
    // but nothing is cancelled.
    const std::string march = WorldController::isSelfMarchAtCityIndex(cityIndex_);
    if (!march.empty()) WorldMapView::afterMarchCancel({{"marchId", march}});
}

namespace {

// State 2 is Defending, so with these arguments the button for adding troops is enabled.
const ScreenRows screens{
    {"KingdomADView",
     creates<&KingdomADView::create>,
     {Dictionary{{"uuid", "homeCamp"}, {"type", static_cast<int>(WorldCityType::KingdomAttBuilding)}, {"state", 2}}},
     Shown::Full,
     "m_armyBack: only the map has troops to call back"}};

}  // namespace
