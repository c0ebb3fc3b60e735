#include "game/utility/CountChoice.h"

#include <algorithm>
#include <cmath>

#include "engine/Control.h"
#include "host/Value.h"

void CountChoice::start(Slider& slider, EditBox& box, int least, int most, Typed typed) {
    slider_ = &slider;
    box_ = &box;
    typed_ = typed;
    most_ = std::max(most, 0);
    least_ = std::clamp(least, 0, most_);
    count_ = least_;
    slider.setRange(least_, most_);
    slider.setValue(count_, true);
    slider.addHandler(kValueChanged, [this](Node*, int) { take(slider_->getValue()); });
    box.setPlaceHolder(std::to_string(count_));
    if (typed == Typed::AtOnce) box.changed = [this] { follow(); };
    box.ended = [this] { readEntry(); };
}

void CountChoice::setMost(int most) {
    most_ = std::max(most, least_);
    slider_->setRange(least_, most_);
    take(count_);
}

void CountChoice::follow() {
    double number = 0;
    if (!box_->getText().empty() && !spellsNumber(box_->getText(), number)) box_->setText(accepted_);
    accepted_ = box_->getText();
    readEntry();
}

void CountChoice::readEntry() {
    double number = 0;
    if (spellsNumber(box_->getText(), number)) take(number);
    else if (typed_ == Typed::WhenDone) take(count_);
}

void CountChoice::take(double value) {
    value = std::clamp<double>(value, least_, most_);
    count_ = static_cast<int>(typed_ == Typed::AtOnce ? std::ceil(value) : std::floor(value + 0.5));
    accepted_ = std::to_string(count_);
    slider_->setValue(count_, true);
    box_->setText(accepted_);
    if (changed) changed();
}
