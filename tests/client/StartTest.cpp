// How quickly the client is there, and how much it takes: processor time, so that a busy machine makes no difference.
#include <gtest/gtest.h>

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#if defined(__SANITIZE_ADDRESS__)
constexpr bool kSanitized = true;
#else
constexpr bool kSanitized = false;
#endif

namespace {

/// Generous, since tests run on an unoptimised build: the aims are 0.05 and 0.3 seconds and 80 MB.
constexpr double kEntrySeconds = 0.3;
constexpr double kFirstFrameSeconds = 0.6;
constexpr long kMegabytes = 80;

struct Usage {
    double seconds;
    long megabytes;
};

Usage play(const std::string& session) {
    const std::filesystem::path program =
        std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "hearthwall";
    const std::filesystem::path file =
        std::filesystem::temp_directory_path() / ("start-" + std::to_string(getpid()) + ".jsonl");
    std::ofstream(file) << session;
    const pid_t child = fork();
    if (child == 0) {
        std::freopen("/dev/null", "w", stdout);
        std::freopen("/dev/null", "w", stderr);
        execl(program.c_str(), program.c_str(), "--play", file.c_str(), nullptr);
        _exit(127);
    }
    int status = 0;
    rusage usage{};
    wait4(child, &status, 0, &usage);
    EXPECT_EQ(status, 0);
    std::filesystem::remove(file);
    const auto seconds = [](const timeval& time) {
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_usec) / 1e6;
    };
    return {seconds(usage.ru_utime) + seconds(usage.ru_stime), usage.ru_maxrss / 1024};
}

/// The best of a few runs: on a machine that is full of others a process also pays for them.
Usage playOften(const std::string& session) {
    constexpr int kRuns = 4;
    Usage best = play(session);
    for (int run = 1; run < kRuns; ++run) {
        const Usage usage = play(session);
        if (usage.seconds < best.seconds) best = usage;
    }
    return best;
}

}  // namespace

TEST(StartTest, TheEntryEndsSoon) {
    if (kSanitized) GTEST_SKIP();
    EXPECT_LT(playOften(R"({"fresh": true})").seconds, kEntrySeconds);
}

TEST(StartTest, TheMainScreenShowsSoonAndRestsInLittleMemory) {
    if (kSanitized) GTEST_SKIP();
    const Usage usage = playOften(R"({"wait": 1})");
    EXPECT_LT(usage.seconds, kFirstFrameSeconds);
    EXPECT_LT(usage.megabytes, kMegabytes);
}
