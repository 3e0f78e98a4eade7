// The way to the game server: as whom the player logs in there.
#pragma once

#include <string>

namespace serverproxy {

// The platform's account, with what proves to the server that it is the player's own. That proof is
// a secret: never shown or logged.
struct LoginToken {
  std::string user, authId;
};
LoginToken& token();

}  // namespace serverproxy
