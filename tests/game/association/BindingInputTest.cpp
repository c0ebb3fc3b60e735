// What may be typed as a phone number or an e-mail address.
#include "game/association/BindingInput.h"

#include <gtest/gtest.h>

namespace {

// At least one digit is needed; a plus sign, a space or a hyphen makes the number wrong.
TEST(BindingInputTest, NumbersAreDigitsAlone) {
    for (const char* right : {"0", "01761234567"}) EXPECT_TRUE(bindingInput::isRightNumber(right)) << right;
    for (const char* wrong : {"", "+49176", "0176 12", "0176-12"})
        EXPECT_FALSE(bindingInput::isRightNumber(wrong)) << wrong;
}

// The domain needs one to three dots, with something on both sides of each: b.c.d.e passes and
// c.d.e.f.g doesn't. A space in it is let through.
TEST(BindingInputTest, AddressesHaveANameAndADomain) {
    for (const char* right : {"ab@cd.ef", "a.b@c.d", "a_1@b.c.d.e", "ab@c d.ef"})
        EXPECT_TRUE(bindingInput::isRightEmail(right)) << right;
    for (const char* wrong : {"", "a@b.c", "abc@cdef", "ab@c.d.e.f.g", "a-b@cd.ef", "ab@.cd.e", "ab@cde.", "ab@c..d",
                              "ab@cd@e.f", "@abcd.ef", "abcd.ef"})
        EXPECT_FALSE(bindingInput::isRightEmail(wrong)) << wrong;
}

// Three characters stay at either end, and the stars keep the length: 11 characters give 3 + 5 +
// 3. With six, the two ends would show everything, so all are hidden.
TEST(BindingInputTest, OnlyTheEndsOfWhatIsBoundAreShown) {
    EXPECT_EQ(bindingInput::masked("01761234567"), "017*****567");
    EXPECT_EQ(bindingInput::masked("ab@cd.ef"), "ab@**.ef");
    EXPECT_EQ(bindingInput::masked("123456"), "******");
}

}  // namespace
