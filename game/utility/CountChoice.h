// Chooses a whole number: a slider and an edit box that show the same count.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

class EditBox;
class Slider;

/// Writes the digits in the box as a number with its thousands: for a box that is being typed into.
void groupThousands(EditBox& box);
/// That number; 0 for a box without digits.
double groupedNumber(const EditBox& box);

class CountChoice {
public:
    enum class Typed : std::uint8_t {
        AtOnce,    ///< each key counts, and a part of a whole counts as one more
        WhenDone,  ///< the entry counts once the keyboard closes, rounded to the nearest whole
        Grouped,   ///< the same, but a half counts less; the thousands are told apart while it is typed
    };

    /// Works with controls of the screen that holds this choice. With nothing to choose from the count is 0.
    void start(Slider& slider, EditBox& box, int least, int most, Typed typed = Typed::AtOnce);
    /// Other bounds and another count, without a word to `changed`.
    void offer(int least, int most, int count);
    /// The box shows thousands separators, and an entry that is no number counts as the least. Before `start`.
    bool showsThousands = false;
    /// The slider begins at 0, whatever the least is, and a dragged place is rounded down. Before `start`.
    bool slidesFromZero = false;
    /// A place between two counts is the lower one, and a dragged slider stays under the finger. Before `start`.
    bool roundsDown = false;
    /// Called after every change of the count.
    std::function<void()> changed;

    int count() const { return count_; }
    int most() const { return most_; }
    /// Another most. The count is kept within it.
    void setMost(int most);
    void choose(int count) { take(count); }
    void add(int more) { take(count_ + more); }
    /// Takes what stands in the edit box; a text that is no number changes nothing.
    void readEntry();

private:
    void follow();
    void take(double value);
    void show(int count);

    Slider* slider_ = nullptr;
    EditBox* box_ = nullptr;
    int least_ = 0;
    int most_ = 0;
    int count_ = 0;
    Typed typed_ = Typed::AtOnce;
    /// What a text that is no number gives way to.
    std::string accepted_ = "0";
};
