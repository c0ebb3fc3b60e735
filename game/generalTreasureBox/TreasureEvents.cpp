// Host events and login steps of wheels, treasure boxes and golden eggs.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/controller/EggController.h"
#include "host/ToolController.h"

namespace {

/// The host learns whether the wheel came up.
void openGoldBox(const Value& data, std::string_view) {
    const bool isOpen = openFull("GoldBoxView", {"57153"}) != nullptr;
    if (data.isDictionary()) data.dictionary().set("result", isOpen);
}

/// A player who holds no box is told where to get one.
void openBoxOfLuckyDay(const Dictionary& data) {
    const ToolInfo box = ToolController::getToolInfoForLua(data["itemId"]);
    if (!box) return;
    if (box.getCNT() > 0) {
        openSelf("GeneralTreasureBoxView", {data});
    } else {
        openDialog("ItemGetMethodView", {data["itemId"]});
    }
}

const EventRows events{
    {"open_ActivityGoldBox", openGoldBox},
    {"open_GoldBoxEndRank", opensFull<"GoldBoxEndRankView">},
    {"open_GeneralTreasureBoxView", opensSelfWithData<"GeneralTreasureBoxView">},
    {"open_GeneralTreasureBoxView_from_luckyday", withData<openBoxOfLuckyDay>},
    {"open_VipTreasureBoxView",
     [](const Value& data, std::string_view) { openFull("VipTreasureBoxView", {data}, {.needLayout = false}); }},
    {"open_VipTreasureBoxShareView", opensSelfWithData<"VipTreasureBoxShareView">},
};

const LoginRows steps{
    {LoginStep::GoldenEggSettings, [](const Dictionary& config) { eggs().initConfigData(config); }},
};

}  // namespace
