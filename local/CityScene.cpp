// `ImperialScene`: the player's city, drawn with plain shapes, and the camera that goes over it.
#include <algorithm>

#include "engine/Director.h"
#include "engine/Sprite.h"
#include "host/ImperialData.h"
#include "host/Notifications.h"
#include "host/enums.h"
#include "local/CityArt.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"

namespace {

/// Follows the eye: a node of its own in city coordinates, whose place and scale are where the camera looks and how near.
class CityCamera : public Node {
public:
    CityCamera() {
        setName("city");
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
        const float scale = zoom * std::max(1.0f, window().width / kPhoneWidth / 2);
        eye_->stopAllActions();
        if (seconds <= 0) {
            eye_->setPosition(at);
            eye_->setScale(scale);
        } else {
            eye_->runAction(actions::easeInOut(actions::moveTo(seconds, at)));
            eye_->runAction(actions::easeInOut(actions::scaleTo(seconds, scale)));
        }
    }

    void onEnter() override {
        schedule([this](float) { follow(); });
    }

    bool onTouchBegan(float, float) override {
        LocalHost::getInstance().postNotification(SCENE_TOUCHES_BEGAN);
        eye_->stopAllActions();
        return true;
    }
    void touchMoved(const Touch& touch) override {
        eye_->setPosition(eye_->getPosition() - (touch.location - touch.previous) * (1 / eye_->getScale()));
        follow();
    }

    Rect bound{-ImperialData::LeftSceneWidth, -ImperialData::BottomSceneHeight,
               ImperialData::LeftSceneWidth + ImperialData::RightSceneWidth,
               ImperialData::TopSceneHeight + ImperialData::BottomSceneHeight};

protected:
    void prepare() override { follow(); }

private:
    static constexpr float kPhoneWidth = 640;

    static Size window() { return Director::getInstance().getWinSize(); }

    /// The window never leaves the bounds.
    void follow() {
        const float scale = eye_->getScale();
        const Size half = window() * (0.5f / scale);
        const auto within = [](float at, float low, float size, float half) {
            return size < 2 * half ? low + size / 2 : std::clamp(at, low + half, low + size - half);
        };
        const Vec2 at{within(eye_->getPositionX(), bound.x, bound.width, half.width),
                      within(eye_->getPositionY(), bound.y, bound.height, half.height)};
        if (eye_->getNumberOfRunningActions() == 0) eye_->setPosition(at);
        layer_->setScale(scale);
        layer_->setPosition(window().width / 2 - at.x * scale, window().height / 2 - at.y * scale);
    }

    Node* eye_;
    NodePtr layer_;
};

class CityScene : public LocalObject {
public:
    explicit CityScene(LocalHost& host) : LocalObject("ImperialScene") {
        cityArt::build(*camera_->touchLayer());
        camera_->look(cityArt::kCastle, 0, 1);
        host.sceneLayer()->addChild(camera_);

        offer("getInstance", [this] {
            const bool shown = HostRef::named("SceneController").call<int>("getCurrentSceneId") == SCENE_ID_MAIN;
            return shown ? Value(ref(this)) : Value();
        });
        offer("getTouchLayer", [this] { return camera_->touchLayer(); });
        offer("getHFViewport", [this] { return viewport_; });
        order("onMoveToPos", [this](float x, float y, const Value&, float seconds, float zoom) {
            camera_->look({x, y}, seconds, zoom);
        });
        order("onMoveToBuildAndOpen", [this](int building, int mode) {
            constexpr int kAboveScreen = 7;
            if (building == FUN_BUILD_MAIN_CITY_ID && mode == kAboveScreen) camera_->look(cityArt::kCastle - Vec2{0, 250}, 0.3f, 0.72f);
        });
        viewport_->offer("getWorldBound", [this] {
            const Rect& bound = camera_->bound;
            return Array{bound.x, bound.y, bound.width, bound.height};
        });
        viewport_->order("setWorldBound", [this](const Array& sides) {
            const auto side = [&](std::size_t i) { return static_cast<float>(sides[i].number()); };
            camera_->bound = {side(0), side(1), side(2), side(3)};
        });
    }

    const std::shared_ptr<CityCamera>& camera() const { return camera_; }

private:
    const std::shared_ptr<CityCamera> camera_ = std::make_shared<CityCamera>();
    const std::shared_ptr<LocalObject> viewport_ = std::make_shared<LocalObject>("HFViewport");
};

/// Moves the city behind a screen.
class CityTouches : public Node {
public:
    explicit CityTouches(std::weak_ptr<CityCamera> camera) : camera_(std::move(camera)) {
        setTouchEnabled(true);
        setSwallowsTouches(false);
    }

    bool onTouchBegan(float x, float y) override { return isOverCity && isPointInside({x, y}); }
    void touchMoved(const Touch& touch) override {
        if (const auto camera = camera_.lock()) camera->touchMoved(touch);
    }

    bool isOverCity = true;

private:
    std::weak_ptr<CityCamera> camera_;
};

/// Meadows and roads from far above, with what the player wears in their middle.
NodePtr createWorld(const Array& items) {
    constexpr Size kSize{840, 2100};
    auto world = Node::create();
    world->addChild(LayerColor::create({74, 104, 78, 255}, kSize));
    for (int i = 0; i < 12; ++i) {
        auto field = LayerColor::create(i % 3 == 0 ? Color4{118, 110, 78, 255} : Color4{62, 92, 70, 255}, {190, 90});
        field->setPosition(static_cast<float>(i % 4) * 210 + static_cast<float>(i % 3) * 14, 420 + static_cast<float>(i / 4) * 190);
        world->addChild(std::move(field));
    }
    float x = 300;
    for (const Value& item : items) {
        const HostRef skin = HostRef::named("AvatarController").call<HostRef>("getAvatarInfoByGoodsId", item);
        if (!skin) continue;
        auto picture = Sprite::create("avatar_zhanshi_" + skin.call<std::string>("getName") + ".png");
        picture->setPosition(x, 740);
        world->addChild(std::move(picture));
        x += 130;
    }
    return world;
}

}  // namespace

void addCityScene(LocalHost& host) {
    auto city = std::make_shared<CityScene>(host);
    auto touches = std::make_shared<LocalObject>("ImperialTouchHandler");
    touches->offer("create", [camera = std::weak_ptr(city->camera())] { return std::make_shared<CityTouches>(camera); });
    touches->offer("setASCENE", [](const std::shared_ptr<CityTouches>& handler, int scene) {
        if (handler) handler->isOverCity = scene == 0;
    });
    auto world = std::make_shared<LocalObject>("VirtualWorld");
    world->offer("createForLua", &createWorld);
    world->offer("showLensStretching", [](const NodePtr& view, float scale, float delay) {
        if (!view) return;
        constexpr float kSeconds = 0.5f;
        view->setScale(1 / scale);
        view->runAction(actions::sequence({actions::delay(delay), actions::easeOut(actions::scaleTo(kSeconds, 1))}));
    });
    host.add(std::move(city));
    host.add(std::move(touches));
    host.add(std::move(world));
}
