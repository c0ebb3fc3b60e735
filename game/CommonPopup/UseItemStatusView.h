// A status of the city, or an effect that lasts, with the items that start or extend it.
#pragma once

#include <string>

#include "UseItemStatusView_lua_ui.h"
#include "game/utility/RunningTime.h"
#include "host/PopupBaseView.h"

class UseItemStatusView : public PopupBaseView {
public:
    /// `type` is that of a status, or without `statusFlag` that of the items whose effect lasts.
    static std::shared_ptr<UseItemStatusView> create(int type, const std::string& title,
                                                     const std::string& description = {}, bool statusFlag = true);

    void onEnter() override;
    void onExit() override;

    std::shared_ptr<UseItemStatusView_lua_ui> ui;

private:
    void startTimer();
    void updateTime();
    void arrange(bool hasTime);
    void refreshData();
    void showItems();
    void showStatusItems();
    bool isOffered(const Dictionary& entry) const;
    void addEntry(int itemId);

    int type_ = 0;
    bool statusFlag_ = true;
    /// Shields between servers take the place of the ordinary ones: the type of those items, or 0.
    int shieldType_ = 0;
    /// From the first change on, priced items that the player has not got are only offered when they belong to the city.
    bool isRefreshed_ = false;
    double endTime_ = 0;
    int timer_ = 0;
    TimeBar bar_;
};
