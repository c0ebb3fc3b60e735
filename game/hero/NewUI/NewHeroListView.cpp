// The player's heroes and those who can be won, his prisoners, or his dead, three a row.
#include <algorithm>
#include <cmath>
#include <memory>
#include <tuple>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Screens.h"
#include "HeroListCell_ui.h"
#include "HeroListView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/UnderFinger.h"
#include "game/civilization/CivilizationController.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/HeroRecruiting.h"
#include "game/hero/NewUI/HeroParts.h"
#include "game/hero/NewUI/NewHeroHeadCell.h"
#include "game/utility/StackedRows.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"

/// Has the server bring the experience of the heroes in office up to date.
class HeroInfoRefreshCmd : public LuaCommandBase {
public:
    HeroInfoRefreshCmd() : LuaCommandBase("heroOffice.refreshExp") {}

private:
    void onReply(const Dictionary& params) override;
};

class NewHeroListView : public PopupBaseView {
public:
    /// Nothing, and a word why, when the prison or the graveyard is empty.
    static std::shared_ptr<NewHeroListView> create(NewHeroListEntrance entrance);

    void onEnter() override;

    std::shared_ptr<HeroListView_ui> ui;

private:
    void addBackground() const;
    HeroSlots hallSlots() const;
    HeroSlots prisonSlots() const;
    HeroSlots graveyardSlots() const;
    /// Adds closed or free places until the rows and the window are full.
    void fillUp(HeroSlots& slots, const char* with) const;
    void build();

    NewHeroListEntrance entrance_{};
    HeroSlots shown_;
    bool wasEntered_ = false;
};

namespace {

constexpr std::size_t kHeadsInRow = 3;
constexpr float kRowHeight = 320;
constexpr float kHeadWidth = 200;

struct Texts {
    const char* title;
    const char* description;
};
Texts textsOf(NewHeroListEntrance entrance) {
    switch (entrance) {
        case NewHeroListEntrance::HallOfHero: return {"169601", "169737"};
        case NewHeroListEntrance::Prison: return {"102006", "169740"};
        case NewHeroListEntrance::Graveyard: return {"164865", "169741"};
    }
    return {};
}

const ScreenRows screens{
    {"NewHeroListView", creates<&NewHeroListView::create>, {1}, Shown::Full},
    {"NewHeroListView.prison", creates<&NewHeroListView::create>, {2}, Shown::Full},
    {"NewHeroListView.graveyard", creates<&NewHeroListView::create>, {3}, Shown::Full},
};

/// Says why there is nothing to see; an empty id when there is something.
std::string_view whyEmpty(NewHeroListEntrance entrance) {
    if (entrance == NewHeroListEntrance::Prison && heroes().getPrisonerInfo().empty()) return "164933";
    if (entrance == NewHeroListEntrance::Graveyard && fallenHeroes().empty()) return "164934";
    return {};
}

/// Where a hero stands in the hall: his part of it, then what counts there, from the weightiest to the least.
using Rank = std::tuple<int, int, int, int, double>;

Rank rankOf(const NewHeroInfo& hero, int civilization, int prestige) {
    enum Part { Owned, Ready, Missing };
    const int faction = hero.fieldNumber("faction");
    const int needed = hero.fieldNumber("reputation_level");
    const int type = -hero.fieldNumber("type");
    const double id = Value(hero.id()).number();
    if (hero.isObtain()) return {Owned, 0, 0, type, id};
    const bool ready = faction == 0 ? fragmentsOf(hero).enough() : faction == civilization && prestige >= needed;
    if (ready) return {Ready, 0, 0, type, id};
    // Heroes of no civilization first, then those of the player's own.
    return {Missing, faction == 0 ? -2 : faction == civilization ? -1 : faction, needed, type, id};
}

}  // namespace

void HeroInfoRefreshCmd::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(kHeroListChanged, params);
}

std::shared_ptr<NewHeroListView> NewHeroListView::create(NewHeroListEntrance entrance) {
    for (const int sheets : {305, 7, 8, 310}) LuaController::doResourceByCommonIndex(sheets, true);
    HeroManager::loadDynamicHeroResource();
    CCLoadSprite::loadDynamicResourceByName("goods");
    if (const std::string_view reason = whyEmpty(entrance); !reason.empty()) {
        CCCommonUtilsForLua::flyHint(getLang(reason));
        return nullptr;
    }
    auto view = std::make_shared<NewHeroListView>();
    if (!HeroListView_ui::create(*view)) return nullptr;
    view->entrance_ = entrance;
    view->addBackground();
    if (const char* description = textsOf(entrance).description) view->ui->m_descLabel->setString(getLang(description));
    // The heroes in office may have learned: the list comes with the answer.
    if (CCCommonUtilsForLua::isFunOpenByKey("general_official")) std::make_shared<HeroInfoRefreshCmd>()->send();
    else view->build();
    return view;
}

void NewHeroListView::addBackground() const {
    constexpr char kBackground[] = "hero_bg_1.png";
    constexpr float kScale = 2;
    constexpr std::uint8_t kShade = 127;
    if (CCLoadSprite::getSF(kBackground)) {
        const auto picture = CCLoadSprite::createSprite(kBackground);
        picture->setAnchorPoint(0.5f, 1);
        picture->setScale(kScale);
        ui->m_bgNode->addChild(picture);
    }
    const Size size = ui->m_bg->getContentSize();
    const auto shade = LayerColor::create({0, 0, 0, kShade}, size);
    shade->setPosition(-size.width / 2, -size.height);
    ui->m_bgNode->addChild(shade);
}

void NewHeroListView::onEnter() {
    if (const char* title = textsOf(entrance_).title) setTitleName(getLang(title));
    // Heroes may have changed on the screens that were opened from the list.
    if (std::exchange(wasEntered_, true)) build();
    CCSafeNotificationCenter::observe(this, {kHeroesChanged, kPrisonersChanged, kHeroListChanged}, [this] { build(); });
}

HeroSlots NewHeroListView::hallSlots() const {
    if (heroes().getHeroInfo().empty()) return {};
    const bool hasCivilizations = CivilizationController::getFunOpen();
    const int civilization = CivilizationController::getCivilizationType();
    const int prestige = civilizations().getCurCivilizationPrestigeLevel();
    std::vector<std::pair<Rank, std::string>> ranked;
    for (const auto& [id, hero] : heroes().getHeroInfo()) {
        if (hasCivilizations) ranked.emplace_back(rankOf(*hero, civilization, prestige), id);
        else if (hero->fieldNumber("faction") == 0)
            ranked.emplace_back(Rank{!hero->isObtain(), 0, 0, 0, Value(id).number()}, id);
    }
    std::sort(ranked.begin(), ranked.end());
    HeroSlots slots;
    for (const auto& [rank, id] : ranked) slots.push_back(id);
    fillUp(slots, "lock");
    return slots;
}

HeroSlots NewHeroListView::prisonSlots() const {
    HeroSlots slots;
    for (const auto& [key, prisoner] : heroes().getPrisonerInfo()) slots.push_back(key);
    slots.resize(std::max(slots.size(), prisonPlaces()), "empty");
    fillUp(slots, "lock");
    return slots;
}

HeroSlots NewHeroListView::graveyardSlots() const {
    HeroSlots slots = fallenHeroes();
    fillUp(slots, "empty");
    return slots;
}

void NewHeroListView::fillUp(HeroSlots& slots, const char* with) const {
    // Counted in points of the window, so a tablet has more places than it shows at once.
    const float height = ui->m_infoList->getViewSize().height * getScale();
    const std::size_t rows = std::max((slots.size() + kHeadsInRow - 1) / kHeadsInRow,
                                      static_cast<std::size_t>(std::ceil(height / kRowHeight)));
    slots.resize(rows * kHeadsInRow, with);
}

void NewHeroListView::build() {
    HeroSlots found;
    switch (entrance_) {
        case NewHeroListEntrance::HallOfHero: found = hallSlots(); break;
        case NewHeroListEntrance::Prison: found = prisonSlots(); break;
        case NewHeroListEntrance::Graveyard: found = graveyardSlots(); break;
    }
    const bool isOther = !shown_.empty() && shown_ != found;
    // What changes under another screen is new to the player when he returns.
    if (isRunning() || shown_.empty()) shown_ = found;
    const auto slots = std::make_shared<const HeroSlots>(std::move(found));
    std::vector<NodePtr> rows;
    for (std::size_t first = 0; first < slots->size(); first += kHeadsInRow) {
        const auto row = Node::create();
        const auto rowUi = HeroListCell_ui::create(*row);
        if (!rowUi) continue;
        for (std::size_t i = 0; i < kHeadsInRow; ++i) {
            const auto head = NewHeroHeadCell::create(entrance_, slots, first + i);
            if (!head) continue;
            head->setPosition(kHeadWidth * static_cast<float>(i), 0);
            rowUi->m_baseNode->addChild(head);
            // It would win another hero than the finger meant.
            if (isOther) underFinger::changedByItself(*head->ui->m_getBtn);
        }
        rows.push_back(row);
    }
    stackRows(*ui->m_infoList, rows);
}
