// The choice of a civilization: a card for each in an endless carousel, and a last one for those to come.
#include <algorithm>
#include <cmath>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "RaceSettingView_new_ui.h"
#include "engine/Control.h"
#include "engine/FollowsDrags.h"
#include "engine/Label.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/raceSetting/RaceChoice.h"
#include "game/civilization/raceSetting/RaceSettingMidCell.h"
#include "game/utility/TableViewCircle.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/DynamicResourceController2.h"

namespace {

constexpr int kMarker = 999;

class RaceSettingView_new : public RaceChoice, public FollowsDrags {
public:
    /// `position` counts the cards from 1 and is a civilization's type; without one the first card shows.
    static std::shared_ptr<RaceSettingView_new> create(int showType, const Value& position);

    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float, float) override { carousel_->setTableTouchEnabled(true); }
    void onTouchCancelled(float, float) override { carousel_->setTableTouchEnabled(true); }

    void onLeftButtonClick() { carousel_->moveNextCell(position_ - 2); }
    void onRightButtonClick() { carousel_->moveNextCell(position_); }
    void onBuyButtonClick() { choose(current(), "race_", *ui->m_buyButton); }

    std::shared_ptr<RaceSettingView_new_ui> ui;

private:
    bool initView(int position);
    void buildCarousel();
    void addDots();
    void refresh();
    const Dictionary& current() const { return cards_[position_ - 1]; }
    /// The last card stands for civilizations to come.
    bool isPlaceholder() const { return position_ == static_cast<int>(cards_.size()); }

    std::vector<Dictionary> cards_;
    int position_ = 1;
    TableViewCircle* carousel_ = nullptr;
    Node* particles_ = nullptr;
    Vec2 start_;
    /// Whether the swipe goes across or along is known by now.
    bool isDecided_ = false;
};

std::shared_ptr<RaceSettingView_new> RaceSettingView_new::create(int showType, const Value& position) {
    auto view = std::make_shared<RaceSettingView_new>();
    view->showType_ = showType;
    view->enforcesNotice_ = true;
    const bool isBuilt =
        RaceSettingView_new_ui::create(*view, ViewType::OwnTitle) && view->initView(position.integer(1));
    return isBuilt ? view : nullptr;
}

bool RaceSettingView_new::initView(int position) {
    constexpr float kIcon = 37;
    if (DynamicResourceController2::checkDynamicResource("race_base"))
        CCLoadSprite::loadDynamicResourceByName("race_base");
    setTouchEnabled(true);
    setFollowsChildTouches(true);
    cards_ = civilizationRows();
    if (cards_.empty() || position < 1) return false;
    cards_.emplace_back();
    position_ = std::min(position, static_cast<int>(cards_.size()));
    clearGuide();
    ui->m_closeButton->setVisible(showType_ == ByPlayer);
    particles_ = addParticleHolder(*ui->m_particleNode);
    ui->m_selectLabel->setString(getLang("190055"));
    ui->m_titleLabel->setString(getLang("5530066"));
    const int item = civilizations().m_changeNeedItemId;
    if (const auto icon = CCLoadSprite::createSprite(fieldOf(item, "icon") + ".png")) {
        CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), kIcon, true);
        ui->node_toolSpr->addChild(icon);
    }
    buildCarousel();
    addDots();
    refresh();
    return true;
}

void RaceSettingView_new::buildCarousel() {
    const Size size = ui->m_middleNode->getContentSize();
    TableViewCircle::Param param;
    param.cellSize = size;
    param.cellNum = static_cast<int>(cards_.size());
    param.cells<RaceSettingMidCell>([this](RaceSettingMidCell& cell, int idx) { cell.refresh(cards_[idx]); },
                                    [size] { return RaceSettingMidCell::create(size); });
    param.cellMoveEvent = [this](TableViewCell*, int item) {
        if (!carousel_) return;
        position_ = item + 1;
        refresh();
    };
    TableViewCircle* const carousel = TableViewCircle::addTo(*ui->m_middleNode, std::move(param));
    carousel->moveNextCell(position_ - 1, true);
    carousel_ = carousel;
}

void RaceSettingView_new::addDots() {
    constexpr float kApart = 50;
    const auto place = [this](int position) {
        return (static_cast<float>(position - 1) - static_cast<float>(cards_.size() - 1) / 2) * kApart;
    };
    for (int i = 1; i <= static_cast<int>(cards_.size()); ++i) {
        if (const auto dot = CCLoadSprite::createSprite("icon_yebiao.png")) {
            dot->setPosition(place(i), 0);
            ui->m_pointNode->addChild(dot, 0, i);
        }
    }
    if (const auto marker = CCLoadSprite::createSprite("icon_yebiao2.png")) {
        marker->setPosition(place(1), 0);
        ui->m_pointNode->addChild(marker, 1, kMarker);
    }
}

void RaceSettingView_new::refresh() {
    Node *marker = ui->m_pointNode->getChildByTag(kMarker), *dot = ui->m_pointNode->getChildByTag(position_);
    if (marker && dot) marker->setPositionX(dot->getPositionX());
    const int type = current().integer("type", 1);
    showRaceParticles(*particles_, type);
    ui->m_labelNode->setVisible(isPlaceholder());
    ui->m_buyNode->setVisible(!isPlaceholder());
    if (isPlaceholder()) {
        ui->m_noLabel->setString(getLang("102515"));
        return;
    }
    const bool isOwn = CivilizationController::getCivilizationType() == type;
    showChoice(type, *ui->m_selectLabel, *ui->node_cost, *ui->m_buyButton);
    ui->m_numLabel->setString(CC_CMDITOA(held()) + "/" + CC_CMDITOA(civilizations().m_changeNeedItemNum));
    ui->m_selectLabel->setString(getLang(isOwn ? "5530085" : "190055"));
}

// A swipe turns the cards, or scrolls the list on a card: never both.

bool RaceSettingView_new::onTouchBegan(float x, float y) {
    isDecided_ = false;
    start_ = carousel_->convertToNodeSpace({x, y});
    return isTouchInside(ui->m_middleNode, x, y);
}

void RaceSettingView_new::onTouchMoved(float x, float y) {
    constexpr float kDecides = 200;
    // In the carousel's points, so that it takes for a drag what hides the price.
    const Vec2 way = carousel_->convertToNodeSpace({x, y}) - start_;
    if (isDecided_ || way.x * way.x + way.y * way.y <= kDecides) return;
    isDecided_ = true;
    if (std::fabs(way.x) <= std::fabs(way.y)) carousel_->setTableTouchEnabled(false);
    // The price shows again with the card the carousel rests at. One still moving doesn't follow the finger.
    else if (carousel_->isHeld()) ui->m_buyNode->setVisible(false);
}

const ScreenRows screens{{"RaceSettingView_new", creates<&RaceSettingView_new::create>, {0, 1}}};

}  // namespace
