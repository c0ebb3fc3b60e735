// What the game server answers about marked positions. It starts from its canned list.
#include "host/KeyValueStore.h"
#include "local/Dialogs.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"

namespace {

// The marks live in memory, in the order in which they were added. A mark is known by its point
// and server together; the name and type play no part in that.
class Bookmarks {
public:
    explicit Bookmarks(LocalHost& host) {
        for (const Value& mark : host.server().canned("world.favo.get").array("favo")) marks_.push_back(mark);
    }

    /// A tile of a kingdom has one mark: a second one takes its place.
    Value add(const Dictionary& mark) {
        // Erasing first also makes this the way to edit: a changed mark sent for the same tile
        // replaces the old one and moves to the end.
        std::erase_if(marks_, [&](const Value& known) {
            return known.dictionary()["point"] == mark["point"] && known.dictionary()["server"] == mark["server"];
        });
        marks_.push_back(mark);
        return mark;
    }
    Value list() const { return Dictionary{{"favo", Array(marks_)}}; }

    Value remove(const Dictionary& params) {
        Dictionary removed{{"pointArray", Array()}, {"serverArray", Array()}};
        const Array points = params.array("point");
        const Array servers = params.array("server");
        // The two lists run side by side: the first point belongs to the first server, and so on.
        // A mark must match both numbers of a pair.
        for (std::size_t i = 0; i < points.size(); ++i) {
            const auto isAsked = [&](const Value& mark) {
                const Dictionary each = mark.dictionary();
                return each.integer("point") == points[i].integer() && each.integer("server") == servers[i].integer();
            };
            // A pair that matches no mark is left out, so the answer names only what was really
            // removed.
            if (std::erase_if(marks_, isAsked) == 0) continue;
            removed.array("pointArray").add(points[i]);
            removed.array("serverArray").add(servers[i]);
        }
        return removed;
    }

private:
    Values marks_;
};

/// The host's editor of a marked position: a new one, or one that is there already.
class Editor : public LocalObject {
public:
    explicit Editor(LocalHost& host) : LocalObject("AddFavorite"), host_(host) {
        order("create", [this](int index, const std::string& name, int type, bool isNew) {
            DialogContent content;
            content.title = host_.text("host_bookmark");
            content.text = host_.text("host_bookmark_name");
            content.input = name;
            for (const char* kind : {"108505", "108506", "108520", "104738"})
                content.choices.push_back(host_.text(kind));
            // A type outside 0 to 3 has no choice in the list, so the first one is preselected.
            content.choice = type >= 0 && type < 4 ? type : 0;
            content.yesTitle = host_.text("host_save");
            content.cancel = true;
            // Settled when the dialog opens and kept by its function, so the mark goes to this
            // place even if the player has moved on before saving.
            const Dictionary place = isNew ? shownPlace(index) : placeOf(index, name, type);
            content.yes = Function([this, place](const Values& chosen) -> Value {
                // The second value is the name and the third the chosen type. A missing one
                // becomes an empty name or type 0.
                save(place, chosen.size() > 1 ? chosen[1].text() : "", chosen.size() > 2 ? chosen[2].integer() : 0);
                return {};
            });
            return std::make_shared<HostDialog>(ref(&host_.popups()), content);
        });
    }

private:
    /// A mark that is there already may lie in another kingdom.
    Dictionary placeOf(int index, const std::string& name, int type) const {
        // The caller names no kingdom, so the mark is found by its point, name and type together,
        // and its record tells the kingdom.
        for (const Value& mark : host_.server().ask("world.favo.get", {}).dictionary().array("favo")) {
            const Dictionary known = mark.dictionary();
            if (known.integer("point") == index && known.text("name") == name && known.integer("type") == type)
                return known;
        }
        // No mark matches, so the tile is taken to lie in the kingdom now shown.
        return shownPlace(index);
    }
    Dictionary shownPlace(int index) const {
        const Dictionary tile = HostRef::named("WorldController").call<Dictionary>("getCityInfoByIndex", index);
        return {{"point", index},
                {"server", host_.player().record()["currentServerId"]},
                {"cityType", tile.integer("cityType")},
                {"resType", tile.integer("resType")}};
    }

    void save(const Dictionary& place, const std::string& name, int type) {
        // Copied, because the place belongs to the dialog's function and must not take on the name
        // and type.
        Dictionary mark = place.copy();
        mark.set("name", name);
        mark.set("type", type);
        mark.set("createTime", host_.worldTime());
        // The event and the hint wait for the answer, and the event carries the mark as the server
        // returned it.
        host_.server().send("world.favo.add", mark, [this](const Dictionary& saved) {
            host_.fireEvent("favoriteListMsg", saved, "addFavorite");
            host_.hint(host_.text("host_bookmark_saved"));
        });
    }

    LocalHost& host_;
};

}  // namespace

static void addBookmarks(LocalHost& host) {
    host.add(std::make_shared<Editor>(host));
    // Who asks for the list names the group that it opens with.
    host.object("FavoriteList")->order("open", [&host](const Dictionary& screen) {
        // Stored before the event, so that the number is in place by the time the view opens.
        KeyValueStore::set("Favor_open_num", screen.integer("openNum"));
        host.fireEvent("openFavoriteListView");
    });
}

static const LocalPart objects(addBookmarks);
static const ServerPart<Bookmarks> part{{"world.favo.get", &Bookmarks::list},
                                        {"world.favo.add", &Bookmarks::add},
                                        {"world.favo.delme", &Bookmarks::remove}};
