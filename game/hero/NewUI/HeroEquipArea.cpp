/*
 * Fills six slots with a hero's equipment and runs the list of pieces for one chosen site. show()
 * sets the hero whom the other methods read, select() checks whether he may change equipment and
 * then opens the list, and close() drops the choice. The shared state is selected_, where a
 * negative value means closed. Whatever changes it calls showWorn() afterwards, so that frames,
 * take-off buttons and attributes agree with it.
 */
#include "game/hero/NewUI/HeroEquipArea.h"

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "HeroMainView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/controller/EquipmentController.h"
#include "game/hero/NewUI/NewHeroEquipPanel.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"

namespace {

// Below the sites 0 to 5, so isOpen() turns false; the header starts selected_ at the same value.
constexpr int kNone = -1;
/// The sites' names are the texts from here on.
constexpr int kFirstName = 119014;

}  // namespace

// Keeps a reference to `ui` and plain pointers to its buttons, so the view must outlive this
// object.
HeroEquipArea::HeroEquipArea(const HeroMainView_ui& ui)
    : ui_(ui),
      slots_{EQUIP_SLOT(ui, 1), EQUIP_SLOT(ui, 2), EQUIP_SLOT(ui, 3),
             EQUIP_SLOT(ui, 4), EQUIP_SLOT(ui, 5), EQUIP_SLOT(ui, 6)},
      takeOff_{ui.m_btnTakeOff1, ui.m_btnTakeOff2, ui.m_btnTakeOff3,
               ui.m_btnTakeOff4, ui.m_btnTakeOff5, ui.m_btnTakeOff6} {
    for (Button* button : takeOff_) CCCommonUtilsForLua::setButtonTitle(button, getLang("119003"));
}

// The chosen site stays as it was: with the list open, showWorn() gives the attributes of the new
// hero's piece there.
void HeroEquipArea::show(const HeroPtr& hero) {
    hero_ = hero;
    for (int site = 0; site < kSites; ++site) slots_[site].show(wornIn(site));
    showWorn();
}

// Reads hero_ without a check, so callers make sure first that there is one.
EquipInfo HeroEquipArea::wornIn(int site) const {
    return hero_->isObtain()
               ? EquipmentController::getMyEquipInfoByUuid(EquipmentController::FindOnEquipBySite(site, hero_->id()))
               : EquipInfo();
}

void HeroEquipArea::select(int site) {
    if (!hero_ || !hero_->isObtain()) return;
    // The first reason that matches is the one told. A garrisoned hero passes here once
    // general_station_equip is open, but still needs general_equipment further down.
    if (hero_->state == HeroState::Garrison && !isFunOpenByKey("general_station_equip"))
        CCCommonUtilsForLua::flyHint(getLang("169735"));
    else if (hero_->state == HeroState::March) CCCommonUtilsForLua::flyHint(getLang("169706"));
    else if (hero_->state == HeroState::Captured) CCCommonUtilsForLua::flyHint(getLang("169707"));
    else if (hero_->state == HeroState::Dead) CCCommonUtilsForLua::flyHint(getLang("169708"));
    else if (!isFunOpenByKey("general_equipment")) CCCommonUtilsForLua::flyHint(getLang("119023"));
    else if (site != selected_) {
        // Set before openList(), which takes the title and the site from it. A tap on the site
        // already chosen never gets here, so its list is not built again.
        selected_ = site;
        openList();
    }
}

void HeroEquipArea::openList() {
    constexpr std::uint8_t kGround = 153;
    constexpr float kAboveList = 38;
    ui_.m_equipBagNode->setVisible(true);
    ui_.m_expNode->setVisible(false);
    // Site 2, for example, is named by text 119016.
    ui_.m_labelEquipName->setString(getLang(kFirstName + selected_));
    ui_.img_clickErea->setVisible(false);
    ui_.node_bottomButtons->setVisible(false);

    Node* place = ui_.m_equipListNode;
    place->removeAllChildren();
    const Size size = place->getContentSize();
    place->addChild(LayerColor::create({0, 0, 0, kGround}, {size.width, size.height + kAboveList}));
    HeroEquipParam param;
    param.heroId = hero_->id();
    param.baseNode = place;
    param.equipType = selected_;
    // Site and hero are copied, so the callback keeps its target after another site is chosen. The
    // piece to be replaced is looked up when the player puts one on, not when the list opens.
    param.equipCall = [site = selected_, heroId = param.heroId](const std::string& uuid) {
        EquipmentController::startPutOnEquipment(uuid, EquipmentController::FindOnEquipBySite(site, heroId), heroId);
    };
    const auto list = NewHeroEquipPanel::create(param);
    place->addChild(list);
    // A weak pointer, as the node owns the list; refreshList() does nothing once the list is gone.
    list_ = list;
    showWorn();
}

void HeroEquipArea::close() {
    ui_.m_equipBagNode->setVisible(false);
    selected_ = kNone;
    showWorn();
}

void HeroEquipArea::refreshList() const {
    if (const auto list = list_.lock()) list->refreshView();
}

void HeroEquipArea::showWorn() const {
    for (const EquipSlot& slot : slots_) slot.frame->setVisible(false);
    for (Button* button : takeOff_) button->setVisible(false);
    // isOpen() is tested first, so wornIn() never gets -1. With nothing chosen an empty piece goes
    // to the attributes, which replaces those of the last one.
    const EquipInfo worn = isOpen() && hero_ ? wornIn(selected_) : EquipInfo();
    EquipLines{ui_.node_equipContent, ui_.node_equipContentCell, ui_.txt_equipContentTitle, ui_.img_equipContentBg}
        .show(worn);
    if (!isOpen() || !hero_) return;
    const auto place = static_cast<std::size_t>(selected_);
    slots_[place].frame->setVisible(true);
    takeOff_[place]->setVisible(static_cast<bool>(worn));
}

void HeroEquipArea::takeOff(int site) const {
    if (!hero_) return;
    EquipmentController::startTakeOffEquipment(EquipmentController::FindOnEquipBySite(site, hero_->id()), hero_->id());
}
