// What the game server knows of the hunt for lost heirlooms: the rows of the group `collect_treasure` tell which deed
// brings how many, those of `collect_treasure_rank` what the places win.
#include <array>
#include <memory>
#include <set>
#include <string>

#include "host/AllianceManager.h"
#include "local/Events.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Tasks.h"

namespace {

constexpr const char* kEvent = "58002";

// Completed tasks bring heirlooms as ordinary items, and the number the player holds is his score.
// ranking sets that number among fixed rivals, and end pays the place that ranking reports.
class TreasureHunt {
public:
    explicit TreasureHunt(LocalHost& host) : host_(host), treasure_(host.configuration().field(kEvent, "item_show")) {
        ways_ = Tasks::create(host, [this](const Tasks::Task& way) { find(way); });
        for (const auto& [id, row] : host.configuration().group("collect_treasure").dictionary())
            ways_->add(std::string(id));
        whenOver(host, kEvent, [this] { end(); });
    }

    /// Others stand at the same counts all the time.
    Value ranking() const {
        struct Lord {
            const char* name;
            const char* alliance;
            int count;
        };
        // Must stay sorted from the highest count to the lowest, since the loop below puts the
        // player in front of the first rival he beats.
        constexpr std::array<Lord, 12> kLords{{{"Sigrun", "NTH", 96},
                                               {"Oswin", "", 81},
                                               {"Grimwald", "HRT", 74},
                                               {"Ysolde", "NTH", 52},
                                               {"Bram", "", 41},
                                               {"Dagny", "OAK", 33},
                                               {"Ivo", "", 27},
                                               {"Maud", "HRT", 19},
                                               {"Ragnar", "NTH", 12},
                                               {"Thea", "", 9},
                                               {"Wulfric", "OAK", 5},
                                               {"Clemence", "", 2}}};
        const int own = static_cast<int>(host_.player().items(treasure_));
        Array list;
        // Places count from 1, and -1 means that the player isn't ranked.
        int place = -1;
        const auto addOwn = [&] {
            // Lets the player in once at most, and not at all without a find.
            if (place > 0 || own <= 0) return;
            list.add(Dictionary{
                {"name", GlobalData::playerInfo().name()}, {"abbr", AllianceInfo::own().shortName()}, {"count", own}});
            place = static_cast<int>(list.size());
        };
        for (const Lord& lord : kLords) {
            // A tie goes to the rival. With 41 the player stands behind Bram, who has 41 too, and
            // takes place 6 ahead of Dagny.
            if (own > lord.count) addOwn();
            list.add(Dictionary{{"name", lord.name}, {"abbr", lord.alliance}, {"count", lord.count}});
        }
        // Catches a player who beats nobody: with 1 or 2 he comes last, at place 13.
        addOwn();
        return Dictionary{{"rank", list}, {"selfCount", own}, {"selfRank", place}};
    }

    Value prizes() const {
        Array bands;
        for (const auto& [id, row] : host_.configuration().rows("collect_treasure_rank"))
            bands.add(Dictionary{{"info", host_.player().rewardsOf(row.text("rewards"))}});
        return Dictionary{{"configs", bands}};
    }

    // Both ends of a band belong to it. The loop doesn't stop at a match, so bands that overlapped
    // would each pay. An unranked player has -1, which lies below any band that starts at 1.
    void end() {
        const int place = ranking().dictionary().integer("selfRank");
        for (const auto& [id, band] : host_.configuration().rows("collect_treasure_rank")) {
            if (place >= band.integer("from") && place <= band.integer("to"))
                payPlace(host_, "event_heirlooms", place, host_.player().rewardsOf(band.text("rewards")));
        }
    }

private:
    void find(const Tasks::Task& way) {
        if (way.state != Tasks::Complete) return;
        // It goes on bringing them.
        ways_->add(way.id);
        // A cure of several kinds of soldiers is told for each of them.
        if (refusalAfter(host_, kEvent) || !justFound_.insert(way.id).second) return;
        // Reached once for each way until its find has been told, because insert fails while the
        // id is still in justFound_. A row that doesn't say how many it brings gives one.
        host_.player().give({itemReward(treasure_, Value(host_.configuration().field(way.id, "brings")).number(1))});
        host_.answerLater([this, id = way.id] {
            // From here on the same way can bring something again. The count below is read now and
            // not at the find, so it includes what other ways have brought in the meantime.
            justFound_.erase(id);
            host_.push("push.collectactivity.new", Dictionary{{"count", host_.player().items(treasure_)}});
        });
    }

    LocalHost& host_;
    std::string treasure_;
    std::shared_ptr<Tasks> ways_;
    /// The ways whose find is still to be told.
    std::set<std::string> justFound_;
};

const ServerPart<TreasureHunt> part{{"collectActivity.rank", &TreasureHunt::ranking},
                                    {"collectActivity.rankconfigs", &TreasureHunt::prizes}};

}  // namespace
