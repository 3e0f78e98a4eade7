// What the rules and helpers ask of the player's state. The modules that hold it fill these in at
// start-up; an empty one gives nothing.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/value.h"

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
  // How many of an item the player owns, and what it is called.
  Fn<double(const Value& itemId)> itemCount;
  Fn<std::string(const Value& itemId)> itemName;
  // The item that a draw of heroes of that type costs.
  Fn<Value(int heroDrawType)> heroDrawTicket;
};

PlayerHooks& playerHooks();
