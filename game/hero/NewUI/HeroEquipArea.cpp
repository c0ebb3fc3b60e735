#include "game/hero/NewUI/HeroEquipArea.h"

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "HeroMainView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/EquipmentController.h"
#include "game/hero/NewUI/NewHeroEquipPanel.h"
#include "host/CCLoadSprite.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/ParticleController.h"

namespace {

constexpr int kNone = -1;
constexpr int kGold = 5;
/// The sites' names are the texts from here on.
constexpr int kFirstName = 119014;
constexpr const char* kQualityFrames[] = {"icon_kuang_bai.png", "icon_kuang_lv.png",    "icon_kuang_lan.png",
                                          "icon_kuang_zi.png",  "icon_kuang_cheng.png", "icon_kuang_jin.png"};

void hint(std::string_view textId) {
    CCCommonUtilsForLua::flyHint(getLang(textId));
}

void addPicture(Node* to, const std::shared_ptr<Sprite>& picture) {
    constexpr float kIcon = 90;
    if (!picture) return;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kIcon);
    to->addChild(picture);
}

void addSuitGlow(Node* to, int color) {
    constexpr float kScale = 1.2f;
    for (int i = 0; i < 3; ++i) {
        const auto glow =
            ParticleController::createParticle((color == kGold ? "LordSuitY_" : "LordSuitO_") + std::to_string(i));
        if (!glow) continue;
        glow->setScale(kScale);
        to->addChild(glow, -1);
    }
}

std::shared_ptr<Label> attribute(const std::string& text, HAlign align, float x, float y) {
    constexpr float kFont = 18;
    constexpr float kWidest = 260;
    auto label = Label::create(text, kFont, "Helvetica");
    label->setAnchorPoint(align == HAlign::Left ? 0 : 1, 0);
    label->setPosition(x, y);
    setMaxScaleXByWidth(label.get(), kWidest);
    return label;
}

}  // namespace

HeroEquipArea::HeroEquipArea(const HeroMainView_ui& ui)
    : ui_(ui),
      slots_{{{ui.m_equipNode1, ui.m_equipClose1, ui.m_equipMark1, ui.m_equipLabel1, ui.m_eLvBg1, ui.m_btnTakeOff1,
               ui.m_selectBg1},
              {ui.m_equipNode2, ui.m_equipClose2, ui.m_equipMark2, ui.m_equipLabel2, ui.m_eLvBg2, ui.m_btnTakeOff2,
               ui.m_selectBg2},
              {ui.m_equipNode3, ui.m_equipClose3, ui.m_equipMark3, ui.m_equipLabel3, ui.m_eLvBg3, ui.m_btnTakeOff3,
               ui.m_selectBg3},
              {ui.m_equipNode4, ui.m_equipClose4, ui.m_equipMark4, ui.m_equipLabel4, ui.m_eLvBg4, ui.m_btnTakeOff4,
               ui.m_selectBg4},
              {ui.m_equipNode5, ui.m_equipClose5, ui.m_equipMark5, ui.m_equipLabel5, ui.m_eLvBg5, ui.m_btnTakeOff5,
               ui.m_selectBg5},
              {ui.m_equipNode6, ui.m_equipClose6, ui.m_equipMark6, ui.m_equipLabel6, ui.m_eLvBg6, ui.m_btnTakeOff6,
               ui.m_selectBg6}}} {
    for (const Slot& slot : slots_) CCCommonUtilsForLua::setButtonTitle(slot.takeOff, getLang("119003"));
}

void HeroEquipArea::show(const HeroPtr& hero) {
    hero_ = hero;
    for (int site = 0; site < kSites; ++site) fill(slots_[static_cast<std::size_t>(site)], site);
    showWorn();
}

void HeroEquipArea::fill(const Slot& slot, int site) const {
    slot.icon->removeAllChildren();
    const EquipInfo worn =
        hero_->isObtain()
            ? EquipmentController::getMyEquipInfoByUuid(EquipmentController::FindOnEquipBySite(site, hero_->id()))
            : EquipInfo();
    slot.closed->setVisible(!worn);
    slot.mark->setVisible(!worn);
    slot.levelGround->setVisible(static_cast<bool>(worn));
    slot.level->setString(worn ? "Lv." + std::to_string(worn.getLevel()) : std::string());
    if (!worn) return;
    const int color = worn.getColor();
    addPicture(slot.icon, CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(color)));
    addPicture(slot.icon,
               CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(worn.getEquipId()), CCLoadSpriteType_EQUIP));
    if (color >= 0 && color <= kGold) addPicture(slot.icon, CCLoadSprite::createSprite(kQualityFrames[color]));
    if (worn.isSuitEquip() && isFunOpenByKey("suit")) addSuitGlow(slot.icon, color);
}

void HeroEquipArea::select(int site) {
    if (!hero_ || !hero_->isObtain()) return;
    if (hero_->state == HeroState::Garrison && !isFunOpenByKey("general_station_equip"))
        hint("169735");
    else if (hero_->state == HeroState::March)
        hint("169706");
    else if (hero_->state == HeroState::Captured)
        hint("169707");
    else if (hero_->state == HeroState::Dead)
        hint("169708");
    else if (!isFunOpenByKey("general_equipment"))
        hint("119023");
    else if (site != selected_) {
        selected_ = site;
        openList();
    }
}

void HeroEquipArea::openList() {
    constexpr std::uint8_t kGround = 153;
    constexpr float kAboveList = 38;
    ui_.m_equipBagNode->setVisible(true);
    ui_.m_expNode->setVisible(false);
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
    param.equipCall = [this, site = selected_](const std::string& uuid) { wear(site, uuid); };
    const auto list = NewHeroEquipPanel::create(param);
    place->addChild(list);
    list_ = list;
    showWorn();
}

void HeroEquipArea::wear(int site, const std::string& uuid) {
    if (waiting_) return;
    waiting_.start(ui_.m_equipBagNode);
    awaited_ = uuid;
    const std::string& heroId = hero_->id();
    EquipmentController::startPutOnEquipment(uuid, EquipmentController::FindOnEquipBySite(site, heroId), heroId);
}

void HeroEquipArea::close() {
    ui_.m_equipBagNode->setVisible(false);
    selected_ = kNone;
    showWorn();
}

void HeroEquipArea::refreshList() {
    if (waiting_) {
        const EquipInfo piece = EquipmentController::getMyEquipInfoByUuid(awaited_);
        if (!piece || (piece.getBeOn() && piece.getHeroId() == hero_->id())) waiting_.stop();
    }
    if (const auto list = list_.lock()) list->refreshView();
}

void HeroEquipArea::showWorn() const {
    constexpr float kBetweenRows = 3;
    constexpr float kBelowTitle = 16;
    for (const Slot& slot : slots_) {
        slot.takeOff->setVisible(false);
        slot.frame->setVisible(false);
    }
    ui_.node_equipContent->setVisible(false);
    if (!isOpen() || !hero_) return;
    const Slot& slot = slots_[static_cast<std::size_t>(selected_)];
    slot.frame->setVisible(true);
    const EquipInfo worn =
        EquipmentController::getMyEquipInfoByUuid(EquipmentController::FindOnEquipBySite(selected_, hero_->id()));
    if (!worn) return;
    slot.takeOff->setVisible(true);
    ui_.node_equipContent->setVisible(true);
    ui_.txt_equipContentTitle->setString(getLang(worn.getName()));

    Node* rows = ui_.node_equipContentCell;
    rows->removeAllChildren();
    const Dictionary lines = worn.showDias();
    float height = 0;
    for (int line = 1; line <= 9; ++line) {
        const std::string number = std::to_string(line);
        if (!lines.has(number)) continue;
        const auto name = attribute(getLang(lines.text(number)), HAlign::Left, 0, height);
        rows->addChild(name);
        rows->addChild(attribute(worn.getBuffStr(line), HAlign::Right, rows->getContentSize().width, height));
        height += name->getContentSize().height + kBetweenRows;
    }
    ui_.txt_equipContentTitle->setPositionY(rows->getPositionY() + height + kBelowTitle);
    const float top = ui_.txt_equipContentTitle->getPositionY() + kBelowTitle;
    ui_.img_equipContentBg->setContentSize({ui_.img_equipContentBg->getContentSize().width, top});
}

void HeroEquipArea::takeOff(int site) const {
    if (!hero_) return;
    EquipmentController::startTakeOffEquipment(EquipmentController::FindOnEquipBySite(site, hero_->id()), hero_->id());
}
