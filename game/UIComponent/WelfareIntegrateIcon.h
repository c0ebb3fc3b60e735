// The welfare center's entry: it shows the page that matters most, and how much waits on all of them.
#pragma once

#include <string_view>

#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"
#include "game/utility/HudIcon.h"

class Label;

class WelfareIntegrateIcon : public HudIcon {
public:
    /// Nothing while the castle is too small or the center is switched off.
    static std::shared_ptr<WelfareIntegrateIcon> create(Size nodeSize);

    void onEnter() override;
    void touchEvent() override;

private:
    using Entry = WelfareIntegrateMainController::Entry;

    void initView(Size nodeSize);
    /// Asks every page anew.
    void updateRedTip();
    /// Whether anything waits, without counting.
    void updateRedTipFast();
    /// The timed reward falls due without a word.
    void updateRwdTime();
    void updateIcon(const Entry* page);
    void addIcon(const NodePtr& icon);

    NodePtr m_redTip;
    std::shared_ptr<Label> m_tipCount;
    /// The page that the picture belongs to; empty for the usual one.
    std::string_view recordIconKey;
    std::shared_ptr<WelfarePage> calRwdTimeShowCtr;
    int rwdTimeShowStatus = 0;
    int poll_ = 0;
};
