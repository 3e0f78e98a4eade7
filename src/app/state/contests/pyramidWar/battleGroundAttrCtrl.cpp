#include "app/state/contests/pyramidWar/battleGroundAttrCtrl.h"

#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/putOff.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {

constexpr int kMostTalents = 2;  // that a player chooses himself
constexpr int kCheerTalent = 1;  // the kind that nobody chooses

}  // namespace

bool battleGroundAttrCtrl::isCheerWinner() const {
  const long long own = module<allianceMgr>().getOwnAid();
  return own && module<allianceWarCtrl>().getIsPyramidPostSeasonCheerWinAid().num() == double(own);
}

Table battleGroundAttrCtrl::getPyramidBattleAttr() const {
  return kingdom_ == module<lordInfoCtrl>().getCurrentKid() ? active_ : Table();
}

Request battleGroundAttrCtrl::reqSetBattleGroundAttribute(int place) {
  return putOff("battleGroundAttrCtrl.reqSetBattleGroundAttribute", std::tie(place),
                [this](int place) {
                  const Table talents = pyramidWarltCtrl::getPyramidWarTalentData();
                  const Table active = getPyramidBattleAttr();
                  const bool isAllowed = worldMapDefine::isInPyramid() && place >= 1 &&
                                         place <= talents.size() &&
                                         talents[place]["type"].integer() != kCheerTalent &&
                                         active.size() < kMostTalents && !placeOfId(active, place);
                  if (!isAllowed) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  active_ = active.copy();
                  active_.push(place);
                  kingdom_ = module<lordInfoCtrl>().getCurrentKid();
                  answer("MESSAGE_SERVER_PYRAMIDBATTLE_TALENT_INFO_UPDATE");
                });
}
