/*
 * Runs the full screen in which skins are bought, worn and tried on. build makes the tables and
 * gathers the store; the wardrobe is gathered on each change to its page. Positions count from 1,
 * and lists, tabs and selections are kept apart for the two pages, with page_ deciding which of
 * them the methods use. A choice is stored, previewed by a message and shown in the top panel,
 * while wearing a skin sends a request whose answer gathers the wardrobe anew. Behind the panels,
 * the city and a world map change places under clouds.
 */
#include "game/avatar/AvatarView.h"

#include <algorithm>

#include "CloudLua_ui.h"
#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/AnimationManager.h"
#include "engine/Director.h"
#include "engine/LayoutSchema.h"
#include "game/avatar/AvatarCell.h"
#include "game/avatar/AvatarNotifications.h"
#include "game/avatar/AvatarTagCell.h"
#include "game/utility/TableViewExt.h"
#include "game/utility/TableViewMultiCol.h"
#include "host/BuildingType.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/DynamicResourceController2.h"
#include "host/GameClock.h"
#include "host/ImperialScene.h"
#include "host/ImperialTouchHandler.h"
#include "host/KeyValueStore.h"
#include "host/Notifications.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"
#include "host/VirtualWorld.h"

namespace {

constexpr auto kArt = "avatar_icon";
constexpr int kColumns = 3;
constexpr Size kCell{213, 202}, kTab{151, 82};
// Both lie below zero and so behind the screen's own parts, with the clouds above the world.
constexpr int kWorldOrder = -2000, kCloudOrder = -1000;

/// A bank of clouds that covers the scene while it changes.
class Cloud : public Layer {
public:
    static std::shared_ptr<Cloud> create() {
        auto cloud = std::make_shared<Cloud>();
        return CloudLua_ui::create(*cloud) ? cloud : nullptr;
    }
    std::shared_ptr<CloudLua_ui> ui;
};

void play(Node& cloudNode, std::string_view sequence) {
    for (const NodePtr& child : cloudNode.getChildren()) {
        // The cast holds because changeScene puts nothing but a Cloud into this node.
        static_cast<Cloud&>(*child).ui->mAnimationManager->runAnimationsForSequenceNamed(sequence);
    }
}

// For a classic look the type is sent in place of an item id.
void preview(int itemId) { CCSafeNotificationCenter::postNotification(MSG_TMP_SKIN_CHANGE, std::to_string(itemId)); }

/// Skins of these types are seen on the world map.
bool isSeenInWorld(int type) {
    return type == AvatarType_March || type == AvatarType_ChatBg || type == AvatarType_Nameplate ||
           type == AvatarType_CastleEffect || type == AvatarType_Wings;
}

template <class Lists>
std::vector<int> typesOf(const Lists& lists) {
    std::vector<int> types;
    for (int type = AvatarType_Castle; type < AvatarType_MAX; ++type) {
        if (lists.contains(type)) types.push_back(type);
    }
    return types;
}

AvatarSellItem offerOf(int sellId) { return ToolController::getSellItemInfoBySellId(sellId); }

const ScreenRows screens{
    {"AvatarView", creates<&AvatarView::create>, {}, Shown::Full},
};

}  // namespace

std::shared_ptr<AvatarView> AvatarView::create() {
    if (!DynamicResourceController2::checkDynamicResource(kArt)) {
        CCCommonUtilsForLua::flyHint(getLang("E100091"));
        return nullptr;
    }
    CCLoadSprite::loadDynamicResourceByName(kArt);
    auto view = std::make_shared<AvatarView>();
    // build needs the parts of the layout, so it runs only after that was made; if either fails,
    // no view is handed out.
    return AvatarViewNew_ui::create(*view, ViewType::Trade) && view->build() ? view : nullptr;
}

bool AvatarView::build() {
    const host::ImperialScene city = host::ImperialScene::getInstance();
    if (!city) return false;
    setModelLayerDisplay(false);
    setTitleName(getLang("111900"));
    const bool isTablet = CCCommonUtilsForLua::isIosAndroidPad();
    // On a tablet the layout may have scaled the whole screen already.
    const float scale = (isTablet ? layout::kTabletScale : 1) / getScale();
    for (Node** node : {&worldNode_, &cloudNode_}) {
        NodePtr made = Node::create();
        // The view's own scale is divided out: when that is 2, a phone gets 0.5 here, which makes
        // 1 on screen.
        made->setScale(scale);
        *node = made.get();
        // The view owns the node from here on; the member is a bare pointer to it.
        addChild(std::move(made), node == &worldNode_ ? kWorldOrder : kCloudOrder);
    }
    worldNode_->setPositionX(-100 * scale);

    setTouchEnabled(true);
    setNeedCheckUpperAllAtOneceListenner(true);
    touchHandler_ = ImperialTouchHandler::create();
    if (touchHandler_) {
        touchHandler_->setAnchorPoint(0, 0);
        touchHandler_->setContentSize(640, 800);
        ui->m_imperialTouchNode->addChild(touchHandler_);
    }
    ui->m_tipNode->setVisible(false);
    buildGrid();
    buildTabs();
    // The tables above ask for their counts through callbacks and find nothing until now; onEnter
    // reloads them.
    gatherStore();

    CCSafeNotificationCenter::postNotification(MSG_MAIN_SCENCE_SAVEPOS);
    city.setUnMoveScence(false);
    city.onMoveToBuildAndOpen(FUN_BUILD_MAIN_CITY_ID, 7);
    return true;
}

void AvatarView::buildGrid() {
    // The grid counts from 0 and the positions from 1. The count is asked through a callback, so
    // the same grid serves both pages and each type.
    grid_ = TableViewMultiCol::addTo<AvatarCell>(
        *ui->m_listNode, {kCell, kColumns, [this] { return countOf(activeTag()); }},
        [](AvatarCell& cell, int index) { cell.setData(index + 1); }, [this] { return AvatarCell::create(this); });
}

void AvatarView::buildTabs() {
    TableViewExt::Param param;
    param.cellSize = kTab;
    param.numFunc = [this] { return tags().size(); };
    param.cells<AvatarTagCell>([this](AvatarTagCell& cell, int idx) { cell.setData(tags()[idx]); },
                               [this] { return AvatarTagCell::create(this); });
    tabs_ = TableViewExt::addTo(*ui->m_tagNode, std::move(param));
}

// A type without a list counts as empty, which lets entryAt use at() after its range check.
int AvatarView::countOf(int type) const {
    if (isStore()) {
        const auto* items = findIn(storeData_, type);
        return items ? static_cast<int>(items->size()) : 0;
    }
    const auto* entries = findIn(wardrobeData_, type);
    return entries ? static_cast<int>(entries->size()) : 0;
}

int AvatarView::selectedIndex(int type) const {
    const Selections& selections = isStore() ? activeStoreIndexTable_ : activeWardrobeIndexTable_;
    return valueIn(selections, type);
}

std::optional<AvatarViewWardrobeShowInfo> AvatarView::entryAt(int position) const {
    if (position < 1 || position > countOf(activeTag())) return {};
    const auto index = static_cast<std::size_t>(position - 1);
    if (!isStore()) return wardrobeData_.at(activeTag())[index];
    AvatarViewWardrobeShowInfo entry;
    entry.itemId = storeData_.at(activeTag())[index];
    return entry;
}

std::optional<AvatarViewWardrobeShowInfo> AvatarView::selectedEntry() const {
    return entryAt(selectedIndex(activeTag()));
}

int AvatarView::selectedItem(int type) const {
    const int index = selectedIndex(type);
    // Without a valid choice the type stands for its classic look: type 3 with no selection gives
    // 3.
    if (index < 1 || index > countOf(type)) return type;
    const auto at = static_cast<std::size_t>(index - 1);
    return isStore() ? storeData_.at(type)[at] : wardrobeData_.at(type)[at].itemId;
}

void AvatarView::gatherStore() {
    storeData_ = AvatarController::getAllATypeAndSellItemsInStore();
    storeTags_ = typesOf(storeData_);
    fixSelection();
}

void AvatarView::gatherWardrobe() {
    wardrobeData_ = AvatarController::getAllATypeAndItemsInWardrobe();
    for (auto& [type, entries] : wardrobeData_) {
        // Entries without end move ahead and keep their order: classic, worn for a time, owned for
        // good, bag becomes classic, owned for good, worn for a time, bag.
        std::stable_partition(entries.begin(), entries.end(),
                              [](const auto& entry) { return entry.isYongjiuStatus(); });
    }
    wardrobeTags_ = typesOf(wardrobeData_);
    fixSelection();
}

/// The second entry is the first that is no classic look.
void AvatarView::fixSelection() {
    int& active = isStore() ? activeStoreTag_ : activeWardrobeTag_;
    Selections& selections = isStore() ? activeStoreIndexTable_ : activeWardrobeIndexTable_;
    if (!tags().empty() && std::find(tags().begin(), tags().end(), active) == tags().end()) active = tags().front();
    for (const int type : tags()) {
        const int count = countOf(type);
        int& selected = selections[type];
        // A valid choice stays. Otherwise 5 entries give 2, one gives 1 and none gives 0.
        if (selected < 1 || selected > count) selected = std::min(count, 2);
    }
}

void AvatarView::refreshView() {
    refreshTopPanel();
    reloadGrid();
    tabs_->reloadData();
    previewAll();
}

void AvatarView::reloadGrid() { grid_->reloadData(); }

void AvatarView::previewAll() const {
    // A type without a choice sends its own number, which asks for the classic look.
    for (int type = AvatarType_Castle; type < AvatarType_MAX; ++type) preview(selectedItem(type));
}

void AvatarView::refreshTopPanel() {
    // The texts are blanked first because the branches below may return early and fill in just
    // what applies.
    ui->m_noLabel->setString("");
    ui->m_lineNode->setVisible(true);
    for (Label* label : {ui->m_label2, ui->m_label3, ui->m_label4}) label->setString("");
    ui->m_btn->setVisible(false);
    // wear switches the button off once it has sent a request.
    ui->m_btn->setEnabled(true);
    if (isStore()) {
        showStoreItem();
    } else {
        showWardrobeEntry();
    }
    showSceneState();
    // The two pictures and m_label6 name the page that a tap leads to, the title the current one.
    ui->m_storeSpr->setVisible(!isStore());
    ui->m_wardrobeSpr->setVisible(isStore());
    ui->m_label6->setString(getLang(isStore() ? "111901" : "111900"));
    setTitleName(getLang(isStore() ? "111900" : "111901"));
    // Comes last since m_label4 is placed by the height of m_label3's new text.
    showTime();
}

void AvatarView::showTexts(int itemId) {
    const auto texts = splitString(fieldOf(itemId, "skin"), ";");
    // The field holds two text keys with a semicolon between them; with fewer, both labels stay
    // empty.
    if (texts.size() < 2) return;
    ui->m_label2->setString(getLang(texts[0]));
    ui->m_label3->setString(getLang(texts[1]));
}

void AvatarView::showStoreItem() {
    CCCommonUtilsForLua::setButtonTitle(ui->m_btn, getLang("162013"));
    const int item = selectedItem(activeTag());
    // A number below the item ids is a type, so the classic look is chosen and there is nothing to
    // buy.
    if (item < AVATAR_ITEM_IDS) {
        ui->m_label2->setString(getLang("101474"));
        ui->m_label3->setString(getLang("101474"));
        return;
    }
    showTexts(item);
    if (const std::string text = ui->m_label3->getString(); !text.empty())
        ui->m_label3->setString(text + "\n" + getLang("9401142"));
    ui->m_btn->setVisible(offerOf(ToolController::getAvatarSellMapIdByItemId(item)).isValidToSell());
}

void AvatarView::showWardrobeEntry() {
    CCCommonUtilsForLua::setButtonTitle(ui->m_btn, getLang("162022"));
    const auto entry = selectedEntry();
    if (!entry) {
        // Types that the store has sold are listed even when the player has none of their skins.
        ui->m_lineNode->setVisible(false);
        ui->m_noLabel->setString(getLang("137941"));
        return;
    }
    const int worn = AvatarController::getActiveItemByType(activeTag());
    if (entry->isInBag) {
        showTexts(entry->itemId);
        ui->m_btn->setVisible(true);
    } else if (AvatarController::getAvatarInfoByGoodsId(entry->itemId)) {
        const bool isWorn = worn == entry->itemId;
        showTexts(entry->itemId);
        ui->m_label3->setString(getLang(isWorn ? "169629" : "137781"));
        ui->m_btn->setVisible(!isWorn);
    } else {
        ui->m_label2->setString(getLang("101474"));
        ui->m_label3->setString(getLang("101474"));
        // The classic look is offered only while another skin is there to take off.
        ui->m_btn->setVisible(worn > AVATAR_ITEM_IDS);
    }
}

void AvatarView::showSceneState() {
    const bool isWorld = scene_ == SCENE_WORLD;
    ui->m_worldSpr->setVisible(!isWorld);
    ui->m_citySpr->setVisible(isWorld);
    ui->m_label5->setString(getLang(isWorld ? "151437" : "139503"));
    if (touchHandler_) ImperialTouchHandler::setASCENE(touchHandler_.get(), scene_);
}

void AvatarView::showTime() {
    if (!isStore()) {
        const auto entry = selectedEntry();
        if (!entry) return;
        if (!entry->isInBag && !entry->isClassic()) {
            // The clock may pass the end while the screen is open; 5 seconds past it still shows
            // 0.
            const double left = std::max(0.0, entry->endTime - getWorldTime());
            ui->m_label4->setString(entry->isYongjiuStatus() ? getLang("101502") : format_time(left));
        }
    }
    ui->m_label4->setPositionY(ui->m_label3->getPositionY() - ui->m_label3->getContentSize().height);
}

void AvatarView::onEnter() {
    UIComponent::showPopupView(HudMode::WithGold);
    refreshView();
    CCSafeNotificationCenter::observe(this, MSG_AVATARTAGCELL_TOUCHED,
                                      [this](const Value& type) { onTagTouched(type.integer()); });
    CCSafeNotificationCenter::observe(
        this, {MSG_AVATAR_ACTIVE_WARDROBE_STATUS_BACK, MSG_AVATAR_STATUS_CANCEL_BACK, MSG_AVATAR_ITEM_USE},
        [this] { onWardrobeChanged(); });
    showTime();
    scheduleInScene([this](float) { showTime(); }, 1);

    // The castle can be brought above the panels.
    if (const CityViewport viewport = host::ImperialScene::getInstance().getHFViewport()) {
        const float height = ui->m_listNode->getContentSize().height;
        Rect bound = viewport.getWorldBound();
        // The lower edge moves down by the height of the list and the upper stays: y 0 and height
        // 1000 with a list of 300 become -300 and 1300.
        bound.y -= height;
        bound.height += height;
        viewport.setWorldBound(bound);
    }
}

void AvatarView::onExit() {
    // The open tab counts as seen when the screen goes; tabs left earlier were recorded on leaving
    // them.
    if (!isStore()) recordAsSeen();
    for (int type = AvatarType_Castle; type < AvatarType_MAX; ++type) {
        CCSafeNotificationCenter::postNotification(kStatusTimeChanged, type);
    }
    if (host::ImperialScene::getInstance()) CCSafeNotificationCenter::postNotification(kViewportReady);
}

bool AvatarView::onTouchBegan(float x, float y) {
    constexpr float kPressed = 1.2f;
    for (Node* node : {ui->m_sceneNode, ui->m_roomNode}) {
        if (!isTouchInside(node, x, y)) continue;
        node->setScale(kPressed);
        break;
    }
    // A touch is taken wherever it falls, so that onTouchEnded follows and undoes the scale.
    return true;
}

void AvatarView::onTouchEnded(float, float) {
    ui->m_sceneNode->setScale(1);
    ui->m_roomNode->setScale(1);
}

void AvatarView::onTap(float x, float y) {
    if (isTouchInside(ui->m_sceneNode, x, y)) {
        changeScene();
    } else if (isTouchInside(ui->m_roomNode, x, y)) {
        changePage();
    }
}

void AvatarView::onTagTouched(int type) {
    // Must precede the new tag, since the type being left is the one to record.
    if (!isStore()) recordAsSeen();
    (isStore() ? activeStoreTag_ : activeWardrobeTag_) = type;
    reloadGrid();
    refreshTopPanel();
    // Wings chosen in the city lead to the world; on the world map just the ground leads back, so
    // a castle chosen there leaves the scene as it is.
    if (scene_ == SCENE_IMPERIAL ? isSeenInWorld(type) : type == AvatarType_Ground) changeScene();
}

void AvatarView::onCellTouched(int position) {
    (isStore() ? activeStoreIndexTable_ : activeWardrobeIndexTable_)[activeTag()] = position;
    // The grid isn't reloaded; the cells repaint their highlight on the message that AvatarCell
    // posts next.
    preview(selectedItem(activeTag()));
    refreshTopPanel();
}

void AvatarView::onWardrobeChanged() {
    // The store doesn't show this data, and changePage gathers it anew.
    if (isStore()) return;
    // The order may have changed, so the old position could mean another skin; fixSelection then
    // picks the second entry, if there is one.
    activeWardrobeIndexTable_.erase(activeWardrobeTag_);
    gatherWardrobe();
    refreshView();
}

void AvatarView::changePage() {
    if (isStore()) {
        // fixSelection works on the page named by page_, so that has to change before the wardrobe
        // is gathered.
        page_ = PAGE_WARDROBE;
        gatherWardrobe();
    } else {
        recordAsSeen();
        page_ = PAGE_STORE;
    }
    refreshView();
}

void AvatarView::changeScene() {
    constexpr float kStep = 0.17f;
    // A tap during the change is ignored until finish clears the flag.
    if (isChangingScene_) return;
    isChangingScene_ = true;
    cloudNode_->removeAllChildren();
    if (auto cloud = Cloud::create()) {
        const Size window = Director::getInstance().getWinSize(), size = cloud->getContentSize();
        const float scale = cloudNode_->getScale() * getScale();
        // Centres the cloud in the node's own units: a window 640 wide, a scale of 2 and a cloud
        // 400 wide give 640 / 2 / 2 - 200 = -40.
        cloud->setPosition(window.width / scale / 2 - size.width / 2, window.height / scale / 2 - size.height / 2);
        cloudNode_->addChild(std::move(cloud));
        play(*cloudNode_, "FadeIn");
    }
    const auto finish = [this] {
        cloudNode_->removeAllChildren();
        isChangingScene_ = false;
    };
    // The clouds have 10 steps, 1.7 seconds, to close before the scene is swapped, and 2 more,
    // 0.34 seconds, before they are removed.
    runAction(actions::sequence({actions::delay(10 * kStep), actions::call([this] { swapScene(); }),
                                 actions::delay(2 * kStep), actions::call(finish)}));
}

void AvatarView::swapScene() {
    constexpr float kNearer = 0.8f;
    worldNode_->removeAllChildren();
    if (scene_ == SCENE_IMPERIAL) {
        Array skins;
        for (const int type : tags()) {
            if (selectedIndex(type) > 0) skins.add(selectedItem(type));
        }
        if (const NodePtr world = VirtualWorld::createForLua(skins)) {
            VirtualWorld::showLensStretching(world.get(), kNearer, 0);
            worldNode_->addChild(world);
        }
    }
    // Changed after the test above, which needs the scene being left; it changes even when no
    // world could be made.
    scene_ = scene_ == SCENE_IMPERIAL ? SCENE_WORLD : SCENE_IMPERIAL;
    showSceneState();
    play(*cloudNode_, "FadeOut");
}

void AvatarView::recordAsSeen() const {
    // Set before the check for entries, so an empty type counts as visited too.
    KeyValueStore::set("Avatar_atype_showed_" + std::to_string(activeWardrobeTag_), true);
    const auto* entries = findIn(wardrobeData_, activeWardrobeTag_);
    if (!entries) return;
    for (const AvatarViewWardrobeShowInfo& entry : *entries) {
        const ToolInfo item = entry.isInBag ? ToolController::getToolInfoForLua(entry.itemId) : ToolInfo();
        if (item) KeyValueStore::set("Avatar_item_show_num_by_id_" + std::to_string(entry.itemId), item.getCNT());
    }
}

void AvatarView::onClickBtn() {
    if (isStore()) {
        buy();
    } else {
        wear();
    }
}

void AvatarView::buy() {
    const int sellId = ToolController::getAvatarSellMapIdByItemId(selectedItem(activeTag()));
    const AvatarSellItem offer = offerOf(sellId);
    if (!offer || !hasGold(offer.price())) return;
    // The price is asked anew on each call: shown as 100 and since lowered to 80 gives 80, and an
    // offer that is gone keeps 100.
    const auto price = [sellId, shown = offer.price()] { return offerOf(sellId) ? offerOf(sellId).price() : shown; };
    askToPay(this, {.text = getLang("104919"),
                    .price = price,
                    .pay = [sellId](int price) { ToolController::shopBuyTool(sellId, 1, price); },
                    .canCancel = true,
                    .yes = "confirm",
                    .no = "cancel_btn_label"});
}

void AvatarView::wear() {
    const auto entry = selectedEntry();
    if (!entry) return;
    if (entry->isInBag) {
        ToolController::useTool(entry->itemId, 1, false);
    } else if (entry->endTime > 0 && entry->endTime < getWorldTime()) {
        // A skin whose time ran out meanwhile sends nothing. The test for more than 0 spares -1,
        // which stands for no end.
        return;
    } else if (entry->isClassic()) {
        // For a classic look the id is the type whose skin is taken off.
        AvatarController::startCancelAvatar(entry->itemId);
    } else if (const AvatarInfo skin = AvatarController::getAvatarInfoByGoodsId(entry->itemId)) {
        AvatarController::startActiveAvatar(skin.getStatusId());
    } else {
        return;
    }
    // Reached only when a request was sent; it holds back a second one until the panel is
    // refreshed.
    ui->m_btn->setEnabled(false);
}
