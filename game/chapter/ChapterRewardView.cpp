// All that a finished chapter brings. One button claims it and lets the story go on.
#include <memory>
#include <vector>

#include "ChapterRewardView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/chapter/ChapterRewardCell.h"
#include "game/controller/ChapterController.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/GuideController.h"
#include "host/PopupBaseView.h"

// Shows the rewards it is given, but claims by task: the rewards only fill the list, while the
// claims go by the complete tasks in the controller and by task_id. After claiming, tellOn picks
// the next screen.
class ChapterRewardView : public PopupBaseView {
public:
    /// The rewards, and the id of the task that stands for the chapter as a whole.
    static std::shared_ptr<ChapterRewardView> create(const Array& rewards, const std::string& taskId);

    void onCloseClick();
    void onAllAwardButtonClick();

    std::shared_ptr<ChapterRewardView_ui> ui;

private:
    void tellOn() const;

    std::string task_id;
};

namespace {

const Array kSample{Dictionary{{"type", R_WOOD}, {"value", 60000}}, Dictionary{{"type", R_FOOD}, {"value", 60000}},
                    Dictionary{{"type", R_GOODS}, {"value", Dictionary{{"id", "200201"}, {"num", 5}}}},
                    Dictionary{{"type", R_GOLD}, {"value", 200}}};

const ScreenRows screens{{"ChapterRewardView", creates<&ChapterRewardView::create>, {kSample, "2100"}}};

}  // namespace

std::shared_ptr<ChapterRewardView> ChapterRewardView::create(const Array& rewards, const std::string& taskId) {
    auto view = std::make_shared<ChapterRewardView>();
    if (!ChapterRewardView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->task_id = taskId;
    auto& ui = *view->ui;
    CCCommonUtilsForLua::setButtonTitle(ui.m_allAwardButton, getLang("700239"));
    ui.setTableViewDataSource<ChapterRewardCellV2>(ui.m_pTableView26, readRewards(rewards));
    return view;
}

void ChapterRewardView::onAllAwardButtonClick() {
    // Comes first, so that a second tap can't send the claims again.
    ui->m_allAwardButton->setEnabled(false);
    // The ids are gathered before the first claim, so that task_list isn't walked while claims
    // could change it.
    std::vector<std::string> complete;
    for (const Dictionary& task : chapters().task_list) {
        if (task.integer("state") == ChapterController::Complete) complete.push_back(task.text("id"));
    }
    for (const std::string& task : complete) chapters().claim(task, true);
    // The chapter itself is claimed after its tasks.
    chapters().claim(task_id, true);
    tellOn();
    closeSelf();
}

/// The answers come while the next screen is shown.
void ChapterRewardView::tellOn() const {
    // The first that applies wins: a closing talk, the end of the story, the guide of the
    // chapter's task, the next chapter. A talk therefore comes even in the last chapter, and the
    // dialog then checks for the end itself.
    const Dictionary chapter = chapters().getChapterBase();
    if (!chapter.text("talk2").empty()) {
        constexpr int kClosing = 2;
        openDialog("ChapterDialogView", {chapter, kClosing}, {.useAnimation = true});
        return;
    }
    if (chapter.text("finish") == "1") return chapters().endChapters();
    if (const std::string guide = fieldOf(task_id, "guide"); !guide.empty()) {
        return GuideController::setGuide(guide);
    }
    // From chapter 2 this goes to 3; an unknown index counts as 0 and gives 1. If the next chapter
    // has no data, the current id is passed along with the new number.
    const int next = chapters().index.value_or(0) + 1;
    const Dictionary nextChapter = ChapterController::getCHapterData(next);
    openDialog("ChapterStoryView", {(nextChapter.empty() ? chapter : nextChapter).text("id"), next});
    GuideController::setGuide("");
}

// Closing claims nothing; it only clears the guide.
void ChapterRewardView::onCloseClick() {
    GuideController::setGuide("");
    closeSelf();
}
