/*
 * Turns ids of alliance matters into texts, picture names, prices and banners, and tells what the
 * player's rank and whereabouts allow. Texts and pictures are found by naming convention, a fixed
 * prefix followed by the id, so a new id needs a matching text or picture. Every banner passes
 * through ownUnlessGiven and flagNode, which dress an AllianceFlagFigure. The checks on the player
 * ask other modules at each call and store nothing.
 */
#include "app/state/alliance/allianceDesRead.h"

#include <algorithm>
#include <cstdio>

#include "app/common/device/coreHooks.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/pictures/sprite.h"

namespace {

const ConfigTable sciences("allianceScience");
const ConfigTable buildings("allianceBuilding");
const ConfigTable flags("allianceFlag");

// Colours count from 1, so colour 1 is the first entry here.
constexpr Color kFlagColors[] = {
    {176, 38, 38},  {214, 98, 28}, {226, 178, 38}, {96, 160, 52},  {40, 156, 148},
    {40, 138, 186}, {48, 76, 176}, {112, 62, 170}, {190, 70, 140}, {120, 96, 74},
};

// The points that `getMechanismScore` returns: for each gMechanismType, the best case comes first.
constexpr double kMechanismScores[][4] = {{50, 30, 20, 0}, {10, 20}, {40, 0}};

// Pads the number to two digits: "f_" and 5 give "f_05". The buffer holds 31 characters, and a
// longer name would be cut off, so prefixes have to stay short.
std::string numbered(const char* prefix, int number) {
  char name[32];
  std::snprintf(name, sizeof name, "%s%02d", prefix, number);
  return name;
}

// Unlike numbered, this doesn't pad: "icon_ranking_" and 3 give "icon_ranking_3.png".
std::string withId(const char* prefix, const Value& id, const char* end = ".png") {
  return prefix + id.text() + end;
}

allianceDesRead::Flag ownUnlessGiven(allianceDesRead::Flag flag) {
  allianceMgr& alliance = module<allianceMgr>();
  // Without an emblem, both values come from the player's alliance, even if a colour was given:
  // {0, 7} shows the alliance's own colour, not 7.
  if (!flag.flag) {
    flag.flag = alliance.getAllianceProperty("flag").integer(1);
    flag.colour = alliance.getAllianceProperty("allianceColour").integer(1);
  }
  // Colour 0 becomes 1 here, so {4, 0} shows emblem 4 in colour 1.
  flag.colour = std::max(1, flag.colour);
  return flag;
}

Ref<Node> flagNode(allianceDesRead::Flag given, double scale) {
  allianceDesRead::Flag flag = ownUnlessGiven(given);
  Ref<Node> node = make<Node>("allianceFlag");
  auto figure = make<AllianceFlagFigure>();
  figure->setAttachment("flag", numbered("f_", flag.colour));
  figure->setAttachment("logo", numbered("l_", flag.flag));
  // The scale is set on the figure and not on the returned node, so a caller can scale the node
  // without undoing it.
  figure->setScale(scale);
  node->addChild(figure);
  return node;
}

}  // namespace

// ---- the banner's figure

AllianceFlagFigure::AllianceFlagFigure() {
  setName("spineFlag");
  // Each picture is named after its slot, since setAttachment finds it by that name.
  for (const char* slot : {"flag", "logo"}) {
    auto picture = make<Sprite>();
    picture->setName(slot);
    addChild(picture);
  }
}

// A slot that has no Sprite is ignored.
void AllianceFlagFigure::setAttachment(std::string_view slot, std::string_view attachment) {
  if (auto* sprite = dynamic_cast<Sprite*>(child(slot)))
    sprite->setFrame(std::string(attachment) + ".png");
}

// ---- languages, ranks, names

std::string allianceDesRead::getLanguageName(int languageId) {
  return configText("alliance_language_", languageId);
}
std::string allianceDesRead::getIcon(int rank) {
  return numbered("common_alliance_rank_", rank) + ".png";
}
std::string allianceDesRead::getCrown(int rank) {
  return numbered("common_alliance_r", rank) + ".png";
}
std::string allianceDesRead::getFlg(int rank) {
  return numbered("bg_alliance_card_", rank) + ".png";
}

allianceDesRead::RankInfo allianceDesRead::getRankInfo(int position) {
  // Places up to RANK_TOP_SPECIAL have a badge of their own and need no number. Later ones share
  // one badge, with the place as text beside it.
  if (position <= RANK_TOP_SPECIAL) return {withId("icon_ranking_", position), ""};
  return {"icon_ranking_4.png", std::to_string(position)};
}

std::string allianceDesRead::getManageName(int id) { return configText("alliance_manage_", id); }
std::string allianceDesRead::getManageIcon(int id) { return withId("icon_alliance_manage_", id); }
std::string allianceDesRead::getPermissionName(int permission) {
  return configText("alliance_permission_", permission);
}
std::string allianceDesRead::getPermissionIcon(int permission) {
  return withId("icon_alliance_permission_", permission);
}
std::string allianceDesRead::getPermissionDes(int permission) {
  return configText("alliance_permission_des_", permission);
}
std::string allianceDesRead::getSettingsName(int tag) {
  return configText("alliance_setting_", tag);
}
std::string allianceDesRead::getOfficialName(const Value& official) {
  return configText("officer_text_", official);
}

bool allianceDesRead::isScience(ScienceId id) { return sciences.has(id); }
std::string allianceDesRead::getScienceName(ScienceId id) {
  return configText("alliance_science_name_", id);
}
std::string allianceDesRead::getScienceDes(ScienceId id) {
  return configText("alliance_science_des_", id);
}
std::string allianceDesRead::getScienceIcon(ScienceId id) {
  return withId("icon_alliance_science_", id);
}

std::string allianceDesRead::getBuildName(SiteId id) {
  return configText("alliance_build_name_", id);
}
std::string allianceDesRead::getBuildDes(SiteId id) {
  return configText("alliance_build_des_", id);
}
std::string allianceDesRead::getBuildIcon(SiteId id, bool isBig) {
  return withId("icon_alliance_build_", id, isBig ? "_big.png" : ".png");
}
std::string allianceDesRead::getBuildClassName(int category) {
  return configText("alliance_build_class_", category);
}
std::string allianceDesRead::getBuildConditionDes(const Value& id, const Value& aim) {
  // The aim is put in as text with its thousands separated, ready for display.
  return i18n("alliance_build_condition_" + id.text(), {{"num", thousandsText(aim)}});
}
std::string allianceDesRead::getBuildConditionIcon(const Value& id) {
  // "conditionIcons" is an entry among the rows of the building table, so code that walks through
  // the rows must expect one that isn't a building.
  return buildings.rows()["conditionIcons"].table().byId(id).text();
}

double allianceDesRead::getMechanismScore(int factor, int place) {
  // Keeps both indexes below within the table. The table needs a row for each gMechanismType from
  // language to sure, so a new type needs a new row too.
  if (factor < gMechanismType::language || factor > gMechanismType::sure || place < 1 || place > 4)
    return 0;
  // Rows with fewer than four values are filled up with zeros, so the third row gives 40 for place
  // 1 and 0 for places 2 to 4.
  return kMechanismScores[factor - 1][place - 1];
}

Table allianceDesRead::getGoldDante(int n) {
  // The price rises by 2 with each donation and stops at 30: the first costs 2, the third 6, the
  // fifteenth and all later ones 30. An n below 1 counts as 1.
  return {{"Goldprice", 2 + 2 * std::clamp(n - 1, 0, 14)}};
}

// ---- flags

Table allianceDesRead::getFlagList() {
  Table ids;
  // Emblem ids are the positions in the flag table, so the table must be numbered from 1 without
  // gaps.
  for (int i = 1; i <= new_flag().size(); ++i) ids.push(i);
  return ids;
}
Table allianceDesRead::new_flag() { return flags.rows()["flags"].table(); }
// In the second edition all flags cost the same.
double allianceDesRead::getAllianceFlagPrice(int flag) {
  if (gzym()) return gConstValue::ALLIANCE_MODIFY_FLAG_COST_GOLD;
  // A flag without a price of its own costs the usual amount.
  return new_flag()[flag]["price"].num(gConstValue::ALLIANCE_MODIFY_FLAG_COST_GOLD);
}
std::string allianceDesRead::getFlagIcon(int flag, bool isBig) {
  return numbered(isBig ? "alliance_flag_big_" : "alliance_flag_", flag) + ".png";
}
Color allianceDesRead::getNewFlagColor(int colour) {
  // Colours out of range take the nearest end: 0 gives the first colour, 12 the tenth.
  return kFlagColors[std::clamp(colour, 1, int(std::size(kFlagColors))) - 1];
}

Ref<Node> allianceDesRead::createFlagNode(Flag flag) { return flagNode(flag, 1); }
// Screens scale this flag down, so it is drawn larger.
Ref<Node> allianceDesRead::createNewFlag(Flag flag) { return flagNode(flag, 3.4); }
Ref<Node> allianceDesRead::createSmallFlag(Flag flag) { return flagNode(flag, 0.4); }

Ref<Node> allianceDesRead::getFlagWithParticle(int flag, const Ref<Node>& holder, int colour) {
  // The alliance's colour has to be filled in before the banner is made. With an emblem given,
  // ownUnlessGiven would turn colour 0 into 1 instead.
  if (!colour) colour = module<allianceMgr>().getAllianceProperty("allianceColour").integer(1);
  holder->addChild(createFlagNode({flag, colour}));
  holder->addChild(VornDCreateEffectNode({{.plist = "allianceFlag"}}));
  return holder;
}

// ---- the player's situation

int allianceDesRead::getOwnRank() { return module<memberMgr>().getOwnMember().minfo().rank(); }

bool allianceDesRead::checkRank(int rank, bool notify, std::string_view tipText) {
  // Only a negative rank stands for the default R4; 0 is compared as it is.
  bool isEnough = getOwnRank() >= (rank < 0 ? gAllianceRank::R4 : rank);
  // The usual refusal depends on the rank asked for: R6 has a text of its own. A tipText from the
  // caller replaces either one.
  const std::string_view usual =
      rank == gAllianceRank::R6 ? "alliance_leader_only" : "common_text_203";
  if (!isEnough && notify) coreHooks().showRefusal(tipText.empty() ? usual : tipText);
  return isEnough;
}

bool allianceDesRead::getPlayerConquestWarMigration() {
  return module<lordInfoCtrl>().getPlayerBattleGround() ==
         gPlayerBattleGround::CONQUEST_WAR_ENEMY_KINGDOM;
}

bool allianceDesRead::getPlayerBattleGroundMigration() {
  int ground = module<lordInfoCtrl>().getPlayerBattleGround();
  return ground != gPlayerBattleGround::CUR_KINGDOM &&
         ground != gPlayerBattleGround::CONQUEST_WAR_ENEMY_KINGDOM;
}

bool allianceDesRead::isPlayerMigrated() {
  // Together the two checks are true on every battle ground except CUR_KINGDOM.
  return getPlayerConquestWarMigration() || getPlayerBattleGroundMigration();
}

bool allianceDesRead::getAllianceConquestWarMigration() {
  return module<allianceMgr>().getAllianceProperty("isMigration").isTrue();
}

bool allianceDesRead::checkAlliancePackStatus() { return !getAllianceConquestWarMigration(); }

void allianceDesRead::showPyramidPlayoffsTop3(AllianceId aid, const Ref<Node>& panel) {
  Node* holder = panel->find("Node_playoffs");
  if (!holder) holder = panel.get();
  // The old badge goes before the place is known. A panel that is used again for another alliance
  // thus neither collects badges nor keeps one that no longer applies.
  if (Node* old = holder->child("pyramidPlayoffsTop3")) old->removeFromParent();
  // The module is asked by name, so its header isn't needed here; renaming the module or its
  // operation would break this call.
  const int place = askModule("pyramidWarCtrl", "getPostSeasonTop3Rank", {aid}).integer();
  if (place < 1 || place > 3) return;
  Ref<Node> mark = make<Sprite>(withId("icon_pyramid_top_", place));
  mark->setName("pyramidPlayoffsTop3");
  holder->addChild(mark);
}
