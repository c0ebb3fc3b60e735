/*
 * Picks the skeleton and atlas for a table row: the named files as they are, or, for a row marked
 * as dynamic, their downloaded copies.
 */
#include "game/empireHero/battle/UtilHeroTable.h"

#include "engine/Files.h"
#include "host/CommonConfig.h"
#include "host/DynamicResourceController2.h"

FighterModel UtilHeroTable::getJsonAndAtlas(const ItemId& rowId) {
    const auto field = [&](const char* name) { return fieldOf(rowId, name); };
    const FighterModel named{field("json") + ".json", field("atlas") + ".atlas"};
    if (field("dynamic_res") != "1") return named;
    const std::string folder = files::writablePath() + "/dresource/";
    const FighterModel downloaded{folder + named.json, folder + named.atlas};
    // Both files must be there, as a skeleton is of no use without its atlas; otherwise both come
    // from the stand-by model.
    if (DynamicResourceController2::checkDynamicResource("empire_hero") && files::exists(downloaded.json) &&
        files::exists(downloaded.atlas)) {
        return downloaded;
    }
    return {"Spine/Rpg/Lena.json", "rpg_animation/new_hero.atlas"};
}
