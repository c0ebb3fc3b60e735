/*
 * Shows the kinds of soldiers of one building, a page for each, with a list of attribute rows and
 * a panel for dismissing soldiers. create picks the opening page, and initView builds the list,
 * the dismissal and the band of pages, which handles the swipes. After a swipe the band posts
 * SKILL_MSG_CHANGE; refreshSkill takes over the new page number and skillDatacellSet rebuilds the
 * rows. Screen and band hold the ids in the same reversed order, so a page number means the same
 * kind in both.
 */
#include "game/soldier/SoldierMoreInfoView.h"

#include <algorithm>
#include <array>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/soldier/SoldierScrollHView.h"
#include "game/soldier/SoldierSkillCell.h"
#include "game/soldier/soldierConst.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/FunBuildController.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"

namespace {

// create loads these and onCleanup releases them, both by walking this one list, which keeps the
// two in step.
constexpr std::array kSheets = {502, 510, 4, 7};

/// Each building that trains soldiers has sheets of its own.
int sheetsOf(int buildingId) {
    // The integer division drops the last six digits of the id: 423000001 gives 423, hence sheets
    // 200, and 424000000 gives sheets 201.
    constexpr int kFirstSheets = 200, kFirstBuilding = 423, kBuildings = 1000000;
    return buildingId / kBuildings - kFirstBuilding + kFirstSheets;
}

NodePtr open(const Args& args) {
    const Value info = args.value(0);
    std::vector<std::string> ids;
    for (const Value& id : args.array(2)) ids.push_back(id.text());
    // The kind comes either as an id, in text or as a number, which is looked up, or as a whole
    // record that ArmyInfo is built from.
    return SoldierMoreInfoView::create(info.isText() || info.isNumber() ? ArmyInfo::byId(info.text()) : ArmyInfo(info),
                                       args.integer(1), ids, args.boolean(3, true));
}

const ScreenRows screens{
    {"SoldierMoreInfoView", open, {"107001", 423000001, Array{"107000", "107001", "107002", "107003"}}},
};

}  // namespace

std::shared_ptr<SoldierMoreInfoView> SoldierMoreInfoView::create(const ArmyInfo& info, int buildingId,
                                                                 const std::vector<std::string>& ids, bool bscroll) {
    auto view = std::make_shared<SoldierMoreInfoView>();
    // Reversed, 107000 to 107003 become 107003, 107002, 107001, 107000. Kind 107001 is then found
    // at offset 2 and opens as page 3.
    view->m_Idvect.assign(ids.rbegin(), ids.rend());
    const auto page = std::find(view->m_Idvect.begin(), view->m_Idvect.end(), info.armyId());
    // Tested ahead of the sheets, so that a kind outside the list returns before any of them is
    // loaded.
    if (page == view->m_Idvect.end()) return nullptr;
    view->m_index = static_cast<int>(page - view->m_Idvect.begin()) + 1;
    view->m_info = info;
    view->m_buildingId = buildingId;
    view->m_bscroll = bscroll;

    CCLoadSprite::doResourceByCommonIndex(sheetsOf(buildingId), true);
    for (const int sheet : kSheets) CCLoadSprite::doResourceByCommonIndex(sheet, true);
    if (!SoldierMoreInfoview_lua_ui::create(*view)) return nullptr;
    view->initView();
    view->setTouchEnabled(true);
    return view;
}

void SoldierMoreInfoView::initView() {
    const auto list = ScrollView::create(ui->m_infoList->getContentSize());
    list->setDirection(Direction::Vertical);
    ui->m_infoList->addChild(list);
    m_scrollView = list.get();
    // Fills m_scrollView from m_index and m_Idvect, so it has to wait until the list exists and
    // create has set both.
    skillDatacellSet();

    const std::string dismiss = getLang(m_info.isArmy() ? "102135" : "102121");
    CCCommonUtilsForLua::setButtonTitle(ui->m_okBtn, dismiss);
    ui->m_jieguTxt->setString(dismiss);
    // The dismissal asks current() through the lambda and so follows the page. Handing it m_info
    // would tie it to the opening kind, as a change of page leaves m_info alone.
    dismissal_.start({ui->m_sliderContainer, ui->m_editBoxNode, ui->m_okBtn, ui->m_curnum},
                     [this] { return current(); });
    showDismissal(false);
    ui->m_soldierHNode->addChild(SoldierScrollHView::create(m_Idvect, m_buildingId, m_index, m_bscroll));
}

ArmyInfo SoldierMoreInfoView::current() const {
    // A page out of range gives an empty ArmyInfo. skillDatacellSet then returns early and the
    // former rows stay.
    if (m_index < 1 || m_index > static_cast<int>(m_Idvect.size())) return {};
    return ArmyInfo::byId(m_Idvect[m_index - 1]);
}

void SoldierMoreInfoView::skillDatacellSet() {
    constexpr float kRowHeight = 123;
    const ArmyInfo info = current();
    if (!info) return;
    Node* rows = m_scrollView->getContainer();
    rows->removeAllChildren();
    const int level = FunBuildController::getFunbuildForLua(m_buildingId).level();
    // The star attribute gets a row once the building has reached the level for it; new arms show
    // it at any level. As attributes count from 0 and kStarAttribute is 3, that makes four rows
    // instead of three.
    const bool hasStars = level >= ArmyInfo::soldierskillStar() || info.isNewArms();
    const int count = hasStars ? SoldierSkillCell::kStarAttribute + 1 : SoldierSkillCell::kStarAttribute;
    const Size area = m_scrollView->getViewSize();
    const float height = kRowHeight * static_cast<float>(count);
    m_scrollView->setScrollSize({area.width, height});
    m_scrollView->setDragEnabled(height > area.height);
    // The content is placed from its bottom edge, so this offset brings the first row to the top.
    // Four rows are 492 high; in a view of 400 the offset is -92, and row 0 stands at 369, row 3
    // at 0.
    m_scrollView->setContentOffset({0, area.height - height});
    for (int attribute = 0; attribute < count; ++attribute) {
        const auto row = SoldierSkillCell::create(m_Idvect[m_index - 1], m_buildingId, attribute, this);
        if (!row) continue;
        // Going to a higher page, the rows wait on the right and move left, otherwise the reverse.
        // The sign must match the one in playAnimation, which moves a row by the same distance
        // back to 0.
        const float beside = m_Toright ? SoldierSkillCell::kBeside : -SoldierSkillCell::kBeside;
        row->setPosition(m_binit ? 0 : beside, height - kRowHeight * static_cast<float>(attribute + 1));
        rows->addChild(row);
        if (!m_binit) row->playAnimation(attribute + 1, m_Toright);
    }
    ui->m_curnum->setString(CC_CMDITOA(info.free()));
}

void SoldierMoreInfoView::refreshSkill(const Dictionary& change) {
    // Cleared before the rows are rebuilt, because skillDatacellSet reads it to decide whether
    // they start beside the list and slide in.
    m_binit = false;
    m_index = change.integer("m_index");
    m_Toright = change.integer("Toright") == 1;
    skillDatacellSet();
}

void SoldierMoreInfoView::onEnter() {
    CCSafeNotificationCenter::observe(this, ARMY_NUM_CHANGE, [this] { dismissal_.follow(); });
    CCSafeNotificationCenter::observe(this, SKILL_MSG_CHANGE,
                                      [this](const Value& change) { refreshSkill(change.dictionary()); });
}

void SoldierMoreInfoView::onCleanup() {
    for (const int sheet : kSheets) CCLoadSprite::doResourceByCommonIndex(sheet, false);
}

void SoldierMoreInfoView::showDismissal(bool isShown) {
    ui->m_jieguNode->setVisible(isShown);
    // A touch beside it then only hides it, whatever lies there.
    setTouchPriority(isShown ? -1 : 0);
}

void SoldierMoreInfoView::onOkclick() {
    dismissal_.ask(this);
    showDismissal(false);
}

void SoldierMoreInfoView::onCloseClick() {
    CCSafeNotificationCenter::postNotification(MSG_TROOP_NUMS_REFRESH);
    PopupViewController::goBackPopupView();
}

bool SoldierMoreInfoView::onTouchBegan(float x, float y) {
    // With the panel open this screen is asked first, also when a dialog has opened above it.
    if (PopupViewController::getCurrentPopupView().get() != this) return false;
    if (isDismissing() && !isTouchInside(ui->m_bgColorLayerS, x, y)) {
        // The tap that closes the keyboard leaves the panel open.
        return !std::exchange(dismissal_.m_editOpen, false);
    }
    if (isTouchInside(ui->m_jieguSp, x, y)) return true;
    // Any other touch ends the editing state but is not claimed, so no onTouchEnded follows from
    // it.
    dismissal_.m_editOpen = false;
    return false;
}

void SoldierMoreInfoView::onTouchEnded(float x, float y) {
    // Goes by the point where the finger lifts: a touch that began beside the open panel and ends
    // on it does not hide it.
    if (isDismissing() && !isTouchInside(ui->m_bgColorLayerS, x, y)) {
        showDismissal(false);
    } else if (isTouchInside(ui->m_jieguSp, x, y)) {
        showDismissal(true);
        dismissal_.clear();
    }
}
