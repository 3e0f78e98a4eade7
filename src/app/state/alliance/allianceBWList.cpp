/*
 * Tells which list holds an alliance from the records, and keeps the detailed lists for display in
 * bwDetailList. The two are separate: bwDetailList is filled by a request, and changed here only
 * after a successful answer.
 */
#include "app/state/alliance/allianceBWList.h"

#include "app/constdef/alliance/allianceDef.h"
#include "app/state/base/records.h"

PLAYER_MODULE(allianceBWList);

namespace {

constexpr double kBlackScore = 5000, kWhiteScore = 2000;

void drop(Table list, AllianceId aid) {
  // Runs from the end, because removing an entry moves the later ones down and a forward loop
  // would skip the next one.
  for (int i = list.size(); i > 0; --i)
    if (aid == list[i]["aid"]) list.remove(i);
}

}  // namespace

std::optional<int> allianceBWList::isInBWList(AllianceId aid) const {
  const Value type = records("allianceBWList").byId(aid);
  return type.isNothing() ? std::nullopt : std::optional(type.integer());
}

double allianceBWList::getScoreCost(int bwType) const {
  // Every type other than BLACK costs the white list's score.
  return bwType == gAllianceBWListType::BLACK ? kBlackScore : kWhiteScore;
}

Request allianceBWList::getAllianceBWDetailList() {
  // After a failed request the former lists stay as they were.
  return readDetails().then([this](const Answer& answer) {
    if (answer.isDone()) bwDetailList = answer.data;
  });
}

// When the server has removed the alliance, removes it from `bwDetailList` too, since requesting
// the lists again may take a while.
Request allianceBWList::delAllianceBWList(AllianceId aid, int bwType) {
  return remove(aid, bwType).then([this, aid](const Answer& answer) {
    if (!answer.isDone()) return;
    drop(bwDetailList.blackList(), aid);
    drop(bwDetailList.whiteList(), aid);
  });
}
