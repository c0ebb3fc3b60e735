// A part of the game server, and what its functions are for, in one table. Brings along what they work with: the host, its
// server, and the player with his deeds.
#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <type_traits>
#include <vector>

#include "host/HostObject.h"
#include "local/Deeds.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalPart.h"
#include "local/Player.h"

/// Makes a `Part` of the host, which stands as long as the server. A command's function gets the request's parameters, or
/// the values of the ones that are named; that of a deed gets the deed, or the members that are named:
///     const ServerPart<GoldBank> part{{"bank.store", &GoldBank::store}, {"bank.withDraw", &GoldBank::withdraw, "key"}};
/// Without a class the functions take the host: `const ServerPart part{{"mall.info.type", &list, "type"}};`
/// Without sample data there is none of it: whoever runs the host answers.
template <class Part = LocalHost>
class ServerPart {
public:
    class Row {
    public:
        template <class Function, class... Keys>
        Row(const char* command, Function answer, Keys... keys)
            : add_([=](LocalHost& host, Part& part) {
                  host.server().handle(command, [=, &part](const Dictionary& params) -> Value {
                      if constexpr (std::is_invocable_v<Function, Part&, decltype(Parameter{params[keys]})...>)
                          return std::invoke(answer, part, Parameter{params[keys]}...);
                      else return std::invoke(answer, part, params);
                  });
              }) {}
        template <class Function, class... Members>
        Row(Did did, Function hear, Members... members)
            : add_([=](LocalHost& host, Part& part) {
                  host.deeds().listen(did, [=, &part](const Deed& deed) {
                      if constexpr (std::is_invocable_v<Function, Part&, decltype(deed.*members)...>)
                          std::invoke(hear, part, deed.*members...);
                      else std::invoke(hear, part, deed);
                  });
              }) {}

    private:
        friend ServerPart;
        struct Parameter {
            const Value& value;
            template <class T>
            operator T() const {
                return valueTo<T>(value);
            }
        };
        std::function<void(LocalHost& host, Part& part)> add_;
    };

    ServerPart(std::initializer_list<Row> rows) {
        LocalPart([rows = std::vector<Row>(rows)](LocalHost& host) {
            if (!host.hasSampleData()) return;
            if constexpr (std::is_same_v<Part, LocalHost>) {
                for (const Row& row : rows) row.add_(host, host);
            } else {
                const auto part = std::make_shared<Part>(host);
                host.server().keep(part);
                for (const Row& row : rows) row.add_(host, *part);
            }
        });
    }
};
