/*
 * Runs a key/value store kept in a file, and the file helpers beneath it, against real files in a
 * temporary folder. Two stores on one path stand for a later run or for two clients running at
 * once: each holds its values in memory, and flush() is what lets a store opened afterwards see
 * them.
 */
#include "engine/Files.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <sys/stat.h>

#include <filesystem>

namespace {

class FilesTest : public ::testing::Test {
protected:
    // The process id keeps test programs that run side by side apart. Tests within one program
    // share the folder, so TearDown has to remove it.
    std::string folder = ::testing::TempDir() + "hearthwall-files-" + std::to_string(::getpid());
    void TearDown() override { std::filesystem::remove_all(folder); }
};

TEST_F(FilesTest, StoredValuesSurviveARestartAndAnInterruptedWrite) {
    const std::string file = folder + "/secrets";
    {
        StoredValues store(file, true);
        store.setString("a=b", "line\nnext\\ =");
        ASSERT_TRUE(store.flush());
        // Closing the store without a flush must drop this value, so the reopened store still
        // gives the earlier one.
        store.setString("a=b", "never flushed");
    }
    // What a crash in the middle of the next write leaves behind.
    files::write(file + ".new", "garbage");
    StoredValues store(file, true);
    EXPECT_EQ(store.getString("a=b"), "line\nnext\\ =");
    EXPECT_EQ(store.getString("missing", "7"), "7");

    struct stat status {};
    ASSERT_EQ(::stat(file.c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0077, 0u);
}

TEST_F(FilesTest, WhatCanNotBeReadIsNotOverwritten) {
    // A link to itself is there, but nobody can read it.
    const std::string file = folder + "/values";
    std::filesystem::create_directories(folder);
    std::filesystem::create_symlink(file, file);
    StoredValues store(file, false);
    store.clear();
    store.setString("a", "b");
    EXPECT_EQ(store.getString("a"), "b");
    EXPECT_FALSE(store.flush());
    EXPECT_TRUE(std::filesystem::is_symlink(file));
}

TEST_F(FilesTest, AFileLargerThanTheMemoryIsNotRead) {
    const std::string file = folder + "/values";
    files::write(file, "a=1");
    // This lengthens the file to 40 GiB without writing data. The wide type is needed because 40
    // << 30 doesn't fit an int.
    std::filesystem::resize_file(file, std::uintmax_t{40} << 30);
    EXPECT_FALSE(files::read(file));
}

TEST_F(FilesTest, ClientsThatRunAtOnceKeepEachOthersValues) {
    const std::string file = folder + "/values";
    StoredValues first(file, false);
    first.setString("old", "1");
    first.setString("gone", "1");
    ASSERT_TRUE(first.flush());
    StoredValues second(file, false);
    ASSERT_TRUE(second.has("gone"));
    first.setString("first", "1");
    first.remove("gone");
    ASSERT_TRUE(first.flush());
    second.setString("second", "2");
    // Both stores knew old=1 and gone=1. A flush may carry over just its own store's changes: old
    // and second come from this one, first from the other, which reads "212", and the stale copy
    // here must not bring gone back.
    second.setString("old", "2");
    ASSERT_TRUE(second.flush());

    StoredValues next(file, false);
    EXPECT_EQ(next.getString("old") + next.getString("first") + next.getString("second"), "212");
    EXPECT_FALSE(next.has("gone"));

    // What became unreadable while the client ran stays as it is, too.
    std::filesystem::remove(file);
    std::filesystem::create_symlink(file, file);
    next.setString("old", "3");
    EXPECT_FALSE(next.flush());
    EXPECT_TRUE(std::filesystem::is_symlink(file));
}

TEST_F(FilesTest, AClientThatWasStoppedWhileItWroteStopsNobodyElse) {
    const std::string file = folder + "/values";
    StoredValues store(file, false);
    store.setString("a", "1");
    files::write(file + ".new123", "left by a client that was ended");
    // The lock belongs to this opening of the file, so it shuts the store out even within one
    // process, until the descriptor is closed.
    const int lock = ::open((file + ".lock").c_str(), O_RDWR | O_CREAT, 0600);
    ASSERT_EQ(::flock(lock, LOCK_EX), 0);
    EXPECT_FALSE(store.flush());
    ::close(lock);
    EXPECT_TRUE(store.flush()) << "the changes were kept";
    EXPECT_FALSE(files::exists(file + ".new123"));
    StoredValues next(file, false);
    EXPECT_EQ(next.getString("a"), "1");
}

TEST_F(FilesTest, ANameFromOutsideStaysOneStepOfAPath) {
    EXPECT_EQ(files::safeName("57133"), "57133");
    for (const char* name : {"", "..", ".", ".hidden", "a/b", "..\\x", "/etc", "a\nb", "c:"}) {
        EXPECT_FALSE(files::safeName(name)) << name;
    }
}

}  // namespace
