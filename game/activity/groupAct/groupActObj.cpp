// An event that stands for several others: it never ends by itself.
#include "game/controller/ActivityEventObj.h"

namespace {

class groupActObj : public ActivityEventObjForLua {
public:
    std::optional<Stage> getCurActivityStageAndLeftTime() override { return Stage{ActivityStage_Running, -2}; }
};

const ActivityType<groupActObj> type(35);

}  // namespace
