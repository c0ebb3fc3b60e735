#include "client/MainScreen.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "client/Index.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCCommonUtilsForLua.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GlobalData.h"
#include "host/SceneController.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"

namespace {

constexpr Size kDesign{640, 1136};
constexpr float kBarHeight = 84;
/// The component layer starts above the chapter's bar and the host's quests, whose place its entries may take.
constexpr float kLayerFoot = 200;
constexpr Rect kQuestPlace{0, kLayerFoot - 95, 90, 80};
constexpr Rect kChapterPlace{0, 20, 360, 40};
/// Half of the entries on the layer's top edge stands above it.
constexpr float kTopEdge = 34;
/// Tablets hang the progress bar close to the top: there it needs room below those entries.
constexpr float kLowerOnTablets = 50;
constexpr Color4 kBar{30, 34, 48, 235};
constexpr Color3 kText{255, 238, 208};

/// The world map in rectangles of the design's points, from the back to the front.
struct Block {
    Rect area;
    Color4 color;
};
constexpr Color4 kWall{112, 104, 108, 255}, kTower{126, 116, 118, 255}, kRoof{120, 62, 54, 255}, kKeep{142, 130, 128, 255}, kGate{52, 42, 42, 255};
/// Open land: woods, a river, and the castles of other players.
constexpr Color4 kPlain{96, 122, 74, 255}, kField{116, 138, 82, 255}, kWood{58, 88, 60, 255}, kWater{74, 118, 146, 255}, kSand{168, 150, 110, 255};
constexpr Block kLand[] = {
    {{0, 0, 640, 1400}, kPlain},     {{40, 260, 210, 150}, kField},  {{360, 640, 240, 170}, kField}, {{90, 820, 190, 130}, kField},
    {{0, 540, 260, 54}, kWater},     {{220, 500, 230, 54}, kWater},  {{420, 540, 220, 54}, kWater},  {{0, 528, 250, 12}, kSand},
    {{450, 528, 190, 12}, kSand},    {{470, 220, 130, 110}, kWood},  {{500, 330, 70, 40}, kWood},    {{30, 660, 110, 90}, kWood},
    {{60, 750, 60, 34}, kWood},      {{250, 1010, 150, 80}, kWood},  {{0, 1130, 640, 60}, kWood},
};
constexpr Vec2 kCastles[] = {{300, 330}, {120, 460}, {480, 440}, {200, 700}, {440, 880}, {80, 970}};

float scale() { return Director::getInstance().getWinSize().width / kDesign.width; }
/// The window in the design's points.
Size designSize() { return Director::getInstance().getWinSize() * (1 / scale()); }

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

/// A group that is drawn in the design's points.
NodePtr addGroup(Node& layer) {
    NodePtr group = Node::create();
    group->setScale(scale());
    layer.addChild(group);
    return group;
}

/// Placed like the host's own nodes: by the bottom left corner.
NodePtr hostNode(Node& group, std::string_view name, const Rect& area) {
    NodePtr node = Node::create();
    node->setName(name);
    node->setContentSize(area.size());
    node->setPosition(area.origin());
    group.addChild(node);
    return node;
}

NodePtr buildWorld(Node& layer) {
    NodePtr world = addGroup(layer);
    for (const Block& block : kLand) addBlock(*world, block.area, block.color);
    for (const Vec2 at : kCastles) {
        addBlock(*world, {at.x, at.y, 56, 34}, kWall);
        for (const float tower : {-8.0f, 50.0f}) addBlock(*world, {at.x + tower, at.y, 14, 46}, kTower);
        addBlock(*world, {at.x + 18, at.y + 30, 20, 24}, kKeep);
        addBlock(*world, {at.x + 16, at.y + 54, 24, 8}, kRoof);
        addBlock(*world, {at.x + 22, at.y, 12, 16}, kGate);
    }
    return world;
}

/// Holds the feature layer's progress bar, which takes no touches itself: the host tells it of them.
class BarPlace : public Node {
public:
    BarPlace() { setTouchEnabled(true); }
    bool onTouchBegan(float x, float y) override {
        return std::any_of(getChildren().begin(), getChildren().end(),
                           [at = Vec2{x, y}](const NodePtr& bar) { return bar->isVisible() && bar->isPointInside(at); });
    }
    void onTouchEnded(float x, float y) override {
        if (onTouchBegan(x, y)) LocalHost::getInstance().fireEvent("uI_monster_pro_touched", HostRef::named("UIComponent").get("m_monsterProNode"));
    }
    void onTouchCancelled(float, float) override {}
};

std::shared_ptr<Button> addButton(Node& group, const std::string& text, float y, std::string_view handler, std::function<void()> click) {
    constexpr Size kButton{190, 60};
    auto button = Button::create(text, 24, "btn_index", kButton);
    button->setPosition(kDesign.width - kButton.width / 2 - 16, y);
    button->addHandler(kTouchUpInside, [click = std::move(click)](Node*, int) { click(); }, handler);
    group.addChild(button);
    return button;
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
    if (const auto earlier = world_.lock()) earlier->removeFromParent();
    hud.removeAllChildren();
    city_ = ref(scene.findByName("city"));
    world_ = buildWorld(scene);
    buildPlayerBar(hud);

    const Size window = designSize();
    const NodePtr places = addGroup(hud);
    const NodePtr quests = hostNode(*places, "m_UIQuestNode", kQuestPlace);
    auto questPicture = Sprite::create("icon_quest.png");
    questPicture->setPosition(kQuestPlace.width / 2, kQuestPlace.height / 2);
    quests->addChild(questPicture);
    hostNodes_ = {
        {"node", hostNode(*places, "node", {0, kLayerFoot, window.width, window.height - kBarHeight - kTopEdge - kLayerFoot})},
        {"m_UIQuestNode", quests},
        {"m_chapterBaseNode", hostNode(*places, "m_chapterBaseNode", kChapterPlace)},
    };
    auto barPlace = std::make_shared<BarPlace>();
    barPlace->setName("m_luaNode");
    barPlace->setPosition(0, (window.height - (CCCommonUtilsForLua::isIosAndroidPad() ? kLowerOnTablets : 0)) * scale());
    host.object("UIComponent")->data.set("m_luaNode", barPlace);
    hud.addChild(std::move(barPlace));
    buildButtons(hud);

    CCSafeNotificationCenter::registerScriptObserver(places.get(), [this](const Value&) { showScene(); }, "scene_changed");
    showScene();
}

void MainScreen::showScene() const {
    const bool isOnMap = SceneController::getCurrentSceneId() == SCENE_ID_WORLD;
    if (const auto city = city_.lock()) city->setVisible(!isOnMap);
    if (const auto world = world_.lock()) world->setVisible(isOnMap);
    if (const auto button = sceneButton_.lock()) button->setTitle(isOnMap ? "City" : "World map");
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
    gold_.lock()->setName("m_gold");
    bar->schedule([this](float) { refresh(); }, 1);
    CCSafeNotificationCenter::registerScriptObserver(bar.get(), [this](const Value&) { refresh(); }, "city_resources_update");
    layer.addChild(std::move(bar));
    refresh();
}

void MainScreen::refresh() const {
    const PlayerInfo player = GlobalData::playerInfo();
    if (const auto name = name_.lock()) name->setString(player.name());
    if (const auto gold = gold_.lock()) gold->setString(CC_CMDITOA(player.gold()));
}

void MainScreen::buildButtons(Node& layer) {
    const NodePtr buttons = addGroup(layer);
    addButton(*buttons, "All screens", 46, "onIndexClick", openIndex);
    sceneButton_ = addButton(*buttons, "", 114, "onSceneClick", [] {
        SceneController::gotoScene(SceneController::getCurrentSceneId() == SCENE_ID_WORLD ? SCENE_ID_MAIN : SCENE_ID_WORLD);
    });
}
