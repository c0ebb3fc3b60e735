// The welfare center: its open pages side by side, what waits on each, and the page of the chosen tab.
#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "WelfareIntegrateMainCell_ui.h"
#include "WelfareIntegrateMainView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "game/utility/WelfareTips.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"

namespace {

using Entry = WelfareIntegrateMainController::Entry;

class WelfareIntegrateMainCell : public TableViewCell {
public:
    void onEnter() override;
    void refreshCell(const Entry& info);
    void setSelectState(bool isSelected);

    std::shared_ptr<WelfareIntegrateMainCell_ui> ui;

private:
    void refreshTipCount();

    Entry m_info;
};

class WelfareIntegrateMainView : public PopupBaseView {
public:
    /// Goes on to the page of that key, if there is one.
    static std::shared_ptr<WelfareIntegrateMainView> create(const std::string& key);

    void onEnter() override { setTitleName(getLang("900085")); }
    bool onTouchBegan(float, float) override { return true; }
    void tableCellTouched(TableView*, TableViewCell* cell) { select(cell->getIdx()); }

    std::shared_ptr<WelfareIntegrateMainView_ui> ui;

private:
    void listPages();
    void setView(const std::string& key);
    void select(int tab);
    void mark(int tab, bool isSelected);

    std::shared_ptr<std::vector<Entry>> ctrlTbl;
    int curSelectIndex = -1;
    Node* curLayer = nullptr;
};

const ScreenRows screens{{"WelfareIntegrateMainView", creates<&WelfareIntegrateMainView::create>, {}, Shown::Full}};

void WelfareIntegrateMainCell::onEnter() {
    if (m_info.ctrl) refreshTipCount();
    CCSafeNotificationCenter::observe(this, MSG_UPDATE_TIP_COUNT, [this](const Value& page) {
        if (page.dictionary().text("1") == m_info.key) refreshTipCount();
    });
}

void WelfareIntegrateMainCell::refreshCell(const Entry& info) {
    m_info = info;
    NodePtr icon = info.ctrl->getObjIcon();
    if (!icon) icon = CCLoadSprite::createSprite("monthcard_icon.png");
    ui->m_iconNode->removeAllChildren();
    if (icon) ui->m_iconNode->addChild(icon);
    ui->m_objName->setString(info.ctrl->getObjName());
    setSelectState(info.beSelect);
    refreshTipCount();
}

void WelfareIntegrateMainCell::setSelectState(bool isSelected) {
    constexpr Color3 kSelected{244, 221, 105}, kOther{247, 231, 200};
    ui->m_beSelectSpr->setVisible(isSelected);
    ui->m_objName->setColor(isSelected ? kSelected : kOther);
}

void WelfareIntegrateMainCell::refreshTipCount() {
    const int count = m_info.ctrl->getTipsCount();
    ui->m_questTipBG->setVisible(count > 0);
    ui->m_questTipNum->setVisible(count > 0);
    ui->m_questTipNum->setString(count);
    WelfareIntegrateMainController::setCellCurrentTipCount(m_info.key, count);
    CCSafeNotificationCenter::postNotification(MSG_UPDATE_WELFARE_ICON_TIP_FAST);
    CCSafeNotificationCenter::postNotification(MSG_UPDATE_WELFARE_ICON_TIP_DATA_READY);
}

std::shared_ptr<WelfareIntegrateMainView> WelfareIntegrateMainView::create(const std::string& key) {
    auto view = std::make_shared<WelfareIntegrateMainView>();
    if (!WelfareIntegrateMainView_ui::create(*view)) return nullptr;
    postEventLog("ShowWelfareIntegrateMainView");
    WelfareIntegrateMainController::forgetTipCounts();
    view->listPages();
    view->select(0);
    view->setView(key);
    return view;
}

/// What waits for the player comes before what doesn't, unless it has a much later place.
void WelfareIntegrateMainView::listPages() {
    constexpr double kWithoutPlace = 100, kNothingWaits = 200;
    ctrlTbl = std::make_shared<std::vector<Entry>>(WelfareIntegrateMainController::getAvailableCtrlTbl());
    for (Entry& page : *ctrlTbl) {
        page.order = WelfareIntegrateMainController::placeOf(page.key).value_or(kWithoutPlace + page.index);
        if (page.ctrl->getTipsCount() < 1) page.order += kNothingWaits;
    }
    std::stable_sort(ctrlTbl->begin(), ctrlTbl->end(),
                     [](const Entry& a, const Entry& b) { return a.order < b.order; });
    int place = 0;
    for (Entry& page : *ctrlTbl) page.index = ++place;
    ui->setTableViewDataSource<WelfareIntegrateMainCell>(ui->m_headTableView, ctrlTbl);
}

void WelfareIntegrateMainView::setView(const std::string& key) {
    const auto page = std::find_if(ctrlTbl->begin(), ctrlTbl->end(), [&](const Entry& tab) { return tab.key == key; });
    if (page == ctrlTbl->end()) return;
    // Up to three tabs stay in view before it.
    constexpr int kBefore = 3;
    constexpr float kWidth = 142;
    const int tab = page->index - 1;
    ui->m_headTableView->setContentOffset({-kWidth * static_cast<float>(std::max(0, tab - kBefore)), 0});
    select(tab);
}

void WelfareIntegrateMainView::select(int tab) {
    if (tab == curSelectIndex || tab >= static_cast<int>(ctrlTbl->size())) return;
    if (curSelectIndex >= 0) mark(curSelectIndex, false);
    curSelectIndex = tab;
    mark(tab, true);
    if (curLayer) curLayer->removeFromParent();
    const NodePtr page = (*ctrlTbl)[tab].ctrl->createView(ui->m_contentNode->getContentSize());
    curLayer = page.get();
    if (page) ui->m_contentNode->addChild(page);
}

void WelfareIntegrateMainView::mark(int tab, bool isSelected) {
    (*ctrlTbl)[tab].beSelect = isSelected;
    if (auto* cell = static_cast<WelfareIntegrateMainCell*>(ui->m_headTableView->cellAtIndex(tab)))
        cell->setSelectState(isSelected);
}

}  // namespace
