// `AvatarController`. `skins` is the catalogue by item, `wardrobe` holds what the player owns, `worn` the item worn for
// each type.
#include <algorithm>
#include <map>

#include "engine/Files.h"
#include "engine/Texture.h"
#include "game/avatar/AvatarNotifications.h"
#include "host/AvatarType.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"

namespace {

// Queries go through `find`, which completes a record of the catalogue, and `worn`, which builds
// on it. Putting on a skin and using its item both end in `wear`. What is tried on is kept apart
// in `triedOn_` and never enters `worn`.
class Skins : public LocalObject {
public:
    explicit Skins(LocalHost& host) : LocalObject("AvatarController"), host_(host) {
        offer("dumpAvatarListForLua", [this](const Value& handler) {
            const Dictionary skins = data.dictionary("skins").copy();
            for (const auto& [item, skin] : skins) {
                // The handler's answer steers the walk: anything that reads as false ends it.
                if (!handler({find("getItemId", item)}).boolean()) return;
            }
        });
        offer("dumpWardrobeForLua", [this](const Value& handler) {
            for (const Value& record : data.array("wardrobe")) {
                // What is worn is told by its status alone.
                const Dictionary skin = find("getStatusId", record.dictionary().text("status")).dictionary();
                const bool isWorn =
                    worn(skin.text("getAvatarType")).dictionary().text("getItemId") == skin.text("getItemId");
                // A worn skin is passed over without calling the handler, and the walk goes on.
                // For the rest, a false answer ends it.
                if (!isWorn && !handler({record}).boolean()) return;
            }
        });
        offer("getAvatarInfoByGoodsId", [this](const std::string& item) { return find("getItemId", item); });
        offer("getAvatarInfoByStatusId", [this](const std::string& status) { return find("getStatusId", status); });
        offer("getActiveAvatarInfoByType", [this](const std::string& type) { return worn(type); });
        offer("getActiveItemByType", [this](const std::string& type) {
            const Value skin = worn(type);
            // With nothing worn the type itself is the answer, the same number that stands for the
            // classic look in tryOn.
            return skin ? skin.dictionary().text("getItemId") : type;
        });
        offer("getActiveStatusByType",
              [this](const std::string& type) { return worn(type).dictionary().integer("getStatusId"); });
        order("startActiveAvatar", [this](const std::string& status) {
            host_.answerLater([this, status] {
                // Worn first and announced second, so that listeners read the new state. A status
                // that the catalogue does not know changes nothing, but is still answered.
                wear(find("getStatusId", status).dictionary());
                host_.postNotification(MSG_AVATAR_ACTIVE_WARDROBE_STATUS_BACK);
            });
        });
        order("startCancelAvatar", [this](const std::string& type) {
            host_.answerLater([this, type] {
                // Without an entry the type falls back to its classic look. The removal has to
                // come before the redraw, which shows what is worn at that moment.
                data.dictionary("worn").remove(type);
                redraw();
                host_.postNotification(MSG_AVATAR_STATUS_CANCEL_BACK);
            });
        });
        offer("pictureFor", [this](int type) -> std::string {
            // What is tried on goes before what is worn. If it is a type's own number, no skin is
            // found and the result is empty, even when another skin is worn.
            const auto* tried = findIn(triedOn_, type);
            const Dictionary skin = tried ? find("getItemId", std::to_string(*tried)).dictionary()
                                          : worn(std::to_string(type)).dictionary();
            if (skin.empty()) return "";
            // The sheet is added before the name is handed out, so that the caller can look the
            // frame up in the cache.
            SpriteFrameCache::getInstance().addSheet(files::dataPath() + "/art/avatar_icon.json");
            return "avatar_zhanshi_" + skin.text("getName") + ".png";
        });
        // A skin's item has been used: it is the player's from now on, and worn.
        offer("takeItem", [this](const std::string& item) {
            const Dictionary skin = find("getItemId", item).dictionary();
            if (skin.empty()) return;
            const double seconds = skin.number("seconds");
            Array wardrobe = data.array("wardrobe");
            // The wardrobe is searched by status rather than by item, so items that lead to the
            // same status share one record.
            const auto owned = std::find_if(wardrobe.begin(), wardrobe.end(), [&](const Value& record) {
                return record.dictionary().text("status") == skin.text("getStatusId");
            });
            Dictionary record =
                owned == wardrobe.end() ? Dictionary{{"status", skin["getStatusId"]}} : owned->dictionary();
            // A second item of a skin adds its time to the first.
            const double from = std::max(static_cast<double>(host_.worldTime()), record.number("endTime"));
            // An end of -1 means that the skin stays for good, and an item without a positive time
            // sets it. A record that already has a negative end is left alone, so a timed item
            // cannot shorten it.
            if (record.number("endTime") >= 0) record.set("endTime", seconds > 0 ? from + seconds : -1);
            if (owned == wardrobe.end()) wardrobe.add(record);
            data.set("wardrobe", wardrobe);
            // Comes after the wardrobe is stored, because `wear` looks there for the end time.
            wear(skin);
            host_.postNotification(MSG_AVATAR_ITEM_USE);
        });
    }

    /// What is tried on shows in place of what is worn, until the player has looked enough.
    void observe() {
        CCSafeNotificationCenter::registerScriptObserver(
            this, [this](const Value& item) { tryOn(item.integer()); }, MSG_TMP_SKIN_CHANGE);
        CCSafeNotificationCenter::registerScriptObserver(
            this,
            [this](const Value& type) {
                // This notification carries a type, while the one above carries an item. Dropping
                // the entry brings back what is worn.
                triedOn_.erase(type.integer());
                redraw();
            },
            kStatusTimeChanged);
    }

private:
    void tryOn(int item) {
        const Dictionary skin = find("getItemId", std::to_string(item)).dictionary();
        // A type's own number stands for the classic look.
        triedOn_[skin.empty() ? item : skin.integer("getAvatarType")] = item;
        redraw();
    }
    // Both places that show the player's city are refreshed: the city scene and his own tile on
    // the world map.
    static void redraw() {
        HostRef::named("ImperialScene").call("showSkins");
        const HostRef world = HostRef::named("WorldController");
        HostRef::named("WorldMapView").call("redrawTile", world.call<int>("getSelfCityIndex"));
    }

    /// A skin of the catalogue as features read it, by one of its numbers.
    Value find(std::string_view by, const std::string& number) const {
        // The missing fields are filled in before the comparison, since a search by `getItemId`
        // would otherwise pass over records that carry their item only as a key. The search ends
        // at the first match.
        for (auto [item, skin] : data.dictionary("skins").records()) {
            if (!skin.has("getItemId")) skin.set("getItemId", item);
            if (!skin.has("isResOk")) skin.set("isResOk", true);
            if (skin.text(by) == number) return skin;
        }
        // An empty value stands for no skin; callers test for it or read it as an empty
        // dictionary.
        return {};
    }
    // A type with nothing worn is looked up as "-", which finds nothing as long as no item has
    // that id.
    Value worn(const std::string& type) const { return find("getItemId", data.dictionary("worn").text(type, "-")); }

    void wear(const Dictionary& skin) {
        if (skin.empty()) return;
        // Has to exist before the next line, or the first skin put on would have no dictionary in
        // `data` to be written to.
        if (!data["worn"].isDictionary()) data.set("worn", Dictionary());
        data.dictionary("worn").set(skin.text("getAvatarType"), skin["getItemId"]);
        for (const Dictionary& record : data.array("wardrobe").records()) {
            // The end time is passed on to `GlobalData` under the skin's status. A skin that has
            // no record in the wardrobe is worn without touching the times there.
            if (record["status"] != skin["getStatusId"]) continue;
            Dictionary times = host_.object("GlobalData")->data.dictionary("getEndTimeByStatus");
            times.set(skin.text("getStatusId"), record["endTime"]);
        }
        redraw();
    }

    LocalHost& host_;
    /// Items by type.
    std::map<int, int> triedOn_;
};

}  // namespace

static void addSkins(LocalHost& host) {
    auto skins = std::make_shared<Skins>(host);
    // Must come before the line below, which moves the pointer away.
    skins->observe();
    host.add(std::move(skins));
    host.object("UIComponent")->order("onPopupReturnClick", [](const Value&, int event) {
        constexpr int kTakeOff = 1;
        // Popup events other than this one are ignored, and the type is fixed to the castle's.
        if (event == kTakeOff) HostRef::named("AvatarController").call("startCancelAvatar", int{AvatarType_Castle});
    });
}

static const LocalPart part(addSkins);
