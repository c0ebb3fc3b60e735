#include "game/controller/EggController.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "game/command/EggCommands.h"
#include "game/controller/ActivityController.h"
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

void EggController::openEggRhiexsView() {
    if (isEggIsOpen()) openFull("EggRhexisView");
}

void EggController::praseData(const Dictionary& params) {
    setEggList(params.array("list"));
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
    const std::string boxes = params.text("reward");
    if (boxes.empty()) return;
    for (const std::string& entry : splitString(boxes, "|")) {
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

int EggController::getFreeTime() const { return std::max(0, freeTime_ - static_cast<int>(smashes_.size())); }

bool EggController::canSmash(int position) const {
    if (position < 0 || position >= static_cast<int>(eggs_.size()) || isBoardAwaited()) return false;
    return eggs_[static_cast<std::size_t>(position)].isWhole && !smashes_.contains(position);
}

void EggController::smash(int position) {
    if (!canSmash(position)) return;
    smashes_.insert(position);
    std::make_shared<EggSmashingCmd>(position)->send();
}

void EggController::smashAll(Node* sign) {
    std::make_shared<EggSmashingAllCmd>()->send({.about = kBoard, .sign = sign, .covers = true});
}

void EggController::sendGetEgglist(Node* sign, bool isNew) {
    std::make_shared<EggGetListCmd>(isNew)->send({.about = isNew ? kBoard : "", .sign = sign, .covers = true});
}

bool EggController::isBoardAwaited() { return isAwaited(kBoard); }

double EggController::getMaxScore() const {
    return boxes_.empty() ? 0 : std::max(0.0, std::ranges::max(boxes_, {}, &EggScoreBox::score).score);
}

bool EggController::isBoxRewardOpen(int box) const { return std::ranges::find(claimed_, box) != claimed_.end(); }
