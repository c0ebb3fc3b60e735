// The headers of scouting mails: who was scouted, and who scouted the player.
#pragma once

#include <cmath>
#include <string>

#include "DetectPlayerInfoCell_ui.h"
#include "DetectedByPlayerCell_ui.h"
#include "host/MailController.h"

/// A part of the header can be tapped.
class DetectHeader : public Layer {
public:
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override {
        return std::fabs(touch.way().x) <= 20 && std::fabs(touch.way().y) <= 20;
    }
    void onTap(float x, float y) override;

protected:
    virtual void tapped() = 0;
    MailInfo getMail() const { return MailController::getMailInfoByMailUid(mailUid_); }

    std::string mailUid_;
    Node* target_ = nullptr;
};

class DetectPlayerInfoCell : public DetectHeader {
public:
    static std::shared_ptr<DetectPlayerInfoCell> create(const std::string& mailUid);

    std::shared_ptr<DetectPlayerInfoCell_ui> ui;

protected:
    /// Shows the scouted tile on the world map.
    void tapped() override;

private:
    void showTarget(const MailInfo& mail, const Dictionary& report);
};

class DetectedByPlayerCell : public DetectHeader {
public:
    static std::shared_ptr<DetectedByPlayerCell> create(const std::string& mailUid);

    std::shared_ptr<DetectedByPlayerCell_ui> ui;

protected:
    /// Shows what can be done about the scouter.
    void tapped() override;
};

/// A player's name behind the short name of his alliance.
std::string nameWithAlliance(const Dictionary& player);
