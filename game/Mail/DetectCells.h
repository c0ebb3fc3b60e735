// The rows of a scout report.
#pragma once

#include <string>

#include "MailGeneralSkillCell_ui.h"
#include "MailItemCell_ui.h"
#include "MailRewardPreviewCell_ui.h"
#include "host/Value.h"

/// A player who helps: "pic", "level", "abbr" and "name".
class MailAllianceHelpCell : public Layer {
public:
    static std::shared_ptr<MailAllianceHelpCell> create(const Dictionary& player);
};

/// How many general skills the target has.
class MailGeneralSkillCell : public Layer {
public:
    static std::shared_ptr<MailGeneralSkillCell> create(const std::string& mailUid);
    std::shared_ptr<MailGeneralSkillCell_ui> ui;
};

/// A badge of a name and an icon.
class MailItemCell : public Layer {
public:
    static std::shared_ptr<MailItemCell> create(const std::string& text, const std::string& icon,
                                                const std::string& id = {});
    void clickAbilityHandle() {}
    std::shared_ptr<MailItemCell_ui> ui;
};

/// A resource: what can be taken, and what lies in the stores.
class MailRewardPreviewCell : public Layer {
public:
    static std::shared_ptr<MailRewardPreviewCell> create(int type, const Value& amount, const Value& second = {});
    std::shared_ptr<MailRewardPreviewCell_ui> ui;
};
