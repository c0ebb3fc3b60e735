#include "host/CCSafeNotificationCenter.h"

#include <algorithm>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "host/HostObject.h"
#include "host/PopupBaseView.h"

namespace {

using Handler = std::function<void(const Value&)>;

HostRef host() { return HostRef::named("CCSafeNotificationCenter"); }

/// Listens for a covered screen and tells it when it is back, in the order of posting: whoever takes the objects gets
/// each different one, the others hear of a name once. It waits in a timer of the screen, so it ends with the screen.
class Missed : public Object {
public:
    struct Notice {
        std::weak_ptr<Node> observer;
        std::string name;
        Handler handler;
        bool takesObject;
    };

    static void listen(PopupBaseView& screen, Notice notice) {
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
        const std::string name = notice.name;
        const bool isHeard = std::any_of(missed->notices_.begin(), missed->notices_.end(),
                                         [&](const Notice& other) { return other.name == name; });
        missed->notices_.push_back(std::move(notice));
        if (isHeard) return;
        CCSafeNotificationCenter::registerScriptObserver(
            missed.get(), [missed = missed.get(), name](const Value& object) { missed->hear(name, object); },
            Notification::fromOutside(name));
    }

private:
    struct Post {
        std::string name;
        Value object;
    };

    static std::map<const PopupBaseView*, std::weak_ptr<Missed>>& known() {
        static std::map<const PopupBaseView*, std::weak_ptr<Missed>> all;
        return all;
    }

    void hear(const std::string& name, const Value& object) {
        constexpr std::ptrdiff_t kMost = 50;
        const auto isSameName = [&](const Post& post) { return post.name == name; };
        std::erase_if(posts_, [&](const Post& post) { return isSameName(post) && post.object == object; });
        if (std::count_if(posts_.begin(), posts_.end(), isSameName) == kMost)
            posts_.erase(std::find_if(posts_.begin(), posts_.end(), isSameName));
        posts_.push_back({name, object});
    }

    void tell() {
        const std::vector<Notice> notices = std::exchange(notices_, {});
        const std::vector<Post> posts = std::exchange(posts_, {});
        for (const Notice& notice : notices) {
            CCSafeNotificationCenter::unregisterScriptObserver(this, Notification::fromOutside(notice.name));
        }
        for (auto post = posts.begin(); post != posts.end(); ++post) {
            const bool isLast =
                std::none_of(post + 1, posts.end(), [&](const Post& later) { return later.name == post->name; });
            for (const Notice& notice : notices) {
                if (notice.name != post->name || !(notice.takesObject || isLast)) continue;
                const auto observer = notice.observer.lock();
                if (observer && observer->isRunning()) notice.handler(post->object);
            }
        }
    }

    std::vector<Notice> notices_;
    std::vector<Post> posts_;
};

/// The screen with which `node` leaves the scene; nothing when it leaves alone, as a list's row does.
PopupBaseView* leavingScreen(Node* node) {
    for (; node && !node->isRunning(); node = node->getParent()) {
        if (const auto screen = dynamic_cast<PopupBaseView*>(node)) return screen;
    }
    return nullptr;
}

}  // namespace

void CCSafeNotificationCenter::observeInScene(Node* node, Notification name, Handler handler, bool takesObject) {
    if (!node) return;
    registerScriptObserver(node, handler, name);
    node->atExit([node, name = std::string(name.text()), handler = std::move(handler), takesObject] {
        unregisterScriptObserver(node, Notification::fromOutside(name));
        if (PopupBaseView* screen = leavingScreen(node))
            Missed::listen(*screen, {ref<Node>(node), name, handler, takesObject});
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
