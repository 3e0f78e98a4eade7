// Sends the player to the store when his client is too old for what the server sends.
#pragma once

#include <string>

std::string VornDGetDownLoadURL();
// Opens the client's page in the store, at once or after a box that may be closable.
void VornDUpdateDownload(bool showBox = false, bool canClose = false);
