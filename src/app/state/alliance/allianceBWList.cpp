#include "app/state/alliance/allianceBWList.h"

#include "app/constdef/alliance/allianceDef.h"
#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"

PLAYER_MODULE(allianceBWList);

namespace {

constexpr double kBlackScore = 5000, kWhiteScore = 2000;

void drop(Table list, long long aid) {
  for (int i = list.size(); i > 0; --i)
    if (list[i]["aid"] == Value(aid)) list.remove(i);
}

}  // namespace

std::optional<int> allianceBWList::isInBWList(long long aid) const {
  const Value type = records("allianceBWList").byId(aid);
  return type.isNothing() ? std::nullopt : std::optional(type.integer());
}

double allianceBWList::getScoreCost(int bwType) const {
  return bwType == gAllianceBWListType::BLACK ? kBlackScore : kWhiteScore;
}

Request allianceBWList::getAllianceBWDetailList() {
  return ask("allianceBWList.getAllianceBWDetailList").then([this](const Answer& answer) {
    if (answer.isDone()) bwDetailList = answer.data;
  });
}

Request allianceBWList::delAllianceBWList(long long aid, int bwType) {
  // Removes the alliance from the lists immediately, since reading them again may take a while.
  const Request order = ask("allianceBWList.delAllianceBWList", {aid, bwType});
  order.then([this, aid](const Answer&) {
    if (isInBWList(aid)) return;
    drop(bwDetailList.blackList(), aid);
    drop(bwDetailList.whiteList(), aid);
  });
  return tellLoss(order, "MESSAGE_ALLIACNE_DEL_BWLIST_SUCCESS", {{"aid", aid}, {"bwtype", bwType}});
}
