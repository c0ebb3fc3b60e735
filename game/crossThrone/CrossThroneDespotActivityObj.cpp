// The throne war among the running events: it runs while the player's own battle can be entered.
#include "CommonLib/Config.h"
#include "game/controller/ActivityEventObj.h"
#include "game/crossThrone/CrossThroneManager.h"

namespace {

class CrossThroneDespotActivityObj : public ActivityEventObjForLua {
public:
    std::optional<Stage> getCurActivityStageAndLeftTime() override {
        if (!thrones().isDespotCanEnter(thrones().getDespotId())) return {};
        return Stage{ActivityStage_Running};
    }
    std::string getGameTickStr() override {
        const auto countdown = thrones().getDespotStateTime(thrones().getDespotId());
        return countdown ? countdown->text : std::string();
    }
    void requestActivityDetail() override {
        if (isFunOpenByKey("overlord")) CrossThroneManager::requestCrossThroneData();
    }
};

const ActivityType<CrossThroneDespotActivityObj> type(54);

}  // namespace
