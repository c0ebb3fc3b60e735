/*
 * Draws one row of the alliance's daily treasure tasks and passes its button presses on. The row's
 * viewType decides which of three forms it takes: the player's own task, a published one with its
 * countdown, or one that asks for help. refresh() stores the row, hides the parts that differ
 * between the forms and then shows those of the right one. The task is not kept but looked up
 * again at each use, so the timer and the speed-up price follow the controller's current data.
 * refresh() has to run before the buttons mean anything, since they act on the stored row.
 */
#include "game/alliance/AllianceDailyCell.h"

#include <utility>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/alliance/AllianceDailyController.h"
#include "game/utility/HeadPicture.h"
#include "host/AllianceDailyController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/LuaController.h"

namespace {

constexpr float kIconSize = 120;

// Each page has a map of its own, so itemData finds the right task only together with the viewType
// it came with. Anything but Own and Published is looked up in dailyMap().
AllianceDailyTask taskOf(const AllianceDailyCell::Row& row) {
    const Dictionary tasks = row.viewType == DailyPage::Own         ? AllianceDailyController::dailySendMap()
                             : row.viewType == DailyPage::Published ? AllianceDailyController::myDailyMap()
                                                                    : AllianceDailyController::dailyMap();
    return AllianceDailyTask(tasks[row.itemData]);
}

}  // namespace

std::shared_ptr<AllianceDailyCell> AllianceDailyCell::create() {
    constexpr int kSheets = 11;
    // The sheets are asked for before the layout is built, so that its pictures can be found.
    LuaController::doResourceByCommonIndex(kSheets, true);
    auto cell = std::make_shared<AllianceDailyCell>();
    return AllianceDailyPublishCell_ui::create(*cell) ? cell : nullptr;
}

// 134008 gives daily_dragon.png. An id that is not in the table, also an empty one, gives
// daily_pirate.png, so the caller always has a name to load. The result points to a literal and
// stays valid after the call.
std::string_view AllianceDailyCell::getIconPic(std::string_view nameId) {
    constexpr std::pair<std::string_view, std::string_view> kPictures[] = {{"134007", "daily_kingdoms.png"},
                                                                           {"134008", "daily_dragon.png"},
                                                                           {"134009", "daily_jazz.png"},
                                                                           {"134010", "daily_forest.png"},
                                                                           {"134011", "daily_shortmen.png"}};
    for (const auto& [name, picture] : kPictures) {
        if (name == nameId) return picture;
    }
    return "daily_pirate.png";
}

// Every part that only some forms show has to be in this list. One that is missing would stay
// visible when the cell is used again for another form. The state label is not here, because each
// form writes its own text to it.
void AllianceDailyCell::hideAll() {
    const auto& u = *ui;
    for (Node* part : std::initializer_list<Node*>{u.m_helpLabel, u.m_vanishNode, u.m_speedUpBtn, u.m_rewardBtn,
                                                   u.m_startBtn, u.m_publishBtn, u.m_helpBtn, u.m_helpNode,
                                                   u.m_itemDesNode, u.m_priceNode, u.m_handsNode}) {
        part->setVisible(false);
    }
}

void AllianceDailyCell::onEnter() {
    scheduleInScene(
        [this](float) {
            // The test is made at each tick and not once at entry, because refresh() can give the
            // same cell a row of another page while the timer runs.
            if (row_.viewType == DailyPage::Published) showPublished();
        },
        1);
}

/// The alliance looks for it until its time is up.
void AllianceDailyCell::showPublished() {
    // With an end at 1000 and the clock at 940, 60 are left and the speed-up button shows; at 1000
    // exactly the treasure counts as found and the reward button takes its place. Each part is set
    // both ways, because the timer brings the cell over this point without a refresh().
    const double left = taskOf(row_).endTime() - getWorldTime();
    const bool isFound = left <= 0;
    ui->m_publishStateLabel->setString(getLang(isFound ? "alliance_treasure_found" : "alliance_treasure_published"));
    ui->m_rewardBtn->setVisible(isFound);
    ui->m_speedUpBtn->setVisible(!isFound);
    ui->m_vanishNode->setVisible(!isFound);
    if (!isFound) ui->m_vanishLabel->setString(format_time(left));
}

void AllianceDailyCell::refresh(const Row& row) {
    // Stored before anything else, since showPublished() and the buttons read row_ and not the
    // parameter.
    row_ = row;
    hideAll();
    // hideAll() does not reach the pictures added while running. Left here, they would pile up
    // under the next one.
    ui->m_iconNode->removeAllChildren();
    const AllianceDailyTask task = taskOf(row);
    const std::string name = task.nameId();
    ui->m_nameLabel->setString(name.empty() ? "" : getLang(name));
    switch (row.viewType) {
        case DailyPage::Own:
            ui->m_publishStateLabel->setString(getLang("alliance_treasure_own"));
            ui->m_publishBtn->setVisible(true);
            ui->m_vanishNode->setVisible(true);
            ui->m_vanishLabel->setString(format_time(task.vanishSeconds()));
            return showIcon(task);
        case DailyPage::Published: showPublished(); return showIcon(task);
        case DailyPage::Help:
            ui->m_publishStateLabel->setString(getLang("alliance_treasure_help"));
            ui->m_helpBtn->setVisible(true);
            return showPublisher(task);
    }
}

void AllianceDailyCell::showIcon(const AllianceDailyTask& task) {
    const auto icon = CCLoadSprite::createSprite(getIconPic(task.nameId()));
    if (!icon) return;
    CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), kIconSize, true);
    ui->m_iconNode->addChild(icon);
}

void AllianceDailyCell::showPublisher(const AllianceDailyTask& task) {
    constexpr float kUploadedSize = 200;
    // A help row shows who asks instead of what is sought. Without a picture name it stays empty,
    // frame included.
    if (task.pic().empty()) return;
    addHead(ui->m_iconNode, task.pic(), kIconSize);
    // The uploaded picture goes over the stock head, and the frame is added last to lie on top of
    // both. The loader is a member, so it outlives this call.
    m_headImgNode = HFHeadImgNode::create();
    m_headImgNode.load(ui->m_iconNode, task.publishUid(), task.picVer(), kUploadedSize);
    if (const auto frame = CCLoadSprite::createSprite("daily-icon_kuang1.png")) ui->m_iconNode->addChild(frame);
}

// The tasks are read from the unqualified AllianceDailyController, while these actions go to the
// one in the alliance namespace. The two are different names, so the qualifier matters.
void AllianceDailyCell::onPublishClick() { alliance::AllianceDailyController::publish(row_.itemData); }
void AllianceDailyCell::onRewardClick() { alliance::AllianceDailyController::claim(row_.itemData); }
void AllianceDailyCell::onHelpClick() { alliance::AllianceDailyController::help(row_.itemData); }

void AllianceDailyCell::onSpeedUpClick() {
    // Works on a copy of the row, because the cell may be given another one while the question is
    // open. The time is worked out anew at each call, so the price follows the clock and the offer
    // stops holding once nothing is left. The id for the payment is copied for the same reason.
    const auto left = [row = row_] { return taskOf(row).endTime() - getWorldTime(); };
    askToPay(this, {.text = getLang("alliance_treasure_hurry"),
                    .button = getLang("104903"),
                    .price = [left] { return CCCommonUtilsForLua::getGoldByTime(left()); },
                    .holds = [left] { return left() > 0; },
                    .pay = [uid = row_.itemData](int) { alliance::AllianceDailyController::speedUp(uid); },
                    .needsGold = true});
}
