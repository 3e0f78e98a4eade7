// The alliance league: lanes, battles of the group, and the season's ranking.
#pragma once

#include <optional>

#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"

struct CompetitionStatus : Record {
  RECORD(CompetitionStatus)
  FIELD(int, state)  // gAllianceCompetitionState
  FIELD(int, season)
  FIELD(double, stateBeginTime)  // server time
  FIELD(double, stateDuration)
  FIELD(int, round)
};

class allianceCompetitionCtrl : public PlayerModule {
 public:
  static constexpr int kRounds = 5, kLanes = 3;

  CompetitionStatus getACStatusData() const;
  int getStatusType() const;  // gAllianceCompetitionViewState
  // {level, members, branchMember, historyGroupRank, baseShowData}; nothing without an alliance.
  std::optional<Table> getACAllianceData() const;
  Table getACPlayerData() const;  // {heros, armies}
  int getOwnSignBranch() const;   // lane 1 to 3, also for who stands ready; 0 before signing up
  bool takesPart() const;         // an alliance of which too few have signed up sits the season out
  Table getBranchAllMember() const;  // lists of {uid, member = {power, newBranch}} by lane
  int signedUpIn(int lane) const;
  int emptiestLane() const;  // where who chooses none signs up
  // What a member fights with. Of the player's soldiers only those count whom he has sent.
  double powerOf(const Member& member) const;
  int levelOf(long long aid) const;  // of an alliance's tier
  // An alliance's members by lane, as they stand now: {uid, nickName, power, left}.
  Table lanesOf(long long aid) const;
  static Table showInfo(const Alliance& alliance);
  Table getMemberInfoByUid(long long uid) const;
  bool getHistoryRankMark() const { return getHistoryRank() > 0; }
  bool getByeMark() const;
  // The place in which the last season ended, until the next one's rounds begin; -1 for none.
  int getHistoryRank() const;
  // Tells the rounds of all seasons apart. From a season's end on the next one's sign-up counts.
  int getRound() const;
  int foughtRounds() const;  // of this season

  // Puts the league into a gAllianceCompetitionState, as a server would, with the round that
  // belongs to it: MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE. It may have begun earlier.
  void setState(int state, std::optional<double> beginTime = {});
  // Lets the player's alliance rest this round, or not.
  void setBye(bool hasBye);
  int stateAfter() const;  // the gAllianceCompetitionState that comes next
  // What the player changes later leaves the battles alone that have been fought.
  void keepFoughtLanes();

  // ---- its shop
  int getKingdomStage() const;
  int getShopTerm() const;
  double getBuyCountByID(int itemID) const;
  double getCurrencyNum() const;
  struct Receivable {
    bool isThere = false;
    int count = 0;
  };
  Receivable getReceiveStatusAndNum() const;

  // ---- requests; those without a message answer with `retdata`, through tabRequest
  Request reqGetInitData(bool isForMain);  // MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE
  Request reqSignUp(int lane, const Table& heroes, const Table& troops);
  Request reqAdjustOrder(const Table& branchMember);
  Request reqShopExchange(int itemID, double count);
  Request reqMemberInfo(long long uid);
  Request reqGroupRankInfo();
  Request reqWarReport(double warRecordId);  // of a battle of alliances, or of one duel in it
  Request reqSeasonRank(int first, int last);
};
