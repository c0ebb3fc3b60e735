// A guardian on the map: whose it is, what it does, and the troops that stand by it.
#include <algorithm>
#include <array>
#include <cmath>

#include "ActivityProtectorInfoView_ui.h"
#include "ActivityProtectorSoldierCell_ui.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/command/WorldRequests.h"
#include "game/protector/ProtectorController.h"
#include "game/utility/RewardPicture.h"
#include "host/ArmyController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"
#include "host/HFHeadImgNode.h"
#include "host/MarchInfo.h"
#include "host/PopupBaseView.h"
#include "host/RomanSprite.h"
#include "host/SoldierIconCell.h"

namespace {

// The one size for hero, dragon and soldier pictures; a soldier's icon is also centred by half of
// it.
constexpr float kIcon = 88;

/// A hero, a dragon or a kind of soldier.
struct Garrison {
    enum class Kind : std::uint8_t { Hero, Dragon, Soldier };
    // Decides how number is read and which show method draws the entry.
    Kind kind;
    // The key under which the name, the picture and the other fixed fields are looked up.
    std::string id;
    /// A hero's level, a dragon's friendship, or how many soldiers.
    std::int64_t number = 0;

    // A hero or a dragon counts as one, whatever its number says. A hero of level 30, a dragon and
    // 500 soldiers make 502.
    std::int64_t soldiers() const { return kind == Kind::Soldier ? number : 1; }
};

// Turns the march's detail into entries in the order in which they are listed: hero, dragon, then
// the soldiers as they came. A hero or dragon with an empty id isn't there and gets no entry.
std::vector<Garrison> garrisonOf(const Dictionary& march) {
    std::vector<Garrison> entries;
    const Dictionary hero = march.dictionary("newGeneral"), dragon = march.dictionary("petDragon");
    if (!hero.text("generalId").empty())
        entries.push_back({Garrison::Kind::Hero, hero.text("generalId"), hero.integer("level")});
    if (!dragon.text("itemId").empty())
        entries.push_back({Garrison::Kind::Dragon, dragon.text("itemId"), dragon.integer("friendShip")});
    // Nothing is filtered here: a record with a count of 0 still becomes an entry and takes a
    // place in the list.
    for (const Dictionary& soldiers : march.array("soldiers").records()) {
        entries.push_back({Garrison::Kind::Soldier, soldiers.text("armyId"), soldiers.integer("count")});
    }
    return entries;
}

class ProtectorDetailSoldierCell : public Layer {
public:
    // The layout has to be made before a show method runs, as those write straight into its
    // labels. Gives null when the layout fails, and showGarrison then leaves the place empty.
    static std::shared_ptr<ProtectorDetailSoldierCell> create(const Garrison& entry) {
        auto cell = std::make_shared<ProtectorDetailSoldierCell>();
        if (!ActivityProtectorSoldierCell_ui::create(*cell)) return nullptr;
        switch (entry.kind) {
            case Garrison::Kind::Hero: cell->showHero(entry); break;
            case Garrison::Kind::Dragon: cell->showDragon(entry); break;
            case Garrison::Kind::Soldier: cell->showSoldier(entry); break;
        }
        return cell;
    }
    std::shared_ptr<ActivityProtectorSoldierCell_ui> ui;

private:
    // The part common to all kinds. An empty level or picture adds nothing to its node, which is
    // how showSoldier keeps both free for nodes of its own.
    void show(const std::string& name, const std::string& number, const std::string& level,
              const std::string& picture) const {
        ui->m_nameLabel->setString(name);
        ui->m_numLabel->setString(number);
        constexpr float kFont = 18;
        if (!level.empty()) ui->m_levelNode->addChild(Label::create("Lv." + level, kFont));
        if (!picture.empty()) addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(picture + ".png"), kIcon);
    }

    // The level comes from the march, the name and picture from the hero's fixed record. The
    // amount is "1", since number holds the level here.
    void showHero(const Garrison& hero) const {
        show(getLang(fieldOf(hero.id, "name")), "1", std::to_string(hero.number), fieldOf(hero.id, "pic"));
    }

    // Two records are read: the dragon's own id gives its level and full friendship, while the
    // name and the head icon belong to the record that base_id points to.
    void showDragon(const Garrison& dragon) const {
        const std::string base = fieldOf(dragon.id, "base_id");
        const double whole = tonumber(fieldOf(dragon.id, "friendship"));
        const double percent = portion(100, static_cast<double>(dragon.number), whole);
        // Rounded down, so that 99.9 reads "99%" and the full hundred shows only when it is
        // reached.
        const std::string share = decimals(std::floor(percent), 0) + "%";
        show(getLang(fieldOf(base, "name")), getLang("164330", share), fieldOf(dragon.id, "level"),
             fieldOf(base, "head_icon"));
    }

    // For an unknown army the method stops before it writes anything, so the cell stays as the
    // layout made it. Its soldiers are still in the total, which showGarrison adds up by itself.
    void showSoldier(const Garrison& soldiers) const {
        const ArmyInfo army = ArmyInfo::byId(soldiers.id);
        if (!army) return;
        show(getLang(fieldOf(soldiers.id, "name")), CC_CMDITOA(soldiers.number), "", "");
        if (const NodePtr icon = SoldierIconCell::create(army.getHeadIcon(), kIcon, soldiers.id,
                                                         ArmyController::getStarlvById(soldiers.id))) {
            ui->m_iconNode->addChild(icon);
            icon->setPosition(kIcon / 2, kIcon / 2);
        }
        constexpr int kLevels = 100;
        // The level is taken from the last two digits of the id, which count from 0: an id ending
        // in 04 gives 4 + 1 = 5.
        const int level = Value(soldiers.id).integer() % kLevels + 1;
        if (const NodePtr numeral = CCCommonUtilsForLua::getRomanSprite(level)) ui->m_levelNode->addChild(numeral);
    }
};

class ProtectorDetailView : public PopupBaseView {
public:
    static std::shared_ptr<ProtectorDetailView> create(int index);
    void onEnter() override;
    std::shared_ptr<ActivityProtectorInfoView_ui> ui;

private:
    void showGuardian(const ProtectorInfo& info, const PlacedProtector& placed);
    void askForGarrison(const PlacedProtector& placed);
    void showGarrison(const std::vector<Garrison>& entries);
    void showTime();

    // The tile is kept, not the guardian's record, so that showTime can look the record up afresh
    // each second.
    int m_index = 0;
    /// Of the owner or his ally, who may know what stands there.
    bool bFriend = false;
    // Doesn't own the list: m_listNode holds it as a child, and the pointer is good as long as
    // that child stays.
    ScrollView* list_ = nullptr;
};

// ProtectorTile opens the view by this name, with the tile's index as the only argument.
const ScreenRows screens{{"ProtectorDetailView", creates<&ProtectorDetailView::create>, {724805}, Shown::Full}};

// Gives null when nothing is placed on the tile, when the guardian's id or its monster is unknown,
// or when the layout fails. The checks run from left to right, so info is tested before it is
// used.
std::shared_ptr<ProtectorDetailView> ProtectorDetailView::create(int index) {
    const auto placed = PlacedProtector::at(index);
    const auto info = placed ? ProtectorController::getProtectorInfoById(placed->defensorId) : std::nullopt;
    auto view = std::make_shared<ProtectorDetailView>();
    if (!info || !info->getMonsterInfo() || !ActivityProtectorInfoView_ui::create(*view)) return nullptr;
    // Must be set before askForGarrison, which compares the marches' end points with it.
    view->m_index = index;
    // Settled once at opening; a relation that changes while the popup is open doesn't alter what
    // it shows.
    view->bFriend = placed->isFriend();
    addWrapSprite(view->ui->m_bgNode, "technology_09.png", view->ui->m_bgNode->getPositionY());
    view->showGuardian(*info, *placed);

    const auto list = ScrollView::create(view->ui->m_listNode->getContentSize());
    list->setDirection(Direction::Vertical);
    view->ui->m_listNode->addChild(list);
    view->list_ = list.get();
    // Only sends the question. The answer arrives as a notification that onEnter listens for, and
    // showGarrison then fills list_, which is why the list is made first.
    view->askForGarrison(*placed);
    view->setTitleName(getLang("152241", placed->name, info->getName()));
    return view;
}

// Fills in what is known without the march: the guardian's picture and effects, the owner's name
// and head, and a first count of the troops.
void ProtectorDetailView::showGuardian(const ProtectorInfo& info, const PlacedProtector& placed) {
    constexpr float kBust = 150, kHead = 136;
    if (const std::string bust = info.getMonsterInfo().getBustFrame(); !bust.empty())
        addPicture(*ui->m_picNode, CCLoadSprite::createSprite(bust), kBust);
    const std::array lines{ui->m_buffLabel1, ui->m_buffLabel2, ui->m_buffLabel3, ui->m_buffLabel4};
    int idx = 0;
    for (Label* line : lines) {
        // Effects are numbered from 1, hence the step before the call. A missing one is passed
        // over and its label keeps the layout's text.
        if (const auto buff = info.getBuffInfoByIdx(++idx))
            line->setString(buff->getShowDialog() + "  " + buff->getEffValueStr());
    }
    ui->m_label1->setString(getLang("152236"));
    ui->m_nameTxt->setString(placed.name);
    ui->m_statusTxt->setString(getLang("115346"));
    // The place for the time is filled with nothing, because m_timeLabel shows the time apart and
    // changes every second.
    ui->m_timeDesLabel->setString(getLang("152238", ""));
    ui->m_tipsLabel->setString(getLang("152239"));
    addPicture(
        *ui->m_icon,
        CCLoadSprite::createSprite(placed.pic.empty() ? "g044.png" : placed.pic + ".png", CCLoadSpriteType_HEAD_ICON),
        kHead);
    // The stock head drawn above is there from the start; a picture that the owner uploaded is
    // loaded in addition. The local handle ends with this block, so keep holds on to the loader's
    // object for the view.
    if (HFHeadImgNode::isUploaded(placed.picVer)) {
        const HFHeadImgNode loader = HFHeadImgNode::create();
        loader.load(ui->m_icon, placed.uid, placed.picVer, kHead);
        keep(loader.object());
    }
    // Stands until showGarrison puts the sum of the entries here. For a viewer who is no friend it
    // is the final figure.
    ui->m_armyNum->setString(CC_CMDITOA(placed.soldiers));
}

// Looks among the known marches for one that occupies this tile. Without one the user's part is
// hidden, no request goes out and the list stays empty.
void ProtectorDetailView::askForGarrison(const PlacedProtector& placed) {
    const auto marches = MarchInfo::all();
    const auto found = std::find_if(marches.begin(), marches.end(), [&](const MarchInfo& march) {
        return march.stateType() == StateOccupy && march.endPointIndex() == m_index;
    });
    const bool isThere = found != marches.end();
    ui->m_staetLabel->setString(getLang(isThere ? "115346" : "115308"));
    ui->m_userNode->setVisible(isThere);
    if (!isThere) return;
    // The request names both the march found and the owner of the guardian, not the viewer.
    const auto command = std::make_shared<WorldMarchDetailUpdateCommand>(found->uuid());
    command->putParam("uid", placed.uid);
    command->send();
}

// The time is shown once by hand because the timer first fires after a second. Until then the
// label would hold the layout's text.
void ProtectorDetailView::onEnter() {
    showTime();
    scheduleInScene([this](float) { showTime(); }, 1);
    CCSafeNotificationCenter::observe(this, GET_MARCH_DETAIL_UPDATE_COMMAND, [this](const Value& detail) {
        // For anyone but a friend the answer is dropped, so the list stays empty.
        if (bFriend) showGarrison(garrisonOf(detail.dictionary()));
    });
}

// When the guardian has gone from the tile, the label keeps the last time it showed.
void ProtectorDetailView::showTime() {
    const auto placed = PlacedProtector::at(m_index);
    if (placed) ui->m_timeLabel->setString(format_time(placed->endTime - getTimeStamp()));
}

// Lays the entries out in two columns, from the top down, and replaces the count of troops by
// their sum.
void ProtectorDetailView::showGarrison(const std::vector<Garrison>& entries) {
    constexpr float kRow = 97, kMargin = 30;
    const Size area = list_->getViewSize();
    // Half the entries, rounded up: 5 entries give (5 + 1) / 2 = 3 rows, 291 high.
    const auto rows = static_cast<float>((entries.size() + 1) / 2);
    // Never lower than the visible area, so that a few rows stand at its top and not at its
    // bottom.
    const float height = std::max(area.height, rows * kRow);
    // Each answer builds the list anew; without this the cells of the last one would lie beneath.
    list_->getContainer()->removeAllChildren();
    list_->setScrollSize({area.width, height});
    std::int64_t total = 0;
    for (std::size_t i = 0; i < entries.size(); ++i) {
        // Added before the cell is made, so an entry whose cell fails is still counted.
        total += entries[i].soldiers();
        const auto cell = ProtectorDetailSoldierCell::create(entries[i]);
        if (!cell) continue;
        // Heights count from the bottom. Entries 0 and 1 stand at height - 97, entries 2 and 3 at
        // height - 194; the even ones go left, the odd ones half the width further right.
        cell->setPosition(kMargin + (i % 2 == 0 ? 0 : area.width / 2), height - static_cast<float>(i / 2 + 1) * kRow);
        list_->getContainer()->addChild(cell);
    }
    // Scrolls to the first row: with an area of 200 and a height of 291 the offset is -91. When
    // all fits it is 0.
    list_->setContentOffset({0, area.height - height});
    ui->m_armyNum->setString(CC_CMDITOA(total));
}

}  // namespace
