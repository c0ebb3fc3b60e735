// Requests whose answer is a refusal as soon as it has an error, also an empty one.
#pragma once

#include "CommonLib/LuaCommandBase.h"

class StrictCommand : public LuaCommandBase {
public:
    using LuaCommandBase::LuaCommandBase;
    bool handleReceive(const Dictionary& reply) override;
};
