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
#include "client/Stage.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Renderer.h"
#include "engine/Texture.h"
#include "host/Json.h"
#include "host/Notifications.h"
#include "local/Journal.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/server/GameServer.h"
#include "local/server/Player.h"

namespace {

constexpr int kFinger = 0;
/// Until the first replies have come and what slides or fades in has arrived.
constexpr double kOpening = 1.5;
/// Until the answer to a press has come and been shown.
constexpr double kAnswer = 1;

LocalHost& host() { return LocalHost::getInstance(); }
TouchDispatcher& touches() { return Director::getInstance().touches(); }

/// In frames so long that hundreds of trials take seconds.
void letPass(double seconds) {
    constexpr double kFrame = 0.0625;
    for (double passed = 0; passed < seconds; passed += kFrame) Game::getInstance().frame(kFrame);
}

void collectControls(const Node& node, std::vector<NodePtr>& controls) {
    for (const NodePtr& child : node.getChildren()) {
        if (!child->isVisible()) continue;
        const auto* control = dynamic_cast<const Control*>(child.get());
        if (control && control->isEnabled() && !dynamic_cast<const EditBox*>(control)) controls.push_back(child);
        collectControls(*child, controls);
    }
}

std::vector<NodePtr> controlsOf(const Node& screen) {
    std::vector<NodePtr> controls;
    collectControls(screen, controls);
    return controls;
}

/// What happened in one trial, by the lines of the journal.
struct Trial {
    std::vector<std::string> lines;
    std::vector<std::string> commands;
    /// What the player has at the end.
    std::string purse;
    std::size_t look = 0;
    bool isDead = false;  ///< the pressed button can't be pressed any more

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

std::string purse() {
    return json::write(host().player().totals()) + json::write(host().object("ToolController")->data["counts"]);
}

std::size_t look() {
    constexpr float kScale = 0.5f;
    Game::getInstance().settle();
    const auto picture = renderPicture(Game::getInstance().canvas(), kScale);
    return std::hash<std::string_view>()(
        {reinterpret_cast<const char*>(picture->rgba().data()), picture->rgba().size()});
}

/// Runs `act` in a copy of the game as it is now and tells what came of it.
Trial tryOut(const std::function<void()>& act, const Node* pressed, std::string& failure) {
    const std::vector<Outcome> outcomes = runApart(1, [&](std::size_t) {
        std::vector<std::string> lines, commands;
        Journal::getInstance().setListener([&](const Dictionary& line) {
            // Notifications alone are nothing that a player would notice.
            if (line.find("notify")) return;
            lines.push_back(json::write(line));
            if (line.find("command")) commands.push_back(lines.back());
        });
        act();
        Journal::getInstance().flush();
        const bool isDead = pressed && pressed->isShown() && !members::isEnabled(*pressed);
        return json::write(Dictionary{{"lines", toArray(lines)},
                                      {"commands", toArray(commands)},
                                      {"purse", purse()},
                                      {"look", std::to_string(look())},
                                      {"dead", isDead}});
    });
    failure = outcomes[0].failure;
    const auto answer = json::parse(outcomes[0].answer);
    if (!answer || !answer->isDictionary()) return {};
    const Dictionary trial = answer->dictionary();
    return {toTexts(trial.array("lines")), toTexts(trial.array("commands")), trial.text("purse"),
            std::strtoull(trial.text("look").c_str(), nullptr, 10), trial.boolean("dead")};
}

void press(Vec2 at) {
    touches().began(kFinger, at);
    touches().ended(kFinger, at);
    Game::getInstance().frame(0);
}

/// A drag as it scrolls a list, begun on a control.
void dragFrom(Vec2 at) {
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
    const auto found = std::find_if(these.begin(), these.end(), [&](const std::string& each) {
        return std::count(these.begin(), these.end(), each) > std::count(others.begin(), others.end(), each);
    });
    return found == these.end() ? std::string() : *found;
}

class Visit {
public:
    explicit Visit(const ScreenRow& row) : row_(row) {}

    std::string run() {
        if (!openScreen(row_, Args(row_.sample))) return {};
        letPass(kOpening);
        std::string failure;
        idle_ = tryOut([] { letPass(kAnswer); }, nullptr, failure);
        for (const NodePtr& control : controlsOf(topmostScreen())) {
            name_ = members::describe(*control);
            if (!control->isShown() || row_.excuses.find(name_) != std::string_view::npos) continue;
            // Thirty squares of a board tell no more than a few.
            if (++met_[name_] > kOfOneName) continue;
            at_ = members::reach(*control);
            if (isReachable(*control)) meet(*control);
        }
        return findings_;
    }

private:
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
        const bool slides = dynamic_cast<const Slider*>(&control) != nullptr;
        const Trial once = tryOut(
            [at] {
                press(at);
                letPass(kAnswer);
            },
            &control, failure);
        if (!failure.empty()) return report("breaks the game: " + failure, {});
        if (once.lines == idle_.lines && once.look == idle_.look && !slides) report("does nothing", {});

        if (!slides) {
            const Trial dragged = tryOut(
                [at] {
                    dragFrom(at);
                    letPass(kAnswer);
                },
                &control, failure);
            const std::string sent = moreOften(dragged.commands, idle_.commands);
            if (!failure.empty() || !sent.empty()) {
                report("a drag begun on it " + (failure.empty() ? "sends " + sent : "breaks the game: " + failure),
                       "{\"drag\": [" + place(at) + ", " + place({at.x, at.y + 120}) + "]}", true);
            }
        }
        const std::string command = moreOften(once.commands, idle_.commands);
        if (!command.empty()) beImpatient(control, once, command);
        if (once.asked()) keepQuestionOpen(control);
    }

    void beImpatient(const Node& control, const Trial& once, const std::string& command) {
        std::string failure;
        const Vec2 at = at_;
        const Trial twice = tryOut(
            [at] {
                press(at);
                Game::getInstance().frame(0.0625f);
                press(at);
                letPass(kAnswer);
            },
            &control, failure);
        const bool counts = once.purse != idle_.purse;
        if (!failure.empty()) report("pressed twice breaks the game: " + failure, tap());
        const std::string again = moreOften(twice.commands, once.commands);
        if (counts && !again.empty()) report("pressed twice before the answer sends twice: " + again, tap());

        const Trial refused = tryOut(
            [at] {
                host().server().answerAll([](std::string_view, const Dictionary&) {
                    return Value(Dictionary{{"errorCode", "E100018"}});
                });
                press(at);
                letPass(kAnswer);
            },
            &control, failure);
        if (!failure.empty()) report("breaks the game when the server refuses: " + failure, {});
        if (refused.isDead && refused.lines.size() > idle_.lines.size())
            report("stays dead after the refusal of " + command, {});

        tryOut(
            [at] {
                press(at);
                host().closeAll();
                letPass(2 * kAnswer);
            },
            nullptr, failure);
        if (!failure.empty()) report("breaks the game when the screen closes before the answer: " + failure, {});
    }

    /// The lists behind a question are built anew while the player thinks.
    void keepQuestionOpen(const Node& control) {
        std::string failure;
        const Vec2 at = at_;
        const auto answer = [at](bool refreshed) {
            press(at);
            letPass(kAnswer);
            if (refreshed) {
                for (const Notification& news : {MSG_TOOL_CHANGE, MSG_REFREASH_TOOL_DATA, MSG_CITY_RESOURCES_UPDATE})
                    host().postNotification(news);
                letPass(0.25);
            }
            host().answerDialog(true);
            letPass(kAnswer);
        };
        const Trial quick = tryOut([&] { answer(false); }, &control, failure);
        if (!failure.empty())
            return report("breaks the game at the \"yes\": " + failure, "{\"answer_dialog\": \"yes\"}");
        const Trial slow = tryOut([&] { answer(true); }, &control, failure);
        const std::string other = moreOften(slow.commands, quick.commands);
        if (!failure.empty())
            report("breaks the game at the \"yes\" after a refresh: " + failure, "{\"answer_dialog\": \"yes\"}");
        if (!other.empty())
            report("after a refresh \"yes\" does something else: " + other, "{\"answer_dialog\": \"yes\"}");
    }

    static std::string place(Vec2 at) {
        return "[" + std::to_string(static_cast<int>(at.x)) + ", " + std::to_string(static_cast<int>(at.y)) + "]";
    }
    std::string tap() const { return "{\"tap\": " + place(at_) + "}"; }

    void report(const std::string& what, const std::string& then, bool isDrag = false) {
        Array arguments;
        for (const Value& argument : row_.sample) arguments.add(argument);
        findings_ += std::string(row_.name) + ", " + name_ + " " + what + "\n    " +
                     json::write(Dictionary{{"open", std::string(row_.name)}, {"args", arguments}}) +
                     " {\"wait\": 1.5} " + (isDrag ? "" : tap() + " ") + then + "\n";
    }

    static constexpr int kOfOneName = 8;

    const ScreenRow& row_;
    std::map<std::string, int> met_;
    Trial idle_;
    std::string findings_;
    std::string name_;
    Vec2 at_;
};

/// Everything that can be read on the topmost screen.
std::vector<std::string> reading(const ScreenRow& row) {
    openScreen(row, Args(row.sample));
    letPass(kOpening);
    return members::texts(topmostScreen());
}

void logInAsNext() {
    host().closeAll();
    host().fireEvent("purge_controller");
    Game::getInstance().start({}, true);
    // What the device keeps for one player is nothing to another.
    host().set("GlobalData", {{"playerInfo.uid", "700000099"}, {"playerInfo.name", "Newcomer"}});
    Game::getInstance().logInAgain();
    letPass(kOpening);
}

/// What the next player reads when the last one has pressed everything, and when there was none.
std::string followOn(const ScreenRow& row) {
    const double now = host().worldTime();
    std::vector<std::vector<std::string>> seen;
    for (const bool someoneWasHere : {false, true}) {
        const std::vector<Outcome> outcome = runApart(1, [&](std::size_t) {
            if (someoneWasHere) {
                openScreen(row, Args(row.sample));
                letPass(kOpening);
                for (const NodePtr& control : controlsOf(topmostScreen())) {
                    if (!control->isShown()) continue;
                    press(members::reach(*control));
                    letPass(0.5);
                    host().answerDialog(true);
                }
                letPass(kAnswer);
            }
            logInAsNext();
            host().setClock(now);
            return json::write(toArray(reading(row)));
        });
        if (!outcome[0].failure.empty())
            return std::string(row.name) + " breaks the next player's game: " + outcome[0].failure + "\n";
        seen.push_back(toTexts(json::parse(outcome[0].answer).value_or(Array()).array()));
    }
    const std::string left = moreOften(seen[1], seen[0]);
    if (left.empty() || row.excuses.find("next player") != std::string_view::npos) return {};
    return std::string(row.name) + " shows the next player what the last one left: \"" + left + "\"\n";
}

}  // namespace

bool runSleeplessPlayers(const std::string& only) {
    Game::getInstance().start({}, true);
    Args::setListener([](const Values& answers) { Journal::getInstance().callback(answers); });
    letPass(kOpening);
    std::vector<const ScreenRow*> rows = Screens::getInstance().all();
    std::erase_if(rows, [&](const ScreenRow* row) { return row->feature.find(only) == std::string_view::npos; });
    if (rows.empty()) {
        std::printf("No screen's folder has \"%s\" in its name\n", only.c_str());
        return false;
    }
    const std::vector<Outcome> outcomes = runApart(rows.size() * 2, [&](std::size_t i) {
        // The trials of one screen follow one another.
        ::setenv("JOBS", "1", 1);
        const ScreenRow& row = *rows[i / 2];
        return i % 2 == 0 ? Visit(row).run() : followOn(row);
    });
    std::size_t screens = 0;
    for (std::size_t i = 0; i < outcomes.size(); ++i) {
        const std::string found =
            outcomes[i].answer +
            (outcomes[i].failure.empty() ? "" : std::string(rows[i / 2]->name) + ": " + outcomes[i].failure + "\n");
        std::printf("%s", found.c_str());
        if (!found.empty()) ++screens;
    }
    std::printf("The sleepless players went over %zu screens and found something on %zu visits\n", rows.size(),
                screens);
    return screens == 0;
}
