// Obtains the dragon of a civilization.
#pragma once

#include <string_view>

#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// The answer has come, a refusal too: the dragon's kind.
constexpr Notification NOTIFY_DRAGON_CIV_UNLOCK_BACK{"notify_DragonCivUnlockCmd_back"};

class DragonCivUnlockCmd : public FlyTextCommand {
public:
    explicit DragonCivUnlockCmd(std::string_view kind) : FlyTextCommand("petdragon.civilizedmake") {
        putParam("petDragonTableId", kind);
    }

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
};
