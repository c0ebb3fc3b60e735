// The score of the neutral land: who has the most, what the ranks bring, and the rewards of the player's own score.
#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "WorldMineRankView_Lua_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/city/WorldMineCells.h"
#include "game/city/WorldMineRankPointView.h"
#include "game/command/WorldMineCommand.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/NeutralLandValues.h"
#include "host/PopupBaseView.h"

namespace {

// Runs three pages in one popup: the ranking, the rewards of the ranks and the player's own
// rewards. A page button only sends a command; its reply, heard as a notice, stores the data and
// then switches the page. Both reward pages share one list, which showRewards builds from groups:
// titled ones that fold for the ranks, a single untitled one for the player. Claimed rewards and
// tapped titles change the stored data first and then draw the list again.
enum class Page : std::uint8_t { None, SCORE_RANK, REWARD_RANK, SELF_REWARD_RANK };

std::string trimmed(const std::string& text) {
    constexpr char kSpace[] = " \t\r\n";
    const std::size_t from = text.find_first_not_of(kSpace);
    // For " 12 " the text runs from 1 to 2, so two characters are kept. Text of nothing but spaces
    // gives an empty string, and the early check keeps npos out of substr.
    return from == std::string::npos ? std::string() : text.substr(from, text.find_last_not_of(kSpace) + 1 - from);
}

/// Rewards that unfold below a title; the player's own have none.
struct RewardGroup {
    std::string title = {};
    std::vector<WorldMineRewardCell::Row> rows = {};
    // Open from the start, which an untitled group needs: it has no title to tap.
    bool isOpen = true;

    void add(const std::string& heading, const Array& rewards) {
        // The heading must not be empty, since the cell takes a row without text for a reward.
        rows.push_back({.text = heading});
        for (const RewardEntry& reward : readRewards(rewards)) rows.push_back({.reward = reward});
    }
};

/// The reward bands by their score brackets, both in the order of their numbers.
std::vector<RewardGroup> bandsOf(const Dictionary& reply) {
    struct Band {
        std::string range;
        double first;
        Array rewards;
    };
    struct Bracket {
        std::string title;
        double upper;
        std::vector<Band> bands;
    };
    std::map<std::string, Array> rewards;
    for (const Dictionary& entry : reply.array("reward").records())
        rewards[entry.text("rewardId")] = entry.array("rewardContent");

    std::map<std::string, Bracket> byScore;
    for (const Dictionary& row : reply.array("xmlContent").records()) {
        const std::string score = trimmed(row.text("score")), least = trimmed(row.text("min")),
                          most = trimmed(row.text("max"));
        // "100;500" splits at 3 into 100 and 500 and is titled 100-500. Without a semicolon the
        // split is the end of the text, the upper part is empty and the title is the score alone.
        // Both limits keep substr from starting past the end, which would throw.
        const std::size_t split = std::min(score.find(';'), score.size());
        const std::string upper = score.substr(std::min(split + 1, score.size()));
        // Rows with the same score text gather in one bracket, even when they do not follow each
        // other.
        Bracket& bracket = byScore[score];
        bracket.title = upper.empty() ? score.substr(0, split) : score.substr(0, split) + "-" + upper;
        bracket.upper = tonumber(upper);
        // Places 4 to 10 read 4-10, while a single place is just its number. A reward id missing
        // from the reply yields an empty list, so the band keeps its heading with nothing below.
        bracket.bands.push_back(
            {least == most ? least : least + "-" + most, tonumber(least), rewards[trimmed(row.text("reward"))]});
    }
    std::vector<Bracket> brackets;
    for (auto& [score, bracket] : byScore) brackets.push_back(std::move(bracket));
    // The map orders its keys as text, where "1000" comes before "200"; sorting by number puts
    // that right. Brackets with equal upper ends keep the map's order.
    std::ranges::stable_sort(brackets, {}, &Bracket::upper);

    std::vector<RewardGroup> groups;
    for (Bracket& bracket : brackets) {
        std::ranges::stable_sort(bracket.bands, {}, &Band::first);
        // groups.empty() is read before the new group goes in, so just the first bracket starts
        // unfolded. The reference is good until the next emplace_back.
        RewardGroup& group =
            groups.emplace_back(RewardGroup{.title = getLang("165224", bracket.title), .isOpen = groups.empty()});
        for (const Band& band : bracket.bands) group.add(getLang("165225", band.range), band.rewards);
    }
    return groups;
}

}  // namespace

class WorldMineRankView : public PopupBaseView {
public:
    static std::shared_ptr<WorldMineRankView> create();

    void onEnter() override;
    void onClickScore() { std::make_shared<WorldMineScoreRankCommand>()->send(); }
    void onClickReward() { std::make_shared<WorldMineRewardRankCommand>()->send(); }
    void onClickSelfReward() { std::make_shared<WorldMineSelfRewardRankCommand>()->send(); }
    void onClickGetMore() { openDialog("WorldMineHowView"); }

    std::shared_ptr<WorldMineRankView_Lua_ui> ui;

private:
    void refreshScoreRank(const Dictionary& reply);
    void refreshRewardRank(const Dictionary& reply);
    void refreshSelfRewardRank(const Dictionary& reply);
    void refreshGetScoreRank(const Dictionary& reply);
    void toggle(int group);
    void switchRank(Page page);
    void showRewards(bool fromTop = false);
    void showScore(double score);

    // None equals no real page, so the first reply counts as a switch and draws everything.
    Page m_type = Page::None;
    double m_myScore = 0;
    // A title's number is its position in bands_ plus one, so the order here must match what
    // showRewards lays out.
    std::vector<RewardGroup> bands_, ownRewards_;
    std::vector<WorldMineMilestone> milestones_;
    /// Of the reward list, when it has the whole page.
    Size wholeList_;
};

std::shared_ptr<WorldMineRankView> WorldMineRankView::create() {
    auto view = std::make_shared<WorldMineRankView>();
    if (!WorldMineRankView_Lua_ui::create(*view)) return nullptr;
    // Measured once, before showRewards shortens the list; otherwise each redraw of the player's
    // own page would take more off.
    view->wholeList_ = view->ui->m_rewardList->getViewSize();
    CCCommonUtilsForLua::makeBatchBG(view->ui->m_bgNode);
    view->showScore(neutralLandValues::score());
    return view;
}

void WorldMineRankView::onEnter() {
    // Ties a notice to the method that takes its reply. The group tap below is observed apart
    // because it carries a number, not a dictionary.
    const auto hear = [this](Notification notice, void (WorldMineRankView::*take)(const Dictionary&)) {
        CCSafeNotificationCenter::observe(this, notice,
                                          [this, take](const Value& reply) { (this->*take)(reply.dictionary()); });
    };
    hear(NOTICE_WORLD_MINE_SCORE_RANK, &WorldMineRankView::refreshScoreRank);
    hear(NOTICE_WORLD_MINE_REWARD_RANK, &WorldMineRankView::refreshRewardRank);
    hear(NOTICE_WORLD_MINE_SELF_REWARD_RANK, &WorldMineRankView::refreshSelfRewardRank);
    hear(NOTICE_WORLD_MINE_GET_REWARD, &WorldMineRankView::refreshGetScoreRank);
    CCSafeNotificationCenter::observe(this, kWorldMineGroupTapped,
                                      [this](const Value& group) { toggle(group.integer()); });
    // Comes last, when the observers are in place to hear the reply; this makes the player's own
    // rewards the first page.
    onClickSelfReward();
}

void WorldMineRankView::showScore(double score) {
    m_myScore = score;
    ui->m_scoreLabel->setString(CC_ITOA(score));
}

void WorldMineRankView::refreshScoreRank(const Dictionary& reply) {
    showScore(reply.number("myScore"));
    // The score above is renewed in any case, but a ranking already on show is not built again.
    if (m_type == Page::SCORE_RANK) return;
    std::vector<WorldMineScoreCell::Row> rows;
    for (const Dictionary& lord : reply.array("serverRanking").records()) {
        rows.push_back({lord.text("name") + "#" + lord.text("serverId"), CC_ITOA(lord["score"])});
    }
    ui->setTableViewDataSource<WorldMineScoreCell>(ui->m_scoreList, std::move(rows));
    switchRank(Page::SCORE_RANK);
}

void WorldMineRankView::refreshRewardRank(const Dictionary& reply) {
    bands_ = bandsOf(reply);
    switchRank(Page::REWARD_RANK);
}

void WorldMineRankView::refreshSelfRewardRank(const Dictionary& reply) {
    RewardGroup group;
    milestones_.clear();
    const Array scores = reply.array("reward_score_list"), rewards = reply.array("reward_list"),
                claimed = reply.array("reward_bool_list");
    double last = 0;
    // The three lists go together by position and the scores set the count. A missing reward list
    // becomes an empty one, and a missing claim mark means not claimed. Scores 100 and 300 give
    // the steps 0 to 100 and 100 to 300.
    for (std::size_t i = 0; i < scores.size(); ++i) {
        group.add(getLang("165318", scores[i]), i < rewards.size() ? rewards[i].array() : Array());
        const double score = tonumber(scores[i]);
        milestones_.push_back(
            {static_cast<int>(i), score, last, i < claimed.size() && tonumber(claimed[i]) == 1, m_myScore});
        last = score;
    }
    // One group without a title, so the list starts straight with its headings and nothing folds.
    ownRewards_ = {std::move(group)};
    switchRank(Page::SELF_REWARD_RANK);
}

/// The request has taken the reward in already.
void WorldMineRankView::refreshGetScoreRank(const Dictionary& reply) {
    // A reply without an index gives -1, which matches no milestone, as they count from 0.
    const int index = reply.integer("index", -1);
    const auto claimed = std::ranges::find(milestones_, index, &WorldMineMilestone::buttonIndex);
    if (claimed != milestones_.end()) claimed->isGet = true;
    // On other pages the mark is enough: switching back draws from the stored data.
    if (m_type == Page::SELF_REWARD_RANK) showRewards();
}

void WorldMineRankView::toggle(int group) {
    // The notice reaches the view whatever page it shows, and just the rank rewards fold. Groups
    // count from 1, so number 1 is bands_[0] and anything outside the range is ignored.
    if (m_type != Page::REWARD_RANK || group < 1 || group > static_cast<int>(bands_.size())) return;
    RewardGroup& tapped = bands_[group - 1];
    tapped.isOpen = !tapped.isOpen;
    showRewards();
}

void WorldMineRankView::switchRank(Page page) {
    if (page == m_type) return;
    // Set before showRewards runs, because that method picks its groups and the list's height by
    // it.
    m_type = page;
    setTitleName(getLang(page == Page::SCORE_RANK ? "165216" : page == Page::REWARD_RANK ? "165217" : "165293"));
    // The button of the open page is off, so its request cannot be sent again from there.
    ui->m_btnScore->setEnabled(page != Page::SCORE_RANK);
    ui->m_btnReward->setEnabled(page != Page::REWARD_RANK);
    ui->m_btnSelfReward->setEnabled(page != Page::SELF_REWARD_RANK);
    ui->m_scoreNode->setVisible(page == Page::SCORE_RANK);
    ui->m_rewardNode->setVisible(page != Page::SCORE_RANK);
    ui->node_point->setVisible(page == Page::SELF_REWARD_RANK);
    if (page != Page::SCORE_RANK) showRewards(true);
}

void WorldMineRankView::showRewards(bool fromTop) {
    constexpr float kStrip = 120;
    const bool isOwn = m_type == Page::SELF_REWARD_RANK;
    std::vector<WorldMineRewardCell::Row> rows;
    int number = 0;
    for (const RewardGroup& group : isOwn ? ownRewards_ : bands_) {
        // Closed groups count too, so the number on a title stays right for toggle whatever is
        // folded above it.
        ++number;
        if (!group.title.empty()) rows.push_back({.group = number, .isOpen = group.isOpen, .text = group.title});
        if (group.isOpen) rows.insert(rows.end(), group.rows.begin(), group.rows.end());
    }
    // The player's own page gives 120 of the height to the strip of milestones: a list of 800
    // becomes 680, and the rank rewards get the full 800 back.
    ui->m_rewardList->setViewSize({wholeList_.width, wholeList_.height - (isOwn ? kStrip : 0)});
    // A new page sets up the table afresh; a fold or a claim updates the one in place.
    if (fromTop) ui->setTableViewDataSource<WorldMineRewardCell>(ui->m_rewardList, std::move(rows));
    else ui->updateTableViewDataSource<WorldMineRewardCell>(ui->m_rewardList, std::move(rows));
    // The strip is built anew each time, so the old one goes first; on the rank rewards page none
    // follows.
    ui->node_point->removeAllChildren();
    if (const auto strip = isOwn ? WorldMineRankPointView::create(milestones_) : nullptr)
        ui->node_point->addChild(strip);
}

namespace {

const ScreenRows screens{{"WorldMineRankView", creates<&WorldMineRankView::create>, {}, Shown::Full}};

}  // namespace
