// Requests about alliances that the player looks for.
#pragma once

#include <functional>
#include <string>

#include "CommonLib/LuaCommandBase.h"

class AllianceRequest : public StrictCommand {
public:
    using Answer = std::function<void(const Dictionary& reply)>;

protected:
    AllianceRequest(std::string name, const std::string& allianceId, Answer answer)
        : StrictCommand(std::move(name)), answer_(std::move(answer)) {
        putParam("allianceId", allianceId);
    }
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
    GetAllianceListCommand(const std::string& key, int page, AllianceListType type, Answer answer);

private:
    void onReply(const Dictionary& params) override;

    Answer answer_;
};

/// Asks to become a member. Where everybody may join, the reply's "alliance" is the player's own from now on.
class ApplyAllianceCommand : public AllianceRequest {
public:
    ApplyAllianceCommand(const std::string& allianceId, Answer answer)
        : AllianceRequest("al.apply", allianceId, std::move(answer)) {}
    /// Any answer takes the host's waiting sign away.
    bool handleReceive(const Dictionary& reply) override;

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& refusal) override;
};

/// Whether the player may write about an alliance that isn't his: "enable".
class AllianceCommentCheck : public AllianceRequest {
public:
    AllianceCommentCheck(const std::string& allianceId, Answer answer)
        : AllianceRequest("al.comment.check", allianceId, std::move(answer)) {}
};

class CancelAllianceApplyCommand : public AllianceRequest {
public:
    CancelAllianceApplyCommand(const std::string& allianceId, Answer answer)
        : AllianceRequest("al.cancelapply", allianceId, std::move(answer)) {}
};
