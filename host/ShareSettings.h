// Where and how players of this client share.
#pragma once

#include <string_view>

#include "host/GlobalDataObject.h"

namespace GlobalData {

/// The client was made for the stores of China, where other networks are used.
inline bool isChinaPlatForm() { return object().call<bool>("isChinaPlatForm"); }
/// What is shared under that name: text ids as "name" and "caption", "linkDescription", "pictureUrl", "link", "ref".
inline Dictionary shareFbmap(std::string_view name) { return object().get<Dictionary>("shareFbmap").dictionary(name); }

}  // namespace GlobalData
