/*
 * Shows the shelves of unlocked books above a panel for the running research. The screen is built
 * only once its art is loaded, and it remembers the list's original rectangle, from which refresh
 * works out the room left beside the panel. Notifications about ended researches lead to a full
 * refresh, while a timer renews just the lucky day line, the progress and the time left.
 */
#include "game/HighTech/HighTechBookView.h"

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/HighTech/HighTechBookCell.h"
#include "game/HighTech/HighTechController.h"
#include "game/HighTech/HighTechNotifications.h"
#include "game/HighTech/LuckyDayLine.h"
#include "game/HighTech/ResearchNews.h"
#include "game/HighTech/ResearchQueue.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/DynamicResourceController2.h"

namespace {

const ScreenRows screens{{"HighTechBookView", creates<&HighTechBookView::create>, {}, Shown::Full}};

bool isArtReady() {
    constexpr const char* kFaces = "HighTech_face";
    if (!DynamicResourceController2::checkDynamicResource(kFaces)) {
        DynamicResourceController2::bringFront(kFaces);
        return false;
    }
    if (!CCLoadSprite::loadDynamicResourceByName("science")) return false;
    CCLoadSprite::loadDynamicResourceByName(kFaces);
    return true;
}

}  // namespace

std::shared_ptr<HighTechBookView> HighTechBookView::create() {
    if (!isArtReady()) {
        CCCommonUtilsForLua::flyHint(getLang("E100091"));
        return nullptr;
    }
    auto view = std::make_shared<HighTechBookView>();
    if (!HighTechBookView_ui::create(*view)) return nullptr;
    addWrapSprite(view->ui->m_bgNode, "technology_09.png", view->ui->m_bgNode->getPositionY());
    const Vec2 at = view->ui->m_listNode->getPosition();
    const Size size = view->ui->m_listNode->getViewSize();
    // Kept as laid out, because refresh changes the list itself. Worked out from the present size
    // instead, a panel of 120 would take another 120 off at each refresh.
    view->list_ = {at.x, at.y, size.width, size.height};
    return view;
}

void HighTechBookView::onEnter() {
    setTitleName(getLang("146514"));
    refresh();
    // An immediate research posts both, finished first, so the shelves are then refreshed twice.
    CCSafeNotificationCenter::observe(this, {kResearchFinished, kResearchedAtOnce}, [this] {
        // A covered screen tells the news when it comes back.
        if (isRunning()) checkAndShowNpcAni();
        refresh();
    });
    scheduleInScene([this](float) { showRunning(); }, 1);
    // Popups come once this screen is there.
    scheduleOnce(
        [] {
            checkAndShowNpcAni();
            showCachedUpView();
        },
        0);
}

/// The shelf ends where the panel of the running research begins.
void HighTechBookView::refresh() {
    const bool isResearching = sciences().getCurResearchingHighTechData() != nullptr;
    const float panel = isResearching ? ui->m_proNode->getContentSize().height : 0;
    ui->m_proNode->setVisible(isResearching);
    // Position and height change by the same amount: y 100 and height 800 with a panel of 120
    // become 220 and 680, so their sum stays 900.
    ui->m_listNode->setPosition(list_.x, list_.y + panel);
    ui->m_listNode->setViewSize({list_.width, list_.height - panel});
    ui->updateTableViewDataSource<HighTechBookCell>(ui->m_listNode,
                                                    HighTechBookCell::split(sciences().getValidBookIds()));
    showRunning();
}

void HighTechBookView::showRunning() {
    showLuckyDay(*ui->m_luckyLabel);
    const HighTechData* research = sciences().getCurResearchingHighTechData();
    // The timer comes here without refresh, so a research that is gone before its notification
    // hides this node first, and the list grows back later.
    ui->m_childNode->setVisible(research != nullptr);
    if (!research) return;
    const ResearchQueue queue = ResearchQueue::running();
    ui->m_proSpr->setPercentage(queue.progress() * 100);
    ui->m_proLabel->setString(format_time(queue.left()));
    ui->m_upingLabel->setString(getLang(research->getName()));
}

void HighTechBookView::onClickGoBtn() {
    // Asked again here, as the research may have ended since the panel was drawn; nothing opens
    // then.
    if (const HighTechData* research = sciences().getCurResearchingHighTechData())
        openDialog("HighTechUpView", {research->itemId});
}
