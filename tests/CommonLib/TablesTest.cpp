/*
 * Checks how script tables become host values and how the helpers order, split and edit them.
 * Results are mostly compared as JSON or as plain lists, so both the content and the order of the
 * entries count.
 */
#include "CommonLib/HostFunctions.h"
#include "CommonLib/Tables.h"

#include <gtest/gtest.h>

#include <memory>

#include "host/Json.h"

TEST(TablesTest, NumbersTakeTheKindThatTheHostExpects) {
    // A number without a fraction becomes an Integer even when it was written as 3.0; 2.5 stays a
    // Float.
    const Array list = luaToArray(Array{1, 2.5, "x", true, 3.0}).array();
    const Value::Kind kinds[] = {Value::Kind::Integer, Value::Kind::Float, Value::Kind::Text, Value::Kind::Boolean,
                                 Value::Kind::Integer};
    ASSERT_EQ(list.size(), std::size(kinds));
    for (std::size_t i = 0; i < list.size(); ++i) EXPECT_EQ(list[i].kind(), kinds[i]) << i;

    const Dictionary record = luaToDict({{"reward", Array{Dictionary{{"type", 1}, {"value", 100}}}}}).dictionary();
    // Here 100 becomes a Double although it is whole: the value of a reward has a kind of its own.
    EXPECT_EQ(record.array("reward")[0].dictionary()["value"].kind(), Value::Kind::Double);
}

TEST(TablesTest, WhatTheHostCannotHoldIsLeftOut) {
    EXPECT_FALSE(luaToArray({}));
    EXPECT_FALSE(luaToDict({}));
    const Value object = std::make_shared<Object>();
    // Entries that are dropped leave no gap: 3 moves up behind 1.
    EXPECT_EQ(json::write(luaToArray({1, Dictionary(), object, Value(Function()), 3})), "[1,3]");
    EXPECT_EQ(json::write(luaToDict({{"a", Array()}, {"b", object}})), "{}") << "empty, not nothing";
}

TEST(TablesTest, EntriesInOrder) {
    // Keys that are numbers come first and by their value, so 2 is before 10; the other keys
    // follow in alphabetical order.
    const std::pair<Dictionary, std::string> cases[] = {{{{"10", 0}, {"2", 0}, {"33", 0}}, "2 10 33 "},
                                                        {{{"b", 0}, {"a", 0}, {"10", 0}, {"9", 0}}, "9 10 a b "},
                                                        {{}, ""}};
    for (const auto& [record, order] : cases) {
        std::string keys;
        for (const auto& entry : ipairs4ScatteredT(record)) keys += entry.first + " ";
        EXPECT_EQ(keys, order);
    }
}

TEST(TablesTest, Splitting) {
    // An empty piece is kept at the start and in the middle but not at the end, so "a;b;" gives
    // two pieces. An empty text still gives one empty piece, an empty delimiter splits nothing,
    // and "." is taken literally, not as a pattern.
    const std::tuple<const char*, const char*, std::vector<std::string>> cases[] = {{"a;;b", ";", {"a", "", "b"}},
                                                                                    {";a", ";", {"", "a"}},
                                                                                    {"a;b;", ";", {"a", "b"}},
                                                                                    {";", ";", {""}},
                                                                                    {"", ";", {""}},
                                                                                    {"abc", ";", {"abc"}},
                                                                                    {"abc", "", {"abc"}},
                                                                                    {"a||b", "||", {"a", "b"}},
                                                                                    {"a.b", ".", {"a", "b"}},
                                                                                    {"201070;", ";", {"201070"}}};
    for (const auto& [text, delimiter, pieces] : cases) EXPECT_EQ(splitString(text, delimiter), pieces) << text;
    using Rows = std::vector<std::vector<std::string>>;
    // Split at "|" the text gives "a;1", an empty row and "b;"; each is then split at ";", and the
    // empty row keeps its one empty piece.
    EXPECT_EQ(splitRows("a;1||b;|", "|", ";"), (Rows{{"a", "1"}, {""}, {"b"}}));
}

TEST(TablesTest, ByNameForOthers) {
    const Dictionary record{{"1", 0}, {"name", "a"}};
    EXPECT_EQ(callHostFunction("sizen", {record}).integer(), 2);
    EXPECT_FALSE(callHostFunction("table_is_empty", {record}).boolean());
    EXPECT_TRUE(callHostFunction("table_is_empty", {Array()}).boolean());
    // The record is const and yet changes, because the copy among the arguments shares its
    // entries.
    callHostFunction("swapTableKey", {record, "name", "other"});
    EXPECT_EQ(json::write(record), R"({"1":0,"other":"a"})") << "an absent value moves, too";
    const Array list{"a", "b", "c"};
    EXPECT_EQ(json::write(callHostFunction("tableReverse", {list})), R"(["c","b","a"])");
    // Positions count from 1. Swapping the ends gives c, b, a only because tableReverse returned a
    // new list and left this one as it was.
    callHostFunction("swapTableKey", {list, 1, 3});
    EXPECT_EQ(json::write(list), R"(["c","b","a"])");
}
