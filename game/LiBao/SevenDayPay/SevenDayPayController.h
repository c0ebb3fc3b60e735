// The requests about the seven days' offers, and the road to their payment.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "CommonLib/Controller.h"
#include "CommonLib/Request.h"
#include "game/LiBao/SevenDayPay/SevenDayRecord.h"
#include "host/Notification.h"

/// A draw was refused, or brought nothing.
constexpr Notification kNotDrawn{"SevenDayDrawReward1"};

/// What a draw brought. Rewards are the player's already; a prize without any is a bonus that lasts for a time.
struct SevenDayDrawn {
    std::string prize;
    int draws = 0;
    double bonusEnd = 0;
    std::optional<Array> rewards = {};
};

/// Pages are counted from 1. Call-backs are tied to their screens.
class SevenDayPayController : public Controller<SevenDayPayController> {
public:
    /// Each screen begins with nothing, and leaves nothing.
    void init() { goldList.clear(); }
    void onExit() { goldList.clear(); }
    /// The records as they were told last; nothing for a page that nobody has asked for.
    SevenDayRecordPtr getGoldList(int page) const;
    void setGoldList(int page, const SevenDayRecordPtr& record);
    /// What the last draw brought.
    const SevenDayDrawn& getDrawReward() const { return drawReward; }
    void setDrawReward(const SevenDayDrawn& drawn) { drawReward = drawn; }

    /// Posted when a page's record is there.
    static std::string pageNotice(int page) { return "SevenDayPayViewData" + std::to_string(page); }
    void get7DayInfoByPage(const Asker& asker, int page);
    /// Shows what a stage's box holds.
    static void loodReward(const std::string& stageId);
    static void RwdCommand(int page, const std::string& stageId, std::function<void()> opened);
    static void DrawCommand(int page, std::function<void(const SevenDayDrawn& drawn)> show);
    static void tellDrawn(const SevenDayDrawn& drawn);

    /// Has the host sell the pack when it is for sale.
    static void callPayment(SevenDayRecord& record, const SevenDayStage& stage);

private:
    std::map<int, SevenDayRecordPtr> goldList;
    std::map<int, int> asks_;
    SevenDayDrawn drawReward;
};

inline SevenDayPayController& sevenDayPacks() { return SevenDayPayController::getInstance(); }
