// The player's mails. Screens keep a mail's uid and ask for its record at every step: it may be gone.
#pragma once

#include <string>
#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"
#include "host/MailType.h"
#include "host/WorldCityType.h"

class MailInfo : public HostRef {
public:
    using HostRef::HostRef;

    std::string uid() const { return get<std::string>("uid"); }
    int type() const { return enumNumber(get("type")); }
    /// In milliseconds.
    double createTime() const { return get<double>("createTime"); }
    bool isReadContent() const { return get<bool>("isReadContent"); }
    std::string fromUid() const { return get<std::string>("fromUid"); }
    std::string fromName() const { return get<std::string>("fromName"); }
    std::string contents() const { return get<std::string>("contents"); }
    /// The kind of tile that a report is about.
    WorldCityType pointType() const { return get<WorldCityType>("pointType"); }
    /// What the scouts saw, by kind.
    Dictionary detectReport() const { return get<Dictionary>("detectReport"); }
    /// Of the server whose map holds the target.
    int serverType() const { return enumNumber(get("serverType")); }

    // Announcements.
    /// The version that is asked for and the one to show, joined by "|".
    std::string version() const { return get<std::string>("version"); }
    /// "TYPE,ITEM,AMOUNT", joined by "|".
    std::string rewardId() const { return get<std::string>("rewardId"); }
    bool isRewardTaken() const { return get<int>("rewardStatus") != 0; }
    void setRewardTaken() const { set("rewardStatus", 1); }
    /// The main city must be above this level for the rewards; 0 for any.
    int mbLevel() const { return get<int>("mbLevel"); }
};

class MailController {
public:
    static MailInfo getMailInfoByMailUid(std::string_view uid) {
        return host().call<MailInfo>("getMailInfoByMailUid", uid);
    }
    /// Fetches a mail's content; "mailContentRead" tells that it is there.
    static void readMailFromServer(const MailInfo& mail) {
        host().call("readMailFromServer", mail.uid(), std::to_string(mail.type()));
    }
    static void removeMail(const MailInfo& mail) { host().call("removeMail", mail.uid(), std::to_string(mail.type())); }
    static void mailGetReward(const MailInfo& mail) { host().call("mailGetReward", mail.uid(), mail.type()); }
    /// Shows a report that isn't among the player's mails.
    static void openMailByData(const Dictionary& report) { host().call("openMailByData", report); }
    /// The player leaves for the map instead of the chat that he came from.
    static void stopReturnToChat() { host().call("stopReturnToChat"); }
    /// Fetches what these players wrote last; "FriendsLastMailInfoUpdeta" tells that it is there.
    static void getFriendMailByUids(const Array& uids) { host().call("getFriendMailByUids", uids); }
    /// The letters between the player and another one.
    static void openMailDialogViewFirst(std::string_view name, std::string_view uid) {
        host().call("openMailDialogViewFirst", name, uid);
    }
    /// Tells the host which mail a popup shows.
    static void setMailUuid(const NodePtr& popup, std::string_view uid) {
        HostRef::named("PopupBaseView").call("setMailUuid", popup, uid);
    }
    /// A popup is still opening: it does nothing yet that can't be undone.
    static bool getPlayingInAnim() { return HostRef::named("PopupViewController").call<bool>("getPlayingInAnim"); }

private:
    static HostRef host() { return HostRef::named("MailController"); }
};
