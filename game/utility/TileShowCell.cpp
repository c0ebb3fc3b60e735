/*
 * Builds a cell for an event's strip and turns a tap on it into a move to a world tile, or into a
 * hint when there is no tile.
 */
#include "game/utility/TileShowCell.h"

#include "ActivityShowCellModel_ui.h"
#include "CommonLib/NodeHelpers.h"
#include "game/utility/navigation.h"
#include "host/CCLoadSprite.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"

std::shared_ptr<TileShowCell> TileShowCell::create(const Look& look, Place place) {
    constexpr int kSheets = 4;
    CCLoadSprite::doResourceByWorldIndex(kSheets, true);
    auto cell = std::make_shared<TileShowCell>();
    if (!cell->build(look)) return nullptr;
    // The icon is looked for only after build has succeeded, and the last child is the one
    // resized.
    const auto& icons = cell->ui->m_iconNode->getChildren();
    if (place.iconSize > 0 && !icons.empty())
        CCCommonUtilsForLua::setSpriteMaxSize(icons.back().get(), place.iconSize, true);
    cell->place_ = std::move(place);
    cell->setTouchEnabled(true);
    return cell;
}

bool TileShowCell::onTouchBegan(float x, float y) { return isTouchInside(ui->m_touchNode, x, y); }

void TileShowCell::onTouchEnded(float x, float y) {
    if (!isTouchInside(ui->m_touchNode, x, y)) return;
    // `place_.tile` must hold a function, since calling an empty std::function throws.
    if (const int tile = place_.tile(); tile > 0) goToWorldTile(tile);
    else if (!place_.refusal.empty()) CCCommonUtilsForLua::flyHint(place_.refusal);
}
