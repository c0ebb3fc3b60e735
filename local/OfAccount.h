// The player has several game accounts, and each has a state of its own. What a part of the server holds in members is held
// by account: `const OfAccount<Fishing> fishing(host);` in place of a single one.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "host/HostObject.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"

/// Which account is played: the first one has no name, the younger ones go by their "uid".
std::string playedAccount(LocalHost& host);
/// What differs in the first login of a younger one ("younger" of `GameController`); nothing for the first account.
Dictionary youngerLogin(LocalHost& host);
/// Acts for that account: now, or when the player is back in it.
void actFor(LocalHost& host, const std::string& account, std::function<void()> action);
/// The same for every account, such as what a new day begins.
void actForAll(LocalHost& host, const std::function<void()>& action);

/// `fishing->cast()` speaks to the part of the account that is played. A younger account's begins with its first login.
template <class Part>
class OfAccount {
public:
    using Maker = std::function<std::shared_ptr<Part>()>;

    explicit OfAccount(LocalHost& host)
        : OfAccount(host, [&host] {
              if constexpr (std::is_constructible_v<Part, LocalHost&>) return std::make_shared<Part>(host);
              else return std::make_shared<Part>();
          }) {}
    OfAccount(LocalHost& host, Maker make) : host_(&host), make_(std::move(make)) {
        own();
        host.server().addToLogin([all = *this](const Dictionary&) { all.own(); });
    }

    Part& operator*() const { return *own(); }
    Part* operator->() const { return own().get(); }
    /// Those of the other accounts, too.
    void each(const std::function<void(Part&)>& act) const {
        for (const auto& [account, part] : *parts_) act(*part);
    }

private:
    const std::shared_ptr<Part>& own() const {
        std::shared_ptr<Part>& part = (*parts_)[playedAccount(*host_)];
        if (!part) part = make_();
        return part;
    }

    LocalHost* host_;
    Maker make_;
    std::shared_ptr<std::map<std::string, std::shared_ptr<Part>>> parts_ =
        std::make_shared<std::map<std::string, std::shared_ptr<Part>>>();
};

/// The same for a host object: its name leads to that of the account that is played.
template <class Object>
OfAccount<Object> addByAccount(LocalHost& host) {
    const OfAccount<Object> object(host);
    host.add(ref(&*object));
    host.server().addToLogin([object](const Dictionary&) { Host::getInstance().add(object->name(), ref(&*object)); });
    return object;
}
