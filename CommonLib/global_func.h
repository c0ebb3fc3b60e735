// Functions that the host calls by name: for the tutorial and for widgets of the screen editor.
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/Value.h"

/// The node that the tutorial points at for a step of the current popup, or nothing.
Node* getGuideNodeByKey(std::string_view key);

// Widgets of the screen editor's layouts. The layers that they control are their siblings.
void global_checkBoxPress(Node* widget);
void global_tabButtonPress(Node* widget);
void global_comboboxPress(Node* widget);
void comboboxUpdate(Node* widget);
void global_comboboxAddItem(Node* widget, std::string_view text);
void global_radioButtonPress(Node* widget);

/// True while the named screen is the current popup.
bool isCurrentViewIsSpecified(std::string_view key);
