// The alliance's group-buy as the server tells it, for both of its screens.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Notification.h"
#include "host/Value.h"

constexpr char kGroupBuy[] = "57133";
/// The server has told how things stand.
constexpr Notification kGroupBuyInfo{"activityGetInfo_57133"};

/// What every buyer gets once the alliance has bought so many shares.
struct GroupBuyTier {
    double level = 0;
    std::string rewardId;
    Array reward;
    std::string name;  ///< text id
};

struct GroupBuyRecord {
    std::string name;
    double point = 0;
    double time = 0;
};

/// A gift pack that adds shares: what its button says, costs and pays for comes from here.
struct SharePack {
    std::string exchangeId;
    double exchangePoint = 0;
    std::string product_id;
    std::string dollar;
};

struct GroupBuyInfo {
    explicit GroupBuyInfo(const Dictionary& reply);

    /// Of the round, in seconds: its start, the close of buying, and its end.
    double sTime, cTime, eTime;
    double totalBuy, userPoint, buyMax;
    bool canBuy;
    std::string buyCode;  ///< text id: why not
    std::vector<GroupBuyTier> rewardArr;
    std::vector<GroupBuyRecord> buyArr;  ///< the newest first
    std::vector<SharePack> exchangeArr;

    enum class State { Waiting, Buying, Settling, Over };
    State state() const;
    /// Counted from 0; as many as there are tiers when all are reached.
    std::size_t nextTier() const;
};

class activityController_57113 : public Controller<activityController_57113> {
public:
    /// Asks the server.
    static void initBaseInfo();
    /// Nothing until it has answered; it is asked then.
    const std::optional<GroupBuyInfo>& getActivityInfo() const {
        if (!activityInfo) initBaseInfo();
        return activityInfo;
    }
    void getInfoCallBack(const Dictionary& reply);

private:
    std::optional<GroupBuyInfo> activityInfo;
};
