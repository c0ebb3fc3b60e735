#include "game/command/AllianceRequests.h"

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "host/AllianceManager.h"
#include "host/CommonHints.h"
#include "host/GameController.h"
#include "host/LocalController.h"

namespace {

/// The text id of the client's language, as alliances name theirs.
std::string languageId() {
    constexpr int kFirstRow = 9500;
    constexpr char kEnglish[] = "115601";
    std::string own = LocalController::getLanguageFileName();
    for (const char* chinese : {"zh_CN", "zh-Hans", "zh_TW", "zh-Hant"}) {
        if (own.find(chinese) != own.npos) own = "zh";
    }
    const Dictionary languages = getGroupByKey("language");
    for (int i = 0; i < static_cast<int>(languages.size()); ++i) {
        const Dictionary row = languages.dictionary(std::to_string(kFirstRow + i));
        const std::string code = row.text("lang_ma");
        if (!row.text("mark").empty() && !code.empty() && own.find(code) != own.npos) return row.text("lang_id");
    }
    return kEnglish;
}

}  // namespace

GetAllianceListCommand::GetAllianceListCommand(const std::string& key, int page, AllianceListType type, Answer answer)
    : LuaCommandBase("al.search"), answer_(std::move(answer)) {
    putParam("key", key);
    putParam("page", page);
    putParam("type", static_cast<int>(type));
    if (type == AllianceListType::Recommended) putParam("language", languageId());
}

void GetAllianceListCommand::onReply(const Dictionary& params) {
    if (!getData().text("key").empty()) AllianceManager::clearData("allianceList");
    if (answer_) answer_(params);
}

bool ApplyAllianceCommand::handleReceive(const Dictionary& reply) {
    const bool isOwn = AllianceRequest::handleReceive(reply);
    if (isOwn) GameController::removeWaitInterface();
    return isOwn;
}

void ApplyAllianceCommand::onReply(const Dictionary& params) {
    if (params.has("alliance")) AllianceInfo::join(params.dictionary("alliance"));
    AllianceRequest::onReply(params);
}

void ApplyAllianceCommand::errorCallBack(const Dictionary& refusal) {
    constexpr std::string_view kSilent = "EE000000", kNamesAlliance = "115463";
    const std::string code = refusal.text("errorCode");
    if (code == kSilent) return;
    if (code == kNamesAlliance && refusal.has("name")) CCCommonUtilsForLua::flyText(getLang(code, refusal["name"]));
    else AllianceRequest::errorCallBack(refusal);
}
