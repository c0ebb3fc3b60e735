// Kinds of servers, by the numbers of the host and the server.
#pragma once

/// Servers from `SERVER_BATTLE_FIELD` on are places that players of several kingdoms visit.
enum ServerType : int {
    SERVER_NORMAL = 0,
    SERVER_TEST = 1,
    SERVER_INNER_TEST = 2,
    SERVER_BATTLE_FIELD = 3,
    SERVER_DRAGON_BATTLE = 4,
    SERVER_DRAGON_BATTLE_GLOBAL = 5,
    SERVER_ARENA = 6,
    SERVER_ARENA_TEST = 7,
    SERVER_NEUTRAL_LAND = 8,
    SERVER_NEUTRAL_LAND_TEST = 9,
    SERVER_DESPOT = 10,
    SERVER_EMPIRE = 11,
};

/// Where the event of the neutral land stands.
enum NeutralLandState : int {
    NeutralLandInit = 0,
    NeutralLandPreFight = 1,
    NeutralLandFight = 2,
    NeutralLandPreCarry = 3,
    NeutralLandCarry = 4,
};
