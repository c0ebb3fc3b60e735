// Explains a kind of tile of the world map in words and pictures.
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "TipsWithPicView_lua_ui.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/WorldMapView/WorldGuideType.h"
#include "game/utility/PanelPopup.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"

// create looks up the guide for a type, showGuide writes it into the labels and picture places,
// and layOut stacks the used sections in a scrolling list. The number of sections is all that
// passes between the two steps. addPic is static because the guides are put together before they
// touch a view.
class TipsWithPicView : public PanelPopup {
public:
    /// One of `WorldGuideType`.
    static std::shared_ptr<TipsWithPicView> create(int type);
    /// A tile with the button that its menu offers, and a mark of what stands on it. Either may be left out.
    static NodePtr addPic(std::string_view resourceIcon, std::string_view icon1, std::string_view icon2);

    std::shared_ptr<TipsWithPicView_lua_ui> ui;

private:
    int showGuide(int type);
    void layOut(int sections);
};

namespace {

struct Section {
    std::string heading;
    std::string text;
    // May be empty, as in the last section of goldGuide. Null entries are skipped by showGuide.
    std::vector<NodePtr> pictures = {};
};

// A guide without sections means that the type is unknown. Three sections are the limit, since
// showGuide and layOut work on three sets of nodes.
struct Guide {
    std::string title;
    std::vector<Section> sections;
};

/// A picture that is ready as it is stands on the lower left corner of its place.
NodePtr picture(std::string_view frame) {
    const auto sprite = CCLoadSprite::createSprite(frame);
    if (sprite) sprite->setAnchorPoint(0, 0);
    return sprite;
}

/// The button of a free tile, and that of one that another player holds.
NodePtr freeTile(std::string_view tile) { return TipsWithPicView::addPic(tile, "tile_pop_icon1.png", {}); }
NodePtr heldTile(std::string_view tile) {
    return TipsWithPicView::addPic(tile, "tile_pop_icon4.png", "world_occupy_other.png");
}

// The translated name goes into the title and both headings, while the two texts are fetched
// without it. The free tile comes first, the held one second.
Guide tileGuide(std::string_view nameId, std::string_view tile, std::string_view freeText, std::string_view heldText) {
    const std::string name = getLang(nameId);
    return {getLang("108764", name),
            {{getLang("108766", name), getLang(freeText), {freeTile(tile)}},
             {getLang("108767", name), getLang(heldText), {heldTile(tile)}}}};
}

Guide goldGuide() {
    constexpr std::string_view kTile = "0021.png";
    const std::string name = getLang("108581");
    // The first section has two pictures in one place, the second has one and the third none. That
    // fits the view, which has places for pictures in its first two sections only.
    return {getLang("108764", name),
            {{getLang("108768"), getLang("108777"), {picture("guide_info_gold_2.png"), freeTile(kTile)}},
             {getLang("108766", name), getLang("108778"), {heldTile(kTile)}},
             {getLang("108767", name), getLang("108779")}}};
}

Guide battleGuide() {
    constexpr std::string_view kTile = "ziyuanzhan_02.png";
    // The empty headings overwrite whatever the layout had in those labels.
    return {getLang("149613"),
            {{"", getLang("149614"), {freeTile(kTile)}}, {"", getLang("149615"), {heldTile(kTile)}}}};
}

// Title and heading are ids still to be translated, but the text arrives translated, since some
// callers join two strings with a line break. The single section makes layOut keep its band where
// the layout put it.
Guide shortGuide(std::string_view title, std::string_view heading, const std::string& text, std::string_view frame) {
    return {getLang(title), {{getLang(heading), text, {picture(frame)}}}};
}

Guide guideOf(int type) {
    switch (type) {
        case WorldGuideType::CityGuide:
            return shortGuide("108880", "108909", getLang("108889") + "\n" + getLang("108890"), "guide_difang.png");
        case WorldGuideType::FoodGuide: return tileGuide("102013", "0020.png", "108769", "108770");
        case WorldGuideType::WoodGuide: return tileGuide("102011", "0017.png", "108771", "108772");
        case WorldGuideType::IronGuide: return tileGuide("102012", "0019.png", "108773", "108774");
        case WorldGuideType::StoneGuide: return tileGuide("102010", "0018.png", "108775", "108776");
        case WorldGuideType::GoldGuide: return goldGuide();
        case WorldGuideType::RelicGuide:
            return shortGuide("108765", "108765", getLang("108780"), "guide_info_mazz.png");
        case WorldGuideType::MonsterGuide:
            return shortGuide("108880", "108908", getLang("108886") + "\n" + getLang("108887"), "guide_guaiwu.png");
        case WorldGuideType::BarbarianGuide:
            return shortGuide("108880", "165003", getLang("165004"), "guide_difang.png");
        // The RB kinds reuse the tile pictures of the ordinary ones, for example 0020.png for both
        // kinds of food; only the words differ.
        case WorldGuideType::RBFoodGuide: return tileGuide("153012", "0020.png", "153029", "153030");
        case WorldGuideType::RBWoodGuide: return tileGuide("153009", "0017.png", "153020", "153021");
        case WorldGuideType::RBIronGuide: return tileGuide("153011", "0019.png", "153026", "153027");
        case WorldGuideType::RBStoneGuide: return tileGuide("153010", "0018.png", "153023", "153024");
        case WorldGuideType::RBSpdToolGuide: return tileGuide("153007", "ziyuanzhan_01.png", "153035", "153036");
        case WorldGuideType::RBSpeToolGuide: return tileGuide("153008", "ziyuanzhan_02.png", "153032", "153033");
        case WorldGuideType::NewResBattle: return battleGuide();
        // An empty guide, which showGuide recognises by its missing sections.
        default: return {};
    }
}

const ScreenRows screens{
    {"TipsWithPicView",
     [](const Args& args) {
         // No kind has this number, so a call without a type ends in the empty guide.
         constexpr int kUnknown = -1;
         return TipsWithPicView::create(args.integer(0, kUnknown));
     },
     {WorldGuideType::GoldGuide}},
};

}  // namespace

std::shared_ptr<TipsWithPicView> TipsWithPicView::create(int type) {
    auto view = std::make_shared<TipsWithPicView>();
    if (!TipsWithPicView_lua_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_infoList);
    // showGuide has to run before layOut, which measures the text labels: their heights depend on
    // the strings just set.
    view->layOut(view->showGuide(type));
    return view;
}

/// Answers how many sections the guide has. An unknown one leaves the layout as it is, with two.
int TipsWithPicView::showGuide(int type) {
    const Guide guide = guideOf(type);
    // Must stay in step with the layout, where two sections are shown.
    if (guide.sections.empty()) return 2;
    ui->m_infoLabel1->setString(guide.title);
    // After the title in label 1, headings have the even numbers and texts the odd ones, so
    // section i uses labels 2i + 2 and 2i + 3 when i starts at 0.
    const std::array headings{ui->m_infoLabel2, ui->m_infoLabel4, ui->m_infoLabel6};
    const std::array texts{ui->m_infoLabel3, ui->m_infoLabel5, ui->m_infoLabel7};
    // One place fewer than there are headings: a third section with a picture would index past the
    // end.
    const std::array places{ui->m_spriteNode1, ui->m_spriteNode2};
    for (std::size_t i = 0; i < guide.sections.size(); ++i) {
        headings[i]->setString(guide.sections[i].heading);
        texts[i]->setString(guide.sections[i].text);
        for (const NodePtr& shown : guide.sections[i].pictures) {
            if (shown) places[i]->addChild(shown);
        }
    }
    return static_cast<int>(guide.sections.size());
}

/// One section below the other, in a list that begins at its top.
void TipsWithPicView::layOut(int sections) {
    constexpr float kHeadingAndPicture = 270;
    constexpr float kGap = 20;
    const std::array bands{ui->m_infoNode1, ui->m_infoNode2, ui->m_infoNode3};
    const std::array texts{ui->m_infoLabel3, ui->m_infoLabel5, ui->m_infoLabel7};
    const Size view = ui->m_infoList->getContentSize();
    const auto scroll = ScrollView::create(view);
    scroll->setDirection(Direction::Vertical);
    ui->m_infoList->removeAllChildren();
    ui->m_infoList->addChild(scroll);

    float height = 0;
    // Goes from the last band to the first, because y grows upward and the last section belongs at
    // the bottom. With two unscaled texts 100 and 60 high, the second band gets y = 270 + 60 + 20
    // = 350 and the first 350 + 270 + 100 + 20 = 740, which is also the height of the list.
    for (std::size_t i = bands.size(); i-- > 0;) {
        // Unused bands move into the list too, but they are hidden and add no height.
        scroll->getContainer()->addChild(ref(bands[i]));
        bands[i]->setVisible(static_cast<int>(i) < sections);
        if (!bands[i]->isVisible()) continue;
        // The content size leaves out the label's scale, so it is multiplied in here.
        height += kHeadingAndPicture + texts[i]->getContentSize().height * texts[i]->getScaleY() + kGap;
        if (sections > 1) bands[i]->setPositionY(height);
    }
    // A single section keeps its own position, and a list exactly as high as the view has nothing
    // to scroll.
    if (sections == 1) height = view.height;
    scroll->setScrollSize({view.width, height});
    // Puts the top of the list at the top of the view: a list of 740 in a view of 500 begins at
    // -240. A list shorter than the view gets a positive offset and also sits at the top.
    scroll->setContentOffset({0, view.height - height});
}

NodePtr TipsWithPicView::addPic(std::string_view resourceIcon, std::string_view icon1, std::string_view icon2) {
    constexpr Vec2 kTileFoot{170, 24};
    constexpr Vec2 kButton{360, 105};
    constexpr Vec2 kArrow{442, 105};
    constexpr float kTileSize = 240;
    const auto node = Node::create();
    // Adds nothing and gives null for an empty name or a frame that cannot be made, so callers
    // test the result before they adjust it.
    const auto add = [&node](std::string_view frame, Vec2 at, Vec2 anchor) {
        const auto sprite = frame.empty() ? nullptr : CCLoadSprite::createSprite(frame);
        if (!sprite) return sprite;
        sprite->setAnchorPoint(anchor);
        sprite->setPosition(at);
        node->addChild(sprite);
        return sprite;
    };
    if (const auto ground = add("intro_bg.png", {}, {0, 0})) ground->setScale(2);
    float top = kTileFoot.y;
    if (const auto tile = add(resourceIcon, kTileFoot, {0.5F, 0})) {
        CCCommonUtilsForLua::setSpriteMaxSize(tile.get(), kTileSize);
        // The bounding box includes the scaling just done. A tile drawn 200 high raises top from
        // 24 to 224.
        top += tile->getBoundingBox().height;
    }
    constexpr Vec2 kMiddle{0.5F, 0.5F};
    // The plate is added before the icon so that the icon lies on it. Without an icon there is no
    // plate and no arrow either.
    if (!icon1.empty()) {
        add("bnt_02.png", kButton, kMiddle);
        add(icon1, kButton, kMiddle);
        if (const auto arrow = add("UI_world_Arrow.png", kArrow, kMiddle))
            arrow->setFlippedX(!CCCommonUtilsForLua::isFlip());
    }
    // With the anchor at three quarters of its height, the mark covers the tile's upper end and a
    // quarter of it sticks out above. Without a tile it stands at the foot.
    add(icon2, {kTileFoot.x, top}, {0.5F, 0.75F});
    return node;
}
