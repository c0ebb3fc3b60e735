// Starts the client: in a window, with a session played without one, or for a tour through all screens.
#include <cstddef>
#include <cstdint>
#include <fstream>
#include <iostream>
#include <memory>
#include <string>
#include <vector>

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include "client/Comparison.h"
#include "client/Game.h"
#include "client/OddMoments.h"
#include "client/OwnStorage.h"
#include "client/RoughData.h"
#include "client/SessionPlayer.h"
#include "client/SleeplessPlayers.h"
#include "client/Tour.h"
#include "client/Transcript.h"
#include "client/Window.h"
#include "engine/Files.h"
#include "host/Json.h"
#include "local/Journal.h"

namespace {

constexpr const char* kUsage = R"(hearthwall                      opens the client in a window
hearthwall --play FILE          plays a session without a window ("-": standard input)
hearthwall --tour FOLDER        opens every screen and leaves its pictures in the folder
           --only FEATURE       only the screens of folders whose name holds this
hearthwall --compare A B FOLDER lays the pictures in which the tours A and B differ side by side
hearthwall --players            presses, drags and logs in again on every screen; --only FEATURE chooses among them
hearthwall --moments all        covers, closes, refuses and lets the day end around each press of the tests' sessions;
                                --only NAME chooses among them, --moments NAME a property
hearthwall --rough              sends every event, push and reply with rough data; --only NAME chooses among them

  --trace                       prints look-ups and the lines of the session as well
  --tablet                      the window of a tablet
  --language LANGUAGE           such as "en" or "ar"
)";

/// The memory that every start takes comes in large pages: thousands of small ones take longer than reading the data.
void growHeap() {
    // 16 MiB. Requests below the threshold come from the heap instead of a mapping of their own,
    // and the second setting keeps up to 32 MiB of freed memory at its top from going back to the
    // system.
    constexpr std::size_t kUsual = 16 << 20, kPage = 4096;
    mallopt(M_MMAP_THRESHOLD, kUsual);
    mallopt(M_TRIM_THRESHOLD, 2 * kUsual);
    // Stays one page below the threshold, so that the heap serves it and the range remains for
    // later requests once the block is freed here. The bytes aren't initialised, because writing
    // them would bring in small pages before the advice is given.
    const auto heap = std::make_unique_for_overwrite<std::byte[]>(kUsual - kPage);
    // madvise() takes only an address on a page border, so this rounds up: 0x5010 becomes 0x6000.
    // The length below is two pages short of kUsual, one for the smaller block and one for what
    // the rounding may skip.
    const auto start = (reinterpret_cast<std::uintptr_t>(heap.get()) + kPage - 1) / kPage * kPage;
    madvise(reinterpret_cast<void*>(start), kUsual - 2 * kPage, MADV_HUGEPAGE);
}

struct Options {
    Game::Device device;
    // A file name, or "-" for standard input; while it is empty and no other mode is chosen, the
    // window opens.
    std::string session;
    std::string tour;
    std::string only;
    std::string moments;
    /// Two tours, and where what differs between them goes.
    std::vector<std::string> compared;
    bool rough = false;
    bool players = false;
    bool trace = false;
    // Cleared by an unknown argument or a lacking value; main() then prints the usage to the error
    // stream and answers 2.
    bool isGood = true;
    bool wantsHelp = false;
};

// Reads on after a mistake and only notes it in isGood, so the other fields count for something
// only while that is true.
Options read(const std::vector<std::string>& arguments) {
    Options options;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        // Takes the next argument and moves i past it, so the loop doesn't read it as an option.
        // It is taken whatever it looks like: "--play --trace" names a session "--trace". The
        // braces of --compare evaluate their three calls from left to right, which keeps A, B and
        // FOLDER in order and gives the list three entries even when values are lacking.
        const auto value = [&] {
            if (i + 1 < arguments.size()) return arguments[++i];
            options.isGood = false;
            return std::string();
        };
        if (name == "--play") options.session = value();
        else if (name == "--tour") options.tour = value();
        else if (name == "--compare") options.compared = {value(), value(), value()};
        else if (name == "--moments") options.moments = value();
        else if (name == "--only") options.only = value();
        else if (name == "--language") options.device.language = value();
        else if (name == "--tablet") options.device.tablet = true;
        else if (name == "--rough") options.rough = true;
        else if (name == "--players") options.players = true;
        else if (name == "--trace") options.trace = true;
        else if (name == "--help" || name == "-h") options.wantsHelp = true;
        else options.isGood = false;
    }
    return options;
}

/// The game's settings offer the same languages.
bool isSpoken(const std::string& language) {
    // Needs findData() to have run. If the file can't be read or parsed, the table is empty and
    // every language is refused.
    const auto settings =
        json::parse(files::read(files::dataPath() + "/host/LocalController.settings.json").value_or(""));
    // Gathers the codes passed on the way; it is complete, and printed, only when none of them
    // matched.
    std::string all;
    for (const auto& [number, code] : settings.value_or(Dictionary()).dictionary().dictionary("getLanguageType")) {
        if (code.text() == language) return true;
        all += " " + code.text();
    }
    std::cerr << "There is no language " << language << ", only" << all << "\n";
    return false;
}

int playSession(const Options& options) {
    // Declared before the player so that it is there first and goes last.
    const OwnStorage storage;
    Transcript transcript(stdout);
    SessionPlayer player(transcript, options.device);
    std::ifstream file;
    if (options.session != "-") {
        file.open(options.session);
        if (!file) {
            transcript.error("there is no session " + options.session);
            return 1;
        }
    }
    // For "-" the file was never opened, and the player reads standard input instead.
    return player.play(options.session == "-" ? std::cin : file) ? 0 : 1;
}

}  // namespace

int main(int count, char** arguments) {
    // Comes before the arguments and the data are read, so that their memory already comes from
    // the prepared heap.
    growHeap();
    const Options options = read({arguments + 1, arguments + count});
    if (options.wantsHelp || !options.isGood) {
        (options.isGood ? std::cout : std::cerr) << kUsage;
        return options.isGood ? 0 : 2;
    }
    findData();
    Journal::getInstance().setTracing(options.trace);
    // An exit status of 2 means a command line that can't be used, 1 a run that failed. Without
    // --language there is nothing to check.
    if (!options.device.language.empty() && !isSpoken(options.device.language)) return 2;
    // From here the first mode that matches wins and the others are ignored: comparison, moments,
    // players, rough data, tour, session, window. So "--tour X --rough" sends rough data and takes
    // no pictures for X.
    if (!options.compared.empty())
        return compareTours(options.compared[0], options.compared[1], options.compared[2]) ? 0 : 1;
    if (!options.moments.empty()) return runOddMoments(options.moments, options.only) ? 0 : 1;
    if (!options.tour.empty() || options.rough || options.players) {
        const OwnStorage storage;
        if (options.players) return runSleeplessPlayers(options.only) ? 0 : 1;
        return (options.rough ? runRoughData(options.only) : runTour(options.tour, options.only)) ? 0 : 1;
    }
    return options.session.empty() ? runWindow(options.device, true) : playSession(options);
}
