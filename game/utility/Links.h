// Where the links lead that the server's texts hold: in the news, and in the terms that a player is asked to agree to.
#pragma once

#include <string>

/// What a link's first field says, numbered as the server does.
enum HyperType : int {
    HyperTypeActivity = 1,  ///< the id of an event
    HyperTypeBuilding,      ///< a building, or above 1000 its type
    HyperTypeWorldCoord,    ///< a point of the world map: "120,80"
    HyperTypeBag,
    HyperTypeLiBao,
    HyperTypeYueKa,
    HyperTypeWeb,  ///< an address
};

/// A link is a type and what it needs, "3;120,80;hyperJump", or a web address alone. Any other leads nowhere.
void followLink(const std::string& link);
