// A question whose reply is posted as it came, a refusal as well: whatever screen is open makes do with what it holds.
#pragma once

#include "CommonLib/LuaCommandBase.h"
#include "host/CCSafeNotificationCenter.h"

class PostedReply : public LuaCommandBase {
public:
    PostedReply(const char* name, Notification told) : LuaCommandBase(name), told_(told) {}

protected:
    void onReply(const Dictionary& params) override { CCSafeNotificationCenter::postNotification(told_, params); }
    void errorCallBack(const Dictionary& params) override { onReply(params); }

private:
    Notification told_;
};
