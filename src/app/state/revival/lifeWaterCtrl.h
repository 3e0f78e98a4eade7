// The springs of life revive troops that fell in the war between kingdoms. Members of an alliance
// help each other to revive more.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/revival/reviveCtrl.h"

// The alliance's help for a player who asked for it.
struct LifeWaterHelp : Record {
  RECORD(LifeWaterHelp)
  FIELD(Value, uid)
  FIELD(std::string, name)
  FIELD(Value, head)
  FIELD(Value, avatar)
  FIELD(double, rate)  // per cent of the fallen that the help revives
  FIELD(double, maxRate)
  FIELD(int, count)  // items given
  FIELD(int, maxCount)
  FIELD(double, maxArmy)  // number of soldiers that the highest rate revives
  FIELD(bool, relived)    // whether the player has used the help
  FIELD(double, demandTime)
};

class lifeWaterCtrl : public reviveCtrl {
 public:
  lifeWaterCtrl()
      : reviveCtrl("springs", 24, "MESSAGE_SPRINGS_RESURGENCE_ARMY",
                   "MESSAGE_SPRINGS_RESURGENCE_STATE_CHANGE") {}

  // Declared again because MODULE_OPERATION needs a function of this class itself.
  int getResurrectionState() const { return reviveCtrl::getResurrectionState(); }
  double getCurItemCount() const;
  // {score, deadNum} by the kind of troops, and whether the reward for the score was claimed.
  Table getTotalScore() const { return revival()["score"].table(); }
  bool getIsReceive() const { return revival()["isReceive"].isTrue(); }
  // How many troops the alliance's help has revived, by the troop's id as text.
  Table getAllianceHelpData() const { return revival()["helped"].table(); }

  // ---- requests
  // MESSAGE_SPRINGS_REWARD_RECEIVE
  static constexpr Order<void()> changeDeadScore{"lifeWaterCtrl.changeDeadScore"};
  // MESSAGE_SPRINGS_HELP_PLAYER_INFO; without `uid` the player's own
  static constexpr Question<void(PlayerId uid)> reqGetHelpPlayerInfo{
      "lifeWaterCtrl.reqGetHelpPlayerInfo"};
  // MESSAGE_SPRINGS_HELP_PLAYER_LIST_INFO
  static constexpr Question<void()> reqGetHelpListInfo{"lifeWaterCtrl.reqGetHelpListInfo"};
  // MESSAGE_SPRINGS_HELP_PLAYER_BACK
  static constexpr Order<void(PlayerId uid, int count)> reqHelpPlayerRelive{
      "lifeWaterCtrl.reqHelpPlayerRelive"};
  // MESSAGE_SPRINGS_HELP_RELIVE_ARMY_BACK
  static constexpr Order<void()> reqSendHelpReliveArmy{"lifeWaterCtrl.reqSendHelpReliveArmy"};
  static constexpr Order<void()> reqSendHelpChat{"lifeWaterCtrl.reqSendHelpChat"};
};
