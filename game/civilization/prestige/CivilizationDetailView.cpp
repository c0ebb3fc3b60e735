// Explains the player's civilization: what its levels give, what actions earn, and how much he has earned.
#include <algorithm>
#include <map>
#include <vector>

#include "CivilizationDetailView_ui.h"
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/civilization/CivilizationCmd.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/CivilizationNotifications.h"
#include "game/civilization/prestige/CivilizationDetailCells.h"
#include "game/civilization/prestige/CivilizationTexts.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

// Holds three pages in one layout and shows one at a time. Rules and levels come from the
// configuration and are filled in create; the earnings need the player's progress and are filled
// when kCivilizationInfo arrives.
class CivilizationDetailView : public PopupBaseView {
public:
    /// Nothing without the rules.
    static std::shared_ptr<CivilizationDetailView> create();

    void onDetailButtonClick() { choose(Detail); }
    void onRuleButtonClick() { choose(Rule); }
    void onEarningsButtonClick();
    void onHelpButtonClick() { LuaController::showFAQ("45269"); }
    void onEnter() override;

    std::shared_ptr<CivilizationDetailView_ui> ui;

private:
    enum tabState { Detail = 1, Rule, Earning };

    void show(tabState page);
    void choose(tabState page);
    void fillRules(const Dictionary& rules);
    void fillDetails();
    void fillEarnings(const Dictionary& reply);
    void showRank();
    void explain(const CivilizationFeature* feature, Vec2 at);

    // May be null if it could not be created, so explain checks it before use.
    NodePtr bubble_;
};

namespace {

// Registers the screen by name, which is how it gets opened; nothing else here refers to this
// table.
const ScreenRows screens{{"CivilizationDetailView", creates<&CivilizationDetailView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<CivilizationDetailView> CivilizationDetailView::create() {
    const Dictionary rules = getGroupByKey("reputation_rule");
    // Checked first, so that no art is loaded for a screen that will not open.
    if (rules.empty()) return nullptr;
    // The art is requested before the layout and the rows that draw with it are built.
    CivilizationFeature::loadArt();
    CCLoadSprite::doResourceByCommonIndex(105, true);
    auto view = std::make_shared<CivilizationDetailView>();
    if (!CivilizationDetailView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    const auto& ui = *view->ui;
    ui.m_titleTxt->setString(getLang("190366"));
    CCCommonUtilsForLua::setButtonTitle(ui.m_detailButton, getLang("190370"));
    CCCommonUtilsForLua::setButtonTitle(ui.m_ruleButton, getLang("190371"));
    CCCommonUtilsForLua::setButtonTitle(ui.m_earningsButton, getLang("175650"));
    view->bubble_ = CommonItemDescNode::create();
    if (view->bubble_) {
        view->bubble_->setVisible(false);
        ui.m_descBaseNode->addChild(view->bubble_);
    }
    view->fillRules(rules);
    view->fillDetails();
    view->showRank();
    // Uses show and not choose, so the three buttons keep the state that the layout gives them
    // until the first tap.
    view->show(Detail);
    std::make_shared<CivilizationCmd>()->send();
    return view;
}

void CivilizationDetailView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    // Until this notice comes the earnings list has no rows from here. A later notice fills it
    // anew.
    CCSafeNotificationCenter::observe(this, kCivilizationInfo,
                                      [this](const Value& reply) { fillEarnings(reply.dictionary()); });
}

void CivilizationDetailView::show(tabState page) {
    ui->m_detailListNode->setVisible(page == Detail);
    ui->m_ruleNode->setVisible(page == Rule);
    ui->m_earningsNode->setVisible(page == Earning);
}

// The button of the open page is disabled, and the other two are enabled so that the player can
// leave it.
void CivilizationDetailView::choose(tabState page) {
    show(page);
    ui->m_detailButton->setEnabled(page != Detail);
    ui->m_ruleButton->setEnabled(page != Rule);
    ui->m_earningsButton->setEnabled(page != Earning);
}

void CivilizationDetailView::onEarningsButtonClick() {
    // While the feature is closed the player gets a hint and stays on the page he was on.
    if (isFunOpenByKey("civilization_detai_limit")) choose(Earning);
    else CCCommonUtilsForLua::flyHint(getLang("137782"));
}

void CivilizationDetailView::fillRules(const Dictionary& rules) {
    std::vector<Dictionary> own;
    for (const auto& [id, row] : rules.records()) {
        if (row.integer("type") == CivilizationController::getCivilizationType()) own.push_back(row);
    }
    // The ids are compared as numbers, so 10 comes after 9 and not after 1.
    std::sort(own.begin(), own.end(),
              [](const Dictionary& a, const Dictionary& b) { return a.number("id") < b.number("id"); });
    ui->setTableViewDataSource<CivilizationDetailRuleCell>(ui->m_ruleListTableView, std::move(own));
}

/// The levels that unlock something; the next one for the player stands in the middle.
void CivilizationDetailView::fillDetails() {
    constexpr float kRow = 240;
    const auto& all = civilizations().getCivilizationXMLData();
    // The map puts the levels in rising order and joins the features of one level into one row;
    // within a row they keep their configured order.
    std::map<int, std::vector<CivilizationFeature>> levels;
    if (const auto* own = findIn(all, CivilizationController::getCivilizationType())) {
        for (const CivilizationFeature& feature : own->feature) levels[feature.unlock_level].push_back(feature);
    }
    // Holds the bare view, so the rows that carry it must not outlive the view.
    const ExplainFeature explainIt = [this](const CivilizationFeature* feature, Vec2 at) { explain(feature, at); };
    const int reached = civilizations().getCurCivilizationPrestigeLevel();
    std::vector<CivilizationDetailCell::Row> list;
    float below = 0;
    for (const auto& [level, features] : levels) {
        list.push_back({level, features, explainIt});
        // Counts the rows strictly below the player's level. With rows for 2, 4 and 6 and a player
        // at 4 it is 1, so the row of level 4 itself goes to the middle.
        below += level < reached ? 1 : 0;
    }
    TableView& table = *ui->m_detailListTableView;
    ui->setTableViewDataSource<CivilizationDetailCell>(&table, std::move(list));
    const Vec2 top = table.getContentOffset();
    // Moves past the rows below and then back by half of the space that one row leaves free. With
    // 5 rows below and a page 900 high that is 1200 - 330 = 870. kRow has to match the height of a
    // row in the table, or the shift is off by more with each row.
    table.setContentOffset({top.x, top.y + below * kRow - (ui->m_detailListNode->getContentSize().height - kRow) / 2});
    // Near either end the shift goes too far, for instance -330 with no rows below on that page,
    // so the offset is checked against the table's range.
    checkTableViewOffsetRange(&table);
}

void CivilizationDetailView::showRank() {
    const ReputationLevel* level =
        civilizations().getReputationLevelDatabyPoint(civilizations().getCivilizationPrestige());
    // Without a civilization, or with points that belong to no level, the labels stay as the
    // layout has them.
    if (CivilizationController::getCivilizationType() == 0 || !level) return;
    ui->m_maxNumLabel->setString(prestigeFromActions());
    ui->m_eRankLabel->setString(level->title());
    ui->m_eRankLabel->setColor(civilizations().getTitleColorByLevel(level->reputation_level));
    showLevelIcon(*ui->m_eRankSprite, *level);
}

void CivilizationDetailView::fillEarnings(const Dictionary& reply) {
    // A reply without this part leaves the list as it is.
    if (!reply.has("prestiges")) return;
    std::string progress;
    for (const Dictionary& record : reply.array("prestiges").records()) {
        // The first record of the player's civilization that has any text wins; later ones do not
        // replace it.
        if (record.integer("civilization_type") == CivilizationController::getCivilizationType() && progress.empty())
            progress = record.text("actionLimits");
    }
    std::vector<CivilizationDetailEarningsCell::Row> kinds;
    // The rows share the whole progress text, and each picks out its own kind. Without progress
    // they all show nothing earned.
    for (const auto& [id, row] : getGroupByKey("reputation_classifylimit").records()) kinds.push_back({row, progress});
    ui->updateTableViewDataSource<CivilizationDetailEarningsCell>(ui->m_earListTableView, std::move(kinds));
}

/// Above the finger, but on the page.
void CivilizationDetailView::explain(const CivilizationFeature* feature, Vec2 at) {
    constexpr float kLeft = 10, kRight = 630, kLowest = 40, kAbove = 0.7F;
    if (!bubble_) return;
    // A null feature means that the touch is over. The bubble also stays hidden when the page of
    // the levels is not the one on show.
    bubble_->setVisible(feature && ui->m_detailListNode->isVisible());
    if (!feature) return;
    CommonItemDescNode::setItemNameAndContent(bubble_.get(), feature->name(), feature->text());
    const Vec2 touched = ui->m_detailListTableView->convertToNodeSpace(at);
    // Measured after the text is set, because the text may change the size.
    const Size size = bubble_->getContentSize();
    // The position is the bubble's middle. At a width of 300 it stays between 160 and 480, so the
    // edges keep within 10 and 630. If the bubble were too wide for both limits, the left one
    // would win.
    bubble_->setPosition(std::max(size.width / 2 + kLeft, std::min(touched.x, kRight - size.width / 2)),
                         std::max(kLowest, touched.y + kAbove * size.height));
}
