// The connection to the game server: the account that the player logs in with.
#pragma once

#include <string>

namespace serverproxy {

// The platform's account, and the proof for the server that it belongs to the player. That proof is
// a secret, never shown or logged.
struct LoginToken {
  std::string user, authId;
};
LoginToken& token();

}  // namespace serverproxy
