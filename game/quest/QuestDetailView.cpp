// One quest with its description, its progress and all that it brings. The button claims a finished one.
#include <memory>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "QuestCellInfoTaskReward_v2_ui.h"
#include "QuestDetailsInfo_ui.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/quest/QuestLook.h"
#include "game/quest/QuestNotifications.h"
#include "game/quest/QuestViewCell.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardLook.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/EquipmentController.h"
#include "host/Notifications.h"

// What stays the same is filled in by create; title, icon, button and rewards are set by
// refreshView, on entering and again at each change of the quests.
class QuestDetailView : public PanelPopup {
public:
    /// A plain task is a record with a quest's fields, which the host doesn't keep.
    static std::shared_ptr<QuestDetailView> create(const QuestInfo& quest, bool isPlainTask);

    void refreshView();
    void onRewardBtnClick();
    void onEnter() override;

    std::shared_ptr<QuestDetailsInfo_ui> ui;

private:
    QuestInfo quest_;
    // Chooses how progress and icon are drawn; the button goes by the quest's own kind and state
    // instead.
    bool isPlainTask_ = false;
};

/// One of the quest's rewards.
class QuestDetailViewCell : public TableViewCell {
public:
    void refreshCell(const RewardEntry& reward);

    std::shared_ptr<QuestCellInfoTaskReward_v2_ui> ui;
};

namespace {

// Serves both screens below. Its rewards have the two shapes that occur: a resource with a plain
// number as its value, and an item whose value is a record with id and num.
const Dictionary kSample{
    {"itemId", "2900201"},
    {"name", "Raise three buildings"},
    {"description", "Stone upon stone, and one more for luck."},
    {"curValue", 1},
    {"maxValue", 3},
    {"type", 2},
    {"state", 0},
    {"icon1", "quest_BigCastle_icon1.png"},
    {"rewardshow", "wood"},
    {"reward", Array{Dictionary{{"type", R_WOOD}, {"value", 20000}},
                     Dictionary{{"type", R_GOODS}, {"value", Dictionary{{"id", "200201"}, {"num", 5}}}}}}};

// Wraps the bare record as a quest and marks it as a plain task, so that both screens share one
// view.
NodePtr openTask(const Args& args) { return QuestDetailView::create(QuestInfo(args.dictionary(0)), true); }

const ScreenRows screens{{"QuestDetailView", creates<&QuestDetailView::create>, {kSample}},
                         {"DailyTaskDetailView", openTask, {kSample}}};

}  // namespace

// Gives null for an empty quest or when the layout fails, before anything is stored.
std::shared_ptr<QuestDetailView> QuestDetailView::create(const QuestInfo& quest, bool isPlainTask) {
    auto view = std::make_shared<QuestDetailView>();
    if (!quest || !QuestDetailsInfo_ui::create(*view)) return nullptr;
    view->quest_ = quest;
    view->isPlainTask_ = isPlainTask;
    view->setTitleName(getLang("107500"));
    const auto& ui = *view->ui;
    ui.m_nameTxt->setString(quest.name());
    ui.m_descTxt->setString(quest.description());
    showProgress(quest, *ui.m_progressTxt, *ui.m_progress, isPlainTask);
    view->watchOutside(ui.m_touchNode, Closes::ReleasedOutside, kLessThan20);
    return view;
}

void QuestDetailView::onEnter() {
    // Listening starts before the first refresh. That refresh is needed in any case, as create
    // leaves the button and the rewards unset.
    CCSafeNotificationCenter::observe(this, QuestController::kChanged, [this] { refreshView(); });
    refreshView();
}

// A quest of a type other than 1 or 2 keeps the title of the layout.
void QuestDetailView::refreshView() {
    if (const int type = quest_.type(); type == 1 || type == 2)
        ui->m_titleTxt->setString(getLang(type == 1 ? "107528" : "107529"));
    if (isPlainTask_) showTaskIcons(quest_, *ui->m_aIcon);
    else RewardLook{{}, quest_.icon1(), CCLoadSpriteType_QUEST}.draw(*ui->m_aIcon, {.scale = 1});
    // The plain choice comes first and the two special cases replace it. They ask for different
    // states, so no more than one of them applies.
    const char* title = isReached(quest_) ? "107516" : "confirm";
    if (isSpecialTask(quest_) && quest_.state() == QuestState::ACCEPT) title = "2000214";
    if (isPageTask(quest_) && quest_.state() == QuestState::COMPLETE) title = "133109";
    CCCommonUtilsForLua::setButtonTitle(ui->m_rewardBtn, getLang(title));
    // The rewards are read again at every refresh, so the list follows the quest.
    ui->updateTableViewDataSource<QuestDetailViewCell>(ui->m_infoList, readRewards(quest_.reward()));
}

// Either runs what a special task leads to, or claims the reward, or just closes. A quest still in
// the state ACCEPT is never claimed.
void QuestDetailView::onRewardBtnClick() {
    // The shop opens when this popup has gone.
    if (isShopTask(quest_) && quest_.state() == QuestState::ACCEPT) closeSelf();
    // runSpecialTask acts as well as answers, so it has to stay in front: behind the state check
    // it would be skipped for a quest in ACCEPT. When it returns true, nothing is claimed.
    if (!runSpecialTask(quest_) && quest_.state() != QuestState::ACCEPT) {
        // The resource falls over the list below: this popup is gone by then.
        if (const int kind = shownResource(quest_); kind != -1)
            CCSafeNotificationCenter::postNotification(MSG_PLAY_DROP_RD, kind);
        // Goes by the quest's id alone, and the popup closes without waiting for the reply.
        QuestController::getReward(quest_.itemId());
        CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "AC_reward");
    }
    closeSelf();
}

// Items take their name and picture from their record, other rewards from their type and count.
void QuestDetailViewCell::refreshCell(const RewardEntry& reward) {
    RewardLook look = reward.isItem() ? recordLook(reward) : typeLook(reward.type, reward.count);
    if (reward.isItem()) look.sheet = CCLoadSpriteType_EQUIP;
    // An item without an icon counts as unknown and its number stays blank. Other rewards are
    // always known.
    const bool isKnown = !reward.isItem() || !look.icon.empty();
    // Equipment gets its level after the name. An unknown piece is left out, as its level would
    // have to be looked up by an id without a record.
    if (reward.type == R_EQUIP && isKnown)
        look.name +=
            getLang("102203") + std::to_string(host::EquipmentController::getEquipInfoById(reward.id).getLevel());
    // Items are drawn at 55 on a ground of 60, so that pictures of different sizes match; the
    // others keep their own size.
    look.draw(*ui->m_picNode, reward.isItem() ? RewardSizes{.picture = 55, .ground = 60} : RewardSizes{.scale = 1});
    ui->m_nameText->setString(look.name);
    // Of items the row doesn't tell how many come.
    ui->m_numText->setString(!isKnown ? "" : reward.isItem() ? "1" : reward.count.text());
}
