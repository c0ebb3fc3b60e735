/*
 * Shows a list of rewards in a popup whose button runs a callback once and closes it. `create`
 * builds the layout and hands the parsed rewards to the table, whose cells draw one entry each;
 * the opener then calls `setCallback` to give the button its action and the texts. Until that call
 * the button merely closes the popup.
 */
#include "game/utility/QuestRewardInfoView.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "game/utility/RewardLook.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"
#include "host/FBUtiliesInLua.h"
#include "host/GameController.h"

namespace {

constexpr int kSheets = 502;

NodePtr open(const Args& args) {
    const auto view = QuestRewardInfoView::create(args.array(0));
    if (view) view->setCallback(args.function<>(), getLang("107516"), getLang("133251"));
    return view;
}

// Has to stand above `screens`, whose initializer reads it: variables of one source file are
// initialized in the order of their definitions.
const Array kSample{Dictionary{{"type", R_GOODS}, {"value", Dictionary{{"id", "200201"}, {"num", 5}}}},
                    Dictionary{{"type", R_WOOD}, {"value", 20000}}, Dictionary{{"type", R_GOLD}, {"value", 100}}};

const ScreenRows screens{
    {"QuestRewardInfoView", open, {kSample}},
    {"QuestRewardInfoCell",
     [](const Args& args) { return QuestRewardInfoCell::create(args.dictionary(0)); },
     {kSample[0]},
     Shown::Node},
};

}  // namespace

std::shared_ptr<QuestRewardInfoView> QuestRewardInfoView::create(const Array& rewards) {
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    auto view = std::make_shared<QuestRewardInfoView>();
    // When the layout fails, the opener gets null, and neither the call nor the event below is
    // sent.
    if (!DailyActiveBoxInfoView_v2_ui::create(*view)) return nullptr;
    auto& ui = *view->ui;
    ui.setTableViewDataSource<QuestRewardInfoCell>(ui.m_listNode, readRewards(rewards));
    view->watchOutside(ui.m_touchNode, Closes::ReleasedOutside, kLessThan20);
    GameController::callXCApi("action=questStageRd_pop");
    FBUtiliesInLua::addEvent_questStageRd_pop();
    return view;
}

// `claim` may be empty. It is run from `onOkClick` alone, so closing the popup in another way
// leaves it unclaimed.
void QuestRewardInfoView::setCallback(std::function<void()> claim, const std::string& button,
                                      const std::string& message) {
    claim_ = std::move(claim);
    CCCommonUtilsForLua::setButtonTitle(ui->m_okBtn, button);
    ui->m_msgLabel->setString(message);
}

void QuestRewardInfoView::showTitle() {
    ui->m_congratureNode->setVisible(true);
    ui->m_titleTTF->setVisible(false);
}

// The callback is moved into a local before it runs, so `claim_` is already empty during the call,
// and the function stays alive even if the callback sets a new one.
void QuestRewardInfoView::onOkClick() {
    // A second press before the popup has gone claims nothing.
    if (const auto claim = std::exchange(claim_, nullptr)) claim();
    closeSelf();
}

std::shared_ptr<QuestRewardInfoCell> QuestRewardInfoCell::create() {
    auto cell = std::make_shared<QuestRewardInfoCell>();
    if (!BoxInfoCell_v2_ui::create(*cell)) return nullptr;
    cell->setAnchorPoint(0, 0);
    return cell;
}

std::shared_ptr<QuestRewardInfoCell> QuestRewardInfoCell::create(const Dictionary& reward) {
    auto cell = create();
    if (cell) cell->setData(reward);
    return cell;
}

// Only goods are looked up by their id; every other type, equipment too, is drawn by its type on
// the ground of colour 4. Goods that the host doesn't know get an empty name and no picture. The
// scale alone sizes picture and ground, so no frame is drawn.
void QuestRewardInfoCell::refreshCell(const RewardEntry& reward) {
    constexpr int kOfAmounts = 4;
    const RewardLook look = reward.type == R_GOODS ? recordLook(reward) : typeLook(reward.type, 0, kOfAmounts);
    look.draw(*ui->m_icon, {.scale = 0.6F});
    ui->m_infoTTF->setString(look.name);
    // The count is written as it came, without separators: 20000 gives "X20000".
    ui->m_numTTF->setString("X" + reward.count.text());
}
