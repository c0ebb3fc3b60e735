// One office: the player appoints a hero to one of its seats, or takes him out of it, and sees before what that changes.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "HeroGarrisonEnterHeadCell_ui.h"
#include "HeroGarrisonEnterView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/hero/NewHeroGarrison/HeroOfficeCommands.h"
#include "game/hero/NewHeroGarrison/OfficeParts.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

namespace {

/// A hero was chosen: {"cellId", "heroId"}.
constexpr Notification kCandidateChosen{"heroGarrison_ChangedHead_Touched"};

struct Candidate {
    HeroPtr hero;
    bool isChosen = false;
};

}  // namespace

// Two choices drive the page: the seat in m_selecedId and the hero in m_changedHeroId. A tap on a
// seat or a hero changes one of them and redraws the texts that depend on it; the answer of the
// server redraws the whole page. The button compares the chosen hero with the seat's holder to
// decide between appointing and removing.
class HeroGarrisonEnterView : public PopupBaseView {
public:
    static std::shared_ptr<HeroGarrisonEnterView> create(const std::string& officeId, int seat);

    void onEnter() override;

    void onAppointButtonClick();
    void onHelpBtnClick() { FaqHelper::showSingleFAQ("45275"); }

    std::shared_ptr<HeroGarrisonEnterView_ui> ui;

private:
    /// Nothing any more when somebody else has logged in.
    const HeroOffice* office() const { return heroes().getOfficeById(m_id); }
    std::string holder() const { return office() ? office()->holder(m_selecedId) : std::string(); }
    // The check for empty comes first because a vacant seat with no hero chosen would compare ""
    // with "" and count as a match, and the button would then offer a removal.
    bool isHolderChosen() const { return !m_changedHeroId.empty() && m_changedHeroId == holder(); }
    void refreshView();
    void refreshHeroBuffList();
    void refreshOfficeMultiLabel();

    std::string m_id;
    // Counts from 1 and stays within 1 to HeroOffice::kMostSeats: create() clamps it, and the
    // handler of kSeatChosen drops numbers outside that range.
    int m_selecedId = 1;
    /// The hero who may take the seat; empty for none.
    std::string m_changedHeroId;
};

/// A hero who may sit.
class HeroGarrisonEnterHeadCell : public TableViewCell {
public:
    static std::shared_ptr<HeroGarrisonEnterHeadCell> create();
    void refreshCell(const Candidate& candidate);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override { return ui->spr_bg->isPointInside({x, y}); }
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(10); }
    // The cell doesn't mark itself. The notification reaches the view, which stores the hero, and
    // the cells, which set or clear their own marks.
    void onTap(float, float) override {
        CCSafeNotificationCenter::postNotification(kCandidateChosen,
                                                   Dictionary{{"cellId", getIdx() + 1}, {"heroId", heroId_}});
    }

    std::shared_ptr<HeroGarrisonEnterHeadCell_ui> ui;

private:
    void mark(bool isChosen) const { ui->node_heroSelectParticle->setVisible(isChosen); }

    // Set by refreshCell(), so a cell reused for another row reports and marks the hero it shows
    // now.
    std::string heroId_;
};

namespace {

const ScreenRows screens{{"HeroGarrisonEnterView",
                          creates<&HeroGarrisonEnterView::create>,
                          {"53830", 1},
                          Shown::Full,
                          "m_leftBtn, m_rightBtn: the list is moved by hand"}};

/// The heroes that are free or sit in an office, by id.
std::vector<Candidate> candidates(const std::string& chosen) {
    std::vector<Candidate> found;
    for (const auto& [id, hero] : heroes().getHeroInfo()) {
        if (hero->isObtain() && (hero->state == HeroState::Free || hero->state == HeroState::Office))
            found.push_back({hero, id == chosen});
    }
    // Ids are strings, so they are compared as numbers: as text "10" would come before "9".
    std::sort(found.begin(), found.end(), [](const Candidate& one, const Candidate& other) {
        return Value(one.hero->id()).number() < Value(other.hero->id()).number();
    });
    return found;
}

/// The first office in which the hero sits.
const HeroOffice* officeOf(const std::string& heroId) {
    // Tries the seat numbers up to kMostSeats, not just the seats that the office has, and gives
    // null when the hero is found in none. The pointer leads into the offices of HeroManager, so
    // use it at once and don't keep it over a server reply.
    for (const HeroOffice& office : heroes().getHeroOfficeInfo()) {
        for (int seat = 1; seat <= HeroOffice::kMostSeats; ++seat) {
            if (office.holder(seat) == heroId) return &office;
        }
    }
    return nullptr;
}

}  // namespace

// Gives null when the layout can't be built. A seat outside the range is moved to the nearest
// valid one, so 0 becomes 1. m_id has to be set before office() is asked, since the lookup goes by
// it; an unknown office leaves its name blank.
std::shared_ptr<HeroGarrisonEnterView> HeroGarrisonEnterView::create(const std::string& officeId, int seat) {
    auto view = std::make_shared<HeroGarrisonEnterView>();
    if (!HeroGarrisonEnterView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->m_id = officeId;
    view->m_selecedId = std::clamp(seat, 1, HeroOffice::kMostSeats);
    view->ui->m_titleTxt->setString(getLang("169903"));
    const HeroOffice* office = view->office();
    view->ui->m_desLabel->setString(office ? getLang(office->row.text("name")) : "");
    view->ui->m_desLabel1->setString(getLang("169906"));
    view->ui->m_desLabel2->setString(getLang("169904"));
    view->ui->m_desLabel3->setString(getLang("169929"));
    return view;
}

void HeroGarrisonEnterView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    // After an appointment or a removal both the holders and the states of the heroes may differ,
    // so the list, the seats and the texts are all built again.
    CCSafeNotificationCenter::observe(this, {kOfficesChanged}, [this] { refreshView(); });
    // Another seat changes the share and the comparison but not the heroes to choose from, so the
    // list stays as it is and keeps its scroll position. The seat heads hear the same notification
    // and move their highlight themselves.
    CCSafeNotificationCenter::observe(this, kSeatChosen, [this](const Value& touched) {
        const int seat = touched.dictionary().integer("officeLevel");
        if (seat < 1 || seat > HeroOffice::kMostSeats) return;
        m_selecedId = seat;
        refreshOfficeMultiLabel();
        refreshHeroBuffList();
    });
    CCSafeNotificationCenter::observe(this, kCandidateChosen, [this](const Value& touched) {
        const std::string heroId = touched.dictionary().text("heroId");
        // A second tap on the chosen hero changes nothing, so the bonus lines aren't rebuilt for
        // it.
        if (heroId.empty() || heroId == m_changedHeroId) return;
        m_changedHeroId = heroId;
        refreshHeroBuffList();
    });
    refreshView();
}

void HeroGarrisonEnterView::refreshView() {
    // This local name hides the function heroes() until the end of the method, so the office is
    // reached through office() below.
    std::vector<Candidate> heroes = candidates(m_changedHeroId);
    // Nobody takes the place of a chosen hero who has left: the player hasn't chosen him.
    if (m_changedHeroId.empty() && !heroes.empty()) {
        m_changedHeroId = heroes.front().hero->id();
        heroes.front().isChosen = true;
    }
    // The list is moved away here, so the default hero has to be picked and flagged before. The
    // two refreshes that follow read m_changedHeroId and need that default as well.
    ui->updateTableViewDataSource<HeroGarrisonEnterHeadCell>(ui->m_heroListTableView, std::move(heroes));
    refreshOfficeMultiLabel();
    refreshHeroBuffList();
    // The seat number is at least 1, which puts the heads into choosing mode: a tap selects a seat
    // here instead of opening this page again.
    if (const HeroOffice* shown = office()) showSeats(*ui->m_headListNode, *shown, m_selecedId);
}

// Compares the chosen hero with the holder of the selected seat, so it has to run after a change
// of either one. With no hero chosen the button is disabled.
void HeroGarrisonEnterView::refreshHeroBuffList() {
    CCCommonUtilsForLua::setButtonTitle(ui->m_appointButton, getLang(isHolderChosen() ? "169927" : "169912"));
    ui->m_appointButton->setEnabled(!m_changedHeroId.empty());
    std::vector<HeroOfficeLine> lines = heroes().getLabelData(false, m_id);
    // getLabelData() knows the office but not the choices made on this page, so they are added to
    // each line. HeroGarrisonEnterLabelCell works out the gain or loss from these three fields.
    for (HeroOfficeLine& line : lines) {
        line.selecedId = m_selecedId;
        line.selecedHeroId = holder();
        line.changedHeroId = m_changedHeroId;
    }
    // The ground ends below the last line.
    constexpr float kLine = 21, kAround = 16;
    // Room for at least two lines is kept. One line gives 2 * 21 + 16 = 58 points and five give 5
    // * 21 + 16 = 121, unless the visible height of the list is smaller than the lines need; then
    // that height plus 16 is used. The count is read before the lines are moved into the table.
    const float needed = kLine * static_cast<float>(std::max<std::size_t>(lines.size(), 2));
    ui->m_buffGround->setContentSize({ui->m_buffGround->getContentSize().width,
                                      std::min(needed, ui->m_buffListTableView->getViewSize().height) + kAround});
    ui->updateTableViewDataSource<HeroGarrisonEnterLabelCell>(ui->m_buffListTableView, std::move(lines));
}

void HeroGarrisonEnterView::refreshOfficeMultiLabel() {
    if (!heroes().hasOfficeMultipliers()) return;
    // The multiplier is a fraction: 0.5 is shown as 50 percent.
    const std::string share = decimals(heroes().officeMultiplier(m_selecedId) * 100, 2) + "%";
    ui->m_heroMultiLabel->setString(getLang("169928", getLang(seatAt(m_selecedId).name), share));
}

// Nothing is changed locally. The reply updates HeroManager and posts kOfficesChanged, which
// brings this page back through refreshView(). A removal names just the hero, while an appointment
// also needs the office and the position name of the seat.
void HeroGarrisonEnterView::onAppointButtonClick() {
    if (m_changedHeroId.empty()) return;
    if (isHolderChosen()) std::make_shared<HeroOfficeRemoveCmd>(m_changedHeroId)->send();
    else std::make_shared<HeroOfficeAppointCmd>(m_changedHeroId, m_id, seatAt(m_selecedId).position)->send();
}

std::shared_ptr<HeroGarrisonEnterHeadCell> HeroGarrisonEnterHeadCell::create() {
    auto cell = std::make_shared<HeroGarrisonEnterHeadCell>();
    if (!HeroGarrisonEnterHeadCell_ui::create(*cell)) return nullptr;
    cell->setTouchEnabled(true);
    // The particles are added once per cell; afterwards choosing a hero just shows or hides their
    // node.
    addParticles(*cell->ui->node_heroSelectParticle, "HeroSelect_", 3);
    return cell;
}

void HeroGarrisonEnterHeadCell::refreshCell(const Candidate& candidate) {
    constexpr float kHead = 110;
    constexpr Color3 kFree{86, 166, 40}, kBusy{238, 182, 13};
    heroId_ = candidate.hero->id();
    // The cell may have shown another hero before, whose head would otherwise stay beneath the new
    // one.
    ui->m_headNode->removeAllChildren();
    const std::string picture = candidate.hero->field("pic") + ".png";
    if (CCLoadSprite::getSF(picture)) {
        const auto head = CCLoadSprite::createSprite(picture);
        head->setAnchorPoint(0.5f, 0);
        CCCommonUtilsForLua::setSpriteMaxSize(head.get(), kHead, true);
        ui->m_headNode->addChild(head);
    }
    const bool isFree = candidate.hero->state == HeroState::Free;
    // A hero who isn't free is busy in an office, as candidates() lets no other state through. If
    // no office lists him, the name stays blank.
    const HeroOffice* held = isFree ? nullptr : officeOf(heroId_);
    ui->m_nameLabel->setString(isFree ? getLang("169922") : held ? getLang(held->row.text("name")) : "");
    ui->m_nameLabel->setColor(isFree ? kFree : kBusy);
    ui->m_busyLabel->setString("Lv." + std::to_string(candidate.hero->level));
    mark(candidate.isChosen);
}

void HeroGarrisonEnterHeadCell::onEnter() {
    // Each cell compares the chosen id with its own, so one notification lights the new hero and
    // darkens the former one.
    CCSafeNotificationCenter::observe(
        this, kCandidateChosen, [this](const Value& chosen) { mark(chosen.dictionary().text("heroId") == heroId_); });
}
