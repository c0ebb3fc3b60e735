/*
 * Sends a request through `sendAbout` and calls `renew` when its outcome is in doubt. That happens
 * in two ways: a refusal reaches the command itself, while a lost answer is heard as a
 * notification. Both call-backs must be set, since they are called without a check.
 */
#include "CommonLib/SendOnce.h"

#include <memory>
#include <utility>

#include "CommonLib/SendAbout.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

class OnceRequest : public LuaCommandBase {
public:
    OnceRequest(std::string_view name, std::function<void(const Dictionary&)> onReply, std::function<void()> renew)
        : LuaCommandBase(std::string(name)), onReply_(std::move(onReply)), renew_(std::move(renew)) {}

private:
    void onReply(const Dictionary& params) override { onReply_(params); }
    void errorCallBack(const Dictionary& params) override {
        // The base class deals with the refusal first; `renew` comes on top of that and doesn't
        // replace it.
        LuaCommandBase::errorCallBack(params);
        renew_();
    }

    std::function<void(const Dictionary&)> onReply_;
    std::function<void()> renew_;
};

}  // namespace

bool sendOnce(const std::string& subject, std::string_view name, const Dictionary& params,
              std::function<void(const Dictionary& reply)> onReply, std::function<void()> renew) {
    // `renew` is copied here because the observer below needs it as well and takes the original.
    const auto request = std::make_shared<OnceRequest>(name, std::move(onReply), renew);
    for (const auto& [key, value] : params) request->putParam(key, value);
    // Registered before sending, with the request as the observer's key, so that each request
    // listens for itself.
    CCSafeNotificationCenter::registerScriptObserver(
        request.get(),
        [subject, renew = std::move(renew)](const Value& lost) {
            // The notification is the same for all subjects, so the text it carries has to be
            // compared.
            if (lost.text() == subject) renew();
        },
        kAnswerLost);
    return sendAbout(subject, request);
}
