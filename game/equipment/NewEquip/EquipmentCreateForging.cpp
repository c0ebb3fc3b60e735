// The chances of the colours, the stone that makes them better, the start of a forging and the running one.
#include <algorithm>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/EquipmentController.h"
#include "game/controller/QueueController.h"
#include "game/equipment/ForgeNotifications.h"
#include "game/equipment/ForgePictures.h"
#include "game/equipment/NewEquip/EquipmentCreateView.h"
#include "game/equipment/NewEquip/NewEquipMentCreateCell.h"
#include "game/utility/Skeletons.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/PopupViewController.h"
#include "host/SoundController.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

// A piece that has to consume another never counts as complete here, whatever materials are laid
// in. For it onMakeCrtPro works out no chances and doesn't bring up the button.
bool EquipmentCreateView::isComplete() const { return materials_.isComplete() && !consumesPiece(); }

bool EquipmentCreateView::consumesPiece() const { return isReform || definition().getCostLv() > 0; }

// Brings chances, strike, button and description into line with what lies in the forge. Whatever
// changes a material, the stone or the drawing has to end here, after its own field is set.
void EquipmentCreateView::onMakeCrtPro() {
    if (!definition()) return;
    const bool isReady = isComplete();
    // While something is missing there are no chances to compare, and the description is that of
    // GOLDEN.
    int likeliest = static_cast<int>(ForgeColor::GOLDEN);
    Array chances;
    if (isReady) {
        // The two lists run side by side, one entry for each slot; -1 marks a slot whose material
        // isn't counted.
        Array chosen, counts;
        for (const ForgeMaterials::Slot& slot : materials_.slots()) {
            chosen.add(slot.chosen);
            counts.add(slot.isCounted ? slot.need : -1);
        }
        chances = EquipmentController::NewMakeEquipmentPro("", chosen, counts, m_stoneId, true);
        likeliest = 1;
        // Colours count from 1 and the chances from 0. A tie stays with the lower colour: of 10,
        // 45 and 45 the second wins, as the third isn't greater.
        for (std::size_t i = 1; i < kColors; ++i) {
            if (chances[i].number() > chances[likeliest - 1].number()) likeliest = static_cast<int>(i) + 1;
        }
        // The strike of the hammer, as heavy as there are materials.
        constexpr const char* kStrikes[] = {"p_1ji", "p_1ji", "p_1ji", "p_2ji", "p_3ji"};
        ui->m_forgeInnerNode2->removeAllChildren();
        // Up to two materials give p_1ji, three p_2ji, four p_3ji; the min keeps more than four
        // within the table.
        if (const NodePtr strike =
                createDownloadedSkeleton("duanzao_ye_face.json", "sk_duanzao_face.atlas",
                                         kStrikes[std::min(chosen.size(), std::size(kStrikes) - 1)], false))
            ui->m_forgeInnerNode2->addChild(strike);
        // It has to be hidePicker: closePicker calls this method again, and the two would never
        // end.
        hidePicker();
    }
    for (std::size_t i = 0; i < kColors; ++i) m_colorCellMap[i]->setChance(chances[i].number());
    // During a forging the button and the cost belong to showForging and onEnterFrame and are left
    // alone.
    if (isReady && !isForging()) {
        ui->m_costNode->setVisible(true);
        ui->m_equipCrtBtn->setVisible(true);
        ui->m_equipCrtBtn->setEnabled(canPay());
        ui->m_errorLabel->setVisible(false);
    }
    onRefreshEquipInfo(likeliest);
}

// The colour counts from 1 and picks a cell by colour - 1, so it must lie between 1 and kColors.
void EquipmentCreateView::onRefreshEquipInfo(int color) {
    m_tableMessages.clear();
    if (!definition()) return;
    ui->m_desNode->setVisible(true);
    for (std::size_t i = 0; i < kColors; ++i) m_colorCellMap[i]->setSelected(static_cast<int>(i) + 1 == color);
    const Node& cell = *m_colorCellMap[color - 1];
    // The cell and the arrow hang under different parents, so the cell's middle goes through world
    // space. Its x alone is used.
    const Vec2 middle = cell.convertToWorldSpace({cell.getContentSize().width / 2, 0});
    ui->m_arrowSprDes->setPositionX(ui->m_desNode->convertToNodeSpace(middle).x);

    const ForgeProperties properties = forgeProperties(m_itemId, color, m_mapSelectId);
    m_tableMessages = properties.lines;
    if (!properties.isUnknown) {
        const std::string title = properties.isPlain ? getLang("900083") : getLang("710056", properties.randomCount);
        ui->m_ranDesTitle->setString(title);
        ui->m_ranDesTitleL->setString(title);
        ui->m_pDesignLabel->setString(properties.isPlain ? " " : getLang("720039"));
        ui->m_desTipBtn->setVisible(!properties.isPlain);
        ui->m_desTipBtnL->setVisible(!properties.isPlain);
    }
    if (!properties.isBroken)
        ui->setTableViewDataSource<NewEquipMentCreateCell>(ui->m_desListTableView, m_tableMessages);
}

void EquipmentCreateView::addBlackStone() {
    if (!definition()) return;
    if (!materials_.admitStone()) return CCCommonUtilsForLua::flyHint(getLang("221030"));
    constexpr float kAbove = 40;
    // A foot at 212.7 is cut to 212 and gives 252, so the dialog gets a whole number.
    const float place = std::floor(ui->m_pNode4->convertToWorldSpace({}).y) + kAbove;
    openDialog("StoneSelectView", {groupId(), place, 1});
}

void EquipmentCreateView::UpdateStoneData() {
    // The stone isn't handed in but read back from the controller's record, the same one that
    // takeOffStone changes. It must be set before the chances are worked out from it.
    m_stoneId = equipment().getPutOnStoneByEquipGroupId(groupId());
    showStone();
    SoundController::playEffects("ui_putonequipment");
    onMakeCrtPro();
}

void EquipmentCreateView::showStone() {
    constexpr float kSize = 75;
    showForgeIcon(*ui->m_iconBlackNode, m_stoneId, kSize);
}

void EquipmentCreateView::onClickEquipCrtBtn() {
    // During a forging the same button speeds it up. This comes before the test of the cost, which
    // is about a new piece and must not block it.
    if (isForging()) return speedUp();
    if (!canPay()) return;
    // The consumed piece's uuid, the rate and the gold aren't set here and go on with the defaults
    // of Forging.
    const EquipmentController::Forging wanted{.itemId = std::to_string(m_itemId),
                                              .materials = materials_.asTexts(),
                                              .stoneId = m_stoneId,
                                              .drawingId = m_mapSelectId};
    // With the drawing game open nothing is started or asked here; the game's view takes over with
    // the chosen materials. No stone is told as an empty text, not as "0".
    if (isFunOpenByKey("equipment_draw_rune")) {
        Array tools;
        for (const std::string& material : wanted.materials) tools.add(material);
        openFull("NewEquipDrawView", {Dictionary{{"itemId", wanted.itemId},
                                                 {"uuid", wanted.consumedUuid},
                                                 {"tools", tools},
                                                 {"rate", wanted.rate},
                                                 {"gold", wanted.gold},
                                                 {"stoneId", m_stoneId == 0 ? "" : std::to_string(m_stoneId)}}});
        return;
    }
    // Holds its own copy, since the player answers after this method has returned.
    const auto start = [wanted] {
        EquipmentController::startCreateEquipment(wanted);
        PopupViewController::removeAllPopupView();
    };
    YesNoDialog::show(getLang("720081"), tied(this, start)).showCancelButton();
}

// Looks at the forge queue that ends first. Its item need not be the one shown: one of the same
// family is enough. QID_MAX stands for no forging of this family.
int EquipmentCreateView::findForge() const {
    const int qid = QueueController::getMinTimeQidByType(TYPE_FORGE);
    if (qid == QID_MAX) return QID_MAX;
    const QueueInfo queue = QueueController::allQueuesInfo(qid);
    const auto item = static_cast<int>(tonumber(QueueController::getItemId(queue)));
    return ForgeMaterials::familyOf(item) == ForgeMaterials::familyOf(m_itemId) ? qid : QID_MAX;
}

// endForging takes back the title, the two nodes and the shift made here, so a change in one needs
// its match in the other.
void EquipmentCreateView::showForging() {
    constexpr float kAside = -150;
    CCCommonUtilsForLua::setButtonTitle(ui->m_equipCrtBtn, "");
    ui->m_equipCrtBtn->setVisible(true);
    ui->m_errorLabel->setVisible(false);
    ui->m_infoNode->setVisible(true);
    ui->m_speedNode->setVisible(true);
    ui->m_createNode->setPositionX(kAside);
}

void EquipmentCreateView::endForging() {
    // Comes first: onShowMates ends in onMakeCrtPro, which doesn't bring back the button while a
    // forging seems to run.
    m_qid = QID_MAX;
    for (Node* node :
         {static_cast<Node*>(ui->m_barNode), static_cast<Node*>(ui->m_infoNode), static_cast<Node*>(ui->m_speedNode)})
        node->setVisible(false);
    ui->m_createNode->setPositionX(0);
    CCCommonUtilsForLua::setButtonTitle(ui->m_equipCrtBtn, getLang("119006"));
    ui->m_costNode->setVisible(true);
    onShowMates();
    // What has burnt with the piece can't go in again.
    const auto isSpent = [](int item) { return item != 0 && ToolController::getToolInfoForLua(item).getCNT() <= 0; };
    if (isSpent(m_mapSelectId)) CCSafeNotificationCenter::postNotification(kDrawingChosen, 0);
    if (isSpent(m_stoneId)) takeOffStone();
    // The old effects go before the closing one starts; the other way round it would be wiped out
    // with them.
    removeParticle();
    effects_->playCrtEndParticle();
}

void EquipmentCreateView::removeParticle() {
    effects_->removeParticle();
    for (Node* node : {ui->m_pNodeCenter, ui->m_pNodeEquip, ui->m_pNodeSL, ui->m_pNodeSR, ui->m_pNodeLL, ui->m_pNodeLR})
        node->removeAllChildren();
}

void EquipmentCreateView::speedUp() {
    if (!isForging()) return;
    // The queue's id is copied, as m_qid may have changed by the time the player agrees. The price
    // is worked out at that moment too, since it depends on the time left.
    QueueController::askToFinish(m_qid, getLang("forge_speed_up"), [qid = m_qid] {
        const int gold = QueueController::goldToFinish(qid);
        if (hasGold(gold)) QueueController::startCCDQueue(qid, gold);
    });
}

void EquipmentCreateView::onEnterFrame() {
    if (!isForging()) return;
    const QueueInfo queue = QueueController::allQueuesInfo(m_qid);
    const double now = getWorldTime();
    // A queue without a start would count from 0, and the bar would stand near 100 from the first
    // frame.
    if (queue && queue.startTime() == 0) queue.setStartTime(now);
    // At least a second, so that the division below never meets 0.
    const double whole = std::max(1.0, queue.finishTime() - queue.startTime());
    const double left = std::max(0.0, queue.finishTime() - now);
    if (left <= 0) return endForging();
    ui->m_barNode->setVisible(true);
    ui->m_costNode->setVisible(false);
    // With 200 seconds in all and 50 left the bar stands at 75. The min keeps it from going below
    // 0 when more is left than the whole.
    ui->m_timeBar->setPercentage(static_cast<float>(100 * (1 - std::min(1.0, left / whole))));
    ui->m_barLabel->setString(format_time(left));
    ui->m_inBtnGoldNum->setString(CCCommonUtilsForLua::getGoldByTime(left));
}

void EquipmentCreateView::updateCrtRet() {
    removeParticle();
    effects_->showParticle();
    showParticleCenter();
    SoundController::playEffects("ui_blacksmith");
    // Taken before m_qid is overwritten. endForging then runs when a forging has really ended, and
    // its closing effect doesn't play on a screen that had none.
    const bool wasForging = isForging();
    m_qid = findForge();
    if (isForging()) showForging();
    else if (wasForging) endForging();
    showCost();
    ui->m_equipCrtBtn->setEnabled(true);
    ui->m_resNumLabel->setColor(kEnough);
    // Fills bar, time and price at once, without waiting for the next frame.
    onEnterFrame();
}

// Goes by the first forge queue and not by m_qid, so the fire also burns for a piece of another
// family.
void EquipmentCreateView::showParticleCenter() {
    const int qid = QueueController::getMinTimeQidByType(TYPE_FORGE);
    if (qid == QID_MAX) return;
    const EquipInfo piece =
        EquipmentController::getEquipInfoById(QueueController::getItemId(QueueController::allQueuesInfo(qid)));
    if (!piece) return;
    const std::pair<Node*, const char*> places[] = {{ui->m_pNodeSL, "Forge_SL"},
                                                    {ui->m_pNodeSR, "Forge_SR"},
                                                    {ui->m_pNodeLL, "Forge_LL"},
                                                    {ui->m_pNodeLR, "Forge_LR"}};
    ForgeEffects::showIn(*ui->m_pNodeCenter, "Forge_cent");
    if (piece.getCostLv() > 0) ForgeEffects::showIn(*ui->m_pNodeEquip, "Forge_equip");
    for (std::size_t i = 0; i < std::size(places); ++i) {
        // One side burns for each material of the piece: two materials light Forge_SL and
        // Forge_SR.
        if (i < piece.mateVec().size()) ForgeEffects::showIn(*places[i].first, places[i].second);
    }
}
