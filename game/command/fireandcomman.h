// Sends soldiers, traps or wounded away for good.
#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "CommonLib/LuaCommandBase.h"

class fireandcomman : public LuaCommandBase {
public:
    /// The command is "army.fire", "fort.destory" or "hospital.fire".
    fireandcomman(const std::string& armyId, std::int64_t num, std::string command = "army.fire")
        : LuaCommandBase(std::move(command)) {
        putParam("id", armyId);
        putParam("num", num);
    }

    /// Takes a reply of any of the three, whichever was sent.
    bool isAnsweredBy(const Dictionary& reply) const override;
    bool handleReceive(const Dictionary& reply) override;
};
