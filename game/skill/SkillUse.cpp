/*
 * Takes a skill from the press of its button to the request and the outcome. The dragons' and
 * heroes' skills go to the functions of their owner; a lord's skill is ended, put to a dialog or
 * handed to useOfLord. There the checks run in a fixed order, and what passes them goes by way of
 * sendOverStatus or fillFriendship to send and sendOnce, while cultivation leaves for the map.
 * When the reply is there, showOutcome goes by the skill's type.
 */
#include "game/skill/SkillUse.h"

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Random.h"
#include "game/command/UseSkillCommand.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/guiCommon.h"
#include "game/skill/ActiveSkills.h"
#include "game/skill/SkillController.h"
#include "game/skill/SkillNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonHints.h"
#include "host/DragonController.h"
#include "host/GameSettings.h"
#include "host/LuaController.h"
#include "host/PopupViewController.h"
#include "host/ResourceType.h"
#include "host/SceneController.h"
#include "host/ServerInfo.h"
#include "host/SkillOutcome.h"
#include "host/ToolController.h"
#include "host/WorldController.h"
#include "host/WorldMapView.h"
#include "host/YesNoDialog.h"

namespace {

void tell(std::string_view text) { YesNoDialog::show(getLang(text)); }
void refuse(std::string_view text) { YesNoDialog::showYesDialog(getLang(text)); }

/// Why a skill is not open to this player; empty when it is.
std::string_view refusalOf(const std::string& id, bool isFromList) {
    // The skills without an item use are open to everybody.
    if (!hasItemUse(id)) return {};
    if (id == kDuel && !isFromList) {
        const char* noDuels = thrones().isDespotServer()             ? "overlord_duel_off"
                              : CrossThroneManager::isEmpireServer() ? "monarch_duel_off"
                                                                     : "";
        // An open switch forbids the duel here. On a server of neither kind the name is empty, and
        // no switch is looked up.
        if (*noDuels && isFunOpenByKey(noDuels)) return "150811";
    }
    // These switches work the other way round: the skill is refused while its own is closed.
    if (!isFunOpenByKey(id == kDuel          ? "45skill_combat"
                        : id == kCultivation ? "45skill_development"
                                             : "45skill_support"))
        return "150794";
    if (!skillOutcome::isAwayFromHome()) return {};
    const ServerType server = GlobalData::serverType();
    const bool isBattle = server == SERVER_BATTLE_FIELD || server == SERVER_DRAGON_BATTLE;
    // Away from home a duel is refused on the two battle servers alone, the other two skills on
    // every server.
    return id == kDuel && !isBattle ? "" : "150811";
}

/// A use of a lord's skill as it was ordered.
struct Use {
    std::string id, item;
    // Held weakly, because its screen may close while a question is still open; the use then goes
    // on without a button.
    std::weak_ptr<Control> button;
};

/// A skill is used or ended once, from whatever screen.
void sendOnce(const std::string& id, LuaCommandBase& command, const std::weak_ptr<Control>& button) {
    talents().isSkillAwaited = true;
    // Using and ending a skill share one name, such as "lord skill 603100", so that both count as
    // the same matter.
    const bool isSent = command.send({.about = "lord skill " + id});
    // When nothing was sent, the button stays on and can be pressed again.
    if (const auto pressed = button.lock(); pressed && isSent) pressed->setEnabled(false);
}

void send(const Use& use) {
    // Looked at here, in the last step before the request, because a question may have stood open
    // since the press. A battle skill goes out only with stat 0.
    if (skillType(use.id) == SkillType::Battle && GeneralManager::getSkillCDInfoById(use.id).stat() != 0)
        return refuse("105465");
    sendOnce(use.id, *std::make_shared<UseSkillCommand>(use.id, use.item), use.button);
}

/// Switched on, and nothing of an earlier use runs any more.
bool isSwitchedOn(const std::string& id) {
    const SkillCDInfo times = GeneralManager::getSkillCDInfoById(id);
    // The two ends are not compared with the clock: one that has passed but is still recorded
    // counts as an earlier use. Both at 0 with stat 1 means on.
    return SkillController::getGeneralInfo().hasLearned(id) && times.endTime() < 1 && times.effectEndTime() < 1 &&
           times.stat() == 1;
}

void fillFriendship(const Use& use) {
    if (!isFunOpenByKey("dragon_science_skill")) return tell("164662");
    // Each check needs the one before it: without a dragon there is no march and no intimacy to
    // ask about.
    const DragonObject dragon = DragonController::getActiveDragonInfo();
    if (!dragon) return tell("164641");
    if (dragon.getInMarch()) return tell("164642");
    if (dragon.getIntimacy() > dragon.getIntimacyTopLimit()) return tell("164643");
    const auto question =
        YesNoDialog::show(getLang("164640", getLang(dragon.getName()), dragon.getNickName(), dragon.getIntimacy()),
                          [use, uuid = dragon.getUuid()] {
                              // Another dragon may have become the active one while the question
                              // was open. The use is sent only for the dragon that the question
                              // named.
                              if (DragonController::getActiveDragonInfo().getUuid() == uuid) send(use);
                          });
    question.showCancelButton();
    question.setYesButtonTitle("confirm");
    question.setNoButtonTitle("cancel_btn_label");
}

/// An effect of the same kind may be running: a weaker one gives way, a stronger one doesn't.
void sendOverStatus(const Use& use) {
    const auto groupOf = [](int status) { return tonumber(fieldOf(std::to_string(status), "group")); };
    const int status = static_cast<int>(tonumber(fieldOf(use.id, "para1")));
    const int met = skillOutcome::getActiveStatusByGroup(status);
    // No running effect, or one without a group, gives 0, and then nothing stands in the way.
    const double running = met > 0 ? groupOf(met) : 0;
    if (running <= 0) return send(use);
    // The group's number is the strength: 2 is refused over a running 3, while 3 or 4 over it
    // leads to the question.
    if (groupOf(status) < running) return refuse("101433");
    YesNoDialog::show(getLang("101454"), [use] { send(use); });
}

/// The host lets the player choose a place on the map, and sends the rest.
void cultivate(bool withItem) {
    constexpr int kKinds = 4;
    PopupViewController::forceClearAll(true);
    // With the item the kind is silver; without it one of the four kinds is drawn by lot.
    WorldController::setOpenAddResourceType(withItem ? int{WorldResourceType::Silver} : randomBelow(kKinds));
    const int castle = WorldController::selfIndex();
    // On the map the view just moves to the player's own place; from any other scene the map has
    // to be opened there first.
    if (SceneController::getCurrentSceneId() == SCENE_ID_WORLD)
        WorldMapView::instance().gotoTilePoint(WorldController::selfPoint());
    else SceneController::gotoWorldTile(castle);
}

/// The city shows what came in: at once, or when the player is back there.
void showInCity(Notification shown) {
    // Elsewhere nothing is posted and only the way back begins. The callers have therefore stored
    // what is to be shown before they come here.
    if (SceneController::getCurrentSceneId() == SCENE_ID_MAIN) return CCSafeNotificationCenter::postNotification(shown);
    if (const WorldMapView map = WorldMapView::instance()) map.leaveWorld();
    else SceneController::gotoScene(SCENE_ID_MAIN);
}

void learnOfLord(const std::string& id) {
    const LordInfo lord = SkillController::getGeneralInfo();
    const std::string source = fieldOf(id, "source");
    // Checked before anything closes, so that an unknown lord leaves the screens as they are.
    if (!lord) return;
    // Source 2 leads to the sciences, 1 or none to the talent tree that has the skill on the page
    // in use. Any other source leads nowhere, and the popups stay open.
    if (source == "2") {
        PopupViewController::removeAllPopupView();
        LuaController::openPopViewInLua({{"name", "ScienceListView"}});
    } else if (source.empty() || source == "1") {
        const std::string tree = lord.getAbilityBySkillId(id, lord.curMapIdx());
        PopupViewController::removeAllPopupView();
        if (CCCommonUtilsForLua::isTestPlatformAndServer("general_skill_list_view"))
            onFireEvent("open_GeneralSkillListPopUpView", Dictionary{{"abilityId", tree}, {"skillId", id}});
        else
            LuaController::openPopViewInLua(
                {{"name", "GeneralSkillListPopUpView"}, {"abilityId", tree}, {"skillId", id}});
    }
}

}  // namespace

NodePtr skillUse::openInstead(std::string_view screen, const Args& arguments) {
    // Created before the others are closed, as it may fail; the other order would leave the player
    // with no screen at all.
    const NodePtr view = Screens::getInstance().create(screen, arguments);
    if (!view) return nullptr;
    PopupViewController::removeAllPopupView();
    PopupViewController::addPopupInView(view);
    return view;
}

void skillUse::press(const std::string& id, const Pressed& button) {
    if (skillOwner(id) != SkillOwner::Lord) {
        const activeSkills::Owner* owner = activeSkills::ownerOf(id);
        // The owner says whether something was ordered. An id that belongs to nobody has no owner,
        // and the press does nothing.
        if (owner && owner->use(id) && button) button->setEnabled(false);
    } else if (activeSkills::statusOf(id).isOn) {
        // This comes before the dialog, which would otherwise offer a new use of a skill that is
        // already on.
        end(id, button);
    } else if (isSwitched(id) || hasItemUse(id)) {
        // The button goes along, so that it can be switched off when the dialog's choice is sent.
        openDialog("UseSkillViewItemView", {id, button});
    } else {
        useOfLord(id, false, button);
    }
}

void skillUse::useOfLord(const std::string& id, bool withItem, const Pressed& button, bool isFromList) {
    constexpr int kGained = 30, kHelp = 5;
    if (!SkillController::getGeneralInfo()) return;
    const ToolInfo held =
        withItem ? ToolController::getToolInfoForLua(Value(fieldOf(id, "item")).integer()) : ToolInfo();
    // When the item is not held, its uuid stays empty, and the request names no item.
    const Use use{id, held.getCNT() > 0 ? held.uuid() : std::string(), button};
    // Refused when some of the 30 would be lost: with a maximum of 100 it can be used up to a
    // stamina of 70.
    if (id == kSecondWind && WorldController::currentStamine() + kGained > GlobalData::MaxStamina())
        return CCCommonUtilsForLua::flyHint(getLang("168034"));
    if (const std::string_view refusal = refusalOf(id, isFromList); !refusal.empty()) return tell(refusal);
    // Stands after the refusals, which hold for it too, and before the checks that concern a
    // request sent from here.
    if (id == kCultivation) return cultivate(withItem);
    if (id == kDuel && isSwitchedOn(kDuel)) {
        // The question keeps the button weakly, and end accepts that it may be gone by the time of
        // the answer.
        YesNoDialog::show(getLang("168036"), [pressed = use.button] { end(kDuel, pressed.lock()); });
        return;
    }
    // The two switched skills exclude each other, so each looks whether the other one is on.
    if (isSwitched(id) && isSwitchedOn(id == kDuel ? kCallToBattle : kDuel)) return tell("150760");
    // A stamina of 5 is enough, 4 is not.
    if (id == kHelpingHand && WorldController::currentStamine() < kHelp) return tell("150812");
    if (id == kDragonBond) return fillFriendship(use);
    sendOverStatus(use);
}

void skillUse::end(const std::string& id, const Pressed& button) {
    // Skills that aren't switched run out by themselves, so for them no request is made.
    if (isSwitched(id) && SkillController::getGeneralInfo())
        sendOnce(id, *std::make_shared<CancelSkillCommand>(id), button);
}

void skillUse::learn(const std::string& id) {
    if (skillOwner(id) == SkillOwner::Lord) return learnOfLord(id);
    if (const activeSkills::Owner* owner = activeSkills::ownerOf(id)) owner->learn(id);
}

void skillUse::showOutcome(const Dictionary& reply) {
    const std::string id = reply.text("cacheSkillId");
    const auto fly = [](const char* text) { CCCommonUtilsForLua::flyText(getLang(text)); };
    const SkillType type = skillType(id);
    // These three types fly a text and return: the popups stay open, and no outcome is taken.
    if (type == SkillType::Battle) return fly("118002");
    if (type == SkillType::Effect) return fly("118003");
    if (type == SkillType::Help) return fly("150812");
    if (type == SkillType::World) {
        PopupViewController::removeAllPopupView();
        return SceneController::gotoScene(SCENE_ID_WORLD);
    }
    if (type == SkillType::Harvest) {
        // The row gives hours, the city is told seconds: 2 becomes 7200.
        const double seconds = tonumber(fieldOf(id, "para1")) * SEC_OF_HOUR;
        skillOutcome::setHarvestInfo(CC_ITOA(seconds) + "|2350|70");
        showInCity(kShowHarvest);
        CCCommonUtilsForLua::flyHint(getLang("118001"));
    } else if (type == SkillType::Traps) {
        const Dictionary traps = reply.dictionary("trap");
        // Without an id or a "free" value an empty text is stored, which replaces that of an
        // earlier use.
        const bool isTold = traps.has("id") && !traps.text("free").empty();
        skillOutcome::setSkillFortInfo(isTold ? traps.text("id") + "|" + traps.text("free") : std::string());
        showInCity(kShowTraps);
    }
    // Harvest and traps come down to here, and so does each type without a branch above.
    UseSkillCommand::takeOutcome();
    PopupViewController::removeAllPopupView();
}
