// The marches headed for the player, as the watch tower lists them.
#pragma once

#include <optional>
#include <string_view>

#include "app/constdef/ids.h"
#include "app/state/world/marchQueue.h"

class WatchTowerQueueMgr {
 public:
  // The tables of marches are shared with `KingdomMapCell`.
  WatchTowerQueueMgr(Table marches, Table soulMarches);

  // By id, in order of arrival. Includes the invitations to escort a cart, by the inviter's uid.
  Table getAllWatchTowerQueue() const;
  std::optional<MarchQueue> getWatchTowerData(MarchId id) const;
  // Whether the march is directed at the player or at a place where they have soldiers. Armies that
  // joined a rally don't count separately, except those that joined the player's own.
  bool isMeant(const MarchQueue& march) const;
  // Whether the march is still on its way to its target, and the watch tower can see it.
  bool isIncoming(const MarchQueue& march) const;

  // ---- the red frame that warns of marches
  bool judgeCouldWarning(const MarchQueue& march) const;
  bool isRedFrm() const;
  // Recounts the marches that cause a warning; call this when marches have been added, changed or
  // removed.
  void countRedFrm();
  // Switches off the warnings of all listed marches.
  void addRecordQ(const Table& listed);
  // Change the number of marches that cause a warning. `warning` is "frm", for the red frame.
  void addCount(std::string_view warning);
  void decreaseCount(std::string_view warning);
  // `action` is "add" when the player ignores a march, and "sub" when they no longer do.
  void controlRecordQ(MarchId id, std::string_view action);

  // ---- the army of souls that the alliance's Rome event sends
  Table getRomanWatchTowerQueue() const { return soulMarches_; }
  bool isIgnoreRomanSoul() const;
  void ignoreRomanSoul();  // switches off the warning for good

 private:
  bool isAtGarrisonOf(long long uid, const MarchQueue& march) const;

  Table marches_, soulMarches_;
  int frmCount_ = 0;
};
