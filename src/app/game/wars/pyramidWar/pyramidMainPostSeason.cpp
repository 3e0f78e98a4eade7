// The part of the pyramid war's main screen for the post-season.
#include <algorithm>

#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/wars/pyramidWar/pyramidBattleMainView.h"
#include "app/game/wars/pyramidWar/pyramidBattleManager.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

// Draws the post-season's part of the main screen: the corner with season and stage, the button
// for the player's team, the opponent and the two camps. The player's team is requested only after
// isMyBattleTeamDataDirty was set, and the answer is kept in myTeamDataInPs, which the team's
// button depends on. An opponent's data pass through onPostSeasonOpposDataGotton, which drops them
// outside the two post-season phases and otherwise fills both the card and the battlefield. The
// teams' button is coloured by the player's right to use it.
constexpr Size kStage{140, 69}, kWatchLine{400, 23};
constexpr const char* kUnknown = "?????";

pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

std::string timeOf(const PyramidOpponent& opponent) {
  const int slot = opponent.nTimeslot();
  return pyramidWarltCtrl::getMatchtimeDay(slot) + " " +
         pyramidWarltCtrl::getMatchtimeRangeHMS(slot);
}

}  // namespace

// ---- the corner

void pyramidBattleMainView::initPostSeasonView() {
  using namespace ePyramidWarState;
  const bool isOpen = postSeason().isPostSeasonOpenned();
  const int state = postSeason().getPostSeasonWarState(), season = postSeason().getCurSeasonNo();
  // This asks about the war as a whole, while isOpen asks about the post-season. The points and
  // their help need both.
  const bool hasOpened =
      module<pyramidWarCtrl>().getPyramidWarOpenState() != gPyramidWarOpenState::NOT_OPEN;
  const bool isHome =
      module<lordInfoCtrl>().getPlayerBattleGround() == gPlayerBattleGround::CUR_KINGDOM;

  node().at("Button_Post_Season_Battle_Detail").setVisible(isOpen && state != WAIT_OPEN);
  Text& stage = node().at<Text>("Text_Post_Season_Battle_Detail");
  const std::string_view stageName = ePyramidWarStateStageName(state);
  // A state without a stage name empties the label, so that no text is looked up under an empty
  // key.
  stage.setText(stageName.empty() ? "" : i18n(stageName));
  // Russian goes through a different fitting function, but the limit of 140 by 69 is the same.
  if (GameLanguageCopy == "ru")
    VornDCustomSizeLabel(stage, kStage.width, kStage.height);
  else
    VornDMultiLineFit(stage, kStage.width, {}, kStage.height);
  // The palace is offered after the end of a season, and also while the next one is awaited, if
  // there has been a season. Waiting with season number 0 hides it.
  node().at("Button_Horor_Palace").setVisible(state == END || (state == WAIT_OPEN && season >= 1));

  Text& number = node().at<Text>("BitmapFontLabel_SeasonNo");
  number.setText("S" + std::to_string(season));

  Text& points = node().at<Text>("Text_Integral_Point");
  Node& help = node().at("Button_Integral_Help");
  points.setText(
      isOpen ? i18n("Seasonfight_text_10", {{"num", postSeason().getMyPersonalIntegral()}}) : "");
  if (isOpen) {
    VornDDrawTextUnderLine(points, {255, 255, 255});
    // The help button takes the size of the points' text, so this has to come after setText.
    help.setSize(points.size());
  }
  node().at("FNoChange_IncludeSelf_Node_Season_Post_Button").setVisible(isHome && hasOpened);
  points.setVisible(hasOpened && isOpen);
  help.setVisible(hasOpened && isOpen);
  // This condition is the exact opposite of the next one, so exactly one of the two banners is
  // switched on.
  node().at("battlActivityBanner_1").setVisible(!hasOpened || !isOpen);
  node().at("battlActivityBanner_4").setVisible(hasOpened && isOpen);
}

// ---- the player's team

void pyramidBattleMainView::reqMyBattleInfoInPostSeason() {
  // Reads and clears the flag in one step. Further calls do nothing until the flag is set again,
  // so frequent refreshes don't repeat the request.
  if (!std::exchange(isMyBattleTeamDataDirty, false)) return;
  // Hidden until initMyBattleTeamData knows from the answer whether the player has a team.
  node().at("Button_Join_Post_Season").setVisible(false);
  const int state = postSeason().getPostSeasonWarState();
  // Relies on the order of the states' values: both ends and everything between them count. In
  // other states nothing is requested and the button stays hidden.
  if (state >= ePyramidWarState::APPLY_ING && state <= ePyramidWarState::CHAMPIONSHIP)
    keepAsking(*this, [] { return postSeason().reqPwHcGetMyBattleTeam(); });
}

// Handles the player's team or the result of leaving it, whichever screen sent the request.
void pyramidBattleMainView::initMyBattleTeamData(const Table& message) {
  // The first kind of message replaces the stored team. Any other clears it, but only if it
  // reports no error, so a failed attempt to leave keeps the team.
  if (message["msg"] == "MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_BATTLE_TEAM_DATA_GOTTON")
    myTeamDataInPs = message["myTeamData"].table();
  else if (message["err"] == gErrDef::Err_None)
    myTeamDataInPs = Table();
  const int rank = myTeamDataInPs.nJoinRank();
  // During sign-up the rank doesn't matter. Later the team must rank from 1 to
  // gPyramidWarMatchTeam, so a rank of 0 hides the button.
  const bool isIn = postSeason().getPostSeasonWarState() == ePyramidWarState::APPLY_ING ||
                    (rank >= 1 && rank <= gPyramidWarMatchTeam);
  node().at("Button_Join_Post_Season").setVisible(!myTeamDataInPs.table.isEmpty() && isIn);
}

// ---- the opponent

void pyramidBattleMainView::onPostSeasonOpposDataGotton(const PyramidOpponent& opponent) {
  // The message also arrives while the regular season is shown.
  if (phase_ != PyramidPhase::PostSeasonPreparing && phase_ != PyramidPhase::PostSeasonFighting)
    return;
  initPostSeasonOppos(opponent);
  initEnterPostSeasonFiledInfoPs(opponent);
}

void pyramidBattleMainView::initPostSeasonOppos(const PyramidOpponent& opponent) {
  // The postfix selects the post-season's labels, and because it isn't empty it also makes
  // showOpponent use the base look.
  showOpponent(*opponentPs_, "Oppo_Alliance", opponent, "_Ps");
  opponentPs_->at<Image>("Image_Oppo_Alliance_Flag_Ps")
      .showFrame(allianceDesRead::getFlagIcon(opponent.flag().value_or(1)));
  setChildText(*opponentPs_, "Text_Battle_Field_Time_Ps", timeOf(opponent));
}

void pyramidBattleMainView::initEnterPostSeasonFiledInfoPs(const PyramidOpponent& opponent) {
  using namespace gAllianceWarCampType;
  closeLoading();
  // A missing camp type puts the opponent on the red side, as in initEnterBattleFiledInfo.
  const bool isBlue = opponent.campType() == blue;
  const std::string most =
      opponent.totalmem() ? std::to_string(*opponent.totalmem()) : std::string(kUnknown);
  auto camp = [&](const std::string& name, int type) {
    const PyramidCamp data = opponent.camp(type);
    return CampTexts{name, thousandsText(data.points()),
                     std::to_string(data.memberNum()) + "/" + most};
  };
  const allianceMgr& alliances = module<allianceMgr>();
  auto own = [&](const char* property) {
    const Value value = alliances.getAllianceProperty(property);
    return value.isNothing() ? Value(kUnknown) : value;
  };
  const Node& panel = *battlefieldPs_;
  showCamp(panel, isBlue, camp(nameOf(opponent), opponent.campType().value_or(0)));
  showCamp(panel, !isBlue,
           camp(i18n("common_text_186", {{"abbr", own("abbr")}, {"name", own("name")}}),
                isBlue ? red : blue));
  // Sets the visibility of this panel's flags itself, because setAllainceFlagVisibleMode works on
  // battlefield_ and doesn't reach battlefieldPs_.
  auto showFlag = [&](bool isOnBlue, int flag) {
    const std::string side = isOnBlue ? "_Blue" : "_Red";
    Image& image = panel.at<Image>("Image_Oppo_Alliance_Flag" + side);
    image.showFrame(allianceDesRead::getFlagIcon(flag));
    image.setVisible(true);
    if (Node* inPyramid = panel.find("Node_FlagInPyramid" + side)) inPyramid->setVisible(false);
  };
  showFlag(isBlue, opponent.flag().value_or(1));
  showFlag(!isBlue, alliances.getAllianceProperty("flag").integer(1));
  setAllainceFlagVisibleMode(true);
  setChildText(panel, "Text_Battle_Field_Time_Ps", timeOf(opponent));

  Text& watching = panel.at<Text>("Text_Watch_Num_PS");
  // Emptied before the check below, so that an early return leaves no number from an earlier
  // opponent.
  watching.setText("");
  if (opponent.campData().isEmpty() || !postSeason().getMyAllianceInShortListOfChampionMatch())
    return;
  int watchers = 0;
  // Takes the first count that isn't 0 and doesn't add them up: camps with 0 and 12 give 12. A
  // camp without a count is treated as 0 and passed over.
  for (const Table::Entry& entry : opponent.campData())
    if (!watchers) watchers = PyramidCamp(entry.value).watchNum().value_or(0);
  VornDCustomSizeLabel(watching, kWatchLine.width, kWatchLine.height);
  watching.setMarkup(true);
  watching.setText(i18n_html("Seasonfight_text_20", {{"num", watchers}},
                             {{"num", inColor("#ffffff")}, {"__default", inColor("#ffc000")}}));
}

// ---- the teams' button

void pyramidBattleMainView::initBtnManagerState() {
  // A refused player sees a grey icon, but the button still takes taps: btnManagerClick checks the
  // right again before it opens anything.
  const bool isAllowed = pyramidBattleManager::checkRight(true);
  node()
      .at<Text>("Text_btn_manager")
      .setTextColor(isAllowed ? look().manager : look().refusedManager);
  VornDSetGray(&node().at("Button_manager").at("icon_btn_sprite"), !isAllowed);
}
