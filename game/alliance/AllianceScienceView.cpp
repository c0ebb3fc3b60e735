// The sciences of the player's alliance: floor by floor, as far as its points have opened them, and the next one.
#include <algorithm>
#include <string>
#include <vector>

#include "AllianceScienceView_lua_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/alliance/AllianceNotifications.h"
#include "game/alliance/AllianceScienceCell.h"
#include "game/command/AllianceScienceCommands.h"
#include "host/AllianceManager.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/GameSettings.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/ResourceInfo.h"
#include "host/UIComponent.h"

// Keeps the tree in two lists. resetOpenLockVec builds floors_ from the alliance's points, and
// listRows derives from it the flat rows_ that the table shows. A press on a head comes back as a
// notification, flips isOpen in floors_ and has rows_ built again, so a change to floors_ shows
// only after listRows and an update of the table.
class AllianceScienceView : public PopupBaseView {
public:
    static std::shared_ptr<AllianceScienceView> create();

    void onGuideClick();
    void onTipBtnClick();
    Size cellSizeForTable(TableView*, int idx);
    void onEnter() override;

    std::shared_ptr<AllianceScienceView_lua_ui> ui;

private:
    void resetOpenLockVec();
    void updateInfo();
    void listRows();
    void showPoints();

    /// The heads of the floors, and between them the sciences of those that are open.
    std::vector<ScienceRow> floors_, rows_;
    // The science whose donation was last opened from a row, or 0. It outlasts the player's trip
    // to another screen, after which onEnter opens that donation again.
    int openItemId_ = 0;
};

namespace {

const ScreenRows screens{{"AllianceScienceView", creates<&AllianceScienceView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<AllianceScienceView> AllianceScienceView::create() {
    auto view = std::make_shared<AllianceScienceView>();
    if (!AllianceScienceView_lua_ui::create(*view)) return nullptr;
    CCCommonUtilsForLua::makeBatchBG(view->ui->m_bgNode);
    view->ui->m_guideBtn->setVisible(AllianceInfo::own().isOfficer());
    // Clears a mark left from an earlier visit; only a shortage met from this view on shall reopen
    // a donation.
    GlobalData::setLacksForScience(false);
    if (!GlobalData::object().get<HostRef>("scienceInfo").get<bool>("IsHasData"))
        std::make_shared<ScienceDataInitCmd>()->send();
    return view;
}

void AllianceScienceView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    setTitleName(getLang("115159"));
    showPoints();
    updateInfo();
    CCSafeNotificationCenter::observe(this, MSG_AL_SCIENCE_POINT, [this] { showPoints(); });
    CCSafeNotificationCenter::observe(this, MSG_UPDATE_ALL_SC_DA, [this](const Value& floor) {
        const auto pressed = std::ranges::find(floors_, floor.integer(), &ScienceRow::floor);
        // Only the pressed floor changes, and the others stay as the player left them. A number
        // that is no listed floor has the whole list built anew, which puts every floor back to
        // its first state.
        if (pressed != floors_.end()) pressed->isOpen = !pressed->isOpen;
        else resetOpenLockVec();
        listRows();
        ui->updateTableViewDataSource<AllianceScienceCell>(ui->m_infoList, rows_);
    });
    CCSafeNotificationCenter::observe(this, MSG_SCIENCE_LACKOF_RESOURCE,
                                      [this](const Value& scienceId) { openItemId_ = scienceId.integer(); });
    // The player was sent away for more of a resource.
    if (!GlobalData::lacksForScience() || openItemId_ == 0) return;
    // Cleared at once, or each later entry would open the donation again.
    GlobalData::setLacksForScience(false);
    // With a delay of 0 the dialog opens from the timer, after onEnter has returned, and not in
    // the middle of it.
    scheduleOnce([this] { AllianceScienceCell::openDonation(openItemId_); }, 0);
}

void AllianceScienceView::showPoints() { ui->m_pointLabel->setString(CC_CMDITOA(AllianceInfo::own().accPoint())); }

/// The floors that the alliance's points have opened, and the next one.
void AllianceScienceView::resetOpenLockVec() {
    floors_.clear();
    const int points = ScienceController::getTotalAllScPoints();
    for (const auto& [key, value] : ipairs4ScatteredT(ScienceController::floors())) {
        // A floor is judged by its first science. With 800 points and floors that need 0, 500,
        // 1000 and 2000, the first two are open, the third is listed as locked and closed, and the
        // fourth doesn't appear.
        const bool isLocked = ScienceController::science(value.array()[0].integer()).lockPoints() > points;
        floors_.push_back({.floor = Value(key).integer(), .isOpen = !isLocked, .isLocked = isLocked});
        if (isLocked) break;
    }
    // The mark lets the head show the points when no locked floor follows; a locked one shows what
    // it needs instead.
    if (!floors_.empty()) floors_.back().isLast = true;
}

void AllianceScienceView::listRows() {
    rows_.clear();
    for (const ScienceRow& head : floors_) {
        rows_.push_back(head);
        if (!head.isOpen) continue;
        // Each science starts with the lock of its floor. Its cell may lift that later by the
        // science's own points.
        for (const Value& id : ScienceController::floors().array(std::to_string(head.floor)))
            rows_.push_back({.floor = head.floor, .scienceId = id.integer(), .isLocked = head.isLocked});
    }
}

/// Starts at the first science that is recommended, unless it shows anyway.
void AllianceScienceView::updateInfo() {
    resetOpenLockVec();
    listRows();
    ui->setTableViewDataSource<AllianceScienceCell>(ui->m_infoList, rows_);
    const Array place = ScienceController::getFirstRecScienceIdPos();
    // Fewer than two numbers means there is no place to go to, and the list stays where it is.
    if (ScienceController::getRecommendedSciCnt() == 0 || place.size() < 2) return;
    const int recommended = place[0].integer(), position = place[1].integer();
    const auto sciencesOf = [](int floor) {
        return static_cast<int>(ScienceController::floors().array(std::to_string(floor)).size());
    };
    if (rows_.empty() || position > sciencesOf(recommended)) return;
    // Every floor counts as open.
    float foot = 0;
    for (const ScienceRow& row : rows_) {
        // Heads alone are counted, since the sciences are added by number; floors below the
        // recommended one don't matter.
        if (row.scienceId != 0 || row.floor > recommended) continue;
        const int sciences = row.floor == recommended ? position : sciencesOf(row.floor);
        // Adds up to the lower edge of the recommended row. For position 3 on floor 2, with 4
        // sciences on floor 1, that is 90 + 620 and 90 + 465, so 1265.
        foot += ScienceRow::kFloorHeight + ScienceRow::kScienceHeight * static_cast<float>(sciences);
    }
    // The row already lies within the first screen, so nothing is scrolled.
    if (foot <= ui->m_infoList->getViewSize().height) return;
    const float kept = CCCommonUtilsForLua::isIosAndroidPad() ? 0 : 20;
    // The lowest offset shows the top of the list, and a greater one moves down it. With lowest at
    // -2000 and foot at 1265 the row's upper edge is met at -890.
    const float lowest = ui->m_infoList->minContainerOffset().y, offset = lowest + foot - ScienceRow::kScienceHeight;
    // Keeps 20 units above the row, except on tablets, so -890 becomes -910. The result stays
    // between the top of the list and 0, its end.
    ui->m_infoList->setContentOffset({0, std::max(lowest, offset >= 0 ? 0 : offset - kept)});
}

Size AllianceScienceView::cellSizeForTable(TableView* table, int idx) {
    return {table->getViewSize().width, rows_[idx].height()};
}

void AllianceScienceView::onGuideClick() {
    if (AllianceInfo::own().isOfficer()) LuaController::openPopViewInLua({{"name", "AllianceScienceClassView"}});
}

void AllianceScienceView::onTipBtnClick() {
    if (!CCCommonUtilsForLua::isIOS()) GlobalData::setIsBind(true);
    FaqHelper::showSingleFAQ("45205");
}
