// VIP and SVIP as the game server counts them: the levels that points are worth, what each level gives while VIP is
// active, and the SVIP store with its lasting bonuses. Each level is a row of the configuration.
#include <algorithm>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "host/GameClock.h"
#include "host/ResourceType.h"
#include "host/VipUtil.h"
#include "local/Deeds.h"
#include "local/Effects.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

/// Kinds of general items.
constexpr int kGeneralItem = 3, kVipPoints = 11, kVipTime = 12;
// Ten VIP levels lie in the rows 7000 to 7009, and the SVIP levels follow from 7010 on. Level n of
// either kind is the first row plus n - 1.
constexpr int kFirstRow = 7000, kFirstSvipRow = 7010, kVipLevels = kFirstSvipRow - kFirstRow;

// Points and levels live in the player's record; the class itself remembers only whose store was
// paid for, which row is in force and the usual free time. `takePoints` changes the record, and
// `strengthen` later notices that another row counts.
class Vip : public LocalObject {
public:
    explicit Vip(LocalHost& host) : LocalObject("VipUtil"), host_(host) {
        // The level is the number of thresholds reached: with 0, 100 and 500, 120 points make
        // level 2.
        offer("getVipLevel", [this](double points) {
            const auto needed = levels(kFirstRow, "point");
            return static_cast<int>(
                std::count_if(needed.begin(), needed.end(), [points](double each) { return points >= each; }));
        });
        offer("isSVIP", [this] { return player().integer("SVIPLevel") > 0; });
        // The first SVIP level still counts in VIP points.
        offer("getMaxPoint", [this] { return field(kFirstSvipRow, "point"); });
        offer("getMaxSpoint", [this] {
            const auto needed = levels(kFirstSvipRow, "spoint");
            return needed.empty() ? 0.0 : needed.back();
        });
        // One less than the number of rows, but not below 0. The size is cast first, since an
        // unsigned 0 minus 1 would wrap around.
        offer("getSvipShowLevel",
              [this] { return std::max(0, static_cast<int>(levels(kFirstSvipRow, "spoint").size()) - 1); });
        offer("isVipPointId", [this](const std::string& id) { return is(id, kVipPoints, false); });
        offer("isSvipPointId", [this](const std::string& id) { return is(id, kVipPoints, true); });
        offer("isVipTimeId", [this](const std::string& id) { return is(id, kVipTime, false); });
        offer("isSvipTimeId", [this](const std::string& id) { return is(id, kVipTime, true); });
        offer("takePoints", &Vip::takePoints);
        // VIP runs out by the clock alone, so the timer has to look whether the row in force has
        // changed.
        host.timers().schedule([this] { strengthen(); }, 1);
    }

    /// What the present level gives.
    void strengthen();

    /// VIP points beyond the last VIP level count as SVIP points.
    void takePoints(double gained, bool areSvip) {
        const bool isSvip = player().integer("SVIPLevel") > 0;
        // Without a configured maximum there is no limit. Taking the 0 as it is would turn all VIP
        // points into SVIP points.
        const double most =
            VipUtil::getMaxPoint() > 0 ? VipUtil::getMaxPoint() : std::numeric_limits<double>::infinity();
        // Once a player has an SVIP level, whatever is gained counts as SVIP points.
        areSvip = areSvip || isSvip;
        const double held = player().number("vipPoints") + (areSvip ? 0 : gained);
        // With a maximum of 1000, 900 points held and 250 gained, `held` is 1150: VIP points stop
        // at 1000 and 150 go over to SVIP.
        const double points = player().number("SVIPPoint") + (areSvip ? gained : std::max(0.0, held - most));
        player().set("vipPoints", std::min(held, most));
        player().set("SVIPPoint", points);
        // SVIP points may already have been added, but they bring no level until the VIP points
        // are full.
        if (held < most && !isSvip) return;
        const auto needed = levels(kFirstSvipRow, "spoint");
        const auto reached =
            std::count_if(needed.begin(), needed.end(), [points](double each) { return points >= each; });
        // The level doesn't fall here, even if the points held are now worth less than it.
        player().set("SVIPLevel", std::max(player().integer("SVIPLevel"), static_cast<int>(reached)));
    }

    /// The store opens once, for points.
    Value activate() {
        constexpr int kHighestLevel = 10, kUsualCost = 10000;
        const double cost = Value(host_.configuration().field("99033", "k1")).number(kUsualCost);
        // Refused before anything is spent: the level must be at least 10 and the store not yet
        // open.
        if (player().integer("SVIPLevel") < kHighestLevel || player().integer("svipShop_level") > 0)
            return refusal("host_not_sold");
        if (const Value no = host_.player().spend({.resources = {{WorldResourceType::svipPoint, cost}}})) return no;
        // Reached only after the payment. The level of the store isn't written here; `tellStore`
        // does that at the next login.
        storeOwner_ = player().text("uid");
        return Dictionary();
    }

    /// The answer to its opening may have been lost.
    void tellStore() {
        // The uid is compared because somebody else may have logged in since. A store level above
        // 1 is kept.
        if (!storeOwner_.empty() && player().text("uid") == storeOwner_)
            player().set("svipShop_level", std::max(1, player().integer("svipShop_level")));
    }

    /// What was bought in the store lasts.
    void takeBonuses() {
        Effects::Values now;
        const Dictionary offers = host_.object("ToolController")->data.dictionary("m_SellItemInfoMap");
        for (const auto& [id, bonus] : host_.configuration().rows("svip_shop_buff")) {
            // A bonus counts once, however many were bought. Different offers with the same effect
            // add up: 5 and 10 give 15.
            if (offers.dictionary(bonus.text("item_id")).integer("m_totalBuy") > 0)
                now[bonus.integer("effect")] += bonus.number("buff_num");
        }
        host_.effects().give("svip store", std::move(now));
    }

private:
    Dictionary player() const { return host_.player().record(); }

    double field(int row, const char* name) const {
        // Only the part before the first bar counts: "5|10" gives 5, and a text without a bar is
        // taken whole.
        const std::string text = host_.configuration().field(std::to_string(row), name);
        return Value(text.substr(0, text.find('|'))).number();
    }

    /// The points that each level needs.
    std::vector<double> levels(int firstRow, const char* points) const {
        std::vector<double> needed;
        // VIP rows must stop before 7010, because that row has a `point` value too, the one that
        // `getMaxPoint` reads. SVIP rows have no fixed end and go on to the first one without a
        // value.
        for (int row = firstRow; firstRow == kFirstSvipRow || row < kFirstRow + kVipLevels; ++row) {
            const std::string text = host_.configuration().field(std::to_string(row), points);
            if (text.empty()) break;
            needed.push_back(Value(text).number());
        }
        return needed;
    }

    /// The row of the level that counts now; 0 while VIP isn't active.
    int activeRow() const {
        if (player().number("vipEndTime") <= host_.worldTime()) return 0;
        const int svip = player().integer("SVIPLevel");
        // SVIP goes before VIP: SVIP level 3 gives row 7012, while VIP level 4 alone gives 7003.
        if (svip > 0) return kFirstSvipRow + svip - 1;
        const int vip = VipUtil::getVipLevel(player().integer("vipPoints"));
        return vip > 0 ? kFirstRow + vip - 1 : 0;
    }

    /// Work on buildings ends free of charge in its last minutes: some for everybody, more for a high level.
    void freeMinutes(double minutes) {
        Dictionary settings = host_.object("GlobalData")->data;
        // Read once, before the first change. Otherwise a raised value would pass for the usual
        // one and stay after VIP has ended.
        if (usualFreeSeconds_ < 0) usualFreeSeconds_ = settings.number("freeSpdT");
        // The longer time wins: with 300 seconds as usual, 10 minutes make 600, and 0 minutes
        // bring back the 300.
        settings.set("freeSpdT", std::max(usualFreeSeconds_, minutes * SEC_OF_MIN));
    }

    // The `svip` mark has to match as well, so an SVIP item isn't reported as a VIP item of the
    // same kind.
    bool is(const std::string& id, int kind, bool svip) const {
        const Dictionary row = host_.configuration().row(id);
        return row.integer("type") == kGeneralItem && row.integer("type2") == kind && row.boolean("svip") == svip;
    }

    LocalHost& host_;
    std::string storeOwner_;
    // The row whose privileges were given last. 0 means none, just as in `activeRow`, so nothing
    // happens at the start while VIP isn't active.
    int strengthenedBy_ = 0;
    double usualFreeSeconds_ = -1;
};

void Vip::strengthen() {
    constexpr std::pair<const char*, int> kPrivileges[] = {
        {"build_speed", 68},   {"research_speed", 3057}, {"train_speed", 66}, {"gather_speed", 3054},
        {"march_speed", 3005}, {"craft_speed", 204},     {"attack", 3051},    {"defence", 3056}};
    const int row = activeRow();
    // The timer calls this again and again; the effects are given anew only when the row has
    // changed.
    if (row == strengthenedBy_) return;
    strengthenedBy_ = row;
    Effects::Values now;
    // When VIP ends, the effects are set to 0 rather than left out, so the old values don't
    // linger.
    for (const auto& [privilege, effect] : kPrivileges) now[effect] = row ? field(row, privilege) : 0;
    host_.effects().give("vip", std::move(now));
    freeMinutes(row ? field(row, "speedup") : 0);
}

void addVip(LocalHost& host) {
    const auto vip = std::make_shared<Vip>(host);
    host.add(vip);
    if (!host.hasSampleData()) return;
    // The lambdas hold a plain reference, which relies on the host keeping the object that was
    // added above.
    host.server().handle("svipShop.active", [&vip = *vip](const Dictionary&) { return vip.activate(); });
    // The privileges are given right at the login instead of waiting for the timer, and the
    // store's bonuses are counted from what was bought before.
    host.server().afterLogin([&vip = *vip] {
        vip.tellStore();
        vip.strengthen();
        vip.takeBonuses();
    });
    host.deeds().listen(Did::BoughtItem, [&vip = *vip](const Deed&) { vip.takeBonuses(); });
    // Who comes back the next day is thanked.
    host.player().eachDay(
        [&host, &vip = *vip] { vip.takePoints(host.player().record().number("nextDayLoginVipReward"), false); });
}
const LocalPart part(addVip);

}  // namespace
