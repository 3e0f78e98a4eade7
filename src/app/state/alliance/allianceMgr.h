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
  // ---- functions called without an id are about the player's alliance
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
  // Lists of members by their rank as text, from "6", the leader, to "1". For the player's
  // alliance, "0" has the applicants.
  Table getMemberList(AllianceId aid = {}) const;
  std::optional<CityTile> getLeaderPos() const;
  Table getTerritoryData() const;            // [{bid, pos}]
  int getAllianceBattlePeopleCount() const;  // how many members can join a rally

  // ---- founding, joining, leaving
  // MESSAGE_ALLIACNE_CREATE_SUCCESS, or MESSAGE_ALLIANCE_CREATE_ERR_BACK with `err`.
  static constexpr Order<void(const std::string& name, const std::string& abbr,
                              const std::string& slogan, int colourId, int flagId, int languageId)>
      reqCreateAlliance{"allianceMgr.reqCreateAlliance"};
  static constexpr Order<void(AllianceId aid)> reqJoinAlliance{"allianceMgr.reqJoinAlliance"};
  static constexpr Order<void(AllianceId aid)> reqApplyJion{"allianceMgr.reqApplyJion"};
  static constexpr Order<void(AllianceId aid)> reqCancelApplyJoin{"allianceMgr.reqCancelApplyJoin"};
  // All screens close once the player has left.
  Request reqQuitAlliance();
  Request reqDismissAlliance();

  // ---- members
  static constexpr Order<void(PlayerId uid)> reqInviteJoin{"allianceMgr.reqInviteJoin"};
  static constexpr Order<void()> reqNoticeInvite{"allianceMgr.reqNoticeInvite"};
  static constexpr Order<void(PlayerId uid)> reqAgreeApplication{"allianceMgr.reqAgreeApplication"};
  static constexpr Order<void(PlayerId uid)> reqRejectApplication{
      "allianceMgr.reqRejectApplication"};
  static constexpr Order<void(PlayerId uid)> reqPromoteMember{"allianceMgr.reqPromoteMember"};
  static constexpr Order<void(PlayerId uid)> reqDemoteMember{"allianceMgr.reqDemoteMember"};
  static constexpr Order<void(PlayerId uid)> reqExpelMember{"allianceMgr.reqExpelMember"};
  static constexpr Order<void(PlayerId uid)> reqDemiseAlliance{"allianceMgr.reqDemiseAlliance"};
  static constexpr Order<void(PlayerId uid)> reqReplaceLeader{"allianceMgr.reqReplaceLeader"};
  // Asks a member to move their city to `pos`, with the gInviteMoveCityType EXACT, or to any place
  // near the alliance, with BLUR and an empty `pos`.
  static constexpr Order<void(PlayerId uid, const Table& pos, int type)> reqInviteMoveCity{
      "allianceMgr.reqInviteMoveCity"};

  // ---- posts of gAllianceOfficerType
  static constexpr Order<void(int officerType)> reqOfficerApply{"allianceMgr.reqOfficerApply"};
  static constexpr Order<void(int officerType)> reqOfficerWithdraw{
      "allianceMgr.reqOfficerWithdraw"};
  static constexpr Order<void(int officerType, PlayerId uid)> reqOfficerAppoint{
      "allianceMgr.reqOfficerAppoint"};
  static constexpr Order<void(int officerType, PlayerId uid)> reqOfficerRelieve{
      "allianceMgr.reqOfficerRelieve"};

  // ---- the orders that the functions above send
  static constexpr Order<void()> quit{"allianceMgr.reqQuitAlliance"};
  static constexpr Order<void()> dismiss{"allianceMgr.reqDismissAlliance"};
};
