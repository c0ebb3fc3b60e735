// The page of the resource battle's event: how long its state lasts, and what is left to be found.
#include <array>

#include "ActivityResBattleViewNew_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/Label.h"
#include "game/resBattleNew/ResBattle.h"
#include "game/utility/ActivityDetailBase.h"
#include "game/utility/ActivityScrollLabelwidget.h"
#include "game/utility/TileShowCell.h"
#include "game/utility/navigation.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"

// Shows a countdown for the battle's present state and, while resources are collected, how many
// are left of each quality. create() describes what is known of the battle and asks for the
// details if the remains are missing. onEnterFrame() then runs twice a second: it renews the
// clock, and describes the battle again once the remains have arrived. Inside describe() the
// counting comes before the strip is loaded, because the strip's cell shows the total that
// treasuresLeft() leaves in total_.
class NewResBattleActivityView : public ActivityDetailBase, public ActivityShowCellViewDelegate {
public:
    using ActivityDetailBase::ActivityDetailBase;

    static std::shared_ptr<ActivityDetailBase> create(const std::string& id);

    int cellCount(const ActivityShowCellView&) const override { return 1; }
    NodePtr createCellAtIdx(const ActivityShowCellView&, int) const override;
    void onClickBtn() {
        // The battle is looked up at the press; if it is gone by then, nothing happens.
        if (const ResBattle battle = ResBattle::current()) lookAroundWorld(battle.centerPoint());
    }
    void onEnter() override;

    std::shared_ptr<ActivityResBattleViewNew_ui> ui;

private:
    void onEnterFrame();
    void describe(const ResBattle& battle);
    std::string treasuresLeft();

    /// What the texts tell of.
    std::string remaining_;
    // The sum over the qualities, set by treasuresLeft() and read by createCellAtIdx().
    int total_ = 0;
};

namespace {

/// The names of the qualities, from 1 up.
constexpr std::array NewResBattleTileColorName{"149605", "149606", "149607", "149608", "149609", "149610"};

const ActivityDetailPage page(ResBattle::kEvent, NewResBattleActivityView::create);
const ScreenRows screens{
    {"NewResBattleActivityView", creates<&NewResBattleActivityView::create>, {"57158"}, Shown::Node}};

}  // namespace

std::shared_ptr<ActivityDetailBase> NewResBattleActivityView::create(const std::string& id) {
    auto page = std::make_shared<NewResBattleActivityView>(id);
    const ResBattle battle = ResBattle::current();
    if (!battle || !ActivityResBattleViewNew_ui::create(*page)) return nullptr;
    CCCommonUtilsForLua::setButtonTitle(page->ui->m_btn, getLang("149612"));
    page->describe(battle);
    // Whoever comes from an announcement would read that nothing is left.
    if (battle.state() == ResBattle::Collecting && battle.remainResInfo().empty()) battle.requestActivityDetail();
    return page;
}

void NewResBattleActivityView::onEnter() {
    constexpr float kOften = 0.5F;
    // Called once directly, so that the clock isn't blank for the first half second.
    onEnterFrame();
    scheduleInScene([this](float) { onEnterFrame(); }, kOften);
}

void NewResBattleActivityView::onEnterFrame() {
    // Indexed by the battle's state, so the order must follow the states from 0 to Collecting. The
    // test below keeps other values out.
    constexpr const char* kUntil[] = {"149648", "149651", "149649"};
    const ResBattle battle = ResBattle::current();
    // The battle may vanish while the page is open; the last texts then stay.
    if (!battle) return;
    // The answer that was on its way when the page opened.
    if (remaining_.empty() && !battle.remainResInfo().empty()) describe(battle);
    ui->m_cutDownLabel->setString(format_time(battle.secondsLeft()));
    if (const int state = battle.state(); state >= 0 && state <= ResBattle::Collecting)
        ui->m_cutDownTipLabel->setString(getLang(kUntil[state]));
}

void NewResBattleActivityView::describe(const ResBattle& battle) {
    // onEnterFrame() takes an empty text as a sign that the remains are still to come. Once one
    // has been kept here, it doesn't ask for another description.
    remaining_ = battle.remainResInfo();
    const bool isCollecting = battle.state() == ResBattle::Collecting;
    // The page may be described twice, before and after the answer, so what the first pass added
    // has to go.
    for (Node* place : {ui->m_listNode1, ui->m_listNode2, ui->m_jumpNode}) place->removeAllChildren();
    Node* place = isCollecting ? ui->m_listNode2 : ui->m_listNode1;
    place->addChild(
        ActivityScrollLabelwidget::create(isCollecting ? treasuresLeft() : getLang("149602"), place->getContentSize()));
    ui->m_btn->setVisible(battle.state() == ResBattle::Preparing || isCollecting);
    // The strip belongs to the collecting state; in the others the method ends here.
    const auto strip = isCollecting ? ActivityShowCellView::create(*this) : nullptr;
    if (!strip) return;
    strip->setTitle(getLang("149604"));
    strip->reloadData();
    ui->m_jumpNode->addChild(strip);
}

/// Counts what is left, and tells it by quality.
std::string NewResBattleActivityView::treasuresLeft() {
    // Sized by the list of names, so that each count has a name. Quality 1 is at index 0.
    std::array<int, NewResBattleTileColorName.size()> left{};
    total_ = 0;
    // The text reads like "a;3|b;2". If a has quality 1 and b has quality 6, total_ becomes 5,
    // left[0] is 3 and left[5] is 2. A quality without a name still counts toward the total, but
    // gets no line.
    for (const auto& parts : splitRows(remaining_, "|", ";")) {
        if (parts.size() != 2) continue;
        const int count = Value(parts[1]).integer(), quality = Value(fieldOf(parts[0], "quality")).integer();
        total_ += count;
        if (quality >= 1 && quality <= static_cast<int>(left.size())) left[quality - 1] += count;
    }
    std::string text = getLang("149603") + "\n" + getLang("149604") + "\n";
    // Qualities of which nothing is left are listed too, with 0.
    for (std::size_t i = 0; i < left.size(); ++i)
        text += getLang("149650", getLang(NewResBattleTileColorName[i]), left[i]) + "\n";
    return text;
}

NodePtr NewResBattleActivityView::createCellAtIdx(const ActivityShowCellView&, int) const {
    // The tile is given as a function, so the center is looked up when it is needed and not when
    // the cell is built.
    return TileShowCell::create({.icon = "ziyuanzhan_02.png", .count = std::to_string(total_)},
                                {.tile = [] { return ResBattle::current().centerPoint(); }});
}
