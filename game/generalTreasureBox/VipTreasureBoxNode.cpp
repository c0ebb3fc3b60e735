/*
 * Shows up to twelve prizes in a ring and runs a light over those not yet won. startTurnPanel
 * lists these slots and starts the light, setTurnResult notes where it must rest, and the
 * scheduled update speeds it up, lets it wait and slows it down until showPlateResult ends the
 * turn and tells the caller. The light's places are indexes into itemIndexTbl_, not slot numbers,
 * and that list stays as it is for the whole turn. The panel also writes and reads the text in
 * which a wheel is shared.
 */
#include "game/generalTreasureBox/VipTreasureBoxNode.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Tables.h"
#include "VipTreasureBoxNode_ui.h"
#include "VipTreasureSlot_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/Particles.h"
#include "game/utility/gameConst.h"
#include "host/ChatController.h"
#include "host/CommonConfig.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"

class VipTreasureSlot : public Node {
public:
    void show(const VipSlot& slot) const {
        // The same slot is filled again with each new wheel, so the old icon has to go first.
        ui->m_picNode->removeAllChildren();
        ui->m_numText->setString(slot.num);
        ui->m_gotGround->setVisible(slot.hasGot);
        ui->m_hasGotSign->setVisible(slot.hasGot);
        if (slot.id.empty()) return;
        CCCommonUtilsForLua::createGoodsIcon(slot.id, ui->m_picNode, ui->m_picNode->getContentSize());
        for (const int part : {GOODS_ICON_TAG, GOODS_BG_TAG}) {
            if (Node* picture = ui->m_picNode->getChildByTag(part))
                CCCommonUtilsForLua::setSpriteGray(picture, slot.hasGot);
        }
    }

    std::shared_ptr<VipTreasureSlot_ui> ui;
};

namespace {

/// Prizes in a second.
constexpr float kFullSpeed = 13;

/// Clockwise around the middle, from the top left.
Vec2 placeOf(std::size_t slot) {
    // Row 0 is the lowest. Slot 0 has column 0 and row 3, which gives x = 78 and y = 78 + 148 * 3
    // = 522. The slot must be below kVipSlots, which initPanelData ensures for the light by
    // cutting the list.
    constexpr float kFirst = 78, kApart = 148;
    constexpr std::pair<int, int> kPlaces[kVipSlots] = {{0, 3}, {1, 3}, {2, 3}, {3, 3}, {3, 2}, {3, 1},
                                                        {3, 0}, {2, 0}, {1, 0}, {0, 0}, {0, 1}, {0, 2}};
    const auto [column, row] = kPlaces[slot];
    return {kFirst + kApart * static_cast<float>(column), kFirst + kApart * static_cast<float>(row)};
}

bool isNumber(const std::string& text) {
    constexpr std::size_t kLongest = 10;
    // Signs and spaces fail too. Taking the letter as unsigned char matters, because isdigit is
    // undefined for negative values.
    return !text.empty() && text.size() <= kLongest &&
           std::ranges::all_of(text, [](unsigned char letter) { return std::isdigit(letter) != 0; });
}

/// Anybody may have written it: what is no prize leaves its place empty.
std::vector<VipSlot> readShared(std::string_view shared) {
    std::vector<VipSlot> slots;
    for (const auto& fields : splitRows(shared, "|", "X")) {
        if (slots.size() == kVipSlots) break;
        // "200201X5X1" becomes item 200201, number 5, already won. A missing third field, or one
        // other than "1", means not won. A bad row still takes up a place, so that the prizes
        // after it keep theirs.
        const bool isPrize = fields.size() >= 2 && isNumber(fields[0]) && isNumber(fields[1]);
        slots.push_back(isPrize ? VipSlot{fields[0], fields[1], fields.size() > 2 && fields[2] == "1"} : VipSlot{});
    }
    return slots;
}

}  // namespace

std::shared_ptr<VipTreasureBoxNode> VipTreasureBoxNode::create() {
    auto node = std::make_shared<VipTreasureBoxNode>();
    if (!VipTreasureBoxNode_ui::create(*node)) return nullptr;
    for (std::size_t k = 0; k < kVipSlots; ++k) {
        auto slot = std::make_shared<VipTreasureSlot>();
        if (!VipTreasureSlot_ui::create(*slot)) return nullptr;
        slot->setName("m_node" + std::to_string(k + 1));
        slot->setAnchorPoint(0.5f, 0.5f);
        slot->setPosition(placeOf(k));
        // Only a plain pointer is kept. m_slots owns the slot from the next line on, and the
        // pointer must be taken before the move.
        node->slots_.push_back(slot.get());
        node->ui->m_slots->addChild(std::move(slot));
    }
    if (const NodePtr panel = CommonItemDescNode::create()) {
        node->description_ = panel.get();
        panel->setVisible(false);
        node->ui->m_tipNode->addChild(panel);
    }
    node->ui->m_clickBtn_Quick->setVisible(false);
    node->setTouchEnabled(true);
    return node;
}

std::shared_ptr<VipTreasureBoxNode> VipTreasureBoxNode::createShared(std::string_view shared) {
    auto node = create();
    if (!node) return nullptr;
    node->setShareVisible(false);
    node->initPanelDataWidthStr(shared);
    // This also holds for a list with no rows at all, so an empty text gives no panel either.
    const bool isEmpty = std::ranges::all_of(node->panelItemData_, &std::string::empty, &VipSlot::id);
    return isEmpty ? nullptr : node;
}

void VipTreasureBoxNode::initPanelDataWidthStr(std::string_view shared) { initPanelData(readShared(shared)); }

void VipTreasureBoxNode::onEnter() {
    constexpr float kTick = 0.05f;
    scheduleInScene([this](float dt) { update(dt); }, kTick);
}

void VipTreasureBoxNode::initPanelData(std::vector<VipSlot> slots) {
    // Cancels the delayed steps of showPlateResult, which could otherwise set a later turn to Idle
    // and put out its light.
    stopAllActions();
    m_turnState = Step::Idle;
    ui->m_nodeLight->setVisible(false);
    panelItemData_ = std::move(slots);
    // These positions index slots_ and the places of the ring, so there may be no more than
    // twelve.
    panelItemData_.resize(std::min(panelItemData_.size(), kVipSlots));
    for (std::size_t k = 0; k < slots_.size(); ++k)
        slots_[k]->show(k < panelItemData_.size() ? panelItemData_[k] : VipSlot{});
}

void VipTreasureBoxNode::setShareVisible(bool isVisible) const { ui->m_btnShare->setVisible(isVisible); }

void VipTreasureBoxNode::onShareClick() const {
    if (isTurning() || panelItemData_.empty()) return;
    if (!GlobalData::playerInfo().isInAlliance()) return LuaController::flyHint(getLang("106204"));
    std::string shared;
    // A prize 200300 with number 2 that is still to be won becomes "200300X2X0", the form that
    // readShared takes apart again.
    for (const VipSlot& slot : panelItemData_)
        shared += (shared.empty() ? "" : "|") + slot.id + "X" + slot.num + "X" + (slot.hasGot ? "1" : "0");
    ChatController::shareVIPGiftBoxResault(shared);
    LuaController::flyHint(getLang("111137"));
}

void VipTreasureBoxNode::startTurnPanel(std::function<void(bool)> ended) {
    itemIndexTbl_.clear();
    for (std::size_t k = 0; k < panelItemData_.size(); ++k) {
        if (!panelItemData_[k].hasGot) itemIndexTbl_.push_back(k);
    }
    // With nothing left no turn starts and `ended` isn't called. The remainder in update relies on
    // this list not being empty.
    if (itemIndexTbl_.empty()) return;
    stopAllActions();
    ui->m_clickBtn_Quick->setVisible(false);
    describe(nullptr);
    m_turnState = Step::SpeedingUp;
    m_speed = curIndex_ = 0;
    // A result left from the turn before would bring this one to rest on the wrong prize.
    result_.reset();
    ended_ = std::move(ended);
    lightUp(0);
}

void VipTreasureBoxNode::setTurnResult(int slot) {
    // Turns the slot into its place among those left: with indexes 2, 5 and 7 left, slot 6 is
    // index 5 and gets place 1. Slot 0 wraps to a huge number and isn't found.
    const auto place = std::ranges::find(itemIndexTbl_, static_cast<std::size_t>(slot - 1));
    if (place == itemIndexTbl_.end()) return;
    result_ = static_cast<std::size_t>(place - itemIndexTbl_.begin());
    // The next light leaves it out, also when the wheel wasn't drawn anew.
    panelItemData_[*place].hasGot = true;
    ui->m_clickBtn_Quick->setVisible(true);
    // With a single prize left there is nothing to run over, so the turn ends at once.
    if (itemIndexTbl_.size() == 1) showPlateResult(true);
}

void VipTreasureBoxNode::update(float dt) {
    constexpr float kLeastWait = 1, kMostWait = 10;
    if (!isRunning_()) return;
    if (m_turnState == Step::SpeedingUp) {
        // The speed grows by 13 each second, so full speed is reached after about one second.
        m_speed = std::min(m_speed + kFullSpeed * dt, kFullSpeed);
        if (m_speed >= kFullSpeed) m_turnState = Step::Waiting, turnDelayTime = 0;
    } else if (m_turnState == Step::Waiting) {
        // Gives up after ten seconds at full speed without a result, and `ended` then hears false.
        if (turnDelayTime > kMostWait && !result_) return showPlateResult(false);
        // Even an immediate answer lets the light run for a second at full speed. planStop sets a
        // new speed, with which this same tick moves on.
        if (turnDelayTime > kLeastWait && result_) planStop();
        turnDelayTime += dt;
    } else {
        m_speed -= speed_offset * dt;
        distance_ -= m_speed * dt;
        // Ticks are coarse, so either the speed or the distance may run out first. showPlateResult
        // then puts the light exactly on the prize.
        if (m_speed <= 0 || distance_ <= 0) return showPlateResult(true);
    }
    curIndex_ += m_speed * dt;
    // curIndex_ keeps growing over the rounds; the remainder turns it into a place.
    lightUp(static_cast<std::size_t>(curIndex_) % itemIndexTbl_.size());
}

/// The light comes to rest on the prize after four seconds; the fewer prizes are left, the more rounds it runs.
void VipTreasureBoxNode::planStop() {
    constexpr float kSeconds = 4;
    // Take 12 prizes left, result 4 and the light at 20.5. Three rounds give 36 + 4 + 1 = 41, less
    // the 9.5 that remain of 21.5, so 31.5 are still to run. The light then stops at 52, and 52 %
    // 12 is 4.
    const std::size_t left = itemIndexTbl_.size(), rounds = left > 8 ? 3 : left > 4 ? 6 : 10;
    // Places count from 1 here.
    distance_ = static_cast<float>(rounds * left + *result_ + 1) - std::fmod(curIndex_ + 1, static_cast<float>(left));
    // Slowing evenly to 0 covers half of speed times duration, hence the factor 2. A distance of
    // 31.5 needs a speed of 15.75, which drops by about 3.94 each second.
    m_speed = 2 * distance_ / kSeconds;
    speed_offset = m_speed / kSeconds;
    m_turnState = Step::Slowing;
}

void VipTreasureBoxNode::lightUp(std::size_t place) {
    ui->m_nodeLight->setVisible(true);
    ui->m_nodeLight->setPosition(placeOf(itemIndexTbl_[place]));
}

void VipTreasureBoxNode::showPlateResult(bool isShown) {
    constexpr float kPause = 0.2f, kRest = 2;
    constexpr int kEffects = 3;
    ui->m_clickBtn_Quick->setVisible(false);
    m_turnState = Step::Ended;
    m_speed = 0;
    if (isShown && result_) {
        lightUp(*result_);
        playParticles(*ui->m_bigParticleNode, "particle/VIPacket_", kEffects);
    }
    performWithDelay(
        this,
        [this, isShown] {
            // The rest is planned before `ended` runs, because `ended` may call initPanelData,
            // which cancels it. `ended` is called through a copy, since a new startTurnPanel would
            // replace ended_ during the call.
            performWithDelay(
                this,
                [this] {
                    m_turnState = Step::Idle;
                    ui->m_nodeLight->setVisible(false);
                },
                kRest);
            // Whoever started it may draw the wheel anew.
            if (const auto ended = ended_) ended(isShown);
        },
        kPause);
}

bool VipTreasureBoxNode::onTouchBegan(float x, float y) {
    if (isTurning()) return false;
    for (std::size_t k = 0; k < panelItemData_.size(); ++k) {
        // An empty slot has nothing to describe. Returning true below claims the touch, whose end
        // or cancelling hides the description again.
        if (panelItemData_[k].id.empty() || !slots_[k]->isPointInside({x, y})) continue;
        describe(&panelItemData_[k]);
        return true;
    }
    return false;
}

void VipTreasureBoxNode::describe(const VipSlot* slot) const {
    // create goes on without this panel when it can't be made, so the pointer may be null.
    if (!description_) return;
    description_->setVisible(slot != nullptr);
    if (!slot) return;
    CommonItemDescNode::setItemNameAndContent(description_, CCCommonUtilsForLua::getNameById(slot->id),
                                              getLang(fieldOf(slot->id, "description")));
}
