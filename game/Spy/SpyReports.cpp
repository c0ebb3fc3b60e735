// What a scout brings home: where a lord lives, or how long his shield lasts.

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "LocationSpyView_ui.h"
#include "ProtectionSpyView_ui.h"
#include "engine/Label.h"
#include "game/utility/CountDown.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/navigation.h"
#include "host/GameClock.h"
#include "host/WorldController.h"

namespace {

// A template because the two layouts are separate types; each must have labels named m_nameLabel
// and m_pLabel1.
template <class Ui>
void showLord(Ui& ui, const Dictionary& report) {
    ui.m_nameLabel->setString(getLang("9440153"));
    ui.m_pLabel1->setString(getLang("9440154", report.text("name")));
}

}  // namespace

// Tells where the lord lives. The report gives the place as one tile number, which is shown as x
// and y and kept for the button.
class LocationSpyView : public PanelPopup {
public:
    static std::shared_ptr<LocationSpyView> create(const Dictionary& report);

    void onOkBtnClick() { goToWorldTile(tile_); }

    std::shared_ptr<LocationSpyView_ui> ui;

private:
    // The report's "location", kept as the tile number because goToWorldTile takes that and not
    // the coordinates.
    int tile_ = 0;
};

// Tells how long the lord's shield lasts, as a running countdown or as a fixed text when there is
// none. Its button has nowhere to lead and just closes the dialog.
class ProtectionSpyView : public PanelPopup {
public:
    static std::shared_ptr<ProtectionSpyView> create(const Dictionary& report);

    void onOkBtnClick() { closeSelf(); }

    std::shared_ptr<ProtectionSpyView_ui> ui;
};

namespace {

const ScreenRows screens{
    {"LocationSpyView", creates<&LocationSpyView::create>, {Dictionary{{"name", "Maren"}, {"location", 725003}}}},
    {"ProtectionSpyView",
     creates<&ProtectionSpyView::create>,
     {Dictionary{{"name", "Maren"}, {"time", 1798769000000.0}}}},
};

}  // namespace

std::shared_ptr<LocationSpyView> LocationSpyView::create(const Dictionary& report) {
    auto view = std::make_shared<LocationSpyView>();
    if (!LocationSpyView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    showLord(*view->ui, report);
    view->tile_ = report.integer("location");
    // The report has no coordinates of its own; they are worked out from the tile number.
    const Dictionary point = WorldController::getPointByIndex(view->tile_).dictionary();
    view->ui->m_pLabel2->setString(getLang("9440155", point.integer("x"), point.integer("y")));
    view->watchOutside(view->ui->m_bg, Closes::AtPressOutside);
    return view;
}

std::shared_ptr<ProtectionSpyView> ProtectionSpyView::create(const Dictionary& report) {
    auto view = std::make_shared<ProtectionSpyView>();
    if (!ProtectionSpyView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    showLord(*view->ui, report);
    // The scout may not have seen how long it lasts.
    if (!report.has("time")) return view;
    Label* const time = view->ui->m_pLabel2;
    // Takes the bare label and not the view, so a countdown that keeps this function doesn't keep
    // the dialog alive.
    const auto showUnshielded = [time] { time->setString(getLang("9440175")); };
    // A lord who never had a shield has 0.
    const double end = secondsOf(report["time"]);
    // An end that equals the present second counts as over. The same function goes to countDown,
    // so both ways lead to the same text.
    if (end > getTimeStamp()) countDown(time, serverTime(end), "9440156", showUnshielded);
    else showUnshielded();
    view->watchOutside(view->ui->m_bg, Closes::AtPressOutside);
    return view;
}
