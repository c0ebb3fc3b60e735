// The page of the resource battle's event: how long its state lasts, and what is left to be found.
#include <array>

#include "ActivityResBattleViewNew_ui.h"
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "ResBattleKindCell_ui.h"
#include "engine/Label.h"
#include "game/resBattleNew/ResBattle.h"
#include "game/utility/ActivityDetailBase.h"
#include "game/utility/ActivityScrollLabelwidget.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/TileShowCell.h"
#include "game/utility/navigation.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"

class NewResBattleActivityView : public ActivityDetailBase, public ActivityShowCellViewDelegate {
public:
    using ActivityDetailBase::ActivityDetailBase;

    static std::shared_ptr<ActivityDetailBase> create(const std::string& id);

    int cellCount(const ActivityShowCellView&) const override { return 1; }
    NodePtr createCellAtIdx(const ActivityShowCellView&, int) const override;
    void onClickBtn() {
        if (const ResBattle battle = ResBattle::current()) lookAroundWorld(battle.centerPoint());
    }
    void onEnter() override;

    std::shared_ptr<ActivityResBattleViewNew_ui> ui;

private:
    void onEnterFrame();
    void describe(const ResBattle& battle);
    void showTreasures();

    /// What the texts tell of.
    int state_ = -1;
    std::string remaining_;
    int total_ = 0;
};

namespace {

/// The names of the qualities, from 1 up.
constexpr std::array NewResBattleTileColorName{"149605", "149606", "149607", "149608", "149609", "149610"};

std::array<std::string, NewResBattleTileColorName.size()> picturesOfKinds() {
    std::array<std::string, NewResBattleTileColorName.size()> pictures;
    for (const auto& [id, row] : getGroupByKey("new_resource_battle")) {
        const int quality = row.dictionary().integer("quality");
        if (quality >= 1 && quality <= static_cast<int>(pictures.size()))
            pictures[static_cast<std::size_t>(quality) - 1] = row.dictionary().text("icon") + ".png";
    }
    return pictures;
}

class TreasureKind : public Node {
public:
    static std::shared_ptr<TreasureKind> create(const std::string& picture, const std::string& left) {
        constexpr float kPicture = 52;
        auto kind = std::make_shared<TreasureKind>();
        if (!ResBattleKindCell_ui::create(*kind)) return nullptr;
        addPicture(*kind->ui->m_iconNode, CCLoadSprite::createSprite(picture), kPicture);
        kind->ui->m_leftLabel->setString(left);
        return kind;
    }

    std::shared_ptr<ResBattleKindCell_ui> ui;
};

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
    // Whoever comes from an announcement is the first to ask.
    battle.requestActivityDetail();
    return page;
}

void NewResBattleActivityView::onEnter() {
    constexpr float kOften = 0.5F;
    onEnterFrame();
    scheduleInScene([this](float) { onEnterFrame(); }, kOften);
}

void NewResBattleActivityView::onEnterFrame() {
    constexpr const char* kUntil[] = {"149648", "149651", "149649"};
    const ResBattle battle = ResBattle::current();
    if (!battle) return;
    if (battle.state() != state_) {
        describe(battle);
        battle.requestActivityDetail();
    } else if (battle.remainResInfo() != remaining_) {
        describe(battle);
    }
    ui->m_cutDownLabel->setString(format_time(battle.secondsLeft()));
    if (state_ >= 0 && state_ <= ResBattle::Collecting) ui->m_cutDownTipLabel->setString(getLang(kUntil[state_]));
}

void NewResBattleActivityView::describe(const ResBattle& battle) {
    state_ = battle.state();
    remaining_ = battle.remainResInfo();
    const bool isCollecting = state_ == ResBattle::Collecting;
    for (Node* place : {ui->m_listNode1, ui->m_listNode2, ui->m_jumpNode}) place->removeAllChildren();
    if (isCollecting) showTreasures();
    else
        ui->m_listNode1->addChild(
            ActivityScrollLabelwidget::create(getLang("149602"), ui->m_listNode1->getContentSize()));
    ui->m_btn->setVisible(state_ == ResBattle::Preparing || isCollecting);
    const auto strip = isCollecting ? ActivityShowCellView::create(*this) : nullptr;
    if (!strip) return;
    strip->setTitle(getLang("149604"));
    strip->reloadData();
    ui->m_jumpNode->addChild(strip);
}

/// Counts what is left, and shows it by quality.
void NewResBattleActivityView::showTreasures() {
    std::array<int, NewResBattleTileColorName.size()> left{};
    total_ = 0;
    for (const std::string& entry : splitString(remaining_, "|")) {
        const auto parts = splitString(entry, ";");
        if (parts.size() != 2) continue;
        const int count = Value(parts[1]).integer(),
                  quality = Value(CCCommonUtilsForLua::getPropById(parts[0], "quality")).integer();
        total_ += count;
        if (quality >= 1 && quality <= static_cast<int>(left.size()))
            left[static_cast<std::size_t>(quality) - 1] += count;
    }
    constexpr std::size_t kInRow = 3;
    constexpr float kText = 70, kRow = 68;
    const Size area = ui->m_listNode2->getContentSize();
    const auto text = ActivityScrollLabelwidget::create(getLang("149603"), {area.width, kText});
    text->setPosition(0, area.height - kText);
    ui->m_listNode2->addChild(text);
    const std::array pictures = picturesOfKinds();
    for (std::size_t i = 0; i < left.size(); ++i) {
        const auto kind =
            TreasureKind::create(pictures[i], getLang("149650", getLang(NewResBattleTileColorName[i]), left[i]));
        if (!kind) return;
        kind->setPosition(area.width * (static_cast<float>(i % kInRow) + 0.5F) / kInRow,
                          area.height - kText - kRow * (static_cast<float>(i / kInRow) + 0.5F));
        ui->m_listNode2->addChild(kind);
    }
}

NodePtr NewResBattleActivityView::createCellAtIdx(const ActivityShowCellView&, int) const {
    return TileShowCell::create({.icon = "ziyuanzhan_02.png", .count = std::to_string(total_)},
                                {.tile = [] { return ResBattle::current().centerPoint(); }});
}
