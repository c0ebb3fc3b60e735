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
        order("getGroupExchangeData", [this](int) { fetch(); });
    }

private:
    void fetch() {
        host_.answerLater([this] {
            host_.fireEvent("push_insertNewLibao", data["packs"]);
            host_.postNotification(GOLDEXCHANGE_LIST_CHANGE);
        });
    }

    LocalHost& host_;
};

}  // namespace

void addGiftPacks(LocalHost& host) {
    const auto packs = std::make_shared<GiftPacks>(host);
    host.add(packs);
    // A purchase with real money costs nothing here.
    host.object("LuaController")->order("callPayment", [&host, packs = packs.get()](const std::string& id) {
        host.answerLater([&host, packs, id] {
            for (const Value& pack : packs->data.array("packs")) {
                if (pack.dictionary().text("id") == id) pack.dictionary().set("bought", "1");
            }
            Dictionary card = host.object("GlobalData")->data.dictionary("monthCardInfoList").dictionary(id);
            card.set("getBuy", true);
            host.postNotification(PAYMENT_COMMAND_RETURN, id);
        });
    });
}
