#include "game/equipment/ToolCreateView.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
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
#include "host/CommonHints.h"
#include "host/FunBuildController.h"
#include "host/GuideController.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/MaterialWorkshop.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/ResourceInfo.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

namespace {

constexpr int kPlainCells = 5;
constexpr float kCellSize = 96;

const ScreenRows screens{{"ToolCreateView", creates<&ToolCreateView::create>}};

WorkshopController& workshop() { return WorkshopController::getInstance(); }
std::string colorKey() { return GlobalData::playerInfo().uid() + "_MateColor"; }

}  // namespace

std::shared_ptr<ToolCreateView> ToolCreateView::create() {
    const int building = FunBuildController::getMaxLvBuildByType(FUN_BUILD_WORKSHOP);
    auto view = std::make_shared<ToolCreateView>();
    if (building == 0 || !ToolCreateView_ui::create(*view)) return nullptr;
    view->buildId_ = building;
    view->watchOutside(view->ui->m_touchNode);
    view->addCells();
    const bool hasColors = isFunOpenByKey("Material_workshop");
    view->ui->m_colorNode->setVisible(hasColors);
    if (hasColors)
        view->color_ = std::clamp(KeyValueStore::integer(colorKey()), 0, std::max(0, MaterialWorkshop::maxColor()));
    view->showColor();
    view->showQueue();
    return view;
}

void ToolCreateView::addCells() {
    // Further places come with the super VIP.
    const bool hasMore = CCCommonUtilsForLua::checkVersion(CCCommonUtilsForLua::getPropById("99001", "k1"));
    const int count =
        kPlainCells + (hasMore ? static_cast<int>(tonumber(CCCommonUtilsForLua::getPropById("7099", "queue_num"))) : 0);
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
        if (!cell) break;
        cell->setName("m_cell" + std::to_string(i));
        cell->setPosition(static_cast<float>(i) * (kCellSize + gap), 0);
        row->getContainer()->addChild(cell);
        cells_.push_back(cell);
    }
    ui->m_SlideNode->setVisible(row->getScrollSize().width > place.width);
    row->scrolled = [this] {
        const float hidden = row_->getScrollSize().width - row_->getViewSize().width;
        const float room = ui->m_SlideNode->getContentSize().width - ui->m_SprSlideBar->getContentSize().width;
        ui->m_SprSlideBar->setPositionX(hidden > 0 ? std::clamp(-row_->getContentOffset().x / hidden, 0.0f, 1.0f) * room
                                                   : 0);
    };
    ui->m_waitScrollNode->addChild(row);
}

void ToolCreateView::showColor() {
    constexpr Color3 kTints[] = {{255, 255, 255}, {138, 202, 115}, {99, 163, 228},
                                 {167, 136, 222}, {255, 125, 83},  {255, 182, 45}};
    materials_.clear();
    for (const int id : MaterialWorkshop::makeTools()) {
        if (ToolController::getToolInfoByIdForLua(id).color() == color_) materials_.push_back(id);
    }
    Label* const names[] = {ui->m_tool1Label, ui->m_tool2Label,  ui->m_tool3Label,  ui->m_tool4Label,
                            ui->m_tool5Label, ui->m_tool6Label,  ui->m_tool7Label,  ui->m_tool8Label,
                            ui->m_tool9Label, ui->m_tool10Label, ui->m_tool11Label, ui->m_tool12Label};
    for (std::size_t slot = 0; slot < slots().size(); ++slot) {
        constexpr float kIcon = 84;
        const int material = slot < materials_.size() ? materials_[slot] : 0;
        showForgeItem(*slots()[slot], material, kIcon);
        slots()[slot]->getParent()->setVisible(material != 0);
        names[slot]->setString(material != 0 ? ToolController::getToolInfoByIdForLua(material).getName() : "");
    }
    ui->m_changeSpr->setColor(kTints[std::clamp(color_, 0, 5)]);
    ui->m_colorLabel->setString(CCCommonUtilsForLua::getColorName(color_));
    KeyValueStore::set(colorKey(), color_);
}

void ToolCreateView::OnTipBtnClick() {
    constexpr float kRest = 1.9f;
    endDrag();
    color_ = color_ >= MaterialWorkshop::maxColor() ? 0 : color_ + 1;
    showColor();
    CCCommonUtilsForLua::flyHint("", "", getLang("111794", CCCommonUtilsForLua::getColorName(color_)), 3, 0);
    ui->m_tipBtn->setEnabled(false);
    performWithDelay(
        ui->m_colorNode, [this] { ui->m_tipBtn->setEnabled(true); }, kRest);
}

void ToolCreateView::showQueue() {
    forgetPreview();
    qid_ = WorkshopController::workingQueue();
    const auto ids = WorkshopController::materials();
    making_ = qid_ == QID_MAX
                  ? 0
                  : Value(QueueController::getItemId(QueueController::allQueuesInfo(qid_).get("key"))).integer();
    constexpr float kIcon = 120;
    ui->m_curIconNode->stopAllActions();
    ui->m_curIconNode->setOpacity(255);
    showForgeItem(*ui->m_curIconNode, making_, kIcon);
    ui->m_anvilSpr->setVisible(making_ == 0);
    if (making_ != 0)
        ui->m_curIconNode->runAction(
            actions::repeatForever(actions::sequence({actions::fadeTo(0.5f, 120), actions::fadeTo(0.5f, 255)})));
    showHammers();
    showCells();
    tick();
}

void ToolCreateView::showHammers() {
    ui->m_loopNode->removeAllChildren();
    if (making_ == 0) return;
    constexpr float kAside = 98, kInwards = 14, kDown = 24, kSeconds = 0.4f, kSize = 44;
    for (const float side : {-1.0f, 1.0f}) {
        auto place = Node::create();
        addPicture(*place, CCLoadSprite::createSprite("city_icon_hammer.png"), kSize);
        place->setScaleX(-side);
        place->setPosition(side * kAside, 0);
        place->runAction(actions::repeatForever(
            actions::sequence({actions::moveBy(kSeconds, {-side * kInwards, -kDown}),
                               actions::moveBy(kSeconds, {side * kInwards, kDown}), actions::delay(kSeconds)})));
        ui->m_loopNode->addChild(place);
    }
}

void ToolCreateView::showCells() {
    const auto ids = WorkshopController::materials();
    const int open = MaterialWorkshop::capacity() - 1;
    for (int i = 0; i < static_cast<int>(cells_.size()); ++i) {
        const auto place = static_cast<std::size_t>(i) + 1;
        if (place < ids.size()) cells_[static_cast<std::size_t>(i)]->show(ids[place]);
        else if (i < open) cells_[static_cast<std::size_t>(i)]->show(0);
        else cells_[static_cast<std::size_t>(i)]->lock();
    }
}

int ToolCreateView::price() const {
    const ToolInfo material = ToolController::getToolInfoByIdForLua(making_);
    const double whole = material.get<double>("crt_cd");
    const double left = std::max(0.0, QueueController::allQueuesInfo(qid_).finishTime() - getWorldTime());
    return whole <= 0
               ? 1
               : std::max(1, static_cast<int>(std::floor(material.get<double>("crt_gold") * left / whole + 0.5)));
}

void ToolCreateView::tick() {
    const bool isBusy = workshop().isBusy();
    if (!isBusy) waiting_.stop();
    const bool isMaking = qid_ != QID_MAX;
    const QueueInfo queue = isMaking ? QueueController::allQueuesInfo(qid_) : QueueInfo();
    if (isMaking && queue.startTime() == 0) queue.setStartTime(getWorldTime());
    const double left = isMaking ? std::max(0.0, queue.finishTime() - getWorldTime()) : 0;
    ui->m_spdIcon->setVisible(left > 0);
    ui->m_lastTime->setString(left > 0 ? format_time(left) : isMaking ? "" : getLang("workshop_idle"));
    if (left > 0) return ui->m_spdLabel->setString(CC_CMDITOA(price()));
    if (!isMaking || isBusy) return;
    workshop().collect(qid_, buildId_);
    qid_ = QID_MAX;
    making_ = 0;
    ui->m_curIconNode->removeAllChildren();
}

bool ToolCreateView::isFree() {
    if (!workshop().isBusy()) return true;
    CCCommonUtilsForLua::flyHint(getLang("workshop_busy"));
    return false;
}

void ToolCreateView::waitForAnswer() {
    if (workshop().isBusy()) waiting_.start(ui->m_makeNode);
}

void ToolCreateView::onEnter() {
    CCSafeNotificationCenter::observe(this, {kWorkshopChanged, MSG_QUEUE_ADD, MSG_QUEUE_REMOVE, MSG_QUEUE_TIME_CHANGE},
                                      [this] {
                                          if (!workshop().isBusy()) waiting_.stop();
                                          showQueue();
                                      });
    CCSafeNotificationCenter::observe(this, {kCellOpened, MSG_CITY_RESOURCES_UPDATE}, [this] {
        if (!workshop().isBusy()) waiting_.stop();
        if (dragged_ == kNone) showCells();
    });
    CCSafeNotificationCenter::observe(this, kNeededMaterial, [this](const Value& id) { need(id.integer(), 0, false); });
    CCSafeNotificationCenter::observe(this, kNeededForPiece, [this](const Value& wish) {
        need(wish.dictionary().integer("itemId"), wish.dictionary().integer("equipId"), true);
    });
    CCSafeNotificationCenter::observe(this, {MSG_TOOL_CHANGE, MSG_REFREASH_TOOL_DATA}, [this] { showNeeded(); });
    scheduleInScene([this](float) { tick(); }, 1);
    atExit([this] {
        endDrag();
        waiting_.stop();
        GlobalData::setIsBind(false);
    });
    constexpr char kSeen[] = "firstOpenToolCreateView", kGuide[] = "3120100";
    if (!KeyValueStore::text(kSeen).empty()) return;
    KeyValueStore::set(kSeen, kGuide);
    GuideController::setGuide(kGuide);
}

void ToolCreateView::onMakeClick() {
    if (qid_ == QID_MAX) return CCCommonUtilsForLua::flyHint(getLang("workshop_hint"));
    if (!isFree()) return;
    const int left = MaterialWorkshop::speedUpsLeft();
    if (left <= 0) {
        YesNoDialog::show(getLang("102533"));
        return;
    }
    const ToolInfo material = ToolController::getToolInfoByIdForLua(making_);
    const double seconds = QueueController::allQueuesInfo(qid_).finishTime() - getWorldTime();
    const auto finish = [this, qid = qid_, made = making_, shown = price()] {
        // The material may be done by now, and another one on the anvil.
        if (qid != qid_ || made != making_ || price() > shown || workshop().isBusy()) return;
        if (price() > GlobalData::playerInfo().gold()) return YesNoDialog::gotoPayTips();
        workshop().speedUp(qid_, price());
        waitForAnswer();
    };
    const YesNoDialog dialog =
        YesNoDialog::showTime(getLang("102532", left), tied(this, finish), static_cast<int>(seconds), "104903", false,
                              material.get<int>("crt_cd"), material.get<int>("crt_gold"));
    constexpr int kMaterialItems = 5;
    if (CCCommonUtilsForLua::isTestPlatformAndServer("material_speedup"))
        dialog.call("showCdToolBtn", kMaterialItems, buildId_, qid_);
}

void ToolCreateView::cancelWaiting(int cell) {
    if (!isFree()) return;
    workshop().cancel(cell, cells_[static_cast<std::size_t>(cell)]->material());
    waitForAnswer();
}

void ToolCreateView::onBoxBtnClick() {
    closeSelf();
    LuaController::openPopViewInLua({{"name", "EquipmentBagView"}, {"isFromWorkshop", true}});
}
