// The built-in head of a player.
#pragma once

#include <memory>
#include <string>

class Node;
class Sprite;

/// Puts a built-in head into a node, fitted into `size` points; the usual one stands in for a picture that is missing.
void addHead(Node* place, const std::string& picture, float size);

/// The head in its middle size; the usual one stands in for a picture without it.
std::shared_ptr<Sprite> middleHead(const std::string& picture);
