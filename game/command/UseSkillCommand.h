// Requests that use a skill of the lord's, or switch one off. All screens that do so send these.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

class UseSkillCommand : public FlyTextCommand {
public:
    /// `itemUuid` is the item that is spent on it, if any.
    explicit UseSkillCommand(std::string skillId, const std::string& itemUuid = {});

    bool handleReceive(const Dictionary& reply) override;

    /// Takes in what the last use has brought, once: with what its screen shows of it, or when no screen does.
    static void takeOutcome();

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
    std::string skillId_;
    /// The dragon that its friendship goes to.
    std::string dragon_;
};

class CancelSkillCommand : public FlyTextCommand {
public:
    explicit CancelSkillCommand(const std::string& skillId);

private:
    void onReply(const Dictionary& params) override;
};
