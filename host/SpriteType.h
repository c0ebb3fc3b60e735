// Where a sprite frame is looked for, by the numbers of the host.
#pragma once

enum CCLoadSpriteType : int {
    CCLoadSpriteType_DEFAULT = 0,
    CCLoadSpriteType_RESOURCE = 1,
    CCLoadSpriteType_GOODS = 2,
    CCLoadSpriteType_SCIENCE = 3,
    CCLoadSpriteType_EQUIP = 4,
    CCLoadSpriteType_QUEST = 5,
    CCLoadSpriteType_COUNTRY_ICON = 7,
    CCLoadSpriteType_HEAD_ICON = 9,
};
