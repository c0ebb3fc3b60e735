// The editor's page of equipment: seven slots for the lord, six for a hero, and the pieces that fit the chosen one.
#include <array>

#include "CommonLib/Lang.h"
#include "QuickEquipmentEquipView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/QuickEquipment/QuickEquipmentPage.h"
#include "game/utility/EquipSlots.h"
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

    void onEnter() override {
        // The player may come back with a new piece from the forge.
        QuickEquipmentController::getInstance().listPieces();
        refresh();
    }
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
    void onTakeOffClick1() { takeOff(1); }
    void onTakeOffClick2() { takeOff(2); }
    void onTakeOffClick3() { takeOff(3); }
    void onTakeOffClick4() { takeOff(4); }
    void onTakeOffClick5() { takeOff(5); }
    void onTakeOffClick6() { takeOff(6); }
    void onTakeOffClick7() { takeOff(kCrystalSlot); }

    std::shared_ptr<QuickEquipmentEquipView_ui> ui;

private:
    static QuickEquipmentController::SlotPieces& pieces(int slot) {
        return QuickEquipmentController::getInstance().getEquipData()[static_cast<std::size_t>(slot - 1)];
    }
    std::array<EquipSlot, kSlots> slots() const {
        return {EQUIP_SLOT(*ui, 1), EQUIP_SLOT(*ui, 2), EQUIP_SLOT(*ui, 3), EQUIP_SLOT(*ui, 4),
                EQUIP_SLOT(*ui, 5), EQUIP_SLOT(*ui, 6), EQUIP_SLOT(*ui, 7)};
    }
    /// What the preset gives the member there; nothing for an empty slot.
    HeroEquipPreset* wornIn(int slot) const;
    void showBody(float height);
    void refresh();
    void select(int slot);
    void showList();
    void choose(int slot, const std::string& uuid);
    void putOn(int slot, const std::string& uuid);
    void takeOff(int slot);
    void free(int slot);

    int selected_ = 1;
};

std::shared_ptr<QuickEquipmentEquipView> QuickEquipmentEquipView::create(const PageParam& param) {
    auto page = std::make_shared<QuickEquipmentEquipView>(param);
    const auto ui = CCBReaderLoad<QuickEquipmentEquipView_ui>(*page, 0, param.viewSize);
    if (!ui) return nullptr;
    ui->addTo(*page);
    page->ui->m_equip7->setVisible(page->member_.isLord());
    for (const EquipSlot& slot : page->slots()) CCCommonUtilsForLua::setButtonTitle(slot.takeOff, getLang("119003"));
    page->showBody(page->ui->m_equipContentNode->getContentSize().height);
    return page;
}

void QuickEquipmentEquipView::showBody(float height) {
    NodePtr body;
    if (member_.isLord()) {
        if (const auto picture = CCLoadSprite::createSprite(GlobalData::playerBody())) {
            picture->setAnchorPoint(0.5f, 0);
            constexpr float kBelowSlot = 0.62f;
            picture->setScale(kBelowSlot * height / std::max(1.0f, picture->getContentSize().height));
            body = picture;
        }
    } else {
        body = HeroManager::createHeroBody(member_.id(), height);
    }
    if (body) ui->m_bodyNode->addChild(body);
}

HeroEquipPreset* QuickEquipmentEquipView::wornIn(int slot) const {
    for (auto& [uuid, piece] : pieces(slot)) {
        if (piece.m_on && piece.m_heroId == member_.id()) return &piece;
    }
    return nullptr;
}

void QuickEquipmentEquipView::onShow() {
    QuickEquipmentController::getInstance().initEquipData();
    refresh();
    setChanged(false);
}

void QuickEquipmentEquipView::refresh() {
    const auto all = slots();
    for (int slot = 1; slot <= kSlots; ++slot) {
        const HeroEquipPreset* worn = wornIn(slot);
        const EquipSlot& place = all[static_cast<std::size_t>(slot - 1)];
        place.show(worn ? worn->equipData : EquipInfo());
        place.frame->setVisible(slot == selected_);
        place.takeOff->setVisible(slot == selected_ && worn);
    }
    const HeroEquipPreset* worn = wornIn(selected_);
    EquipLines{ui->node_equipContent, ui->node_equipContentCell, ui->txt_equipContentTitle, ui->img_equipContentBg}
        .show(worn ? worn->equipData : EquipInfo());
    ui->m_labelEquipName->setString(
        getLang(selected_ == kCrystalSlot ? "111664" : std::to_string(kBeforeNames + selected_)));
    showList();
}

void QuickEquipmentEquipView::showList() {
    ui->m_equipListNode->removeAllChildren();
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
    const auto piece = pieces(slot).find(uuid);
    if (piece == pieces(slot).end()) return;
    if (!piece->second.m_on) return putOn(slot, uuid);
    const std::string& owner = piece->second.m_heroId;
    const std::string name =
        owner == SettingListPlayerId ? getLang("169702") : getLang(CCCommonUtilsForLua::getPropById(owner, "title"));
    askBefore(getLang("169703", name), tied(this, [this, slot, uuid] { putOn(slot, uuid); }));
}

void QuickEquipmentEquipView::putOn(int slot, const std::string& uuid) {
    const auto piece = pieces(slot).find(uuid);
    if (piece == pieces(slot).end()) return;
    free(slot);
    piece->second.m_on = true;
    piece->second.m_heroId = member_.id();
    refresh();
    setChanged(true);
}

void QuickEquipmentEquipView::free(int slot) {
    if (HeroEquipPreset* worn = wornIn(slot)) {
        worn->m_on = false;
        worn->m_heroId.clear();
    }
}

void QuickEquipmentEquipView::takeOff(int slot) {
    free(slot);
    refresh();
    setChanged(true);
}

void QuickEquipmentEquipView::reset() {
    for (int slot = 1; slot <= kSlots; ++slot) free(slot);
    refresh();
    setChanged(true);
}

void QuickEquipmentEquipView::saveData() {
    if (checkChanged()) QuickEquipmentController::getInstance().saveSettingData(whenSaved());
}

}  // namespace

std::shared_ptr<QuickEquipmentPage> createEquipPage(const PageParam& param) {
    return QuickEquipmentEquipView::create(param);
}
