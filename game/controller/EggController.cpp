/*
 * Keeps the state of the egg board between the server's answers and the screen. praseData takes in
 * a whole message: eggs, claimed boxes, prices, score and score boxes; the small setters then
 * change one egg, box or number at a time. Smashes and listings go out as commands. underway_
 * counts the single smashes, raised on sending and lowered by smashAnswered, and isNextSmashPaid
 * holds it against the free ones left.
 */
#include "game/controller/EggController.h"

#include <algorithm>
#include <memory>

#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "game/command/EggCommands.h"
#include "game/controller/ActivityController.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"

namespace {

constexpr char kEvent[] = "57175";

const ActivityOpener opener(kEvent, [] { eggs().openEggRhiexsView(); });

/// What requests that change all eggs are sent about, so that only one is under way.
constexpr char kBoard[] = "golden eggs";

}  // namespace

// State 0 is a whole egg and 2 an opened one. Any other state, such as 1, leaves both flags false:
// broken, but not opened.
EggRecord::EggRecord(const Dictionary& record)
    : type(record.integer("type")), isWhole(record.integer("state") == 0), isOpened(record.integer("state") == 2) {}

void EggController::initConfigData(const Dictionary& config) {
    if (!config["golden_egg"].isDictionary()) return;
    const Dictionary settings = config.dictionary("golden_egg");
    // With k3 at 9 and k5 at 20 the eggs one by one come to 180.
    m_price_all = settings.number("k3") * settings.number("k5");
    m_k10 = settings.number("k10");
}

bool EggController::isEggIsOpen() { return CCCommonUtilsForLua::isFunOpenByKey("golden_egg_open"); }

void EggController::openEggRhiexsView() {
    if (isEggIsOpen()) openFull("EggRhexisView");
}

void EggController::purge() {
    // Without boxes readBoxes takes the next ones even when the event's start is the same.
    boxes_.clear();
    underway_ = 0;
}

void EggController::praseData(const Dictionary& params) {
    // Positions mean other eggs from here on, so the old cells must not be found by them.
    cells_.clear();
    setEggList(params.array("list"));
    claimed_.clear();
    for (const std::string& box : splitString(params.text("scoreReward"), ";")) {
        if (!box.empty()) claimed_.push_back(Value(box).integer());
    }
    // A number that the message leaves out keeps its last value; the score is looked for under two
    // names first.
    freeTime_ = params.integer("freetimes", freeTime_);
    flushGold_ = params.integer("goldflush", flushGold_);
    goldCost_ = params.integer("costGold", goldCost_);
    score_ = params.number("allscore", params.number("score", score_));
    m_curDaytime = secondsOf(params["curDaytime"]);
    readBoxes(params.text("reward"));
}

/// The boxes stay as they first arrived until the event ends.
void EggController::readBoxes(const std::string& boxes) {
    const auto event = ActivityController::getActObj(kEvent);
    const double since = event ? event.startTime() : 0;
    // An empty text never wipes the boxes, and others replace them only when the event's start has
    // changed.
    if (boxes.empty() || (!boxes_.empty() && since == boxesSince_)) return;
    boxesSince_ = since;
    boxes_.clear();
    // Behind a last "|" there is one more.
    for (const auto& fields : splitRows(boxes + "|", "|", ";")) {
        // A short row still takes its place, so that the boxes behind it keep their numbers.
        if (fields.size() < 2) boxes_.emplace_back();
        else boxes_.push_back({Value(fields[0]).number(), fields[1]});
    }
}

void EggController::setEggList(const Array& eggs) {
    eggs_.clear();
    for (const Dictionary& egg : eggs.records()) eggs_.emplace_back(egg);
}

void EggController::setEggOpenInList(int position) {
    if (position >= 0 && position < static_cast<int>(eggs_.size())) eggs_[position].isWhole = false;
}

void EggController::setOpenTypedEggAdd(bool isGolden, int position) {
    if (isGolden && position >= 0 && position < static_cast<int>(eggs_.size())) eggs_[position].isOpened = true;
}

void EggController::setBoxOpen(int box) {
    if (!isBoxRewardOpen(box)) claimed_.push_back(box);
}

EggController::GoldenEggs EggController::getTypeEggCount() const {
    GoldenEggs count;
    for (const EggRecord& egg : eggs_) {
        if (egg.type != EggRecord::kGolden) continue;
        ++count.total;
        if (!egg.isOpened) ++count.left;
    }
    return count;
}

Dictionary EggController::getEggDataBy(int type) {
    for (const auto& [id, row] : getGroupByKey("golden_egg_pic").records()) {
        // The rows count from 1 and types from 0: type 2 finds the row with index 3.
        if (row.integer("index") - 1 == type) return row;
    }
    return {};
}

// The raised value is stored too, so setFreeTimeRecord goes on from 0 and not from below it.
int EggController::getFreeTime() { return freeTime_ = std::max(0, freeTime_); }

void EggController::smash(int position, Node* sign) {
    std::make_shared<EggSmashingCmd>(position)->send({.sign = sign, .covers = true});
    ++underway_;
}

void EggController::smashAll(Node* sign) {
    std::make_shared<EggSmashingAllCmd>()->send({.about = kBoard, .sign = sign, .covers = true});
}

void EggController::sendGetEgglist(Node* sign, bool isNew) {
    // Only the request for a new board counts for isBoardAwaited; fetching the present one
    // doesn't.
    std::make_shared<EggGetListCmd>(isNew)->send({.about = isNew ? kBoard : "", .sign = sign, .covers = true});
}

bool EggController::isBoardAwaited() { return isAwaited(kBoard); }

double EggController::getMaxScore() const {
    // The boxes need not come in the order of their scores, and the maximum of an empty list is
    // undefined.
    return boxes_.empty() ? 0 : std::ranges::max(boxes_, {}, &EggScoreBox::score).score;
}

bool EggController::isBoxRewardOpen(int box) const { return std::ranges::find(claimed_, box) != claimed_.end(); }
