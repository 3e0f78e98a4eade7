#include "app/state/contests/pyramidWar/battleGroundAttrCtrl.h"

#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

bool battleGroundAttrCtrl::isCheerWinner() const {
  const long long own = module<allianceMgr>().getOwnAid();
  return own && module<allianceWarCtrl>().getIsPyramidPostSeasonCheerWinAid().num() == double(own);
}

Table battleGroundAttrCtrl::getPyramidBattleAttr() const {
  const Table talents = records("allianceWar")["talents"].table();
  const bool isThere = talents["kingdom"] == module<lordInfoCtrl>().getCurrentKid();
  return isThere ? talents["active"].table().copy() : Table();
}

Request battleGroundAttrCtrl::reqSetBattleGroundAttribute(int place) {
  return tellLoss(ask("battleGroundAttrCtrl.reqSetBattleGroundAttribute", {place}),
                  "MESSAGE_SERVER_PYRAMIDBATTLE_TALENT_INFO_UPDATE");
}
