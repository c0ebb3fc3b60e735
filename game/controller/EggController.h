// The event of the golden eggs: its board, its prices, the player's score and what the score earns.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class Node;

struct EggRecord {
    explicit EggRecord(const Dictionary& record);

    /// These are what the counter on the screen counts.
    static constexpr int kGolden = 2;

    int type = 0;
    bool isWhole = true;
    /// Of a golden egg: its prize was taken.
    bool isOpened = false;
};

/// Opens at a score.
struct EggScoreBox {
    double score = 0;
    std::string rewardId;

    bool operator==(const EggScoreBox&) const = default;
};

class EggController : public Controller<EggController> {
public:
    void initConfigData(const Dictionary& config);
    /// Opens the event, while it is switched on.
    void openEggRhiexsView();
    static bool isEggIsOpen();

    // --- What the server tells.
    void praseData(const Dictionary& params);
    /// The same eggs told again are no other board.
    void setEggList(const Array& eggs);
    void setNowScore(double score) { score_ = score; }
    void setBoxOpen(int box);
    /// Positions count from 0, as on the wire.
    void setEggOpenInList(int position);
    /// The answer about an egg of that board, which may have made way for another one.
    void takeSmash(int position, int board, const Dictionary& params);
    void forgetSmash(int position, int board);

    // --- The board.
    const std::vector<EggRecord>& eggs() const { return eggs_; }
    /// Another one for each board that came.
    int board() const { return board_; }
    bool isBegun() const;
    /// Golden eggs that are left.
    int getTypeEggCount() const;
    /// The pictures of an egg: a row of the configuration.
    static Dictionary getEggDataBy(int type);
    /// The end of the day that the free smashes are for, in seconds; 0 when it isn't told.
    double dayEnd() const { return m_curDaytime; }

    // --- Smashing and refreshing. Each waits for its answer.
    /// Free smashes that are left, without those on their way.
    int getFreeTime() const;
    int getGoldCost() const { return goldCost_; }
    int getFlushGold() const { return flushGold_; }
    bool canSmash(int position) const;
    void smash(int position);
    /// Until then the waiting sign stands over a node.
    void smashAll(Node* sign);
    /// The board as it is, or a new one.
    void sendGetEgglist(Node* sign, bool isNew = false);
    /// The whole board is being smashed or renewed.
    static bool isBoardAwaited();
    bool isSmashing() const { return !smashes_.empty(); }

    // --- The score and its boxes.
    double getScore() const { return score_; }
    const std::vector<EggScoreBox>& getBoxReward() const { return boxes_; }
    double getMaxScore() const;
    bool isBoxRewardOpen(int box) const;

    /// For all eggs at once: the price, and what they would cost one by one.
    inline static double m_k10 = 0;
    inline static double m_price_all = 0;
    /// The first smash for gold asks, once while the game runs.
    inline static bool m_show_conform = true;

private:
    std::vector<EggRecord> eggs_;
    std::vector<EggScoreBox> boxes_;
    std::vector<int> claimed_;
    /// By their places.
    std::set<int> smashes_;
    double score_ = 0;
    double m_curDaytime = 0;
    int freeTime_ = 0;
    int goldCost_ = 0;
    int flushGold_ = 0;
    int board_ = 0;
};
