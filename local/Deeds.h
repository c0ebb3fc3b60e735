// What the player did, told by whoever lets him do it: quests, daily tasks and events listen and count.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <utility>

#include "host/Value.h"

/// What can be counted. A feature adds what its players do.
enum class Did {
    SpentGold,
    SpentEnergy,
    BoughtItem,      ///< id: the item
    UsedItem,        ///< id: the item
    BoughtPack,      ///< id: the gift pack
    RaisedBuilding,  ///< id: the building's type; level: the one that it has now
    GainedStar,      ///< the same, with its stars
    Trained,         ///< id: the kind of soldier
    Cured,           ///< id: the kind of soldier
    Researched,      ///< id: the research
    MadeItem,        ///< id: the item
    Prayed,
    Gathered,       ///< id: the resource
    Hunted,         ///< level: that of the barbarians
    UsedSkill,      ///< id: the lord's skill
    CameHome,       ///< to the city, on a new day
    FinishedQuest,  ///< id: the quest
    WonArena,
    HelpedAlly,
    GaveForResearch,  ///< to his alliance
    FoughtBoss,       ///< the alliance's
    Raided,           ///< another lord
};

struct Deed {
    Did did;
    std::string id = {};
    double count = 1;
    int level = 0;
    /// Of a purchase: the pack's record, also when the store doesn't list it.
    Dictionary pack = {};
};

class Deeds {
public:
    using Listener = std::function<void(const Deed&)>;

    /// For as long as the local host runs.
    void listen(Listener listener) { listeners_.push_back(std::move(listener)); }
    /// To deeds of one kind.
    void listen(Did did, Listener listener) {
        listen([did, listener = std::move(listener)](const Deed& deed) {
            if (deed.did == did) listener(deed);
        });
    }
    void tell(const Deed& deed);
    /// How often since the start, with any id when none is given.
    double total(Did did, const std::string& id = {}) const;

private:
    std::deque<Listener> listeners_;
    std::map<std::pair<Did, std::string>, double> totals_;
};
