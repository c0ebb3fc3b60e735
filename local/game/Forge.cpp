// The forge of equipment: the chances of the colours, what a forging takes, and the piece that comes out of it.
#include <algorithm>
#include <array>
#include <cstdio>
#include <map>
#include <memory>
#include <random>
#include <sstream>

#include "CommonLib/Format.h"
#include "host/BuildingType.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/QueueType.h"
#include "host/ResourceType.h"
#include "local/Deeds.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/PopupStack.h"
#include "local/Queues.h"
#include "local/Tables.h"
#include "local/game/Forge.h"

namespace {

// Colours run from 0 to 5 and index the chances.
constexpr std::size_t kColors = 6;
using Chances = std::array<double, kColors>;

/// The variants of a material or a piece differ in their last digit.
int familyOf(int id) { return id / 10 * 10; }

/// What the forge's building and the player's effects take off the time (1) and the price (2), in percent.
double bonus(int number, const char* effect) {
    // The building that counts is the one of the highest level, if there are several forges.
    const Value id = HostRef::named("FunBuildController").call("getMaxLvBuildByType", FUN_BUILD_FORGE);
    const HostRef building = HostRef::named("FunBuildController").call<HostRef>("getFunbuildForLua", id);
    // Both parts are percentages and are added, not multiplied.
    return building.get<Dictionary>("para").number(std::to_string(number)) +
           HostRef::named("CCCommonUtilsForLua").call<double>("getEffectValueByNum", effect);
}

// Single pieces come in through start() and forge(), suits through forgeSuit(); both roll the
// colour and hand over to begin(). The colour and the drawing then wait in the queue's entry until
// finish() makes the piece from them.
class Forge : public Object {
public:
    explicit Forge(LocalHost& host) : host_(host) {}

    /// Materials bring their own colour most of all, and a stone lifts each colour towards the next.
    Chances chances(const std::vector<int>& colors, const std::string& stone) const {
        // Each material hands out 100 percent: 70 to its own colour and 15 to each neighbour.
        constexpr double kOwn = 70, kNext = 15;
        Chances result{};
        for (const int color : colors) {
            const auto own = static_cast<std::size_t>(std::clamp(color, 0, static_cast<int>(kColors) - 1));
            result[own] += kOwn;
            // At the ends of the scale the 15 percent stay with the material's colour, so colour 0
            // gives 85 and 15.
            result[own == 0 ? 0 : own - 1] += kNext;
            result[std::min(own + 1, kColors - 1)] += kNext;
        }
        // The mean over all materials. Colours 1 and 2 together give 7.5, 42.5, 42.5 and 7.5 for
        // colours 0 to 3. Without materials the divisor is 1 and all chances stay 0.
        for (double& chance : result) chance /= std::max<double>(1, static_cast<double>(colors.size()));
        // The stone's "para4" is a percentage. The clamp keeps a lift from taking more than a
        // colour has.
        const double lifted = std::clamp(Value(host_.configuration().field(stone, "para4")).number() / 100, 0.0, 1.0);
        // From the top down, so that a share rises by one colour at most; the other way round it
        // would be lifted again at the next step. With 20 percent lifted, a chance of 70 passes 14
        // on, and the sum stays the same.
        for (std::size_t color = kColors - 1; color > 0; --color) {
            const double better = result[color - 1] * lifted;
            result[color - 1] -= better;
            result[color] += better;
        }
        return result;
    }

    Array chancesOf(const Array& chosen, const Array& counts, const std::string& stone) const {
        std::vector<int> colors;
        for (std::size_t i = 0; i < chosen.size(); ++i) {
            // For a positive number the colour follows from the share laid in: 3 of 6 give 0.5 *
            // 5, cut to 2, and all 6 give 5. With 0 or less, chosen holds an id, whose last digit
            // is the colour.
            const double needed = counts[i].number();
            // Of a counted material the share counts.
            colors.push_back(needed > 0 ? static_cast<int>(chosen[i].number() / needed * (kColors - 1))
                                        : chosen[i].integer() % 10);
        }
        Array result;
        for (const double chance : chances(colors, stone)) result.add(chance);
        return result;
    }

    /// The drawing game doesn't say which drawing lies in the forge: it leaves with the screen that it was chosen for.
    void layInDrawing(const Value& drawing) {
        // The drawing game is the topmost popup when the choice is reported; without one the
        // choice is not kept.
        const NodePtr dialog = host_.popups().top();
        if (!dialog) return;
        // Goes up to the node that holds all popups and remembers the view of the last full-screen
        // frame among its children.
        for (const NodePtr& shown : dialog->getParent()->getParent()->getChildren()) {
            const auto frame = std::dynamic_pointer_cast<PopupFrame>(shown);
            if (frame && frame->full) drawnFor_ = frame->view;
        }
        drawing_ = drawing.text();
    }

    /// Tells which materials have come in.
    void tellMaterials(bool isLogin) {
        // Runs at login and whenever the tools change, and compares each material's count with the
        // one it noted last.
        for (const Value& id : HostRef::named("ToolController").get<Array>("m_mateTools")) {
            const HostRef tool = HostRef::named("ToolController").call<HostRef>("getToolInfoByIdForLua", id);
            const int count = tool.call<int>("getCNT");
            // A material seen for the first time is just noted, since there is no earlier count to
            // compare it with.
            const auto [known, isNew] = materials_.try_emplace(id.text(), count);
            // The exchange has to stay first in the condition: it stores the new count even when
            // nothing is announced. A change from 4 to 6 is told, one from 6 to 2 is merely noted.
            if (std::exchange(known->second, count) < count && !isNew && !isLogin)
                host_.postNotification(kMaterialReady, id.text());
        }
    }

    /// The host's request. It says why when the game server refuses.
    void start(const std::string& item, const Array& tools, const std::string& stone, double drawTime,
               const std::string& drawing) {
        // Paid for at once; the player hears of it with the answer.
        const bool isFromGame = drawing.empty() && !drawnFor_.expired();
        // The drawing from the game is used if the host names none and the screen it was chosen
        // for still exists.
        const Dictionary reply = forge(item, tools, stone, isFromGame ? drawing_ : drawing);
        // The reply and the drawing time are copied into the function, because it runs after this
        // method's locals are gone.
        host_.answerLater([=, this] {
            if (host_.tellRefusal(reply)) return;
            if (HostRef::named("CCCommonUtilsForLua").call<bool>("isFunOpenByKey", "equipment_draw_rune"))
                reward(reply.dictionary("queue"), drawTime);
            host_.postNotification(kForgeNews);
        });
    }

    /// A suit's piece.
    Value forgeSuit(const Dictionary& params) {
        // Group 12 becomes the id "120": the last digit is left at 0 until finish() puts the
        // rolled colour there.
        const std::string base = std::to_string(params.integer("groupId") * 10);
        const HostRef recipe = HostRef::named("EquipmentController").call<HostRef>("getEquipInfoById", base);
        if (!recipe) return refusal();
        Price materials;
        std::vector<int> colors;
        for (const auto& [id, count] : recipe.get<Dictionary>("mateMap")) {
            materials.items.push_back({id, count.number()});
            // The last digit of a material's id is its colour.
            colors.push_back(Value(id).integer() % 10);
        }
        // The piece that goes into the fire brings its colour, too.
        if (const std::string consumed = params.text("sonEquipUUid"); !consumed.empty()) {
            // The piece to be consumed is found by its uuid among the player's equipment.
            const Dictionary piece = equipment().dictionary("equipments").dictionary(consumed);
            const auto accepted = split(host_.configuration().field(base, "cotyledons"), ';');
            // Refused if the piece is in use or if the recipe doesn't list its kind under
            // "cotyledons".
            if (piece.boolean("getBeOn") || std::ranges::find(accepted, piece.text("getEquipId")) == accepted.end())
                return refusal();
            // The piece weighs as much as all materials together: with three materials its colour
            // is added three times and makes up half of the six. Without materials it is added
            // once.
            colors.insert(colors.end(), std::max<std::size_t>(1, colors.size()), piece.integer("getColor"));
        }
        const std::string stoneId = itemOfStack(params.text("material"));
        if (!stoneId.empty()) materials.items.push_back({stoneId, 1});
        // This checks without taking anything. The materials are spent further down, once the
        // queue has started, so a refusal by begin() doesn't cost them.
        if (const Value no = host_.player().lacks(materials)) return no;
        Price price = forgePrice(recipe);
        // On request the price is turned into one paid with gold.
        if (params.integer("gold") == 1) price = host_.player().withGold(price);
        // The colour is settled here, at the start, and not when the time is up.
        Dictionary reply = begin(recipe, base, roll(chances(colors, stoneId)), price);
        if (reply.has("errorCode")) return reply;
        host_.player().spend(materials);
        equipment().dictionary("equipments").remove(params.text("sonEquipUUid"));
        // The totals are read last, after both payments, so the host shows what is really left.
        reply.set("resource", host_.player().totals());
        return reply;
    }

    Value composeStone(const Dictionary& params) {
        constexpr int kForOne = 2;
        // Drops the first five characters of the uuid to get the item's id. The minimum is there
        // because substr throws when the start lies beyond the end; a shorter text becomes an
        // empty id.
        const std::string stone = params.text("uuid").substr(std::min<std::size_t>(5, params.text("uuid").size()));
        const std::string better = host_.configuration().field(stone, "para1");
        const int count = params.integer("num");
        // The stone's "para1" names the better stone, and the best stone has none to become.
        if (better.empty() || count <= 0) return refusal();
        // Three better stones cost six of these.
        if (const Value no = host_.player().spend({.items = {{stone, kForOne * count}}})) return no;
        return Dictionary{{"award", host_.player().give(Array{itemReward(better, count)})}};
    }

    void finish(const Dictionary& queue) {
        // The last digit of the key is replaced by the colour: key 1200 with colour 3 becomes item
        // 1203.
        const int item = familyOf(queue.integer("key")) + queue.integer("color");
        const std::string id = std::to_string(item);
        // The running number keeps the pieces forged in one run apart.
        const std::string uuid = "forged_" + std::to_string(++forged_);
        // The attributes are drawn for the finished id, because drawnAttributes() reads the colour
        // from that item's row.
        const Dictionary piece{{"itemId", id}, {"uuid", uuid}, {"drawn", drawnAttributes(id, queue.text("drawing"))}};
        HostRef::named("EquipmentController").call("addEquip", Array{piece});
        // begin() has put the cost here, and with the forging done it no longer applies.
        equipment().set("m_curCreateCost", "");
        host_.deeds().tell({Did::MadeItem, id});
        host_.hint(host_.text("forge_done", host_.text(host_.configuration().field(id, "name")),
                              host_.text("forge_color_" + std::to_string(queue.integer("color")))));
        host_.postNotification(kForgeNews);
    }

private:
    Dictionary equipment() const { return host_.object("EquipmentController")->data; }

    std::size_t roll(const Chances& chances) {
        // The chances are used as weights, so they needn't add up to 1 or 100.
        std::discrete_distribution<std::size_t> colors(chances.begin(), chances.end());
        return colors(random_);
    }

    // Checks what the player has laid in, adds it to the price and starts the work. tools runs
    // parallel to the recipe's "mateVec", one entry for each material.
    Dictionary forge(const std::string& item, const Array& tools, const std::string& stone,
                     const std::string& drawing) {
        const HostRef recipe = HostRef::named("EquipmentController").call<HostRef>("getEquipInfoById", item);
        const auto materials = recipe.get<Array>("mateVec");
        const auto needs = recipe.get<Dictionary>("mateMap");
        if (materials.empty()) return refusal();
        Price price = forgePrice(recipe);
        Array chosen, counts;
        for (std::size_t i = 0; i < materials.size(); ++i) {
            constexpr int kCounted = 999;
            const std::string material = materials[i].text();
            const bool isCounted = Value(host_.configuration().field(material, "type2")).integer() == kCounted;
            const int need = needs.integer(material), laid = tools[i].integer();
            // For a counted material the entry is an amount from 1 to what is needed. For any
            // other it is the id of the variant laid in, which may differ from the recipe's in the
            // last digit alone.
            if (laid <= 0 || (isCounted ? laid > need : familyOf(laid) != familyOf(materials[i].integer())))
                return refusal("119020");
            // Counted materials cost the amount laid in. Of the others the chosen variant is taken
            // in the full number that the recipe needs.
            price.items.push_back(isCounted ? std::pair{material, double(laid)}
                                            : std::pair{std::to_string(laid), double(need)});
            chosen.add(laid);
            // The -1 tells chancesOf() to read the colour from the id.
            counts.add(isCounted ? need : -1);
        }
        // A stone and a drawing cost one item each; "0" means none, as an empty id does.
        for (const std::string& added : {stone, drawing}) {
            if (!added.empty() && added != "0") price.items.push_back({added, 1});
        }
        Chances chances{};
        // The same calculation answers the host's "NewMakeEquipmentPro", so the roll follows the
        // chances that the host was given.
        const Array odds = chancesOf(chosen, counts, stone);
        for (std::size_t i = 0; i < kColors; ++i) chances[i] = odds[i].number();
        return begin(recipe, item, roll(chances), price, drawing);
    }

    Dictionary begin(const HostRef& recipe, const std::string& item, std::size_t color, const Price& price,
                     const std::string& drawing = {}) {
        // The bonus is a speed and not a discount: 25 percent turn 1000 seconds into 800, and
        // however large it grows, some time remains.
        const double seconds = recipe.call<double>("getTime") * 100 / (100 + bonus(1, "219"));
        // Whatever finish() needs must be in this entry, since it gets nothing but the queue.
        Dictionary reply = host_.queues().start(
            TYPE_FORGE, seconds,
            {{"key", Value(item).integer()}, {"itemId", item}, {"color", color}, {"drawing", drawing}}, price);
        // The cost is kept only for a forging that has really begun.
        if (!reply.has("errorCode")) equipment().set("m_curCreateCost", recipe.call<std::string>("getCost"));
        return reply;
    }

    /// What the drawing adds for the piece's colour, and as many of the random attributes as the forge has promised.
    Array drawnAttributes(const std::string& piece, const std::string& drawing) {
        constexpr int kTakesNone = 2;
        const auto field = [&](const std::string& row, const char* name) {
            return host_.configuration().field(row, name);
        };
        Array drawn;
        // Pieces of this type get no attributes, whatever the drawing says.
        if (Value(field(piece, "type")).integer() == kTakesNone) return drawn;
        const auto color = static_cast<std::size_t>(Value(field(piece, "color")).integer());
        // Names and rows belong together by position, and surplus entries on either side are
        // ignored.
        const auto names = split(field(drawing, "para3"), '|'), rows = split(field(drawing, "para2"), '|');
        for (std::size_t i = 0; i < std::min(names.size(), rows.size()); ++i) {
            const auto values = split(field(rows[i], "value"), '|');
            // The piece's colour picks the value; a row that has none for this colour adds
            // nothing.
            if (color < values.size()) drawn.add(attribute(names[i], values[color]));
        }
        std::vector<std::pair<std::string, std::string>> others;
        const std::string row = field(piece, "ran_ls");
        // Groups and ranges are matched by position as well. Colours 0 and 1 open one group, 2 and
        // 3 two, and 4 and 5 three, as far as the row has them.
        const auto groups = split(field(row, "ran_des"), ';'), ranges = split(field(row, "ran_val"), ';');
        // The better the colour, the more groups.
        for (std::size_t group = 0; group < std::min(color / 2 + 1, groups.size()); ++group) {
            const auto all = split(groups[group], ',');
            // A name without a range gets an empty text, for which attribute() uses its own
            // default range.
            const auto values = group < ranges.size() ? split(ranges[group], ',') : std::vector<std::string>();
            for (std::size_t i = 0; i < all.size(); ++i)
                others.emplace_back(all[i], i < values.size() ? values[i] : "");
        }
        std::ranges::shuffle(others, random_);
        // Cutting the shuffled list picks entries at random without taking one twice. If fewer are
        // there than "ran_num" asks for, all are kept.
        others.resize(std::min(others.size(), static_cast<std::size_t>(Value(field(piece, "ran_num")).integer())));
        for (const auto& [name, range] : others) drawn.add(attribute(name, range));
        return drawn;
    }

    /// "+2%", or one of "+2%~6%"; a range that is kept secret has some value as well.
    Dictionary attribute(const std::string& name, const std::string& range) {
        // These bounds stay in force when the text can't be read, for example when it is empty.
        int least = 3, most = 8;
        // sscanf returns how many numbers it read. "+2%" gives one, so both bounds become 2;
        // "+2%~6%" gives two and the range 2 to 6.
        if (std::sscanf(range.c_str(), "+%d%%~%d", &least, &most) == 1) most = least;
        // The upper bound is raised to the lower one if necessary, because the distribution
        // requires an ordered range.
        return {{"show", name},
                {"num", std::uniform_int_distribution<int>(least, std::max(least, most))(random_)},
                {"para", effectOf(name)}};
    }

    /// The effect that pieces of this attribute name.
    std::string effectOf(const std::string& attribute) {
        // The first row that shows the attribute decides, and its "para" of the same number is the
        // effect. The numbering starts at 1 and ends at the first gap.
        for (const auto& [id, row] : host_.configuration().rows("equipment")) {
            for (int i = 1; row.has("show" + std::to_string(i)); ++i) {
                if (row.text("show" + std::to_string(i)) == attribute) return row.text("para" + std::to_string(i));
            }
        }
        // An attribute that no row shows has no effect.
        return {};
    }

    /// The longer the player drew, the sooner the piece is done. A mere dot earns some steel.
    void reward(const Dictionary& queue, double drawTime) {
        // kDot is in milliseconds, like drawTime.
        constexpr double kDot = 300, kPercentASecond = 5;
        constexpr int kFaster = 1, kSteel = 2, kSomeSteel = 50;
        // Started seconds count in full: 2300 milliseconds make 3 seconds and 15 percent.
        const int percent = static_cast<int>(std::ceil(drawTime / 1000) * kPercentASecond);
        if (drawTime < kDot) host_.player().addResource(WorldResourceType::Silver, kSomeSteel);
        else host_.queues().shorten(queue.integer("qid"), queue.number("totalTime") * percent / 100);
        // The message repeats the choice made above, so both conditions have to stay the same.
        host_.postNotification(kForgeDrawn, drawTime < kDot ? Dictionary{{"bufType", kSteel}, {"bufValue", kSomeSteel}}
                                                            : Dictionary{{"bufType", kFaster}, {"bufValue", percent}});
    }

    LocalHost& host_;
    // The fixed seed makes the sequence of rolls the same in every run.
    std::mt19937 random_{14};
    int forged_ = 0;
    std::string drawing_;
    // A weak pointer, so that the forge doesn't keep the screen alive; once it has expired,
    // start() ignores drawing_.
    std::weak_ptr<Node> drawnFor_;
    // The last known count of each material, by id.
    std::map<std::string, int> materials_;
};

}  // namespace

Price forgePrice(const HostRef& recipe) {
    // The cost reads as type, one separating character and amount: "3;5000" is 5000 of resource 3.
    std::istringstream cost(recipe.call<std::string>("getCost"));
    int type = 0;
    char separator = 0;
    double amount = 0;
    // A cost that can't be read in this form makes the price empty.
    if (!(cost >> type >> separator >> amount)) return {};
    // With a bonus of 20 the portion is 80 percent. A bonus above 100 would make the price
    // negative, so it ends at zero.
    return {.resources = {{type, std::max(0.0, portion(amount, 100 - bonus(2, "203")))}}};
}

static void addForge(LocalHost& host) {
    const auto forge = std::make_shared<Forge>(host);
    const auto equipment = host.object("EquipmentController");
    equipment->offer("NewMakeEquipmentPro",
                     [forge](const Value&, const Value&, const Array& chosen, const Array& counts,
                             const std::string& stone) { return forge->chancesOf(chosen, counts, stone); });
    // The arguments come in the host's fixed order, and the unnamed ones aren't needed here.
    equipment->order("startCreateEquipment",
                     [forge](const Value&, const std::string& item, const Array& tools, const Value&, const Value&,
                             const std::string& stone, double drawTime,
                             const std::string& drawing) { forge->start(item, tools, stone, drawTime, drawing); });
    // Without sample data the chances and the order to forge are still there, but no observers,
    // queue or requests for suits.
    if (!host.hasSampleData()) return;
    // The observers hold a plain pointer; the functions given to EquipmentController above share
    // ownership of the forge.
    CCSafeNotificationCenter::registerScriptObserver(
        forge.get(), [forge = forge.get()](const Value& id) { forge->layInDrawing(id); }, kDrawingChosen);
    CCSafeNotificationCenter::registerScriptObserver(
        forge.get(), [forge = forge.get()](const Value&) { forge->tellMaterials(false); }, MSG_REFREASH_TOOL_DATA);
    // This first pass fills in the counts, so that what the player already owns isn't announced as
    // new.
    host.server().afterLogin([forge] { forge->tellMaterials(true); });
    host.queues().whenDone(TYPE_FORGE, [forge](const Dictionary& queue) { forge->finish(queue); });
    host.server().handle("suit.create", [forge](const Dictionary& params) { return forge->forgeSuit(params); });
    host.server().handle("item.compose.suitequipment.store",
                         [forge](const Dictionary& params) { return forge->composeStone(params); });
}

static const LocalPart part(addForge);
