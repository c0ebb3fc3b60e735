// The two best alliances of a season, and what the first of them has to say. A tap on one opens its own page.
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "DragonWorldCupHallOfFameView_ui.h"
#include "engine/Label.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/hallOfFame/HallOfFame.h"
#include "game/utility/ScrolledText.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/DragonBattlefield.h"
#include "host/PopupBaseView.h"

// create() asks for the season's alliances, and the reply arrives as a notification that fills
// alliances_ and redraws the page. Later announcements are written into those records and redraw
// it again.
class DragonWorldCupHallOfFameView : public PopupBaseView {
public:
    static std::shared_ptr<DragonWorldCupHallOfFameView> create();

    void onEnter() override;
    // A touch is taken only where an alliance is shown, so onTap() follows only from touches that
    // began on one.
    bool onTouchBegan(float x, float y) override { return placeAt(x, y) > 0; }
    bool isTap(const Touch& touch) const override { return touch.isWithin(20); }
    void onTap(float x, float y) override;

    std::shared_ptr<DragonWorldCupHallOfFameView_ui> ui;

private:
    void requestData();
    void refreshView();
    /// 1 or 2; 0 where no alliance is.
    int placeAt(float x, float y) const;
    // Places count from 1 and records from 0: place 2 is alliances_[1]. A place of 0 must not get
    // here.
    Dictionary champion(int place) const { return alliances_[place - 1].dictionary(); }
    void takeAnnouncement(const Value& reply, bool ofAlliance);

    /// The alliances' pages write into the same records.
    Array alliances_;
};

namespace {

const ScreenRows screens{
    {"DragonWorldCupHallOfFameView", creates<&DragonWorldCupHallOfFameView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<DragonWorldCupHallOfFameView> DragonWorldCupHallOfFameView::create() {
    auto view = std::make_shared<DragonWorldCupHallOfFameView>();
    if (!DragonWorldCupHallOfFameView_ui::create(*view)) return nullptr;
    showHallOfFameArt(*view->ui->m_picNode, {view->ui->m_red1Node, view->ui->m_red2Node});
    view->requestData();
    return view;
}

void DragonWorldCupHallOfFameView::requestData() {
    std::make_shared<DragonWorldCupHallOfFameCmd>(DragonBattlefield::dragonWorldCupSeason())->send();
}

void DragonWorldCupHallOfFameView::onEnter() {
    setTitleName(getLang("110134"));
    // Also those whose answer came after their page had closed.
    CCSafeNotificationCenter::observe(this, kWorldCupAllianceAnnounced,
                                      [this](const Value& reply) { takeAnnouncement(reply, true); });
    CCSafeNotificationCenter::observe(this, kWorldCupPlayerAnnounced,
                                      [this](const Value& reply) { takeAnnouncement(reply, false); });
    CCSafeNotificationCenter::observe(this, kWorldCupHallOfFame, [this](const Value& reply) {
        // The new list replaces the old one as a whole, before refreshView() reads it.
        alliances_ = reply.dictionary().array("alliance");
        refreshView();
    });
    // Draws what is already there when the page is entered again; the first time the list is still
    // empty and nothing happens.
    refreshView();
}

void DragonWorldCupHallOfFameView::takeAnnouncement(const Value& reply, bool ofAlliance) {
    // Each alliance is tried, since keepAnnouncement() passes over those in which the player has
    // no entry.
    for (const Dictionary& alliance : alliances_.records()) keepAnnouncement(alliance, reply, ofAlliance);
    refreshView();
}

void DragonWorldCupHallOfFameView::refreshView() {
    // Until the reply is there the layout stays as it was built.
    if (alliances_.empty()) return;
    showChampion(champion(1),
                 {ui->m_state1Label, ui->m_alliance1Label, ui->m_name1Label, ui->m_flag1Node, ui->m_state1Node});
    showChampion(champion(2),
                 {ui->m_state2Label, ui->m_alliance2Label, ui->m_name2Label, ui->m_flag2Node, ui->m_state2Node});
    ui->m_des1Label->setString(getLang("5200154"));
    // On a pad the scroll view is hidden, though its label is filled all the same.
    ui->m_desScroll->setVisible(!CCCommonUtilsForLua::isIosAndroidPad());
    ui->m_des2Label->setString(champion(1).text("alliAnnouncement"));
    showScrolled(*ui->m_desScroll, *ui->m_des2Label);
}

int DragonWorldCupHallOfFameView::placeAt(float x, float y) const {
    // The second place counts only when there are two alliances, and it wins where the two ribbons
    // overlap.
    if (alliances_.size() > 1 && isTouchInside(ui->m_red2Node, x, y)) return 2;
    return !alliances_.empty() && isTouchInside(ui->m_red1Node, x, y) ? 1 : 0;
}

void DragonWorldCupHallOfFameView::onTap(float x, float y) {
    // The place is worked out again because the finger may have moved since the touch began; 0 has
    // no record to open. The page receives the record itself and writes announcements into it.
    if (const int place = placeAt(x, y); place > 0)
        openFull("DragonWorldCupHallOfFamePopupView", {place, champion(place)});
}
