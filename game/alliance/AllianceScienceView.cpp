// The sciences of the player's alliance: floor by floor, as far as its points have opened them, and the next one.
#include <map>
#include <string>
#include <vector>

#include "AllianceScienceView_lua_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/alliance/AllianceNotifications.h"
#include "game/alliance/AllianceScienceCell.h"
#include "game/command/AllianceScienceCommands.h"
#include "host/AllianceManager.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/FaqHelper.h"
#include "host/GameSettings.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/ResourceInfo.h"
#include "host/UIComponent.h"

class AllianceScienceView : public PopupBaseView {
public:
    static std::shared_ptr<AllianceScienceView> create();

    void onGuideClick();
    void onTipBtnClick();
    void tableCellTouched(TableView*, TableViewCell* cell);
    Size cellSizeForTable(TableView*, int idx);
    void onEnter() override;

    std::shared_ptr<AllianceScienceView_lua_ui> ui;

private:
    void resetOpenLockVec();
    void showRows();
    void updateInfo();
    void showPoints();
    void openDonation(int scienceId);

    std::vector<ScienceRow> rows_;
    /// Floors that the player has opened or closed since the screen came in.
    std::map<int, bool> toggled_;
    int openItemId_ = 0;
};

namespace {

const ScreenRows screens{{"AllianceScienceView", creates<&AllianceScienceView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<AllianceScienceView> AllianceScienceView::create() {
    auto view = std::make_shared<AllianceScienceView>();
    if (!AllianceScienceView_lua_ui::create(*view)) return nullptr;
    view->ui->m_guideBtn->setVisible(AllianceInfo::own().isOfficer());
    GlobalData::setLacksForScience(false);
    if (!GlobalData::object().get<HostRef>("scienceInfo").get<bool>("IsHasData")) ScienceDataInitCmd::create()->send();
    return view;
}

void AllianceScienceView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    setTitleName(getLang("115159"));
    showPoints();
    toggled_.clear();
    updateInfo();
    CCSafeNotificationCenter::observe(this, MSG_AL_SCIENCE_POINT, [this] { showPoints(); });
    CCSafeNotificationCenter::observe(this, MSG_SCIENCE_DATA_REFRESH, [this] { updateInfo(); });
    CCSafeNotificationCenter::observe(this, {MSG_AL_SCIENCE_PUSH, MSG_SCIENCE_DONATE, MSG_RECOMMEND_AL_SCIENCE},
                                      [this] {
                                          resetOpenLockVec();
                                          showRows();
                                      });
    // The player was sent away for more of a resource.
    if (!GlobalData::lacksForScience() || openItemId_ == 0) return;
    GlobalData::setLacksForScience(false);
    scheduleOnce([this] { openDonation(openItemId_); }, 0);
}

void AllianceScienceView::showPoints() { ui->m_pointLabel->setString(CC_CMDITOA(AllianceInfo::own().accPoint())); }

/// The floors that the alliance's points have opened, and the next one.
void AllianceScienceView::resetOpenLockVec() {
    rows_.clear();
    const int points = ScienceController::getTotalAllScPoints();
    for (const auto& [key, value] : ipairs4ScatteredT(ScienceController::floors())) {
        const Array sciences = value.array();
        const int floor = Value(key).integer();
        const bool isLocked = ScienceController::science(sciences[0].integer()).lockPoints() > points;
        const auto toggled = toggled_.find(floor);
        const bool isOpen = toggled == toggled_.end() ? !isLocked : toggled->second;
        rows_.push_back({.floor = floor, .isOpen = isOpen, .isLocked = isLocked});
        for (const Value& id : sciences) {
            if (isOpen) rows_.push_back({.floor = floor, .scienceId = id.integer(), .isLocked = isLocked});
        }
        if (isLocked) break;
    }
    const auto last =
        std::find_if(rows_.rbegin(), rows_.rend(), [](const ScienceRow& row) { return row.scienceId == 0; });
    if (last != rows_.rend()) last->isLast = true;
    ui->m_emptyLabel->setVisible(rows_.empty());
}

void AllianceScienceView::showRows() { ui->updateTableViewDataSource<AllianceScienceCell>(ui->m_infoList, rows_); }

/// Starts at the first science that is recommended.
void AllianceScienceView::updateInfo() {
    resetOpenLockVec();
    ui->setTableViewDataSource<AllianceScienceCell>(ui->m_infoList, rows_);
    const Array place = ScienceController::getFirstRecScienceIdPos();
    if (ScienceController::getRecommendedSciCnt() == 0 || place.size() < 2) return;
    const Array sciences = ScienceController::floors().array(place[0].text());
    const int position = place[1].integer();
    if (position < 1 || position > static_cast<int>(sciences.size())) return;
    const int wanted = sciences[static_cast<std::size_t>(position) - 1].integer();
    const auto row = std::ranges::find(rows_, wanted, &ScienceRow::scienceId);
    if (row != rows_.end()) ui->m_infoList->showCell(static_cast<int>(row - rows_.begin()));
}

Size AllianceScienceView::cellSizeForTable(TableView* table, int idx) {
    const auto row = static_cast<std::size_t>(idx);
    return {table->getViewSize().width, row < rows_.size() ? rows_[row].height() : 0};
}

void AllianceScienceView::tableCellTouched(TableView*, TableViewCell* cell) {
    const auto index = static_cast<std::size_t>(cell->getIdx());
    if (index >= rows_.size()) return;
    const ScienceRow row = rows_[index];
    if (row.scienceId == 0) {
        toggled_[row.floor] = !row.isOpen;
        resetOpenLockVec();
        showRows();
        if (!row.isOpen) ui->m_infoList->showCell(static_cast<int>(index) + 1, true);
    } else if (row.isLocked) {
        CCCommonUtilsForLua::flyHint(getLang("115806"));
    } else {
        openDonation(row.scienceId);
    }
}

void AllianceScienceView::openDonation(int scienceId) {
    openItemId_ = scienceId;
    openDialog("AllianceScienceDonateView", {scienceId, false});
}

void AllianceScienceView::onGuideClick() {
    if (AllianceInfo::own().isOfficer()) LuaController::openPopViewInLua({{"name", "AllianceScienceClassView"}});
}

void AllianceScienceView::onTipBtnClick() {
    if (!CCCommonUtilsForLua::isIOS()) GlobalData::setIsBind(true);
    FaqHelper::showSingleFAQ("45205");
}
