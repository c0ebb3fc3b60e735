// `FunBuildController` and `QueueController`. Everything about buildings follows from `imperialInfo` of `GlobalData`.
#include <algorithm>
#include <vector>

#include "host/enums.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"

namespace {

/// A building's id is its type times this, plus its number.
constexpr int kBuildingsOfType = 1000;

class City : public LocalObject {
public:
    explicit City(LocalHost& host) : LocalObject("FunBuildController"), host_(host) {
        offer("getFunbuildForLua", [this](const Value& id) { return building(id.text()); });
        offer("getFunBuildInfoByUuid", [this](const std::string& uuid) {
            return best([&](const Dictionary& b) { return b.text("uuid") == uuid; });
        });
        offer("getMainCityLv", [this] { return building(std::to_string(FUN_BUILD_MAIN_CITY_ID)).dictionary().integer("level"); });
        offer("getMainCityHonorLv", [this] { return building(std::to_string(FUN_BUILD_MAIN_CITY_ID)).dictionary().integer("starNum"); });
        offer("getWallLv", [this] { return highest(FUN_BUILD_FORT).integer("level"); });
        offer("getMaxLvBuildByType", [this](int type) { return highest(type).integer("itemId"); });
        offer("isExistBuildByTypeLv", [this](int type, int level) {
            return best([&](const Dictionary& b) { return b.integer("type") == type && b.integer("level") >= level; }) != Value();
        });
        offer("getBuildNumByTypeStarnum", [this](int type, int stars) {
            return count([&](const Dictionary& b) { return b.integer("type") == type && b.integer("starNum") >= stars; });
        });
        offer("isExistBuildByTypeStarnum", [this](int type, int stars) {
            return count([&](const Dictionary& b) { return b.integer("type") == type && b.integer("starNum") >= stars; }) > 0;
        });
        // The one that is nearest to the stars wanted.
        offer("getMaxStarnumBuildByType", [this](int type, int) {
            Dictionary found;
            for (const Dictionary& b : buildings()) {
                if (b.integer("type") == type && b.integer("starNum") >= found.integer("starNum", 0)) found = b;
            }
            return found.integer("itemId");
        });
        // Whoever asks for the statuses of the city is offered the items of each anew.
        offer("getCityItemStatus", [this] {
            host_.object("ToolController")->data.remove("m_typeItems");
            return data.array("getCityItemStatus");
        });
        offer("getGoodsDurationByItemType", [this](const Value& type) {
            const Array times = host_.object("ToolController")->data.dictionary("m_durationItems").array(type.text());
            return times.size() == 2 && times[1].number() > host_.worldTime();
        });
    }

private:
    /// Every building with its id and type filled in.
    std::vector<Dictionary> buildings() const {
        std::vector<Dictionary> result;
        for (const auto& [id, record] : host_.object("GlobalData")->data.dictionary("imperialInfo")) {
            Dictionary building = record.dictionary();
            const int number = Value(id).integer();
            if (!building.has("itemId")) building.set("itemId", number);
            if (!building.has("type")) building.set("type", number / kBuildingsOfType);
            if (!building.has("isUnLock")) building.set("isUnLock", true);
            result.push_back(building);
        }
        return result;
    }

    Value building(const std::string& id) const {
        return best([&](const Dictionary& b) { return b.text("itemId") == id; });
    }

    template <class Fits>
    Value best(const Fits& fits) const {
        Value found;
        for (const Dictionary& b : buildings()) {
            if (fits(b) && (!found || b.integer("level") > found.dictionary().integer("level"))) found = b;
        }
        return found;
    }
    template <class Fits>
    int count(const Fits& fits) const {
        const auto all = buildings();
        return static_cast<int>(std::count_if(all.begin(), all.end(), fits));
    }
    Dictionary highest(int type) const {
        return best([&](const Dictionary& b) { return b.integer("type") == type; }).dictionary();
    }

    LocalHost& host_;
};

/// Queues are the records of `queues`, by queue id.
class Queues : public LocalObject {
public:
    Queues() : LocalObject("QueueController") {
        offer("getQID", [this](const Value& type) {
            const Dictionary queue = find([&](const Dictionary& q) { return enumNumber(q["type"]) == enumNumber(type); }).dictionary();
            return queue.integer("qid", enumNumber(type) * 100);
        });
        offer("getQueueInfoByQid", [this](const Value& qid) { return find([&](const Dictionary& q) { return q.text("qid") == qid.text(); }); });
        offer("getQueueInfoByUuid", [this](const std::string& uuid) {
            return find([&](const Dictionary& q) { return !uuid.empty() && q.text("uuid") == uuid; });
        });
        offer("getMinTimeQidByType", [this](const Value& type, const std::string& building) {
            int found = QID_MAX;
            double earliest = 0;
            for (const Dictionary& queue : queues()) {
                const double finish = queue.number("finishTime");
                if (!building.empty() && queue.text("itemId") != building) continue;
                if (enumNumber(queue["type"]) != enumNumber(type) || (found != QID_MAX && finish >= earliest)) continue;
                found = queue.integer("qid");
                earliest = finish;
            }
            return found;
        });
    }

private:
    std::vector<Dictionary> queues() const {
        std::vector<Dictionary> result;
        for (const auto& [qid, record] : data.dictionary("queues")) {
            Dictionary queue = record.dictionary();
            if (!queue.has("qid")) queue.set("qid", qid);
            result.push_back(queue);
        }
        return result;
    }
    template <class Fits>
    Value find(const Fits& fits) const {
        for (const Dictionary& queue : queues()) {
            if (fits(queue)) return queue;
        }
        return {};
    }
};

}  // namespace

void addCity(LocalHost& host) {
    host.add(std::make_shared<City>(host));
    host.add(std::make_shared<Queues>());
}
