#include "app/state/alliance/allianceLog.h"

#include <algorithm>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/base/putOff.h"
#include "app/state/others/realmWorld.h"
#include "engine/system/clock.h"

PLAYER_MODULE(allianceLog);

static const FeatureEntry<AllianceChange> allianceChange(
    {.founded = [] { module<allianceLog>().getBattles().clear(); },
     .getOwned = [] { return module<allianceLog>().getBattles(); }});

allianceLog::allianceLog() {
  Table file = realm("allianceLog");
  std::vector<Value> logs = file["logs"].table().values();
  std::ranges::stable_sort(
      logs, [](const Value& a, const Value& b) { return a["time"].num() > b["time"].num(); });
  logs_ = Table::listOf(logs);
  battles_ = file["battles"].table();
}

List<AllianceLogGroup> allianceLog::getLogList() const {
  List<AllianceLogGroup> groups;
  std::string day;
  for (const AllianceLogRecord& log : logs_) {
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
  logs_.table.insert(1,
                     Table{{"time", serviceFunctions::systemTime()}, {"tp", type}, {"data", data}});
  while (logs_.size() > gConstValue::ALLIANCE_LOG_MAX_COUNT) logs_.table.remove(logs_.size());
}

void allianceLog::add(int type, const Table& data) {
  insert(type, data);
  announce("MESSAGE_ALLIACNE_LOG_ADD_SUCCESS");
}

void allianceLog::addBattle(const Table& battle) {
  Table record = battle.copy();
  record.set("time", serviceFunctions::systemTime());
  battles_.insert(1, record);
}

// There is only ever one notice.
void allianceLog::setNotice(const std::string& content) {
  for (int i = logs_.size(); i > 0; --i)
    if (logs_[i].tp() == gALogType::NOTICE) logs_.table.remove(i);
  insert(gALogType::NOTICE, {{"content", content}});
}

void allianceLog::clear() { logs_ = {}; }

void allianceLog::begin(const Member& newcomer) {
  clear();
  insert(gALogType::JOIN_ALLIANCE, {{"user", newcomer.uinfo().nickName()}});
}

Request allianceLog::reqAllianceLogData() {
  return putOff("allianceLog.reqAllianceLogData",
                [this] { answer("MESSAGE_ALLIACNE_GET_LOG_SUCCESS"); });
}

Request allianceLog::reqBattleRecord(const Value& aid, int index) {
  return putOff(
      "allianceLog.reqBattleRecord", std::tie(aid, index), [this](const Value& aid, int index) {
        Table page, history{{"msglist", page}};
        int first = (index - 1) * gConstValue::ALLIANCE_BATTLE_RECORD_GET_COUNT + 1;
        int last = first + gConstValue::ALLIANCE_BATTLE_RECORD_GET_COUNT - 1;
        bool isOwn = aid.num() == module<realmWorld>().own().minfo().aid();
        int count = isOwn ? battles_.size() : 0;
        for (int i = first; i <= std::min(last, count); ++i) page.push(battles_[i]);
        if (count > last) history.set("nextindex", index + 1);
        answer("MESSAGE_ALLIANCE_GET_WAR_HISTORY_SUCCESS", {{"historyList", history}}, index);
      });
}
