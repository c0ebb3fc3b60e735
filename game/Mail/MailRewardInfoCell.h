// A reward that comes with an announcement.
#pragma once

#include "MailRewardInfoCell_ui.h"
#include "host/Value.h"

class MailRewardInfoCell : public Layer {
public:
    /// `reward` holds "type", "itemId", "num" and "status", which is 1 once the reward is claimed.
    static std::shared_ptr<MailRewardInfoCell> create(const Dictionary& reward);

    void refreshView();
    /// Shows the reward as claimed.
    void refreshStatus();
    void onEnter() override;

    std::shared_ptr<MailRewardInfoCell_ui> ui;

private:
    std::string showPicture(int type, const Value& itemId);

    Dictionary reward_;
};
