// Gives something that the player owns a new name, for gold.
#pragma once

#include <string>

#include "CommonChangeNameView_ui.h"
#include "game/utility/PanelPopup.h"
#include "host/InputFieldMultiLine.h"

class CommonChangeNameView : public PanelPopup {
public:
    enum class Renamed : int { Dragon = 1, KingdomMiracle = 2 };

    /// `data` has "changeType", "target" (a dragon's id, a miracle's world id) and "targetNowName".
    static std::shared_ptr<CommonChangeNameView> create(const Dictionary& data);

    void onOkBtnClick();
    void onEnter() override;
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<CommonChangeNameView_ui> ui;

private:
    void makeField();
    /// Sends the name to be checked whenever it has changed.
    void checkNameFun();
    void onChecked(const Value& reply);
    /// Tells the player whether the name will do, and why not.
    void evaluate();
    void showMessage(std::string_view textId, bool isRefusal);
    void costGold();
    void rename(const std::string& name);
    void onChanged();

    Renamed changeType_ = Renamed::Dragon;
    Value target_;
    std::string nowName_;
    std::string lastName_;
    bool isExist_ = false;
    bool share_ = true;
    InputFieldMultiLine* editBox_ = nullptr;
    int answerTimer_ = 0;
};
