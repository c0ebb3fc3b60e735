// The player's prestige has reached a new level: what his civilization gives him now.
#include <algorithm>
#include <vector>

#include "CivilizationUpgradeCell_ui.h"
#include "CivilizationUpgradeView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/prestige/HeldFeature.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/TableViewExt.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"

// One feature in the strip, with its icon and name. The explain callback passed to hold() leads
// back to the view's bubble.
class CivilizationUpgradeCell : public HeldFeature {
public:
    void refresh(const CivilizationFeature& feature, const ExplainFeature& explain) {
        hold(feature, ui->m_iconBg, explain);
        showIcon(*ui->m_iconNode);
        ui->m_nameLabel->setString(feature.name());
    }

    std::shared_ptr<CivilizationUpgradeCell_ui> ui;
};

class CivilizationUpgradeView : public PanelPopup {
public:
    static std::shared_ptr<CivilizationUpgradeView> create();

    void onRewardBtnClick() { closeSelf(); }
    void onLeftButtonClick() { scrollBy(-kCell); }
    void onRightButtonClick() { scrollBy(kCell); }

    std::shared_ptr<CivilizationUpgradeView_ui> ui;

private:
    // Both the width of a cell and the step of the arrow buttons, so one tap moves the strip by
    // exactly one feature.
    static constexpr float kCell = 160;

    void refreshUI();
    void changeTableList(std::vector<CivilizationFeature> features);
    void scrollBy(float distance);
    void explain(const CivilizationFeature* feature);

    // Stays null until changeTableList() has run, so scrollBy() has to check it. The list itself
    // belongs to m_listNode.
    TableViewExt* list_ = nullptr;
    // One bubble serves all cells. It can be null if it couldn't be created, and then nothing is
    // explained.
    NodePtr bubble_;
};

namespace {

const ScreenRows screens{{"CivilizationUpgradeView",
                          creates<&CivilizationUpgradeView::create>,
                          {},
                          Shown::Dialog,
                          "m_leftBtn, m_rightBtn: a short strip has nothing to scroll"}};

}  // namespace

std::shared_ptr<CivilizationUpgradeView> CivilizationUpgradeView::create() {
    // The art and the sheets are loaded before the layout and the icons that are built below.
    CivilizationFeature::loadArt();
    for (const int sheets : {7, 105}) LuaController::doResourceByCommonIndex(sheets, true);
    auto view = std::make_shared<CivilizationUpgradeView>();
    if (!CivilizationUpgradeView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    const auto& ui = *view->ui;
    view->watchOutside(ui.node_bg, Closes::PressedOutside);
    ui.m_desLabel->setString(getLang("5530125"));
    view->bubble_ = CommonItemDescNode::create();
    if (view->bubble_) {
        // The bubble stays hidden until explain() is called with a feature.
        view->bubble_->setVisible(false);
        ui.m_descBaseNode->addChild(view->bubble_);
    }
    view->refreshUI();
    return view;
}

void CivilizationUpgradeView::refreshUI() {
    const int type = CivilizationController::getCivilizationType();
    CCCommonUtilsForLua::setButtonTitle(ui->m_rewardBtn, getLang("110031"));
    // Type 0 means that the player has no civilization. There is then no level, the title plate is
    // hidden and no list is made, but the button already has its title.
    const ReputationLevel* level =
        type == 0 ? nullptr : civilizations().getReputationLevelDatabyPoint(civilizations().getCivilizationPrestige());
    ui->m_titlePlate->setVisible(level != nullptr);
    if (!level) return;
    ui->m_numLabel->setString(level->title());
    ui->m_numLabel->setColor(civilizations().getTitleColorByLevel(level->reputation_level));
    ui->m_prestigeLabel->setString(getLang("5530029"));
    ui->node_icon->addChild(level->icon.empty() ? nullptr : CCLoadSprite::createSprite(level->icon + ".png"));

    const auto& all = civilizations().getCivilizationXMLData();
    const auto* own = findIn(all, type);
    // Without data for this civilization the title and the icon remain, and the strip stays empty.
    if (!own) return;
    // Heroes and dragons of lower levels are still there; of the buffs only those of this level count.
    std::vector<CivilizationFeature> given;
    // At level 5 a buff passes only if it unlocks at 5, while a hero passes if it unlocks at 2 or
    // 5 but not at 6.
    std::copy_if(own->feature.begin(), own->feature.end(), std::back_inserter(given),
                 [reached = level->reputation_level](const CivilizationFeature& feature) {
                     return feature.type == CivilizationFeature::Buff ? feature.unlock_level == reached
                                                                      : feature.unlock_level <= reached;
                 });
    if (!given.empty()) changeTableList(std::move(given));
}

void CivilizationUpgradeView::changeTableList(std::vector<CivilizationFeature> features) {
    TableViewExt::Param param;
    param.cellSize = Size{kCell, kCell};
    // The count has to be taken here, before the features are moved into the callback below.
    param.cellNum = static_cast<int>(features.size());
    // The position is ignored because the bubble stays in its own node instead of following the
    // cell.
    const ExplainFeature explainIt = [this](const CivilizationFeature* feature, Vec2) { explain(feature); };
    // The callback owns the features, so they live as long as it does and idx stays valid for
    // every cell up to cellNum.
    param.cells<CivilizationUpgradeCell>(
        [features = std::move(features), explainIt](CivilizationUpgradeCell& cell, int idx) {
            cell.refresh(features[idx], explainIt);
        });
    // An earlier list is removed before the new one is added, and list_ is set again at once,
    // since it would otherwise point to the removed list.
    ui->m_listNode->removeAllChildren();
    list_ = TableViewExt::addTo(*ui->m_listNode, std::move(param));
}

void CivilizationUpgradeView::scrollBy(float distance) {
    constexpr float kSeconds = 0.2F;
    if (!list_) return;
    // A short strip stays at its start.
    const float most = list_->maxContainerOffset().x, least = std::min(list_->minContainerOffset().x, most);
    const Vec2 now = list_->getContentOffset();
    // With five cells in a strip 480 wide the offset runs from 480 - 800 = -320 to 0. From -240 a
    // step of -160 would reach -400 and stops at -320. If everything fits, the least offset would
    // lie above the most, which std::clamp doesn't allow, so least was held down to most.
    list_->setContentOffsetInDuration({std::clamp(now.x + distance, least, most), now.y}, kSeconds);
}

// Null hides the bubble, and a feature shows it with that feature's name and text.
void CivilizationUpgradeView::explain(const CivilizationFeature* feature) {
    if (!bubble_) return;
    bubble_->setVisible(feature != nullptr);
    if (!feature) return;
    CommonItemDescNode::setItemNameAndContent(bubble_.get(), feature->name(), feature->text());
    // The height is read after the text is set, because it can depend on the text. A bubble 120
    // high is placed at y 60.
    bubble_->setPositionY(bubble_->getContentSize().height / 2);
}
