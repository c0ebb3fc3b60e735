// One running event: its picture and the page that belongs to it.
#include "ActivityViewPlus_ui.h"
#include "CommonLib/Screens.h"
#include "engine/Sprite.h"
#include "game/CommonPopup/ActivityCommonShowView.h"
#include "game/utility/ActivityDetailBase.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"

namespace {

// A popup around a page made elsewhere. create() fetches the event, builds the page for it and
// hands it to the layout, while the page itself supplies the picture, the top icon and the help.
class ActivityViewPlus : public PanelPopup {
public:
    static std::shared_ptr<ActivityViewPlus> create(const std::string& id);

    // m_cell is set whenever create() has returned a view, so no check is needed here.
    void onHelpBtnClick() { m_cell->callHelp(); }

    std::shared_ptr<ActivityViewPlus_ui> ui;

private:
    void showGround();
    void showPictures(bool isMerged);

    std::shared_ptr<ActivityDetailBase> m_cell;
};

const ScreenRows screens{{"ActivityViewPlus", creates<&ActivityViewPlus::create>, {"57155"}}};

// Events of the common type share one page class, whatever their id. The others are looked up by
// id, and the result is null when no page is registered for it.
std::shared_ptr<ActivityDetailBase> createActivityDetail(const ActivityEventObj& event, const std::string& id) {
    constexpr int kCommonType = 6;
    if (event.type() == kCommonType) return ActivityCommonShowView::create(id);
    const auto page = ActivityDetailPage::find(id);
    return page ? page(id) : nullptr;
}

std::shared_ptr<ActivityViewPlus> ActivityViewPlus::create(const std::string& id) {
    const ActivityEventObj event = ActivityController::getActObj(id);
    if (!event) return nullptr;
    for (const int sheets : {310, 500, 506}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    for (const char* pack : {"activity_ad", "activity_ad_2", "activity_res"})
        CCLoadSprite::loadDynamicResourceByName(pack);

    auto view = std::make_shared<ActivityViewPlus>();
    view->m_cell = createActivityDetail(event, id);
    // The page is made first, and without it or the layout there is no popup. The lines below may
    // therefore use both unchecked.
    if (!view->m_cell || !ActivityViewPlus_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode, Closes::PressedAndReleasedOutside, Touch::tremble());
    view->ui->m_titleLabel->setString(event.name());
    view->ui->m_contentNode->addChild(view->m_cell);
    view->ui->m_helpBtn->setVisible(view->m_cell->showHelpBtn());
    view->showGround();
    view->showPictures(event.getmerge());
    return view;
}

void ActivityViewPlus::showGround() {
    const float height = ui->m_bgNode->getContentSize().height;
    // Tiles are stacked upwards from the bottom. With a ground 500 high and tiles of 200 they
    // start at 0, 200 and 400, and the last one reaches 100 beyond the top.
    for (float covered = 0; covered < height;) {
        const auto tile = CCLoadSprite::createSprite("technology_09.png");
        // A missing tile or one without height would leave `covered` where it is, and the loop
        // would not end.
        if (!tile || tile->getContentSize().height <= 0) return;
        tile->setAnchorPoint(0, 0);
        tile->setPosition(0, covered);
        covered += tile->getContentSize().height;
        ui->m_bgNode->addChild(tile);
    }
}

void ActivityViewPlus::showPictures(bool isMerged) {
    // Cuts off what the page's picture shows beyond the icon node.
    ui->m_iconNode->setClipping(true);
    ui->m_iconNode->addChild(m_cell->createAd(ui->m_iconNode->getContentSize()));
    ui->m_topIconNode->addChild(m_cell->createTopIcon());
    if (!isMerged) return;
    for (const char* effect : {"LimitActive2_0", "LimitActive2_1"}) {
        addParticle(*ui->m_topIconNode, effect);
    }
}

}  // namespace
