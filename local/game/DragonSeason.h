// The season of the dragon world cup: one clock for all its stages, and who meets whom. A day of the tournament passes in
// minutes here, so that somebody who plays sees all of it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/dragonWorldCup/WorldCupRecords.h"

class DragonSeason {
public:
    /// Three rounds of the groups, three of the knockout, one more among the four winners, and the final.
    static constexpr int kGroupRounds = 3, kKnockoutRounds = 3, kExtraRound = 6, kFinal = 7, kRounds = 8;
    static constexpr int kGroups = 4, kGroupTeams = 8;

    struct Round {
        int index = 0;
        WorldCupStage stage = DRAGON_WORLDCUP_GROUP_STAGE;
        /// Of its stage, from 1.
        int number = 1;
        double begins = 0;
        /// Times are chosen until then.
        double matched = 0;
        double battleBegins = 0;
        double battleEnds = 0;
        double ends = 0;
    };

    explicit DragonSeason(double now) : begins_(now) {}

    /// Moves on to the next season when this one is over: true then.
    bool advance(double now);
    int number() const { return number_; }

    WorldCupStage stage(double now) const;
    WorldCupSubStage subStage(double now) const;
    double signUpBegins() const { return begins_; }
    double signUpEnds() const;
    /// The season after this one.
    double nextBegins() const;
    /// The one that is played, the first one before it, the final after it.
    Round round(double now) const;
    /// When an alliance that chose this time fights in a round of the groups.
    static constexpr int kRooms = 6;
    double roomBegins(const Round& round, int room) const;
    /// The player's alliance has chosen.
    void chooseRoom(int room) { room_ = room; }

    /// "signup", "group1" to "group3", "knockout1" to "knockout3", "extra", "final", "rewards" and "closed"; those of
    /// rounds also with "_matched", "_battle" and "_rest".
    static std::vector<std::string> moments();
    /// Sets the clock there; false for an unknown name.
    bool goTo(std::string_view moment, double now);

    // The knockout. Teams stand in the order of the bracket, by their strengths.
    void draw(std::vector<int> strengths) { strengths_ = std::move(strengths); }
    /// Who comes out of `size` neighbours.
    int winner(int from, int size) const;
    /// In a round of the knockout, the extra one and the final included, counted from 1; -1 for a team that is out by then.
    int opponent(int team, int knockoutRound) const;
    /// 1 won, -1 lost, 0 not yet played, or not at all.
    int result(int team, int knockoutRound, double now) const;

private:
    double roundBegins(int index) const;
    int roundIndex(double now) const;

    double begins_;
    int number_ = 3;
    int room_ = 0;
    std::vector<int> strengths_;
};
