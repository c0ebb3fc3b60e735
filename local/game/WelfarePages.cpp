// The host's part in the welfare center: the reward of each day, the timed one, and what newcomers earn by buying gold.
#include "host/WelfarePages.h"

#include <algorithm>
#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Format.h"
#include "engine/Colors.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/RewardController.h"
#include "local/Deeds.h"
#include "local/Events.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/game/Mails.h"

namespace {

using Rows = std::vector<HostListRow>;

/// A text over a list that follows the time.
class Page : public Node {
public:
    // The rows are asked for only when the page enters the scene, not here.
    Page(const std::string& text, const char* picture, Size size, std::function<Rows()> ask) : ask_(std::move(ask)) {
        constexpr float kHead = 64, kFont = 20, kMargin = 20;
        setContentSize(size);
        const auto head = Label::create(text, kFont);
        head->setDimensions({size.width - 2 * kMargin, kHead - 8});
        head->setShrinkToFit(true);
        head->setColor(colors::kHeading);
        head->setPosition(size.width / 2, size.height - kHead / 2);
        addChild(head);
        // An empty name means no picture.
        if (*picture) addPicture(picture);
        list_ = TableView::create({kHostListRow.width, size.height - kHead});
        list_->setName("host_list");
        list_->setPosition((size.width - kHostListRow.width) / 2, 0);
        list_->setCellSize(kHostListRow);
        // Both functions look into `rows_` when the list calls them, so `rows_` and the list have
        // to change together.
        list_->source.count = [this] { return static_cast<int>(rows_.size()); };
        list_->source.cell = [this](int idx) { return hostListCell(rows_[idx]); };
        addChild(list_);
    }
    void onEnter() override {
        scheduleInScene([this](float) { refresh(); }, 1);
        // The first rows come at once rather than with the first tick of the schedule.
        refresh();
    }

private:
    /// In the room below a short list.
    void addPicture(const char* name) {
        constexpr float kSide = 200, kAt = 0.4F;
        const auto picture = Sprite::create(name);
        fitInto(*picture, kSide);
        picture->setPosition(getContentSize().width / 2, getContentSize().height * kAt);
        addChild(picture);
    }
    /// Rows that stay the same keep their buttons, one of which may be under a finger.
    void refresh() {
        // The clock and the press action are left out, as functions can't be compared. A row that
        // differs only in these, or in its picture, is not drawn anew.
        const auto isSame = [](const HostListRow& a, const HostListRow& b) {
            return a.title == b.title && a.text == b.text && a.button == b.button;
        };
        Rows rows = ask_();
        // With both ends given, a different number of rows also counts as a change.
        if (std::equal(rows.begin(), rows.end(), rows_.begin(), rows_.end(), isSame)) return;
        // The new rows must be in place before the list is refreshed, because its cells are built
        // from them.
        rows_ = std::move(rows);
        list_->refreshData();
    }

    std::function<Rows()> ask_;
    Rows rows_;
    std::shared_ptr<TableView> list_;
};

/// The picture of the first reward, and what all of them are.
HostListRow rowOf(const std::string& title, const Array& rewards) {
    // This picture stays if there are no rewards at all.
    HostListRow row{.id = title, .picture = "item_reward.png", .title = title, .text = ""};
    for (const Dictionary& reward : rewards.records()) {
        const Dictionary goods = reward.dictionary("value");
        const int type = enumNumber(reward["type"]);
        // An empty text marks the first reward, which sets the picture; later ones only start a
        // new line.
        if (row.text.empty())
            row.picture = HostRef::named("RewardController").call<std::string>("getPicByType", type, goods["id"]);
        else row.text += "\n";
        // Goods with an id carry their amount in `num`. Where the value is a plain number, `goods`
        // is empty and the value itself is the amount, so 500 gives "x500".
        row.text += RewardController::getNameByType(type, goods.text("id")) + " x" +
                    (goods.empty() ? reward.text("value") : goods.text("num"));
    }
    return row;
}

// The text names what the player was really given: the result of `give` goes through `retReward`
// and is put into `words`.
void give(LocalHost& host, const std::string& rewardId, const char* words) {
    const Value names = HostRef::named("RewardController").call("retReward", host.player().give(rewardId));
    host.hint(host.text(words, names));
}

/// Seven days with a reward each; after the last one they begin anew.
class DailyReward {
public:
    explicit DailyReward(LocalHost& host) : host_(host) {}

    bool isTaken() const { return harbour().integer("m_isRdLoginDay") == 1; }
    void take() {
        if (isTaken()) return host_.hint(host_.text("month_card_claimed"));
        // Marked before the reward is given, so another call finds it taken and only shows the
        // hint.
        harbour().set("m_isRdLoginDay", 1);
        // The count picks the day before it goes up: 0 gives the first reward, 6 the seventh and 7
        // the first again.
        give(host_, rewardOf(taken_++ % kDays), "daily_reward_taken");
        host_.postNotification(MSG_PORT_LOGIN_REWARD_END);
    }
    // Only the mark is cleared. The count stays, so a day without a visit skips no reward.
    void beginDay() { harbour().set("m_isRdLoginDay", 0); }

    Rows rows() {
        // How many days are shown as done. After the seventh reward the count is 7: while it is
        // marked as taken this gives 7, so the whole week stays ticked, and the next day it gives
        // 0 and the first row gets the button. After the eighth it gives 1.
        const int taken = isTaken() ? (taken_ + kDays - 1) % kDays + 1 : taken_ % kDays;
        Rows rows;
        for (int day = 0; day < kDays; ++day) {
            HostListRow row = rowOf(host_.text("106036", day + 1), host_.player().rewardsOf(rewardOf(day)));
            if (day < taken) {
                row.title += " - " + host_.text("180015");
            } else if (day == taken && !isTaken()) {
                row.button = host_.text("111052");
                row.press = [this] { take(); };
            }
            rows.push_back(std::move(row));
        }
        return rows;
    }

private:
    static constexpr int kDays = 7;

    // Writing to this dictionary changes the data of `PortActController`, which holds the mark.
    Dictionary harbour() const { return host_.object("PortActController")->data; }
    static std::string rewardOf(int day) {
        // The rewards of the seven days are the definitions 93111 to 93117.
        constexpr int kFirst = 93111;
        return std::to_string(kFirst + day);
    }

    LocalHost& host_;
    // Counts on beyond a week; the remainder by 7 is taken where it is used.
    int taken_ = 0;
};

/// What newcomers earn with the gold that they buy.
class NewcomerGold {
public:
    explicit NewcomerGold(LocalHost& host) : host_(host) {}

    void bought(double gold) {
        // Gold bought after the end adds nothing, so the total that `end` goes by no longer
        // changes.
        if (gold <= 0 || isOver()) return;
        data().set("freshRechargeTotal", total() + gold);
        host_.postNotification(MSG_FRESH_RECHARGE_TOTAL_CHANGED);
    }
    int waiting() const {
        const Array steps = this->steps();
        return static_cast<int>(std::count_if(steps.begin(), steps.end(),
                                              [this](const Value& step) { return canClaim(step.dictionary()); }));
    }
    Rows rows() {
        HostListRow time{.id = "time", .picture = "icon_clock.png", .title = host_.text("9701439"), .text = ""};
        // The time is a clock and not part of the text. As text it would change all the time, and
        // the page would rebuild its rows and buttons with it.
        time.clock = [this] {
            return isOver() ? host_.text("108805") : host_.text("164056", format_time(endTime() - host_.worldTime()));
        };
        Rows rows{time};
        for (const Dictionary& step : steps().records()) {
            const double gold = step.number("gold");
            // The progress stops at the goal: 700 gold bought towards 500 is shown as 500 of 500.
            HostListRow row = rowOf(host_.text("newcomer_gold", CC_CMDITOA(std::min(total(), gold)), CC_CMDITOA(gold)),
                                    host_.player().rewardsOf(step.text("reward")));
            if (claimed_.contains(step.text("reward"))) row.title += " - " + host_.text("180015");
            if (canClaim(step)) {
                row.button = host_.text("111052");
                // The step is captured by value, since the button is pressed long after the loop
                // has ended.
                row.press = [this, step] { claim(step); };
            }
            rows.push_back(std::move(row));
        }
        return rows;
    }
    double total() const { return data().number("freshRechargeTotal"); }
    double endTime() const { return data().number("bFreshRechargeEndTime"); }
    /// What was earned and not claimed comes by letter.
    void end() {
        Array rewards;
        for (const Dictionary& entry : steps().records()) {
            const std::string reward = entry.text("reward");
            // `canClaim` is of no use here, because it refuses once the time is over. The order of
            // the two tests matters: `insert` marks the step as claimed, so it may run only for
            // one that was earned. It also fails for one already claimed, which keeps that reward
            // out of the letter.
            if (total() < entry.number("gold") || !claimed_.insert(reward).second) continue;
            for (const Value& part : host_.player().rewardsOf(reward)) rewards.add(part);
        }
        // Without anything to send there is neither a letter nor a notification.
        if (rewards.empty()) return;
        giveByLetter(host_, host_.text("9701439"), rewards);
        host_.postNotification(FRESH_RECHARGE_REWARD_END);
    }

private:
    Dictionary data() const { return host_.object("GlobalData")->data; }
    Array steps() const { return data().array("newcomerGold"); }
    // The moment of the end itself already counts as over.
    bool isOver() const { return host_.worldTime() >= endTime(); }
    bool canClaim(const Dictionary& step) const {
        return !isOver() && total() >= step.number("gold") && !claimed_.contains(step.text("reward"));
    }
    void claim(const Dictionary& step) {
        // Asked again, because the time may have run out while the button was still on the screen.
        if (!canClaim(step)) return;
        claimed_.insert(step.text("reward"));
        give(host_, step.text("reward"), "newcomer_taken");
        host_.postNotification(FRESH_RECHARGE_REWARD_END);
    }

    LocalHost& host_;
    // Claims are remembered by the id of the reward, so two steps with the same reward would count
    // as one.
    std::set<std::string> claimed_;
};

/// The reward that comes again and again through the day.
Rows timedRows(LocalHost& host) {
    const Dictionary harbour = host.object("PortActController")->data;
    const auto fields = split(harbour.text("getRewardInfo"), ',');
    // The second field is the item and the third its number. With fewer fields there is nothing to
    // show, and the list stays empty.
    if (fields.size() < 3) return {};
    HostListRow row = rowOf("", Array{itemReward(fields[1], Value(fields[2]).number())});
    row.id = "timed";
    // `rowOf` was given no title, so its description of the reward moves up to become the title
    // and leaves the text free for the time.
    row.title = std::exchange(row.text, "");
    const double left = harbour.number("getRemainTimes") - host.worldTime();
    // While time is left the row has no button. Its text changes with the time, so the page draws
    // it anew.
    if (left > 0) {
        row.text = host.text("timed_reward_in", format_time(left));
    } else {
        row.text = host.text("timed_reward_waits");
        row.button = host.text("111052");
        row.press = [] { HostRef::named("PortActController").call("startTimeRwd"); };
    }
    return {row};
}

void addWelfarePages(LocalHost& host) {
    // Both objects are shared by the functions below, and these keep them alive after this one
    // returns.
    const auto daily = std::make_shared<DailyReward>(host);
    const auto newcomer = std::make_shared<NewcomerGold>(host);
    const auto harbour = host.object("PortActController");
    harbour->offer("takeDailyReward", [daily] { daily->take(); });
    harbour->offer("startGetDailyRwdData", [] { return false; });
    host.player().eachDay([daily] { daily->beginDay(); });
    // The end is handed over as a function, not as a number, so it can be read from the data when
    // it is needed.
    whenOver(
        host, [newcomer] { return newcomer->endTime(); }, [newcomer] { newcomer->end(); });
    host.deeds().listen(Did::BoughtPack,
                        [newcomer](const Deed& deed) { newcomer->bought(deed.pack.number("gold_doller")); });

    // False for what is no page of the center.
    const auto pages = std::make_shared<LocalObject>("WelfarePages");
    pages->offer("draw", [&host, daily, newcomer](Dictionary screen) {
        const std::string name = screen.text("name");
        if (name == "FreshRechargeCount") {
            // The count is written into the caller's own dictionary. This name is answered before
            // the node is looked at, because it draws nothing.
            screen.set("count", newcomer->waiting());
            return true;
        }
        const NodePtr place = screen["node"].as<Node>();
        const auto show = [&](const char* text, std::function<Rows()> rows, const char* picture = "") {
            // Without a node there is no place to draw, and the caller gets false.
            if (!place) return false;
            // A place without a size marks a point of the page that it stands on.
            const bool isPoint = place->getContentSize().width <= 0 && place->getParent();
            // For a point the page takes the size of the parent, otherwise that of the place
            // itself.
            const Node& area = isPoint ? *place->getParent() : *place;
            const auto page = std::make_shared<Page>(host.text(text), picture, area.getContentSize(), std::move(rows));
            // The page hangs on the point, so it is moved back by the point's position to start at
            // the parent's corner: for a point at 300, 200 it goes to -300, -200.
            if (isPoint) page->setPosition(-place->getPositionX(), -place->getPositionY());
            place->addChild(page);
            return true;
        };
        if (name == "DailyRwdNode") return show("daily_reward_page", [daily] { return daily->rows(); });
        if (name == "TimeRwdShowView")
            return show(
                "timed_reward_page", [&host] { return timedRows(host); }, "time_rwd_showicon.png");
        if (name == "FreshRechargeNode") return show("newcomer_page", [newcomer] { return newcomer->rows(); });
        return false;
    });
    host.add(pages);
}

const LocalPart part(&addWelfarePages);

}  // namespace
