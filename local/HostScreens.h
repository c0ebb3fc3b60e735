// The host's own screens are no part of the client: a card says which one would be open.
#pragma once

#include <string>

class LocalHost;

/// A tap closes the card, and so does the next one.
void showHostScreen(LocalHost& host, const std::string& name);
