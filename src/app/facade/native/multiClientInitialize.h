// Small services that run when the game starts.
#pragma once

#include <string>

namespace multiClientInitialize {

// The player's country according to the notice service: "" before the first request, "unknow" until
// the answer arrives.
inline std::string client_country;
void recordQuorCountry();

// Asks the game server for its time. The SDK's push service starts once the server has answered.
void judgeUserIsOnline2CallSDK2Push();

}  // namespace multiClientInitialize
