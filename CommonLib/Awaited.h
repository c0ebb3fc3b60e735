// A request on its way, for whoever must not send another one meanwhile.
#pragma once

#include <memory>

class LuaCommandBase;

class Awaited {
public:
    Awaited() = default;
    explicit Awaited(const std::shared_ptr<LuaCommandBase>& request);
    /// For as long as a button would wait for the answer.
    bool isOut() const;

private:
    std::weak_ptr<LuaCommandBase> request_;
    double since_ = 0;
};
