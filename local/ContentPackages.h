// Downloaded packs of the host: a folder each, in the writable path.
#pragma once

#include <optional>
#include <string>

/// The digest of everything in a package's folder, names included: SHA-256 or, as long as servers announce it, MD5.
/// Nothing for a folder that is missing or that holds links out of itself.
/// `kept` gets the content of the file `keep` as it was read for the digest.
std::optional<std::string> packageDigest(const std::string& folder, bool md5, const std::string& keep = {},
                                         std::string* kept = nullptr);
