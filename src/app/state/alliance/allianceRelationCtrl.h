// Allies, friends and enemies of the player's alliance.
#pragma once

#include <optional>

#include "app/state/base/playerModule.h"

// Relations and invitations to an alliance, as the screens read them.
struct AllianceRelations : Record {
  RECORD(AllianceRelations)
  struct Data : Record {
    RECORD(Data)
    FIELD(Table, relationMap)  // {type, aInfo} by alliance id
    FIELD(Table, inviteMap)    // "send" and "recv" -> {t, aInfo} by alliance id
  };
  FIELD(Data, data)
  int getRelationNum(int type) const;  // gAllianceRelationType
  int getSendInviteNum() const { return invites("send").count(); }
  int getRecvInviteNum() const { return invites("recv").count(); }
  bool getSendInvite(long long aid) const { return invites("send").byId(aid).isTable(); }
  int getAlterCount() const { return table["alterCount"].integer(); }  // changes today
  Table invites(Key direction) const { return data().inviteMap()[direction].table(); }
};

class allianceRelationCtrl : public PlayerModule {
 public:
  AllianceRelations getAR() const;                              // a copy of the current relations
  std::optional<int> getRelationTypeWith(long long aid) const;  // gAllianceRelationType
  bool isAlly(long long aid) const;
  int getAllyInviteNum() const;  // received, not answered

  // ---- requests; each change answers MESSAGE_ALLIANCE_RELATION_DATA_CHANGE {err, curType}
  Request reqGetRelations();        // MESSAGE_ALLIANCE_RELATION_GET_SUCCESS
  Request reqGetRelationInvites();  // MESSAGE_ALLIANCE_RELATION_INVITES_GET_SUCCESS
  Request reqInviteAllyAlliance(long long aid);
  Request reqCancelInviteAllyAlliance(long long aid);
  Request reqAcceptAllyAllianceInvite(long long aid);
  Request reqRejectAllyAllianceInvite();  // rejects all received invitations
  Request reqAddFriendlyAlliance(long long aid);
  Request reqAddEnemyAlliance(long long aid);
  Request reqDelRelation(long long aid);
};
