// The throne war among the running events: it runs while a battle server can be entered.
#include "game/controller/ActivityEventObj.h"
#include "game/crossThrone/CrossThroneManager.h"

namespace {

class CrossThroneDespotActivityObj : public ActivityEventObjForLua {
public:
    std::optional<Stage> getCurActivityStageAndLeftTime() override {
        if (CrossThroneManager::getInstance().enableDespot.empty()) return {};
        return Stage{ActivityStage_Running};
    }
};

const ActivityType<CrossThroneDespotActivityObj> type(54);

}  // namespace
