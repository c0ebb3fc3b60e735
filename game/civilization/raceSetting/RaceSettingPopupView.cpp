// A small notice of what a change of civilization costs.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "RaceSettingPopupView_ui.h"
#include "engine/Label.h"
#include "game/utility/PanelPopup.h"

namespace {

// A notice that sends nothing: create loads the layout, sets the two texts and gives null if the
// layout fails.
class RaceSettingPopupView : public PanelPopup {
public:
    static std::shared_ptr<RaceSettingPopupView> create() {
        auto view = std::make_shared<RaceSettingPopupView>();
        if (!RaceSettingPopupView_ui::create(*view)) return nullptr;
        // A touch released outside m_buildBG closes the notice.
        view->watchOutside(view->ui->m_buildBG, Closes::ReleasedOutside);
        view->ui->m_titleLabel->setString(getLang(""));
        // RaceChoice asks one of its questions with the same text id, so new wording shows in both
        // places.
        view->ui->m_desLabel->setString(getLang("5530003"));
        return view;
    }

    std::shared_ptr<RaceSettingPopupView_ui> ui;
};

const ScreenRows screens{
    {"RaceSettingPopupView", creates<&RaceSettingPopupView::create>, {}, Shown::Dialog, "m_okButton: it only tells"}};

}  // namespace
