// The material workshop: one material is made after the other, and what is done lands in the bag.
#include <algorithm>
#include <cmath>
#include <sstream>

#include "CommonLib/Format.h"
#include "host/MaterialWorkshop.h"
#include "host/QueueType.h"
#include "local/Deeds.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Queues.h"
#include "local/Tables.h"

namespace {

constexpr int kPlainCells = 5;

// The orders live as text in the queue record's "allId", such as "12;15;15;". The front id is the
// one being made and the rest wait in order, so position 0 means the present work and waiting
// places count from 1.
class Workshop {
public:
    explicit Workshop(LocalHost& host) : host_(host) {}

    // An order for an idle queue starts at once and its position doesn't matter. While work is
    // running, a position above 0 replaces the material waiting there, and any other is put at the
    // end.
    void make(int material, int position) {
        answer([=, this]() -> Value {
            auto ids = materials();
            // A material without a making time in the configuration can't be made, so it is
            // refused before the queue is touched.
            if (host_.configuration().field(std::to_string(material), "crt_cd").empty()) return refusal();
            if (ids.empty()) return begin({material});
            if (position > 0) {
                if (position >= static_cast<int>(ids.size())) return refusal();
                ids[position] = material;
            } else {
                // The list includes the work in hand, so a room of 6 holds one in the making and
                // five waiting.
                if (static_cast<int>(ids.size()) >= room()) return refusal("111401");
                ids.push_back(material);
            }
            keep(ids);
            return {};
        });
    }

    void cancel(int position) {
        answer([=, this]() -> Value {
            auto ids = materials();
            // Position 0 is refused because that material is already being made. Whatever waits
            // behind the erased place moves up by one.
            if (position < 1 || position >= static_cast<int>(ids.size())) return refusal();
            ids.erase(ids.begin() + position);
            keep(ids);
            return {};
        });
    }

    void finish(const Dictionary& queue) {
        const std::string made = queue.text("key");
        // The waiting ids are read here because the record is emptied further down, before they
        // are needed again.
        auto ids = idsOf(queue.text("allId"));
        host_.player().addItem(made, 1);
        host_.deeds().tell({Did::MadeItem, made});
        host_.hint(host_.text("workshop_done", host_.text(host_.configuration().field(made, "name"))));
        // The front id is the material just made. With "12;15;16;" the list goes on as 15, 16.
        if (!ids.empty()) ids.erase(ids.begin());
        record().set("allId", "");
        // What waited goes on once the client has taken what is done.
        host_.answerLater([this, ids] {
            // A new order may have started the queue in the meantime. The waiting ids then go
            // behind it; otherwise the first of them begins now.
            auto ordered = materials();
            const bool isFree = ordered.empty();
            ordered.insert(ordered.end(), ids.begin(), ids.end());
            if (!isFree) keep(ordered);
            else if (!ordered.empty()) begin(ordered);
            host_.postNotification(kWorkshopChanged);
        });
    }

    /// What the present work is worth now, as the workshop's screen shows it.
    double priceOf(const Dictionary& queue) const {
        const Dictionary row = host_.configuration().row(queue.text("key"));
        const double left = std::max(0.0, queue.number("finishTime") - host_.worldTime());
        // The price is the share of time left, rounded to the nearest whole and at least 1: with
        // crt_gold 100, crt_cd 3600 and 900 seconds left it is 25. The inner lower bound keeps a
        // missing crt_cd from dividing by zero.
        return std::max(1.0, std::floor(row.number("crt_gold") * left / std::max(1.0, row.number("crt_cd")) + 0.5));
    }

    void openCell() {
        // `cell` is one less than the present count, so count + 1 is written as `cell + 2` and the
        // unchanged count as `cell + 1`.
        const int cell = player().integer("materialBackup") - 1;
        // The configuration rows have a gap: cells 0 to 4 use 100101 to 100105, while cell 5 goes
        // on at 100151.
        const int row = cell < kPlainCells ? 100101 + cell : 100146 + cell;
        std::string cost = host_.configuration().field(std::to_string(row), "queue_unlock");
        // A cost is the kind and the amount with a bar between them; a row without one falls back
        // to 2000 of kind 5, which is gold.
        if (cost.empty()) cost = "5|2000";
        const std::size_t split = cost.find('|');
        const int kind = Value(cost.substr(0, split)).integer();
        const double amount = Value(cost.substr(split + 1)).number();
        Dictionary answer{{"materialBackup", cell + 2}};
        constexpr int kGold = 5;
        // The payment comes first, and `no` holds its refusal. The count grows only if `no` is
        // empty.
        const Value no =
            host_.player().spend(kind == kGold ? Price{.gold = amount} : Price{.resources = {{kind, amount}}});
        constexpr const char* kNames[] = {"wood", "stone", "iron", "food"};
        player().set("materialBackup", cell + (no ? 1 : 2));
        if (no) answer.set("materialBackup", cell + 1);
        else if (kind < static_cast<int>(std::size(kNames))) answer.set(kNames[kind], amount);
        // The notification goes out even after a refusal, then with the old count. Gold is read
        // only here, when the answer is given.
        host_.answerLater([this, no, answer, isGold = kind == kGold]() mutable {
            if (!host_.tellRefusal(no) && isGold) answer.set("gold", host_.player().gold());
            host_.postNotification(kCellOpened, answer);
        });
    }

private:
    // Reverses `joined`: "12;15;" gives 12 and 15, since the closing semicolon adds no empty id.
    // Empty text gives an empty list.
    static std::vector<int> idsOf(const std::string& all) {
        std::vector<int> ids;
        std::istringstream list(all);
        for (std::string id; std::getline(list, id, ';');) ids.push_back(Value(id).integer());
        return ids;
    }
    static std::string joined(const std::vector<int>& ids) {
        std::string all;
        for (const int id : ids) all += std::to_string(id) + ";";
        return all;
    }

    Dictionary player() const { return host_.player().record(); }
    int queue() const { return HostRef::named("QueueController").call<int>("getQID", TYPE_MATE); }
    Dictionary record() const { return host_.queues().record(queue()); }
    std::vector<int> materials() const {
        // A queue at rest counts as empty whatever its record still says; `make` relies on this to
        // know that it must start the work.
        return host_.queues().isWorking(queue()) ? idsOf(record().text("allId")) : std::vector<int>();
    }
    void keep(const std::vector<int>& ids) { record().set("allId", joined(ids)); }
    int room() const {
        const int capacity = player().integer("materialBackup");
        // Once the VIP time has passed, at most 6 places count: a capacity of 8 becomes 6, while
        // one of 4 stays 4.
        return player().number("vipEndTime") > host_.worldTime() ? capacity : std::min(capacity, kPlainCells + 1);
    }

    // Needs at least one id, because the front one gives the key and the time. The whole list goes
    // into "allId", the front included.
    Value begin(const std::vector<int>& ids) {
        const HostRef utils = HostRef::named("CCCommonUtilsForLua");
        const double base = host_.configuration().row(std::to_string(ids.front())).number("crt_cd");
        // Effect 248 counts in steps of 60 seconds and comes off before effect 204 is applied.
        // Large effects could take the time below zero, so the start uses at least one second.
        const double seconds = portion(base - 60 * utils.call<double>("getEffectValueByNum", 248), 100,
                                       100 + utils.call<double>("getEffectValueByNum", 204));
        const Dictionary reply = host_.queues().start(
            TYPE_MATE, std::max(1.0, seconds), {{"key", ids.front()}, {"itemId", ids.front()}, {"allId", joined(ids)}});
        return reply.has("errorCode") ? Value(reply) : Value();
    }

    // The order runs inside the later answer, so it sees the queue as it is then. The screen is
    // notified after a refusal too.
    void answer(const std::function<Value()>& order) {
        host_.answerLater([this, order] {
            host_.tellRefusal(order());
            host_.postNotification(kWorkshopChanged);
        });
    }

    LocalHost& host_;
};

}  // namespace

static void addWorkshop(LocalHost& host) {
    host.player().eachDay([&host] { host.object("EquipmentController")->data.set("m_curCDMateNum", 0); });
    // Each callback below holds a share of the workshop, which keeps it alive as long as one of
    // them is registered.
    const auto workshop = std::make_shared<Workshop>(host);
    host.object("FlyHint")->offer(
        "createNoWait", [&host](const std::string&, const std::string&, const std::string& text) { host.hint(text); });
    const auto tools = host.object("ToolController");
    tools->order("startMakeTool", [workshop](int material, int position) { workshop->make(material, position); });
    tools->order("cancelMakeTool", [workshop](int position) { workshop->cancel(position); });
    tools->order("addMakeToolQueue", [workshop](int) { workshop->openCell(); });
    // A work that is due ends by the clock.
    host.object("QueueController")->order("autoHavestMateTool", [&host](int, int) {
        host.answerLater([&host] { host.postNotification(kWorkshopChanged); });
    });
    // Without sample data, neither the end of a work nor its price is handled here.
    if (!host.hasSampleData()) return;
    host.queues().whenDone(TYPE_MATE, [workshop](const Dictionary& queue) { workshop->finish(queue); });
    host.queues().priceBy(TYPE_MATE, [workshop](const Dictionary& queue) { return workshop->priceOf(queue); });
}

static const LocalPart part(addWorkshop);
