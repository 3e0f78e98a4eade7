// Access to the player's state for the rules and helpers. The modules that hold the state set these
// functions at start-up; an unset one returns nothing.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

struct PlayerHooks {
  // The server's time. While this is unset, the device's clock is used.
  Fn<double()> serverTime;
  // The id of the player who is logged in, "" when nobody is.
  Fn<std::string()> playerId;
  // The player's controller of that name.
  Fn<Value(std::string_view name)> module;
  // Nothing while the level isn't known yet.
  Fn<std::optional<int>()> vipLevel;
  Fn<int()> castleLevel;

  // Whether that player's account is closed.
  Fn<bool(PlayerId uid)> isSealed;
  // The sprite frame of a built-in head, by its id or built-in avatar; for any other avatar, the
  // frame to show until its picture is loaded.
  Fn<std::string(const Value& avatarOrHeadId)> headFrame;
  Fn<bool(const std::string& avatar)> isSystemAvatar;
};

PlayerHooks& playerHooks();
