/*
 * Turns a text id into text through CustomUtility::GetLang and puts it on a button, a label or a
 * marquee.
 */
#include "Editor/TextSmoker.h"

#include "Editor/CustomUtility.h"
#include "engine/Control.h"
#include "engine/Label.h"

void ButtonSmoker::setText(Button& button, std::string_view dialogId) {
    // Looked up once, as all three states get the same title.
    const std::string title = CustomUtility::GetLang(dialogId);
    for (ControlState state : {ControlState::Normal, ControlState::Highlighted, ControlState::Disabled}) {
        button.setTitleForState(title, state);
    }
}

void LabelSmoker::setText(Label& label, std::string_view dialogId) {
    label.setString(CustomUtility::GetLang(dialogId));
}

void MarqueeSmoker::setText(Marquee& marquee, std::string_view dialogId) {
    marquee.setString(CustomUtility::GetLang(dialogId));
    CustomUtility::FitMarqueeStyle(&marquee);
}
