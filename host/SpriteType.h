// Where a sprite frame is looked for.
#pragma once

enum CCLoadSpriteType : int {
    CCLoadSpriteType_DEFAULT = 0,
    CCLoadSpriteType_RESOURCE = 1,
    CCLoadSpriteType_GOODS = 2,
    CCLoadSpriteType_EQUIP = 3,
    CCLoadSpriteType_SCIENCE = 4,
    CCLoadSpriteType_QUEST = 5,
    CCLoadSpriteType_HEAD_ICON = 6,
    CCLoadSpriteType_COUNTRY_ICON = 7,
};
