// What happened in the player's alliance, and its battles.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"

struct AllianceLogRecord : Record {
  RECORD(AllianceLogRecord)
  FIELD(double, time)  // server time
  FIELD(int, tp)       // gALogType
  FIELD(Table, data)   // fields depend on `tp`; screens also store translations here
};

// The logs of one day, newest first.
struct AllianceLogGroup : Record {
  RECORD(AllianceLogGroup)
  FIELD(std::string, key)  // the day as it is shown
  FIELD(List<AllianceLogRecord>, data)
};

class allianceLog : public PlayerModule {
 public:
  List<AllianceLogGroup> getLogList() const;  // newest first
  Table getBattles() const;

  // ---- requests
  // MESSAGE_ALLIACNE_GET_LOG_SUCCESS; later entries come as MESSAGE_ALLIACNE_LOG_ADD_SUCCESS.
  static constexpr Question<void()> reqAllianceLogData{"allianceLog.reqAllianceLogData"};
  // MESSAGE_ALLIANCE_GET_WAR_HISTORY_SUCCESS {historyList = {msglist, nextindex}}.
  static constexpr Question<void(AllianceId aid, int index)> reqBattleRecord{
      "allianceLog.reqBattleRecord"};
};
