// The report of an occupied tile: the player that it names, and the force that holds the tile.
#pragma once

#include "OccupyMailPopupView_ui.h"
#include "game/Mail/MailPopup.h"

class OccupyMailPopupView : public MailPopup {
public:
    static std::shared_ptr<OccupyMailPopupView> create(const std::string& mailUid);

    bool initView(const std::string& mailUid);
    void refreshView() override;

    std::shared_ptr<OccupyMailPopupView_ui> ui;

private:
    void addUserInfo(const Dictionary& user);
    void addDragon(const MailInfo& mail, MailCommonBg& section);
    void addHero(const MailInfo& mail, MailCommonBg& section);
    void addArmy(const MailInfo& mail, MailCommonBg& section);
};
