// The open help requests of the player's alliance: one is helped at a time, or all at once.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "AllianceHelpView_ui.h"
#include "game/utility/LoadingMark.h"
#include "host/PopupBaseView.h"

struct HelpEntry {
    std::string helpId;
    std::string senderId;
    std::string name;
    /// What is worked on.
    std::string buildingName;
    std::string pic;
    int picVer = 0;
    int qType = 0;
    int level = 0;
    int starNum = 0;
    int progress = 0;
    int currentHelp = 0;
    /// The most helps that it takes.
    int amount = 0;
    /// The player's own otherwise.
    bool canHelp = false;
};

class AllianceHelpView : public PopupBaseView {
public:
    static std::shared_ptr<AllianceHelpView> create();

    /// Nothing outside the list.
    const HelpEntry* GetHelpsData(int idx) const;

    Size cellSizeForTable(TableView*, int) const;
    void scrollViewDidScroll();
    void onClickHellpAll();
    void onHelpBtnClick();
    void openJoinAlliance();

    void updateData(const Value& reply);
    void addOneHelp(const Value& request);
    void removeOneHelp(const Value& helpId);
    void updateHelpData(const Value& progress);

    void onEnter() override;
    void onCleanup() override;

    std::shared_ptr<AllianceHelpView_ui> ui;

private:
    void fetch();
    void place(HelpEntry entry);
    void showTip();
    void reloadTable();
    void refreshList();

    std::vector<HelpEntry> entries_;
    LoadingMark loading_;
};
