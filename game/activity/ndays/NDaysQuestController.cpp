/*
 * Keeps the list of daily targets, today's index and whether the pool was claimed, and talks to
 * the server about them. Each request has a start method and an end method: the end method takes
 * over the reply and then posts a notification, on which the screens read the new state through
 * the getters. Loading replaces the whole list, while using a card changes one entry. Texts and
 * goals of a target come from the configuration under its task id; state, progress and rewards
 * come from the server.
 */
#include "game/activity/ndays/NDaysQuestController.h"

#include <algorithm>

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Request.h"
#include "game/activity/ndays/NDaysNotifications.h"
#include "game/utility/navigation.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/ToolController.h"

namespace {

/// No event lasts longer, and no reward counts more often: a larger number is a mistake of the server.
constexpr int kMost = 1000;

// Only the upper side is limited; a reply without the field counts as whatever integer() gives for
// it.
int multiplierOf(const Dictionary& quest) { return std::min(quest.integer("rewardDouble"), kMost); }

std::string field(const NDaysQuestInfo& quest, std::string_view name) { return fieldOf(quest.taskId, name); }

int numberIn(const NDaysQuestInfo& quest, std::string_view name) {
    // Configuration fields are texts; a fraction is cut off.
    return static_cast<int>(tonumber(field(quest, name)));
}

}  // namespace

NDaysQuestInfo::NDaysQuestInfo(const Dictionary& sent)
    : taskId(sent.text("taskid")),
      state(sent.boolean("state")),
      nowNum(sent.integer("num")),
      index(std::min(sent.integer("day_type"), kMost)),
      reward(sent.array("reward")),
      addMulti(multiplierOf(sent)) {}

std::string NDaysQuestInfo::getName() const { return getLang(field(*this, "name")); }

std::string NDaysQuestInfo::getDesc() const { return getLang(field(*this, "desc")); }

// desc2 selects the form: 0 takes the text as it is, 1 fills in the target number, and any other
// value gives an empty text.
std::string NDaysQuestInfo::getDetail() const {
    enum Form { kPlain = 0, kWithCount = 1 };
    switch (getDescType()) {
        case kPlain: return getLang(field(*this, "target"));
        case kWithCount: return getLang(field(*this, "target"), getTargetNum());
        default: return "";
    }
}

int NDaysQuestInfo::getDescType() const { return numberIn(*this, "desc2"); }

int NDaysQuestInfo::getTargetNum() const { return numberIn(*this, "num"); }

int NDaysQuestInfo::getGoType() const { return numberIn(*this, "gotype"); }

int NDaysQuestInfo::getTarget() const { return numberIn(*this, "go"); }

std::string NDaysQuestInfo::getIcon() const { return field(*this, "icon") + ".png"; }

double NDaysQuestInfo::getCurPro() const {
    // A finished day is full whatever its count says, as a card can finish it too. Otherwise 3 of
    // 4 gives 0.75 and 9 of 4 gives 1; the divisor is at least 1, so a missing target number does
    // not divide by zero.
    return state ? 1 : std::clamp(static_cast<double>(nowNum) / std::max(1, getTargetNum()), 0.0, 1.0);
}

void NDaysQuestController::startGetData() {
    strictRequest(
        this, "target.task.ui", {}, [this](const Dictionary& reply) { endGetData(reply); }, flyRefusal);
}

void NDaysQuestController::endGetData(const Dictionary& reply) {
    isReceiveRwd_ = reply.boolean("receive_mode");
    day_sum_ = std::min(reply.integer("day_sum"), kMost);
    day_now_ = std::min(reply.integer("day_now"), kMost);
    // Pointers from getDataByIndex() end here, so nobody may keep one across a reply.
    data_.clear();
    for (const Dictionary& quest : reply.array("targetList").records()) data_.emplace_back(quest);
    // getDataByIndex() goes by position, so the list must stand in the order of the days. Position
    // and index agree as long as day_type runs from 0 without gaps.
    std::stable_sort(data_.begin(), data_.end(),
                     [](const NDaysQuestInfo& a, const NDaysQuestInfo& b) { return a.index < b.index; });
    // Posted last, because the listeners read the fields set above.
    CCSafeNotificationCenter::postNotification(kNDaysData);
}

void NDaysQuestController::startGetRwd() {
    strictRequest(
        this, "target.task.receive", {}, [this](const Dictionary& reply) { endGetRwd(reply); }, flyRefusal);
}

void NDaysQuestController::endGetRwd(const Dictionary& reply) {
    // Without a reward list nothing was paid out: the claimed state stays and no notification goes
    // out.
    if (!reply.has("rewardlist")) return;
    Array rewards;
    for (const Dictionary& day : reply.array("rewardlist").records()) {
        // The rewards of all days are joined in one array, so that they fly in together.
        for (const Value& reward : day.array("reward")) rewards.add(reward);
    }
    flyInRewards(rewards);
    isReceiveRwd_ = reply.boolean("receive_mode");
    CCSafeNotificationCenter::postNotification(kNDaysPool);
}

// True means that a request was sent, not that the card worked. A finished day is doubled; an open
// one can be made up only if it is over. With day_now_ at 3, an open day 2 is made up, an open day
// 3 is refused, and a finished day 3 is doubled.
bool NDaysQuestController::startOperateIdxInfo(int day) {
    const NDaysQuestInfo* quest = getDataByIndex(day);
    if (!quest) return false;
    const bool isDouble = quest->state;
    if (!isDouble && day >= day_now_) return false;
    const char* card = isDouble ? kDoubleCard : kMakeUpCard;
    // Tests only that the card is known; whether the player has one left is checked in
    // useNDaysCard.
    if (!ToolController::getToolInfoForLua(card)) return false;
    enum Kind { kDouble = 1, kMakeUp = 2 };
    // The callback copies the day and the kind rather than holding the entry, since the list may
    // be replaced before the reply comes.
    strictRequest(
        this, "target.task.item",
        {{"type", int{isDouble ? kDouble : kMakeUp}}, {"index", day}, {"itemId", card}, {"num", 1}},
        [=, this](const Dictionary& reply) { endOperateIdxInfo(day, isDouble, reply); }, flyRefusal);
    return true;
}

void NDaysQuestController::endOperateIdxInfo(int day, bool isDouble, const Dictionary& reply) {
    // Looked up anew for the same reason: the day may no longer be in the list.
    if (!getDataByIndex(day)) return;
    NDaysQuestInfo& quest = data_[day];
    quest.state = reply.boolean("state");
    quest.addMulti = multiplierOf(reply);
    CCCommonUtilsForLua::flyHint(getLang(isDouble ? "152421" : "152420"));
    // Carries the day, so that a listener can tell which one changed.
    CCSafeNotificationCenter::postNotification(kNDaysCardUsed, day);
}

const NDaysQuestInfo* NDaysQuestController::getDataByIndex(int day) const {
    // Null for a negative index or one past the end, the chest's index included.
    return day >= 0 && day < static_cast<int>(data_.size()) ? &data_[day] : nullptr;
}

void NDaysQuestController::goActTarget(int day) const {
    if (const NDaysQuestInfo* quest = getDataByIndex(day)) jumpToTarget(quest->getGoType(), quest->getTarget());
}

// Adds up what the finished days have earned, with one entry for each item id, in the order in
// which the items first appear.
Array NDaysQuestController::getAllObtainedRwdData() const {
    Array pool;
    for (const NDaysQuestInfo& quest : data_) {
        if (!quest.state) continue;
        for (const Dictionary& each : quest.reward.records()) {
            const Dictionary item = each.dictionary("value");
            // addMulti counts the extra shares: 0 gives the reward once, and 2 turns 10 into 10 *
            // (2 + 1) = 30.
            const double count = item.number("num") * (quest.addMulti + 1);
            const auto known = std::find_if(pool.begin(), pool.end(), [&](const Value& entry) {
                return entry.dictionary().dictionary("value").text("id") == item.text("id");
            });
            if (known != pool.end()) {
                Dictionary earned = (*known).dictionary().dictionary("value");
                earned.set("num", earned.number("num") + count);
            } else {
                // Built anew instead of adding the quest's own record, so that later sums do not
                // change quest.reward.
                pool.add(Dictionary{{"type", each["type"]}, {"value", Dictionary{{"id", item["id"]}, {"num", count}}}});
            }
        }
    }
    return pool;
}

// Numbers the open days from 1, by their position in the list. With three days of which only the
// middle one is finished, this gives 1 and 3.
std::vector<int> NDaysQuestController::getUnCompleteIndex() const {
    std::vector<int> days;
    int day = 0;
    for (const NDaysQuestInfo& quest : data_) {
        ++day;
        if (!quest.state) days.push_back(day);
    }
    return days;
}

// Gives the open days by their own index, the form that the cards' methods take: in the same case
// 0 and 2. It does not compare with today, so open days still to come are in the list as well.
std::vector<int> NDaysQuestController::getAllBuqianIndex() const {
    std::vector<int> days;
    for (const NDaysQuestInfo& quest : data_) {
        if (!quest.state) days.push_back(quest.index);
    }
    return days;
}
