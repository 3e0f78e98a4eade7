// What the phone tells of the player's friends on the social network.
#pragma once

#include "engine/base/value.h"

// How the player is linked to it; 0 while nothing is known.
namespace FriendLink {
inline constexpr int Unknown = 0, Linked = 1, NotBound = 2, NotLoggedIn = 3, Failed = 4;
}

struct FriendReply {
  int flag = FriendLink::Unknown;
  Table friendList;  // by their ids there: {fID, fName, fHead, fUserID}
};
// Of a message's JSON text; a text that is none gives nothing.
std::optional<FriendReply> readFriendReply(const Value& redata);
