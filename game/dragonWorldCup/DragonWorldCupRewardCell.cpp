/*
 * Builds the block of prizes for a place or a round: a title, and below it one row for each
 * reward. createWorldCupPrize lays out the block and takes its rows from create, which fills a row
 * with the picture, name and amount of its reward. Either returns null when its layout can't be
 * loaded.
 */
#include "game/dragonWorldCup/DragonWorldCupRewardCell.h"

#include "DragonWorldCupPrizeCell_ui.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "game/utility/RewardLook.h"

namespace {

class DragonWorldCupPrizeCell : public Layer {
public:
    std::shared_ptr<DragonWorldCupPrizeCell_ui> ui;
};

}  // namespace

std::shared_ptr<DragonWorldCupRewardCell> DragonWorldCupRewardCell::create(const RewardEntry& reward) {
    auto cell = std::make_shared<DragonWorldCupRewardCell>();
    if (!DragonWorldCupRewardCell_ui::create(*cell)) return nullptr;
    const RewardLook look = prizeLook(reward);
    look.draw(*cell->ui->m_iconNode, {.picture = 50, .ground = 60});
    cell->ui->m_nameTxt->setString(look.name);
    cell->ui->m_numTxt->setString(reward.amountText());
    return cell;
}

void DragonWorldCupRewardCell::setLabelColor(Color3 color) {
    ui->m_nameTxt->setColor(color);
    ui->m_numTxt->setColor(color);
}

NodePtr createWorldCupPrize(const std::string& title, const std::vector<RewardEntry>& rewards) {
    constexpr float kWidth = 600, kTitle = 56, kScale = 1.2f, kRow = 90 * kScale;
    // Two rewards give 56 + 2 * 108 = 272; the loop then starts at 216 and sets the rows at 108
    // and 0, so the last one ends at the lower edge.
    const Size size{kWidth, kTitle + kRow * static_cast<float>(rewards.size())};
    auto prize = std::make_shared<DragonWorldCupPrizeCell>();
    const auto ui = CCBReaderLoad<DragonWorldCupPrizeCell_ui>(*prize, 0, size);
    if (!ui) return nullptr;
    ui->addTo(*prize);
    ui->m_titleTxt->setString(title);
    float y = size.height - kTitle;
    for (const RewardEntry& reward : rewards) {
        const auto row = DragonWorldCupRewardCell::create(reward);
        // A row that fails takes no step down: the others close up, and its space stays free at
        // the bottom.
        if (!row) continue;
        row->setScale(kScale);
        row->setAnchorPoint(0, 0);
        row->setLabelColor(colors::kInk);
        row->setPosition((kWidth - row->getContentSize().width * kScale) / 2, y -= kRow);
        prize->addChild(row);
    }
    return prize;
}
