// The gold shop with tabs: gift packs in a carousel, amounts of gold, and groups of packs that a list offers.
#include <algorithm>
#include <map>
#include <optional>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "CommonLib/commonPlus.h"
#include "Lua_LibaoTabGroupView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/LiBao/LibaoCommonView.h"
#include "game/LiBao/LuaGoldExchangeItemView_NEW.h"
#include "game/LiBao/LuaGoldExchangeMoreListView.h"
#include "game/LiBao/PackPages.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/Lua_GoldAdCommonFirstView.h"
#include "game/utility/TableViewExt.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/LogController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"

namespace {

// 1 and 2 serve as button numbers and as keys of tabItemList. 3 is used here as a button number
// alone: that tab shows whichever group m_showIndex names.
constexpr int kPackTab = 1;
constexpr int kGoldTab = 2;
constexpr int kGroupTab = 3;

/// Tabs and groups are named by their keys.
std::string nameOfKey(int key) {
    // Key 1, for example, gives the text 9480001.
    constexpr int kFirstName = 9480000;
    return getLang(std::to_string(kFirstName + key));
}

// The pack tab and the groups share one carousel, while gold has a table of its own; both lie in
// area_ and one is hidden while the other shows. Each change of tab goes through onClickBtn(). The
// packs are read once, while building, so the lists stay the same as long as the view lives. The
// bare pointers refer to nodes that the node tree holds.
class LibaoTabGroupView : public PopupBaseView {
public:
    static std::shared_ptr<LibaoTabGroupView> create();

    void onEnter() override;
    bool onTouchBegan(float, float) override { return true; }
    void onClickBtn1() { onClickBtn(kPackTab); }
    void onClickBtn2();
    // Passing the current group brings the player back to the one shown last.
    void onClickBtn3() { onClickBtn(kGroupTab, m_showIndex); }
    void onClickBtn4();

    std::shared_ptr<Lua_LibaoTabGroupView_ui> ui;

private:
    void build();
    void readPacks();
    void layOutTabs();
    void nameGroupTab();
    void onClickBtn(int tab, std::optional<int> group = {});

    void initTableView(int key);
    void initGoldTableView();
    void initTabListData();
    void closeGroupList();
    void showGold() { ui->m_goldNum->setString(CC_CMDITOA(GlobalData::playerInfo().gold())); }

    bool hasPackTab() const { return tabItemList.contains(kPackTab); }

    std::map<int, GiftPacks> tabItemList;
    std::vector<int> groupList;
    GiftPacks gold_;
    // The number of the open tab; 0 until build() opens the first one.
    int tab_ = 0;
    // The key of the group behind the third tab. It keeps its value while another tab is open, and
    // stays 0 if there are no groups.
    int m_showIndex = 0;

    Node* area_ = nullptr;
    Size size_;
    Node* badge_ = nullptr;
    PackPages* pages_ = nullptr;
    // Both tables are made when first needed and kept from then on; null means not opened yet.
    TableViewExt* goldTable_ = nullptr;
    TableViewExt* groupTable_ = nullptr;
};

const ScreenRows screens{
    {"LibaoTabGroupView", creates<&LibaoTabGroupView::create>, {}, Shown::Full},
};

std::shared_ptr<LibaoTabGroupView> LibaoTabGroupView::create() {
    auto view = std::make_shared<LibaoTabGroupView>();
    if (!Lua_LibaoTabGroupView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->build();
    return view;
}

void LibaoTabGroupView::build() {
    constexpr float kDesignHeight = 960;
    constexpr float kDesignWidth = 640;
    constexpr int kSheets = 513;
    loadCommonResource(kSheets, true);

    // Cards are drawn for a height; where there is less of it, everything shrinks.
    const Size room = ui->m_infoList->getContentSize();
    // A room of 640 by 800 gives a scale of 0.83: the area stays 640 by 960 inside, covers about
    // 533 by 800 and is moved 53 to the right to be centred. With a height of 960 or more the
    // room's own size is used.
    const float scale = std::min(1.0F, room.height / kDesignHeight);
    size_ = scale < 1 ? Size{kDesignWidth, kDesignHeight} : room;
    const auto area = Node::create();
    area->setContentSize(size_);
    area->setScale(scale);
    area->setPosition((room.width - size_.width * scale) / 2, 0);
    ui->m_infoList->addChild(area);
    area_ = area.get();
    // The refresh callback casts a page to LibaoCommonView without a check, so the create callback
    // must not make pages of another class.
    const auto pages = PackPages::create({
        .size = size_,
        .hidesLoneDot = true,
        .create =
            [this](const GiftPackPtr& pack, int) {
                return LibaoCommonView::create(
                    {.itemData = pack, .showType = LibaoCommonView::kInCarousel, .viewSize = size_});
            },
        .refresh = [](TableViewCell& page, const GiftPackPtr& pack,
                      int) { static_cast<LibaoCommonView&>(page).refresh(pack); },
        .shown =
            [this](const GiftPackPtr& pack, int) {
                // Turning a page also closes the list of groups if it is open.
                closeGroupList();
                if (pack) LogController::postSingleLibaoShowLog(Value(pack->id).integer());
            },
        .picked =
            [](const GiftPackPtr& pack) {
                PopupViewController::addPopupView(LuaGoldExchangeMoreListView::create(pack));
            },
    });
    pages_ = pages.get();
    area_->addChild(pages);
    badge_ = Lua_GoldAdCommonFirstView::addTo(*area_, {50, size_.height - 100});
    CCCommonUtilsForLua::setButtonTitle(ui->m_btnTab_1, nameOfKey(kPackTab));
    CCCommonUtilsForLua::setButtonTitle(ui->m_btnTab_2, nameOfKey(kGoldTab));
    // The order matters: layOutTabs() needs the groups that readPacks() collects, and opening a
    // tab needs both the carousel and the packs.
    readPacks();
    layOutTabs();
    // Gold is the tab to fall back on, since it does not depend on tabItemList.
    onClickBtn(hasPackTab() ? kPackTab : kGoldTab);
}

void LibaoTabGroupView::readPacks() {
    tabItemList = packs().getTabShowTypeBySort();
    gold_ = goldPackList();
    // The gold tab has the gold packs, whatever the server puts there.
    tabItemList.erase(kGoldTab);
    groupList.clear();
    // Takes a key if it has packs, is not the pack tab and is not listed yet, so repeated keys in
    // the table do no harm.
    const auto add = [&](int key) {
        const bool isListed = std::find(groupList.begin(), groupList.end(), key) != groupList.end();
        if (key != kPackTab && !isListed && tabItemList.contains(key)) groupList.push_back(key);
    };
    // The table's order comes first and the other keys follow in rising order: with "6;4" in the
    // table and packs under 1, 4, 5 and 6, the groups are 6, 4, 5.
    for (const std::string& key : splitString(fieldOf("99035", "k1"), ";")) {
        // A key that is not a number turns into kPackTab, which add() leaves out.
        add(Value(key).integer(kPackTab));
    }
    for (const auto& [key, packs] : tabItemList) add(key);
    if (!groupList.empty()) m_showIndex = groupList.front();
}

void LibaoTabGroupView::layOutTabs() {
    constexpr float kGroupButton = 80;
    constexpr float kHeight = 56;
    const bool hasGroups = !groupList.empty();
    // The tabs share the width that remains beside the button for the list of groups. At a width
    // of 640 with all three tabs, each gets 560 / 3, about 187, and they are placed at 93, 280 and
    // 467.
    const float width = ui->nodeccb->getContentSize().width - (hasGroups ? kGroupButton : 0);
    const std::pair<Button*, bool> tabs[] = {
        {ui->m_btnTab_1, hasPackTab()}, {ui->m_btnTab_2, true}, {ui->m_btnTab_3, hasGroups}};
    // The gold tab is always counted, so the division below never meets a zero.
    const auto count =
        static_cast<float>(std::count_if(std::begin(tabs), std::end(tabs), [](const auto& tab) { return tab.second; }));
    float x = 0;
    for (const auto& [button, isThere] : tabs) {
        button->setVisible(isThere);
        if (!isThere) continue;
        button->setContentSize({width / count, kHeight});
        button->setPositionX(x + width / count / 2);
        x += width / count;
    }
    nameGroupTab();
    ui->m_btnTab_4->setVisible(hasGroups);
    ui->m_tab4Spr->setVisible(hasGroups);
}

void LibaoTabGroupView::nameGroupTab() {
    if (!groupList.empty()) CCCommonUtilsForLua::setButtonTitle(ui->m_btnTab_3, nameOfKey(m_showIndex));
}

void LibaoTabGroupView::onClickBtn(int tab, std::optional<int> group) {
    closeGroupList();
    tab_ = tab;
    int number = 0;
    // The button of the open tab is disabled, so it cannot be pressed again until another tab is
    // open.
    for (Button* button : {ui->m_btnTab_1, ui->m_btnTab_2, ui->m_btnTab_3}) button->setEnabled(++number != tab);
    // This has to come before the title and the pages are set, as both go by m_showIndex.
    if (group) m_showIndex = *group;
    nameGroupTab();
    if (badge_) badge_->setVisible(tab != kGoldTab);
    if (tab == kGoldTab) {
        initGoldTableView();
    } else {
        initTableView(tab == kPackTab ? kPackTab : m_showIndex);
    }
}

void LibaoTabGroupView::onClickBtn2() {
    constexpr int kGoldShown = 9000;
    onClickBtn(kGoldTab);
    LogController::postSingleLibaoShowLog(kGoldShown);
}

// The key must be in tabItemList, or at() throws. build() checks this for the pack tab, and
// groupList takes only keys that are there.
void LibaoTabGroupView::initTableView(int key) {
    if (goldTable_) goldTable_->setVisible(false);
    pages_->setVisible(true);
    pages_->forget();
    pages_->show(tabItemList.at(key));
    pages_->setPagesEnabled(true);
}

void LibaoTabGroupView::initGoldTableView() {
    pages_->setVisible(false);
    // The table from the first visit is reused; it is shown again and told the number of gold
    // packs.
    if (goldTable_) {
        goldTable_->setVisible(true);
        goldTable_->resetListByNumChange(static_cast<int>(gold_.size()));
        return;
    }
    TableViewExt::Param param;
    param.size = size_;
    param.direction = Direction::Vertical;
    param.cellSize = LuaGoldExchangeItemView_NEW::kSize;
    param.numFunc = [this] { return gold_.size(); };
    param.cells([this](TableViewCell& cell, int idx) {
        cell.removeAllChildren();
        cell.addChild(LuaGoldExchangeItemView_NEW::create(gold_[idx]));
    });
    goldTable_ = TableViewExt::addTo(*area_, std::move(param), "m_goldList");
}

// The same button opens the list of groups and closes it again.
void LibaoTabGroupView::onClickBtn4() {
    if (ui->m_TabListNode->isVisible()) {
        closeGroupList();
        return;
    }
    ui->m_TabListNode->setVisible(true);
    // Pages cannot be turned while the list is open. closeGroupList() allows it again, so the list
    // should not be hidden in any other way.
    pages_->setPagesEnabled(false);
    initTabListData();
}

void LibaoTabGroupView::closeGroupList() {
    ui->m_TabListNode->setVisible(false);
    pages_->setPagesEnabled(true);
}

void LibaoTabGroupView::initTabListData() {
    constexpr Size kCell{260, 80};
    constexpr float kMostHeight = 520;
    constexpr float kMargin = 10;
    const int count = static_cast<int>(groupList.size());
    // The size below is set at the first opening only, which is enough because groupList does not
    // change after build().
    if (groupTable_) {
        groupTable_->resetListByNumChange(count);
        return;
    }
    // Three groups make the list 240 high; seven would need 560, so the height stops at 520 and
    // the rest is reached by scrolling.
    const Size size{kCell.width, std::min(kCell.height * static_cast<float>(count), kMostHeight)};
    ui->m_TabListNode->setContentSize(size);
    ui->m_TabListBg->setContentSize({size.width, size.height + kMargin});
    ui->m_TabListBg->setPosition(size.width / 2, size.height / 2);

    TableViewExt::Param param;
    param.direction = Direction::Vertical;
    param.cellSize = kCell;
    param.cellNum = count;
    param.cells([this, kCell](TableViewCell& cell, int idx) {
        cell.removeAllChildren();
        cell.setContentSize(kCell);
        const int key = groupList[idx];
        const auto add = [&](const std::shared_ptr<Scale9Sprite>& picture, float y) {
            picture->setPosition(kCell.width / 2, y);
            cell.addChild(picture);
        };
        // The mark goes in before the name so that it lies beneath it.
        if (key == m_showIndex)
            add(Scale9Sprite::create("Alliance_Ranking.png", {kCell.width - 12, kCell.height - 8}), kCell.height / 2);
        // The line sits on the upper edge of a cell and parts it from the one before; the first
        // cell has none.
        if (idx > 0) add(Scale9Sprite::create("Items_tips33.png", {kCell.width - 20, 2}), kCell.height);
        const auto name = Label::create(nameOfKey(key), 24);
        name->setPosition(kCell.width / 2, kCell.height / 2);
        cell.addChild(name);
    });
    param.touchFunc = [this](TableViewCell& cell) {
        const int key = groupList[cell.getIdx()];
        // Touching the group that is already on show does nothing. From another tab the same key
        // does open it, which is why tab_ is compared as well.
        if (tab_ != kGroupTab || key != m_showIndex) onClickBtn(kGroupTab, key);
    };
    groupTable_ = TableViewExt::addTo(*ui->m_TabListNode, std::move(param), "m_groupList");
}

void LibaoTabGroupView::onEnter() {
    showGold();
    // A payment may change the amount while the shop is open, so it is read again then.
    CCSafeNotificationCenter::observe(this, PAYMENT_COMMAND_RETURN, [this] { showGold(); });
}

}  // namespace
