// A scout report with everything that was seen of the target, or the notice that the player was scouted.
#pragma once

#include "DetectMailPopupView_ui.h"
#include "game/Mail/MailPopup.h"

class DetectMailPopupView : public MailPopup {
public:
    static std::shared_ptr<DetectMailPopupView> create(const std::string& mailUid);

    bool initView(const std::string& mailUid);
    void refreshView() override;
    void onShareClick();

    std::shared_ptr<DetectMailPopupView_ui> ui;

private:
    /// Room after each block of the list.
    static constexpr float kGap = 5;

    void addHeader(const std::shared_ptr<Layer>& header);
    void endBlock(const MailCommonBg& section);
    /// A section of captions alone.
    void addCaptions(const std::string& left, const std::string& right);
    void showTitle(const MailInfo& mail, const char* ofTile, const std::string& usual);

    // What the target has.
    void addBarbarianRewards(const Dictionary& report);
    void addResources(const Dictionary& report);
    void addCityDefence(const Dictionary& report, bool isBarbarian);
    void addScience(const Dictionary& report);
    void addProtection(const Dictionary& report);
    void addGeneralSkills(const Dictionary& report);

    // Who defends it.
    void addArmyInfo(const Dictionary& report, WorldCityType tile);
    void addAllianceHelpInfo(Dictionary report);
    void addFortInfo(const Dictionary& report);
    void addTowerInfo(const Dictionary& report);
    void addRallyInfo(const Dictionary& report);
    void addRallyMember(const Dictionary& member, bool showsTroops);
};
