/*
 * Sets up the one-line input for a new name and shows what is thought of the text in it. The field
 * only caps the length; the caller judges the name and passes the reason for a refusal as a text
 * id, or null when it will do.
 */
#include "game/utility/NameField.h"

#include "CommonLib/Lang.h"
#include "engine/Colors.h"
#include "engine/Label.h"
#include "host/InputFieldMultiLine.h"

InputFieldMultiLine* addNameField(Node& place, std::string_view hintId, float font) {
    const auto field = InputFieldMultiLine::create(place.getContentSize(), "01_24.png", font);
    field->setMaxChars(kLongestName);
    field->setLineNumber(1);
    field->setFontColor({0, 0, 0});
    field->setPlaceHolder(getLang(hintId));
    field->setAnchorPoint(0, 0);
    // The field can be found under this name among the children of `place`, which owns it; the
    // returned pointer is only borrowed.
    field->setName("m_editBox");
    place.addChild(field);
    return field.get();
}

void showNameMessage(Label& message, std::string_view textId, bool isRefusal) {
    constexpr Color3 kUsual{96, 49, 0};
    message.setString(getLang(textId));
    message.setColor(isRefusal ? colors::kRed : kUsual);
}

void showNameVerdict(Node& marks, Label& message, const std::string& name, const char* refusal,
                     std::string_view usual) {
    enum Mark : int { kRefused = 0, kAccepted = 1 };
    // An empty field shows neither mark and the usual text, even when a refusal is passed, so
    // nobody is scolded before typing. `marks` must have children with both tags.
    marks.setVisible(!name.empty());
    marks.getChildByTag(kRefused)->setVisible(refusal != nullptr);
    marks.getChildByTag(kAccepted)->setVisible(!refusal);
    const bool isRefused = refusal && !name.empty();
    showNameMessage(message, isRefused ? refusal : usual, isRefused);
}
