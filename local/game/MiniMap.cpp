/*
 * Shows a small picture of the land around the player's city in a popup and turns a tap on it into
 * a move of the world map. The constructor lays the ground and the marks, and each mark is noted
 * with its place and its tile, which the tap later looks up. Drawing and tapping go through the
 * same middle and scale, so these must change together. Any tap closes the popup, wherever it
 * falls.
 */
#include "local/game/MiniMap.h"

#include <algorithm>

#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/ActivityController.h"
#include "host/CommonDevice.h"
#include "host/ResourceFields.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"
#include "local/PopupStack.h"
#include "local/game/WorldMap.h"

namespace {

constexpr Size kPanel{600, 420};
constexpr Size kLand{560, 280};
// Its x is half the panel's width, so mirroring `land_` about its centre leaves the ground where
// it was.
constexpr Vec2 kMiddle{300, 164};
/// A hundred tiles side by side, around the player's city.
constexpr float kScale = kLand.width / (100 * WorldTiles::kWidth);

class MiniMap : public HostScreen {
public:
    MiniMap(LocalHost& host, const std::shared_ptr<WorldMap>& map) : host_(host), map_(map) {
        constexpr Vec2 kThrone{590, 590};
        const int home = HostRef::named("WorldController").call<int>("getSelfCityIndex");
        // Has to be set before the first `mark()`, which measures from it.
        home_ = WorldTiles::placeOf(WorldTiles::pointOf(home));
        setTouchEnabled(true);
        panel_ = titledPanel(host.text("host_mini_map"), kPanel);
        // The world map isn't mirrored with the screens.
        auto land = Node::create();
        land_ = land.get();
        land_->setContentSize(kPanel);
        land_->setAnchorPoint(0.5f, 0.5f);
        land_->setPosition(kPanel.width / 2, kPanel.height / 2);
        // Turns the land back where the screens are mirrored. Taps need no such step, since
        // `convertToNodeSpace()` takes the scale into account.
        if (CCCommonUtilsForLua::isFlip()) land_->setScaleX(-1);
        panel_->addChild(std::move(land));
        auto ground = Sprite::create(WorldTiles::ground());
        ground->setScaleX(kLand.width / ground->getContentSize().width);
        ground->setScaleY(kLand.height / ground->getContentSize().height);
        ground->setPosition(kMiddle);
        land_->addChild(std::move(ground));
        mark("icon_Allance_head_throne.png", kThrone);
        mark("ziyuanzhan_01.png", ResourceFields::bestTile());
        for (const std::string& id : host::ActivityController::getAllActivityIds()) {
            mark("ziyuanzhan_02.png", host::ActivityController::getActObj(id).centerPoint());
        }
        // Added last, so it lies on top of the others; the search in `onTap()` goes backwards and
        // finds the topmost first.
        mark("icon_home.png", home);
        addChild(panel_);
    }

    bool onTouchBegan(float, float) override { return true; }
    void onTap(float x, float y) override {
        constexpr float kNear = 24;
        const Vec2 at = land_->convertToNodeSpace({x, y});
        const auto isNear = [&](const Mark& mark) {
            // Near means within a square around the mark, a little larger than the picture's 40.
            return std::max(std::abs(mark.at.x - at.x), std::abs(mark.at.y - at.y)) < kNear;
        };
        const auto found = std::find_if(marks_.rbegin(), marks_.rend(), isNear);
        // A mark leads to its exact tile. Elsewhere the distance from the middle is scaled back:
        // 56 to the side is a tenth of the land, or ten tile widths.
        const Vec2 tile =
            found != marks_.rend() ? found->tile : WorldTiles::tileAt(home_ + (at - kMiddle) * (1 / kScale));
        if (const auto map = map_.lock(); map && panel_->isPointInside({x, y})) map->goTo(tile);
        // Left to the end, since the popup may not outlive its removal.
        host_.popups().remove(ref(this));
    }

private:
    struct Mark {
        Vec2 at;
        Vec2 tile;
    };
    void mark(const char* picture, Vec2 tile) {
        constexpr float kSize = 40;
        const Vec2 at = kMiddle + (WorldTiles::placeOf(tile) - home_) * kScale;
        // What lies beyond the land, 280 to the side or 140 up or down, is neither drawn nor
        // noted, so it can't be tapped.
        if (std::abs(at.x - kMiddle.x) > kLand.width / 2 || std::abs(at.y - kMiddle.y) > kLand.height / 2) return;
        auto sprite = Sprite::create(picture);
        fitInto(*sprite, kSize);
        marks_.push_back({at, tile});
        sprite->setPosition(marks_.back().at);
        land_->addChild(std::move(sprite));
    }
    void mark(const char* picture, int index) {
        // An index of 0 or less stands for no place and gets no mark.
        if (index > 0) mark(picture, WorldTiles::pointOf(index));
    }

    LocalHost& host_;
    // Weak, so that an open popup doesn't keep the world map alive; `onTap()` checks whether it is
    // still there.
    std::weak_ptr<WorldMap> map_;
    NodePtr panel_;
    Node* land_ = nullptr;
    std::vector<Mark> marks_;
    /// Where the city stands on the world map.
    Vec2 home_;
};

}  // namespace

void showMiniMap(LocalHost& host, WorldMap& map) {
    host.popups().show(std::make_shared<MiniMap>(host, std::static_pointer_cast<WorldMap>(ref<Node>(&map))), false);
}
