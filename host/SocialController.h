// The treasure mine that the player's friends at the social network help him to dig.
#pragma once

#include <algorithm>

#include "host/HostObject.h"

class SocialController {
public:
    /// Helps since the last dig, and how many it takes.
    static int miner() { return host().get<int>("miner"); }
    static void setMiner(int helps) { host().set("miner", helps); }
    static int xml_miner() { return std::max(host().get<int>("xml_miner"), 1); }
    /// The mine's experience, what fills its bar, and a level: the one that is shown has a limit of its own.
    static int exp() { return host().get<int>("exp"); }
    static int xml_exp() { return std::max(host().get<int>("xml_exp"), 1); }
    static int xml_lv() { return host().get<int>("xml_lv"); }
    /// Locked until then, in seconds; after each dig for a while.
    static double mineTime() { return host().get<double>("mineTime"); }
    /// The row of the configuration that lists under "k1" what the box can hold; 0 for none.
    static int itemId() { return host().get<int>("itemId"); }
    /// The player has called for help.
    static void setCall() { host().set("call", 1); }

    /// Which friends ask for help, "fId" by "fId"; the host keeps it.
    static Array helpList() { return helps().array(); }
    /// It waits to be filled; false for a host that keeps none.
    static bool isHelpListEmpty() { return helps().isArray() && helpList().empty(); }

    /// Takes a dig's answer in: the whole of it, and the mine's state in it.
    static void parseCollect(const Dictionary& reply) { host().call("parseCollect", reply); }
    static void parse(const Dictionary& mine) { host().call("parse", mine); }

private:
    static HostRef host() { return HostRef::named("SocialController"); }
    static Value helps() { return HostRef::named("ActivityController").get("baozangHelpArr"); }
};
