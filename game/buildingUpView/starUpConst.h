// What the star-up screen and its rows share.
#pragma once

/// The requirements may have changed: the screen reads them again.
constexpr char kRefreshStarUp[] = "msg_refreash_build_upgrade";
/// The building queue is what keeps a star from being started.
constexpr char kFlashQueueRow[] = "msg_build_cell";

constexpr int kHonourBadge = 200065;
/// The switch under which badges are sold elsewhere.
constexpr char kBadgeSale[] = "sale_badge";
