/*
 * Reads the alliance's battles and logs from the records and groups the logs by day in one pass.
 */
#include "app/state/alliance/allianceLog.h"

#include "app/state/base/records.h"
#include "engine/system/clock.h"

PLAYER_MODULE(allianceLog);

Table allianceLog::getBattles() const { return records("allianceLog")["battles"].table(); }

List<AllianceLogGroup> allianceLog::getLogList() const {
  List<AllianceLogGroup> groups;
  std::string day;
  for (const AllianceLogRecord& log : List<AllianceLogRecord>(records("allianceLog")["logs"])) {
    std::string logDay = formatTime("%Y-%m-%d", log.time());
    // Compares with the previous log only, so logs of one day must be adjacent to share a group.
    if (logDay != day) {
      day = logDay;
      groups.push(Table{{"key", day}, {"data", Table()}});
    }
    // Lists count from 1, so size() is the index of the group opened last.
    groups[groups.size()].data().push(log);
  }
  return groups;
}
