// The requests of the pet dragons. Each names its dragon; most replies are that dragon as it is now.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "CommonLib/LuaCommandBase.h"
#include "game/NewDragon/DragonLevel.h"
#include "host/DragonType.h"

// Puts the dragon's uuid into the request under "petDragonUid" and, unless a subclass overrides
// onReply, takes the reply in as that dragon. Requests that don't send that key derive from
// LuaCommandBase directly and have to handle their reply themselves.
class DragonCommand : public LuaCommandBase {
protected:
    DragonCommand(const char* name, std::string_view dragon) : LuaCommandBase(name) {
        putParam("petDragonUid", dragon);
    }
    /// Takes in the dragon that the reply tells.
    void onReply(const Dictionary& params) override;
    // Read back from the request's own data, so it works in onReply whatever the reply holds. It
    // relies on the key that the constructor puts.
    std::string dragon() const { return getData().text("petDragonUid"); }
};

struct DragonStartHatchCommand : DragonCommand {
    explicit DragonStartHatchCommand(std::string_view dragon) : DragonCommand("petdragon.startincubate", dragon) {}
    void onReply(const Dictionary& params) override;
};

// After a hatching the dragons are sorted again. A refusal is told by the base and then followed
// by a refresh of the views.
struct DragonBornCommand : DragonCommand {
    explicit DragonBornCommand(std::string_view dragon) : DragonCommand("petdragon.incubate", dragon) {}
    void onReply(const Dictionary& params) override;
    /// The egg is shown again.
    void errorCallBack(const Dictionary& params) override;
};

// The reply needs nothing beyond the base's handling.
struct DragonClickIntimacyCommand : DragonCommand {
    explicit DragonClickIntimacyCommand(std::string_view dragon) : DragonCommand("petdragon.clickbubble", dragon) {}
};

struct DragonGetInfoCommand : DragonCommand {
    explicit DragonGetInfoCommand(std::string_view dragon) : DragonCommand("petdragon.getinfo", dragon) {}
    /// An egg that is due asks each second: the same refusal is told once.
    void errorCallBack(const Dictionary& params) override;
};

struct DragonCommunicateCommand : DragonCommand {
    DragonCommunicateCommand(std::string_view dragon, DragonIntimacyType type);
};

// The reply carries two things: the dragon, and what is left of the item that was given.
struct DragonSendGiftCommand : DragonCommand {
    DragonSendGiftCommand(std::string_view dragon, std::string_view itemUuid, int count);
    void onReply(const Dictionary& params) override;
};

struct DragonExploreCommand : DragonCommand {
    DragonExploreCommand(std::string_view dragon, int type);
};

struct DragonExploreCallbackCommand : DragonCommand {
    explicit DragonExploreCallbackCommand(std::string_view dragon) : DragonCommand("petdragon.travel.stop", dragon) {}
};

/// The player may tell his kingdom what the dragon has brought home.
struct DragonExploreGetRewardCommand : DragonCommand {
    DragonExploreGetRewardCommand(std::string_view dragon, bool share)
        : DragonCommand("petdragon.travel.take.reward", dragon), share_(share) {}
    void onReply(const Dictionary& params) override;

private:
    // The dragon named by the reply's "uuid" must be known, which onReply checks first. `gains`
    // must have been made before the reward was handed over.
    static void tellKingdom(const Dictionary& reply, const std::string& gains);
    // Not sent to the server: it only decides whether onReply posts to the chat.
    bool share_;
};

// `gold` chooses the way of paying, sent as 1 for gold and 0 otherwise.
struct DragonAddExpCommand : DragonCommand {
    DragonAddExpCommand(std::string_view dragon, bool gold, int count);
    void onReply(const Dictionary& params) override;
};

/// Takes the items off that the level costs when it is asked for.
struct DragonUpgradeCommand : DragonCommand {
    explicit DragonUpgradeCommand(std::string_view dragon);
    void onReply(const Dictionary& params) override;

private:
    // Fixed when the command is built and taken off when the reply comes, so build the command
    // when the player asks and not ahead of time.
    std::vector<DragonLevelItem> price_;
};

// Replaces the whole set through initDragonInfo, where most other replies refresh one dragon.
struct DragonGetAllCommand : LuaCommandBase {
    DragonGetAllCommand() : LuaCommandBase("petdragon.get.all") {}
    void onReply(const Dictionary& params) override;
};

// Overrides onReply without calling the base, since the reply goes to updateActiveDragonInfo.
struct DragonChangeActiveCommand : DragonCommand {
    explicit DragonChangeActiveCommand(std::string_view dragon) : DragonCommand("petdragon.change.use.flag", dragon) {}
    void onReply(const Dictionary& params) override;
};

struct DragonEggSpeedUpCommand : DragonCommand {
    DragonEggSpeedUpCommand(std::string_view dragon, std::string_view itemUuid, int count);
    void onReply(const Dictionary& params) override;
};

// `share` travels with the request and is used again when the reply comes.
struct DragonChangeNicknameCommand : DragonCommand {
    DragonChangeNicknameCommand(std::string_view dragon, std::string_view name, bool share);
    void onReply(const Dictionary& params) override;
};

// Only asks about a name and changes no dragon. The answer arrives as MSG_NICKNAME_CHECKED with
// the reply as its data.
struct DragonCheckNicknameCommand : LuaCommandBase {
    explicit DragonCheckNicknameCommand(std::string_view name) : LuaCommandBase("petdragon.check.nickName") {
        putParam("nickName", name);
    }
    void onReply(const Dictionary& params) override;
};

/// A skill gains experience by eating others.
struct DragonUpgradeSkillCommand : LuaCommandBase {
    // The list is taken by value and moved into the member, so a caller may move its own list in.
    DragonUpgradeSkillCommand(std::string_view skill, std::vector<std::string> eaten);
    void onReply(const Dictionary& params) override;

private:
    // Must last until the reply, which is when these skills are removed from dragons().
    std::vector<std::string> eaten_;
};

// All three uuids are sent, and the dragon's is read back when the reply comes, to know whose
// skills to refresh.
struct DragonChangeSkillCommand : LuaCommandBase {
    DragonChangeSkillCommand(std::string_view skill, std::string_view replacement, std::string_view dragon);
    void onReply(const Dictionary& params) override;
};
