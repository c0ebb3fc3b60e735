// Downloaded packs of the host: a folder each, in the writable path.
#pragma once

#include <optional>
#include <string>

/// The digest of everything in a package's folder, names included: SHA-256 or, as long as servers announce it, MD5.
/// Nothing for a folder that is missing or that holds links out of itself.
std::optional<std::string> packageDigest(const std::string& folder, bool md5);
