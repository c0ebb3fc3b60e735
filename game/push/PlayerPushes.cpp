// Server pushes that act by themselves: gold, a shortened forge, and finds of the collection events.
#include "CommonLib/Events.h"
#include "CommonLib/Lang.h"
#include "game/controller/QueueController.h"
#include "game/utility/TakeIn.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/GCMRewardController.h"
#include "host/GameClock.h"
#include "host/ResourceType.h"
#include "host/RewardController.h"

namespace {

/// A hero's skill has shortened a forging.
void cutEquipTime(const Dictionary& data) {
    const QueueInfo queue = QueueController::getQueueInfoByUuid(data.text("queueId"));
    if (!queue) return;
    const double time = secondsOf(data["updateTime"]);
    queue.setFinishTime(time == 0 ? 0 : changeTime(time));
}

void showTreasure(const Dictionary& data) {
    const std::string shown = fieldOf("58002", "item_show");
    const std::string icon = shown.empty() ? std::string() : fieldOf(shown, "icon") + ".png";
    CCCommonUtilsForLua::flyHint(icon, "", getLang("9701383", data.text("count")));
}

/// A reward as a line: its name and how many.
std::string rewardLine(const Dictionary& reward) {
    if (reward.integer("type") != R_GOODS) {
        return RewardController::getNameByType(reward.integer("type"), 1) + " * " + reward.text("value");
    }
    const Dictionary item = reward.dictionary("value");
    const std::string id = item.text("itemId");
    const std::string name = getLang(fieldOf(id, "name"));
    // A name with a gap in it tells the amount itself.
    if (name.find("{0}") != name.npos) return getLang(fieldOf(id, "name"), fieldOf(id, "para"));
    return name + " * " + item.text("rewardAdd");
}

void showPuzzlePieces(const Dictionary& data) {
    if (!data.has("award")) return;
    const Array awards = data.array("award");
    std::string list;
    for (const Dictionary& award : awards.records()) list += "\n" + rewardLine(award);
    CCLoadSprite::loadDynamicResourceByName("activity_ad");
    CCCommonUtilsForLua::flyHint("activity_58003_list_cell_head_new.png", "", getLang("9701421", list + "\n"));
    GCMRewardController::retReward2(awards, false);
}

const PushRows pushes{
    {"push.user.gold", withData<[](const Dictionary& data) { takeGold(data); }>},
    // The march's own reply tells the result.
    {"push.world.march.win", ignoringData<[] {}>},
    {"push.gemeral.useskill.equip", withData<cutEquipTime>},
    {"push.collectactivity.new", withData<showTreasure>},
    {"push.jigsawpuzzle.new", withData<showPuzzlePieces>},
};

}  // namespace
