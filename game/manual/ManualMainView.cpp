// The growth manual: its chapters as pictures.
#include <memory>
#include <vector>

#include "CommonLib/Analytics.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "ManualCell_lua_ui.h"
#include "ManualMainView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/manual/ManualManager.h"
#include "game/manual/ManualPicture.h"
#include "host/FaqHelper.h"
#include "host/PopupBaseView.h"
#include "host/UIComponent.h"

class ManualMainCell : public TableViewCell {
public:
    void refreshCell(const Dictionary& entry) {
        // The whole row is kept because onTap hands it to ManualDetailView, which reads its id,
        // pic, name and desc.
        entry_ = entry;
        showManualPicture(*ui->m_picNode, entry.text("pic"));
        ui->m_nameLabel->setString(getLang(entry.text("name")));
        // "child" lists system ids separated by ";". One that the city has reached and the player
        // has not visited is enough for the mark.
        ui->m_newNode->setVisible(manual().isSystemSetNewVisible(entry.text("child")));
    }
    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_bgNode, x, y); }
    bool isTap(const Touch& touch) const override { return touch.isWithin(20); }
    void onTap(float, float) override { openFull("ManualDetailView", {entry_}); }

    std::shared_ptr<ManualCell_lua_ui> ui;

private:
    Dictionary entry_;
};

class ManualMainView : public PopupBaseView {
public:
    static std::shared_ptr<ManualMainView> create();

    void onEnter() override;
    void onTipBtnClick() { FaqHelper::showSingleFAQ("45260"); }

    std::shared_ptr<ManualMainView_ui> ui;

private:
    std::vector<Dictionary> entries_;
};

namespace {

const ScreenRows screens{{"ManualMainView", creates<&ManualMainView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<ManualMainView> ManualMainView::create() {
    auto view = std::make_shared<ManualMainView>();
    // Checked before the lines below, so a view that fails to build neither counts as a visit nor
    // starts the wait.
    if (!ManualMainView_ui::create(*view)) return nullptr;
    // "first" is no system but the mark that the manual was opened at all; until it is set,
    // isManualShowInMainCity skips the wait and answers true as soon as the manual is visible.
    ManualManager::visitSystem("first");
    // The wait is counted anew from each opening.
    manual().saveLocalShowCD();
    postEventLog("SystemBook");
    view->entries_ = manual().getManualConfig();
    return view;
}

void ManualMainView::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    ui->updateTableViewDataSource<ManualMainCell>(ui->m_listNode, entries_);
}
