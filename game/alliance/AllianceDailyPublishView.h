// Alliance treasures: the player's own batch, what the player has published, and what others need help with.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "AllianceDailyPublishView_ui.h"
#include "game/alliance/AllianceDailyCell.h"
#include "host/GameController.h"
#include "host/PopupBaseView.h"

class AllianceDailyPublishView : public PopupBaseView {
public:
    /// For one treasure, or for all of them.
    static std::shared_ptr<AllianceDailyPublishView> create(const std::string& uid = {});

    void setData();
    void initDataView();
    void showInterFaceCover(int type);
    void updateTime(float dt);
    void changeTaskNum();
    void changeHelpTaskNum();

    void onOwnTabClick() { showPage(DailyPage::Own); }
    void onPublishedTabClick() { showPage(DailyPage::Published); }
    void onHelpTabClick() { showPage(DailyPage::Help); }

    void onEnter() override;
    void onExit() override;

    std::shared_ptr<AllianceDailyPublishView_ui> ui;

private:
    using Uids = std::vector<std::string>;

    static Uids getMapData(DailyPage page);
    void showPage(DailyPage page);
    void showCounters();
    void showRefreshPrice();

    std::string uid_;
    DailyPage page_ = DailyPage::Own;
    std::array<Uids, 3> uids_;
    WaitInterface cover_;
    int timer_ = 0;
};
