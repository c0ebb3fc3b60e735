// The achievements page of the wall of honour: one row a chain, which unfolds to its rewards.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "AchieveNodeView_ui.h"
#include "engine/Node.h"
#include "host/Notification.h"

class AchieveNodeView : public Layer {
public:
    static std::shared_ptr<AchieveNodeView> create(Size size);

    void onEnter() override;
    void onCleanup() override;

    std::shared_ptr<AchieveNodeView_ui> ui;

private:
    void refreshView();
    void onCellClick(const std::string& groupId);
    void list();

    std::vector<std::string> groups_;
};

/// A row was tapped: the id of its chain.
constexpr Notification kAchievementTapped{"achievementnewview_cell_click"};
