// Pictures that fill their place, alone or on the colour of a quality.
#pragma once

#include <memory>

class Node;
class Sprite;

/// Puts a picture, if there is one, into the middle of `parent`, as large as that; unless it `grows`, a small one stays small.
void addPicture(Node& parent, const std::shared_ptr<Sprite>& picture, float size, bool grows = true);
/// The same on the ground of a quality colour.
void addOnGround(Node& parent, int color, float groundSize, const std::shared_ptr<Sprite>& picture, float size);
/// As wide as `parent`, however high that is. What is no wider than 10 points stands for a missing picture.
void addPictureAcross(Node& parent, const std::shared_ptr<Sprite>& picture);
