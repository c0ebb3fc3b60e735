/*
 * Draws one row of the choice list: a header with icon, name and tick, and under it a line for
 * each reward while the row is open. The row owns no state of the choice. It reads a BoxChoice
 * that belongs to the SelectInNView, and hands taps back to that view, which changes the choice
 * and refreshes the list. The height is worked out in one place, linesHeight, for both the table
 * and the drawing.
 */
#include "game/CommonPopup/SelectInNCell.h"

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "SelectInNResCell_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardLook.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"

namespace {

constexpr float kWidth = 560;
constexpr float kHeader = 90;
constexpr float kLine = 46;
constexpr float kMargin = 10;

// Three rewards take 46 * 3 + 10 = 148. With none the margin goes too, so a closed row is exactly
// as high as its header.
float linesHeight(const BoxChoice& choice) {
    return choice.rewards.empty() ? 0 : kLine * static_cast<float>(choice.rewards.size()) + kMargin;
}

/// One thing that a reward holds.
class SelectInNViewRewardCell : public Layer {
public:
    static std::shared_ptr<SelectInNViewRewardCell> create(const RewardEntry& reward) {
        auto cell = std::make_shared<SelectInNViewRewardCell>();
        if (!SelectInNResCell_ui::create(*cell)) return nullptr;
        cell->show(reward);
        return cell;
    }

    std::shared_ptr<SelectInNResCell_ui> ui;

private:
    void show(const RewardEntry& reward) {
        constexpr float kIcon = 34;
        constexpr float kGround = 0.4F;
        const RewardLook look = prizeLook(reward);
        ui->m_resNameLabel->setString(look.name + reward.amountText(" X"));
        hudParts::addScaled(*ui->m_colorBg, CCCommonUtilsForLua::getToolBgByColor(look.color), kGround, {});
        addPicture(*ui->m_resIconNode, CCLoadSprite::createSprite(look.icon), kIcon);
    }
};

}  // namespace

std::shared_ptr<SelectInNViewBigCell> SelectInNViewBigCell::create() {
    auto cell = std::make_shared<SelectInNViewBigCell>();
    if (!SelectInNCell_ui::create(*cell, ViewType::OwnTitle)) return nullptr;
    const auto lines = Node::create();
    cell->addChild(lines, 1);
    cell->lines_ = lines.get();
    cell->setSwallowsTouches(false);
    return cell;
}

// Has to agree with the content size set in refreshCell, or rows would overlap or leave gaps. With
// three rewards both give 560 by 238.
Size SelectInNViewBigCell::sizeOf(const Row& row) { return {kWidth, kHeader + linesHeight(*row.choice)}; }

void SelectInNViewBigCell::refreshCell(const Row& row) {
    constexpr float kIcon = 64;
    constexpr float kDown = 90;
    // Copies two borrowed pointers: the choice and the view must outlive the row's use of them.
    row_ = row;
    const BoxChoice& choice = *row.choice;
    // A row still waiting for its rewards is drawn as closed, since it has no lines to show yet.
    const bool isOpen = choice.open && !choice.waiting;
    ui->m_boxNameLabel->setString(getLang(choice.name));
    ui->m_chanceLabel->setString(getLang("175202"));
    ui->m_chanceLabel->setVisible(isOpen);
    // Open, the name moves up from 45 to 58.5 to make room for the chance label.
    ui->m_boxNameLabel->setPositionY(isOpen ? kHeader * 0.65F : kHeader / 2);
    ui->m_yesSprite->setVisible(choice.selected);
    ui->m_arrowsSprite->setRotation(isOpen ? kDown : -kDown);
    // The row may be refreshed many times; without this the icons would pile up.
    ui->m_iconSprite->removeAllChildren();
    addPicture(*ui->m_iconSprite, CCLoadSprite::createSprite(choice.icon + ".png"), kIcon);

    const float extra = linesHeight(choice);
    setContentSize(kWidth, kHeader + extra);
    // The lines fill the row from 0 upwards, so the header is lifted by their height to stay on
    // top.
    ui->nodeccb->setPosition(0, extra);
    ui->m_bgSprite->setContentSize({kWidth, kHeader + extra - 4});
    lines_->removeAllChildren();
    for (const RewardEntry& reward : choice.rewards) {
        const auto line = SelectInNViewRewardCell::create(reward);
        if (!line) continue;
        // Counts the lines already added, so one that could not be built leaves no gap. The first
        // reward lies lowest: 0, then 46, then 92.
        line->setPosition(0, kLine * static_cast<float>(lines_->getChildren().size()));
        lines_->addChild(line);
    }
}

// Before the first refresh there is no choice to point to, and a waiting row takes no touch, so it
// can't be asked for twice.
bool SelectInNViewBigCell::onTouchBegan(float x, float y) {
    return row_.choice && !row_.choice->waiting && isPointInside({x, y});
}

void SelectInNViewBigCell::onTap(float x, float y) {
    // The list is drawn anew by either.
    const std::string id = row_.choice->id;
    // The tick box goes first, because a tap on it may also lie within the ground, which would
    // open the row instead.
    if (isTouchInside(ui->m_yesBg, x, y)) row_.box->updateSelect(id);
    else if (isTouchInside(ui->m_bgSprite, x, y)) row_.box->open(id);
}
