// `LiBaoController`: the gift packs on sale, as records of `packs`.
#include "host/Notifications.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"

namespace {

class GiftPacks : public LocalObject {
public:
    explicit GiftPacks(LocalHost& host) : LocalObject("LiBaoController"), host_(host) {
        order("getExchangeData", [this] { fetch(); });
        // The number makes no difference: both orders bring the same packs.
        order("getGroupExchangeData", [this](int) { fetch(); });
    }

private:
    void fetch() {
        host_.answerLater([this] {
            // The packs are read when the answer goes out, not when it was asked for, and they go
            // out before the notification that the list has changed.
            host_.fireEvent("push_insertNewLibao", data["packs"]);
            host_.postNotification(GOLDEXCHANGE_LIST_CHANGE);
        });
    }

    LocalHost& host_;
};

}  // namespace

void addGiftPacks(LocalHost& host) {
    host.add(std::make_shared<GiftPacks>(host));
}
