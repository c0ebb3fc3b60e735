/*
 * Forks a child for each piece of work and gathers what it says. start() gives the child a pipe
 * for its answer and an in-memory file for its stderr; runApart() keeps a bounded number of
 * children going, polls their pipes and appends what arrives to the outcome of the same index. The
 * end of a pipe hands the child to finish(), which waits for it, turns its exit status into words
 * and closes both files.
 */
#include "client/Apart.h"

#include <poll.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <thread>

namespace {

constexpr off_t kLogShown = 1500;

struct Process {
    std::size_t index;
    pid_t id;
    int answers;
    int log;
};

// JOBS=4 gives 4. A missing, non-numeric or negative JOBS falls back to the number of cores, which
// may be reported as 0 and then counts as 1.
std::size_t processesAtOnce() {
    const char* jobs = std::getenv("JOBS");
    const int asked = jobs ? std::atoi(jobs) : 0;
    return asked > 0 ? static_cast<std::size_t>(asked) : std::max(1u, std::thread::hardware_concurrency());
}

void writeAll(int file, std::string_view text) {
    while (!text.empty()) {
        const ssize_t written = ::write(file, text.data(), text.size());
        if (written <= 0) return;
        text.remove_prefix(static_cast<std::size_t>(written));
    }
}

std::string endOfLog(int log) {
    const off_t size = ::lseek(log, 0, SEEK_END);
    std::string text(static_cast<std::size_t>(std::clamp<off_t>(size, 0, kLogShown)), '\0');
    // A log of 4000 bytes is read from 2500 on, one of 900 from its start. A failed seek gives -1
    // and so an empty text.
    const ssize_t got = ::pread(log, text.data(), text.size(), std::max<off_t>(0, size - kLogShown));
    text.resize(static_cast<std::size_t>(std::max<ssize_t>(0, got)));
    return text;
}

Process start(std::size_t index, const std::function<std::string(std::size_t)>& work, unsigned longest) {
    int ends[2] = {-1, -1};
    const int log = ::memfd_create("log", MFD_CLOEXEC);
    if (::pipe(ends) != 0 || log < 0) return {index, -1, -1, log};
    // Output still in the buffers would otherwise be copied into the child and written twice.
    std::fflush(nullptr);
    const pid_t id = ::fork();
    if (id == 0) {
        ::close(ends[0]);
        ::dup2(log, STDERR_FILENO);
        ::alarm(longest);
        writeAll(ends[1], work(index));
        // No clean-up: everything here belongs to the process that was copied.
        std::fflush(nullptr);
        ::_exit(0);
    }
    ::close(ends[1]);
    return {index, id, ends[0], log};
}

std::string finish(const Process& process) {
    int status = 0;
    std::string failure;
    if (process.id < 0 || ::waitpid(process.id, &status, 0) < 0) {
        failure = "could not be started";
    } else if (WIFSIGNALED(status)) {
        const int signal = WTERMSIG(status);
        // SIGALRM comes from the alarm that start() sets in the child.
        failure = signal == SIGALRM ? "took too long" : std::string("crashed: ") + ::strsignal(signal);
    } else if (WEXITSTATUS(status) != 0) {
        failure = "broke off";
    }
    if (!failure.empty()) failure += "\n" + endOfLog(process.log);
    ::close(process.answers);
    ::close(process.log);
    return failure;
}

}  // namespace

std::vector<Outcome> runApart(std::size_t count, const std::function<std::string(std::size_t)>& work,
                              unsigned longest) {
    std::vector<Outcome> outcomes(count);
    std::vector<Process> running;
    const std::size_t atOnce = processesAtOnce();
    for (std::size_t next = 0; next < count || !running.empty();) {
        while (next < count && running.size() < atOnce) running.push_back(start(next++, work, longest));

        std::vector<pollfd> waiting;
        for (const Process& process : running) waiting.push_back({process.answers, POLLIN, 0});
        ::poll(waiting.data(), waiting.size(), -1);
        // Backwards, so that erasing one leaves the indexes still to come in step with `waiting`.
        for (std::size_t i = running.size(); i-- > 0;) {
            if (running[i].id >= 0 && waiting[i].revents == 0) continue;
            char part[4096];
            // At most 4096 bytes a round; what is left makes the next poll return at once. A read
            // of 0 means that the child's writing end is closed, as happens when it exits.
            const ssize_t got = running[i].id < 0 ? 0 : ::read(running[i].answers, part, sizeof part);
            if (got > 0) {
                outcomes[running[i].index].answer.append(part, static_cast<std::size_t>(got));
            } else {
                outcomes[running[i].index].failure = finish(running[i]);
                running.erase(running.begin() + static_cast<std::ptrdiff_t>(i));
            }
        }
    }
    return outcomes;
}
