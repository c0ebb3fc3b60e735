// `RewardController` and the objects that hand rewards out.
#include <algorithm>

#include "CommonLib/Format.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/PortActController.h"
#include "host/ResourceType.h"
#include "host/YesNoDialog.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Resources.h"
#include "local/Tables.h"

namespace {

/// A kind of reward that is a plain amount: its name, its picture, and the resource that it adds to.
struct Amount {
    int type;
    const char* name;
    const char* picture;
    // -1 for a kind that adds to no resource; `resourceOfReward` passes it on as it is.
    int resource;
};
// `R_GOODS` has no row here, so `amount` gives null for it: without a usable id, goods have an
// empty name and the general picture.
constexpr Amount kAmounts[] = {
    {R_WOOD, "resource_wood", "item_wood.png", WorldResourceType::Wood},
    {R_STONE, "resource_stone", "item_stone.png", WorldResourceType::Stone},
    {R_IRON, "resource_iron", "item_iron.png", WorldResourceType::Iron},
    {R_FOOD, "resource_food", "item_food.png", WorldResourceType::Food},
    {R_SILVER, "resource_silver", "item_silver.png", WorldResourceType::Silver},
    {R_GOLD, "resource_gold", "item_gold.png", WorldResourceType::Gold},
    {R_EXP, "reward_exp", "item_exp.png", -1},
    {R_GENERAL, "reward_hero", "item_hero.png", -1},
    {R_YINBI, "resource_yinbi", "item_yinbi.png", WorldResourceType::YinBi},
    {R_POWER, "reward_power", "item_power.png", -1},
    {R_CHIP, "resource_chip", "item_chip.png", WorldResourceType::Chip},
    {R_DIAMOND, "resource_diamond", "item_diamond.png", WorldResourceType::Diamond},
    {R_WIN_POINT, "reward_win_point", "item_win_point.png", -1},
    {R_EQUIP, "reward_equip", "item_equip.png", -1},
    {R_EFFECT, "reward_effect", "item_effect.png", -1},
    {R_CRYSTAL, "reward_crystal", "item_crystal.png", WorldResourceType::LongJing},
    {R_DRAGON_RING, "reward_dragon_ring", "item_dragon_ring.png", -1},
    {R_DRAGON_MODEL, "reward_dragon_model", "item_dragon_model.png", -1},
    {R_SANDSTONE, "resource_sandstone", "item_sandstone.png", WorldResourceType::Sandstone},
    {R_CARBITE, "resource_carbite", "item_carbite.png", WorldResourceType::Carbite},
    {R_MARBLE, "resource_marble", "item_marble.png", WorldResourceType::Marble},
    {R_GRANITE, "resource_granite", "item_granite.png", WorldResourceType::Granite},
    {R_LIMESTONE, "resource_limestone", "item_limestone.png", WorldResourceType::Limestone},
};

// The words for kinds of reward in the host's data. `getRewardArr` walks this table, so its order
// is the order of the rows that come out, and a kind that isn't in it is left out there.
constexpr std::pair<std::string_view, int> kTypeNames[] = {
    {"wood", R_WOOD}, {"stone", R_STONE},     {"iron", R_IRON},   {"food", R_FOOD},       {"silver", R_SILVER},
    {"gold", R_GOLD}, {"exp", R_EXP},         {"goods", R_GOODS}, {"general", R_GENERAL}, {"power", R_POWER},
    {"chip", R_CHIP}, {"diamond", R_DIAMOND}, {"equip", R_EQUIP}, {"effect", R_EFFECT},   {"crystal", R_CRYSTAL},
};

// Null for a kind that isn't a plain amount, so callers test the result before they read it.
const Amount* amount(int type) {
    const auto found =
        std::find_if(std::begin(kAmounts), std::end(kAmounts), [&](const Amount& a) { return a.type == type; });
    return found == std::end(kAmounts) ? nullptr : found;
}

/// Goods, equipment and effects are named by their configuration row.
bool hasRow(int type) { return type == R_GOODS || type == R_EQUIP || type == R_EFFECT || type == R_GENERAL; }

HostRef utils() { return HostRef::named("CCCommonUtilsForLua"); }

// An id of 0 or less counts as none, and the name of the kind is used, if it has one. Unlike in
// `pictureOf`, an id of 1 is looked up here.
std::string nameOf(LocalHost& host, int type, const Value& id) {
    if (hasRow(type) && id.integer() > 0) return utils().call<std::string>("getNameById", id.text());
    return amount(type) ? host.text(amount(type)->name) : "";
}

std::string pictureOf(int type, const Value& id) {
    // Who gives 1 asks for the kind alone.
    if (hasRow(type) && id.integer() > 1) return utils().call<std::string>("getIcon", id.text());
    return amount(type) ? amount(type)->picture : "item_reward.png";
}

// The break goes before each line but the first, so the text has no empty line at its end and
// stays empty when nothing was added, which callers test for.
void addLine(std::string& text, const std::string& name, int count) {
    if (!text.empty()) text += "\n";
    text += name + " x" + CC_CMDITOA(count);
}

/// Hands a list of rewards to the player, and answers the lines that tell of them.
std::string take(LocalHost& host, const Array& rewards) {
    host.player().receive(rewards);
    std::string text;
    for (const Dictionary& reward : rewards.records()) {
        const Dictionary goods = reward.dictionary("value");
        const Value id = goods.has("itemId") ? goods["itemId"] : goods["id"];
        // A reward's "value" is either a record of goods or a plain number, which reads as an
        // empty record. For goods "rewardAdd" comes first, then "num", then "count", then 1: with
        // "rewardAdd" 2 and "count" 7 the line says x2, with "count" 7 alone x7.
        const int gained = goods.empty() ? reward.integer("value")
                                         : goods.integer("rewardAdd", goods.integer("num", goods.integer("count", 1)));
        addLine(text, nameOf(host, enumNumber(reward["type"]), id), gained);
    }
    return text;
}

/// A list of rewards, or the new counts of items under "goods".
std::string takeIn(LocalHost& host, const Value& rewards) {
    // A dictionary brings counts to set rather than gains to add, so there are no lines to tell
    // and the empty answer keeps the caller from showing a hint.
    if (!rewards.isDictionary()) return take(host, rewards.array());
    host.player().receiveCounts(rewards.dictionary().array("goods"));
    return {};
}

/// Shows rewards in rows above the middle of the window, where few buttons are; then they fly to the bag at its foot. "Msg_PortAct_RemoveLayerColor"
/// lets the screen behind them go on while they can still be read.
void flyIn(LocalHost& host, const Array& rewards) {
    constexpr std::size_t kInRow = 5;
    constexpr float kPlace = 120, kIcon = 72, kFont = 16, kTwoLines = 42, kSeconds = 0.8f, kFlight = 0.4f,
                    kHeight = 0.72f;
    if (rewards.empty()) return;
    const Size window = Director::getInstance().getWinSize();
    // What was shown before makes way.
    if (Node* last = host.hintLayer()->findByName("flying_rewards")) last->removeFromParent();
    const auto shown = Node::create();
    // The next call finds these rows by this name and removes them, so two sets never lie over
    // each other.
    shown->setName("flying_rewards");
    // Rounded up to whole rows: 7 rewards make (7 + 4) / 5 = 2 rows and 5 columns, on a ground of
    // 600 by 260.
    const std::size_t rows = (rewards.size() + kInRow - 1) / kInRow, columns = std::min(rewards.size(), kInRow);
    const Size size{kPlace * static_cast<float>(columns), (kPlace + 10) * static_cast<float>(rows)};
    shown->setContentSize(size);
    shown->setAnchorPoint(0.5f, 0.5f);
    shown->setPosition(window.width / 2, window.height * kHeight);
    shown->setScale(window.width > 1000 ? 2.4f : 1);
    shown->addChild(LayerColor::create({20, 16, 12, 220}, size));
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        const Dictionary reward = rewards[i].dictionary(), goods = reward.dictionary("value");
        const int type = enumNumber(reward["type"]);
        const Value id = goods.has("itemId") ? goods["itemId"] : goods["id"];
        // The centre of the reward's place, filled from the top left while y grows upward. Of 7
        // rewards, the one with index 6 is in column 1 and row 1: x = 120 * 1.5 = 180, y = 260 -
        // 130 - 60 = 70.
        const Vec2 at{kPlace * (static_cast<float>(i % kInRow) + 0.5f),
                      size.height - (kPlace + 10) * static_cast<float>(i / kInRow) - kPlace / 2};
        auto icon = Sprite::create(pictureOf(type, id));
        // Scales every picture to the same width; the lower bound of 1 keeps a picture without a
        // width from dividing by zero.
        icon->setScale(kIcon / std::max(icon->getContentSize().width, 1.0f));
        icon->setPosition(at.x, at.y + 20);
        shown->addChild(std::move(icon));
        // The "count" of goods is all that the player has of them by now.
        const int unknown = goods.has("count") ? 0 : 1;
        // "num" comes before "rewardAdd" here. Goods that have just a "count" give 0, since the
        // total isn't what came in, and goods with none of the three give 1.
        const int came =
            goods.integer("num", goods.integer("rewardAdd", goods.empty() ? reward.integer("value") : unknown));
        // With 0 the name stands alone: a wrong amount is worse than none.
        auto line = Label::create(nameOf(host, type, id) + (came > 0 ? " x" + CC_CMDITOA(came) : ""), kFont);
        line->setDimensions({kPlace - 8, kTwoLines});
        line->setShrinkToFit(true);
        line->setPosition(at.x, at.y - kPlace / 2 + 18);
        shown->addChild(std::move(line));
    }
    // The rows stand for 1.6 seconds, with the notification halfway, then move and shrink together
    // for 0.4 seconds. Removal has to come last, as it takes the node away with its actions.
    shown->runAction(actions::sequence(
        {actions::delay(kSeconds), actions::call([&host] { host.postNotification(Msg_PortAct_RemoveLayerColor); }),
         actions::delay(kSeconds),
         actions::spawn({actions::moveTo(kFlight, {window.width / 2, 0}), actions::scaleTo(kFlight, 0.1f)}),
         actions::removeSelf()}));
    host.hintLayer()->addChild(shown);
}

// The host's own screens of what a player does every day do their part as soon as they open.

void announce(LocalHost& host, const char* text, const Array& rewards) {
    // `retReward` answers the lines that `take` made from the list, and they fill the place in the
    // text.
    const Value names = HostRef::named("RewardController").call("retReward", host.player().give(rewards));
    host.hint(host.text(text, names));
}

}  // namespace

// -1 stands both for a kind that `kAmounts` doesn't know, such as goods, and for one that it lists
// without a resource.
int resourceOfReward(int type) { return amount(type) ? amount(type)->resource : -1; }

// Offers the reward functions to the rest of the host under the names of its objects, and ties the
// harbour's and the lottery's daily state to the player's new day.
static void addRewards(LocalHost& host) {
    auto rewards = std::make_shared<LocalObject>("RewardController");
    rewards->offer("getNameByType",
                   [&host](const Value& type, const Value& id) { return nameOf(host, enumNumber(type), id); });
    rewards->offer("getPicByType", [](const Value& type, const Value& id) { return pictureOf(enumNumber(type), id); });
    rewards->offer("getTypeByName", [](const std::string& name) {
        const auto found = std::find_if(std::begin(kTypeNames), std::end(kTypeNames),
                                        [&](const auto& known) { return known.first == name; });
        return found == std::end(kTypeNames) ? 0 : found->second;
    });
    // Turns a record with one entry for each kind into a list of rewards. A record with "gold" and
    // "wood" gives wood first, because the rows follow `kTypeNames`.
    rewards->offer("getRewardArr", [](const Dictionary& resources) {
        Array rows;
        for (const auto& [name, type] : kTypeNames) {
            if (!resources.has(name)) continue;
            const Dictionary stock = resources.dictionary(name);
            rows.add(Dictionary{{"type", type}, {"value", stock["value"]}, {"notCollect", stock["notCollect"]}});
        }
        return rows;
    });
    rewards->order("retReward", [&host](const Array& list) { return take(host, list); });
    host.add(rewards);

    auto lists = std::make_shared<LocalObject>("ShowItemListView");
    lists->offer("create", [&host](const Array& items, const std::string& title) -> NodePtr {
        // The list keeps its own copy of `items`, because its rows are built by a function that
        // can run after this call has returned.
        return std::make_shared<HostList>(host, host.text(title), [items] {
            std::vector<HostListRow> rows;
            for (const Dictionary& row : items.records()) {
                rows.push_back({"", row.text("iconStr"), row.text("desStr"), "x" + row.text("count")});
            }
            return rows;
        });
    });
    host.add(lists);

    auto pushed = std::make_shared<LocalObject>("GCMRewardController");
    for (const char* receipt : {"retReward", "retReward2"}) {
        // `takeIn` runs whether or not the rewards are to be shown: `isShown` decides about the
        // hint alone.
        pushed->order(receipt, [&host](const Value& rewards, bool isShown) {
            const std::string text = takeIn(host, rewards);
            if (isShown && !text.empty()) host.hint(text);
        });
    }
    // Tells of the items without handing them to the player. Entries that gained nothing are
    // skipped, and if none is left there is no hint.
    pushed->order("flyToolReward", [&host](const Array& items) {
        std::string text;
        for (const Dictionary& entry : items.records()) {
            const Value id = entry["itemId"];
            const int gained = entry.integer("rewardAdd");
            if (gained > 0) addLine(text, nameOf(host, R_GOODS, id), gained);
        }
        if (!text.empty()) host.hint(text);
    });
    host.add(pushed);

    auto harbour = std::make_shared<LocalObject>("PortActController");
    harbour->order("flyReward", [&host](const Array& rewards) { flyIn(host, rewards); });
    // The object holds this function, so it captures a plain pointer: a shared one would make the
    // object own itself and never be freed. A reward can be taken once its info is there and the
    // world clock has reached "getRemainTimes", which is read as a moment, not as a span.
    harbour->offer("isCanRwd", [&host, harbour = harbour.get()] {
        return !harbour->data.text("getRewardInfo").empty() &&
               host.worldTime() >= harbour->data.number("getRemainTimes");
    });

    // The day's first draw is free.
    auto lottery = std::make_shared<LocalObject>("LotteryController");
    lottery->offer("draw", [&host, lottery = lottery.get()] {
        constexpr int kPrice = 100;
        // Read once for each request and kept by `draw`, so the player pays the price that the
        // dialog showed.
        const int price = lottery->data.integer("getLotteryCost1");
        const auto draw = [&host, lottery, price] {
            // A true answer from `spend` means that the gold wasn't paid: the player is sent to
            // the pay tips, and neither the price nor his items change.
            if (host.player().spend({.gold = static_cast<double>(price)})) return YesNoDialog::gotoPayTips();
            // Set after payment, so the free draw is used up by a draw that took place. The price
            // runs 0, 100, 100 and is 0 again on the next day.
            lottery->data.set("getLotteryCost1", kPrice);
            announce(host, "lottery_drawn", {itemReward("200500", 1)});
        };
        if (price == 0) return draw();
        YesNoDialog::showButtonAndGold(host.text("lottery_price", price), draw, host.text("conform_draw"), price);
    });
    // These pointers are used long after this function has returned, so both objects must be given
    // to the host below, which keeps them.
    host.player().eachDay([harbour = harbour.get(), lottery = lottery.get()] {
        harbour->data.set("m_isRdLoginDay", 0);
        lottery->data.set("getLotteryCost1", 0);
    });
    host.add(harbour);
    host.add(lottery);
}

static const LocalPart part(addRewards);
