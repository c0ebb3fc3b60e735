// The host's own screens of events, the lucky day, and what players share.
#include <filesystem>

#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/PopupBaseView.h"
#include "host/SocialShareController.h"
#include "local/Events.h"
#include "local/GameServer.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"

namespace {

/// Offers what an event exchanges: its record's "exchanges" name an item with its count, and what one gets for it.
class Exchange : public PopupBaseView {
public:
    // The height grows with the offers: three of them make 90 + 3 * 92 + 20 = 386, with rows
    // centred at 250, 158 and 66. Children are placed in these unscaled units; only the panel is
    // scaled, and the view's own size is multiplied to match.
    Exchange(LocalHost& host, const HostRef& event) : host_(host), event_(event.get<std::string>("id")) {
        constexpr float kWidth = 560, kTitle = 90, kRow = 92;
        const auto offers = event.get<Array>("exchanges");
        init();
        setName("ActivityExcView");
        const Size size{kWidth, kTitle + kRow * static_cast<float>(offers.size()) + 20};
        // A window of exactly 1000 still gets the plain size.
        const float scale = Director::getInstance().getWinSize().width > 1000 ? 2.4f : 1;
        setContentSize(size * scale);
        auto panel = Scale9Sprite::create("dialog_panel.png", size);
        panel->setAnchorPoint(0, 0);
        panel->setScale(scale);
        auto title = Label::create(event.get<std::string>("name"), 28);
        title->setPosition(kWidth / 2, size.height - kTitle / 2);
        panel->addChild(title);
        auto close = Button::create("", 20, "red_close_btn.png", {52, 52});
        close->setPosition(kWidth - 40, size.height - 40);
        close->addHandler(
            kTouchUpInside, [this](Node*, int) { closeSelf(); }, "onCloseBtnClick");
        panel->addChild(close);
        float y = size.height - kTitle - kRow / 2;
        for (const Dictionary& offer : offers.records()) {
            addOffer(*panel, offer, y);
            y -= kRow;
        }
        addChild(panel);
    }

private:
    // Builds one row: a text with the offer and the player's stock, and a button that makes the
    // exchange. A price or count left out of the offer is 1.
    void addOffer(Node& panel, const Dictionary& offer, float y) {
        const auto name = [&](const std::string& id) {
            return HostRef::named("CCCommonUtilsForLua").call<std::string>("getNameById", id);
        };
        const std::string item = offer.text("item"), gets = offer.text("gets");
        const int price = offer.integer("price", 1), count = offer.integer("count", 1);
        // The offer's text is put together once, while the number held is read anew at each call.
        // The strings are copied because the label goes on calling this after addOffer has
        // returned.
        const auto line = [this, item,
                           offered = name(item) + " x" + std::to_string(price) + "  >  " + name(gets) + " x" +
                                     std::to_string(count)] {
            return offered + "\n" + host_.text("host_held") + " " +
                   std::to_string(static_cast<int>(host_.player().items(item)));
        };
        auto text = Label::create(line(), 20);
        text->setDimensions({360, 60});
        text->setShrinkToFit(true);
        text->setPosition(210, y);
        // Refreshes the stock four times a second, so an exchange made in any row shows here too.
        // The callback belongs to the label it updates, hence the plain pointer: an owning one
        // would make the label hold itself.
        text->schedule([line, shown = text.get()](float) { shown->setString(line()); }, 0.25F);
        panel.addChild(text);
        auto button = Button::create(host_.text("event_exchange"), 20, "btn_green.png", {140, 54});
        button->setPosition(470, y);
        button->addHandler(
            kTouchUpInside,
            [this, item, gets, price, count](Node*, int) {
                // The event is asked first, and spend runs only if it doesn't refuse, so a refused
                // click costs nothing.
                const Value over = refusalAfter(host_, event_);
                const Value no = over ? over : host_.player().spend({.items = {{item, price}}});
                // The reward follows only a payment that went through. Either refusal carries an
                // "errorCode", which is the key of the text shown below.
                if (!no) host_.player().give(Array{itemReward(gets, count)});
                host_.hint(host_.text(no ? no.dictionary().text("errorCode") : "event_exchanged"));
            },
            "onExchangeClick");
        panel.addChild(button);
    }

    LocalHost& host_;
    // Kept from the event's record, because refusalAfter needs the id at every click.
    std::string event_;
};

/// The celebrity's song is among what the host has downloaded. Nobody hears it here.
void downloadSong() {
    const std::string folder = files::writablePath() + "/dresource/activity_music";
    std::error_code error;
    // With an error code the call reports failure without throwing, and a folder that exists
    // already is no failure.
    std::filesystem::create_directories(folder, error);
    // A song file that is already there is left untouched.
    if (!files::exists(folder + "/moravin.ogg")) files::write(folder + "/moravin.ogg", "");
}

/// Two parts a day may be heard and one shared; each brings a gift.
void countSong(LocalHost& host) {
    struct Counts {
        int heard = 0, shared = 0;
    };
    static constexpr int kHeard = 2, kShared = 1;
    // Shared by the three handlers and the daily reset, which all outlive this function. The
    // counts live in memory only and start at zero with each run.
    const auto counts = std::make_shared<Counts>();
    // Makes the handler for one counter, named by a member pointer. A null pointer makes one that
    // only reports, and its limit is then never looked at.
    const auto answer = [&host, counts](int Counts::*count, int most) {
        return [&host, counts, count, most](const Dictionary&) -> Value {
            Dictionary reply;
            if (count) {
                // Checked before counting: with two parts heard, the third request is refused, the
                // count stays at 2 and no gift is given.
                if (counts.get()->*count >= most) return refusal("151245");
                ++(counts.get()->*count);
                reply.set("rewards", host.player().give(Array{itemReward("200201", 1)}));
            }
            // Filled in after the increment, so the first part heard already reports 1 of 2.
            reply.set("info", Dictionary{{"listen", counts->heard},
                                         {"listen_total_times", kHeard},
                                         {"share", counts->shared},
                                         {"share_total_times", kShared}});
            return reply;
        };
    };
    // Assigns into the shared object instead of replacing it, so the handlers see the zeros.
    host.player().eachDay([counts] { *counts = {}; });
    host.server().handle("minstrel.info", answer(nullptr, 0));
    host.server().handle("minstrel.listen", answer(&Counts::heard, kHeard));
    host.server().handle("minstrel.share", answer(&Counts::shared, kShared));
}

}  // namespace

static void addEventScreens(LocalHost& host) {
    if (host.hasSampleData()) {
        downloadSong();
        countSong(host);
    }
    // Both names open the same view, and each "create" builds a new one for the event it is given.
    for (const char* name : {"ActivityExcView", "ActivityExcNewView"}) {
        auto exchange = std::make_shared<LocalObject>(name);
        exchange->offer("create",
                        [&host](const Value& event) { return std::make_shared<Exchange>(host, HostRef(event)); });
        host.add(exchange);
    }
    auto vote = std::make_shared<LocalObject>("ActivityVoteView");
    // The host shows the screen itself, so the caller gets no node to add. The return type is
    // spelled out because nullptr alone wouldn't make the lambda return a NodePtr.
    vote->offer("create", [&host]() -> NodePtr {
        showHostScreen(host, "ActivityVoteView");
        return nullptr;
    });
    host.add(vote);

    auto shares = std::make_shared<LocalObject>("SocialShareController");
    shares->order("shareWeiBo", [&host](const Value&) {
        // Reports the result 1 without sharing anything, and does so later, after the call has
        // returned.
        host.answerLater([&host] { host.postNotification(MSG_WEIBO_FEED_RESULT, 1); });
    });
    // Accepted and left without an answer: no notification follows.
    shares->order("shareWeiXin", [](const Value&) {});
    host.add(shares);
}

// addEventScreens is static, so this object is what passes it on to the host's parts when the
// program starts.
static const LocalPart part(addEventScreens);
