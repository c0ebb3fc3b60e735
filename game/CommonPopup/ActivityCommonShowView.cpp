/*
 * Fills the page of an event from its data: a bottom button chosen by the event's id and
 * "exchange", and a scrolling column with the description, strips of items and rows that lead to
 * other places. create loads the item lists first, since the strips ask this page for their count,
 * width and cells. The strips share this one delegate, which tells them apart by comparing
 * addresses with m_pintuEnter. A press tries the special id first, then the shared actions, then
 * the kinds handled here.
 */
#include "game/CommonPopup/ActivityCommonShowView.h"

#include "ActivityCommonShowView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/Label.h"
#include "game/CommonPopup/ActivityActions.h"
#include "game/CommonPopup/ActivityCommonShowCells.h"
#include "game/activity/LuckyDay/LuckyDayPayCell.h"
#include "game/hero/HeroManager.h"
#include "game/utility/ScrollColumn.h"
#include "host/ArmyController.h"
#include "host/BuildingType.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/LuaController.h"
#include "host/MarchInfo.h"
#include "host/PopupViewController.h"
#include "host/SceneController.h"
#include "host/YesNoDialog.h"

namespace {

using namespace activityActions;

constexpr std::string_view kRefine = "57156", kPurchasePage = "57141", kHospitalRoom = "57177", kHospitalKing = "57176";
constexpr float kGap = 10;

/// The room that the castle's level adds to the hospitals.
double extraBeds(const std::string& limits) {
    // Stars count on top of the level: level 30 with 2 stars looks for 32.
    const int level =
        FunBuildController::getMainCityLv() + FunBuildController::getFunbuildForLua(FUN_BUILD_MAIN_CITY_ID).starNum();
    double beds = 0;
    // Pairs of level and beds: with "30;500|31;800" level 31 gives 800. A level that isn't listed
    // gives 0, and the last of equal levels wins.
    for (const auto& pair : splitRows(limits, "|", ";")) {
        if (pair.size() == 2 && tonumber(pair[0]) == level) beds = tonumber(pair[1]);
    }
    return beds;
}

std::string hospitalText(const std::string& story) {
    // During the battle the addition has to be stored before it is read below, or the text would
    // use the old percent.
    if (ActivityController::isInNewThroneBattle())
        MarchInfo::setDragonPlayoffHospitalAddition(ActivityController::getHealEff());
    const double percent = MarchInfo::dragonPlayoffHospitalAddition();
    const double extra = extraBeds(ActivityController::hospitalLimit());
    // A percent of zero or less counts as 100.
    const double beds =
        portion(ArmyController::getMaxNumByType(ArmyController::TREAT_ARMY), percent > 0 ? percent : 100);
    return getLang(story, CC_CMDITOA(extra), CC_CMDITOA(beds + extra));
}

std::string descriptionOf(const ActivityEventObj& event) {
    if (event.id() == kHospitalRoom) return hospitalText(event.get<std::string>("story"));
    if (event.id() == kHospitalKing) {
        const auto values = splitString(fieldOf("1503012", "effectValue"), ";");
        // Both values go into the text, so a field with fewer gives no description.
        if (values.size() < 2) return {};
        return getLang(event.get<std::string>("story"), event.get<std::string>("kingNameHospital"), values[0],
                       values[1]);
    }
    return story(event);
}

NodePtr describe(const std::string& text) {
    constexpr float kWidth = 518, kFontSize = 18;
    const auto label = Label::create(text, kFontSize);
    label->setColor({147, 122, 92});
    // A height of 0 lets the label grow with its wrapped lines.
    label->setDimensions({kWidth, 0});
    return label;
}

void openHospital() {
    const int hospital = FunBuildController::getMaxLvBuildByType(FUN_BUILD_HOSPITAL);
    // Without a hospital the popup stays open.
    if (hospital == 0) return;
    const FunBuildInfo info = FunBuildController::getFunbuildForLua(hospital);
    PopupViewController::removeLastPopupView();
    LuaController::openPopViewInLua({{"name", "BuildingHospitalPopUpView"}, {"buildInfo", info}});
}

}  // namespace

std::shared_ptr<ActivityDetailBase> ActivityCommonShowView::create(const std::string& id) {
    auto page = std::make_shared<ActivityCommonShowView>(id);
    const ActivityEventObj event = page->getObj();
    if (!event || !ActivityCommonShowView_ui::create(*page)) return nullptr;
    for (const Value& item : event.get<Array>("rewardIds")) page->rewards_.push_back(item.text());
    const std::string jigsaws = fieldOf(id, "gear1");
    // Split only when there is text, so that no empty entry becomes a cell.
    if (!jigsaws.empty()) page->jigsaws_ = splitString(jigsaws, ";");
    page->initBottom(event);
    page->initScrollView(event);
    return page;
}

void ActivityCommonShowView::initBottom(const ActivityEventObj& event) {
    const auto kind = event.get<std::string>("exchange");
    Button* button = ui->m_btn;
    std::string title;
    if (m_id == kRefine) {
        title = getLang("138113");
    } else if (kind == kExchange || kind == kNewExchange || kind == kVote) {
        title = getLang("150332");
    } else if (kind == kSong && offersSong()) {
        title = getLang("151234");
    } else if (kind == kWorldMap) {
        title = getLang("151877");
    } else if (kind == kHospital) {
        title = getLang("2000214") + getLang("102009");
    }
    // A button without a title is hidden, except for a recall, where RecallShare is given the
    // button.
    button->setVisible(!title.empty() || kind == kRecall);
    CCCommonUtilsForLua::setButtonTitle(button, title);
    // The refine id is left out because onClickBtn handles it before it looks at recall_.
    if (kind == kRecall && m_id != kRefine) recall_.emplace(m_id, button, "Dawnmere", 1);

    const auto add = [this](const NodePtr& other) {
        if (!other) return;
        // Centres the node: a width of 600 on a page of 640 gives 20.
        other->setPositionX((kSize.width - other->getContentSize().width) / 2);
        addChild(other);
    };
    if (kind == kShares) add(ActivityCommonShowDoubleButton::create());
    if (m_id == kPurchasePage) add(Screens::getInstance().create("ActivityIphoneCell"));
}

void ActivityCommonShowView::initScrollView(const ActivityEventObj& event) {
    const auto body = ScrollColumn::create();
    body->add(describe(descriptionOf(event)), kGap);
    if (!rewards_.empty()) addStrip(*body, "150217", false);
    if (event.get<std::string>("exchange") == kJigsaw) addStrip(*body, "105848", true);
    if (m_id == kLuckyDay) {
        if (const auto packs = createLuckyDayPayCell()) {
            setShowHelpBtn(true);
            body->add(packs, kGap);
        }
    }
    addWays(*body);
    body->showIn(*ui->m_listNode);
}

void ActivityCommonShowView::addStrip(ScrollColumn& body, const char* title, bool isJigsaw) {
    const auto strip = ActivityShowCellView::create(*this);
    if (!strip) return;
    // Set before reloadData, because cellCount and createCellAtIdx would otherwise pick the
    // rewards for this strip.
    if (isJigsaw) m_pintuEnter = strip.get();
    strip->setTitle(getLang(title));
    strip->reloadData();
    strip->setAnchorPoint(0.5f, 0);
    body.add(strip, kGap);
}

void ActivityCommonShowView::addWays(ScrollColumn& body) {
    const auto listOf = [this](const char* field) { return splitString(fieldOf(m_id, field), ";"); };
    const auto texts = listOf("desc_tips"), buttons = listOf("desc_gotype"), types = listOf("gotype"),
               items = listOf("go");
    // The four lists belong together by index, so a differing length drops all rows: three texts
    // with two buttons show none. An empty first text means that the event has no rows.
    if (texts.front().empty() || buttons.size() != texts.size() || types.size() != texts.size() ||
        items.size() != texts.size())
        return;
    for (std::size_t i = 0; i < texts.size(); ++i) {
        const auto way = ActivityCommonShowJumpCell::create(
            {getLang(texts[i]), getLang(buttons[i]), Value(types[i]).integer(), items[i]});
        if (!way) return;
        // Strips are centred by their anchor; this cell is moved left by half the page instead,
        // 320 for a width of 640.
        way->setPositionX(-kSize.width / 2);
        body.add(way);
    }
}

void ActivityCommonShowView::onEnter() {
    if (recall_) recall_->watch(this);
}

void ActivityCommonShowView::onClickBtn() {
    const ActivityEventObj event = getObj();
    if (!event) return;
    if (m_id == kRefine) {
        PopupViewController::removeLastPopupView();
        heroes().jumpIntoPropertyXL();
        return;
    }
    // Once this returns true the page may already be off the screen, so nothing follows it.
    if (activityActions::open(event, Where::InPlace)) return;
    const auto kind = event.get<std::string>("exchange");
    // Filled for recalls alone, so its presence stands for the kind.
    if (recall_) {
        recall_->press();
    } else if (kind == kWorldMap) {
        SceneController::gotoScene(SCENE_ID_WORLD);
    } else if (kind == kHospital) {
        openHospital();
    }
}

void ActivityCommonShowView::callHelp() { YesNoDialog::show(getLang("9401239")); }

// The jigsaw pictures are scaled by kScale, and their cells must widen alike or they would
// overlap.
float ActivityCommonShowView::cellWidth(const ActivityShowCellView& strip) const {
    return &strip == m_pintuEnter ? kCellWidth * ActivityPintuEnterCell::kScale : kCellWidth;
}

int ActivityCommonShowView::cellCount(const ActivityShowCellView& strip) const {
    return static_cast<int>(&strip == m_pintuEnter ? jigsaws_.size() : rewards_.size());
}

// idx isn't checked here and must lie from 0 to one below cellCount for the same strip.
NodePtr ActivityCommonShowView::createCellAtIdx(const ActivityShowCellView& strip, int idx) const {
    const auto at = static_cast<std::size_t>(idx);
    if (&strip == m_pintuEnter) return ActivityPintuEnterCell::create(jigsaws_[at], ui->m_listNode);
    return createRewardCell(rewards_[at], "");
}
