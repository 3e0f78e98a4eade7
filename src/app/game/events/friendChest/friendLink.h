// What the phone reports about the player's friends on the social network.
#pragma once

#include "engine/base/value.h"

// The state of the player's link to the social network.
namespace FriendLink {
inline constexpr int Unknown = 0, Linked = 1, NotBound = 2, NotLoggedIn = 3, Failed = 4;
}

struct FriendReply {
  int flag = FriendLink::Unknown;
  Table friendList;  // by their ids on the network: {fID, fName, fHead, fUserID}
};
// Parses a message's JSON text. Returns nothing if the text isn't valid.
std::optional<FriendReply> readFriendReply(const Value& redata);
