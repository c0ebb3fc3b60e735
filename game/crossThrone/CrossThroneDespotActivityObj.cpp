// The throne war among the running events: it runs while the player's own battle can be entered.
#include "CommonLib/Config.h"
#include "game/controller/ActivityEventObj.h"
#include "game/crossThrone/CrossThroneManager.h"

namespace {

class CrossThroneDespotActivityObj : public ActivityEventObjForLua {
public:
    std::optional<Stage> getCurActivityStageAndLeftTime() override {
        const CrossThroneManager& wars = CrossThroneManager::getInstance();
        if (!wars.isDespotCanEnter(wars.getDespotId())) return {};
        return Stage{ActivityStage_Running};
    }
    std::string getGameTickStr() override {
        const CrossThroneManager& wars = CrossThroneManager::getInstance();
        const auto countdown = wars.getDespotStateTime(wars.getDespotId());
        return countdown ? countdown->text : std::string();
    }
    void requestActivityDetail() override {
        if (isFunOpenByKey("overlord")) CrossThroneManager::requestCrossThroneData();
    }
};

const ActivityType<CrossThroneDespotActivityObj> type(54);

}  // namespace
