#include "local/CityOffers.h"

#include "CommonLib/Openers.h"
#include "host/PlayerInfo.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/server/Player.h"

namespace {

bool isOffered(LocalHost& host, const Dictionary& offer) {
    const Dictionary player = host.player().record();
    for (const auto& [key, wanted] : offer.dictionary("player")) {
        if (player.text(key) != wanted.text()) return false;
    }
    // What the host asks the feature layer, and where the answer stands.
    for (const auto& [question, place] : offer.dictionary("if")) {
        const Dictionary answer;
        host.fireEvent(std::string(question), answer);
        if (!answer.boolean(place.text())) return false;
    }
    if (offer.boolean("forMembers") && !GlobalData::playerInfo().isInAlliance()) return false;
    if (!offer.has("while")) return true;
    const Dictionary answer;
    host.fireEvent(offer.text("event"), answer, offer.text("while"));
    return answer.boolean("result");
}

}  // namespace

std::vector<Dictionary> standingOffers(LocalHost& host, const Array& offers) {
    std::vector<Dictionary> standing;
    for (const Value& each : offers) {
        if (isOffered(host, each.dictionary())) standing.push_back(each.dictionary());
    }
    return standing;
}

std::vector<Dictionary> offersAt(LocalHost& host, const std::string& buildingType) {
    return standingOffers(host, host.object("ImperialScene")->data.dictionary("menus").array(buildingType));
}

Dictionary openOffer(LocalHost& host, const Dictionary& offer, const std::string& itemId) {
    Dictionary data = offer.dictionary("data").copy();
    if (!itemId.empty() && !data.has("itemId")) data.set("itemId", itemId);
    // What the host itself opens is named as its operation.
    if (offer.has("screen")) openDialog(offer.text("screen"));
    else if (offer.has("call")) HostRef::named("LuaController").call(offer.text("call"));
    else host.fireEvent(offer.text("event"), data, offer.text("key"));
    // What has changed there is told once.
    if (offer.has("announcement"))
        host.fireEvent("open_UpdateAnnounceView", Dictionary{{"announceType", offer["announcement"]}});
    return data;
}
