/*
 * Feeds map tiles to the Lua tile functions through recording fakes of the host and checks the
 * names, nodes and under-nodes that come back. Both tests set the one tile that the fake
 * WorldController hands out for every index, so the index passed in doesn't choose the tile.
 */
#include "CommonLib/LuaTiles.h"

#include "tests/FakeHost.h"

namespace {

class LuaTiles : public HostTest {
protected:
    LuaTiles() {
        host("WorldController").answers["getCityInfoByIndex"] = [this](const Values&) { return tile; };
        // Echoes its first argument, so an expected name such as 165009 is the key that was looked
        // up.
        host("LuaController").answers["getLang"] = [](const Values& text) { return text[0]; };
        host("CCCommonUtilsForLua").answers["getPropById"] = [](const Values& asked) -> Value {
            // Other properties come back as id.property, so "55.name" tells which row and column
            // were read.
            return asked[1].text() == "level" ? "7" : asked[0].text() + "." + asked[1].text();
        };
        host("CCCommonUtilsForLua").answers["getNameById"] = [](const Values& id) { return "item " + id[0].text(); };
        // Has no answers yet: a call to it gives an empty Value, which counts as a map that isn't
        // shown.
        host("WorldMapView");
    }
    std::string nameOf(Dictionary info) {
        tile = info;
        return getFavoriteTileName(1);
    }
    Value tile;
};

TEST_F(LuaTiles, NamesTheKindsThatFeaturesHandle) {
    EXPECT_EQ(nameOf({{"cityType", "KingdomMiracle"}}), "165009");
    EXPECT_EQ(nameOf({{"cityType", "LuaNewTile"}, {"luaType", "Civilization_castle"}}), "310000");
    EXPECT_EQ(nameOf({{"cityType", "NeutralLand_Resource"}, {"getLuaMap", Dictionary{{"id", "55"}}}}), "Lv.7 55.name");
    EXPECT_EQ(nameOf({{"cityType", "NeutralLand_Tower"}, {"getLuaMap", Dictionary{{"itemid", "9"}}}}), "item 9");
    EXPECT_EQ(nameOf({{"cityType", "NewResourceBattleTile"}, {"getLuaData", Dictionary{{"t1", "3"}}}}), "3.name");
    // Data that is missing, kinds without a name, and the host's own.
    for (const char* kind : {"NeutralLand_Resource", "NeutralLand_Tower", "NewResourceBattleTile", "LuaNewTile",
                             "KingdomAttBuilding", "Throne"}) {
        EXPECT_EQ(nameOf({{"cityType", kind}}), "") << kind;
    }
}

TEST_F(LuaTiles, OpensAndDrawsWhatARowSays) {
    // Static, so that the lambda below can return it without a capture.
    static const NodePtr popup = Node::create();
    static const LuaTileRows tiles{{.luaType = static_cast<WorldCityType>(901),
                                    .TileCreateFunc = [](int) { return popup; },
                                    .AddUnderNodeFunc = [](int index) { return Array{index}; }}};
    tile = Dictionary{{"cityType", 901}};
    EXPECT_EQ(createLuaTile(5), popup);
    // Drawn only while the map is shown.
    EXPECT_TRUE(addLuaWorldUnderNode(5).empty());
    host("WorldMapView").answers["instance"] = [](const Values&) { return Dictionary{{"shown", true}}; };
    EXPECT_EQ(addLuaWorldUnderNode(5).size(), 1U);
    tile = Value();
    EXPECT_EQ(createLuaTile(5), nullptr);
}

}  // namespace
