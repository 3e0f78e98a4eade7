// The pyramid war between alliances: the regular season, and the playoffs that follow it. The newer
// post-season is in `pyramidNewPostSeasonWarCtrl`.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/contests/pyramidWar/pyramidWarRecords.h"
#include "app/state/others/allianceRecords.h"

class pyramidWarCtrl : public PlayerModule {
 public:
  // ---- the season
  std::optional<int> pyramidWarOpenState() const;  // gPyramidWarOpenState; none before it is known
  std::optional<int> getPyramidWarOpenState() const { return pyramidWarOpenState(); }
  int regularSeasonState() const;          // gRegularSeasonState
  int regularSeasonAllianceState() const;  // gRegularSeasonAllianceState
  int regularCurRound() const;
  int regularTotalRound() const;
  int getPyramidWarSeasonType() const;        // gSeasonType
  double getPyramidWarFirstOpenTime() const;  // 0 when it isn't known
  // Seconds left if `state` is the present state of the season, of the playoffs, or of the player's
  // alliance in either of them; otherwise 0.
  double getLeftTime(int state) const;
  Table getAllianceStateQueueData(int allianceState) const;  // {number}
  std::string getDebugInfo() const;

  // ---- the player's alliance
  // The slots of the alliance's teams, in the order of the teams. A slot is the number of a match
  // time.
  Table getSignUpInfo() const;
  // The opponents drawn for the alliance's slots, by slot number.
  Table getmatchAidsInfo() const;
  struct Unmatched {
    bool isNotMatch = false;
    std::optional<int> mAid;  // the opponent; 0 if none was left, -1 for too few fighters
  };
  Unmatched isTeamNotMatch(int slot) const;
  // {intendNumber, joinNumber}: the slots that the player asked for and fights in; 0 for none.
  std::optional<Table> getMyBattleData() const;
  int getMaxTeamCount() const;  // slots that one alliance can sign up for
  int getRegularSeasonApplyMaxAllianceNum() const;
  bool isCanApplyByAid(AllianceId aid) const;
  bool isTeamManagerOperatable() const;

  // The members and the slots they fight in: PyramidAppointment by uid as text.
  Table getMembers() const;
  PyramidAppointment appointment(const Member& member) const;
  int battleNumber() const;  // slot of the battle being prepared or fought; 0 is none

  // ---- phases, for samples, tests and developers
  // Puts the season and the player's alliance into these states, with all that belongs to them, and
  // sends MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE.
  static constexpr Order<void(int regularSeasonState, int allianceState)> setState{
      "pyramidWarCtrl.setState"};
  static constexpr Order<void(std::optional<int> openState)> setOpenState{
      "pyramidWarCtrl.setOpenState"};
  static constexpr Order<void(int round)> setRound{"pyramidWarCtrl.setRound"};
  static constexpr Order<void(const Table& slots)> setSignUpInfo{"pyramidWarCtrl.setSignUpInfo"};
  // Marks the result of the last battle as seen.
  static constexpr Order<void()> resetPyramidWarEnd{"pyramidWarCtrl.resetPyramidWarEnd"};
  // Brings the season up to date immediately.
  static constexpr Note<void()> resetCacheData{"pyramidWarCtrl.resetCacheData"};

  // ---- requests
  // `kind` is a gRegularSeasonRankReqType. Answered by MESSAGE_SERVER_PYRAMIDBATTLE_RANKINFOBACK,
  // MESSAGE_SERVER_PYRAMIDBATTLE_SEARCHINFOBACK or
  // MESSAGE_SERVER_PYRAMIDBATTLE_MYKINGDOMRANKINFOBACK, and if refused by
  // MESSAGE_SERVER_PYRAMIDBATTLE_SEARCHINFOERR.
  Request regularSeasonGetRankReq(int kind, const Table& params, const Value& addData = {});
  // MESSAGE_SERVER_PYRAMIDBATTLE_HISTORYLISTBACK
  static constexpr Question<void()> regularSeasonGetBattleRecordReq{
      "pyramidWarCtrl.regularSeasonGetBattleRecordReq"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_OPPOINFOBACK: PyramidOpponent by slot
  static constexpr Question<void()> regularSeasonGetMatchAllianceInfoReq{
      "pyramidWarCtrl.regularSeasonGetMatchAllianceInfoReq"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_OTHEROPPOINFOBACK
  static constexpr Question<void()> regularSeasonGetMatchTotalInfoReq{
      "pyramidWarCtrl.regularSeasonGetMatchTotalInfoReq"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_APPLYTIMEBACK
  static constexpr Question<void()> regularSeasonGetApplyInfoReq{
      "pyramidWarCtrl.regularSeasonGetApplyInfoReq"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPSUCCESS or MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPFAIL
  static constexpr Order<void(const Table& slots)> regularSeasonApplyReq{
      "pyramidWarCtrl.regularSeasonApplyReq"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_APPOINTINFOBACK: PyramidAppointment by uid
  static constexpr Question<void()> pyramidwarGetAppointInfoReq{
      "pyramidWarCtrl.pyramidwarGetAppointInfoReq"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACK or MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACKERR
  static constexpr Order<void(PlayerId uid, int slot)> pyramidwarAppointReq{
      "pyramidWarCtrl.pyramidwarAppointReq"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACK or MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACKERR
  static constexpr Order<void(PlayerId uid, int slot)> pyramidwarCancelAppointReq{
      "pyramidWarCtrl.pyramidwarCancelAppointReq"};
  // MESSAGE_SERVER_PYRAMIDBATTLE_MANAGE_APPOINT_NOTIFY
  static constexpr Order<void(int slot)> pyramidwarOnekeyAppointReq{
      "pyramidWarCtrl.pyramidwarOnekeyAppointReq"};
  // Takes the player into the battle kingdom. If that fails,
  // MESSAGE_SERVER_PYRAMIDBATTLE_ENTERBATTLEFAIL follows. `isPlayoff` chooses between a playoff and
  // a regular battle at the same time.
  Request pyramidwarEnterReq(bool isPlayoff = false);
  // MESSAGE_SERVER_PYRAMIDPOSTSEASON_MEMBER_INFO_OF_MINE
  static constexpr Question<void()> regularSeasonGetMyInfoReq{
      "pyramidWarCtrl.regularSeasonGetMyInfoReq"};
  // MESSAGE_SERVER_PYRAMIDPOSTSEASON_INTEND_TIME_NUMBER_CHANGED
  static constexpr Order<void(int slot)> regularSeasonSetIntendNumberReq{
      "pyramidWarCtrl.regularSeasonSetIntendNumberReq"};

  // ---- the older playoffs
  int postSeasonState() const;          // gPostSeasonState
  int postSeasonAllianceState() const;  // gPostSeasonAllianceState
  int curMatchType() const;             // gPostSeasonMatchType
  int postCurRound() const;
  int postTotalRound() const;
  static constexpr Order<void(int state, int allianceState, int round)> setPlayoffs{
      "pyramidWarCtrl.setPlayoffs"};
  Table top4Alliance() const;                             // {info} by place as text
  int postSeasonGiftSendCount() const;                    // gifts given by the player's alliance
  Table postSeasonGiftSendRecord() const;                 // {uid, time} by member id as text
  double postSeasonBattleFinishTime() const;              // when the final ended
  Table getPostSeasonAllianceInfo(AllianceId aid) const;  // {kid, abbr, name, kname, power, flag}
  std::optional<std::string> findPostSeasonKnockoutGroup(AllianceId aid) const;  // "A" to "D"
  // The four matches of a group's first round: pairs of {aid, kid}.
  Table getPostSeasonKnockoutMatchInfo(const std::string& group) const;
  // Whether the alliance won its match of that round.
  bool getIsPromote(int round, AllianceId aid) const;
  bool getPostSeasonAidIsKnockout(AllianceId aid) const;
  // Whether the alliance has a match in this round or, once this round is over, in the next.
  bool isInPlayoffs(AllianceId aid) const;
  Table getSemifinals() const;  // pairs of ids under "A" and "B"
  Table getFinal() const;
  int getPostSeasonTop3Rank(AllianceId aid) const;  // 1 to 4, else 0
  double getBattleTime(AllianceId aid) const;       // when the alliance's match begins; 0 for none
  // MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPSUCCESS or MESSAGE_SERVER_PYRAMIDBATTLE_SIGNUPFAIL
  static constexpr Order<void(const Table& slots)> postSeasonApplyReq{
      "pyramidWarCtrl.postSeasonApplyReq"};
  // MESSAGE_SERVER_PYRAMIDPOSTSEASON_WATCHLIST
  static constexpr Question<void()> getWatchList{"pyramidWarCtrl.getWatchList"};
  // MESSAGE_SERVER_PYRAMIDPOSTSEASON_HONOURHISTORY
  static constexpr Question<void()> getHonourHistoryList{"pyramidWarCtrl.getHonourHistoryList"};
  // MESSAGE_SERVER_PYRAMIDPOSTSEASON_POSTSEASONGIFT
  static constexpr Order<void(const Table& uids)> sendPostSeasonGiftReq{
      "pyramidWarCtrl.sendPostSeasonGiftReq"};

  // The alliances left in the playoffs before a round, in the order of the bracket.
  std::vector<long long> playoffsBefore(int round) const;
  Table playoffsResult() const;  // the four best in order, once the last round is fought

  // ---- sent by the functions above
  static constexpr Question<void(int kind, const Table& params, const Value& addData)> getRanking{
      "pyramidWarCtrl.regularSeasonGetRankReq"};
  static constexpr Order<void(bool isPlayoff)> enterBattle{"pyramidWarCtrl.pyramidwarEnterReq"};

 private:
  int playedRounds() const;
  Table playoffsBest() const;
};
