// The alliance league: members fight in three lanes, alliances in groups, and each season ends with
// a ranking.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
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
  Table getACPlayerData() const;     // {heros, armies}
  int getOwnSignBranch() const;      // lane 1 to 3, also for a reserve; 0 when not signed up
  bool takesPart() const;            // whether enough members have signed up
  Table getBranchAllMember() const;  // lists of {uid, member = {power, newBranch}} by lane
  int signedUpIn(int lane) const;
  int emptiestLane() const;  // the lane for members who choose none
  // The power that a member fights with. The player's own power counts only in proportion to the
  // troops they have sent.
  double powerOf(const Member& member) const;
  int levelOf(long long aid) const;  // the `level` of its CompetitionTier
  // The present fighters of an alliance, by lane: {uid, nickName, power, left}.
  Table lanesOf(long long aid) const;
  static Table showInfo(const Alliance& alliance);
  Table getMemberInfoByUid(long long uid) const;
  bool getHistoryRankMark() const { return getHistoryRank() > 0; }
  bool getByeMark() const;
  // The alliance's rank in the last season, until the rounds of the next one begin; -1 for none.
  int getHistoryRank() const;
  // A number that differs for every round of every season. Once a season has ended, this is already
  // the number of the next sign-up.
  int getRound() const;
  int foughtRounds() const;

  // Puts the league into a gAllianceCompetitionState and the round that belongs to it, as a server
  // would, and sends MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE. `beginTime` may lie in the past.
  void setState(int state, std::optional<double> beginTime = {});
  void setBye(bool hasBye);
  int stateAfter() const;  // the gAllianceCompetitionState that comes next
  // Saves the lanes of battles already fought, so that later changes by the player don't affect
  // them.
  void keepFoughtLanes();

  // ---- the league's shop
  int getKingdomStage() const;
  int getShopTerm() const;
  double getBuyCountByID(int itemID) const;
  double getCurrencyNum() const;
  struct Receivable {
    bool isThere = false;
    int count = 0;
  };
  Receivable getReceiveStatusAndNum() const;

  // ---- requests; where no message is named, the answer itself has the data, in `retdata`
  Request reqGetInitData(bool isForMain);  // MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE
  static constexpr Order<void(int lane, const Table& heroes, const Table& troops)> reqSignUp{
      "allianceCompetitionCtrl.reqSignUp"};
  static constexpr Order<void(const Table& branchMember)> reqAdjustOrder{
      "allianceCompetitionCtrl.reqAdjustOrder"};
  static constexpr Order<void(int itemID, double count)> reqShopExchange{
      "allianceCompetitionCtrl.reqShopExchange"};
  static constexpr Order<void(PlayerId uid)> reqMemberInfo{"allianceCompetitionCtrl.reqMemberInfo"};
  static constexpr Question<void()> reqGroupRankInfo{"allianceCompetitionCtrl.reqGroupRankInfo"};
  // Asks for the report of a battle between alliances, or of one duel in it.
  static constexpr Order<void(double warRecordId)> reqWarReport{
      "allianceCompetitionCtrl.reqWarReport"};
  static constexpr Question<void(int first, int last)> reqSeasonRank{
      "allianceCompetitionCtrl.reqSeasonRank"};

  // ---- sent by `reqGetInitData`
  static constexpr Question<void(bool isForMain)> getInitData{
      "allianceCompetitionCtrl.reqGetInitData"};
};
