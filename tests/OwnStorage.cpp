// What tests store is their own and gone when they end: the game of whoever runs them stays as it is.
#include "client/OwnStorage.h"

#include <gtest/gtest.h>

#include <optional>

namespace {

class Storage : public testing::Environment {
public:
    void SetUp() override { own_.emplace(); }
    void TearDown() override { own_.reset(); }

private:
    std::optional<OwnStorage> own_;
};

const testing::Environment* const storage = testing::AddGlobalTestEnvironment(new Storage);

}  // namespace
