// What the game server knows of the growth fund: who has bought it, and which levels were paid out.
#include <algorithm>
#include <set>

#include "host/HostObject.h"
#include "local/ServerPart.h"

namespace {

class GrowthFund {
public:
    explicit GrowthFund(LocalHost& host) : host_(host) {
        host.server().addToLogin([this](const Dictionary& login) { fillLogin(login); });
    }

    /// The levels come with the login data; what the player has done with them is kept here.
    void fillLogin(const Dictionary& login) {
        Dictionary fund = login.dictionary("growthFund");
        levels_ = fund.array("confArr");
        pack_ = fund.text("exchangeId");
        std::string accepted;
        for (const int level : claimed_) accepted += (accepted.empty() ? "" : ",") + std::to_string(level);
        fund.set("isBuy", isBought_ ? "1" : "0");
        fund.set("accepted", accepted);
    }

    void bought(const std::string& packId) { isBought_ = isBought_ || packId == pack_; }

    Value claim(const Dictionary& params) {
        const int level = params.integer("lv");
        const auto row = std::find_if(levels_.begin(), levels_.end(),
                                      [&](const Value& entry) { return entry.dictionary().integer("lv") == level; });
        const int castle = HostRef::named("FunBuildController").call<int>("getMainCityLv");
        if (row == levels_.end() || !isBought_ || level > castle || !claimed_.insert(level).second) return refusal();
        return Dictionary{{"lv", level}, {"reward", host_.player().give((*row).dictionary().array("reward"))}};
    }

private:
    LocalHost& host_;
    Array levels_;
    std::string pack_;
    bool isBought_ = false;
    std::set<int> claimed_;
};

const ServerPart<GrowthFund> part{{"growthrefund.reward", &GrowthFund::claim},
                                  {Did::BoughtPack, &GrowthFund::bought, &Deed::id}};

}  // namespace
