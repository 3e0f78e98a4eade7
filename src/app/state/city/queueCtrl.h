// Whatever of the player's takes time: building, training, research, healing.
#pragma once

#include <optional>

#include "app/common/tables/featureEntry.h"
#include "app/state/base/countdown.h"
#include "app/state/base/playerModule.h"

struct Queue : Record {
  RECORD(Queue)
  FIELD(int, qtype)  // gQueueTypeDef
  FIELD(double, totaltime)
  FIELD(double, finishTime)  // server time
  FIELD(Table, data)         // what the queue works on; the fields depend on its type
  FIELD(bool, isHelpAsked)
  double getRemainTime() const;
  double getFinishTime() const { return finishTime(); }
};

// What hangs on queues. The realm enters what comes of those that end or are given up.
struct QueueWork {
  void (*began)(const Queue&) = nullptr;
  void (*ended)(const Queue&, bool isCancelled) = nullptr;
};

class queueCtrl : public PlayerModule {
 public:
  // The queue that runs, or nothing.
  std::optional<Queue> queryQueue(int qtype) const;
  // Whether the alliance may still be asked to help with the queue.
  bool isNeedReqHelp(int qtype) const;

  // How many works of that kind have ended or been given up: a gQueueTypeDef, or a building's id
  // for all who build there.
  double countEnded(int kind) const;
  // The order is about one work there: for the next it is another.
  static Request orderOnWork(int kind, const Request& order);
  // Likewise, if it begins one. What is done at once could be done again, and paid twice.
  static Request orderOfWork(int kind, int operateMode, const Request& order);

  // The last minutes of building and research are free.
  bool endsFree(int qtype) const;
  // The price in gold for ending the queue at once.
  double getSpeedUpGold(int qtype, bool isMaterialFactory = false) const;

  // ---- requests
  // SPEEDUP_TYPE: gold at any time, free once little time is left.
  Request speedUpQueueReq(int qtype, int speedUpType);
  // Gives the queue's work up. Half of what it cost comes back.
  Request cancelQueueReq(int qtype);
};
