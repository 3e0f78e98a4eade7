// The treasures that the player's maps lead to.
#pragma once

#include <optional>

#include "app/constdef/city/zym_buildDef.h"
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
  treasureMapCtrl();

  // Asks for these pages, counted from 1: MESSAGE_ITEM_TREASUREMAP_INFO_BACK.
  Request sendTreasureMapByRange(int firstPage, int lastPage);
  // Nothing before the page was asked for.
  std::optional<TreasureMap> getTreasureMapDataByIndex(int page) const;
  // Moves the treasure to another tile: MESSAGE_ITEM_TREASUREMAP_REFRESH_BACK.
  Request sendRefresh(int page);
  // What lies in the ground: {x, y, quality} each.
  Table treasures() const;
  // An army has dug there: what it finds, [{id, num}]. The map is used up.
  Table dig(CityTile tile);
  static constexpr double kDigging = 60;  // seconds

  // Where the player goes to.
  void saveTreasureMapPos(const Table& pos) { pos_ = pos; }

 private:
  void bury(Table map);
  void dropExpired();
  double count() const;

  Table maps_;     // {quality, x, y, endTime, refreshTime}, in the order of the pages
  int known_ = 0;  // pages that were asked for
  Table pos_;
  TimerId expiry_ = 0;
};
