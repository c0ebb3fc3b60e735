#include "host/OnItsWay.h"

#include <map>
#include <memory>
#include <utility>

#include "engine/Control.h"
#include "engine/Press.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/GameController.h"
#include "host/LuaController.h"
#include "host/Notifications.h"

namespace {

/// The button that is being pressed, dead for as long as this lives.
class HeldButton {
public:
    HeldButton() : HeldButton(std::dynamic_pointer_cast<Control>(Press::node())) {}
    HeldButton(const HeldButton&) = delete;
    HeldButton& operator=(const HeldButton&) = delete;
    ~HeldButton() {
        const auto button = button_.lock();
        if (!button) return;
        sign_.remove();
        button->unschedule(timer_);
        button->release(hold_);
    }

private:
    explicit HeldButton(const std::shared_ptr<Control>& button) : button_(button) {
        if (!button) return;
        constexpr float kPatience = 1;
        hold_ = button->hold();
        const auto showSign = [this, button = button.get()] {
            if (!button->isEnabled()) sign_.show(button);
        };
        timer_ = button->scheduleOnce(showSign, kPatience);
    }

    std::weak_ptr<Control> button_;
    int hold_ = 0;
    int timer_ = 0;
    WaitInterface sign_;
};

struct Asked {
    HeldButton button;
    /// Hears the host's answer.
    std::shared_ptr<Object> observer;
};
std::map<std::string, Asked, std::less<>> asked;

}  // namespace

bool OnItsWay::begin(const std::string& subject) {
    const bool isFirst = asked.try_emplace(subject).second;
    if (!isFirst) tell();
    return isFirst;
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

void OnItsWay::end(const std::string& subject) { asked.extract(subject); }
bool OnItsWay::has(const std::string& subject) { return asked.contains(subject); }
void OnItsWay::purge() { std::exchange(asked, {}); }

void OnItsWay::tell() { CCCommonUtilsForLua::flyHint(LuaController::getLang("answer_awaited", {})); }
