// The editor's page of equipment: seven slots for the lord, six for a hero, and the pieces that fit the chosen one.
#include <algorithm>
#include <array>

#include "CommonLib/Lang.h"
#include "QuickEquipmentEquipView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/QuickEquipment/QuickEquipmentPage.h"
#include "game/utility/EquipSlots.h"
#include "game/utility/HeroPictures.h"
#include "game/utility/gameConst.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/PlayerPicture.h"

namespace {

constexpr int kSlots = QuickEquipmentController::kSlots, kCrystalSlot = 7;
/// The names of the slots are the texts after this one.
constexpr int kBeforeNames = 119013;

class QuickEquipmentEquipView : public QuickEquipmentPage {
public:
    explicit QuickEquipmentEquipView(const PageParam& param) : QuickEquipmentPage(param) {}
    static std::shared_ptr<QuickEquipmentEquipView> create(const PageParam& param);

    void onShow() override;
    void reset() override;
    void saveData() override;

    void onClickEquip1() { select(1); }
    void onClickEquip2() { select(2); }
    void onClickEquip3() { select(3); }
    void onClickEquip4() { select(4); }
    void onClickEquip5() { select(5); }
    void onClickEquip6() { select(6); }
    void onClickEquip7() { select(kCrystalSlot); }
    void onTakeOffClick();

    std::shared_ptr<QuickEquipmentEquipView_ui> ui;

private:
    static QuickEquipmentController::SlotPieces& pieces(int slot) { return loadouts().getEquipData()[slot - 1]; }
    std::array<EquipSlot, kSlots> slots() const {
        return {EQUIP_SLOT(*ui, 1), EQUIP_SLOT(*ui, 2), EQUIP_SLOT(*ui, 3), EQUIP_SLOT(*ui, 4),
                EQUIP_SLOT(*ui, 5), EQUIP_SLOT(*ui, 6), EQUIP_SLOT(*ui, 7)};
    }
    /// What the preset gives the member there; nothing for an empty slot.
    HeroEquipPreset* wornIn(int slot) const;
    void showBody(float height) const;
    /// The slots leave room for the list.
    void placeList(float height) const;
    void refresh();
    void select(int slot);
    void showList();
    void choose(int slot, const std::string& uuid);
    void putOn(int slot, const std::string& uuid);
    void free(int slot);

    int selected_ = 1;
};

std::shared_ptr<QuickEquipmentEquipView> QuickEquipmentEquipView::create(const PageParam& param) {
    auto page = std::make_shared<QuickEquipmentEquipView>(param);
    const auto ui = CCBReaderLoad<QuickEquipmentEquipView_ui>(*page, 0, param.viewSize);
    if (!ui) return nullptr;
    ui->addTo(*page);
    CCCommonUtilsForLua::setButtonTitle(ui->m_btnTakeOff, getLang("119003"));
    ui->m_viewBg->setVisible(CCLoadSprite::getSF("hero_bg_1.png"));
    const Size ground = ui->m_viewBg->getContentSize();
    ui->m_viewBg->setScale(param.viewSize.width / ground.width, param.viewSize.height / ground.height);
    HeroPictures::loadDynamicHeroResource();
    page->showBody(param.viewSize.height);
    page->placeList(param.viewSize.height);
    return page;
}

void QuickEquipmentEquipView::showBody(float height) const {
    if (!member_.isLord()) {
        ui->m_bodyNode->addChild(HeroManager::createHeroBody(member_.id(), height));
        return;
    }
    constexpr int kLordsPictures = 307;
    CCLoadSprite::doResourceByCommonIndex(kLordsPictures, true);
    CCLoadSprite::loadDynamicResourceByName("HeadIcon_middle");
    const auto lord = CCLoadSprite::createSprite(GlobalData::playerBody());
    if (!lord) return;
    constexpr float kMost = 2, kMiddle = 0.6f;
    lord->setScale(std::min(kMost, height / std::max(1.0f, lord->getContentSize().height)));
    lord->setPositionY(kMiddle * height);
    ui->m_bodyNode->addChild(lord);
}

void QuickEquipmentEquipView::placeList(float height) const {
    constexpr float kHeading = 120, kLeast = 200, kSmallest = 0.8f, kSeventh = 120, kTitle = 38;
    const float slots = ui->m_equipContentNode->getContentSize().height, room = height - slots - kHeading;
    const float scale = std::clamp(1 - (kLeast - room) / slots, kSmallest, 1.0f);
    ui->m_equipContentNode->setScale(scale);
    float top = height - slots * scale;
    ui->m_equip7->setVisible(member_.isLord());
    if (member_.isLord()) top -= kSeventh;
    ui->m_equip7->setPositionY(top + kTitle);
    for (Node* heading : {static_cast<Node*>(ui->m_labelEquipName), static_cast<Node*>(ui->m_btnTakeOff)})
        heading->setPositionY(top + kTitle / 2);
    ui->m_equipListNode->setContentSize({ui->m_equipListNode->getContentSize().width, top});
}

HeroEquipPreset* QuickEquipmentEquipView::wornIn(int slot) const {
    for (auto& [uuid, piece] : pieces(slot)) {
        if (piece.m_on && piece.m_heroId == member_.id()) return &piece;
    }
    return nullptr;
}

void QuickEquipmentEquipView::onShow() {
    loadouts().initEquipData();
    refresh();
    setChanged(false);
}

void QuickEquipmentEquipView::refresh() {
    const auto all = slots();
    for (int slot = 1; slot <= kSlots; ++slot) {
        const HeroEquipPreset* worn = wornIn(slot);
        const EquipSlot& place = all[slot - 1];
        place.show(worn ? worn->equipData : EquipInfo());
        place.frame->setVisible(slot == selected_);
    }
    const HeroEquipPreset* worn = wornIn(selected_);
    ui->m_btnTakeOff->setVisible(worn);
    EquipLines{ui->node_equipContent, ui->node_equipContentCell, ui->txt_equipContentTitle, ui->img_equipContentBg}
        .show(worn ? worn->equipData : EquipInfo());
    ui->m_labelEquipName->setString(
        getLang(selected_ == kCrystalSlot ? "111664" : std::to_string(kBeforeNames + selected_)));
    showList();
}

void QuickEquipmentEquipView::showList() {
    constexpr std::uint8_t kGround = 225;
    constexpr float kAboveList = 38;
    const Size size = ui->m_equipListNode->getContentSize();
    ui->m_equipListNode->removeAllChildren();
    ui->m_equipListNode->addChild(LayerColor::create({0, 0, 0, kGround}, {size.width, size.height + kAboveList}));
    HeroEquipParam param;
    param.heroId = member_.id();
    param.baseNode = ui->m_equipListNode;
    // The panel counts by sites, but for the crystals' slot.
    param.equipType = selected_ == kCrystalSlot ? kCrystalSlot : selected_ - 1;
    param.extendData = pieces(selected_);
    param.equipPutOnFun = [this, slot = selected_](const std::string& uuid) { choose(slot, uuid); };
    ui->m_equipListNode->addChild(createHeroEquipPanel(param));
}

void QuickEquipmentEquipView::select(int slot) {
    if (slot == selected_) return;
    selected_ = slot;
    refresh();
}

void QuickEquipmentEquipView::choose(int slot, const std::string& uuid) {
    const auto* piece = findIn(pieces(slot), uuid);
    if (!piece) return;
    if (!piece->m_on) return putOn(slot, uuid);
    const std::string& owner = piece->m_heroId;
    const std::string name = owner == SettingListPlayerId ? getLang("169702") : getLang(fieldOf(owner, "title"));
    askBefore(getLang("169703", name), tied(this, [this, slot, uuid] { putOn(slot, uuid); }));
}

void QuickEquipmentEquipView::putOn(int slot, const std::string& uuid) {
    auto* piece = findIn(pieces(slot), uuid);
    if (!piece) return;
    free(slot);
    piece->m_on = true;
    piece->m_heroId = member_.id();
    refresh();
    setChanged(true);
}

void QuickEquipmentEquipView::free(int slot) {
    // A stored preset may name several for one slot.
    while (HeroEquipPreset* worn = wornIn(slot)) {
        worn->m_on = false;
        worn->m_heroId.clear();
    }
}

void QuickEquipmentEquipView::onTakeOffClick() {
    free(selected_);
    refresh();
    setChanged(true);
}

void QuickEquipmentEquipView::reset() {
    for (int slot = 1; slot <= kSlots; ++slot) free(slot);
    refresh();
    setChanged(true);
}

void QuickEquipmentEquipView::saveData() {
    if (!checkChanged()) return;
    loadouts().saveSettingData();
    setChanged(false);
}

}  // namespace

std::shared_ptr<QuickEquipmentPage> createEquipPage(const PageParam& param) {
    return QuickEquipmentEquipView::create(param);
}
