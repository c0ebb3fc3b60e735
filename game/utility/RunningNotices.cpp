/*
 * Lays the notices out in a strip that starts at the band's right edge and moves it left in an
 * endless action. For a band of 400 with notices of 200 and 300, the way is 400 + 300 + 400 =
 * 1100, covered in 18 seconds.
 */
#include "game/utility/RunningNotices.h"

#include "engine/Action.h"
#include "engine/Label.h"

void runNotices(Node& band, const std::vector<std::string>& notices, float againFrom) {
    constexpr float kApart = 100, kSecondsEach = 9, kFont = 18;
    band.removeAllChildren();
    if (notices.empty()) return;
    const Size size = band.getContentSize();
    const NodePtr strip = Node::create();
    float way = size.width;
    for (const std::string& notice : notices) {
        const auto label = Label::create(notice, kFont);
        label->setAnchorPoint(0, 0.5f);
        label->setPosition(way, size.height / 2);
        way += label->getContentSize().width + kApart;
        strip->addChild(label);
    }
    band.addChild(strip);
    const float seconds = kSecondsEach * static_cast<float>(notices.size());
    strip->runAction(actions::repeatForever(
        actions::sequence({actions::moveBy(seconds, {-way, 0}), actions::place({againFrom, 0})})));
}
