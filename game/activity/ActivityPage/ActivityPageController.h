// The pages of the activity center.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "host/Value.h"

class ActivityPageController {
public:
    static ActivityPageController& getInstance();

    void fireCommonEvent(std::string_view newKey, const Value& data);
    void purge() { *this = {}; }

    bool hasInit() const { return hasInit_; }
    /// The events that have a page, by id.
    const std::vector<Dictionary>& pages() const { return pages_; }

    /// Posted when the pages have changed.
    static constexpr std::string_view m_refreshNotifyKey = "msg.activityPage.refresh";

private:
    void paraseActObj(const Array& events);

    std::vector<Dictionary> pages_;
    bool hasInit_ = false;
};
