// The tournament among the running events.
#include "CommonLib/Config.h"
#include "game/controller/ActivityEventObj.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"

namespace {

class DragonWorldCupActivityObj : public ActivityEventObjForLua {
public:
    void requestActivityDetail() override {
        if (isFunOpenByKey("wag_switch")) DragonWorldCupManager::getInstance().requestActivityData(false);
    }
};

const ActivityType<DragonWorldCupActivityObj> type(39);

}  // namespace
