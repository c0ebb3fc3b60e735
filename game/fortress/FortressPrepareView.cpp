// The page of the expedition's event: who meets whom, and how long until the next stage.
#include "CommonLib/Screens.h"
#include "FortressPrepareView_ui.h"
#include "game/fortress/FortressNotifications.h"
#include "game/fortress/FortressParts.h"
#include "game/utility/ActivityDetailBase.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"

namespace {

class FortressPrepareView : public ActivityDetailBase {
public:
    using ActivityDetailBase::ActivityDetailBase;

    static std::shared_ptr<ActivityDetailBase> create(const std::string& id);
    void onEnter() override;
    void onClickBtn() {}

    std::shared_ptr<FortressPrepareView_ui> ui;

private:
    void refreshView();
    void onEnterFrame();
};

const ActivityDetailPage page("57155", FortressPrepareView::create);
const ScreenRows screens{{"FortressPrepareView", creates<&FortressPrepareView::create>, {"57155"}, Shown::Node}};

// Pictures are loaded before the layout is built. refreshView needs the finished layout, so it
// comes after the check.
std::shared_ptr<ActivityDetailBase> FortressPrepareView::create(const std::string& id) {
    constexpr int kSheets = 208;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    CCLoadSprite::loadDynamicResourceByName("fortress_face");
    auto page = std::make_shared<FortressPrepareView>(id);
    if (!FortressPrepareView_ui::create(*page)) return nullptr;
    page->refreshView();
    fortressParts::addGifts(*page, {270, 255});
    return page;
}

// The first call fills in the time at once; without it, the labels would wait a second for the
// timer.
void FortressPrepareView::onEnter() {
    onEnterFrame();
    scheduleInScene([this](float) { onEnterFrame(); }, 1);
    CCSafeNotificationCenter::observe(this, kFortressPoints, [this] { refreshView(); });
}

void FortressPrepareView::refreshView() {
    // Once the stage is past the matched one, the page keeps what it shows.
    if (expedition().getCurStage() > FortressController::kMatched) return;
    const auto& kingdoms = expedition().countryData();
    // The text for a kingdom not known yet depends on whether matching is still to come. Each side
    // is tested on its own, so one known kingdom already shows its name.
    const std::string unknown =
        getLang(expedition().getCurStage() == FortressController::kBeforeMatching ? "170946" : "140008");
    ui->m_infoLabel1->setString(getLang("170900"));
    ui->m_vsNode->setVisible(true);
    ui->m_vsLabel->setString("VS");
    ui->m_leftCountryLabel->setString(kingdoms.empty() ? unknown : kingdoms[0].name);
    ui->m_rightCountryLabel->setString(kingdoms.size() < 2 ? unknown : kingdoms[1].name);
    // The caption depends on the stage, so it is renewed now and not only at the next tick.
    onEnterFrame();
}

void FortressPrepareView::onEnterFrame() {
    const ActivityObj event = getObj();
    if (!event) return;
    // The caption names the stage that comes next.
    constexpr const char* kNext[] = {"170970", "170102", "170971"};
    // The stage serves as index into the captions. One outside the list gives an empty caption; a
    // negative one becomes a huge number here and is caught by the same test.
    const auto stage = static_cast<std::size_t>(expedition().getCurStage());
    const std::string caption = stage < std::size(kNext) ? getLang(kNext[stage], "") : std::string();
    ui->m_timeLabel1->setString(format_time(event.endTime() - getWorldTime()));
    ui->m_timeLabel2->setString(caption);
    // Centres the two labels as one line. The widths are read after the texts are set, since they
    // follow from them. With widths of 100 and 60 on a page 600 wide, the line starts at 220 and
    // the caption at 320.
    const float time = ui->m_timeLabel1->getContentSize().width, all = time + ui->m_timeLabel2->getContentSize().width;
    ui->m_timeLabel1->setPositionX((kSize.width - all) / 2);
    ui->m_timeLabel2->setPositionX((kSize.width - all) / 2 + time);
}

}  // namespace
