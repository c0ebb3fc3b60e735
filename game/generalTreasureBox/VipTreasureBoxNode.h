// The VIP wheel as a player sees it. A light runs over the prizes that are left and rests on the one that was drawn.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/Node.h"
#include "game/generalTreasureBox/VipTreasureBoxController.h"

class VipTreasureBoxNode_ui;
class VipTreasureSlot;

class VipTreasureBoxNode : public Layer {
public:
    static std::shared_ptr<VipTreasureBoxNode> create();
    /// One that another player shows, from what he shared; nothing when it holds no prize.
    static std::shared_ptr<VipTreasureBoxNode> createShared(std::string_view shared);

    /// The light goes out.
    void initPanelData(std::vector<VipSlot> slots);
    void initPanelDataWidthStr(std::string_view shared);
    /// `ended` hears whether a prize was shown.
    void startTurnPanel(std::function<void(bool isShown)> ended);
    /// Slots count from 1. What wasn't left at the start is no result; what comes after the light has given up waits for
    /// the skip button.
    void setTurnResult(int slot);
    bool isTurning() const { return m_turnState != Step::Idle; }
    void setShareVisible(bool isVisible) const;

    void onSkipClick() { showPlateResult(true); }
    void onShareClick() const;

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float, float) override { describe(nullptr); }
    void onTouchCancelled(float, float) override { describe(nullptr); }

    std::shared_ptr<VipTreasureBoxNode_ui> ui;

private:
    enum class Step { Idle, SpeedingUp, Waiting, Slowing, Ended };

    bool isRunning_() const { return m_turnState != Step::Idle && m_turnState != Step::Ended; }
    void update(float dt);
    void planStop();
    void showPlateResult(bool isShown);
    void lightUp(std::size_t place);
    void describe(const VipSlot* slot) const;

    std::vector<VipSlot> panelItemData_;
    std::vector<VipTreasureSlot*> slots_;
    Node* description_ = nullptr;

    Step m_turnState = Step::Idle;
    /// Prizes in a second.
    float m_speed = 0;
    /// How far the light has run, in prizes that were left at the start.
    float curIndex_ = 0;
    std::vector<std::size_t> itemIndexTbl_;
    /// Where in them it is to rest.
    std::optional<std::size_t> result_;
    float turnDelayTime = 0, distance_ = 0, speed_offset = 0;
    std::function<void(bool)> ended_;
};
