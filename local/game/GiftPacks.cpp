// `LiBaoController`: the gift packs on sale, as records of `packs`, and the art that comes with them.
#include "local/game/GiftPacks.h"

#include <algorithm>

#include "engine/Files.h"
#include "host/Notifications.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"

namespace {

// Offers answer at once from "data". Orders only start a fetch, whose result comes later as an
// event.
class GiftPacks : public LocalObject {
public:
    explicit GiftPacks(LocalHost& host) : LocalObject("LiBaoController"), host_(host) {
        order("getExchangeData", [this] { fetch({}); });
        order("getGroupExchangeData", [this](int showType) { fetch(showType); });
        offer("checkGiftFilesOk", &hasArt);
        // True as soon as one pack of that place isn't bought yet; a place without packs gives
        // false.
        offer("hasItemByShowType", [this](const std::string& showType) {
            const Array there = packsOf(showType).array("exchange");
            return std::any_of(there.begin(), there.end(),
                               [](const Value& pack) { return !pack.dictionary().boolean("bought"); });
        });
        offer("getPopItemId", [this] { return data.text("popItemId"); });
        offer("setPopItemId", [this](const std::string& id) { data.set("popItemId", id); });
        offer("setGoldExchangeArray", [this](const Array& ids) { data.set("getGoldExchangeArray", ids); });
    }

    /// What the server tells of one place, and which other places there are.
    Dictionary packsOf(const std::string& showType) const {
        Array packs;
        Array places;
        for (const Value& pack : data.array("packs")) {
            // A pack without a place belongs to "0", so asking for "0" finds it.
            std::string place = pack.dictionary().text("show_type");
            if (place.empty()) place = "0";
            // One entry for each pack, in their order, so a place with three packs is listed three
            // times.
            places.add(place);
            if (place == showType) packs.add(pack);
        }
        return {{"showType", showType}, {"showTypeList", places}, {"exchange", packs}};
    }

private:
    // With a place, only its packs go out, in the event of that view. Without one, all packs go
    // out, and the notification follows the event. Both happen after the caller has returned.
    void fetch(std::optional<int> showType) {
        host_.answerLater([this, showType] {
            if (showType) {
                host_.fireEvent("showLiBaoView", packsOf(std::to_string(*showType)), "onRefreshGroupExchangeData");
            } else {
                host_.fireEvent("push_insertNewLibao", data["packs"]);
                host_.postNotification(GOLDEXCHANGE_LIST_CHANGE);
            }
        });
    }

    /// Nothing is downloaded here: the art comes with this client.
    static bool hasArt(const std::string& pack) {
        // The name becomes part of a path, so one that safeName() turns down counts as having no
        // art.
        const auto name = files::safeName(pack);
        if (!name) return false;
        const std::string art = files::dataPath() + "/art/" + *name;
        // Any one of these files is enough.
        for (const char* ending : {".json", ".png", "_view_v4.jpg", "_view_v4.png"}) {
            if (files::exists(art + ending)) return true;
        }
        return false;
    }

    LocalHost& host_;
};

}  // namespace

// Changes go to the record that the controller itself holds; the first pack with the id is taken.
Dictionary packOf(LocalHost& host, const std::string& id) {
    for (const Dictionary& pack : host.object("LiBaoController")->data.array("packs").records()) {
        if (pack.text("id") == id) return pack;
    }
    return {};
}

static void addGiftPacks(LocalHost& host) {
    const auto packs = std::make_shared<GiftPacks>(host);
    host.add(packs);
    // The handler keeps a plain pointer, which is valid as long as the host holds the object it
    // was given above.
    host.server().handle("exchange.info.showtype", [packs = packs.get()](const Dictionary& params) -> Value {
        return packs->packsOf(params.text("showType"));
    });
}

static const LocalPart part(addGiftPacks);
