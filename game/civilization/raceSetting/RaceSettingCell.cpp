/*
 * Fills a row of a card's list and works out how high that row must be. Both sizeOf and
 * refreshCell measure the text that textOf builds, so the height given to the table and the
 * stretched ground follow the same words. A change to the text's width or markup therefore belongs
 * in textOf alone.
 */
#include "game/civilization/raceSetting/RaceSettingCell.h"

#include <array>

#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/ZKHyperlinkText.h"

namespace {

constexpr float kTextWidth = 370, kUsualText = 200;

NodePtr textOf(const RaceFeature& feature) {
    return ZKHyperlinkText::create(
        "<s 18><c ad9d42ff>" + getLang(feature.special) + "<n> <n><c dededeff>" + getLang(feature.desc), kTextWidth);
}

}  // namespace

std::shared_ptr<RaceSettingCell> RaceSettingCell::create() {
    auto cell = std::make_shared<RaceSettingCell>();
    if (!RaceSettingCell_ui::create(*cell)) return nullptr;
    // Noted before refreshCell stretches anything; read later, the growth of one refresh would be
    // added to the next. The middle style's size serves all three styles.
    cell->usualBox_ = cell->ui->m_midDesSprite->getContentSize();
    return cell;
}

Size RaceSettingCell::sizeOf(const RaceFeature& feature) {
    constexpr float kAboveText = 420;
    const NodePtr text = textOf(feature);
    const float height = text ? text->getContentSize().height : 0;
    // A text 200 high keeps the usual 600; one of 250 makes the row 670.
    return {kUsualSize.width, height > kUsualText ? height + kAboveText : kUsualSize.height};
}

void RaceSettingCell::refreshCell(const RaceFeature& feature) const {
    constexpr int kText = 999;
    constexpr Vec2 kTextAt{15, 190};
    constexpr float kMargin = 20;
    if (const auto icon = CCLoadSprite::createSprite(feature.icon + ".png")) {
        ui->m_otherPicNode->removeAllChildren();
        ui->m_otherPicNode->addChild(icon);
    }
    ui->m_nameLabel->setString(getLang(feature.name));
    float grown = 0;
    if (const NodePtr text = textOf(feature)) {
        const float height = text->getContentSize().height;
        // Makes the ground 20 higher than the text, whatever its usual height.
        if (height > kUsualText) grown = height - usualBox_.height + kMargin;
        text->setAnchorPoint(0, 1);
        text->setPosition(kTextAt);
        // A cell may be refreshed again, and the old text would stay beneath the new one.
        ui->node_common->removeChildByTag(kText);
        ui->node_common->addChild(text, 0, kText);
    }
    // Set for short texts too, so that an earlier shift is taken back.
    ui->node_common->setPositionY(grown);

    const std::array<std::pair<Node*, Scale9Sprite*>, 3> styles{
        {{ui->node_mid, ui->m_midDesSprite}, {ui->node_vik, ui->m_vikDesSprite}, {ui->node_jp, ui->m_jpDesSprite}}};
    if (feature.type < 1 || feature.type > static_cast<int>(styles.size())) return;
    for (std::size_t i = 0; i < styles.size(); ++i) {
        const auto& [style, ground] = styles[i];
        const bool isShown = static_cast<int>(i) + 1 == feature.type;
        style->setVisible(isShown);
        if (!isShown) continue;
        ground->setContentSize({usualBox_.width, usualBox_.height + grown});
        style->setPositionY(grown);
    }
}
