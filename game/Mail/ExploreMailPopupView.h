// The report of an exploration of ruins: where it was and how long, what was found and who was lost.
#pragma once

#include "ExploreMailPopupView_ui.h"
#include "game/Mail/MailPopup.h"

class ExploreMailPopupView : public MailPopup {
public:
    static std::shared_ptr<ExploreMailPopupView> create(const std::string& mailUid);

    bool initView(const std::string& mailUid);
    void refreshView() override;
    void addReward();
    void addLost();

    std::shared_ptr<ExploreMailPopupView_ui> ui;
};
