// The pyramid war's main screen, which follows the season from signing up to the battle. It is
// opened on its own, or as a page of the battle hub.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/timerLabel.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/base/request.h"
#include "app/state/contests/pyramidWar/pyramidWarRecords.h"
#include "engine/widgets/button.h"

class pyramidBattleMainView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Reads the current state. The data that the hub passes isn't used.
  void initData(const Args& = {}) override;

  // ---- as a page of the hub: in the middle or beside it
  void dealPageForcused();
  void dealPageNotForcused();

 protected:
  // What differs in the second edition.
  struct Look {
    double titleWidth;
    Color tab, chosenTab, lockedTab;
    // Colours of an opponent's details: the values, and the rest of the text.
    const char *value, *rest;
    // Slots that the alliance holds, and free ones.
    Color slot, emptySlot;
    // y of the slots and of the sign-up button while there is no row for the post-season.
    double slots[3], signUp;
    Color manager, refusedManager;
  };
  virtual const Look& look() const;
  virtual void initUi() {}
  virtual void showOpponentName(Text& label, const PyramidOpponent& opponent);
  virtual void placeTabMarks(Button& tab) {}
  virtual void setAllainceFlagVisibleMode(bool isInPyramid);
  // Whether the tabs are also shown while the player is on the battlefield.
  virtual bool showsTabsInBattle() const { return false; }

  static std::string nameOf(const PyramidOpponent& opponent);

 private:
  // ---- the frame (pyramidBattleMainView.cpp)
  void initTitle();
  void initView();
  void showPhase();
  void fillPhase();
  void showOwnBattle();
  void showStage();
  bool isBattlefieldShown() const {
    return phase_ == PyramidPhase::Fighting || phase_ == PyramidPhase::InBattle;
  }
  void reqPostSeasonMatch();
  void req4OppoInfo();
  void req4MyBattleInfo();
  void req4AllianMemberInfo();
  void closeLoading();
  void showPage(bool isCentred);
  void placeSignUpOfPage();

  // ---- the player's teams (pyramidMainTeams.cpp)
  struct AllianceTeam {
    int teamState = 0;  // gRegularSeasonTeamState
    double time = 0;    // seconds until its battle begins or ends
    std::optional<int> mAid;
  };
  void initAllianceTeamState();
  AllianceTeam currentTeam() const;
  int getCurrAllianceTeamState() const { return currentTeam().teamState; }
  int selectedSlot() const;  // 0 if there is none
  void hideOpponent();
  void initOppoInfoByState(const std::optional<Table>& reply = {});
  void showOpponentTip(const Node& panel, const char* key);
  void showUnmatchedTip(const Node& panel);
  void fillTimeTicket(std::optional<double> seconds, const char* key);
  void showTeamTime();
  void initWarTime();
  void initSignUpInfo();
  void fillSignUpRow(Node& row, int slot, const std::string& text);
  bool isPostSeasonRowShown() const;
  void selectOwnTeam();
  void initIntendInfoOfMine();
  void initEnterBtnState();
  void initCurrentBattleFieldNoTime();

  // ---- opponents and battles (pyramidMainBattles.cpp)
  std::vector<PyramidOpponent> getMatchOppoInfo(const Table& info) const;
  PyramidOpponent fillTabs(const Node& panel, const std::vector<PyramidOpponent>& opponents);
  void initOppoWaitMatchInfo();
  void initOppoNotMatchInfo(const Table& reply);
  void initOppoInfo(const Table& reply);
  void initNotMatchBattleFiledInfo(const Table& reply);
  void initPrepareBattleFiledInfo(const Table& reply);
  void initEnterBattleFiledInfo(const Table& reply);
  void initBattleFiledInPyramidInfo();
  void showOpponent(const Node& panel, const std::string& prefix, const PyramidOpponent& opponent,
                    const std::string& postfix = {});
  struct CampTexts {
    std::string name, points, members;
  };
  static void showCamp(const Node& panel, bool isBlue, const CampTexts& texts);
  // Updates a row of tabs: chooses tab `tag`, and locks those after `count`.
  void updateButtons(int tag, const Node& panel, int count = 0);

  // ---- the post-season (pyramidMainPostSeason.cpp)
  void initPostSeasonView();
  void reqMyBattleInfoInPostSeason();
  void markMyBattleTeamDataDirty() { isMyBattleTeamDataDirty = true; }
  void initMyBattleTeamData(const Table& message);
  void onPostSeasonOpposDataGotton(const PyramidOpponent& opponent);
  void initPostSeasonOppos(const PyramidOpponent& opponent);
  void initEnterPostSeasonFiledInfoPs(const PyramidOpponent& opponent);
  void initBtnManagerState();

  // ---- buttons (pyramidMainButtons.cpp)
  void bindButtons();
  void btnEnterClick();
  void btnEnterPSClick();
  void enterWithTroops(Fn<Request()> request);
  void btnExitClick();
  void btnWantedIntendClick(int slot);
  void selectTeam(int tag, const Node& panel);
  void btnSignUpClick();
  void btnManagerClick();
  void onBtnJoinPostSeasonClick();
  void onBtnPostSeasonBattleDetailClick();
  void onBtnPostSeasonDrawClick();
  void onBtnIntegralHelpClick();
  void btnHelpClick();
  void addDebugPanel();

  PyramidPhase phase_ = PyramidPhase::Unknown;
  std::optional<double> nowTimeLeft;
  Table allianceQueueData;
  int selecedTag = 0;                             // the team that is shown, 1 to 3
  std::map<int, AllianceTeam> allianceTeamState;  // by slot
  std::set<int> ifHasInitSignUpInfo;              // slots whose flash has been shown
  bool isMyBattleTeamDataDirty = true;
  PyramidTeamData myTeamDataInPs;
  bool hasInitialized = false;  // the player's team has been requested
  PyramidPhase lastReqTeamInfoState = PyramidPhase::Unknown;
  bool isPage_ = false;  // shown as a page of the hub

  Child<Text> title_{this, "Text_centerTitle"}, tip_{this, "Text_tip"},
      draw_{this, "Text_Post_Season_Draw"};
  Child<Node> timeSheer_{this, "Image_timeSheer"}, time_{this, "Node_time"},
      opponent_{this, "Node_OppoPlayerInfo"}, battlefield_{this, "Node_EnterBattleFiled"},
      opponentPs_{this, "Node_OppoPlayerInfo_Post_Season"},
      battlefieldPs_{this, "Node_EnterBattleFiled_Post_Season"};
  Child<Button> enter_{this, "Button_enter"}, signUp_{this, "Button_signUp"};
  Handle<timerLabel> txtTime;
};
