/*
 * Builds a text field with its frame, font and size, and has its end announced to the whole
 * program as `kClosed`.
 */
#include "host/InputFieldMultiLine.h"

std::shared_ptr<InputFieldMultiLine> InputFieldMultiLine::create(Size size, std::string_view frameName,
                                                                 float fontSize) {
    auto field = std::make_shared<InputFieldMultiLine>();
    field->setFrame(frameName);
    field->setFontSize(fontSize);
    field->setContentSize(size);
    // Whoever assigns `ended` anew replaces this, and `kClosed` is no longer posted.
    field->ended = [] { CCSafeNotificationCenter::postNotification(kClosed); };
    return field;
}
