// Sets texts by their ids on what a layout labels.
#pragma once

#include <string_view>

class Button;
class Label;
class Marquee;

struct ButtonSmoker {
    /// The title of the normal, highlighted and disabled states; a selected button keeps its own.
    static void setText(Button& button, std::string_view dialogId);
};

struct LabelSmoker {
    static void setText(Label& label, std::string_view dialogId);
};

struct MarqueeSmoker {
    /// The text, and the direction in which the language runs.
    static void setText(Marquee& marquee, std::string_view dialogId);
};
