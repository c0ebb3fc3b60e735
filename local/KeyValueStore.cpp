// `KeyValueStore`: what the client remembers on this device. The local game forgets it at its end.
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"

static void addKeyValueStore(LocalHost& host) {
    auto store = std::make_shared<LocalObject>("KeyValueStore");
    LocalObject* const own = store.get();
    store->offer("get", [own](const std::string& key) { return own->data[key]; });
    store->offer("set", [own](const std::string& key, const Value& value) { own->data.set(key, value); });
    host.add(store);
}

static const LocalPart part(addKeyValueStore);
