// Says what opens a locked chapter.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "EmpireHeroChapterTipsView_ui.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "game/empireHero/battle/BattleChapter.h"
#include "game/utility/PanelPopup.h"

// Popup that lists the two conditions for opening a chapter: its turn in the story and a hall
// level. create asks a BattleChapter built from the id about both and colours the unmet ones red,
// so a player sees at once what is lacking.
class EmpireHeroChapterTipsView : public PanelPopup {
public:
    static std::shared_ptr<EmpireHeroChapterTipsView> create(const std::string& chapterId);

    std::shared_ptr<EmpireHeroChapterTipsView_ui> ui;
};

namespace {

const ScreenRows screens{{"EmpireHeroChapterTipsView", creates<&EmpireHeroChapterTipsView::create>, {"1700005"}}};

}  // namespace

std::shared_ptr<EmpireHeroChapterTipsView> EmpireHeroChapterTipsView::create(const std::string& chapterId) {
    constexpr Color3 kUnmet = colors::kRed;
    auto view = std::make_shared<EmpireHeroChapterTipsView>();
    if (!EmpireHeroChapterTipsView_ui::create(*view)) return nullptr;
    const EmpireHeroChapterTipsView_ui& ui = *view->ui;
    view->watchOutside(ui.m_touchNode);
    const BattleChapter chapter(chapterId);
    ui.m_title->setString(getLang("700221"));
    ui.m_label1->setString(getLang("700224"));
    // A condition that is met keeps the colour of the layout. Both can be red together, as they
    // are checked separately.
    if (!chapter.isNextInStory()) ui.m_label1->setColor(kUnmet);
    ui.m_label2->setString(getLang("700222", chapter.hallLevel()));
    if (!chapter.hasHall()) ui.m_label2->setColor(kUnmet);
    // Puts the second line right below the first. It has to follow the setString on m_label1,
    // because the height depends on that text.
    ui.m_label2->setPositionY(ui.m_label1->getPositionY() - ui.m_label1->getContentSize().height);
    return view;
}
