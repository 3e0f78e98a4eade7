// The post-season of the pyramid war. 128 alliances are drawn into areas, and the best 16 play for
// the championship.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/constdef/ids.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/contests/pyramidWar/pyramidWarRecords.h"
#include "app/state/others/allianceRecords.h"

class pyramidNewPostSeasonWarCtrl : public PlayerModule {
 public:
  // ---- the season
  int getPostSeasonWarState() const;        // ePyramidWarState
  Table getPostSeasonWarStateTime() const;  // {startTime, endTime} of that state
  bool isPostSeasonOpenned() const;
  int getCurSeasonNo() const;
  double getCurSeasonBeginTime() const;  // when signing up began
  struct Style {
    PyramidPhase phase = PyramidPhase::Unknown;
    std::optional<double> left;  // seconds
  };
  Style getPyramidPSStyleCode() const;

  // ---- the player's alliance
  // The id of the alliance with which the player plays this season, even if they have left it
  // since.
  long long team() const;
  int getMyAllianceState() const;  // ePyramidWarCsAState
  bool isAllianceStateDataEmpty() const;
  bool isMyAllianceSignUp() const;
  // Whether the alliance is one of the 128 that play, and hasn't been knocked out.
  bool isMyAllianceInShortlist() const;
  // Like `isMyAllianceInShortlist`, but an alliance that the player joined during the season counts
  // as long as it has an area.
  bool isMyAlliancePlaying() const;
  bool isMyAllianceHasDrawLot() const;
  int getMyAllianceLotAreaId() const;   // 1 to 8; -1 if the alliance has none
  int getMyAllianceLotGroupId() const;  // gPyramidWarGroupTeamClassify
  bool isMyAlliance1Of16Teams() const;
  bool getMyAllianceInShortListOfChampionMatch() const { return isMyAlliance1Of16Teams(); }
  bool isMyAllianceHasDrawCSLot() const;
  int getMyAllianceCSLotTeam() const;  // the place in the bracket, 1 to 16; 0 before the draw
  // The members who are sent to fight, by uid as text.
  Table getHcOutMembers() const;
  Table getOutMemer() const { return getHcOutMembers(); }
  // Whether a member fights for their alliance. In the player's alliance, only those who were sent
  // do; if nobody was, all do.
  bool isSent(const Member& member) const;
  bool isTeamManagerOperatable() const;
  void forget(long long uid);  // call when a member is expelled from the alliance

  // ---- all alliances that have signed up
  std::vector<long long> joined() const;  // the strongest first; the first 128 take part
  int joinRank(long long aid) const;      // 0 when the alliance hasn't signed up
  bool isShortlisted(long long aid) const;
  int areaOf(int joinRank) const;  // the area that an alliance of that rank draws

  // ---- the player
  bool isSelfAppointToBattle() const;
  int getMyPersonalIntegral() const;

  // ---- the championship
  // PyramidTeam by round, match and slot. Teams that aren't known yet are missing.
  Table getMyAllianceCSBattleInfo() const;
  // A PyramidChampionSide at 1 and 2; for round 5, only the champion at 1. Nothing for a match that
  // doesn't exist.
  std::optional<Table> getChampionMatchInfo(int round, int match) const;
  int getCurChampionMatchRound() const;
  int decidedRounds() const;
  double matchTime(int round) const;  // when the round's matches begin
  // The alliances of a round, in the order of their matches; 0 for those not decided yet.
  std::vector<long long> bracket(int round) const;
  bool isAllianceCheerUpForRound(int round, AllianceId aid) const;
  struct Cheer {
    bool hasCheered = false;
    Value aid;  // the alliance that got the cheer
  };
  Cheer getMyCheerState(int round, AllianceId aid1, AllianceId aid2) const;
  std::optional<int> getWatchNumByKid(KingdomId kid) const;

  // ---- phases, for samples, tests and developers
  // Puts the season into an ePyramidWarState and sends
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_WARSTATE_CHANGE. All that belongs to the state is set too, as
  // if the player's alliance had done everything it could.
  static constexpr Order<void(int state)> setState{"pyramidNewPostSeasonWarCtrl.setState"};
  // Puts the player's alliance into an ePyramidWarCsAState, and sends
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_STATE_CHANGE.
  static constexpr Order<void(int state)> setAllianceState{
      "pyramidNewPostSeasonWarCtrl.setAllianceState"};
  // Sets fields of the PostSeasonProgress of the player's alliance. The others stay as they are.
  static constexpr Order<void(const Table& progress)> setProgress{
      "pyramidNewPostSeasonWarCtrl.setProgress"};
  // Replaces the members who are sent to fight.
  static constexpr Order<void(const Table& uids)> setMembers{
      "pyramidNewPostSeasonWarCtrl.setMembers"};
  // Puts the championship into a round whose matches begin in that many seconds.
  static constexpr Order<void(int round, double secondsToBegin)> setChampionshipRound{
      "pyramidNewPostSeasonWarCtrl.setChampionshipRound"};

  // ---- requests; if a request is refused, the player is told, and its message doesn't come
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_SIGN_UP
  static constexpr Order<void()> reqPwHcApply{"pyramidNewPostSeasonWarCtrl.reqPwHcApply"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_BATTLE_TEAM_DATA_GOTTON {myTeamData}
  Request reqPwHcGetMyBattleTeam();
  // Calls `reqPwHcGetMyBattleTeam` if the team has changed since the last answer.
  Request reqPwHcGetMyTeamDataIfDirty();
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_OPPO_DATA_GOTTON {oppoData}, a PyramidOpponent
  static constexpr Question<void()> reqPwHcGetMatchTeamInfo{
      "pyramidNewPostSeasonWarCtrl.reqPwHcGetMatchTeamInfo"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_APPOINT_STATE_CHANGE {updatedData}
  static constexpr Order<void(PlayerId uid)> reqPwHcAppoint{
      "pyramidNewPostSeasonWarCtrl.reqPwHcAppoint"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_APPOINT_STATE_CHANGE {updatedData}
  static constexpr Order<void(PlayerId uid)> reqPwHcDisappoint{
      "pyramidNewPostSeasonWarCtrl.reqPwHcDisappoint"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_QUIT_TEAM {err}
  static constexpr Order<void()> reqPwHcQuitTeam{"pyramidNewPostSeasonWarCtrl.reqPwHcQuitTeam"};
  // Takes the player into the battle kingdom. If that fails,
  // MESSAGE_SERVER_PYRAMIDBATTLE_ENTERBATTLEFAIL follows.
  static constexpr Order<void()> reqPwHcEnterBattleGround{
      "pyramidNewPostSeasonWarCtrl.reqPwHcEnterBattleGround"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_GROUP_DROW_LOTS
  static constexpr Order<void()> reqPwHcGroupDrowLots{
      "pyramidNewPostSeasonWarCtrl.reqPwHcGroupDrowLots"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_POS_DROW_LOTS
  static constexpr Order<void()> reqPwHcPosDrawLots{
      "pyramidNewPostSeasonWarCtrl.reqPwHcPosDrawLots"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_KO_MATCH_DATA_GOTTON
  static constexpr Question<void()> reqPwHcKoMatchData{
      "pyramidNewPostSeasonWarCtrl.reqPwHcKoMatchData"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_SUB_MATCH_TEAM_INFO {arrRank}
  static constexpr Question<void(int area)> reqPwHcGetGroupInfo{
      "pyramidNewPostSeasonWarCtrl.reqPwHcGetGroupInfo"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_GET_TEAM_RANK {arrRank}
  static constexpr Question<void()> reqPwHcGetTeamRank{
      "pyramidNewPostSeasonWarCtrl.reqPwHcGetTeamRank"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_TOP_TEAM_DATA_CHANGE
  static constexpr Question<void(int round, int match)> reqPwHcTopTeamRoomData{
      "pyramidNewPostSeasonWarCtrl.reqPwHcTopTeamRoomData"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER
  static constexpr Order<void(AllianceId aid, int round, int match)> reqPwHcCheer{
      "pyramidNewPostSeasonWarCtrl.reqPwHcCheer"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_WATCH_NUM
  static constexpr Question<void(KingdomId kid)> reqPwHcGetWatchNum{
      "pyramidNewPostSeasonWarCtrl.reqPwHcGetWatchNum"};

  // ---- the honour palace
  // MESSAGE_WORLD_MAP_SHOW_PYRAMID_HOROR_VIEW, then
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHAMPION_HISTORY_GOTTON {data, maxValidIdx}
  static constexpr Order<void()> reqHCChampionHistory{
      "pyramidNewPostSeasonWarCtrl.reqHCChampionHistory"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_HISTORY_TOP_16_GOTTON {data}
  static constexpr Question<void(int seasonNo)> reqHistoryChampionOfTop16{
      "pyramidNewPostSeasonWarCtrl.reqHistoryChampionOfTop16"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_HISTORY_TEAM_MEMBER_INFO {data}
  static constexpr Question<void(int seasonNo, AllianceId aid)> reqSeasonTeamInfo{
      "pyramidNewPostSeasonWarCtrl.reqSeasonTeamInfo"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_MODIFY_TEAM_PROFILE
  static constexpr Order<void(int seasonNo, const std::string& text)> reqModifyTeamProfile{
      "pyramidNewPostSeasonWarCtrl.reqModifyTeamProfile"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_HOROR_TEAM_GOTTON {data}
  static constexpr Question<void(int seasonNo)> reqAllinceHororTeamsList{
      "pyramidNewPostSeasonWarCtrl.reqAllinceHororTeamsList"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_PERSON_HOROR_LIST_GOTTON {data, spot}
  static constexpr Question<void(int seasonNo)> reqPersonHororLordList{
      "pyramidNewPostSeasonWarCtrl.reqPersonHororLordList"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER_STAR_PLAYER {data}
  static constexpr Order<void(int seasonNo, PlayerId uid)> reqCheerStarPlayer{
      "pyramidNewPostSeasonWarCtrl.reqCheerStarPlayer"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_HC_MODIFY_PERSON_PROFILE
  static constexpr Order<void(int seasonNo, const std::string& text)> reqModifyPersonProfile{
      "pyramidNewPostSeasonWarCtrl.reqModifyPersonProfile"};

  // ---- sent by the functions above
  static constexpr Question<void()> lookAtTeam{
      "pyramidNewPostSeasonWarCtrl.reqPwHcGetMyBattleTeam"};

 private:
  std::vector<long long> bestOfAreas() const;
  // Whether the player is still in the alliance that `team` returns.
  bool isInTeam() const;
  PostSeasonProgress progress() const;
  // `first` is the bracket of the first round, which gives the alliance's position.
  PyramidTeam bracketTeam(long long aid, const std::vector<long long>& first) const;

  double knownTeam_ = -1;  // the `teamVersion` of the last answer
};
