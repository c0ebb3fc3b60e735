// Requests that change the lord's talents. What they change is taken in here, whether a screen still waits or not.
#pragma once

#include <functional>
#include <string>

#include "CommonLib/LuaCommandBase.h"

/// A reply without parameters is a failure too.
class TalentCommand : public LuaCommandBase {
public:
    /// What a screen does besides; tie it (`tied(this, ...)`).
    using Done = std::function<void(const Dictionary& reply)>;

    bool handleReceive(const Dictionary& reply) override;

protected:
    TalentCommand(std::string name, const std::string& lord);
    virtual void onFailure() {}
    void errorCallBack(const Dictionary& params) override;
};

/// Learns one of the trees that the lord may choose from; `index` is its place among them.
class GeneralAbilityChooseCommand : public TalentCommand {
public:
    GeneralAbilityChooseCommand(const std::string& lord, int index, std::string ability, Done success = {},
                                std::function<void()> failure = {});

private:
    void onReply(const Dictionary& params) override;
    void onFailure() override {
        if (failure_) failure_();
    }

    std::string ability_;
    Done success_;
    std::function<void()> failure_;
};

/// Gives a tree of the lord's away for another one.
class GeneralAbilityResetCommand : public TalentCommand {
public:
    /// `index` is the tree's place among the lord's; -1 leaves it out, and so does an empty `reset`.
    GeneralAbilityResetCommand(const std::string& lord, std::string ability, int index, const std::string& reset,
                               int page);

private:
    void onReply(const Dictionary& params) override;

    std::string ability_;
    int page_;
};

/// Takes the points of a whole page back, for an item or for gold.
class GeneralSkillResetCommand : public TalentCommand {
public:
    /// Called while the points are still in their talents. False when the screen that asked is gone.
    using Resetting = std::function<bool(const Dictionary& reply)>;
    GeneralSkillResetCommand(const std::string& lord, const std::string& itemUuid, int page, Resetting resetting = {});

private:
    void onReply(const Dictionary& params) override;

    int page_;
    Resetting resetting_;
};

/// Saves the levels of a tree: after one talent was raised, or all at once.
class GeneralSkillSaveCommand : public TalentCommand {
public:
    /// The whole tree.
    GeneralSkillSaveCommand(const std::string& lord, const std::string& ability, int page);
    /// `skillId` was raised from `levelBefore`, to which a refusal brings it back.
    GeneralSkillSaveCommand(const std::string& lord, const std::string& ability, int page, std::string skillId,
                            int levelBefore);

private:
    void onReply(const Dictionary& params) override;
    void onFailure() override;

    std::string skillId_;
    int page_;
    int before_ = 0, sent_ = 0;
};

/// Uses the other talent page from now on, for gold.
class GeneralSkillSwitchCommand : public TalentCommand {
public:
    /// `done` hears of a refusal, too, with nothing.
    GeneralSkillSwitchCommand(const std::string& lord, int page, Done done = {});
    /// Sends it: a page is paid for once, from whatever screen.
    void use() { send({.about = "use of talent page " + std::to_string(page_)}); }

private:
    void onReply(const Dictionary& params) override;
    void onFailure() override { finish({}); }
    void finish(const Dictionary& reply);

    int page_;
    Done done_;
};
