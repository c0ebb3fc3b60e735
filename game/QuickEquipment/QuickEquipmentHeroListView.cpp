// Whom a loadout equips: the lord and every hero of the player's.
#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "HeroHeadCell_ui.h"
#include "QuickEquipmentMainView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/QuickEquipment/QuickEquipmentController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PlayerPicture.h"
#include "host/PopupBaseView.h"

namespace {

class QucikEquipmentHeroCell : public Layer {
public:
    static std::shared_ptr<QucikEquipmentHeroCell> create(const PresetMember& member) {
        auto cell = std::make_shared<QucikEquipmentHeroCell>();
        if (!HeroHeadCell_ui::create(*cell)) return nullptr;
        cell->id_ = member.id();
        for (Node* hidden : {static_cast<Node*>(cell->ui->m_lock), static_cast<Node*>(cell->ui->m_capture),
                             static_cast<Node*>(cell->ui->m_getNode)})
            hidden->setVisible(false);
        const int level = member.isLord() ? GlobalData::playerInfo().level() : member.hero->getLevel();
        cell->ui->m_lvLabel->setString("Lv" + std::to_string(level));
        cell->showName(member.name());
        cell->showHead(member);
        return cell;
    }

    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_touchNode, x, y); }
    /// However far the finger went meanwhile.
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override {
        if (isTouchInside(ui->m_touchNode, x, y)) openFull("QuickEquipmentDetailView", {id_});
    }

    std::shared_ptr<HeroHeadCell_ui> ui;

private:
    /// Beside the level.
    void showName(const std::string& name) const {
        constexpr float kLeft = 70, kWidth = 116, kLevel = 0.75f, kEdge = 12, kFoot = 18;
        ui->m_lvNode->setScale(kLevel);
        ui->m_lvNode->setPosition(kEdge, kFoot);
        ui->m_stateLabel->setString(name);
        ui->m_stateLabel->setAlignment(HAlign::Left);
        ui->m_stateLabel->setDimensions({kWidth, ui->m_stateLabel->getDimensions().height});
        ui->m_stateLabel->setAnchorPoint(0, 0.5f);
        ui->m_stateLabel->setPositionX(kLeft);
    }
    void showHead(const PresetMember& member) {
        constexpr float kLordWidth = 140, kLordAbove = 60, kHero = 1.2f;
        const auto head = member.isLord()
                              ? CCLoadSprite::createSprite(GlobalData::playerHead(), CCLoadSpriteType_HEAD_ICON)
                              : HeroManager::createHeroHead(member.id());
        if (!head) return;
        head->setScale(member.isLord() ? kLordWidth / std::max(1.0f, head->getContentSize().width) : kHero);
        if (member.isLord()) head->setPositionY(kLordAbove);
        ui->m_picNode->addChild(head);
    }

    std::string id_;
};

class QuickEquipmentHeroListView : public PopupBaseView {
public:
    static std::shared_ptr<QuickEquipmentHeroListView> create(int index) {
        auto view = std::make_shared<QuickEquipmentHeroListView>();
        if (!QuickEquipmentMainView_ui::create(*view)) return nullptr;
        constexpr int kPictures = 310;
        CCLoadSprite::doResourceByCommonIndex(kPictures, true);
        view->showGround();
        view->ui->m_descLabel->setString(getLang("9401040"));
        loadouts().setCurIndex(index);
        return view;
    }

    void onEnter() override {
        setTitleName(getLang("9401043"));
        CCSafeNotificationCenter::observe(this, MsgGetQuickEquipmentInfo, [this] { getDataBack(); });
        getDataBack();
    }

    std::shared_ptr<QuickEquipmentMainView_ui> ui;

private:
    void showGround() const {
        constexpr std::string_view kGround = "hero_bg_1.png";
        constexpr float kScale = 2;
        if (!CCLoadSprite::getSF(kGround)) return;
        const auto ground = CCLoadSprite::createSprite(kGround);
        ground->setAnchorPoint(0.5f, 1);
        ground->setScale(kScale);
        ui->m_contentNode->addChild(ground, -1);
    }
    void getDataBack() {
        constexpr int kColumns = 3;
        constexpr float kLeft = 20, kWidth = 200, kHeight = 320;
        const auto& members = loadouts().getHeroList();
        ScrollView& list = *ui->m_infoList;
        list.getContainer()->removeAllChildren();
        const Size area = list.getViewSize();
        const int rows = (static_cast<int>(members.size()) + kColumns - 1) / kColumns;
        const float height = kHeight * static_cast<float>(rows), top = std::max(height, area.height);
        list.setScrollSize({area.width, top});
        for (int row = 1; row <= rows; ++row)
            addBackdrop(*list.getContainer(), top - kHeight * static_cast<float>(row));
        for (int i = 0; i < static_cast<int>(members.size()); ++i) {
            const auto cell = QucikEquipmentHeroCell::create(members[i]);
            if (!cell) continue;
            cell->setName("m_member" + std::to_string(i));
            cell->setPosition(kLeft + kWidth * static_cast<float>(i % kColumns),
                              top - kHeight * static_cast<float>(i / kColumns + 1));
            list.getContainer()->addChild(cell);
        }
        list.setContentOffset(list.minContainerOffset());
        list.setDragEnabled(height > area.height);
    }
    /// A picture and its reflection.
    static void addBackdrop(Node& list, float y) {
        constexpr float kHalf = 320;
        for (const bool isMirrored : {false, true}) {
            const auto picture = CCLoadSprite::createSprite("KIng_picture_05.png");
            if (!picture) return;
            picture->setAnchorPoint(0, 0);
            picture->setFlippedX(isMirrored);
            picture->setPosition(isMirrored ? kHalf : 0, y);
            list.addChild(picture, -1);
        }
    }
};

const ScreenRows screens{
    {"QuickEquipmentHeroListView", creates<&QuickEquipmentHeroListView::create>, {1}, Shown::Full}};

}  // namespace
