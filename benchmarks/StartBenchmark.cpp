// From process start to the end of the entry, and to the first frame of the main screen.
#include <benchmark/benchmark.h>

#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <fstream>

namespace {

void start(benchmark::State& state, const char* firstStep) {
    // The client must lie in the same folder as the benchmark program.
    const std::string program = (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "hearthwall").string();
    const std::string session =
        (std::filesystem::temp_directory_path() / ("start-" + std::to_string(getpid()))).string();
    std::ofstream(session) << firstStep;
    // The flag closes this descriptor when the client starts; the copies made by dup2 don't
    // inherit it and stay open.
    const int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
    for (auto _ : state) {
        // The child borrows this process's memory until execl or _exit, so everything it needs is
        // prepared beforehand.
        const pid_t child = vfork();
        if (child == 0) {
            dup2(nowhere, STDOUT_FILENO);
            dup2(nowhere, STDERR_FILENO);
            execl(program.c_str(), program.c_str(), "--play", session.c_str(), nullptr);
            // Reached only if execl fails; the status is then not 0 and the benchmark reports an
            // error.
            _exit(127);
        }
        int status = 0;
        waitpid(child, &status, 0);
        if (status != 0) state.SkipWithError("the client did not run to its end");
    }
    close(nowhere);
    std::filesystem::remove(session);
}

// Real time, since the work happens in a child process.
BENCHMARK_CAPTURE(start, entry, R"({"fresh": true})")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(start, mainScreen, R"({"see": {}})")->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
