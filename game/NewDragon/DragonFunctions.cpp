// What the host asks about dragons.
#include "CommonLib/HostFunctions.h"
#include "CommonLib/Tables.h"
#include "game/NewDragon/DragonManager.h"

namespace {

// Passes the effect number on to the manager and gives back its answer; the host reaches it
// through the table at the end.
double getDragonEffectById(int effect) { return dragons().getDragonBuffByEffNum(effect); }

/// A dragon, or the place of a kind that the player doesn't have, as the host's records are; nothing for another kind.
Value getDragonInfoByBaseId(const std::string& baseId) {
    const DragonInfo* dragon = dragons().getDragonInfoByBaseId(baseId);
    // A kind the manager doesn't know ends here with an empty Value, so the lines below may follow
    // the pointer.
    if (!dragon) return {};
    // A place without a dragon goes out with just these three keys, so a reader has to check
    // `obtain` before looking for the rest. Flags travel as 1 or 0.
    Dictionary record{{"baseId", dragon->baseId}, {"order", dragon->order}, {"obtain", dragon->obtain ? 1 : 0}};
    if (!dragon->obtain) return luaToDict(record);
    Dictionary ends;
    // Dictionary keys are text, so an entry of type 3 that ends at 500 becomes "3" with the value
    // 500.
    for (const auto& [type, end] : dragon->commInfo) ends.set(std::to_string(type), end);
    // The array behind the list lives as long as `more`, because the list is initialised right
    // here; assigned from a temporary later, it would dangle in the loop.
    const std::initializer_list<Dictionary::Entry> more = {{"itemId", dragon->itemId},
                                                           {"uuid", dragon->uuid},
                                                           {"dragonState", dragon->dragonState},
                                                           {"friendly", dragon->friendly},
                                                           {"leftClickBubbleTimes", dragon->leftClickBubbleTimes},
                                                           {"nextClickBubbleTime", dragon->nextClickBubbleTime},
                                                           {"incubateEndTime", dragon->incubateEndTime},
                                                           {"useFlag", dragon->useFlag ? 1 : 0},
                                                           {"exp", dragon->exp},
                                                           {"power", dragon->power},
                                                           {"inMarch", dragon->inMarch ? 1 : 0},
                                                           {"nickName", dragon->nickName},
                                                           {"skillInfo", dragon->skillInfo},
                                                           {"commInfo", ends},
                                                           {"exploreState", dragon->exploreState},
                                                           {"exploreType", dragon->exploreType},
                                                           {"exploreEndTime", dragon->exploreEndTime},
                                                           {"exploreReward", dragon->exploreReward},
                                                           {"level", dragon->level}};
    for (const auto& [key, value] : more) record.set(key, value);
    // A count of 0 leaves the key out altogether, so its absence means no clicks.
    if (dragon->clickTimes > 0) record.set("clickTimes", dragon->clickTimes);
    return luaToDict(record);
}

// The host names a dragon by its kind, the manager by uuid, so the record is looked up first. An
// unknown kind does nothing, and the host isn't told.
void speedUpDragonEgg(const std::string& dragonBaseId, const std::string& itemUuid, int count) {
    if (const DragonInfo* dragon = dragons().getDragonInfoByBaseId(dragonBaseId))
        dragons().speedUpDragonEgg(dragon->uuid, itemUuid, count);
}

// The strings are what the host calls, so they have to stay as they are even if a function is
// renamed.
const HostFunctionRows functions{
    {"getDragonEffectById", answers<&getDragonEffectById>},
    {"getDragonInfoByBaseId", answers<&getDragonInfoByBaseId>},
    {"speedUpDragonEgg", answers<&speedUpDragonEgg>},
};

}  // namespace
