// The player in the arena: their rank, teams, fights, records, coins and rewards.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/constdef/wholeDefine.h"
#include "app/state/arena/arenaRecords.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/battles/mailMgr.h"

class arenaCtrl : public PlayerModule {
 public:
  arenaCtrl();
  ~arenaCtrl() override;

  // ---- rank and teams
  int getCurRank() const;  // 0 if the player is unranked
  int getHistoryMaxRank() const;
  double getCurPower() const;
  // A rank as markup, by default the player's own.
  std::string getRankHtmlStr(std::optional<int> rank = {}) const;
  // Copies that the screens may change. The stored teams stay as they are.
  arenaTeamBoard getDefendData() const;
  arenaTeamBoard getFightData() const;
  // The teams for the next fight, in the form that requests use.
  Table fightTeams() const;
  // Merges the teams that the player has set up into the earlier ones, `before`, and stores them.
  void keepFightTeams(const Table& teams, const Table& before);
  std::optional<int> getUnLockRank(int index) const;
  bool isWaitConfigArmy() const;  // whether an open slot has no defenders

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
  int getSubRewardCount() const;  // how many more fights earn a reward today
  // Seconds until new opponents can be requested; nothing if they can be now.
  std::optional<double> getRefreshDownTime() const;
  bool isDataDirty() const;  // whether the counters are those of an earlier day

  // ---- rewards
  // A list of {id, status, dynamicId}, with claimable tasks first and claimed ones last.
  Table getSortedTaskData() const;
  bool isTaskAllReceive() const {
    return countTasks(gTaskStatus::REWARD) == getSortedTaskData().size();
  }
  int isUnceiveRankTaskRewardNum() const { return countTasks(gTaskStatus::COMPLETE); }
  // The unclaimed reward for the player's rank at the end of a stage (see `rewardStage`): the
  // number of coins, by the coins' id as text; empty when no reward is waiting.
  Table getStageRankReward() const;
  bool isStageReward() const { return !getStageRankReward().isEmpty(); }

  // ---- shop
  double getArenaCoin() const;
  int getShopRefreshNum() const;
  List<arenaGoods> getRandomGoods() const;
  std::optional<int> getGoodsBuyNum(int shopId) const;
  int getGoodsIndex(int shopId) const;  // the position among the goods always on sale, 0 for others
  bool isShopRedPoint() const;          // whether there are new goods since the player last looked

  // ---- reports
  List<arenaBattleRecord> getRecords() const;
  // Returns a copy of a round's report for the result screen, with the server's flag `isRedis`
  // added.
  Mail processMailInfo(const Mail& mail, bool isRedis) const;
  // The soldiers that each side had left after a round, by id: {attack, defend}.
  Table getReportDetail(const std::string& reportKey) const;
  // Remembers the reports that the player is looking at.
  void setLookReportInfo(const Table& briefReports) { looked_ = briefReports; }

  // Resets the arena to that of a player who has never fought here.
  void setNewcomer();

  // ---- requests, for `tabRequest`; each ends with {err, data}. The comments describe `data`
  // {topList, rank}
  static constexpr Question<void(int firstRank, int count)> reqArenaOpen{"arenaCtrl.reqArenaOpen"};
  // {recordList}
  static constexpr Question<void()> reqGetBattleRecord{"arenaCtrl.reqGetBattleRecord"};
  static constexpr Question<void()> reqNewDay{"arenaCtrl.reqNewDay"};
  static constexpr Order<void()> reqBuyFightNum{"arenaCtrl.reqBuyFightNum"};
  // `fight` is {rank, uid, teams}. The answer is {result, isWin, rewards, redis}.
  static constexpr Order<void(const Table& fight)> reqFight{"arenaCtrl.reqFight"};
  // `defence` is {teams}.
  static constexpr Order<void(const Table& defence)> reqSaveDefend{"arenaCtrl.reqSaveDefend"};
  // {rewards}
  static constexpr Order<void()> reqGetStageRank{"arenaCtrl.reqGetStageRank"};
  static constexpr Order<void(int index, int shopId, int count)> reqBuyGood{"arenaCtrl.reqBuyGood"};
  static constexpr Order<void()> reqRefreshGood{"arenaCtrl.reqRefreshGood"};
  // Outputs {data = {fightList}}, or nothing if the server sends no list. The opponents stay the
  // same until new ones are requested.
  Tab tabReqFightList(bool isNew = false);
  static constexpr Question<void(bool isNew)> fightList{"arenaCtrl.reqFightList"};

 private:
  Request reqFightList(bool isNew);
  int countTasks(int status) const;

  Table looked_;
};
