#include "client/MainScreen.h"

#include <algorithm>
#include <array>

#include "CommonLib/Format.h"
#include "client/Index.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ResourceType.h"
#include "host/SceneController.h"
#include "host/WorldController.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/server/Player.h"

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

float scale() { return Director::getInstance().getWinSize().width / kDesign.width; }
/// The window in the design's points.
Size designSize() { return Director::getInstance().getWinSize() * (1 / scale()); }

std::shared_ptr<Label> addLabel(Node& to, float fontSize, Vec2 position, Vec2 anchor) {
    auto label = Label::create("", fontSize);
    label->setColor(kText);
    label->setAnchorPoint(anchor);
    label->setPosition(position);
    to.addChild(label);
    return label;
}

/// What the player's bar shows beside his gold.
struct Stock {
    std::string_view name;
    std::string_view icon;
    double (*amount)(const Player& player);
};
constexpr std::array<Stock, MainScreen::kStockCount> kStocks{{
    {"m_wood", "item_wood.png", [](const Player& player) { return player.resource(WorldResourceType::Wood); }},
    {"m_food", "item_food.png", [](const Player& player) { return player.resource(WorldResourceType::Food); }},
    {"m_stone", "item_stone.png", [](const Player& player) { return player.resource(WorldResourceType::Stone); }},
    {"m_iron", "item_iron.png", [](const Player& player) { return player.resource(WorldResourceType::Iron); }},
    {"m_energy", "icon_energy.png", [](const Player& player) { return player.energy(); }},
}};

/// An icon with the label of an amount behind it.
std::shared_ptr<Label> addStock(Node& bar, std::string_view name, std::string_view icon, float fontSize, Vec2 at) {
    const float side = fontSize * 1.4f;
    auto picture = Sprite::create(icon);
    fitInto(*picture, side);
    picture->setPosition(at.x + side / 2, at.y);
    bar.addChild(std::move(picture));
    auto label = addLabel(bar, fontSize, {at.x + side + 6, at.y}, {0, 0.5f});
    label->setName(name);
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

/// Holds the feature layer's progress bar, which takes no touches itself: the host tells it of them.
class BarPlace : public Node {
public:
    BarPlace() { setTouchEnabled(true); }
    bool onTouchBegan(float x, float y) override {
        return std::any_of(getChildren().begin(), getChildren().end(),
                           [at = Vec2{x, y}](const NodePtr& bar) { return bar->isVisible() && bar->isPointInside(at); });
    }
    void onTap(float x, float y) override {
        if (onTouchBegan(x, y)) LocalHost::getInstance().fireEvent("uI_monster_pro_touched", HostRef::named("UIComponent").get("m_monsterProNode"));
    }
};

std::shared_ptr<Button> addButton(Node& group, const std::string& text, float y, std::string_view handler, std::function<void()> click) {
    constexpr Size kButton{190, 60};
    auto button = Button::create(text, 24, "btn_index", kButton);
    button->setPosition(kDesign.width - kButton.width / 2 - 16, y);
    button->addHandler(kTouchUpInside, [click = std::move(click)](Node*, int) { click(); }, handler);
    group.addChild(button);
    return button;
}

/// A picture beside the buttons, counted from below.
void addEntry(Node& group, const std::string& icon, int place, std::string_view handler, std::function<void()> click) {
    constexpr float kSide = 72, kApart = 78, kLeft = 392, kFoot = 118;
    auto picture = Sprite::create(icon);
    fitInto(*picture, kSide);
    picture->setPosition(kSide / 2, kSide / 2);
    auto button = Button::create("", 22, "none", {kSide, kSide});
    button->setBackgroundVisible(false);
    button->setPosition(kLeft, kFoot + kApart * static_cast<float>(place - 1));
    button->addHandler(kTouchUpInside, [click = std::move(click)](Node*, int) { click(); }, handler);
    button->addChild(std::move(picture));
    group.addChild(std::move(button));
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
    hud.removeAllChildren();
    city_ = ref(scene.findByName("city"));
    world_ = ref(scene.findByName("world"));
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
    buildMapTools(hud);

    CCSafeNotificationCenter::registerScriptObserver(
        places.get(), [this](const Value&) { showScene(); }, MSG_SCENE_CHANGED);
    showScene();
}

void MainScreen::showScene() const {
    const bool isOnMap = SceneController::getCurrentSceneId() == SCENE_ID_WORLD;
    if (const auto city = city_.lock()) city->setVisible(!isOnMap);
    if (const auto world = world_.lock()) world->setVisible(isOnMap);
    if (const auto tools = mapTools_.lock()) tools->setVisible(isOnMap);
    if (const auto button = sceneButton_.lock()) button->setTitle(isOnMap ? "City" : "World map");
}

void MainScreen::buildPlayerBar(Node& layer) {
    const Size window = Director::getInstance().getWinSize();
    constexpr float kMargin = 20;
    auto bar = LayerColor::create(kBar, {kDesign.width, kBarHeight});
    bar->setAnchorPoint(0, 0);
    bar->setScale(scale());
    bar->setPosition(0, window.height - kBarHeight * scale());
    constexpr float kUpper = 60, kLower = 22;
    name_ = addLabel(*bar, 24, {kMargin, kUpper}, {0, 0.5f});
    gold_ = addStock(*bar, "m_gold", "icon_gold.png", 24, {kDesign.width - kMargin - 130, kUpper});
    auto buyGold = Button::create("", 20, "add_btn.png", {34, 34});
    buyGold->setPosition(kDesign.width - kMargin - 152, kUpper);
    buyGold->addHandler(kTouchUpInside, [](Node*, int) { LocalHost::getInstance().fireEvent("showLiBaoView", {}, "showGoldBuyPanel"); }, "onBuyGoldClick");
    bar->addChild(std::move(buyGold));
    float x = kMargin;
    for (std::size_t i = 0; i < stocks_.size(); ++i, x += (kDesign.width - kMargin) / stocks_.size()) {
        stocks_[i] = addStock(*bar, kStocks[i].name, kStocks[i].icon, 18, {x, kLower});
    }
    bar->schedule([this](float) { refresh(); }, 1);
    CCSafeNotificationCenter::registerScriptObserver(
        bar.get(), [this](const Value&) { refresh(); }, MSG_CITY_RESOURCES_UPDATE);
    layer.addChild(std::move(bar));
    refresh();
}

void MainScreen::refresh() const {
    const PlayerInfo player = GlobalData::playerInfo();
    if (const auto name = name_.lock()) name->setString(player.name());
    if (const auto gold = gold_.lock()) gold->setString(CC_CMDITOA(player.gold()));
    for (std::size_t i = 0; i < stocks_.size(); ++i) {
        if (const auto stock = stocks_[i].lock()) stock->setString(CC_ITOA_K(kStocks[i].amount(LocalHost::getInstance().player())));
    }
}

void MainScreen::buildButtons(Node& layer) {
    const NodePtr buttons = addGroup(layer);
    addButton(*buttons, "All screens", 46, "onIndexClick", openIndex);
    sceneButton_ = addButton(*buttons, "", 114, "onSceneClick", [] {
        SceneController::gotoScene(SceneController::getCurrentSceneId() == SCENE_ID_WORLD ? SCENE_ID_MAIN : SCENE_ID_WORLD);
    });
    addEntry(*buttons, "icon_daily_hub.png", 2, "onEveryDayClick", [] { LocalHost::getInstance().fireEvent("openDailyActivityView"); });
    addEntry(*buttons, "icon_event_centre.png", 1, "onEventsClick", [] { LocalHost::getInstance().fireEvent("open_ActivityListView"); });
    addButton(*buttons, "Bag", 182, "onBagClick", [] { LuaController::openBagView(0); });
    // The host's own entry gives way to the story's; the quests are always here.
    constexpr float kSide = 64;
    auto quests = Button::create("", 22, "btn_index", {kSide, kSide});
    auto picture = Sprite::create("icon_quest.png");
    fitInto(*picture, kSide * 0.8F);
    picture->setPosition(kSide / 2, kSide / 2);
    quests->addChild(std::move(picture));
    quests->setPosition(kDesign.width - 242, 114);
    quests->addHandler(kTouchUpInside, [](Node*, int) { LocalHost::getInstance().fireEvent("open_QuestMainView"); }, "onQuestsClick");
    buttons->addChild(std::move(quests));
}

/// Where the map is, which also leads elsewhere; bookmarks, the search for resources, and the way home.
void MainScreen::buildMapTools(Node& layer) {
    constexpr float kSide = 64, kLeft = 16, kFoot = 46, kPosition = 190;
    const NodePtr tools = addGroup(layer);
    mapTools_ = tools;
    float x = kLeft;
    const auto add = [&](const std::string& frame, float width, std::string_view handler, std::function<void()> click) {
        auto button = Button::create("", 22, frame, {width, kSide});
        button->setPosition(x + width / 2, kFoot);
        button->addHandler(kTouchUpInside, [click = std::move(click)](Node*, int) { click(); }, handler);
        tools->addChild(button);
        x += width + 8;
        return button;
    };
    const auto addIcon = [&](std::string_view icon, std::string_view handler, std::function<void()> click) {
        auto picture = Sprite::create(icon);
        fitInto(*picture, kSide);
        picture->setPosition(kSide / 2, kSide / 2);
        const auto button = add("none", kSide, handler, std::move(click));
        button->setBackgroundVisible(false);
        button->addChild(std::move(picture));
    };
    LocalHost& host = LocalHost::getInstance();
    const auto position = add("btn_index", kPosition, "onPositionClick", [&host] { host.fireEvent("favoriteListMsg", {}, "MoveToViewcreate"); });
    position_ = position;
    addIcon("map_icon_star.png", "onBookmarksClick", [&host] { host.fireEvent("openFavoriteListView"); });
    addIcon("map_icon_search.png", "onFindResourceClick", [&host] { host.fireEvent("open_FindResTileView"); });
    addIcon("map_icon_castle.png", "onHomeClick", [] { SceneController::gotoWorldTile(WorldController::selfIndex()); });
    tools->schedule([this](float) {
        const auto shown = position_.lock();
        const Dictionary at = HostRef::named("WorldMapView").call<Dictionary>("getMiddle");
        if (shown) shown->setTitle("X:" + at["x"].text() + "  Y:" + at["y"].text());
    }, 0.2f);
}
