// The built-in head of a player.
#pragma once

#include <string>

class Node;

/// Puts a built-in head into a node, fitted into `size` points; the usual one stands in for a picture that is missing.
void addHead(Node* place, const std::string& picture, float size);
