// What the game server answers about marked positions. It starts from its canned list.
#include <algorithm>

#include "engine/Files.h"
#include "host/Json.h"
#include "local/LocalHost.h"
#include "local/Objects.h"
#include "local/server/GameServer.h"

namespace {

// Keeps the marks in memory; removing one doesn't touch the file they came from.
class Bookmarks {
public:
    Bookmarks() {
        // Without a readable file the list starts empty.
        const std::string file = files::read(files::dataPath() + "/replies/world.favo.get.json").value_or("{}");
        for (const Value& mark : json::parse(file).value_or(Value()).dictionary().array("favo")) marks_.push_back(mark);
    }

    Value list() const { return Dictionary{{"favo", Array(marks_)}}; }

    Value remove(const Dictionary& params) {
        Dictionary removed{{"pointArray", Array()}, {"serverArray", Array()}};
        const Array points = params.array("point");
        const Array servers = params.array("server");
        // The two arrays belong together by position, so there has to be a server for each point.
        for (std::size_t i = 0; i < points.size(); ++i) {
            const auto isAsked = [&](const Value& mark) {
                const Dictionary each = mark.dictionary();
                // The server has to match too, as the same point number can be marked on several
                // servers.
                return each.integer("point") == points[i].integer() && each.integer("server") == servers[i].integer();
            };
            // Only pairs that were really removed are reported. A pair that is asked for twice is
            // gone the second time and appears once in the reply.
            if (std::erase_if(marks_, isAsked) == 0) continue;
            removed.array("pointArray").add(points[i]);
            removed.array("serverArray").add(servers[i]);
        }
        return removed;
    }

private:
    Values marks_;
};

}  // namespace

void addBookmarks(LocalHost& host) {
    if (!host.hasSampleData()) return;
    // Both handlers share the object, so the next list lacks what was removed.
    const auto marks = std::make_shared<Bookmarks>();
    host.server().handle("world.favo.get", [marks](const Dictionary&) { return marks->list(); });
    host.server().handle("world.favo.delme", [marks](const Dictionary& params) { return marks->remove(params); });
}
