// Sounds by name. The local client only remembers what was played.
#pragma once

#include <functional>
#include <string_view>

namespace sound {

void play(std::string_view effect);
void setListener(std::function<void(std::string_view)> listener);

}  // namespace sound
