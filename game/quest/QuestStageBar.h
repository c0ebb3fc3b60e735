// The bar under the quest list: every claimed quest counts for the stage, and its chest opens at the end.
#pragma once

#include <memory>
#include <optional>

#include "host/GameController.h"

class QuestRewardInfoView;
class QuestViewNewCCB_v2_ui;

class QuestStageBar {
public:
    QuestStageBar(Node& screen, const QuestViewNewCCB_v2_ui& ui);

    /// Draws the bar.
    void onUpdateStageInfo();
    /// After a claim: a spark flies from there to the bar, which then shows the new count.
    void onStageRdUpdate(std::optional<Vec2>& claimPoint);
    void onClickStageBtn();
    /// Shows what the chest holds.
    void onRetRewardInfo();

private:
    struct Stage;
    static Stage current();
    void showChest(bool isEarned);
    void flyStageParticle(Vec2 from);
    void onShowHand();
    void hideFlyArrow();
    void getStageRd();

    Node& screen_;
    const QuestViewNewCCB_v2_ui& ui_;
    WaitInterface m_waitInterfaceStage;
    /// What shows the chest's contents, while it is open.
    std::weak_ptr<QuestRewardInfoView> preview_;
    Node* m_particleStageNode;
    Node* m_flyArrow = nullptr;
    Node* m_arrowPar;
};
