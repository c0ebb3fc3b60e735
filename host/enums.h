// For branches that were begun before this header was split: include the theme that you need instead.
#pragma once

#include "host/EnumNumber.h"
#include "host/ActivityStage.h"
#include "host/AvatarType.h"
#include "host/BuildingType.h"
#include "host/PromotionType.h"
#include "host/QueueType.h"
#include "host/ResourceType.h"
#include "host/SceneId.h"
#include "host/ServerType.h"
#include "host/SpriteType.h"
