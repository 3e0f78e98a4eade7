// Small services at the beginning of a game.
#pragma once

#include <string>

namespace multiClientInitialize {

// Where the player is, as the notice service knows it: "" before anybody asked, "unknow" until the
// answer is here.
inline std::string client_country;
void recordQuorCountry();

// Has the SDK's push service begin as soon as the game server is known to answer.
void judgeUserIsOnline2CallSDK2Push();

}  // namespace multiClientInitialize
