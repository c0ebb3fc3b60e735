#include "game/command/AssociateCmd.h"

#include <utility>

#include "CommonLib/Lang.h"
#include "host/CommonHints.h"

namespace {

enum Type : int { CodeToPhone = 1, Bind = 2, CodeToMailbox = 3 };

}  // namespace

void AssociateCmd::sendFrom(Control* button, BoundTo kind, const std::string& receiver, const std::string& code,
                            std::function<void()> done) {
    const auto command = std::make_shared<AssociateCmd>(kind, receiver, code, std::move(done));
    command->refused_ = tied(button, [button] { button->setEnabled(true); });
    button->setEnabled(false);
    command->send({.sign = button});
}

AssociateCmd::AssociateCmd(BoundTo kind, std::string receiver, const std::string& code, std::function<void()> done)
    : StrictCommand("associate.request"),
      kind_(kind),
      receiver_(std::move(receiver)),
      binds_(!code.empty()),
      done_(std::move(done)) {
    const bool isPhone = kind == BoundTo::Phone;
    putParam("type", int{binds_ ? Bind : isPhone ? CodeToPhone : CodeToMailbox});
    // What is bound has one name, a number or not.
    putParam(binds_ || isPhone ? "phoneNumber" : "email", receiver_);
    if (!binds_) return;
    putParam("code", code);
    putParam("deviceType", static_cast<int>(kind));
}

void AssociateCmd::onReply(const Dictionary& params) {
    if (binds_) {
        takeIn(params);
    } else {
        associations().setAssociationMap(receiver_, kind_);
        CCCommonUtilsForLua::flyHint(getLang(kind_ == BoundTo::Phone ? "114046" : "114053"));
    }
    if (done_) done_();
}

void AssociateCmd::errorCallBack(const Dictionary& params) {
    StrictCommand::errorCallBack(params);
    if (refused_) refused_();
}

void AssociateCmd::takeIn(const Dictionary& params) const {
    const std::string value = params.text(kind_ == BoundTo::Phone ? "phoneNumber" : "email");
    if (value.empty()) return;
    AssociationManager::setBound(kind_, value);
    CCCommonUtilsForLua::flyHint(getLang("114059"));
}
