// A mobile carrier's gift to its customers: the host opens the note with their code, and the game server pays once.
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"

static void addPromotions(LocalHost& host) {
    if (!host.hasSampleData()) return;
    // Its code, its rewards, and whether they were taken.
    const auto promotion = host.object("Promotion");
    host.object("LuaController")->order("openPromotion", [&host, promotion = promotion.get()] {
        if (promotion->data.boolean("isTaken")) return host.hint(host.text("host_promotion_taken"));
        host.fireEvent("open_ROzodaActivityNoteView", promotion->data);
    });
    host.server().handle("exchange.promotion.reward", [&host, promotion](const Dictionary& params) -> Value {
        if (params.text("telkomselpromotion") != promotion->data.text("name")) return refusal("host_promotion_unknown");
        if (promotion->data.boolean("isTaken")) return refusal("host_promotion_taken");
        promotion->data.set("isTaken", true);
        return Dictionary{{"reward", host.player().give(promotion->data.array("reward"))}};
    });
}

static const LocalPart part(addPromotions);
