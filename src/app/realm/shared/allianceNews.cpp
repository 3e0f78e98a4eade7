/*
 * Keeps two bounded histories, the alliance log and the list of battles, both newest first. Log
 * entries pass through `insert`, which makes sure that a notice is present, finds the entry's
 * place by time and trims the oldest others. The battle list belongs to `allianceLog`; the
 * `founded` callback empties it, while `clear` leaves it alone.
 */
#include "app/realm/shared/allianceNews.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/records.h"

namespace {

const FeatureEntry<AllianceChange> allianceChange(
    {.founded = [] { module<allianceLog>().getBattles().clear(); },
     .getOwned = [] { return module<allianceLog>().getBattles(); },
     .topic = "battles"});

List<AllianceLogRecord> logs() { return records("allianceLog")["logs"]; }

}  // namespace

static bool isNotice(const AllianceLogRecord& log) { return log.tp() == gALogType::NOTICE; }

// The log always contains the notice, however old it is, because officers change it there.
static void insert(int type, const Table& data, std::optional<double> happened = {}) {
  // `setNotice` calls back into this function with NOTICE, which skips this test, so the recursion
  // ends after one step.
  if (type != gALogType::NOTICE && std::ranges::none_of(logs().table.values(), isNotice))
    allianceNews::setNotice(module<allianceMgr>().getAllianceProperty("notice").text());
  const double time = happened.value_or(serviceFunctions::systemTime());
  // An entry goes before those of equal time: with times 90, 70 and 50, a new 70 takes place 2.
  int place = 1;
  while (place <= logs().size() && logs()[place].time() > time) ++place;
  logs().table.insert(place, Table{{"time", time}, {"tp", type}, {"data", data}});
  // If the notice is the oldest entry, it is passed over and the entry before it goes instead.
  for (int i = logs().size(); logs().size() > gConstValue::ALLIANCE_LOG_MAX_COUNT; --i)
    if (!isNotice(logs()[i])) logs().table.remove(i);
}

void allianceNews::add(int type, const Table& data, std::optional<double> time) {
  insert(type, data, time);
  push("MESSAGE_ALLIACNE_LOG_ADD_SUCCESS");
}

void allianceNews::addBattle(const Table& battle) {
  Table record = battle.copy();
  record.set("time", serviceFunctions::systemTime());
  Table battles = module<allianceLog>().getBattles();
  battles.insert(1, record);
  while (battles.size() > gConstValue::ALLIANCE_BATTLE_RECORD_COUNT) battles.remove(battles.size());
}

// Replaces the notice, because the log has only one.
void allianceNews::setNotice(const std::string& content) {
  for (int i = logs().size(); i > 0; --i)
    if (isNotice(logs()[i])) logs().table.remove(i);
  insert(gALogType::NOTICE, {{"content", content}});
}

void allianceNews::clear() { logs().table.clear(); }

void allianceNews::begin(const Member& newcomer) {
  clear();
  // The log is empty here, so `insert` first restores the notice, then puts this entry in front of
  // it.
  insert(gALogType::JOIN_ALLIANCE, {{"user", newcomer.uinfo().nickName()}});
}
