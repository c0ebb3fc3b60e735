// The game's language, and the languages from which chat messages are translated.
#include <algorithm>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "LanguageSettingView_ui.h"
#include "LanguageTranslationCell_ui.h"
#include "LanguageTranslationSettingCell_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/utility/StackedRows.h"
#include "host/ChatController.h"
#include "host/GameRestart.h"
#include "host/GameSettings.h"
#include "host/HostSettings.h"
#include "host/KeyValueStore.h"
#include "host/LocalController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/YesNoDialog.h"

namespace {

// Builds a popup of two stacked sections: buttons that change the game's language, and switches
// for the languages whose chat messages are translated. A language button asks first, then
// changeLanguage stores the choice and reloads the game. The switches write straight to
// KeyValueStore and read their state back from it, and ChatController is told after the writing.
// One master switch sets the rows together and, while off, makes them ignore taps.
constexpr float kSectionWidth = 640;
/// How far a finger may move on a button or a switch.
constexpr float kReach = 30;

/// A language by the name that its speakers give it, and the text with its name in the game's own language.
struct Language {
    const char* name;
    const char* text;
};
// The order is fixed: entry i belongs to the code that getLanguageType gives for i + 1, so a new
// language can't be put in between without shifting the codes after it.
constexpr Language kLanguages[] = {
    {"English", "102913"},  {"Français", "102917"}, {"Deutsch", "102919"},   {"Pусский", "102920"},
    {"한국어", "102921"},   {"ไทย", "102935"},      {"日本語", "102928"},    {"Português", "102918"},
    {"Español", "102916"},  {"Türkçe", "102936"},   {"Indonesia", "102941"}, {"繁體中文", "102915"},
    {"简体中文", "102914"}, {"Italiano", "102922"}, {"Polski", "102931"},    {"Nederlands", "102930"},
    {"العربية", "103052"},  {"Română", "115619"},   {"فارسی", "103055"},     {"українська", "102937"},
    {"Norsk", "102929"},
};

/// The translators have codes of their own for the Chinese scripts.
std::string currentForTranslation() {
    const std::string code = LocalController::getLanguageFileName();
    return code == "zh_TW" ? "zh-Hant" : code == "zh_CN" ? "zh-Hans" : code;
}

void changeLanguage(const std::string& code) {
    // Choosing the present language must not cost a reload.
    if (LocalController::getLanguageFileName() == code) return;
    hostSettings::setCache("CLIENT_VERSION_FOR_LANG", "");
    // initLanguage is given no code, so the choice has to be stored before it runs.
    KeyValueStore::set("preferred-language", code);
    KeyValueStore::set("current-version-code", "");
    LocalController::initLanguage();
    GameRestart::reloadGame();
    PopupViewController::removeAllPopupView();
    ChatController::changeLanguage();
}

/// The button of one language; that of the present one shows so and takes no touches.
class LanguageSettingCell : public Button {
public:
    static constexpr Size kSize{150, 100};

    LanguageSettingCell(const Language& language, const std::string& code) : text_(language.text), code_(code) {
        constexpr Color3 kPresent{255, 174, 71}, kOther{255, 255, 255};
        const bool isPresent = LocalController::getLanguageFileName() == code;
        const char* const frame = isPresent ? "UI_Sub_Tab.png" : "UI_Sub_Tab_Selected.png";
        // The present language's button is disabled, so its looks are set for that state too and
        // don't depend on a default.
        for (const ControlState state : {ControlState::Normal, ControlState::Disabled}) {
            setFrameForState(frame, state);
            setTitleColorForState(isPresent ? kPresent : kOther, state);
        }
        setName("language_" + code);
        setTitle(language.name);
        setTitleSize(20);
        setContentSize(kSize);
        setEnabled(!isPresent);
    }

    bool isTap(const Touch& touch) const override { return touch.isWithin(kReach); }
    void onTap(float, float) override {
        // The answer works on its own copy of the code and doesn't need this button to be alive.
        YesNoDialog::showForDevice(getLang("113996", getLang(text_)), [code = code_] {
            changeLanguage(code);
        }).showCancelButton();
    }

private:
    const char* text_;
    std::string code_;
};

// Stands in place of a language's type and marks the master switch, so it must differ from the
// types in the table.
constexpr char kSwitchType[] = "switch";

/// Whether messages in a language are translated; the first one of all switches it for every language.
class LanguageTranslationCell : public Layer {
public:
    static std::shared_ptr<LanguageTranslationCell> create(const std::string& name, const std::string& type) {
        auto cell = std::make_shared<LanguageTranslationCell>();
        if (!LanguageTranslationSettingCell_ui::create(*cell)) return nullptr;
        // Set before refresh, which finds its stored key through the type.
        cell->type_ = type;
        cell->setName("translate_" + type);
        cell->ui->m_nameText->setString(getLang(name));
        cell->refresh();
        return cell;
    }

    // Without a stored choice this is true, in step with what isOn gives for the master switch.
    static bool isTranslating() { return KeyValueStore::text(kAllKey) != "0"; }

    /// "1", "0", or nothing for what holds at first.
    void setChoice(const std::string& choice) {
        KeyValueStore::set(key(), choice);
        refresh();
    }

    // Shows what is stored, so it must follow a write, as in setChoice.
    void refresh() const {
        ui->m_touchBtnOpenBg->setVisible(isOn());
        ui->m_touchBtnCloseBg->setVisible(!isOn());
    }

    bool onTouchBegan(float x, float y) override { return ui->m_touchBtn->isPointInside({x, y}); }
    bool isTap(const Touch& touch) const override { return touch.isWithin(kReach); }
    void onTap(float, float) override {
        // The master switch leaves before the test below, or it could not be turned on again.
        if (type_ == kSwitchType) return switchAll();
        // Without translation there is nothing to choose.
        if (!isTranslating()) return;
        setChoice(isOn() ? "0" : "1");
        // Takes no arguments, so it comes after the new choice has been stored.
        ChatController::setDisableTranslateLang();
    }

    /// Switches every language of the section.
    std::function<void()> switchAll;
    std::shared_ptr<LanguageTranslationSettingCell_ui> ui;

private:
    static constexpr char kAllKey[] = "auto_client_translate";

    std::string key() const { return type_ == kSwitchType ? kAllKey : "NewLanguageTranslation.set." + type_; }
    bool isOn() const {
        const std::string choice = KeyValueStore::text(key());
        // Without a stored choice a language is on unless it is the game's own. "switch" is no
        // language code, so the master switch starts on. Once stored, anything but "0" means on.
        return choice.empty() ? type_ != currentForTranslation() : choice != "0";
    }

    std::string type_;
};

/// One of the two sections of the list.
class LanguageSettingAndTranslationCell : public Layer {
public:
    static std::shared_ptr<LanguageSettingAndTranslationCell> createLanguages() {
        std::vector<NodePtr> buttons;
        for (std::size_t i = 0; i < std::size(kLanguages); ++i) {
            // Taken from the index in the table and not from the number of buttons, so leaving one
            // out doesn't shift the codes that follow.
            const std::string code = LocalController::getLanguageType(static_cast<int>(i) + 1);
            // That edition is sold where Persian isn't.
            if (code == "fa" && GlobalData::analyticID() == "market_global") continue;
            buttons.push_back(std::make_shared<LanguageSettingCell>(kLanguages[i], code));
        }
        constexpr float kLine = 100;
        constexpr int kInLine = 3;
        // Rounds up: 20 or 21 buttons both give 7 lines, and the section is asked for with 76 +
        // 700 = 776.
        const int lines = (static_cast<int>(buttons.size()) + kInLine - 1) / kInLine;
        auto section = create("102910", "", kTitleHeight + static_cast<float>(lines) * kLine);
        if (section) section->place(buttons, kInLine, kLine, kTitleHeight);
        return section;
    }

    static std::shared_ptr<LanguageSettingAndTranslationCell> createTranslation() {
        const std::string current = currentForTranslation();
        std::vector<std::shared_ptr<LanguageTranslationCell>> rows;
        for (const auto& [id, row] : getGroupByKey("changeLanguage").records()) {
            // Leaves out rows marked open and the language the game is in, which needs no switch
            // here.
            if (row.text("open") == "1" || row.text("type") == current) continue;
            if (auto cell = LanguageTranslationCell::create(row.text("name"), row.text("type")))
                rows.push_back(std::move(cell));
        }
        constexpr float kLine = 120;
        constexpr int kInLine = 2;
        // One line for the master switch, then the rows in pairs: 7 rows give 1 + 4 = 5 lines, or
        // 126 + 600 = 726 in height.
        const int lines = 1 + (static_cast<int>(rows.size()) + kInLine - 1) / kInLine;
        auto section = create("102911", "102912", kAboutHeight + static_cast<float>(lines) * kLine);
        const auto all = LanguageTranslationCell::create("132245", kSwitchType);
        // Without the master switch the section is returned with its heading alone; without a
        // section the result is null.
        if (!section || !all) return section;
        section->place({all}, 1, kLine, kAboutHeight);
        // Begins one line lower, under the master switch. It must come before the rows are moved
        // into the lambda.
        section->place({rows.begin(), rows.end()}, kInLine, kLine, kAboutHeight + kLine);
        // The lambda is stored in the master switch itself, so an owning pointer to it would keep
        // it alive for good. The rows can be owned, as they hold nothing that leads back.
        all->switchAll = [all = all.get(), rows = std::move(rows)] {
            // Read once beforehand, since setChoice on the master switch changes the value that
            // isTranslating looks up.
            const bool turnsOn = !LanguageTranslationCell::isTranslating();
            // Turning on brings the rows back to what holds at first, so single choices made
            // earlier are not restored.
            for (const auto& row : rows) row->setChoice(turnsOn ? "" : "0");
            all->setChoice(turnsOn ? "1" : "0");
            ChatController::setDisableTranslateLang();
            ChatController::setAutoTranslateEnable(turnsOn);
        };
        return section;
    }

    std::shared_ptr<LanguageTranslationCell_ui> ui;

private:
    static constexpr float kTitleHeight = 76, kAboutHeight = 126, kMargin = 12;

    static std::shared_ptr<LanguageSettingAndTranslationCell> create(const char* title, const char* about,
                                                                     float height) {
        auto section = std::make_shared<LanguageSettingAndTranslationCell>();
        // The margin is added here, so callers count just the heading and the lines.
        if (!CCBReaderLoad<LanguageTranslationCell_ui>(*section, 0, Size{kSectionWidth, height + kMargin}))
            return nullptr;
        section->ui->addTo(*section);
        section->ui->m_translationTitle->setString(getLang(title));
        section->ui->m_translationDes->setVisible(*about != 0);
        if (*about) section->ui->m_translationDes->setString(getLang(about));
        return section;
    }

    /// In lines from `top` downwards; a line that isn't full begins at the left.
    void place(const std::vector<NodePtr>& nodes, int inLine, float lineHeight, float top) const {
        const float column = (kSectionWidth - 2 * kMargin) / static_cast<float>(inLine);
        for (std::size_t i = 0; i < nodes.size(); ++i) {
            const int line = static_cast<int>(i) / inLine, place = static_cast<int>(i) % inLine;
            nodes[i]->setAnchorPoint(0.5f, 0.5f);
            // Layers place themselves by their lower left corner by default; the positions below
            // are centres.
            nodes[i]->setIgnoreAnchorPointForPosition(false);
            nodes[i]->setPosition(kMargin + (static_cast<float>(place) + 0.5f) * column,
                                  getContentSize().height - top - (static_cast<float>(line) + 0.5f) * lineHeight);
            ui->m_listNode->addChild(nodes[i]);
        }
    }
};

class LanguageSettingView : public PopupBaseView {
public:
    /// Opens at the translation unless the data holds an entry "1".
    static std::shared_ptr<LanguageSettingView> create(const Dictionary& data) {
        auto view = std::make_shared<LanguageSettingView>();
        if (!LanguageSettingView_ui::create(*view)) return nullptr;
        view->setTitleName(getLang("102910"));
        std::vector<NodePtr> sections;
        const auto translation = LanguageSettingAndTranslationCell::createTranslation();
        for (const NodePtr& section :
             {NodePtr(LanguageSettingAndTranslationCell::createLanguages()), NodePtr(translation)}) {
            // A section that couldn't be built is left out, and the other is still shown.
            if (section) sections.push_back(section);
        }
        ScrollView& list = *view->ui->m_listContainer;
        constexpr float kGap = 12;
        stackRows(list, sections, kGap);
        if (!data.has("1") && translation) {
            // Read after stackRows, which sets the positions.
            const float top = translation->getPositionY() + translation->getContentSize().height;
            // Brings the section's top edge to the top of the view: an edge at 1000 in a view of
            // 900 gives -100. min stops at 0, so a section that ends lower isn't lifted off the
            // bottom.
            list.setContentOffset({0, std::min(0.0f, list.getViewSize().height - top)});
        }
        // The view adds itself to the popups, so whoever calls create must not add it again.
        PopupViewController::addPopupInView(view);
        return view;
    }

    std::shared_ptr<LanguageSettingView_ui> ui;
};

const ScreenRows screens{{"LanguageSettingView",
                          creates<&LanguageSettingView::create>,
                          {Dictionary{{"1", true}}},
                          Shown::Self,
                          "next player: the device keeps its language"}};

}  // namespace
