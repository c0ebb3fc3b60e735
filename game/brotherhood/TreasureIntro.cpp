// Explains the mine: the screen goes dark but for a few places, with a fire around each and a bubble that tells of it.
#include <algorithm>
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "FBIntroTip_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/brotherhood/TreasureView.h"
#include "game/utility/Particles.h"

namespace {

/// The next touch closes it, wherever it goes, and does nothing else.
class IntroCover : public Layer {
public:
    IntroCover() { setTouchEnabled(true); }
    // Claims the touch, so that its end is reported here as well.
    bool onTouchBegan(float, float) override { return true; }
    void onTouchEnded(float, float) override { closes(); }

    // Must be set before the cover can be touched: calling an empty function throws.
    std::function<void()> closes;
};

/// A bubble above or below the place that it tells of.
class FBIntroTip : public Node {
public:
    // `up` is the way the arrow points, so a bubble with it lies below its place. Null if the
    // layout can't be loaded.
    static std::shared_ptr<FBIntroTip> create(bool up, const std::string& text) {
        constexpr float kAroundText = 40, kArrowAbove = 10, kArrowBelow = -17;
        auto tip = std::make_shared<FBIntroTip>();
        if (!FBIntroTip_ui::create(*tip)) return nullptr;
        const auto& ui = *tip->ui;
        ui.m_tip->setString(text);
        const Size usual = ui.m_bg->getContentSize();
        // Measured after the text is set. The bubble grows only when needed: usually 100 high, it
        // stays so for a text of 30 and becomes 130 for one of 90.
        const Size size{usual.width, std::max(usual.height, ui.m_tip->getContentSize().height + kAroundText)};
        tip->setContentSize(size);
        ui.m_bg->setContentSize(size);
        for (Node* part : {static_cast<Node*>(ui.m_bg), static_cast<Node*>(ui.m_tip)})
            part->setPosition(size.width / 2, size.height / 2);
        ui.m_arrow->setRotation(up ? 90.0f : -90.0f);
        ui.m_arrow->setPositionY(up ? size.height + kArrowAbove : kArrowBelow);
        return tip;
    }

    std::shared_ptr<FBIntroTip_ui> ui;
};

// Converts two opposite corners by way of world space, so scaling between the node and the layer
// is included in the size.
Rect placeIn(const Node& layer, const Node& node) {
    const Size size = node.getContentSize();
    const Vec2 from = layer.convertToNodeSpace(node.convertToWorldSpace({0, 0})),
               to = layer.convertToNodeSpace(node.convertToWorldSpace({size.width, size.height}));
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

/// Strips of darkness that leave the lit places out.
void darkenAround(Node& to, const std::vector<Rect>& lit) {
    constexpr Color4 kDark{0, 0, 0, 178};
    const Size size = to.getContentSize();
    // A set sorts the edges and drops equal ones. A place from 20 to 50 in a height of 100 gives
    // the bands 0 to 20, 20 to 50 and 50 to 100.
    std::set<float> edges{0, size.height};
    for (const Rect& place : lit) {
        for (const float edge : {place.y, place.y + place.height}) edges.insert(std::clamp(edge, 0.0f, size.height));
    }
    for (auto edge = edges.begin(); std::next(edge) != edges.end(); ++edge) {
        const float bottom = *edge, top = *std::next(edge);
        float x = 0;
        const auto fillUpTo = [&](float end) {
            // Nothing to fill where places touch or overlap.
            if (end <= x) return;
            const auto strip = LayerColor::create(kDark, {end - x, top - bottom});
            strip->setPosition(x, bottom);
            // Behind the bubbles, although they are added earlier.
            to.addChild(strip, -1);
        };
        // The places lie in the order of their left edges.
        for (const Rect& place : lit) {
            // As both edges of a place are band limits, a band lies either wholly within its
            // height or wholly outside.
            if (place.y > bottom || place.y + place.height < top) continue;
            fillUpTo(place.x);
            // A place inside a wider one must not pull x back: after 0 to 100, one from 20 to 50
            // leaves it at 100.
            x = std::max(x, place.x + place.width);
        }
        fillUpTo(size.width);
    }
}

}  // namespace

void TreasureView::onHelpClick() {
    struct Spot {
        Node* place;
        const char* text;
        bool isTipBelow = false;
    };
    constexpr float kGap = 25;
    const auto cover = std::make_shared<IntroCover>();
    cover->setContentSize(ui->m_introNode->getContentSize());
    // A plain pointer, since a shared one held by the cover's own function would keep the cover
    // alive for good.
    cover->closes = [cover = cover.get()] {
        isExplained_ = false;
        // Last, because it may destroy the cover and this function with it.
        cover->removeFromParent();
    };
    isExplained_ = true;
    // Attached before any place is measured, as the conversion into its space depends on its
    // parents.
    ui->m_introNode->addChild(cover);

    std::vector<Rect> lit;
    // Gets a fire but isn't added to `lit`, so it stays under the darkness.
    addFireFrame(*cover, placeIn(*cover, *ui->m_helpBtn));
    for (const Spot& spot : {Spot{ui->m_loginBtn, "107082"}, Spot{ui->m_friendNode, "107085", true},
                             Spot{ui->m_rewardArea, "107084"}, Spot{ui->m_btnCallHelp, "107086"}}) {
        const bool explainsLogin = spot.place == ui->m_loginBtn;
        // While the login is visible, only its button is explained; otherwise the other three are.
        if (explainsLogin != ui->m_fbLoginNode->isVisible()) continue;
        const Rect place = placeIn(*cover, *spot.place);
        lit.push_back(place);
        addFireFrame(*cover, place);
        const float middle = place.x + place.width / 2, width = cover->getContentSize().width;
        const auto tip = FBIntroTip::create(spot.isTipBelow, getLang(spot.text));
        if (!tip) continue;
        const Size size = tip->getContentSize();
        const float x = (width - size.width) / 2;
        // The bubble is centred, and only the arrow follows the place: in a width of 640, a bubble
        // of 400 starts at 120, and a middle of 500 puts the arrow at 380.
        tip->ui->m_arrow->setPositionX(middle - x);
        tip->setPosition(x, spot.isTipBelow ? place.y - kGap - size.height : place.y + place.height + kGap);
        cover->addChild(tip, 1);
    }
    // darkenAround goes from left to right and relies on this order.
    std::ranges::sort(lit, {}, &Rect::x);
    darkenAround(*cover, lit);
}
