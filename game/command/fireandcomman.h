// Sends soldiers, traps or wounded away for good.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "CommonLib/LuaCommandBase.h"

class fireandcomman : public LuaCommandBase {
public:
    /// The command is "army.fire", "fort.destory" or "hospital.fire".
    static std::shared_ptr<fireandcomman> create(const std::string& armyId, std::int64_t num,
                                                 const std::string& command = "army.fire");

    /// Takes a reply of any of the three, whichever was sent.
    bool isAnsweredBy(const Dictionary& reply) const override;
    bool handleReceive(const Dictionary& reply) override;
};
