#include "game/controller/WorkshopController.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Format.h"
#include "engine/Director.h"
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

constexpr int kPlainCells = 5;

}  // namespace

WorkshopController::WorkshopController() : observer_(std::make_shared<Object>()) {
    CCSafeNotificationCenter::registerScriptObserver(
        observer_.get(), [](const Value&) { getInstance().onChanged(); }, kWorkshopChanged);
    CCSafeNotificationCenter::registerScriptObserver(
        observer_.get(), [](const Value& answer) { getInstance().onCellOpened(answer.dictionary()); }, kCellOpened);
}

int WorkshopController::workingQueue() {
    const int qid = QueueController::getMinTimeQidByType(TYPE_MATE);
    // The host also names a queue that rests.
    return qid != QID_MAX &&
                   Value(QueueController::getItemId(QueueController::allQueuesInfo(qid).get("key"))).integer() != 0
               ? qid
               : QID_MAX;
}

std::vector<int> WorkshopController::materials() {
    const int qid = workingQueue();
    std::vector<int> ids;
    if (qid == QID_MAX) return ids;
    for (const std::string& id :
         CCCommonUtilsForLua::splitString(QueueController::allQueuesInfo(qid).get<std::string>("allId"), ";")) {
        if (!id.empty()) ids.push_back(Value(id).integer());
    }
    return ids;
}

bool WorkshopController::isVip() { return GlobalData::playerInfo().vipEndTime() > getWorldTime(); }

int WorkshopController::room() {
    const int capacity = MaterialWorkshop::capacity();
    return isVip() ? capacity : std::min(capacity, kPlainCells + 1);
}

double WorkshopController::makeTime(int material) {
    constexpr int kFaster = 204, kMinutesLess = 248;
    const double base = ToolController::getToolInfoByIdForLua(material).get<double>("crt_cd");
    return (base - SEC_OF_MIN * CCCommonUtilsForLua::getEffectValueByNum(kMinutesLess)) /
           (1 + CCCommonUtilsForLua::getEffectValueByNum(kFaster) / 100);
}

bool WorkshopController::isBusy() const { return order_ != Order::None && Director::getInstance().now() < busyUntil_; }

void WorkshopController::begin(Order order) {
    constexpr double kLongestAnswer = 10;
    order_ = order;
    busyUntil_ = Director::getInstance().now() + kLongestAnswer;
    next_ = 0;
}

bool WorkshopController::isWaiting(int waiting, int material) {
    const auto ids = materials();
    const auto place = static_cast<std::size_t>(waiting) + 1;
    return place < ids.size() && ids[place] == material;
}

void WorkshopController::make(int material) {
    if (isBusy()) return;
    begin(Order::Plain);
    MaterialWorkshop::startMakeTool(material);
}

void WorkshopController::replace(int material, int waiting, int replaced) {
    if (isBusy() || !isWaiting(waiting, replaced)) return;
    begin(Order::Plain);
    MaterialWorkshop::startMakeTool(material, waiting + 1);
}

void WorkshopController::cancel(int waiting, int material) {
    if (isBusy() || !isWaiting(waiting, material)) return;
    begin(Order::Plain);
    MaterialWorkshop::cancelMakeTool(waiting + 1);
}

void WorkshopController::pushIn(int material) {
    std::vector<int> left = materials();
    if (isBusy() || left.size() < 2) return;
    left.erase(left.begin() + 1);
    begin(Order::Plain);
    next_ = material;
    expected_ = std::move(left);
    MaterialWorkshop::cancelMakeTool(1);
}

void WorkshopController::speedUp(int qid, int gold) {
    if (isBusy() || !QueueController::beginToCut(qid)) return;
    begin(Order::SpeedUp);
    MaterialWorkshop::finishForGold(qid, gold);
}

bool WorkshopController::endSpeedUp(bool isDone) {
    if (order_ != Order::SpeedUp) return false;
    order_ = Order::None;
    if (isDone) MaterialWorkshop::countSpeedUp();
    return true;
}

void WorkshopController::collect(int qid, int buildingId) {
    begin(Order::Plain);
    MaterialWorkshop::autoHavestMateTool(qid, buildingId);
}

void WorkshopController::openCell(int cell) {
    // A place is opened by its answer alone: asked again before, it would be paid twice.
    if (isBusy() || !OnItsWay::begin("workshop place", {kCellOpened}, {})) return;
    begin(Order::OpenCell);
    MaterialWorkshop::addMakeToolQueue(cell < kPlainCells ? cell + 2 : 0);
}

void WorkshopController::onChanged() {
    // Speed-ups and places have answers of their own: a material may only have been done meanwhile.
    if (order_ != Order::Plain) return;
    order_ = Order::None;
    if (const int next = std::exchange(next_, 0); next != 0 && materials() == expected_) make(next);
}

void WorkshopController::onCellOpened(const Dictionary& answer) {
    if (answer.has("materialBackup")) MaterialWorkshop::setCapacity(answer.integer("materialBackup"));
    if (order_ != Order::OpenCell) return;
    order_ = Order::None;
    takeGold(answer);
    constexpr std::pair<const char*, const char*> kResources[] = {
        {"wood", "Wood"}, {"stone", "Stone"}, {"iron", "Iron"}, {"food", "Food"}};
    for (const auto& [field, name] : kResources) {
        if (answer.has(field)) MaterialWorkshop::reduceResource(name, answer.number(field));
    }
    CCSafeNotificationCenter::postNotification(MSG_CITY_RESOURCES_UPDATE);
}
