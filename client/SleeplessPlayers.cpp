/*
 * Presses the controls of the chosen screens in copies of the game, compares what came of it with
 * a copy that was left alone or treated more simply, and prints each difference that counts as a
 * finding with a session to play again. runSleeplessPlayers first has the screens read as a new
 * player sees them, then starts the game and gives each screen two visits: Visit for its controls
 * and followOn for what a player leaves behind. Inside a visit, tryOut makes the copies. Their
 * results come back as text, so a trial need not undo what it did, and nothing it sets reaches the
 * next one.
 */
#include "client/SleeplessPlayers.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <map>
#include <set>
#include <string_view>
#include <vector>

#include "CommonLib/Screens.h"
#include "client/Apart.h"
#include "client/Game.h"
#include "client/Members.h"
#include "client/NextPlayer.h"
#include "client/OwnStorage.h"
#include "client/Stage.h"
#include "client/Trials.h"
#include "client/WorldChanges.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"
#include "host/DayEnd.h"
#include "host/GameClock.h"
#include "host/Json.h"
#include "local/GameServer.h"
#include "local/Journal.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

// One finger does everything here, so a touch must be ended or cancelled before the next one
// begins.
constexpr int kFinger = 0;
/// Until the first replies have come and what slides or fades in has arrived.
constexpr double kOpening = 1.5;
/// Until the answer to a press has come and been shown.
constexpr double kAnswer = 1;

LocalHost& host() { return LocalHost::getInstance(); }
TouchDispatcher& touches() { return Director::getInstance().touches(); }

// Goes through the tree depth first, a parent before its children. An invisible node hides its
// whole branch, while a disabled control or an edit box is left out itself but its children are
// still looked at.
void collectControls(const Node& node, std::vector<NodePtr>& controls) {
    for (const NodePtr& child : node.getChildren()) {
        if (!child->isVisible()) continue;
        const auto* control = dynamic_cast<const Control*>(child.get());
        if (control && control->isEnabled() && !dynamic_cast<const EditBox*>(control)) controls.push_back(child);
        collectControls(*child, controls);
    }
}

// The order is that of the tree, so the same page opened again gives the same places. Visit relies
// on this when it looks for a button by place_.
std::vector<NodePtr> controlsOf(const Node& screen) {
    std::vector<NodePtr> controls;
    collectControls(screen, controls);
    return controls;
}

/// What happened in one trial, by the lines of the journal.
struct Trial {
    // JSON texts in the order they were written, without the notifications.
    std::vector<std::string> lines;
    // The lines that hold a "command", once more by themselves, to count what was sent to the
    // server.
    std::vector<std::string> commands;
    /// What the player has at the end, without his gold.
    std::string goods;
    // Kept apart from the goods, so that paying twice for the same goods shows: less gold, equal
    // goods.
    double gold = 0;
    // A hash of the picture, good for telling equal from different and nothing else.
    std::size_t look = 0;
    std::string missing;  ///< texts that were looked for and are not there, such as a page of help

    // Compares the start of the written line, so it depends on "dialog" being the first key and on
    // json::write putting no space before it.
    bool asked() const {
        return std::any_of(lines.begin(), lines.end(),
                           [](const std::string& line) { return line.starts_with("{\"dialog\""); });
    }
};

Array toArray(const std::vector<std::string>& texts) {
    Array array;
    for (const std::string& text : texts) array.add(text);
    return array;
}

std::vector<std::string> toTexts(const Array& array) {
    std::vector<std::string> texts;
    for (const Value& text : array) texts.push_back(text.text());
    return texts;
}

std::string goods() {
    Dictionary all = purse();
    all.remove("gold");
    return json::write(all);
}

// Settles the game first, so that the picture shows its present state, then hashes the pixels at
// half size. std::hash promises equal results within one run of the program, so the number must
// not be stored for a later run.
std::size_t look() {
    constexpr float kScale = 0.5f;
    Game::getInstance().settle();
    const auto picture = renderPicture(Game::getInstance().canvas(), kScale);
    return std::hash<std::string_view>()(
        {reinterpret_cast<const char*>(picture->rgba().data()), picture->rgba().size()});
}

/// Runs `act` in a copy of the game as it is now and tells what came of it.
Trial tryOut(const std::function<void()>& act, std::string& failure) {
    const std::vector<Outcome> outcomes = runApart(1, [&](std::size_t) {
        std::vector<std::string> lines, commands;
        // The listener holds references to the two lists above, which live as long as this copy's
        // work does.
        Journal::getInstance().setListener([&](const Dictionary& line) {
            // Notifications alone are nothing that a player would notice.
            if (line.find("notify")) return;
            lines.push_back(json::write(line));
            if (line.find("command")) commands.push_back(lines.back());
        });
        // Texts already missing before the act are no fault of it; the difference is taken below.
        const std::set<std::string> before = host().texts().missing();
        act();
        // Lines still held back have to reach the listener before the lists are written out.
        Journal::getInstance().flush();
        std::string missing;
        for (const std::string& text : host().texts().missing()) {
            if (!before.contains(text)) missing += (missing.empty() ? "" : ", ") + text;
        }
        // The hash travels as text because a JSON number read as a double is exact only up to
        // 2^53: 9007199254740993 would come back as 9007199254740992, and two looks could seem
        // equal.
        return json::write(Dictionary{{"lines", toArray(lines)},
                                      {"commands", toArray(commands)},
                                      {"goods", goods()},
                                      {"gold", host().player().gold()},
                                      {"look", std::to_string(look())},
                                      {"missing", missing}});
    });
    // Overwritten by each trial and empty after a good one, so callers can use one variable for
    // several trials but must read it before the next.
    failure = outcomes[0].failure;
    const auto answer = json::parse(outcomes[0].answer);
    // Without a readable answer the trial is empty, with no gold and no lines. Callers look at the
    // failure first, or they would take this for a loss of all gold.
    if (!answer || !answer->isDictionary()) return {};
    const Dictionary trial = answer->dictionary();
    // Filled by position: the values must stay in the order in which Trial declares its members.
    return {toTexts(trial.array("lines")),
            toTexts(trial.array("commands")),
            trial.text("goods"),
            trial.number("gold"),
            std::strtoull(trial.text("look").c_str(), nullptr, 10),
            trial.text("missing")};
}

// Cuts off the fractions, so (120.9, 48.2) becomes "[120, 48]".
std::string placeOf(Vec2 at) {
    return "[" + std::to_string(static_cast<int>(at.x)) + ", " + std::to_string(static_cast<int>(at.y)) + "]";
}

/// The first steps of a session about this screen.
std::string openingOf(const ScreenRow& row) {
    Array arguments;
    for (const Value& argument : row.sample) arguments.add(argument);
    // The wait of 1.5 repeats kOpening as text; change both together, or the printed session no
    // longer keeps the pace of the trial.
    return json::write(Dictionary{{"open", std::string(row.name)}, {"args", arguments}}) + " {\"wait\": 1.5}";
}

// Begins and ends on one spot, then runs a frame of length zero so that the game handles the touch
// before time passes.
void press(Vec2 at) {
    touches().began(kFinger, at);
    touches().ended(kFinger, at);
    Game::getInstance().frame(0);
}

/// Presses a button and agrees to what it asks.
void order(Vec2 at) {
    // Whether there was a question is not asked, so this serves for buttons that act at once as
    // well.
    press(at);
    host().answerDialog(true);
}

/// A drag as it scrolls a list, begun on a control.
void dragFrom(Vec2 at) {
    // Ten moves of 12 lead 120 down from the start. The session that meet() reports for a drag has
    // this 120 written out, so it must change along with these numbers.
    constexpr int kMoves = 10;
    constexpr float kStep = 12;
    touches().began(kFinger, at);
    for (int move = 1; move <= kMoves; ++move) {
        touches().moved(kFinger, {at.x, at.y + kStep * static_cast<float>(move)});
        Game::getInstance().frame(0.0625f);
    }
    touches().ended(kFinger, {at.x, at.y + kStep * kMoves});
}

/// The first of these that is there more often than in the others.
std::string moreOften(const std::vector<std::string>& these, const std::vector<std::string>& others) {
    // Counts instead of just looking for the text: with {a, a, b} against {a, b} the answer is
    // "a", as 2 > 1. Nothing in excess gives an empty text.
    const auto found = std::find_if(these.begin(), these.end(), [&](const std::string& each) {
        return std::count(these.begin(), these.end(), each) > std::count(others.begin(), others.end(), each);
    });
    return found == these.end() ? std::string() : *found;
}

// One visit to one screen. name_, at_ and place_ stand for the control under trial, and report()
// and tap() read them, so they have to be set before a trial starts and kept until its findings
// are written.
class Visit {
public:
    explicit Visit(const ScreenRow& row) : row_(row) {}

    std::string run() {
        // A screen that doesn't open with its sample is passed over without a finding.
        if (!openSample(row_)) return {};
        letPass(kOpening);
        std::string failure;
        // The measure for all that follows: what the page does by itself in the time an answer
        // takes. Without it, a running clock or a request of the page's own would count as the
        // effect of a press.
        idle_ = tryOut([] { letPass(kAnswer); }, failure);
        // Gathered once for the whole visit. This holds because the presses happen in copies and
        // leave the page here as it is.
        const std::vector<NodePtr> controls = controlsOf(topmostScreen());
        for (place_ = 0; place_ < controls.size(); ++place_) {
            const NodePtr& control = controls[place_];
            name_ = members::describe(*control);
            // The excuses are one text in which the control's description is searched for. Hidden
            // and excused controls don't use up the share of their name.
            if (!control->isShown() || row_.excuses.find(name_) != std::string_view::npos) continue;
            // Thirty squares of a board tell no more than a few.
            if (++met_[name_] > kOfOneName) continue;
            // isReachable() touches at at_, so this comes first.
            at_ = members::reach(*control);
            if (isReachable(*control)) meet(*control);
        }
        // Comes last, because it needs the shops_ found by the trials and writes over name_ and
        // at_.
        outstay();
        return findings_;
    }

private:
    // Puts a finger down just to learn who claims it, then cancels, so that nothing is pressed.
    // This happens in the visit's own game and not in a copy, hence the cancel and the settling. A
    // control that claims no touch at its own place is not tried.
    bool isReachable(const Node& control) {
        touches().began(kFinger, at_);
        const std::vector<NodePtr> claimers = touches().claimers(kFinger);
        touches().cancelled(kFinger, at_);
        Game::getInstance().settle();
        return std::any_of(claimers.begin(), claimers.end(),
                           [&](const NodePtr& claimer) { return claimer.get() == &control; });
    }

    void meet(const Node& control) {
        std::string failure;
        const Vec2 at = at_;
        // A slider may rightly stay as it is when pressed where it stands, and dragging is its
        // use, so it is spared both of those findings.
        const bool slides = dynamic_cast<const Slider*>(&control) != nullptr;
        const Trial once = tryOut(
            [at] {
                press(at);
                letPass(kAnswer);
            },
            failure);
        // With a broken game there is nothing to compare, so the other trials of this control are
        // left out.
        if (!failure.empty()) return report("breaks the game: " + failure, {});
        // Both must equal the idle trial: a press that changes just the picture, or just writes a
        // line, has done something.
        if (once.lines == idle_.lines && once.look == idle_.look && !slides) report("does nothing", {});
        if (!once.missing.empty()) report("has no text for " + once.missing, {});

        if (!slides) {
            const Trial dragged = tryOut(
                [at] {
                    dragFrom(at);
                    letPass(kAnswer);
                },
                failure);
            // A drag should scroll and not order. Commands that the idle page sends as well don't
            // count.
            const std::string sent = moreOften(dragged.commands, idle_.commands);
            if (!failure.empty() || !sent.empty()) {
                report("a drag begun on it " + (failure.empty() ? "sends " + sent : "breaks the game: " + failure),
                       "{\"drag\": [" + placeOf(at) + ", " + placeOf({at.x, at.y + 120}) + "]}", true);
            }
        }
        // Pressing twice matters where a press sends something beyond what the idle page sends.
        const std::string command = moreOften(once.commands, idle_.commands);
        if (!command.empty()) beImpatient(once);
        // With 500 idle and 450 after the press, the button has taken gold and is tried again by
        // buyLate() after its event.
        if (once.gold < idle_.gold) shops_.emplace_back(name_, at_);
        // keepQuestionOpen() calls beRefused() itself once a plain "yes" has worked, so a refusal
        // is tried on both ways.
        if (once.asked()) keepQuestionOpen();
        else beRefused();
    }

    /// After a refusal, with a word or without, the same order goes out again, at the latest once the page opens anew.
    void beRefused() {
        std::string failure;
        const Vec2 at = at_;
        const Trial once = tryOut([at] { order(at); }, failure);
        // What the control itself ordered, each order once. Reading stops at the first line of
        // another screen or scene.
        std::set<std::string> ordered;
        for (const std::string& line : once.lines) {
            // What another screen or scene asks for is no order of his.
            if (line.starts_with("{\"open\"") || line.find("gotoScene") != std::string::npos) break;
            if (isOrder(line)) ordered.insert(orderOf(line));
        }
        // A control that orders nothing can't be refused, and the odd host is left out for it too.
        if (ordered.empty()) return;
        const Trial twice = tryOut(
            [&] {
                constexpr double kLongestWait = 3;
                // Must stand before the order, and grantAgain() before the second one, or the
                // wrong one of the two would be refused.
                refuse(ordered);
                order(at);
                letPass(kLongestWait);
                grantAgain();
                host().closeAll();
                openSample(row_);
                letPass(kOpening);
                // A mark in the journal: what comes after it belongs to the second order.
                Journal::getInstance().error(kAgain);
                // The page is a new one, so its controls are gathered anew. The place must exist
                // and bear the same name before it is pressed.
                const std::vector<NodePtr> controls = controlsOf(topmostScreen());
                if (place_ < controls.size() && members::describe(*controls[place_]) == name_)
                    order(members::reach(*controls[place_]));
                letPass(kAnswer);
            },
            failure);
        if (!failure.empty()) return report("refused and pressed again breaks the game: " + failure, {});
        // The search for life starts at the mark, so the first order, which was refused, can't
        // pass for the second.
        const auto second = std::ranges::find_if(
            twice.lines, [](const std::string& line) { return line.find(kAgain) != std::string::npos; });
        const bool isAlive = std::any_of(second, twice.lines.end(), [](const std::string& line) {
            return isOrder(line) || line.starts_with("{\"open\"");
        });
        // The set is sorted, so this names the first order by spelling, not by time. It isn't
        // empty, as checked above.
        if (!isAlive) report("stays dead after a refusal of " + *ordered.begin(), {});
        meetOddHost();
    }

    /// Answers without a word in them, and notifications that come too early and twice.
    void meetOddHost() {
        std::string failure;
        const Vec2 at = at_;
        const Trial odd = tryOut(
            [at] {
                // Set inside the copy, so the host outside keeps its manners and nothing has to be
                // put back.
                host().manner.postsTwice = host().manner.isEarly = true;
                host().server().setBare(true);
                order(at);
                letPass(2 * kAnswer);
                // If the sign is still up after twice the usual time, a mark goes into the journal
                // as its last line, and that last line is what is checked below.
                const Node* sign = members::find(topmostScreen(), "waiting_sign");
                if (sign && sign->isShown()) Journal::getInstance().error(kWaits);
            },
            failure);
        const std::string host = " on a host with bare answers that posts early and twice";
        if (!failure.empty()) report("breaks the game" + host + ": " + failure, {});
        else if (!odd.lines.empty() && odd.lines.back().find(kWaits) != std::string::npos)
            report("waits for good" + host, {});
    }

    void beImpatient(const Trial& once) {
        std::string failure;
        const Vec2 at = at_;
        // The second press follows after a sixteenth of a second, while the first may still be
        // waiting for its answer.
        const Trial twice = tryOut(
            [at] {
                press(at);
                Game::getInstance().frame(0.0625f);
                press(at);
                letPass(kAnswer);
            },
            failure);
        // Paying twice is fine when the goods grow too. If one press leaves 450 of 500 gold and
        // two leave 400 with equal goods, the second payment bought nothing.
        if (!failure.empty()) report("pressed twice breaks the game: " + failure, tap());
        else if (twice.gold < once.gold && twice.goods == once.goods)
            report("pressed twice before the answer pays twice for one thing", tap());

        // Just the failure counts here: the answer has to find its way while its screen is gone.
        tryOut(
            [at] {
                press(at);
                host().closeAll();
                letPass(2 * kAnswer);
            },
            failure);
        if (!failure.empty()) report("breaks the game when the screen closes before the answer: " + failure, {});
    }

    /// While the player thinks, the world changes: his "yes" does what the question showed at its price, asks again, or
    /// does nothing.
    void keepQuestionOpen() {
        std::string failure;
        const Vec2 at = at_;
        // The change, if there is one, comes between the question and the "yes". A null pointer
        // means that nothing happens in between, which gives the trial the others are measured by.
        const auto answer = [at](void (*happen)()) {
            press(at);
            letPass(kAnswer);
            if (happen) happen();
            host().answerDialog(true);
            letPass(kAnswer);
        };
        const Trial quick = tryOut([&] { answer(nullptr); }, failure);
        const std::string yes = "{\"answer_dialog\": \"yes\"}";
        if (!failure.empty()) return report("breaks the game at the \"yes\": " + failure, yes);
        // The press alone took nothing as the question came first, so a shop of this kind is
        // noticed here.
        if (quick.gold < idle_.gold) shops_.emplace_back(name_, at_);
        beRefused();
        const Trial twice = tryOut(
            [at] {
                order(at);
                Game::getInstance().frame(0.0625f);
                order(at);
                letPass(kAnswer);
            },
            failure);
        if (!failure.empty()) report("agreed to twice breaks the game: " + failure, yes + " " + tap() + " " + yes);
        else if (twice.gold < quick.gold && twice.goods == quick.goods)
            report("agreed to twice before the answer pays twice for one thing", yes + " " + tap() + " " + yes);
        for (const WorldChange& change : worldChanges()) {
            const Trial slow = tryOut([&] { answer(change.happen); }, failure);
            const std::string after = "after " + std::string(change.name) + " \"yes\" ";
            // Just what goes beyond the quick "yes" is reported; doing less, or nothing, is
            // allowed.
            const std::string other = moreOften(deedsOf(slow), deedsOf(quick));
            // If the quick "yes" took 50 of 500 gold, 450 or more may be left after the change;
            // 420 means that a new price was taken without asking.
            if (!failure.empty()) report(after + "breaks the game: " + failure, yes);
            else if (!other.empty()) report(after + "does something else: " + other, yes);
            else if (slow.gold < quick.gold) report(after + "takes more gold than the question showed", yes);
        }
    }

    // Compares whole lines, so an order with other arguments is another deed.
    static std::vector<std::string> deedsOf(const Trial& trial) {
        std::vector<std::string> deeds;
        std::ranges::copy_if(trial.lines, std::back_inserter(deeds), isOrder);
        return deeds;
    }

    /// The page stays open over the end of the day, and then over that of every event.
    void outstay() {
        constexpr double kLongAfter = 60 * SEC_OF_DAY + 4321, kToFollow = 15;
        // Sets the clock in a copy and answers with the first text that stands at zero, or an
        // empty one. The findings go out as a drag does, without a tap, since no button is
        // involved.
        const auto stay = [&](double until, const char* end) {
            const std::vector<Outcome> outcome = runApart(1, [&](std::size_t) {
                host().setClock(until);
                letPass(kToFollow);
                const std::vector<std::string> texts = members::texts(topmostScreen());
                const auto still = std::find_if(texts.begin(), texts.end(), isClockAtZero);
                return still == texts.end() ? std::string() : *still;
            });
            name_ = "left open over the end of " + std::string(end) + ",";
            const std::string clock =
                "{\"clock\": " + std::to_string(static_cast<std::int64_t>(until)) + "} {\"wait\": 15}";
            if (!outcome[0].failure.empty()) report("breaks the game: " + outcome[0].failure, clock, true);
            else if (!outcome[0].answer.empty()) report("stands at \"" + outcome[0].answer + "\"", clock, true);
        };
        // This excuse covers the late purchases below as well.
        if (row_.excuses.find("left open") != std::string_view::npos) return;
        const double now = host().worldTime();
        // One second past the later of the two, so the clock is not turned back when the day has
        // already ended.
        stay(std::max(now, GlobalData::endOfDay()) + 1, "the day");
        stay(now + kLongAfter, "every event");
        for (const auto& [name, at] : shops_) buyLate(name, at, now + kLongAfter);
    }

    /// What can't even be opened any more after its end may not be sold by a page that was left open.
    void buyLate(const std::string& name, Vec2 at, double until) {
        const std::vector<Outcome> outcome = runApart(1, [&](std::size_t) {
            constexpr double kToFollow = 15;
            host().setClock(until);
            letPass(kToFollow);
            // Read after the clock has jumped and its effects have followed, so that a loss of
            // gold from those isn't taken for a sale.
            const double gold = host().player().gold();
            press(at);
            letPass(kAnswer);
            host().answerDialog(true);
            letPass(kAnswer);
            const bool isSold = host().player().gold() < gold;
            // Everything is closed before the page is opened again, so that the answer comes from
            // a real opening. That is tried just when something was sold.
            host().closeAll();
            return std::string(isSold && !openSample(row_) ? "sold" : "");
        });
        // The controls' loop is long over; report() and tap() need the name and place of this
        // shop.
        name_ = name;
        at_ = at;
        if (outcome[0].answer == "sold")
            report("sells after the end of its event",
                   "{\"clock\": " + std::to_string(static_cast<std::int64_t>(until)) + "} {\"wait\": 15} " + tap(),
                   true);
    }

    /// "3d 00:00:00" is a time like any other.
    static bool isClockAtZero(const std::string& text) {
        const std::size_t at = text.find("00:00:00");
        if (at == std::string::npos) return false;
        // A digit right before the match means a longer number, as in "100:00:00", found at 1. In
        // "3d 00:00:00" the match is at 3 and the 'd' at 1, two places before it.
        const bool hasMore = at > 0 && std::isdigit(static_cast<unsigned char>(text[at - 1]));
        return !hasMore && !(at > 1 && text[at - 2] == 'd');
    }

    std::string tap() const { return "{\"tap\": " + placeOf(at_) + "}"; }

    // Writes two lines: the finding, then the session from opening the screen to the trouble. With
    // isDrag the tap is left out and `then` has to hold the whole action.
    void report(const std::string& what, const std::string& then, bool isDrag = false) {
        findings_ += std::string(row_.name) + ", " + name_ + " " + what + "\n    " + openingOf(row_) + " " +
                     (isDrag ? "" : tap() + " ") + then + "\n";
    }

    static constexpr int kOfOneName = 8;
    /// The line between two orders.
    static constexpr char kAgain[] = "and once more";
    // Both marks are searched for in journal lines, so their words must not turn up in lines of
    // other origin.
    static constexpr char kWaits[] = "still waits";

    const ScreenRow& row_;
    // How many controls of each name have come up, those that turn out to be unreachable included.
    std::map<std::string, int> met_;
    Trial idle_;
    /// Buttons that take gold, and where they are.
    std::vector<std::pair<std::string, Vec2>> shops_;
    std::string findings_;
    std::string name_;
    /// Among the controls of the screen.
    std::size_t place_ = 0;
    Vec2 at_;
};

/// Everything that can be read on the topmost screen.
std::vector<std::string> reading(const ScreenRow& row) {
    openSample(row);
    letPass(kOpening);
    return members::texts(topmostScreen());
}

/// Presses everything and says yes to all; answers the session that does so.
std::string pressEverything(const ScreenRow& row) {
    std::string session = openingOf(row);
    openSample(row);
    letPass(kOpening);
    // The list is that of the page as first opened, while the presses do change this game. So each
    // control is asked again whether it is shown, and its place is taken just before the press.
    for (const NodePtr& control : controlsOf(topmostScreen())) {
        if (!control->isShown()) continue;
        const Vec2 at = members::reach(*control);
        press(at);
        letPass(0.5);
        session += " {\"tap\": " + placeOf(at) + "} {\"wait\": 0.5}";
        // The "yes" is written into the session just when there was a question to answer.
        if (host().answerDialog(true)) session += " {\"answer_dialog\": \"yes\"}";
    }
    letPass(kAnswer);
    return session;
}

/// What the next player reads after somebody has pressed everything here, against `alone`: what he reads on a device that
/// has never seen anybody else.
std::string followOn(const ScreenRow& row, const std::vector<std::string>& alone) {
    if (row.excuses.find("next player") != std::string_view::npos) return {};
    // Both players share this one copy: what the first leaves in memory or storage must still be
    // there when the second reads.
    const std::vector<Outcome> outcome = runApart(1, [&](std::size_t) {
        const std::string session = pressEverything(row);
        logInAsNextPlayer();
        letPass(kOpening);
        return json::write(Dictionary{{"session", session}, {"texts", toArray(reading(row))}});
    });
    const std::string name(row.name);
    if (!outcome[0].failure.empty()) return name + " breaks the next player's game: " + outcome[0].failure + "\n";
    const Dictionary seen = json::parse(outcome[0].answer).value_or(Dictionary()).dictionary();
    const std::vector<std::string> texts = toTexts(seen.array("texts"));
    // Compared both ways: a text too many was left by the last player, one too few is hidden from
    // the next. If both are found, the first is told.
    const std::string left = moreOften(texts, alone), missing = moreOften(alone, texts);
    if (left.empty() && missing.empty()) return {};
    return name +
           (left.empty() ? " hides from the next player \"" + missing
                         : " shows the next player what the last one left: \"" + left) +
           "\"\n    " + seen.text("session") + " {\"next_player\": true} {\"wait\": 1.5} " + openingOf(row) + "\n";
}

/// Every screen as the next player reads it on a device of his own, by the screens' names. It comes before the game starts
/// for anybody else.
Dictionary readAlone(const std::vector<const ScreenRow*>& rows) {
    constexpr unsigned kLongest = 3600;
    const auto readAll = [&](std::size_t) {
        // Comes before the start, so that the game starts for the next player.
        expectNextPlayer();
        Game::getInstance().start({}, true);
        letPass(kOpening);
        // Each screen is read in a copy of its own within this copy, so that opening one can't
        // change what another shows.
        const std::vector<Outcome> readings =
            runApart(rows.size(), [&](std::size_t i) { return json::write(toArray(reading(*rows[i]))); });
        Dictionary texts;
        for (std::size_t i = 0; i < rows.size(); ++i)
            texts.set(rows[i]->name, json::parse(readings[i].answer).value_or(Array()));
        return json::write(texts);
    };
    const std::vector<Outcome> all = runApart(1, readAll, kLongest);
    return json::parse(all[0].answer).value_or(Dictionary()).dictionary();
}

}  // namespace

bool runSleeplessPlayers(const std::string& only) {
    const std::vector<const ScreenRow*> rows = screensOf(only);
    // A name that fits no screen counts as a failure, so that a slip in spelling doesn't pass as a
    // run without findings.
    if (rows.empty()) {
        std::printf("No screen's folder has \"%s\" in its name\n", only.c_str());
        return false;
    }
    const Dictionary alone = readAlone(rows);
    Game::getInstance().start({}, true);
    // Callbacks go into the journal too, so a button whose sole effect is a callback isn't said to
    // do nothing.
    Args::setListener([](const Values& answers) { Journal::getInstance().callback(answers); });
    letPass(kOpening);
    constexpr unsigned kLongestVisit = 1200;
    const auto visit = [&](std::size_t i) {
        // The trials of one screen follow one another.
        ::setenv("JOBS", "1", 1);
        // Held by name until the visit ends; an object without a name would be gone at the end of
        // this line.
        const OwnStorage storage;
        const ScreenRow& row = *rows[i / 2];
        // Two visits to a screen stand side by side: i = 4 is the Visit to row 2, and i = 5 is
        // followOn for the same row.
        return i % 2 == 0 ? Visit(row).run() : followOn(row, toTexts(alone.array(row.name)));
    };
    const std::vector<Outcome> outcomes = runApart(rows.size() * 2, visit, kLongestVisit);
    std::size_t screens = 0;
    for (std::size_t i = 0; i < outcomes.size(); ++i) {
        // A visit that broke off can have an answer, a failure or both, and each is printed.
        const std::string found =
            outcomes[i].answer +
            (outcomes[i].failure.empty() ? "" : std::string(rows[i / 2]->name) + ": " + outcomes[i].failure + "\n");
        std::printf("%s", found.c_str());
        // Counts visits, so one screen can add two.
        if (!found.empty()) ++screens;
    }
    std::printf("The sleepless players went over %zu screens and found something on %zu visits\n", rows.size(),
                screens);
    return screens == 0;
}
