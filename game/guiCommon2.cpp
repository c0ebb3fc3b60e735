// Host events that no single feature owns: clicks in chat, facts about the account, dumps for whoever debugs.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "CommonLib/debug.h"
#include "game/controller/DataController.h"
#include "game/guiCommon.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"

namespace {

/// A chat message carries an id and what belongs to it.
void clickChatMessage(const Value& data, std::string_view) {
    const Array message = data.array();
    const std::string id = message[0].text();
    if (id == "57153") {
        onFireEvent("open_ActivityGoldBox");
    } else if (id == "57159") {
        onFireEvent("open_ConsumeActivityView");
    } else if (id == "9450292" && message.size() == 2) {
        // Somebody asks for flowers: for the player himself, or for another one.
        const std::string uid = message[1].text();
        if (uid.empty() || uid == GlobalData::playerInfo().uid()) {
            onFireEvent("open_PlayerFlowerView");
        } else {
            LuaController::openPopViewInLua({{"name", "GeneralsPopupView"}, {"uid", uid}});
        }
    }
}

void takeAntiAddictionData(const Value& data, std::string_view) {
    const Dictionary facts = data.dictionary();
    const std::string platform = facts.text("platform");
    bool isAddict = false, isAuth = true;
    double realName = 0;
    if (platform == "android") {
        DataController::isAddict = isAddict = facts.boolean("isAddict", isAddict);
        DataController::isAuth = isAuth = facts.boolean("isAuth", isAuth);
    } else if (platform == "ios") {
        DataController::realName = realName = facts.number("realName");
    }
    debug::print({"AntiAddictionData: isAddict/isAuth/realName=", isAddict, isAuth, realName});
}

template <Name title>
void dump(const Value& data, std::string_view) {
    debug::dump(data, title);
}

const EventRows events{
    {"clickchatmsg", clickChatMessage},
    {"setAntiAddictionData", takeAntiAddictionData},
    {"dumpDictionary", dump<"dumpDictionary">},
    {"dumpArray", dump<"dumpArray">},
    {"dumpDict", dump<"dumpDict">},
};

}  // namespace
