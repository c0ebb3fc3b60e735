/*
 * Draws quests from the values that a `QuestInfo` gives and carries out the few quests that a
 * press completes. It keeps no state: each function reads the quest it is given and changes only
 * the nodes handed to it, so a row and a panel can share them and call them again for another
 * quest. Whether a quest is reached is decided in one place, which text and bar both follow.
 * Pictures go through one choice of frame, so tablets get their larger pictures in quests and
 * tasks alike.
 */
#include "game/quest/QuestLook.h"

#include <algorithm>
#include <iterator>
#include <string_view>

#include "CommonLib/Openers.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/command/FSTaskCmd.h"
#include "game/utility/RewardLook.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/GameController.h"
#include "host/LuaController.h"
#include "host/ResourceType.h"

namespace {

// Compared with a quest's `itemId`. Another id needs more than a line in `isSpecialTask`:
// `runSpecialTask` takes whatever is neither shop nor page for the update.
constexpr std::string_view kUpdateGame = "2900101";
constexpr std::string_view kLikePage = "2900102";
constexpr std::string_view kGoldShop = "2900103";

/// Tablets have pictures of their own for most quests.
std::string iconFrame(const std::string& icon) {
    if (!CCCommonUtilsForLua::isIosAndroidPad()) return icon;
    // Without a dot the search gives `npos`, which `min` turns into the length, so the suffix goes
    // to the end: "a.png" becomes "a_hd.png" and "a" becomes "a_hd".
    const std::size_t ending = std::min(icon.find_last_of('.'), icon.size());
    const std::string large = icon.substr(0, ending) + "_hd" + icon.substr(ending);
    return SpriteFrameCache::getInstance().has(large) ? large : icon;
}

}  // namespace

bool isReached(const QuestInfo& quest) { return quest.curValue() >= quest.maxValue(); }

void showProgress(const QuestInfo& quest, Label& text, ProgressBar& bar, bool isPlainTask) {
    constexpr float kFull = 100;
    const int done = quest.curValue(), all = quest.maxValue();
    if (quest.isAllOrNothing() && !isPlainTask) {
        text.setString(isReached(quest) ? "1/1" : "0/1");
        bar.setPercentage(isReached(quest) ? kFull : 0);
        return;
    }
    // The text stops at the goal: 7 of 5 reads "5/5".
    text.setString(std::to_string(std::min(done, all)) + "/" + std::to_string(all));
    // Asking `isReached` first keeps the bar from passing 100 and spares the division for a goal
    // of 0 with a count of 0. With 3 of 5 the bar stands at 60.
    bar.setPercentage(isReached(quest) ? kFull : kFull * static_cast<float>(done) / static_cast<float>(all));
}

void showQuestIcon(const QuestInfo& quest, Node& place) {
    place.setScale(1);
    const std::string icon = quest.icon1(), frame = iconFrame(icon);
    // A frame other than the plain icon is the tablet's larger one and is drawn at half size.
    RewardLook{{}, frame, CCLoadSpriteType_QUEST}.draw(place, {.scale = frame == icon ? 1 : 0.5F});
    // In a mirrored layout the picture is turned, to look towards the text there, too.
    if (CCCommonUtilsForLua::isFlip()) place.setScaleX(-1);
}

void showTaskIcons(const QuestInfo& task, Node& place) {
    place.removeAllChildren();
    place.setScale(1);
    const Size room = place.getContentSize();
    Size first;
    for (const std::string& icon : {task.icon1(), task.icon2()}) {
        const std::string frame = iconFrame(icon);
        const auto picture = icon.empty() ? nullptr : CCLoadSprite::createSprite(frame);
        if (!picture) continue;
        // On a tablet an icon without a larger picture enlarges the whole place, and with it both
        // pictures.
        if (CCCommonUtilsForLua::isIosAndroidPad() && frame == icon) place.setScale(1.2F);
        const Size size = picture->getContentSize();
        // The first picture that can be drawn sets the corner, so if the first icon is missing,
        // the second one is centred instead.
        if (first.width == 0) first = size;
        // Positions are those of the middle. In a room 100 wide, a first picture of 60 stands at
        // 50 and a second of 40 at (100 + 60 - 40) / 2 = 60; both then end at 80.
        picture->setPosition((room.width + first.width - size.width) / 2,
                             (room.height + first.height - size.height) / 2);
        place.addChild(picture);
    }
}

int shownResource(const QuestInfo& quest) {
    constexpr std::pair<std::string_view, int> kResources[] = {
        {"wood", R_WOOD}, {"food", R_FOOD}, {"iron", R_IRON}, {"stone", R_STONE}, {"gold", R_GOLD}};
    const std::string name = quest.rewardshow();
    const auto found = std::find_if(std::begin(kResources), std::end(kResources),
                                    [&](const auto& known) { return known.first == name; });
    return found == std::end(kResources) ? -1 : found->second;
}

bool isSpecialTask(const QuestInfo& quest) {
    const std::string id = quest.itemId();
    return id == kUpdateGame || id == kLikePage || id == kGoldShop;
}

bool isPageTask(const QuestInfo& quest) { return quest.itemId() == kLikePage; }
bool isShopTask(const QuestInfo& quest) { return quest.itemId() == kGoldShop; }

bool runSpecialTask(const QuestInfo& quest) {
    // False tells the caller to go on with its usual handling, such as claiming a quest that is
    // already complete.
    if (quest.state() != QuestState::ACCEPT || !isSpecialTask(quest)) return false;
    // The shop returns before any command is sent; the page and the update report themselves as
    // done right after they are opened.
    if (isShopTask(quest)) {
        LuaController::openPopViewInLua({{"name", "GoldExchangeView_NEW"}});
        return true;
    }
    const bool likes = isPageTask(quest);
    if (likes) GameController::gotoFaceBookLike();
    else GameController::updateVersion();
    std::make_shared<FSTaskCmd>(likes ? FSTaskCmd::PageLiked : FSTaskCmd::GameUpdated)->send();
    return true;
}

void openQuestDetail(const QuestInfo& quest) {
    openDialog("QuestDetailView", {quest}, {.useAnimation = false, .needLayout = false});
}
