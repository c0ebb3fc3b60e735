// The magic mirror: the player chooses a resource, and the mirror shows a lord who is rich in it.
#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>
#include <vector>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "MagicMirrorCell_ui.h"
#include "MagicMirrorView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/mirro/MirroSelectManager.h"
#include "game/utility/HeadPicture.h"
#include "game/utility/RewardPicture.h"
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

constexpr int kNone = -1;

struct MirrorRow {
    const MirroSelectType* type;
    int unlockLevel;
    bool isChosen;

    bool isLocked() const { return FunBuildController::getMainCityLv() < unlockLevel; }
};

}  // namespace

class MirroSelectCell : public TableViewCell {
public:
    static std::shared_ptr<MirroSelectCell> create(int);

    void refreshCell(const MirrorRow& row, int);

    std::shared_ptr<MagicMirrorCell_ui> ui;
};

class MirroSelectView : public PopupBaseView {
public:
    /// With a lord whom the mirror has found it shows him.
    static std::shared_ptr<MirroSelectView> create(const Dictionary& found);

    void tableCellTouched(TableView*, TableViewCell* cell);
    void onGoClick();
    void onPositionClick() { goToWorldTile(m_playerIndex_); }
    void onClickFAQ() { LuaController::showFAQ(""); }
    void onclickFav();

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override;

    std::shared_ptr<MagicMirrorView_ui> ui;

private:
    static std::vector<MirrorRow> rowsFor(int chosen);
    void choose(int row);
    void update();
    void setPlayerInfo(const Dictionary& lord);

    int chosen_ = kNone;
    std::string m_itemUuId_;
    std::string m_typeDialog_;
    int m_countNum_ = 5;
    int m_countCircle_ = 0;
    bool m_dataBack_ = false;
    int m_playerIndex_ = 0;
};

namespace {

const ScreenRows screens{{"MirroSelectView", creates<&MirroSelectView::create>}};

}  // namespace

std::shared_ptr<MirroSelectCell> MirroSelectCell::create(int) {
    auto cell = std::make_shared<MirroSelectCell>();
    return MagicMirrorCell_ui::create(*cell) ? cell : nullptr;
}

void MirroSelectCell::refreshCell(const MirrorRow& row, int) {
    constexpr float kIcon = 64;
    ui->m_picNode->removeAllChildren();
    addPicture(*ui->m_picNode, CCLoadSprite::createSprite(row.type->picture), kIcon);
    ui->m_nameLabel->setString(getLang(row.type->name));
    ui->m_tipLabel->setString(row.isLocked() ? getLang("138021", row.unlockLevel) : "");
    ui->m_yesSprite->setVisible(row.isChosen);
}

std::shared_ptr<MirroSelectView> MirroSelectView::create(const Dictionary& found) {
    auto view = std::make_shared<MirroSelectView>();
    if (!MagicMirrorView_ui::create(*view)) return nullptr;
    auto& ui = *view->ui;
    view->m_itemUuId_ = ToolController::getToolInfoByIdForLua(kMagicMirror).uuid();
    ui.setTableViewDataSource<MirroSelectCell>(ui.m_infoList, rowsFor(kNone));
    ui.m_goBtn->setEnabled(false);
    if (found.has("point")) {
        view->setPlayerInfo(found);
        ui.m_searchNode->setVisible(false);
        ui.m_playerNode->setVisible(true);
    }
    return view;
}

std::vector<MirrorRow> MirroSelectView::rowsFor(int chosen) {
    std::vector<MirrorRow> result;
    const auto& levels = MirroSelectManager::getInstance().unlockLevels;
    for (std::size_t i = 0; i < levels.size(); ++i) {
        result.push_back({&MirroSelectManager::kTypes[i], levels[i], static_cast<int>(i) == chosen});
    }
    return result;
}

void MirroSelectView::onEnter() {
    constexpr float kTick = 0.1F;
    setTouchEnabled(true);
    CCSafeNotificationCenter::observe(this, MIRRO_SELECT_REFRESH,
                                      [this](const Value& lord) { setPlayerInfo(lord.dictionary()); });
    scheduleInScene([this](float) { update(); }, kTick);
}

// --- Choosing.

void MirroSelectView::tableCellTouched(TableView*, TableViewCell* cell) {
    const int row = cell->getIdx();
    const MirrorRow asked = rowsFor(chosen_)[static_cast<std::size_t>(row)];
    if (MirroSelectManager::getInstance().isUsedUp()) {
        CCCommonUtilsForLua::flyHint(getLang("104745"));
    } else if (asked.isLocked()) {
        CCCommonUtilsForLua::flyHint(getLang("104746", asked.unlockLevel));
    } else {
        choose(row == chosen_ ? kNone : row);
    }
}

void MirroSelectView::choose(int row) {
    chosen_ = row;
    ui->m_goBtn->setEnabled(row != kNone);
    ui->updateTableViewDataSource<MirroSelectCell>(ui->m_infoList, rowsFor(row));
}

void MirroSelectView::onGoClick() {
    if (chosen_ == kNone || m_itemUuId_.empty()) {
        CCCommonUtilsForLua::flyHint(getLang("104743"));
        return;
    }
    constexpr float kIcon = 100;
    const MirroSelectType& type = MirroSelectManager::kTypes[static_cast<std::size_t>(chosen_)];
    m_typeDialog_ = getLang(type.name);
    MirroSelectManager::searchMirro(type, m_itemUuId_, [shown = std::weak_ptr(ref(this))](const Dictionary& lord) {
        // The mirror is used up: whoever closed it too early sees the lord all the same.
        if (shown.expired()) openDialog("MirroSelectView", {lord});
    });
    ui->txt_searchCount->setString(getLang("104747", m_typeDialog_) + std::to_string(m_countNum_));
    addPicture(*ui->pic_item, CCLoadSprite::createSprite(type.picture), kIcon);
    ui->m_searchNode->setVisible(false);
    ui->node_searching->setVisible(true);
}

// --- Searching.

/// A glass circles around the resource; what the mirror found shows when the count is over.
void MirroSelectView::update() {
    constexpr float kRadius = 70, kStep = std::numbers::pi_v<float> / 5;
    if (!ui->node_searching->isVisible()) return;
    m_countNum_ = std::max(0, m_countNum_ - 1);
    ui->txt_searchCount->setString(getLang("104747", m_typeDialog_) +
                                   (m_countNum_ > 0 ? std::to_string(m_countNum_) : std::string()));
    const float angle = static_cast<float>(++m_countCircle_) * kStep;
    ui->pic_searching->setPosition(ui->pic_item->getPosition() +
                                   Vec2{std::sin(angle) * kRadius, std::cos(angle) * kRadius});
    if (m_countNum_ > 0 || !m_dataBack_) return;
    ui->node_searching->setVisible(false);
    ui->m_playerNode->setVisible(true);
}

void MirroSelectView::setPlayerInfo(const Dictionary& lord) {
    constexpr float kHead = 100;
    m_dataBack_ = true;
    ui->m_playerPic->removeAllChildren();
    addHead(ui->m_playerPic, lord.text("pic"), kHead);
    HFHeadImgNode::create().load(ui->m_playerPic, lord.text("uid"), lord.integer("picVer"), kHead);
    const std::string alliance = lord.text("allianceName");
    ui->m_playerName->setString((alliance.empty() ? "" : "(" + alliance + ")") + lord.text("userName"));
    m_playerIndex_ = lord.integer("point");
    const Dictionary point = WorldController::getPointByIndex(m_playerIndex_).dictionary();
    ui->m_playerPoint->setString(getLang("105521", point.integer("x"), point.integer("y")));
    ui->m_underlineSpr->setContentSize(ui->m_playerPoint->getContentSize().width, 2);
    ui->m_playerTips->setString(getLang("104758"));
}

// --- Leaving.

void MirroSelectView::onTap(float x, float y) {
    if (isTouchInside(ui->m_touchNode, x, y)) return;
    if (ui->node_searching->isVisible()) {
        if (m_countNum_ > 0) return;
        CCCommonUtilsForLua::flyHint(getLang("104755"));
    }
    closeSelf();
}

void MirroSelectView::onclickFav() {
    closeSelf();
    LuaController::openPopViewInLua({{"name", "FavoriteList"}, {"openNum", "3"}});
}
