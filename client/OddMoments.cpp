/*
 * Checks whether recorded sessions come out the same when events around a press happen in another
 * order. For each session a `Visit` first finds the presses that order something, then plays the
 * session again and stops before each of them to try both courses of a property, which a `Moment`
 * carries out word by word. Every trial runs in a copy of the game, so the visit's own game moves
 * on by the session's steps alone. The findings of all sessions are merged by name, stripped of
 * those that are excused, and shortened to the few steps that still show them.
 */
#include "client/OddMoments.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <set>
#include <sstream>
#include <string_view>
#include <vector>

#include "client/Apart.h"
#include "client/Members.h"
#include "client/OwnStorage.h"
#include "client/SessionPlayer.h"
#include "client/Stage.h"
#include "client/Trials.h"
#include "engine/Files.h"
#include "host/GameClock.h"
#include "host/Json.h"
#include "local/Dialogs.h"
#include "local/Journal.h"
#include "local/LocalHost.h"
#include "local/PopupStack.h"

namespace {

using Steps = std::vector<Dictionary>;

LocalHost& host() { return LocalHost::getInstance(); }

struct Property {
    // Also the first word of a finding's name, and what the caller asks for.
    std::string_view name;
    /// Two courses of events that must come to the same, in the words of `Moment`.
    std::string_view usual, other;
    // Without it the courses are compared by what the player has, and only at presses that change
    // it. Asking for the property by its name reads the screens as well.
    bool readsScreens = false;
};
// Each word must be one that `Moment::play` knows. A course with "approach" starts before the step
// that opened the screen, the others right before the press. In "refused" the usual course presses
// nothing: a press that was refused must leave the player with as much as no press at all.
constexpr Property kProperties[] = {
    {"covered", "press, answer, cover, uncover", "press, cover, answer, uncover", true},
    {"reopened", "press, answer, close, open", "press, close, open, answer"},
    {"refused", "wait, close", "refuse, press, wait, grant, close"},
    {"dayend", "next day, approach, hours later, ask, press, answer", "approach, hours later, ask, press, answer"},
};

bool isAnyOf(const Dictionary& step, std::initializer_list<std::string_view> names) {
    return std::ranges::any_of(names, [&](std::string_view name) { return step.has(name); });
}
/// A session may answer in the server's place.
bool isAnswer(const Dictionary& step) { return isAnyOf(step, {"reply", "push", "notify"}); }
bool isCheck(const Dictionary& step) { return isAnyOf(step, {"expect", "never", "see", "shot"}); }

void playStep(SessionPlayer& player, const Dictionary& step) {
    if (step.has("wait")) letPass(step.number("wait"));
    else player.step(step);
}

// Step numbers are kept as signed values so that they can go through JSON; they have to be zero or
// more.
std::size_t indexOf(const Value& value) { return static_cast<std::size_t>(value.integer()); }

/// What can happen around a press.
class Moment {
public:
    // Belongs where a course begins, since the purse and the clock are read on construction. The
    // player and the steps are held by reference and must outlive it.
    Moment(SessionPlayer& player, const Steps& steps, const Dictionary& press)
        : player_(player), steps_(steps), press_(press) {}

    void play(std::string_view course) {
        static const std::map<std::string, void (Moment::*)(), std::less<>> kWords{
            {"press", &Moment::press},      {"answer", &Moment::answer},     {"wait", &Moment::wait},
            {"cover", &Moment::cover},      {"uncover", &Moment::uncover},   {"close", &Moment::close},
            {"open", &Moment::open},        {"approach", &Moment::approach}, {"ask", &Moment::ask},
            {"refuse", &Moment::refuseAll}, {"grant", &Moment::grantAll},    {"next day", &Moment::beginDay},
            {"hours later", &Moment::goOn},
        };
        std::istringstream words{std::string(course)};
        // Splits at commas and drops the blanks before a word, so "next day" keeps the one inside.
        // An empty course does nothing, which `compare` uses to watch an idle game. An unknown
        // word makes `at` throw.
        for (std::string word; std::getline(words >> std::ws, word, ',');) (this->*kWords.at(word))();
    }

    /// What the player has got or spent since the press, and what the screens show.
    Dictionary read(bool withScreens) const {
        Dictionary all;
        for (const auto& [name, amount] : purse()) {
            // Only changes are told: an amount that went from 100 to 70 is -30, and one that
            // stayed is left out.
            if (const double change = amount.number() - before_.number(name); change != 0) all.set(name, change);
        }
        if (!withScreens) return all;
        for (const auto& [member, look] : members::read(*host().popupLayer())) all.set(member, look);
        return all;
    }

private:
    void press() {
        // Measured again here, so that what the way to the screen brought doesn't count. A course
        // without a press keeps the purse from construction.
        before_ = purse();
        player_.step(steps_[at_]);
    }
    void answer() {
        // Takes the unbroken run of answers right after the press; the first step of another kind
        // ends it.
        for (std::size_t i = at_ + 1; i < steps_.size() && isAnswer(steps_[i]); ++i) player_.step(steps_[i]);
        wait();
    }
    void wait() { letPass(1.5); }
    void cover() {
        // An empty screen of the host stands for whatever may open on top. It is kept so that
        // `uncover` removes this very one, wherever it lies by then.
        cover_ = std::make_shared<HostScreen>();
        cover_->init();
        host().popups().show(cover_, true);
    }
    void uncover() { host().popups().remove(cover_); }
    // The depth counts the pressed screen itself, so that screen goes too, with all that is above
    // it: at depth 2 one popup stays.
    void close() {
        while (host().popups().count() >= press_.integer("depth")) host().popups().removeTop();
    }
    // The first step of the way is the one that brought the screen up.
    void open() { player_.step(steps_[indexOf(press_.array("way")[0])]); }
    void approach() {
        open();
        wait();
        // Starts at 1, since `open` has played step 0 of the way.
        playAll(press_.array("way"), 1);
        wait();
    }
    void ask() { playAll(press_.array("question")); }
    void playAll(const Array& steps, std::size_t from = 0) {
        for (std::size_t i = from; i < steps.size(); ++i) playStep(player_, steps_[indexOf(steps[i])]);
    }
    // Refuses the orders that followed the press when `tryPress` made it on trial.
    void refuseAll() {
        std::set<std::string> orders;
        for (const Value& order : press_.array("orders")) orders.insert(order.text());
        refuse(orders);
    }
    void grantAll() { grantAgain(); }
    void beginDay() { turnTo(nextDay_); }
    /// What has come over the screen meanwhile goes.
    void goOn() {
        constexpr int kHours = 6;
        // Counted from the next day, not from now: 30 hours after this moment was made. The
        // pressed screen stays open here, unlike in `close`.
        turnTo(nextDay_ + kHours * SEC_OF_HOUR);
        while (host().popups().count() > press_.integer("depth")) host().popups().removeTop();
    }
    static void turnTo(double time) {
        constexpr double kToFollow = 3;
        host().setClock(time);
        // Gives the game time to react to the new clock before the next word.
        letPass(kToFollow);
    }

    SessionPlayer& player_;
    const Steps& steps_;
    /// As `Visit::findPresses` tells it.
    const Dictionary press_;
    // Is read from `press_`, so it has to stay declared after it.
    const std::size_t at_ = indexOf(press_["at"]);
    std::shared_ptr<HostScreen> cover_;
    Dictionary before_ = purse();
    /// At the same time of day.
    const double nextDay_ = host().worldTime() + SEC_OF_DAY;
};

/// What `act` answers in a copy of the game as it is now.
Dictionary inCopy(const std::function<Dictionary()>& act, std::string* failure = nullptr) {
    // The answer comes back as JSON text, so nothing else that `act` does reaches this game. A
    // copy that fails gives an empty dictionary.
    const std::vector<Outcome> outcomes = runApart(1, [&](std::size_t) { return json::write(act()); });
    // Is written only on a failure, so several calls can share one string and a later success
    // doesn't erase it.
    if (failure && !outcomes[0].failure.empty()) *failure = outcomes[0].failure;
    return json::parse(outcomes[0].answer).value_or(Dictionary()).dictionary();
}

/// Plays a session twice: first it finds the presses that order something, then it goes through their moments.
class Visit {
public:
    /// `only` is the name of a finding: nothing else is looked for.
    Visit(const Steps& steps, std::string_view asked, std::string_view only = {})
        : steps_(steps), asked_(asked), only_(only) {}

    /// Each finding has its "name" (the property and what was pressed), the step "at" which it was, and "what" differs.
    Array run() {
        // Starts the game.
        player_.step({{"fresh", steps_[0].boolean("fresh")}});
        // Looking for the presses plays the whole session, hence the copy: this game must still be
        // at its beginning for the loop below.
        const Array presses = inCopy([&] { return Dictionary{{"presses", findPresses()}}; }).array("presses");
        for (std::size_t i = 0; i < steps_.size(); ++i) {
            for (const Value& each : presses) {
                const Dictionary press = each.dictionary();
                for (const Property& property : kProperties) {
                    const bool approaches = property.usual.find("approach") != std::string_view::npos;
                    // The trial comes before step i is played, so the copies start from the state
                    // that the press, or the opening of its screen, really met.
                    if (i == indexOf(approaches ? press.array("way")[0] : press["at"]) &&
                        !(approaches && isPrepared(press)))
                        lookAt(press, property);
                }
            }
            playStep(player_, steps_[i]);
        }
        return findings_;
    }

private:
    /// Each press has the step "at" which it comes; the "way" of steps from the one that opened its screen, without those
    /// that changed what the player has; the steps to the "question" that it answers; the "depth" of its screen among the
    /// popups; "where" it is; the "orders" that follow; and whether it "pays", that is changes what the player has.
    Array findPresses() {
        struct Shown {
            std::weak_ptr<Node> screen;
            Array way;
        };
        // Follows the host's popups from the bottom up, one entry for each.
        std::vector<Shown> shown;
        Array presses;
        Value lastDone = 0;
        for (std::size_t i = 0; i < steps_.size(); ++i) {
            const Dictionary& step = steps_[i];
            const Value index = static_cast<std::int64_t>(i);
            bool pays = false;
            if (isAnyOf(step, {"tap", "answer_dialog"})) {
                // The press is tried in a copy first; the step itself is played further down, in
                // the game that goes on.
                Dictionary press = tryPress(index);
                pays = press.boolean("pays");
                // A question belongs to the screen that asks it.
                auto screen = shown.end();
                // Steps down over the dialogs on top, and ends one past the screen that asked.
                // With a shop and a dialog over it, that is 1.
                while (screen != shown.begin() && std::dynamic_pointer_cast<HostDialog>((screen - 1)->screen.lock()))
                    --screen;
                // Nothing but dialogs, or a screen of the host itself, is not looked at.
                const bool isOurs =
                    screen != shown.begin() && !std::dynamic_pointer_cast<HostScreen>((screen - 1)->screen.lock());
                if (isOurs && press.boolean("asks")) {
                    // Depth and way have to be taken before the loop below, which moves `screen`
                    // on through the dialogs to gather the steps of the question.
                    press.set("depth", static_cast<std::int64_t>(screen - shown.begin()));
                    press.set("way", (screen - 1)->way);
                    Array question;
                    for (; screen != shown.end(); ++screen)
                        for (const Value& before : screen->way) question.add(before);
                    press.set("question", question);
                    presses.add(press);
                }
            }
            playStep(player_, step);
            // A popup that comes up during a wait belongs to the step before it: after a tap at 4
            // and a wait at 5, its way starts with 4.
            if (!step.has("wait")) lastDone = index;
            const auto count = static_cast<std::size_t>(host().popups().count());
            const NodePtr top = host().popups().top();
            if (shown.size() > count) shown.resize(count);
            // As many popups as before but another on top means that one took the other's place:
            // the old entry goes, and the loop below adds the new one with a way of its own. If
            // the top stayed, the step joins its way, unless it paid or set the clock.
            if (shown.size() == count && count > 0 && shown.back().screen.lock() != top) shown.pop_back();
            else if (shown.size() == count && count > 0 && !pays && !step.has("clock")) shown.back().way.add(index);
            while (shown.size() < count) shown.push_back({top, {lastDone}});
        }
        return presses;
    }

    /// What a session sets on the way would undo what the day's end brought.
    bool isPrepared(const Dictionary& press) const {
        return std::ranges::any_of(press.array("way"), [&](const Value& i) {
            return isAnyOf(steps_[indexOf(i)], {"set", "items"});
        });
    }

    Dictionary tryPress(const Value& at) {
        return inCopy([&] {
            Array orders;
            bool asks = false;
            // Set in the copy, where it ends with the copy; it may therefore refer to the locals
            // here.
            Journal::getInstance().setListener([&](const Dictionary& line) {
                const std::string text = json::write(line);
                const std::string order = orderOf(text);
                // A payment counts as asking just as an order does.
                asks = asks || isOrder(text) || order.ends_with(".callPayment");
                orders.add(order);
            });
            const std::string before = json::write(purse());
            // The place is named before the press, while the screen that was pressed is still on
            // top. This press has no way, depth or question yet, so no other words than these two
            // could be played with it.
            Dictionary press{{"at", at}, {"where", members::describe(topmostScreen()) + " " + pressedAt(indexOf(at))}};
            Moment(player_, steps_, press).play("press, answer");
            press.set("orders", orders);
            press.set("asks", asks);
            press.set("pays", json::write(purse()) != before);
            return press;
        });
    }

    std::string pressedAt(std::size_t at) const {
        const Value tapped = steps_[at]["tap"];
        if (!tapped) return "\"" + steps_[at].text("answer_dialog") + "\"";
        const std::string path = tapped.text("a point");
        // "m_list/2/m_buyBtn" becomes "m_buyBtn". Without a slash rfind gives npos, which plus 1
        // is 0, and the whole path stays.
        return path.substr(path.rfind('/') + 1);
    }

    void lookAt(const Dictionary& press, const Property& property) {
        const bool readsScreens = property.readsScreens || asked_ == property.name;
        // Unless screens are read, a press that leaves the purse alone has nothing to compare.
        if ((asked_ != "all" && asked_ != property.name) || (!readsScreens && !press.boolean("pays"))) return;
        const std::string name = std::string(property.name) + " " + press.text("where");
        // While a finding is being shortened, all others are passed over before the costly
        // comparison.
        if (!only_.empty() && name != only_) return;
        if (const std::string what = compare(press, property, readsScreens); !what.empty())
            findings_.add(Dictionary{{"name", name}, {"at", press["at"]}, {"what", what}});
    }

    /// What differs between both courses, still does when they are played and read some seconds later, and doesn't change by
    /// itself.
    std::string compare(const Dictionary& press, const Property& property, bool withScreens) {
        std::string failure;
        // Each call starts from a new copy of the same state, so no course sees what another one
        // did. `later` delays both the course and the reading.
        const auto play = [&](std::string_view course, double later) {
            return inCopy(
                [&] {
                    letPass(later);
                    Moment moment(player_, steps_, press);
                    moment.play(course);
                    letPass(1 + later);
                    return moment.read(withScreens);
                },
                &failure);
        };
        constexpr double kLater = 10;
        const Dictionary usual = play(property.usual, 0), other = play(property.other, 0);
        // A course that breaks the game is a finding by itself, with nothing left to compare.
        if (!failure.empty()) return "    breaks the game: " + failure + "\n";
        if (Value(usual) == Value(other)) return {};
        // These further copies are made only when the first two readings differ.
        const Dictionary usualLater = play(property.usual, kLater), otherLater = play(property.other, kLater);
        // Nothing happens in either, except that time passes: 1 second in one, 60 and then 61 in
        // the other. What differs between them, such as a countdown, changes by itself.
        const Dictionary now = play("", 0), idle = play("", SEC_OF_MIN);
        // Names from both readings, so that something which shows in one course alone is noticed,
        // too.
        std::set<std::string> names;
        for (const Dictionary& reading : {usual, other})
            for (const auto& [name, look] : reading) names.insert(name);
        constexpr int kShown = 4;
        int count = 0;
        std::string all;
        for (const std::string& name : names) {
            const Value is = other[name], should = usual[name];
            // Both values have to be the same again in the later readings; otherwise the
            // difference is a matter of timing.
            if (is == should || !(is == otherLater[name]) || !(should == usualLater[name])) continue;
            if (!(now[name] == idle[name])) continue;
            // Counts on past the four that are shown: of six differences, four are written out and
            // "and 2 more" follows.
            if (++count <= kShown)
                all += "    " + name + ": " + json::write(is) + ", usually " + json::write(should) + "\n";
        }
        return all + (count > kShown ? "    and " + std::to_string(count - kShown) + " more\n" : "");
    }

    const Steps& steps_;
    const std::string_view asked_, only_;
    // Has to stay before `player_`, which is constructed with it.
    Transcript transcript_{nullptr};
    SessionPlayer player_{transcript_, {}};
    Array findings_;
};

Steps readSession(const std::filesystem::path& path) {
    Steps steps;
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
        const auto step = json::parse(line);
        // Lines that are no JSON object are skipped. Checks are dropped because they tell how the
        // recorded course went, while the trials change that course.
        if (step && step->isDictionary() && !isCheck(step->dictionary())) steps.push_back(step->dictionary());
    }
    return steps;
}

struct Finding {
    // Empty until a session has shown the finding, and for a session that failed as a whole.
    Steps steps;
    std::string what;
};

/// Leaves out whatever the finding doesn't need, first large parts and then single steps.
std::string shorten(const std::string& name, Finding finding, std::string_view asked) {
    for (std::size_t part = finding.steps.size() / 2; part > 0; part /= 2) {
        // Goes from the end to the front. As `end` stays above `part`, step 0 is never cut:
        // `Visit::run` starts the game by it. After a cut that worked, `end` is held within the
        // shorter list.
        for (std::size_t end = finding.steps.size(); end > part; end = std::min(end - part, finding.steps.size())) {
            Steps fewer = finding.steps;
            const auto last = fewer.begin() + static_cast<std::ptrdiff_t>(end);
            fewer.erase(last - static_cast<std::ptrdiff_t>(part), last);
            const Array found = inCopy([&] {
                                    // Looks for the same name only, so a cut that brings out some
                                    // other finding doesn't count as success.
                                    return Dictionary{{"all", Visit(fewer, asked, name).run()}};
                                }).array("all");
            if (!found.empty()) finding = {fewer, found[0].dictionary().text("what")};
        }
    }
    std::string all = name + "\n" + finding.what;
    // In the form of a session file, one step to a line, so it can be played as one.
    for (const Dictionary& step : finding.steps) all += "    " + json::write(step) + "\n";
    return all;
}

/// What is right all the same: "PROPERTY SCREEN MEMBER: reason".
std::set<std::string> readExcuses(const std::filesystem::path& path) {
    // The text before the first colon is compared with whole finding names. Without the file there
    // are no excuses.
    std::set<std::string> excuses;
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);)
        if (!line.starts_with('#')) excuses.insert(line.substr(0, line.find(':')));
    return excuses;
}

}  // namespace

bool runOddMoments(const std::string& property, const std::string& only) {
    if (property != "all" && std::ranges::find(kProperties, property, &Property::name) == std::end(kProperties)) {
        std::printf("There is no property %s: there are covered, reopened, refused, dayend and all\n",
                    property.c_str());
        return false;
    }
    const std::filesystem::path folder = std::filesystem::path(files::dataPath()).parent_path() / "tests" / "sessions";
    std::vector<Steps> sessions;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".jsonl" && entry.path().string().find(only) != std::string::npos)
            sessions.push_back(readSession(entry.path()));
    // The longest come first, so that no processor waits for them at the end.
    std::ranges::sort(sessions, std::greater(), &Steps::size);

    const auto alone = [](const auto& work) {
        // Holds `work` by reference, so what is passed in has to be a named function that outlives
        // the jobs.
        return [&work](std::size_t i) {
            ::setenv("JOBS", "1", 1);
            // Has a name so that it lasts until `work` has returned; a temporary would be gone
            // before.
            const OwnStorage storage;
            return work(i);
        };
    };
    const auto visit = [&](std::size_t i) { return json::write(Visit(sessions[i], property).run()); };
    std::map<std::string, Finding> findings;
    const std::vector<Outcome> outcomes = runApart(sessions.size(), alone(visit));
    for (std::size_t i = 0; i < outcomes.size(); ++i) {
        const Array found = json::parse(outcomes[i].answer).value_or(Array()).array();
        for (const Value& each : found) {
            const Dictionary told = each.dictionary();
            // Somebody may answer in the server's place after it.
            std::size_t end = indexOf(told["at"]) + 1;
            while (end < sessions[i].size() && isAnswer(sessions[i][end])) ++end;
            // A new name starts without steps and takes the first session that has it. After that
            // only a shorter beginning replaces it, which leaves `shorten` less to try.
            Finding& shortest = findings[told.text("name")];
            if (shortest.steps.empty() || end < shortest.steps.size())
                shortest = {{sessions[i].begin(), sessions[i].begin() + static_cast<std::ptrdiff_t>(end)},
                            told.text("what")};
        }
        // Has no steps to shorten, but it is printed and makes the run fail.
        if (!outcomes[i].failure.empty()) findings["a session " + outcomes[i].failure] = {};
    }

    const std::set<std::string> excuses = readExcuses(folder / "moments.txt");
    // Erasing both applies the excuse and shows whether it was needed. That is told only after a
    // full run, since a narrower one may simply not have come across the moment.
    for (const std::string& excuse : excuses)
        if (findings.erase(excuse) == 0 && property == "all" && only.empty())
            std::printf("moments.txt: no longer needed: %s\n", excuse.c_str());
    // A list, because the jobs are told apart by their number.
    const std::vector<std::pair<std::string, Finding>> left(findings.begin(), findings.end());
    const auto tell = [&](std::size_t i) { return shorten(left[i].first, left[i].second, property); };
    for (const Outcome& told : runApart(left.size(), alone(tell)))
        std::printf("%s", (told.answer + told.failure).c_str());
    std::printf("%zu sessions were looked at, %zu moments differ\n", sessions.size(), left.size());
    return left.empty();
}
