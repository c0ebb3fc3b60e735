// Explains the random attributes of forged equipment.
#include <memory>

#include "CommonLib/Screens.h"
#include "EquipmentPropertyTips2_ui.h"
#include "host/PopupBaseView.h"

class EquipmentPropertyTips2 : public PopupBaseView {
public:
    static std::shared_ptr<EquipmentPropertyTips2> create() {
        auto view = std::make_shared<EquipmentPropertyTips2>();
        return EquipmentPropertyTips2_ui::create(*view, ViewType::OwnTitle) ? view : nullptr;
    }
    void onTipCloseBtnClick() { closeSelf(); }

    std::shared_ptr<EquipmentPropertyTips2_ui> ui;
};

namespace {

// EquipmentCreateView::onRandomTipsClick opens this screen through openDialog with the same name,
// so the two texts have to change together. When the layout can't be created, create returns null
// instead of a half-built view.
const ScreenRows screens{{"EquipmentPropertyTips2", creates<&EquipmentPropertyTips2::create>}};

}  // namespace
