// Replays a match of the competition: the three lanes on the battlefield, surrounded by the members
// still standing, the progress and the controls.
#include <algorithm>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/tabMachine/g_t.h"
#include "app/facade/battle/battlePlayController.h"
#include "app/game/wars/allianceCompetition/battleAC.h"
#include "app/game/wars/allianceCompetition/competitionParts.h"
#include "app/game/wars/allianceCompetition/memberColumn.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/leagueDuel.h"
#include "app/state/player/ownUid.h"
#include "engine/layout/layout.h"
#include "engine/layout/timeline.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"
#include "engine/widgets/loadingBar.h"

// Plays a match from its report: battleAC runs the fight, while this panel keeps the line-ups,
// counts, markers and buttons in step with it. readReport() derives the panel's state from
// warReportData; tabMain() starts the battle and receives its events. A fall goes through
// soldierFell() into the lane's list of the fallen, from which the counts and the open member list
// are worked out. The buttons reach the running battle through controller(), which is null while
// there is none. replay() and skipTo() reset the panel before they move the battle.
class allianceCompetitionVedio : public basePanel {
 public:
  void ctor(const Args& params) override;
  // `data` holds the match's report and optionally a lane, whose list of members opens at once.
  void initData(const Args& data) override {
    warReportData = data[0].table();
    // ctor() has read a report already. Reading again empties the lists of the fallen, so a lane
    // opened below starts with its full line-up.
    readReport();
    if (!data[1].isNothing()) onOpenBranch(data[1].integer());
  }
  void onMessageListener() override;
  Tab tabMain() override;
  void replay();

 private:
  // Index into the arrays of Lane and into columns_. It means the place on the screen, not
  // attacker or defender; isTrans links the two.
  enum Side { Left = 0, Right = 1 };
  // members keeps the full line-up and isn't shortened when someone falls; died gathers the uids
  // of the fallen. Counts and lists come from the difference, so a jump to another round only has
  // to empty died.
  struct Lane {
    std::vector<LaneMember> members[2];
    std::vector<Value> died[2];
  };

  void readReport();
  void readMembers();
  void culMVPAndMeRound();
  std::optional<int> firstRoundOf(PlayerId uid) const;
  void initTexts();
  void placeMarker(const char* marker, std::optional<int> round, double first);

  void refreshTop();
  void onOpenBranch(int lane);
  void closeBranch();
  void refreshBranchMember();
  std::vector<LaneMember> standing(int lane, Side side) const;

  bool soldierFell(Context& flow, const Table& event);
  Tab tabMemberNameAni(PlayerId uid, int lane);
  Tab tabApproachAnimation();
  void fillCard(Node& card) const;

  Ref<battleAC> battle() const;
  Ref<battlePlayController> controller() const;
  void onButton_stop();
  void showPaused(bool isPaused);
  void onButton_speed();
  void skipTo(int round);
  void onImage_Me();

  Table warReportData;
  Value atkAid, defAid;  // the left and the right alliance
  // True when the report's defenders stand on the left.
  bool isTrans = false;
  Value atkAllianceInfo, defAllianceInfo;
  // Lanes are numbered from 1, so lane 2 is at lanes_[1].
  Lane lanes_[3];
  // Number of duels in the longest lane; the markers are placed in proportion to it.
  int totleRound = 0;
  // Counted from 0 within the member's lane; empty when there is no round to mark.
  std::optional<int> mvpRound, meRound;
  int branch = 0;  // the lane whose members are listed, 0 for none
  Handle<memberColumn> columns_[2];
};

VIEW_CLASS(allianceCompetitionVedio);
VIEW_SAMPLE(allianceCompetitionVedio, [] { return Args{askModule("leagueMatches", "own", {1})}; });
VIEW_PHASE(allianceCompetitionVedio, names, [] {
  return Args{askModule("leagueMatches", "own", {1}), gACWarBranchType::TOP};
});

namespace {

constexpr double kBar = 640, kFirstMvp = 40;
constexpr Color kOpen{255, 228, 0}, kClosed{180, 180, 180};
constexpr double kDouble = 2;

}  // namespace

void allianceCompetitionVedio::ctor(const Args& params) {
  useController = true;
  isHideCurrentSceneView = true;
  warReportData = params[0].table();
  columns_[Left] = createView<memberColumn>(&node().at("Node_names_left"));
  columns_[Right] = createView<memberColumn>(&node().at("Node_names_right"));
  columns_[Right]->setSide(false);
  for (int lane : competitionParts::kLanes) {
    Node& button = node().at("Button_branch_" + std::to_string(lane));
    button.setTag(lane);
    bindClick(button, [this, lane] { onOpenBranch(lane); });
  }
  bindClick(node().at("Button_stop"), [this] { onButton_stop(); });
  bindClick(node().at("Button_speed"), [this] { onButton_speed(); });
  bindClick(node().at("Button_chongbo"), [this] { replay(); });
  bindClick(node().at("Button_me"), [this] { onImage_Me(); });
  bindClick(node().at("Image_Me"), [this] { onImage_Me(); });
  bindClick(node().at("Image_Mvp"), [this] {
    if (mvpRound) skipTo(*mvpRound);
  });
  bindClick(node().at("Button_mail"),
            [this] { openPanel("allianceCompetitionBattleResultView", {warReportData}); });
  bindBtnClose();
  node().at("Panel_branch").setVisible(false);
  readReport();
}

void allianceCompetitionVedio::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE",
                  [this](const Table&) { competitionParts::staysOpen(*this); });
}

// ---- the report

void allianceCompetitionVedio::readReport() {
  const auto order =
      allianceCompetitionRead::transformBothAid(warReportData["atkAid"], warReportData["defAid"]);
  atkAid = order.left;
  defAid = order.right;
  isTrans = order.isTrans;
  readMembers();
  culMVPAndMeRound();
  atkAllianceInfo = warReportData["allianceShowInfo"][atkAid.text()];
  defAllianceInfo = warReportData["allianceShowInfo"][defAid.text()];
  // Lanes can have different numbers of duels and the longest one counts: 12, 9 and 15 give 15.
  totleRound = 0;
  for (int lane : competitionParts::kLanes)
    totleRound = std::max(totleRound, LeagueDuel::ofLane(warReportData, lane).size());
  node().at("Image_double").setVisible(false);
  // Without an own round the button is only dimmed; a click then gets a tip from onImage_Me().
  node().at<Button>("Button_me").setBright(meRound.has_value());
  initTexts();
  refreshTop();
  placeMarker("Image_Mvp", mvpRound, kFirstMvp);
  placeMarker("Image_Me", meRound, 0);
}

void allianceCompetitionVedio::readMembers() {
  const Value shown = warReportData["memberShowData"];
  for (int i = 0; i < 3; ++i) {
    lanes_[i] = {};
    for (Side side : {Left, Right}) {
      // With isTrans false, Left reads "atk" and Right "def"; with isTrans true it is the other
      // way round.
      const bool isAttacker = (side == Left) != isTrans;
      for (const Value& member : shown[isAttacker ? "atk" : "def"][i + 1].table().values()) {
        auto& list = lanes_[i].members[side];
        // The number is the place in the full line-up, from 1. The third member is built while the
        // list holds two and gets 3; the index below is set after the push and is 3 as well.
        list.push_back({member["uid"], member["nickName"].text(), int(list.size()) + 1});
        member.table().set("index", list.size());
      }
    }
  }
}

// Finds the first round of the most valuable member, who has destroyed the most power, and the
// player's own first round.
void allianceCompetitionVedio::culMVPAndMeRound() {
  std::map<double, double> destroyed;
  for (int lane : competitionParts::kLanes)
    for (const LeagueDuel& duel : LeagueDuel::ofLane(warReportData, lane)) {
      const LeagueDuel::Side attacker = duel.side(true), defender = duel.side(false);
      // Each fighter is credited with what the opponent lost, summed over all lanes. If the
      // attacker loses 300 and the defender 500, the attacker gains 500 and the defender 300.
      destroyed[defender.uid.num()] += attacker.lost();
      destroyed[attacker.uid.num()] += defender.lost();
    }
  // The map is sorted by uid and max_element returns the first of equal maxima, so a tie goes to
  // the lowest uid. If there were no duels, or nobody destroyed anything, there is no such member.
  const auto best =
      std::ranges::max_element(destroyed, {}, [](const auto& entry) { return entry.second; });
  mvpRound = best != destroyed.end() && best->second > 0 ? firstRoundOf(best->first)
                                                         : std::optional<int>();
  meRound = firstRoundOf(VornDGetMyUid());
}

// Returns the place of the duel within its lane, from 0: a member who first appears in a lane's
// third duel gets 2. The result is empty for a uid without a duel, even if it belongs to a
// line-up.
std::optional<int> allianceCompetitionVedio::firstRoundOf(PlayerId uid) const {
  for (int lane : competitionParts::kLanes) {
    int round = 0;
    for (const LeagueDuel& duel : LeagueDuel::ofLane(warReportData, lane)) {
      if (duel.atkUid() == uid || duel.defUid() == uid) return round;
      ++round;
    }
  }
  return {};
}

void allianceCompetitionVedio::initTexts() {
  setChildText(node(), "Text_left", competitionParts::allianceName(atkAllianceInfo));
  setChildText(node(), "Text_right", competitionParts::allianceName(defAllianceInfo));
}

void allianceCompetitionVedio::placeMarker(const char* name, std::optional<int> round,
                                           double first) {
  Node& marker = node().at(name);
  marker.setVisible(round.has_value());
  if (!round) return;
  // Round 5 of 20 lies at 640 * 5 / 20 = 160. Round 0 takes the caller's value instead, which
  // keeps the two markers 40 apart when both belong to it. A round exists only if some lane has a
  // duel, so totleRound is at least 1 here.
  const double x = *round == 0 ? first : kBar * *round / totleRound;
  marker.setX(VornDFPosXForRight(x, kBar));
}

// ---- fighters who are still standing

std::vector<LaneMember> allianceCompetitionVedio::standing(int lane, Side side) const {
  std::vector<LaneMember> members = lanes_[lane - 1].members[side];
  const std::vector<Value>& died = lanes_[lane - 1].died[side];
  std::erase_if(members, [&](const LaneMember& member) {
    return std::ranges::find(died, member.uid) != died.end();
  });
  return members;
}

// Draws from lanes_ and branch, so it must be called after a change to either of them.
void allianceCompetitionVedio::refreshTop() {
  for (int lane : competitionParts::kLanes) {
    const std::string number = std::to_string(lane);
    auto count = [&](Side side) {
      return int(lanes_[lane - 1].members[side].size()) - int(lanes_[lane - 1].died[side].size());
    };
    Text& label = node().at<Text>("Text_count_" + number);
    label.setMarkup(true);
    label.setText(i18n_html("showdown_tips_150",
                            Table{{"num1", count(Left)}, {"num2", count(Right)}},
                            Table{{"num1", inColor("#1EB4E6")},
                                  {"num2", inColor("#FF1919")},
                                  {"__default", inColor("#B4B4B4")}}));
    Text& name = node().at<Text>("Text_branch_" + number);
    name.setText(competitionParts::laneName(lane));
    name.setTextColor(lane == branch ? kOpen : kClosed);
    node().at("Image_arrow_" + number).setRotation(lane == branch ? -90 : VornDFIsRA() ? -180 : 0);
  }
}

void allianceCompetitionVedio::onOpenBranch(int lane) {
  // A click on the open lane closes it.
  if (lane == branch) return closeBranch();
  branch = lane;
  // Stops the animation of a fallen member's name in the previous lane.
  if (const Ref<Context> flow = c())
    if (const Ref<Context> main = flow->getSub("main")) main->abort("name_ani");
  for (Handle<memberColumn>& column : columns_) column->clear();
  node().at("Panel_branch").setVisible(true);
  refreshBranchMember();
  refreshTop();
}

void allianceCompetitionVedio::closeBranch() {
  // Must be set before refreshTop(), which colors the lanes by it. From now on tabMemberNameAni()
  // finds no open lane and leaves falling names alone.
  branch = 0;
  node().at("Panel_branch").setVisible(false);
  refreshTop();
}

void allianceCompetitionVedio::refreshBranchMember() {
  if (branch == 0) return;
  for (Side side : {Left, Right})
    columns_[side]->show(standing(branch, side), int(lanes_[branch - 1].members[side].size()));
}

// ---- the battle

Tab allianceCompetitionVedio::tabMain() {
  return {
      {"s1",
       [this](Context& c) {
         c.registerMsg("MESSAGE_ALLIACNE_COMPETITION_RESTART",
                       [this](Context&, const Table&) { replay(); });
         const Ref<Node> field(&node().at("Node_scene"));
         // The name "battleAC" is part of the path by which battle() finds the running battle, so
         // the two must change together. The opening card is handed to the battle instead of being
         // run here.
         c.call(tabOfClass([field] { return new battleAC(field); }), "battleAC", {},
                Args{warReportData, tabApproachAnimation()});
       }},
      {"event", [this](Context& c, const Table& event) { return soldierFell(c, event); }},
      {"update", [this](Context&) {
         // Without a battle the bar keeps its value. The share is scaled for the bar: 0.25 becomes
         // 25.
         if (Ref<battleAC> played = battle())
           node().at<LoadingBar>("LoadingBar_progress").setPercent(played->getPlayPercent() * 100);
       }}};
}

// Records a fall, whether the member died or quit. Returns true for both events, even if the uid
// is in no line-up, and false for other events.
bool allianceCompetitionVedio::soldierFell(Context& flow, const Table& event) {
  if (!(event["name"] == "soldier_died") && !(event["name"] == "soldier_quit")) return false;
  const Value uid = event["data"]["uid"];
  for (int lane : competitionParts::kLanes)
    for (Side side : {Left, Right}) {
      const std::vector<LaneMember>& members = lanes_[lane - 1].members[side];
      if (std::ranges::none_of(members, [&](const LaneMember& m) { return m.uid == uid; }))
        continue;
      // Entered before the animation starts: the count drops at once, and the refresh at the end
      // of the animation already leaves the name out.
      lanes_[lane - 1].died[side].push_back(uid);
      refreshTop();
      // One name falls at a time. A member who falls meanwhile gets no animation, but the refresh
      // that ends the running one reads died again and drops that name too.
      if (!flow.hasSub("name_ani")) flow.call(tabMemberNameAni(uid, lane), "name_ani");
      return true;
    }
  return true;
}

Tab allianceCompetitionVedio::tabMemberNameAni(PlayerId uid, int lane) {
  return {{"s1", [this, uid, lane](Context& c) {
             if (branch != lane) return;
             // The left column's front member decides the side. If it is someone else, or the
             // column has no front, the right column is taken.
             const Value* front = columns_[Left]->front();
             memberColumn& column = *columns_[front && *front == uid ? Left : Right];
             c.call(column.tabFall([this] { refreshBranchMember(); }), "fall");
           }}};
}

// ---- the opening card

Tab allianceCompetitionVedio::tabApproachAnimation() {
  // The card is loaded when s1 runs, not when the tab is built, so both steps share a slot: s1
  // fills it and final takes the card from it. The slot is still empty if s1 hasn't run, hence the
  // check there.
  auto card = std::make_shared<Ref<Node>>();
  constexpr const char* kCard = "allianceCompetitionRestartView";
  return {{"s1",
           [this, card](Context& c) {
             *card = loadLayout(kCard);
             fillCard(**card);
             node().at("Node_center").addChild(*card);
             VornDPlaySound("UI_VS02");
             c.call(g_t::waitForLastFrame(playTimeline(**card, kCard, {.isLooped = false})), "s2");
           }},
          {"final", [card](Context&) {
             if (*card) (*card)->removeFromParent();
           }}};
}

void allianceCompetitionVedio::fillCard(Node& card) const {
  // The rank in the title comes from the player's own alliance data, but the round comes from the
  // report.
  const Table own = module<allianceCompetitionCtrl>().getACAllianceData().value_or(Table());
  setChildText(
      card, "Text_title",
      i18n("showdown_tips_093",
           {{"rankName", allianceCompetitionRead::getRankNameNoSubRank(own["level"].integer())},
            {"num", warReportData["round"]}}));
  for (auto [side, info] : {std::pair<const char*, const Value&>{"Node_blue", atkAllianceInfo},
                            {"Node_red", defAllianceInfo}}) {
    Node& half = card.at(side);
    competitionParts::showFlag(half.at("Node_flag"), info);
    setChildText(half, "Text_name", competitionParts::allianceName(info));
    setChildText(half, "Text_kingdom", competitionParts::kingdomName(info["kid"]));
  }
}

// ---- the controls

Ref<battleAC> allianceCompetitionVedio::battle() const {
  const Ref<Context> flow = c();
  return Ref<battleAC>(
      dynamic_cast<battleAC*>(flow ? flow->getObject("main.battleAC").get() : nullptr));
}

Ref<battlePlayController> allianceCompetitionVedio::controller() const {
  const Ref<battleAC> played = battle();
  return played ? played->getSub<battlePlayController>("battlePlayController")
                : Ref<battlePlayController>();
}

void allianceCompetitionVedio::onButton_stop() {
  const Ref<battlePlayController> playing = controller();
  if (!playing) return;
  // The pause is read from the controller, not kept in the panel. It is read first because the
  // next line changes it.
  const bool wasPaused = playing->isPaused();
  wasPaused ? playing->resume() : playing->pause();
  showPaused(!wasPaused);
}

void allianceCompetitionVedio::showPaused(bool isPaused) {
  setChildText(node(), "Text_stop", i18n(isPaused ? "showdown_tips_145" : "showdown_tips_146"));
  node()
      .at("Image_stop")
      .showFrame(isPaused ? "zym_lianmeng_bofang.png" : "zym_lianmeng_zanting.png");
}

void allianceCompetitionVedio::onButton_speed() {
  const Ref<battlePlayController> playing = controller();
  if (!playing) return;
  // The controller's speed is the toggle's state: from the default it goes to 2 and the mark
  // appears; from another speed it returns to the default and the mark disappears.
  const bool isUsual = playing->getPlayRadio() == playing->getDefaultTimeScale();
  playing->setPlayRadio(isUsual ? kDouble : playing->getDefaultTimeScale());
  node().at("Image_double").setVisible(isUsual);
}

// Restarts the match as if the screen had just been opened.
void allianceCompetitionVedio::replay() {
  // The branch is closed first, so no open list is left showing the former state. readReport()
  // hides the mark of double speed, so the controller's speed must go back to the default too.
  // Without a controller the panel is still reset.
  closeBranch();
  readReport();
  showPaused(false);
  if (const Ref<battlePlayController> playing = controller()) {
    playing->setPlayRadio(playing->getDefaultTimeScale());
    playing->replay();
  }
}

// Goes on from the given round. The battle then reports again which members fell before that round.
void allianceCompetitionVedio::skipTo(int round) {
  const Ref<battlePlayController> playing = controller();
  if (!playing) return;
  closeBranch();
  // Emptied before the jump, because the falls reported after it are added to these lists;
  // emptying them later would lose those falls. With the branch closed they play no name
  // animation. Unlike replay(), this keeps the speed.
  for (Lane& lane : lanes_)
    for (std::vector<Value>& died : lane.died) died.clear();
  refreshTop();
  playing->skipToRound(round);
  showPaused(false);
}

void allianceCompetitionVedio::onImage_Me() {
  if (!meRound) return (void)VornDShowMsgTip(i18n("showdown_tips_095"));
  skipTo(*meRound);
}
