/*
 * Builds what lies over the city and the world map: the player's bar at the top, the buttons at
 * the foot, the tools of the map and the named places that the host's entries use. Building
 * empties the hud first and ends by fitting it to the current scene; afterwards timers and
 * notifications keep it up to date. The node tree owns the nodes while this object holds weak
 * references, so updates lock them and skip what is gone. Sizes are in design points, 640 to the
 * window's width, and groups scale them.
 */
#include "client/MainScreen.h"

#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "client/Index.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/ChapterNotifications.h"
#include "game/controller/GlobalDataControoller.h"
#include "game/dailyActivity/DailyActivityManager.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "game/utility/RewardPicture.h"
#include "host/AchievementController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/QuestController.h"
#include "host/ResourceType.h"
#include "host/SceneController.h"
#include "host/ServerInfo.h"
#include "host/WorldController.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Player.h"
#include "local/game/LandsMap.h"

namespace {

// Only the width decides the scale. The height in design points follows from the window, so what
// hangs at the top must be placed from designSize or the window, not from this height.
constexpr Size kDesign{640, 1136};
constexpr float kBarHeight = 84;
/// The widest that a player's name and his gold get there.
constexpr float kNameRoom = 152, kGoldRoom = 104;
constexpr float kFootHeight = 84;
/// Above the foot stands the chapter in the city, and what finds places on the world map; then the component layer,
/// whose entries may take the place of the host's quests.
constexpr Rect kChapterPlace{0, kFootHeight - 4, 360, 40};
constexpr float kMapToolsY = kFootHeight + 40;
// These heights fit closely together. With a foot of 84 the map's tools have their middle at 124
// and, being 64 high, reach from 92 to 156; the quests begin at 252 - 95 = 157. The chapter, from
// 80 to 120, shares its height with the tools.
constexpr float kLayerFoot = kFootHeight + 168;
constexpr Rect kQuestPlace{0, kLayerFoot - 95, 90, 80};
/// Half of the entries on the layer's top edge stands above it.
constexpr float kTopEdge = 34;
/// Tablets hang the progress bar close to the top: there it needs room below those entries.
constexpr float kLowerOnTablets = 50;
constexpr Color4 kBar{30, 34, 48, 255};

// A window 1280 wide gives 2. Nodes outside a scaled group must multiply their design points by
// this themselves.
float scale() { return Director::getInstance().getWinSize().width / kDesign.width; }
/// The window in the design's points.
Size designSize() { return Director::getInstance().getWinSize() * (1 / scale()); }

std::shared_ptr<Label> addLabel(Node& to, float fontSize, Vec2 position, Vec2 anchor) {
    auto label = Label::create("", fontSize);
    label->setColor(colors::kHeading);
    label->setAnchorPoint(anchor);
    label->setPosition(position);
    to.addChild(label);
    return label;
}

/// Shows a text no wider than its room, and gives the width that it takes.
float showWithin(Label& label, const std::string& text, float room) {
    label.setString(text);
    const float width = label.getContentSize().width, shown = std::min(width, room);
    // A text 200 wide in a room of 152 is scaled to 0.76. A text that fits sets the scale back to
    // 1, which matters after a longer one. An empty text has no width to divide by and is left
    // alone.
    if (width > 0) label.setScale(shown / width);
    return shown;
}

/// What the player's bar shows beside his gold.
struct Stock {
    std::string_view name;
    std::string_view icon;
    /// What the list of its items is opened with.
    int kind;
};
// Marks the energy, which the player keeps apart from his resources; amountOf must tell it from
// the other kinds before it asks for a resource.
constexpr int kStamina = 13;
// The order is that of the bar from left to right. The labels in stocks_ are matched with these
// rows by index, both when they are built and at each refresh.
constexpr std::array<Stock, MainScreen::kStockCount> kStocks{{
    {"m_wood", "item_wood.png", WorldResourceType::Wood},
    {"m_food", "item_food.png", WorldResourceType::Food},
    {"m_stone", "item_stone.png", WorldResourceType::Stone},
    {"m_iron", "item_iron.png", WorldResourceType::Iron},
    {"m_energy", "icon_energy.png", kStamina},
}};

double amountOf(const Player& player, int kind) { return kind == kStamina ? player.energy() : player.resource(kind); }

/// An icon with the label of an amount behind it.
std::shared_ptr<Label> addStock(Node& bar, std::string_view name, std::string_view icon, float fontSize, Vec2 at) {
    // The position is the icon's left edge at half its height. A font of 24 gives an icon of 33.6,
    // and the amount starts 6 points behind it.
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

/// The ground of a bar, through which no finger reaches the city.
std::shared_ptr<LayerColor> createBar(float height) {
    auto bar = LayerColor::create(kBar, {kDesign.width, height});
    bar->setAnchorPoint(0, 0);
    auto shield = TouchLayer::create({kDesign.width, height});
    // Accepting the touch is what stops it here. The function lives inside the shield itself, so
    // it holds a plain pointer: an owning one would keep the shield alive for ever.
    shield->began = [shield = shield.get()](Vec2 at) { return shield->isPointInside(at); };
    bar->addChild(std::move(shield));
    return bar;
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
    // Takes a touch only on a visible child; elsewhere the answer is false, so this node makes no
    // claim to the touch.
    bool onTouchBegan(float x, float y) override {
        return std::any_of(getChildren().begin(), getChildren().end(), [at = Vec2{x, y}](const NodePtr& bar) {
            return bar->isVisible() && bar->isPointInside(at);
        });
    }
    void onTap(float x, float y) override {
        // Asked again at the tap, since the bar may have moved or been hidden after the finger
        // came down.
        if (onTouchBegan(x, y))
            LocalHost::getInstance().fireEvent("uI_monster_pro_touched",
                                               HostRef::named("UIComponent").get("m_monsterProNode"));
    }
};

/// A soft shade that is darkest at its left.
SpriteFramePtr paintShade() {
    constexpr float kDarkest = 140;
    constexpr int kSteps = 32;
    Texture::Pixels fading;
    for (int step = 0; step < kSteps; ++step) {
        const float left = 1 - static_cast<float>(step) / kSteps;
        // Eases at both ends instead of falling in a straight line. The first step has the full
        // 140, the step at the half has 70, and the last ones come close to nothing.
        const float soft = left * left * (3 - 2 * left);
        fading.insert(fading.end(), {12, 16, 12, static_cast<std::uint8_t>(kDarkest * soft)});
    }
    auto frame = std::make_shared<SpriteFrame>();
    frame->texture = std::make_shared<Texture>(kSteps, 1, std::move(fading));
    frame->source = {0, 0, kSteps, 1};
    // Declared as one point by one point although the texture has 32 steps, so that a sprite's
    // scale is directly its width and height.
    frame->size = {1, 1};
    return frame;
}

/// Darkens the edges of the city and of the map a little: entries and what moves below them stay readable.
void shadeEdges(Node& scene) {
    constexpr std::string_view kName = "m_edgeShade";
    constexpr float kSides = 150, kTop = kBarHeight + 130, kFoot = kFootHeight + 150;
    // The scene is not emptied when the hud is built again, so the former shades must go or the
    // edges would grow darker each time.
    if (Node* before = scene.findByName(kName)) before->removeFromParent();
    const NodePtr shades = Node::create();
    shades->setName(kName);
    const Size window = Director::getInstance().getWinSize();
    const SpriteFramePtr frame = paintShade();
    // From a corner of the window inwards.
    const auto add = [&](Vec2 corner, float degrees, float deep, float wide) {
        auto shade = Sprite::create(frame);
        shade->setAnchorPoint(0, 0);
        shade->setPosition(corner);
        shade->setRotation(degrees);
        // The depth is in design points and needs the scale; the length comes from the window and
        // is already in its units.
        shade->setScaleX(deep * scale());
        shade->setScaleY(wide);
        shades->addChild(std::move(shade));
    };
    add({0, 0}, 0, kSides, window.height);
    add({window.width, window.height}, 180, kSides, window.height);
    // Turned by 90 degrees the dark side lies along the top and the shade fades downwards. At the
    // foot -90 makes it fade upwards, starting from the right corner.
    add({0, window.height}, 90, kTop, window.width);
    add({window.width, 0}, -90, kFoot, window.width);
    scene.addChild(shades, 1);
}

/// A button that is only its picture.
std::shared_ptr<Button> addPictureButton(Node& to, const Rect& area, std::string_view icon, std::string_view handler,
                                         std::function<void()> click) {
    auto button = Button::create("", 15, "none", area.size());
    // The button keeps its full area for touches although only the picture is seen.
    button->setBackgroundVisible(false);
    button->setPosition(area.x + area.width / 2, area.y + area.height / 2);
    button->addHandler(
        kTouchUpInside, [click = std::move(click)](Node*, int) { click(); }, handler);
    auto picture = Sprite::create(icon);
    // The foot finds the picture by this name to give it another size and place.
    picture->setName("picture");
    // Fitted by its height alone, so a picture wider than it is high may reach beyond a square
    // area.
    picture->setScale(area.height / picture->getContentSize().height);
    picture->setPosition(area.width / 2, area.height / 2);
    button->addChild(std::move(picture));
    to.addChild(button);
    return button;
}

void openQuests() { LocalHost::getInstance().fireEvent("open_QuestMainView"); }

/// A picture over its name, one of those that share the foot of the window.
struct FootButton {
    std::string_view handler;
    std::string_view icon;
    std::string_view name;
    void (*click)();
    /// Something waits there; nothing for what never has any.
    bool (*hasNews)() = nullptr;
};

/// Who watches a battle of another server is at home again.
bool stopWatching() {
    // Tells whether there was anything to stop. The way home ends there if so, while the button
    // between city and map goes on to change the scene.
    LocalHost& host = LocalHost::getInstance();
    if (!host.object("GlobalData")->data.boolean("crossThroneObTag")) return false;
    host.fireEvent("crossThroneOperation", Dictionary{{"operation", "homeback"}});
    return true;
}

/// A quest is done and its reward waits, and the player wants to be told.
bool hasTaskTip() {
    // Without a stored choice the tips count as wanted. This is asked before the quests are
    // fetched, so that nothing is searched for in vain.
    if (!KeyValueStore::boolean("TASK_TIPS_ON", true)) return false;
    const Array quests = QuestController::currentAchList();
    return std::any_of(quests.begin(), quests.end(),
                       [](const Value& quest) { return QuestInfo(quest).state() == QuestState::COMPLETE; });
}

constexpr char kToWorld[] = "icon_to_world.png", kToCity[] = "icon_to_city.png";
// From left to right. The number of entries sets their width: seven share 640 points, about 91
// each, so another entry makes all of them narrower.
const std::array kFootButtons{
    FootButton{"onSceneClick", kToWorld, "World map",
               [] {
                   // Read before the watching stops, so that the direction depends on where the
                   // player was when he tapped.
                   const bool isOnMap = SceneController::getCurrentSceneId() == SCENE_ID_WORLD;
                   stopWatching();
                   SceneController::gotoScene(isOnMap ? SCENE_ID_MAIN : SCENE_ID_WORLD);
               }},
    FootButton{"onQuestsClick", "icon_quests.png", "Quests", openQuests, hasTaskTip},
    FootButton{"onBagClick", "icon_bag.png", "Bag", [] { LuaController::openBagView(0); }},
    FootButton{"onEveryDayClick", "icon_daily_hub.png", "Every day",
               [] {
                   if (!isFunOpenByKey("event_conform_open")) return;
                   postEventLog("EventConformHandle");
                   LocalHost::getInstance().fireEvent("openDailyActivityView");
               },
               [] { return isFunOpenByKey("event_conform_open") && DailyActivityManager::getInstance().showTip(); }},
    FootButton{"onEventsClick", "icon_event_centre.png", "Events",
               [] { LocalHost::getInstance().fireEvent("open_ActivityListView"); }},
    FootButton{"onSettingsClick", "icon_settings.png", "Settings", [] { HostRef::named("SettingsPage").call("show"); }},
    FootButton{"onIndexClick", "icon_all_screens.png", "All screens", openIndex},
};
constexpr Size kFootButton{kDesign.width / kFootButtons.size(), kFootHeight};
constexpr float kFootPicture = 54, kFootPictureY = 51, kFootNameY = 13;

void addNewsDot(Node& button, Vec2 at, bool (*hasNews)()) {
    constexpr float kDot = 22;
    auto dot = Sprite::create("badge_red.png");
    dot->setName("m_newsDot");
    fitInto(*dot, kDot);
    dot->setPosition(at);
    dot->setVisible(false);
    // The dot is a child of the button that runs the timer, so the plain pointer holds as long as
    // the timer does. It starts hidden and first asks for news after a second.
    button.schedule([shown = dot.get(), hasNews](float) { shown->setVisible(hasNews()); }, 1);
    button.addChild(std::move(dot));
}

}  // namespace

MainScreen& MainScreen::getInstance() {
    // Lives until the program ends, which is why the timers and observers below may keep a plain
    // pointer to it.
    static MainScreen screen;
    return screen;
}

void MainScreen::build() {
    LocalHost& host = LocalHost::getInstance();
    Node& scene = *host.sceneLayer();
    Node& hud = *host.hudLayer();
    // Building again starts from nothing, so no bar or button stands there twice.
    hud.removeAllChildren();
    city_ = ref(scene.findByName("city"));
    world_ = ref(scene.findByName("world"));
    shadeEdges(scene);
    buildPlayerBar(hud);

    const Size window = designSize();
    const NodePtr places = addGroup(hud);
    const NodePtr quests = hostNode(*places, "m_UIQuestNode", kQuestPlace);
    addPictureButton(*quests, {5, 0, 80, 80}, "icon_quests.png", "onQuestNodeClick", openQuests);
    // A chapter's entry took its place.
    CCSafeNotificationCenter::registerScriptObserver(
        quests.get(),
        [node = quests.get()](const Value& isOver) {
            // Other values change nothing: this observer only brings the node back and never hides
            // it.
            if (isOver.text() == "1") node->setVisible(true);
        },
        kChapterFinished);
    // The first place fills what is left between the layer's foot and the player's bar. For a
    // window of 640 by 1136 that is 1136 - 84 - 34 - 252 = 766 high.
    hostNodes_ = {
        {"node",
         hostNode(*places, "node", {0, kLayerFoot, window.width, window.height - kBarHeight - kTopEdge - kLayerFoot})},
        {"m_UIQuestNode", quests},
        {"m_chapterBaseNode", hostNode(*places, "m_chapterBaseNode", kChapterPlace)},
    };
    auto barPlace = std::make_shared<BarPlace>();
    barPlace->setName("m_luaNode");
    // This node hangs on the hud itself and not in a scaled group, so its height is turned into
    // window units here.
    barPlace->setPosition(0,
                          (window.height - (CCCommonUtilsForLua::isIosAndroidPad() ? kLowerOnTablets : 0)) * scale());
    // Must come before the next line, which gives the local pointer away.
    host.object("UIComponent")->data.set("m_luaNode", barPlace);
    hud.addChild(std::move(barPlace));
    buildFoot(hud);
    buildMapTools(hud);

    CCSafeNotificationCenter::registerScriptObserver(
        places.get(), [this](const Value&) { showScene(); }, MSG_SCENE_CHANGED);
    // Sets the first state without waiting for a change of scene; the foot and the map's tools
    // have to exist by now.
    showScene();
}

void MainScreen::showScene() const {
    const bool isOnMap = SceneController::getCurrentSceneId() == SCENE_ID_WORLD;
    if (const auto city = city_.lock()) city->setVisible(!isOnMap);
    if (const auto world = world_.lock()) world->setVisible(isOnMap);
    if (const auto tools = mapTools_.lock()) tools->setVisible(isOnMap);
    // The title and the picture name the place where the button leads, not the one where the
    // player is.
    if (const auto button = sceneButton_.lock()) button->setTitle(isOnMap ? "City" : "World map");
    if (const auto picture = scenePicture_.lock()) picture->setFrame(isOnMap ? kToCity : kToWorld);
}

void MainScreen::buildPlayerBar(Node& layer) {
    const Size window = Director::getInstance().getWinSize();
    constexpr float kMargin = 20;
    const auto bar = createBar(kBarHeight);
    bar->setScale(scale());
    bar->setPosition(0, window.height - kBarHeight * scale());
    constexpr float kUpper = 60, kLower = 22;
    // Makes click handlers. They hold copies of the event, its data and its key, because they run
    // long after this function has returned.
    const auto fires = [](const char* event, const Dictionary& data = {}, const char* key = "") {
        return [=] { LocalHost::getInstance().fireEvent(event, data, key); };
    };
    // Centres a square button on the upper line: a side of 42 reaches from 39 to 81 in height.
    const auto add = [&](float x, float side, const char* icon, const char* handler, std::function<void()> click) {
        return addPictureButton(*bar, {x, kUpper - side / 2, side, side}, icon, handler, std::move(click));
    };
    // The lord himself leads to his talents, his name to his honours and the quill behind it to another name.
    constexpr float kSide = 42, kNameFrom = kMargin + kSide + 4;
    const auto lord =
        add(kMargin - 4, kSide, "icon_lord_king.png", "onLordClick", fires("open_GeneralSkillListPopUpView"));
    const NodePtr medal = Node::create();
    medal->setPosition(kSide - 6, 8);
    lord->addChild(medal, 1);
    medal_ = medal;
    name_ = addLabel(*bar, 24, {kNameFrom, kUpper}, {0, 0.5f});
    // An unseen button over the whole room of the name, so a short name can be tapped beside its
    // letters too.
    auto honours = Button::create("", 15, "none", {kNameRoom, kSide});
    honours->setBackgroundVisible(false);
    honours->setPosition(kNameFrom + kNameRoom / 2, kUpper);
    honours->addHandler(
        kTouchUpInside, [open = fires("open_AchievementView", {{"openType", 0}})](Node*, int) { open(); },
        "onNameClick");
    bar->addChild(std::move(honours));
    // This place is only a start: refresh moves the quill behind the end of the name.
    quill_ =
        add(kNameFrom, 28, "icon_rename.png", "onRenameClick", fires("open_ChangeNickNameView", {{"guide", false}}));

    // The four entries start at 66 + 152 + 39 = 257 and stand 48 apart, so the last ends at 443.
    // The button for gold, 34 wide around 468, begins at 451.
    constexpr float kEntries = kNameFrom + kNameRoom + 39, kApart = kSide + 6;
    const auto vip = add(kEntries, kSide, "Commond_VIP_21.png", "onVipClick", fires("showVipDetailView"));
    vip_ = addLabel(*vip, 17, {kSide / 2, kSide / 2 + 2}, {0.5f, 0.5f});
    add(kEntries + kApart, kSide, "icon_lord_power.png", "onSkillsClick", fires("open_UseSkillPopUpView"));
    const auto mails = add(kEntries + 2 * kApart, kSide, "icon_mail.png", "onMailsClick",
                           [] { HostRef::named("MailController").call("openMailbox"); });
    addNewsDot(*mails, {kSide - 3, kSide - 8}, [] { return HostRef::named("MailController").call<bool>("hasUnread"); });
    add(kEntries + 3 * kApart, kSide, "icon_ranking_star.png", "onRankingsClick", fires("open_AllRankListPopUpView"));
    // The icon starts at 490 and the amount at about 530. With its room of 104 the amount ends
    // near 634, still inside the 640 of the bar.
    gold_ = addStock(*bar, "m_gold", "icon_gold.png", 24, {kDesign.width - kMargin - 130, kUpper});
    auto buyGold = Button::create("", 20, "add_btn.png", {34, 34});
    buyGold->setPosition(kDesign.width - kMargin - 152, kUpper);
    buyGold->addHandler(
        kTouchUpInside,
        [open = fires("showLiBaoView", {}, "showGoldBuyPanel")](Node*, int) {
            // The store stays closed on the dragons' battlefield.
            LocalHost& host = LocalHost::getInstance();
            // Asked at each tap and not when the bar is built, as the kind of server may change in
            // between.
            if (GlobalData::serverType() == SERVER_DRAGON_BATTLE_GLOBAL) host.hint(host.text("host_only_at_home"));
            else open();
        },
        "onBuyGoldClick");
    bar->addChild(std::move(buyGold));
    float x = kMargin;
    // Five stocks share 620 points, so they stand 124 apart: at 20, 144, 268, 392 and 516.
    for (std::size_t i = 0; i < stocks_.size(); ++i, x += (kDesign.width - kMargin) / stocks_.size()) {
        stocks_[i] = addStock(*bar, kStocks[i].name, kStocks[i].icon, 18, {x, kLower});
        // A tap shows where there is more of it.
        constexpr float kHeight = 32;
        const float width = (kDesign.width - kMargin) / stocks_.size();
        // Reaches from 6 to 38 in height and so stays just below the upper buttons, which begin at
        // 39.
        auto getMore = Button::create("", 15, "none", {width, kHeight});
        getMore->setBackgroundVisible(false);
        getMore->setPosition(x + width / 2, kLower);
        getMore->addHandler(kTouchUpInside, [open = fires("open_UseResToolView", {{"resType", kStocks[i].kind}})](
                                                Node*, int) { open(); });
        bar->addChild(std::move(getMore));
    }
    // Catches changes that no notification tells of, such as a new name or medal. The observer
    // below shows changed resources without waiting for the next second.
    bar->schedule([this](float) { refresh(); }, 1);
    CCSafeNotificationCenter::registerScriptObserver(
        bar.get(), [this](const Value&) { refresh(); }, MSG_CITY_RESOURCES_UPDATE);
    layer.addChild(bar);
    refresh();
}

void MainScreen::refresh() const {
    const PlayerInfo player = GlobalData::playerInfo();
    if (const auto name = name_.lock()) {
        const float shown = showWithin(*name, player.name(), kNameRoom);
        // The quill is placed by its middle and is 28 wide, so 22 leaves a gap of 8. After the
        // longest name it ends at 254, just before the entries at 257.
        if (const auto quill = quill_.lock()) quill->setPositionX(name->getPositionX() + shown + 22);
    }
    showMedal();
    if (const auto vip = vip_.lock()) {
        const int svip = player.SVIPLevel();
        // A level above zero here takes the place of the usual one: 3 shows as "S3", while 0 falls
        // back to a "V" with the VIP level.
        vip->setString(svip > 0 ? "S" + std::to_string(svip)
                                : "V" + std::to_string(GlobalDataCtr::getPlayerVipLevel()));
    }
    if (const auto gold = gold_.lock()) showWithin(*gold, CC_CMDITOA(player.gold()), kGoldRoom);
    for (std::size_t i = 0; i < stocks_.size(); ++i) {
        if (const auto stock = stocks_[i].lock())
            stock->setString(CC_ITOA_K(amountOf(LocalHost::getInstance().player(), kStocks[i].kind)));
    }
}

/// The one that he displays.
void MainScreen::showMedal() const {
    constexpr float kMedal = 26;
    const auto place = medal_.lock();
    const std::string medal = AchievementController::displayedMedal();
    const std::string name = "medal " + medal;
    // The node's name remembers which medal it shows. Refresh comes by every second, and only
    // another medal makes the picture anew.
    if (!place || place->getName() == name) return;
    place->setName(name);
    place->removeAllChildren();
    // Without a picture the place stays empty, as the former one has just been removed.
    const std::string picture = AchievementController::myMedal(medal).icon_main();
    if (!picture.empty()) addPicture(*place, CCLoadSprite::createSprite(picture), kMedal);
}

void MainScreen::buildFoot(Node& layer) {
    const NodePtr foot = addGroup(layer);
    // Added before the buttons, so that they lie above the shield and get their touches first.
    foot->addChild(createBar(kFootHeight));
    Rect area{0, 0, kFootButton.width, kFootButton.height};
    for (const FootButton& each : kFootButtons) {
        const auto button = addPictureButton(*foot, area, each.icon, each.handler, each.click);
        const auto picture = std::static_pointer_cast<Sprite>(ref(button->findByName("picture")));
        // Replaces the scale that filled the button's whole height of 84, which leaves room for
        // the name below.
        fitInto(*picture, kFootPicture);
        picture->setPositionY(kFootPictureY);
        button->setTitle(std::string(each.name));
        // The name gets 26 points in height around 13, so it ends at 26; the picture, 54 high
        // around 51, begins at 24.
        button->getTitleLabel()->setDimensions({kFootButton.width - 2, 2 * kFootNameY});
        button->getTitleLabel()->setPositionY(kFootNameY);
        // The button between city and map is known by its icon in the table. With another icon
        // there, showScene would find neither button nor picture to change.
        if (each.icon == kToWorld) {
            sceneButton_ = button;
            scenePicture_ = picture;
        }
        // Near the upper right corner of the picture, 3 points inwards: about 70 across and 75 up.
        constexpr Vec2 kCorner{(kFootButton.width + kFootPicture) / 2 - 3, kFootPictureY + kFootPicture / 2 - 3};
        if (each.hasNews) addNewsDot(*button, kCorner, each.hasNews);
        area.x += kFootButton.width;
    }
}

/// Where the map is, which also leads elsewhere; bookmarks, the searches for resources and for lords, other lands, and
/// the way home.
void MainScreen::buildMapTools(Node& layer) {
    constexpr float kSide = 64, kLeft = 16, kPosition = 172;
    const NodePtr tools = addGroup(layer);
    mapTools_ = tools;
    float x = kLeft;
    const auto addIcon = [&](std::string_view icon, std::string_view handler, std::function<void()> click) {
        // Each icon moves the next one on by 72 points. After the position button they start at
        // 196, and the fifth ends at 548, so the row fits into 640.
        addPictureButton(*tools, {x, kMapToolsY - kSide / 2, kSide, kSide}, icon, handler, std::move(click));
        x += kSide + 8;
    };
    LocalHost& host = LocalHost::getInstance();
    const auto position = Button::create("", 22, "btn_index", {kPosition, kSide});
    position->setPosition(x + kPosition / 2, kMapToolsY);
    position->addHandler(
        kTouchUpInside, [&host](Node*, int) { host.fireEvent("favoriteListMsg", {}, "MoveToViewcreate"); },
        "onPositionClick");
    tools->addChild(position);
    position_ = position;
    x += kPosition + 8;
    addIcon("icon_bookmarks.png", "onBookmarksClick", [&host] { host.fireEvent("openFavoriteListView"); });
    addIcon("icon_find.png", "onFindResourceClick", [&host] { host.fireEvent("open_FindResTileView"); });
    addIcon("icon_player.png", "onFindLordClick", [&host] { host.fireEvent("open_SearchView"); });
    addIcon("icon_to_world.png", "onLandsClick", [&host] { openLandsMap(host); });
    addIcon("icon_home.png", "onHomeClick", [&host] {
        // The order decides: whoever watches a battle only stops watching, whoever is on the
        // dragons' server leaves the battle, and only then does the map go to the player's own
        // tile.
        if (stopWatching()) return;
        if (DragonWorldCupManager::isDragonGlobalServer()) return DragonWorldCupManager::leaveBattle();
        // Also from a kingdom that he only looks at.
        const PlayerInfo player = GlobalData::playerInfo();
        // His own server must be the current one before the jump to the tile that follows.
        player.set("currentServerId", player.selfServerId());
        SceneController::gotoWorldTile(WorldController::selfIndex());
    });
    tools->schedule(
        [this, &host](float) {
            const auto shown = position_.lock();
            const Dictionary at = HostRef::named("WorldMapView").call<Dictionary>("getMiddle");
            // Without a position from the map the title keeps what it showed last.
            if (!shown || at.empty()) return;
            shown->setTitle("X:" + at["x"].text() + "  Y:" + at["y"].text());
            Dictionary hud = host.object("UIComponent")->data;
            hud.set("getXCoord", at["x"].text());
            hud.set("getYCoord", at["y"].text());
            // The same coordinates once more, wrapped with a getString entry for readers that
            // expect a label and not a plain text.
            hud.set("m_xCoordText", Dictionary{{"getString", at["x"].text()}});
            hud.set("m_yCoordText", Dictionary{{"getString", at["y"].text()}});
        },
        0.2f);
}
