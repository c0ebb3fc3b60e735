// How many of a kind to send away: a slider from none to all, a box to type into, and the question before it is done.
#pragma once

#include <cstdint>
#include <functional>

#include "host/ArmyInfo.h"

class Button;
class EditBox;
class Label;
class Node;
class Slider;

class Dismissal {
public:
    struct Controls {
        Node* sliderContainer;
        Node* editBoxNode;
        Button* okBtn;
        /// Shows how many are at home.
        Label* count;
    };
    /// `kind` tells whom the player is looking at; it is asked at every use.
    void start(const Controls& controls, std::function<ArmyInfo()> kind);

    /// How many are at home has changed: the amount stays as far as it can.
    void follow();
    void add(int more);
    void clear();
    /// Asks first, then sends them away. Nothing when none are chosen.
    void ask(const Node* screen);

    /// The keyboard is open, or was until the last tap.
    bool m_editOpen = false;

private:
    void refreshNum();
    void sliderCallBack();
    void editBoxTextChanged();
    void editBoxReturn();
    void goToDismissAction();
    void setShare(double amount);

    Controls controls_{};
    std::function<ArmyInfo()> kind_;
    Slider* m_trainSlider = nullptr;
    EditBox* m_editBox = nullptr;
    std::int64_t m_hireNum = 0;
};
