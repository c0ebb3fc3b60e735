/*
 * Opens one full view that holds an event's ranking and its rewards, with the name of each command
 * built from the same `event` prefix.
 */
#include "game/utility/EventRanking.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"

void openEventRanking(const std::string& title, const std::string& event, double endTime) {
    // For `event` "gold" the commands are gold.ranking, gold.hideking and, for the rewards,
    // gold.global.reward, so `event` comes without a dot at its end.
    const Dictionary ranking{{"viewType", 1},
                             {"viewInfoMsg", event + ".ranking"},
                             {"viewHideMsg", event + ".hideking"},
                             {"btnName", getLang("140477")},
                             {"endTime", endTime}};
    openFull("ActivityRankListView", {Dictionary{{"titleName", getLang(title)},
                                                 {"view1", ranking},
                                                 {"view2", Dictionary{{"viewType", 2},
                                                                      {"viewInfoMsg", event + ".global.reward"},
                                                                      {"btnName", getLang("140041")}}}}});
}
