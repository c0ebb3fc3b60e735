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
    /// From the second time on, priced items that the player has not got are only offered when they belong to the city.
    enum class Offers { All, Owned };

    void startTimer();
    void updateTime();
    void arrange(bool hasTime);
    void showItems(Offers offers);
    void showStatusItems(Offers offers);
    bool isOffered(const Dictionary& entry, Offers offers) const;
    void addEntry(int itemId);

    int type_ = 0;
    bool statusFlag_ = true;
    /// Shields between servers take the place of the ordinary ones: the type of those items, or 0.
    int shieldType_ = 0;
    Offers offers_ = Offers::All;
    double endTime_ = 0;
    int timer_ = 0;
    TimeBar bar_;
};
