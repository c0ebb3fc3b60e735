// The session player's steps and lines, on a screen made for it.
#include <gtest/gtest.h>

#include <sstream>

#include "CommonLib/Screens.h"
#include "client/SessionPlayer.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "host/Json.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/YesNoDialog.h"

namespace {

/// A label, two buttons, an edit box in a placeholder and a list of goods whose cells can be bought.
class ShopView : public PopupBaseView {
public:
    // Gives null for fewer than one kind of goods or when init() fails. The buttons read done_
    // when they are pressed, not while build() makes them.
    static std::shared_ptr<ShopView> create(int goods, const std::string& title, std::function<void(int)> done) {
        if (goods < 1) return nullptr;
        auto view = std::make_shared<ShopView>();
        if (!view->init()) return nullptr;
        view->done_ = std::move(done);
        view->build(goods, title);
        return view;
    }

private:
    template <class T>
    void put(Node& to, std::shared_ptr<T> node, std::string_view name, Vec2 at) {
        node->setName(name);
        node->setPosition(at);
        to.addChild(std::move(node));
    }

    void build(int goods, const std::string& title) {
        put(*this, Label::create(title, 24), "m_titleLabel", {320, 1000});
        auto close = Button::create("Close", 24, "btn", {160, 60});
        close->addHandler(
            kTouchUpInside, [this](Node*, int) { closeSelf(); }, "onCloseClick");
        put(*this, close, "", {320, 60});
        auto locked = Button::create("Locked", 24, "btn", {160, 60});
        locked->setEnabled(false);
        put(*this, locked, "m_lockedBtn", {120, 60});
        auto hidden = Label::create("Nobody sees this", 24);
        hidden->setVisible(false);
        put(*this, hidden, "m_hiddenLabel", {320, 100});

        // The name belongs to the plain node and not to the edit box in it, so a step that types
        // has to look for the box inside of what it found.
        NodePtr place = Node::create();
        place->addChild(EditBox::create({300, 50}));
        put(*this, place, "m_editNode", {320, 900});

        auto list = TableView::create({600, 300});
        list->setCellSize({600, 100});
        // The source is set before reloadData(), since the list learns from it how many cells
        // there are. The cell function takes a bare this: the view holds the list, and a shared
        // pointer back would keep both alive for good.
        list->source.count = [goods] { return goods; };
        list->source.cell = [this](int idx) { return cell(idx); };
        list->reloadData();
        put(*this, list, "m_list", {20, 300});
    }

    std::shared_ptr<TableViewCell> cell(int idx) {
        auto cell = TableViewCell::create();
        cell->setContentSize(600, 100);
        put(*cell, Label::create("Goods " + std::to_string(idx), 24), "m_nameLabel", {100, 50});
        auto buy = Button::create("Buy", 24, "btn", {160, 60});
        // idx is copied, so that each button asks about its own goods. done_ is called from the
        // dialog's callback, not by the press itself.
        buy->addHandler(kTouchUpInside, [this, idx](Node*, int) {
            YesNoDialog::show("Buy " + std::to_string(idx) + "?", [this, idx] { done_(idx); });
        });
        put(*cell, buy, "m_buyBtn", {500, 50});
        return cell;
    }

    std::function<void(int)> done_;
};

// Makes the view known to the steps by its name, with the way to build it from a step's arguments:
// the number of goods, the title and a callback whose calls show up in the transcript.
const ScreenRows screens{
    {"ShopView",
     [](const Args& a) { return ShopView::create(a.integer(0), a.text(1), a.function<int>()); },
     {8, "Shop"}},
};

class SessionPlayerTest : public ::testing::Test {
protected:
    /// Plays the lines after a fresh start; true when every step went well.
    bool play(const std::string& steps) {
        std::istringstream in("{\"fresh\": true}\n" + steps);
        return SessionPlayer(transcript, {}).play(in);
    }

    Transcript transcript{nullptr};
};

}  // namespace

// The paths are a member's name, a list with a cell's index and a member of that cell, a
// placeholder and a handler's name. The list is 300 high with cells of 100, so cell 7 lies outside
// of the three that fit.
TEST_F(SessionPlayerTest, ReachesMembersByEveryKindOfPath) {
    EXPECT_TRUE(play(R"(
        {"open": "ShopView", "args": [8, "Shop"]}
        {"expect": [{"open": "ShopView", "as": "dialog"}]}
        {"see": {"m_titleLabel": "Shop", "m_list": {"cells": 8}, "m_list/2/m_nameLabel": "Goods 2", "m_list/7/m_nameLabel": "Goods 7"}}
        {"see": {"m_lockedBtn": {"visible": true, "enabled": false, "text": "Locked"}, "m_hiddenLabel": {"visible": false}}}
        {"type": "m_editNode", "text": "12"}
        {"see": {"m_editNode": 12}}
        {"tap": "onCloseClick"}
        {"expect": [{"close": "ShopView"}]}
    )"));
}

// "No" for goods 1 leaves done_ alone; "yes" for goods 6 calls it, which shows as a callback with
// the arguments [6].
TEST_F(SessionPlayerTest, AnswersDialogsAndPrintsCallbacks) {
    EXPECT_TRUE(play(R"(
        {"open": "ShopView", "args": [8, "Shop"]}
        {"tap": "m_list/1/m_buyBtn"}
        {"answer_dialog": "no"}
        {"tap": "m_list/6/m_buyBtn"}
        {"expect": [{"dialog": "Buy 1?"}, {"dialog": "Buy 6?"}]}
        {"never": [{"callback": [1]}]}
        {"answer_dialog": "yes"}
        {"expect": [{"callback": [6]}]}
    )"));
}

// The list reaches from 300 to 600, so cell 5 starts out at 0 to 100, below it. Dragging by 580 -
// 320 = 260 moves that cell to 260 to 360, and the tap at 310 meets its middle. Its button is at
// 20 + 500 = 520 across.
TEST_F(SessionPlayerTest, DragsListsAndTapsPoints) {
    EXPECT_TRUE(play(R"(
        {"open": "ShopView", "args": [100, "Shop"]}
        {"drag": [[200, 320], [200, 580]]}
        {"tap": [520, 310]}
        {"expect": [{"dialog": "Buy 5?"}]}
    )"));
}

TEST_F(SessionPlayerTest, SaysWhatIsWrong) {
    SessionPlayer player(transcript, {});
    const auto step = [&](const char* text) { return player.step(json::parse(text)->dictionary()); };
    ASSERT_EQ(step(R"({"fresh": true})"), "");
    ASSERT_EQ(step(R"({"open": "ShopView", "args": [8, "Shop"]})"), "");
    // One player and one screen serve all cases, in this order. The second text is just a part of
    // the reason that step() gives. Eight cells have the indexes 0 to 7, so 8 is the first one too
    // many.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"open": "ShopVeiw"})", "ShopView"},
        {R"({"tap": "m_nothing"})", "m_lockedBtn"},
        {R"({"tap": "m_list/8/m_buyBtn"})", "8 cells"},
        {R"({"tap": "m_hiddenLabel"})", "not visible"},
        {R"({"type": "m_titleLabel", "text": "1"})", "no edit box"},
        {R"({"see": {"m_titleLabel": "Shoe"}})", "\"Shop\""},
        {R"({"see": {"m_list": {"cells": 3}}})", "8 cells"},
        {R"({"expect": [{"command": "arena.apply"}]})", "arena.apply"},
        {R"({"answer_dialog": "yes"})", "no dialog"},
        {R"({"back": true})", "no full screen"},
        {R"({"wait": "long"})", "seconds"},
        {R"({"dance": true})", "no such step"},
    };
    for (const auto& [text, reason] : cases) {
        const std::string wrong = step(text);
        EXPECT_NE(wrong.find(reason), std::string::npos) << text << " gave: " << wrong;
    }
}

TEST_F(SessionPlayerTest, GoesOnAfterAMistakeAndRemembersIt) {
    // The broken step ends after eight characters, hence "at 8". The line after it is still
    // played, but one mistake is enough for play() to give false.
    EXPECT_FALSE(play("{\"tap\": \n{\"open\": \"ShopView\", \"args\": [1]}"));
    EXPECT_EQ(
        transcript.expect({Dictionary{{"error", "line 2: Invalid value. at 8"}}, Dictionary{{"open", "ShopView"}}}),
        "");
}

TEST(TranscriptTest, LinesAreAlikeWhenTheyHoldTheFields) {
    // Fields that only the line has are ignored, as y in the first row, but a wanted field has to
    // be there. The number 5 is like "5" and true is like "true", yet not like 1. A null at the
    // end of the arguments may be left out, a 5 may not.
    const std::tuple<const char*, const char*, bool> cases[] = {
        {R"({"command": "a", "params": {"x": 5, "y": 6}})", R"({"command": "a", "params": {"x": "5"}})", true},
        {R"({"command": "a", "params": {"x": 5}})", R"({"command": "a", "params": {"x": 6}})", false},
        {R"({"command": "a"})", R"({"command": "a", "params": {}})", false},
        {R"({"call": "f", "args": [4, null]})", R"({"call": "f", "args": [4]})", true},
        {R"({"call": "f", "args": [4, 5]})", R"({"call": "f", "args": [4]})", false},
        {R"({"answer": {"open": true}})", R"({"answer": {"open": "true"}})", true},
        {R"({"answer": {"open": true}})", R"({"answer": {"open": 1}})", false},
    };
    for (const auto& [line, wanted, like] : cases) {
        EXPECT_EQ(isLike(*json::parse(line), *json::parse(wanted)), like) << line << " and " << wanted;
    }
}

TEST(TranscriptTest, ChecksLookAtWhatCameSinceTheLastOne) {
    Transcript transcript(nullptr);
    transcript.print({{"hint", "a"}});
    transcript.print({{"hint", "b"}});
    EXPECT_NE(transcript.expect({Dictionary{{"hint", "b"}}, Dictionary{{"hint", "a"}}}), "") << "out of order";
    // The failed check has moved on as well, so "a" is no longer among the lines looked at.
    EXPECT_EQ(transcript.never({Dictionary{{"hint", "a"}}}), "");
    transcript.print({{"hint", "c"}});
    EXPECT_EQ(transcript.expect({Dictionary{{"hint", "c"}}}), "");
    EXPECT_NE(transcript.expect({Dictionary{{"hint", "c"}}}), "");
    transcript.print({{"hint", "d"}});
    EXPECT_NE(transcript.never({Dictionary{{"hint", ""}}}), "") << "any hint";
    // expect() takes the first "buy" and leaves the second. never() still finds that one, unless
    // act() comes between them and leaves it behind.
    for (const bool actsBetween : {false, true}) {
        transcript.print({{"command", "buy"}});
        transcript.print({{"command", "buy"}});
        EXPECT_EQ(transcript.expect({Dictionary{{"command", "buy"}}}), "");
        if (actsBetween) transcript.act();
        EXPECT_EQ(transcript.never({Dictionary{{"command", "buy"}}}).empty(), actsBetween);
    }
}
