// What the rules and helpers ask of the player's state. The modules that hold it fill these in at
// start-up; an empty one gives nothing.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

struct PlayerHooks {
  // The server's time; without it the device's clock serves.
  Fn<double()> serverTime;
  // The id of the player who is logged in, "" when nobody is.
  Fn<std::string()> playerId;
  // The player's controller of that name.
  Fn<Value(std::string_view name)> module;
  // Nothing while it isn't known yet.
  Fn<std::optional<int>()> vipLevel;
  Fn<int()> castleLevel;

  // Whether that player's account is sealed.
  Fn<bool(PlayerId uid)> isSealed;
  // The frame of a built-in head, by its id or a built-in avatar; for any other avatar the frame
  // that stands in until its picture is there.
  Fn<std::string(const Value& avatarOrHeadId)> headFrame;
  Fn<bool(const std::string& avatar)> isSystemAvatar;
};

PlayerHooks& playerHooks();
