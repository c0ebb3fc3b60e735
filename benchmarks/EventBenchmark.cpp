// The way of a host event, and a large login.
#include <benchmark/benchmark.h>

#include "CommonLib/Events.h"
#include "game/guiCommon.h"
#include "local/LocalHost.h"

namespace {

void nothing(const Value&, std::string_view) {}

// Ties the event name to a handler that does nothing, which leaves EmptyEvent with the cost of the
// dispatch.
const EventRows events{{"benchmark", nothing}};

void EmptyEvent(benchmark::State& state) {
    const Value data = Dictionary{{"id", 5}};
    for (auto _ : state) onFireEvent("benchmark", data);
}
BENCHMARK(EmptyEvent);

/// Some 10 MB, most of which no feature reads.
void LoginData(benchmark::State& state) {
    LocalHost::getInstance().start(false);
    Dictionary login;
    for (int group = 0; group < 2000; ++group) {
        // 2000 groups of 50 records with 80 characters each make 8 million characters of text,
        // before keys and ids.
        Array records;
        for (int i = 0; i < 50; ++i) records.add(Dictionary{{"id", std::to_string(i)}, {"text", std::string(80, 'x')}});
        login.set("group" + std::to_string(group), records);
    }
    // These four names get the same 50 records as group1.
    for (const char* list : {"generallist", "prisonlist", "weakling", "sagetower_science"})
        login.set(list, login["group1"]);
    for (auto _ : state) onFireEvent("init_data", login);
    LocalHost::getInstance().stop();
}
BENCHMARK(LoginData)->Unit(benchmark::kMillisecond);

}  // namespace
