// Starts the local host for a test and keeps the lines of its journal.
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/Director.h"
#include "engine/Files.h"
#include "host/HostObject.h"
#include "host/Json.h"
#include "local/Journal.h"
#include "local/LocalHost.h"

class LocalHostTest : public testing::Test {
protected:
    // Each test begins without sample data. A derived fixture that needs it calls start(true) in
    // its own constructor, which starts the host a second time.
    LocalHostTest() { start(false); }
    ~LocalHostTest() override {
        // The host, journal and director are shared by all tests, so what a test changed is put
        // back here. The listener has to go because it captures this fixture.
        host.stop();
        host.features = {};
        Journal::getInstance().setListener({});
        Director::getInstance().setWinSize({640, 1136});
    }

    void start(bool sampleData) {
        files::setDataPath("data");
        host.start(sampleData);
        Journal::getInstance().setListener([this](const Dictionary& line) { lines.push_back(json::write(line)); });
        // On a second start the earlier listener is still set and records lines, so they are
        // dropped last.
        lines.clear();
    }

    /// The lines since the last time, as JSON.
    std::vector<std::string> said() {
        // Brings out lines the journal still holds back. The exchange then leaves the list empty
        // for the next call.
        Journal::getInstance().flush();
        return std::exchange(lines, {});
    }

    static void wait(double seconds) {
        constexpr float kFrame = 1.0f / 16;
        // Whole frames only, rounded up: wait(0.1) runs two frames, 0.125 seconds, and wait(1)
        // exactly 16.
        for (double passed = 0; passed < seconds; passed += kFrame) Director::getInstance().step(kFrame);
    }

    static void tapMiddleOf(const Node& node) {
        const Size size = node.getContentSize();
        const Vec2 at = node.convertToWorldSpace({size.width / 2, size.height / 2});
        TouchDispatcher& touches = Director::getInstance().touches();
        touches.began(1, at);
        touches.ended(1, at);
        wait(0.1);
    }

    static HostRef object(std::string_view name) { return HostRef::named(name); }

    LocalHost& host = LocalHost::getInstance();
    std::vector<std::string> lines;
};
