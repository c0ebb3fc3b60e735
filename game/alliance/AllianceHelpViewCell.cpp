/*
 * Draws one help request as a table row and sends the player's help for it. A row stores the view
 * and an index instead of the request, and looks it up at each use, so it gets nothing once the
 * list has become too short. A tap sends the command, lowers the alliance's count and then posts
 * the id, upon which the view takes the request out of its list.
 */
#include "game/alliance/AllianceHelpViewCell.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/UnderFinger.h"
#include "game/alliance/AllianceHelpNotifications.h"
#include "game/alliance/AllianceHelpView.h"
#include "game/command/AllianceHelpCommands.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/HeadPicture.h"
#include "host/AllianceManager.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/FunBuildController.h"
#include "host/QueueType.h"

namespace {

/// Beyond the highest usual level a castle's buildings grow by stars, in ten stages each.
std::string buildingText(const HelpEntry& entry) {
    constexpr int kHighestLevel = 30, kStages = 10;
    // Level 30 itself still gets the plain text with the level; stars begin at 31, and only while
    // the miracle buildings are open.
    if (!FunBuildController::building_Miracle_open() || entry.level <= kHighestLevel)
        return getLang("115082", entry.level, entry.buildingName);
    // Widened before adding, so that even the largest int cannot overflow. A starNum of 0 is shown
    // as 1.
    const std::int64_t stars = std::int64_t{entry.starNum} + 1;
    // A progress of 0 gives stage 1, 35 gives 4 and 99 gives 10. From 100 on the stage is past the
    // last one, and the text without a stage is used.
    const int stage = static_cast<int>(std::floor(entry.progress / 10.0 + 1));
    if (stage < 1 || stage > kStages) return getLang("160031", stars, entry.buildingName);
    return getLang("115943", stars, entry.buildingName, stage);
}

std::string description(const HelpEntry& entry) {
    switch (entry.qType) {
        case TYPE_BUILDING: return buildingText(entry);
        case TYPE_SCIENCE:
        case TYPE_FORGE: return getLang("115080", entry.buildingName);
        case TYPE_HOSPITAL: return getLang("115081");
        default: return "type" + std::to_string(entry.qType);
    }
}

}  // namespace

std::shared_ptr<AllianceHelpViewCell> AllianceHelpViewCell::create() {
    auto cell = std::make_shared<AllianceHelpViewCell>();
    return AllianceHelpViewCell_ui::create(*cell, ViewType::Titled, rowSize()) ? cell : nullptr;
}

Size AllianceHelpViewCell::rowSize() { return {sized(620, 1450), sized(140, 330)}; }

const HelpEntry* AllianceHelpViewCell::GetHelpData() const { return view_ ? view_->GetHelpsData(idx_) : nullptr; }

void AllianceHelpViewCell::bind(AllianceHelpView* view, int idx) {
    constexpr float kBarWidth = 286, kBarHeight = 23;
    view_ = view;
    idx_ = idx;
    const HelpEntry* entry = GetHelpData();
    // An index past the end of the list leaves the row as it was.
    if (!entry) return;
    // Rows are bound again to other requests, so the squeeze for an earlier, longer text is undone
    // before the new one is measured.
    ui->m_desLabel->setScaleX(1);
    ui->m_desLabel->setString(description(*entry));
    setMaxScaleXByWidth(ui->m_desLabel, sized(380, 800));
    showHead(*entry);
    ui->m_nameLabel->setString(entry->name);
    ui->m_progressLabel->setString(getLang("115078") + " " + std::to_string(entry->currentHelp) + "/" +
                                   std::to_string(entry->amount));
    // An amount of 0 counts as no progress instead of dividing by zero.
    const float done =
        entry->amount > 0 ? static_cast<float>(entry->currentHelp) / static_cast<float>(entry->amount) : 0;
    // 3 of 10 helps give a bar 85.8 wide. The clamp keeps 12 of 10 at the full 286.
    ui->m_progressBar->setContentSize(kBarWidth * std::clamp(done, 0.0F, 1.0F), kBarHeight);
    ui->m_progressBar->setVisible(done > 0);
    ui->m_helpBtn->setVisible(entry->canHelp);
}

void AllianceHelpViewCell::showHead(const HelpEntry& entry) {
    const float size = sized(95, 200);
    // Without this, each new binding would add another head on top of the last.
    ui->m_picNode->removeAllChildren();
    addHead(ui->m_picNode, entry.pic, size);
    m_headImgNode = HFHeadImgNode::create();
    m_headImgNode.load(ui->m_picNode, entry.senderId, entry.picVer, size);
}

std::string AllianceHelpViewCell::getRealTxt(std::string_view para) const {
    const HelpEntry* entry = GetHelpData();
    if (!entry) return "";
    if (para == "buildingName") return entry->buildingName;
    if (para == "level") return std::to_string(entry->level);
    return para == "amount" ? std::to_string(entry->amount) : entry->name;
}

void AllianceHelpViewCell::onHelpClick() {
    const HelpEntry* entry = GetHelpData();
    if (!entry) return;
    // Help costs nothing: whoever moves up is helped as quickly as the finger taps.
    underFinger::looked();
    // Copied, because the view erases the entry when it hears of the help, and the pointer would
    // then lead nowhere.
    const std::string helpId = entry->helpId;
    std::make_shared<AllianceRenderHelpCmd>(helpId)->send();
    const AllianceInfo alliance = AllianceInfo::own();
    // Never goes below zero: 5 becomes 4, and both 1 and 0 become 0.
    alliance.setHelpcount(std::max(1, alliance.helpcount()) - 1);
    CCSafeNotificationCenter::postNotification(kHelpCountChanged);
    CCSafeNotificationCenter::postNotification(kHelpGiven, helpId);
}
