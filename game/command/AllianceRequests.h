// Requests about alliances that the player looks for.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "CommonLib/LuaCommandBase.h"

class AllianceRequest : public StrictCommand {
public:
    using Answer = std::function<void(const Dictionary& reply)>;

protected:
    AllianceRequest(std::string name, Answer answer) : StrictCommand(std::move(name)), answer_(std::move(answer)) {}
    void onReply(const Dictionary& params) override {
        if (answer_) answer_(params);
    }
    void errorCallBack(const Dictionary& refusal) override { flyRefusalUnlessHostDoes(refusal); }

private:
    Answer answer_;
};

/// What a list of alliances is for.
enum class AllianceListType : int { Recommended = 0, Search = 1, Newcomer = 2 };

/// A page of alliances, counted from 1: "list", and in "total" how many there are.
class GetAllianceListCommand : public LuaCommandBase {
public:
    using Answer = AllianceRequest::Answer;
    static constexpr int kPageSize = 20;
    static std::shared_ptr<GetAllianceListCommand> create(const std::string& key, int page, AllianceListType type,
                                                          Answer answer);

    explicit GetAllianceListCommand(Answer answer) : LuaCommandBase("al.search"), answer_(std::move(answer)) {}

private:
    void onReply(const Dictionary& params) override;

    Answer answer_;
};

/// Asks to become a member. Where everybody may join, the reply's "alliance" is the player's own from now on.
class ApplyAllianceCommand : public AllianceRequest {
public:
    static std::shared_ptr<ApplyAllianceCommand> create(const std::string& allianceId, Answer answer);

    explicit ApplyAllianceCommand(Answer answer) : AllianceRequest("al.apply", std::move(answer)) {}
    /// Any answer takes the host's waiting sign away.
    bool handleReceive(const Dictionary& reply) override;

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& refusal) override;
};

/// Whether the player may write about an alliance that isn't his: "enable".
class AllianceCommentCheck : public AllianceRequest {
public:
    static std::shared_ptr<AllianceCommentCheck> create(const std::string& allianceId, Answer answer);

    explicit AllianceCommentCheck(Answer answer) : AllianceRequest("al.comment.check", std::move(answer)) {}
};

class CancelAllianceApplyCommand : public AllianceRequest {
public:
    static std::shared_ptr<CancelAllianceApplyCommand> create(const std::string& allianceId, Answer answer);

    explicit CancelAllianceApplyCommand(Answer answer) : AllianceRequest("al.cancelapply", std::move(answer)) {}
};
