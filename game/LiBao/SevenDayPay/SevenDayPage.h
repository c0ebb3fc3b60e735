// A page of the seven days' offers, for the event's own screen and for the welfare center.
#pragma once

#include <memory>

#include "game/LiBao/SevenDayPay/SevenDayLook.h"

class SevenDayPage : public Node {
public:
    /// From 1. The welfare center has no room for a list: there a page without a lucky draw stays empty.
    static std::shared_ptr<SevenDayPage> create(int page, Size size, bool onlyDraw = false);

    void onEnter() override;

    /// The player stays until the light rests.
    bool isBusy() const { return look_ && look_->isBusy(); }
    /// Offers nothing before the server has answered.
    void hideRows() {
        if (look_) look_->hideRows();
    }

private:
    /// What is old sells nothing until the answer.
    void askAnew(bool isOld);
    void hasGotDayInfo();
    void show();
    void update();

    int pageIndex_ = 1;
    bool onlyDraw_ = false;
    /// The configuration has the page shown with its lucky draw.
    bool typeFlag_ = false;
    SevenDayRecordPtr curDataInfo_, shown_;
    SevenDayLook* look_ = nullptr;
};
