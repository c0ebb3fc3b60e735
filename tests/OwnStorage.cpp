// What tests store is their own and gone when they end: the game of whoever runs them stays as it is.
#include <gtest/gtest.h>

#include <filesystem>
#include <string>

#include <unistd.h>

#include "engine/Files.h"

namespace {

class OwnStorage : public testing::Environment {
public:
    void SetUp() override {
        folder_ = std::filesystem::temp_directory_path() / ("hearthwall-tests-" + std::to_string(::getpid()));
        files::setWritablePath(folder_.string());
    }
    void TearDown() override {
        std::error_code error;
        std::filesystem::remove_all(folder_, error);
    }

private:
    std::filesystem::path folder_;
};

const testing::Environment* const storage = testing::AddGlobalTestEnvironment(new OwnStorage);

}  // namespace
