#include "app/game/events/friendChest/friendLink.h"

#include "engine/system/json.h"

std::optional<FriendReply> readFriendReply(const Value& redata) {
  const Value reply = json::parse(redata.text());
  if (!reply.isTable()) return {};
  // The flag may be a number or a string.
  const int flag = int(Value(reply["flag"].text()).num(reply["flag"].num()));
  return FriendReply{flag, reply["friendList"].table()};
}
