// The chapter's entry on the main screen, for those who know more about the chapters.
#pragma once

#include <optional>

/// Decides anew whether it shows, when there is one; false keeps it hidden.
void refreshChapgerNode(std::optional<bool> force);
