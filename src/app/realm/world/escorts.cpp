// Players who ask the player to escort their carts.

#include <optional>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/world/escortDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/hasChanged.h"
#include "app/realm/world/deliveries.h"
#include "app/realm/world/marchEnd.h"
#include "app/state/base/recordWrites.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/escortAssistCtrl.h"
#include "app/state/world/escortCtrl.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/marchQueue.h"
#include "app/state/world/realmMap.h"

namespace {

// Returns the invitation as a march, with the data of the inviter.
MarchQueue invitationOf(const Value& row, const Member& lord, const MapObject& city) {
  return Table{{"id", row["uid"]},
               {"uid", row["uid"]},
               {"queueType", gMapMoveLineServerType::moveLineTypeEscort},
               {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
               {"statusStartTime", row["startTime"]},
               {"statusEndTime", row["endTime"]},
               {"data", Table{{"cartLv", row["cartLv"]}}},
               {"from", Table{{"uid", row["uid"]},
                              {"name", lord.uinfo().nickName()},
                              {"allianceAbb", lord.uinfo().allianceAbbr()},
                              {"aid", city.aid()},
                              {"headid", lord.uinfo().iconID()},
                              {"avatar", lord.uinfo().avatar()},
                              {"level", city.lv()},
                              {"x", city.x()},
                              {"y", city.y()}}}};
}

// A new game's file names the inviters only by their ids.
const FeatureEntry<RecordsBeginning> toldInShort(
    {"escort", [](Table told) {
       const Table rows = told["invitations"].table();
       if (rows.size() == 0) return;
       Table invitations;
       for (const Value& row : rows.values()) {
         const auto lord = module<realmWorld>().lord(row["uid"]);
         const auto city = module<realmMap>().city(row["uid"]);
         if (lord && city) invitations.setById(row["uid"], invitationOf(row, *lord, *city));
       }
       told.set("invitations", invitations);
     }});

Table invitations() { return module<escortAssistCtrl>().getInvitations(); }

void remove(PlayerId uid) {
  invitations().setById(uid, {});
  push("MESSAGE_SERVER_WATCHTOWER_REMOVEINFO", {{"indexID", uid}});
}

// The cart waits for the player's army as long as it would have waited for an answer.
const Rule accept(escortAssistCtrl::reqAcceptAssist, [](PlayerId uid) -> Answer {
  MarchQueue invitation = invitations().byId(uid).table();
  if (invitation.id() == 0 || module<escortCtrl>().isReachAssistLimit())
    return refusal(kHasChanged);
  invitation.data().set("isAccepted", true);
  return {"MESSAGE_SERVER_ESCORT_WATCHTOWER_INVITE_ACCEPTED", {{"data", Table{{"uid", uid}}}}};
});

const Rule reject(escortAssistCtrl::reqRejectAssist, [](PlayerId uid) {
  if (invitations().byId(uid).isTable()) remove(MarchQueue(invitations().byId(uid)).id());
  return Answer();
});

std::optional<MarchQueue> escortOf(const MarchQueue& invitation) {
  if (!invitation.data()["isAccepted"].isTrue()) return {};
  const Table city = invitation.from();
  for (const MarchQueue& march : module<KingdomMapCell>().ownMarches())
    if (march.queueType() == gMapMoveLineServerType::moveLineTypeEscortAssist &&
        march.isHeadingFor(city["x"].integer(), city["y"].integer()) &&
        march.statusStartTime() >= invitation.statusStartTime())
      return march;
  return {};
}

// When an escort has set out, adds it to the day's count, which is limited, and notes the level of
// the cart in the march.
void noteEscorts() {
  Table state = records("escort");
  for (const Table::Entry& e : invitations()) {
    const MarchQueue invitation = e.value;
    const auto escort = escortOf(invitation);
    if (!escort) continue;
    state.set("assists", state["assists"].num() + 1);
    escort->data().set("cartLv", invitation.data()["cartLv"]);
    remove(invitation.id());
  }
}

// The player whose cart was escorted shares what it brings: the better the cart, the more. Calls
// `noteEscorts` first, in case the player left the game as soon as the army had set out.
const FeatureEntry<MarchEnd> thanks(
    {gMapMoveLineServerType::moveLineTypeEscortAssist, [](MarchQueue march) {
       constexpr double kOfFirstCart = 10000;
       noteEscorts();
       const double cart = march.data()["cartLv"].num();
       if (march.uid() != ownUid() || cart <= 0) return;
       Table goods;
       for (int id : {gIDDef::FOOD, gIDDef::WOOD})
         goods.push(Table{{"id", id}, {"num", kOfFirstCart * cart}});
       bringGifts(march.to(), goods);
     }});

// Allies ask the player to escort their carts, as many a day as the player may escort. A player
// with a low castle isn't asked.
const FeatureEntry<Clockwork> others({[](double before, double now) {
  constexpr double kPause = 86400.0 / ESCORT_ASSIST_DAY_MAX, kPatience = 2 * 3600;
  constexpr int kLevelsOfCart = 6;  // castle levels for each level of the cart
  const auto alliance = ownAlliance();
  if (!timesBetween(before, now, kPause) || !alliance || !invitations().isEmpty() ||
      playerCity().getCastleLv() < ESCORT_CITYLEVEL_MIN)
    return;
  std::vector<Member> allies = module<realmWorld>().members(*alliance);
  std::erase_if(allies, [](const Member& ally) {
    return ally.minfo().uid() == ownUid() || ally.uinfo().cityLevel() < ESCORT_CITYLEVEL_MIN;
  });
  if (allies.empty()) return;
  const Member& ally = allies[std::size_t(now / kPause) % allies.size()];
  const long long uid = ally.minfo().uid();
  const auto city = module<realmMap>().city(uid);
  if (!city) return;  // the city may be missing in a damaged saved game
  const Table asked{{"uid", uid},
                    {"cartLv", ally.uinfo().cityLevel() / kLevelsOfCart},
                    {"startTime", now},
                    {"endTime", now + kPatience}};
  invitations().setById(uid, invitationOf(asked, ally, *city));
  push("MESSAGE_SERVER_WATCHTOWER_ADDINFO", {{"indexID", uid}, {"data", invitations().byId(uid)}});
}});

const FeatureEntry<Clockwork> time({[](double before, double now) {
  Table state = records("escort");
  if (!serviceFunctions::isSameDayByServerTimeZone(before, now)) state.set("assists", 0);
  noteEscorts();
  for (const Table::Entry& e : invitations())
    if (const MarchQueue invitation = e.value; invitation.statusEndTime() <= now)
      remove(invitation.id());
}});

}  // namespace
