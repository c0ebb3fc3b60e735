/*
 * A request counts as out while its object lives and `kPatience` hasn't run out; a default
 * `Awaited` never does.
 */
#include "CommonLib/Awaited.h"

#include "CommonLib/LuaCommandBase.h"
#include "engine/Director.h"

Awaited::Awaited(const std::shared_ptr<LuaCommandBase>& request)
    : request_(request), since_(Director::getInstance().now()) {}

bool Awaited::isOut() const {
    constexpr double kPatience = 10;
    return !request_.expired() && Director::getInstance().now() < since_ + kPatience;
}
