#include "client/MainScreen.h"

#include "client/Index.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "host/GlobalData.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"

namespace {

constexpr Size kDesign{640, 1136};
constexpr float kBarHeight = 84;
/// The component layer's column of entries starts above the quest bar.
constexpr float kQuestBarHeight = 160;
constexpr Color4 kBar{30, 34, 48, 235};
constexpr Color3 kText{255, 238, 208};

/// A city at dusk, in rectangles of the design's points, from the back to the front.
struct Block {
    Rect area;
    Color4 color;
};
constexpr Color4 kFarHill{86, 78, 104, 255}, kNearHill{66, 72, 84, 255}, kMeadow{58, 84, 66, 255}, kRoad{128, 112, 92, 255};
constexpr Color4 kWall{112, 104, 108, 255}, kWallEdge{136, 126, 126, 255}, kTower{126, 116, 118, 255}, kRoof{120, 62, 54, 255};
constexpr Color4 kKeep{142, 130, 128, 255}, kGate{52, 42, 42, 255}, kLight{255, 196, 96, 255}, kHouse{150, 122, 96, 255};
constexpr Block kCity[] = {
    {{0, 560, 640, 110}, kFarHill},   {{90, 660, 240, 40}, kFarHill},   {{420, 650, 180, 50}, kFarHill},
    {{0, 500, 640, 90}, kNearHill},   {{0, 0, 640, 520}, kMeadow},      {{280, 0, 80, 330}, kRoad},
    {{230, 440, 180, 300}, kKeep},    {{215, 735, 210, 22}, kWallEdge}, {{245, 757, 34, 26}, kKeep},
    {{303, 757, 34, 26}, kKeep},      {{361, 757, 34, 26}, kKeep},      {{262, 650, 18, 34}, kLight},
    {{311, 650, 18, 34}, kLight},     {{360, 650, 18, 34}, kLight},     {{262, 570, 18, 34}, kLight},
    {{360, 570, 18, 34}, kLight},     {{120, 440, 90, 90}, kHouse},     {{110, 530, 110, 34}, kRoof},
    {{150, 470, 20, 26}, kLight},     {{430, 450, 96, 84}, kHouse},     {{420, 534, 116, 34}, kRoof},
    {{468, 478, 20, 26}, kLight},     {{0, 320, 640, 130}, kWall},      {{0, 450, 640, 14}, kWallEdge},
    {{40, 320, 80, 210}, kTower},     {{30, 530, 100, 18}, kWallEdge},  {{70, 450, 16, 34}, kLight},
    {{520, 320, 80, 210}, kTower},    {{510, 530, 100, 18}, kWallEdge}, {{552, 450, 16, 34}, kLight},
    {{270, 320, 100, 110}, kGate},    {{282, 320, 6, 100}, kWallEdge},  {{317, 320, 6, 100}, kWallEdge},
    {{352, 320, 6, 100}, kWallEdge},
};
constexpr Color4 kSky[] = {{196, 132, 104, 255}, {168, 112, 108, 255}, {132, 94, 112, 255}, {96, 78, 112, 255},
                           {70, 64, 104, 255},  {50, 52, 90, 255},   {36, 42, 76, 255}};

float scale() { return Director::getInstance().getWinSize().width / kDesign.width; }

void addBlock(Node& to, const Rect& area, Color4 color) {
    auto block = LayerColor::create(color, area.size());
    block->setPosition(area.origin());
    to.addChild(std::move(block));
}

std::shared_ptr<Label> addLabel(Node& to, float fontSize, Vec2 position, Vec2 anchor) {
    auto label = Label::create("", fontSize);
    label->setColor(kText);
    label->setAnchorPoint(anchor);
    label->setPosition(position);
    to.addChild(label);
    return label;
}

/// Placed like the host's own nodes: by the bottom left corner.
NodePtr hostNode(Node& layer, std::string_view name, const Rect& area) {
    NodePtr node = Node::create();
    node->setName(name);
    node->setContentSize(area.size());
    node->setPosition(area.origin());
    layer.addChild(node);
    return node;
}

}  // namespace

MainScreen& MainScreen::getInstance() {
    static MainScreen screen;
    return screen;
}

void MainScreen::build() {
    LocalHost& host = LocalHost::getInstance();
    Node& scene = *host.sceneLayer();
    Node& hud = *host.hudLayer();
    scene.removeAllChildren();
    hud.removeAllChildren();
    buildCity(scene);
    buildPlayerBar(hud);
    buildIndexButton(hud);

    const Size window = Director::getInstance().getWinSize();
    const float top = window.height - kBarHeight * scale();
    hostNodes_ = {
        {"node", hostNode(hud, "node", {0, kQuestBarHeight, window.width, top - kQuestBarHeight})},
        {"m_UIQuestNode", hostNode(hud, "m_UIQuestNode", {0, kQuestBarHeight - 95, 90, 80})},
        {"m_chapterBaseNode", hostNode(hud, "m_chapterBaseNode", {0, 24, 360, 40})},
    };
    host.object("UIComponent")->data.set("m_luaNode", hostNode(hud, "m_luaNode", {0, window.height, 0, 0}));
}

void MainScreen::buildCity(Node& layer) const {
    const Size window = Director::getInstance().getWinSize();
    constexpr float kHorizon = 560;
    const float band = (window.height / scale() - kHorizon) / std::size(kSky);
    NodePtr city = Node::create();
    city->setScale(scale());
    for (std::size_t i = 0; i < std::size(kSky); ++i) {
        addBlock(*city, {0, kHorizon + band * static_cast<float>(i), kDesign.width, band + 1}, kSky[i]);
    }
    for (const Block& block : kCity) addBlock(*city, block.area, block.color);
    layer.addChild(std::move(city));
}

void MainScreen::buildPlayerBar(Node& layer) {
    const Size window = Director::getInstance().getWinSize();
    constexpr float kMargin = 20;
    auto bar = LayerColor::create(kBar, {kDesign.width, kBarHeight});
    bar->setAnchorPoint(0, 0);
    bar->setScale(scale());
    bar->setPosition(0, window.height - kBarHeight * scale());
    name_ = addLabel(*bar, 26, {kMargin, kBarHeight / 2}, {0, 0.5f});
    gold_ = addLabel(*bar, 26, {kDesign.width - kMargin, kBarHeight / 2}, {1, 0.5f});
    bar->schedule([this](float) { refresh(); }, 1);
    layer.addChild(std::move(bar));
    refresh();
}

void MainScreen::refresh() const {
    const PlayerInfo player = GlobalData::playerInfo();
    if (const auto name = name_.lock()) name->setString(player.name());
    if (const auto gold = gold_.lock()) gold->setString(numberText(player.gold()));
}

void MainScreen::buildIndexButton(Node& layer) const {
    constexpr Size kButton{190, 64};
    const Size window = Director::getInstance().getWinSize();
    auto button = Button::create("All screens", 24, "btn_index", kButton);
    button->setScale(scale());
    button->setPosition(window.width - (kButton.width / 2 + 16) * scale(), (kButton.height / 2 + 16) * scale());
    button->addHandler(kTouchUpInside, [](Node*, int) { openIndex(); }, "onIndexClick");
    layer.addChild(std::move(button), 10);
}
