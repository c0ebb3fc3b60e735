// The way to all rankings: of alliances, of lords, and of what was paid and spent.
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "AllRankListSmallCell_Lua_ui.h"
#include "AllRankListView_Lua_ui.h"
#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Sprite.h"
#include "game/rank/RankPlace.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/EventRanking.h"
#include "game/utility/RewardPicture.h"
#include "host/AchievementController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"
#include "host/GameSettings.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"

namespace {

// A row of the list: the text on it, and what a tap on it runs.
struct RankEntry {
    std::string name;
    std::function<void()> open;
};

// Looks up each key and puts a space between the texts, none before the first: texts "A" and "B"
// become "A B".
std::string joined(std::initializer_list<const char*> texts) {
    std::string all;
    for (const char* text : texts) all += (all.empty() ? "" : " ") + getLang(text);
    return all;
}

// The name is looked up and joined right here, so the list of keys needn't outlive the call. The
// type is copied into the function, which runs much later, at the tap.
RankEntry ofPlayers(int type, std::initializer_list<const char*> name) {
    return {joined(name), [type] { openFull("PlayerRankListView", {type}); }};
}

RankEntry ofAlliances(int type, std::initializer_list<const char*> name) {
    return {joined(name), [type] { openFull("AllianceRankView", {type}); }};
}

/// A ranking with rewards, filled by the commands that begin with `event`.
RankEntry ofEvent(const char* name, const std::string& event) {
    // The function keeps its own copy of `event` but just the pointer of `name`. So `name` must
    // live as long as the row does, as the string literals passed below do.
    return {getLang(name), [name, event] { openEventRanking(name, event); }};
}

/// All rankings in their groups, from the top to the bottom.
std::vector<std::vector<RankEntry>> allRankings() {
    // The order of these pushes is the order on the screen. A feature that isn't open adds no row,
    // and with both spending features closed the last group is empty, which refresh has to expect.
    std::vector<RankEntry> lords, others;
    if (isFunOpenByKey("send_flower")) lords.push_back(ofPlayers(7, {"164260"}));
    if (isFunOpenByKey("wr_switch")) {
        lords.push_back(ofPlayers(6, {"171034"}));
        lords.push_back(ofPlayers(5, {"108101", "171028"}));
    }
    lords.push_back(ofPlayers(1, {"108101", "108103"}));
    lords.push_back(ofPlayers(2, {"108101", "108108"}));
    lords.push_back(ofPlayers(3, {"108101", "108110"}));
    lords.push_back(ofPlayers(4, {"108101", "108112"}));
    if (isFunOpenByKey("new_rank_cost")) others.push_back(ofEvent("9450311", "continuedcost"));
    if (isFunOpenByKey("new_rank_recharge")) others.push_back(ofEvent("9450310", "paytotal"));
    return {{ofAlliances(1, {"108102", "102163", "108100"}), ofAlliances(2, {"108102", "108108"})},
            std::move(lords),
            std::move(others)};
}

// The two values of the channel for which the screen offers a platform service.
constexpr std::string_view kGooglePlay = "market_global", kAppStore = "AppStore";

}  // namespace

// Both the start of a touch and the tap itself must lie on the background to open the ranking.
class AllRankListSmallCell : public Layer {
public:
    static std::shared_ptr<AllRankListSmallCell> create(RankEntry entry, Size size);

    bool onTouchBegan(float x, float y) override { return ui->m_bg->isPointInside({x, y}); }
    bool isTap(const Touch& touch) const override { return isRankTap(touch); }
    void onTap(float x, float y) override {
        if (ui->m_bg->isPointInside({x, y})) entry_.open();
    }

    std::shared_ptr<AllRankListSmallCell_Lua_ui> ui;

private:
    RankEntry entry_;
};

// Its rows and the platform's part are set up once, in create; entering the screen sets just the
// title.
class AllRankListPopUpView : public PopupBaseView {
public:
    static std::shared_ptr<AllRankListPopUpView> create();

    void onGameCenterClick();
    void onEnter() override { setTitleName(getLang("105513")); }

    std::shared_ptr<AllRankListView_Lua_ui> ui;

private:
    void refresh();
    void showPlatform();
};

namespace {

const ScreenRows screens{{"AllRankListPopUpView", creates<&AllRankListPopUpView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<AllRankListSmallCell> AllRankListSmallCell::create(RankEntry entry, Size size) {
    auto cell = std::make_shared<AllRankListSmallCell>();
    if (!AllRankListSmallCell_Lua_ui::create(*cell, ViewType::Titled, size)) return nullptr;
    cell->setTouchEnabled(true);
    // Lets the touch go on to the list underneath, so that it can also be dragged from a row.
    cell->setSwallowsTouches(false);
    cell->entry_ = std::move(entry);
    // Read from the cell's own entry, since the parameter was moved from in the line above.
    cell->ui->m_nameLabel->setString(cell->entry_.name);
    return cell;
}

std::shared_ptr<AllRankListPopUpView> AllRankListPopUpView::create() {
    auto view = std::make_shared<AllRankListPopUpView>();
    if (!AllRankListView_Lua_ui::create(*view)) return nullptr;
    view->refresh();
    view->showPlatform();
    return view;
}

// Works in two passes. The first adds up the height, which must be known before anything is
// placed, because y grows upwards and the groups are set from the top down. The second places each
// group's ground and rows.
void AllRankListPopUpView::refresh() {
    constexpr float kEdge = 8, kGap = 14;
    const float row = sized(70, 110);
    const auto groups = allRankings();
    float height = 0;
    for (const auto& group : groups) {
        // A group takes its rows, an edge above and below, and the gap after it: two rows of 70
        // need 140 + 16 + 14 = 170.
        if (!group.empty()) height += row * static_cast<float>(group.size()) + 2 * kEdge + kGap;
    }
    const Size view = ui->m_listNode->getViewSize();
    ui->m_listNode->setScrollSize({view.width, height});
    float top = height;
    for (const auto& group : groups) {
        // Must skip the same groups as the sum above, or the rows would no longer fit the scroll
        // height.
        if (group.empty()) continue;
        const float size = row * static_cast<float>(group.size()) + 2 * kEdge;
        const auto ground = CCLoadSprite::createScale9Sprite("list_bg.png");
        // Without the picture the rows still appear, just with no ground behind them.
        if (ground) {
            ground->setContentSize(view.width, size);
            ground->setPosition(view.width / 2, top - size / 2);
            ui->m_listNode->getContainer()->addChild(ground);
        }
        float y = top - kEdge;
        for (const RankEntry& entry : group) {
            // Lowered before the cell is placed, since y is the cell's lower edge: with the top at
            // 500 and rows of 70, the first row stands at 500 - 8 - 70 = 422.
            y -= row;
            const auto cell = AllRankListSmallCell::create(entry, {view.width - 2 * kEdge, row});
            // A cell that couldn't be built leaves its place empty; the rows below keep theirs.
            if (!cell) continue;
            cell->setPosition(kEdge, y);
            ui->m_listNode->getContainer()->addChild(cell);
        }
        top -= size + kGap;
    }
    // Starts the list at its top: a height of 900 in a view of 600 gives an offset of -300. A list
    // shorter than the view gets a positive offset and so hangs from the top as well.
    ui->m_listNode->setContentOffset({0, view.height - height});
}

// Google Play has texts and an icon of its own; other channels get the second pair of texts. Where
// the channel is neither of the two known ones, the whole node is hidden and a tip stands in its
// place.
void AllRankListPopUpView::showPlatform() {
    constexpr float kIcon = 36;
    const std::string channel = GlobalData::analyticID();
    const bool isGoogle = channel == kGooglePlay, hasService = isGoogle || channel == kAppStore;
    CCCommonUtilsForLua::setButtonTitle(ui->m_platformBtn, getLang(isGoogle ? "137051" : "111083"));
    ui->m_platformTip->setString(getLang(isGoogle ? "137052" : "111084"));
    if (isGoogle) addPicture(*ui->m_platformIcon, CCLoadSprite::createSprite("icon_google-play.png"), kIcon);
    ui->m_platformNode->setVisible(hasService);
    ui->m_tipLabel->setString(hasService ? "" : getLang("170169"));
}

// Google Play is handled natively and returns at once; any other channel goes to the view in Lua.
void AllRankListPopUpView::onGameCenterClick() {
    if (GlobalData::analyticID() == kGooglePlay) return AchievementController::doOpenGooglePlay();
    LuaController::openPopViewInLua({{"name", "IOS:login_Platform"}});
}
