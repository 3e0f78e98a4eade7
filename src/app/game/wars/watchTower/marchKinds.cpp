/*
 * Turns a march into what a row can show: its aim, its sender and the links to its places. The
 * type of the march, and for some types whether it comes from the player's own alliance, selects a
 * text key, a friendly or hostile colour and a form of countdown. Armies without a player as
 * sender get a name and picture by their origin, while players are named from the sender's table.
 * Links are made in two steps: makeLink attaches the action, and showLink sets the words and the
 * underline.
 */
#include "app/game/wars/watchTower/marchKinds.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/world/navigation.h"
#include "app/state/alliance/allianceMgr.h"

using namespace gMapMoveLineServerType;

namespace {

constexpr double kPressed = 1.08;
constexpr const char *kAttack = "common_text_008", *kRally = "common_text_595";

}  // namespace

bool isFromOwnAlliance(const MarchQueue& march) {
  return march.isFromAlliance(module<allianceMgr>().getOwnTeamID());
}

// Some kinds are hostile or friendly by their type alone; the others go through `either`, which
// decides by the sender's alliance. For example, moveLineTypeOccupyMass from an ally gives
// common_text_1383 and friendly, and from anyone else common_text_595 and hostile.
MarchAim aimOf(const MarchQueue& march) {
  const bool isOurs = isFromOwnAlliance(march);
  auto either = [isOurs](const char* help, const char* harm, MarchAim::Form form) {
    return MarchAim{isOurs ? help : harm, isOurs, form};
  };
  switch (march.getQueueType()) {
    case moveLineTypeAttackLord:
    case moveLineTypeDuel:
    case moveLineTypeNpcAttack:
    case moveLineTypeAttackCamp:
    case moveLineTypeAttackResource:
    case moveLineTypeAttackTreasure:
    case moveLineTypeStronghold:
      return {kAttack, false, MarchAim::Single};
    case moveLineTypeScout:
      return {"common_text_007", false, MarchAim::Single};
    case moveLineTypeResourceHelp:
      // The values after the form are isHelpBar and canGoBack, in that order. Both are false where
      // they are left out.
      return {"common_text_221", true, MarchAim::Single, true};
    case moveLineTypeArmyHelp:
      return {"common_text_594", true, MarchAim::Single, true, true};
    case moveLineTypeMassSlave:
      return {"common_text_292", true, MarchAim::Single, false, true};
    case moveLineTypeAttackAllianceBuild:
    case moveLineTypeGuardAllianceBuild:
      return either("common_text_2913", kAttack, MarchAim::Single);
    case moveLineTypeOccupy:
    case moveLineTypeCloudPeakOccupy:
    case moveLineTypeAttackFamousCity:
    case moveLineTypeAtkNeutralBuild:
      return either("common_text_594", kAttack, MarchAim::Single);
    case moveLineTypeMass:
    case moveLineTypeMassAllianceBuild:
      // Counts as hostile even if the march comes from the player's own alliance, unlike the
      // rallies below.
      return {kRally, false, MarchAim::Rally};
    case moveLineTypeOccupyMass:
    case moveLineTypeCloudPeakOccupyMass:
    case moveLineTypeMassFamousCity:
    case moveLineTypeMassNeutralBuild:
      return either("common_text_1383", kRally, MarchAim::Rally);
    // The rows have no countdown for the race to the treasure.
    case moveLineTypeAttackTroyTreasure:
      return either("common_text_483", kAttack, MarchAim::None);
    case moveLineTypeMassTroyTreasure:
      return either("common_text_1383", kRally, MarchAim::None);
    case moveLineTypeEscort:
      return {"common_text_2418", true, MarchAim::Escort};
    default:
      // An unlisted type yields a null text, no countdown and the hostile flag, so callers must
      // check the text before they use it.
      return {};
  }
}

// The edition for which gzym() holds uses darker shades of the same green and red.
Color aimColor(bool isFriendly) {
  if (gzym()) return isFriendly ? Color{0, 100, 0} : Color{190, 20, 0};
  return isFriendly ? Color{0, 255, 0} : Color{255, 0, 0};
}

// ---- the sender

ArmySender nobodysArmy(const MarchQueue& march) {
  const int type = march.armyFromType();
  if (type == gArmyFromType::allianceWar) return {i18n("mail_title_18"), "chiyan_full.png"};
  if (type == gArmyFromType::ruinsWar)
    return {i18n("dragonbattle_text_238"), "dragon_buff_legion.png"};
  // Either sign is enough here: the type of the army, or the kind of map object it set out from.
  if (type == gArmyFromType::devilValley ||
      march.getFrom()["objType"] == gMapObjTypeDef::mapObjNewTrialCity)
    return {i18n("devilvalley_text_20"), "junshitandingbao_touxibudui.png"};
  return {};
}

// Without a tag the bare name is returned, which avoids an empty tag in the combined text.
std::string senderName(const Table& from) {
  const std::string tag = from["allianceAbb"].text(), name = from["name"].text();
  return tag.empty() ? name : i18n("common_text_186", {{"abbr", tag}, {"name", name}});
}

// ---- places

std::string placeText(const Value& x, const Value& y) {
  // One missing coordinate hides both: x 397 without a y still gives question marks for the two of
  // them.
  if (x.isNothing() || y.isNothing()) return i18n("common_text_2155", {{"x", "???"}, {"y", "???"}});
  return i18n("common_text_2155", {{"x", x}, {"y", y}});
}

void makeLink(Text& text, Fn<void()> tapped) {
  bindCellTap(text, std::move(tapped));
  text.setSwallowsTouches(true);  // so that the tap doesn't also reach the row underneath
  // The handler that bindCellTap installed is fetched before onTouch replaces it, and is called at
  // the end for each touch. Binding must therefore come first, or the tap would be lost. The text
  // grows only while the touch is held and still counts as a tap; any other phase sets it back to
  // 1.
  text.onTouch([&text, tap = text.touchHandler()](const Touch& touch) {
    const bool isHeld = touch.phase == TouchPhase::Began || touch.phase == TouchPhase::Moved;
    text.setZoom(isHeld && touch.isTap() ? kPressed : 1);
    tap(touch);
  });
}

// The words are set before the line is drawn, so that the underline belongs to the new text.
void showLink(Text& text, const std::string& words, Color line, double width) {
  text.setText(words);
  VornDDrawTextUnderLine(text, line, width);
}

void showLink(Text& text, const std::string& words) {
  if (gzym()) return showLink(text, words, {0, 110, 170}, 3);
  showLink(text, words, {45, 187, 196}, 1);
}

// The map is moved first and the screens are closed afterwards, which leaves the player looking at
// the place.
void goToPlace(const Value& x, const Value& y, KingdomId kingdomId) {
  VornDGotoWorldMapPoint(Table{{"x", x}, {"y", y}}, true, kingdomId);
  VornDRemoveAllPanelFromManager();
}

std::string neededLevelText(int level) { return i18n("common_text_596", {{"level", level}}); }
