// A title that can be given as a nickname. The chosen one has a check mark.
#pragma once

#include <functional>
#include <string>

#include "NicknameCell_ui.h"
#include "engine/ScrollView.h"
#include "host/Notification.h"

class NicknameCell : public TableViewCell {
public:
    /// Told with the id of the title that the player chose.
    static constexpr Notification kSelected{"MSG_REMOVE_FOCUS"};

    struct Row {
        int id = 0;
        /// Text id.
        std::string text;
        std::function<bool(int id)> isSelected;
    };

    void refreshCell(const Row& title);
    void onSelectButtonClick();
    void onEnter() override;

    std::shared_ptr<NicknameCell_ui> ui;

private:
    int m_type = 0;
};
