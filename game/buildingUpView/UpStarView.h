// Where a building at its top level gains stars: what the next one brings, needs and costs.
#pragma once

#include <memory>
#include <vector>

#include "UpstarViewForLua_ui.h"
#include "game/buildingUpView/UpStarCell.h"
#include "host/ConfirmDialogView.h"
#include "host/FunBuildController.h"
#include "host/PopupBaseView.h"

class ScrollView;

class UpStarView : public PopupBaseView {
public:
    /// Shows itself. The event's data names the building under "itemId".
    static std::shared_ptr<UpStarView> create(const Dictionary& dict);

    void updateInfo();
    void onCreateOrUpClick();
    void onInstantClick();
    void onTipBtnClick();

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float, float) override { return true; }

    std::shared_ptr<UpstarViewForLua_ui> ui;

private:
    FunBuildInfo building() const { return FunBuildController::getFunbuildForLua(m_buildId); }
    void starUpInfo();
    void placeGains();

    /// The requirements, from the lowest row up.
    void addRow(const std::shared_ptr<UpStarCell>& row, float higher = 0);
    void addResources(const FunBuildInfo& building);
    void addItems(const FunBuildInfo& building);
    /// False when a building lacks levels or stars.
    bool addBuildings(const FunBuildInfo& building);
    void addQueue();
    void showRows();
    /// Waits while the player presses a row, which would be gone before the finger lifts.
    void refreshRows();

    /// Asks first when the castle is about to lose its protection.
    void warned(std::function<void()> goOn);
    void onOkUp();
    void onLastUp();
    void showWarningInstantUp();
    void onOkInstantUp();
    void offerQueue();
    void showRentQueueDialog(double remaining);
    void onYesRent();
    void sayQueueIsBusy(const char* textId);
    void updateLuckydayLbl();

    int m_buildId = 0;
    int m_buildType = 0;
    double starTime_ = 0;
    int instantGold_ = 0;
    int missingGold_ = 0;
    MissingResources missing_;
    int m_qid = QID_MAX;
    bool m_bRent = false;
    double m_rentTime = 0;
    bool m_isStarToolOK = true;
    int m_openNum = 0;
    ScrollView* m_scrollView = nullptr;
    std::vector<std::shared_ptr<UpStarCell>> rows_;
    float nextRow_ = 0;
    bool isOutdated_ = false;
    int luckyTimer_ = 0;
};
