#include "game/command/AllianceRequests.h"

#include "CommonLib/Config.h"
#include "host/AllianceManager.h"
#include "host/CommonDevice.h"

namespace {

/// The text id of the client's language, as alliances name theirs.
std::string languageId() {
    constexpr char kEnglish[] = "115601";
    const std::string own = CCCommonUtilsForLua::getLanguage();
    for (const auto& [id, row] : getGroupByKey("language")) {
        if (row.dictionary().text("mark") == own) return row.dictionary().text("lang_id", kEnglish);
    }
    return kEnglish;
}

}  // namespace

std::shared_ptr<GetAllianceListCommand> GetAllianceListCommand::create(const std::string& key, int page,
                                                                       AllianceListType type, Answer answer) {
    auto command = std::make_shared<GetAllianceListCommand>(std::move(answer));
    command->putParam("key", key);
    command->putParam("page", page);
    command->putParam("type", static_cast<int>(type));
    if (type == AllianceListType::Recommended) command->putParam("language", languageId());
    return command;
}

std::shared_ptr<ApplyAllianceCommand> ApplyAllianceCommand::create(const std::string& allianceId, Answer answer) {
    auto command = std::make_shared<ApplyAllianceCommand>(std::move(answer));
    command->putParam("allianceId", allianceId);
    return command;
}

void ApplyAllianceCommand::onReply(const Dictionary& params) {
    if (params.has("alliance")) AllianceInfo::own().updateAllianceInfo(params.dictionary("alliance"));
    AllianceRequest::onReply(params);
}

std::shared_ptr<CancelAllianceApplyCommand> CancelAllianceApplyCommand::create(const std::string& allianceId,
                                                                               Answer answer) {
    auto command = std::make_shared<CancelAllianceApplyCommand>(std::move(answer));
    command->putParam("allianceId", allianceId);
    return command;
}
