#include "local/CityOffers.h"

#include "host/HostObject.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"

namespace {

bool isOffered(LocalHost& host, const Dictionary& offer) {
    if (!offer.has("while")) return true;
    const Dictionary answer;
    host.fireEvent(offer.text("event"), answer, offer.text("while"));
    return answer.boolean("result");
}

}  // namespace

std::vector<Dictionary> offersAt(LocalHost& host, const std::string& buildingType) {
    std::vector<Dictionary> offers;
    for (const Value& each : host.object("ImperialScene")->data.dictionary("menus").array(buildingType)) {
        if (isOffered(host, each.dictionary())) offers.push_back(each.dictionary());
    }
    return offers;
}

Dictionary openOffer(LocalHost& host, const Dictionary& offer, const std::string& itemId) {
    Dictionary data = offer.dictionary("data").copy();
    if (!itemId.empty() && !data.has("itemId")) data.set("itemId", itemId);
    // What the host itself opens is named as its operation.
    if (offer.has("call")) HostRef::named("LuaController").call(offer.text("call"));
    else host.fireEvent(offer.text("event"), data, offer.text("key"));
    // What has changed there is told once.
    if (offer.has("announcement"))
        host.fireEvent("open_UpdateAnnounceView", Dictionary{{"announceType", offer["announcement"]}});
    return data;
}
