/*
 * Builds the material workshop screen and keeps it in step with the host's queue. create lays out
 * the row of waiting places and the colour choice; onEnter then draws the queue, starts a tick
 * each second and listens for changes. showQueue picks the running queue into qid_ and its
 * material into making_, on which tick, price and askToHurry rely, and QID_MAX in qid_ means that
 * the anvil is empty. The chosen colour lives in color_ and in the key-value store. Closing goes
 * through leave, which fades the screen out, and onFadedOut, which closes it.
 */
#include "game/equipment/ToolCreateView.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/controller/QueueController.h"
#include "game/controller/WorkshopController.h"
#include "game/equipment/ForgePictures.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ColorName.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/FlyingHint.h"
#include "host/FunBuildController.h"
#include "host/GuideController.h"
#include "host/ItemSpdMenu.h"
#include "host/KeyValueStore.h"
#include "host/MaterialWorkshop.h"
#include "host/PlayerInfo.h"
#include "host/ResourceInfo.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

constexpr int kPlainCells = 5;
// Together with the gap this gives the step from cell to cell: 100 with the gap of 4, 106 with the
// gap of 10.
constexpr float kCellSize = 96;

const ScreenRows screens{{"ToolCreateView", creates<&ToolCreateView::create>, {}, Shown::Dialog}};

// The uid keeps the colours of several players on one device apart.
std::string colorKey() { return GlobalData::playerInfo().uid() + "_MateColor"; }

}  // namespace

std::shared_ptr<ToolCreateView> ToolCreateView::create() {
    // This id is kept in buildId_, since the harvest and the speed-up menu need it; 0 means that
    // there is no workshop.
    const int building = FunBuildController::getMaxLvBuildByType(FUN_BUILD_WORKSHOP);
    auto view = std::make_shared<ToolCreateView>();
    if (building == 0 || !ToolCreateView_ui::create(*view)) return nullptr;
    // The controller must observe before this screen does, to take in each answer before it is drawn.
    workshop().forgetPushed();
    view->buildId_ = building;
    view->setModelLayerOpacity(0);
    constexpr float kDesignHeight = 960, kBackdrop = 6, kLowest = 70;
    // The scale follows the height: 6 at 960, 8 at 1280.
    view->ui->m_backdropSpr->setScale(kBackdrop * view->getContentSize().height / kDesignHeight);
    Node* const queue = view->ui->m_queueNode;
    // The queue moves down by a quarter of the extra height, but by 70 at most: 200 extra gives
    // 50, 400 gives 70.
    queue->setPositionY(queue->getPositionY() - std::min(kLowest, view->getExtendHeight() / 4));
    view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside);
    view->addCells();
    const bool hasColors = isFunOpenByKey("Material_workshop");
    view->ui->m_colorNode->setVisible(hasColors);
    // A stored colour can lie above the present limit, so it is brought into range. Without the
    // colour choice color_ stays 0.
    if (hasColors)
        view->color_ = std::clamp(KeyValueStore::integer(colorKey()), 0, std::max(0, MaterialWorkshop::maxColor()));
    view->showColor();
    return view;
}

void ToolCreateView::addCells() {
    // Further places come with the super VIP.
    const bool hasMore = CCCommonUtilsForLua::checkVersion(fieldOf("99001", "k1"));
    // If the table names 3 further places, there are 8 cells, and the scroll width is 8 * 106 =
    // 848 or the view's width, whichever is greater.
    const int count = kPlainCells + (hasMore ? static_cast<int>(tonumber(fieldOf("7099", "queue_num"))) : 0);
    const float gap = hasMore ? 10 : 4;
    const Size place = ui->m_waitScrollNode->getContentSize();
    auto row = ScrollView::create(place);
    row_ = row.get();
    row->setName("m_waitRow");
    row->setDirection(Direction::Horizontal);
    row->setDragEnabled(hasMore);
    row->setScrollSize({std::max(place.width, static_cast<float>(count) * (kCellSize + gap)), place.height});
    for (int i = 0; i < count; ++i) {
        const auto cell = ToolCreateViewCell::create(i, this);
        // Stopping here, rather than skipping one, keeps each cell's index in cells_ equal to the
        // index it was created with, which tapCell and showCells count on.
        if (!cell) break;
        cell->setName("m_cell" + std::to_string(i));
        cell->setPosition(static_cast<float>(i) * (kCellSize + gap), 0);
        row->getContainer()->addChild(cell);
        cells_.push_back(cell);
    }
    ui->m_SlideNode->setVisible(hasMore);
    row->scrolled = [this] {
        // The bar moves in proportion to the hidden width: with 400 hidden and an offset of -100
        // it stands at a quarter of its room. The clamp holds it inside when the row is pulled
        // past its ends, and a row that fits entirely leaves it at 0 without a division.
        const float hidden = row_->getScrollSize().width - row_->getViewSize().width;
        const float room = ui->m_SlideNode->getContentSize().width - ui->m_SprSlideBar->getContentSize().width;
        ui->m_SprSlideBar->setPositionX(hidden > 0 ? std::clamp(-row_->getContentOffset().x / hidden, 0.0f, 1.0f) * room
                                                   : 0);
    };
    ui->m_waitScrollNode->addChild(row);
}

// Fills materials_ with the tools of color_ in the host's order, so that an index in materials_ is
// also a slot's index. Materials beyond the last slot are kept but not drawn, and slots beyond the
// last material are left empty.
void ToolCreateView::showColor() {
    constexpr Color3 kTints[] = {{255, 255, 255}, {138, 202, 115}, {99, 163, 228},
                                 {167, 136, 222}, {255, 125, 83},  {255, 182, 45}};
    materials_.clear();
    for (const int id : MaterialWorkshop::makeTools()) {
        if (ToolController::getToolInfoByIdForLua(id).color() == color_) materials_.push_back(id);
    }
    for (std::size_t slot = 0; slot < slots().size(); ++slot) {
        constexpr float kIcon = 90;
        const int material = slot < materials_.size() ? materials_[slot] : 0;
        slots()[slot]->removeAllChildren();
        if (material == 0) continue;
        // White materials have no coloured ground.
        if (color_ != 0)
            addPicture(*slots()[slot], CCLoadSprite::createSprite("color_c_" + std::to_string(color_) + ".png"), kIcon);
        addPicture(*slots()[slot],
                   CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(material), CCLoadSpriteType_GOODS), kIcon);
    }
    // The limit of color_ comes from the host, while the table has six tints, hence a clamp of its
    // own.
    ui->m_changeSpr->setColor(kTints[std::clamp(color_, 0, 5)]);
    // Each redraw stores the colour, whether it came from the button, from the store or from need.
    KeyValueStore::set(colorKey(), color_);
}

void ToolCreateView::OnTipBtnClick() {
    constexpr float kRest = 1.9f;
    // The slots are about to hold other materials, so a drag in progress ends first.
    cancelDrag();
    // After the highest colour comes 0 again: with a limit of 5, 2 leads to 3 and 5 to 0.
    color_ = color_ >= MaterialWorkshop::maxColor() ? 0 : color_ + 1;
    showColor();
    FlyingHint::showAtOnce(getLang("111794", CCCommonUtilsForLua::getColorName(color_)));
    ui->m_tipBtn->setEnabled(false);
    performWithDelay(
        ui->m_colorNode, [this] { ui->m_tipBtn->setEnabled(true); }, kRest);
}

// Draws anvil and row anew from the host's state. The preview is forgotten first, since the redraw
// replaces what it showed.
void ToolCreateView::showQueue() {
    previewed_ = Shown::Nothing;
    previewedCell_ = kNone;
    // QID_MAX stands for no running queue; making_ is then 0 and the queue's data are not looked
    // up.
    qid_ = QueueController::getMinTimeQidByType(TYPE_MATE);
    making_ = qid_ == QID_MAX ? 0 : Value(QueueController::getItemId(QueueController::allQueuesInfo(qid_))).integer();
    constexpr float kIcon = 120;
    showForgeItem(*ui->m_curIconNode, making_, kIcon);
    // The icon alone, and not its ground.
    if (const auto& pictures = ui->m_curIconNode->getChildren(); !pictures.empty())
        pictures.back()->runAction(
            actions::repeatForever(actions::sequence({actions::fadeTo(0.5f, 120), actions::fadeTo(0.5f, 255)})));
    showCells();
    // These are cleared by hand because tick returns at once when no queue runs and would leave
    // the old time standing. Otherwise tick fills them in right away, without a second's wait.
    ui->m_spdIcon->setVisible(false);
    ui->m_lastTime->setString("");
    tick();
}

void ToolCreateView::showHammers() {
    // A repeated call replaces the hammers instead of adding two more.
    ui->m_loopNode->removeAllChildren();
    constexpr float kAside = 120, kAbove = 100, kInwards = 20, kDown = 40, kSeconds = 0.4f;
    for (const float side : {-1.0f, 1.0f}) {
        const auto hammer = CCLoadSprite::createSprite("2-7.png");
        if (!hammer) return;
        hammer->setFlippedX(side > 0);
        hammer->setPosition(side * kAside, kAbove);
        // The side's sign mirrors the path: the left hammer goes from -120 to -100, the right one
        // from 120 to 100. Down, up and rest take 0.4 seconds each, so a round lasts 1.2.
        hammer->runAction(actions::repeatForever(
            actions::sequence({actions::moveBy(kSeconds, {-side * kInwards, -kDown}),
                               actions::moveBy(kSeconds, {side * kInwards, kDown}), actions::delay(kSeconds)})));
        ui->m_loopNode->addChild(hammer);
    }
}

// The first id belongs to the anvil, so cell 0 shows the second. With three ids and a capacity of
// 4, cells 0 and 1 show materials, cell 2 is empty and the rest are locked. A waiting material is
// shown even in a cell beyond the open ones.
void ToolCreateView::showCells() {
    const auto ids = WorkshopController::materials();
    const int open = MaterialWorkshop::capacity() - 1;
    for (int i = 0; i < static_cast<int>(cells_.size()); ++i) {
        const auto place = static_cast<std::size_t>(i) + 1;
        if (place < ids.size()) cells_[i]->show(ids[place]);
        else if (i < open) cells_[i]->show(0);
        else cells_[i]->lock();
    }
}

// Charges the share of the gold that matches the time left, rounded to the nearest: 200 gold with
// 900 of 3600 seconds left cost 50. The least is 1, also for a material without a making time.
// Call it only while qid_ names a queue.
int ToolCreateView::price() const {
    const ToolInfo material = ToolController::getToolInfoByIdForLua(making_);
    const double whole = material.get<double>("crt_cd");
    const double left = std::max(0.0, QueueController::allQueuesInfo(qid_).finishTime() - getWorldTime());
    return whole <= 0
               ? 1
               : std::max(1, static_cast<int>(std::floor(material.get<double>("crt_gold") * left / whole + 0.5)));
}

void ToolCreateView::tick() {
    if (qid_ == QID_MAX) return;
    const QueueInfo queue = QueueController::allQueuesInfo(qid_);
    // A queue without a start time is given the present one.
    if (queue.startTime() == 0) queue.setStartTime(getWorldTime());
    const double left = std::max(0.0, queue.finishTime() - getWorldTime());
    ui->m_spdIcon->setVisible(left > 0);
    ui->m_lastTime->setString(left > 0 ? format_time(left) : "");
    if (left > 0) return;
    // Once the time is up the material is harvested, and qid_ is reset so that the next ticks
    // don't harvest the same queue again. The row stays as it is until the workshop reports a
    // change.
    MaterialWorkshop::autoHavestMateTool(qid_, buildId_);
    qid_ = QID_MAX;
    making_ = 0;
    ui->m_curIconNode->removeAllChildren();
}

void ToolCreateView::onEnter() {
    showQueue();
    CCSafeNotificationCenter::observe(this, kWorkshopChanged, [this] {
        waiting_.remove();
        showQueue();
    });
    // An opened place leaves the anvil as it was, so only the row is redrawn.
    CCSafeNotificationCenter::observe(this, kCellOpened, [this] { showCells(); });
    // No piece of equipment is involved here, hence the 0; onFadedOut then leads back to the
    // material.
    CCSafeNotificationCenter::observe(this, kNeededMaterial, [this](const Value& id) { need(id.integer(), 0, false); });
    CCSafeNotificationCenter::observe(this, kNeededForPiece, [this](const Value& wish) {
        need(wish.dictionary().integer("itemId"), wish.dictionary().integer("equipId"), true);
    });
    scheduleInScene([this](float) { tick(); }, 1);
    atExit([this] {
        cancelDrag();
        waiting_.remove();
        GlobalData::setIsBind(false);
    });
    ui->mAnimationManager->runAnimationsForSequenceNamed("FadeIn");
    constexpr char kSeen[] = "firstOpenToolCreateView", kGuide[] = "3120100";
    // The guide starts only once. The key carries no uid, so unlike the colour it is shared by all
    // players of this store.
    if (!KeyValueStore::text(kSeen).empty()) return;
    KeyValueStore::set(kSeen, kGuide);
    GuideController::setGuide(kGuide);
}

void ToolCreateView::askToHurry() {
    if (qid_ == QID_MAX) return;
    const int left = MaterialWorkshop::speedUpsLeft();
    if (left <= 0) {
        YesNoDialog::show(getLang("102533"));
        return;
    }
    const ToolInfo material = ToolController::getToolInfoByIdForLua(making_);
    const auto finish = [this] {
        // The queue may have ended while the question was open, so it is checked again, and before
        // price, which reads that queue. The price is also worked out anew, as it falls with the
        // time left.
        if (qid_ != QID_MAX && hasGold(price())) WorkshopController::speedUp(qid_, price());
    };
    const YesNoDialog dialog = QueueController::askToFinish(
        qid_, getLang("102532", left), tied(this, finish),
        {.sumTime = material.get<int>("crt_cd"), .sumGold = material.get<int>("crt_gold")});
    if (CCCommonUtilsForLua::isTestPlatformAndServer("material_speedup"))
        dialog.call("showCdToolBtn", itemSpdMenu("ItemSpdMenu_Mate"), buildId_, qid_);
}

void ToolCreateView::cancelWaiting(int cell) { WorkshopController::cancel(cell); }

void ToolCreateView::onBoxBtnClick() {
    // Read by onFadedOut, so it has to be set before the fade ends.
    goesToBag_ = true;
    leave();
}

void ToolCreateView::leave() { ui->mAnimationManager->runAnimationsForSequenceNamed("FadeOut"); }
