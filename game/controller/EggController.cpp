#include "game/controller/EggController.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/SendAbout.h"
#include "CommonLib/Tables.h"
#include "game/command/EggCommands.h"
#include "game/controller/ActivityController.h"
#include "game/utility/EventTime.h"
#include "host/CommonHints.h"
#include "host/GameClock.h"

namespace {

const ActivityOpener opener("57175", [] { EggController::getInstance().openEggRhiexsView(); });

/// One that is smashed, or taken away, is paid for once.
constexpr char kBoard[] = "golden eggs";

}  // namespace

EggRecord::EggRecord(const Dictionary& record)
    : type(record.integer("type")), isWhole(record.integer("state") == 0), isOpened(record.integer("state") == 2) {}

void EggController::initConfigData(const Dictionary& config) {
    if (!config["golden_egg"].isDictionary()) return;
    const Dictionary settings = config.dictionary("golden_egg");
    m_price_all = settings.number("k3") * settings.number("k5");
    m_k10 = settings.number("k10");
}

bool EggController::isEggIsOpen() { return isFunOpenByKey("golden_egg_open"); }

bool EggController::isOver() {
    const ActivityObj event = ActivityController::getActObj(kEvent);
    return event && hasEnded(event);
}

void EggController::openEggRhiexsView() {
    if (!isEggIsOpen()) return;
    if (isOver()) return CCCommonUtilsForLua::flyHint(getLang("event_is_over"));
    openFull("EggRhexisView");
}

void EggController::praseData(const Dictionary& params) {
    setEggList(params.array("list"));
    // What was never answered is in what the server tells now.
    std::erase_if(smashes_, [](const auto& smash) { return !smash.second.isOut(); });
    claimed_.clear();
    for (const std::string& box : splitString(params.text("scoreReward"), ";")) {
        if (!box.empty()) claimed_.push_back(Value(box).integer());
    }
    freeTime_ = params.integer("freetimes", freeTime_);
    flushGold_ = params.integer("goldflush", flushGold_);
    goldCost_ = params.integer("costGold", goldCost_);
    score_ = params.number("allscore", params.number("score", score_));
    m_curDaytime = secondsOf(params["curDaytime"]);
    if (!params.has("reward")) return;
    boxes_.clear();
    for (const std::string& entry : splitString(params.text("reward"), "|")) {
        const auto fields = splitString(entry, ";");
        boxes_.push_back({fields.empty() ? 0 : Value(fields[0]).number(), fields.size() < 2 ? "" : fields[1]});
    }
}

void EggController::setEggList(const Array& eggs) {
    std::vector<EggRecord> told;
    for (const Value& egg : eggs) told.emplace_back(egg.dictionary());
    const bool isSame = std::ranges::equal(eggs_, told, [](const EggRecord& before, const EggRecord& now) {
        return before.type == now.type && (before.isWhole || !now.isWhole);
    });
    eggs_ = std::move(told);
    if (isSame) return;
    smashes_.clear();
    ++board_;
}

void EggController::setEggOpenInList(int position) {
    if (position < 0 || position >= static_cast<int>(eggs_.size())) return;
    EggRecord& egg = eggs_[static_cast<std::size_t>(position)];
    egg.isWhole = false;
    egg.isOpened = egg.type == EggRecord::kGolden;
}

void EggController::takeSmash(int position, int board, const Dictionary& params) {
    freeTime_ = params.integer("freetimes", std::max(0, freeTime_ - 1));
    if (board != board_) return;
    forgetSmash(position, board);
    setEggOpenInList(position);
    if (const Array next = params.array("list"); next.size() > 1) setEggList(next);
}

void EggController::forgetSmash(int position, int board) {
    if (board == board_) smashes_.erase(position);
}

void EggController::setBoxOpen(int box) {
    if (!isBoxRewardOpen(box)) claimed_.push_back(box);
}

bool EggController::isBegun() const {
    return std::ranges::any_of(eggs_, [](const EggRecord& egg) { return !egg.isWhole; });
}

int EggController::getTypeEggCount() const {
    return static_cast<int>(std::ranges::count_if(
        eggs_, [](const EggRecord& egg) { return egg.type == EggRecord::kGolden && !egg.isOpened; }));
}

Dictionary EggController::getEggDataBy(int type) {
    for (const auto& [id, row] : getGroupByKey("golden_egg_pic")) {
        if (row.dictionary().integer("index") - 1 == type) return row.dictionary();
    }
    return {};
}

int EggController::getFreeTime() const {
    // One whose answer is late may have used up a free smash, too.
    const auto unanswered = std::ranges::count_if(
        smashes_, [this](const auto& smash) { return eggs_[static_cast<std::size_t>(smash.first)].isWhole; });
    return std::max(0, freeTime_ - static_cast<int>(unanswered));
}

bool EggController::isSmashing() const {
    return std::ranges::any_of(smashes_, [](const auto& smash) { return smash.second.isOut(); });
}

bool EggController::canSmash(int position) const {
    if (position < 0 || position >= static_cast<int>(eggs_.size()) || isBoardAwaited()) return false;
    const auto smash = smashes_.find(position);
    return eggs_[static_cast<std::size_t>(position)].isWhole && (smash == smashes_.end() || !smash->second.isOut());
}

void EggController::smash(int position) {
    if (!canSmash(position)) return;
    const auto request = std::make_shared<EggSmashingCmd>(position);
    smashes_[position] = Awaited(request);
    sendAbout("golden egg " + std::to_string(position), request);
}

void EggController::smashAll() {
    if (isBoardAwaited()) return;
    const auto request = std::make_shared<EggSmashingAllCmd>();
    if (sendAbout(kBoard, request)) boardRequest_ = Awaited(request);
}

void EggController::sendGetEgglist(bool isNew) {
    const auto request = std::make_shared<EggGetListCmd>(isNew);
    if (!isNew) request->send();
    else if (sendAbout(kBoard, request)) boardRequest_ = Awaited(request);
}

double EggController::getMaxScore() const {
    return boxes_.empty() ? 0 : std::max(0.0, std::ranges::max(boxes_, {}, &EggScoreBox::score).score);
}

bool EggController::isBoxRewardOpen(int box) const { return std::ranges::find(claimed_, box) != claimed_.end(); }
