#include "host/OnItsWay.h"

#include <map>
#include <memory>

#include "engine/Director.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/OpenQuestions.h"

namespace {

struct Asked {
    std::weak_ptr<const void> player;
    double since = 0;
    /// Hears the host's answer.
    std::shared_ptr<Object> observer = {};

    bool isOut() const {
        const double now = Director::getInstance().now();
        return !player.expired() && now >= since && now < since + OnItsWay::kLongest;
    }
};
std::map<std::string, Asked, std::less<>> asked;

}  // namespace

bool OnItsWay::begin(const std::string& subject) {
    if (has(subject)) {
        tell();
        return false;
    }
    asked[subject] = {presentPlayer(), Director::getInstance().now()};
    return true;
}

bool OnItsWay::begin(const std::string& subject, std::initializer_list<Notification> answers, const Value& object) {
    if (!begin(subject)) return false;
    const auto observer = asked[subject].observer = std::make_shared<Object>();
    for (const Notification answer : answers) {
        CCSafeNotificationCenter::registerScriptObserver(
            observer.get(),
            // Without an object, whatever they tell is the answer.
            [subject, object](const Value& told) {
                if (!told || !object || told.text() == object.text()) end(subject);
            },
            answer);
    }
    return true;
}

namespace {

std::string subjectOf(const ItemId& item) { return "item " + item.text(); }

}  // namespace

/// The host tells of an item when an answer about it has come.
bool OnItsWay::beginItem(const ItemId& item) { return begin(subjectOf(item), {MSG_REFREASH_TOOL_DATA}, item); }
bool OnItsWay::hasItem(const ItemId& item) { return has(subjectOf(item)); }
void OnItsWay::endItem(const ItemId& item) { end(subjectOf(item)); }

void OnItsWay::end(const std::string& subject) { asked.erase(subject); }

bool OnItsWay::has(const std::string& subject) {
    const auto found = asked.find(subject);
    return found != asked.end() && found->second.isOut();
}

void OnItsWay::tell() { CCCommonUtilsForLua::flyHint(LuaController::getLang("answer_awaited", {})); }
