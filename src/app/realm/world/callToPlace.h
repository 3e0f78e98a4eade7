// What alliances build for all to dig or pick in.
#pragma once

#include "app/constdef/tile.h"
#include "app/realm/alliance/members.h"
#include "app/realm/alliance/tellAllies.h"

// The alliance's leader calls all to a place that is ready for them. `what` names it in the chat.
inline void callToPlace(std::string_view chatSysMsgType, Table what, CityTile tile) {
  const auto alliance = ownAlliance();
  if (!alliance) return;
  what.merge({{"x", tile.x}, {"y", tile.y}});
  tellAllies(alliance->property().leader(),
             {{"chatSysMsgType", chatSysMsgType}, {"text", "chat_mine_ready"}, {"values", what}});
}
