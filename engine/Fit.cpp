/*
 * Scales a picture evenly by the smaller or the larger ratio of the sides: 200 by 100 in a room of
 * 100 by 100 gets 0.5 from `fitInto` and 1 from `cover`. An empty picture keeps its scale.
 */
#include "engine/Fit.h"

#include <algorithm>

void fitInto(Node& picture, Size room) {
    const Size size = picture.getContentSize();
    if (size.width > 0 && size.height > 0)
        picture.setScale(std::min(room.width / size.width, room.height / size.height));
}

void cover(Node& picture, Size room) {
    const Size size = picture.getContentSize();
    if (size.width > 0 && size.height > 0)
        picture.setScale(std::max(room.width / size.width, room.height / size.height));
}
