/*
 * Sends the orders to the material workshop and takes over what the answers change. Orders that
 * shift the waiting row claim kMovesUp first, so that no second order works with places that are
 * about to move. Pushing a material into a full row takes two steps: pushIn() cancels the first
 * that waits and remembers the new one, and onChanged() starts it when kWorkshopChanged arrives.
 * The price last shown decides whether onCellOpened() also books the payment.
 */
#include "game/controller/WorkshopController.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"
#include "game/controller/QueueController.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonText.h"
#include "host/MaterialWorkshop.h"
#include "host/Notifications.h"
#include "host/OnItsWay.h"
#include "host/PlayerInfo.h"
#include "host/ToolController.h"

namespace {

// Counts waiting places only; room() adds one for the material that is being made.
constexpr int kPlainCells = 5;
constexpr char kMovesUp[] = "workshop row";

}  // namespace

WorkshopController::WorkshopController() : observer_(std::make_shared<Object>()) {
    CCSafeNotificationCenter::registerScriptObserver(
        observer_.get(), [](const Value&) { getInstance().onChanged(); }, kWorkshopChanged);
    CCSafeNotificationCenter::registerScriptObserver(
        observer_.get(), [](const Value& answer) { getInstance().onCellOpened(answer.dictionary()); }, kCellOpened);
}

std::vector<int> WorkshopController::materials() {
    const int qid = QueueController::getMinTimeQidByType(TYPE_MATE);
    // QID_MAX stands for no queue and leads to an empty list. Otherwise "allId" holds the ids in
    // order: "101;102" gives 101 and 102.
    const std::string all = qid == QID_MAX ? "" : QueueController::allQueuesInfo(qid).get<std::string>("allId");
    std::vector<int> ids;
    if (all.empty()) return ids;
    // An empty id becomes 0 and keeps its place.
    for (const std::string& id : splitString(all, ";")) ids.push_back(Value(id).integer());
    return ids;
}

bool WorkshopController::isVip() { return GlobalData::playerInfo().vipEndTime() > getWorldTime(); }

int WorkshopController::room() {
    const int capacity = MaterialWorkshop::capacity();
    // With a capacity of 8 an active VIP has room for 8 materials, and others for 6.
    return isVip() ? capacity : std::min(capacity, kPlainCells + 1);
}

double WorkshopController::makeTime(int material) {
    constexpr int kFaster = 204, kMinutesLess = 248;
    const double base = ToolController::getToolInfoByIdForLua(material).get<double>("crt_cd");
    // The minutes come off before the percentage applies. A base of 3600 seconds with 10 minutes
    // less leaves 3000, which goes into portion() with 100 and, for a speed bonus of 25, with 125.
    return portion(base - SEC_OF_MIN * CCCommonUtilsForLua::getEffectValueByNum(kMinutesLess), 100,
                   100 + CCCommonUtilsForLua::getEffectValueByNum(kFaster));
}

void WorkshopController::replace(int material, int waiting) {
    // Only asks whether the row is at rest and claims nothing, since a replacement moves no
    // places. The host counts the waiting places from 1, hence the added one.
    if (OnItsWay::isFree(kMovesUp)) MaterialWorkshop::startMakeTool(material, waiting + 1);
}

void WorkshopController::cancel(int waiting) {
    if (OnItsWay::begin(kMovesUp, {kWorkshopChanged})) MaterialWorkshop::cancelMakeTool(waiting + 1);
}

void WorkshopController::pushIn(int material) {
    if (!OnItsWay::begin(kMovesUp, {kWorkshopChanged})) return;
    // Set only after the row was claimed, so that a refused push can't overwrite one under way,
    // and before the cancellation goes out, so that its answer finds it.
    next_ = material;
    MaterialWorkshop::cancelMakeTool(1);
}

void WorkshopController::speedUp(int qid, int gold) {
    // When the queue can't be cut now, no gold is offered and no speed-up is counted.
    if (!QueueController::beginToCut(qid)) return;
    MaterialWorkshop::finishForGold(qid, gold);
    MaterialWorkshop::countSpeedUp();
}

void WorkshopController::openCell(int cell) {
    if (OnItsWay::begin("workshop place", {kCellOpened}))
        MaterialWorkshop::addMakeToolQueue(cell < kPlainCells ? cell + 2 : 0);
}

void WorkshopController::onChanged() {
    // The field is cleared before the start, so that the change this start brings about later
    // doesn't start the same material again.
    if (const int next = std::exchange(next_, 0); next != 0) MaterialWorkshop::startMakeTool(next);
}

void WorkshopController::onCellOpened(const Dictionary& answer) {
    if (answer.has("materialBackup")) MaterialWorkshop::setCapacity(answer.integer("materialBackup"));
    if (cost_ <= 0) return;
    showGold(answer);
    constexpr std::pair<const char*, const char*> kResources[] = {
        {"wood", "Wood"}, {"stone", "Stone"}, {"iron", "Iron"}, {"food", "Food"}};
    for (const auto& [field, name] : kResources) {
        // A resource that the answer doesn't mention stays as it is.
        if (answer.has(field)) MaterialWorkshop::reduceResource(name, answer.number(field));
    }
    CCSafeNotificationCenter::postNotification(MSG_CITY_RESOURCES_UPDATE);
}
