// The cave's friendship page: what can be done to win the dragon's heart, its gifts, its journeys, and the lord's skill
// that fills the heart at once.
#include <array>
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Tables.h"
#include "DragonFriendly_New_ui.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Effects.h"
#include "engine/FollowsDrags.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonGifts.h"
#include "game/NewDragon/DragonHeart.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/skill/SkillController.h"
#include "game/skill/SkillType.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/DragonController.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/YesNoDialog.h"

// Shows the friendship of one dragon and lets the player raise it. refreshView draws what changes
// with news: heart, tips, gifts and skill. onEnterFrame runs once a second for what changes with
// time: the rest of each action and of the skill. Actions go to DragonController, the skill has
// its own command, and MSG_DRAGON_REFRESH_VIEW brings the page up to date afterwards.
class DragonFriendly_New : public Layer, public FollowsDrags {
public:
    /// `params` holds the dragon's "uuid".
    static std::shared_ptr<DragonFriendly_New> create(const Dictionary& params);

    void onClickGreet() { showCommTips(DragonIntimacyType::Greet); }
    void onClickChat() { showCommTips(DragonIntimacyType::Chat); }
    void onClickHandshake() { showCommTips(DragonIntimacyType::HandShake); }
    void onClickFondle() { showCommTips(DragonIntimacyType::Fondle); }
    void onClickGift();
    void onClickExplore();
    void onClickSkillBtn();

    void onEnter() override;
    /// Whatever else is pressed: a finger that leaves the tab closes it.
    bool onTouchBegan(float x, float y) override {
        // A touch that begins on the shown skill button is refused here, so that its release is
        // not taken for one that closes the cave.
        return !ui->m_skillBtn->isShown() || !isTouchInside(ui->m_skillBtn, x, y);
    }
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<DragonFriendly_New_ui> ui;

private:
    // Worked out by refreshSkillInfo, and decides what a press does: NotLearned offers the way to
    // learn it, Resting does nothing, Ready asks whether to use it.
    enum class Skill : std::uint8_t { NotLearned, Resting, Ready };

    DragonObject dragon() const { return DragonController::getDragonInfoByUuid(uuid_); }
    void refreshView();
    void refreshSkillInfo();
    void leaveOutSkill();
    void onEnterFrame();
    void showCommTips(DragonIntimacyType type);
    void communicate(DragonIntimacyType type);
    void playCommAnimation(DragonIntimacyType type);
    void askToFillHeart(const DragonObject& dragon);

    std::string uuid_;
    // Made in create before the first refreshView, which needs it.
    DragonHeart* heart_ = nullptr;
    Skill skill_ = Skill::NotLearned;
};

namespace {

constexpr char kSkillTree[] = "50000";

const ScreenRows screens{
    {"DragonFriendly_New", creates<&DragonFriendly_New::create>, {Dictionary{{"uuid", "dragon1"}}}, Shown::Node},
};

// Pointers to members, so that one loop can serve all the actions. The rows of kActions must keep
// the order of the enum, because its value is used as the index.
struct ActionMembers {
    Sprite* DragonFriendly_New_ui::*picture;
    Label* DragonFriendly_New_ui::*label;
};
/// By `DragonIntimacyType`.
constexpr std::array<ActionMembers, kDragonIntimacyTypes> kActions{{
    {&DragonFriendly_New_ui::m_greetSprite, &DragonFriendly_New_ui::m_greetLabel},
    {&DragonFriendly_New_ui::m_chatSprite, &DragonFriendly_New_ui::m_chatLabel},
    {&DragonFriendly_New_ui::m_handshakeSprite, &DragonFriendly_New_ui::m_handshakeLabel},
    {&DragonFriendly_New_ui::m_fondleSprite, &DragonFriendly_New_ui::m_fondleLabel},
}};

/// The entry of a list that has one for each action; empty when there is none.
std::string entryOf(const std::string& row, const char* field, DragonIntimacyType type) {
    // The field holds its entries with "|" between them: from "10|20|30|40" the type with value 2
    // gets "30".
    return pieceAt(splitString(fieldOf(row, field), "|"), static_cast<std::size_t>(type));
}

/// Friendship that an action wins, with what the player's effects add.
double gainOf(const DragonObject& dragon, DragonIntimacyType type) {
    // The effects of the actions are numbered in a row from GreetIntimacy, in the order of the
    // enum. The base amount comes from the row of the dragon's itemId.
    return tonumber(entryOf(dragon.getItemId(), "communicate_friendship", type)) +
           CCCommonUtilsForLua::getEffectValueByNum(DragonEffectNum::GreetIntimacy + static_cast<int>(type));
}

/// Uses the lord's skill for this dragon.
class UseSkillCommand : public StrictCommand {
public:
    // The request names the skill and the general but not the dragon, so the dragon's uuid is kept
    // here for the reply.
    explicit UseSkillCommand(std::string dragon) : StrictCommand("skill.use"), dragon_(std::move(dragon)) {
        putParam("skillId", kDragonBond);
        putParam("gUid", SkillController::getGeneralInfo().uuid());
    }

private:
    void onReply(const Dictionary& params) override {
        // The rest of the skill and the dragon's friendship are both set before the notification,
        // since refreshView reads them as soon as it is told.
        GeneralManager::updateSKillCdTime(kDragonBond, {{"cmd", getName()}, {"params", params}});
        if (const DragonObject dragon = DragonController::getDragonInfoByUuid(dragon_))
            dragon.setIntimacy(dragon.getIntimacyTopLimit());
        CCSafeNotificationCenter::postNotification(MSG_DRAGON_REFRESH_VIEW);
    }

    std::string dragon_;
};

/// Seconds between two uses of the friendship skill.
double skillRest() {
    constexpr double kUsual = 80;
    // The table gives minutes; they become seconds before the shortening is applied, so the result
    // can go straight to format_time.
    const double minutes = tonumber(fieldOf(kDragonBond, "cd_time"));
    return portion(minutes * SEC_OF_MIN, 100 - shorterSkillRest(kUsual));
}

}  // namespace

std::shared_ptr<DragonFriendly_New> DragonFriendly_New::create(const Dictionary& params) {
    // Loaded before the layout is read, so that the pictures are there when it needs them.
    for (const int sheets : {105, 502}) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    auto page = std::make_shared<DragonFriendly_New>();
    // The cave that it is laid over is enlarged on a tablet, and this page with it.
    constexpr Size kTablet{640, 852};
    // Everything below uses this size, for the layout as well as for the page itself.
    const Size size = CCCommonUtilsForLua::isIosAndroidPad() ? kTablet : Director::getInstance().getWinSize();
    if (!CCBReaderLoad<DragonFriendly_New_ui>(*page, 0, size)) return nullptr;
    page->setContentSize(size);
    page->setAnchorPoint(0, 0);
    page->addChild(page->ui->nodeccb);
    page->setTouchEnabled(true);
    page->setFollowsChildTouches(true);
    // The uuid and the heart must both be set before refreshView, which looks up the dragon and
    // draws its friendship.
    page->uuid_ = params.text("uuid");
    page->heart_ = DragonHeart::addTo(*page->ui->m_progress);
    page->refreshView();
    const DragonObject active = DragonController::getActiveDragonInfo();
    // Without an active dragon the skill stays on the page; it goes only when another dragon is
    // the active one.
    if (active && active.getUuid() != page->uuid_) page->leaveOutSkill();
    return page;
}

void DragonFriendly_New::onEnter() {
    // Drawn again although create has done so, because the data may have changed before the page
    // entered.
    refreshView();
    CCSafeNotificationCenter::observe(this, MSG_DRAGON_REFRESH_VIEW, [this] { refreshView(); });
    scheduleInScene([this](float) { onEnterFrame(); }, 1);
    // Called once by hand, or the labels would wait a second for the timer.
    onEnterFrame();
}

void DragonFriendly_New::refreshView() {
    const bool canAct = DragonController::getIntimacyTipsFlagByUuid(uuid_);
    const bool hasReward = DragonController::getExploreRewardTipsFlag(DragonController::getDragonIndexByUuid(uuid_));
    ui->m_intimacyTipBG->setVisible(canAct);
    ui->m_exploreTipBG->setVisible(hasReward);
    // Pressing yes to the skill turns the button off, and this turns it on again. It stands before
    // the test for the dragon, so it happens even when there is none.
    ui->m_skillBtn->setEnabled(true);
    if (canAct || hasReward) ui->mAnimationManager->runAnimationsForSequenceNamed("Default Timeline");

    const DragonObject dragon = this->dragon();
    if (!dragon) return;
    const double limit = friendshipLimit(dragon);
    heart_->show(dragon.getIntimacy(), limit);
    ui->m_intimacy->setString(CC_ITOA(dragon.getIntimacy()) + "/" + CC_ITOA(limit));
    // Without a gift to give, the label changes along with what onClickGift opens.
    ui->m_giftLabel->setString(getLang(giftsFor(dragon).empty() ? "165094" : "164328"));
    refreshSkillInfo();
}

/// The lord's skill is for the active dragon: the page of another one is lower.
void DragonFriendly_New::leaveOutSkill() {
    constexpr float kLower = 94;
    ui->m_skillBaseNode->setVisible(false);
    ui->m_heartNode->setPositionY(-kLower);
    const Size size = ui->m_functionLayer->getContentSize();
    for (Node* node : {ui->m_functionLayer, static_cast<Node*>(ui->m_ground)})
        node->setContentSize(size.width, size.height - kLower);
}

void DragonFriendly_New::refreshSkillInfo() {
    const HostRef skill(SkillController::getCurSkillList().dictionary(kSkillTree)[kDragonBond]);
    const double rest = GeneralManager::getSkillCdEndTime(kDragonBond);
    // The level is looked at first: a skill that is not learned counts as such even if a rest is
    // running.
    skill_ = skill.get<int>("level") <= 0 ? Skill::NotLearned : rest > 0 ? Skill::Resting : Skill::Ready;
    CCCommonUtilsForLua::setSpriteGray(ui->m_skillPic, skill_ != Skill::Ready);
    ui->m_skillLbl->setString(skill_ == Skill::Ready     ? getLang("164624")
                              : skill_ == Skill::Resting ? format_time(rest)
                                                         : "");
}

void DragonFriendly_New::onEnterFrame() {
    const DragonObject dragon = this->dragon();
    if (!dragon) return;
    const double now = getTimeStamp();
    // A resting action is grey and shows its countdown. A rested one shows what it wins, such as
    // "+10", and is grey only if it is not available.
    for (std::size_t i = 0; i < kActions.size(); ++i) {
        const auto type = static_cast<DragonIntimacyType>(i);
        const double end = dragon.getIntimacyCDEndTime(type);
        const bool rested = end < now;
        CCCommonUtilsForLua::setSpriteGray((*ui).*kActions[i].picture,
                                           !(rested && dragon.getIntimacyTypeAvailable(type)));
        // An action without an entry in the table gets an empty label and not the effect's amount
        // alone.
        const bool wins = !entryOf(dragon.getItemId(), "communicate_friendship", type).empty();
        ((*ui).*kActions[i].label)
            ->setString(!rested ? format_time(end - now)
                        : wins  ? "+" + CC_ITOA(gainOf(dragon, type))
                                : "");
    }
    // This moves the countdown and turns Resting into Ready when the time is over, without any
    // news. The other two states don't change with the clock, so they wait for refreshView.
    if (skill_ == Skill::Resting) refreshSkillInfo();
}

// Goes through the hurdles in order and tells only the first that fails: too little friendship for
// this action, still resting, heart already full. What is left is either done at once or asked
// about.
void DragonFriendly_New::showCommTips(DragonIntimacyType type) {
    const DragonObject dragon = this->dragon();
    if (!dragon) return;
    const double limit = friendshipLimit(dragon);
    const double percent = portion(100, dragon.getIntimacy(), limit);
    // The condition is a percentage and comes from the row of baseId, while the gain comes from
    // the row of itemId. With 300 of 1000 the dragon is at 30, so an action that needs 40 is
    // refused.
    if (const double needed = tonumber(entryOf(dragon.getBaseId(), "communicate_cond", type)); percent < needed)
        return CCCommonUtilsForLua::flyHint(getLang("164327", CC_ITOA(percent) + "%"));
    if (dragon.getIntimacyCDEndTime(type) > getTimeStamp()) return CCCommonUtilsForLua::flyHint(getLang("164352"));
    if (dragon.getIntimacy() >= limit) return CCCommonUtilsForLua::flyHint(getLang("164420"));
    // At 950 of 1000 a gain of 50 just fits and is done at once; a gain of 80 would pass the
    // limit, so the player is asked first.
    if (dragon.getIntimacy() + gainOf(dragon, type) <= limit) return communicate(type);
    YesNoDialog::show(getLang("164419"), tied(this, [this, type] { communicate(type); }));
}

void DragonFriendly_New::communicate(DragonIntimacyType type) {
    DragonController::addIntimacyByType(uuid_, type);
    // Plays right after the order is given and doesn't wait for the answer.
    playCommAnimation(type);
}

/// A heart flies from the action's picture to the large one.
void DragonFriendly_New::playCommAnimation(DragonIntimacyType type) {
    constexpr float kScale = 0.3F;
    constexpr float kSeconds = 0.5F;
    const auto middleOf = [this](const Node* node) {
        const Size size = node->getContentSize();
        // The picture and the large heart may have different parents, so both middles go through
        // world coordinates into this page's space, where the flying heart moves.
        return convertToNodeSpace(node->convertToWorldSpace({size.width / 2, size.height / 2}));
    };
    const Vec2 goal = middleOf(ui->m_progress);
    const auto heart = CCLoadSprite::createSprite("dragonHeartFull.png");
    // Without the picture only the animation is lost; the action has already been ordered.
    if (!heart) return;
    heart->setScale(kScale);
    heart->setPosition(middleOf((*ui).*kActions[static_cast<std::size_t>(type)].picture));
    addChild(heart);
    // The goal is copied, because this runs when the heart arrives, long after the function has
    // returned.
    const auto burst = [this, goal] {
        for (int i = 0; i < 6; ++i) {
            const NodePtr hit = addParticle(*this, "DragonHeartHit_" + std::to_string(i), goal);
            // Each of the six particles removes itself when it is done; otherwise every action
            // would leave six more nodes on the page.
            if (const auto particle = std::dynamic_pointer_cast<Particle>(hit)) particle->setAutoRemoveOnFinish(true);
        }
    };
    // The steps run one after the other: half a second of flight, the burst at the goal, and then
    // the heart takes itself away.
    heart->runAction(actions::sequence({actions::moveTo(kSeconds, goal), actions::call(burst), actions::removeSelf()}));
}

void DragonFriendly_New::onClickGift() {
    const DragonObject dragon = this->dragon();
    if (!dragon) return;
    // With no fitting gift the player is shown how to get one; the gift view opens only when there
    // is something to choose.
    if (giftsFor(dragon).empty()) openDialog("ItemGetMethodView", {kDragonGiftItem});
    else openDialog("DragonSendGiftView_New", {DragonController::getDragonIndexByUuid(uuid_)});
}

void DragonFriendly_New::onClickExplore() {
    openDialog("DragonExploreView", {DragonController::getDragonIndexByUuid(uuid_)});
}

void DragonFriendly_New::onClickSkillBtn() {
    // May be empty. That matters only for using the skill, so the way to learn it is offered all
    // the same.
    const DragonObject dragon = this->dragon();
    if (skill_ == Skill::NotLearned) {
        // The answer doesn't capture the page, since it closes all popups before it opens the
        // science list.
        const YesNoDialog question = YesNoDialog::show(getLang("118005"), [] {
            PopupViewController::removeAllPopupView();
            LuaController::openPopViewInLua({{"name", "ScienceListView"}});
        });
        question.setYesButtonTitle("118006");
        question.showCancelButton();
    } else if (skill_ == Skill::Ready && dragon) {
        if (dragon.getInMarch()) return CCCommonUtilsForLua::flyHint(getLang("164642"));
        // Measured by getIntimacyTopLimit, the value that UseSkillCommand sets, and not by
        // friendshipLimit, which the page shows.
        if (dragon.getIntimacy() >= dragon.getIntimacyTopLimit())
            return CCCommonUtilsForLua::flyHint(getLang("164643"));
        askToFillHeart(dragon);
    }
}

void DragonFriendly_New::askToFillHeart(const DragonObject& dragon) {
    // The question names the dragon, its present friendship and how long the skill will rest
    // afterwards, so the player knows the cost before he says yes.
    const std::string text =
        getLang("164640", getLang(dragon.getName()), dragon.getNickName(), CC_ITOA(dragon.getIntimacy())) + "\n" +
        getLang("105459", format_time(skillRest()));
    YesNoDialog::show(text, tied(this,
                                 [this] {
                                     // Uses the page's uuid and not the dragon passed in, because
                                     // the answer comes after this function has returned.
                                     std::make_shared<UseSkillCommand>(uuid_)->send();
                                     // Stays off until the next refreshView, so the skill can't be
                                     // sent twice while the reply is on its way.
                                     ui->m_skillBtn->setEnabled(false);
                                 }))
        .showCancelButton();
}

void DragonFriendly_New::onTouchEnded(float x, float y) {
    // A finger lifted on m_touchNode, or anywhere outside m_functionLayer, leads back. The page
    // only posts this and leaves the closing to whoever listens.
    if (isTouchInside(ui->m_touchNode, x, y) || !isTouchInside(ui->m_functionLayer, x, y))
        CCSafeNotificationCenter::postNotification(MSG_DRAGON_CAVE_RETURN);
}
