// The current story chapter: its tasks, what it brings as a whole, and the way to take all of it.
#include <algorithm>
#include <memory>
#include <vector>

#include "ChapterView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/chapter/ChapterCell.h"
#include "game/chapter/ChapterRewardCell.h"
#include "game/controller/ChapterController.h"
#include "game/controller/ChapterNotifications.h"
#include "game/utility/PanelPopup.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonNodes.h"
#include "host/GuideController.h"
#include "host/Notifications.h"
#include "host/RewardData.h"
#include "host/ToolController.h"

// Fills itself from the state that chapters() holds and hands the combined rewards on to another
// dialog. After entering, new task info rebuilds the whole view, a taken reward refreshes just the
// progress, and arriving reward details fill just the reward icons. The take-all button is shown
// once the chapter's reward details are known and enabled by the progress. Pressing it opens
// ChapterRewardView with the summed rewards and the chapter's id, then closes this view; no claim
// is sent from here.
class ChapterView : public PanelPopup {
public:
    static std::shared_ptr<ChapterView> create();

    Node* getGuideNode(std::string_view) override { return ui->mGuideNode; }
    void onCloseClick();
    void onAllAwardButtonClick();
    void onEnter() override;

    std::shared_ptr<ChapterView_ui> ui;

private:
    void initView();
    void showProgress();
    void showReward();
    void describe(bool isPressed, const RewardEntry& reward, Vec2 at);

    // Held by m_descNode, which has the panel as a child; null when the panel could not be made,
    // so describe checks it first.
    Node* descNode = nullptr;
};

namespace {

const ScreenRows screens{{"ChapterView", creates<&ChapterView::create>}};

/// Amounts of one kind become one entry; items stay apart.
void merge(Array& summary, const Array& rewards) {
    for (const Dictionary& reward : rewards.records()) {
        const RewardEntry read(reward);
        // An item, or a reward without a type, matches nothing and gets its own entry. Amounts of
        // 100 and 50 of one resource become a single 150, while two equal items stay two entries.
        const auto same = std::find_if(summary.begin(), summary.end(), [&](const Value& known) {
            return !read.isItem() && reward.has("type") && enumNumber(known.dictionary()["type"]) == read.type;
        });
        if (same == summary.end()) {
            // A copy, because later amounts are added to entries of the summary and the array
            // passed in may be cached reward data.
            summary.add(reward.copy());
            continue;
        }
        Dictionary sum = (*same).dictionary();
        sum.set("value", sum.number("value") + reward.number("value"));
    }
}

}  // namespace

std::shared_ptr<ChapterView> ChapterView::create() {
    auto view = std::make_shared<ChapterView>();
    if (!ChapterView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    if (const NodePtr panel = CommonItemDescNode::create()) {
        panel->setVisible(false);
        view->ui->m_descNode->addChild(panel);
        view->descNode = panel.get();
    }
    return view;
}

void ChapterView::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_GET_TASK_INFO, [this] { initView(); });
    CCSafeNotificationCenter::observe(this, MSG_GET_TASK_REWARD, [this] { showProgress(); });
    CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK, [this] { showReward(); });
    // While the flag is set nothing is filled here; the view waits for MSG_GET_TASK_INFO, which
    // runs the same initView.
    if (!chapters().m_isNeedRefresh) initView();
}

// Can run many times, once for each task info notice. Without tasks no list or text is filled;
// with tasks but no chapter data the list appears, while texts, rewards and progress stay as they
// were.
void ChapterView::initView() {
    constexpr int kSheets = 504, kDimming = 100;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    setModelLayerOpacity(kDimming);
    if (chapters().task_list.empty()) return;
    watchOutside(ui->m_touchNode);
    ui->updateTableViewDataSource<ChapterCell>(ui->m_pTableView26, chapters().task_list);
    const Dictionary& chapter = chapters().getChapterBase();
    if (chapter.empty()) return;
    ui->m_nameLabel->setString(getLang(chapter.text("title")));
    ui->m_titleTxt->setString(getLang(chapter.text("chapter")));
    ui->m_detailLabel->setString(getLang(chapter.text("pic_dialog")));
    ui->m_awardLabel->setString(getLang("168525"));
    ui->m_targetLabel->setString(getLang("168521"));
    CCCommonUtilsForLua::setButtonTitle(ui->m_allAwardButton, getLang("168526"));
    const std::string reward = chapter.text("rewards");
    // Details that are not there yet are requested, and the button stays hidden until
    // MSG_GET_REWARD_DETAIL_BACK runs showReward, which makes it visible again.
    if (rewardsOf(reward).empty()) {
        GlobalData::checkAndRequestRewardData(reward);
        ui->m_allAwardButton->setVisible(false);
    } else {
        showReward();
    }
    showProgress();
}

void ChapterView::showProgress() {
    const auto [done, all] = chapters().getProgress();
    ui->m_planLabel->setString(std::to_string(done) + "/" + std::to_string(all));
    // Until the answer comes, these may still be the tasks of the chapter before.
    const std::string& whole = chapters().getBaseTaskId();
    // With 3 of 5 tasks done the button is off. With 5 of 5 it is on, unless the chapter has no id
    // or is being claimed already.
    ui->m_allAwardButton->setEnabled(done >= all && !whole.empty() && !ChapterController::isClaiming(whole));
}

void ChapterView::showReward() {
    const Array rewards = GlobalData::getCachedRewardData(chapters().getChapterBase()["rewards"]);
    chapters().setReward(rewards);
    ui->m_allAwardButton->setVisible(true);
    std::vector<ChapterRewardCell::Row> row;
    for (const RewardEntry& reward : readRewards(rewards)) {
        // The callback keeps this, so the rows must not outlive the view.
        row.push_back({reward,
                       [this](bool isPressed, const RewardEntry& item, Vec2 at) { describe(isPressed, item, at); },
                       ui->m_iconListNode});
    }
    ui->updateTableViewDataSource<ChapterRewardCell>(ui->m_pTableView35, std::move(row));
}

void ChapterView::describe(bool isPressed, const RewardEntry& reward, Vec2 at) {
    constexpr float kEdge = 10;
    if (!descNode) return;
    descNode->setVisible(isPressed);
    if (!isPressed) return;
    CommonItemDescNode::setItemNameAndContent(descNode, ToolController::getToolInfoByIdForLua(reward.id).getName(),
                                              getLang(fieldOf(reward.id, "description")));
    const Size size = descNode->getContentSize();
    const float x = ui->m_descNode->convertToNodeSpace(at).x;
    // Half the width plus the edge is the least x: a panel 300 wide stands at 160 or further
    // right, however far left the press was.
    descNode->setPosition(std::max(x, size.width / 2 + kEdge), size.height / 2 + kEdge);
}

void ChapterView::onAllAwardButtonClick() {
    Array summary;
    // Tasks in other states add nothing. The chapter's own reward is merged last, so a resource
    // that both tasks and chapter bring ends up in one entry.
    for (const Dictionary& task : chapters().task_list) {
        if (task.integer("state") == ChapterController::Complete)
            merge(summary, GlobalData::getCachedRewardData(fieldOf(task["id"], "reward")));
    }
    merge(summary, chapters().m_rwdData);
    openDialog("ChapterRewardView", {summary, chapters().getBaseTaskId()});
    closeSelf();
}

void ChapterView::onCloseClick() {
    closeSelf();
    GuideController::setGuide("");
}
