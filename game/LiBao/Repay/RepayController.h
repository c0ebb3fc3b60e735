// The event that pays back what players spent.
#pragma once

#include <string_view>

#include "host/Value.h"

class RepayController {
public:
    static RepayController& getInstance();

    void fireEvent(std::string_view newKey, const Value& data);
    void purge() { *this = {}; }

    /// The server's record of the event.
    Dictionary info;
    double m_newPayPoint = 0;
};
