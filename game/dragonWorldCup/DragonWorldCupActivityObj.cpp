// The tournament among the running events.
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/controller/ActivityEventObj.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"

namespace {

// Supplies the tournament's line of text among the events and asks for its data while the
// "wag_switch" function is open. The text is worked out anew at each call from the shared
// WorldCupInfo and the current time, so nothing is stored here.
class DragonWorldCupActivityObj : public ActivityEventObjForLua {
public:
    void requestActivityDetail() override {
        if (isFunOpenByKey("wag_switch")) worldCup().requestActivityData();
    }

    /// The next thing that happens to the player's alliance.
    std::string getGameTickStr() override {
        const WorldCupInfo& info = worldCup().getWorldCupData();
        if (!info.isKnown) return "";
        if (info.seasonOver) return getLang("140225");
        struct Event {
            double time;
            const char* text;
            bool forPlayers;
        };
        // The order matters, because the loop takes the first moment that is still ahead. With
        // applications from 900 to 1600 and now at 1000, the first entry is past and the second
        // gives "140163" with 600 seconds left. An alliance that has not applied passes over the
        // last three and ends with an empty text.
        const Event events[] = {{info.applyStartTime, "140162", false},
                                {info.applyEndTime, "140163", false},
                                {info.matchStartTime, "140275", true},
                                {info.battleBeginTime, "140276", true},
                                {info.battleEndTime, "140093", true}};
        const double now = getTimeStamp();
        for (const Event& event : events) {
            if (now < event.time && (!event.forPlayers || info.applyState == true))
                return getLang(event.text, format_time(event.time - now));
        }
        return "";
    }
};

const ActivityType<DragonWorldCupActivityObj> type(39);

}  // namespace
