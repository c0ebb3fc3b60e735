// `KnightTitleController`: the titles are the configuration groups `knight_title` and `knight_rank`, with their badges in
// "mate" and what they give in "effect" and "function". The player's state is "worn", "activated" and "ends".
#include <algorithm>
#include <map>

#include "host/GameClock.h"
#include "host/KnightTitleController.h"
#include "host/Notifications.h"
#include "local/Dialogs.h"
#include "local/Effects.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

// Keeps the player's knight title and the badges it takes, and answers for both the controller and
// the server's commands. Putting on a title goes from putOn through refusalOf to wear, which alone
// changes the worn title and its effects. Normal titles only hold their badges while worn; ancient
// titles and contracts use them up. Anything that spends badges for such a title, or works them
// into others, therefore first takes off those held by the worn one. The goods of the type below
// are the badges offered for the screen.
constexpr int kBadges = 19;

// Title needs the name before the class is complete; its constructor, which calls into Knights, is
// defined after it.
class Knights;

// One title as the client reads it: fixed values are copied from the configuration, while its end
// and its unlocking are asked from Knights at each call. It keeps a reference to Knights, so those
// questions need Knights to be alive.
class Title : public LocalObject {
public:
    Title(Knights& knights, LocalHost& host, int id);

private:
    /// Lines of "name;value" by their number: the names, or the values.
    static Dictionary lines(const std::string& list, std::size_t part, const char* prefix);
};

class Knights : public LocalObject {
public:
    // Registers what the client may call. The handlers for the server's commands are added only
    // with sample data; otherwise this object sends commands but does not answer them.
    explicit Knights(LocalHost& host) : LocalObject("KnightTitleController"), host_(host) {
        data.set("activated", Array());
        data.set("ends", Dictionary());
        offer("getShowKnightListRank", [this] {
            Array ranks;
            for (const auto& [rank, row] : host_.configuration().group("knight_rank").dictionary())
                ranks.add(Value(rank).integer());
            return ranks;
        });
        offer("getShowKnightIdsByRank", [this](int rank) {
            Array ids;
            for (const auto& [id, row] : titles().records()) {
                if (row.integer("classify") == rank) ids.add(Value(id).integer());
            }
            return ids;
        });
        offer("getRankName",
              [this](const std::string& rank) { return host_.configuration().row("knight_rank", rank).text("name"); });
        offer("getKnightInfoById", &Knights::title);
        offer("getCurrentOnId", &Knights::worn);
        offer("getCurrentOnInfo", [this] { return title(worn()); });
        offer("GetUseBedgeById", &Knights::inUse);
        // Zero or less means taking the title off, which needs no check.
        offer("canWear", [this](int id) { return id <= 0 || !refusalOf(id); });
        order("startPutOnKnightTitle", [this](int id) {
            host_.server().send("knight.put", Dictionary{{"knightId", id}},
                                [this](const Dictionary& reply) { answered(reply, kTitlePutOn); });
        });
        order("retPutOnKnightTitle", [this](const Dictionary& reply) {
            const int id = reply.integer("knightId");
            // With sample data this goes through putOn, with its checks and payment; otherwise the
            // title is simply worn as the reply says.
            if (host_.hasSampleData()) putOn(id);
            else wear(id);
        });
        order("startComposeBedge", [this](int badge, int count) { change("knight.compose", badge, count); });
        order("startDecBedge", [this](int badge, int count) { change("knight.decompose", badge, count); });
        order("chooseBadges", &Knights::chooseBadges);
        if (!host_.hasSampleData()) return;
        host_.server().handle("knight.put",
                              [this](const Dictionary& params) { return putOn(params.integer("knightId")); });
        // Two badges become one of the tier named in "para2"; the next handler breaks one into two
        // of the tier in "para3".
        host_.server().handle("knight.compose",
                              [this](const Dictionary& params) { return make(params, "para2", 2, 1); });
        host_.server().handle("knight.decompose",
                              [this](const Dictionary& params) { return make(params, "para3", 1, 2); });
    }

    Value getProperty(std::string_view name) override {
        // The list is worked out from the goods, unless the data already holds a value of that
        // name.
        if (name != "DrogenStoneIds" || data.has(name)) return LocalObject::getProperty(name);
        std::string badges;
        for (const auto& [id, row] : host_.configuration().rows("goods")) {
            if (row.integer("type") == kBadges) badges += (badges.empty() ? "" : ";") + id;
        }
        return badges;
    }

    bool isActivated(int id) const {
        const Array all = data.array("activated");
        return std::any_of(all.begin(), all.end(), [&](const Value& each) { return each.integer() == id; });
    }
    bool isRankActivated(int rank) const {
        const Array all = data.array("activated");
        // A rank of 0 or less asks for nothing. Otherwise one activated title of that rank is
        // enough.
        return rank <= 0 || std::any_of(all.begin(), all.end(), [&](const Value& each) {
                   return row(each.integer()).integer("classify") == rank;
               });
    }
    double endOf(int id) const { return data.dictionary("ends").number(std::to_string(id)); }
    // Tells whether putting on the title takes badges. Normal titles need them each time, ancient
    // ones until they are activated, and contracts whenever their end has passed. A contract that
    // is still running can be taken off and put on again without paying.
    bool isBadgeNeeded(int id) const {
        const auto type = static_cast<KnightType>(row(id).integer("type"));
        return type == KnightType::Normal ||
               (type == KnightType::Ancient ? !isActivated(id) : endOf(id) <= getTimeStamp());
    }

    /// What he wears counts from the login on.
    void strengthen() { wear(worn()); }

private:
    Dictionary titles() const { return host_.configuration().group("knight_title").dictionary(); }
    Dictionary row(int id) const { return titles().dictionary(std::to_string(id)); }

    Value title(int id) {
        if (!titles().has(std::to_string(id))) return {};
        // Each title is made at the first request and kept, so later requests get the same object.
        // An unknown id is turned away above and leaves no entry.
        auto& known = records_[id];
        if (!known) known = std::make_shared<Title>(*this, host_, id);
        return known;
    }

    /// A contract that ran out is no longer worn.
    int worn() {
        const int id = data.integer("worn");
        const bool isContract = static_cast<KnightType>(row(id).integer("type")) == KnightType::Contract;
        if (isContract && endOf(id) <= getTimeStamp()) wear(0);
        return data.integer("worn");
    }

    void wear(int id) {
        // Negative ids become 0, so "worn" has a single value for no title.
        data.set("worn", std::max(0, id));
        host_.effects().give("knight title", effectsIn(row(id).text("effect")));
    }

    /// The badges of ancient titles and contracts were used up.
    int inUse(const std::string& badge) {
        const int id = worn();
        if (static_cast<KnightType>(row(id).integer("type")) != KnightType::Normal) return 0;
        const auto badges = split(row(id).text("mate"), '|');
        return static_cast<int>(std::count(badges.begin(), badges.end(), badge));
    }

    Price badgesOf(int id) const {
        Price price;
        // A badge that is named twice makes two entries of one each.
        for (const std::string& badge : split(row(id).text("mate"), '|')) price.items.push_back({badge, 1});
        return price;
    }

    // Answers an empty value when the title can be put on. Building and rank are checked even when
    // no badges are needed, so an activated title has to meet them too.
    Value refusalOf(int id) {
        const KnightTitle wanted(title(id));
        if (!wanted || !wanted.isBuildLvConditionOkToUnlock() || !wanted.isRankConditionOkToUnlock())
            return refusal("knight_refused");
        if (!isBadgeNeeded(id)) return {};
        if (wanted.getType() != KnightType::Normal) {
            for (const auto& [badge, count] : badgesOf(id).items) {
                // These badges will be spent, so those held by the worn title do not count: with 2
                // owned and 1 held, 1 is left.
                if (host_.player().items(badge) - inUse(badge) < count) return refusal("host_badges_refused");
            }
        }
        // A normal title spends nothing and takes the place of the worn one, so badges held by
        // that one may be used again.
        return host_.player().lacks(badgesOf(id));
    }

    Value putOn(int id) {
        if (id <= 0) {
            wear(0);
            return Dictionary();
        }
        if (const Value no = refusalOf(id)) return no;
        const auto type = static_cast<KnightType>(row(id).integer("type"));
        // Must be asked before the title is added to "activated" below; an ancient title would
        // otherwise look paid for.
        if (type != KnightType::Normal && isBadgeNeeded(id)) {
            if (const Value no = host_.player().spend(badgesOf(id))) return no;
            // The end is set only after the payment succeeded, and counts from now.
            if (type == KnightType::Contract)
                data.dictionary("ends").set(std::to_string(id), getTimeStamp() + row(id).number("period"));
        }
        // The test keeps an id from being listed twice when a title is put on again.
        if (!isActivated(id)) data.array("activated").add(id);
        wear(id);
        return Dictionary();
    }

    void change(const char* command, int badge, int count) {
        host_.server().send(command, Dictionary{{"itemId", badge}, {"count", count}},
                            [this](const Dictionary& reply) { answered(reply, MSG_BEDGE_UPDATE); });
    }
    /// Whoever waits hears of a refusal, too.
    void answered(const Dictionary& reply, Notification done) {
        host_.tellRefusal(reply);
        host_.postNotification(done);
    }

    /// `from` badges become `to` of another tier.
    Value make(const Dictionary& params, const char* tier, int from, int to) {
        const std::string badge = params.text("itemId"), other = host_.configuration().field(badge, tier);
        // Rounds down to whole groups: composing with a count of 5 uses 4 badges and makes 2, and
        // the fifth stays.
        const int count = params.integer("count") / from * from;
        // A count below one group becomes 0 and is refused, as is a badge without another tier.
        // Badges held by the worn title cannot be used.
        if (count < from || other.empty() || host_.player().items(badge) - inUse(badge) < count)
            return refusal("host_badges_refused");
        if (const Value no = host_.player().spend({.items = {{badge, count}}})) return no;
        host_.player().addItem(other, count / from * to);
        return Dictionary();
    }

    /// How many, for the badges' screen: it gets the number that goes into the work.
    void chooseBadges(const std::string& badge, bool composes) {
        const int each = composes ? 2 : 1;
        // The limit is in results, not badges, when composing: 7 owned and 1 held leave 6, so at
        // most 3 can be made.
        const int most = (static_cast<int>(host_.player().items(badge)) - inUse(badge)) / each;
        // It shows what is made, or what is broken up.
        const std::string shown = composes ? host_.configuration().field(badge, "para2") : badge;
        host_.dialogs().askCount(shown, host_.text(composes ? "host_badges_compose" : "host_badges_decompose"), most,
                                 [this, each](int count) {
                                     // Turns the choice back into badges to be used, the unit that
                                     // make expects: choosing 2 to compose sends "4".
                                     host_.postNotification(MAG_TOOLNUMSELVIEW_CALLBACK, std::to_string(each * count));
                                 });
    }

    LocalHost& host_;
    std::map<int, std::shared_ptr<Title>> records_;
};

Title::Title(Knights& knights, LocalHost& host, int id) : LocalObject("KnightTitleInfo") {
    const Dictionary row = host.configuration().row("knight_title", std::to_string(id));
    Array badges;
    for (const std::string& badge : split(row.text("mate"), '|')) badges.add(Value(badge).integer());
    data = Dictionary{{"getItemId", id},
                      {"getName", row["name"]},
                      {"getDes", row["description"]},
                      {"getType", row.integer("type")},
                      {"getClassify", row.integer("classify")},
                      {"getPreClassify", row.integer("pre_classify")},
                      {"getPeriodTime", row.number("period")},
                      {"mateVec", badges},
                      {"showDias", lines(row.text("effect"), 0, "knight_effect_")},
                      {"values", lines(row.text("effect"), 1, "")},
                      {"funShowDias", lines(row.text("function"), 0, "")},
                      {"funValues", lines(row.text("function"), 1, "")},
                      {"getEffPMByOrd", Dictionary{{"*", "+"}}},
                      {"getEffFormatByOrd", Dictionary{{"*", "%"}}},
                      {"getFunPMByOrd", Dictionary{{"*", "+"}}},
                      {"getFunFormatByOrd", Dictionary{{"*", ""}}}};
    offer("getEndTime", [&knights, id] { return knights.endOf(id); });
    offer("getBeUnlocked", [&knights, id] { return knights.isActivated(id); });
    // The needed level is fixed here, but the city's level is asked at each call, so a finished
    // building counts at once.
    offer("isBuildLvConditionOkToUnlock", [level = row.integer("level")] {
        return HostRef::named("FunBuildController").call<int>("getMainCityLv") >= level;
    });
    offer("isRankConditionOkToUnlock",
          [&knights, rank = row.integer("pre_classify")] { return knights.isRankActivated(rank); });
}

// Numbers run from 1. "101;5|102;8" with the prefix "knight_effect_" gives "knight_effect_101" and
// "knight_effect_102" for part 0, and 5 and 8 for part 1. An entry that does not have exactly two
// parts is skipped without using up a number, so names and values of one list keep matching.
Dictionary Title::lines(const std::string& list, std::size_t part, const char* prefix) {
    Dictionary result;
    int number = 0;
    for (const std::string& line : split(list, '|')) {
        const auto parts = split(line, ';');
        if (parts.size() == 2)
            result.set(std::to_string(++number),
                       part == 0 ? Value(prefix + parts[0]) : Value(Value(parts[1]).number()));
    }
    return result;
}

}  // namespace

static void addKnights(LocalHost& host) {
    const auto knights = std::make_shared<Knights>(host);
    host.add(knights);
    // The callback holds a plain pointer and relies on the object added to the host above staying
    // alive. Effects are given after the login, when the worn title can be read.
    host.server().afterLogin([titles = knights.get()] { titles->strengthen(); });
}

static const LocalPart part(addKnights);
