// The treasures that the player's maps lead to.
#pragma once

#include <optional>

#include "app/state/base/playerModule.h"

struct TreasureMap : Record {
  RECORD(TreasureMap)
  FIELD(int, quality)  // 1 to 5 stars
  FIELD(double, disappearLeftTime)
  FIELD(int, x)
  FIELD(int, y)
  FIELD(bool, isMarch)  // somebody of the player's is on his way there
  FIELD(bool, isEndCD)  // the treasure can be moved again
  FIELD(double, refreshLeftTime)
  FIELD(int,
        treasureMapType)  // 1 to 8: where it lies from the city, against the clock from the east
};

class treasureMapCtrl : public PlayerModule {
 public:
  // Asks for these pages, counted from 1: MESSAGE_ITEM_TREASUREMAP_INFO_BACK.
  Request sendTreasureMapByRange(int firstPage, int lastPage);
  // Nothing before the page was asked for.
  std::optional<TreasureMap> getTreasureMapDataByIndex(int page) const;
  // Moves the treasure to another tile: MESSAGE_ITEM_TREASUREMAP_REFRESH_BACK.
  Request sendRefresh(int page);
  // What lies in the ground: {x, y, quality} each.
  Table treasures() const;

  // Where the player goes to.
  void saveTreasureMapPos(const Table& pos) { pos_ = pos; }

 private:
  Table pos_;
};
