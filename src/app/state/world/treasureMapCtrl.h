// The treasures that the player's maps lead to.
#pragma once

#include <optional>

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct TreasureMap : Record {
  RECORD(TreasureMap)
  FIELD(int, quality)  // 1 to 5 stars
  FIELD(double, disappearLeftTime)
  FIELD(int, x)
  FIELD(int, y)
  FIELD(bool, isMarch)  // whether the player's army is on its way there
  FIELD(bool, isEndCD)  // whether the treasure can be moved again
  FIELD(double, refreshLeftTime)
  // The direction from the city: 1 to 8, anticlockwise from the east.
  FIELD(int, treasureMapType)
};

class treasureMapCtrl : public PlayerModule {
 public:
  // Requests these pages, counted from 1. Answered by MESSAGE_ITEM_TREASUREMAP_INFO_BACK.
  static constexpr Question<void(int firstPage, int lastPage)> sendTreasureMapByRange{
      "treasureMapCtrl.sendTreasureMapByRange"};
  // Returns nothing until the page has been requested.
  std::optional<TreasureMap> getTreasureMapDataByIndex(int page) const;
  // Moves the treasure to another tile. Answered by MESSAGE_ITEM_TREASUREMAP_REFRESH_BACK.
  static constexpr Order<void(int page)> sendRefresh{"treasureMapCtrl.sendRefresh"};
  // The treasures that are still buried: {x, y, quality} each.
  Table treasures() const;

  // Remembers the treasure that the player has gone to see on the map.
  void saveTreasureMapPos(const Table& pos) { pos_ = pos; }

 private:
  Table pos_;
};
