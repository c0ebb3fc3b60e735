// Plays a session: steps as JSON lines in, what the feature layer did as JSON lines out.
#pragma once

#include <istream>
#include <string>

#include "client/Game.h"
#include "client/Transcript.h"

class SessionPlayer {
public:
    SessionPlayer(Transcript& transcript, Game::Device device) : transcript_(transcript), device_(std::move(device)) {}
    ~SessionPlayer();

    /// Plays every step to the end; false when one of them failed.
    bool play(std::istream& steps);
    /// One step; answers what went wrong, or nothing.
    std::string step(const Dictionary& step);

private:
    struct Step {
        std::string_view name;
        std::string (SessionPlayer::*run)(const Value& value, const Dictionary& step);
        /// It does what a player, the host or the server would do; the others prepare the game or look at it.
        bool acts = false;
    };
    static const Step* find(std::string_view name);

    void start(bool sampleData);

    std::string fresh(const Value& value, const Dictionary& step);
    std::string event(const Value& value, const Dictionary& step);
    std::string push(const Value& value, const Dictionary& step);
    std::string reply(const Value& value, const Dictionary& step);
    std::string set(const Value& value, const Dictionary& step);
    std::string manner(const Value& value, const Dictionary& step);
    std::string server(const Value& value, const Dictionary& step);
    std::string nextPlayer(const Value& value, const Dictionary& step);
    std::string items(const Value& value, const Dictionary& step);
    std::string switches(const Value& value, const Dictionary& step);
    std::string config(const Value& value, const Dictionary& step);
    std::string texts(const Value& value, const Dictionary& step);
    std::string device(const Value& value, const Dictionary& step);
    std::string open(const Value& value, const Dictionary& step);
    std::string tap(const Value& value, const Dictionary& step);
    std::string hold(const Value& value, const Dictionary& step);
    std::string drag(const Value& value, const Dictionary& step);
    std::string type(const Value& value, const Dictionary& step);
    std::string wait(const Value& value, const Dictionary& step);
    std::string clock(const Value& value, const Dictionary& step);
    std::string notify(const Value& value, const Dictionary& step);
    std::string back(const Value& value, const Dictionary& step);
    std::string shot(const Value& value, const Dictionary& step);
    std::string expect(const Value& value, const Dictionary& step);
    std::string never(const Value& value, const Dictionary& step);
    std::string see(const Value& value, const Dictionary& step);
    std::string answerDialog(const Value& value, const Dictionary& step);

    Transcript& transcript_;
    Game::Device device_;
    Vec2 held_;
    double tappedAt_ = -1;
    bool started_ = false;
    bool acted_ = false;
};
