// What the page of the season's best alliances and the page of one of them share.
#pragma once

#include "engine/Node.h"
#include "host/Value.h"

class Label;

/// Where an alliance is shown.
struct ChampionNodes {
    Label *alliance, *leader, *kingdom;
    Node *flag, *country;
};
/// Empty for an alliance that isn't there.
void showChampion(const Dictionary& alliance, const ChampionNodes& nodes);
/// The picture behind it, and the ribbons, from the downloaded art.
void showHallOfFameArt(Node& ground, std::initializer_list<Node*> ribbons);

/// The entry of the player among the members who fought; empty when he didn't.
Dictionary ownMember(const Dictionary& alliance);
/// The server has taken an announcement of the player's alliance, or his own: writes it into their records.
void keepAnnouncement(Dictionary alliance, const Value& reply, bool ofAlliance);
