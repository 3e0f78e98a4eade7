// Calls the alliance to a mine or a rose garden where everybody can work.
#pragma once

#include "app/constdef/tile.h"
#include "app/realm/alliance/members.h"
#include "app/realm/alliance/tellAllies.h"

// Lets the alliance's leader announce in the chat that a place is ready. `what` names the place.
inline void callToPlace(std::string_view chatSysMsgType, Table what, CityTile tile) {
  const auto alliance = ownAlliance();
  if (!alliance) return;
  what.merge({{"x", tile.x}, {"y", tile.y}});
  tellAllies(alliance->property().leader(),
             {{"chatSysMsgType", chatSysMsgType}, {"text", "chat_mine_ready"}, {"values", what}});
}
