// The log of the player's alliance, and the history of its battles.

#include <algorithm>

#include "app/constdef/constValue.h"
#include "app/realm/alliance/members.h"
#include "app/realm/base/rule.h"
#include "app/state/alliance/allianceLog.h"

namespace {

const Rule log(allianceLog::reqAllianceLogData,
               [] { return Answer("MESSAGE_ALLIACNE_GET_LOG_SUCCESS"); });

const Rule battles(allianceLog::reqBattleRecord, [](AllianceId aid, int index) -> Answer {
  constexpr int kPage = gConstValue::ALLIANCE_BATTLE_RECORD_GET_COUNT;
  // Only the player's own alliance has battles here; for another one the page is empty.
  const Table all = aid == ownMember().minfo().aid() ? module<allianceLog>().getBattles() : Table();
  // Pages and battles count from 1. If a page held 10, index 2 would cover battles 11 to 20, and
  // `nextindex` would be 3 with 25 battles but missing with 20.
  const int last = index * kPage;
  Table page, history{{"msglist", page}};
  for (int i = last - kPage + 1; i <= std::min(last, all.size()); ++i) page.push(all[i]);
  if (all.size() > last) history.set("nextindex", index + 1);
  return {"MESSAGE_ALLIANCE_GET_WAR_HISTORY_SUCCESS", {{"historyList", history}}, index};
});

}  // namespace
