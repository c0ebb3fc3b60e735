// The guide to the new army: a cover, and a menu of topics that takes its place for good.
#include <memory>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "Glory6IntroductionView_ui.h"
#include "engine/Control.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/Glory6/Glory6Introduction/IntroducePages.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/TableViewCircle.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"
#include "host/LogController.h"

class Glory6IntroductionView : public PanelPopup {
public:
    static std::shared_ptr<Glory6IntroductionView> create();

    void onNextBtnClick();

    std::shared_ptr<Glory6IntroductionView_ui> ui;

private:
    void addPager();
    void cellMoveEvent(TableViewCell* cell, int page);

    TableViewCircle* m_tableViewList = nullptr;
    bool isOnTopics_ = false;
};

namespace {

constexpr Size kPage{480, 600};
constexpr int kTopicMenu = 1;
constexpr int kContentTag = 666;

/// The best picture that is there.
std::shared_ptr<Sprite> coverPicture() {
    if (CCLoadSprite::loadDynamicResourceByName("glory6_ext")) return CCLoadSprite::createSprite("gloryIntroduction.png");
    if (CCLoadSprite::loadDynamicResourceByName("manual")) return CCLoadSprite::createSprite("manual_figure.png");
    constexpr int kGeneralSheets = 102;
    CCLoadSprite::doResourceByGeneralIndex(kGeneralSheets, true);
    return CCLoadSprite::createSprite("laoguowang_guowang_.png");
}

void fill(TableViewCell& cell, int page) {
    cell.removeAllChildren();
    if (page == kTopicMenu) {
        if (const auto menu = createTopicMenu()) cell.addChild(menu, 0, kContentTag);
        return;
    }
    constexpr float kPicture = 440, kTitleSize = 36;
    auto paper = Scale9Sprite::create("mail_paper.png", kPage);
    paper->setPosition(kPage.width / 2, kPage.height / 2);
    cell.addChild(std::move(paper));
    if (const auto picture = coverPicture()) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kPicture, true);
        picture->setPosition(kPage.width / 2, kPage.height / 2);
        cell.addChild(picture);
    }
    auto title = Label::create(getLang("149900"), kTitleSize);
    title->setColor({58, 38, 10});
    title->setPosition(kPage.width / 2, 560);
    cell.addChild(title);
}

const ScreenRow screens[] = {
    {"Glory6IntroductionView", creates<&Glory6IntroductionView::create>, {}},
};
const ScreenRows screenRows(screens);

}  // namespace

std::shared_ptr<Glory6IntroductionView> Glory6IntroductionView::create() {
    auto view = std::make_shared<Glory6IntroductionView>();
    if (!Glory6IntroductionView_ui::create(*view, 1)) return nullptr;
    view->watchOutside(view->ui->m_nodeBG);
    KeyValueStore::shared().setString("p6_introduce", "opened");
    LogController::postEventLog("CLICK_PRESTIGE6_PRESS_BTN");
    view->addPager();

    constexpr float kPulse = 0.5F, kSmall = 0.6F, kLarge = 0.8F;
    view->ui->m_nextSprite->setRotation(90);
    view->ui->m_nextSprite->runAction(
        actions::repeatForever(actions::sequence({actions::scaleTo(kPulse, kSmall), actions::scaleTo(kPulse, kLarge)})));
    return view;
}

void Glory6IntroductionView::addPager() {
    TableViewCircle::Param param;
    param.size = kPage;
    param.cellSize = kPage;
    param.direction = Direction::Vertical;
    param.cellNum = 2;
    param.createFunc = [](int page) {
        auto cell = TableViewCell::create();
        cell->setContentSize(kPage);
        fill(*cell, page);
        return cell;
    };
    param.refreshFunc = fill;
    param.cellMoveEvent = [this](TableViewCell* cell, int page) { cellMoveEvent(cell, page); };
    const auto pager = TableViewCircle::create(std::move(param));
    if (!pager) return;
    m_tableViewList = pager.get();
    ui->m_scrollNode->addChild(pager);
}

void Glory6IntroductionView::onNextBtnClick() {
    if (m_tableViewList) m_tableViewList->moveNextCell(kTopicMenu);
}

/// The topics leave the pager, which has done its part.
void Glory6IntroductionView::cellMoveEvent(TableViewCell* cell, int page) {
    if (page != kTopicMenu || isOnTopics_ || !cell) return;
    Node* menu = cell->getChildByTag(kContentTag);
    if (!menu) return;
    isOnTopics_ = true;
    ui->m_nextBtn->setVisible(false);
    ui->m_nextSprite->setVisible(false);
    ui->m_nextSprite->stopAllActions();
    m_tableViewList->setTableTouchEnabled(false);
    const NodePtr topics = cell->takeChild(menu);
    topics->setPosition(0, 0);
    ui->m_scrollNode->addChild(topics);
}
