// What the game server answers about the seven days' offers: whose turn it is on each page, the boxes, and the lucky draw.
#include <algorithm>
#include <map>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "local/LocalObject.h"
#include "local/ServerPart.h"

namespace {

// A purchase arrives through `bought` and moves the progress of its page; `open` and `draw` then
// live on that progress, and `tell` reports it. The pages themselves are read from the data at
// each call, while progress and opened boxes are kept in this object.
class SevenDayPay {
public:
    explicit SevenDayPay(LocalHost& host) : host_(host) {}

    Value tell(const Dictionary& params) {
        const Dictionary page = pageOf(params);
        if (page.empty()) return refusal();
        const Progress& progress = progressOf(params);
        // Both lists are ids with a semicolon after each, such as "a;b;". The first names the
        // boxes of this page, whether reached or not; the second names the opened boxes of all
        // pages together.
        std::string boxes, opened;
        for (const auto& [id, rewards] : page.dictionary("boxes")) boxes += std::string(id) + ";";
        for (const std::string& id : opened_) opened += id + ";";
        // Time left until the next pack opens. It stops at 0, which is also what a page without a
        // purchase gives once the world time is past 0.
        Dictionary reply{{"countdown", std::max(0.0, progress.opensAt - host_.worldTime())},
                         {"drawcount", progress.draws},
                         {"curstage", progress.bought},
                         {"datas", page["stages"]},
                         {"can_receive_reward", boxes},
                         {"receive_reward", opened}};
        if (page.has("prizes")) {
            reply.set("luckdrawcofig", prizesOf(page));
            reply.set("drawhistory", page["history"]);
        }
        return reply;
    }

    // The request is answered by the box's id alone, so the first page that has such a box
    // decides. Nothing is opened or counted here.
    Value look(const Dictionary& params) const {
        for (const Dictionary& page : pages().records()) {
            const Dictionary boxes = page.dictionary("boxes");
            if (boxes.has(params.text("id"))) return Dictionary{{"reward_arr", boxes[params.text("id")]}};
        }
        return refusal();
    }

    Value open(const Dictionary& params) {
        const Dictionary page = pageOf(params);
        const std::string id = params.text("id");
        const int stage = stageOf(page, "id", id);
        // The check for more than 0 matters: stageOf gives 0 for an unknown id, and 0 would pass
        // as reached. With two stages bought, the box of stage 2 opens and that of stage 3 is
        // refused.
        const bool isReached = stage > 0 && stage <= progressOf(params).bought && page.dictionary("boxes").has(id);
        // The insertion is tried only for a box that is reached, so a refused request leaves no
        // mark. It fails for an id that is already there, which keeps a box from paying twice.
        if (!isReached || !opened_.insert(id).second) return refusal();
        return Dictionary{{"reward", host_.player().give(page.dictionary("boxes").array(id))}};
    }

    Value draw(const Dictionary& params) {
        const Dictionary page = pageOf(params);
        Progress& progress = progressOf(params);
        const Array prizes = page.array("prizes");
        if (prizes.empty() || progress.draws <= 0) return refusal();
        // Counted down before the reply is put together, so that `drawcount` tells what is left
        // after this draw.
        --progress.draws;
        std::vector<double> weights;
        // A prize without a weight counts as 1. Weights of 1 and 3 come up in one draw of four and
        // three of four.
        for (const Dictionary& prize : prizes.records()) weights.push_back(prize.number("weight", 1));
        std::discrete_distribution<std::size_t> choose(weights.begin(), weights.end());
        const Dictionary prize = prizes[choose(random_)].dictionary();
        Dictionary reply{{"id", prize["id"]}, {"drawcount", progress.draws}};
        if (!prize.has("vip")) {
            reply.set("reward", host_.player().give(prize.array("reward")));
            return reply;
        }
        Dictionary player = host_.player().record();
        // The time is added to whichever is later, the present end or now, so running time is kept
        // and a lapsed one starts afresh. At time 800 a prize of 100 turns an end of 1000 into
        // 1100, and an end of 500 into 900.
        const double end = std::max(player.number("vipEndTime"), host_.worldTime()) + prize.number("vip");
        player.set("vipEndTime", end);
        host_.player().showChanges();
        // Told times 1000, as in prizesOf, while the player's record keeps the unscaled number.
        reply.set("buff", Dictionary{{"endTime", end * 1000}});
        return reply;
    }

    /// The next pack opens after a while, and each brings a draw where there is one.
    void bought(const std::string& packId) {
        // The pack does not say which page it belongs to, so all are searched. The index found
        // here is the same number that requests send as `page`, and both lead to the same entry of
        // `progress_`.
        for (std::size_t i = 0; i < pages().size(); ++i) {
            const Dictionary page = pages()[i].dictionary();
            const int stage = stageOf(page, "exchangeid", packId);
            if (stage == 0) continue;
            Progress& progress = progress_[static_cast<int>(i)];
            // Buying an earlier stage again does not set the page back: after stage 3, a purchase
            // of stage 2 leaves 3.
            progress.bought = std::max(progress.bought, stage);
            progress.draws += page.has("prizes") ? 1 : 0;
            progress.opensAt = host_.worldTime() + page.number("wait");
        }
    }

private:
    // `progress_` makes an entry with these values the first time a page is asked for, so a page
    // that nobody has bought from needs no preparation.
    struct Progress {
        int bought = 0;
        /// The first draw is a gift.
        int draws = 1;
        // A point in world time, not a length of time.
        double opensAt = 0;
    };

    Array pages() const { return host_.object("SevenDayPay")->data.array("pages"); }
    Dictionary pageOf(const Dictionary& params) const { return pages()[params.integer("page")].dictionary(); }
    // Looking up may add the entry, which is why `tell` cannot be const. The reference stays good
    // when other pages are added, as a map does not move its entries.
    Progress& progressOf(const Dictionary& params) { return progress_[params.integer("page")]; }
    /// The number of the stage that has this in one of its fields; 0 for none.
    static int stageOf(const Dictionary& page, std::string_view field, const std::string& value) {
        for (const Value& stage : page.array("stages")) {
            if (stage.dictionary().text(field) == value) return stage.dictionary().integer("stage");
        }
        return 0;
    }

    // Tells the prizes without their weights and rewards: an id, and for a prize of time also when
    // the player's present time ends.
    Array prizesOf(const Dictionary& page) const {
        Array prizes;
        for (const Dictionary& prize : page.array("prizes").records()) {
            Dictionary told{{"id", prize["id"]}};
            if (prize.has("vip")) {
                const Dictionary player = host_.player().record();
                told.set("buff", 1);
                told.set("endTime", player.number("vipEndTime") * 1000);
            }
            prizes.add(told);
        }
        return prizes;
    }

    LocalHost& host_;
    /// By the server's number of the page.
    std::map<int, Progress> progress_;
    // One set for all pages, so box ids must differ between pages: an id opened on one is refused
    // on the others too.
    std::set<std::string> opened_;
    // The seed is fixed, so a new object starts from the same random sequence.
    std::mt19937 random_{7};
};

const ServerPart<SevenDayPay> part{{"sevenday.info", &SevenDayPay::tell},
                                   {"sevenday.look.reward", &SevenDayPay::look},
                                   {"sevenday.reward", &SevenDayPay::open},
                                   {"sevenday.lucky.draw", &SevenDayPay::draw},
                                   {Did::BoughtPack, &SevenDayPay::bought, &Deed::id}};

}  // namespace
