// The fight for the kingdom's throne: every few minutes somebody else takes it.
#include <string>
#include <vector>

#include "local/Events.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

// rivals_ keeps the seconds of finished holds, since_ the start of the running one. board() adds
// the two for the holder, and watch() books the running hold when the throne passes on.
class ThroneFight {
public:
    explicit ThroneFight(LocalHost& host) : host_(host) {
        begin();
        // The first holder seems to have sat for 40 seconds already, so the first change comes
        // after 260.
        since_ -= 40;
        host.timers().schedule([this] { watch(); }, 1);
    }

    Value board() const {
        const double now = host_.worldTime(), held = (now - since_) * 1000;
        Array rows;
        for (const Rival& rival : rivals_) {
            const bool isHolder = &rival == &rivals_[holder_];
            rows.add(Dictionary{{"type", rival.type},
                                {"id", rival.id},
                                {"name", rival.name},
                                {"server", 12},
                                {"icon", rival.icon},
                                {"picVer", 0},
                                {"time", rival.seconds * 1000 + (isHolder ? held : 0)}});
        }
        const Array list = rankedBy("time", rows);
        int place = 0;
        for (Dictionary row : list.records()) row.set("rank", ++place);
        const Rival& holder = rivals_[holder_];
        return Dictionary{{"endTime", end_ * 1000},
                          {"curId", holder.id},
                          {"curName", holder.name},
                          {"curTime", held},
                          {"curServer", 12},
                          {"curType", holder.type},
                          {"list", list}};
    }

private:
    struct Rival {
        int type;
        std::string id;
        std::string name;
        std::string icon;
        double seconds;
    };

    // holder_ is left alone, so whoever won the last fight begins the next one on the throne, with
    // the seconds of all rivals back at their first values.
    void begin() {
        constexpr double kFight = 7200;
        since_ = host_.worldTime();
        end_ = since_ + kFight;
        rivals_ = {{0, "700000009", "Sigrun", "g012", 1260},
                   {1, "a17", "The Long Watch", "", 1300},
                   {0, "700000004", "Osric", "g021", 900},
                   {0, "700000003", "Linnet", "", 420},
                   {1, "a21", "Ashen Shield", "", 180}};
    }

    void watch() {
        constexpr double kHold = 300;
        const double now = host_.worldTime();
        if (now >= end_) {
            host_.hint(host_.text("host_throne_won", rivals_[holder_].name));
            begin();
        }
        // After begin() since_ is new as well, so a fight doesn't open with a change.
        if (now - since_ < kHold) return;
        // Booked for the old holder before since_ and holder_ move on: Sigrun with 1260 has 1560
        // after 300 seconds, and index 1 follows. After index 4 comes 0 again.
        rivals_[holder_].seconds += now - since_;
        since_ = now;
        holder_ = (holder_ + 1) % rivals_.size();
        host_.push("push.throne.occupy.change", Dictionary{{"curId", rivals_[holder_].id}});
    }

    LocalHost& host_;
    std::vector<Rival> rivals_;
    std::size_t holder_ = 0;
    double since_ = 0;
    double end_ = 0;
};

}  // namespace

static const ServerPart<ThroneFight> part{{"Get.FightOfKing.Info", &ThroneFight::board}};
