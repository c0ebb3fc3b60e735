// Requests of the alliance's members for help with a queue. Who was helped doesn't ask again that day.
#include <string>

#include "local/LocalObject.h"
#include "local/ServerPart.h"

namespace {

class AllianceHelp {
public:
    explicit AllianceHelp(LocalHost& host) : host_(host) {
        beginDay();
        host.player().eachDay([this] { beginDay(); });
        host.object("AllianceManager")->order("sendHelpAllToServer", [this] { help(""); });
    }

    Value list() const { return Dictionary{{"helps", open_}}; }

    /// One of the others, or all of them.
    Value help(const std::string& wanted) {
        Array rest;
        for (const Value& request : open_) {
            const bool isOwn = request.dictionary().integer("stats") != 1;
            if (isOwn || (!wanted.empty() && request.dictionary().text("helpId") != wanted)) rest.add(request);
            else host_.deeds().tell({Did::HelpedAlly});
        }
        open_ = rest;
        return Dictionary();
    }

private:
    void beginDay() { open_ = host_.server().canned("al.showhelp").array("helps"); }

    LocalHost& host_;
    Array open_;
};

}  // namespace

static const ServerPart<AllianceHelp> part{{"al.showhelp", &AllianceHelp::list},
                                           {"al.renderhelp", &AllianceHelp::help, "helpId"}};
