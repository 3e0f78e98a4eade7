// Addresses and names under which the client's services are reached, from res/config/server.json.
#pragma once

#include <string>

#include "engine/base/value.h"

inline constexpr const char* kServerConfigFile = "config/server.json";
const Table& gSvrConfig();
void readServerConfigAgain();
// Signs a complaint about a chat message. A secret: never shown or logged.
inline std::string gChatComplainKey() { return gSvrConfig()["complainKey"].text(); }
