/*
 * Prepares hero records for views and answers what an item's screen should offer. Lookups by
 * player fall back to the logged-in player when no uid is given. Hero records are filled up with
 * the fields that a full record has, or copied with extra fields for display. The item functions
 * decide by result type, item type and dress type, and the last two functions open the panels
 * themselves. Much of the state belongs to other modules and is asked for by name through
 * askModule.
 */
#include "app/facade/army/heroAndItemData.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/backpackDef.h"
#include "app/constdef/dressDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/heroDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/heroes/heroSkillltCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/overall/gametop.h"

// Gives nothing before login, so that the player module isn't asked for an id too early.
Value VornDGetMyUid() {
  return gametop::isLoggedIn() ? Value(module<gametop>().getPlayerID()) : Value();
}

Table VornDGetHeroList(const Table& byPlayer, const Value& uid) {
  // The table is keyed by uid as text, so a uid given as a number finds its entry too.
  return byPlayer[(uid.isNothing() ? VornDGetMyUid() : uid).text()].table();
}
// Pets, runes and smelting use the same lookup as heroes; the tables that callers pass make the
// difference.
Table VornDgetPetList(const Table& byPlayer, const Value& uid) {
  return VornDGetHeroList(byPlayer, uid);
}
Table VornDGetRuneInfo(const Table& byPlayer, const Value& uid) {
  return VornDGetHeroList(byPlayer, uid);
}
Table VornDGetRuneSmeltInfo(const Table& byPlayer, const Value& uid) {
  return VornDGetHeroList(byPlayer, uid);
}

// ---- heroes

Table VornDGetNPCHeroInfoForDetail(const Table& hero) {
  // Such a hero gets one skill, the base skill at level 1, stored under the text "1" like the
  // places in a server list.
  Table skill{{"exp", 0}, {"id", heroRead::getBaseSkill(hero["id"])}, {"lv", 1}};
  return {{"appointStatus", Table{{"state", gHeroAppointStatus::idle}}},
          {"awakenSkill", Table()},
          {"exp", 0},
          {"id", hero["id"]},
          {"lv", hero["lv"]},
          {"power", hero["power"]},
          {"isOther", hero["isOther"]},
          {"skillList", Table{{"1", skill}}},
          {"star", hero["star"]},
          {"status", Table{{"state", gHeroStatus::battle}}}};
}

// Gives no value for anything that is not a table, so callers have to check the result before
// using it.
std::optional<Table> VorndGenerateHeroData(const Value& hero, bool showGarrisonState) {
  if (!hero.isTable()) return {};
  // The copy keeps the display fields out of the caller's record.
  Table shown = hero.table().copy();
  // Repeats id and level under the names that rewardHeroItem takes, while the old names stay.
  shown.merge({{"heroId", hero["id"]}, {"level", hero["lv"]}, {"disableDefaultValue", true}});
  if (showGarrisonState && hero["status"]["state"] == gHeroStatus::garrison)
    shown.merge({{"isGarrison", true}, {"showQuality", true}});
  return shown;
}

namespace {

// A list as the server sends it: by places written as text.
Table byPlace(const Table& list) {
  Table places;
  int place = 0;
  // Places count from 1, so the first entry gets "1" and the second "2".
  for (const Value& entry : list.values()) places.set(std::to_string(++place), entry);
  return places;
}

}  // namespace

// Builds a record for a hero at the highest level and star, whether or not the player has that
// hero. Experience is zero and the status idle.
Table VorndGeneratePreviewHeroObj(const Value& heroId) {
  Table skills;
  for (const HeroSkill& skill :
       heroSkillltCtrl::generateFullHeroSkillList(heroId, gHeroMaxMaxStarLevel, {}, true))
    skills.push(Table{{"id", skill.id()}, {"lv", skill.lv()}, {"exp", 0}, {"bReplace", false}});
  return {{"id", heroId},
          {"lv", gHeroMaxMaxLevel},
          {"exp", 0},
          {"star", gHeroMaxMaxStarLevel},
          {"starExp", 0},
          {"status", Table{{"state", gHeroStatus::idle}}},
          {"wallPos", 0},
          {"skillList", byPlace(skills)},
          {"awakenSkill", byPlace(heroRead::getAwakenSkillArray(heroId, true))}};
}

// ---- items

bool VornDIsResSafe(const Value& resId) {
  int id = int(resId.num());
  // Both ends of the range count. The test relies on the order of the ids: a new id between the
  // two is taken as safe as well, while CRYSTAL_SAFE needs its own test.
  return (id >= gIDDef::FOOD_SAFE && id <= gIDDef::MITHRIL_SAFE) || id == gIDDef::CRYSTAL_SAFE;
}

bool VornDItemShowContent(const Value& itemId) {
  using namespace gItemEffectDef;
  switch (backpackltCtrl::getResultType(itemId)) {
    case ITEM:
      // Exactly one fixed item needs no content list; none or several do.
      return backpackltCtrl::getResultGroup(itemId).fixed.count() != 1;
    case SCRIPT:
    case CHEST:
    case BOXSCRIPT:
    case RANDOM_GIFT:
    case WAR_GEM:
    case CHOISE_GIFT:
    case ALLIANCE_GIFT:
      return true;
    default:
      return false;
  }
}

bool VornDItemShowJump(const Value& itemId) {
  return !backpackltCtrl::getJumpTargets(itemId).isEmpty();
}

bool VornDItemShowDressShareView(const Value& itemId) {
  // The type is tested first, so castleSkinRead is asked about props and nothing else.
  return backpackltCtrl::getBackpackTypeEx(itemId) == gBackpackDef::PROPS &&
         askModule("castleSkinRead", "isSkinProp", {itemId.text()}).isTrue();
}

namespace {

// The dress that an item gives, and its gDressType.
struct Dress {
  Value id;
  std::string type;
};

// Takes the item's result as a dress id, so the item should be known to give a dress.
Dress dressOf(const Value& itemId) {
  Value id = backpackltCtrl::getResult(itemId);
  return {id, askModule("dressltCtrl", "getDressType", {id}).text()};
}

}  // namespace

bool VornDItemShowDressInfoView(const Value& itemId) {
  int type = backpackltCtrl::getItemType(itemId);
  bool isDress = type == gItemType::CASTLE_DRESS_UP || type == gItemType::HIGH_CASTLE_DRESS_UP;
  // Has to come before dressOf, because the result of another kind of item is not a dress id.
  if (!isDress || backpackltCtrl::getResultType(itemId) != gItemEffectDef::DRESS) return false;
  std::string dressType = dressOf(itemId).type;
  // Castle effects give false here, although gShowDressInfoView has a case for them.
  return dressType == gDressType::MARCH || dressType == gDressType::CASTLE;
}

void gShowDressInfoView(const Value& itemId) {
  Dress dress = dressOf(itemId);
  // Stays empty for a dress type without a case below, and then no panel opens.
  Value groups;
  if (dress.type == gDressType::CASTLE) groups = askModule("dressltCtrl", "getAllCastleDress");
  if (dress.type == gDressType::CASTLE_EFFECT)
    groups = askModule("dressltCtrl", "getAllCastleEffectDress");
  if (dress.type == gDressType::MARCH)
    groups = askModule("dressltCtrl", "getDressByType", {dress.type});
  if (!groups.isTable()) return;

  Table own;  // the item's dress alone, in its group
  // Ids are compared as text, so a number matches the same id written as text. Once a group has
  // its dress, later matches in that group are skipped.
  for (auto [group, dresses] : groups.table())
    for (const Value& candidate : dresses.table().values())
      if (own[group].isNothing() && candidate["dressID"].text() == dress.id.text())
        own.set(group, Table::list({candidate}));
  Handle<basePanel> panel = VornDCreatePanel("castleDressInfo");
  panel->call("hideDayAndSource", {true, itemId});
  panel->initData({1, own});
  panel->show();
}

void VornDShowBuyDivineView() {
  // Owning the coffee item comes first and skips the limit on purchases below.
  if (askModule("beautyltCtrl", "isPlayerOwnCoffeeItem").isTrue()) {
    VornDCreatePanel("divineBuyView")->show();
    return;
  }
  double most = askModule("beautyltCtrl", "getMaxDivineBuyCount").num();
  // Reaching the limit is enough: with a limit of 5, a count of 4 opens the exchange and 5 shows
  // the tip.
  if (askModule("beautyCtrl", "getBuyDivineCount").num() >= most) {
    VornDShowMsgTip(i18n("common_text_2632"));
    return;
  }
  Handle<basePanel> panel = VornDCreatePanel("physicalExchangeView");
  panel->initData({gPhysicalExchangeType::coffeeItem});
  panel->show();
}
