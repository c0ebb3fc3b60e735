// The map of the throne war: the empire's castle in the middle, the despots' around it.
#include <algorithm>
#include <memory>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/crossThrone/CrossThroneNotifications.h"
#include "game/utility/PanZoomView.h"
#include "game/utility/soundConst.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/DynamicResourceController2.h"
#include "host/ImperialScene.h"
#include "host/PopupViewController.h"
#include "host/SoundController.h"
#include "host/UIComponent.h"
#include "host/WorldMapView.h"

// The map is built once in create(); the player's marker and countdown are added by refreshView()
// when war data has arrived. A tick each second then only rewrites the countdown. Touches come
// from the PanZoomView, which asks isOnSign() on a press and calls tapped() on a tap.
class CrossThroneWorldView : public PopupBaseView {
public:
    static std::shared_ptr<CrossThroneWorldView> create();

    void onEnter() override;
    void onExit() override { holdScenes(false); }

private:
    /// A text on a plate that is as long as the text asks.
    struct Plate {
        std::shared_ptr<Scale9Sprite> ground;
        std::shared_ptr<Label> label;
        // The scale of the ground alone; setString() applies it, and the label keeps its own size.
        float scale = 1;

        void setString(const std::string& text) const;
        void remove() const;
    };

    /// The scenes beneath must not move along.
    static void holdScenes(bool fixed);
    void buildMap();
    void addCastle(int despotId);
    Plate addPlate(Vec2 at, float font, Color3 color, float scale);
    void addTitle();
    void addReturnBtn();
    Vec2 placeOf(int despotId) const;
    void refreshView();
    void onEnterFrame() const;
    /// The way back or a castle.
    bool isOnSign(Vec2 point) const;
    void tapped(Vec2 point) const;

    // Parent of the castles, plates and marker, so these move and zoom with the land. Title and
    // return button are children of the view and stay in place.
    NodePtr map_;
    // marker_ is null until the first refresh, and afterwards whenever the player has no area on
    // this map.
    NodePtr empireCastle_, returnBtn_, marker_;
    // The castle of despot n is at index n - 1, which tapped() relies on. Disabled despots must be
    // added, too, or the ids after them would shift.
    std::vector<NodePtr> despotCastles_;
    Plate stateTime_;
};

namespace {

constexpr char kArt[] = "crossThrone_face";

const ScreenRows screens{{"CrossThroneWorldView", creates<&CrossThroneWorldView::create>, {}, Shown::Full}};

}  // namespace

void CrossThroneWorldView::Plate::setString(const std::string& text) const {
    constexpr float kWider = 80, kHigher = 20, kDrawnLarger = 2;
    label->setString(text);
    const Size size = label->getContentSize();
    // The ground is made twice as large as needed and then scaled. A text of 100 x 20 gives 180 x
    // 40 with its margins and 360 x 80 as content size; at a scale of 0.5 this is 180 x 40 again,
    // at 0.4 it is 144 x 32.
    ground->setContentSize(Size{size.width + kWider, size.height + kHigher} * kDrawnLarger);
    ground->setScale(scale);
    // An empty text hides both parts. Otherwise the margins alone would still leave a bare plate
    // on the map.
    ground->setVisible(!text.empty());
    label->setVisible(!text.empty());
}

void CrossThroneWorldView::Plate::remove() const {
    // A plate that was never filled has neither part; refreshView() removes such a one on its
    // first run.
    if (ground) ground->removeFromParent();
    if (label) label->removeFromParent();
}

std::shared_ptr<CrossThroneWorldView> CrossThroneWorldView::create() {
    // Without the art no view is made: the player gets a hint and the caller nullptr.
    if (!DynamicResourceController2::checkDynamicResource(kArt)) {
        CCCommonUtilsForLua::flyHint(getLang("E100091"));
        return nullptr;
    }
    auto view = std::make_shared<CrossThroneWorldView>();
    if (!view->init()) return nullptr;
    view->setHDPanelFlag(true);
    view->setModelLayerDisplay(false);
    view->setNeedCheckUpperAllAtOneceListenner(true);
    view->setContentSize(Director::getInstance().getWinSize());
    // These resources are loaded before the building steps below, which create their sprites by
    // name.
    CCLoadSprite::doResourceByWorldIndex(2, true);
    CCLoadSprite::doResourceByCommonIndex(10, true);
    CCLoadSprite::loadDynamicResourceByName(kArt);
    view->buildMap();
    view->addTitle();
    view->addReturnBtn();
    // The reply is heard by the observer that onEnter() sets up. Until it comes the map shows
    // castles and names, but no marker or countdown.
    CrossThroneManager::requestCrossThroneData();
    return view;
}

void CrossThroneWorldView::buildMap() {
    constexpr float kNearest = 1.25F, kNearerAtFirst = 0.5F, kSettling = 0.2F;
    // If the sprite loader doesn't give the picture, it is created directly under the same name.
    auto land = CCLoadSprite::createSprite("crossThroneWorldMap.png");
    if (!land) land = Sprite::create("crossThroneWorldMap.png");
    // Where the castles change sides, the land below them does, too.
    land->setFlippedX(CCCommonUtilsForLua::isFlip());
    map_ = land;
    const Size size = map_->getContentSize();
    empireCastle_ = Sprite::create("crossThroneEmpire.png");
    // This must be set before the castles are added, because placeOf() measures from here.
    empireCastle_->setPosition(size.width / 2, size.height / 2 + 50);
    empireCastle_->setScale(0.4F);
    empireCastle_->setName("m_empireCastle");
    map_->addChild(empireCastle_);
    for (int i = 1; i <= thrones().getDespotNum(); ++i) addCastle(i);

    const auto camera = PanZoomView::create(getContentSize(), map_);
    camera->setName("m_viewPort");
    camera->setMaxZoom(kNearest);
    // Both callbacks use the same point, so whatever reacts in tapped() has to be known to
    // isOnSign() as well.
    camera->pressed = [this](Vec2 point) { return isOnSign(point); };
    camera->tapped = [this](Vec2 point) { tapped(point); };
    addChild(camera);
    // On tablets zooming is turned off. Elsewhere the map settles half a step nearer than its
    // farthest view: from a minimum of 0.6 it goes to 1.1, which is still below the limit of 1.25.
    if (CCCommonUtilsForLua::isIosAndroidPad()) camera->setZoomEnabled(false);
    else camera->settle(camera->minZoom() + kNearerAtFirst, kSettling);
}

Vec2 CrossThroneWorldView::placeOf(int despotId) const {
    // Coordinates of despots are offsets from the empire's castle. With that at (1000, 650), an
    // offset of (-300, 100) puts the castle at (700, 750).
    return empireCastle_->getPosition() + thrones().getDespotCoordinate(despotId);
}

void CrossThroneWorldView::addCastle(int despotId) {
    constexpr float kScale = 0.6F, kNameY = -50, kFont = 20;
    constexpr Color3 kName{255, 202, 94};
    const auto castle = Sprite::create(thrones().getDespotCastlePic(despotId));
    castle->setPosition(placeOf(despotId));
    castle->setScale(kScale);
    map_->addChild(castle);
    despotCastles_.push_back(castle);
    // Only an enabled despot gets a plate with its name; the others are shown in grey.
    if (thrones().isDespotEnable(despotId)) {
        addPlate(placeOf(despotId) + Vec2{0, kNameY}, kFont, kName, 0.5F)
            .setString(thrones().getDespotCastleName(despotId));
    } else {
        CCCommonUtilsForLua::setSpriteGray(castle.get(), true);
    }
}

CrossThroneWorldView::Plate CrossThroneWorldView::addPlate(Vec2 at, float font, Color3 color, float scale) {
    Plate plate{Scale9Sprite::create("Prompt_9.png"), Label::create("", font), scale};
    plate.label->setColor(color);
    // Ground and label aren't nested but share one position, so the scale of the ground doesn't
    // reach the text. The ground is added first and lies beneath the label, and order 1 lifts both
    // above the castles.
    for (const NodePtr& node : {NodePtr(plate.ground), NodePtr(plate.label)}) {
        node->setPosition(at);
        map_->addChild(node, 1);
    }
    return plate;
}

/// Four mirrored corners make the frame.
void CrossThroneWorldView::addTitle() {
    constexpr Color3 kColor{220, 180, 90};
    const bool isTablet = CCCommonUtilsForLua::isIosAndroidPad();
    const Size window = getContentSize();
    const Vec2 middle{window.width / 2, window.height - (isTablet ? 80.0F : 40.0F)};
    const auto frame = Node::create();
    frame->setPosition(middle);
    if (CCCommonUtilsForLua::isFlip()) frame->setScaleX(-1);
    addChild(frame);
    for (const bool right : {false, true}) {
        for (const bool upper : {false, true}) {
            const auto corner = Sprite::create("UI-tishikuang.png");
            // A scale that mirrors it once would be turned back on a screen that is read from the right.
            const bool isMirroredOnce = right == upper;
            corner->setFlippedX(isMirroredOnce);
            corner->setAnchorPoint(isMirroredOnce ? 1 : 0, 1);
            const float scale = isTablet ? 1 : 0.45F;
            // The lower right corner uses the picture as it is. The upper left one turns it
            // halfway round by two negative scales. The lower left one is flipped and anchored at
            // its right edge, and the upper right one is flipped and turned halfway as well. All
            // four meet in the middle and extend outwards.
            corner->setScale(right != isMirroredOnce ? scale : -scale, upper ? -scale : scale);
            frame->addChild(corner);
        }
    }
    const auto title = Label::create(getLang("138301"), isTablet ? 48 : 24);
    title->setColor(kColor);
    title->setPosition(middle);
    addChild(title);
}

void CrossThroneWorldView::addReturnBtn() {
    const bool isTablet = CCCommonUtilsForLua::isIosAndroidPad();
    const auto button = Sprite::create("bnt_02.png");
    const float scale = isTablet ? 2 : 1;
    button->setScale(scale);
    // Half the scaled width puts the button against the left edge: 100 wide at scale 2, it is
    // centred at x = 100 and begins at 0.
    button->setPosition(button->getContentSize().width * scale / 2, isTablet ? 105 : 60);
    button->setName("m_returnBtn");
    addChild(button);
    returnBtn_ = button;
    const auto icon = Sprite::create("fanhui.png");
    icon->setScale(scale);
    // The icon lies on the view and not in the button, so it needs the scale and position of its
    // own.
    icon->setPosition(button->getPosition());
    icon->setFlippedX(CCCommonUtilsForLua::isFlip());
    addChild(icon);
}

// What is held here is released by onExit(). The two must stay a pair, or the scenes beneath would
// remain fixed after the map has closed.
void CrossThroneWorldView::onEnter() {
    UIComponent::showPopupView(HudMode::Map);
    holdScenes(true);
    scheduleInScene([this](float) { onEnterFrame(); }, 1);
    CCSafeNotificationCenter::observe(this, kThroneData, [this] { refreshView(); });
}

void CrossThroneWorldView::holdScenes(bool fixed) {
    host::ImperialScene::getInstance().setUnMoveScence(fixed);
    WorldMapView::instance().setUnMoveScence(fixed);
}

/// Marks the player's own area, and counts down to what comes next there.
void CrossThroneWorldView::refreshView() {
    constexpr float kMarkerY = 66, kMarkerScale = 0.6F, kTimeY = -88, kFont = 18, kPlate = 0.4F;
    // Every arrival of war data comes through here, so the old marker and plate are taken off the
    // map before new ones are added. Resetting stateTime_ also makes onEnterFrame() leave the
    // removed plate alone.
    if (marker_) marker_->removeFromParent();
    stateTime_.remove();
    marker_ = nullptr;
    stateTime_ = {};
    const int own = thrones().getDespotId();
    // Despot ids run from 1 to getDespotNum(). Any other id has no castle here, so neither marker
    // nor countdown is drawn.
    if (own < 1 || own > thrones().getDespotNum()) return;
    marker_ = Sprite::create("world_occupy_self.png");
    marker_->setPosition(placeOf(own) + Vec2{0, kMarkerY});
    marker_->setScale(kMarkerScale);
    map_->addChild(marker_, 1);
    const auto countdown = thrones().getDespotStateTime(own);
    // Without a countdown no plate is made. The tick doesn't make one either; that takes the next
    // refresh.
    if (!countdown) return;
    stateTime_ = addPlate(placeOf(own) + Vec2{0, kTimeY}, kFont, {}, kPlate);
    stateTime_.label->setName("m_stateTimeLabel");
    countdown->showIn(*stateTime_.label);
    // Comes after showIn(), so that the ground is measured by the label in its final look.
    stateTime_.setString(countdown->text);
}

void CrossThroneWorldView::onEnterFrame() const {
    if (!stateTime_.label) return;
    const auto countdown = thrones().getDespotStateTime(thrones().getDespotId());
    // When the countdown has ended the text becomes empty, which hides the plate but keeps it for
    // a later one.
    stateTime_.setString(countdown ? countdown->text : std::string());
}

bool CrossThroneWorldView::isOnSign(Vec2 point) const {
    const auto isHit = [&](const NodePtr& sign) { return sign->isPointInside(point); };
    return isHit(returnBtn_) || isHit(empireCastle_) || std::ranges::any_of(despotCastles_, isHit);
}

void CrossThroneWorldView::tapped(Vec2 point) const {
    // The return button is fixed above the moving map, so it is tested first; a castle that has
    // been moved beneath it must not take the tap.
    if (returnBtn_->isPointInside(point)) {
        SoundController::playEffects(Music_Sfx_click_button);
        return PopupViewController::goBackPopupView();
    }
    // The first castle that is hit takes the tap and the search ends there. Index 0 is despot 1.
    for (std::size_t i = 0; i < despotCastles_.size(); ++i) {
        if (!despotCastles_[i]->isPointInside(point)) continue;
        const int despotId = static_cast<int>(i) + 1;
        if (thrones().isDespotEnable(despotId))
            openDialog("CrossThronePopupView", {DESPOT_BATTLE, despotId}, {.useAnimation = false});
        else CCCommonUtilsForLua::flyHint(getLang("E100286"));
        return;
    }
    // Reached only when no despot's castle was hit. The empire's castle opens nothing and just
    // gives a hint.
    if (empireCastle_->isPointInside(point)) CCCommonUtilsForLua::flyHint(getLang("E100287"));
}
