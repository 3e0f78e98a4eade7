// The player's own profile, and requests about other lords.

#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/lordDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/battles/armyAdditions.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCell.h"

namespace {

constexpr int kSearchPage = 20;
constexpr double kGoldOfSpar = 10;

const Rule look(
    lordInfoCtrl::getLordInfoByUid, [](PlayerId uid, KingdomId, const Value& clientData) -> Answer {
      const auto lord = module<realmWorld>().lord(uid);
      if (!lord)
        return {"MESSAGE_LORDINFO_BY_UID", {{"err", gErrDef::Err_UID_NOT_LEGAL}}, clientData};
      const lordInfoCtrl& own = module<lordInfoCtrl>();
      const bool isOwn = lord->minfo().uid() == own.getBaseInfo().uid();
      return {"MESSAGE_LORDINFO_BY_UID",
              {{"lord", isOwn ? own.getLordInfo() : lordInfoOf(*lord)}},
              clientData};
    });

const Rule search(lordInfoCtrl::searchLordInKingdomReq,
                  [](const std::string& text, int startIndex, int searchType) {
                    const realmWorld& world = module<realmWorld>();
                    const Member own = world.own();
                    auto isFound = [&](const Member& lord) {
                      return lord.minfo().uid() != own.minfo().uid() && !lord.uinfo().sourceKid() &&
                             (searchType != lordSearchType::ALLIANCE_MEMBER ||
                              lord.minfo().aid() == own.minfo().aid()) &&
                             isNameFound(lord.uinfo().nickName(), text);
                    };
                    Table page, data{{"uinfolist", page}};
                    int found = 0;
                    for (const Member& lord : world.lords()) {
                      if (!isFound(lord) || ++found < startIndex) continue;
                      if (page.size() == kSearchPage) {
                        data.set("nextindex", startIndex + kSearchPage);
                        break;
                      }
                      page.push(lord.uinfo());
                    }
                    return Answer("MESSAGE_ITEM_LORD_SEARCH_BACK", {{"data", data}},
                                  Table{{"text", text}, {"from", startIndex}});
                  });

const Rule sparToGold(lordInfoCtrl::reqExchangeSparToGold, [](double num, bool) -> Answer {
  if (num <= 0 || !playerGoods::pay(gIDDef::SPAR, num)) return refusal(gErrDef::Err_SPAR_NOT_REACH);
  playerGoods::gain(gIDDef::GOLD, num * kGoldOfSpar);
  return {};
});

// Returns the ids of the heroes who lead that army of the player.
Table heroesOf(MarchId marchId) {
  Table ids;
  if (const auto march = module<KingdomMapCell>().localQueueMgr.getQueue(marchId))
    for (const Value& hero : march->from()["heros"].table().byId(ownUid()).table().values())
      ids.push(hero["id"]);
  return ids;
}

const Rule warBonuses(lordInfoCtrl::reqCaptainWarPlus, [](PlayerId uid, MarchId marchId) {
  if (!module<realmWorld>().lord(uid)) return Answer(Table{{"err", gErrDef::Err_UID_NOT_LEGAL}});
  return Answer(Table{{"rspData", uid == Value(ownUid())
                                      ? armyAdditions::ofCaptain(heroesOf(marchId))
                                      : records("lordInfo")["warPlus"].table().deepCopy()}});
});

}  // namespace
