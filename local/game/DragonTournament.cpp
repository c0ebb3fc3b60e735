/*
 * Connects the dragon world cup to the game server and keeps its state in step with the clock.
 * Most commands pass through one wrapper, which first lets a finished season give way to the next
 * and then calls the method that answers. What the player chose is cleared on two scales: begin()
 * resets a season, forgetRound() a single round. Jumping to a named moment sets the clock and goes
 * through the same reset.
 */
#include "local/game/DragonTournament.h"

#include <memory>

#include "local/GameServer.h"
#include "local/LocalPart.h"

namespace {

/// The final, counted from the knockout's first round.
constexpr int kLastRound = DragonSeason::kFinal - DragonSeason::kGroupRounds + 1;

}  // namespace

DragonTournament::DragonTournament(LocalHost& host)
    : LocalObject("DragonTournament"), host_(host), season_(host.worldTime()) {
    offer("moments", [] {
        Array names;
        for (const std::string& name : DragonSeason::moments()) names.add(name);
        return names;
    });
    offer("goTo", [this](const std::string& moment) { return goTo(moment); });
    offer("score", [this] { return field_.score(); });
}

// An unknown moment is dropped without a word here, while the offered "goTo" returns false for it.
void DragonTournament::tell(std::string_view path, const Value& value) {
    if (path != "moment") return LocalObject::tell(path, value);
    goTo(value.text());
}

void DragonTournament::open() {
    field_.open();
    // On each tick endBattle() runs before payRound().
    host_.timers().schedule([this] { endBattle(), payRound(); }, 1);
    using Answer = Value (DragonTournament::*)(const Dictionary&);
    constexpr std::pair<const char*, Answer> kAnswers[] = {
        {"worldcup.info", &DragonTournament::info},
        {"worldcup.apply", &DragonTournament::apply},
        {"worldcup.battleTimeInfo", &DragonTournament::rooms},
        {"worldcup.battleTimeConfirm", &DragonTournament::chooseTime},
        {"worldcup.memberlist", &DragonTournament::members},
        {"worldcup.memberconfirm", &DragonTournament::setRoster},
        {"worldcup.joinBattle", &DragonTournament::moveMember},
        {"worldcup.matchInfo", &DragonTournament::opponent},
        {"worldcup.kpMatchInfo", &DragonTournament::matchTimes},
        {"worldcup.championDetail", &DragonTournament::allianceRecord},
        {"worldcup.rank", &DragonTournament::rankings},
        {"worldcup.support", &DragonTournament::support},
        {"worldcup.share", &DragonTournament::share},
        {"worldcup.falloffame", &DragonTournament::hallOfFame},
        {"worldcup.announce", &DragonTournament::announce},
        {"worldcup.enter", &DragonTournament::enter},
        {"dragon.battle.leave", &DragonTournament::leave},
        {"worldcup.obList", &DragonTournament::battles},
        {"dragon.battle.top100", &DragonTournament::fieldBattles},
        {"obreport.list", &DragonTournament::reports},
        {"obreport.detail", &DragonTournament::report},
    };
    constexpr std::pair<const char*, const char*> kRewards[] = {{"worldcup.getSupportReward", "supportReward"},
                                                                {"worldcup.getShareReward", "shareReward"},
                                                                {"worldcup.finalReward", "finalReward"}};
    for (const auto& [command, list] : kRewards) {
        // The final's reward is sent under another key than the other two. All three lists are
        // read from the data when asked for, not when registered.
        const char* const key = command == std::string_view("worldcup.finalReward") ? "award" : "reward";
        host_.server().handle(command, [this, list = list, key](const Dictionary&) {
            return Dictionary{{key, data[list]}};
        });
    }
    host_.object("ActivityController")->order("enterDragonOb", [this](bool, const std::string& allianceId) {
        watchField(allianceId);
    });
    for (const auto& [command, answer] : kAnswers) {
        // The captures copy the member pointer, because the handler outlives this loop and its
        // table.
        host_.server().handle(command, [this, answer = answer](const Dictionary& params) {
            draw();
            // Both finalists must be read before advance(), which moves the season on; afterwards
            // they could no longer be told from it. draw() comes first, since winner() and
            // opponent() go by the strengths.
            const std::vector<Dictionary> last{alliance(season_.winner(0, kTeams)),
                                               alliance(season_.opponent(season_.winner(0, kTeams), kLastRound))};
            if (season_.advance(now())) {
                finalists_ = last;
                begin(false);
            }
            return (this->*answer)(params);
        });
    }
}

void DragonTournament::begin(bool hasApplied) {
    host_.object("ActivityController")->data.set("dragonWorldCupSeason", season_.number());
    applied_ = hasApplied && !ownId().empty();
    // No round has the index -1, so forgetRound() at the end is sure to see a change and clear the
    // choices. The roster and the last finalists outlive the season.
    round_ = -1;
    paid_.clear();
    votes_.clear();
    shared_ = false;
    forgetRound();
}

void DragonTournament::forgetRound() {
    // Stores the new index and compares it with the old one in a single step, so repeated calls
    // within a round keep what was chosen.
    if (const int index = round().index; std::exchange(round_, index) != index) {
        times_ = {WorldCupTimes::kNotChosen, WorldCupTimes::kNotChosen, WorldCupTimes::kNotChosen};
        hasRoom_ = false;
        season_.chooseRoom(0);
        supported_.clear();
    }
}

bool DragonTournament::goTo(const std::string& moment) {
    if (!season_.goTo(moment, now())) return false;
    begin(moment != "signup");
    // "group1_matched" starts with a room already chosen, "group1" leaves it open. This must
    // follow begin(), which clears the flag.
    hasRoom_ = moment.find('_') != std::string::npos;
    watchedUntil_ = 0;
    mayEnter_ = 0;
    return true;
}

static void addDragonTournament(LocalHost& host) {
    if (!host.hasSampleData()) return;
    const auto tournament = std::make_shared<DragonTournament>(host);
    // The handlers made in open() hold a bare pointer to the tournament, so the host gets its
    // share before they are registered.
    host.add(tournament);
    tournament->open();
}

static const LocalPart part(addDragonTournament);
