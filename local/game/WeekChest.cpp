// The chest in the city that leads to the week of rewards for paying players: the host gives it its place.
#include "engine/Node.h"
#include "host/ImperialData.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalPart.h"

namespace {

void placeChest(LocalHost& host) {
    constexpr int kTag = 9302;
    constexpr Vec2 kPlace{700, 736};
    const auto city = HostRef::named("ImperialScene").call<NodePtr>("getTouchLayer");
    if (!city) return;
    city->removeChildByTag(kTag);
    const auto place = Node::create();
    place->setPosition(kPlace);
    place->setZOrder(depthAt(kPlace.y));
    place->setTag(kTag);
    city->addChild(place);
    host.fireEvent("onPayUserRewardEvent", place, "createDragonTreasureNode");
}

void addWeekChest(LocalHost& host) {
    if (host.hasSampleData()) host.server().afterLogin([&host] { placeChest(host); });
}
const LocalPart part(&addWeekChest);

}  // namespace
