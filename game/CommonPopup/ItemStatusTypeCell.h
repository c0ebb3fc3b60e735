// One status of the city: what it is, and how long it still runs.
#pragma once

#include <string>

#include "ItemStatusTypeCell02_lua_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/RunningTime.h"

class ItemStatusTypeCell : public TableViewCell {
public:
    static std::shared_ptr<ItemStatusTypeCell> create();
    void refreshCell(const std::string& statusId) { setData(statusId); }
    void setData(const std::string& statusId);

    /// Shows the items that start or extend it. Some statuses only inform, and a protection has to cool down first.
    void openItems() const;
    void onEnter() override;
    void onExit() override;

    std::shared_ptr<ItemStatusTypeCell02_lua_ui> ui;

private:
    std::string field(std::string_view name) const;
    void start();
    void freshData();
    void showCooldown(double seconds);

    std::string statusId_;
    int type_ = 0;
    /// The items whose effect gives the time; 0 for a status with a time of its own.
    int itemType_ = 0;
    bool touchable_ = true;
    int timer_ = 0;
    TimeBar bar_;
};
