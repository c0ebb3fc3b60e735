// `ImperialScene`: the player's city, and the camera that goes over it.
#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/ImperialScene/ImperialNotifications.h"
#include "host/AvatarType.h"
#include "host/BuildingType.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ImperialData.h"
#include "host/Notifications.h"
#include "host/SceneId.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/PopupStack.h"
#include "local/game/CityArt.h"
#include "local/game/CityBuildings.h"
#include "local/game/CityDragon.h"
#include "local/game/WorldTiles.h"

namespace {

/// Follows the eye: a node of its own in city coordinates, whose place and scale are where the camera looks and how near,
/// for any device.
class CityCamera : public Node {
public:
    CityCamera() {
        setName("city");
        // The eye draws nothing. It lets the engine's actions animate place and zoom, which
        // follow() then turns into the layer's transform.
        auto eye = Node::create();
        eye_ = eye.get();
        addChild(std::move(eye));
        auto layer = Node::create();
        layer_ = layer;
        addChild(std::move(layer));
        setTouchEnabled(true);
    }

    NodePtr touchLayer() const { return layer_; }

    void look(Vec2 at, float seconds, float zoom) {
        // The target is known at once, though the eye arrives only after `seconds`. leaveMenu()
        // relies on this to tell whether the camera was sent elsewhere during a glide.
        aim_ = at;
        // An earlier glide would go on pulling the eye to its own target.
        eye_->stopAllActions();
        if (seconds <= 0) {
            eye_->setPosition(at);
            eye_->setScale(zoom);
        } else {
            eye_->runAction(actions::easeInOut(actions::moveTo(seconds, at)));
            eye_->runAction(actions::easeInOut(actions::scaleTo(seconds, zoom)));
        }
    }

    void onEnter() override {
        schedule([this](float) { follow(); });
    }

    bool onTouchBegan(float, float) override {
        LocalHost::getInstance().postNotification(SCENE_TOUCHES_BEGAN);
        // A finger stops a glide where it is; aim_ keeps the old target until a drag replaces it.
        eye_->stopAllActions();
        isDrag_ = false;
        return true;
    }
    void touchEnded(const Touch& touch) override {
        // The layer's shift and scale are undone here, so that `tapped` gets city coordinates at
        // any zoom.
        if (!isDrag_ && tapped) tapped(layer_->convertToNodeSpace(touch.location));
    }
    void touchCancelled(const Touch&) override {}
    void touchMoved(const Touch& touch) override {
        const Vec2 way = touch.location - touch.start;
        // A finger is never quite still: in a window 900 wide, less than 20 still counts as a tap.
        // Once it is a drag, small moves count too.
        if (!isDrag_ && std::hypot(way.x, way.y) < window().width / 45) return;
        isDrag_ = true;
        // The eye goes against the finger. Dividing by the scale keeps the ground under it: at
        // scale 0.5, a move of 10 shifts the eye by 20.
        eye_->setPosition(eye_->getPosition() - (touch.location - touch.previous) * (1 / layer_->getScale()));
        // Comes before aim_ is read, so that aim_ gets the place that has been held within the
        // bounds.
        follow();
        aim_ = eye_->getPosition();
    }

    /// Where it looks, or will when it has come to rest.
    Vec2 aim() const { return aim_; }

    /// A place in the city.
    std::function<void(Vec2)> tapped;

    /// Where it looks, to come back to.
    void savePlace() { saved_ = {aim_, eye_->getScale()}; }
    void goBack() {
        // Taking the saved place out makes a second call do nothing, so the notification and the
        // check in each frame may both ask for it.
        const auto saved = std::exchange(saved_, {});
        if (!saved) return;
        eye_->stopAllActions();
        eye_->setPosition(aim_ = saved->first);
        eye_->setScale(saved->second);
    }
    bool isAway() const { return saved_.has_value(); }

    /// How much larger a menu is drawn than the city, to be as large as on any screen.
    static float menuScale() { return window().width / kPhoneWidth / deviceScale(); }

    // A lower left corner with width and height, in city coordinates. setWorldBound may replace it
    // while the city is shown.
    Rect bound{-ImperialData::LeftSceneWidth, -ImperialData::BottomSceneHeight,
               ImperialData::LeftSceneWidth + ImperialData::RightSceneWidth,
               ImperialData::TopSceneHeight + ImperialData::BottomSceneHeight};

protected:
    void prepare() override { follow(); }

private:
    static constexpr float kPhoneWidth = 640;

    /// The main screen's entries leave less of a tablet's height free.
    static float deviceScale() {
        constexpr float kNear = 0.86f, kOnTablets = 0.68f;
        // The tablet's factor only counts from a width of about 941 on: 640 gives 0.86, 1280 gives
        // 0.86 * 1.36 = 1.17.
        return kNear * std::max(1.0f, window().width / kPhoneWidth * kOnTablets);
    }
    static Size window() { return Director::getInstance().getWinSize(); }

    /// The window never leaves the bounds.
    void follow() {
        const float scale = eye_->getScale() * deviceScale();
        // Half the window in city units: 640 wide at scale 0.8 makes 400.
        const Size half = window() * (0.5f / scale);
        const auto within = [](float at, float low, float size, float half) {
            // Bounds smaller than the window are centred in it. They can't go to clamp(), which
            // needs its lower limit not to exceed the upper one.
            return size < 2 * half ? low + size / 2 : std::clamp(at, low + half, low + size - half);
        };
        const Vec2 at{within(eye_->getPositionX(), bound.x, bound.width, half.width),
                      within(eye_->getPositionY(), bound.y, bound.height, half.height)};
        // A running glide sets the place itself and must not be disturbed. At rest the held place
        // is written back; otherwise dragging past the edge would add up and have to be dragged
        // back before the city moved again.
        if (eye_->getNumberOfRunningActions() == 0) eye_->setPosition(at);
        layer_->setScale(scale);
        // Puts the city's point `at` in the middle of the window: a point's place there is the
        // layer's position plus the point times the scale.
        layer_->setPosition(window().width / 2 - at.x * scale, window().height / 2 - at.y * scale);
    }

    Node* eye_;
    Vec2 aim_;
    NodePtr layer_;
    std::optional<std::pair<Vec2, float>> saved_;
    bool isDrag_ = false;
};

// Joins camera, buildings and dragon, and answers under the host's name for the city what scripts
// ask of it. Two schedules on the camera drive it: one in each frame for menus and the camera's
// return, a slower one for skins, works and the dragon.
class CityScene : public LocalObject {
public:
    explicit CityScene(LocalHost& host)
        : LocalObject("ImperialScene"),
          host_(host),
          buildings_(host, camera_->touchLayer()),
          dragon_(host, *camera_->touchLayer()) {
        cityArt::build(*camera_->touchLayer());
        camera_->look(CityBuildings::viewNear(cityArt::kCastle), 0, 1);
        camera_->tapped = [this](Vec2 at) {
            // A tap that closes a menu does nothing else. The dragon is asked before the
            // buildings, so where both could be meant it wins.
            if (closeMenus() || dragon_.tap(at, CityCamera::menuScale())) return;
            if (const int building = buildings_.at(at)) openMenu(building);
        };
        camera_->schedule([this](float seconds) {
            // Asking every building each frame would be half of all work. What a session sets shows in its next frame,
            // which takes no time.
            constexpr float kPause = 0.25f;
            sinceRefresh_ += seconds;
            if (seconds == 0 || sinceRefresh_ >= kPause) {
                buildings_.refresh();
                sinceRefresh_ = 0;
            }
            // A screen that has opened over the city takes the menus away.
            if (host_.popups().count() > 0) closeMenus();
            // Has to follow closeMenus(), to notice a menu that was closed in this frame.
            leaveMenu();
            // Screens that showed the city in their own way are gone.
            if (camera_->isAway() && host_.popups().count() == 0) camera_->goBack();
        });
        camera_->schedule(
            [this](float) {
                // Asked twice a second, which is cheap, since showSkins returns at once when
                // nothing has changed.
                call("showSkins", {});
                buildings_.showWorks();
                // Soon after the player has come back: the server has agreed by then to what he changed.
                calm_ = host_.popups().count() == 0 ? calm_ + 1 : 0;
                // The second look without a screen comes between half a second and a second after
                // the last one has closed. Comparing with == asks once for each such pause, not at
                // every further look.
                if (calm_ == 2) buildings_.askForOfficial();
                dragon_.refresh();
            },
            0.5f);
        CCSafeNotificationCenter::registerScriptObserver(
            camera_.get(), [this](const Value&) { camera_->savePlace(); }, MSG_MAIN_SCENCE_SAVEPOS);
        CCSafeNotificationCenter::registerScriptObserver(
            camera_.get(), [this](const Value&) { camera_->goBack(); }, MSG_MAIN_SCENCE_GOBACK);
        // Starting the count again makes the question above come once more after a login.
        CCSafeNotificationCenter::registerScriptObserver(
            camera_.get(), [this](const Value&) { calm_ = 0; }, kLoginDataReady);
        CCSafeNotificationCenter::registerScriptObserver(
            camera_.get(), [this](const Value&) { closeMenus(); }, MSG_SCENE_CHANGED);
        host.sceneLayer()->addChild(camera_);

        offer("getInstance", [this] {
            // Scripts get an empty value while another scene is shown, though this object lives
            // on.
            const bool shown = HostRef::named("SceneController").call<int>("getCurrentSceneId") == SCENE_ID_MAIN;
            return shown ? Value(ref(this)) : Value();
        });
        offer("getTouchLayer", [this] { return camera_->touchLayer(); });
        offer("getHFViewport", [this] { return viewport_; });
        // The third argument is accepted but has no effect; the place is in city coordinates.
        order("onMoveToPos", [this](float x, float y, const Value&, float seconds, float zoom) {
            camera_->look({x, y}, seconds, zoom);
        });
        order("onMoveToBuildAndOpen", [this](int building, int mode) {
            constexpr int kAboveScreen = 7;
            if (mode != kAboveScreen) return openMenu(building);
            // Looking below the castle raises it above the middle of the window, as far as the
            // bounds allow. In this mode other buildings leave the camera alone.
            if (building == FUN_BUILD_MAIN_CITY_ID) camera_->look(cityArt::kCastle - Vec2{0, 270}, kGlide, 0.8f);
        });
        for (const char* go : {"onMoveToBuildAndPlay", "onMoveToSpeBuildAndPlay"}) {
            order(go, [this](int building) { goTo(building); });
        }
        order("showBuildBtns", &CityScene::openMenu);
        offer("showSkins", [this] {
            const std::string skin =
                HostRef::named("AvatarController").call<std::string>("pictureFor", AvatarType_Castle);
            const int civilization = host_.player().record().integer("getCivilizationType");
            std::pair look{skin, civilization};
            // look_ starts with no skin and 0, so a player with just these keeps the castle as it
            // was built.
            if (look == look_) return;
            look_ = std::move(look);
            cityArt::dressCastle(*camera_->touchLayer(), skin, civilization);
        });
        viewport_->offer("getWorldBound", [this] {
            // The same order as setWorldBound reads: corner, then width and height, not a second
            // corner. A script can thus keep the result and hand it back later.
            const Rect& bound = camera_->bound;
            return Array{bound.x, bound.y, bound.width, bound.height};
        });
        viewport_->order("setWorldBound", [this](const Array& sides) {
            const auto side = [&](std::size_t i) { return static_cast<float>(sides[i].number()); };
            camera_->bound = {side(0), side(1), side(2), side(3)};
        });
    }

    const std::shared_ptr<CityCamera>& camera() const { return camera_; }

    void goTo(int building) {
        closeMenus();
        // Forgotten, so that leaveMenu() doesn't answer the menu closed here with a glide of its
        // own.
        lookAtMenu_.reset();
        camera_->look(CityBuildings::viewNear(CityBuildings::placeOf(building)), kGlide, 1);
        buildings_.point(building);
    }

private:
    static constexpr float kGlide = 0.3f;

    bool closeMenus() {
        // Stored first, because || would skip the dragon's menu whenever a building's menu was
        // open.
        const bool wasOfDragon = dragon_.closeMenu();
        return buildings_.closeMenu() || wasOfDragon;
    }
    /// A menu has its place in the middle of the window. When it has closed, the rows stand between the entries again,
    /// unless something else has moved the camera.
    void leaveMenu() {
        if (buildings_.isMenuOpen() || dragon_.isMenuOpen()) {
            // Noted in each frame while a menu is open, so the player's own dragging is included.
            // After closing, a different aim can only come from something that has moved the
            // camera since.
            lookAtMenu_ = camera_->aim();
        } else if (lookAtMenu_ && !camera_->isAway()) {
            if (*lookAtMenu_ == camera_->aim()) camera_->look(CityBuildings::viewNear(*lookAtMenu_), kGlide, 1);
            lookAtMenu_.reset();
        }
    }
    void openMenu(int building) {
        // Aims at the building itself, not at what viewNear() would make of it; leaveMenu() makes
        // up for that afterwards.
        camera_->look(CityBuildings::placeOf(building) + Vec2{0, 60}, kGlide, 1);
        buildings_.openMenu(building, CityCamera::menuScale());
    }

    LocalHost& host_;
    // Must stay declared before buildings_ and dragon_: members are initialised in this order, and
    // both are given the camera's layer.
    const std::shared_ptr<CityCamera> camera_ = std::make_shared<CityCamera>();
    const std::shared_ptr<LocalObject> viewport_ = std::make_shared<LocalObject>("HFViewport");
    CityBuildings buildings_;
    float sinceRefresh_ = 0;
    /// Looks since the last screen closed.
    int calm_ = 0;
    CityDragon dragon_;
    /// Where the camera was while a menu was open.
    std::optional<Vec2> lookAtMenu_;
    /// The castle's skin, and the civilization that it follows without one.
    std::pair<std::string, int> look_;
};

/// Moves the city behind a screen.
class CityTouches : public Node {
public:
    // The camera is held weakly, so a screen that keeps this node doesn't keep the city's camera
    // alive.
    explicit CityTouches(std::weak_ptr<CityCamera> camera) : camera_(std::move(camera)) {
        setTouchEnabled(true);
        // Touches go on to what lies beneath, so the screen's other nodes still get them.
        setSwallowsTouches(false);
    }

    bool onTouchBegan(float x, float y) override { return isOverCity && isPointInside({x, y}); }
    void touchMoved(const Touch& touch) override {
        // Through this node only movement reaches the camera; the end of a touch isn't passed on
        // and so opens no menu.
        if (const auto camera = camera_.lock()) camera->touchMoved(touch);
    }

    bool isOverCity = true;

private:
    std::weak_ptr<CityCamera> camera_;
};

/// A piece of the world map with what the player wears, or tries on, in its middle.
class SkinsInWorld : public Node {
public:
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, MSG_TMP_SKIN_CHANGE, [this] { build(); });
        build();
    }

private:
    void build() {
        constexpr float kMiddle = 420;
        const Size window = Director::getInstance().getWinSize();
        const float middle = window.width > 1000 ? 520 : 735;
        // Each change of skin builds everything anew; without this the pictures would pile up.
        removeAllChildren();
        for (float y = 0; y < window.height; y += WorldTiles::kWidth) {
            for (float x = 0; x < 900; x += WorldTiles::kWidth) {
                auto ground = Sprite::create(WorldTiles::ground());
                ground->setAnchorPoint(0, 0);
                ground->setPosition(x, y);
                addChild(std::move(ground));
            }
        }
        // Added from back to front: ground, castle, march, nameplate, and the name over its plate.
        add(AvatarType_Ground, "", {kMiddle, middle - 44}, 230);
        add(AvatarType_Castle, "quest_BigCastle_icon1.png", {kMiddle, middle + 16}, 190);
        add(AvatarType_March, "soldier_cavalry.png", {kMiddle + 150, middle + 76}, 84);
        add(AvatarType_Nameplate, "", {kMiddle, middle - 92}, 110);
        auto name = Label::create(HostRef::named("GlobalData").get<Dictionary>("playerInfo").text("name"), 22);
        name->setPosition(kMiddle, middle - 92);
        addChild(std::move(name));
    }
    void add(AvatarType type, const std::string& classic, Vec2 at, float width) {
        const auto worn = HostRef::named("AvatarController").call<std::string>("pictureFor", type);
        // Ground and nameplate have no classic picture and are left out when nothing is worn;
        // castle and march fall back to theirs.
        if (worn.empty() && classic.empty()) return;
        auto picture = Sprite::create(worn.empty() ? classic : worn);
        // Brings any picture to the given width: one of 460 for a width of 230 is halved. The
        // lower limit of 1 keeps a picture without size from dividing by zero.
        picture->setScale(width / std::max(1.0f, picture->getContentSize().width));
        picture->setPosition(at);
        addChild(std::move(picture));
    }
};

}  // namespace

static void addCityScene(LocalHost& host) {
    auto city = std::make_shared<CityScene>(host);
    // The host keeps these functions, so they hold the city weakly and do nothing once it is gone.
    const auto goTo = [city = std::weak_ptr(city)](int building) {
        if (const auto shown = city.lock()) shown->goTo(building);
    };
    // By building type, or by the id of one.
    const auto goToType = [goTo](int type) {
        const HostRef scenes = HostRef::named("SceneController");
        // Happens before the building is looked up, so the player gets to the city even if he has
        // no such building.
        if (scenes.call<int>("getCurrentSceneId") != SCENE_ID_MAIN) scenes.call("gotoScene", SCENE_ID_MAIN);
        // From 1000000 on the number is a building's own id. Below that it is a type, for which
        // the player's building of the highest level is taken.
        const int best =
            type < 1000000 ? HostRef::named("FunBuildController").call<int>("getMaxLvBuildByType", type) : type;
        // For a building that isn't there the view stays.
        if (best > 0) goTo(best);
    };
    // Some targets of the main screen are screens that an event opens, over the city or over the map.
    host.object("UIComponent")->order("onMoveAndPlay", [goToType, &host](int target) {
        const Dictionary opened =
            host.object("UIComponent")->data.dictionary("targets").dictionary(std::to_string(target));
        // A target without an entry in `targets` is a building type.
        if (opened.empty()) return goToType(target);
        // The map comes first, so that the screen of the event opens over it.
        if (opened.boolean("onMap")) HostRef::named("SceneController").call("gotoScene", SCENE_ID_WORLD);
        host.fireEvent(opened.text("event"), opened.dictionary("data"));
    });
    host.object("FunBuildController")->order("moveToBuildByBuildType", goToType);
    auto touches = std::make_shared<LocalObject>("ImperialTouchHandler");
    touches->offer("create",
                   [camera = std::weak_ptr(city->camera())] { return std::make_shared<CityTouches>(camera); });
    touches->offer("setASCENE", [](const std::shared_ptr<CityTouches>& handler, int scene) {
        // Only scene 0 is the city; in others the node refuses touches and the camera stays.
        if (handler) handler->isOverCity = scene == 0;
    });
    auto world = std::make_shared<LocalObject>("VirtualWorld");
    world->offer("createForLua", [](const Array&) { return std::make_shared<SkinsInWorld>(); });
    world->offer("showLensStretching", [](const NodePtr& view, float scale, float delay) {
        if (!view) return;
        constexpr float kSeconds = 0.5f;
        // Starts small and grows to full size: a scale of 2 begins at one half and stays there
        // through the delay.
        view->setScale(1 / scale);
        view->runAction(actions::sequence({actions::delay(delay), actions::easeOut(actions::scaleTo(kSeconds, 1))}));
    });
    // The objects are handed over last, because the functions above still needed `city` and
    // `touches`, which are empty after the move.
    host.add(std::move(city));
    host.add(std::move(touches));
    host.add(std::move(world));
}

static const LocalPart part(addCityScene);
