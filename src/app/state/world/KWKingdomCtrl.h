// The throne of the player's kingdom.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/base/records.h"

class KWKingdomCtrl : public PlayerModule {
 public:
  Table getInfo() const { return records("kingdom"); }  // what the server has told of the kingdom
  // Whether the player holds the throne only until they have named a king.
  bool isProxyKing() const { return records("kingdom")["isProxyKing"].isTrue(); }
  // The name of the player's kingdom, such as "Saltmarsh"; `isWithId` adds its number.
  std::string getKingdomName(bool isWithId = false) const;
  int getKingdomCastaleModel() const;  // the number that says how the palace looks

  // Hands the throne over, which only a proxy king can do. Answered by
  // MESSAGE_SERVER_KINGDOMWAR_KINGDOMUSR_CHANGED.
  static constexpr Order<void(PlayerId uid)> appiontKing{"KWKingdomCtrl.appiontKing"};
};
