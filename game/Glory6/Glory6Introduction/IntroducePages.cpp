#include "game/Glory6/Glory6Introduction/IntroducePages.h"

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "Glory6Introduce1_ui.h"
#include "Glory6Introduce2_ui.h"
#include "Glory6Introduce3_ui.h"
#include "Glory6Introduce5_ui.h"
#include "Glory6Introduce6_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

void IntroducePage::onReturnBtnClick() {
    const auto held = ref(this);
    if (callback_) callback_();
    removeFromParent();
}

void IntroducePage::openOver(const std::shared_ptr<IntroducePage>& page) {
    if (!page) return;
    content().setVisible(false);
    page->callback_ = [this] { content().setVisible(true); };
    addChild(page);
}

/// What the pages have in common: their layout, and the button that leads back.
template <class Ui>
class PageOf : public IntroducePage {
public:
    std::shared_ptr<Ui> ui;

protected:
    Node& content() override { return *ui->nodeccb; }
    void setTitle(const char* textId) {
        ui->m_titleLabel->setString(getLang(textId));
        CCCommonUtilsForLua::setButtonTitle(ui->m_returnBtn, getLang("149907"));
    }
};

/// The buildings.
class Glory6Introduce1 : public PageOf<Glory6Introduce1_ui> {
public:
    static std::shared_ptr<Glory6Introduce1> create() {
        auto page = std::make_shared<Glory6Introduce1>();
        if (!Glory6Introduce1_ui::create(*page, 1)) return nullptr;
        page->setTitle("149902");
        const auto& ui = *page->ui;
        Label* const texts[] = {ui.m_buildNameLabel1, ui.m_buildDesLabel1, ui.m_buildNameLabel2,
                                ui.m_buildDesLabel2,  ui.m_buildNameLabel3, ui.m_buildDesLabel3};
        int id = 149910;
        for (Label* text : texts) text->setString(getLang(id++));
        return page;
    }
};

/// The kinds of soldiers.
class Glory6Introduce3 : public PageOf<Glory6Introduce3_ui> {
public:
    static std::shared_ptr<Glory6Introduce3> create() {
        auto page = std::make_shared<Glory6Introduce3>();
        if (!Glory6Introduce3_ui::create(*page, 1)) return nullptr;
        page->fill();
        return page;
    }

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
        const bool hasArt = CCLoadSprite::loadDynamicResourceByName("glory6");
        for (const Kind& kind : {Kind{ui->m_armyNameLabel1, "149917", ui->m_armySprite1, "ico107010_big.png", ui->m_armyBtn1},
                                 Kind{ui->m_armyNameLabel2, "149919", ui->m_armySprite2, "ico107110_big.png", ui->m_armyBtn2},
                                 Kind{ui->m_armyNameLabel3, "149921", ui->m_armySprite3, "ico107210_big.png", ui->m_armyBtn3},
                                 Kind{ui->m_armyNameLabel4, "149923", ui->m_armySprite4, "ico107310_big.png", ui->m_armyBtn4}}) {
            kind.name->setString(getLang(kind.text));
            if (hasArt && CCLoadSprite::getSF(kind.picture)) {
                kind.sprite->setFrame(kind.picture);
                kind.sprite->setScale(kScale);
            }
            if (hasArt && CCLoadSprite::getSF(kPlate)) CCCommonUtilsForLua::setButtonSprite(kind.button, kPlate);
        }
    }
};

/// The lode, or the kingdom.
class Glory6Introduce5 : public PageOf<Glory6Introduce5_ui> {
public:
    static std::shared_ptr<Glory6Introduce5> create(IntroduceText area) {
        auto page = std::make_shared<Glory6Introduce5>();
        if (!Glory6Introduce5_ui::create(*page, 1)) return nullptr;
        page->area_ = area;
        page->fill();
        return page;
    }

    void onIntroBtn1Click() { openOver(createTextPage(area_, intro_type_background)); }
    void onIntroBtn2Click() { openOver(createTextPage(area_, intro_type_howtoplay)); }

private:
    void fill() {
        constexpr float kScale = 1.1F;
        const bool isLode = area_ == page_type_lode;
        setTitle(isLode ? "149904" : "149905");
        ui->m_introLabel1->setString(getLang("149908"));
        ui->m_introLabel2->setString(getLang("149926"));
        const char* picture = isLode ? "glory6Lode.png" : "glory6Kingdom.png";
        if (!CCLoadSprite::loadDynamicResourceByName("glory6") || !CCLoadSprite::getSF(picture)) return;
        ui->m_bgSprite->setFrame(picture);
        ui->m_bgSprite->setScale(kScale);
    }

    IntroduceText area_ = page_type_lode;
};

/// A long text.
class Glory6Introduce6 : public PageOf<Glory6Introduce6_ui> {
public:
    static std::shared_ptr<Glory6Introduce6> create(int page, IntroType type) {
        auto view = std::make_shared<Glory6Introduce6>();
        if (!Glory6Introduce6_ui::create(*view, 1)) return nullptr;
        view->fill(page, type == intro_type_background);
        return view;
    }

private:
    void fill(int page, bool isBackground) {
        struct Text {
            const char *title, *background, *howToPlay;
        };
        constexpr Text kTexts[] = {{"149901", "149909", "149909"}, {"149917", "149918", "149918"}, {"149919", "149920", "149920"},
                                   {"149921", "149922", "149922"}, {"149923", "149924", "149924"}, {"149925", "149927", "149928"},
                                   {"149905", "149929", "149930"}};
        const Text& text = kTexts[page >= page_type_knight && page <= page_type_lode ? page - 1 : page_type_kingdom - 1];
        setTitle(text.title);
        ui->m_desLabel1->setString(getLang(isBackground ? "149908" : "149926"));
        ui->m_desLabel2->setString(getLang(isBackground ? text.background : text.howToPlay));
        makeScrollable();
    }

    /// A text that is too long for the page scrolls; it can't be pulled below its first line.
    void makeScrollable() {
        constexpr float kRoom = 405;
        const Size size = ui->m_desLabel2->getContentSize();
        if (size.height <= kRoom) return;
        const auto list = ScrollView::create(ui->m_scrollNode->getContentSize());
        list->setDirection(Direction::Vertical);
        const NodePtr text = ui->m_desLabel2->getParent()->takeChild(ui->m_desLabel2);
        text->setAnchorPoint(0, 0);
        text->setPosition(0, 0);
        list->getContainer()->addChild(text);
        list->setScrollSize(size);
        const float top = list->getViewSize().height - size.height;
        list->setContentOffset({0, top});
        list->scrolled = [list = list.get(), top] {
            if (list->getContentOffset().y < top) list->setContentOffset({0, top});
        };
        ui->m_scrollNode->addChild(list);
    }
};

/// The topics.
class Glory6Introduce2 : public PageOf<Glory6Introduce2_ui> {
public:
    static std::shared_ptr<Glory6Introduce2> create() {
        auto page = std::make_shared<Glory6Introduce2>();
        if (!Glory6Introduce2_ui::create(*page, 1)) return nullptr;
        const auto& ui = *page->ui;
        int id = 149901;
        for (Marquee* name : {ui.m_nameLabel1, ui.m_nameLabel2, ui.m_nameLabel3, ui.m_nameLabel4, ui.m_nameLabel5}) {
            name->setString(getLang(id++));
            fitMarqueeStyle(name);
        }
        return page;
    }

    void onNameButton1() { openOver(createTextPage(page_type_knight, intro_type_background)); }
    void onNameButton2() { openOver(Glory6Introduce1::create()); }
    void onNameButton3() { openOver(Glory6Introduce3::create()); }
    void onNameButton4() { openOver(Glory6Introduce5::create(page_type_lode)); }
    void onNameButton5() { openOver(Glory6Introduce5::create(page_type_kingdom)); }
};

std::shared_ptr<IntroducePage> createTopicMenu() {
    return Glory6Introduce2::create();
}
std::shared_ptr<IntroducePage> createTextPage(int page, IntroType type) {
    return Glory6Introduce6::create(page, type);
}
