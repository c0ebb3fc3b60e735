#include "host/YesNoDialog.h"

namespace {

HostRef notices() { return HostRef::named("TemporaryViewNoticController"); }
HostRef dialogs() { return HostRef::named("YesNoDialog"); }

}  // namespace

YesNoDialog YesNoDialog::show(std::string_view text, Action yes) {
    return notices().call<YesNoDialog>("YesNoDialog:show", text, callback(std::move(yes)));
}

YesNoDialog YesNoDialog::show(std::string_view text, Action yes, const Options& options) {
    return notices().call<YesNoDialog>("YesNoDialog:show", text, callback(std::move(yes)), options.gold,
                                       options.canShowMulti, callback(options.no), callback(options.closed),
                                       options.button, options.icon, options.showFAQ);
}

YesNoDialog YesNoDialog::showTime(std::string_view text, Action yes, std::optional<int> seconds,
                                  std::optional<std::string_view> button, std::optional<bool> isBuild,
                                  std::optional<int> sumTime, std::optional<int> sumGold) {
    return notices().call<YesNoDialog>("YesNoDialog:showTime", text, callback(std::move(yes)), seconds, button, isBuild,
                                       sumTime, sumGold);
}

YesNoDialog YesNoDialog::showButtonAndGold(std::string_view text, Action yes, std::string_view button, int gold) {
    return dialogs().call<YesNoDialog>("showButtonAndGold", text, callback(std::move(yes)), button, gold);
}

void YesNoDialog::gotoPayTips() { dialogs().call("gotoPayTips"); }

void YesNoDialog::showCancelButton() const { notices().call("YesNoDialog:showCancelButton", *this); }
