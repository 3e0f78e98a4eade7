/*
 * Answers questions about an alliance's members and sets up the buttons under their list. It keeps
 * no state: each call reads the game's modules anew, so callers have to ask again after a change.
 */
#include "app/game/alliance/allianceMembers/memberLists.h"

#include "app/common/language/i18n.h"
#include "app/common/strings/ascii.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceScience.h"
#include "app/state/allianceWorks/famousCityCtrl.h"
#include "app/state/world/KWKingdomCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {

constexpr int kProxyHours = 7;  // how long a proxy king has to name the king

}  // namespace

// ---- contents of the lists

bool memberLists::isOwn(AllianceId aid) {
  const allianceMgr& alliances = module<allianceMgr>();
  // Tests membership first, so that without an alliance the answer is false whatever id is
  // compared.
  return alliances.hasJoinAlliance() && aid.num() == alliances.getOwnAid();
}

bool memberLists::isNamed(const Member& member, std::string_view text) {
  // An empty text is found at position 0 of every name, so it matches all members.
  return ascii::lowered(member.getProperty("nickName").text()).find(ascii::lowered(text)) !=
         std::string::npos;
}

List<OfficerPost> memberLists::officerPosts(AllianceId aid) {
  const memberMgr& members = module<memberMgr>();
  bool isAtWar = worldMapDefine::isInWar() || worldMapDefine::isInKingdomBattle();
  if (isOwn(aid)) return isAtWar ? members.getBattlefieldOfficerData() : members.getOfficer();
  return members.officersOf(aid);
}

// ---- around the list

std::string memberLists::notice() {
  // A proxy king who can also appoint in cities sees only the king's notice.
  if (module<KWKingdomCtrl>().isProxyKing()) return i18n("common_text_3208", {{"h", kProxyHours}});
  return module<famousCityCtrl>().canAppoint() ? i18n("city_text_44") : "";
}

bool memberLists::mayInvite() { return allianceDesRead::checkRank(gAllianceRank::R4); }

void memberLists::showBottomButtons(const Node& bar, double rankInfoX) {
  Node& invite = bar.at("Button_invite");
  invite.setVisible(mayInvite());
  // Computed from the layout's position and not from the button's current one, so repeated calls
  // give the same place: with 300 for the layout and Button_invite at 100, it is 200.
  bar.at("Button_rankInfo").setX(mayInvite() ? rankInfoX : (invite.x() + rankInfoX) / 2);
  // The screen behind this button needs the data of the alliance's science.
  bar.at("Button_help").setVisible(!module<allianceScience>().getScienceGroup().isEmpty());
}
