// "Where to get it" names shops and daily tasks: each has to have the item.
#include <set>

#include "local/Tables.h"
#include "local/server/Player.h"
#include "tests/local/LocalHostFixture.h"

namespace {

class WaysToItemsTest : public LocalHostTest {
protected:
    WaysToItemsTest() { start(true); }

    Dictionary group(const char* name) const { return host.configuration().group(name).dictionary(); }

    /// What the boxes of the daily tasks hold.
    std::set<std::string> dailyItems() const {
        std::set<std::string> items;
        for (const char* boxes : {"daily_active_box", "daily_task_box"}) {
            for (const auto& [id, box] : group(boxes)) {
                for (const Value& reward : host.player().rewardsOf(box.dictionary().text("reward")))
                    items.insert(reward.dictionary().dictionary("value").text("id"));
            }
        }
        return items;
    }
};

TEST_F(WaysToItemsTest, EachWayLeadsToAPlaceThatHasTheItem) {
    const std::set<std::string> daily = dailyItems();
    for (const auto& [id, value] : group("staff_get")) {
        for (const std::string& item : split(value.dictionary().text("item_id"), ';')) {
            for (const std::string& way : split(value.dictionary().text("method"), '|')) {
                EXPECT_TRUE(group("staff_get_method").has(way)) << id << " names the unknown way " << way;
                if (way == "5")
                    EXPECT_GT(Value(host.configuration().field(item, "price")).number(), 0) << item << " is not sold";
                if (way == "9") EXPECT_TRUE(daily.contains(item)) << "no daily task brings " << item;
            }
        }
    }
}

}  // namespace
