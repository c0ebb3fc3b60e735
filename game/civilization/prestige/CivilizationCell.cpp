/*
 * Draws one card of the civilizations' prestige, in one of two forms held by the same layout. Type
 * 0 is the player's own civilization with his head, a progress bar and the current buffs; any
 * other type is another civilization with its name, prestige and title. refreshCell stores the
 * type and prestige and draws at once, and onEnter draws again and starts a timer for the own
 * card. The own card reads its numbers from the controller at each draw, while the others show the
 * prestige they were given. Touches open a description on the other cards, or report a step of the
 * guide.
 */
#include "game/civilization/prestige/CivilizationCell.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "CommonLib/debug.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/civilization/CivilizationController.h"
#include "game/civilization/prestige/CivilizationTexts.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonNodes.h"
#include "host/DynamicUpdateController.h"
#include "host/HFHeadImgNode.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ZKRoundSprite.h"

std::shared_ptr<CivilizationCell> CivilizationCell::create() {
    auto cell = std::make_shared<CivilizationCell>();
    if (!CivilizationCell_ui::create(*cell)) return nullptr;
    // The description stays hidden until a touch on the card brings it up.
    cell->ui->node_desc->setVisible(false);
    return cell;
}

void CivilizationCell::refreshCell(const Card& card) {
    type_ = card.type;
    prestige_ = card.prestige;
    draw();
}

void CivilizationCell::draw() {
    const bool isOwn = type_ == 0;
    setContentSize(isOwn ? kOwn : kOther);
    // Both parts are switched each time, so a cell can be refreshed from one form into the other.
    ui->m_moveNode->setVisible(isOwn);
    ui->m_cellNode->setVisible(!isOwn);
    if (isOwn) setTitleData();
    else setCellData();
}

void CivilizationCell::onEnter() {
    draw();
    if (type_ != 0) return;
    // The handle is stored before the first update, because that call may already find the
    // progress complete and cancel the timer. The first update is made by hand so that the label
    // need not wait a second.
    timer_ = scheduleInScene([this](float) { update(); }, 1);
    update();
}

void CivilizationCell::update() {
    const double progress = DynamicUpdateController::GetProgress();
    // At 100 the polling ends and the handle is reset to 0; the label keeps its last text. A
    // negative progress changes nothing and the timer goes on asking.
    if (progress >= 100) unschedule(std::exchange(timer_, 0));
    else if (progress >= 0) ui->m_loadLabel->setString(getLang("5530050", progress));
}

void CivilizationCell::showEmblem(Node& place, int type, float size) const {
    // Emptied first, or each redraw would put another emblem on top. A type without a row leaves
    // the place empty.
    place.removeAllChildren();
    const auto& all = civilizations().getCivilizationXMLData();
    if (all.empty()) MyPrint("CivilizationCell xmlData error !");
    if (const auto* found = findIn(all, type))
        addPicture(place, CCLoadSprite::createSprite(found->row.text("icon") + ".png"), size);
}

/// The picture that the player has uploaded, where the host has it at hand, or else the one he chose.
void CivilizationCell::showHead() const {
    constexpr float kUploaded = 130, kShown = 136, kRadius = 70, kDesignWidth = 640;
    constexpr int kLoaded = 10;
    ui->m_picNode->removeAllChildren();
    const PlayerInfo player = GlobalData::playerInfo();
    const std::string picture = player.get<std::string>("pic");
    SpriteFramePtr frame = CCLoadSprite::loadResource((picture.empty() ? "g044" : picture) + ".png");
    float scale = 1;
    const NodePtr place = Node::create();
    // The node serves only to receive the uploaded picture and is never shown itself. Its child is
    // looked up right after the load, and unless it is there with a frame, the chosen picture
    // prepared above remains.
    HFHeadImgNode::create().load(place.get(), player.uid(), player.get<int>("picVer"), kUploaded);
    if (const auto* loaded = dynamic_cast<Sprite*>(place->getChildByTag(kLoaded)); loaded && loaded->getFrame()) {
        frame = loaded->getFrame();
        // Brings an uploaded picture of whatever size to the same width: a frame 68 wide is scaled
        // by 2. The chosen picture keeps its scale of 1.
        scale = kShown / frame->size.width;
    }
    // The radius is meant for a design 640 wide and grows with the window: at a width of 1280 it
    // is 140.
    const float radius = kRadius * Director::getInstance().getWinSize().width / kDesignWidth;
    const auto head = ZKRoundSprite::createWithSpriteFrame(frame, radius);
    if (!head) return;
    head->setScale(scale);
    ui->m_picNode->addChild(head);
}

void CivilizationCell::setTitleData() {
    constexpr float kEmblem = 30;
    const int type = CivilizationController::getCivilizationType();
    const double prestige = civilizations().getCivilizationPrestige();
    // The background reaches behind the cards of the other civilizations: with three configured it
    // is two cards high. Without any configured the difference would be -1, which the lower bound
    // turns into 0.
    const int others = std::max(0, civilizations().getCivilizationNum() - 1);
    ui->spr_cellBg->setContentSize({kOther.width, kOther.height * static_cast<float>(others)});
    ui->m_nameLabel->setString(civilizations().getCivilizationNameByType(type));
    ui->m_nameLabel->setColor(CivilizationController::getCivilizationColorByType(type));

    showHead();
    ui->m_numLabel->setString(getLang("190365", CC_CMDITOA(prestige)));
    ui->m_allNumLabel->setString(getLang("190367", CC_CMDITOA(CivilizationController::getCivilizationScore())));
    ui->m_otherLabel->setString(getLang("190374"));
    ui->m_prestigeTip->setString(getLang("5530076"));
    showEmblem(*ui->node_curCivilIcon, type, kEmblem);
    setProgress(prestige);
    setBuffs(type, prestige);
}

/// The share of the level's upper bound; a first level shows an empty bar, the last one a full bar.
void CivilizationCell::setProgress(double prestige) {
    const auto& levels = civilizations().getReputationGroup();
    const ReputationLevel* level = civilizations().getReputationLevelDatabyPoint(prestige);
    double limit = 0, share = 0;
    // The address tells whether this is the last or first level, which works because the level
    // lies in the same list. A level that was found also means that the list is not empty.
    if (level && level == &levels.back()) {
        limit = level->min_point;
        share = 1;
    } else if (level) {
        limit = level->max_point;
        // The share is measured from zero, not from the level's start: 150 points in a level of
        // 100-300 fill half the bar. The test of the limit avoids a division by zero, and the
        // clamp keeps the bar within its frame.
        if (level != &levels.front() && limit > 0) share = std::clamp(prestige / limit, 0.0, 1.0);
    }
    showBar(static_cast<float>(share));
    ui->m_progressLblNode->setString(CC_CMDITOA(prestige) + "/" + CC_CMDITOA(limit));
}

/// The picture is the bar's left half.
void CivilizationCell::showBar(float share) const {
    constexpr Size kBar{540, 60};
    constexpr float kHalf = 271;
    ui->node_progressSize->removeAllChildren();
    const NodePtr shown = Node::create();
    // The bar is cut and not squeezed: the halves keep their full size, and the clipping node
    // shows as much of them as its width allows. A share of 0.5 gives a width of 270 out of 540.
    shown->setClipping(true);
    shown->setContentSize({share * kBar.width, kBar.height});
    ui->node_progressSize->addChild(shown);
    for (const bool isRight : {false, true}) {
        const auto half = CCLoadSprite::createSprite("Research_jingdutiao.png");
        if (!half) return;
        half->setAnchorPoint(0, 0);
        half->setPosition(isRight ? kHalf : 0, 0);
        // Normally the right half is the mirrored one. When isFlip() holds, the left half is
        // mirrored instead, so the two still meet as a pair.
        half->setFlippedX(isRight != CCCommonUtilsForLua::isFlip());
        shown->addChild(half);
    }
}

void CivilizationCell::setBuffs(int type, double prestige) {
    constexpr float kLine = 30, kLeft = -140, kPlate = 34, kIcon = 30, kText = 40;
    ui->m_buffBaseNode->removeAllChildren();
    // Without a civilization the level is null as well, so both cases end at one test. The old
    // lines are gone by then, but the title and icon stay as they were.
    const ReputationLevel* level = type == 0 ? nullptr : civilizations().getReputationLevelDatabyPoint(prestige);
    if (!level) return;
    ui->m_prestigeLabel->setString(level->title());
    ui->m_prestigeLabel->setColor(civilizations().getTitleColorByLevel(level->reputation_level));
    showLevelIcon(*ui->m_iconSprite, *level);
    ui->m_buffBaseNode->setPositionX(kLeft);
    const auto& buffs = civilizations().getCivilizationBuffByLevel(type, level->reputation_level);
    for (std::size_t i = 0; i < buffs.size(); ++i) {
        const auto line = Node::create();
        // Centres the lines around the node's origin, whatever their number: two stand at -15 and
        // 15, three at -30, 0 and 30.
        line->setPosition(0, kLine * (static_cast<float>(i) + 0.5F - static_cast<float>(buffs.size()) / 2));
        addPicture(*line, CCLoadSprite::createSprite("TreasureBoxItemBg.png"), kPlate);
        addPicture(*line, CCLoadSprite::createSprite(buffs[i].effect_icon + ".png"), kIcon);
        const auto text = Label::create(buffs[i].text(), 20);
        text->setColor({147, 122, 92});
        text->setAnchorPoint(0, 0.5F);
        text->setPosition(kText, 0);
        line->addChild(text);
        ui->m_buffBaseNode->addChild(line);
    }
}

void CivilizationCell::setCellData() {
    constexpr float kEmblem = 80, kGap = 5;
    const int level = civilizations().getReputaTionLevelByPoint(prestige_);
    ui->m_otherNameLabel->setString(civilizations().getCivilizationNameByType(type_));
    ui->m_otherNameLabel->setColor(CivilizationController::getCivilizationColorByType(type_));
    ui->m_otherNumLabel->setString(getLang("190365", CC_CMDITOA(prestige_)));
    ui->m_otherAllNumLabel->setString(getLang("190364"));
    ui->m_otherAllNumTitleLabel->setString(civilizations().getCivPrestigeNameByLevel(level));
    ui->m_otherAllNumTitleLabel->setColor(civilizations().getTitleColorByLevel(level));
    const Node& caption = *ui->m_otherAllNumLabel;
    // The caption's text must be set before this, since its width decides where the title begins.
    // A caption at 100 that is 60 wide puts the title at 165.
    ui->m_otherAllNumTitleLabel->setPositionX(caption.getPosition().x + caption.getContentSize().width + kGap);
    ui->m_changeLabel->setString(getLang("5530053"));
    showEmblem(*ui->m_otherPicNode, type_, kEmblem);
}

void CivilizationCell::onClickBuffMore() {
    openDialog("CivilizationPrestigeBuffView",
               {CivilizationController::getCivilizationType(), civilizations().getCivilizationPrestige()});
}

void CivilizationCell::onGetMorePresClick() { openDialog("ItemGetMethodView", {"500001"}); }

// The own card has type 0, which is raised to 1 so that the view is always opened with a real
// type.
void CivilizationCell::onChangeButtonClick() { openDialog("RaceSettingView_new", {0, std::max(1, type_)}); }

// Finds the node that the guide points at, from a separate set on tablets. A known key is
// remembered, since the touch handlers need it to recognise and report the step; an unknown one
// gives null and leaves the remembered key alone.
Node* CivilizationCell::getGuideNode(std::string_view key) {
    const bool isTablet = CCCommonUtilsForLua::isIosAndroidPad();
    Node* node = key == "Civilization_guide1"   ? (isTablet ? ui->m_guideNode11 : ui->m_guideNode1)
                 : key == "Civilization_guide2" ? (isTablet ? ui->m_guideNode22 : ui->m_guideNode2)
                 : key == "Civilization_guide3" ? (isTablet ? ui->m_guideNode33 : ui->m_guideNode3)
                                                : nullptr;
    if (node) guideKey_ = key;
    return node;
}

bool CivilizationCell::isOnGuide(float x, float y) const {
    return !guideKey_.empty() && (isTouchInside(ui->m_guideNode11, x, y) || isTouchInside(ui->m_guideNode22, x, y) ||
                                  isTouchInside(ui->m_guideNode33, x, y));
}

bool CivilizationCell::onTouchBegan(float x, float y) {
    // The guide comes before everything else, so its step also works on the own card, which
    // otherwise takes no touches.
    if (isOnGuide(x, y)) return true;
    if (type_ == 0 || !isTouchInside(ui->spr_bg, x, y)) return false;
    if (!bubble_) {
        const NodePtr made = CommonItemDescNode::create();
        if (!made) return false;
        ui->node_desc->addChild(made);
        // Made at the first touch and used again later. The description node owns it as a child;
        // this is a plain pointer that is valid only as long as the child stays there.
        bubble_ = made.get();
    }
    const auto& all = civilizations().getCivilizationXMLData();
    const auto* found = findIn(all, type_);
    const Dictionary row = found ? found->row : Dictionary();
    constexpr float kX = 200, kAbove = 0.7F;
    CommonItemDescNode::setItemNameAndContent(bubble_, getLang(row.text("name")), getLang(row.text("desc")));
    // Placed after the texts are set, because the height is read from the filled bubble: 100 high
    // puts it at 70.
    bubble_->setPosition(kX, kAbove * bubble_->getContentSize().height);
    ui->node_desc->setVisible(true);
    return true;
}

// Any movement hides the description, so it is seen only while the finger rests.
void CivilizationCell::onTouchMoved(float, float) { ui->node_desc->setVisible(false); }

void CivilizationCell::onTouchCancelled(float, float) { ui->node_desc->setVisible(false); }

void CivilizationCell::onTouchEnded(float x, float y) {
    // The touch is tested again where it ends, so a finger that left the guide's nodes reports no
    // step.
    if (isOnGuide(x, y)) CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, guideKey_);
    else ui->node_desc->setVisible(false);
}
