/*
 * Decides whether the player meets a condition by passing it to the module that knows the answer.
 * A kind without a case counts as not met.
 */
#include "app/state/chat/condParser.h"

#include "app/constdef/condTypeDef.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/city/cityBase.h"

bool condParser::verify(int condtype, const Value& condvalue) {
  // A lambda, so that the member record is read only for the two conditions on rank.
  auto rank = [] { return module<memberMgr>().getOwnMember().minfo().rank(); };
  switch (condtype) {
    case gCondType::castlelv:
      return playerCity().getCastleLv() >= condvalue.num();
    case gCondType::allianceRank:
      return rank() >= condvalue.num();
    case gCondType::allianceRankEqual:
      return rank() == condvalue.num();
    case gCondType::allianceInShield:
      // Being on the shield list is what meets this condition; a menu entry for unblocked
      // alliances needs the opposite answer.
      return module<allianceMsg>().isAllianceInShieldList(condvalue);
    case gCondType::playerInShiled:
      return module<chatCtrl>().isShielded(condvalue);
    case gCondType::alliancePermission:
      return module<permissionCtrl>().checkPermission(condvalue.integer());
    case gCondType::playerInAllianceShiled:
      return module<allianceMsg>().isLordInShieldList(condvalue);
  }
  return false;
}
