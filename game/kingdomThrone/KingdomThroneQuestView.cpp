// The expedition's tasks with their progress, their tiers, and the points from all of them.
#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "KingdomThroneQuestCell_ui.h"
#include "KingdomThroneQuestView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/kingdomThrone/KingdomThroneQuestManager.h"
#include "game/utility/StackedRows.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"

namespace {

class KingdomThroneQuestCell : public Node {
public:
    static std::shared_ptr<KingdomThroneQuestCell> create(const KingdomThroneQuest& quest);

    std::shared_ptr<KingdomThroneQuestCell_ui> ui;

private:
    void showIcon(const std::string& icon);
    void addTier(const KingdomThroneQuest::Tier& tier, float x);
};

// Opens without rows: create() reads the table and sends the request, and only the notification
// that follows the reply fills in the score, the tip and the tasks. Each further notification
// builds all rows anew.
class KingdomThroneQuestView : public PopupBaseView {
public:
    static std::shared_ptr<KingdomThroneQuestView> create();
    void onEnter() override {
        CCSafeNotificationCenter::observe(this, kKingdomQuestRefresh, [this] { refreshView(); });
    }
    void onTipBtnClick() { LuaController::showFAQ(""); }

    std::shared_ptr<KingdomThroneQuestView_ui> ui;

private:
    void refreshView();
};

const ScreenRows screens{{"KingdomThroneQuestView", creates<&KingdomThroneQuestView::create>, {}, Shown::Full}};

std::shared_ptr<KingdomThroneQuestView> KingdomThroneQuestView::create() {
    CCLoadSprite::loadDynamicResourceByName("newHero");
    auto view = std::make_shared<KingdomThroneQuestView>();
    if (!KingdomThroneQuestView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->ui->m_desLabel->setString(getLang("170204"));
    // Stays hidden until refreshView() has found out whether there is a tip to show.
    view->ui->m_tipLabel->setVisible(false);
    // The tasks have to be listed before their progress is asked for, or the reply would find
    // nothing to fill.
    throneQuests().initQuestInfoFromXML();
    KingdomThroneQuestManager::getQuestInfo();
    return view;
}

void KingdomThroneQuestView::refreshView() {
    constexpr float kTipLine = 26;
    ui->m_scoreLabel->setString(getLang("170203") + CC_ITOA(throneQuests().totalPoints()));
    const auto& palace = throneQuests().palaceReward();
    // The tip needs both the row from the table, which holds its two numbers, and the opened
    // feature. The test of `palace` comes first and also guards the reading of it below.
    const bool hasTip = palace && isFunOpenByKey("wk_palace");
    ui->m_tipLabel->setVisible(hasTip);
    if (hasTip) ui->m_tipLabel->setString(getLang("170202", palace->rate, palace->num));
    // The description stands 26 above the tip, or takes the tip's own line when there is none, so
    // no gap is left.
    ui->m_desLabel->setPositionY(ui->m_tipLabel->getPosition().y + (hasTip ? kTipLine : 0));

    std::vector<NodePtr> rows;
    for (const KingdomThroneQuest& quest : throneQuests().QuestInfo()) {
        // A task whose layout can't be built is left out, and the others still show.
        if (const auto cell = KingdomThroneQuestCell::create(quest)) rows.push_back(cell);
    }
    stackRows(*ui->m_listNode, rows);
}

std::shared_ptr<KingdomThroneQuestCell> KingdomThroneQuestCell::create(const KingdomThroneQuest& quest) {
    auto cell = std::make_shared<KingdomThroneQuestCell>();
    if (!KingdomThroneQuestCell_ui::create(*cell)) return nullptr;
    auto& ui = *cell->ui;
    ui.m_nameLabel->setString(getLang(quest.name));
    ui.m_desLabel->setString(getLang(quest.describe));
    cell->showIcon(quest.icon);
    // Shown only when both numbers are known; otherwise the label keeps what the layout gave it.
    if (quest.currentCount && quest.maxCount)
        ui.m_countLabel->setString(CC_ITOA(*quest.currentCount) + "/" + CC_ITOA(*quest.maxCount));
    const float width = ui.m_bar->getContentSize().width;
    // The signs stand at equal distances whatever the tiers need: on a bar 300 wide, three tiers
    // get 100, 200 and 300. filled() gives each tier the same share, so the bar touches a sign
    // just when its tier is reached. Both have to change together.
    for (std::size_t i = 0; i < quest.tiers.size(); ++i)
        cell->addTier(quest.tiers[i], width * static_cast<float>(i + 1) / static_cast<float>(quest.tiers.size()));
    const auto filled = static_cast<float>(quest.filled());
    ui.m_bar->setPercentage(filled * 100);
    // Without a count there is no place to mark on the bar, so the label for it is left alone.
    if (!quest.currentCount) return cell;
    ui.m_nowLabel->setString(CC_ITOA(*quest.currentCount));
    // Measured from the bar's position as its left end: a bar at 20, 300 wide and filled to 0.75,
    // puts the label at 245.
    ui.m_nowLabel->setPositionX(ui.m_bar->getPosition().x + width * filled);
    return cell;
}

void KingdomThroneQuestCell::showIcon(const std::string& icon) {
    const auto add = [this](const std::string& frame, float size) {
        const auto picture = CCLoadSprite::createSprite(frame);
        if (!picture) return;
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, true);
        ui->m_iconNode->addChild(picture);
    };
    // The plate goes in first and larger, so that the task's icon lies on it with a rim around. A
    // picture that can't be made is skipped.
    add("tool_4.png", 125);
    if (!icon.empty()) add(icon + ".png", 100);
}

void KingdomThroneQuestCell::addTier(const KingdomThroneQuest::Tier& tier, float x) {
    constexpr float kFont = 18, kBelowBar = -7;
    constexpr Color3 kPoints{251, 212, 143};
    const auto addSign = [&](const char* frame, Vec2 anchor) {
        const auto sign = CCLoadSprite::createSprite(frame);
        if (!sign) return;
        sign->setAnchorPoint(anchor);
        sign->setPosition(x, kBelowBar);
        ui->m_tierNode->addChild(sign);
    };
    // Both signs stand at the same point below the bar's line; the anchors make the first rise
    // from it and the second hang down.
    addSign("1_26.png", {0.5f, 0});
    addSign("01_23.png", {0.5f, 1});
    const auto addText = [&](const std::string& text, float y) {
        const auto label = Label::create(text, kFont);
        label->setAnchorPoint(1, 0.5f);
        // The anchor is at the text's right end, so longer numbers grow to the left: for a tier at
        // 100 the text always ends at 114.
        label->setPosition(x + 14, y);
        label->setColor(kPoints);
        ui->m_tierNode->addChild(label);
    };
    addText(CC_ITOA(tier.need), 38);
    addText(CC_ITOA(tier.points) + getLang("133114"), -36);
}

}  // namespace
