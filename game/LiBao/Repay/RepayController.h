// The event that pays back what players spent.
#pragma once

#include <string_view>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class RepayController : public Controller<RepayController> {
public:
    void fireEvent(std::string_view newKey, const Value& data);
    /// The event runs now, and for this player.
    bool isBegin() const;

    /// The server's record of the event.
    Dictionary info;
    double m_newPayPoint = 0;
    /// The kind of its gifts.
    int m_giftType = 0;
    /// In seconds of the server's clock; 0 without the event.
    double m_endTime = 0;
};
