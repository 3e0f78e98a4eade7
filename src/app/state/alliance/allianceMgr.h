// The player's alliance: its record, its members by rank, and the requests that change who belongs
// to it.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"

class allianceMgr : public PlayerModule {
 public:
  // ---- an id that is left out means the own alliance
  bool hasJoinAlliance() const { return getOwnAid() != 0; }
  long long getOwnAid() const;  // 0 without an alliance
  // The side that the player fights on, which is the alliance.
  long long getOwnTeamID() const { return getOwnAid(); }
  bool isLeader() const;
  std::optional<Alliance> getAlliance(AllianceId aid = {}) const;
  // A property of an alliance by name: a field of AllianceProperty, or a rank's title "r<N>Name".
  Value getAllianceProperty(Key name, AllianceId aid = {}) const;
  Alliance getAllianceInfo() const { return getAlliance().value_or(Alliance()); }
  double getAllianceTotalBattle() const;
  // Lists of members by their rank as text, from "6", the leader, to "1"; "0" are the applicants.
  Table getMemberList(AllianceId aid = {}) const;
  std::optional<CityTile> getLeaderPos() const;
  Table getTerritoryData() const;            // [{bid, pos}]
  int getAllianceBattlePeopleCount() const;  // places in a rally

  // ---- founding, joining, leaving
  // MESSAGE_ALLIACNE_CREATE_SUCCESS, or MESSAGE_ALLIANCE_CREATE_ERR_BACK with `err`.
  static constexpr Order<void(const std::string& name, const std::string& abbr,
                              const std::string& slogan, int colourId, int flagId, int languageId)>
      reqCreateAlliance{"allianceMgr.reqCreateAlliance"};
  Request reqJoinAlliance(AllianceId aid);
  static constexpr Order<void(AllianceId aid)> reqApplyJion{"allianceMgr.reqApplyJion"};
  static constexpr Order<void(AllianceId aid)> reqCancelApplyJoin{"allianceMgr.reqCancelApplyJoin"};
  Request reqQuitAlliance();
  Request reqDismissAlliance();

  // ---- members
  static constexpr Order<void(PlayerId uid)> reqInviteJoin{"allianceMgr.reqInviteJoin"};
  static constexpr Question<void()> reqNoticeInvite{"allianceMgr.reqNoticeInvite"};
  Request reqAgreeApplication(PlayerId uid);
  Request reqRejectApplication(PlayerId uid);
  void reqPromoteMember(PlayerId uid) { changeRank(uid, 1); }
  void reqDemoteMember(PlayerId uid) { changeRank(uid, -1); }
  Request reqExpelMember(PlayerId uid);
  Request reqDemiseAlliance(PlayerId uid);
  Request reqReplaceLeader(PlayerId uid);
  // `type` is a gInviteMoveCityType; `pos` is only used for an exact position.
  static constexpr Order<void(PlayerId uid, const Table& pos, int type)> reqInviteMoveCity{
      "allianceMgr.reqInviteMoveCity"};

  // ---- posts of gAllianceOfficerType
  Request reqOfficerApply(int officerType);
  Request reqOfficerWithdraw(int officerType);
  Request reqOfficerAppoint(int officerType, PlayerId uid);
  Request reqOfficerRelieve(int officerType, PlayerId uid);

 private:
  void changeRank(PlayerId uid, int by);
};
