// The pictures of gift packs and adverts, whose sheets the host downloads into one folder.
#pragma once

#include <optional>
#include <string>

/// The frame that shows `name`, with its sheet loaded: the one for all languages.
std::optional<std::string> downloadedPicture(const std::string& name);
/// The same in the player's language, where there is one. The table of languages counts when it `isChecked`.
std::optional<std::string> localizedPicture(const std::string& name, bool isChecked = true);
