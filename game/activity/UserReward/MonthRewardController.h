// Shows the adverts after a login, one card after the other.
#pragma once

#include "CommonLib/Controller.h"
#include "engine/Node.h"
#include "host/Value.h"

class MonthRewardController : public Controller<MonthRewardController> {
public:
    /// Starts over with these adverts: those whose art is there are shown.
    NodePtr create(const Array& rows);
    /// The player closed a card.
    void closePopup() { nextPopup(); }
    void startPopup() { nextPopup(); }
    /// The card that is shown now; nothing after the last one.
    NodePtr nextPopup();

    /// The advert that comes next; nothing after the last one.
    Dictionary getCurData() const { return checkReward() ? rows_[next_].dictionary() : Dictionary(); }
    bool checkReward() const { return next_ < rows_.size(); }
    /// Loads the art of the next advert; false while it is missing.
    bool checkRes() const;

private:
    Array rows_;
    std::size_t next_ = 0;
};
