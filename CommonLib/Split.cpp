/*
 * Cuts a text at each delimiter from left to right and keeps empty pieces: "a,,b," gives "a", "",
 * "b" and "".
 */
#include "CommonLib/Split.h"

std::vector<std::string> splitString(std::string_view text, std::string_view delimiter) {
    std::vector<std::string> pieces;
    std::size_t start = 0;
    // An empty delimiter is found at every place without moving `start`, so the loop would never
    // end; the text stays whole instead.
    if (!delimiter.empty()) {
        for (std::size_t end; (end = text.find(delimiter, start)) != text.npos; start = end + delimiter.size()) {
            pieces.emplace_back(text.substr(start, end - start));
        }
    }
    pieces.emplace_back(text.substr(start));
    return pieces;
}
