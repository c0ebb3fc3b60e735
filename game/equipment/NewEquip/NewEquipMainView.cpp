// The entry of the equipment catalogue.

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "NewEquipMainView_ui.h"
#include "engine/Label.h"
#include "game/controller/EquipmentController.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

// Offers seven buttons, six for single sites and one for suits, and sends each to the list that
// fits. The buttons' handlers all end in onClickSiteBtn(), which alone decides between the two
// lists, so a handler only has to name its site. The texts are set once, in create().
class NewEquipMainView : public PopupBaseView {
public:
    static std::shared_ptr<NewEquipMainView> create() {
        auto view = std::make_shared<NewEquipMainView>();
        if (!NewEquipMainView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        auto& ui = *view->ui;
        // Label and handler are matched by number alone: the label of m_equip0Label names what
        // onClickSite0Btn() opens, and so on to 6. Whoever reorders one must reorder the other.
        const std::pair<Label*, const char*> names[] = {{ui.m_equip0Label, "119014"}, {ui.m_equip1Label, "119015"},
                                                        {ui.m_equip2Label, "119016"}, {ui.m_equip3Label, "119017"},
                                                        {ui.m_equip4Label, "119018"}, {ui.m_equip5Label, "119019"},
                                                        {ui.m_equip6Label, "161026"}};
        for (const auto& [label, text] : names) label->setString(getLang(text));
        return view;
    }

    bool onTouchBegan(float, float) override { return true; }
    void onEnter() override { UIComponent::showPopupView(HudMode::Plain); }

    void onClickSite0Btn() { onClickSiteBtn(EquipSingleWeapon); }
    void onClickSite1Btn() { onClickSiteBtn(EquipSingleHelmet); }
    void onClickSite2Btn() { onClickSiteBtn(EquipSingleCloth); }
    void onClickSite3Btn() { onClickSiteBtn(EquipSingleTrousers); }
    void onClickSite4Btn() { onClickSiteBtn(EquipSingleShoes); }
    void onClickSite5Btn() { onClickSiteBtn(EquipSingleRing); }
    void onClickSite6Btn() { onClickSiteBtn(EquipSuitReform); }
    void onTipBtnClick() { LuaController::showFAQ("45278"); }

    std::shared_ptr<NewEquipMainView_ui> ui;

private:
    static void onClickSiteBtn(equipBuildType site) {
        // Compares by range, so the single sites have to lie between EquipSingleWeapon and
        // EquipSingleRing in the enumeration. A site outside it leads to the list of suits, which
        // is opened without a parameter.
        if (site >= EquipSingleWeapon && site <= EquipSingleRing)
            openFull("NewEquipListView", {static_cast<int>(site)});
        else openFull("NewSuitListView");
    }
};

namespace {

const ScreenRows screens{{"NewEquipMainView", creates<&NewEquipMainView::create>, {}, Shown::Full}};

}  // namespace
