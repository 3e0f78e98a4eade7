// Allies, friends and enemies of the player's alliance.
#pragma once

#include <optional>

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

// The relations of an alliance and its invitations, as the screens read them.
struct AllianceRelations : Record {
  RECORD(AllianceRelations)
  struct Data : Record {
    RECORD(Data)
    FIELD(Table, relationMap)  // {type, aInfo} by alliance id
    FIELD(Table, inviteMap)    // "send" and "recv": {t: server time, aInfo} by alliance id
  };
  FIELD(Data, data)
  int getRelationNum(int type) const;  // gAllianceRelationType
  int getSendInviteNum() const { return invites("send").count(); }
  int getRecvInviteNum() const { return invites("recv").count(); }
  bool getSendInvite(long long aid) const { return invites("send").byId(aid).isTable(); }
  // How many relations were changed today.
  int getAlterCount() const { return table["alterCount"].integer(); }
  Table invites(Key direction) const { return data().inviteMap()[direction].table(); }
};

class allianceRelationCtrl : public PlayerModule {
 public:
  AllianceRelations getAR() const;                              // a copy of the current relations
  std::optional<int> getRelationTypeWith(long long aid) const;  // gAllianceRelationType
  bool isAlly(long long aid) const;
  int getAllyInviteNum() const;  // received and not yet answered

  // ---- requests; each change is answered by MESSAGE_ALLIANCE_RELATION_DATA_CHANGE {err, curType}
  // MESSAGE_ALLIANCE_RELATION_GET_SUCCESS
  static constexpr Question<void()> reqGetRelations{"allianceRelationCtrl.reqGetRelations"};
  // MESSAGE_ALLIANCE_RELATION_INVITES_GET_SUCCESS
  static constexpr Question<void()> reqGetRelationInvites{
      "allianceRelationCtrl.reqGetRelationInvites"};
  static constexpr Order<void(long long aid)> reqInviteAllyAlliance{
      "allianceRelationCtrl.reqInviteAllyAlliance"};
  static constexpr Order<void(long long aid)> reqCancelInviteAllyAlliance{
      "allianceRelationCtrl.reqCancelInviteAllyAlliance"};
  static constexpr Order<void(long long aid)> reqAcceptAllyAllianceInvite{
      "allianceRelationCtrl.reqAcceptAllyAllianceInvite"};
  // Rejects all received invitations.
  static constexpr Order<void()> reqRejectAllyAllianceInvite{
      "allianceRelationCtrl.reqRejectAllyAllianceInvite"};
  static constexpr Order<void(long long aid)> reqAddFriendlyAlliance{
      "allianceRelationCtrl.reqAddFriendlyAlliance"};
  static constexpr Order<void(long long aid)> reqAddEnemyAlliance{
      "allianceRelationCtrl.reqAddEnemyAlliance"};
  static constexpr Order<void(long long aid)> reqDelRelation{"allianceRelationCtrl.reqDelRelation"};
};
