// The options of a gift pack or a monthly card, each with what it holds. The player marks one by a tap on it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "game/utility/RewardEntry.h"

class Button;
class Label;

class OptionList : public Node {
public:
    enum class Look : std::uint8_t {
        Buttons,  ///< each option has a button that marks it
        Titles,   ///< each has its number above it
    };
    struct Param {
        std::vector<std::vector<RewardEntry>> options;
        /// Counted from 1.
        int chosen = 1;
        float width = 0;
        Look look = Look::Buttons;
        /// Whether the buttons can be pressed from the first. Otherwise one wakes when its option was marked and left.
        bool areAwake = true;
        /// Stands above the options; none when empty.
        std::string note = {};
    };
    /// As high as its options.
    static std::shared_ptr<OptionList> create(Param param);

    void touchSelectGroup(int index);
    /// Counted from 1.
    int selected() const { return selected_; }

private:
    struct Option {
        Button* button;
        Node* frame;
    };
    NodePtr createOption(const std::vector<RewardEntry>& items, int index, const Param& param);

    std::vector<Option> options_;
    int selected_ = 0;
};

/// Puts a column into an area, at its top; it scrolls only when it is higher than that.
void showColumn(Node& area, const NodePtr& column);
