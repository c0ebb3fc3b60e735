// The popup of one research: its next level and what that takes, or how long it still runs.
#pragma once

#include "HighTechUpView_ui.h"
#include "game/utility/PanelPopup.h"

class HighTechController;
class HighTechData;
class ProgressRing;

class HighTechUpView : public PanelPopup {
public:
    /// Nothing for an unknown research.
    static std::shared_ptr<HighTechUpView> create(const std::string& scienceId);

    void onEnter() override;
    void onClickResearchBtn();
    void onClickInstanteResearchBtn();
    void onClickGoldCDBtn();
    void onClickGoodsCDBtn();

    std::shared_ptr<HighTechUpView_ui> ui;

private:
    /// Asks before `begin` costs what `gold` says of the research. Its button is off once that is ordered.
    void payFor(const std::string& question, double (HighTechData::*gold)() const,
                bool (HighTechController::*begin)(const std::string&), Button* button);
    void refreshView();
    void refreshTop();
    void refreshBigSmallNode();
    void refreshSmallButtonAndProBar();
    void refreshUpConditionData();
    void refreshBigButton();
    void refreshLuckyDay();

    std::string scienceId_;
    ProgressRing* ring_ = nullptr;
    Size listSize_, groundSize_;
    float headerY_ = 0;
};
