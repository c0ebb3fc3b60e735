/*
 * Plays a session, a text with one JSON object per line, against the running game and reports what
 * went wrong. play() parses the lines and gives each object to step(), which starts the game at
 * the first one, looks its keys up in the table of find() and runs the methods found there. A
 * method returns an empty text when it went well and otherwise the complaint, which play() passes
 * to the transcript with the line number. What the host does meanwhile reaches the same transcript
 * through the journal's listener, and `expect` and `never` are put to it there.
 */
#include "client/SessionPlayer.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Events.h"
#include "CommonLib/HostFunctions.h"
#include "CommonLib/LuaCmdController.h"
#include "CommonLib/Screens.h"
#include "client/EventObjects.h"
#include "client/Members.h"
#include "client/NextPlayer.h"
#include "client/Stage.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/Renderer.h"
#include "engine/UnderFinger.h"
#include "host/HostObject.h"
#include "host/Json.h"
#include "local/Dialogs.h"
#include "local/GameServer.h"
#include "local/HostScreens.h"
#include "local/Journal.h"
#include "local/LocalHost.h"
#include "local/Player.h"
#include "local/PopupStack.h"

namespace {

/// On the topmost screen; on the main screen also in the city or on the map behind it.
Node* findOnWindow(std::string_view path, std::string* missing) {
    // `missing` may be null. When the topmost screen lacks the member but the scene behind it has
    // it, the complaint already written by the first search is cleared again, so that a caller
    // doesn't report a member that was found.
    Node& screen = topmostScreen();
    if (Node* member = members::find(screen, path, missing)) return member;
    LocalHost& host = LocalHost::getInstance();
    Node* behind = &screen == host.hudLayer() ? members::find(*host.sceneLayer(), path) : nullptr;
    if (behind && missing) missing->clear();
    return behind;
}

// One finger serves all touches here, so a press, its moves and its lifting have to carry the same
// number.
constexpr int kFinger = 0;

/// While a session stands in for the game server, nobody else counts what the player has.
struct AnsweredByHand {
    AnsweredByHand() { LocalHost::getInstance().player().setAnsweredByHand(true); }
    ~AnsweredByHand() { LocalHost::getInstance().player().setAnsweredByHand(false); }
    // A copy would switch the counting back on when it is destroyed, while the first object still
    // needs it off.
    AnsweredByHand(const AnsweredByHand&) = delete;
    AnsweredByHand& operator=(const AnsweredByHand&) = delete;
};

LocalHost& host() { return LocalHost::getInstance(); }

// Takes a list of exactly two numbers, such as [320, 600]. Anything else gives nothing, which
// callers use to tell a point from a member's name or from a mistake.
std::optional<Vec2> asPoint(const Value& value) {
    const Array pair = value.array();
    if (pair.size() != 2 || !pair[0].isNumber() || !pair[1].isNumber()) return std::nullopt;
    return Vec2{static_cast<float>(pair[0].number()), static_cast<float>(pair[1].number())};
}

// Walks up from `node` until it meets `other` or runs out of parents. A node lies within itself,
// and a null node lies within nothing.
bool isWithin(const Node* node, const Node* other) {
    while (node && node != other) node = node->getParent();
    return node != nullptr;
}

/// Whoever took the touch, when it has nothing to do with what was meant to be touched.
std::string whoCovers(const Node& target) {
    // The relation counts both ways: a part of the target may have taken the touch, or something
    // around the target that handles touches for its contents. With no claimer at all nothing
    // covers the target, so the answer is empty too.
    const std::vector<NodePtr> claimers = Director::getInstance().touches().claimers(kFinger);
    for (const NodePtr& claimer : claimers) {
        if (isWithin(claimer.get(), &target) || isWithin(&target, claimer.get())) return {};
        // The city lies behind everything.
        if (isWithin(claimer.get(), host().sceneLayer())) return {};
    }
    return claimers.empty() ? std::string() : members::describe(*claimers.front());
}

/// Blanks at the ends of a text can't be seen.
std::string trimmed(const std::string& text) {
    // For "  a b " the first letter is at 2 and the last at 4, so 4 + 1 - 2 = 3 characters stay:
    // "a b". A text of blanks alone becomes empty, which has to be caught before substr() gets
    // npos as its start.
    const std::size_t start = text.find_first_not_of(' ');
    return start == std::string::npos ? "" : text.substr(start, text.find_last_not_of(' ') + 1 - start);
}

/// Rich text is compared as it reads, without its marks.
std::string withoutMarks(const std::string& text) {
    std::string plain;
    for (std::size_t at = 0; at < text.size(); ++at) {
        // "[b]Gold[/b] 5" reads as "Gold 5": at a bracket the loop jumps to the closing one and
        // goes on behind it. A bracket that nothing closes is ordinary text and stays.
        const std::size_t end = text[at] == '[' ? text.find(']', at) : std::string::npos;
        if (end == std::string::npos) {
            plain += text[at];
        } else {
            at = end;
        }
    }
    return plain;
}

// Takes the text by value because the commas are struck from it: "1,250" becomes "1250" and equals
// 1250. A text that spells no number shows none.
bool showsNumber(std::string text, double wanted) {
    std::erase(text, ',');
    double number = 0;
    return spellsNumber(text, number) && number == wanted;
}

// Holds if one text matches as it stands or without its marks, if one spells the wanted number, or
// if all of them joined by blanks read as wanted: "Gold" and "20" together show "Gold 20". A
// member without texts thus matches an empty text.
bool shows(const std::vector<std::string>& texts, const Value& wanted) {
    const std::string text = trimmed(wanted.text());
    std::string all;
    for (const std::string& each : texts) {
        if (trimmed(each) == text || trimmed(withoutMarks(each)) == text) return true;
        if (wanted.isNumber() && showsNumber(each, wanted.number())) return true;
        all += (all.empty() ? "" : " ") + withoutMarks(each);
    }
    return trimmed(all) == text;
}

/// What differs between a member and one thing that a session says of it; nothing when it holds.
std::string compare(const Node& member, std::string_view aspect, const Value& wanted) {
    if (aspect == "text") {
        const std::vector<std::string> texts = members::texts(member);
        if (shows(texts, wanted)) return {};
        // One text is reported by itself and several as a list, so that the reader sees which of
        // them came close.
        Array found;
        for (const std::string& text : texts) found.add(text);
        return "shows " + (texts.size() == 1 ? json::write(found[0]) : json::write(found)) + ", not " +
               json::write(wanted);
    }
    if (aspect == "visible") {
        if (member.isShown() == wanted.boolean()) return {};
        return member.isShown() ? "is visible" : "is not visible";
    }
    if (aspect == "enabled") {
        if (members::isEnabled(member) == wanted.boolean()) return {};
        return members::isEnabled(member) ? "is enabled" : "is not enabled";
    }
    if (aspect == "cells") {
        const int cells = members::countCells(member);
        // The fallback -2 can't be a count of cells, so a wanted value that is no number fails
        // instead of matching an empty list.
        if (cells == wanted.integer(-2)) return {};
        return "has " + std::to_string(cells) + " cells, not " + json::write(wanted);
    }
    if (aspect == "color") {
        const Color3 color = members::color(member);
        const Array shown{color.r, color.g, color.b};
        if (isLike(shown, wanted)) return {};
        return "has the color " + json::write(shown) + ", not " + json::write(wanted);
    }
    if (aspect == "share") {
        const double share = members::share(member);
        // Shares are rarely whole numbers: a wanted 40 accepts 39.6 but not 39.5. A wanted value
        // that is no number falls back to -1, which is further than half a percent from a share of
        // zero or more.
        if (std::abs(share - wanted.number(-1)) < 0.5) return {};
        return "is filled to " + numberText(share) + " percent, not " + json::write(wanted);
    }
    // An aspect that nobody knows is a complaint too; otherwise a slip in its name would look like
    // a check that holds.
    return "can't be asked for \"" + std::string(aspect) +
           "\": there are text, visible, enabled, cells, color and share";
}

/// What is the same in both was not written by a handler.
Dictionary written(const Dictionary& before, const Dictionary& after) {
    // From {a: 1} before and {a: 1, b: 2} after comes {b: 2}. A changed value counts as written as
    // well, but a removed key goes unnoticed, because the loop walks what is there afterwards.
    Dictionary answer;
    for (const auto& [key, value] : after) {
        const Value* old = before.find(key);
        if (!old || !(*old == value)) answer.set(key, value);
    }
    return answer;
}

}  // namespace

const SessionPlayer::Step* SessionPlayer::find(std::string_view name) {
    // The `true` marks steps that act on the game: step() then tells the transcript that a new act
    // begins and sets `acted_`. The table is static, so the pointer that find() returns stays good
    // after the call.
    static constexpr std::array steps{
        Step{"fresh", &SessionPlayer::fresh},
        Step{"event", &SessionPlayer::event, true},
        Step{"push", &SessionPlayer::push, true},
        Step{"reply", &SessionPlayer::reply, true},
        Step{"next_player", &SessionPlayer::nextPlayer, true},
        Step{"host", &SessionPlayer::manner},
        Step{"server", &SessionPlayer::server},
        Step{"set", &SessionPlayer::set},
        Step{"items", &SessionPlayer::items},
        Step{"switches", &SessionPlayer::switches},
        Step{"config", &SessionPlayer::config},
        Step{"texts", &SessionPlayer::texts},
        Step{"device", &SessionPlayer::device},
        Step{"open", &SessionPlayer::open, true},
        Step{"tap", &SessionPlayer::tap, true},
        Step{"hold", &SessionPlayer::hold, true},
        Step{"drag", &SessionPlayer::drag, true},
        Step{"type", &SessionPlayer::type, true},
        Step{"wait", &SessionPlayer::wait},
        Step{"clock", &SessionPlayer::clock},
        Step{"notify", &SessionPlayer::notify, true},
        Step{"back", &SessionPlayer::back, true},
        Step{"shot", &SessionPlayer::shot},
        Step{"expect", &SessionPlayer::expect},
        Step{"never", &SessionPlayer::never},
        Step{"see", &SessionPlayer::see},
        Step{"answer_dialog", &SessionPlayer::answerDialog, true},
    };
    const auto at = std::find_if(steps.begin(), steps.end(), [&](const Step& step) { return step.name == name; });
    return at == steps.end() ? nullptr : &*at;
}

bool SessionPlayer::play(std::istream& steps) {
    std::string text;
    // Blank lines and comments are counted although they are skipped, so that the number in a
    // complaint is the one an editor shows.
    for (int number = 1; std::getline(steps, text); ++number) {
        const std::size_t start = text.find_first_not_of(" \t\r");
        if (start == std::string::npos || text[start] == '#') continue;
        if (Journal::getInstance().isTracing()) transcript_.print({{"line", number}});
        std::string wrong;
        const std::optional<Value> parsed = json::parse(text, &wrong);
        // `wrong` holds the parser's complaint when there is no value; otherwise the outcome of
        // the step replaces it.
        if (parsed) wrong = parsed->isDictionary() ? step(parsed->dictionary()) : "a step is a JSON object";
        // A failed step doesn't end the session: the lines after it still run, and the errors add
        // up until the end.
        if (!wrong.empty()) transcript_.error("line " + std::to_string(number) + ": " + wrong);
    }
    return !transcript_.hasErrors();
}

std::string SessionPlayer::step(const Dictionary& step) {
    // The game starts with the first step, whatever it is. Whether there is sample data is settled
    // here, before the step itself runs, which is why "fresh" counts in that step.
    if (!started_) start(!step.boolean("fresh"));

    bool done = false;
    // One object may hold several steps. Keys that name none, such as "data" or "params", are
    // skipped here, because the step they belong to reads them from `step`; an object made up of
    // nothing but such keys is reported at the end. The first complaint leaves the remaining keys
    // undone.
    for (const auto& [name, value] : step) {
        const Step* found = find(name);
        if (!found) continue;
        done = true;
        acted_ = acted_ || found->acts;
        // Comes before the call, so that what the step brings about is counted to its own act.
        if (found->acts) transcript_.act();
        std::string wrong = (this->*found->run)(value, step);
        // Hands over what the journal still holds while this step is the current one; later it
        // would mix with the lines of the next.
        Journal::getInstance().flush();
        if (!wrong.empty()) return name + ": " + wrong;
    }
    return done ? std::string() : "there is no such step: " + json::write(step);
}

/// The host goes on without the player and must not tell it anything more.
SessionPlayer::~SessionPlayer() {
    // The listener set in start() holds `this` and would point to a destroyed object. Without a
    // start none was set, and one that belongs to somebody else is left alone.
    if (started_) Journal::getInstance().setListener({});
}

void SessionPlayer::start(bool sampleData) {
    started_ = true;
    // The listeners come before the game's start, so that what happens while it starts is written
    // down as well.
    Journal::getInstance().setListener([this](const Dictionary& line) { transcript_.print(line); });
    Args::setListener([](const Values& answers) { Journal::getInstance().callback(answers); });
    Game::getInstance().start(device_, sampleData);
    transcript_.begin();
}

std::string SessionPlayer::fresh(const Value& value, const Dictionary&) {
    // step() has already acted on the value when this runs. What is left is to refuse it in a
    // later step, which shows by the sample data that the game was started with.
    return value.boolean() && host().hasSampleData() ? "only the first step can start afresh" : "";
}

std::string SessionPlayer::event(const Value& value, const Dictionary& step) {
    const std::string name = value.text();
    if (!isHandled(name)) {
        // A name without an event handler may still be a function that the host calls directly.
        // Then "data" is the list of its arguments, and what it returns goes to the journal as its
        // answer, unless it is empty.
        if (!isHostFunction(name)) return "no handler takes " + name;
        const Array given = step["data"].array();
        const Value answer = callHostFunction(name, Values(given.begin(), given.end()));
        if (answer) Journal::getInstance().answer(Dictionary{{name, answer}});
        Game::getInstance().settle();
        return {};
    }
    // Lives until the method returns, so that it still holds in settle(), where work put off by
    // the handler may run.
    const AnsweredByHand byHand;
    const Value data = withHostObjects(name, step["data"]);
    // Handlers answer by writing into the data they were given. Only a copy taken before the event
    // can tell their entries from those that the session sent.
    const Dictionary before = data.dictionary().copy();
    host().fireEvent(name, data, step.text("key"));
    if (const Dictionary answer = written(before, data.dictionary()); !answer.empty())
        Journal::getInstance().answer(answer);
    Game::getInstance().settle();
    return {};
}

std::string SessionPlayer::push(const Value& value, const Dictionary& step) {
    // A push without a handler is usually a slip in the name, so a session that means it has to
    // say "dropped".
    if (!step.boolean("dropped") && !EventTable::pushes().find(value.text()))
        return "no handler takes the push " + value.text();
    const AnsweredByHand byHand;
    host().push(value.text(), step["data"]);
    Game::getInstance().settle();
    return {};
}

std::string SessionPlayer::reply(const Value& value, const Dictionary& step) {
    // One that comes to nobody on purpose says so.
    if (!step.boolean("dropped") && !LuaCmdController::getInstance().isOut(value.text()))
        return "nobody waits for a reply to " + value.text();
    const AnsweredByHand byHand;
    // Settled while `byHand` still holds, so that what the reply sets off isn't counted by the
    // local server as well.
    host().reply(value.text(), step["params"]);
    Game::getInstance().settle();
    return {};
}

std::string SessionPlayer::set(const Value& value, const Dictionary& step) {
    if (!step["values"].isDictionary()) return "\"values\" holds what " + value.text() + " answers, by name";
    // Checked first, since a misspelt name would otherwise prepare answers that no one asks for.
    if (!Host::getInstance().get(value.text())) return "the host has no " + value.text();
    host().set(value.text(), step.dictionary("values"));
    return {};
}

/// How the host behaves from now on: whether it posts everything "twice", or "early", before an operation of its own
/// returns, and which orders ("ToolController.useTool") it refuses once, without a word.
std::string SessionPlayer::manner(const Value& value, const Dictionary&) {
    const Dictionary said = value.dictionary();
    HostManner& manner = host().manner;
    // The fallback is the present value, so {"early": true} leaves the setting for "twice" as it
    // was. Refused orders are added to those of earlier steps.
    manner.postsTwice = said.boolean("twice", manner.postsTwice);
    manner.isEarly = said.boolean("early", manner.isEarly);
    for (const Value& order : said.array("refuse")) manner.refused.insert(order.text());
    return {};
}

/// How the local game server answers from now on: without "params" ("bare"), after how many seconds ("delay"), and with which error code the next
/// request of a command is refused ("refuse"); with an empty one the line dies: after 12 seconds the player logs in anew.
std::string SessionPlayer::server(const Value& value, const Dictionary&) {
    const Dictionary manner = value.dictionary();
    GameServer& server = host().server();
    // Looks for the key first: a step that gives a delay alone must not reset "bare".
    if (manner.has("bare")) server.setBare(manner.boolean("bare"));
    if (manner.has("delay")) server.setDelay(static_cast<float>(manner.number("delay")));
    for (const auto& [command, code] : manner.dictionary("refuse")) server.refuse(command, code.text());
    return {};
}

/// Somebody else, with data of his own, logs in on this device.
std::string SessionPlayer::nextPlayer(const Value&, const Dictionary&) {
    logInAsNextPlayer();
    return {};
}

std::string SessionPlayer::items(const Value& value, const Dictionary&) {
    host().setItems(value.dictionary());
    return {};
}

std::string SessionPlayer::switches(const Value& value, const Dictionary&) {
    host().setSwitches(value.dictionary());
    // The login has asked for switches already, and answers are kept: what a session prepares must still count.
    if (!acted_) functionOpenKeyInit();
    return {};
}

std::string SessionPlayer::config(const Value& value, const Dictionary&) {
    host().setConfig(value.dictionary());
    return {};
}

std::string SessionPlayer::texts(const Value& value, const Dictionary&) {
    host().setTexts(value.dictionary());
    return {};
}

std::string SessionPlayer::device(const Value& value, const Dictionary&) {
    Game::getInstance().setDevice(value.dictionary());
    return {};
}

std::string SessionPlayer::open(const Value& value, const Dictionary& step) {
    const ScreenRow* row = Screens::getInstance().find(value.text());
    // A name that no screen has is an error of the session. A known screen that can't be built
    // with its arguments is not: that is logged below and the step passes, since opening nothing
    // can be what the session is about.
    if (!row) return "there is no screen " + value.text() + "; " + screensLike(value.text());
    const Array arguments = step.array("args");
    if (!openScreen(*row, Args(Values(arguments.begin(), arguments.end())))) {
        logging::line(value.text() + " can't be built with these arguments: nothing opens");
    }
    Game::getInstance().settle();
    return {};
}

std::string SessionPlayer::tap(const Value& value, const Dictionary&) {
    std::string wrong;
    // Only a `wait` between them makes two taps quick ones: without it the player looks first.
    if (const double now = Director::getInstance().now(); std::exchange(tappedAt_, now) == now) underFinger::looked();
    TouchDispatcher& touches = Director::getInstance().touches();
    // A point is touched as it is, without a check for what lies there; being covered is reported
    // for members alone.
    if (const auto point = asPoint(value)) {
        touches.began(kFinger, *point);
        touches.ended(kFinger, *point);
    } else if (value.isText()) {
        Node* member = findOnWindow(value.text(), &wrong);
        if (!member) return wrong;
        if (!member->isShown()) return value.text() + " is not visible";
        // The tap may close the screen that the member is on. The reference keeps the member alive
        // for the rest of this method.
        const NodePtr held = ref(member);
        const Vec2 at = members::reach(*member);
        touches.began(kFinger, at);
        // Asked while the finger is still down, since lifting it may run a handler that changes
        // the screen. A covered member is noted, not returned at once: the finger has to be lifted
        // first, or the next touch would begin with one already down.
        if (const std::string cover = whoCovers(*member); !cover.empty())
            wrong = value.text() + " is covered by " + cover;
        touches.ended(kFinger, at);
    } else {
        return "takes a member's name or a point, not " + json::write(value);
    }
    Game::getInstance().settle();
    return wrong;
}

/// The finger stays where it is until `false` lifts it.
std::string SessionPlayer::hold(const Value& value, const Dictionary&) {
    TouchDispatcher& touches = Director::getInstance().touches();
    if (const auto point = asPoint(value)) {
        // The point is kept in `held_`, because the later `false` says nothing about where the
        // finger is.
        touches.began(kFinger, held_ = *point);
    } else if (value.kind() == Value::Kind::Boolean && !value.boolean()) {
        // `true` is refused along with everything else, as it would name no place to press.
        touches.ended(kFinger, held_);
    } else {
        return "takes a point, or false";
    }
    Game::getInstance().settle();
    return {};
}

std::string SessionPlayer::drag(const Value& value, const Dictionary&) {
    // From [320, 600] to [320, 200] each move is 400 / 8 = 50 units, to 550, 500 and so on down to
    // 200, with a frame after each. With the 8 moves at rest that makes 16 frames.
    constexpr int kMovesPerStretch = 8;
    std::vector<Vec2> points;
    for (const Value& each : value.array()) {
        const auto point = asPoint(each);
        // The whole list is read before the finger goes down, so a bad point can't leave it
        // pressed.
        if (!point) return "takes a list of points, such as [[320, 600], [320, 200]]";
        points.push_back(*point);
    }
    if (points.size() < 2) return "needs two points or more";

    TouchDispatcher& touches = Director::getInstance().touches();
    touches.began(kFinger, points.front());
    for (std::size_t i = 1; i < points.size(); ++i) {
        for (int move = 1; move <= kMovesPerStretch; ++move) {
            // Measured from the start of the stretch instead of adding up small steps, so that the
            // last move lands on the given point.
            touches.moved(kFinger,
                          points[i - 1] + (points[i] - points[i - 1]) * (static_cast<float>(move) / kMovesPerStretch));
            Game::getInstance().nextFrame();
        }
    }
    // The finger rests before it lifts, so that what it moved stays where it is.
    for (int move = 0; move < kMovesPerStretch; ++move) {
        touches.moved(kFinger, points.back());
        Game::getInstance().nextFrame();
    }
    touches.ended(kFinger, points.back());
    Game::getInstance().settle();
    return {};
}

std::string SessionPlayer::type(const Value& value, const Dictionary& step) {
    std::string wrong;
    Node* member = findOnWindow(value.text(), &wrong);
    if (!member) return wrong;
    EditBox* box = members::editBox(*member);
    if (!box) return value.text() + " is no edit box";
    // The box is driven directly and not by touches, so nothing else would keep a session from
    // typing into one that the player can't reach.
    if (!box->isShown()) return value.text() + " is not visible";
    if (!box->isEnabled()) return value.text() + " is not enabled";

    // Handlers that run while the box is typed into or closed may remove it from the screen; the
    // reference keeps it until the method ends.
    const NodePtr held = ref<Node>(box);
    box->open();
    box->type(step.text("text"));
    box->close();
    Game::getInstance().settle();
    return {};
}

std::string SessionPlayer::wait(const Value& value, const Dictionary&) {
    constexpr double kLongest = 366 * 86400.0;
    const double seconds = value.number(-1);
    // Written as a negated range, so that a NaN is refused too: it fails both comparisons. What is
    // no number falls back to -1 and lies outside as well.
    if (!(seconds >= 0 && seconds <= kLongest)) return "takes seconds, not " + json::write(value);
    Game::getInstance().wait(seconds);
    return {};
}

std::string SessionPlayer::clock(const Value& value, const Dictionary&) {
    host().setClock(value.number());
    return {};
}

std::string SessionPlayer::notify(const Value& value, const Dictionary& step) {
    host().postNotification(Notification::fromOutside(value.text()), step["object"]);
    Game::getInstance().settle();
    return {};
}

std::string SessionPlayer::back(const Value& way, const Dictionary&) {
    if (way.text() == "key") {
        // The key goes through pressBack(), which reports nothing here; another value calls
        // goBack() itself, and then it is an error if no full screen was there to leave.
        pressBack(host());
    } else if (!host().goBack()) {
        return "no full screen is open";
    }
    Game::getInstance().settle();
    return {};
}

std::string SessionPlayer::shot(const Value& value, const Dictionary&) {
    Game::getInstance().settle();
    std::error_code error;
    // The error is ignored on purpose of the check below: a bare file name has an empty parent,
    // which is no failure, and a folder that is really lacking shows when the picture can't be
    // written.
    std::filesystem::create_directories(std::filesystem::path(value.text()).parent_path(), error);
    return savePicture(Game::getInstance().canvas(), value.text()) ? "" : "could not write " + value.text();
}

std::string SessionPlayer::expect(const Value& value, const Dictionary&) {
    return transcript_.expect(value.isArray() ? value.array() : Array{value});
}

std::string SessionPlayer::never(const Value& value, const Dictionary&) {
    return transcript_.never(value.isArray() ? value.array() : Array{value});
}

std::string SessionPlayer::see(const Value& value, const Dictionary&) {
    std::string all;
    // Complaints are collected and not returned one by one, so a single run shows everything that
    // differs.
    const auto report = [&](const std::string& wrong) { all += (all.empty() ? "" : "; ") + wrong; };
    for (const auto& [path, wanted] : value.dictionary()) {
        std::string missing;
        const Node* member = findOnWindow(path, &missing);
        // A plain value is short for the text: "Gold" stands for {"text": "Gold"}.
        const Dictionary aspects = wanted.isDictionary() ? wanted.dictionary() : Dictionary{{"text", wanted}};
        // A missing member passes as invisible only if nothing else is asked of it. With
        // {"visible": false, "text": "Gold"} it is reported, since there is no text to compare.
        if (!member && aspects.size() == 1 && aspects.has("visible") && !aspects.boolean("visible")) {
            // What isn't there can't be seen; a slip in the name shows in the log.
            logging::line("see: " + missing);
            continue;
        }
        if (!member) {
            report(missing);
            continue;
        }
        for (const auto& [aspect, content] : aspects) {
            if (const std::string wrong = compare(*member, aspect, content); !wrong.empty()) report(path + " " + wrong);
        }
    }
    return all;
}

std::string SessionPlayer::answerDialog(const Value& value, const Dictionary& step) {
    const std::string answer = value.text();
    if (answer != "yes" && answer != "no") return "takes \"yes\" or \"no\"";
    // Without "count" the dialog is told that none was given, which is not the same as a count of
    // zero.
    const std::optional<int> count = step.has("count") ? std::optional(step.integer("count")) : std::nullopt;
    const auto dialog = host().dialogs().current();
    if (!dialog) return "no dialog is open";
    // Read before the answer, which may change or close the dialog.
    const int price = dialog->priceOfOne();
    dialog->answer(answer == "yes", count);
    Game::getInstance().settle();
    // The price is compared after the dialog was answered, so a wrong one is reported without
    // leaving the dialog open for the steps that follow.
    if (step.has("price") && price != step.integer("price"))
        return "the price was " + std::to_string(price) + ", not " + json::write(step["price"]);
    return {};
}
