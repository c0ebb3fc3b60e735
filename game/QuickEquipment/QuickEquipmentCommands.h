// Requests for loadouts.
#pragma once

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "game/QuickEquipment/QuickEquipmentController.h"
#include "host/LuaController.h"

// The reply's "list" goes to getInfoListBack, which builds the presets again from it.
class quikcEquipGetInfo : public LuaCommandBase {
public:
    quikcEquipGetInfo() : LuaCommandBase("useronkey.get") {}

protected:
    void onReply(const Dictionary& reply) override { loadouts().getInfoListBack(reply.array("list")); }
};

// The index goes out as "type" and is read back from the request's own data when the reply comes,
// so the right preset is applied even if another has been chosen meanwhile.
class quikcEquipReloadInfo : public LuaCommandBase {
public:
    explicit quikcEquipReloadInfo(int index) : LuaCommandBase("useronkey.reload") { putParam("type", index); }

protected:
    void onReply(const Dictionary& reply) override { loadouts().retStartReloadInfo(reply, getData().integer("type")); }
};

class quikcEquipSaveInfo : public LuaCommandBase {
public:
    quikcEquipSaveInfo(int index, const Array& rows) : LuaCommandBase("useronkey.save") {
        putParam("type", index);
        putParam("list", rows);
    }

protected:
    void onReply(const Dictionary&) override { LuaController::flyHint(getLang("115894")); }
    /// What is kept here counts for the price of putting it on: it must be what the server has.
    void errorCallBack(const Dictionary& params) override {
        // The base class deals with the error first; then all presets are asked for again, because
        // the reply handler here corrects nothing.
        LuaCommandBase::errorCallBack(params);
        loadouts().ask();
    }
};
