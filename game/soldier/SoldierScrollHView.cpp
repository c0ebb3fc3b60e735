/*
 * Draws the band of pages and turns a swipe into a step of one page. The table only displays: its
 * own touch is off, and the layer measures the swipe, moves m_index, redraws the dots and scrolls
 * the table. Shortly afterwards NextAni posts SKILL_MSG_CHANGE, on which the screen around it
 * rebuilds its attribute rows. m_index counts from 1, while the table's cells and m_idData count
 * from 0.
 */
#include "game/soldier/SoldierScrollHView.h"

#include <algorithm>

#include "CommonLib/NodeHelpers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/soldier/SoldierAttributes.h"
#include "game/soldier/soldierConst.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/FunBuildController.h"

namespace {

constexpr int kSheets = 513;
constexpr float SOLDIERHCELLW = 580, kHeight = 300;

}  // namespace

std::shared_ptr<SoldierScrollHCell> SoldierScrollHCell::create(const std::string& armyId, int buildingId) {
    auto cell = std::make_shared<SoldierScrollHCell>();
    if (!SoldierScrollHCell1_lua_ui::create(*cell)) return nullptr;
    cell->setData(armyId, buildingId);
    return cell;
}

// Also runs on cells taken back from the table, so whatever depends on the kind is set both ways:
// the star node is shown or hidden, and the scale returns to 1 after a new arm's 0.48.
void SoldierScrollHCell::setData(const std::string& armyId, int buildingId) {
    constexpr float kNewArms = 0.48F;
    const ArmyInfo info = ArmyInfo::byId(armyId);
    if (!info) return;
    showAttributes(info, soldierLabels(*ui));
    ui->m_soldierName->setString(info.getName());
    const int stars = FunBuildController::getFunbuildForLua(buildingId).starNum();
    ui->m_starlvNode->setVisible(stars >= 1);
    ui->m_starlvbel->setString(stars);
    ui->m_iconSp->setFrame(info.getBodyIcon());
    ui->m_iconSp->setScale(info.isNewArms() ? kNewArms : 1);
}

std::shared_ptr<SoldierScrollHView> SoldierScrollHView::create(const std::vector<std::string>& ids, int buildingId,
                                                               int index, bool bscroll) {
    auto view = std::make_shared<SoldierScrollHView>();
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    view->setContentSize(SOLDIERHCELLW, kHeight);
    view->setSwallowsTouches(false);
    view->m_idData = ids;
    view->m_buildingid = buildingId;
    view->m_index = index;
    view->m_bscroll = bscroll;
    // addTable comes first, since the dots need m_yebiaoNode and showPage needs m_tableview. The
    // opening page is then set without animation.
    view->addTable();
    view->freshYebiaoNodefun();
    view->showPage(false);
    return view;
}

void SoldierScrollHView::addTable() {
    constexpr float kDotsAbove = 10;
    const auto area = Node::create();
    area->setName("m_infolist");
    area->setContentSize(SOLDIERHCELLW, kHeight);
    addChild(area);
    m_infolist = area.get();

    const auto table = TableView::create({SOLDIERHCELLW, kHeight}, Direction::Horizontal);
    table->setName("m_tableview");
    // With its own dragging off, the table moves only through showPage and cannot stop between two
    // pages.
    table->setTouchEnabled(false);
    table->setCellSize({SOLDIERHCELLW, kHeight});
    // Set before reloadData, because the cell callback takes used cells from m_tableview.
    m_tableview = table.get();
    table->source.count = [this] { return static_cast<int>(m_idData.size()); };
    table->source.cell = [this](int idx) -> std::shared_ptr<TableViewCell> {
        const std::string& id = m_idData[idx];
        // A cell that has left the view is filled again with the new kind; only when there is none
        // is another one built.
        const auto used = std::dynamic_pointer_cast<SoldierScrollHCell>(m_tableview->dequeueCell());
        if (!used) return SoldierScrollHCell::create(id, m_buildingid);
        used->setData(id, m_buildingid);
        return used;
    };
    area->addChild(table);
    table->reloadData();

    const auto dots = Node::create();
    dots->setName("m_yebiaoNode");
    dots->setPosition(SOLDIERHCELLW / 2, kDotsAbove);
    dots->setVisible(m_bscroll);
    addChild(dots);
    m_yebiaoNode = dots.get();
}

void SoldierScrollHView::onCleanup() { CCLoadSprite::doResourceByCommonIndex(kSheets, false); }

void SoldierScrollHView::freshYebiaoNodefun() {
    constexpr float kApart = 20;
    const int count = static_cast<int>(m_idData.size());
    if (m_index < 1 || m_index > count) return;
    m_yebiaoNode->removeAllChildren();
    for (int i = 0; i < count; ++i) {
        const auto dot = CCLoadSprite::createSprite(i + 1 == m_index ? "Gold_01_gold_new.png" : "Gold_02_gold_new.png");
        if (!dot) continue;
        // Spreads the dots evenly around the node's middle: four of them stand at -30, -10, 10 and
        // 30. A picture that cannot be made leaves a gap and does not shift the others.
        dot->setPosition((static_cast<float>(i) - static_cast<float>(count - 1) / 2) * kApart, 0);
        m_yebiaoNode->addChild(dot);
    }
}

void SoldierScrollHView::showPage(bool animated) {
    if (m_index < 1 || m_index > static_cast<int>(m_idData.size())) return;
    // Pages lie side by side to the right, so the table moves left: page 1 has offset 0, page 3
    // has -1160.
    m_tableview->setContentOffset({-static_cast<float>(m_index - 1) * SOLDIERHCELLW, 0}, animated);
}

bool SoldierScrollHView::onTouchBegan(float x, float y) {
    // Forgets an earlier start first, so that a touch that is turned down here cannot end as a
    // swipe.
    touchBegin_.reset();
    if (!m_bscroll || !isTouchInside(m_infolist, x, y)) return false;
    touchBegin_ = x;
    return true;
}

void SoldierScrollHView::onTouchEnded(float x, float) {
    constexpr float kSwipe = 20, kTellAfter = 0.17F;
    if (!touchBegin_) return;
    // Read from the right, the next page lies on the other side.
    const float way = (*touchBegin_ - x) * (CCCommonUtilsForLua::isFlip() ? -1.0F : 1.0F);
    touchBegin_.reset();
    // A move of exactly 20 either way still counts as no swipe.
    const int step = way > kSwipe ? 1 : way < -kSwipe ? -1 : 0;
    // Stops at the first and last page. The inner max keeps the upper bound at 1 for an empty
    // list, as std::clamp needs bounds in order.
    const int page = std::clamp(m_index + step, 1, std::max(1, static_cast<int>(m_idData.size())));
    if (page != m_index) {
        // Has to be read before the next line overwrites m_index with the new page.
        toldToRight_ = page > m_index;
        toldPage_ = m_index = page;
        freshYebiaoNodefun();
        performWithDelay(
            this, [this] { NextAni(); }, kTellAfter);
    }
    showPage(true);
}

void SoldierScrollHView::NextAni() {
    // Both values travel as text; refreshSkill reads them back as integers and compares Toright
    // with 1.
    CCSafeNotificationCenter::postNotification(
        SKILL_MSG_CHANGE, Dictionary{{"m_index", std::to_string(toldPage_)}, {"Toright", toldToRight_ ? "1" : "0"}});
}
