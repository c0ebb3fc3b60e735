// Chooses the chapter whose stages the idle battle screen shows.
#include <algorithm>
#include <array>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "EmpireHeroChooseChapterCell_ui.h"
#include "EmpireHeroChooseChapterView_ui.h"
#include "engine/Control.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/battle/BattleChapter.h"
#include "game/empireHero/battle/BattleNotifications.h"
#include "game/empireHero/battle/HeroAutoFightController.h"
#include "game/utility/Skeletons.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/PopupViewController.h"

// Lists chapters by difficulty and lets the player pick one. create sorts all usable table rows
// into three lists, marks the chapter of the current automatic fight and opens the list that holds
// it. The difficulty buttons switch between the lists through onClickBtn, which also scrolls to
// the marked chapter. A tap on an open chapter posts its id and removes the popup; a tap on a
// locked one opens the tips about its conditions.
class EmpireHeroChooseChapterView : public PopupBaseView {
public:
    static std::shared_ptr<EmpireHeroChooseChapterView> create();

    void onSelectClick1() { onClickBtn(1); }
    void onSelectClick2() { onClickBtn(2); }
    void onSelectClick3() { onClickBtn(3); }

    std::shared_ptr<EmpireHeroChooseChapterView_ui> ui;

private:
    // What a cell needs, worked out once in create. Open state and fight mark therefore stay as
    // they were when the popup was made.
    struct Entry {
        std::string id, name, icon;
        bool isOpen = false;
        /// The heroes fight there now.
        bool isBattle = false;
    };
    class Cell;
    static constexpr int kDifficulties = 3;

    /// Shows the chapters of a difficulty, from 1.
    void onClickBtn(int difficulty);

    // Indexed by difficulty - 1, so difficulty 1 lies at index 0.
    std::array<std::vector<Entry>, kDifficulties> chapters_;
};

// One row of the list. It keeps its own copy of the entry, so that onTap knows which chapter was
// hit and whether it is open.
class EmpireHeroChooseChapterView::Cell : public TableViewCell {
public:
    void refreshCell(const Entry& entry);

    bool onTouchBegan(float x, float y) override { return isPointInside({x, y}); }
    // A finger that moved more than 20 away was scrolling and doesn't choose a chapter.
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(20) && isPointInside(touch.location); }
    void onTap(float, float) override;

    std::shared_ptr<EmpireHeroChooseChapterCell_ui> ui;

private:
    Entry entry_;
};

namespace {

const ScreenRows screens{{"EmpireHeroChooseChapterView", creates<&EmpireHeroChooseChapterView::create>}};

}  // namespace

void EmpireHeroChooseChapterView::Cell::refreshCell(const Entry& entry) {
    entry_ = entry;
    // A cell may be filled again for another entry, so the fight animation of the former one has
    // to go first, before either early return.
    ui->m_battleNode->removeAllChildren();
    ui->m_mainNode->setVisible(entry.isOpen);
    ui->m_lockNode->setVisible(!entry.isOpen);
    if (!entry.isOpen) {
        // Locked chapters use a picture of their own: icon "a" gives "a_1.png" here and "a.png"
        // when open.
        ui->m_lockSpr->setFrame(entry.icon + "_1.png");
        ui->m_lockNameLabel->setString(getLang(entry.name));
        return;
    }
    ui->m_iconSpr->setFrame(entry.icon + ".png");
    ui->m_nameLabel->setString(getLang(entry.name));
    if (!entry.isBattle) return;
    const auto fight = createSkeleton("Spine/Imperial/Hero_PK.json", "Imperial/Imperial_32.atlas");
    if (!fight) return;
    ui->m_battleNode->addChild(fight);
}

void EmpireHeroChooseChapterView::Cell::onTap(float, float) {
    if (!entry_.isOpen) {
        openDialog("EmpireHeroChapterTipsView", {entry_.id});
        return;
    }
    // The id is posted before the popup is removed, since entry_ lives in a cell of that popup.
    CCSafeNotificationCenter::postNotification(MSG_REF_CHOOSECHAPTER, entry_.id);
    PopupViewController::removeLastPopupView();
}

std::shared_ptr<EmpireHeroChooseChapterView> EmpireHeroChooseChapterView::create() {
    auto view = std::make_shared<EmpireHeroChooseChapterView>();
    if (!EmpireHeroChooseChapterView_ui::create(*view)) return nullptr;

    const int stage = heroHall().getHeroAutoFightController()->m_curSceneId;
    const std::string current = fieldOf(stage, "chapter");
    // Stays 1 when no listed chapter matches the current stage, so the first difficulty is shown.
    int shown = 1;
    for (const auto& [id, row] : getGroupByKey("new_chapter").records()) {
        const int difficulty = row.integer("difficulty");
        // Rows outside 1 to 3 are left out, as they would index past the array.
        if (difficulty < 1 || difficulty > kDifficulties) continue;
        const bool isBattle = id == current;
        if (isBattle) shown = difficulty;
        view->chapters_[difficulty - 1].push_back(
            {id, row.text("name"), row.text("icon"), BattleChapter(id).isOpen(), isBattle});
    }
    for (auto& chapters : view->chapters_) {
        // Compares the ids as numbers, because as text "10" would come before "9".
        std::ranges::sort(chapters, {}, [](const Entry& entry) { return Value(entry.id).number(); });
    }
    // Comes last, as it needs the lists filled and sorted.
    view->onClickBtn(shown);
    return view;
}

void EmpireHeroChooseChapterView::onClickBtn(int difficulty) {
    int each = 0;
    // Disables the button of the shown difficulty and enables the other two; each runs from 1 to 3
    // along with the buttons.
    for (Button* button : {ui->m_Button1, ui->m_Button2, ui->m_Button3}) button->setEnabled(++each != difficulty);
    const auto& chapters = chapters_[difficulty - 1];
    ui->setTableViewDataSource<Cell>(ui->m_pTableView21, chapters);

    // The chapter of the fight comes first in view, as far as the list's end allows.
    const auto fought = std::ranges::find_if(chapters, &Entry::isBattle);
    // Without a marked chapter the list keeps the position it has. Past this point it has at least
    // one chapter, so the division below is sound.
    if (fought == chapters.end()) return;
    TableView& list = *ui->m_pTableView21;
    const float rowHeight = list.getScrollSize().height / static_cast<float>(chapters.size());
    const float above = rowHeight * static_cast<float>(fought - chapters.begin());
    // The offset that shows the first row at the upper edge; it is negative when the rows are
    // taller than the view.
    const float top = list.getViewSize().height - list.getScrollSize().height;
    // With a view of 300 and ten rows of 100, top is -700. The fourth row gives -700 + 300 = -400
    // and stands first; the tenth would give 200 and is held at 0, the end of the list. If all
    // rows fit, as with 200 in 300, top is 100 and the clamp keeps the list there.
    list.setContentOffset({0, std::clamp(top + above, std::min(top, 0.0f), std::max(top, 0.0f))});
}
