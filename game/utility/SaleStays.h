// What the sleepless players are told of screens that show gift packs, also in a banner.
#pragma once

constexpr char kSaleStays[] = "left open: a sale that is over stays until the server withdraws it";
