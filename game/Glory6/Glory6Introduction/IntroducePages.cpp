/*
 * Builds the pages that the reader reaches from the guide's cover. The topic menu leads to a long
 * text or to a page about a topic, and those lead on to a soldier's page or to further long texts,
 * each opened over the one before with openOver. Every page class here has a static create() that
 * builds the layout first, answers null if that fails, and only then fills in texts and pictures.
 * Other files get in through createTopicMenu and createTextPage at the end, which hide the classes
 * behind GuidePage.
 */
#include "game/Glory6/Glory6Introduction/IntroducePages.h"

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "Glory6Introduce2_ui.h"
#include "Glory6Introduce3_ui.h"
#include "Glory6Introduce5_ui.h"
#include "Glory6Introduce6_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

/// The kinds of soldiers.
class Glory6Introduce3 : public GuidePageOf<Glory6Introduce3_ui> {
public:
    static std::shared_ptr<Glory6Introduce3> create() {
        auto page = std::make_shared<Glory6Introduce3>();
        if (!Glory6Introduce3_ui::create(*page, ViewType::OwnTitle)) return nullptr;
        page->fill();
        return page;
    }

    // The ids of these four handlers must be among those of ARMY_NAME in Glory6Introduce4.cpp,
    // because an unknown id gets the frames and the text of the last kind there. They also have to
    // follow the order of the names and pictures in fill().
    void onArmyBtn1() { openOver(createArmyPage("107010")); }
    void onArmyBtn2() { openOver(createArmyPage("107110")); }
    void onArmyBtn3() { openOver(createArmyPage("107210")); }
    void onArmyBtn4() { openOver(createArmyPage("107310")); }

private:
    void fill() {
        constexpr float kScale = 0.8F;
        constexpr char kPlate[] = "glory6-kuang8.png";
        setTitle("149903");
        struct Kind {
            Label* name;
            const char* text;
            Sprite* sprite;
            const char* picture;
            Button* button;
        };
        // Loaded once for all four kinds. The names are set even without it, so the page stays
        // readable when the pictures are missing.
        const bool hasArt = CCLoadSprite::loadDynamicResourceByName("glory6");
        for (const Kind& kind :
             {Kind{ui->m_armyNameLabel1, "149917", ui->m_armySprite1, "ico107010_big.png", ui->m_armyBtn1},
              Kind{ui->m_armyNameLabel2, "149919", ui->m_armySprite2, "ico107110_big.png", ui->m_armyBtn2},
              Kind{ui->m_armyNameLabel3, "149921", ui->m_armySprite3, "ico107210_big.png", ui->m_armyBtn3},
              Kind{ui->m_armyNameLabel4, "149923", ui->m_armySprite4, "ico107310_big.png", ui->m_armyBtn4}}) {
            kind.name->setString(getLang(kind.text));
            // Each picture is looked up by itself: one that is missing leaves that sprite as the
            // layout made it and does not affect the others.
            if (hasArt && CCLoadSprite::getSF(kind.picture)) {
                kind.sprite->setFrame(kind.picture);
                kind.sprite->setScale(kScale);
            }
            if (hasArt && CCLoadSprite::getSF(kPlate)) CCCommonUtilsForLua::setButtonSprite(kind.button, kPlate);
        }
    }
};

/// The lode, or the kingdom.
class Glory6Introduce5 : public GuidePageOf<Glory6Introduce5_ui> {
public:
    static std::shared_ptr<Glory6Introduce5> create(IntroduceText area) {
        auto page = std::make_shared<Glory6Introduce5>();
        if (!Glory6Introduce5_ui::create(*page, ViewType::OwnTitle)) return nullptr;
        // Set before fill(), which picks the title and the picture by it; the two buttons later
        // open the texts of the same area.
        page->area_ = area;
        page->fill();
        return page;
    }

    void onIntroBtn1Click() { openOver(createTextPage(area_, intro_type_background)); }
    void onIntroBtn2Click() { openOver(createTextPage(area_, intro_type_howtoplay)); }

private:
    void fill() {
        constexpr float kScale = 1.1F;
        // Any area but the lode is shown as the kingdom, so a third area would need its own case
        // here.
        const bool isLode = area_ == page_type_lode;
        setTitle(isLode ? "149904" : "149905");
        ui->m_introLabel1->setString(getLang("149908"));
        ui->m_introLabel2->setString(getLang("149926"));
        const char* picture = isLode ? "glory6Lode.png" : "glory6Kingdom.png";
        // The order of the two checks matters: the picture is looked up only after its resource
        // was loaded. If either fails, the texts are already set and the layout's own background
        // stays.
        if (!CCLoadSprite::loadDynamicResourceByName("glory6") || !CCLoadSprite::getSF(picture)) return;
        ui->m_bgSprite->setFrame(picture);
        ui->m_bgSprite->setScale(kScale);
    }

    IntroduceText area_ = page_type_lode;
};

/// A long text.
class Glory6Introduce6 : public GuidePageOf<Glory6Introduce6_ui> {
public:
    static std::shared_ptr<Glory6Introduce6> create(int page, IntroType type) {
        auto view = std::make_shared<Glory6Introduce6>();
        if (!Glory6Introduce6_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        // Only the background type is told apart; any other type is shown as how to play.
        view->fill(page, type == intro_type_background);
        return view;
    }

private:
    void fill(int page, bool isBackground) {
        struct Text {
            const char *title, *background, *howToPlay;
        };
        // The rows follow IntroduceText, which starts at 1, so page 1 is row 0 and a new page
        // needs its row at the same place. The first five rows name the same text twice, so for
        // the army and its kinds both types of page read alike; only the lode and the kingdom have
        // separate instructions.
        constexpr Text kTexts[] = {{"149901", "149909", "149909"}, {"149917", "149918", "149918"},
                                   {"149919", "149920", "149920"}, {"149921", "149922", "149922"},
                                   {"149923", "149924", "149924"}, {"149925", "149927", "149928"},
                                   {"149905", "149929", "149930"}};
        // The lode is page 6 and takes row 5. The kingdom, page 7, lies outside the tested range
        // and gets row 6 by the fallback, as does any unknown number such as 0 or 9, so the index
        // never leaves the table.
        const Text& text =
            kTexts[page >= page_type_knight && page <= page_type_lode ? page - 1 : page_type_kingdom - 1];
        setTitle(text.title);
        ui->m_desLabel1->setString(getLang(isBackground ? "149908" : "149926"));
        ui->m_desLabel2->setString(getLang(isBackground ? text.background : text.howToPlay));
        makeScrollable(*ui->m_desLabel2, *ui->m_scrollNode);
    }
};

/// The topics.
class Glory6Introduce2 : public GuidePageOf<Glory6Introduce2_ui> {
public:
    static std::shared_ptr<Glory6Introduce2> create() {
        auto page = std::make_shared<Glory6Introduce2>();
        if (!Glory6Introduce2_ui::create(*page, ViewType::OwnTitle)) return nullptr;
        const auto& ui = *page->ui;
        // The names are the consecutive language keys 149901 to 149905, given out in the order of
        // the labels. The button handlers below follow the same order, so a topic put in between
        // would shift both.
        int id = 149901;
        for (Marquee* name : {ui.m_nameLabel1, ui.m_nameLabel2, ui.m_nameLabel3, ui.m_nameLabel4, ui.m_nameLabel5}) {
            name->setString(getLang(id++));
            // Called after the text is set, so that the style is fitted to the final name.
            fitMarqueeStyle(name);
        }
        return page;
    }

    void onNameButton1() { openOver(createTextPage(page_type_knight, intro_type_background)); }
    void onNameButton2() { openOver(createBuildingsPage()); }
    void onNameButton3() { openOver(Glory6Introduce3::create()); }
    void onNameButton4() { openOver(Glory6Introduce5::create(page_type_lode)); }
    void onNameButton5() { openOver(Glory6Introduce5::create(page_type_kingdom)); }
};

// Both factories pass on the null of a create() whose layout could not be built.
std::shared_ptr<GuidePage> createTopicMenu() { return Glory6Introduce2::create(); }
std::shared_ptr<GuidePage> createTextPage(int page, IntroType type) { return Glory6Introduce6::create(page, type); }
