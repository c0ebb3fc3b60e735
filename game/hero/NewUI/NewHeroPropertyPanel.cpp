// What a hero's running buffs give, one line for each kind of bonus, over his picture.
#include <algorithm>
#include <cmath>
#include <memory>
#include <string>
#include <tuple>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "NewHeroPropertyPanel_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "host/GameClock.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

class NewHeroPropertyPanel : public PopupBaseView {
public:
    static std::shared_ptr<NewHeroPropertyPanel> create(const std::string& heroId);

    void onEnter() override;

    std::shared_ptr<NewHeroPropertyPanel_ui> ui;

private:
    void showPicture(const std::string& heroId);
    void showBonuses(const std::string& heroId);
};

namespace {

/// The sum of a row's effects; an effect that the row names twice counts twice.
double valueOf(const Dictionary& row, const NewHeroInfo& hero) {
    const double now = GlobalData::getTimeStamp();
    double sum = 0;
    for (const std::string& entry : splitString(row.text("effect"), "|")) {
        sum += hero.getBuffValue(Value(entry.substr(0, entry.find(';'))).integer(), now);
    }
    return sum;
}

std::string textOf(const Dictionary& row, double value) {
    const std::string sign = row.text("buff") == "1" ? "-" : row.text("buff") == "2" ? "+" : "";
    const bool isWhole = value == std::floor(value);
    return sign + (isWhole ? numberText(value) : CC_ITOA_1(value)) + (row.text("show") == "0" ? "%" : "");
}

NodePtr createLine(const std::string& title, const std::string& value, float height) {
    constexpr float kTitle = 100;
    constexpr float kValue = 480;
    auto line = Node::create();
    for (const auto& [name, text, x] : {std::tuple("m_title", title, kTitle), std::tuple("m_value", value, kValue)}) {
        auto label = Label::create(text, 18);
        label->setName(name);
        label->setAnchorPoint(0, 0.5f);
        label->setPosition(x, height / 2);
        line->addChild(label);
    }
    return line;
}

NodePtr createDivider(float y) {
    constexpr float kLeft = 80;
    auto divider = LayerColor::create({255, 255, 255, 51}, {480, 2});
    divider->setPosition(kLeft, y);
    return divider;
}

const ScreenRow screens[] = {
    {"NewHeroPropertyPanel",
     [](const Args& args) { return NewHeroPropertyPanel::create(args.dictionary(0).text("heroId")); },
     {Dictionary{{"heroId", "53501"}}},
     Shown::Full},
};
const ScreenRows rows(screens);

}  // namespace

std::shared_ptr<NewHeroPropertyPanel> NewHeroPropertyPanel::create(const std::string& heroId) {
    constexpr int kOverMainScreen = 1;
    auto view = std::make_shared<NewHeroPropertyPanel>();
    if (!NewHeroPropertyPanel_ui::create(*view, kOverMainScreen)) return nullptr;
    view->setTitleName(getLang("102136"));
    view->ui->m_headLabel->setString(getLang("169755"));
    view->showPicture(heroId);
    view->showBonuses(heroId);
    return view;
}

void NewHeroPropertyPanel::onEnter() {
    constexpr int kBesidePanel = 9;
    UIComponent::showPopupView(kBesidePanel);
}

void NewHeroPropertyPanel::showPicture(const std::string& heroId) {
    constexpr float kAboveHero = 226;
    const float height = ui->nodeccb->getContentSize().height - kAboveHero;
    if (const auto background = HeroManager::createHeroBackground(heroId)) ui->m_bgNode->addChild(background);
    if (const auto body = HeroManager::createHeroBody(heroId, height)) ui->m_bodyNode->addChild(body);
}

void NewHeroPropertyPanel::showBonuses(const std::string& heroId) {
    constexpr float kLineHeight = 35;
    const HeroPtr hero = HeroManager::getInstance().getHeroInfoById(heroId);
    std::vector<Dictionary> kinds;
    for (const auto& [id, row] : getGroupByKey("general_detail")) kinds.push_back(row.dictionary());
    std::stable_sort(kinds.begin(), kinds.end(), [](const Dictionary& one, const Dictionary& other) {
        return one.number("order") < other.number("order");
    });

    std::vector<NodePtr> lines;
    for (std::size_t i = 0; hero && i < kinds.size(); ++i) {
        const double value = valueOf(kinds[i], *hero);
        if (value == 0) continue;
        lines.push_back(createLine(getLang(kinds[i].text("name")), textOf(kinds[i], value), kLineHeight));
        lines.back()->addChild(createDivider(0));
        if (i == 0) lines.back()->addChild(createDivider(kLineHeight - 2));
    }
    ScrollView& list = *ui->m_infoList;
    const Size view = list.getViewSize();
    const float height = std::max(view.height, kLineHeight * static_cast<float>(lines.size()));
    list.setScrollSize({view.width, height});
    for (std::size_t i = 0; i < lines.size(); ++i) {
        lines[i]->setPosition(0, height - kLineHeight * static_cast<float>(i + 1));
        list.getContainer()->addChild(lines[i]);
    }
    list.setContentOffset({0, view.height - height});
}
