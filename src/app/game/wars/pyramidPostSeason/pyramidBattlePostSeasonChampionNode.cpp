/*
 * Draws the knockout bracket and runs the light that travels over the first-round cells until it
 * stops at the one drawn for the player's alliance. The constructor collects the cells and their
 * lines in places_; each refresh then walks that list and compares it with battleData, which
 * initData fetches from the controller first. One server message starts the light, while the
 * others lead straight to initData. While the inherited isPlayingAction is set, the result and the
 * drawn team's cell are held back, and the last tick stops the light before it redraws everything.
 */
#include "app/game/wars/pyramidPostSeason/pyramidBattlePostSeasonChampionNode.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"

VIEW_CLASS(pyramidBattlePostSeasonChampionNode, .isPart = true);

namespace {

// Round 4 is the final. Round 5 isn't a match but the single cell of the winner, which lets the
// champion be handled like any other place.
constexpr int kFinal = 4, kChampion = 5;
constexpr double kStep = 0.05, kNameShare = 0.84;
constexpr int kLastFreeStep = 32;  // up to this step the light doesn't stop at the drawn cell
// The order in which the light visits the cells: the upper row, then the lower one.
constexpr int kLightWay[] = {1, 2, 3, 4, 9, 10, 11, 12, 5, 6, 7, 8, 13, 14, 15, 16};
constexpr Color kShown{255, 238, 187}, kHidden{255, 255, 255};

// A part of a connecting line, found by its node name, with the frame for a team that reached the
// next round and the one for a team that hasn't.
struct Piece {
  const char *name, *wentOn, *stayed;
};
constexpr Piece kPieces[] = {
    {"Sprite_Point", "lianmengzb_xian09.png", "lianmengzb_xian010.png"},
    {"Image_Line", "lianmengzb_xian03.png", "lianmengzb_xian04.png"},
    {"Sprite_Conner", "lianmengzb_xian07.png", "lianmengzb_xian08.png"},
};

pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

// Rounds 1 to 5 have 8, 4, 2, 1 and 1 matches. The max() keeps the shift from going negative in
// round 5, which would be undefined.
int matchesOf(int round) { return 1 << std::max(0, kFinal - round); }
int slotsOf(int round) { return round == kChampion ? 1 : 2; }

}  // namespace

void pyramidBattlePostSeasonChampionNode::ctor(const Args& params) {
  pyramidDrawNode::ctor(params);
  const Node &teams = node().at("Node_Team_Btns"), &lines = node().at("Node_Lines");
  for (int round = 1; round <= kChampion; ++round) {
    const std::string ofRound = std::to_string(round);
    const Node& cells = teams.at("Node_VS_" + ofRound);
    // The champion's cell leads nowhere, so no line node is looked up for round 5.
    const Node* ways = round == kChampion ? nullptr : &lines.at("Node_VS_Line_" + ofRound);
    for (int match = 1; match <= matchesOf(round); ++match)
      for (int slot = 1; slot <= slotsOf(round); ++slot) {
        // The cell and its line share one name under different parents: "Node_1_3_2" is round 1,
        // match 3, slot 2.
        const std::string name =
            "Node_" + ofRound + "_" + std::to_string(match) + "_" + std::to_string(slot);
        Node& team = cells.at(name);
        // The order of insertion matters: firstRoundCell() takes the first sixteen entries as
        // positions 1 to 16. Position 5, for example, is index 4, which is match 3, slot 1.
        places_.push_back({round, match, slot, &team, ways ? &ways->at(name) : nullptr});
        // Only round and match are captured, so both cells of a match lead to the same panel.
        bindClick(team.at("Button_Team"), [round, match] { btnTeamClickCallBack(round, match); });
      }
  }
  bindClick(*draw_, [this] { btnDrawClickCallBack(); });
  // This text stays until refreshView() replaces it, which happens only in the draw and
  // championship states.
  showLines({.head = i18n("Seasonfight_text_34"),
             .hint = i18n("Seasonfight_text_29") + "," + i18n("Seasonfight_text_38")});
  VornDCreatAnimation("pyramidBattlePostSeasonChampionNode", &node());
}

void pyramidBattlePostSeasonChampionNode::onMessageListener() {
  auto initialise = [this](const Table&) { initData(); };
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_POS_DROW_LOTS",
                  [this](const Table&) { playDrawLotAction(); });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_KO_MATCH_DATA_GOTTON", initialise);
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_CHEER", initialise);
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_TOP_TEAM_DATA_CHANGE", initialise);
}

void pyramidBattlePostSeasonChampionNode::req4MatchData() {
  keepAsking(*this, [] { return postSeason().reqPwHcKoMatchData(); });
}

void pyramidBattlePostSeasonChampionNode::initData() {
  // Must come before the refreshes, since teamAt() reads the bracket from battleData.
  battleData = postSeason().getMyAllianceCSBattleInfo();
  refreshView();
  refreshTeamBtns();
  refreshTeamLines();
}

// ---- the draw

void pyramidBattlePostSeasonChampionNode::refreshView() {
  // The cases run from the most general obstacle to the normal one: no alliance, not among the
  // sixteen, lot not yet drawn, lot known. Each of the first three returns, so the later lines may
  // rely on a qualified alliance.
  const int state = postSeason().getPostSeasonWarState();
  const bool isDraw = state == ePyramidWarState::CS_DRAW_LOTS;
  if (!isDraw && state != ePyramidWarState::CHAMPIONSHIP) return;
  // Hiding the light first covers all the early returns; only the last case shows it again. A
  // moving light is left alone.
  if (!isPlayingAction) light_->setVisible(false);
  const std::string head = i18n("Seasonfight_text_34");
  if (!module<allianceMgr>().hasJoinAlliance())
    return showLines({.head = head, .result = i18n("common_text_067")});
  if (!postSeason().isMyAlliance1Of16Teams())
    return showLines({.head = head, .result = i18n("Seasonfight_tips_07")});
  if (isDraw && !postSeason().isMyAllianceHasDrawCSLot())
    return showLines(
        {.head = head, .hint = i18n("Seasonfight_text_29"), .canDraw = true, .isCounting = true});
  const std::string position = std::to_string(postSeason().getMyAllianceCSLotTeam());
  // During the animation the result stays empty, or the text would give away the cell before the
  // light reaches it.
  showLines({.head = head,
             .result = isPlayingAction ? "" : i18n("Seasonfight_text_21") + position,
             .isCounting = isDraw});
  if (!isPlayingAction) setLightDisplay();
}

// Gives null for a position outside the bracket, such as 0. It relies on places_ beginning with
// the cells of round 1 in the order of their positions.
Node* pyramidBattlePostSeasonChampionNode::firstRoundCell(int position) const {
  const bool isThere = position >= 1 && position <= gPyramidWarTopTeamNum;
  return isThere ? places_[std::size_t(position - 1)].team : nullptr;
}

void pyramidBattlePostSeasonChampionNode::setLightDisplay() {
  const Node* own = firstRoundCell(postSeason().getMyAllianceCSLotTeam());
  // The pointer serves as the condition: without a drawn cell the light is hidden and keeps its
  // old position.
  light_->setVisible(own);
  if (own) light_->setPosition(own->position());
}

void pyramidBattlePostSeasonChampionNode::btnDrawClickCallBack() {
  // The same tip answers both a player who isn't an officer and an alliance that has already
  // drawn.
  if (!pyramidClientModule::isMeOfficer() || postSeason().isMyAllianceHasDrawCSLot())
    return void(VornDShowMsgTip(i18n("Seasonfight_text_29")));
  postSeason().reqPwHcPosDrawLots();
}

void pyramidBattlePostSeasonChampionNode::playDrawLotAction() {
  // The light would never stop without a drawn cell.
  if (!firstRoundCell(postSeason().getMyAllianceCSLotTeam())) return;
  startLight(kStep, [this] { timerLightLoop(); });
  // Follows startLight() so that the redraw takes place with the animation under way and the
  // result withheld.
  initData();
}

void pyramidBattlePostSeasonChampionNode::timerLightLoop() {
  playTick();
  ++Index;
  // The remainder turns the growing Index into a place on the closed path. The path holds only the
  // numbers 1 to 16, so the cell below is found as long as the bracket has sixteen places.
  const int position = kLightWay[Index % gPyramidWarTopTeamNum];
  light_->setPosition(firstRoundCell(position)->position());
  // After the free steps the light goes on until it meets the drawn cell. For position 5, at index
  // 8 of the path, that is step 40 (40 % 16 = 8); for position 1 it is step 48, because step 32
  // still counts as free.
  if (Index <= kLastFreeStep || position != postSeason().getMyAllianceCSLotTeam()) return;
  // The light has to stop before initData(), whose refreshes would otherwise still treat the draw
  // as running and hide the team.
  stopLight();
  showResult(i18n("Seasonfight_text_21") + std::to_string(position));
  initData();
}

// ---- the bracket

PyramidTeam pyramidBattlePostSeasonChampionNode::teamAt(int round, int match, int slot) const {
  return battleData[round][match][slot].table();
}

void pyramidBattlePostSeasonChampionNode::refreshTeamBtns() {
  for (const Place& place : places_) showTeam(place, teamAt(place.round, place.match, place.slot));
}

void pyramidBattlePostSeasonChampionNode::showTeam(const Place& place, const PyramidTeam& team) {
  const bool isThere = !team.table.isEmpty();
  // A team's number is compared with the drawn position, so the cell of the own alliance keeps its
  // question mark until the light stops.
  const bool isBeingDrawn =
      isPlayingAction && team.nTeamId() == postSeason().getMyAllianceCSLotTeam();
  const bool isShown = isThere && team.bDrawLots() && !isBeingDrawn;
  Button& button = place.team->at<Button>("Button_Team");
  // Unlike the other children, the cheer mark is optional: find() may give null where a cell has
  // none.
  if (Node* cheer = place.team->find("Sprite_Cheer"))
    cheer->setVisible(isThere && postSeason().isAllianceCheerUpForRound(place.round, team.nAid()));
  place.team->at("Sprite_WenHao").setVisible(!isShown);
  // The final and the champion show kingdom and abbreviation instead of a team number. The return
  // keeps the button images of the earlier rounds off these cells.
  if (place.round >= kFinal) {
    setChildText(*place.team, "Text_Kingdom", isShown ? "K:" + std::to_string(team.nKid()) : "");
    Text& name = place.team->at<Text>("Text_Abbr");
    name.setText(isShown ? team.aName() : "");
    VornDAutoScaleLabel(&name, button.width() * kNameShare);
    return;
  }
  const char* image = isShown ? "lianmengzb_02.png" : "lianmengzb_03.png";
  button.setImages(image, image, image);
  button.setTitleColor(isShown ? kShown : kHidden);
  button.setTitle(isShown ? std::to_string(team.nTeamId()) : "");
}

bool pyramidBattlePostSeasonChampionNode::isWinMatch(int round, int match, int teamNumber) const {
  // Two neighbouring matches feed one match of the next round: matches 3 and 4 both give (match +
  // 1) / 2 = 2. Both slots there are searched, so it doesn't matter which one the winner was put
  // in. An undecided match gives false, just like a lost one.
  for (int slot = 1; slot <= slotsOf(round + 1); ++slot) {
    const PyramidTeam next = teamAt(round + 1, (match + 1) / 2, slot);
    if (!next.table.isEmpty() && next.nTeamId() == teamNumber) return true;
  }
  return false;
}

void pyramidBattlePostSeasonChampionNode::refreshTeamLines() {
  for (const Place& place : places_) {
    // Skipping the champion also keeps isWinMatch() from asking for a round 6.
    if (!place.line) continue;
    const PyramidTeam team = teamAt(place.round, place.match, place.slot);
    const bool wentOn =
        !team.table.isEmpty() && isWinMatch(place.round, place.match, team.nTeamId());
    // Children whose names aren't in kPieces keep their frames.
    for (const Ref<Node>& child : place.line->at("Node_Comp").children())
      for (const Piece& piece : kPieces)
        if (child->name() == piece.name) child->showFrame(wentOn ? piece.wentOn : piece.stayed);
  }
}

void pyramidBattlePostSeasonChampionNode::btnTeamClickCallBack(int round, int match) {
  // Missing match data becomes an empty table, so the checks below need no separate case for it.
  const Table sides = postSeason().getChampionMatchInfo(round, match).value_or(Table());
  if (round == kChampion && sides[1].isTable())
    return void(openPanel("pyramidBattleChampionDetailView", {sides[1]}));
  // One drawn side is enough to open the panel; the opponent may still be unknown.
  const bool isKnown = std::ranges::any_of(
      sides.values(), [](const Value& side) { return side["bDrawLots"].isTrue(); });
  if (round == kChampion || !isKnown) return void(VornDShowMsgTip(i18n("common_text_927")));
  // The panel learns its match before it is shown and asked for data. The request goes by name
  // because the handle only has the type basePanel.
  Handle<basePanel> view = VornDCreatePanel("pyramidBattleCheerUpView");
  view->initData({round, match});
  view->show();
  view->call("req4Data");
}
