// Texts that a player could not read.
#include <gtest/gtest.h>

#include "client/Looks.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"

namespace {

void put(Node& to, const char* text, Vec2 at) {
    auto label = Label::create(text, 24);
    label->setPosition(at);
    to.addChild(std::move(label));
}

}  // namespace

TEST(LooksTest, FindsTextsOffTheWindowAndOverEachOther) {
    auto screen = Layer::create();
    // Thirty units apart at a font size of 24, these two do not touch.
    put(*screen, "Alone", {320, 900});
    put(*screen, "Next line", {320, 870});
    put(*screen, "Half outside", {630, 700});
    put(*screen, "Far below", {320, -200});
    put(*screen, "First", {320, 500});
    // Ten units to the right of "First" and five above it, so the later text is reported as lying
    // over the earlier one.
    put(*screen, "Second", {330, 505});
    // The same words one unit apart count as a text with its shadow, not as an overlap.
    put(*screen, "Shadow", {320, 300});
    put(*screen, "Shadow", {321, 299});

    // What a list cuts off is only scrolled away.
    auto list = ScrollView::create({200, 100});
    list->setScrollSize({200, 400});
    put(*list->getContainer(), "Row", {100, -30});
    screen->addChild(list);

    // The whole set is compared, so a report about any other text fails the test, too.
    const std::set<std::string> expected{"\"Half outside\" runs off the window", "\"Far below\" runs off the window",
                                         "\"Second\" lies over \"First\""};
    EXPECT_EQ(looksWrong(*screen), expected);
}
