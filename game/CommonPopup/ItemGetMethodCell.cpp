/*
 * Builds one row of a list of ways to get an item, and carries out its jump when the button is
 * pressed. `create` stores the configuration row, the caller's parameter and the name of the
 * opening screen; picture, text and button are then derived from these. `onClickGet` switches on
 * the row's type and hands over to small helpers, which differ mainly in how much they close
 * before the target opens: the top popup or all of them. A refusal just shows a hint and comes
 * before anything is closed, so the list stays open.
 */
#include "game/CommonPopup/ItemGetMethodCell.h"

#include "CommonLib/Config.h"
#include "CommonLib/HostFunctions.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/ImperialScene/ImperialSceneLuaManager.h"
#include "game/controller/ActivityController.h"
#include "game/utility/ItemRow.h"
#include "game/utility/RewardPicture.h"
#include "host/AllianceDailyController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/DragonController.h"
#include "host/FunBuildController.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"
#include "host/ResourceType.h"
#include "host/SceneController.h"

namespace {

/// The hero trial can be played.
bool isHeroChallengeOpen() {
    // The hall has to be unlocked and all the keys open; a press on the hero tower row asks this
    // too.
    return cityParts().isLeftSceneOpened() && isFunOpenByKey("general") &&
           FunBuildController::getFunbuildForLua(FUN_BUILD_HALLOFHERO_ID).isUnLock() &&
           isFunOpenByKey("hero_challenge");
}
const HostFunctionRows functions{{"isHeroChallengeOpen", answers<&isHeroChallengeOpen>}};

constexpr int kDragonTowerBuilding = 432000;
constexpr int kStaminaItem = 200380;

// The bag takes these as page numbers 0 and 1, so their order matters.
enum BagPage { kItems, kShop };

void refuse(const std::string& text) { CCCommonUtilsForLua::flyHint(text); }

void closeAll() { PopupViewController::removeAllPopupView(); }

// Leaves the popups below open. Nothing is closed when there is no current popup or it isn't a
// `PopupBaseView`.
void closeTop() {
    if (const auto top = std::dynamic_pointer_cast<PopupBaseView>(PopupViewController::getCurrentPopupView()))
        top->closeSelf();
}

/// Opens a screen in the place of all others.
void goTo(std::string_view screen, const Args& arguments = {}, const FullOptions& options = {}) {
    closeAll();
    openFull(screen, arguments, options);
}

void goToBuilding(int type, std::optional<bool> isSpecial = {}) {
    closeAll();
    FunBuildController::moveToBuildByBuildType(type, isSpecial);
}

void goToBag(int page) {
    closeAll();
    LuaController::openBagView(page);
}

void goToWorld() {
    closeAll();
    if (SceneController::getCurrentSceneId() != SCENE_ID_WORLD) SceneController::gotoScene(SCENE_ID_WORLD);
}

// The check comes before closing, so a refused player keeps the list.
void goToEvent(const std::string& id) {
    if (!ActivityController::isActivityOpen(id)) return refuse(getLang("105801"));
    closeAll();
    ActivityController::shouActUIById(id);
}

void goToDragonCave() {
    closeAll();
    const DragonObject dragon = DragonController::getActiveDragonInfo();
    if (dragon) openFull("DragonCave_New", {Dictionary{{"uuid", dragon.getUuid()}}});
}

void openHostScreen(const Dictionary& arguments) { LuaController::openPopViewInLua(arguments); }

// Only the top popup gives way to the item list. Type and title both follow `ofLord`, so they have
// to change together.
void openExperienceItems(bool ofLord) {
    closeTop();
    openHostScreen({{"name", "UseToolView"},
                    {"type", ofLord ? "use.tool.exp" : "use.tool.heroexp"},
                    {"title", getLang(ofLord ? "107509" : "169827")}});
}

}  // namespace

std::shared_ptr<ItemGetMethodCell> ItemGetMethodCell::create(const Dictionary& way, const Value& param,
                                                             const std::string& fromView) {
    constexpr float kIcon = 80;
    auto cell = std::make_shared<ItemGetMethodCell>();
    if (!ItemGetMethodCell_ui::create(*cell)) return nullptr;
    // The fields come first: `picture`, `text` and `type` read them.
    cell->way_ = way;
    cell->param_ = param;
    cell->fromView_ = fromView;
    addPicture(*cell->ui->m_picNode, CCLoadSprite::createSprite(cell->picture()), kIcon);
    cell->ui->m_titleTxt->setString(cell->text());
    cell->ui->m_getBtn->setVisible(cell->type() != ItemGetType::NoGoBtn);
    // Last, since it replaces the text set above.
    if (cell->type() == ItemGetType::HeldItem) cell->showHeldItem();
    return cell;
}

/// The event's own picture while it runs.
std::string ItemGetMethodCell::picture() const {
    // The configured icon lacks its ending, while an event's picture is used as it is.
    const std::string plain = way_.text("icon") + ".png";
    if (type() != ItemGetType::ActivityView) return plain;
    const std::string event = ActivityController::getActObj(way_.text("para1")).getIconFrame();
    return event.empty() ? plain : event;
}

std::string ItemGetMethodCell::text() const {
    // "105;7" becomes the text id "105" with "7", "" and "" to fill in. Resizing keeps all four
    // indexes valid and drops further pieces.
    auto parts = splitString(way_.text("desc"), ";");
    parts.resize(4);
    return getLang(parts[0], parts[1], parts[2], parts[3]);
}

void ItemGetMethodCell::showHeldItem() {
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(way_.text("para1"));
    // Cleared before the lookup, so an unknown item leaves an empty text and not the one from
    // `create`.
    ui->m_titleTxt->setString("");
    if (!tool) return;
    ui->m_titleTxt->setString(tool.getName() + "    x" + std::to_string(tool.getCNT()));
    CCCommonUtilsForLua::setButtonTitle(ui->m_getBtn, getLang("169631"));
    ui->m_getBtn->setEnabled(tool.getCNT() > 0);
}

void ItemGetMethodCell::useHeldItem() const {
    const int itemId = way_.integer("para1");
    // The stamina item goes through a count picker, while other items are used directly.
    if (itemId == kStaminaItem) openHostCountPicker(itemId);
    else ToolController::useTool(itemId, 1, false);
}

// Opened from the dragon's screen, only the last popup goes, which keeps that screen below. Jumps
// that don't come through here, such as those by `goTo`, close the same popups whatever
// `fromView_` says.
void ItemGetMethodCell::endIn(std::string_view hostScreen) const {
    if (fromView_ == "DragonInfo_New") PopupViewController::removeLastPopupView();
    else closeAll();
    openHostScreen({{"name", hostScreen}});
}

// A type without a case, such as the -1 of a row that has none, does nothing.
void ItemGetMethodCell::onClickGet() {
    constexpr int kMerchantLevel = 6;
    const std::string para1 = way_.text("para1");
    switch (type()) {
        case ItemGetType::HeldItem: return useHeldItem();
        case ItemGetType::GoldExchange: return endIn("GoldExchangeView_NEW");
        case ItemGetType::DragonTower:
            // A highest level of 0 means that no such building stands, so there is nowhere to move
            // to.
            if (FunBuildController::getMaxLvBuildByType(kDragonTowerBuilding) == 0) return refuse(getLang("169042"));
            return goToBuilding(kDragonTowerBuilding);
        case ItemGetType::Activity: closeAll(); return ActivityController::openActivityView();
        case ItemGetType::Merchant:
            // City level 5 is refused, 6 gets through.
            if (FunBuildController::getMainCityLv() < kMerchantLevel) return refuse(getLang("169042"));
            return endIn("MerchantView");
        case ItemGetType::Store: return goToBag(kShop);
        case ItemGetType::DragonExplore:
            return isFunOpenByKey("dragon_lua") ? goToDragonCave() : endIn("DragonIntimacyView");
        case ItemGetType::HeroBuyFragment:
            // Closes just the last popup, and hands on what the list was opened with, such as the
            // hero.
            PopupViewController::removeLastPopupView();
            openFull("HeroBuyFragmentView", {param_});
            return;
        // Any para2 but "1" passes an explicit false, where the dragon tower leaves it unset.
        case ItemGetType::JumpToBuild: return goToBuilding(way_.integer("para1"), way_.text("para2") == "1");
        case ItemGetType::OpenDailyActivity: return goTo("DailyActiveView");
        case ItemGetType::JumpToWorld: return goToWorld();
        case ItemGetType::OpenHeroTowerHomeView:
            return isHeroChallengeOpen() ? endIn("HeroTowerHomeView") : refuse(getLang("169042"));
        case ItemGetType::DragonBag:
            return CCCommonUtilsForLua::isFunOpenByKey("dragon_friendship") ? endIn("DragonBagView")
                                                                            : refuse(getLang("169042"));
        case ItemGetType::AllianceTreasure: {
            const int level = AllianceDailyController::conditionPublishLevel();
            // This refusal goes before the level's, so it is the hint shown when both apply.
            if (CCCommonUtilsForLua::isKuaFu()) return refuse(getLang("102531"));
            if (FunBuildController::getMainCityLv() < level) return refuse(getLang("134068", level));
            return endIn("AllianceDailyPublishView");
        }
        case ItemGetType::AllianceQuest: return endIn("AllianceTaskView");
        case ItemGetType::StoreBagView: return goToBag(kItems);
        case ItemGetType::ActivityView: return goToEvent(para1);
        case ItemGetType::AllianceShop:
            return GlobalData::playerInfo().isInAlliance() ? endIn("AllianceShopView") : refuse(getLang("132360"));
        case ItemGetType::KingdomLiBao:
            closeAll();
            return openHostScreen(
                {{"name", "KingsGiftView"}, {"serverId", std::to_string(GlobalData::playerInfo().selfServerId())}});
        case ItemGetType::HeroGetRolate:
            // No hint here: `ItemGetMethodView` leaves this row out while the key is closed.
            if (isFunOpenByKey("hero_roulette")) goTo("HeroGetRotateView");
            return;
        case ItemGetType::CivPrestage: return goTo("CivilizationDonateView", {}, {.needLayout = true});
        case ItemGetType::CivShop: return goTo("CivilizationShopView");
        case ItemGetType::ComposeMaterial:
            closeTop();
            return openHostScreen({{"name", "EquipmentBagView"}, {"isFromWorkshop", "1"}});
        case ItemGetType::WorkerProduce: closeAll(); return openHostScreen({{"name", "WorkerView2"}});
        case ItemGetType::HeroAutoBattle: return goTo("EmpireHeroAutoBattleView");
        case ItemGetType::UseTool: return openExperienceItems(para1 == "2");
        case ItemGetType::UseRes:
            // Any other value returns before the popup is closed, so the press changes nothing.
            if (para1 != "1") return;
            closeTop();
            openFull("UseResToolView", {WorldResourceType::Silver});
            return;
        // `create` hides the button for this type.
        case ItemGetType::NoGoBtn: return;
    }
}
