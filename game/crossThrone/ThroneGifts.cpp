/*
 * Keeps the king's gifts, with their terms and receivers, for the gift popup. open() builds the
 * list from the despot properties and then asks the server who has received what. That answer
 * comes back through takeReceived(), which replaces the receivers, while takeGiven() adds a single
 * one after a gift. Both find their gift by its id and pass over ids that open() hasn't listed.
 */
#include "game/crossThrone/ThroneGifts.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Tables.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "host/PlayerInfo.h"

// Never below 0: a limit of 2 with three receivers gives 0, not -1.
int ThroneGift::left() const { return std::max(0, limit - static_cast<int>(players.size())); }

void ThroneGifts::open(const std::string& holder) {
    const auto list = [&](const char* field) { return splitString(thrones().getDespotPropertyByKey(field), "|"); };
    // The lists run in parallel: piece i of each describes the same gift. The ids set the number
    // of gifts, and a place with an empty id is skipped.
    const auto ids = list("award_reward"), limits = list("award_num"), colors = list("award_colour");
    const auto texts = list("award_dec"), names = list("award_name"), icons = list("award_icon");
    gifts_.clear();
    for (std::size_t i = 0; i < ids.size(); ++i) {
        if (ids[i].empty()) continue;
        const ThroneGift gift{.id = ids[i],
                              .name = pieceAt(names, i),
                              .des = pieceAt(texts, i),
                              .icon = pieceAt(icons, i),
                              .color = pieceAt(colors, i),
                              .limit = static_cast<int>(tonumber(pieceAt(limits, i))),
                              .players = {}};
        // Of a gift that is named twice the last terms count.
        if (ThroneGift* earlier = own(gift.id)) *earlier = gift;
        else gifts_.push_back(gift);
    }
    // Asked only after the list is filled, since received gifts are matched to its entries.
    CrossThroneManager::requestGiftData(thrones().battleTypeHere(), GlobalData::playerInfo().currentServerId(), holder);
}

// The cast lets both versions share one search; the result is const again. The pointer holds only
// until open() rebuilds the list.
const ThroneGift* ThroneGifts::find(const std::string& id) const { return const_cast<ThroneGifts*>(this)->own(id); }

ThroneGift* ThroneGifts::own(const std::string& id) {
    const auto found =
        std::find_if(gifts_.begin(), gifts_.end(), [&](const ThroneGift& gift) { return gift.id == id; });
    return found == gifts_.end() ? nullptr : &*found;
}

void ThroneGifts::takeReceived(const Dictionary& reply) {
    for (const Dictionary& entry : reply.array("reward").records()) {
        ThroneGift* gift = own(entry.text("rewardId"));
        if (!gift) continue;
        // The reply brings the full list of receivers for a gift, so a repeated answer must
        // replace the old one and not add to it.
        gift->players.clear();
        for (const Dictionary& player : entry.array("player").records()) gift->players.emplace_back(player);
    }
}

void ThroneGifts::takeGiven(const Dictionary& reply) {
    // The id is in "infoDic", while the receiver is read from the reply itself.
    if (ThroneGift* gift = own(reply.dictionary("infoDic").text("rewardId"))) gift->players.emplace_back(reply);
}
