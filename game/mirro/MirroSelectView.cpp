// The magic mirror: the player chooses a resource, and the mirror shows a lord who is rich in it.
#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "MagicMirrorCell_ui.h"
#include "MagicMirrorView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/mirro/MirroSelectManager.h"
#include "game/utility/HeadPicture.h"
#include "game/utility/StackedRows.h"
#include "game/utility/navigation.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/FunBuildController.h"
#include "host/HFHeadImgNode.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"
#include "host/WorldController.h"

namespace {

/// The player ticks a resource: its number as text, or "-1" when he takes the tick away.
constexpr Notification kChosen{"MirrorSelect_cell_select"};
// Also what kChosen carries, as text, when no resource is ticked.
constexpr int kNone = -1;

}  // namespace

// One resource in the list. Rows don't know of each other: a tap sends kChosen, every other row
// takes its tick away on hearing it, and the view stores the choice.
class MirroSelectCell : public Layer {
public:
    static std::shared_ptr<MirroSelectCell> create(int searchType, const Node& clickArea);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_selectBg, x, y); }
    bool isTap(const Touch& touch) const override;
    void onTap(float x, float y) override;

    std::shared_ptr<MagicMirrorCell_ui> ui;

private:
    void show();

    // Not owned: the view's list that the row sits in. A tap must also fall inside it.
    const Node* clickArea_ = nullptr;
    int resource_ = kNone;
    int unlockLevel_ = 0;
    /// As the popup found the main city, which may grow behind it.
    bool isLocked_ = false;
};

// Goes through three stages: choosing a resource, searching, and the lord that was found.
// onGoClick starts the search, the reply only fills the lord's card, and update() brings the card
// up once both the count is over and the reply is there. No stage leads back to choosing.
class MirroSelectView : public PopupBaseView {
public:
    static std::shared_ptr<MirroSelectView> create();

    void onGoClick();
    void onClickFAQ() { LuaController::showFAQ(""); }
    void onclickFav();

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override;

    std::shared_ptr<MagicMirrorView_ui> ui;

private:
    void showKinds();
    void choose(int resource);
    void update();
    void setPlayerInfo(const Dictionary& lord);

    int nowSelect_ = kNone;
    // Empty when no mirror was found at opening; onGoClick then gives a hint instead of searching.
    std::string itemUuId_;
    std::string typeDialog_;
    // Ticks of update(), a tenth of a second each, not seconds.
    int countNum_ = 5;
    int countCircle_ = 0;
    bool dataBack_ = false;
    int playerIndex_ = 0;
};

namespace {

const ScreenRows screens{{"MirroSelectView", creates<&MirroSelectView::create>}};

}  // namespace

std::shared_ptr<MirroSelectCell> MirroSelectCell::create(int searchType, const Node& clickArea) {
    auto cell = std::make_shared<MirroSelectCell>();
    if (!MagicMirrorCell_ui::create(*cell)) return nullptr;
    cell->clickArea_ = &clickArea;
    cell->resource_ = searchType;
    cell->unlockLevel_ = mirrors().getUnlockLevelBySearchType(searchType);
    // Equal levels are enough: with 10 needed, a city of 9 is locked and one of 10 is not.
    cell->isLocked_ = FunBuildController::getMainCityLv() < cell->unlockLevel_;
    cell->show();
    return cell;
}

void MirroSelectCell::show() {
    constexpr float kHalf = 0.5F, kGap = 10;
    ui->m_yesSprite->setVisible(false);
    if (const auto picture = CCLoadSprite::createSprite(MirroSelectManager::getPicBySearchType(resource_))) {
        picture->setScale(kHalf);
        ui->m_picNode->addChild(picture);
    }
    ui->m_nameLabel->setString(getLang(MirroSelectManager::getNameBySearchType(resource_)));
    if (!isLocked_) return;
    ui->m_tipLabel->setString(getLang("138021", unlockLevel_));
    ui->m_tipLabel->setPositionX(ui->m_nameLabel->getPositionX() + ui->m_nameLabel->getContentSize().width + kGap);
}

void MirroSelectCell::onEnter() {
    CCSafeNotificationCenter::observe(this, kChosen, [this](const Value& resource) {
        // The row that sent the message hears it too, and keeps its tick because the number is its
        // own; -1 matches no row and clears them all.
        if (resource.integer() != resource_) ui->m_yesSprite->setVisible(false);
    });
}

bool MirroSelectCell::isTap(const Touch& touch) const {
    constexpr float kHeld = 30;
    // Only the way up or down counts, as that is how a list of stacked rows is dragged: 29 is
    // still a tap, 30 is not, and a shift sideways doesn't matter.
    return std::abs(touch.way().y) < kHeld;
}

void MirroSelectCell::onTap(float x, float y) {
    // A row scrolled out of the list's window still has a place on the screen, so the list is
    // tested as well. The finger may also have moved since onTouchBegan.
    if (!isTouchInside(ui->m_selectBg, x, y) || !isTouchInside(clickArea_, x, y)) return;
    if (mirrors().isUsedUp()) return CCCommonUtilsForLua::flyHint(getLang("104745"));
    if (isLocked_) return CCCommonUtilsForLua::flyHint(getLang("104746", unlockLevel_));
    // Tapping a ticked row unticks it and sends -1, which switches the go button off.
    const bool isChosen = !ui->m_yesSprite->isVisible();
    ui->m_yesSprite->setVisible(isChosen);
    CCSafeNotificationCenter::postNotification(kChosen, std::to_string(isChosen ? resource_ : kNone));
}

std::shared_ptr<MirroSelectView> MirroSelectView::create() {
    auto view = std::make_shared<MirroSelectView>();
    if (!MagicMirrorView_ui::create(*view)) return nullptr;
    view->itemUuId_ = ToolController::getToolInfoByIdForLua(kMagicMirror).uuid();
    view->ui->m_goBtn->setEnabled(false);
    view->showKinds();
    return view;
}

void MirroSelectView::onEnter() {
    constexpr float kTick = 0.1F;
    setTouchEnabled(true);
    CCSafeNotificationCenter::observe(this, kChosen, [this](const Value& resource) { choose(resource.integer()); });
    CCSafeNotificationCenter::observe(this, MIRRO_SELECT_REFRESH, [this](const Value& reply) {
        setPlayerInfo(reply.dictionary().dictionary("params"));
    });
    scheduleInScene([this](float) { update(); }, kTick);
}

/// The list gets what the descriptions leave.
void MirroSelectView::showKinds() {
    // With descriptions 60 and 80 high, first is 65 and the list gets 360 - 65 - 80 - 5 = 210.
    // Longer texts can't press it below 10.
    constexpr float kArea = 360, kGap = 5, kLeast = 10;
    const float first = ui->m_descripTTF->getContentSize().height + kGap;
    ui->m_descrip2TTF->setPositionY(ui->m_descripTTF->getPositionY() - first);
    const float rest = kArea - first - ui->m_descrip2TTF->getContentSize().height - kGap;
    ScrollView& list = *ui->m_infoList;
    list.setViewSize({list.getViewSize().width, std::max(kLeast, rest)});
    std::vector<NodePtr> rows;
    for (const MirroSelectType& type : MirroSelectManager::kTypes) {
        if (const auto row = MirroSelectCell::create(type.resource, list)) rows.push_back(row);
    }
    stackRows(list, rows);
}

void MirroSelectView::choose(int resource) {
    nowSelect_ = resource;
    ui->m_goBtn->setEnabled(resource != kNone);
}

void MirroSelectView::onGoClick() {
    if (nowSelect_ == kNone || itemUuId_.empty()) {
        CCCommonUtilsForLua::flyHint(getLang("104743"));
        return;
    }
    typeDialog_ = getLang(MirroSelectManager::getNameBySearchType(nowSelect_));
    MirroSelectManager::searchMirro(nowSelect_, itemUuId_, typeDialog_);
    ui->txt_searchCount->setString(getLang("104747", typeDialog_) + std::to_string(countNum_));
    ui->pic_item->addChild(CCLoadSprite::createSprite(MirroSelectManager::getPicBySearchType(nowSelect_)));
    ui->m_searchNode->setVisible(false);
    // update() does nothing until this node is visible, so the count starts here, at 5.
    ui->node_searching->setVisible(true);
}

/// A glass circles around the resource; what the mirror found shows when the count is over.
void MirroSelectView::update() {
    constexpr float kRadius = 70, kStep = std::numbers::pi_v<float> / 5;
    if (!ui->node_searching->isVisible()) return;
    // Stops at 0 and stays there while the reply is still out; the glass goes on circling.
    countNum_ = std::max(0, countNum_ - 1);
    ui->txt_searchCount->setString(getLang("104747", typeDialog_) +
                                   (countNum_ > 0 ? std::to_string(countNum_) : std::string()));
    const float angle = static_cast<float>(++countCircle_) * kStep;
    // Sine for x and cosine for y put angle 0 straight above the centre. A step is 36 degrees:
    // after five ticks the offset is (0, -70), and after ten, about a second, the glass is back at
    // (0, 70).
    ui->pic_searching->setPosition(ui->pic_item->getPosition() +
                                   Vec2{std::sin(angle) * kRadius, std::cos(angle) * kRadius});
    // Both are needed: a reply after two ticks waits for the fifth, and a late one shows at the
    // next tick after it comes.
    if (countNum_ > 0 || !dataBack_) return;
    ui->node_searching->setVisible(false);
    ui->m_playerNode->setVisible(true);
}

void MirroSelectView::setPlayerInfo(const Dictionary& lord) {
    constexpr float kHead = 100;
    dataBack_ = true;
    ui->m_playerPic->removeAllChildren();
    // The head named by "pic" goes in first; a picture of the lord's own is loaded only when its
    // version counts as uploaded.
    addHead(ui->m_playerPic, lord.text("pic"), kHead);
    const int version = lord.integer("picVer");
    if (HFHeadImgNode::isUploaded(version))
        HFHeadImgNode::create().load(ui->m_playerPic, lord.text("uid"), version, kHead);
    const std::string alliance = lord.text("allianceName");
    ui->m_playerName->setString((alliance.empty() ? "" : "(" + alliance + ")") + lord.text("userName"));
    playerIndex_ = lord.integer("point");
    const Dictionary point = WorldController::getPointByIndex(playerIndex_).dictionary();
    ui->m_playerPoint->setString(getLang("105521", point.integer("x"), point.integer("y")));
    // Measured after the text is set. m_posBG is also the touch area that onTap tests, so this
    // width decides where the link answers.
    const float width = ui->m_playerPoint->getContentSize().width;
    for (Node* link : {static_cast<Node*>(ui->m_posBG), static_cast<Node*>(ui->m_underlineSpr)}) {
        link->setContentSize(width, link->getContentSize().height);
    }
    ui->m_playerTips->setString(getLang("104758"));
}

void MirroSelectView::onTap(float x, float y) {
    // Visibility is asked first, since m_posBG has its place even while the card is hidden.
    if (ui->m_playerNode->isVisible() && isTouchInside(ui->m_posBG, x, y)) return goToWorldTile(playerIndex_);
    if (isTouchInside(ui->m_touchNode, x, y)) return;
    if (ui->node_searching->isVisible()) {
        // A tap can't break off the count. Once it is over and the reply is still out, a tap gives
        // a hint and closes the view.
        if (countNum_ > 0) return;
        CCCommonUtilsForLua::flyHint(getLang("104755"));
    }
    closeSelf();
}

void MirroSelectView::onclickFav() {
    // Closed first, so the favourites don't open on top of this view.
    closeSelf();
    LuaController::openPopViewInLua({{"name", "FavoriteList"}, {"openNum", "3"}});
}
