// The event that gives coins back for gold: a purchase that counts for it leads here.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/controller/ActivityController.h"
#include "game/utility/RecordList.h"
#include "host/CommonItems.h"

namespace {

class Activity_GoldCoinCarnival : public RecordDialog {
public:
    static NodePtr create(const std::string& id, bool isAfterPurchase) {
        return build<Activity_GoldCoinCarnival>(
            CCCommonUtilsForLua::getNameById(id),
            [id, isAfterPurchase] {
                const ActivityObj event = ActivityController::getActObj(id);
                const double left = event ? std::max(0.0, event.endTime() - getWorldTime()) : 0;
                return Rows{{getLang(isAfterPurchase ? "gold_coin_bought" : "gold_coin_tip"),
                             getLang("event_time_left", format_time(left))}};
            },
            {});
    }
};

const ScreenRow screens[] = {
    {"Activity_GoldCoinCarnival",
     [](const Args& args) { return Activity_GoldCoinCarnival::create(args.text(0), args.integer(1) == 1); },
     {"57161", 1}},
};
const ScreenRows screenRows(screens);

}  // namespace
