#include "app/state/alliance/allianceLog.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/base/records.h"
#include "engine/system/clock.h"

PLAYER_MODULE(allianceLog);

static const FeatureEntry<AllianceChange> allianceChange(
    {.founded = [] { module<allianceLog>().getBattles().clear(); },
     .getOwned = [] { return module<allianceLog>().getBattles(); }});

// Newest first.
static List<AllianceLogRecord> logs() { return records("allianceLog")["logs"]; }

Table allianceLog::getBattles() const { return records("allianceLog")["battles"].table(); }

List<AllianceLogGroup> allianceLog::getLogList() const {
  List<AllianceLogGroup> groups;
  std::string day;
  for (const AllianceLogRecord& log : logs()) {
    std::string logDay = formatTime("%Y-%m-%d", log.time());
    if (logDay != day) {
      day = logDay;
      groups.push(Table{{"key", day}, {"data", Table()}});
    }
    groups[groups.size()].data().push(log);
  }
  return groups;
}

void allianceLog::insert(int type, const Table& data) {
  logs().table.insert(
      1, Table{{"time", serviceFunctions::systemTime()}, {"tp", type}, {"data", data}});
  while (logs().size() > gConstValue::ALLIANCE_LOG_MAX_COUNT) logs().table.remove(logs().size());
}

void allianceLog::add(int type, const Table& data) {
  insert(type, data);
  push("MESSAGE_ALLIACNE_LOG_ADD_SUCCESS");
}

void allianceLog::addBattle(const Table& battle) {
  Table record = battle.copy();
  record.set("time", serviceFunctions::systemTime());
  getBattles().insert(1, record);
}

// There is only ever one notice.
void allianceLog::setNotice(const std::string& content) {
  for (int i = logs().size(); i > 0; --i)
    if (logs()[i].tp() == gALogType::NOTICE) logs().table.remove(i);
  insert(gALogType::NOTICE, {{"content", content}});
}

void allianceLog::clear() { logs().table.clear(); }

void allianceLog::begin(const Member& newcomer) {
  clear();
  insert(gALogType::JOIN_ALLIANCE, {{"user", newcomer.uinfo().nickName()}});
}

Request allianceLog::reqAllianceLogData() { return ask("allianceLog.reqAllianceLogData"); }

Request allianceLog::reqBattleRecord(const Value& aid, int index) {
  return ask("allianceLog.reqBattleRecord", {aid, index});
}
