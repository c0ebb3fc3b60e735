// The standings of the group stage: a zone unfolds to its alliances. Only one is open at a time.
#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "DragonWorldCupRankCell_ui.h"
#include "DragonWorldCupRankView_ui.h"
#include "engine/Action.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/WorldCupParts.h"
#include "game/utility/FoldedList.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"

namespace {

DragonWorldCupManager& manager() { return DragonWorldCupManager::getInstance(); }
std::string zoneName(const std::string& zone) { return getLang(manager().getZoneName(zone)); }

constexpr int kNone = -1;

}  // namespace

/// An alliance in the ranking of its zone.
class DragonWorldCupRankCell : public Layer {
public:
    static constexpr float kHeight = 180;

    static std::shared_ptr<DragonWorldCupRankCell> create(const WorldCupRankRow& row);

    std::shared_ptr<DragonWorldCupRankCell_ui> ui;
};

class DragonWorldCupRankView : public PopupBaseView {
public:
    static std::shared_ptr<DragonWorldCupRankView> create();

    void onEnter() override;
    void onRewardClick() { openFull("DragonWorldCupGroupPrizeView"); }

    std::shared_ptr<DragonWorldCupRankView_ui> ui;

private:
    void showRanking();

    std::vector<WorldCupZoneRank> zones_;
    int open_ = kNone;
};

namespace {

const ScreenRows screens{{"DragonWorldCupRankView", creates<&DragonWorldCupRankView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<DragonWorldCupRankCell> DragonWorldCupRankCell::create(const WorldCupRankRow& row) {
    constexpr float kFlag = 0.5f;
    auto cell = std::make_shared<DragonWorldCupRankCell>();
    if (!DragonWorldCupRankCell_ui::create(*cell)) return nullptr;
    const DragonWorldCupRankCell_ui& ui = *cell->ui;
    ui.m_allianceNameTxt->setString(row.name);
    ui.m_kingdomTxt->setString(getLang("140031", row.kingdomName));
    ui.m_rankTxt->setString(getLang("140023", CC_CMDITOA(row.rank)));
    ui.m_winTxt->setString(getLang("140033", row.winRate + "%"));
    ui.m_pointTxt->setString(decimals(row.pointsd, 3));
    showAllianceFlag(*ui.m_flagNode, row.icon, kFlag);
    showCountryFlag(*ui.m_stateNode, row.country);
    return cell;
}

std::shared_ptr<DragonWorldCupRankView> DragonWorldCupRankView::create() {
    auto view = std::make_shared<DragonWorldCupRankView>();
    if (!DragonWorldCupRankView_ui::create(*view)) return nullptr;
    const DragonWorldCupRankView_ui& ui = *view->ui;
    ui.m_myGradeLabel->setString(getLang("5200115", ""));
    ui.m_myRankLabel->setString(getLang("140071", ""));
    CCCommonUtilsForLua::setButtonTitle(ui.m_rewardBtn, getLang("138003"));
    // Without a rank of its own to tell, the list takes the room.
    if (manager().getWorldCupData().applyState != true) {
        const Size list = ui.m_listNode->getContentSize();
        const float below = ui.m_listNode->getPositionY() - ui.m_rankNode->getPositionY();
        ui.m_rankNode->setVisible(false);
        ui.m_listNode->setContentSize({list.width, list.height + below});
        ui.m_listNode->setPositionY(ui.m_rankNode->getPositionY());
    }
    constexpr float kTurn = 0.5f;
    ui.m_loadingIcon->runAction(actions::repeatForever(actions::rotateBy(kTurn, 720)));
    std::make_shared<DragonWorldCupGetRankListCmd>()->send();
    return view;
}

void DragonWorldCupRankView::onEnter() {
    setTitleName(getLang("140034"));
    CCSafeNotificationCenter::observe(this, kWorldCupRankings, [this] { showRanking(); });
}

void DragonWorldCupRankView::showRanking() {
    const WorldCupRank& ranking = manager().getRankData();
    const std::string& own = manager().getWorldCupData().zone;
    ui->m_loadingIcon->setVisible(false);
    zones_ = ranking.rank;
    std::ranges::stable_sort(zones_, {}, [](const WorldCupZoneRank& zone) { return manager().getZoneOrder(zone.id); });
    ui->m_myGradeNumLabel->setString(zoneName(own));
    ui->m_myRankNumLabel->setString(ranking.selfRank > 0 ? std::to_string(ranking.selfRank)
                                                         : worldCupPlace(ranking.selfRank));
    ui->m_listNode->removeAllChildren();
    ui->m_emptyLabel->setString(zones_.empty() ? getLang("170042") : std::string());
    if (zones_.empty()) return;
    const auto found = std::ranges::find(zones_, own, &WorldCupZoneRank::id);
    open_ = found == zones_.end() ? 0 : static_cast<int>(found - zones_.begin());
    const auto zone = [this](int group) -> const WorldCupZoneRank& { return zones_[static_cast<std::size_t>(group)]; };
    const auto list =
        FoldedList::create({.size = ui->m_listNode->getContentSize(),
                            .rowHeight = DragonWorldCupRankCell::kHeight,
                            .headerHeight = 94,
                            .reach = 20,
                            .groups = [this] { return static_cast<int>(zones_.size()); },
                            .title = [zone](int group) { return zoneName(zone(group).id); },
                            .rows = [zone](int group) { return static_cast<int>(zone(group).rows.size()); },
                            .isOpen = [this](int group) { return group == open_; },
                            .toggle = [this](int group) { open_ = group == open_ ? kNone : group; },
                            .createRow = [zone](int group, int row) -> NodePtr {
                                return DragonWorldCupRankCell::create(zone(group).rows[static_cast<std::size_t>(row)]);
                            },
                            .bringsUp = true});
    if (!list) return;
    ui->m_listNode->addChild(list);
    list->showGroup(open_);
}
