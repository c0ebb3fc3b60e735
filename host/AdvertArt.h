// The downloaded art of the advert cards after a login.
#pragma once

#include <string_view>

#include "host/HostObject.h"

namespace advertArt {

/// As the host counts the kinds of art.
constexpr int kKind = 3;

/// It is there, and what the server announced.
inline bool isReady(std::string_view name, std::string_view md5) {
    return HostRef::named("LiBaoController").call<bool>("checkGiftFilesOk", name, md5, kKind);
}

}  // namespace advertArt
