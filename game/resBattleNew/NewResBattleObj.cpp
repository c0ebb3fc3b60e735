// The resource battle among the running events.
#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/controller/ActivityEventObj.h"
#include "host/GameClock.h"

namespace {

class NewResBattleObj : public ActivityEventObjForLua {
public:
    std::optional<Stage> getCurActivityStageAndLeftTime() override {
        return Stage{state() == kCollection ? ActivityStage_Running : ActivityStage_Preparing, left()};
    }
    std::string getGameTickStr() override {
        // Until the event, the collection and its end.
        constexpr const char* kTexts[] = {"149644", "149645", "149646"};
        return state() < 0 || state() > kCollection ? std::string() : getLang(kTexts[state()], format_time(left()));
    }

private:
    static constexpr int kCollection = 2;

    bool isRelatedSwitchOpen() override { return isFunOpenByKey("new_spr_open"); }
    int state() { return getProperty("state").integer(); }
    double left() const { return std::max(0.0, endTime() - GlobalData::getWorldTime()); }
};

const ActivityType<NewResBattleObj> type(38);

}  // namespace
