// Dialogs that are no higher than what they hold.
#pragma once

class Node;
class ScrollView;

/// Takes out the room that the rows of its list leave, once they are there. `least` points of the list stay; without it
/// an empty one keeps its place. Only whole dialogs that stand around their middle.
void fitPanel(Node& panel, ScrollView& list, float least = 0);
