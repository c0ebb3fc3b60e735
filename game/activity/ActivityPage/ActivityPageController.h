// The pages behind the activity icon of the main screen.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "CommonLib/Controller.h"
#include "CommonLib/LuaCommandBase.h"
#include "engine/Node.h"
#include "game/controller/ActivityController.h"
#include "host/Notification.h"
#include "host/Value.h"

/// One page: a configuration row that points to a running event.
class ActivityPageInfo {
public:
    explicit ActivityPageInfo(const Dictionary& page);
    /// A page as the host keeps it, with its picture.
    ActivityPageInfo(std::string id, const ActPageInfo& page);

    const std::string& id() const { return m_id; }
    const std::string& getName() const { return name_; }
    /// The id of the description, and its text.
    std::string getDescDialog() const;
    const std::string& getDesc() const { return desc_; }
    /// In seconds; 0 for a page that doesn't end.
    double getEndTime() const { return endTime; }
    /// "0" for a page that opens no event.
    const std::string& getCallActivityId() const { return m_activityId; }
    double getSort() const;
    /// Empty when the page has no event, or it doesn't run.
    ActivityEventObj getCallActivityObj() const;
    /// The name of the page's picture, of its event's while that runs. Only the host's pages may have none.
    std::string getAdFrame() const;
    NodePtr getPageIcon() const;
    void onTouchEvent() const;

    /// Digest of the page's art.
    std::string md5;

private:
    std::string m_id, name_, desc_;
    std::string m_activityId;
    double endTime;
    /// Empty for the pages that the host told as a list.
    ActPageInfo host_;
};

class ActivityPageController : public Controller<ActivityPageController> {
public:
    /// The pages are everybody's: they stay until the host tells others.
    void purge() {}

    void fireCommonEvent(std::string_view newKey, const Value& data);

    bool hasInit() const { return hasInit_; }
    /// Those that the castle's level allows.
    std::vector<ActivityPageInfo> getActivityPageList() const;
    /// Whatever the castle's level is; nothing for an unknown id.
    std::optional<ActivityPageInfo> find(std::string_view id) const;
    /// Announces the list, once there is one.
    void getActivityPageListNotify() const;

    /// Posted when the pages have changed.
    static constexpr Notification m_refreshNotifyKey{"msg.activityPage.refresh"};

private:
    void paraseActObj(const Array& events);

    std::vector<ActivityPageInfo> pages_;
    bool hasInit_ = false;
};

/// Takes the reward for a level of the castle.
class castleLevelUpRewardCmd : public LuaCommandBase {
public:
    using Callback = std::function<void(const Dictionary& reply)>;
    explicit castleLevelUpRewardCmd(int level, Callback callback = {})
        : LuaCommandBase("castleLevelUp.reward"), callback_(std::move(callback)) {
        putParam("level", level);
    }

private:
    void onReply(const Dictionary& reply) override {
        if (callback_) callback_(reply);
    }

    Callback callback_;
};

inline ActivityPageController& activityPages() { return ActivityPageController::getInstance(); }
