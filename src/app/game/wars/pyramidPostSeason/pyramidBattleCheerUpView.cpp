// A match of the championship. Players cheer for one of the sides before it begins, can watch it
// while it is being fought, and see the winner afterwards.
#include <cmath>

#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/talkText.h"
#include "app/constdef/sceneViewDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/world/navigation.h"
#include "app/facade/world/watchedBattle.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "engine/widgets/button.h"
#include "engine/widgets/loadingBar.h"

namespace {

// stateNow() works out every state but the last from the rounds, the clock and the player's cheer.
// The last one is only set by force, from initWithMatchData().
enum CheerState {
  Pyramid_Prepare_Cannot_Cheer,      // only one side is known
  Pyramid_Prepare_Not_Cheer,         // the player can cheer
  Pyramid_Prepare_Has_Cheer,         // the player has cheered
  Pyramid_No_Chere_Cheer_Time_Over,  // the player hasn't cheered in time
  Pyramid_Is_In_Battle,
  Pyramid_Has_Finished,
  Pyramid_Finished_While_Watching,
};

constexpr double kCheerEnd = 600;  // seconds before the match begins
constexpr double kResultSeconds = 10;
constexpr int kMapMiddle = 75;
constexpr const char* kUnknown = "???";

// Nodes that only some states show.
constexpr const char* kElements[] = {
    "Node_Prepare_Not_Cheer",  "Node_Prepare_Has_Cheered", "Node_Battle_Start",
    "Node_Battle_Finished",    "Button_Cheer_Blue",        "Button_Cheer_Red",
    "Text_Battle_Time",        "Text_Not_Cheer_Tip",       "Node_No_Draw_Lot",
    "Text_Battle_Watcher_Num", "Text_Cheer_Gift_Tip",      "Button_Exit_Watch",
    "Text_Has_Cheer_Red",      "Text_Has_Cheer_Blue",
};

pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

// The share of `cheers` in all cheers, in hundredths of a percent, rounded up.
int shareOf(int cheers, int others) {
  // Without cheers the sides share evenly, which also avoids dividing by zero.
  if (cheers + others == 0) return 5000;
  // Adding the total less one rounds up: 1 cheer against 2 gives 10002 / 3 = 3334, or 33.34%. The
  // long long constant keeps the product from overflowing an int.
  return int((10000LL * cheers + cheers + others - 1) / (cheers + others));
}
std::string shareText(int hundredths) { return _pq(VornDAddPercentSign(hundredths / 100.0)); }

}  // namespace

// There are two ways in. initData() names a match, which readMatch() then fetches anew on every
// message; initWithMatchData() receives the sides of a match already watched. Both fill matchData_
// and end in refreshView(), which picks the state and shows its nodes.
class pyramidBattleCheerUpView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("Seasonfight_text_23"));
    for (auto [name, key] : {std::pair{"Button_Cheer_Blue", "Seasonfight_btn_08"},
                             std::pair{"Button_Cheer_Red", "Seasonfight_btn_08"},
                             std::pair{"Button_Go_To_Watch", "Seasonfight_btn_11"},
                             std::pair{"Button_Exit_Watch", "Seasonfight_btn_12"}})
      node().at<Button>(name).setTitle(i18n(key));
    // Index 0 is red and 1 is blue, here and in every loop over the sides, following kSides.
    for (int i : {0, 1}) {
      setChildText(node(), kSides[i].mark, i18n("Seasonfight_btn_09"));
      bindClick(node().at(kSides[i].cheer), [this, i] {
        if (cheer_.isRunning()) return;  // a cheer for the other side would be refused
        cheer_ = postSeason().reqPwHcCheer(isFilled(i) ? side(i).nAid() : 0, round_, match_);
        // Only a failure is handled here. A successful cheer is announced by a message, whose
        // listener shows the tip and redraws.
        cheer_.then(own([this](const Answer& answer) {
          if (!answer.isDone()) readMatch();  // it may be too late to cheer
        }));
      });
    }
    bindClick(node().at("Button_Go_To_Watch"), [this] { watch(); });
    bindClick(node().at("Button_Exit_Watch"), [this] {
      endWatchingMatch();
      closePanel();
    });
    // readMatch() may find no match and draw nothing, so the nodes of all states start hidden.
    hideElements();
  }

  void onMessageListener() override {
    auto refresh = [this](const Table&) { readMatch(); };
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER", [this](const Table&) {
      VornDShowMsgTip(i18n("Seasonfight_tips_08"));
      readMatch();
    });
    VornDAddMessages(
        this,
        {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_WATCH_NUM",
         "MESSAGE_SERVER_PYRAMIDBATTLE_TOP_TEAM_DATA_CHANGE",
         "MESSAGE_SERVER_PYRAMIDBATTLE_HC_WARSTATE_CHANGE"},  // also sent when the draw has ended
        refresh);
  }

  // `data`: the round, and the match in that round.
  using touchBaseView::initData;
  void initData(const Args& data) override {
    round_ = data[0].integer();
    match_ = data[1].integer();
    readMatch();
  }

  // The lambda reads round_ and match_ when it runs, so it asks for whichever match the screen
  // holds at that time.
  void req4Data() {
    keepAsking(*this, [this] { return postSeason().reqPwHcTopTeamRoomData(round_, match_); });
  }

  // For a player who watched the match to its end: shows the result, and takes the player home when
  // the screen closes. `round` is needed to show which side they cheered for.
  void initWithMatchData(const Table& matchData, int round) {
    round_ = round;
    setCloseCallBack([] {
      endWatchingMatch();
      return false;
    });
    Table sides;
    bool isEmpty = true;
    for (int i : {1, 2}) {
      // A copy, because the draw flag is written to it below and the caller's table must stay as
      // it is.
      PyramidChampionSide side = matchData[i].table().deepCopy();
      const bool isThere = !side.table.isEmpty();
      // isFilled() reads this flag, so it is set from whether the side has any data at all.
      side.bDrawLots(isThere);
      isEmpty = isEmpty && !isThere;
      sides.push(side);
    }
    // With neither side known there is no result to show, so the player is taken home at once.
    if (isEmpty) {
      endWatchingMatch();
      return closePanel();
    }
    matchData_ = sides;
    // The forced state shows no start time and isn't derived from the clock, so neither time is
    // needed.
    start_ = end_ = 0;
    // Ends the result by itself after ten seconds if the player leaves it open.
    node().after(kResultSeconds, own([this] {
                   endWatchingMatch();
                   closePanel();
                 }));
    refreshView(Pyramid_Finished_While_Watching);
  }

 private:
  struct SideNodes {
    const char *flag, *name, *kingdom, *cheer, *mark;
  };
  // The order must match matchData_, red and then blue, since one index is used for both.
  static constexpr SideNodes kSides[] = {
      {"Node_Oppo_Alliance_Flag_Red", "Text_Oppo_Alliance_Name_Red", "Text_Oppo_Alliance_Kid_Red",
       "Button_Cheer_Red", "Text_Has_Cheer_Red"},
      {"Node_Oppo_Alliance_Flag_Blue", "Text_Oppo_Alliance_Name_Blue",
       "Text_Oppo_Alliance_Kid_Blue", "Button_Cheer_Blue", "Text_Has_Cheer_Blue"},
  };

  // Static, so the close callback can use it without holding on to this view.
  static void endWatchingMatch() {
    VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW",
                     {{"viewType", VIEW_TYPE_CITY}, {"otherData", Table()}});
    openPanel("pyramidBattlePostSeasonMain");
  }

  // Tables count from 1 and sides from 0, so side(0) reads entry 1.
  PyramidChampionSide side(int i) const { return matchData_[i + 1].table(); }
  // Tells whether an alliance is known for this side; names, flags and the choice of state depend
  // on it.
  bool isFilled(int i) const { return side(i).bDrawLots(); }
  Node& flag(int i) const { return node().at(kSides[i].flag); }

  void readMatch() {
    // A message can arrive before initData() has set the round; 0 means there is no match to read
    // yet.
    if (!round_) return;
    const auto match = postSeason().getChampionMatchInfo(round_, match_);
    // If the match can't be found, the screen keeps what it already shows.
    if (!match) return;
    matchData_ = match->deepCopy();
    // The start time and the battle's kingdom are taken from the red side's entry, even if only
    // blue has an alliance.
    start_ = side(0).finialBeginTime();
    end_ = start_ + PYRAMIDWAR_ALLIANCE_BATTLE_TIME;
    battleKid_ = side(0).nBattleKid();
    currentRound_ = postSeason().getCurChampionMatchRound();
    refreshView();
  }

  pyramidNewPostSeasonWarCtrl::Cheer cheer() const {
    return postSeason().getMyCheerState(round_, side(0).nAid(), side(1).nAid());
  }

  // ---- the state

  std::optional<CheerState> stateNow() const {
    const double now = serviceFunctions::systemTime();
    // True if exactly one side is known. It comes before the comparison of rounds, so a half-drawn
    // match of a later round gets this state too.
    if (isFilled(0) != isFilled(1) && now < start_) return Pyramid_Prepare_Cannot_Cheer;
    if (round_ < currentRound_) return Pyramid_Has_Finished;
    // For a later round there is no answer, and refreshView() then keeps the state it had.
    if (round_ > currentRound_) return {};
    // The end is tested before the start, because a time past the end is also past the start.
    if (now >= end_) return Pyramid_Has_Finished;
    if (now >= start_) return Pyramid_Is_In_Battle;
    if (cheer().hasCheered) return Pyramid_Prepare_Has_Cheer;
    // With a start at 10000, cheering is open up to but not including 9400. From then on, a player
    // who hasn't cheered is too late.
    return now < start_ - kCheerEnd ? Pyramid_Prepare_Not_Cheer : Pyramid_No_Chere_Cheer_Time_Over;
  }

  void refreshView(std::optional<CheerState> forceState = {}) {
    // A forced state wins; otherwise stateNow() is asked and its answer stored in the same
    // variable. If that is empty as well, state_ stays unchanged.
    if (forceState || (forceState = stateNow())) state_ = *forceState;
    // Must run before the switch: showSide() resets the colours of the flags, which
    // markEmptySide() and showResult() then change.
    for (int i : {0, 1}) showSide(i);
    // Everything optional is hidden first, so nothing from the previous state stays visible.
    hideElements();
    switch (state_) {
      case Pyramid_Prepare_Cannot_Cheer:
        showElements({"Node_Prepare_Not_Cheer", "Text_Battle_Time", "Text_Not_Cheer_Tip"});
        showStart();
        markEmptySide();
        break;
      case Pyramid_Prepare_Not_Cheer:
        showElements({"Node_Prepare_Not_Cheer", "Button_Cheer_Blue", "Button_Cheer_Red",
                      "Text_Battle_Time", "Text_Not_Cheer_Tip"});
        showStart();
        break;
      case Pyramid_Prepare_Has_Cheer:
      case Pyramid_No_Chere_Cheer_Time_Over:
        // Both states show the split of cheers. They differ only through showMarks(), which leaves
        // both marks hidden if the player hasn't cheered.
        showElements({"Node_Prepare_Has_Cheered", "Text_Battle_Time"});
        showStart();
        showMarks();
        showSplit();
        break;
      case Pyramid_Is_In_Battle:
        showElements({"Node_Battle_Start", "Text_Battle_Watcher_Num"});
        showWatchers();
        break;
      case Pyramid_Has_Finished:
        showElements({"Node_Battle_Finished", "Text_Cheer_Gift_Tip"});
        showResult();
        break;
      case Pyramid_Finished_While_Watching:
        showElements({"Node_Battle_Finished", "Button_Exit_Watch", "Node_Prepare_Not_Cheer"});
        // Has to follow showElements(), because once there is a winner showResult() hides the gift
        // tip from players who didn't cheer for it.
        showResult();
        markEmptySide();
        break;
    }
  }

  void hideElements() {
    for (const char* element : kElements) node().at(element).setVisible(false);
  }
  void showElements(std::initializer_list<const char*> elements) {
    for (const char* element : elements) node().at(element).setVisible(true);
  }
  void showState(const char* key) { setChildText(node(), "Text_Battle_State", i18n(key)); }

  void showSide(int i) {
    const PyramidChampionSide team = side(i);
    const bool isThere = isFilled(i);
    // An empty side, or an alliance without a flag, gets flag 1.
    const int fid = isThere ? team.flag().value_or(1) : 1;
    Node& holder = flag(i);
    // The screen is redrawn many times, so the grey of a loser and the black of an empty side are
    // undone here.
    VornDSetGray(&holder, false, true);
    Node& picture = holder.at("Image_flag");
    picture.showFrame(allianceDesRead::getFlagIcon(fid, true));
    picture.setColor({255, 255, 255});
    setChildText(node(), kSides[i].name,
                 isThere ? VornDWrapAllianceName(team.abbr(), team.aName()) : kUnknown);
    setChildText(node(), kSides[i].kingdom,
                 "K:" + (isThere ? std::to_string(team.nKid()) : std::string(kUnknown)));
  }

  // ---- contents in each state

  void showStart() {
    setChildText(node(), "Text_Battle_Time", pyramidSchedule::dashedDateTimeText(start_));
    setChildText(node(), "Text_Battle_State", i18n("subscribe_gift_text_10"));
  }

  void markEmptySide() {
    for (int i : {0, 1}) {
      if (isFilled(i)) continue;
      // Both sides share this one marker, so it is moved to the flag of the empty side.
      Node& marker = node().at("Node_No_Draw_Lot");
      marker.setX(flag(i).x());
      marker.setVisible(true);
      flag(i).at("Image_flag").setColor({0, 0, 0});
    }
  }

  void showMarks() {
    const auto cheered = cheer();
    for (int i : {0, 1})
      node()
          .at(kSides[i].mark)
          .setVisible(cheered.hasCheered && cheered.aid.num() == double(side(i).nAid()));
  }

  void showSplit() {
    const int red = side(0).nCheer(), blue = side(1).nCheer();
    // Only red's share is rounded; blue gets the rest, so they add up to 100%. For 2 against 1
    // that is 66.67% and 33.33%, while rounding both up would make 100.01%.
    const int share = shareOf(red, blue);
    // The bar uses the exact ratio and stands in the middle while nobody has cheered.
    node()
        .at<LoadingBar>("LoadingBar_Cheer_Num")
        .setPercent(red + blue ? 100.0 * red / (red + blue) : 50);
    setChildText(node(), "Text_Cheer_Detail",
                 i18n("pyramid_cheer_split",
                      {{"red", shareText(share)}, {"blue", shareText(10000 - share)}}));
  }

  void showWatchers() {
    showState("Seasonfight_text_47");
    // Each redraw during the battle comes through here, but the exchange lets only the first one
    // start asking for the number of watchers.
    if (!std::exchange(hasAskedWatchers_, true))
      keepAsking(*this, [this] { return postSeason().reqPwHcGetWatchNum(battleKid_); });
    Text& watchers = node().at<Text>("Text_Battle_Watcher_Num");
    watchers.setMarkup(true);
    // Shows 0 until a number is known for this kingdom.
    watchers.setText(i18n_html("Seasonfight_text_20",
                               {{"num", postSeason().getWatchNumByKid(battleKid_).value_or(0)}},
                               {{"num", inColor("#ffffff")}, {"__default", inColor("#ffc000")}}));
  }

  void showResult() {
    showState("devilvalley_text_40");
    showMarks();
    // Stops at the first side marked as the winner. The other side, 1 - i, turns grey, and the
    // winner's flag gets the marker. Without a winner, both flags keep their colours.
    for (int i : {1, 0}) {
      if (!side(i).bWin()) continue;
      VornDSetGray(&flag(1 - i), true, true);
      node().at("Node_Win_Flag").setX(flag(i).x());
      const auto cheered = cheer();
      node()
          .at("Text_Cheer_Gift_Tip")
          .setVisible(cheered.hasCheered && cheered.aid.num() == double(side(i).nAid()));
      return;
    }
  }

  // ---- watching

  void watch() {
    // Without a kingdom for the battle there is nowhere to go.
    if (!battleKid_) return;
    // The match may have ended since the last redraw, so the time is checked again at the tap. The
    // player then gets a tip and the up-to-date screen instead of a journey.
    if (round_ < currentRound_ || serviceFunctions::systemTime() >= end_) {
      VornDShowMsgTip(i18n("devilvalley_text_40"));
      return readMatch();
    }
    // The callback gets copies and not this view, since all panels are removed below, long before
    // the battle ends. It creates a new panel for the result.
    const int kingdom = battleKid_;
    whenWatchedBattleEnds(kingdom, [round = round_, match = match_] {
      Handle<basePanel> result = VornDCreatePanel("pyramidBattleCheerUpView");
      // The method is called by name, which depends on its VIEW_OPERATION entry; renaming it means
      // changing both.
      result->call("initWithMatchData",
                   {postSeason().getChampionMatchInfo(round, match).value_or(Table()), round});
      result->show();
    });
    VornDGotoWorldMapPoint({.point = Table{{"x", kMapMiddle}, {"y", kMapMiddle}},
                            .kingdomID = kingdom,
                            .inPyramid = true});
    // Comes last, because this view is among the panels removed and its members mustn't be used
    // afterwards.
    VornDRemoveAllPanelFromManager();
  }

  // Kept as a member so that a second tap can tell whether a cheer is still on its way.
  Request cheer_;
  int round_ = 0, match_ = 0, currentRound_ = 0;
  Table matchData_;  // PyramidChampionSide: red, then blue
  // On the same clock as serviceFunctions::systemTime(), in seconds.
  double start_ = 0, end_ = 0;
  int battleKid_ = 0;
  // The state shown if the first redraw gets no answer from stateNow(), as for a later round with
  // neither side drawn.
  CheerState state_ = Pyramid_Prepare_Cannot_Cheer;
  bool hasAskedWatchers_ = false;
};

VIEW_CLASS(pyramidBattleCheerUpView, .height = 1136);
VIEW_OPERATION(pyramidBattleCheerUpView, req4Data);
VIEW_OPERATION(pyramidBattleCheerUpView, initWithMatchData);

namespace {

// Prepares the first match of the player's alliance, `secondsToBegin` before it starts.
Args firstMatch(double secondsToBegin, bool cheers = false) {
  // A negative number puts the start in the past: -300 means the match began five minutes ago.
  postSeason().setChampionshipRound(1, secondsToBegin);
  const Table sides = postSeason().getChampionMatchInfo(1, 3).value_or(Table());
  // Entry 1 is red, so the sample player cheers for red.
  if (cheers) postSeason().reqPwHcCheer(sides[1]["nAid"], 1, 3);
  return {1, 3};
}

}  // namespace

VIEW_SAMPLE(pyramidBattleCheerUpView, [] { return firstMatch(7200); });
VIEW_PHASE(pyramidBattleCheerUpView, cheered, [] { return firstMatch(7200, true); });
// 300 seconds are left, less than kCheerEnd, so cheering has closed.
VIEW_PHASE(pyramidBattleCheerUpView, tooLate, [] { return firstMatch(300); });
VIEW_PHASE(pyramidBattleCheerUpView, fought, [] { return firstMatch(-300); });
VIEW_PHASE(pyramidBattleCheerUpView, over, [] {
  // The cheer is given while the match is still two hours away; the second call then moves the
  // start into the past.
  firstMatch(7200, true);
  return firstMatch(-7200);
});
VIEW_PHASE(pyramidBattleCheerUpView, oneSide, [] {
  // During the draw, match 2 of round 1 serves as the example with only one side known.
  postSeason().setState(ePyramidWarState::CS_DRAW_LOTS);
  return Args{1, 2};
});
