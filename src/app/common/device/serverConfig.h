// The addresses and names of the client's services, from res/config/server.json.
#pragma once

#include <string>

#include "engine/base/value.h"

inline constexpr const char* kServerConfigFile = "config/server.json";
const Table& gSvrConfig();
void readServerConfigAgain();
// The key that signs a complaint about a chat message. It is secret: never show or log it.
inline std::string gChatComplainKey() { return gSvrConfig()["complainKey"].text(); }
