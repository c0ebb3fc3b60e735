// What the game server answers about single purchases: each purchase at a row's price earns its reward once more.
#include <algorithm>

#include "host/ActivityController.h"
#include "host/LuaController.h"
#include "local/Events.h"
#include "local/ServerPart.h"
#include "local/game/Mails.h"

namespace {

using host::ActivityController;

constexpr char kEvent[] = "57190";

// Each row counts its own state: a purchase raises `canRecNum` as far as `totalRecNum`, and a
// claim raises `hasRecNum` as far as `canRecNum`. The difference between the last two is what the
// player may still take.
class SingleRecharge {
public:
    explicit SingleRecharge(LocalHost& host)
        : host_(host), rows_(host.server().canned("singlePay.info").array("singlePays")) {
        // The callback holds `this`, so the object has to live for as long as the host may report
        // the end of the event.
        whenOver(host, kEvent, [this] { sendUnclaimed(); });
    }

    Value tell() const {
        Array rows;
        // Copied, so that a reply already given stands apart from the rows that claims and
        // purchases go on changing.
        for (const Dictionary& row : rows_.records()) rows.add(row.copy());
        return Dictionary{{"singlePays", rows}};
    }
    Value take(const std::string& product) {
        Dictionary row = rowOf(product);
        // An unknown product is refused here as well: its row is empty, and two counts that are
        // both absent are equal.
        if (row.integer("hasRecNum") >= row.integer("canRecNum")) return refusal();
        row.set("hasRecNum", row.integer("hasRecNum") + 1);
        return Dictionary{{"reward", host_.player().give(row.text("reward"))}};
    }
    void bought(const Dictionary& pack) {
        if (!ActivityController::getActObj(kEvent).isRunning()) return;
        const std::string paid = LuaController::getDollarString(pack.text("dollar"), pack.text("product_id"));
        for (Dictionary row : rows_.records()) {
            // Rows are matched by the price as text, not by product, so one purchase counts for
            // all rows that share its price.
            if (LuaController::getDollarString("", row.text("productId")) == paid)
                row.set("canRecNum", std::min(row.integer("canRecNum") + 1, row.integer("totalRecNum")));
        }
    }

    /// What nobody has claimed by the end of the event comes by letter.
    void sendUnclaimed() {
        for (Dictionary row : rows_.records()) {
            // One letter for each reward still open: with 1 claimed of 3 earned, two letters go
            // out.
            for (int claimed = row.integer("hasRecNum"); claimed < row.integer("canRecNum"); ++claimed)
                giveByLetter(host_, host_.text("one_gift_letter"), host_.player().rewardsOf(row.text("reward")));
            // Marks the row as settled, so that a second call sends nothing and a late claim is
            // refused.
            row.set("hasRecNum", row.integer("canRecNum"));
        }
    }

private:
    Dictionary rowOf(const std::string& product) const {
        for (const Dictionary& row : rows_.records()) {
            if (row.text("productId") == product) return row;
        }
        return {};
    }

    LocalHost& host_;
    Array rows_;
};

const ServerPart<SingleRecharge> part{{"singlePay.info", &SingleRecharge::tell},
                                      {"singlePay.receive", &SingleRecharge::take, "productId"},
                                      {Did::BoughtPack, &SingleRecharge::bought, &Deed::pack}};

}  // namespace
