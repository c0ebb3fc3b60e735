// What lies in the forge: the drawing, the materials, and the picker for them.
#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "game/controller/EquipmentController.h"
#include "game/equipment/ForgeNotifications.h"
#include "game/equipment/ForgePictures.h"
#include "game/equipment/NewEquip/EquipmentCreateView.h"
#include "game/equipment/NewEquip/EquipmentSelCell.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonText.h"
#include "host/SoundController.h"
#include "host/ToolController.h"

namespace {

// Six columns of 90 make a grid 540 wide.
constexpr int kColumns = 6;
constexpr Size kGrid{90, 85};

/// The level of the drawings that a piece takes; 0 for none.
int drawingLevel(int itemId) { return static_cast<int>(tonumber(fieldOf(itemId, "Designs_lv"))); }

}  // namespace

// There are four places and no check, so the slot must be below 4.
EquipmentCreateView::SlotNodes EquipmentCreateView::nodesOf(std::size_t slot) const {
    const SlotNodes nodes[] = {{ui->m_mate1BG, ui->m_mateSpr1, ui->m_mateNode1, ui->m_mateLabel1},
                               {ui->m_mate2BG, ui->m_mateSpr2, ui->m_mateNode2, ui->m_mateLabel2},
                               {ui->m_mate3BG, ui->m_mateSpr3, ui->m_mateNode3, ui->m_mateLabel3},
                               {ui->m_mate4BG, ui->m_mateSpr4, ui->m_mateNode4, ui->m_mateLabel4}};
    return nodes[slot];
}

void EquipmentCreateView::showMates() {
    for (std::size_t i = 0; i < materials_.slots().size(); ++i) showMate(i);
}

// The order matters: the materials are laid out from fresh counts, then shown, and the chances
// come last because they read the slots.
void EquipmentCreateView::onShowMates() {
    materials_.recount();
    materials_.layOut();
    showMates();
    showDrawingSlot();
    onMakeCrtPro();
}

void EquipmentCreateView::showMate(std::size_t index) {
    constexpr float kSize = 60;
    constexpr int kFaint = 180;
    constexpr Color3 kFilled{175, 164, 150}, kEmpty = colors::kRed;
    const SlotNodes nodes = nodesOf(index);
    const ForgeMaterials::Slot& slot = materials_.slots()[index];
    const bool isEmpty = slot.itemId() == 0;
    nodes.placeholder->setVisible(false);
    if (isEmpty) {
        // An empty slot shows in grey what belongs there.
        showForgeIcon(*nodes.icon, slot.material, kSize, true);
        // Fades the pictures that are in the node now. The newcomer's sign is added after this and
        // so stays at full strength.
        for (const NodePtr& icon : nodes.icon->getChildren()) icon->setOpacity(kFaint);
    } else {
        showForgeItem(*nodes.icon, slot.itemId(), kSize);
    }
    if (isEmpty && ForgeMaterials::isForNewcomer())
        addPicture(*nodes.icon, CCLoadSprite::createSprite("icon_hospital.png"), kSize / 2);
    // Two at hand of five needed reads "2/5".
    nodes.label->setString(std::to_string(slot.count()) + "/" + std::to_string(slot.need));
    nodes.label->setColor(isEmpty ? kEmpty : kFilled);
}

void EquipmentCreateView::afterRefreshData(int itemId) {
    constexpr float kSettles = 0.5f;
    // The order of the tests matters, as choose changes the slot: a tap under the lock must not
    // reach it. A choice that is refused sets no lock.
    if (m_touchLock || itemId == 0 || !materials_.choose(m_idx, itemId, 0)) return;
    m_touchLock = true;
    scheduleOnce([this] { m_touchLock = false; }, kSettles);
    laidIn(itemId);
}

// Takes no lock, so counts that follow each other quickly all go in.
void EquipmentCreateView::UpdatePaperData(int itemId, int count) {
    if (materials_.choose(m_idx, itemId, count)) laidIn(itemId);
}

void EquipmentCreateView::refreshMateUIByID(int itemId) {
    if (itemId == 0) return;
    materials_.recount();
    // Redraws the one slot whose family the item belongs to; an item that fits none changes
    // nothing on the screen. The picker is reloaded for its counts, with the same variants in
    // m_data.
    const auto slot = materials_.layOutFamilyOf(itemId);
    if (!slot) return;
    showMate(*slot);
    m_tabView->reloadData();
}

// The stone is checked before the chances are worked out, since another material may no longer
// admit it. The last call can't be left to flyIn, which does nothing on a pad.
void EquipmentCreateView::laidIn(int itemId) {
    SoundController::playEffects("ui_putonequipment");
    refreshMateData(true);
    checkStone();
    flyIn(itemId);
    showMate(m_idx);
    onMakeCrtPro();
}

void EquipmentCreateView::checkStone() {
    // Nothing to do without a stone, or while the materials still admit the one that lies there.
    if (m_stoneId == 0 || materials_.admitStone()) return;
    takeOffStone();
    CCCommonUtilsForLua::flyHint(getLang("221030"));
}

void EquipmentCreateView::takeOffStone() {
    // The record changes before the news goes out, so that whoever hears it and reads the record
    // finds the stone gone. m_stoneId isn't touched here; UpdateStoneData reads it back.
    equipment().takeOffStone(groupId());
    CCSafeNotificationCenter::postNotification(kStoneTakenOff);
}

void EquipmentCreateView::flyIn(int itemId) {
    if (CCCommonUtilsForLua::isIosAndroidPad()) return;
    constexpr float kSize = 80, kSeconds = 0.3f, kAboveArrow = 40;
    const Vec2 arrow = ui->m_selNode->convertToWorldSpace(ui->m_arrowSpr->getPosition());
    // A node's position counts in its parent's space, so the arrow's place is brought there by way
    // of the world.
    const Vec2 target = ui->m_flyNode->getParent()->convertToNodeSpace(arrow) + Vec2{0, kAboveArrow};
    showForgeItem(*ui->m_flyNode, itemId, kSize);
    // A flight still under way would otherwise end by removing the new picture. The node also has
    // to go back to its start, as the last flight left it at the arrow.
    ui->m_flyNode->stopAllActions();
    ui->m_flyNode->setPosition(0, 0);
    ui->m_flyNode->runAction(actions::sequence({actions::moveTo(kSeconds, target), actions::call([this] {
                                                    ui->m_flyNode->removeAllChildren();
                                                    onMakeCrtPro();
                                                })}));
}

void EquipmentCreateView::changeData(std::size_t index) {
    // Set even during a forging, when the picker stays shut. Later choices go into this slot.
    m_idx = index;
    if (isForging()) return;
    const ForgeMaterials::Slot& slot = materials_.slots()[index];
    // A counted material is named by its own id, the others by their family. If the controller has
    // no name for it, the item's common name is used.
    const int family = slot.isCounted ? slot.material : ForgeMaterials::familyOf(slot.material);
    const std::string name = EquipmentController::GetMateNameById(family);
    ui->m_selTitleLabel->setString(getLang("119038", name.empty() ? CCCommonUtilsForLua::getNameById(family) : name));
    const Node& area = *nodesOf(index).area;
    const Vec2 middle = area.convertToWorldSpace({area.getContentSize().width / 2, 0});
    ui->m_arrowSpr->setPositionX(ui->m_selNode->convertToNodeSpace(middle).x);
    ui->m_selNode->setVisible(true);
    refreshMateData(false);
}

void EquipmentCreateView::refreshMateData(bool stays) {
    // The slot may be out of range when another piece has fewer materials.
    if (m_idx >= materials_.slots().size()) return;
    m_data = ForgeMaterials::variantsOf(materials_.slots()[m_idx]);
    const Vec2 offset = m_tabView->getContentOffset(), lowest = m_tabView->minContainerOffset();
    m_tabView->reloadData();
    // The lowest offset shifts with the number of rows, so the distance to it is kept. At -150
    // with a lowest of -200 it is 50; when the lowest becomes -100, the offset becomes -50 and the
    // same rows stay in view.
    if (stays) m_tabView->setContentOffset(offset + (m_tabView->minContainerOffset() - lowest));
}

void EquipmentCreateView::hidePicker() { ui->m_selNode->setVisible(false); }

void EquipmentCreateView::closePicker() {
    hidePicker();
    onMakeCrtPro();
}

// The table asks for m_data and the current slot whenever it draws, so changing them and reloading
// is enough; the picker is never built again for another slot.
void EquipmentCreateView::addPicker() {
    m_tabView = TableViewMultiCol::addTo<EquipmentSelCell>(
        *ui->m_infoList, {kGrid, kColumns, [this] { return m_data.size(); }}, [this](EquipmentSelCell& cell, int idx) {
            const ForgeMaterials::Slot& slot = materials_.slots()[m_idx];
            // The need is at least 1, even for a slot that asks for 0. A chosen number is told for
            // counted materials and is 0 for the rest.
            cell.setData({.itemId = m_data[idx],
                          .free = materials_.free(m_data[idx]),
                          .need = std::max(1, slot.need),
                          .chosen = slot.isCounted ? slot.chosen : 0,
                          .isCounted = slot.isCounted});
        });
    m_tabView->setName("m_tabView");
    // A finger on a material never pulls it out of sight, so that it is taken wherever the finger goes.
    m_tabView->getTableView()->setBounceable(false);
}

void EquipmentCreateView::showDrawingSlot() {
    // The function must be open and the piece must name a level of drawings. Then either the plus
    // or the chosen drawing shows, never both.
    const bool takesDrawing = isFunOpenByKey("vq_equip_drawing") && drawingLevel(m_itemId) > 0;
    ui->m_noEquip->setVisible(!takesDrawing);
    ui->m_equipAddSpr->setVisible(consumesPiece());
    ui->m_mapAddSpr->setVisible(takesDrawing && m_mapSelectId == 0);
    ui->m_mapNode->setVisible(takesDrawing && m_mapSelectId != 0);
    ui->m_stoneAddSpr->setVisible(true);
}

void EquipmentCreateView::showSelectMapView() {
    constexpr int kTakesNone = 2;
    if (!isFunOpenByKey("vq_equip_drawing")) return CCCommonUtilsForLua::flyHint(getLang("102192"));
    if (definition().getType() == kTakesNone) return CCCommonUtilsForLua::flyHint(getLang("900084"));
    // A piece without a level opens nothing and gets no hint.
    if (const int level = drawingLevel(m_itemId); level > 0) openDialog("NewEquipSelectMapView", {level});
}

void EquipmentCreateView::onSelectMap(int drawingId) {
    constexpr float kSize = 90;
    m_mapSelectId = drawingId;
    showForgeIcon(*ui->m_mapIconNode, drawingId, kSize);
    // The field holds text keys parted by "|", of which the first two are shown. Without a record,
    // or with fewer keys, the lines are set empty, so nothing of the former drawing stays.
    const auto effects = CCCommonUtilsForLua::splitString(
        ToolController::getToolInfoForLua(drawingId) ? fieldOf(drawingId, "para3") : "", "|");
    Label* const lines[] = {ui->m_mapEffect1Label, ui->m_mapEffect2Label};
    for (std::size_t i = 0; i < std::size(lines); ++i)
        lines[i]->setString(i < effects.size() && !effects[i].empty() ? getLang(effects[i]) : "");
    ui->m_mapNode->setVisible(drawingId != 0);
    ui->m_mapAddSpr->setVisible(drawingId == 0);
    // The drawing isn't among what the chances are made from; it reaches the piece's properties
    // through onRefreshEquipInfo, which this call ends in.
    onMakeCrtPro();
}
