// What a hero's running buffs give, one line for each kind of bonus, over his picture.
#pragma once

#include <memory>
#include <string>

#include "NewHeroPropertyPanel_ui.h"
#include "host/PopupBaseView.h"

class NewHeroPropertyPanel : public PopupBaseView {
public:
    static std::shared_ptr<NewHeroPropertyPanel> create(const std::string& heroId);

    void onEnter() override;

    std::shared_ptr<NewHeroPropertyPanel_ui> ui;

private:
    void showPicture(const std::string& heroId);
    void showBonuses(const std::string& heroId);
};
