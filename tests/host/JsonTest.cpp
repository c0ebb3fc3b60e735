// JSON from outside.
#include "host/Json.h"

#include <gtest/gtest.h>

TEST(JsonTest, RefusesWhatIsNestedWithoutEnd) {
    const auto nested = [](int depth) { return std::string(depth, '[') + std::string(depth, ']'); };
    EXPECT_TRUE(json::parse(nested(100)));
    std::string error;
    // Has to come back as an error with a text, as recursion without a limit would exhaust the
    // stack.
    EXPECT_FALSE(json::parse(nested(1000000), &error));
    EXPECT_FALSE(error.empty());
}
