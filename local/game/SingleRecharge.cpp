// What the game server answers about single purchases: each purchase at a row's price earns its reward once more.
#include <algorithm>
#include <memory>

#include "host/ActivityController.h"
#include "host/LuaController.h"
#include "local/Deeds.h"
#include "local/Events.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/game/Mails.h"

namespace {

using host::ActivityController;

constexpr char kEvent[] = "57190";

class SingleRecharge {
public:
    explicit SingleRecharge(LocalHost& host)
        : host_(host), rows_(host.server().canned("singlePay.info").array("singlePays")) {}

    Value tell() const {
        Array rows;
        for (const Dictionary& row : rows_.records()) rows.add(row.copy());
        return Dictionary{{"singlePays", rows}};
    }
    Value take(const std::string& product) {
        Dictionary row = rowOf(product);
        if (row.integer("hasRecNum") >= row.integer("canRecNum")) return refusal();
        row.set("hasRecNum", row.integer("hasRecNum") + 1);
        return Dictionary{{"reward", host_.player().give(row.text("reward"))}};
    }
    void bought(const Dictionary& pack) {
        if (!ActivityController::getActObj(kEvent).isRunning()) return;
        const std::string paid = LuaController::getDollarString(pack.text("dollar"), pack.text("product_id"));
        for (Dictionary row : rows_.records()) {
            if (LuaController::getDollarString("", row.text("productId")) == paid)
                row.set("canRecNum", std::min(row.integer("canRecNum") + 1, row.integer("totalRecNum")));
        }
    }

    /// What nobody has claimed by the end of the event comes by letter.
    void sendUnclaimed() {
        for (Dictionary row : rows_.records()) {
            for (int claimed = row.integer("hasRecNum"); claimed < row.integer("canRecNum"); ++claimed)
                giveByLetter(host_, host_.text("one_gift_letter"), host_.player().rewardsOf(row.text("reward")));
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

void addSingleRecharge(LocalHost& host) {
    if (!host.hasSampleData()) return;
    const auto event = std::make_shared<SingleRecharge>(host);
    host.server().handle("singlePay.info", [event](const Dictionary&) { return event->tell(); });
    host.server().handle("singlePay.receive",
                         [event](const Dictionary& params) { return event->take(params.text("productId")); });
    host.deeds().listen([event](const Deed& deed) {
        if (deed.did == Did::BoughtPack) event->bought(deed.pack);
    });
    whenOver(host, kEvent, [event] { event->sendUnclaimed(); });
}
const LocalPart part(&addSingleRecharge);

}  // namespace
