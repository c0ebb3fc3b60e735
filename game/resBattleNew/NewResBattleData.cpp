/*
 * Creates the shared instance at the first call, and keeps it.
 */
#include "game/resBattleNew/NewResBattleData.h"

NewResBattleData& NewResBattleData::getInstance() {
    static NewResBattleData data;
    return data;
}
