// The host's own screens are no part of the client: a card says which one would be open.
#pragma once

#include <string>

#include "engine/Node.h"

class LocalHost;

/// A tap closes the card, and so does the next one.
void showHostScreen(LocalHost& host, const std::string& name);
/// A page of the host's help: the text "host_help_PAGE", or "host_help_SCREEN" for a screen that names none.
void showHelp(LocalHost& host, const std::string& page);
/// The device's back key: closes the card, the question or the screen that is on top.
void pressBack(LocalHost& host);
/// A full screen of the host's with a page that a feature has filled.
void showPage(LocalHost& host, const std::string& title, const NodePtr& page);
/// A titled panel in the middle of the window, in the size of the device.
NodePtr titledPanel(const std::string& title, Size size);
