// The flag of an alliance.
#pragma once

#include "host/AllianceManager.h"
#include "host/CommonNodes.h"

/// Puts it into the middle of `place`, in place of an earlier one.
inline void showFlag(Node& place, const AllianceInfo& alliance, float size) {
    place.removeAllChildren();
    const NodePtr flag = AllianceFlagPar::create(alliance.getAllianceIcon());
    if (!flag) return;
    CCCommonUtilsForLua::setSpriteMaxSize(flag.get(), size, true);
    place.addChild(flag);
}
