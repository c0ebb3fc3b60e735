/*
 * Opens each chosen screen once in every setting and prints what was found wrong, grouped by
 * screen and by finding. runTour starts the game, looks at the main screen, and then gives
 * runApart one job for each pair of screen and setting. In a job, apply prepares the device and
 * the server, and visit opens the screen and answers its findings as text, where an empty text
 * means none. The contact sheets come after these jobs, because they are put together from the
 * pictures that the jobs leave.
 */
#include "client/Tour.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <filesystem>
#include <map>
#include <vector>

#include "CommonLib/Screens.h"
#include "client/Apart.h"
#include "client/ContactSheet.h"
#include "client/Game.h"
#include "client/Looks.h"
#include "client/Stage.h"
#include "engine/Director.h"
#include "engine/Renderer.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/PopupStack.h"
#include "local/Tables.h"

namespace {

/// Long enough for the first replies and for what slides or fades in.
constexpr double kSeconds = 1.5;
constexpr float kPhoneScale = 0.5f;
constexpr float kTabletScale = 0.2f;

/// One way in which every screen is opened.
struct Setting {
    const char* name;
    bool tablet;
    const char* language;
    bool emptyReplies;
    /// What its pictures end in; without one it leaves none.
    const char* picture;
};
// The order counts: jobs find their setting by its position, and findings on the main screen are
// reported under the first name. Three settings have an ending, so a screen has up to three
// pictures.
constexpr std::array kSettings{
    Setting{"phone", false, "en", false, ".png"},
    Setting{"tablet", true, "en", false, ".tablet.png"},
    Setting{"phone, right to left", false, "ar", false, ".rtl.png"},
    Setting{"tablet, right to left", true, "ar", false, nullptr},
    Setting{"phone, empty replies", false, "en", true, nullptr},
    Setting{"tablet, empty replies", true, "en", true, nullptr},
    Setting{"phone, right to left, empty replies", false, "ar", true, nullptr},
    Setting{"tablet, right to left, empty replies", true, "ar", true, nullptr},
};

// With folder "out", feature "a/b", name "C" and ending ".rtl.png" this is "out/a/b/C.rtl.png".
// visit saves under this path and writeSheets looks there again, so both must get it from here.
std::string pictureOf(const std::string& folder, const ScreenRow& row, const char* ending) {
    return folder + "/" + std::string(row.feature) + "/" + std::string(row.name) + ending;
}

void apply(const Setting& setting) {
    LocalHost& host = LocalHost::getInstance();
    Game::getInstance().setDevice({{"tablet", setting.tablet}, {"language", setting.language}});
    if (setting.emptyReplies) {
        host.server().answerAll([](std::string_view, const Dictionary&) { return Value(Dictionary()); });
    }
}

// For the names a and b this gives "asks the host for a, b" and a line break. An empty set gives
// an empty text without the heading, so that joined results stay empty when there is nothing to
// tell.
std::string list(const char* what, const std::set<std::string>& names) {
    std::string text;
    for (const std::string& name : names) text += (text.empty() ? std::string(what) + " " : ", ") + name;
    return text.empty() ? text : text + "\n";
}

/// What the start and the login lacked, and a picture of where they end.
std::string visitMainScreen(const std::string& folder) {
    LocalHost& host = LocalHost::getInstance();
    savePicture(Game::getInstance().canvas(), folder + "/main.png", kPhoneScale);
    return list("asks the host for", host.unknownOperations()) + list("has no text for", host.texts().missing()) +
           list("has two texts for", host.texts().doubtful());
}

/// Opens the screen alone and answers what is wrong with it.
std::string visit(const ScreenRow& row, const Setting& setting, const std::string& folder) {
    LocalHost& host = LocalHost::getInstance();
    // Copied, because the set can grow while the screen is open; the difference below leaves what
    // this screen added.
    const std::set<std::string> textsBefore = host.texts().missing();
    // Unknown operations are cleared instead of compared, so a screen is also blamed for what an
    // earlier one asked for.
    host.forgetUnknown();
    const std::size_t shownBefore = host.popupLayer()->getChildren().size();

    std::string wrong;
    NodePtr screen = openSample(row);
    if (!screen) {
        // It may have to ask the server first.
        Game::getInstance().wait(kSeconds);
        screen = openSample(row);
    }
    // Being built is not enough: the popup layer must also have more children than before. With
    // one child at first, there must be two by now.
    if (!screen || host.popupLayer()->getChildren().size() <= shownBefore) wrong = "does not open\n";
    Game::getInstance().wait(kSeconds);

    wrong += list("asks the host for", host.unknownOperations());
    std::set<std::string> texts;
    // set_difference needs both ranges in the same order, which std::set guarantees.
    std::set_difference(host.texts().missing().begin(), host.texts().missing().end(), textsBefore.begin(),
                        textsBefore.end(), std::inserter(texts, texts.end()));
    wrong += list("has no text for", texts);
    if (const auto& popups = host.popupLayer()->getChildren(); !popups.empty())
        wrong += list("looks wrong:", looksWrong(*popups.back()));
    if (setting.picture) {
        savePicture(Game::getInstance().canvas(), pictureOf(folder, row, setting.picture),
                    setting.tablet ? kTabletScale : kPhoneScale);
    }
    return wrong;
}

void writeSheets(const std::string& folder, const std::vector<const ScreenRow*>& rows) {
    std::map<std::string, std::vector<SheetEntry>> features;
    for (const ScreenRow* row : rows) {
        SheetEntry entry{std::string(row->name), {}};
        for (const Setting& setting : kSettings) {
            // Settings without an ending saved no file. The others are listed in the order of
            // kSettings, so the pictures stand in the same order for every screen.
            if (setting.picture) entry.pictures.push_back(pictureOf(folder, *row, setting.picture));
        }
        features[std::string(row->feature)].push_back(std::move(entry));
    }
    std::vector<std::string> names;
    for (const auto& [feature, entries] : features) names.push_back(feature);
    // Jobs are known by number, so the features' names are put into a vector that can be indexed.
    runApart(names.size(), [&](std::size_t i) {
        std::string file = names[i];
        // A feature "a/b" gets the sheet "a.b.png" directly in the folder, instead of one in a
        // subfolder.
        std::replace(file.begin(), file.end(), '/', '.');
        writeContactSheets(folder + "/" + file + ".png", features[names[i]]);
        return std::string();
    });
}

}  // namespace

bool runTour(const std::string& folder, const std::string& only) {
    Game::getInstance().start({}, true);
    Game::getInstance().wait(kSeconds);
    const std::vector<const ScreenRow*> rows = screensOf(only);
    // A filter that matches nothing counts as a failure, so a misspelt name can't pass for a tour
    // without findings.
    if (rows.empty()) {
        std::printf("No screen's folder has \"%s\" in its name\n", only.c_str());
        return false;
    }
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    for (const ScreenRow* row : rows)
        std::filesystem::create_directories(folder + "/" + std::string(row->feature), error);

    // What is wrong with a screen, and in which settings.
    std::map<std::string, std::map<std::string, std::string>> problems;
    if (const std::string wrong = visitMainScreen(folder); !wrong.empty())
        problems["main screen"][wrong] = kSettings.front().name;
    // All settings of one screen follow each other. With eight settings, job 19 is the screen at
    // 19 / 8 = 2 in the setting at 19 % 8 = 3, "tablet, right to left". The loop over the outcomes
    // repeats this sum, so both must change together.
    const std::vector<Outcome> outcomes = runApart(rows.size() * kSettings.size(), [&](std::size_t i) {
        const Setting& setting = kSettings[i % kSettings.size()];
        apply(setting);
        return visit(*rows[i / kSettings.size()], setting, folder);
    });
    for (std::size_t i = 0; i < outcomes.size(); ++i) {
        std::string wrong = outcomes[i].answer + outcomes[i].failure;
        if (wrong.empty()) continue;
        // The finding itself is the key: the same text from two settings is printed once, with
        // both names, as in "phone; tablet". Texts that differ at all stay apart.
        std::string& settings = problems[std::string(rows[i / kSettings.size()]->name)][wrong];
        settings += (settings.empty() ? "" : "; ") + std::string(kSettings[i % kSettings.size()].name);
    }
    writeSheets(folder, rows);

    for (const auto& [screen, wrongs] : problems) {
        for (const auto& [wrong, settings] : wrongs)
            std::printf("%s (%s): %s\n", screen.c_str(), settings.c_str(), wrong.c_str());
    }
    std::printf("%zu screens opened in %zu settings, %zu with problems; pictures in %s\n", rows.size(),
                kSettings.size(), problems.size(), folder.c_str());
    return problems.empty();
}
