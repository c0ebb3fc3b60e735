// The event of the golden eggs: its board, its prices, the player's score and what the score earns.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class EggRhexisEggCell;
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

/// Opens at a score. One without a reward can't be reached.
struct EggScoreBox {
    double score = 0;
    std::string rewardId;
};

class EggController : public Controller<EggController> {
public:
    void initConfigData(const Dictionary& config);
    /// The next player's list tells the rest; his score boxes may be those of another server.
    void purge();
    /// Opens the event, while it is switched on.
    void openEggRhiexsView();
    static bool isEggIsOpen();

    // What the server tells. Positions count from 0, as on the wire.
    void praseData(const Dictionary& params);
    void setEggList(const Array& eggs);
    void setNowScore(double score) { score_ = score; }
    void setFreeTime(int count) { freeTime_ = count; }
    /// One of them is used.
    void setFreeTimeRecord(bool isUsed) { freeTime_ -= isUsed ? 1 : 0; }
    void setEggOpenInList(int position);
    /// A golden egg less is left.
    void setOpenTypedEggAdd(bool isGolden, int position);
    void setBoxOpen(int box);

    // The board.
    const std::vector<EggRecord>& eggs() const { return eggs_; }
    struct GoldenEggs {
        int left = 0, total = 0;
    };
    GoldenEggs getTypeEggCount() const;
    /// The pictures of an egg: a row of the configuration.
    static Dictionary getEggDataBy(int type);
    /// What shows the egg of a position now.
    void addEggCell(const std::shared_ptr<EggRhexisEggCell>& cell, int position) { cells_[position] = cell; }
    const std::map<int, std::weak_ptr<EggRhexisEggCell>>& eggCells() const { return cells_; }
    /// The end of the day that the free smashes are for, in seconds; 0 when it isn't told.
    double dayEnd() const { return m_curDaytime; }

    // Smashing and refreshing. Until the answer the waiting sign stands over a node.
    int getFreeTime();
    int getGoldCost() const { return goldCost_; }
    int getFlushGold() const { return flushGold_; }
    void smash(int position, Node* sign);
    /// Those on their way will have used up the free ones.
    bool isNextSmashPaid() { return getFreeTime() <= underway_; }
    void smashAnswered() { --underway_; }
    static void smashAll(Node* sign);
    /// The board as it is, or a new one.
    static void sendGetEgglist(Node* sign, bool isNew = false);
    /// The whole board is being smashed or renewed: what is ordered now would fall on the next one.
    static bool isBoardAwaited();

    // The score and its boxes.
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
    void readBoxes(const std::string& boxes);

    std::vector<EggRecord> eggs_;
    std::map<int, std::weak_ptr<EggRhexisEggCell>> cells_;
    std::vector<EggScoreBox> boxes_;
    /// When the event began whose boxes these are.
    double boxesSince_ = 0;
    std::vector<int> claimed_;
    double score_ = 0;
    double m_curDaytime = 0;
    int freeTime_ = 0;
    int goldCost_ = 0;
    int flushGold_ = 0;
    /// Smashes without an answer.
    int underway_ = 0;
};

inline EggController& eggs() { return EggController::getInstance(); }
