// The entries of features and events on the main screen, laid over the host's own part of it.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "game/controller/UiCompoentControoller.h"
#include "game/utility/HudIcon.h"

class Label;
class SkeletonAnimation;

/// A stack goes down the right edge, a column up the left one and a row right from the column's foot; a few entries
/// have places of their own. Each entry decides by itself whether it shows; the layer places those that do, once a
/// second.
class UiCompoentLuaLayer : public UiCompoentLayer {
public:
    /// The host's nodes: "node" gives the layer its size, "m_UIQuestNode" and "m_chapterBaseNode" may be missing.
    static std::shared_ptr<UiCompoentLuaLayer> create(const Dictionary& hostNodes);

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch&) const override { return true; }
    void onTap(float x, float y) override;
    void initData() override {}
    void onSceneChanged(int sceneId) override;

    // --- Gift packs and events (UiCompoentPacks.cpp).
    void resetGoldActivityBox();
    void resetActivityPanelNode();
    void resetLuckyDayNode();
    void updateLuckyDayState();
    void resetTimePackageNode();
    void updateDailyActivity();
    void createSubscribeNode();
    bool checkSubscribeCanBuy() const;
    void resetRandomPackage();
    bool checkRandomPackageCanBuy() const;
    void updateRandomPackageNode();
    void resetAntiAddictionNode();
    void towardAfterGiftReward(int towardType);

    // --- Chapters and the carnival (UiCompoentQuests.cpp).
    void createChapterNode();
    void refreshChapterMsg();
    void showChapterAward(bool waits);
    void refreshChapgerNode(std::optional<bool> force = {}) override;
    void resetCarnivalNode();
    void refreshCarnivalTip();
    void updateCarnivalNode();
    void showCarnivalNode(bool visible) override;

    // --- Wars, servers and the top edge (UiCompoentWars.cpp).
    void update_17_WK_Node();
    bool check_17_WK_State() const override;
    void reset_17_WK_Node() override;
    void show17WKNode(bool visible);
    void resetNeutralNode();
    bool checkNeutraNode() const;
    void showNeutraNode(bool visible);
    void createKingCompensate();
    void resetKingCompensate();
    void createMergeServer();
    void resetTimeLimitBuffNode();
    void resetNewKingdomWarNode();
    void onEnterFrame();
    void civLevelUp();

    // --- News, arena and hero roulette (UiCompoentNews.cpp): made on request alone.
    void resetBlogNode();
    void refreshViewBlog();
    static double getPreBlogTime();
    void resetArenaNode();
    void refreshArenaNode();
    void resetHeroRouletteNode();
    void refreshHeroRoulette();

    /// Makes the icons that bring their own picture anew.
    void reLoadIconTbl();
    /// The live ones, in their order.
    const std::vector<std::shared_ptr<HudIcon>>& icons() const { return iconListDataTbl; }

private:
    struct Entry;
    static const std::vector<Entry>& entries();

    void initView(const Dictionary& hostNodes);
    void refreshGiftList();
    void refreshAfterPayment(const std::string& packId);
    void update();
    void placeEntries();
    void updateRightUpPos();
    void updateDownLeftPos();
    bool isInCity() const;
    bool isInWorld() const;

    /// An entry's node, hidden, with its middle at `at`.
    NodePtr makeEntry(std::string_view name, Vec2 at);
    /// The same on the top edge; `ground` becomes what a finger must hit.
    NodePtr makeTopEntry(std::string_view name, float x, NodePtr& ground);
    bool canSubscribe() const;
    void drawSubscription();
    void drawRandomPackage();

    // Taps.
    void openGiftPacks();
    void openTimePackage();
    void openActivityPanel();
    void openNews();
    void openExpedition();
    static void openKingRewards();
    static void openArena();

    NodePtr m_UIQuestNode, m_chapterBaseNode;
    NodePtr m_rechargeNode, m_timePackageNode, m_activityPanelNode, m_luckyDayNode, m_subscribeNode, m_randomNode,
        m_aaNode;
    NodePtr m_blogNode, m_arenaNode, m_heroRouletteNode;
    NodePtr m_kingCompensateNode, m_mergeServerNode, m_17_wkNode, m_NeutralNode;
    NodePtr m_timeLimitBuffNode, m_timeLimitBuffBg, m_newKingdomWarNode, m_newKingdomWarBg2;
    NodePtr m_activityCarnivalNode, m_worldFaveNode;

    // The chapter entry stands in a node of the host, where it shows and takes taps while this layer is hidden.
    NodePtr m_chapterNode, m_chapterParticlNode, m_chapterNameNode, chapterIcon_, chapterIconBg_;

    std::shared_ptr<Label> carnivalTime_, carnivalTip_, expeditionTime_;
    NodePtr carnivalTipNode_, expeditionTimeNode_;
    std::shared_ptr<SkeletonAnimation> buffSkeleton_;

    std::vector<std::shared_ptr<HudIcon>> iconListDataTbl;
    std::vector<const HudIconRow*> iconRows_;

    std::optional<int> sceneId_;
    int touchType_ = 0;
    /// The row of the icon that is pressed: its node may be made anew under the finger.
    const HudIconRow* touchedIcon_ = nullptr;
    int m_downLeftNodeNum = 0;
    bool hasEnter_ = false;
    bool isLockKnown_ = false;
    bool m_isOpenBLog = false;
};
