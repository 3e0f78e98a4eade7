// The player in the arena: his rank, his teams, his fights and records, his coins and rewards.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/constdef/wholeDefine.h"
#include "app/state/arena/arenaRecords.h"
#include "app/state/base/playerModule.h"
#include "app/state/battles/mailMgr.h"
#include "engine/base/scheduler.h"

class arenaCtrl : public PlayerModule {
 public:
  arenaCtrl();
  ~arenaCtrl() override;

  // ---- rank and teams
  int getCurRank() const { return rankOf(ownUid_); }  // 0 is unranked
  int getHistoryMaxRank() const { return state_["bestRank"].integer(); }
  double getCurPower() const;
  // The rank as markup; without one the player's own.
  std::string getRankHtmlStr(std::optional<int> rank = {}) const;
  // Copies, for the screens to work on: only a request changes what is kept.
  arenaTeamBoard getDefendData() const;
  arenaTeamBoard getFightData() const;
  std::optional<int> getUnLockRank(int index) const;
  bool isWaitConfigArmy() const;  // an open slot has no defenders

  // ---- fights
  struct FightCount {
    int left = 0, perDay = 0;
  };
  FightCount getSubFightCount() const;
  struct FightPrice {
    bool canBuy = false;
    double gold = 0;
  };
  FightPrice getBuyFightNumGold() const;
  int getSubRewardCount() const;  // fights that are still paid today
  // Seconds until new opponents can be asked for; nothing when they can.
  std::optional<double> getRefreshDownTime() const;
  bool isDataDirty() const;  // the counters are those of an earlier day

  // ---- rewards
  // {id, status, dynamicId} each: what can be claimed first, what was claimed last.
  Table getSortedTaskData() const;
  bool isTaskAllReceive() const {
    return countTasks(gTaskStatus::REWARD) == getSortedTaskData().size();
  }
  int isUnceiveRankTaskRewardNum() const { return countTasks(gTaskStatus::COMPLETE); }
  // The amount by the coins' id, as text; empty when none waits.
  Table getStageRankReward() const { return state_["stageReward"].table().copy(); }
  bool isStageReward() const { return !getStageRankReward().isEmpty(); }

  // ---- shop
  double getArenaCoin() const;
  int getShopRefreshNum() const { return state_["shopRefreshes"].integer(); }
  List<arenaGoods> getRandomGoods() const { return state_["randomGoods"].table().deepCopy(); }
  std::optional<int> getGoodsBuyNum(const Value& shopId) const;
  int getGoodsIndex(const Value& shopId) const;
  bool isShopRedPoint() const;  // new goods since the player last looked

  // ---- reports
  List<arenaBattleRecord> getRecords() const { return state_["records"].table().deepCopy(); }
  // The report of a round, ready for the view that shows its result.
  Mail processMailInfo(const Mail& mail, bool isRedis) const;
  // The soldiers that a round left to both sides, by id: {attack, defend}.
  Table getReportDetail(const Value& reportKey) const;
  // Remembers what the player watches.
  void setLookReportInfo(const Table& briefReports) { looked_ = briefReports; }

  // The player has never fought here.
  void setNewcomer();

  // ---- requests, for `tabRequest`; each ends with {err, data}
  Request reqArenaOpen(int firstRank, int count);  // {topList, rank}
  Request reqGetBattleRecord();                    // {recordList}
  Request reqNewDay();
  Request reqBuyFightNum();
  // {rank, uid, teams} is answered with {result, isWin, rewards, redis}.
  Request reqFight(const Table& fight);
  Request reqSaveDefend(const Table& defence);  // {teams}
  Request reqGetStageRank();                    // {rewards}
  Request reqBuyGood(int index, int shopId, int count);
  Request reqRefreshGood();
  // Outputs {data = {fightList}}; nothing when no list can be had. The opponents stay until new
  // ones are asked for.
  Tab tabReqFightList(bool isNew = false);

 private:
  // A player by his id, or a robot by his negative number.
  using Place = long long;
  Place at(int rank) const;
  int rankOf(Place who) const;
  void put(int rank, Place who);
  arenaPlayerRow rowOf(Place who, int rank) const;
  arenaPlayerRow ownRow() const;
  void changeRank(int rank, Place loser);

  void replyData(const Table& data) { answer(Table{{"data", data}}); }
  void deny(std::string_view error) { answer(Table{{"err", error}, {"data", Table()}}); }
  Request reqFightList(bool isNew);
  void drawOpponents();
  void drawGoods();
  // The teams as requests tell them, with the heroes' records; an error when they can't fight.
  struct Lineup {
    std::string_view error;
    arenaTeamBoard board;
  };
  Lineup lineup(const Table& teams, const arenaTeamBoard& slots) const;
  arenaBattleRecord fight(const arenaPlayerRow& attacker, const arenaPlayerRow& defender);
  void keep(const arenaBattleRecord& record);
  void foughtEarlier(const Table& row);

  void advanceTasks();
  int countTasks(int status) const;
  void renewDay();
  void follow();

  long long ownUid_;
  Table state_;
  std::vector<Place> ladder_;  // the first rank first
  std::vector<int> offer_;     // ranks of the opponents
  Table looked_;
  Table left_;  // of the rounds, by their keys
  double listTime_ = 0, stageTime_ = 0;
  TimerId timer_ = 0;
};
