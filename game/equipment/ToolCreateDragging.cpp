// How materials are dragged through the workshop.
#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/controller/WorkshopController.h"
#include "game/equipment/ForgePictures.h"
#include "game/equipment/ToolCreateView.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/MaterialWorkshop.h"
#include "host/QueueType.h"

namespace {

/// The city shows the workshop at work: its building's id as text.
constexpr Notification kShowWork{"msg_play_build_shadow"}, kEndWork{"msg_stop_build_shadow"};

}  // namespace

// Built at the first call and kept. The order matters: a slot's index is also that of its material
// in materials_, and beginDrag takes the first six for the left side.
const std::vector<Node*>& ToolCreateView::slots() const {
    if (slots_.empty())
        slots_ = {ui->m_tool1Node, ui->m_tool2Node,  ui->m_tool3Node,  ui->m_tool4Node,
                  ui->m_tool5Node, ui->m_tool6Node,  ui->m_tool7Node,  ui->m_tool8Node,
                  ui->m_tool9Node, ui->m_tool10Node, ui->m_tool11Node, ui->m_tool12Node};
    return slots_;
}

bool ToolCreateView::onTouchBegan(float x, float y) {
    // A second touch is refused while something is dragged, so that dragged_ and the hidden slot
    // keep belonging together.
    if (dragged_ != kNone || isTouchInside(ui->m_colorNode, x, y)) return false;
    staysOpen_ = isTouchInside(ui->m_queueNode, x, y);
    // Slots beyond the materials are passed over: with 8 materials the last four of the twelve
    // can't be dragged.
    for (std::size_t slot = 0; slot < std::min(slots().size(), materials_.size()); ++slot) {
        if (!isTouchInside(slots()[slot], x, y)) continue;
        beginDrag(static_cast<int>(slot));
        break;
    }
    // Taken even when no slot was hit, because onTouchEnded also serves plain touches.
    return true;
}

void ToolCreateView::beginDrag(int slot) {
    constexpr float kIcon = 160, kBeside = 54;
    constexpr std::size_t kLeft = 6;
    dragged_ = slot;
    const auto place = static_cast<std::size_t>(slot);
    const int material = materials_[place];
    showForgeIcon(*ui->m_flyNode, material, kIcon);
    ui->m_flyNode->setVisible(true);
    const Size size = slots()[place]->getContentSize();
    // The slot and the flying icon have different parents, so the slot's middle goes through world
    // coordinates.
    ui->m_flyNode->setPosition(ui->m_flyNode->getParent()->convertToNodeSpace(
        slots()[place]->convertToWorldSpace({size.width / 2, size.height / 2})));
    // Hidden while its picture flies; endDrag shows it again.
    slots()[place]->setVisible(false);

    ui->m_tipName->setString(CCCommonUtilsForLua::getNameById(material));
    ui->m_tipTime->setString(format_time(WorkshopController::makeTime(material)));
    const Vec2 middle = slots()[place]->getParent()->getPosition();
    const Size tip = ui->m_tipNode->getContentSize();
    // The tip opens towards the middle: with a slot at x 400 and a tip 200 wide, it starts at 454
    // for the left six and at 146 for the others.
    ui->m_tipNode->setPosition(place < kLeft ? middle.x + kBeside : middle.x - kBeside - tip.width,
                               middle.y - tip.height / 2);
    ui->m_tipNode->setVisible(true);
}

// Undoes what preview last showed and leaves the drag itself alone, so preview can call it between
// two targets.
void ToolCreateView::withdraw() {
    if (previewed_ == Shown::Anvil) {
        ui->m_curIconNode->removeAllChildren();
        CCSafeNotificationCenter::postNotification(kEndWork, std::to_string(buildId_));
    }
    if (previewed_ == Shown::Cell) showCells();
    previewed_ = Shown::Nothing;
}

void ToolCreateView::cancelDrag() {
    if (dragged_ == kNone) return;
    // Must come before endDrag, which keeps the preview for materials that were really dropped.
    withdraw();
    endDrag();
}

void ToolCreateView::endDrag() {
    // Needs a drag under way, as dragged_ is used as an index before it is reset.
    slots()[dragged_]->setVisible(true);
    dragged_ = kNone;
    ui->m_flyNode->setVisible(false);
    ui->m_tipNode->setVisible(false);
    // What was dropped stays in grey until the queue changes; the next drag takes it away.
    previewedCell_ = kDropped;
}

int ToolCreateView::cellAt(float x, float y) const {
    // Cells scrolled out of the window still have a place on the screen, so the window is tested
    // first.
    if (!isTouchInside(ui->m_waitScrollNode, x, y)) return kNone;
    const auto found = std::ranges::find_if(cells_, [&](const auto& cell) { return isTouchInside(cell.get(), x, y); });
    return found == cells_.end() ? kNone : static_cast<int>(found - cells_.begin());
}

void ToolCreateView::onTouchMoved(float x, float y) {
    if (dragged_ == kNone) return;
    ui->m_flyNode->setPosition(ui->m_flyNode->getParent()->convertToNodeSpace({x, y}));
    preview(x, y);
}

// Shows where the material would go. An idle workshop takes it on the anvil; a busy one puts it in
// the cell under the finger if that is occupied, and otherwise in the first that is unlocked and
// empty. Over an empty cell 5 with cell 2 free, it appears in 2.
void ToolCreateView::preview(float x, float y) {
    const int cell = cellAt(x, y);
    const bool isOver = cell != kNone || isTouchInside(ui->m_make2Node, x, y);
    const bool isIdle = qid_ == QID_MAX;
    int target = kNone;
    if (isOver && !isIdle) {
        const bool takesPlace = cell != kNone && cells_[cell]->material() != 0;
        const auto free = std::ranges::find_if(
            cells_, [](const auto& place) { return !place->isLocked() && place->material() == 0; });
        target = takesPlace ? cell : free == cells_.end() ? kNone : static_cast<int>(free - cells_.begin());
    }
    const Shown shown = !isOver           ? Shown::Nothing
                        : isIdle          ? Shown::Anvil
                        : target == kNone ? Shown::Nothing
                                          : Shown::Cell;
    // Moves come in quick succession, and without this each would redraw the cells or tell the
    // city again.
    if (shown == previewed_ && target == previewedCell_) return;
    // Has to run before previewed_ changes, since it reads there what to undo.
    withdraw();
    previewed_ = shown;
    previewedCell_ = target;
    const int material = materials_[dragged_];
    if (shown == Shown::Cell) cells_[target]->preview(material);
    if (shown != Shown::Anvil) return;
    constexpr float kIcon = 120;
    showForgeItem(*ui->m_curIconNode, material, kIcon, true);
    CCSafeNotificationCenter::postNotification(kShowWork, std::to_string(buildId_));
}

void ToolCreateView::onTouchEnded(float x, float y) {
    CCSafeNotificationCenter::postNotification(kEndWork, std::to_string(buildId_));
    staysOpen_ = staysOpen_ || dragged_ != kNone || isTouchInside(ui->m_queueNode, x, y);
    if (dragged_ == kNone) {
        if (isTouchInside(ui->m_makeNode, x, y)) askToHurry();
        return;
    }
    // Read before endDrag, which forgets the slot.
    const int material = materials_[dragged_];
    const int cell = cellAt(x, y);
    endDrag();
    if (cell != kNone || isTouchInside(ui->m_make2Node, x, y)) drop(material, cell);
}

void ToolCreateView::onTouchCancelled(float, float) {
    CCSafeNotificationCenter::postNotification(kEndWork, std::to_string(buildId_));
    // Unlike a touch that ends, a cancelled one takes its preview back and drops nothing.
    cancelDrag();
}

void ToolCreateView::drop(int material, int cell) {
    if (qid_ == QID_MAX) {
        waiting_.show(ui->m_touchNode);
        return MaterialWorkshop::startMakeTool(material);
    }
    const int under = static_cast<int>(WorkshopController::materials().size());
    const int room = WorkshopController::room();
    // A queue that doesn't say what it makes takes nothing more.
    if (under == 0) return;
    // The count includes the material being made, while the cells hold only those that wait. With
    // 3 in the queue, cells 0 and 1 can be replaced, even when there is no room for more.
    if (cell != kNone && cell + 1 < under) WorkshopController::replace(material, cell);
    else if (under < room) MaterialWorkshop::startMakeTool(material);
    // With VIP gone more may wait than there is room for: then nothing is pushed out.
    else if (under < 2 || under > room) CCCommonUtilsForLua::flyHint(getLang("111401"));
    else workshop().pushIn(material);
}
