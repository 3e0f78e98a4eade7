#include "app/state/alliance/allianceBWList.h"

#include "app/constdef/alliance/allianceDef.h"
#include "app/state/base/records.h"

PLAYER_MODULE(allianceBWList);

namespace {

constexpr double kBlackScore = 5000, kWhiteScore = 2000;

}  // namespace

std::optional<int> allianceBWList::isInBWList(const Value& aid) const {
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

Request allianceBWList::addAllianceBWList(const Value& aid, int bwType) {
  return ask("allianceBWList.addAllianceBWList", {aid, bwType});
}

Request allianceBWList::delAllianceBWList(const Value& aid, int bwType) {
  return ask("allianceBWList.delAllianceBWList", {aid, bwType});
}
