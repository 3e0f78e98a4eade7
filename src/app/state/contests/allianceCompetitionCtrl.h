// The alliance league: lanes, battles of the group, and the season's ranking.
#pragma once

#include <optional>

#include "app/state/base/playerModule.h"
#include "engine/base/scheduler.h"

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
  allianceCompetitionCtrl();
  ~allianceCompetitionCtrl() override;

  CompetitionStatus getACStatusData() const { return state_["status"].table(); }
  int getStatusType() const;  // gAllianceCompetitionViewState
  // {level, members, branchMember, historyGroupRank, baseShowData}; nothing without an alliance.
  std::optional<Table> getACAllianceData() const;
  Table getACPlayerData() const { return state_["player"].table(); }  // {heros, armies}
  int getOwnSignBranch() const;      // lane 1 to 3, 0 before signing up
  Table getBranchAllMember() const;  // lists of {uid, member = {power, newBranch}} by lane
  Table getMemberInfoByUid(const Value& uid) const;
  bool getHistoryRankMark() const { return getHistoryRank() > 0; }
  bool getByeMark() const { return state_["hasBye"].isTrue(); }
  int getHistoryRank() const { return state_["historyRank"].integer(-1); }
  // Tells the rounds of all seasons apart.
  int getRound() const { return getACStatusData().season() * 10 + getACStatusData().round(); }

  // Puts the league into a gAllianceCompetitionState, as a server would, with the round that
  // belongs to it: MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE.
  void setState(int state);
  // Lets the player's alliance rest this round, or not.
  void setBye(bool hasBye);
  // The player's alliance is another one now: nobody of it has signed up yet.
  void clearSignUps();
  // The match of the player's alliance in that round, as reqWarReport tells it.
  Table ownReport(int round) const;

  // ---- its shop
  int getKingdomStage() const { return state_["kingdomStage"].integer(); }
  int getShopTerm() const { return state_["shopTerm"].integer(); }
  double getBuyCountByID(const Value& itemID) const;
  double getCurrencyNum() const { return state_["currency"].num(); }
  struct Receivable {
    bool isThere = false;
    int count = 0;
  };
  Receivable getReceiveStatusAndNum() const;

  // ---- requests; those without a message answer with `retdata`, through tabRequest
  Request reqGetInitData(bool isForMain);  // MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE
  Request reqSignUp(int lane, const Table& heroes, const Table& troops);
  Request reqAdjustOrder(const Table& branchMember);
  Request reqShopExchange(const Value& itemID, double count);
  Request reqMemberInfo(const Value& uid);
  Request reqGroupRankInfo();
  Request reqWarReport(const Value& warRecordId);  // of a battle of alliances, or of one duel in it
  Request reqSeasonRank(int first, int last);

 private:
  Table lanesOf(const Value& aid) const;
  Table lanesIn(int round, const Value& aid) const;
  void keepLanes(int round);
  Table arrangement(int round) const;  // who attacks whom
  Table report(int round, const Value& atkAid, const Value& defAid) const;
  int foughtRounds() const;

  Table state_;
  TimerId timer_ = 0;
};
