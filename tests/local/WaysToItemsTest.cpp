// "Where to get it" names shops and daily tasks: each has to have the item.
#include <set>

#include "local/LocalObject.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "tests/local/LocalHostFixture.h"

namespace {

// Each set below gathers the item ids that one kind of place can give. They are compared as text
// with the ids in staff_get.
class WaysToItemsTest : public LocalHostTest {
protected:
    WaysToItemsTest() { start(true); }

    Dictionary group(const char* name) const { return host.configuration().group(name).dictionary(); }

    /// What the boxes of the daily tasks hold.
    std::set<std::string> dailyItems() const {
        std::set<std::string> items;
        for (const char* boxes : {"daily_active_box", "daily_task_box"}) {
            for (const auto& [id, box] : group(boxes)) {
                // A box names its reward as text; rewardsOf turns it into entries whose "value"
                // holds the item's id.
                for (const Value& reward : host.player().rewardsOf(box.dictionary().text("reward")))
                    items.insert(reward.dictionary().dictionary("value").text("id"));
            }
        }
        return items;
    }

    /// What the merchant may offer on some day.
    std::set<std::string> merchantsGoods() const {
        std::set<std::string> items;
        for (const auto& [kind, goods] : host.object("GlobalData")->data.dictionary("merchant").dictionary("goods")) {
            for (const Value& offer : goods.array()) items.insert(offer.dictionary().text("itemId"));
        }
        return items;
    }

    /// What shops with a currency of their own sell.
    std::set<std::string> shopItems() const {
        std::set<std::string> items;
        // Two tables sell such goods, and they name the item differently: m_item_id here, item_id
        // in the mall.
        for (const auto& [id, offer] : host.object("ToolController")->data.dictionary("m_SellItemInfoMap"))
            items.insert(offer.dictionary().text("m_item_id"));
        for (const auto& [id, offer] : host.object("GlobalData")->data.dictionary("mall"))
            items.insert(offer.dictionary().text("item_id"));
        return items;
    }
};

TEST_F(WaysToItemsTest, EachWayLeadsToAPlaceThatHasTheItem) {
    // Gathered once, before the loops, because each set goes through whole tables.
    const std::set<std::string> daily = dailyItems(), merchant = merchantsGoods(), shops = shopItems();
    for (const auto& [id, value] : group("staff_get")) {
        // Each item is checked against each way: "a;b" with "4|9" makes four pairs.
        for (const std::string& item : split(value.dictionary().text("item_id"), ';')) {
            for (const std::string& way : split(value.dictionary().text("method"), '|')) {
                // A way that none of the checks below knows still has to be listed in
                // staff_get_method.
                EXPECT_TRUE(group("staff_get_method").has(way)) << id << " names the unknown way " << way;
                // Fails only if the way is this place and the item isn't there; for other ways it
                // passes. So all five checks can run for each way, and one at most has something
                // to say.
                const auto expect = [&](const char* place, bool hasIt, const char* why) {
                    EXPECT_TRUE(way != place || hasIt) << item << ": " << why;
                };
                // The price has to be above zero, while the workshop's field only has to be
                // filled.
                expect("5", Value(host.configuration().field(item, "price")).number() > 0, "the shop has no price");
                expect("4", merchant.contains(item), "the merchant never has it");
                expect("21", shops.contains(item), "no shop of a civilization sells it");
                expect("109", !host.configuration().field(item, "crt_cd").empty(), "no workshop makes it");
                expect("9", daily.contains(item), "no daily task brings it");
            }
        }
    }
}

}  // namespace
