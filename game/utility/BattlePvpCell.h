// A battle of two alliances in a list: who meets whom, how soon, and a button to watch it.
#pragma once

#include <array>
#include <string>

#include "DragonBattlePVPCell_ui.h"
#include "engine/ScrollView.h"
#include "host/Value.h"

struct BattleSide {
    std::string allianceId, name, abbr, kingdom;
    /// The flag's frame without ".png"; empty for the usual one.
    std::string icon;
    std::string rank, rate, score;

    /// Empty where a battle has no such side.
    bool isThere = false;
};

struct WatchedBattle {
    /// The first one's alliance is watched.
    std::array<BattleSide, 2> sides;
    /// In seconds; -1 when the server doesn't tell.
    double begins = -1;
    double ends = -1;
    /// The player watches it again for nothing.
    bool isPaid = false;

    bool hasTimes() const { return begins >= 0 && ends >= 0; }
};

/// How the battles of one list are watched.
struct BattleWatching {
    /// Whether players may do so at all.
    bool (*isOn)();
    /// What is said of a battle that is over.
    std::string_view over;
    int ticket;
    /// Said to a player who has no ticket; empty when the server decides that.
    std::string_view noTicket;
    /// A kingdom's name is cut when it has more bytes.
    std::size_t kingdomLength;
    void (*enter)(const std::string& allianceId);
};

struct BattleRow {
    WatchedBattle battle;
    const BattleWatching* watching = nullptr;
    /// Questions about the battle end with this screen.
    const Node* screen = nullptr;
};

class BattlePvpCell : public TableViewCell {
public:
    void refreshCell(const BattleRow& row);
    void onEnter() override;
    void onLiveClickRed() const;

    std::shared_ptr<DragonBattlePVPCell_ui> ui;

private:
    void showLive();

    BattleRow row_;
};
