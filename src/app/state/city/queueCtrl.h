// The player's jobs that take time: building, training, research, healing.
#pragma once

#include <optional>

#include "app/common/tables/featureEntry.h"
#include "app/state/base/countdown.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct Queue : Record {
  RECORD(Queue)
  FIELD(int, qtype)  // gQueueTypeDef
  FIELD(double, totaltime)
  FIELD(double, finishTime)  // server time
  FIELD(Table, data)         // what the queue works on; fields depend on its type
  FIELD(bool, isHelpAsked)
  double getRemainTime() const;
  double getFinishTime() const { return finishTime(); }
};

// Called when a queue begins, ends or is given up. The realm registers here what follows from that.
struct QueueWork {
  void (*began)(const Queue&) = nullptr;
  void (*ended)(const Queue&, bool isCancelled) = nullptr;
};

class queueCtrl : public PlayerModule {
 public:
  std::optional<Queue> queryQueue(int qtype) const;
  // Whether the alliance may still be asked to help with the queue.
  bool isNeedReqHelp(int qtype) const;

  // How many jobs of a kind have ended or been given up. `kind` is a gQueueTypeDef, or the number
  // for the jobs at one building, see buildPlots::workOn.
  double countEnded(int kind) const;

  // Whether the player can end the queue for free now, as in the last minutes of building and
  // research.
  bool endsFree(int qtype) const;
  // The price in gold for ending the queue immediately.
  double getSpeedUpGold(int qtype, bool isMaterialFactory = false) const;

  // ---- requests
  // `speedUpType` is a SPEEDUP_TYPE: for gold at any time, or free once little time is left.
  Request speedUpQueueReq(int qtype, int speedUpType);
  // Gives up the queue's work. Half of its cost is refunded.
  Request cancelQueueReq(int qtype);

  // ---- the orders that the functions above send. `ended` is how many jobs of that kind have
  // ended, so that an order can be repeated for the next job. `end` is when the job that the player
  // sees will end.
  static constexpr Order<void(int qtype, int speedUpType, int ended, Shown<double> end)> speedUp{
      "queueCtrl.speedUpQueueReq"};
  static constexpr Order<void(int qtype, int ended, Shown<double> end)> cancel{
      "queueCtrl.cancelQueueReq"};
};
