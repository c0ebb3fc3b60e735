/*
 * Asks the server about a move to another kingdom, sends the move, and leads from an icon to the
 * ways of getting the item for it. transfer() looks up the player's item and sends its uuid with
 * the chosen kingdom as a command. Either outcome of that command first calls `answered`, so the
 * caller can free its button. After a success the reply's address restarts the game there, without
 * help from the screen that asked.
 */
#include "game/CommonPopup/ChangeServer/ChangeServerController.h"

#include <functional>
#include <memory>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "host/CommonHints.h"
#include "host/GameRestart.h"
#include "host/ToolController.h"

namespace {

class TransferGoCmd : public LuaCommandBase {
public:
    TransferGoCmd(int serverId, const std::string& item, std::function<void()> answered)
        : LuaCommandBase("transfer.go"), answered_(std::move(answered)) {
        putParam("serverId", serverId);
        putParam("itemUUid", item);
    }

private:
    // The base class deals with the refusal first. The caller then hears of it just as it hears of
    // a success, without being told which it was.
    void errorCallBack(const Dictionary& refusal) override {
        LuaCommandBase::errorCallBack(refusal);
        answered_();
    }
    void onReply(const Dictionary& reply) override {
        // Called before the address is looked at, so the caller is also released when the address
        // turns out to be incomplete.
        answered_();
        const Dictionary server = reply.dictionary("serverInfo");
        const std::string ip = server.text("ip"), zone = server.text("zone");
        const int port = server.integer("port");
        // With half an address the game would end up nowhere. The next login finds the account.
        if (ip.empty() || zone.empty() || port <= 0) return CCCommonUtilsForLua::flyHint(getLang("account_no_address"));
        GameRestart::changeServerByInfo(ip, zone, port);
    }

    std::function<void()> answered_;
};

/// Takes a finger that is let go near to where it pressed.
class AddIcon : public Layer {
public:
    bool onTouchBegan(float x, float y) override { return isPointInside({x, y}); }
    // Both conditions count: a finger that moved just 15 but ended outside the icon makes no tap,
    // and neither does one that moved 30 within it.
    bool isTap(const Touch& touch) const override {
        constexpr float kReach = 20;
        return touch.isWithin(kReach) && isPointInside(touch.location);
    }
    void onTap(float, float) override { openDialog("ItemGetMethodView", {ChangeServerController::kTransferItem}); }
};

}  // namespace

void ChangeServerController::tellWaysToGet(Node& addIcon) {
    const auto area = std::make_shared<AddIcon>();
    // The area takes the icon's size as it is now, so the icon must have its final size before
    // this call.
    area->setContentSize(addIcon.getContentSize());
    area->setTouchEnabled(true);
    addIcon.addChild(area);
}

void ChangeServerController::getInfo(const Object* screen, std::function<void(const Dictionary& reply)> taken) {
    request(screen, "transfer.info", {}, std::move(taken));
}

bool ChangeServerController::transfer(int serverId, std::function<void()> answered) {
    const std::string item = ToolController::getToolInfoByIdForLua(kTransferItem).uuid();
    return std::make_shared<TransferGoCmd>(serverId, item, std::move(answered))->send({.about = "kingdom transfer"});
}
