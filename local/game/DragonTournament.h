// The dragon world cup as the game server knows it: what the player's alliance has done in this season, and all answers
// that its screens ask for. `{"set": "DragonTournament", "values": {"moment": "knockout1"}}` sets the clock, as the index
// does; what stands under "info" is added to the record of where the tournament stands.
#pragma once

#include <array>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Player.h"
#include "local/game/DragonField.h"
#include "local/game/DragonSeason.h"

class DragonTournament : public LocalObject {
public:
    explicit DragonTournament(LocalHost& host);
    void tell(std::string_view path, const Value& value) override;
    void open();

private:
    static constexpr int kTeams = DragonSeason::kGroups * DragonSeason::kGroupTeams;
    /// Where the player's alliance stands in the bracket: the third of group B.
    static constexpr int kOwnTeam = 10;

    static std::string flag(bool is) { return is ? "1" : "0"; }
    double now() const { return host_.worldTime(); }
    DragonSeason::Round round() const { return season_.round(now()); }
    Dictionary player() const { return host_.player().record(); }
    std::string ownId() const { return player().text("allianceId"); }
    int rank() const { return ownId().empty() ? 0 : player().dictionary("allianceInfo").integer("rank"); }

    /// Everybody starts anew. A season that is entered later knows the alliance already.
    void begin(bool hasApplied);
    void forgetRound();
    bool goTo(const std::string& moment);

    // Alliances.

    /// The player's among the others, at its place in the bracket when it has signed up.
    Dictionary alliance(int team) const;
    Dictionary ownAlliance() const;
    int teamOf(const std::string& allianceId) const;
    void draw();

    /// Of the knockout, counted on through the extra round and the final.
    int knockoutRound() const { return std::max(1, round().index - DragonSeason::kGroupRounds + 1); }

    std::string battleKey(int team, int other) const;
    Dictionary teamRecord(int team) const;
    Array groups() const;
    Dictionary final() const;

    /// The player's alliance still has somebody to fight in this round; -1 when it hasn't.
    int ownOpponent() const { return applied_ ? opponentOf(kOwnTeam) : -1; }

    /// Whom a team meets in this round: in the groups another neighbour each time. -1 when it is out.
    int opponentOf(int team) const;

    /// When two of them fight. The player's alliance has chosen its time.
    double battleBegins(int team, int other) const;

    /// What every list shows of an alliance: its place in its zone, its victories and its points.
    Dictionary withFigures(Dictionary record) const;

    // Answers.

    Value info(const Dictionary&);
    bool hasChosen() const;
    Value apply(const Dictionary&);
    Value rooms(const Dictionary&);
    Value chooseTime(const Dictionary& params);
    int fightOf(const std::string& uid) const;

    /// The player first.
    Array memberList() const;
    Value members(const Dictionary&);
    Value setRoster(const Dictionary& params);
    Value moveMember(const Dictionary& params);
    Value opponent(const Dictionary&);
    Value matchTimes(const Dictionary&);
    Value allianceRecord(const Dictionary& params);
    Value rankings(const Dictionary&);
    Value support(const Dictionary& params);
    Value share(const Dictionary&);

    /// Both finalists of the season that was finished last, the winner first; before that, those of the year before.
    std::vector<Dictionary> finalists() const;
    Value hallOfFame(const Dictionary&);
    Value announce(const Dictionary& params);

    // Battles.

    std::vector<std::pair<int, int>> pairs() const;
    Value battles(const Dictionary& params);
    Value fieldBattles(const Dictionary&);

    // The field has battles of its own, one after the other, whatever the cup does.
    static constexpr double kFieldBattle = 900;
    double fieldBegins(int team) const;
    std::string fieldKey(int team) const;

    /// Members fight for nothing; watching takes a ticket for each battle.
    Value enter(const Dictionary& params);

    /// The host's own way to a battle of the field's list.
    void watchField(const std::string& allianceId);

    /// Two of its fighters; the player's own city stands among them anyway.
    DragonField::Side sideOf(int team) const;

    /// Who fights, for whoever came to see it.
    void beginWatching(int team, int other, double until);

    /// The restart takes every hint away.
    void tellThere(const char* text, const Values& names) const;
    Value reports(const Dictionary&);

    /// As the mailbox keeps it.
    Value report(const Dictionary& params);
    Value leave(const Dictionary&);
    Dictionary addressOf(const std::string& zone) const;

    /// Whoever only watched, too, and is led home.
    void bringWatcherHome();

    /// Whoever fought to the end hears how it went.
    void endBattle();

    /// What the cup's page shows for a round of the knockout and for the final, once its battles are over.
    void payRound();
    /// By the alliance's place in its zone, and whether it won most of its battles there.
    void payGroups(const DragonSeason::Round& last);

    LocalHost& host_;
    DragonSeason season_;
    DragonField field_{host_};
    /// When the clock was last looked at.
    double watched_ = 0;

    bool applied_ = false;
    /// Of the round whose index this is.
    int round_ = -1;
    bool hasRoom_ = false;
    int room_ = 0;
    std::array<int, 3> times_{WorldCupTimes::kNotChosen, WorldCupTimes::kNotChosen, WorldCupTimes::kNotChosen};
    std::string supported_;

    std::map<std::string, int> roster_;
    std::map<std::string, int> votes_;
    /// Battles that the player may watch.
    std::set<std::string> paid_;
    std::vector<Dictionary> finalists_;
    bool shared_ = false;
    /// The player is on the battlefield for his alliance.
    bool isFighting_ = false;
    /// When the battle ends that he watches; 0 while he watches none.
    double watchedUntil_ = 0;
    std::string watchedWinner_;
    double mayEnter_ = 0;
};
