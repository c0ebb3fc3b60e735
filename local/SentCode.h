// A code that proves whose phone or mailbox it is. Nobody delivers it here: a notice on the window does.
#pragma once

#include <random>
#include <string>
#include <string_view>

class LocalHost;

class SentCode {
public:
    /// Sends a new one to a number or address, in place of the one before. `textId` is what the notice says about it.
    void send(LocalHost& host, const std::string& receiver, std::string_view textId);
    /// That number or address got this code. It is good for one use and a few tries: nobody finds it by trying all.
    bool take(const std::string& receiver, const std::string& typed);
    /// It was taken with this code: whoever sends the same again has missed the answer.
    bool wasTaken(const std::string& receiver, const std::string& typed) const;
    /// When the next one may be sent, on the world clock.
    double nextAt() const { return nextAt_; }

private:
    std::mt19937 numbers_{23};
    std::string code_;
    std::string receiver_;
    int triesLeft_ = 0;
    bool isTaken_ = false;
    double nextAt_ = 0;
};
