// The host's text field.
#pragma once

#include <memory>
#include <string_view>

#include "engine/Control.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notification.h"

class InputFieldMultiLine : public EditBox {
public:
    /// Posted when the field's keyboard closes.
    static constexpr Notification kClosed{"InputFieldMultiLine.close"};

    // A field made by the constructor alone has no `kClosed` wired up.
    static std::shared_ptr<InputFieldMultiLine> create(Size size, std::string_view frameName, float fontSize);

    void setMaxChars(int characters) { setMaxLength(characters); }
    // Only 1 means a single line: 0 and 3 alike turn multi-line on, and the number itself goes no
    // further.
    void setLineNumber(int lines) { setMultiLine(lines != 1); }
    // The flag is turned round: checking for emoji means not taking them.
    void setEmojiCheckFlag(bool checks) { setTakesEmoji(!checks); }
    void closeIME() { close(); }
};
