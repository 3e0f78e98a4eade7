/*
 * Shows the part of the layout that fits the competition's current status. `initView` is the
 * entry: it stores the status, then shows each requested section and runs its initializer from
 * `kSections`, while the others are hidden. The countdown is the one section that goes on
 * changing, in a flow of its own. As a flow exists only once the view is on the stage, `tabMain`
 * starts the countdown if `initView` came earlier. The buttons of the sections open other panels.
 */
#include "app/game/wars/allianceCompetition/allianceCompetitionStatusNode.h"

#include <cmath>
#include <cstdio>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/tabMachine/g_t.h"
#include "app/facade/city/buildLevel.h"
#include "app/game/wars/allianceCompetition/competitionParts.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "engine/layout/layout.h"
#include "engine/widgets/button.h"

VIEW_CLASS(allianceCompetitionStatusNode);

// The position decides which section a number shows: kind 1 is the first row. A new section must
// take the same place here as in `gACFunctionMap`.
const allianceCompetitionStatusNode::Section allianceCompetitionStatusNode::kSections[] = {
    {"Node_time", &allianceCompetitionStatusNode::initStatusTimes},
    {"Node_no_alliance", &allianceCompetitionStatusNode::initNoAlliance},
    {"Node_sign_up", &allianceCompetitionStatusNode::initSignUp},
    {"Node_team_deployment", &allianceCompetitionStatusNode::initTeamDeploymemt},
    {"Node_partake_failure", &allianceCompetitionStatusNode::initPartakeFailure},
    {"Node_battle", &allianceCompetitionStatusNode::initBattleNode},
    {"Node_past", &allianceCompetitionStatusNode::initPastBattle},
    {"Node_Bye", &allianceCompetitionStatusNode::initBye},
    {"Node_end", &allianceCompetitionStatusNode::initEnded},
};

namespace {

// The time is redrawn twice a second, so a slightly late step rarely skips a second on the
// display.
constexpr double kDay = 86400, kInterval = 0.5;
constexpr double kDigitGap = 25;
constexpr const char *kEnough = "#5DFF32", *kTooFew = "#FF3E24";

allianceCompetitionCtrl& league() { return module<allianceCompetitionCtrl>(); }

// Asks the module each time instead of keeping the answer, so a tap is judged by the current
// status.
bool isWarmUp() { return league().getStatusType() == gAllianceCompetitionViewState::warmUp; }

void setCaption(Button& button, const std::string& text) { button.setTitle(text); }

void setMarkup(Text& label, const std::string& text) {
  label.setMarkup(true);
  label.setText(text);
}

// Pads to at least two digits: 7 gives "07", and 123 stays "123". The buffer has room for any
// 32-bit int.
std::string twoDigits(int number) {
  char text[16];
  std::snprintf(text, sizeof text, "%02d", number);
  return text;
}

}  // namespace

Ref<Node> allianceCompetitionStatusNode::makeNode(const ViewTarget&) {
  return loadLayout("allianceCompetitionStatusNode");
}

void allianceCompetitionStatusNode::ctor(const Args&) { useController = true; }

// Starts the countdown if `initView` ran before the node was on the stage: without a flow, it could
// show the remaining time only once.
Tab allianceCompetitionStatusNode::tabMain() {
  return {{"s1",
           [this](Context&) {
             // `initView` has hidden this node if the countdown wasn't asked for, and then none is
             // started.
             if (node().at("Node_time").isVisible()) initStatusTimes();
           }},
          {"event", g_t::empty_event}};
}

void allianceCompetitionStatusNode::initView(const std::vector<int>& sections,
                                             const std::string& subTitle) {
  // Comes before the sections, because the countdown and the past battle read `statusData` in
  // their initializers.
  statusData = league().getACStatusData();
  for (int kind = 1; kind <= int(std::size(kSections)); ++kind) {
    const Section& section = kSections[kind - 1];
    const bool isShown = std::ranges::find(sections, kind) != sections.end();
    node().at(section.node).setVisible(isShown);
    // Hidden sections aren't filled; they get their texts and click handlers when a later call
    // shows them.
    if (isShown) (this->*section.init)();
  }
  Text& label = node().at<Text>("Text_subTitle");
  setMarkup(label, i18n(subTitle));
}

int allianceCompetitionStatusNode::signedUpCount() {
  const auto alliance = league().getACAllianceData();
  // Without alliance data, nobody counts as signed up.
  return alliance ? (*alliance)["members"].table().count() : 0;
}

std::string allianceCompetitionStatusNode::signedUpText() const {
  const int count = signedUpCount();
  // Reaching the minimum exactly is enough: with a minimum of 10, 10 is shown in green and 9 in
  // red.
  const bool isEnough = count >= allianceCompetitionRead::getSignUpAllianceMinCount();
  return i18n_html(
      "showdown_tips_033", Table{{"num", count}},
      Table{{"num", inColor(isEnough ? kEnough : kTooFew)}, {"__default", inColor("#FFFFFF")}});
}

// ---- the time left

void allianceCompetitionStatusNode::initStatusTimes() {
  if (Ref<Context> flow = c()) {
    // A running countdown holds the end time of the old status. Without the abort it would go on
    // beside the new one, and both would write to the same labels.
    flow->abort("status_time");
    flow->call(tabStatusTimes(), "status_time");
  } else {
    // Without a flow the time is drawn once; `tabMain` starts the real countdown later.
    showTime(statusData.stateBeginTime() + statusData.stateDuration() -
             serviceFunctions::systemTime());
  }
}

Tab allianceCompetitionStatusNode::tabStatusTimes() {
  // Worked out once and captured, so a new status takes effect only when `initStatusTimes` starts
  // a new flow.
  const double end = statusData.stateBeginTime() + statusData.stateDuration();
  return {{"s1",
           [this, end](Context& c) {
             const double left = end - serviceFunctions::systemTime();
             // Past the end no further step is scheduled, so the countdown stops and the last time
             // stays on display.
             if (left < 0) return;
             showTime(left);
             c.call(g_t::delay(kInterval), "s2");
           }},
          {"s3", [](Context& c) { c.thenStart("s1"); }}};
}

void allianceCompetitionStatusNode::showTime(double secondsLeft) {
  // For the direct call in `initStatusTimes`, which doesn't check whether the status is already
  // over.
  if (secondsLeft < 0) return;
  // Three labels show the two or three largest units. From a day on, these are days, hours and
  // minutes: 93784 seconds give "1D", "02", "03". Below that they are hours, minutes and seconds:
  // 7384 seconds give "02", "03", "04".
  const int seconds = int(secondsLeft), hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
  const bool hasDays = secondsLeft >= kDay;
  Node& row = node().at("Node_time");
  setChildText(row, "fnt_time_h",
               hasDays ? std::to_string(seconds / int(kDay)) + "D" : twoDigits(hours));
  setChildText(row, "fnt_time_m", twoDigits(hasDays ? hours : minutes));
  setChildText(row, "fnt_time_s", twoDigits(hasDays ? minutes : seconds % 60));
  for (const char* separator : {"fnt_time_fgx_h", "fnt_time_fgx_m"})
    setChildText(row, separator, ":");
  // Follows the texts, because the row is centred by their new widths.
  VornDToCenter(&row, kDigitGap, false, true, true);
}

// ---- taking part

void allianceCompetitionStatusNode::initNoAlliance() {
  Node& section = node().at("Node_no_alliance");
  setChildText(section, "Text_no_alliance", i18n("common_text_4629"));
  Button& join = section.at<Button>("Button_join_alliance");
  setCaption(join, i18n("common_text_167"));
  bindClick(join, [] {
    // Has to come first: after the next line it would remove the new panel as well.
    VornDRemoveAllPanelFromManager();
    VornDCreatePanel("allianceJoinView")->show();
  });
}

void allianceCompetitionStatusNode::initSignUp() {
  Node& section = node().at("Node_sign_up");
  // During the warm-up nobody can sign up yet, so a fixed tip takes the place of the number of
  // members.
  setMarkup(section.at<Text>("Text_Sign_up_tip"),
            isWarmUp() ? i18n("showdown_tips_032") : signedUpText());
  Button& signUp = section.at<Button>("Button_Sign_up");
  // Set only when the section is filled; `onSignUp` therefore checks the status again at the tap.
  signUp.setEnabled(!isWarmUp());
  VornDSetButtonGrayTextColor(signUp);
  setCaption(signUp, i18n("Seasonfight_btn_06"));
  bindClick(signUp, [this] { onSignUp(); });
}

void allianceCompetitionStatusNode::onSignUp() {
  if (isWarmUp()) return;
  // A castle at exactly the required level may sign up; a lower one gets a tip, and no panel
  // opens.
  if (gGetCastleLv() < allianceCompetitionRead::getSignUpCastleLevel())
    return (void)VornDShowMsgTip(i18n("showdown_tips_036"));
  VornDCreatePanel("allianceCompetitionSignUpView")->show();
}

void allianceCompetitionStatusNode::initTeamDeploymemt() {
  Node& section = node().at("Node_team_deployment");
  setMarkup(section.at<Text>("Text_player_num"), signedUpText());
  setChildText(section, "Text_sign_up_tip", i18n("showdown_tips_035"));
  Button& deploy = section.at<Button>("Button_team_deployment");
  setCaption(deploy, i18n("showdown_tips_128"));
  // Opens the same panel as the sign-up, but without the check of the castle's level in
  // `onSignUp`.
  bindClick(deploy, [] { VornDCreatePanel("allianceCompetitionSignUpView")->show(); });
}

// The number of members is always in the colour for too few, as this section tells that the
// alliance couldn't take part.
void allianceCompetitionStatusNode::initPartakeFailure() {
  setMarkup(node().at<Text>("Text_failure_tip"),
            i18n_html("showdown_tips_040", Table{{"num", signedUpCount()}},
                      Table{{"num", inColor(kTooFew)}, {"__default", inColor("#AFAFAF")}}));
}

// ---- battles

void allianceCompetitionStatusNode::initBattleNode() {
  Node& section = node().at("Node_battle");
  // An empty table stands in for missing alliance data, so the lookups below still work on a
  // table.
  const Table alliance = league().getACAllianceData().value_or(Table());
  const Value info = alliance["baseShowData"]["allianceShowInfo"];
  setChildText(section, "Text_alliance_name", competitionParts::allianceName(info));
  Button& adjust = section.at<Button>("Button_adjust_branch");
  // Only the caption depends on the limit; the button opens the same panel in both cases.
  setCaption(adjust, i18n(allianceCompetitionRead::isAllianceLimit() ? "showdown_tips_111"
                                                                     : "showdown_tips_112"));
  bindClick(adjust, [] { VornDCreatePanel("allianceCompetitionSignUpView")->show(); });
  bindClick(section.at("Button_group_battle"),
            [] { VornDCreatePanel("allianceCompetitionGroupBattleView")->show(); });
}

void allianceCompetitionStatusNode::initPastBattle() {
  const Table alliance = league().getACAllianceData().value_or(Table());
  // The ranks of earlier rounds are stored under the round's number as text, so round 3 is looked
  // up as "3".
  const int rank = alliance["historyGroupRank"][std::to_string(statusData.round())].integer();
  setChildText(node(), "fnt_past_rank", std::to_string(rank));
  setChildText(node(), "Text_past_tip", i18n("showdown_tips_041", {{"num", rank}}));
}

void allianceCompetitionStatusNode::initBye() {
  setChildText(node(), "Text_Bye_num", i18n("showdown_tips_125"));
  setChildText(node(), "Text_Bye_tip", i18n("showdown_tips_100"));
}

void allianceCompetitionStatusNode::initEnded() {
  setChildText(node(), "Text_end_num", i18n("showdown_tips_188"));
  setChildText(node(), "Text_end_tip", i18n("showdown_tips_189"));
}
