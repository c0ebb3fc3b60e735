// Host objects for unit tests: they record what they are asked and answer what the test says.
#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "host/HostObject.h"

class FakeObject : public HostObject {
public:
    using Answer = std::function<Value(const Values& arguments)>;

    Value call(std::string_view operation, std::span<const Value> arguments) override {
        const Values values(arguments.begin(), arguments.end());
        calls.emplace_back(std::string(operation), values);
        const auto found = answers.find(operation);
        return found == answers.end() ? Value() : found->second(values);
    }
    Value getProperty(std::string_view name) override { return properties[name]; }
    void setProperty(std::string_view name, Value value) override { properties.set(name, std::move(value)); }

    int count(std::string_view operation) const {
        return static_cast<int>(
            std::count_if(calls.begin(), calls.end(), [&](const auto& c) { return c.first == operation; }));
    }

    std::vector<std::pair<std::string, Values>> calls;
    std::map<std::string, Answer, std::less<>> answers;
    Dictionary properties;
};

/// Gives a test the host objects that it names, for as long as it runs.
class HostTest : public testing::Test {
protected:
    ~HostTest() override { Host::getInstance().clear(); }

    FakeObject& host(const std::string& name) {
        auto& object = objects_[name];
        if (!object) {
            object = std::make_shared<FakeObject>();
            Host::getInstance().add(name, object);
        }
        return *object;
    }

private:
    std::map<std::string, std::shared_ptr<FakeObject>> objects_;
};
