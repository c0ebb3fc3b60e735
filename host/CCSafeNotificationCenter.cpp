#include "host/CCSafeNotificationCenter.h"

#include <algorithm>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "host/HostObject.h"
#include "host/PopupBaseView.h"

namespace {

using Handler = std::function<void(const Value&)>;

HostRef host() { return HostRef::named("CCSafeNotificationCenter"); }

/// Listens for a covered screen and tells it when it is back: each name once, with its last object, in the order of
/// posting. It waits in a timer of the screen, so it ends with the screen.
class Missed : public Object {
public:
    static void listen(PopupBaseView& screen, Node& observer, const std::string& name, Handler handler) {
        std::shared_ptr<Missed> missed = known()[&screen].lock();
        if (!missed) {
            std::erase_if(known(), [](const auto& entry) { return entry.second.expired(); });
            known()[&screen] = missed = std::make_shared<Missed>();
            // Timers rest while their node is out of the scene: this is the first frame after `onEnter`.
            screen.scheduleOnce(
                [missed, screen = &screen] {
                    known().erase(screen);
                    missed->tell();
                },
                0);
        }
        missed->notices_.push_back({ref<Node>(&observer), name, std::move(handler), {}});
        CCSafeNotificationCenter::registerScriptObserver(
            missed.get(), [missed = missed.get(), name](const Value& object) { missed->hear(name, object); },
            Notification::fromOutside(name));
    }

private:
    struct Notice {
        std::weak_ptr<Node> observer;
        std::string name;
        Handler handler;
        std::optional<Value> object;
    };

    static std::map<const PopupBaseView*, std::weak_ptr<Missed>>& known() {
        static std::map<const PopupBaseView*, std::weak_ptr<Missed>> all;
        return all;
    }

    void hear(const std::string& name, const Value& object) {
        const auto heard = std::stable_partition(notices_.begin(), notices_.end(),
                                                 [&](const Notice& notice) { return notice.name != name; });
        std::for_each(heard, notices_.end(), [&](Notice& notice) { notice.object = object; });
    }

    void tell() {
        const std::vector<Notice> notices = std::move(notices_);
        notices_.clear();
        for (const Notice& notice : notices) {
            CCSafeNotificationCenter::unregisterScriptObserver(this, Notification::fromOutside(notice.name));
        }
        for (const Notice& notice : notices) {
            const auto observer = notice.observer.lock();
            if (notice.object && observer && observer->isRunning()) notice.handler(*notice.object);
        }
    }

    std::vector<Notice> notices_;
};

/// The screen with which `node` leaves the scene; nothing when it leaves alone, as a list's row does.
PopupBaseView* leavingScreen(Node* node) {
    for (; node && !node->isRunning(); node = node->getParent()) {
        if (const auto screen = dynamic_cast<PopupBaseView*>(node)) return screen;
    }
    return nullptr;
}

}  // namespace

void CCSafeNotificationCenter::observeInScene(Node* node, Notification name, Handler handler) {
    if (!node) return;
    registerScriptObserver(node, handler, name);
    node->atExit([node, name = std::string(name.text()), handler = std::move(handler)] {
        unregisterScriptObserver(node, Notification::fromOutside(name));
        if (PopupBaseView* screen = leavingScreen(node)) Missed::listen(*screen, *node, name, handler);
    });
}

void CCSafeNotificationCenter::registerScriptObserver(Object* observer, Handler handler, Notification name) {
    if (!observer || !handler) return;
    std::function<void(Value)> told = tied(observer, std::move(handler));
    host().call("registerScriptObserver", ref(observer), callback(std::move(told)), name.text());
}

void CCSafeNotificationCenter::unregisterScriptObserver(Object* observer, Notification name) {
    if (observer) host().call("unregisterScriptObserver", ref(observer), name.text());
}

void CCSafeNotificationCenter::postNotification(Notification name, const Value& object) {
    host().call("postNotification", name.text(), object);
}
