// The pages of the activity center.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "engine/Node.h"
#include "host/ActivityController.h"
#include "host/Notification.h"
#include "host/Value.h"

/// One page: a configuration row that points to a running event.
class ActivityPageInfo {
public:
    explicit ActivityPageInfo(const Dictionary& page);

    const std::string& id() const { return m_id; }
    NodePtr getPageIcon() const;
    void onTouchEvent() const;
    /// Empty when the page has no event, or it doesn't run.
    ActivityObj getCallActivityObj() const;
    /// In seconds.
    double getEndTime() const { return endTime; }

private:
    std::string m_id;
    /// "0" stands for none.
    std::string m_activityId;
    double endTime;
};

class ActivityPageController : public Controller<ActivityPageController> {
public:
    void fireCommonEvent(std::string_view newKey, const Value& data);

    bool hasInit() const { return hasInit_; }
    /// Those that the castle's level allows.
    std::vector<ActivityPageInfo> getActivityPageList() const;
    /// Announces the list, once there is one.
    void getActivityPageListNotify() const;

    /// Posted when the pages have changed.
    static constexpr Notification m_refreshNotifyKey{"msg.activityPage.refresh"};

private:
    void paraseActObj(const Array& events);

    std::vector<ActivityPageInfo> pages_;
    bool hasInit_ = false;
};
