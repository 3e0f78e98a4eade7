// The post-season of the pyramid war. 128 alliances are drawn into areas, and the best 16 play for
// the championship.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/constdef/ids.h"
#include "app/constdef/world/pyramidWarDef.h"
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

  // ---- the own alliance
  // The id of the alliance with which the player plays this season, even if they have left it
  // since.
  long long team() const;
  int getMyAllianceState() const;  // ePyramidWarCsAState
  bool isAllianceStateDataEmpty() const;
  bool isMyAllianceSignUp() const;
  bool isMyAllianceInShortlist() const;  // whether it may draw an area
  // Whether the player's alliance still plays in its area, even if the player joined it after the
  // draw.
  bool isMyAlliancePlaying() const;
  bool isMyAllianceHasDrawLot() const;
  int getMyAllianceLotAreaId() const;   // 1 to 8, or -1
  int getMyAllianceLotGroupId() const;  // gPyramidWarGroupTeamClassify
  bool isMyAlliance1Of16Teams() const;
  bool getMyAllianceInShortListOfChampionMatch() const { return isMyAlliance1Of16Teams(); }
  bool isChampion() const;
  bool isMyAllianceHasDrawCSLot() const;
  int getMyAllianceCSLotTeam() const;  // the place in the bracket, 1 to 16; 0 none
  // The members who are sent to fight, by uid as text.
  Table getHcOutMembers() const;
  Table getOutMemer() const { return getHcOutMembers(); }
  // Whether a member fights for their alliance. In the player's alliance, only those who were sent
  // do.
  bool isSent(const Member& member) const;
  bool isTeamManagerOperatable() const;
  void forget(long long uid);  // when a member is expelled from the alliance

  // ---- all who have signed up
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
  Request setState(int state);
  Request setAllianceState(int state);  // …_HC_ALLIANCE_STATE_CHANGE
  // Sets fields of the own alliance's PostSeasonProgress. The others stay as they are.
  Request setProgress(const Table& progress);
  Request setMembers(const Table& uids);  // the members sent to fight
  // Puts the championship into a round whose matches begin in that many seconds.
  Request setChampionshipRound(int round, double secondsToBegin);

  // ---- requests: MESSAGE_SERVER_PYRAMIDBATTLE_HC_…; a refusal is told to the player, and then the
  // message doesn't come
  Request reqPwHcApply();                   // SIGN_UP
  Request reqPwHcGetMyBattleTeam();         // MY_BATTLE_TEAM_DATA_GOTTON {myTeamData}
  Request reqPwHcGetMyTeamDataIfDirty();    // the same, but only if the team has changed
  Request reqPwHcGetMatchTeamInfo();        // OPPO_DATA_GOTTON {oppoData}, a PyramidOpponent
  Request reqPwHcAppoint(PlayerId uid);     // APPOINT_STATE_CHANGE {updatedData}
  Request reqPwHcDisappoint(PlayerId uid);  // likewise
  Request reqPwHcQuitTeam();                // QUIT_TEAM {err}
  Request reqPwHcEnterBattleGround();       // enters the battle kingdom, or …_ENTERBATTLEFAIL
  Request reqPwHcGroupDrowLots();           // GROUP_DROW_LOTS
  Request reqPwHcPosDrawLots();             // POS_DROW_LOTS
  Request reqPwHcKoMatchData();             // KO_MATCH_DATA_GOTTON
  Request reqPwHcGetGroupInfo(int area);    // SUB_MATCH_TEAM_INFO {arrRank}
  Request reqPwHcGetTeamRank();             // GET_TEAM_RANK {arrRank}
  Request reqPwHcTopTeamRoomData(int round, int match);        // …_TOP_TEAM_DATA_CHANGE
  Request reqPwHcCheer(AllianceId aid, int round, int match);  // CHEER
  Request reqPwHcGetWatchNum(KingdomId kid);                   // WATCH_NUM

  // ---- the honour palace
  // MESSAGE_WORLD_MAP_SHOW_PYRAMID_HOROR_VIEW, then CHAMPION_HISTORY_GOTTON {data, maxValidIdx}
  Request reqHCChampionHistory();
  Request reqHistoryChampionOfTop16(int seasonNo);          // HISTORY_TOP_16_GOTTON {data}
  Request reqSeasonTeamInfo(int seasonNo, AllianceId aid);  // HISTORY_TEAM_MEMBER_INFO {data}
  Request reqModifyTeamProfile(int seasonNo, const std::string& text);  // MODIFY_TEAM_PROFILE
  Request reqAllinceHororTeamsList(int seasonNo);          // ALLIANCE_HOROR_TEAM_GOTTON {data}
  Request reqPersonHororLordList(int seasonNo);            // PERSON_HOROR_LIST_GOTTON {data, spot}
  Request reqCheerStarPlayer(int seasonNo, PlayerId uid);  // CHEER_STAR_PLAYER {data}
  Request reqModifyPersonProfile(int seasonNo, const std::string& text);  // MODIFY_PERSON_PROFILE

 private:
  std::vector<long long> bestOfAreas() const;
  // Whether the player is still in the alliance that `team` gives.
  bool isInTeam() const;
  PostSeasonProgress progress() const;
  // `first` is the bracket of the first round, which gives the alliance's position.
  PyramidTeam bracketTeam(long long aid, const std::vector<long long>& first) const;

  double knownTeam_ = -1;  // the `teamVersion` that the screens have
};
