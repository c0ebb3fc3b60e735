/*
 * Feeds odd data to events, pushes and screens to find out which of them bring the process down.
 * runRoughData() starts the game, lets allWork() list the jobs and hands them to runApart(), whose
 * outcomes it prints. Events and pushes go through sendAll(), first with forms that need no
 * sample, then with a good sample bent in one place. Screens go through roughReplies(), which
 * answers their requests with odd data and presses their controls. Both build on keysRead(), which
 * grows while the handlers run.
 */
#include "client/RoughData.h"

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
#include "local/GameServer.h"
#include "local/LocalHost.h"

namespace {

/// Long enough for replies to come back and be shown.
constexpr float kSeconds = 0.8f;

/// In few long frames: nobody looks at them.
void letPass(float seconds) {
    // Time is rounded up to whole frames: 0.1 seconds still run one frame of 0.2, and 0.4 run two.
    constexpr float kFrame = 0.2f;
    for (float passed = 0; passed < seconds; passed += kFrame) Game::getInstance().frame(kFrame);
}

/// Every key that was looked up so far in this process: what a handler reads is among them.
std::set<std::string, std::less<>>& keysRead() {
    static std::set<std::string, std::less<>> keys;
    return keys;
}

// Gives a dictionary in which each key known so far holds the same value. It walks a copy of the
// set, so a key that the listener notes meanwhile can't lengthen the loop.
Dictionary allKeysAs(const Value& value) {
    const std::set<std::string, std::less<>> keys = keysRead();
    Dictionary all;
    for (const std::string& key : keys) all.set(key, value);
    return all;
}

/// Calls `run` again as long as it looks up keys that nobody gave it yet: entries of entries show only then.
void untilNothingNewIsRead(const std::function<void()>& run) {
    constexpr int kDeepest = 6;
    Dictionary::setKeyListener([](std::string_view key) {
        if (!keysRead().contains(key)) keysRead().emplace(key);
    });
    // One more than there are, so that the first round is sure to run. With 40 keys known, 41
    // differs from 40; if that round finds 5 more, 45 differs from 40 and a second one runs; if
    // that finds none, the loop ends.
    std::size_t known = keysRead().size() + 1;
    for (int round = 0; round < kDeepest && keysRead().size() != known; ++round) {
        known = keysRead().size();
        run();
    }
    // The listener is global: left on, it would go on noting keys from reads outside the rounds.
    Dictionary::setKeyListener(nullptr);
}

// The long row of nines is beyond 64 bits, one step past kMost or kLeast overflows, and 1e308 is a
// double that fits no 64-bit integer.
std::vector<Value> oddValues() {
    constexpr auto kMost = std::numeric_limits<std::int64_t>::max();
    constexpr auto kLeast = std::numeric_limits<std::int64_t>::min();
    return {"",
            "abc",
            "99999999999999999999",
            "-1",
            ";|,;|",
            0,
            -1,
            kMost,
            kLeast,
            1e308,
            -0.5,
            true,
            Dictionary(),
            Array(),
            Array{Dictionary()},
            Array{-1, "x", Array()}};
}

/// What an event or a push may bring although nobody should send it.
std::vector<Value> roughForms() {
    std::vector<Value> forms{Value(), "", "abc", -1, Array(), Array{"x"}, Dictionary()};
    // These depend on keysRead() at the time of the call, so the forms have to be built anew in
    // each round.
    for (const Value& odd : oddValues()) forms.push_back(allKeysAs(odd));
    forms.push_back(allKeysAs(allKeysAs(-1)));
    forms.push_back(allKeysAs(Array{allKeysAs("99999999999999999999")}));
    return forms;
}

/// Good data with one thing wrong at a time.
std::vector<Value> bentForms(const Value& sample) {
    // A sample with 3 keys gives 3 times 17 forms, 51: one without the key and 16 with an odd
    // value in its place. Each starts from a copy of its own, so that one fault doesn't carry over
    // into the next form.
    std::vector<Value> forms;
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
    constexpr std::size_t kEnough = 300;
    logging::line("rough data for " + name + ": " + json::write(form).substr(0, kEnough));
}

// `name` is what the caller's filter searches and the report prints. `run` has to own what it
// uses, since it is called after allWork() has returned.
struct Work {
    std::string name;
    std::function<void()> run;
};

void sendAll(const std::string& name, const std::function<void(const Value& data)>& send) {
    const auto sendEach = [&](const std::vector<Value>& forms) {
        for (const Value& form : forms) {
            announce(name, form);
            send(form);
            letPass(0.1f);
            LocalHost::getInstance().closeAll();
        }
    };
    // roughForms() is called inside the lambda, so a later round sends the keys that an earlier
    // one brought to light.
    untilNothingNewIsRead([&] { sendEach(roughForms()); });
    sendEach(bentForms(sampleOf(name)));
    letPass(kSeconds);
}

void roughEvent(const std::string& name, const std::string& event, const std::string& key) {
    sendAll(name,
            [&](const Value& data) { LocalHost::getInstance().fireEvent(event, withHostObjects(event, data), key); });
}

void roughPush(const std::string& name) {
    sendAll(name, [&](const Value& data) { LocalHost::getInstance().push(name, data); });
}

// Goes down the tree, a parent before its children. The pointers are weak because pressing one
// control may destroy others.
void collectControls(const Node& node, std::vector<std::weak_ptr<Node>>& controls) {
    for (const NodePtr& child : node.getChildren()) {
        if (dynamic_cast<Control*>(child.get())) controls.push_back(child);
        collectControls(*child, controls);
    }
}

/// Opens a screen whose requests all get this answer, and presses everything on it.
void pressEverything(const ScreenRow& row) {
    TouchDispatcher& touches = Director::getInstance().touches();
    const NodePtr screen = openSample(row);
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

// Seven answers are tried in a round: an empty one, an error code, and five that give the known
// keys one odd value. They are rebuilt each round, as allKeysAs() depends on what has been read.
void roughReplies(const ScreenRow& row) {
    untilNothingNewIsRead([&] {
        std::vector<Dictionary> answers{{}, {{"errorCode", "1"}}};
        for (const Value& odd : {Value("abc"), Value(-1), Value(std::numeric_limits<std::int64_t>::max()),
                                 Value(Array{Dictionary()}), Value(Array{allKeysAs(-1)})}) {
            answers.push_back(allKeysAs(odd));
            // With an error code none of the rest would be read.
            answers.back().remove("errorCode");
        }
        for (const Dictionary& answer : answers) {
            announce(std::string(row.name), answer);
            // What lies deeper is shared: a login asks a hundred things, and each answer holds a million fields.
            LocalHost::getInstance().server().answerAll([answer](std::string_view, const Dictionary&) {
                Dictionary own;
                for (const auto& [key, value] : answer) own.set(key, value);
                return own;
            });
            pressEverything(row);
        }
    });
}

std::vector<Work> allWork() {
    std::vector<Work> work;
    // A set, since an event with both a handler and a sample comes from two sources and is to run
    // once.
    std::set<std::string> events;
    for (const auto& [event, handler] : EventTable::events().rows()) events.emplace(event);
    for (const std::string& sample : sampleNames()) events.insert(sample);
    for (const std::string& name : events) {
        // Samples of sub-events are named "event/key".
        const std::size_t slash = name.find('/');
        // From "a/b" the event is "a" and the key "b"; without a slash, substr() up to npos keeps
        // the whole name and the key stays empty.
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
    std::vector<Work> work = allWork();
    // The kind is part of the name, so "push " picks the pushes; an empty `only` is found in each
    // name and keeps them all.
    std::erase_if(work, [&](const Work& each) { return each.name.find(only) == std::string::npos; });
    if (work.empty()) {
        std::printf("No event, push or screen has \"%s\" in its name\n", only.c_str());
        return false;
    }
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
