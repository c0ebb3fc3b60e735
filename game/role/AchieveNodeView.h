// The achievements page of the wall of honour: one row a chain, which unfolds to its rewards.
#pragma once

#include <map>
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
    Size cellSizeForTable(TableView*, int idx) const;
    /// A claim is on its way: until the host tells of a change, or for some seconds.
    bool isClaiming(const std::string& groupId) const { return claims_.contains(groupId); }
    void claim(const std::string& groupId);

    std::shared_ptr<AchieveNodeView_ui> ui;

private:
    void refreshView();
    void onCellClick(const std::string& groupId);
    void list();
    void forgetOldClaims();

    struct Claim {
        std::string stepId;
        double until = 0;
    };
    std::vector<std::string> groups_;
    std::map<std::string, Claim> claims_;
};

/// A row was tapped: the id of its chain.
constexpr Notification kAchievementTapped{"achievementnewview_cell_click"};
