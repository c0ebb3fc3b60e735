/*
 * Decides whether an office or a seat is open to the player, and draws the pieces that the pages
 * about offices share: the row of seats and the lines of bonuses. Conditions are read from the
 * text fields of the office's table row, checked one after another, and turned into the reason for
 * the first one that isn't met. A seat head takes its holder and its lock when it is created and
 * answers taps from these, so a change of holder needs a new call of showSeats(). Whether a tap
 * selects a seat or opens a page depends on the chosen seat passed there, where 0 means that
 * nothing is being chosen.
 */
#include "game/hero/NewHeroGarrison/OfficeParts.h"

#include <algorithm>
#include <array>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/civilization/CivilizationController.h"
#include "game/hero/HeroManager.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/PlayerInfo.h"

namespace {

/// What opens offices and seats.
enum class Need { None = 0, Castle = 1, Prestige = 2, Lord = 3 };

// Ordered by seat number, so seat 1 is the first entry. The first text is the language key of the
// name, the second is the position that the appointment command sends. seatAt() clamps to
// HeroOffice::kMostSeats, so there must be an entry for each number up to it.
constexpr OfficeSeat kSeats[] = {{"169907", "master"}, {"169908", "adjutant"}, {"169909", "executive"}};
constexpr Color3 kGold{238, 182, 13}, kGrey{126, 126, 126};

// Gives the reason to show, or nothing when the condition is met. A number from the table that
// matches no Need also gives nothing and so doesn't lock. isSeat just changes the wording for
// prestige: seats name the level, offices show its number.
std::optional<std::string> unmet(Need need, int value, bool isSeat) {
    switch (need) {
        case Need::Castle:
            // Both levels count together: a castle of 30 with an honor level of 5 meets a demand
            // of 35.
            if (FunBuildController::getMainCityLv() + FunBuildController::getMainCityHonorLv() < value)
                return getLang("169900", value);
            break;
        case Need::Prestige: {
            // A player without a civilization can't win prestige, and needs none.
            if (CivilizationController::getCivilizationType() <= 0 ||
                civilizations().getReputaTionLevelByPoint(civilizations().getCivilizationPrestige()) >= value)
                break;
            return isSeat ? getLang("169901", civilizations().getCivPrestigeNameByLevel(value))
                          : getLang("169901", value);
        }
        case Need::Lord:
            if (GlobalData::playerInfo().level() < value) return getLang("169902", value);
            break;
        case Need::None: break;
    }
    return {};
}

// Splits a field into entries at "|" and each entry into its parts at ";": "1;10|2;3" becomes
// {"1", "10"} and {"2", "3"}. The callers check the number of parts before they index them.
std::vector<std::vector<std::string>> entriesOf(const HeroOffice& office, const char* field) {
    return splitRows(office.row.text(field), "|", ";");
}

// The first entry for the seat counts; without one the experience is 0.
int experienceOf(const HeroOffice& office, int seat) {
    for (const auto& entry : entriesOf(office, "pos_exp")) {
        if (entry.size() == 2 && Value(entry[0]).integer() == seat) return Value(entry[1]).integer();
    }
    return 0;
}

}  // namespace

// An entry holds a need and its value. All needs have to be met, and the first unmet one gives the
// text. Entries with fewer than two parts are skipped.
std::optional<std::string> lockOf(const HeroOffice& office) {
    for (const auto& entry : entriesOf(office, "unlock")) {
        if (entry.size() < 2) continue;
        const auto need = static_cast<Need>(Value(entry[0]).integer());
        // This ends the search, so entries after a need of 0 aren't looked at.
        if (need == Need::None) return {};
        if (auto why = unmet(need, Value(entry[1]).integer(), false)) return why;
    }
    return {};
}

// Here an entry starts with the seat: {"2", "1", "10"} asks a castle level of 10 for seat 2.
// Entries for other seats are skipped, and a need of 0 doesn't end the search as it does for a
// whole office.
std::optional<std::string> lockOf(const HeroOffice& office, int seat) {
    for (const auto& entry : entriesOf(office, "pos_unlock")) {
        if (entry.size() != 3 || Value(entry[0]).integer() != seat) continue;
        if (auto why = unmet(static_cast<Need>(Value(entry[1]).integer()), Value(entry[2]).integer(), true)) return why;
    }
    return {};
}

const OfficeSeat& seatAt(int seat) { return kSeats[std::clamp(seat, 1, HeroOffice::kMostSeats) - 1]; }

void showSeats(Node& row, const HeroOffice& office, int chosen) {
    constexpr float kApart = 190;
    row.removeAllChildren();
    const int seats = office.seats();
    for (int seat = 1; seat <= seats; ++seat) {
        const auto head = HeroGarrisonHeadCell::create(office, seat, chosen);
        if (!head) continue;
        head->setAnchorPoint(0.5f, 0.5f);
        // Centres the row on its node: three seats stand at -190, 0 and 190, two at -95 and 95. A
        // head that couldn't be created leaves its place empty.
        head->setPosition(kApart * (static_cast<float>(seat) - static_cast<float>(seats + 1) / 2), 0);
        row.addChild(head);
    }
}

std::shared_ptr<HeroGarrisonHeadCell> HeroGarrisonHeadCell::create(const HeroOffice& office, int officeLevel,
                                                                   int chosen) {
    if (office.id().empty()) return nullptr;
    auto cell = std::make_shared<HeroGarrisonHeadCell>();
    if (!HeroGarrisonHeadCell_ui::create(*cell)) return nullptr;
    static constexpr std::array<std::string_view, HeroOffice::kMostSeats> kNames{"m_master", "m_adjutant",
                                                                                 "m_executive"};
    cell->setName(kNames[std::clamp(officeLevel, 1, HeroOffice::kMostSeats) - 1]);
    // The office, the seat number and the mode are stored before showHolder() runs, because it
    // looks up the holder and the lock by officeLevel_.
    cell->officeId_ = office.id();
    cell->officeLevel_ = officeLevel;
    cell->isChoosing_ = chosen > 0;
    cell->setTouchEnabled(true);
    addParticles(*cell->ui->node_particle, "NDayPackage_", 3);
    // Seats count from 1, so a chosen seat of 0 highlights none.
    cell->ui->node_particle->setVisible(chosen == officeLevel);
    cell->showHolder(office, cell->isChoosing_);
    return cell;
}

// Meant for a new cell: the head is added without removing an earlier one. Level and experience
// appear just in choosing mode and for a hero who is known.
void HeroGarrisonHeadCell::showHolder(const HeroOffice& office, bool isChoosing) {
    constexpr float kHead = 120;
    heroId_ = office.holder(officeLevel_);
    const HeroPtr hero = heroes().getHeroInfoById(heroId_);
    ui->m_nameLabel->setString(getLang(seatAt(officeLevel_).name));
    const bool showsLevel = isChoosing && hero && hero->level > 0;
    ui->m_lvNode->setVisible(showsLevel);
    ui->m_expLabel->setVisible(showsLevel);
    if (showsLevel) {
        ui->m_lvLabel->setString("Lv." + std::to_string(hero->level));
        ui->m_expLabel->setString(getLang("169913", experienceOf(office, officeLevel_)));
    }
    const auto lock = lockOf(office, officeLevel_);
    isLocked_ = lock.has_value();
    ui->m_lockLabel->setVisible(isLocked_);
    ui->m_lockLabel->setString(lock.value_or(""));
    CCCommonUtilsForLua::setSpriteGray(ui->m_heroHeadBg, isLocked_);
    // The plus invites to an appointment, so it needs a seat that is both open and vacant.
    ui->m_addSprite->setVisible(!isLocked_ && heroId_.empty());
    ui->m_nameLabel->setColor(isLocked_ ? kGrey : heroId_.empty() ? colors::kText : kGold);
    // A locked seat shows no head, even when the office names a holder for it.
    if (isLocked_ || heroId_.empty()) return;
    const std::string picture = fieldOf(heroId_, "pic") + ".png";
    if (!CCLoadSprite::getSF(picture)) return;
    const auto head = CCLoadSprite::createSprite(picture);
    head->setAnchorPoint(0.5f, 0);
    CCCommonUtilsForLua::setSpriteMaxSize(head.get(), kHead, true);
    ui->m_headNode->addChild(head);
}

void HeroGarrisonHeadCell::onEnter() {
    CCSafeNotificationCenter::observe(this, kSeatChosen, [this](const Value& touched) {
        const Dictionary seat = touched.dictionary();
        // The heads of a page that just lists offices stay dark, even if they hear the
        // notification.
        if (seat.has("officeLevel"))
            ui->node_particle->setVisible(isChoosing_ && seat.integer("officeLevel") == officeLevel_);
    });
}

bool HeroGarrisonHeadCell::onTouchBegan(float x, float y) { return ui->m_heroHeadBg->isPointInside({x, y}); }

bool HeroGarrisonHeadCell::isTap(const Touch& touch) const {
    return touch.isWithin(CCCommonUtilsForLua::isIosAndroidPad() ? 24 : 10);
}

void HeroGarrisonHeadCell::onTap(float, float) {
    if (isLocked_) return;
    // One tap has two meanings: on the page of an office it selects the seat, in the list of
    // offices it opens that page.
    CCSafeNotificationCenter::postNotification(
        isChoosing_ ? kSeatChosen : kSeatOpened,
        Dictionary{{"id", Value(officeId_).integer()}, {"officeLevel", officeLevel_}, {"heroId", heroId_}});
}

void HeroGarrisonEnterLabelCell::refreshCell(const HeroOfficeLine& line) {
    constexpr Color3 kLocked{125, 125, 125}, kText{158, 130, 100}, kGain{86, 166, 40}, kLoss = colors::kRed;
    // Cleared before the early return, so a reused cell without an office or an effect is blank
    // instead of showing its former line.
    for (Label* label : {ui->m_Label1, ui->m_Label2, ui->m_Label3}) label->setString("");
    const HeroOffice* office = heroes().getOfficeById(line.officeId);
    if (!office || line.m_effectShow.empty()) return;
    // The bonus starts when enough seats are filled for unlockPersonNum. Until then the line is
    // grey and names that number.
    const bool isLocked = !office->gives(line.unlockPersonNum);
    const std::string percent = line.effectPercent == "1" ? "%" : "";
    const auto text = [&](double value) {
        return (line.effectSign == "1" ? "+" : line.effectSign == "2" ? "-" : "") + CC_ITOA_1(value) + percent;
    };
    std::string name = line.effectDesc.empty() ? "" : getLang(line.effectDesc);
    if (isLocked) name += "(" + getLang("169930", line.unlockPersonNum) + ")";
    ui->m_Label1->setString(name);
    ui->m_Label1->setColor(isLocked ? kLocked : kText);
    ui->m_Label2->setColor(isLocked ? kLocked : kText);
    ui->m_Label3->setColor(isLocked ? kLocked : kGain);
    const double given = heroes().getOfficeValue(*office, line.m_effectShow);
    if (line.isShowOrigin) {
        // Splits the player's total into what comes from elsewhere and what this office gives: a
        // total of 30 with 12 from the office shows 18 and 12. A locked bonus isn't taken off the
        // total.
        ui->m_Label2->setString(text(HeroManager::getMyEffectValue(line.m_effectShow) - (isLocked ? 0 : given)));
        ui->m_Label3->setString(text(given));
        return;
    }
    // What the swap would bring: values of 20 for the chosen hero and 12 for the holder with a
    // multiplier of 0.5 make (20 - 12) * 0.5 = 4. If the holder himself is chosen, the change is
    // 0.
    const double change = (heroes().getHeroValue(line.changedHeroId, line.m_effectShow) -
                           heroes().getHeroValue(line.selecedHeroId, line.m_effectShow)) *
                          heroes().officeMultiplier(line.selecedId);
    ui->m_Label2->setString(text(given));
    // A negative number brings its own minus, so just the plus is added.
    ui->m_Label3->setString((change >= 0 ? "+" : "") + CC_ITOA_1(change) + percent);
    // Comes after the colours above, so a loss is red on a locked line too.
    if (change < 0) ui->m_Label3->setColor(kLoss);
}
