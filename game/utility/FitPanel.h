// Dialogs that are no higher than what they hold.
#pragma once

class Node;
class ScrollView;

/// Makes a part of a panel lower, and the panel with it: what stands above the part comes down, what lies behind it
/// shrinks too. Only whole dialogs that stand around their middle.
void lowerPanel(Node& panel, Node& part, float by);
/// Takes out the room that the rows of its list leave, once they are there. `least` points of the list stay; without it
/// an empty one keeps its place.
void fitPanel(Node& panel, ScrollView& list, float least = 0);
