// An angel and a dragon that stand in the city for an event to come. A tap says what there is to say.
#include <memory>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Effects.h"
#include "game/utility/CityFigure.h"
#include "host/DragonController.h"
#include "host/LuaController.h"

// Builds a figure group for the city and answers a tap on it with a hint. create() puts the angel,
// a hidden button and, where its model loads, the dragon into one layer. onTouchBegan() takes
// touches inside touchnode and stores their start, from which onTouchEnded() tells a tap from a
// drag.
class NewNpc : public Layer {
public:
    static std::shared_ptr<NewNpc> create();
    /// The event has no end yet.
    static bool checkCanOpenActivity() { return true; }

    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;

private:
    // Both node pointers are borrowed: the nodes belong to this layer's children and must stay
    // there as long as the layer handles touches.
    Node* touchnode = nullptr;
    Node* m_nodeBtn = nullptr;
    Vec2 startTouchPt;
};

namespace {

const ScreenRows screens{{"NewNpc", creates<&NewNpc::create>, {}, Shown::Node}};

}  // namespace

std::shared_ptr<NewNpc> NewNpc::create() {
    constexpr int kOrder = 10000;
    constexpr Vec2 kPlace{700, 700};
    constexpr float kArea = 150, kFigure = 180, kAreaY = 125, kIconY = 180;
    constexpr char kDragon[] = "neichenglong";

    auto npc = std::make_shared<NewNpc>();
    npc->addChild(createAngel());
    npc->touchnode = addFigureArea(*npc, kArea, kAreaY);
    addFigureArea(*npc, kFigure, 0);
    const NodePtr button = Node::create();
    addFigurePicture(*button, "but_03.png", kAreaY, 1.5f);
    addFigurePicture(*button, "daily_shortmen.png", kIconY, 0.8f);
    button->setVisible(false);
    // Only a plain pointer is kept, so the addChild() below is what keeps the button alive after
    // create() returns.
    npc->m_nodeBtn = button.get();
    npc->addChild(button);

    // A model that fails to load leaves out the dragon alone; the angel and the touch area still
    // work.
    if (const auto dragon = ModelNode::create(kDragon)) {
        // The art leaves much room around the figure.
        constexpr float kWidth = 640, kShare = 0.4f;
        // The box becomes 640 * 0.4 = 256 on each side, and the anchor at its bottom centre sets
        // the dragon on its place.
        dragon->setContentSize(kWidth * kShare, kWidth * kShare);
        dragon->setAnchorPoint(0.5f, 0);
        dragon->playAction("daiji", true);
        dragon->setTexture(DragonController::getDragon3DTexture("", kDragon));
        dragon->setRotation3D(-10, 200, 0);
        npc->addChild(dragon);
    }
    npc->setTouchEnabled(true);
    npc->setContentSize(0, 0);
    npc->setAnchorPoint(0, 0);
    npc->setZOrder(kOrder);
    npc->setPosition(kPlace);
    return npc;
}

bool NewNpc::onTouchBegan(float x, float y) {
    startTouchPt = {x, y};
    return isTouchInside(touchnode, x, y);
}

void NewNpc::onTouchEnded(float x, float y) {
    constexpr float kTap = 10;
    m_nodeBtn->setVisible(false);
    // A finger lifted more than 10 away was dragging; from (700, 700) to (706, 708) is exactly 10
    // and still a tap.
    if (ccpDistance(startTouchPt, {x, y}) > kTap) return;
    LuaController::flyHint(getLang(checkCanOpenActivity() ? "angel_greeting" : "angel_farewell"));
}
