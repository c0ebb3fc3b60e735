// Requests for loadouts.
#pragma once

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "game/QuickEquipment/QuickEquipmentController.h"
#include "host/LuaController.h"

class quikcEquipGetInfo : public LuaCommandBase {
public:
    quikcEquipGetInfo() : LuaCommandBase("useronkey.get") {}

protected:
    void onReply(const Dictionary& reply) override {
        QuickEquipmentController::getInstance().getInfoListBack(reply.array("list"));
    }
};

class quikcEquipReloadInfo : public LuaCommandBase {
public:
    explicit quikcEquipReloadInfo(int index) : LuaCommandBase("useronkey.reload"), index_(index) {
        putParam("type", index);
    }

protected:
    void onReply(const Dictionary& reply) override {
        QuickEquipmentController::getInstance().retStartReloadInfo(reply, index_);
    }

private:
    int index_;
};

class quikcEquipSaveInfo : public LuaCommandBase {
public:
    quikcEquipSaveInfo(int index, Array rows, std::function<void()> saved)
        : LuaCommandBase("useronkey.save"), index_(index), rows_(std::move(rows)), saved_(std::move(saved)) {
        putParam("type", index);
        putParam("list", rows_);
    }

protected:
    void onReply(const Dictionary&) override {
        QuickEquipmentController::getInstance().retSaveInfo(index_, rows_);
        LuaController::flyHint("", "", getLang("115894"));
        if (saved_) saved_();
    }

private:
    int index_;
    Array rows_;
    std::function<void()> saved_;
};
