// Sends the player to the store when the client is too old for the server.
#pragma once

#include <string>

std::string VornDGetDownLoadURL();
// Opens the client's page in the store: directly or, with `showBox`, after a message box, which can
// be closed if `canClose` is set.
void VornDUpdateDownload(bool showBox = false, bool canClose = false);
