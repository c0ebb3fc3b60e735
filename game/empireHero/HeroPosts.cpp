#include "game/empireHero/HeroPosts.h"

#include "CommonLib/LuaCommandBase.h"
#include "game/empireHero/EmpireHeroNotifications.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

/// What was asked of the server and is not answered yet counts as held already.
class PostRequests : public Controller<PostRequests> {
public:
    std::map<EmpireHeroSelectType, HeroPicks> awaited;
    /// Ends with the player.
    std::shared_ptr<const void> player = std::make_shared<int>();
};

class PostsCmd : public StrictCommand {
public:
    PostsCmd(const char* command, EmpireHeroSelectType use, const HeroPicks& picks)
        : StrictCommand(command), use_(use), picks_(picks) {
        putParam("newHeroIds", picks.slotList());
    }

    /// Any answer ends the wait, also one that says nothing.
    bool handleReceive(const Dictionary& reply) override {
        const bool isAnswer = StrictCommand::handleReceive(reply);
        if (isAnswer) end();
        return isAnswer;
    }

private:
    void onReply(const Dictionary&) override {
        EmpireHeroManager& hall = EmpireHeroManager::getInstance();
        if (use_ == EmpireHeroSelectType::Garrison) hall.onHandleHeroGarrison(picks_.slotList());
        else hall.onHandleHeroAppoint(picks_.slotList());
    }
    void end() const {
        auto& awaited = PostRequests::getInstance().awaited;
        if (const auto last = awaited.find(use_); last != awaited.end() && last->second == picks_) awaited.erase(last);
        CCSafeNotificationCenter::postNotification(MSG_HERO_HALL_REFRESH);
    }

    EmpireHeroSelectType use_;
    HeroPicks picks_;
};

class CmdHeroGarrsion : public PostsCmd {
public:
    explicit CmdHeroGarrsion(const HeroPicks& picks)
        : PostsCmd("newheroes.garrison", EmpireHeroSelectType::Garrison, picks) {}
};
class CmdHeroAppoint : public PostsCmd {
public:
    explicit CmdHeroAppoint(const HeroPicks& picks)
        : PostsCmd("newheroes.appoint", EmpireHeroSelectType::Appoint, picks) {}
};

HeroPicks held(EmpireHeroSelectType use) {
    const auto& awaited = PostRequests::getInstance().awaited;
    if (const auto asked = awaited.find(use); asked != awaited.end()) return asked->second;
    constexpr int kGuards = 3, kOffices = 8;
    const EmpireHeroManager& hall = EmpireHeroManager::getInstance();
    const bool isGarrison = use == EmpireHeroSelectType::Garrison;
    HeroPicks shown;
    for (const auto& [slot, hero] : isGarrison ? hall.garrison() : hall.offices()) {
        if (slot <= (isGarrison ? kGuards : kOffices)) shown.set(slot, hero);
    }
    return shown;
}

}  // namespace

HeroPosts::HeroPosts(EmpireHeroSelectType use)
    : use_(use), player_(PostRequests::getInstance().player), picks_(held(use)), saved_(picks_) {}

void HeroPosts::reload() {
    if (player_.expired()) *this = HeroPosts(use_);
    else if (picks_ == saved_) picks_ = saved_ = held(use_);
}

void HeroPosts::save() {
    if (player_.expired() || picks_ == saved_) return;
    saved_ = PostRequests::getInstance().awaited[use_] = picks_;
    // A list that takes the last one back goes out too, though one like it is still on its way.
    if (use_ == EmpireHeroSelectType::Garrison) std::make_shared<CmdHeroGarrsion>(picks_)->send({.eachPress = true});
    else std::make_shared<CmdHeroAppoint>(picks_)->send({.eachPress = true});
}
