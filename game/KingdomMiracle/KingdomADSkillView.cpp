// The skills of a kingdom's attack or defence building, which its players pay for together.
#include <algorithm>
#include <cmath>
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "ADSkillCell_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "KingdomADSkillView_ui.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonText.h"
#include "host/GameClock.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/ResourceInfo.h"
#include "host/YesNoDialog.h"

namespace {

// A resource type with its count, used for what was collected, what a skill needs and what one
// gift costs.
struct Amount {
    int resource = 0;
    double count = 0;
};

/// "21;500|23;800"
std::vector<Amount> amountsOf(const std::string& text) {
    std::vector<Amount> amounts;
    for (const std::string& pair : CCCommonUtilsForLua::splitString(text, "|")) {
        const auto parts = CCCommonUtilsForLua::splitString(pair, ";");
        // The example gives {21, 500} and {23, 800}. A piece without a semicolon is dropped, and
        // parts after the second are ignored.
        if (parts.size() >= 2) amounts.push_back({static_cast<int>(tonumber(parts[0])), tonumber(parts[1])});
    }
    return amounts;
}

/// Without decimals: "1000", "1K", "2M".
std::string shortAmount(double number) {
    constexpr const char* kUnits[] = {"", "K", "M", "G", "T", "P", "E"};
    std::size_t unit = 0;
    // Divides only above 1000, so 1000 stays "1000" while 1500 becomes 1.5 and then "1K". For the
    // same reason 1000000 reads "1000K".
    for (; number > 1000; number /= 1000) ++unit;
    // Beyond the last unit the number stands without one, which keeps the index inside the table.
    return CC_ITOA(std::floor(number)) + (unit < std::size(kUnits) ? kUnits[unit] : "");
}

struct BuildingSkill {
    explicit BuildingSkill(const Dictionary& told) : id(told.text("skillid")) {
        // Other types keep the defaults: nothing collected, state 1 and no end. They have no bars,
        // can't be opened and never count as cooling.
        if (told.integer("type") != 1) return;
        const Dictionary more = told.dictionary("attachment");
        state = more.integer("skillstate", 1);
        end = more.number("cdtime");
        for (const Dictionary& entry : more.array("resourcelist").records())
            collected.push_back({entry.integer("type"), entry.number("count")});
    }

    // Two entries are needed because refreshCell fills both bars from the first two; further ones
    // are not shown.
    bool hasBars() const { return collected.size() >= 2; }
    // Compares with the clock, so the rest ends by itself when its time is over, without a new
    // reply.
    bool isCooling() const { return state == 0 && end > getTimeStamp(); }
    // An empty field or "0" lets everyone use the skill; "3;5" admits the offices 3 and 5 only.
    bool mayUse(int office) const {
        const std::string right = fieldOf(id, "right");
        const auto offices = CCCommonUtilsForLua::splitString(right, ";");
        return right.empty() || right == "0" ||
               std::ranges::any_of(offices, [&](const std::string& each) { return tonumber(each) == office; });
    }

    std::string id;
    std::vector<Amount> collected;
    int state = 1;
    /// Of its effect or of its rest, in seconds.
    double end = 0;
};

// Sizes of a list row. The cell and the table's size callback both take them from here, so that
// they agree.
constexpr Size kClosed{640, 130}, kOpen{640, 350};

/// Pays for a skill or uses it. What the player gives is gone even when he has left.
class SkillCmd : public LuaCommandBase {
public:
    SkillCmd(const char* command, const std::string& building, const std::string& skill, std::function<void()> done)
        : LuaCommandBase(command), done_(std::move(done)) {
        putParam("uuid", building);
        putParam("skillid", skill);
    }

private:
    void onReply(const Dictionary& reply) override {
        // Only a gift changes the player's resources here. The new amounts come from the reply and
        // are not reckoned on this side.
        if (getName() == "ad.donate" && reply.has("resource"))
            GlobalData::resourceInfo().setResourceData(reply.dictionary("resource"));
        // Runs after the resources are updated, for gifts and uses alike, so that the list
        // reloads.
        done_();
    }

    std::function<void()> done_;
};

}  // namespace

// One row of the skill list. It works on its own copy of a Row, which refreshCell replaces; taps
// and buttons go back to the view through the two functions in it.
class ADSkillCell : public Layer {
public:
    // `tapped` opens or closes the row. `reload` is handed on to the command and may run after the
    // view is gone.
    struct Row {
        BuildingSkill skill;
        std::string building;
        int office = 0;
        bool isOpen = false;
        std::function<void()> tapped;
        std::function<void()> reload;
    };

    static std::shared_ptr<ADSkillCell> create() {
        auto cell = std::make_shared<ADSkillCell>();
        if (!ADSkillCell_ui::create(*cell)) return nullptr;
        cell->setTouchEnabled(true);
        // The touch also reaches what lies below the cell.
        cell->setSwallowsTouches(false);
        return cell;
    }
    bool onTouchBegan(float x, float y) override { return isTouchInside(this, x, y); }
    void onTap(float, float) override {
        // A skill without bars has nothing to unfold, so a tap on it does nothing.
        if (row_ && row_->skill.hasBars()) row_->tapped();
    }
    void onEnter() override {
        // Renews the remaining time once a second while the cell is shown.
        scheduleInScene([this](float) { secondFrame(); }, 1);
    }
    void refreshCell(const Row& row);
    void onDonateClick() { send("ad.donate"); }
    // The button stays enabled during the rest, so the player gets an explanation instead of a
    // dead button.
    void onSkillUseClick() {
        if (row_->skill.isCooling()) YesNoDialog::show(getLang("190545"));
        else send("ad.skillusing");
    }

    std::shared_ptr<ADSkillCell_ui> ui;

private:
    void showTexts();
    void showBar(const Amount& collected, Node& bar, Label& label, Node& icon) const;
    void showCost();
    void secondFrame();
    // Needs a row, so refreshCell must have run before. The command gets its own copy of `reload`
    // and doesn't depend on the cell when the reply comes.
    void send(const char* command) {
        std::make_shared<SkillCmd>(command, row_->building, row_->skill.id, row_->reload)->send();
    }

    std::optional<Row> row_;
};

void ADSkillCell::refreshCell(const Row& row) {
    constexpr float kTurned = 90;
    // Stored first, because the methods called below read row_ and not the parameter.
    row_ = row;
    const BuildingSkill& skill = row.skill;
    setContentSize(row.isOpen ? kOpen : kClosed);
    // In an open row the description moves up to the height of m_node2, which leaves room for the
    // resources beneath it.
    ui->m_descNode->setPositionY(row.isOpen ? ui->m_node2->getPositionY() : 0);
    ui->m_resourceNode->setVisible(row.isOpen);
    ui->m_sprArrow->setVisible(skill.hasBars());
    ui->m_sprArrow->setRotation(row.isOpen ? kTurned : 0);
    // Cleared even when the skill has no bars: the cell may have shown the cost of another one
    // before.
    ui->m_costNode->removeAllChildren();
    if (skill.hasBars()) {
        showBar(skill.collected[0], *ui->m_bar1, *ui->m_amount1, *ui->m_icon1);
        showBar(skill.collected[1], *ui->m_bar2, *ui->m_amount2, *ui->m_icon2);
        showCost();
    }
    showTexts();
    // Depends on the player's office alone; whether the skill is resting is checked at the click.
    ui->m_btnSkillUse->setEnabled(skill.mayUse(row.office));
    // Sets the time at once instead of leaving the old one until the next tick.
    secondFrame();
}

void ADSkillCell::showTexts() {
    // One to four values are put into the description. With none, or with more than four, the text
    // is shown without values.
    constexpr std::size_t kMostValues = 4;
    const std::string& id = row_->skill.id;
    ui->m_skillIcon->removeAllChildren();
    addPictureAcross(*ui->m_skillIcon, CCLoadSprite::createSprite(fieldOf(id, "icon") + ".png"));
    ui->m_skillName->setString(getLang(fieldOf(id, "title")));
    Array values;
    for (const std::string& value : CCCommonUtilsForLua::splitString(fieldOf(id, "base"), ";")) values.add(value);
    const std::string text = fieldOf(id, "description");
    ui->m_skillDesc->setString(values.empty() || values.size() > kMostValues ? getLang(text)
                                                                             : getLangWithTable(text, values));
}

void ADSkillCell::showBar(const Amount& collected, Node& bar, Label& label, Node& icon) const {
    const auto costs = amountsOf(fieldOf(row_->skill.id, "cost"));
    // Matched by resource type, as the order of the costs may differ from that of the collected
    // amounts.
    const auto cost = std::ranges::find(costs, collected.resource, &Amount::resource);
    const double needed = cost == costs.end() ? 0 : cost->count;
    label.setString(CC_ITOA(collected.count) + "/" + CC_ITOA(needed));
    // 250 of 1000 gives 0.25. 1200 of 1000 stops at a full bar, though the label still says
    // 1200/1000. A resource without a cost has needed at 0 and a full bar, which also avoids
    // dividing by zero.
    bar.setScaleX(needed > 0 ? static_cast<float>(std::clamp(collected.count / needed, 0.0, 1.0)) : 1);
    icon.removeAllChildren();
    addPictureAcross(icon, CCLoadSprite::createSprite(CCCommonUtilsForLua::getResourceIconByType(collected.resource)));
}

/// What one gift costs, in the middle.
void ADSkillCell::showCost() {
    // Lays the parts out from left to right and then shifts the line by half its width. With
    // labels 40 and 50 wide, the icons start at 0 and 75 and the labels at 30 and 105; the width
    // is 160, so the line starts at -80.
    constexpr float kIcon = 30, kFont = 20, kGap = 5;
    const auto add = [](Node& line, const NodePtr& part, float x) {
        part->setAnchorPoint(0, 0);
        part->setPosition(x, 0);
        line.addChild(part);
    };
    const NodePtr line = Node::create();
    float width = 0;
    for (const Amount& amount : amountsOf(fieldOf(row_->skill.id, "donate_once"))) {
        if (const auto icon = CCLoadSprite::createSprite(CCCommonUtilsForLua::getResourceIconByType(amount.resource))) {
            // Scales to a width of 30; the lower limit of 1 avoids dividing by zero for an empty
            // picture. If there is no picture, its space stays free.
            icon->setScale(kIcon / std::max(1.0F, icon->getContentSize().width));
            add(*line, icon, width);
        }
        const auto label = Label::create(shortAmount(amount.count), kFont, "Helvetica");
        add(*line, label, width + kIcon);
        // The gap is added after the last amount too and counts in the centring.
        width += kIcon + label->getContentSize().width + kGap;
    }
    line->setPosition(-width / 2, 0);
    ui->m_costNode->addChild(line);
}

void ADSkillCell::secondFrame() {
    constexpr Color3 kWorks{34, 252, 255}, kRests = colors::kRed;
    // The timer can fire before the cell has been given its row.
    if (!row_) return;
    // Seconds until the effect or the rest ends. The state tells which of them it is, and so picks
    // the colour.
    const double left = row_->skill.end - getTimeStamp();
    ui->m_timeNode->setVisible(left > 0);
    if (left <= 0) return;
    ui->m_labelTime->setString(format_time(left));
    ui->m_labelTime->setColor(row_->skill.state == 1 ? kWorks : kRests);
}

// Fetches the skills of one building and shows them as rows that unfold. Gifts and uses don't
// change the skills here: each reply triggers a reload, and the rows are built anew from what the
// server says.
class KingdomADSkillView : public PopupBaseView {
public:
    static std::shared_ptr<KingdomADSkillView> create(const Dictionary& building) {
        auto view = std::make_shared<KingdomADSkillView>();
        if (!KingdomADSkillView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        view->uuid_ = building.text("uuid");
        // The office comes as text and is turned into a number, as mayUse compares numbers.
        view->office_ = static_cast<int>(tonumber(GlobalData::playerInfo().officer()));
        view->reloadData();
        return view;
    }

    // Takes every touch, wherever it falls.
    bool onTouchBegan(float, float) override { return true; }
    void onTipBtnClick() { LuaController::showFAQ("45253"); }
    // The table asks by index, so skills_ must have the same order as the rows; showSkills builds
    // them in that order.
    Size cellSizeForTable(TableView*, int idx) const { return isOpen(skills_[idx]) ? kOpen : kClosed; }

    std::shared_ptr<KingdomADSkillView_ui> ui;

private:
    bool isOpen(const BuildingSkill& skill) const { return skill.hasBars() && open_.contains(skill.id); }
    void toggle(const std::string& id) {
        // erase returns 0 when the id was not there, which means that the row was closed and now
        // opens.
        if (open_.erase(id) == 0) open_.insert(id);
        showSkills();
    }
    void reloadData() {
        // Asynchronous: a new view has no skills until the reply is in. open_ is kept, and as it
        // holds ids and not indices, the same skills stay open even if their order changes.
        request(this, "ad.skillinfo", {{"uuid", uuid_}}, [this](const Dictionary& reply) {
            skills_.clear();
            for (const Dictionary& skill : reply.array("skilllist").records()) skills_.emplace_back(skill);
            showSkills();
        });
    }
    void showSkills() {
        // Holds the view weakly: the reply to a gift or a use may come after it was closed, and
        // then nothing is reloaded.
        const auto reload = [self = weak_from_this()] {
            if (const auto view = self.lock()) std::static_pointer_cast<KingdomADSkillView>(view)->reloadData();
        };
        std::vector<ADSkillCell::Row> rows;
        for (const BuildingSkill& skill : skills_)
            rows.push_back({skill, uuid_, office_, isOpen(skill), [this, id = skill.id] { toggle(id); }, reload});
        ui->updateTableViewDataSource<ADSkillCell>(ui->m_listNode, std::move(rows));
    }

    std::string uuid_;
    int office_ = 0;
    std::vector<BuildingSkill> skills_;
    /// Skills whose gifts are shown.
    std::set<std::string> open_;
};

namespace {

const ScreenRows screens{
    {"KingdomADSkillView", creates<&KingdomADSkillView::create>, {Dictionary{{"uuid", "homeCamp"}}}, Shown::Full}};

}  // namespace
