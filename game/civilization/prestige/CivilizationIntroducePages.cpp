/*
 * Builds the guide pages about civilizations as a tree that the player opens tap by tap. The
 * topics lead to a long text, to the buildings, to a choice of three heroes or dragons, or to the
 * kingdom; a hero, a dragon or the kingdom leads on to its own long text. What the pages say about
 * heroes and dragons comes from two constant tables, and the type and the entry's place in the
 * table travel down from page to page. Art may be missing: the pages then keep the pictures of
 * their layout and still show their texts.
 */
#include "game/civilization/prestige/CivilizationIntroducePages.h"

#include <algorithm>
#include <array>

#include "CivilizationIntroduce2_ui.h"
#include "CivilizationIntroduce3_ui.h"
#include "CivilizationIntroduce5_ui.h"
#include "CivilizationIntroduce6_ui.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Control.h"
#include "engine/Effects.h"
#include "engine/Sprite.h"
#include "game/utility/HeroPictures.h"
#include "host/CCLoadSprite.h"

namespace {

enum SoldierType { soldierType_hero = 1, soldierType_dragon };
enum IntroType { intro_type_background = 1, intro_type_howtoplay };

/// A hero or a dragon of the guide.
struct Figure {
    // The key of a text and not the text itself, as are the headings and the story; getLang
    // resolves it when a page is built.
    const char* name;
    /// In the list, and on the page about it. A hero stands there as he is.
    const char *listPicture, *picture;
    // Null for dragons. showFigure reads it only for heroes, whose body is made from this id.
    const char* heroId;
    // The key of the long text that the figure's page opens.
    const char* story;
};
// The order counts: the first entry belongs to the first button of the page with three figures,
// and so on.
constexpr std::array<Figure, 3> kHeroes{{{"5530105", "hero_head_12.png", "hero_body_12.png", "53511", "5530109"},
                                         {"5530106", "hero_head_11.png", "hero_body_11.png", "53510", "5530110"},
                                         {"5530107", "hero_head_10.png", "hero_body_10.png", "53509", "5530111"}}};
constexpr std::array<Figure, 3> kDragons{
    {{"5530112", "dragon_ice.png", "guide_dragon_ice.png", nullptr, "5530116"},
     {"5530113", "dragon_water.png", "guide_dragon_water.png", nullptr, "5530117"},
     {"5530114", "dragon_japan.png", "guide_dragon_japan.png", nullptr, "5530118"}}};

// Returns the constant table itself and not a copy, so a pointer to one of its entries stays good
// for as long as a page may keep it.
const std::array<Figure, 3>& figures(SoldierType type) { return type == soldierType_hero ? kHeroes : kDragons; }
const char* headingOf(SoldierType type) { return type == soldierType_hero ? "5530108" : "5530115"; }

// Does not look at whether a pack could be loaded. Where a page depends on that, it asks hasArt or
// the loader itself.
void load(std::initializer_list<const char*> packs) {
    for (const char* pack : packs) CCLoadSprite::loadDynamicResourceByName(pack);
}

}  // namespace

/// A long text, with the figure that it is about behind it.
class CivilizationIntroduce6 : public GuidePageOf<CivilizationIntroduce6_ui> {
public:
    static std::shared_ptr<CivilizationIntroduce6> create(const char* title, const char* heading, const char* text,
                                                          const char* picture = nullptr) {
        constexpr float kScale = 0.7F;
        constexpr std::uint8_t kFaint = 100;
        auto page = std::make_shared<CivilizationIntroduce6>();
        if (!CivilizationIntroduce6_ui::create(*page)) return nullptr;
        // Requested before setFrame below, which takes its picture by name.
        load({"glory6", "glory6_ext"});
        const auto& ui = *page->ui;
        page->setTitle(title);
        ui.m_desLabel1->setString(getLang(heading));
        ui.m_desLabel2->setString(getLang(text));
        // Without a picture, as for the kingdom and the general topic, the background of the
        // layout stays.
        if (picture) {
            ui.m_subSprBg->setFrame(picture);
            ui.m_subSprBg->setScale(kScale);
            // 100 out of 255 is about 39 percent, faint enough for the text in front to stay
            // readable.
            ui.m_subSprBg->setOpacity(kFaint);
        }
        // Comes after the text is set, because the length of the text decides how far there is to
        // scroll.
        makeScrollable(*ui.m_desLabel2, *ui.m_scrollNode);
        return page;
    }
};

/// The kingdom, or one hero or dragon.
class CivilizationIntroduce5 : public GuidePageOf<CivilizationIntroduce5_ui> {
public:
    // Sets no figure, and by that the first button later knows that it is on the kingdom's page.
    static std::shared_ptr<CivilizationIntroduce5> createKingdom() {
        constexpr float kScale = 1.1F;
        const auto page = create();
        if (!page) return nullptr;
        page->setTitle("5530119");
        page->ui->m_introLabel1->setString(getLang("5530120"));
        page->ui->m_introLabel2->setString(getLang("5530122"));
        if (hasArt()) {
            page->ui->m_bgSprite->setFrame("glory6Kingdom.png");
            page->ui->m_bgSprite->setScale(kScale);
        }
        return page;
    }

    static std::shared_ptr<CivilizationIntroduce5> create(const Figure& figure, SoldierType type) {
        const auto page = create();
        if (!page) return nullptr;
        // Keeps only the address, so the figure has to be an entry of the constant tables; a
        // temporary one would leave it dangling.
        page->figure_ = &figure;
        page->type_ = type;
        page->setTitle(figure.name);
        page->ui->m_introLabel1->setString(getLang(headingOf(type)));
        // A figure has one text where the kingdom has two, so the second button goes together with
        // its label and picture. The list names its type because the three are of different
        // classes.
        for (Node* second :
             std::initializer_list<Node*>{page->ui->m_introduceBtn2, page->ui->m_introLabel2, page->ui->m_introSpr2})
            second->setVisible(false);
        // Needs figure_ and type_, which are set above.
        page->showFigure();
        return page;
    }

    void onIntroBtn1Click() {
        // The heading of the long text is the same one that stands beside the button, so the
        // player finds again what he tapped.
        if (figure_)
            openOver(CivilizationIntroduce6::create(figure_->name, headingOf(type_), figure_->story, figure_->picture));
        else openOver(CivilizationIntroduce6::create("5530119", "5530120", "5530121"));
    }
    // Always about the kingdom: on the page of a figure this button is hidden.
    void onIntroBtn2Click() { openOver(CivilizationIntroduce6::create("5530119", "5530122", "5530123")); }

private:
    // The bare page, shared by the kingdom and the figures, which then fill in what differs.
    static std::shared_ptr<CivilizationIntroduce5> create() {
        auto page = std::make_shared<CivilizationIntroduce5>();
        if (!CivilizationIntroduce5_ui::create(*page)) return nullptr;
        load({"glory6_ext"});
        return page;
    }
    static bool hasArt() {
        constexpr std::array kPacks{"glory6", "newHero", "dragonNpc"};
        // Stops at the first pack that fails, so the packs after it are not requested in that
        // call.
        return std::all_of(kPacks.begin(), kPacks.end(),
                           [](const char* pack) { return CCLoadSprite::loadDynamicResourceByName(pack); });
    }

    void showFigure() {
        constexpr float kDragon = 0.8F, kHero = 450;
        // Without the art the page keeps the picture of its layout, for dragons and heroes alike.
        if (!hasArt()) return;
        if (type_ == soldierType_dragon) {
            ui->m_bgSprite->setFrame(figure_->picture);
            ui->m_bgSprite->setScale(kDragon);
        } else if (const NodePtr body = HeroPictures::createHeroBody(figure_->heroId, kHero)) {
            // The still picture is hidden only once there is a body to take its place; if none
            // could be made, it remains.
            ui->m_bgSprite->setVisible(false);
            // An animated hero has no size to be centred by: he stands where the still one would.
            if (std::dynamic_pointer_cast<SkeletonAnimation>(body)) body->setPositionY(-kHero / 2);
            else body->setAnchorPoint(0.5F, 0.5F);
            ui->m_bgNode->addChild(body);
        }
    }

    // Null on the page of the kingdom.
    const Figure* figure_ = nullptr;
    SoldierType type_ = soldierType_hero;
};

/// Three heroes, or three dragons.
class CivilizationIntroduce3 : public GuidePageOf<CivilizationIntroduce3_ui> {
public:
    static std::shared_ptr<CivilizationIntroduce3> create(SoldierType type) {
        auto page = std::make_shared<CivilizationIntroduce3>();
        if (!CivilizationIntroduce3_ui::create(*page)) return nullptr;
        // Set before fill, which picks the title, the table and the packs by it.
        page->type_ = type;
        page->fill();
        return page;
    }

    void onArmyBtn1() { openFigure(0); }
    void onArmyBtn2() { openFigure(1); }
    void onArmyBtn3() { openFigure(2); }

private:
    // The entry is the button's number less one, and has to stay below the three figures of a
    // table.
    void openFigure(std::size_t entry) { openOver(CivilizationIntroduce5::create(figures(type_)[entry], type_)); }

    void fill() {
        constexpr float kScale = 0.8F;
        load({"glory6_ext"});
        setTitle(type_ == soldierType_hero ? "5530104" : "5530124", "108725");
        // The second pack is requested only if the first one loaded; with either missing, the page
        // does without its pictures.
        const bool hasArt =
            CCLoadSprite::loadDynamicResourceByName("newHero") && CCLoadSprite::loadDynamicResourceByName("dragonCave");
        if (hasArt && type_ == soldierType_hero) load({"newHero_head"});
        // These three arrays run alongside the table of figures: place i is the same figure in
        // each. A fourth figure would need a fourth label, sprite and button here, or the loop
        // would read past their ends.
        Label* const names[] = {ui->m_armyNameLabel1, ui->m_armyNameLabel2, ui->m_armyNameLabel3};
        Sprite* const sprites[] = {ui->m_armySprite1, ui->m_armySprite2, ui->m_armySprite3};
        Button* const buttons[] = {ui->m_armyBtn1, ui->m_armyBtn2, ui->m_armyBtn3};
        for (std::size_t i = 0; i < figures(type_).size(); ++i) {
            names[i]->setString(getLang(figures(type_)[i].name));
            // The names are set before this, so the page can be read and its buttons used even
            // without art.
            if (!hasArt) continue;
            sprites[i]->setFrame(figures(type_)[i].listPicture);
            sprites[i]->setScale(kScale);
            CCCommonUtilsForLua::setButtonSprite(buttons[i], "glory6-kuang8.png");
        }
    }

    SoldierType type_ = soldierType_hero;
};

/// The topics.
class CivilizationIntroduce2 : public GuidePageOf<CivilizationIntroduce2_ui> {
public:
    static std::shared_ptr<CivilizationIntroduce2> create() {
        auto page = std::make_shared<CivilizationIntroduce2>();
        if (!CivilizationIntroduce2_ui::create(*page)) return nullptr;
        load({"glory6_ext"});
        const auto& ui = *page->ui;
        // In the order of the buttons: the label at place i names the topic that the button of the
        // same number opens.
        const std::pair<Marquee*, const char*> names[] = {{ui.m_nameLabel1, "5530101"},
                                                          {ui.m_nameLabel2, "civilization_buildings"},
                                                          {ui.m_nameLabel3, "5530104"},
                                                          {ui.m_nameLabel4, "5530124"},
                                                          {ui.m_nameLabel5, "5530119"}};
        for (const auto& [label, text] : names) {
            label->setString(getLang(text));
            // Comes after the text, since the style has to fit what the label now says.
            fitMarqueeStyle(label);
        }
        return page;
    }

    void onNameButton1() { openOver(CivilizationIntroduce6::create("5530101", "5530102", "5530103")); }
    void onNameButton2() {
        constexpr int kSheets = 27;
        // The buildings page is made elsewhere, so its art is requested here, before it is built.
        CCLoadSprite::doResourceByCommonIndex(kSheets, true);
        load({"glory6_ext"});
        openOver(createBuildingsPage());
    }
    void onNameButton3() { openOver(CivilizationIntroduce3::create(soldierType_hero)); }
    void onNameButton4() { openOver(CivilizationIntroduce3::create(soldierType_dragon)); }
    void onNameButton5() { openOver(CivilizationIntroduce5::createKingdom()); }
};

// The way into the tree: the other pages are reached from this one by taps. Null if the layout
// could not be built.
std::shared_ptr<GuidePage> createCivilizationTopics() { return CivilizationIntroduce2::create(); }
