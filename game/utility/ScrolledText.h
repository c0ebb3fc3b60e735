// A text in a scroll view that moves only when the text is too long for it.
#pragma once

class Label;
class ScrollView;

/// From its top. Call it after each change of the text, which wraps and is anchored at its top left.
void showScrolled(ScrollView& view, Label& text);
