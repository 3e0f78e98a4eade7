// The marches that come at the player, as the watch tower lists them.
#pragma once

#include <optional>
#include <string_view>

#include "app/constdef/ids.h"
#include "app/state/world/marchQueue.h"

class WatchTowerQueueMgr {
 public:
  // The tables of marches are the map's own.
  WatchTowerQueueMgr(Table marches, Table soulMarches);

  // By id, the first to arrive first; the invitations to escort a cart are among them, by who
  // invites.
  Table getAllWatchTowerQueue() const;
  std::optional<MarchQueue> getWatchTowerData(MarchId id) const;
  // Whether the march goes to the player or to what he holds; members of a rally count with it,
  // except those who join the player's.
  bool isMeant(const MarchQueue& march) const;
  // Whether the march is on its way there, and the tower sees it.
  bool isIncoming(const MarchQueue& march) const;

  // ---- the red frame that warns of marches
  bool judgeCouldWarning(const MarchQueue& march) const;
  bool isRedFrm() const;
  // Counts them anew, when marches have come, changed or gone.
  void countRedFrm();
  // The player ignores all that are in the list.
  void addRecordQ(const Table& listed);
  // How many marches keep up a warning; "frm" is the red frame.
  void addCount(std::string_view warning);
  void decreaseCount(std::string_view warning);
  // "add" when the player ignores a march, "sub" when he no longer does.
  void controlRecordQ(MarchId id, std::string_view action);

  // ---- the army of souls that the alliance's Rome event sends
  Table getRomanWatchTowerQueue() const { return soulMarches_; }
  bool isIgnoreRomanSoul() const;
  void ignoreRomanSoul();  // for good

 private:
  bool isAtGarrisonOf(long long uid, const MarchQueue& march) const;

  Table marches_, soulMarches_;
  int frmCount_ = 0;
};
