#include "game/utility/RunningNotices.h"

#include "engine/Action.h"
#include "engine/Label.h"

void runNotices(Node& band, const std::vector<std::string>& notices) {
    constexpr float kApart = 100, kSecondsEach = 9, kFont = 20;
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
    // The first one stands there whole when the band appears.
    const float seconds = kSecondsEach * static_cast<float>(notices.size());
    const float beforeFirst = seconds * size.width / way;
    strip->setPosition(-size.width, 0);
    strip->runAction(actions::repeatForever(
        actions::sequence({actions::moveTo(seconds - beforeFirst, {-way, 0}), actions::place({0, 0}),
                           actions::moveTo(beforeFirst, {-size.width, 0})})));
}
