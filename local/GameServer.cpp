/*
 * Finds an answer to each request and holds it in one queue until its delay is over. `send` picks
 * the source of the answer, marks the numbers in it that tell what the player has, and passes it
 * to `wait`; a timer then runs `deliverDue`, and `deliver` brings those numbers up to date before
 * it hands the reply over. Replies leave in the order they were sent, so one that never comes due
 * holds up all behind it until the line counts as dead. A login first settles what the host itself
 * has asked for and drops the rest.
 */
#include "local/GameServer.h"

#include <algorithm>
#include <limits>

#include "engine/Files.h"
#include "engine/Log.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

std::string fileOf(std::string_view command) {
    return files::dataPath() + "/replies/" + std::string(command) + ".json";
}

}  // namespace

void GameServer::load(double now, const Dictionary& younger) {
    startedAt_ = now;
    changes_ = younger.dictionary("replies");
    for (const auto& [name, part] : readFolder(files::dataPath() + "/login", now).records()) merge(beginning_, part);
    change(beginning_, younger.dictionary("login"));
}

// Until `load` has set the start, no command counts as canned, even if its file is there.
bool GameServer::isCanned(std::string_view command) const { return startedAt_ > 0 && files::exists(fileOf(command)); }

Dictionary GameServer::canned(std::string_view command) const {
    if (!isCanned(command)) return {};
    // Read from the file at each call, so what is changed here or by the receiver doesn't show in
    // the next reply.
    const Dictionary reply = readFile(fileOf(command), startedAt_);
    change(reply, changes_.dictionary(command));
    return reply;
}

Dictionary GameServer::login() {
    // Comes before the parts fill in the login, so that they report what these answers have
    // changed.
    answerHost();
    // After a night away, timers come later than the login.
    LocalHost::getInstance().player().beginDays();
    Dictionary login = beginning();
    // The parts run in the order they were added and write into the same dictionary, so a later
    // one can replace what an earlier one put there.
    for (const auto& fill : loginParts_) fill(login);
    return login;
}

/// A reply may tell what the player has after the request: by the time it arrives that can have changed again.
void GameServer::findTotals(const Dictionary& reply, const Dictionary& purse, std::vector<Total>& found) {
    const std::string item = reply.text("itemId");
    // With -1 for no item, a "count" of 0 isn't taken for a total.
    const double held = item.empty() ? -1 : LocalHost::getInstance().player().items(item);
    for (const auto& [key, value] : reply) {
        if (value.isDictionary()) findTotals(value.dictionary(), purse, found);
        for (const Value& entry : value.array()) {
            if (entry.isDictionary()) findTotals(entry.dictionary(), purse, found);
        }
        const std::string name = key == "remainGold" ? "gold" : key == "remainCrystal" ? "longJing" : key;
        if (!value.isNumber()) continue;
        // Only a number that equals what the player has right now counts as a total. If a reply
        // says 500 gold while he has 500, and another request spends 100 before it arrives,
        // `deliver` makes it 400. A number that differs is left as it is.
        if (purse.has(name) && value.number() == purse.number(name)) found.push_back({reply, key, name, false});
        else if (key == "count" && value.number() == held) found.push_back({reply, key, item, true});
    }
}

void GameServer::send(std::string_view command, const Dictionary& params, Answer answer, const Handler& work) {
    Value reply;
    if (all_) {
        // Comes before all other sources; a refusal that was set stays for a later request.
        reply = all_(command, params);
    } else if (const auto refusal = refusals_.find(command); refusal != refusals_.end()) {
        // Copied first, because erasing the entry destroys the string. The refusal holds for one
        // request.
        const std::string code = refusal->second;
        refusals_.erase(refusal);
        // Never comes due, so it blocks the queue until `deliverDue` gives the line up.
        if (code.empty()) return wait({.command = std::string(command)}, std::numeric_limits<double>::infinity());
        reply = Dictionary{{"errorCode", code}};
    } else if (work) {
        reply = work(params);
    } else if (const auto* handler = findIn(handlers_, command)) {
        reply = (*handler)(params);
    } else if (isCanned(command)) {
        reply = canned(command);
    } else if (answer) {
        // What the host itself asks is granted when no feature has more to say.
        reply = Dictionary();
    }
    if (!reply) {
        logging::warn("the local game server has no answer to " + std::string(command));
        // Without sample data whoever runs the host answers.
        if (!LocalHost::getInstance().hasSampleData()) return;
        reply = refusal("E000000");
    }
    std::vector<Total> totals;
    if (!all_) findTotals(reply.dictionary(), LocalHost::getInstance().player().totals(), totals);
    // Handlers read back from the reply what they asked for.
    if (reply.isDictionary() && !reply.dictionary().has("infoDic")) reply.dictionary().set("infoDic", params.copy());
    Reply answered{std::string(command), std::move(reply), std::move(answer), std::move(totals)};
    // Only the host's own requests can be answered at once; those of the feature layer go through
    // the queue.
    if (answered.answer && LocalHost::getInstance().manner.isEarly) deliver(answered);
    else wait(std::move(answered), delay_);
}

void GameServer::wait(Reply reply, double delay) {
    Timers& timers = LocalHost::getInstance().timers();
    reply.sent = timers.now();
    reply.due = reply.sent + delay;
    waiting_.push_back(std::move(reply));
    // No timer waits longer than `kLongestSilence`. For a reply with an endless delay sent at 100,
    // it fires at 112 and finds the dead line.
    timers.scheduleOnce([this] { deliverDue(); }, std::min(delay, kLongestSilence));
}

bool GameServer::isYetToTell(const std::string& work) const {
    // An empty `work` has to be ruled out, or each reply without a "queue" would match it.
    return !work.empty() && std::ranges::any_of(waiting_, [&](const Reply& reply) {
        return reply.params.dictionary().dictionary("queue").text("uuid") == work;
    });
}

void GameServer::answerHost() {
    const auto isHosts = [](const Reply& reply) { return static_cast<bool>(reply.answer); };
    // An answer may lead to the next request: what was bought is used.
    constexpr int kMostSteps = 100;
    // The search starts over at each step, because an answer can add requests. The limit ends a
    // chain in which each answer asks again.
    for (int step = 0; step < kMostSteps; ++step) {
        const auto next = std::ranges::find_if(waiting_, isHosts);
        if (next == waiting_.end()) break;
        // Taken out of the queue before it is delivered: the answer may call `send`, which adds to
        // `waiting_` and makes `next` invalid.
        const Reply reply = std::move(*next);
        waiting_.erase(next);
        deliver(reply);
    }
    waiting_.clear();
}

void GameServer::deliverDue() {
    const double now = LocalHost::getInstance().timers().now();
    // Looks at the front alone. If one reply is due at 103 and a later one, sent with a shorter
    // delay, at 101.3, both arrive at 103.
    while (!waiting_.empty() && waiting_.front().due <= now) {
        const Reply reply = std::move(waiting_.front());
        waiting_.pop_front();
        deliver(reply);
    }
    if (waiting_.empty() || now < waiting_.front().sent + kLongestSilence) return;
    // The line is dead: the host connects anew.
    delay_ = kDelay;
    // The delay is back to `kDelay` by now, since one longer than the longest silence would end
    // the next connection in the same way.
    answerHost();
    HostRef::named("GameController").call("ResetData");
}

void GameServer::deliver(const Reply& reply) const {
    Player& player = LocalHost::getInstance().player();
    const Dictionary purse = player.totals();
    // `total.in` is a handle on a dictionary inside the reply, so setting it changes what is
    // handed over below.
    for (Total total : reply.totals)
        total.in.set(total.key, total.isItem ? Value(static_cast<std::int64_t>(player.items(total.name)))
                                             : Value(purse[total.name]));
    if (reply.answer) {
        reply.answer(reply.params.dictionary());
    } else {
        LocalHost::getInstance().reply(reply.command, isBare_ ? Value() : reply.params);
    }
}
