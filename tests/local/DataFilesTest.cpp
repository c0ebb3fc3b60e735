// The sample data are read piece by piece, when somebody asks for one: here all of them are.
#include <filesystem>

#include "local/Tables.h"
#include "tests/local/LocalHostFixture.h"

using DataFilesTest = LocalHostTest;

TEST_F(DataFilesTest, EachIsAJsonObject) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator("data")) {
        if (entry.path().extension() != ".json") continue;
        std::string error;
        const auto value = json::parse(files::read(entry.path().string()).value_or(""), &error);
        EXPECT_TRUE(value && value->isDictionary()) << entry.path() << ": " << error;
    }
}

TEST_F(DataFilesTest, EachRowOfTheConfigurationIsFound) {
    start(true);
    for (const auto& [group, rows] : readFolder("data/config", 0)) {
        EXPECT_EQ(host.configuration().group(group).dictionary().size(), rows.dictionary().size()) << group;
        for (const auto& [id, row] : rows.dictionary()) EXPECT_FALSE(host.configuration().row(id).empty()) << id;
    }
}
