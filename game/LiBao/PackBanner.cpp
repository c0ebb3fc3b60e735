/*
 * Builds the banner only when the place has packs, then hands it to the holder, centered on its
 * bottom edge; a failed build also gives false.
 */
#include "game/LiBao/PackBanner.h"

#include "CommonLib/Screens.h"
#include "game/controller/LiBaoController.h"

bool addPackBanner(Node& holder, const std::string& showType) {
    if (packs().getExchangeListByShowType(showType).empty()) return false;
    const NodePtr packs = Screens::getInstance().create("LuaGoldExchangeAdView", {showType, true});
    if (!packs) return false;
    packs->setPosition(holder.getContentSize().width / 2, 0);
    holder.addChild(packs);
    return true;
}
