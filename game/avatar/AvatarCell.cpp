/*
 * Fills a cell of the grid with the skin at one position of the view's current list, and passes
 * taps back to the view. setData first hides the changing parts, then shows those that the page
 * needs; the view stays the holder of the lists and of the selection. A tap is stored in the view
 * and then announced, so that the other cells on screen can drop their highlight. Once a second
 * the cell also writes the remaining time anew.
 */
#include "game/avatar/AvatarCell.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "game/avatar/AvatarNotifications.h"
#include "game/avatar/AvatarTagCell.h"
#include "game/utility/Skeletons.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/KeyValueStore.h"
#include "host/Notifications.h"
#include "host/ParticleController.h"
#include "host/ToolController.h"

namespace {

/// More of it lies in the bag than when the player last looked. Nothing is new on his first visit.
bool isNew(int type, int itemId, int count) {
    // A count of 3 after a stored 2 is new, while 2 or less is not. Both keys are written by
    // AvatarView::recordAsSeen and have to be spelled the same there.
    return KeyValueStore::boolean("Avatar_atype_showed_" + std::to_string(type)) &&
           count > KeyValueStore::integer("Avatar_item_show_num_by_id_" + std::to_string(itemId));
}

std::string timeLeft(double endTime) { return format_time(endTime - getWorldTime()); }

}  // namespace

// The cell keeps a bare pointer to the view. The caller gets null when the layout can't be built.
std::shared_ptr<AvatarCell> AvatarCell::create(AvatarView* view) {
    auto cell = std::make_shared<AvatarCell>();
    cell->view_ = view;
    if (!AvatarCellNew_ui::create(*cell)) return nullptr;
    cell->setTouchEnabled(true);
    // Touches pass on to the table beneath, so a drag that starts on a cell can still scroll it.
    cell->setSwallowsTouches(false);
    return cell;
}

void AvatarCell::setData(int position) {
    constexpr float kPictureSize = 150;
    position_ = position;
    for (Node* node :
         {static_cast<Node*>(ui->m_haveNode), static_cast<Node*>(ui->m_bottomNode), static_cast<Node*>(ui->m_leftLabel),
          static_cast<Node*>(ui->m_pNode4), static_cast<Node*>(ui->m_redFlag), permanent_.get()}) {
        // permanent_ is null until showPermanent has run once.
        if (node) node->setVisible(false);
    }
    const auto entry = view_->entryAt(position);
    if (!entry) return;
    const AvatarInfo skin = AvatarController::getAvatarInfoByGoodsId(entry->itemId);
    if (view_->page() == AvatarView::PAGE_STORE) {
        showStoreItem(entry->itemId, skin);
    } else {
        showWardrobeEntry(*entry, skin);
    }
    // An entry without a skin is a classic look with its type as the id: type 3 gives
    // avatar_zhanshi_3.png, the picture of the selected tab.
    const std::string name = skin ? skin.getName() : std::to_string(entry->itemId);
    ui->m_sprite->setFrame(CCLoadSprite::loadResource("avatar_zhanshi_" + name + ".png"));
    CCCommonUtilsForLua::setSpriteMaxSize(ui->m_sprite, kPictureSize, true);
    ui->m_selectedSpr->setVisible(view_->isSelected(position));
}

void AvatarCell::showStoreItem(int itemId, const AvatarInfo& skin) {
    ui->m_pNode4->setVisible(true);
    ui->m_haveLabel->setString(getLang("114126"));
    if (!skin) return;
    ui->m_haveNode->setVisible(AvatarController::isAlreadyHave(skin.getItemId()));
    const auto offer = ToolController::getSellItemInfoBySellId(ToolController::getAvatarSellMapIdByItemId(itemId));
    // The store lists the worn skin even when it isn't on sale; such a cell keeps its price
    // hidden.
    if (!offer.isValidToSell()) return;
    ui->m_bottomNode->setVisible(true);
    ui->m_goldIcon->setVisible(true);
    ui->m_goldLabel->setString(CC_CMDITOA(offer.price()));
}

void AvatarCell::showWardrobeEntry(const AvatarViewWardrobeShowInfo& entry, const AvatarInfo& skin) {
    ui->m_haveLabel->setString(getLang("169629"));
    ui->m_leftLabel->setVisible(true);
    ui->m_leftLabel->setString("");
    // The ground of the price is also that of the count and the time.
    ui->m_bottomNode->setVisible(static_cast<bool>(skin));
    ui->m_goldIcon->setVisible(false);
    ui->m_goldLabel->setString("");
    // Status 0 means that nothing is worn, and then the classic look gets the mark.
    const int worn = AvatarController::getActiveStatusByType(view_->activeTag());
    if (entry.isInBag) {
        const ToolInfo item = ToolController::getToolInfoForLua(entry.itemId);
        if (!item) return;
        ui->m_leftLabel->setString(getLang("105546") + CC_CMDITOA(item.getCNT()));
        ui->m_redFlag->setVisible(isNew(skin.getAvatarType(), entry.itemId, item.getCNT()));
    } else if (skin) {
        // A skin without end leaves m_leftLabel empty and has its own label in permanent_.
        if (entry.isYongjiuStatus()) showPermanent();
        else ui->m_leftLabel->setString(timeLeft(entry.endTime));
        ui->m_haveNode->setVisible(skin.getStatusId() == worn);
    } else {
        ui->m_leftLabel->setString(getLang("101474"));
        ui->m_haveNode->setVisible(worn == 0);
    }
}

void AvatarCell::showPermanent() {
    // Built on first need and then kept, since setData can fill the same cell many times.
    if (permanent_) return permanent_->setVisible(true);
    const Size frame = ui->m_selectedSpr->getContentSize();
    permanent_ = Node::create();
    // The bottom middle of the selection frame; the offsets below count from here.
    permanent_->setPosition(frame.width / 2, 0);
    if (auto glow = createDownloadedSkeleton("wardrobe_spine.json", "sk_wardrobe_spine.atlas", "animation")) {
        permanent_->addChild(std::move(glow));
    }
    auto label = Label::create(getLang("101502"), 18);
    label->setColor({255, 233, 108});
    label->setAnchorPoint(0.5f, 0);
    label->setPosition(0, 8);
    permanent_->addChild(std::move(label));
    if (auto stars =
            ParticleController::createFromDownload(files::writablePath() + "/dresource/wardrobe_yongjiu_star")) {
        stars->setPosition(0, 45);
        stars->setScale(1.2f);
        permanent_->addChild(std::move(stars));
    }
    ui->m_mainNode->addChild(permanent_);
}

void AvatarCell::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_AVATARCELL_TOUCHED, [this](const Value& position) {
        ui->m_selectedSpr->setVisible(position.integer() == position_);
    });
    // The count in the bag or the red flag may have changed.
    CCSafeNotificationCenter::observe(this, MSG_TOOL_CHANGE, [this] { setData(position_); });
    showTimeLeft();
    scheduleInScene([this](float) { showTimeLeft(); }, 1);
}

void AvatarCell::showTimeLeft() {
    const auto entry = view_->entryAt(position_);
    // Bag entries show their count in this label, which must not be overwritten. The classic look
    // ends at -1 and so counts as lasting.
    if (view_->page() == AvatarView::PAGE_STORE || !entry || entry->isInBag || entry->isYongjiuStatus()) return;
    ui->m_leftLabel->setString(timeLeft(entry->endTime));
}

bool AvatarCell::onTouchBegan(float x, float y) {
    // The selected cell refuses the touch, so it isn't chosen twice.
    return isTouchInside(ui->m_mainNode, x, y) && !view_->isSelected(position_);
}

void AvatarCell::onTap(float, float) {
    view_->onCellTouched(position_);
    CCSafeNotificationCenter::postNotification(MSG_AVATARCELL_TOUCHED, position_);
}
