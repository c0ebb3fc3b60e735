/*
 * Sets up the forging screen of one piece and passes taps and notifications on to the methods that
 * change it. initView stores the item id, builds the price and the colour cells, gives the recipe
 * to materials_ and looks for a queue that already forges this family. m_qid holds the result, by
 * which isForging tells a running forge from a screen still open to choices. onEnter then
 * subscribes to the choices made in other views, starts a tick each second and catches up with
 * what changed while the screen was covered. onTouchBegan decides whether a touch may become a tap
 * for onTap.
 */
#include "game/equipment/NewEquip/EquipmentCreateView.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/EquipmentController.h"
#include "game/equipment/ForgeNotifications.h"
#include "game/equipment/NewEquip/NewEquipMentCreateCell.h"
#include "game/utility/RewardLook.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/CommonText.h"
#include "host/Notifications.h"
#include "host/SoundController.h"
#include "host/UIComponent.h"

namespace {

const ScreenRows screens{{"EquipmentCreateView", creates<&EquipmentCreateView::create>, {1001040}, Shown::Full}};

double effect(int number) { return CCCommonUtilsForLua::getEffectValueByNum(number); }

}  // namespace

std::shared_ptr<EquipmentCreateView> EquipmentCreateView::create(int itemId) {
    auto view = std::make_shared<EquipmentCreateView>();
    // The layout has to be created before initView runs, because initView works on ui from the
    // start.
    return NewEquipMentCreateView_ui::create(*view) && view->initView(itemId) ? view : nullptr;
}

bool EquipmentCreateView::initView(int itemId) {
    const int forge = FunBuildController::getMaxLvBuildByType(FUN_BUILD_FORGE);
    m_itemId = itemId;
    // definition() looks the piece up by m_itemId, so the id has to be stored before this check.
    if (forge == 0 || !definition()) return false;
    for (const CCLoadSpriteType type : {CCLoadSpriteType_GOODS, CCLoadSpriteType_EQUIP})
        CCLoadSprite::loadDynamicResourceByType(type);
    const auto prop = [&](std::string_view field) { return tonumber(fieldOf(m_itemId, field)); };
    isReform = prop("reform") == 1;
    ui->m_pNode4->setVisible(prop("suit_id") != 0 || prop("superior") != 0);
    effects_.emplace(ui->m_particleNode, ui->m_popNode);

    addPicker();
    for (std::size_t i = 0; i < kColors; ++i) {
        // ForgeColor counts from 1 and the array from 0: colour 3 lies at index 2 and stands at x
        // = 200.
        m_colorCellMap[i] = NewEquipMentCreateColorCell::create(static_cast<ForgeColor>(i + 1));
        if (!m_colorCellMap[i]) return false;
        m_colorCellMap[i]->setPosition(static_cast<float>(i) * 100, 0);
        ui->m_colorBarNode->addChild(m_colorCellMap[i]);
    }

    setFollowsChildTouches(true);
    showTexts();
    readCost(FunBuildController::getFunbuildForLua(forge));
    materials_.setRecipe(definition());
    // Until here m_qid is QID_MAX, so readCost above has judged the forge button by the price
    // alone. The showCost in onEnter judges it again with the queue known.
    m_qid = findForge();
    if (isForging()) showForging();
    if (!isForging() || EquipmentController::curCreateCost().empty()) onShowMates();
    onEnterFrame();
    return true;
}

void EquipmentCreateView::showTexts() {
    const EquipInfo piece = definition();
    setTitleName(getLang(isReform ? "221028" : "119012"));
    ui->m_nameLabel->setString(getLang(piece.getName()) + " " + getLang("102203") + " " +
                               std::to_string(piece.getLevel()));
    ui->m_doubleLabel->setString("1x");
    ui->m_stoneLabel->setString("X1");
    ui->m_errorLabel->setString(getLang("119020"));
    CCCommonUtilsForLua::setButtonTitle(ui->m_equipCrtBtn, getLang("119006"));
    constexpr float kIcon = 130;
    itemLook({R_EQUIP, m_itemId}).draw(*ui->m_newEIconNode, {.picture = kIcon});
}

void EquipmentCreateView::readCost(const FunBuildInfo& forge) {
    constexpr int kCheaper = 203, kFaster = 219;
    const EquipInfo piece = definition();
    const auto cost = CCCommonUtilsForLua::splitString(piece.getCost(), ";");
    // The cost reads "type;amount". With any other number of parts m_costResType stays -1, which
    // canPay takes as nothing to pay.
    if (cost.size() == 2) {
        const double reduction = forge.para(2).number() + effect(kCheaper);
        m_costResType = static_cast<int>(tonumber(cost[0]));
        const double base = tonumber(cost[1]);
        // 15 from the forge and 5 from the effect leave 100 - 20 = 80 as the share to pay. The
        // lower bound keeps reductions above 100 from making the price negative.
        m_costRes = std::max(0.0, portion(base, 100 - reduction));
        constexpr float kIcon = 48;
        addPicture(*ui->m_resIconNode,
                   CCLoadSprite::createSprite(CCCommonUtilsForLua::getResourceIconByType(m_costResType)), kIcon);
    }
    // A speed bonus raises the divisor instead of lowering the share: 25 gives 100 of 125, four
    // fifths of the time, so a growing bonus shortens the forging without bringing it to zero.
    ui->m_timeLabel->setString(
        format_time(portion(piece.getTime(), 100, 100 + forge.para(1).number() + effect(kFaster))));
    showCost();
}

bool EquipmentCreateView::canPay() const {
    return m_costResType < 0 || CCCommonUtilsForLua::getCurResourceByType(m_costResType) >= m_costRes;
}

void EquipmentCreateView::showCost() {
    const double held = m_costResType < 0 ? 0 : CCCommonUtilsForLua::getCurResourceByType(m_costResType);
    ui->m_resNumLabel->setString(CC_CMDITOA(held));
    ui->m_resNumLabel->setColor(canPay() ? kEnough : colors::kRed);
    ui->m_costLabel->setString("/" + CC_CMDITOA(m_costRes));
    // Each part of the row is placed by the width of the one before it, so the texts must be set
    // first. A held amount at x = 100 that is 60 wide puts the price at 160.
    ui->m_costLabel->setPositionX(ui->m_resNumLabel->getPositionX() + ui->m_resNumLabel->getContentSize().width);
    ui->m_addResNode->setPositionX(ui->m_costLabel->getPositionX() + ui->m_costLabel->getContentSize().width +
                                   ui->m_addResBtn->getContentSize().width);
    // A running forge keeps the button enabled even when the resource on hand is below the price.
    ui->m_equipCrtBtn->setEnabled(isForging() || canPay());
}

void EquipmentCreateView::onEnter() {
    UIComponent::showEquipOrBagBtn(1);
    CCSafeNotificationCenter::observe(this, {kStonePutOn, kStoneTakenOff}, [this] { UpdateStoneData(); });
    // Counted materials come in here with id and number, from the dialog that
    // EquipmentSelCell::askCount opens. A tapped variant comes through CHANGE_MATE_SEL with its id
    // alone.
    CCSafeNotificationCenter::observe(this, CHANGE_PAPER_SEL, [this](const Value& choice) {
        UpdatePaperData(choice.dictionary().integer("id"), choice.dictionary().integer("num"));
    });
    CCSafeNotificationCenter::observe(this, CHANGE_MATE_SEL,
                                      [this](const Value& id) { afterRefreshData(id.integer()); });
    CCSafeNotificationCenter::observe(this, kDrawingChosen, [this](const Value& id) { onSelectMap(id.integer()); });
    CCSafeNotificationCenter::observe(this, kMaterialReady,
                                      [this](const Value& id) { refreshMateUIByID(id.integer()); });
    CCSafeNotificationCenter::observe(this, EQUIP_CREATE_END, [this] { updateCrtRet(); });
    CCSafeNotificationCenter::observe(this, PAYMENT_COMMAND_RETURN, [this] {
        materials_.recount();
        m_tabView->reloadData();
    });
    scheduleInScene([this](float) { onEnterFrame(); }, 1);
    // The group id is copied into the handler, which therefore doesn't touch the view when it
    // runs. The stone belongs to the group, not the single piece: item 123456 gives group 12345.
    atExit([group = groupId()] {
        UIComponent::showEquipOrBagBtn(0);
        equipment().takeOffStone(group);
    });
    // exchange returns the old value, so the first showing, which initView has just prepared,
    // skips both branches. On a return without a known forge, either a queue has appeared
    // meanwhile, or the counts may be stale and are taken again before the chances are worked out.
    const bool isBack = std::exchange(wasShown_, true);
    if (isBack && !isForging() && findForge() != QID_MAX) {
        // The forging began in the drawing game; covered by it, this screen may have missed it.
        updateCrtRet();
    } else if (isBack && !isForging()) {
        hidePicker();
        materials_.recount();
        onMakeCrtPro();
    }
    showCost();
}

// While the picker is open no touch becomes a tap here, so the slots beneath it don't react; a
// touch outside its list closes it.
bool EquipmentCreateView::onTouchBegan(float x, float y) {
    if (m_touchLock) return false;
    if (!ui->m_selNode->isVisible()) return true;
    if (!ui->m_infoList->isPointInside({x, y})) closePicker();
    return false;
}

// The targets are tried in order and the first hit ends the search: drawing, material slots,
// stone, colour cells. The first three ignore taps while their placeholder is visible, the colour
// cells while m_percentNode is hidden.
void EquipmentCreateView::onTap(float x, float y) {
    const auto isIn = [&](const Node* node) { return node->isShown() && node->isPointInside({x, y}); };
    const auto take = [](std::string_view sound) { SoundController::playEffects(sound); };
    if (m_touchLock) return;
    if (isIn(ui->m_resEquipBG) && !ui->m_noEquip->isVisible()) {
        take("ui_confirm");
        return showSelectMapView();
    }
    for (std::size_t i = 0; i < ForgeMaterials::kSlots; ++i) {
        const SlotNodes slot = nodesOf(i);
        if (!isIn(slot.area) || slot.placeholder->isVisible()) continue;
        take("ui_confirm");
        return changeData(i);
    }
    if (isIn(ui->m_addBlackSprite) && !ui->m_mateSpr1->isVisible()) return addBlackStone();
    for (std::size_t i = 0; i < kColors; ++i) {
        if (!ui->m_percentNode->isVisible() || !m_colorCellMap[i]->isTouchIn(x, y)) continue;
        take("ui_jewel");
        return onRefreshEquipInfo(static_cast<int>(i) + 1);
    }
}

void EquipmentCreateView::onAddResBtnClick() {
    constexpr int kSteel = 200340;
    openDialog("ItemGetMethodView", {kSteel});
}

void EquipmentCreateView::onRandomTipsClick() { openDialog("EquipmentPropertyTips2"); }

void EquipmentCreateView::onOpenDesClick() {
    constexpr float kBelow = 800, kSeconds = 0.2f;
    // The rows are set before the visibility check, so a click while the panel is open renews its
    // content without sliding it in again.
    ui->setTableViewDataSource<NewEquipMentCreateCell>(ui->m_desListTableViewL, m_tableMessages);
    if (ui->m_desLongNode->isVisible()) return;
    ui->m_desLongNode->setVisible(true);
    ui->m_desLongNode->stopAllActions();
    ui->m_desLongNode->setPosition(0, -kBelow);
    ui->m_desLongNode->runAction(actions::moveTo(kSeconds, {}));
}

void EquipmentCreateView::onCloseDesClick() { ui->m_desLongNode->setVisible(false); }
