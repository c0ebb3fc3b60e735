// What the client says to who starts it wrongly, or where it can't open a window.
#include <gtest/gtest.h>

#include <sys/wait.h>

#include <cstdio>
#include <filesystem>
#include <string>

#include "engine/Files.h"

TEST(CommandLineTest, SaysWhatIsWrongAndEnds) {
    struct Case {
        std::string arguments;
        int status;
        std::string says;
    };
    // A language that doesn't exist ends with 2, the other cases with 1.
    const Case cases[] = {
        {"", 1, "There is no display"},
        {"--language xx", 2, "There is no language xx"},
        {"--compare nowhere neither changes", 1, "There is no tour in nowhere"},
        {"--moments forgotten", 1, "There is no property forgotten"},
    };
    // The program lies one folder above the one that holds the tests: from build/tests/all this
    // leads to build/hearthwall.
    const std::string program =
        std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "hearthwall";
    // Without the display variables no window can open, even on a desktop, and the data folder is
    // the tests' own.
    const std::string start = "env -u DISPLAY -u WAYLAND_DISPLAY -u SDL_VIDEODRIVER XDG_DATA_HOME=\"" +
                              files::writablePath() + "\" " + program + " ";
    for (const Case& each : cases) {
        // Only standard output is read, so errors are sent there too.
        std::FILE* const output = popen((start + each.arguments + " 2>&1").c_str(), "r");
        ASSERT_TRUE(output);
        std::string told;
        // An int, because EOF must differ from every byte.
        for (int letter; (letter = std::fgetc(output)) != EOF;) told += static_cast<char>(letter);
        EXPECT_EQ(WEXITSTATUS(pclose(output)), each.status) << each.arguments;
        EXPECT_NE(told.find(each.says), std::string::npos) << told;
    }
}
