/*
 * Keeps a slider, an edit box and a count in step. A dragged place or a finished entry goes
 * through `take`, which clamps and rounds it, lets `show` write it to both controls and then calls
 * `changed`. `start` has to come first, because the other methods use the control pointers
 * unchecked.
 */
#include "game/utility/CountChoice.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "engine/Control.h"
#include "host/Value.h"

double groupedNumber(const EditBox& box) {
    std::string digits = box.getText();
    // Signs and decimal points go as well as separators: "-1,234.5" becomes 12345.
    std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
    return Value(digits).number();
}

void groupThousands(EditBox& box) { box.setText(CC_CMDITOA(groupedNumber(box))); }

void CountChoice::start(Slider& slider, EditBox& box, int least, int most, Typed typed) {
    slider_ = &slider;
    box_ = &box;
    typed_ = typed;
    offer(least, most, least);
    slider.addHandler(kValueChanged, [this](Node*, int) {
        // Read before `take`, which moves the slider to the whole count: dragged to 3.7 with
        // `roundsDown`, the count is 3 and the slider goes back to 3.7.
        const double place = slider_->getValue();
        take(place);
        if (roundsDown) slider_->setValue(place, true);
    });
    if (!showsThousands) box.setText("");
    if (typed == Typed::AtOnce) box.changed = [this] { follow(); };
    else if (typed == Typed::Grouped) box.changed = [&box] { groupThousands(box); };
    box.ended = [this] { readEntry(); };
}

void CountChoice::offer(int least, int most, int count) {
    most_ = std::max(most, 0);
    // The most wins over the least: bounds of 5 and 3 both become 3. This also keeps the bounds in
    // the order that std::clamp requires.
    least_ = std::clamp(least, 0, most_);
    slider_->setRange(slidesFromZero ? 0 : least_, most_);
    show(std::clamp(count, least_, most_));
}

void CountChoice::setMost(int most) {
    // Here the least wins instead: a smaller `most` is raised to it.
    offer(least_, std::max(most, least_), count_);
    if (changed) changed();
}

void CountChoice::follow() {
    double number = 0;
    if (!box_->getText().empty() && !spellsNumber(box_->getText(), number)) box_->setText(accepted_);
    accepted_ = box_->getText();
    // With a least of 10, typing "1" sets the count to 10 but leaves "1" in the box, so that "15"
    // can still be typed.
    if (!spellsNumber(accepted_, number) || number >= least_) return readEntry();
    // More digits may follow: the entry is raised to the least when typing ends.
    count_ = least_;
    slider_->setValue(count_, true);
    if (changed) changed();
}

void CountChoice::readEntry() {
    std::string entry = box_->getText();
    if (showsThousands) std::erase(entry, ',');
    double number = 0;
    if (spellsNumber(entry, number)) take(number);
    else if (typed_ != Typed::AtOnce) take(showsThousands ? least_ : count_);
}

void CountChoice::take(double value) {
    value = std::clamp<double>(value, least_, most_);
    // Without either flag, 2.5 becomes 3 for AtOnce and WhenDone but 2 for Grouped, where 2.6
    // becomes 3. The bounds are whole, so rounding after the clamp stays within them.
    const double half = slidesFromZero || roundsDown ? 0 : 0.5;
    if (typed_ == Typed::AtOnce) value = std::ceil(value);
    else value = typed_ == Typed::Grouped ? std::ceil(value - half) : std::floor(value + half);
    show(static_cast<int>(value));
    if (changed) changed();
}

void CountChoice::show(int count) {
    count_ = count;
    accepted_ = showsThousands ? CC_CMDITOA(count) : std::to_string(count);
    slider_->setValue(count_, true);
    box_->setText(accepted_);
    // An emptied box shows what counts all the same.
    if (!showsThousands) box_->setPlaceHolder(accepted_);
}
