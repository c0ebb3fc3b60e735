// Gives the other player of a battle a nickname from a list of titles.
#pragma once

#include <optional>
#include <string>

#include "NicknameView_ui.h"
#include "host/PopupBaseView.h"

class NicknameView : public PopupBaseView {
public:
    /// The player who gets the nickname, the time of the battle's report, and the player's name.
    static std::shared_ptr<NicknameView> create(const std::string& uid, const Value& time, const std::string& name);

    void onOkButtonClick();
    void onCloseButtonClick();
    void onEnter() override;
    void onExit() override;

    std::shared_ptr<NicknameView_ui> ui;

private:
    std::string m_give_uid;
    std::string m_tittle_time;
    std::string m_enemy_name;
    /// The chosen title.
    std::optional<int> m_type;
};
