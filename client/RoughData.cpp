#include "client/RoughData.h"

#include <algorithm>
#include <cstdio>
#include <limits>
#include <set>
#include <vector>

#include "CommonLib/Events.h"
#include "CommonLib/Screens.h"
#include "client/Apart.h"
#include "client/EventObjects.h"
#include "client/Game.h"
#include "client/Members.h"
#include "client/SampleEvents.h"
#include "client/Stage.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "host/Json.h"
#include "local/LocalHost.h"
#include "local/server/GameServer.h"

namespace {

/// Long enough for replies to come back and be shown.
constexpr float kSeconds = 0.8f;

/// In few long frames: nobody looks at them.
void letPass(float seconds) {
    constexpr float kFrame = 0.2f;
    for (float passed = 0; passed < seconds; passed += kFrame) Game::getInstance().frame(kFrame);
}

void collectKeys(const Value& value, std::set<std::string>& keys) {
    if (value.isArray()) {
        for (const Value& entry : value.array()) collectKeys(entry, keys);
    } else if (value.isDictionary()) {
        for (const auto& [key, entry] : value.dictionary()) {
            keys.insert(key);
            collectKeys(entry, keys);
        }
    }
}

/// Every key that the sample data has for anything: whatever a handler reads is most likely among them.
const std::set<std::string>& knownKeys() {
    static const std::set<std::string> keys = [] {
        std::set<std::string> all;
        for (const char* folder : {"login", "replies", "events"}) collectKeys(readTogether(folder), all);
        return all;
    }();
    return keys;
}

Dictionary allKeysAs(const Value& value) {
    Dictionary all;
    for (const std::string& key : knownKeys()) all.set(key, value);
    return all;
}

std::vector<Value> oddValues() {
    constexpr auto kMost = std::numeric_limits<std::int64_t>::max();
    constexpr auto kLeast = std::numeric_limits<std::int64_t>::min();
    return {"", "abc", "99999999999999999999", "-1", ";|,;|", 0, -1, kMost, kLeast, 1e308, -0.5, true,
            Dictionary(), Array(), Array{Dictionary()}, Array{-1, "x", Array()}};
}

/// Forms that fit any event, push or reply. Made once: processes of their own can't spoil them for each other.
const std::vector<Value>& formsForAll() {
    static const std::vector<Value> all = [] {
        std::vector<Value> forms{Value(), "", "abc", -1, Array(), Array{"x"}, Dictionary()};
        for (const Value& odd : oddValues()) forms.push_back(allKeysAs(odd));
        forms.push_back(allKeysAs(allKeysAs(-1)));
        forms.push_back(allKeysAs(Array{allKeysAs("99999999999999999999")}));
        return forms;
    }();
    return all;
}

/// What an event or a push may bring although nobody should send it.
std::vector<Value> roughForms(const Value& sample) {
    std::vector<Value> forms = formsForAll();
    const Dictionary good = sample.dictionary();
    for (const auto& [key, value] : good) {
        Dictionary without = good.copy();
        without.remove(key);
        forms.push_back(without);
        for (const Value& odd : oddValues()) {
            Dictionary bent = good.copy();
            bent.set(key, odd);
            forms.push_back(bent);
        }
    }
    return forms;
}

/// The last of these lines before a crash tells what it died of.
void announce(const std::string& name, const Value& form) {
    constexpr std::size_t kEnough = 200;
    const Dictionary entries = form.dictionary();
    const Value first = entries.size() > kEnough ? Value(entries.begin()->second) : form;
    logging::line("rough data for " + name + ": " + (entries.size() > kEnough ? "every key as " : "") + json::write(first).substr(0, kEnough));
}

struct Work {
    std::string name;
    std::function<void()> run;
};

void roughEvent(const std::string& name, const std::string& event, const std::string& key) {
    for (const Value& form : roughForms(sampleOf(name))) {
        announce(name, form);
        LocalHost::getInstance().fireEvent(event, withHostObjects(event, form), key);
        letPass(0.1f);
        LocalHost::getInstance().closeAll();
    }
    letPass(kSeconds);
}

void roughPush(const std::string& name) {
    for (const Value& form : roughForms(sampleOf(name))) {
        announce(name, form);
        LocalHost::getInstance().push(name, form);
    }
    letPass(kSeconds);
}

void collectControls(const Node& node, std::vector<std::weak_ptr<Node>>& controls) {
    for (const NodePtr& child : node.getChildren()) {
        if (dynamic_cast<Control*>(child.get())) controls.push_back(child);
        collectControls(*child, controls);
    }
}

/// Opens a screen whose requests all get this answer, and presses everything on it.
void pressEverything(const ScreenRow& row) {
    TouchDispatcher& touches = Director::getInstance().touches();
    const NodePtr screen = openScreen(row, Args(row.sample));
    letPass(kSeconds);
    std::vector<std::weak_ptr<Node>> controls;
    collectControls(topmostScreen(), controls);
    for (const std::weak_ptr<Node>& each : controls) {
        const NodePtr control = each.lock();
        if (!control || !control->isShown()) continue;
        const Vec2 at = members::reach(*control);
        touches.began(0, at);
        touches.ended(0, at);
        letPass(0.4f);
        LocalHost::getInstance().answerDialog(true);
    }
    letPass(kSeconds);
    LocalHost::getInstance().closeAll();
}

void roughReplies(const ScreenRow& row) {
    std::vector<Value> answers{Dictionary(), Dictionary{{"errorCode", "1"}}};
    for (const Value& odd : {Value("abc"), Value(-1), Value(std::numeric_limits<std::int64_t>::max()), Value(Array{Dictionary()})}) {
        answers.push_back(allKeysAs(odd));
    }
    answers.push_back(allKeysAs(Array{allKeysAs(-1)}));
    for (const Value& answer : answers) {
        announce(std::string(row.name), answer);
        LocalHost::getInstance().server().answerAll([&](std::string_view, const Dictionary&) { return answer.dictionary().copy(); });
        pressEverything(row);
    }
}

std::vector<Work> allWork() {
    std::vector<Work> work;
    std::set<std::string> events;
    for (const EventTable* table : {&EventTable::first(), &EventTable::second()}) {
        for (const auto& [event, handler] : table->rows()) events.emplace(event);
    }
    for (const std::string& sample : sampleNames()) events.insert(sample);
    for (const std::string& name : events) {
        // Samples of sub-events are named "event/key".
        const std::size_t slash = name.find('/');
        const std::string event = name.substr(0, slash), key = slash == std::string::npos ? "" : name.substr(slash + 1);
        if (isHandled(event)) work.push_back({"event " + name, [=] { roughEvent(name, event, key); }});
    }
    for (const auto& [push, handler] : EventTable::pushes().rows()) {
        work.push_back({"push " + std::string(push), [name = std::string(push)] { roughPush(name); }});
    }
    for (const ScreenRow* row : Screens::getInstance().all()) {
        work.push_back({"replies to " + std::string(row->name), [row] { roughReplies(*row); }});
    }
    return work;
}

}  // namespace

bool runRoughData(const std::string& only) {
    Game::getInstance().start({}, true);
    letPass(kSeconds);
    formsForAll();
    std::vector<Work> work = allWork();
    std::erase_if(work, [&](const Work& each) { return each.name.find(only) == std::string::npos; });
    const std::vector<Outcome> outcomes = runApart(work.size(), [&](std::size_t i) {
        work[i].run();
        return std::string();
    });
    std::size_t broken = 0;
    for (std::size_t i = 0; i < outcomes.size(); ++i) {
        if (outcomes[i].failure.empty()) continue;
        ++broken;
        std::printf("%s: %s\n", work[i].name.c_str(), outcomes[i].failure.c_str());
    }
    std::printf("%zu events, pushes and screens met rough data, %zu did not survive it\n", work.size(), broken);
    return broken == 0;
}
