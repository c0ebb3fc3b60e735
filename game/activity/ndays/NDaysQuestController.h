// Targets of several days, one a day. What their days earn is gathered in a pool and paid at the end.
#pragma once

#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

/// The target of one day.
struct NDaysQuestInfo {
    explicit NDaysQuestInfo(const Dictionary& sent);

    std::string taskId;
    bool state = false;  ///< complete, by the player or by a card
    int nowNum = 0;
    int index = 0;
    Array reward;
    /// How often it was doubled: it pays once more for each time.
    int addMulti = 0;

    std::string getName() const;
    std::string getDesc() const;
    /// What is to be done, with the count where the text has one.
    std::string getDetail() const;
    int getDescType() const;
    int getTargetNum() const;
    /// Where it is done, for `jumpToTarget`.
    int getGoType() const;
    int getTarget() const;
    std::string getIcon() const;
    /// 0 to 1.
    double getCurPro() const;
};

/// Days count from 0; the one behind the last target is the day of the rewards.
class NDaysQuestController : public Controller<NDaysQuestController> {
public:
    static constexpr const char* kMakeUpCard = "211581";
    static constexpr const char* kDoubleCard = "211582";

    void startGetData();
    void startGetRwd();
    /// Makes a missed day up, or doubles a complete one; false when neither is possible.
    bool startOperateIdxInfo(int day);

    int getDaySum() const { return day_sum_; }
    int getTodayIndex() const { return day_now_; }
    /// The pool was claimed, or nothing is known yet.
    bool isReceiveRwd() const { return isReceiveRwd_; }
    /// Nothing for a day without a target.
    const NDaysQuestInfo* getDataByIndex(int day) const;
    void goActTarget(int day) const;

    /// What the complete days have earned, one record an item.
    Array getAllObtainedRwdData() const;
    bool isAllComplete() const { return getAllBuqianIndex().empty(); }
    /// The days that were missed, or are still to come: as the player counts them, and their indices.
    std::vector<int> getUnCompleteIndex() const;
    std::vector<int> getAllBuqianIndex() const;

private:
    void endGetData(const Dictionary& reply);
    void endGetRwd(const Dictionary& reply);
    void endOperateIdxInfo(int day, bool isDouble, const Dictionary& reply);

    std::vector<NDaysQuestInfo> data_;
    bool isReceiveRwd_ = true;
    int day_sum_ = 0;
    int day_now_ = 0;
};

inline NDaysQuestController& daysQuests() { return NDaysQuestController::getInstance(); }
