// The members of a group of events, each with its advert and its countdown; a tap opens one.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "ActivityGroupActCell_ui.h"
#include "ActivityGroupActView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/LiBao/Repay/RepayController.h"
#include "game/controller/ActivityController.h"
#include "game/utility/EventTime.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/TableViewExt.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/GameClock.h"

namespace {

/// The event that pays back what players spent: it may be a member, and is none of the running events.
constexpr char kRepay[] = "9012501";
constexpr char kArtPack[] = "ArtUseRes";

// Zero or negative once the payback is over; both callers handle that themselves.
double repayLeft() { return changeTime(repay().m_endTime) - getWorldTime(); }

// What the list needs to order an event: its stage first, then the seconds left in it.
struct Member {
    std::string id;
    int stage;
    double left;
};

// Reads the group's ids from the configuration and leaves out those without an event at the
// moment. The result is a snapshot: stages and times are not brought up to date afterwards.
std::vector<Member> membersOf(const std::string& group) {
    constexpr int kOver = 3, kPaysBack = 4;
    std::vector<Member> members;
    for (const std::string& id : splitString(fieldOf(group, "gear1"), ";")) {
        if (id == kRepay) {
            // The payback joins the list only while its gift type is 4. Its stage is worked out
            // here from the time left, as it has no event object to ask.
            if (repay().m_giftType != kPaysBack) continue;
            const double left = std::max(0.0, repayLeft());
            members.push_back({id, left > 0 ? static_cast<int>(ActivityStage_Running) : kOver, left});
        } else if (const ActivityObj event = ActivityController::getActObj(id)) {
            // An event that reports no stage stays in the list with the values of a default Stage.
            const auto now = event.getCurActivityStageAndLeftTime().value_or(ActivityObj::Stage());
            members.push_back({id, now.stage, now.left});
        }
    }
    // Within a stage the event that ends soonest comes first: 60 seconds left goes before 3600.
    // Equal members keep the order of the configuration.
    std::stable_sort(members.begin(), members.end(), [](const Member& a, const Member& b) {
        return std::pair(a.stage, a.left) < std::pair(b.stage, b.left);
    });
    return members;
}

}  // namespace

// One row of the list. setData gives it a member and may be called again with another; the timer
// then follows the new id_, because refreshTime reads it on every tick.
class activityCell : public TableViewCell {
public:
    static constexpr Size kSize{538, 180};

    void setData(const std::string& id) {
        id_ = id;
        const ActivityEventObj event = id == kRepay ? ActivityEventObj() : ActivityController::getActObj(id);
        // An event may have gone since the list was made. Its row is hidden, and the table's
        // touchFunc ignores hidden rows.
        setVisible(event || id == kRepay);
        if (!isVisible()) return;
        ui->m_nameTTF->setString(event ? event.name() : getLang("152254"));
        showPicture(id == kRepay ? std::string(kRepay) + "_pic.png" : event.getAdFrame());
        refreshTime();
    }
    void onEnter() override {
        // Drawn at once, as the timer fires for the first time only after a second.
        refreshTime();
        scheduleInScene([this](float) { refreshTime(); }, 1);
    }

    std::shared_ptr<ActivityGroupActCell_ui> ui;

private:
    /// The part of the advert that the configuration chooses, or its middle.
    void showPicture(const std::string& frame) {
        constexpr int kSheets = 506;
        const bool exists = !frame.empty() && CCLoadSprite::getSF(frame);
        // Sheet 506 is asked for only when the event's own advert is unnamed or not loaded, before
        // the substitute picture is taken.
        if (!exists) CCLoadSprite::doResourceByCommonIndex(kSheets, true);
        const SpriteFramePtr picture = CCLoadSprite::loadResource(exists ? frame : "activity_ad_beiyong.png");
        if (!picture) return;
        Sprite& icon = *ui->m_icon;
        icon.setFrame(picture);
        const Size area = ui->m_iconSize->getContentSize(), size = icon.getContentSize();
        // Guards the divisions in the next step against a picture without a size.
        if (size.width <= 0 || size.height <= 0) return;
        // The larger ratio is taken so that the picture covers the area both ways, and it is never
        // shrunk. An area of 500 by 180 and a picture of 250 by 180 give max(1, 2, 1) = 2.
        const float scale = std::max({1.0f, area.width / size.width, area.height / size.height});
        icon.setScale(scale);
        const auto offset = [&](const char* field) {
            // The configured offset is in the picture's own units, so it grows with the scale.
            return static_cast<float>(Value(fieldOf(id_, field)).number()) * scale;
        };
        const Vec2 cut{offset("merge_posX"), offset("merge_posY")};
        // Offsets count from the picture's top left.
        if (cut.x == 0 && cut.y == 0) {
            // Two zeros count as no choice, and the picture is centred.
            icon.setAnchorPoint(0.5f, 0.5f);
            icon.setPosition(area.width / 2, area.height / 2);
        } else {
            // With the top left corner as anchor, the picture moves left and up by the cut.
            // Offsets of 20 and 10 at scale 2 in an area 180 high place it at (-40, 200), so 40 on
            // the left and 20 at the top lie outside the area.
            icon.setAnchorPoint(0, 1);
            icon.setPosition(-cut.x, area.height + cut.y);
        }
    }

    void refreshTime() {
        if (id_ != kRepay) {
            // If the event has gone, the label keeps its last text.
            if (const ActivityObj event = ActivityController::getActObj(id_)) showEventTime(*ui->m_timeLabel, event);
            return;
        }
        const double left = repayLeft();
        ui->m_timeLabel->setColor(kRunningEvent);
        ui->m_timeLabel->setString(left > 0 ? format_time(left) : std::string());
    }

    std::string id_;
};

// The window of a group. create() takes the snapshot of members and builds the list from it;
// onEnter() looks after the head picture, which may come later.
class groupActCell : public PanelPopup {
public:
    static std::shared_ptr<groupActCell> create(const std::string& id);

    void onEnter() override;

    std::shared_ptr<ActivityGroupActView_ui> ui;

private:
    void showList();
    void showHead();

    // Rows find their member by index, so the order and size must not change once showList() has
    // run.
    std::vector<Member> members_;
    // Set once the head picture is in place; it ends the attempts in showHead().
    bool hasHead_ = false;
};

std::shared_ptr<groupActCell> groupActCell::create(const std::string& id) {
    CCLoadSprite::loadDynamicResourceByName(kArtPack);
    auto view = std::make_shared<groupActCell>();
    if (!ActivityGroupActView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchNode, Closes::PressedAndReleasedOutside, Touch::tremble());
    view->ui->m_titleLabel->setString(CCCommonUtilsForLua::getNameById(id));
    // Must come before showList(), which takes the number of rows from it.
    view->members_ = membersOf(id);
    view->showList();
    return view;
}

void groupActCell::showList() {
    TableViewExt::Param param;
    param.direction = Direction::Vertical;
    param.cellSize = activityCell::kSize;
    param.cellNum = static_cast<int>(members_.size());
    param.cells<activityCell>([this](activityCell& cell, int idx) { cell.setData(members_[idx].id); });
    param.touchFunc = [this](TableViewCell& cell) {
        if (!cell.isVisible()) return;
        // Copied out before the window closes, so that opening the event no longer needs members_.
        const std::string id = members_[cell.getIdx()].id;
        closeSelf();
        if (id == kRepay) repay().fireEvent("RepayViewCreate", {});
        else ActivityController::shouActUIById(id);
    };
    TableViewExt::addTo(*ui->m_contentNode, std::move(param), "m_list");
}

void groupActCell::onEnter() {
    constexpr float kRetry = 3;
    showHead();
    // Tries every 3 seconds; after the first success the call returns at once.
    scheduleInScene([this](float) { showHead(); }, kRetry);
}

/// The head's picture comes with a pack that may still be on its way.
void groupActCell::showHead() {
    if (hasHead_) return;
    // The pack is asked for again on each try, and the frame is tested before it is used, so the
    // head keeps its old look until the picture is there.
    CCLoadSprite::loadDynamicResourceByName(kArtPack);
    constexpr char kHead[] = "activity_merge_head.png";
    if (!CCLoadSprite::getSF(kHead)) return;
    ui->m_headIcon->setFrame(CCLoadSprite::loadResource(kHead));
    hasHead_ = true;
}

namespace {

const ScreenRows screens{{"groupActCell", creates<&groupActCell::create>, {"57210"}}};

}  // namespace
