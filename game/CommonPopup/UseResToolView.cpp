// Where the player tops up a resource with items: the amounts, a tab for each resource of the group, and its items.
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "UseResToolView_lua_ui.h"
#include "engine/Control.h"
#include "engine/Sprite.h"
#include "game/CommonPopup/UseResToolCell.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/FunBuildController.h"
#include "host/GameSettings.h"
#include "host/LiBaoController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/ResourceInfo.h"
#include "host/ResourceType.h"
#include "host/WorldController.h"

// One window for a whole group of resources. create() lays out the tabs of the group that the
// first type belongs to, and show() then changes the type without arranging them again.
// updateInfo() redraws for another type, while refreshData() renews items and amounts for the same
// one and lets the list stay where it is. The marked tab, the bound amount, the items and the
// advert all follow from m_resType.
class UseResToolView : public PopupBaseView {
public:
    /// Stamina is topped up here too; it is no resource.
    static constexpr int kStamina = 13;

    static std::shared_ptr<UseResToolView> create(int resType);

    void onClickWoodBtn() { show(WorldResourceType::Wood); }
    void onClickFoodBtn() { show(WorldResourceType::Food); }
    void onClickIronBtn() { show(WorldResourceType::Iron); }
    void onClickStoneBtn() { show(WorldResourceType::Stone); }
    void onClickSandBtn() { show(WorldResourceType::Sandstone); }
    void onClickCarbiteBtn() { show(WorldResourceType::Carbite); }
    void onClickMarbleBtn() { show(WorldResourceType::Marble); }
    void onClickGraniteBtn() { show(WorldResourceType::Granite); }
    void onClickLimeBtn() { show(WorldResourceType::Limestone); }
    void onTipBtnClick();
    void onEnter() override;

    std::shared_ptr<UseResToolView_lua_ui> ui;

private:
    /// A resource with the members that show it. Only the basic ones have a bound amount.
    struct Tab {
        // Compared with m_resType to find the tab to mark.
        int type;
        Button* button;
        Label* label;
        Sprite* icon;
        // The key for ResourceInfo::amount(). For a basic resource it gives the bound amount, as
        // the total comes from total(); for one of the alliance it gives the amount on the tab
        // itself.
        const char* amount;
        // Null for the alliance's resources, so it may only be followed for entries of
        // basicTabs().
        Sprite* boundIcon = nullptr;
    };

    // These two have no tab of their own: they borrow that of wood, and food, iron and stone are
    // hidden.
    bool isSingle() const { return m_resType == kStamina || m_resType == WorldResourceType::Silver; }
    std::vector<Tab> basicTabs() const;
    std::vector<Tab> allianceTabs() const;
    void arrangeTabs();
    static void spread(const std::vector<Tab>& shown, float width);

    void show(int resType);
    void updateInfo();
    void updateResInfo();
    void updateBindResInfo();
    void updateList(bool stays);
    void updateAdvert();
    void refreshData();

    // Set before the update methods run, which take the type from here and not as a parameter.
    int m_resType = 0;
    // The list's height without an advert. Each new size is worked out from it, so that switching
    // tabs does not shrink the list further and further.
    float listHeight_ = 0;
    // Null while no advert is shown, which updateAdvert() also uses to decide on the list's
    // height.
    NodePtr advert_;
};

namespace {

constexpr int kResourceItems = 3;
constexpr int kHelpPage = 45219;
constexpr float kAdvertHeight = 115;

// Relies on the alliance's types being numbered in one run from Sandstone to Limestone; a new type
// put outside that run would get the basic tabs.
bool isOfAlliance(int type) { return type >= WorldResourceType::Sandstone && type <= WorldResourceType::Limestone; }

/// The gift packs that fit a resource.
int advertFor(int resType) {
    switch (resType) {
        case WorldResourceType::Food: return 4;
        case WorldResourceType::Wood: return 5;
        case WorldResourceType::Iron: return 6;
        case WorldResourceType::Stone: return 7;
        // Silver, stamina and the alliance's resources end here. For silver the result goes
        // unused, since updateAdvert() shows it no advert.
        default: return 1;
    }
}

double total(int type) {
    const ResourceInfo resources = GlobalData::resourceInfo();
    switch (type) {
        case WorldResourceType::Wood: return resources.totalWood();
        case WorldResourceType::Food: return resources.totalFood();
        case WorldResourceType::Iron: return resources.totalIron();
        // Stone needs no case, because the types passed in come from basicTabs().
        default: return resources.totalStone();
    }
}

const ScreenRows screens{
    {"UseResToolView", creates<&UseResToolView::create>, {WorldResourceType::Wood}, Shown::Full},
    {"UseResToolView.silver", creates<&UseResToolView::create>, {WorldResourceType::Silver}, Shown::Full},
    {"UseResToolView.stamina", creates<&UseResToolView::create>, {UseResToolView::kStamina}, Shown::Full},
    {"UseResToolView.alliance", creates<&UseResToolView::create>, {WorldResourceType::Sandstone}, Shown::Full},
};

}  // namespace

std::shared_ptr<UseResToolView> UseResToolView::create(int resType) {
    auto view = std::make_shared<UseResToolView>();
    if (!UseResToolView_lua_ui::create(*view)) return nullptr;
    view->m_resType = resType;
    CCCommonUtilsForLua::makeBatchBG(view->ui->m_bgNode);
    // Has to come before updateInfo(), because it measures listHeight_, from which updateAdvert()
    // sizes the list.
    view->arrangeTabs();
    view->setTitleName(getLang("104904"));
    view->updateInfo();
    return view;
}

// The order here is the order of the tabs from left to right, as spread() places them by index.
std::vector<UseResToolView::Tab> UseResToolView::basicTabs() const {
    const auto& u = *ui;
    return {{WorldResourceType::Wood, u.m_woodBtn, u.m_woodLabel, u.m_woodIcon, "lWood_bind", u.m_bindWoodIcon},
            {WorldResourceType::Food, u.m_foodBtn, u.m_foodLabel, u.m_foodIcon, "lFood_bind", u.m_bindFoodIcon},
            {WorldResourceType::Iron, u.m_ironBtn, u.m_ironLabel, u.m_ironIcon, "lIron_bind", u.m_bindIronIcon},
            {WorldResourceType::Stone, u.m_stoneBtn, u.m_stoneLabel, u.m_stoneIcon, "lStone_bind", u.m_bindStoneIcon}};
}

std::vector<UseResToolView::Tab> UseResToolView::allianceTabs() const {
    const auto& u = *ui;
    return {{WorldResourceType::Sandstone, u.m_sandBtn, u.m_sandLabel, u.m_sandIcon, "sandstone"},
            {WorldResourceType::Carbite, u.m_carbiteBtn, u.m_carbiteLabel, u.m_carbiteIcon, "carbite"},
            {WorldResourceType::Marble, u.m_marbleBtn, u.m_marbleLabel, u.m_marbleIcon, "marble"},
            {WorldResourceType::Granite, u.m_graniteBtn, u.m_graniteLabel, u.m_graniteIcon, "granite"},
            {WorldResourceType::Limestone, u.m_limeBtn, u.m_limeLabel, u.m_limeIcon, "limestone"}};
}

void UseResToolView::arrangeTabs() {
    const bool isAlliance = isOfAlliance(m_resType);
    std::vector<Tab> tabs = isAlliance ? allianceTabs() : basicTabs();
    // Iron and stone each appear once the main city has reached their level.
    const int level = FunBuildController::getMainCityLv();
    const auto isHidden = [&](const Tab& tab) {
        switch (tab.type) {
            case WorldResourceType::Wood: return false;
            case WorldResourceType::Food: return isSingle();
            case WorldResourceType::Iron: return isSingle() || level < FunBuildController::building_base_k3();
            case WorldResourceType::Stone: return isSingle() || level < FunBuildController::building_base_k4();
            case WorldResourceType::Limestone: return !isFunOpenByKey("alliance_building_resource25");
            default: return false;
        }
    };
    // Stable, so that the tabs that remain keep their order. For silver, food, iron and stone move
    // to the end and are cut off, and wood alone gets the whole width.
    const auto shown = std::stable_partition(tabs.begin(), tabs.end(), [&](const Tab& tab) { return !isHidden(tab); });
    // The button's parent is the whole tab, so hiding it leaves no empty place behind.
    for (auto tab = shown; tab != tabs.end(); ++tab) tab->button->getParent()->setVisible(false);
    tabs.erase(shown, tabs.end());
    spread(tabs, ui->m_resourceNode->getContentSize().width);
    ui->m_resourceNode->setVisible(!isAlliance);
    ui->m_alResourceNode->setVisible(isAlliance);

    if (isSingle()) {
        const std::string icon =
            m_resType == kStamina ? "Ui_tili.png" : CCCommonUtilsForLua::getResourceIconByType(m_resType);
        ui->m_woodIcon->setVisible(false);
        // If the picture cannot be made the tab goes without an icon, as that of wood is already
        // hidden.
        if (const auto picture = CCLoadSprite::createSprite(icon)) {
            CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), 44, true);
            ui->m_itemIcon->addChild(picture);
        }
    }

    const bool hasBound = !isAlliance && GlobalData::fun_bindRes_switch();
    ui->m_bindNode->setVisible(hasBound && m_resType != WorldResourceType::Silver);
    // Measured once, before any advert has shortened the list. The shift below changes the
    // position and not the height, so the value holds.
    listHeight_ = ui->m_infoList->getViewSize().height;
    if (hasBound) return;
    // Without bound amounts their panel leaves a gap. If it is 60 high, the title and the list
    // both move up by 60.
    const float room = ui->m_bindNodeBg->getContentSize().height;
    for (Node* node : {static_cast<Node*>(ui->m_bgTitle), static_cast<Node*>(ui->m_infoList)})
        node->setPositionY(node->getPositionY() + room);
}

void UseResToolView::spread(const std::vector<Tab>& shown, float width) {
    // The division holds because there is always a tab left: wood and sandstone are never hidden.
    // A width of 600 with four tabs gives 150 each, with centres at 75, 225, 375 and 525 and
    // buttons 144 wide.
    const float each = width / static_cast<float>(shown.size());
    for (std::size_t i = 0; i < shown.size(); ++i) {
        Node* tab = shown[i].button->getParent();
        const float height = tab->getContentSize().height;
        tab->setPositionX(each * (static_cast<float>(i) + 0.5f));
        tab->setContentSize(each, height);
        for (Node* part : {static_cast<Node*>(shown[i].button), static_cast<Node*>(shown[i].label),
                           static_cast<Node*>(shown[i].icon)}) {
            part->setPositionX(each / 2);
        }
        shown[i].button->setContentSize({each - 6, height - 4});
    }
}

void UseResToolView::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_CITY_RESOURCES_UPDATE, [this] { updateResInfo(); });
    CCSafeNotificationCenter::observe(this, MSG_REFREASH_TOOL_DATA, [this] { refreshData(); });
    // create() has filled the list but not the amounts on the tabs; those are first written here.
    refreshData();
}

void UseResToolView::show(int resType) {
    // A second press on the same resource would otherwise build the list and the advert anew.
    if (resType == m_resType) return;
    m_resType = resType;
    updateInfo();
}

void UseResToolView::updateInfo() {
    // updateBindResInfo() only switches buttons off, so the tab marked before has to be freed here
    // first.
    for (const auto& tabs : {basicTabs(), allianceTabs()}) {
        for (const Tab& tab : tabs) tab.button->setEnabled(true);
    }
    updateBindResInfo();
    // Comes before the list is filled, as it sets the height that the list has to fit into.
    updateAdvert();
    updateList(false);
}

void UseResToolView::refreshData() {
    updateList(true);
    updateResInfo();
}

void UseResToolView::updateResInfo() {
    const ResourceInfo resources = GlobalData::resourceInfo();
    for (const Tab& tab : basicTabs()) tab.label->setString(CC_ITOA_K(total(tab.type)));
    for (const Tab& tab : allianceTabs()) tab.label->setString(CC_ITOA_K(resources.amount(tab.amount)));
    // Has to follow the loop over the basic tabs, which has just written the wood total into this
    // label. The same goes for stamina below.
    if (m_resType == WorldResourceType::Silver) ui->m_woodLabel->setString(CC_ITOA_K(resources.amount("lMoney")));
    if (m_resType == kStamina) {
        ui->m_woodLabel->setString(CC_ITOA(WorldController::currentStamine()) + "/" +
                                   CC_ITOA(GlobalData::stamineMax()));
    }
    // The bound amount may have changed along with the totals.
    updateBindResInfo();
}

void UseResToolView::updateBindResInfo() {
    // Stamina and silver stand in the place of wood.
    const int type = isSingle() ? static_cast<int>(WorldResourceType::Wood) : m_resType;
    for (const Tab& tab : allianceTabs()) {
        if (tab.type == type) tab.button->setEnabled(false);
    }
    for (const Tab& tab : basicTabs()) {
        // Runs for every basic tab, so the icon of the resource shown before disappears.
        tab.boundIcon->setVisible(tab.type == type);
        if (tab.type != type) continue;
        // Being switched off marks the chosen tab. For stamina and silver this is the button of
        // wood, so a press on it cannot turn the window into that of wood.
        tab.button->setEnabled(false);
        ui->m_bindResLabel->setString(CC_ITOA_K(GlobalData::resourceInfo().amount(tab.amount)));
    }
}

void UseResToolView::updateList(bool stays) {
    const int level = FunBuildController::getMainCityLv();
    std::vector<UseResToolCell::Row> items;
    for (const Value& id : ToolController::typeTools(kResourceItems)) {
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(id);
        // The tools of this type serve different resources, and type2() tells which one an item
        // fills up.
        if (!tool || tool.type2() != m_resType) continue;
        // A priced item is listed by level, held or not, since it can be bought; one without a
        // price needs to be held. At city level 10 a priced item with a limit of 8 is shown and
        // one with 12 is not.
        const bool isOffered = tool.price() > 0 ? tool.limitLv() <= level : tool.getCNT() > 0;
        if (isOffered) items.push_back({m_resType, id.integer(), ui->m_infoList});
    }
    ui->m_msgLabel->setString(items.empty() ? getLang("164121") : "");
    // After a use or a purchase the player keeps his place in the list, while another resource
    // gets a new one.
    if (stays) ui->updateTableViewDataSource<UseResToolCell>(ui->m_infoList, std::move(items));
    else ui->setTableViewDataSource<UseResToolCell>(ui->m_infoList, std::move(items));
}

void UseResToolView::updateAdvert() {
    // The old advert goes even if no new one follows, because the packs depend on the resource and
    // the lines below test advert_.
    if (advert_) std::exchange(advert_, nullptr)->removeFromParent();
    const std::string packs = std::to_string(advertFor(m_resType));
    if (isFunOpenByKey("split_window") && m_resType != WorldResourceType::Silver &&
        host::LiBaoController::hasItemByShowType(packs)) {
        advert_ = Screens::getInstance().create("LuaGoldExchangeAdView", {packs, true});
    }
    // As wide as the window, also in a tablet's page.
    const float scale = CCCommonUtilsForLua::isIosAndroidPad() ? 1.2F : 1;
    const Size size = ui->m_infoList->getViewSize();
    // A list 700 high keeps 585 beside an advert at scale 1. On a tablet the advert takes 115 *
    // 1.2 = 138, and 562 are left.
    ui->m_infoList->setViewSize({size.width, listHeight_ - (advert_ ? kAdvertHeight * scale : 0)});
    if (!advert_) return;
    advert_->setScale(scale);
    Node* page = ui->m_infoList->getParent();
    // Puts the advert where the shortened list ends: with the list at 20 and a full height of 700,
    // scale 1 gives 20 + 700 - 115 = 605, the same as 20 + 585.
    advert_->setPosition(page->getContentSize().width / 2,
                         ui->m_infoList->getPositionY() + listHeight_ - kAdvertHeight * scale);
    page->addChild(advert_);
}

void UseResToolView::onTipBtnClick() {
    if (!CCCommonUtilsForLua::isIOS()) GlobalData::setIsBind(true);
    FaqHelper::showSingleFAQ(kHelpPage);
}
