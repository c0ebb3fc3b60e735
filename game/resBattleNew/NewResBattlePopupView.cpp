// A tile of the resource battle: what it yields, how long it is still held, and by which troops.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "ResourceBattlePopCellNew_ui.h"
#include "ResourceBattlePopToolCellNew_ui.h"
#include "ResourceBattlePopViewNew_ui.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/resBattleNew/NewResBattleData.h"
#include "game/resBattleNew/ResBattle.h"
#include "game/utility/EndOfPeace.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/RewardLook.h"
#include "game/utility/RewardPicture.h"
#include "host/ArmyController.h"
#include "host/ArmyInfo.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/FunBuildController.h"
#include "host/Notifications.h"
#include "host/ResourceInfo.h"
#include "host/RewardData.h"
#include "host/RomanSprite.h"
#include "host/SoldierIconCell.h"
#include "host/WorldMapView.h"

namespace {

/// The troops that hold a tile: the reply.
constexpr Notification kMarchDetail{"msg_res_battle_march_detail_back"};

// Asks which troops hold a tile. The reply is passed on as a notification, so the command needs no
// pointer to the popup, which may be closed by then.
class ResBattleMarchGetCmd : public StrictCommand {
public:
    explicit ResBattleMarchGetCmd(int tileIndex) : StrictCommand("newResourcebattle.get.march") {
        putParam("pointId", tileIndex);
    }

private:
    void onReply(const Dictionary& params) override {
        CCSafeNotificationCenter::postNotification(kMarchDetail, params);
    }
    /// A refusal is not told, as no press has sent this: the popup just lists no troops.
    void errorCallBack(const Dictionary&) override {}
};

class NewResBattlePopupResCell : public Node {
public:
    // Also the distance between the rows in createRewards().
    static constexpr float kHeight = 51;

    static NodePtr create(const RewardEntry& reward) {
        auto cell = std::make_shared<NewResBattlePopupResCell>();
        if (!ResourceBattlePopToolCellNew_ui::create(*cell)) return nullptr;
        RewardLook look = reward.isItem() ? itemLook(reward) : typeLook(reward.type);
        // Set for items and for plain resources alike, in place of the sheet that the look came
        // with.
        look.sheet = CCLoadSpriteType_GOODS;
        look.draw(*cell->ui->m_iconNode, {.picture = 45, .ground = 50});
        cell->ui->m_nameLabel->setString(reward.isItem() ? CCCommonUtilsForLua::getNameById(reward.id) : look.name);
        cell->ui->m_numLabel->setString(reward.countText("×"));
        cell->ui->m_nameLabel->setColor({255, 229, 109});
        return cell;
    }

    std::shared_ptr<ResourceBattlePopToolCellNew_ui> ui;
};

/// Soldiers of a kind, or the dragon that is with them.
struct Troop {
    // The army's id for soldiers, the item's id for a dragon.
    std::string id;
    /// How many they are, or how close the dragon is to its lord.
    double count = 0;
    bool isDragon = false;
};

std::vector<Troop> troopsOf(const Dictionary& march) {
    std::vector<Troop> troops;
    const Dictionary dragon = march.dictionary("petDragon");
    // The dragon goes in first and so takes the first place in the list. A march without one has
    // no item id here, and gives soldiers only.
    if (const std::string id = dragon.text("itemId"); !id.empty())
        troops.push_back({id, dragon.number("friendShip"), true});
    for (const Dictionary& kind : march.array("soldiers").records()) {
        troops.push_back({kind.text("armyId"), kind.number("count")});
    }
    return troops;
}

class NewResBattlePopupSoldierCell : public Node {
public:
    static NodePtr create(const Troop& troop) {
        auto cell = std::make_shared<NewResBattlePopupSoldierCell>();
        if (!ResourceBattlePopCellNew_ui::create(*cell)) return nullptr;
        if (troop.isDragon) cell->showDragon(troop);
        else cell->showSoldiers(troop);
        return cell;
    }

    std::shared_ptr<ResourceBattlePopCellNew_ui> ui;

private:
    static constexpr float kIcon = 90;

    void showSoldiers(const Troop& soldiers) const {
        constexpr int kLevels = 100;
        ui->m_nameLabel->setString(getLang(fieldOf(soldiers.id, "name")));
        ui->m_numLabel->setString(CC_CMDITOA(soldiers.count));
        const ArmyInfo army = ArmyInfo::byId(soldiers.id);
        // The name and the number are set already, so soldiers of an unknown kind still get a
        // line, without icon and level.
        if (!army) return;
        const int stars = ArmyController::getStarlvById(soldiers.id);
        ui->m_iconNode->addChild(SoldierIconCell::create(army.getHeadIcon(), kIcon, soldiers.id, stars));
        // The last two digits of the id count the levels from 0: an id that ends in 05 gives 5 +
        // 1, the numeral for 6.
        if (const NodePtr level = CCCommonUtilsForLua::getRomanSprite(Value(soldiers.id).integer() % kLevels + 1))
            ui->m_levelNode->addChild(level);
    }

    void showDragon(const Troop& dragon) const {
        constexpr float kFont = 18;
        // The dragon's own row holds its level and the friendship it can reach. Its name and
        // picture are in the row that base_id points to.
        const std::string base = fieldOf(dragon.id, "base_id");
        const double whole = tonumber(fieldOf(dragon.id, "friendship"));
        ui->m_nameLabel->setString(getLang(fieldOf(base, "name")));
        ui->m_numLabel->setString(getLang("164330", numberText(portion(100, dragon.count, whole)) + "%"));
        const auto level = Label::create("Lv." + fieldOf(dragon.id, "level"), kFont);
        level->setColor({77, 37, 0});
        ui->m_levelNode->addChild(level);
        addPicture(*ui->m_iconNode, CCLoadSprite::createSprite(fieldOf(base, "head_icon") + ".png"), kIcon);
    }
};

std::vector<RewardEntry> yieldOf(const ResBattleTile& tile) {
    // The number in the tile's text is an index into this list, so the order matters:
    // "0;500|3;200" gives 500 wood and 200 food. A 4 is skipped, and so is a type that isn't a
    // number, which is read as -1.
    constexpr int kTypes[] = {R_WOOD, R_STONE, R_IRON, R_FOOD};
    std::vector<RewardEntry> rewards;
    for (const auto& parts : splitRows(tile.field("resource"), "|", ";")) {
        if (parts.size() != 2 || parts[0].empty()) continue;
        const int type = Value(parts[0]).integer(-1);
        if (type < 0 || type >= static_cast<int>(std::size(kTypes))) continue;
        rewards.emplace_back(kTypes[type], "", tonumber(parts[1]));
    }
    if (tile.rewardId().empty()) return rewards;
    // Read from what is cached now. If the data is still on its way, these rewards are added when
    // its arrival makes the popup build the list again.
    for (RewardEntry& found : readRewards(GlobalData::getCachedRewardData(tile.rewardId())))
        rewards.push_back(std::move(found));
    return rewards;
}

// create() sets the fixed texts and sends the requests for the rewards and the troops. onEnter()
// draws the list from what is there, and each of the two replies draws it again. The popup keeps
// just the tile's index and the troops; the march that holds the tile is looked up at each use, so
// the clock and the press of the button follow a change of holder while the popup is open.
class NewResBattlePopupView : public PanelPopup {
public:
    static std::shared_ptr<NewResBattlePopupView> create(int index);

    void onEnter() override;
    void onClickBtn();
    void onHelpBtnClick();

    std::shared_ptr<ResourceBattlePopViewNew_ui> ui;

private:
    void describe(const ResBattleTile& tile) const;
    void showTimeLeft() const;
    void takeTroops(const Dictionary& march);
    void refreshScrollView();
    NodePtr createRewards() const;
    NodePtr createTroops() const;
    void seize();

    int m_index = 0;
    // Empty until the reply comes, and for a tile that nobody holds. The list then shows the
    // header with a total of 0.
    std::vector<Troop> soldierData_;
};

const ScreenRows screens{{"NewResBattlePopupView",
                          creates<&NewResBattlePopupView::create>,
                          {769281},
                          Shown::Dialog,
                          "left open: nobody holds the tile"}};

std::shared_ptr<NewResBattlePopupView> NewResBattlePopupView::create(int index) {
    const ResBattleTile tile(index);
    if (!tile.isThere) return nullptr;
    CCLoadSprite::loadDynamicResourceByName("activity_res");
    auto view = std::make_shared<NewResBattlePopupView>();
    if (!ResourceBattlePopViewNew_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode);
    // Has to come before describe(), which finds the coordinates and the holder through it.
    view->m_index = index;
    // Asked for before the list is first built, so that the rewards may be cached by then.
    if (!tile.rewardId().empty()) GlobalData::checkAndRequestRewardData(tile.rewardId());
    view->describe(tile);
    // A free tile has no march, so there is nothing to ask.
    if (ResBattleTile::occupant(index)) std::make_shared<ResBattleMarchGetCmd>(index)->send();
    return view;
}

void NewResBattlePopupView::describe(const ResBattleTile& tile) const {
    constexpr float kPicture = 220;
    const Dictionary point = WorldController::getPointByIndex(m_index).dictionary();
    ui->m_titleLabel->setString(tile.name());
    ui->m_posLabel->setString("(" + point.text("x") + "," + point.text("y") + ")");
    ui->m_para1Label->setString(getLang("153000"));
    // The number follows the caption, so the caption's text must be set before its width is read:
    // a caption at 20 that is 90 wide puts the number at 110.
    ui->m_nowMultiLabel->setPositionX(ui->m_para1Label->getPositionX() + ui->m_para1Label->getContentSize().width);
    ui->m_nowMultiLabel->setString(tile.multiplier());
    ui->m_para2Label->setString(getLang("149635"));
    // Members of the own alliance are left in peace.
    const PlayerType owner = ResBattleTile::ownerOf(ResBattleTile::occupant(m_index));
    // The title is chosen once, when the popup is built; onClickBtn() decides again by the holder
    // at the press.
    CCCommonUtilsForLua::setButtonTitle(ui->m_btn, getLang(owner == PlayerSelf ? "108660" : "149637"));
    ui->m_btn->setVisible(owner == PlayerSelf || owner == PlayerOther || owner == PlayerNone);
    const auto ground = CCLoadSprite::createSprite("goodsResBg.png");
    if (!ground) return;
    if (const NodePtr treasure = createResBattleTreasure(tile)) {
        // The treasure hangs on the ground and not on the popup, so that it shrinks with it when
        // the size is limited below.
        treasure->setPosition(kResBattleTreasure);
        ground->addChild(treasure);
    }
    ground->setPosition(0, -10);
    CCCommonUtilsForLua::setSpriteMaxSize(ground.get(), kPicture);
    ui->m_picNode->addChild(ground);
}

void NewResBattlePopupView::onEnter() {
    constexpr float kOften = 1;
    // Draws the list once without waiting for the replies, so that the tile's own resources are
    // there at once.
    refreshScrollView();
    CCSafeNotificationCenter::observe(this, kMarchDetail,
                                      [this](const Value& march) { takeTroops(march.dictionary()); });
    // The notification isn't compared with the tile's reward. The list is read from the cache
    // again, so an answer for another reward leaves it as it was.
    CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK, [this] { refreshScrollView(); });
    showTimeLeft();
    scheduleInScene([this](float) { showTimeLeft(); }, kOften);
}

void NewResBattlePopupView::showTimeLeft() const {
    const double left = ResBattleTile::secondsLeft(ResBattleTile::occupant(m_index));
    ui->m_para0Label->setString(getLang("149636") + format_time(left));
}

/// The answer for the tile that was open before may come late.
void NewResBattlePopupView::takeTroops(const Dictionary& march) {
    const Dictionary asked = march.dictionary("infoDic");
    // A reply that names no tile is taken as one for this tile.
    if (asked.has("pointId") && asked.integer("pointId") != m_index) return;
    soldierData_ = troopsOf(march);
    refreshScrollView();
}

// Builds the whole list anew at each call, which also takes it back to its top.
void NewResBattlePopupView::refreshScrollView() {
    const Size room = ui->m_listNode->getContentSize();
    const auto scroll = ScrollView::create(room);
    scroll->setDirection(Direction::Vertical);
    const NodePtr rewards = createRewards(), troops = createTroops();
    const float troopsHeight = troops->getContentSize().height,
                height = rewards->getContentSize().height + troopsHeight;
    // Both blocks hang down from their position, so the rewards start at the full height and the
    // troops where the rewards end. Three rewards are 173 high and three troops 245: the rewards
    // go to 418, the troops to 245.
    rewards->setPosition(0, height);
    troops->setPosition(0, troopsHeight);
    scroll->getContainer()->addChild(rewards);
    scroll->getContainer()->addChild(troops);
    scroll->setScrollSize({room.width, height});
    // Shows the top of the list first. In a room of 400, a list 418 high is moved by -18; one just
    // 122 high is moved by 278, so that it sits at the top and not at the bottom.
    scroll->setContentOffset({0, room.height - height});
    ui->m_listNode->removeAllChildren();
    ui->m_listNode->addChild(scroll);
}

/// A block of the list hangs from its node's origin.
void addGround(Node& block, Size size) {
    // The size is set even if the picture is missing, because refreshScrollView() stacks the
    // blocks by it.
    block.setContentSize(size);
    const auto ground = CCLoadSprite::createScale9Sprite("bg_grey.png");
    if (!ground) return;
    // The anchor at the upper left makes the ground cover the rows, which lie at negative heights.
    // Depth -1 keeps it behind them.
    ground->setAnchorPoint(0, 1);
    ground->setContentSize(size);
    block.addChild(ground, -1);
}

NodePtr NewResBattlePopupView::createRewards() const {
    constexpr float kLeft = 38, kFirst = -36, kMargin = 20;
    const NodePtr block = Node::create();
    const auto rewards = yieldOf(ResBattleTile(m_index));
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        const NodePtr cell = NewResBattlePopupResCell::create(rewards[i]);
        if (!cell) continue;
        // The first row is at -36, the third at -36 - 2 * 51 = -138. A cell that couldn't be
        // created leaves its row blank, as the height counts each reward.
        cell->setPosition(kLeft, kFirst - NewResBattlePopupResCell::kHeight * static_cast<float>(i));
        block->addChild(cell);
    }
    const Size size{ui->m_listNode->getContentSize().width,
                    kMargin + NewResBattlePopupResCell::kHeight * static_cast<float>(rewards.size())};
    // Without rewards there is no grey ground, but the block keeps its margin of 20 as a gap above
    // the troops.
    if (rewards.empty()) block->setContentSize(size);
    else addGround(*block, size);
    return block;
}

NodePtr NewResBattlePopupView::createTroops() const {
    constexpr float kHeader = 51, kLine = 97, kFont = 24, kMiddle = -23, kStrip = 36, kNarrower = 10, kLeft = 30,
                    kTotal = 518;
    const float width = ui->m_listNode->getContentSize().width;
    const NodePtr block = Node::create();
    // Two troops share a line, rounded up: three take two lines, none takes none.
    const std::size_t lines = (soldierData_.size() + 1) / 2;
    addGround(*block, {width, kHeader + kLine * static_cast<float>(lines)});
    double sum = 0;
    // For a dragon the count is its friendship, so it stays out of the total of soldiers.
    for (const Troop& troop : soldierData_) sum += troop.isDragon ? 0 : troop.count;
    if (const auto strip = CCLoadSprite::createScale9Sprite("mail_zibg.png")) {
        strip->setContentSize({width - kNarrower, kStrip});
        strip->setPosition(width / 2, kMiddle);
        block->addChild(strip);
    }
    const auto total = Label::create(getLang("108638") + CC_CMDITOA(sum), kFont);
    total->setDimensions({kTotal, 0});
    total->setColor({254, 215, 158});
    total->setPosition(width / 2, kMiddle);
    block->addChild(total);
    for (std::size_t i = 0; i < soldierData_.size(); ++i) {
        const NodePtr cell = NewResBattlePopupSoldierCell::create(soldierData_[i]);
        if (!cell) continue;
        // Even indexes go left, odd ones right. The first two are at -51, below the header; the
        // third starts the next line at -51 - 97 = -148.
        cell->setPosition(kLeft + (i % 2 ? width / 2 : 0), -kHeader - kLine * static_cast<float>(i / 2));
        block->addChild(cell);
    }
    return block;
}

/// What the button does follows who is there at the press.
void NewResBattlePopupView::onClickBtn() {
    const MarchInfo occupant = ResBattleTile::occupant(m_index);
    const PlayerType owner = ResBattleTile::ownerOf(occupant);
    // The button is hidden for a tile of the alliance, but the tile may have passed to a member
    // since the popup was built.
    if (owner == PlayerAlliance) return;
    // A free tile and one held by another player go the same way; what follows is for the player's
    // own march.
    if (owner != PlayerSelf) return seize();
    const YesNoDialog question =
        YesNoDialog::show(getLang("153018"), tied(this, [this, march = occupant.uuid()] {
                              // The question may stay open for a while. The march is called back
                              // just if the map is still there and the same march still holds the
                              // tile, which is why its id was copied when the question was asked.
                              // The popup closes in both cases.
                              if (WorldMapView::instance() && ResBattleTile::occupant(m_index).uuid() == march)
                                  WorldMapView::afterMarchCancel({{"marchId", march}});
                              closeSelf();
                          }));
    question.showCancelButton();
    question.setNoButtonTitle("cancel_btn_label");
}

void NewResBattlePopupView::seize() {
    constexpr int kFromDetails = 1;
    const int least = NewResBattleData::getInstance().minLv;
    // With 10 as the least level, 9 is refused and 10 passes. minLv starts at 0, which refuses
    // nobody.
    if (FunBuildController::getMainCityLv() < least) return CCCommonUtilsForLua::flyText(getLang("153016", least));
    // The popup may be gone when this runs, so it is held weakly and closed just if it still
    // exists. The index is copied, as the march is deployed either way and after the popup has
    // closed.
    afterWarning([index = m_index, view = weak_from_this()] {
        if (const auto open = view.lock()) std::static_pointer_cast<NewResBattlePopupView>(open)->closeSelf();
        WorldController::openMarchDeploy(index, kFromDetails);
    });
}

void NewResBattlePopupView::onHelpBtnClick() {
    // The flag is set before the FAQ opens, and not on iOS; the entry shown is the same on each
    // platform.
    if (!CCCommonUtilsForLua::isIOS()) GlobalData::setIsBind(true);
    FaqHelper::showSingleFAQ("45263");
}

}  // namespace
