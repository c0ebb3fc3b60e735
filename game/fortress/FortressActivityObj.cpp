// The expedition among the running events: its time and its stage are told by turns.
#include <cmath>

#include "CommonLib/Lang.h"
#include "game/controller/ActivityEventObj.h"
#include "game/fortress/FortressController.h"
#include "host/GameClock.h"

namespace {

class FortressActivityObj : public ActivityEventObjForLua {
public:
    std::string getGameTickStr() override {
        constexpr double kTurn = 5;
        constexpr int kStages = 9;
        const FortressStageData* stage = expedition().getCurStageData();
        // Each text stays for five seconds of a ten-second round: at time 1003 the remainder is 3
        // and the time shows, at 1007 it is 7 and the stage shows. An unknown stage leaves just
        // the time.
        if (!stage || std::fmod(getWorldTime(), 2 * kTurn) < kTurn) return getNormalGameTickStr();
        // Stages count from 0, so stage 8 reads as 9 of 9.
        return getLang("105835", stage->getCurStage() + 1, kStages) + " " + stage->getName();
    }
    void requestActivityDetail() override { FortressController::startGetPointData(); }

private:
    void parse(const Dictionary& params) override {
        ActivityEventObjForLua::parse(params);
        expedition().parseActivityPanelInfo(params);
    }
};

const ActivityType<FortressActivityObj> type(37);

}  // namespace
