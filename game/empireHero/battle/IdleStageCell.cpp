/*
 * Builds a stage's cell from its layout and dresses it for one of three states. show can be called
 * again on the same cell: it sets text, colour, marks and icon anew and clears the old animation
 * first.
 */
#include "game/empireHero/battle/IdleStageCell.h"

#include "CommonLib/Lang.h"
#include "Editor/CustomUtility.h"
#include "engine/Files.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/CommonConfig.h"

std::shared_ptr<IdleStageCell> IdleStageCell::create(Size size, std::function<void()> clicked) {
    auto cell = std::make_shared<IdleStageCell>();
    cell->clicked_ = std::move(clicked);
    const auto ui = CCBReaderLoad<IdleStageCell_ui>(*cell, 0, size);
    if (!ui) return nullptr;
    ui->addTo(*cell);
    return cell;
}

void IdleStageCell::show(const std::string& stage, State state) {
    struct Look {
        const char* text;
        Color3 color;
    };
    constexpr Look kLooks[] = {{"700377", {255, 132, 1}}, {"700375", {97, 210, 225}}, {"700376", {0, 255, 66}}};
    // The rows of kLooks follow the order of State, so Cleared, the second, takes "700375".
    const Look& look = kLooks[static_cast<int>(state)];
    ui->m_pLabel->setString(getLang(look.text));
    ui->m_pLabel->setColor(look.color);
    ui->m_occupNode->setVisible(state == State::Cleared);
    ui->m_battleNode->setVisible(state == State::Idling);

    ui->m_chapterIcon->setFrame(fieldOf(stage, "icon") + ".png");
    // Leaves a margin around the icon: a cell of 150 by 170 gives it 126 by 124.
    fitInto(*ui->m_chapterIcon, {getContentSize().width - 24, getContentSize().height - 46});

    constexpr char kBones[] = "Spine/Rpg/caoren_target.json", kAtlas[] = "rpg_animation/new_monster.atlas";
    ui->m_battleAniNode->removeAllChildren();
    // The old animation is already gone here, so a stage that is no longer idling loses its
    // fighter.
    if (state != State::Idling || !files::findArt(kBones) || !files::findArt(kAtlas)) return;
    constexpr float kSmall = 0.3f;
    ui->m_battleAniNode->setScale(kSmall);
    CustomUtility::createSpine(*ui->m_battleAniNode, kBones, kAtlas, "ui_idle");
}
