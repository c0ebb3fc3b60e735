#include "game/empireHero/HeroPosts.h"

#include <optional>
#include <utility>

#include "CommonLib/LuaCommandBase.h"
#include "game/empireHero/EmpireHeroNotifications.h"
#include "game/empireHero/HeroRoster.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

/// What was asked of the server and what it has granted. A list that is on its way counts as held already.
class Requests : public Controller<Requests> {
public:
    struct Kind {
        std::optional<HeroPicks> awaited;
        int newest = 0;
        int granted = 0;
    };
    Kind& of(EmpireHeroSelectType use) { return use == EmpireHeroSelectType::Garrison ? garrison_ : offices_; }
    std::weak_ptr<const void> player() const { return player_; }

private:
    Kind garrison_, offices_;
    /// Ends with the player.
    std::shared_ptr<const void> player_ = std::make_shared<int>();
};

void ask(EmpireHeroSelectType use, const HeroPicks& picks);

class PostsCmd : public LuaCommandBase {
public:
    PostsCmd(const char* command, EmpireHeroSelectType use, const HeroPicks& picks)
        : LuaCommandBase(command), use_(use), picks_(picks) {
        putParam("newHeroIds", picks.slotList());
    }
    void sendNumbered() {
        // One like it may still be on its way, with another behind it: that one's answer asks again.
        if (send()) number_ = ++kind().newest;
    }

private:
    Requests::Kind& kind() const { return Requests::getInstance().of(use_); }

    /// Answers may come in any order: the newest list wins.
    void onReply(const Dictionary&) override {
        EmpireHeroManager& hall = EmpireHeroManager::getInstance();
        if (number_ > kind().granted) {
            kind().granted = number_;
            if (use_ == EmpireHeroSelectType::Garrison) hall.onHandleHeroGarrison(picks_.slotList());
            else hall.onHandleHeroAppoint(picks_.slotList());
        }
        end(true);
    }
    void errorCallBack(const Dictionary& reply) override {
        LuaCommandBase::errorCallBack(reply);
        end(false);
    }
    void end(bool isGranted) {
        if (number_ != kind().newest) return;
        const std::optional<HeroPicks> wanted = std::exchange(kind().awaited, {});
        if (isGranted && wanted && *wanted != picks_) return ask(use_, *wanted);
        CCSafeNotificationCenter::postNotification(MSG_HERO_HALL_REFRESH);
    }

    EmpireHeroSelectType use_;
    HeroPicks picks_;
    int number_ = 0;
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

void ask(EmpireHeroSelectType use, const HeroPicks& picks) {
    Requests::getInstance().of(use).awaited = picks;
    if (use == EmpireHeroSelectType::Garrison) std::make_shared<CmdHeroGarrsion>(picks)->sendNumbered();
    else std::make_shared<CmdHeroAppoint>(picks)->sendNumbered();
}

HeroPicks held(EmpireHeroSelectType use) {
    if (const auto& awaited = Requests::getInstance().of(use).awaited) return *awaited;
    const EmpireHeroManager& hall = EmpireHeroManager::getInstance();
    return use == EmpireHeroSelectType::Garrison ? hall.garrison() : hall.offices();
}

}  // namespace

HeroPosts::HeroPosts(EmpireHeroSelectType use)
    : use_(use), player_(Requests::getInstance().player()), picks_(held(use)), saved_(picks_) {}

void HeroPosts::reload() {
    if (player_.expired()) *this = HeroPosts(use_);
    else if (picks_ == saved_) picks_ = saved_ = held(use_);
}

void HeroPosts::save() {
    // Before the roster is there, nobody knows who holds the other posts.
    if (player_.expired() || picks_ == saved_ || heroRoster::isMissing()) return;
    saved_ = picks_;
    ask(use_, picks_);
}
