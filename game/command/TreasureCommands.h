// What the player asks of the server about the treasure mine that his friends help him to dig.
#pragma once

#include <functional>
#include <string>

#include "CommonLib/LuaCommandBase.h"

/// Opens the box. What it held is taken in here: the screen only shows it.
class FBMineDigCmd : public LuaCommandBase {
public:
    using Success = std::function<void(const Dictionary& reply)>;
    FBMineDigCmd(Success success, std::function<void()> failure)
        : LuaCommandBase("mine.dig"), success_(std::move(success)), failure_(std::move(failure)) {}

protected:
    void onReply(const Dictionary& reply) override;
    void errorCallBack(const Dictionary& reply) override;

private:
    Success success_;
    std::function<void()> failure_;
};

/// Helps a friend who asked for it.
class FBMineHelpCmd : public StrictCommand {
public:
    FBMineHelpCmd(int server, const std::string& gUid, const std::string& fbName, std::function<void()> success);

protected:
    void onReply(const Dictionary& reply) override;
    /// He may have all the help that he needs by now.
    void errorCallBack(const Dictionary&) override {}

private:
    std::function<void()> success_;
};

/// Asks friends for help, by their ids here and their servers.
class FBMineCallHelpCmd : public LuaCommandBase {
public:
    FBMineCallHelpCmd(const std::string& uids, const std::string& servers, const std::string& fbName);

protected:
    void errorCallBack(const Dictionary&) override {}
};

/// Numbers of the statistics.
enum OpenPanelType : int { FB_SHARE_FEED = 1 };

/// Tells the statistics what the player did.
class DataRecordCmd : public LuaCommandBase {
public:
    /// The lists go along unless they are empty.
    explicit DataRecordCmd(OpenPanelType type, const Array& param = {}, const Array& data = {});

protected:
    void errorCallBack(const Dictionary&) override {}
};
