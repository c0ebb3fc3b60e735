// What the pages of the knockout and of the final do with a battle: count down to it, support a side, watch it.
#pragma once

#include <cstdint>
#include <string>

#include "engine/Geometry.h"
#include "game/dragonWorldCup/WorldCupRecords.h"

class Label;
class LuaCommandBase;
class Node;

struct WorldCupBattle {
    enum class Phase : std::uint8_t { NotSet, Coming, Running, Over };
    Phase phase() const;
    /// How long until it begins, that it runs, or that it is over; nothing as long as no time is set.
    std::string timeText() const;
    /// The player may watch it now, or come back for it.
    bool isToWatch() const;

    /// Whose battle it is.
    std::string allianceId;
    double start = 0;
    double end = 0;
    bool ticketPayed = false;
};
WorldCupBattle battleOf(const WorldCupTeam& team);

/// Where the button outlives the battle, the server says that it is over.
enum class EndedBattle : std::uint8_t { IsTold, IsAskedFor };
/// Asks for the ticket unless it is paid. The question is the page's, and keeps its battle whatever is shown by then.
void watchBattle(const Node* page, const WorldCupBattle& battle, EndedBattle ended = EndedBattle::IsTold);

/// Opens the support of the battle's alliance, or says why not: the player supports it already, or nobody any more.
void supportTeam(const WorldCupBattle& battle, bool isOpen, bool isSupported);
void showSupport(Label& label, const WorldCupTeam& team);
/// The same after one more supporter: "+1" rises from the count.
void countSupport(Label& label, const WorldCupTeam& team, Color3 color);

/// "Emberguard(EMB)"
std::string fullName(const WorldCupAlliance& alliance);
/// "A" for group 1; empty for none.
std::string groupLetter(int groupIndex);

/// Where an alliance is shown with its name, its kingdom and both flags.
struct AlliancePlace {
    Label* name;
    Label* kingdom;
    Node* flag;
    Node* country;
};
void showAlliance(const AlliancePlace& place, const WorldCupAlliance& alliance, float flagScale = 1);

/// For `onEnter`: says so when the player has shared the tournament.
void thankForShares(Node* page);
