/*
 * Finds out which offers at a building stand at the moment, and opens the one that was chosen.
 * Nothing is remembered between calls: each time the conditions are checked again against the
 * player's record and by events whose answers are read as soon as they have been fired. Opening an
 * offer gives its data back to the caller together with what the feature has added.
 */
#include "local/game/CityOffers.h"

#include <algorithm>
#include <string_view>

#include "CommonLib/Openers.h"
#include "host/DragonController.h"
#include "host/PlayerInfo.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Player.h"

namespace {

/// Asks the feature layer with an event ("EVENT" or "EVENT/KEY"), which writes its answer into that field.
bool isTrue(LocalHost& host, std::string_view question, const std::string& field) {
    // "EVENT/KEY" has its slash at 5 and splits into "EVENT" and "KEY". Without a slash the
    // position is held at the text's size, so the key becomes empty instead of substr() throwing.
    const std::size_t slash = std::min(question.find('/'), question.size());
    const Dictionary answer;
    host.fireEvent(question.substr(0, slash), answer, question.substr(std::min(slash + 1, question.size())));
    return answer.boolean(field);
}

bool isOffered(LocalHost& host, const Dictionary& offer) {
    const Dictionary player = host.player().record();
    for (const auto& [key, wanted] : offer.dictionary("player")) {
        if (player.text(key) != wanted.text()) return false;
    }
    if (offer.boolean("forMembers") && !GlobalData::playerInfo().isInAlliance()) return false;
    const Dictionary questions = offer.dictionary("while");
    // The events come last and stop at the first false answer. An offer without conditions stands.
    return std::all_of(questions.begin(), questions.end(),
                       [&](const auto& entry) { return isTrue(host, entry.first, entry.second.text()); });
}

}  // namespace

std::vector<Dictionary> standingOffers(LocalHost& host, const Array& offers) {
    std::vector<Dictionary> standing;
    for (const Dictionary& each : offers.records()) {
        if (isOffered(host, each)) standing.push_back(each);
    }
    return standing;
}

std::vector<Dictionary> offersAt(LocalHost& host, const std::string& buildingType) {
    return standingOffers(host, host.object("ImperialScene")->data.dictionary("menus").array(buildingType));
}

Dictionary openOffer(LocalHost& host, const Dictionary& offer, const std::string& itemId) {
    // A copy, so that what is written below or by the feature doesn't stay in the offer for its
    // next opening.
    Dictionary data = offer.dictionary("data").copy();
    if (!itemId.empty() && !data.has("itemId")) data.set("itemId", itemId);
    if (offer.boolean("forDragon")) data.set("uuid", DragonController::getActiveDragonInfo().getUuid());
    // A screen is named by itself, what the host itself opens as its operation.
    if (offer.has("screen")) openDialog(offer.text("screen"));
    else if (offer.has("call")) HostRef::named("LuaController").call(offer.text("call"));
    else host.fireEvent(offer.text("event"), data, offer.text("key"));
    // What has changed there is told once.
    if (offer.has("announcement"))
        host.fireEvent("open_UpdateAnnounceView", Dictionary{{"announceType", offer["announcement"]}});
    return data;
}
